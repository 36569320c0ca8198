// Boats and trucks: the player's, the harbour's, the town's haulers, and what stands parked.
import type { TruckView } from "../../api/coast";
import type { BoatApi, TruckApi } from "../../api/gear";
import type { Rgb } from "../../core/colour";
import { parkedVehicleTints, vehicleHalfLengths } from "../../models/vehicles/measures";
import { mooredBoats } from "../../models/vehicles/moored-boats";
import { wheelOdometer } from "../../models/vehicles/odometer";
import type { GameContext } from "../state";
import { viewerOf } from "./viewer";

const skiffTint: Rgb = [0.22, 0.46, 0.58];
const pickupTint: Rgb = [0.62, 0.16, 0.13];
const parkedReachMetres = 160;

export function drawBoats(game: GameContext): void {
  const { ents, boat } = game;
  if (isSeen(game, boat)) ents.add("skiff", boat.x, boat.y, boat.z, Math.PI - boat.yaw, 0, 0, 1, skiffTint);

  game._berthY ??= mooredBoats.map(({ x, z }) => boat.waterAt(x, z));
  const seconds = game.realT;
  for (let berth = 0; berth < mooredBoats.length; berth++) {
    const water = game._berthY[berth];
    if (water === null) continue;
    const { model, tint, x, z, yaw } = mooredBoats[berth];
    const y = water + 0.06 * Math.sin(0.9 * seconds + 1.7 * berth);
    ents.add(model, x, y, z, yaw + 0.03 * Math.sin(0.4 * seconds + berth), 0, 0, 1, tint);
  }
}

export function drawPlayerTruck(game: GameContext): void {
  const { truck } = game;
  const { x, y, z } = truck;
  const yaw = Math.PI - truck.yaw;
  const driven = game.driving && game.ride === truck;
  // The headlights shine for a driver in the cab too.
  if (driven) game.lights.car("pickup", x, y, z, yaw, 1.3);
  if (!isSeen(game, truck)) return;
  const model = truck.cargoUsed() > 0 ? "pickup_loaded" : "pickup";
  const steering = driven ? 1 + 0.42 * truck.steer : 1;
  game.ents.add(model, x, y, z, yaw, wheelOdometer("truck", x, z, yaw), driven ? 1 : 0, 1, pickupTint, steering);
}

/** Every hauler is shown, but only each fifth of the other trucks. */
export function drawTownTrucks(game: GameContext): void {
  const now = game.sim.time.totalHours;
  for (const truck of game.sim.trucks()) {
    const shown = truck.kind === "haul" || truck.id % 5 === 0;
    const underWay = truck.routeEnd > truck.routeStart && now >= truck.routeStart && now <= truck.routeEnd;
    if (shown && underWay && truck.route.length > 0) driveTownTruck(game, truck);
  }
}

export function drawParkedVehicles(game: GameContext): void {
  const viewer = viewerOf(game);
  for (const records of game.world.parked.values()) {
    for (const parked of records) {
      if (parked.yard) continue;
      const { x, y, z, tint } = parked;
      if (Math.abs(x - viewer[0]) > parkedReachMetres || Math.abs(z - viewer[2]) > parkedReachMetres) continue;
      game.ents.add(parked.kind, x, y, z, parked.yaw, 0, 0, 1, tint ? parkedVehicleTints.get(tint) : null);
    }
  }
}

function isSeen(game: GameContext, vehicle: TruckApi | BoatApi): boolean {
  const fromInside = game.driving && game.ride === vehicle && vehicle.cockpit && game.mode === "farmer";
  return vehicle.owned && !fromInside;
}

function driveTownTruck(game: GameContext, truck: TruckView): void {
  const id = `t${truck.id}`;
  const model = truck.kind !== "haul" ? "boxtruck" : truck.loaded ? "haul_loaded" : "haul";
  game.street.drive(game.ents, {
    id,
    route: truck.route,
    t0: truck.routeStart,
    t1: truck.routeEnd,
    half: vehicleHalfLengths[model],
    wide: 1.2,
    lane: 1.3,
    ghost: true,
    draw(ents, x, z, yaw) {
      const y = game.street.yAt(x, z);
      ents.add(model, x, y, z, yaw, wheelOdometer(id, x, z, yaw), 1);
      game.lights.car(model, x, y, z, yaw);
    },
  });
}
