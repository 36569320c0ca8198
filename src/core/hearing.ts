// From where somebody hears a sound.

import { planeLength } from "./geometry";
import { clamp } from "./math";

export interface Listener {
  pos: readonly [x: number, y: number, z: number];
  /** They look along (sin yaw, -cos yaw). */
  yaw: number;
}

export interface Heard {
  /** In metres, never 0. */
  dist: number;
  /** From -1, wholly in the left ear, to 1. The other ear always hears a little. */
  pan: number;
}

export function heardFrom({ pos, yaw }: Listener, x: number, z: number): Heard {
  const dx = x - pos[0];
  const dz = z - pos[2];
  const dist = planeLength(dx, dz) || 1;
  return { dist, pan: clamp((dx * Math.cos(yaw) + dz * Math.sin(yaw)) / dist, -0.9, 0.9) };
}
