// One frame at the wheel or the helm: the vehicle moves, the farmer rides along, and what it burns reaches the air.
import type { VehicleStep } from "../../api/gear";
import type { CameraPose } from "../../api/player";
import { particleKinds } from "../../engine/particles/kinds";
import { boatReserve } from "../actions/vehicles";
import { inputState, noInput } from "../controls/input-state";
import type { GameContext } from "../state";

const secondsBetweenExhaustReports = 3;
const wakeColour = [0.85, 0.92, 0.97, 0.7] as const;
const exhaustColour = [0.45, 0.45, 0.47, 0.35] as const;
/** What is left in a tank when the driver is told where to fill it: enough to cross the valley, or its sea. */
const lowFuelLitres = 10;
/** From the boat's middle: a little beyond its bow, and where it is clear of the sea's end again. */
const seaEndMetres = { near: 4, clear: 12 };

export function drive(game: GameContext, dt: number): CameraPose {
  const { ride, player, mouse, settings, audio } = game;
  const inControl = game.controlsActive && !player.dead;
  const input = inControl ? inputState(game) : noInput;
  const step = ride.update(dt, input, game.sim);
  ride.steady = settings.reduceMotion;
  const pose = ride.camera(dt, inControl ? mouse.dx : 0, inControl ? mouse.dy : 0, settings.sens);
  player.placeAt(ride.x, ride.y + 0.6, ride.z);
  player.yaw = pose.yaw;

  reportExhaust(game, step.litres, dt);
  if (ride === game.boat) {
    sprayWake(game, dt);
    warnOfSea(game, step);
    warnOfSeaEnd(game);
  } else {
    puffExhaust(game, dt);
  }
  if (step.bumped) audio.play("till");
  audio.engine(game.mode === "farmer", Math.abs(ride.speed), input.forward || input.back ? 1 : 0);
  warnOfLowTank(game);
  warnOfEmptyTank(game);
  return pose;
}

function reportExhaust(game: GameContext, litres: number, dt: number): void {
  game.exhaust += litres;
  game.exhaustT -= dt;
  if (game.exhaustT > 0) return;
  const { exhaust, ride } = game;
  if (exhaust > 0) game.sim.addEmission(ride.x, ride.z, { co2: 6 * exhaust, aqi: 2.5 * exhaust });
  game.exhaust = 0;
  game.exhaustT = secondsBetweenExhaustReports;
}

function sprayWake({ boat, particles }: GameContext, dt: number): void {
  const speed = Math.abs(boat.speed);
  if (speed <= 1.2 || Math.random() >= dt * (6 + 2 * speed)) return;
  const sin = Math.sin(boat.yaw);
  const cos = Math.cos(boat.yaw);
  for (let side = -1; side <= 1; side += 2) {
    const x = boat.x - 2.3 * sin + 0.7 * side * cos;
    const z = boat.z + 2.3 * cos + 0.7 * side * sin;
    const vx = 0.8 * side * cos - 0.6 * sin;
    const vz = 0.8 * side * sin + 0.6 * cos;
    particles.spawn(particleKinds.mote, x, boat.y + 0.1, z, vx, 0.5 + 0.05 * speed, vz, 0.7, 0.07, 0.05, wakeColour);
  }
}

function puffExhaust({ truck, particles }: GameContext, dt: number): void {
  if (Math.abs(truck.speed) <= 1 || Math.random() >= dt * 8) return;
  const sin = Math.sin(truck.yaw);
  const cos = Math.cos(truck.yaw);
  const x = truck.x - 2.6 * sin + 0.6 * cos;
  const z = truck.z + 2.6 * cos + 0.6 * sin;
  particles.spawn(particleKinds.mote, x, truck.y + 0.7, z, -0.5 * sin, 0.4, 0.5 * cos, 1.4, 0.18, -0.02, exhaustColour);
}

function warnOfSea(game: GameContext, { rough = 0, storm }: VehicleStep): void {
  if (rough < 0.35) game.warnedSea = false;
  if (rough <= 0.6 || game.warnedSea) return;
  game.warnedSea = true;
  const inStorm = "Storm on the water! Head for the harbor: the swell will push you around.";
  game.hud.message(storm ? inStorm : "The wind is up and the sea is getting rough.", 5);
}

/** The valley's sea ends where nothing can be seen of it. */
function warnOfSeaEnd(game: GameContext): void {
  const { boat, world } = game;
  const metres = Math.min(boat.x, boat.z, world.W - boat.x, world.D - boat.z);
  if (metres > seaEndMetres.clear) game.warnedSeaEnd = false;
  if (metres > seaEndMetres.near || game.warnedSeaEnd) return;
  game.warnedSeaEnd = true;
  game.hud.message("Open ocean from here on. This boat goes no farther: turn back toward the harbor.", 5);
}

/** There is a single pump for each, so the driver is told while there is still a way back. */
function warnOfLowTank({ ride, boat, hud, toldLowTank }: GameContext): void {
  if (ride.fuel > lowFuelLitres) toldLowTank.delete(ride);
  if (ride.fuel > lowFuelLitres || ride.fuel <= boatReserve || toldLowTank.has(ride)) return;
  toldLowTank.add(ride);
  const pump = ride === boat ? "at the harbor slipway" : "at the farm stand, back on your farm";
  hud.message(`${Math.ceil(ride.fuel)} L of gas left. The only pump is ${pump}.`, 6);
}

function warnOfEmptyTank({ ride, boat, hud, toldEmptyTank }: GameContext): void {
  if (ride.fuel > 0) toldEmptyTank.delete(ride);
  if (ride.fuel > 0 || toldEmptyTank.has(ride)) return;
  toldEmptyTank.add(ride);
  const afloat =
    "Out of fuel. The engine just idles you along; get ashore and the harbor pump refills you at the slipway.";
  const onLand = "Out of gas. Buy gasoline at the farm stand (F) and it goes straight in the tank.";
  hud.message(ride === boat ? afloat : onLand, 5);
}
