// Getting into and out of the truck and the boat, and the boat's anchor. The driving itself is theirs.

import type { BoatApi, TruckApi } from "../../api/gear";
import type { Point } from "../../core/geometry";
import { formatMoney } from "../../core/text";
import { slipwayPose } from "../../core/valley/layout";
import type { Vec3 } from "../../core/vec";
import { playerRadius } from "../../core/world/body-collision";
import { surfaceHeightUnder } from "../../core/world/surface";
import { landingReach } from "../../play/gear/waters";
import type { GameContext } from "../state";

/** Metres to the right of the truck at which the driver tries to step out; between two walls, at the seat. */
const doorOffsets = [-2.3, 2.3, -3.5, 3.5, 0, -0.4, 0.4];
const truckHalfWidth = 1;
/** The driver climbs over whatever is no higher than this. */
const highestSill = 0.6;
/** A bank or a railing no higher than this is no wall. */
const highestBank = 1.3;
/** Litres always left in the boat, so that it can creep home. */
export const boatReserve = 0.4;

export function truckWithin(game: GameContext, metres: number): boolean {
  return game.truck.owned && distanceTo(game, game.truck) < metres;
}

export function nearTruck(game: GameContext): boolean {
  return truckWithin(game, 3.6) && Math.abs(game.truck.y - game.player.pos[1]) < 3;
}

export function nearBoat(game: GameContext): boolean {
  const { boat, player } = game;
  return boat.owned && reachesBoat(game, player.pos, player.inWater);
}

export function nearSlipway(game: GameContext): boolean {
  return distanceTo(game, slipwayPose) < 12;
}

export function enterTruck(game: GameContext): void {
  board(game, game.truck);
  game.audio.play("door");
  const fuelled = game.truck.fuel > 0;
  game.hud.message(
    fuelled ? "WASD to drive, Space to brake, E to get out." : "The tank is empty. Buy gasoline at the farm stand.",
    3,
  );
}

export function enterBoat(game: GameContext): void {
  const { boat, hud } = game;
  board(game, boat);
  if (distanceTo(game, slipwayPose) < 24 && boat.tank - boat.fuel > 1) useHarbourPump(game);
  else if (boat.fuel > 0) hud.message("WASD to steer, Shift for full throttle, E to step ashore.", 3);
  else hud.message("The tank is empty. Paddle? No: row back with W, slowly.", 3);
  if (boat.fuel <= 0) boat.fuel = boatReserve;
}

/** Leaves whichever vehicle is driven. */
export function exitTruck(game: GameContext): void {
  if (Math.abs(game.ride.speed) > 3) game.hud.message("Slow down first.");
  else if (game.ride === game.boat) stepAshore(game);
  else stepOutOfTruck(game);
}

/** Ends all driving and anchoring on the spot; the caller puts the body somewhere. */
export function leaveVehicle(game: GameContext): void {
  game.ride.speed = 0;
  game.ride = game.truck;
  game.driving = false;
  game.anchored = false;
  game.boat.anchored = false;
  game.audio.engine(false);
}

export function dropAnchor(game: GameContext): void {
  const { boat, hud, audio } = game;
  if (Math.abs(boat.speed) > 1.5) return hud.message("Slow down to drop anchor.");
  game.driving = false;
  game.anchored = true;
  boat.anchored = true;
  boat.speed = 0;
  audio.engine(false);
  audio.play("till");
  hud.message("Anchor down. R takes out your rod. E takes the helm again.", 4);
}

export function takeHelm(game: GameContext): void {
  if (game.fishing.state !== "idle") return game.hud.message("Reel in first.");
  game.fishing.stow();
  game.anchored = false;
  game.boat.anchored = false;
  board(game, game.boat);
}

function board(game: GameContext, vehicle: TruckApi | BoatApi): void {
  game.ride = vehicle;
  game.driving = true;
  game.player.leaveWater();
  game.tools.reset();
  vehicle.camYaw = 0;
  vehicle.speed = 0;
  game.audio.play("engine_start");
}

function useHarbourPump({ boat, sim, hud }: GameContext): void {
  const litres = Math.floor(boat.tank - boat.fuel);
  const purchase = sim.market.buy("gas", litres);
  if (purchase.ok) {
    boat.fuel = Math.min(boat.tank, boat.fuel + litres);
    const toppedUp = `Topped up ${litres} L at the harbor pump for ${formatMoney(purchase.cost)}.`;
    hud.message(`${toppedUp} WASD to steer, Shift for full throttle, E to step ashore.`, 5);
  } else if (boat.fuel > 0) {
    hud.message("WASD to steer, E to step ashore. (No money for the harbor pump.)", 4);
  } else {
    hud.message("The tank is empty and you can't pay the harbor pump.", 4);
  }
}

function stepAshore(game: GameContext): void {
  const { boat, player } = game;
  const spot = boat.exitSpot((x, y, z) => player.collides(x, y, z) || !reachesBoat(game, [x, y, z], false));
  if (!spot) return game.hud.message("Nowhere to step ashore here. Bring the boat alongside a dock or the beach.");
  player.placeAt(spot[0], spot[1], spot[2]);
  player.yaw = boat.yaw + boat.camYaw;
  leaveVehicle(game);
  game.underfoot.land(5);
}

/**
 * Whether the boat can be boarded from a point. A swimmer must be beside it; from the shore it goes as far as the driver
 * steps ashore, since on a flat beach the boat lies too far out for anybody to get back to it dry.
 */
function reachesBoat(game: GameContext, [x, y, z]: Vec3, swimming: boolean): boolean {
  const { boat } = game;
  if (Math.abs(boat.y - y) >= 3.5) return false;
  if (Math.hypot(boat.x - x, boat.z - z) < 4.2) return true;
  return !swimming && isWithinLanding(boat, x, z) && hasFreeWay(game, [x, y, z]);
}

function isWithinLanding(boat: BoatApi, x: number, z: number): boolean {
  const cells = (from: number, to: number) => Math.abs(Math.floor(to) - Math.floor(from));
  return Math.max(cells(boat.x, x), cells(boat.z, z)) <= landingReach;
}

/** Whether nothing as high as a wall stands between the boat and a point ashore. */
function hasFreeWay({ boat, player }: GameContext, [x, y, z]: Vec3): boolean {
  const level = Math.max(y, boat.y) + highestBank;
  const metres = Math.hypot(boat.x - x, boat.z - z);
  for (let along = playerRadius; along < metres; along += playerRadius) {
    const share = along / metres;
    if (player.collides(x + (boat.x - x) * share, level, z + (boat.z - z) * share)) return false;
  }
  return true;
}

/** Where no side has room, the driver gets up at the seat. */
function stepOutOfTruck(game: GameContext): void {
  const { truck, player } = game;
  for (const offset of doorOffsets) {
    const [x, z] = besideTruck(truck, offset);
    const y = footingNear(game, x, truck.y, z);
    if (y === null || isBehindWall(game, offset, y)) continue;
    player.placeAt(x, y, z);
    break;
  }
  player.yaw = truck.yaw + truck.camYaw;
  leaveVehicle(game);
  game.audio.play("door");
}

function besideTruck({ x, z, yaw }: TruckApi, offset: number): Point {
  return [x + Math.cos(yaw) * offset, z + Math.sin(yaw) * offset];
}

/** Whether something as high as a body stands between the truck and a spot beside it: the driver is no ghost. */
function isBehindWall({ truck, player }: GameContext, offset: number, y: number): boolean {
  const level = Math.max(y, truck.y) + highestSill;
  for (let metres = Math.abs(offset) - playerRadius; metres > truckHalfWidth; metres -= playerRadius) {
    const [x, z] = besideTruck(truck, Math.sign(offset) * metres);
    if (player.collides(x, level, z)) return true;
  }
  return false;
}

/** The floor nearest to a height on which a body has room: neither a roof above the truck nor a river bed below. */
function footingNear({ world, player }: GameContext, x: number, y: number, z: number): number | null {
  const levels = [
    surfaceHeightUnder(world, x, z, playerRadius),
    ...[0, 1, -1, 2, -2].map((step) => Math.round(y) + step),
  ];
  for (const level of levels) {
    if (level === null || Math.abs(level - y) > 2.5) continue;
    if (!player.collides(x, level + 0.01, z) && player.collides(x, level - 0.2, z)) return level + 0.01;
  }
  return null;
}

function distanceTo({ player }: GameContext, point: { x: number; z: number }): number {
  return Math.hypot(point.x - player.pos[0], point.z - player.pos[2]);
}
