// The boats that lie in the harbour's berths: for whoever draws them, and for whoever must steer round them.
import type { Rgb } from "../../core/colour";
import { harbourBerths } from "../../core/valley/landmarks";

export interface MooredBoat {
  readonly model: string;
  readonly tint: Rgb;
  readonly x: number;
  readonly z: number;
  readonly yaw: number;
  /** Metres from the middle to either end, and to either side. */
  readonly half: number;
  readonly wide: number;
}

const hulls = {
  trawler: { half: 6, wide: 2 },
  sailboat: { half: 3.4, wide: 1.25 },
  skiff: { half: 2.2, wide: 0.95 },
};

// biome-ignore format: table
const moorings: readonly (readonly [model: keyof typeof hulls, tint: Rgb])[] = [
  ["trawler", [0.18, 0.32, 0.55]],
  ["sailboat", [0.95, 0.95, 0.93]],
  ["skiff", [0.72, 0.28, 0.2]],
  ["trawler", [0.2, 0.45, 0.32]],
  ["sailboat", [0.3, 0.42, 0.62]],
  ["skiff", [0.9, 0.78, 0.35]],
  ["sailboat", [0.95, 0.95, 0.93]],
  ["skiff", [0.4, 0.55, 0.45]],
];

/** One for each of the harbour's berths. */
export const mooredBoats: readonly MooredBoat[] = moorings.map(([model, tint], berth) => {
  const [x, z, yaw] = harbourBerths[berth];
  return { model, tint, x, z, yaw, ...hulls[model] };
});
