// Orchards were once planted with wool for blossom. This turns it into fruit, on every tree that is still whole.
import { blockIds } from "../../core/blocks/registry";
import { cellHash } from "../../core/hash";
import type { LotDef } from "../../core/valley/lots";
import type { World } from "../../core/world/world";
import { type LotBuilder, lotBuilder } from "../builder/builder";

const apple = { blossom: blockIds.wool_red, fruit: blockIds.fruit_apple };
const pear = { blossom: blockIds.wool_yellow, fruit: blockIds.fruit_pear };

/** A cell of a tree in the lot's frame, and what was planted there. */
type TreeCell = [u: number, y: number, v: number, block: number];

/** Answers how many blocks changed. */
export function ripenOrchard(world: World, lot: LotDef, level: number): number {
  const frame = lotBuilder(world, lot, level);
  let changed = 0;
  for (let v = 12, row = 0; v < frame.d - 5; v += 6, row++) {
    for (let u = 3; u < frame.w - 3; u += 6) {
      if (Math.abs(u - frame.du) >= 3) changed += ripenTree(world, frame, u, v, row % 3 === 2 ? pear : apple);
    }
  }
  return changed;
}

function ripenTree(
  world: World,
  frame: LotBuilder,
  trunkU: number,
  trunkV: number,
  { blossom, fruit }: typeof apple,
): number {
  const cells = plantedCells(trunkU, frame.y, trunkV, blossom);
  const whole = cells.every(([u, y, v, planted]) => {
    const standing = frame.g(u, y, v);
    return standing === planted || (planted === blossom && (standing === fruit || standing === 0));
  });
  const unripe = whole ? cells.filter(([u, y, v]) => frame.g(u, y, v) === blossom) : [];
  for (const [u, y, v] of unripe) {
    const [x, z] = frame.xz(u, v);
    world.set(x, y, z, fruit);
  }
  return unripe.length;
}

function plantedCells(u: number, y: number, v: number, blossom: number): TreeCell[] {
  const { log, leaves } = blockIds;
  const cells: TreeCell[] = [
    [u, y, v, log],
    [u, y + 1, v, log],
    [u, y + 4, v, leaves],
  ];
  for (let cellU = u - 1; cellU <= u + 1; cellU++) {
    for (let cellV = v - 1; cellV <= v + 1; cellV++) {
      const steps = Math.abs(cellU - u) + Math.abs(cellV - v);
      cells.push([cellU, y + 2, cellV, steps === 2 && cellHash(cellU, cellV, 9) < 0.35 ? blossom : leaves]);
      if (steps < 2)
        cells.push([cellU, y + 3, cellV, steps === 1 && cellHash(cellU, cellV, 11) < 0.25 ? blossom : leaves]);
    }
  }
  return cells;
}
