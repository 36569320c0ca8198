// Whatever rocks or swings in a yard. Each gathers way while somebody is on it, and else stirs in the wind.

import { fnv1a } from "../../core/hash";
import { lerp } from "../../core/math";
import { swingSetDims } from "../../models/props/yard/playthings";
import { porchSwingDims } from "../../models/props/yard/porch-seats";

/** The rate in radians a second, and the reach in radians with somebody on it and without. */
const swingPhysics = {
  rocker: { rate: 1.7, on: 0.05, off: 0 },
  porch_swing: { rate: Math.sqrt(9.8 / porchSwingDims.seat), on: 0.07, off: 0.012 },
  swing_seat: { rate: Math.sqrt(9.8 / (swingSetDims.y - swingSetDims.seat)), on: 0.2, off: 0.025 },
};

export type SwingKind = keyof typeof swingPhysics;

/** `offset` tells the two seats of a swing set apart. */
export function swingKey(homeId: string, prop: number, offset?: number): string {
  return offset === undefined ? `${homeId}:${prop}` : `${homeId}:${prop}:${offset}`;
}

export class Swings {
  private readonly swings = new Map<string, { reach: number; lag: number; drawn: boolean }>();
  /** Those on which somebody sits in this frame. */
  readonly occupied = new Set<string>();

  angle(key: string, kind: SwingKind, seconds: number): number {
    const swing = this.swings.get(key);
    return swing ? swing.reach * Math.sin(seconds * swingPhysics[kind].rate + swing.lag) : 0;
  }

  /** For each one that is drawn. */
  ease(key: string, kind: SwingKind, windFactor: number, dt: number): void {
    const swing = this.swings.get(key) ?? { reach: 0, lag: (fnv1a(key) % 628) / 100, drawn: true };
    this.swings.set(key, swing);
    const { on, off } = swingPhysics[kind];
    swing.reach = lerp(swing.reach, this.occupied.has(key) ? on : off * windFactor, Math.min(1, 0.7 * dt));
    swing.drawn = true;
  }

  /** One that went out of sight starts still when it comes back. */
  endFrame(): void {
    this.occupied.clear();
    for (const [key, swing] of this.swings) {
      if (!swing.drawn) this.swings.delete(key);
      swing.drawn = false;
    }
  }
}
