// What the objects of this folder see of the game, and how they read the player's gait.
import type { SoundSynth } from "../../api/audio";
import type { GameApi } from "../../api/game";
import type { PlayerApi } from "../../api/player";
import { type Point, planeLength } from "../../core/geometry";
import type { SurfaceGame } from "./surfaces";

interface Place {
  readonly x: number;
  readonly z: number;
}

export type Walker = Pick<
  PlayerApi,
  "pos" | "vel" | "yaw" | "onGround" | "inWater" | "flying" | "skates" | "crouching"
>;

export interface UnderfootGame
  extends Pick<GameApi, "renderer" | "world" | "env" | "mode" | "prevMode" | "driving" | "peopleDrawn"> {
  readonly audio: SoundSynth;
  readonly sim: SurfaceGame["sim"] & { readonly time: { totalHours: number } };
  readonly player: Walker;
  readonly ride: Place;
  readonly boat: Place;
  readonly farm: { readonly cows: readonly Place[] };
  readonly wildlife: { readonly list: readonly { type: string; x: number; z: number; dead?: boolean }[] };
}

/** Metres from the line of the walk to each foot. */
const footOffset = 0.12;

export function isRunning({ vel }: Walker): boolean {
  return planeLength(vel[0], vel[2]) > 5.2;
}

/** Where the feet point: along the walk, or while standing where the player looks. */
export function headingOf({ vel, yaw }: Walker): number {
  return planeLength(vel[0], vel[2]) > 0.3 ? Math.atan2(vel[0], -vel[2]) : yaw;
}

/** Where the left (-1) or the right (1) foot of a body comes down. */
export function footPoint(x: number, z: number, heading: number, side: number): Point {
  return [x + Math.cos(heading) * side * footOffset, z + Math.sin(heading) * side * footOffset];
}
