// The two pipes that make hot spots for fishing: the storm drain on the river, and the warm outfall on the town lake.

import type { BlockName } from "../blocks/registry";
import type { Step } from "../geometry";

export interface OutfallSpot {
  /** The column on land from which the water is looked for, and the way toward it. */
  readonly x: number;
  readonly z: number;
  readonly dir: Step;
  readonly mat: BlockName;
  /** Its hot spot's radius in metres. */
  readonly r: number;
  /** The middle of its mouth. `buildOutfalls` sets it for every valley in which it finds water. */
  mx?: number;
  mz?: number;
}

export const outfallSpots: Readonly<Record<"drain" | "outfall", OutfallSpot>> = {
  drain: { x: 496, z: 517, dir: [-1, 0], mat: "concrete_dark", r: 10 },
  outfall: { x: 587, z: 584, dir: [0, 1], mat: "metal_dark", r: 12 },
};
