// How far the legs of everybody drawn have carried them. A stride goes by the metres under it and not by the clock, so
// that feet stay where they are put down at any speed, and legs come to rest with their owner.

import type { Position } from "../../../api/spots";
import { planeLength } from "../../../core/geometry";
import { clamp, easeToward } from "../../../core/math";

/** Metres covered while the phase of a swing of 1 turns by one radian: both feet once across the reach of a leg. */
const metresPerRadian = 0.315;
/** Heads nod once in two strides. */
const fullTurn = 4 * Math.PI;
/** The swing by metres a second: short steps indoors, long ones at a run. */
const standingSwing = 0.35;
const swingPerSpeed = 0.32;
const longestSwing = 1.5;
/** Faster than this, in metres a second, nobody's feet carry them: they have been put somewhere else. */
const fastestFeet = 9;
/** Over more metres than this somebody has been put elsewhere. */
const longestLeap = 2.4;
/** So many metres up or down somebody has changed floors, where there are no stairs. */
const storey = 2;
/** How quickly the swing follows the speed. */
const swingRate = 7;

export interface Stride {
  x: number;
  y: number;
  z: number;
  phase: number;
  /** How wide the legs swing; 0 at rest. */
  swing: number;
  frame: number;
}

export class Strides {
  private readonly strides = new Map<number, Stride>();

  /** Keeps a small step aside, for another or from a seat, from being a leap: it takes at most `reach` metres a frame. */
  steady(id: number, to: { x: number; y: number; z: number }, reach: number, frame: number): void {
    const last = this.strides.get(id);
    if (last?.frame !== frame - 1 || Math.abs(to.y - last.y) > storey) return;
    const dx = to.x - last.x;
    const dz = to.z - last.z;
    const distance = planeLength(dx, dz);
    if (distance <= reach || distance > longestLeap) return;
    to.x = last.x + (dx * reach) / distance;
    to.z = last.z + (dz * reach) / distance;
  }

  /** Takes note of where somebody is in this frame. */
  at(id: number, { x, y, z }: Position, scale: number, dt: number, frame: number): Readonly<Stride> {
    let stride = this.strides.get(id);
    if (!stride) {
      stride = { x, y, z, phase: id, swing: 0, frame };
      this.strides.set(id, stride);
    }
    const metres = planeLength(x - stride.x, z - stride.z);
    const speed = metres / Math.max(dt, 1e-3);
    const walks = stride.frame === frame - 1 && speed < fastestFeet && speed > 0.05;
    const swing = walks ? clamp(standingSwing + swingPerSpeed * speed, 0, longestSwing) : 0;
    stride.swing = easeToward(stride.swing, swing, swingRate, dt);
    if (walks) {
      const turned = metres / (metresPerRadian * scale * Math.max(stride.swing, standingSwing));
      stride.phase = (stride.phase + turned) % fullTurn;
    }
    stride.x = x;
    stride.y = y;
    stride.z = z;
    stride.frame = frame;
    return stride;
  }

  /** Forgets those who were not drawn in this frame. */
  forgetUnseen(frame: number): void {
    for (const [id, stride] of this.strides) if (stride.frame !== frame) this.strides.delete(id);
  }
}
