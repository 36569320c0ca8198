// The steam and smoke that rise from a stove.

import type { ParticlesApi } from "../../../api/effects";
import { plusMinus, randomIn } from "../../../core/chance";
import type { Vec3 } from "../../../core/vec";
import { particleKinds } from "../../../engine/particles/kinds";

interface Vapour {
  /** It starts this far above its point, and up to this far beside it. */
  raised: number;
  spread: number;
  /** Metres a second: at most sideways, and the least and most upward. */
  drift: number;
  rise: readonly [number, number];
  life: readonly [least: number, most: number];
  size: readonly [first: number, last: number];
  colour: readonly number[];
}

// biome-ignore format: table
export const vapours = {
  pot: { raised: 0, spread: 0.05, drift: 0.04, rise: [0.3, 0.5], life: [1.4, 2], size: [0.05, 0.3], colour: [0.92, 0.92, 0.95, 0.3] },
  pan: { raised: 0, spread: 0.06, drift: 0.05, rise: [0.25, 0.45], life: [1, 1], size: [0.04, 0.2], colour: [0.85, 0.84, 0.82, 0.22] },
  bubble: { raised: 0.02, spread: 0.06, drift: 0, rise: [0.25, 0.25], life: [1.1, 1.1], size: [0.04, 0.25], colour: [0.95, 0.95, 0.97, 0.3] },
  scorching: { raised: 0.1, spread: 0.075, drift: 0, rise: [0.4, 0.4], life: [1.6, 1.6], size: [0.06, 0.3], colour: [0.2, 0.19, 0.18, 0.5] },
  burnt: { raised: 0.1, spread: 0.1, drift: 0, rise: [0.5, 0.5], life: [2.2, 2.2], size: [0.08, 0.35], colour: [0.12, 0.11, 0.1, 0.6] },
} satisfies Record<string, Vapour>;

export function spawnVapour(particles: ParticlesApi, vapour: Vapour, [x, y, z]: Vec3): void {
  const { raised, spread, drift, rise, life, size, colour } = vapour;
  // biome-ignore format: place, velocity, look
  particles.spawn(
    particleKinds.puff, x + plusMinus(spread), y + raised, z + plusMinus(spread),
    plusMinus(drift), randomIn(...rise), plusMinus(drift),
    randomIn(...life), ...size, colour,
  );
}
