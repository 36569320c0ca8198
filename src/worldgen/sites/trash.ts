// What garbage looks like in blocks: patches of bags and scrap in trampled soil.

import { blockIds } from "../../core/blocks/registry";
import { cellHash } from "../../core/hash";
import { smoothCellNoise } from "../../core/noise";

export type WeightedBlocks = readonly (readonly [block: number, weight: number])[];

/** An open top, a top that has been covered with soil, or what lies under either. */
export type TrashKind = "face" | "cover" | "body";

export const garbageMix: WeightedBlocks = [
  [blockIds.wool_white, 50],
  [blockIds.coal, 22],
  [blockIds.wool_blue, 9],
  [blockIds.crate, 7],
  [blockIds.metal_rust, 6],
  [blockIds.wool_green, 3],
  [blockIds.metal, 2],
  [blockIds.wool_yellow, 1],
];

const soilMix: WeightedBlocks = [
  [blockIds.coarse_dirt, 46],
  [blockIds.mud, 18],
  [blockIds.dirt, 14],
  [blockIds.gravel, 14],
  [blockIds.metal_rust, 3],
  [blockIds.planks, 2],
  [blockIds.wool_white, 3],
];

/** Garbage shows where the noise exceeds this. */
const garbageThresholds: Record<TrashKind, number> = { face: 0.56, cover: 0.8, body: 0.66 };

export function trashBlock(x: number, y: number, z: number, kind: TrashKind = "face"): number {
  const patch = 0.8 * smoothCellNoise(x + 5 * y, z - 3 * y, 2.6, 83) + 0.2 * cellHash(3 * x + y, z, 86);
  const mix = patch > garbageThresholds[kind] ? garbageMix : soilMix;
  return weightedBlockPick(mix, cellHash(31 * x + y, 17 * z - y, 84));
}

/** The block whose share of the total weight holds `luck`, a number in [0, 1). */
export function weightedBlockPick(mix: WeightedBlocks, luck: number): number {
  let rest = luck * mix.reduce((total, [, weight]) => total + weight, 0);
  for (const [block, weight] of mix) {
    rest -= weight;
    if (rest < 0) return block;
  }
  return mix[0][0];
}
