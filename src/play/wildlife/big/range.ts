// What the big animals know of their surroundings, and the moves that all seven kinds share.

import type { Predator, Roamer } from "../../../api/creatures";
import type { GameApi } from "../../../api/game";
import type { WildView } from "../../../api/wild";
import type { GroundPoint, GroundTest, WildlifeApi } from "../../../api/wildlife";
import { anyAngle, plusMinus, randomIn } from "../../../core/chance";
import type { Point } from "../../../core/geometry";
import { cardinalSteps, planeLength } from "../../../core/geometry";
import { easeToward } from "../../../core/math";
import { shoreDistance } from "../../../core/valley/layout";
import { easeYaw, setHeading } from "../steering";
import { addTrack } from "../tracks";

// biome-ignore format: list
export type BigAnimalsGame = Pick<
  GameApi, "world" | "sim" | "player" | "hud" | "audio" | "particles" | "hunting" | "hurt" | "dmgCause" | "driving"
>;

/** Metres from a point at which water makes it a shore. */
const shoreMetres = 2;
const towardSea: Point = [0, 0];
/** The turns from the straight way that it tries, in this order. */
const detours = [0, 0.7, -0.7, 1.4, -1.4];

export class WildRange {
  /** Seconds of fitting time until a cougar, and a bear, get their next chance to come. */
  cougarT = 20;
  bearT = 15;
  /** The town's day of the last hatch night that the player was told of. */
  hatchDay = -1;
  /** The player has been told how to meet a bear. */
  bearNote = false;

  constructor(
    readonly wildlife: WildlifeApi,
    readonly game: BigAnimalsGame,
  ) {}

  /** The town keeps this view from one of its ticks to the next. */
  wild(): WildView {
    return this.game.sim.wild;
  }

  hotelBuilt(): boolean {
    return this.game.sim.lots.beach_hotel?.status === "built";
  }

  /** A random point around the camera that passes the test and lies in no building. */
  spot(test: GroundTest, least: number, most: number, tries = 14): GroundPoint | null {
    return this.wildlife.tryPos((x, z, g) => test(x, z, g) && !this.wildlife.walled(x, z, g), least, most, tries);
  }

  shore(x: number, z: number): boolean {
    return cardinalSteps.some(([dx, dz]) => this.wildlife.isWater(x + shoreMetres * dx, z + shoreMetres * dz));
  }

  /** One frame along its heading, or round what is in the way. False when there is no way on. */
  step(animal: Roamer, speed: number, dt: number, climb: number, swim = false): boolean {
    const straight = Math.atan2(animal.dx, animal.dz);
    for (const turn of detours) {
      const x = animal.x + Math.sin(straight + turn) * speed * dt;
      const z = animal.z + Math.cos(straight + turn) * speed * dt;
      if (!this.wildlife.canStep(animal, x, z, climb, swim)) continue;
      animal.x = x;
      animal.z = z;
      if (turn !== 0) setHeading(animal, straight + turn);
      return true;
    }
    return false;
  }

  /** A step; where that is refused, a random heading for the next frame. */
  roam(animal: Roamer, speed: number, dt: number, climb: number, swim = false): boolean {
    const moved = this.step(animal, speed, dt, climb, swim);
    if (!moved) wander(animal);
    return moved;
  }

  stand(animal: Roamer): void {
    animal.y = this.wildlife.gAt(animal, animal.x, animal.z) + 1;
  }

  /** Floats it `height` above the top water block's floor, or stands it on dry ground. True on water. */
  float(animal: Roamer, height: number): boolean {
    const top = this.wildlife.waterTop(animal.x, animal.z);
    if (top >= 0) animal.y = top + height;
    else this.stand(animal);
    return top >= 0;
  }

  bearingOfPlayer(animal: Roamer): number {
    const { pos } = this.game.player;
    return Math.atan2(pos[0] - animal.x, pos[2] - animal.z);
  }

  awayFromPlayer(animal: Roamer, spread?: number): void {
    const { pos } = this.game.player;
    away(animal, pos[0], pos[2], spread);
  }

  /** A paw print for every `stride` metres that it has come. */
  leavePrint(animal: Predator, stride: number): void {
    const { x, y, z, yaw } = animal;
    if (planeLength(x - animal._px, z - animal._pz) < stride) return;
    animal._px = x;
    animal._pz = z;
    addTrack(this.wildlife.tracks, { x, y: y + 0.01, z, yaw, t: this.wildlife.t, paw: true });
  }
}

export function enterMode<Animal extends Roamer & { mode: string }>(
  animal: Animal,
  mode: Animal["mode"],
  seconds: number,
): void {
  animal.mode = mode;
  animal.t = seconds;
}

export function wander(animal: Roamer): void {
  setHeading(animal, anyAngle());
}

/** Heads straight away from a point, give or take half of `spread` radians. */
export function away(animal: Roamer, x: number, z: number, spread = 0.8): void {
  setHeading(animal, Math.atan2(animal.x - x, animal.z - z) + plusMinus(spread / 2));
}

/** One frame of turning the body into its direction of travel. */
export function turnToTravel(animal: Roamer, rate: number, dt: number): void {
  animal.yaw = easeYaw(animal.yaw, Math.atan2(animal.dx, animal.dz), rate, dt);
}

export function swingLegs(animal: Roamer, walking: boolean, dt: number, rate = 6): void {
  animal.amt = easeToward(animal.amt, walking ? 1 : 0, rate, dt);
}

/** The unit direction toward the sea. The answer is reused by the next call. */
export function seaward(x: number, z: number): Readonly<Point> {
  const dx = shoreDistance(x + 1.5, z) - shoreDistance(x - 1.5, z);
  const dz = shoreDistance(x, z + 1.5) - shoreDistance(x, z - 1.5);
  const length = planeLength(dx, dz) || 1;
  towardSea[0] = dx / length;
  towardSea[1] = dz / length;
  return towardSea;
}

/** A new animal on the ground at a point, facing anywhere, with `t` seconds in its first mode. */
export function newRoamer({ x, z, g }: GroundPoint, t: number): Roamer {
  const yaw = anyAngle();
  return { x, y: g + 1, z, yaw, phase: 0, amt: 0, t, dx: Math.sin(yaw), dz: Math.cos(yaw) };
}

/** `usualKg` is the weight of one of size 1. */
export function newPredator(point: GroundPoint, t: number, s: number, usualKg: number): Predator {
  const kg = Math.round(usualKg * s ** 3 * randomIn(0.9, 1.1));
  return { ...newRoamer(point, t), s, kg, seen: false, _px: point.x, _pz: point.z };
}
