// Growing a tree into the block world. Its logs are registered as one natural tree, which draws them as smooth wood
// and lets the axe take them together. The shapes are in tree-shapes.ts, felling in felling.ts.

import { blockIds } from "../../core/blocks/registry";
import { naturalLogBlocks } from "../../core/blocks/sets";
import { blockSet } from "../../core/blocks/tables";
import type { Rng } from "../../core/rng";
import { registerNaturalTree } from "../../core/world/trees";
import type { WorldWriter } from "../../core/world/writer";
import { drawTree, type TreeBrush } from "./tree-shapes";

/** Writes one block: raw while the valley is generated, recorded during play. */
export type BlockWrite = (x: number, y: number, z: number, block: number) => void;

export type TreeTarget = Pick<WorldWriter, "get" | "gset" | "roofWorld">;

export interface TreeRecorder {
  /** Writes a block, and remembers it when it is a log. */
  put: BlockWrite;
  /** Registers the remembered logs that still stand as one tree. */
  finish(): void;
}

const yieldsToLeaves = blockSet("air", "tall_grass", "fern");

/** Passes writes on and gathers the logs among them into the tree rooted at (x, y, z). */
export function treeRecorder(
  target: TreeTarget,
  x: number,
  y: number,
  z: number,
  kind: string,
  write: BlockWrite = (...cell) => target.gset(...cell),
): TreeRecorder {
  const logs: [x: number, y: number, z: number, block: number][] = [];
  return {
    put(cellX, cellY, cellZ, block) {
      write(cellX, cellY, cellZ, block);
      if (naturalLogBlocks[block]) logs.push([cellX, cellY, cellZ, block]);
    },
    finish() {
      const world = target.roofWorld;
      // Outside the world `get` answers air or stone, so this also drops the logs that fell off its edge.
      const cells = logs.filter((cell) => world.get(cell[0], cell[1], cell[2]) === cell[3]);
      registerNaturalTree(world, { x, y, z, kind, cells });
    },
  };
}

/** Grows a tree whose lowest trunk cell is (x, y, z). One state of the generator gives one tree. */
export function growVoxelTree(
  target: TreeTarget,
  x: number,
  y: number,
  z: number,
  kind: string,
  rng: Rng,
  write?: BlockWrite,
): void {
  const recorder = treeRecorder(target, x, y, z, kind, write);
  const brush: TreeBrush = {
    put: (dx, dy, dz, block) => recorder.put(x + dx, y + dy, z + dz, block),
    putSoftly(dx, dy, dz, block) {
      if (yieldsToLeaves[target.get(x + dx, y + dy, z + dz)]) recorder.put(x + dx, y + dy, z + dz, block);
    },
    isAir: (dx, dy, dz) => target.get(x + dx, y + dy, z + dz) === blockIds.air,
  };
  try {
    drawTree(brush, kind, rng);
  } finally {
    recorder.finish();
  }
}
