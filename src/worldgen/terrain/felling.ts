// Taking trees out of the world, for the axe, the lumber mill and the road builders, and listing those worth taking.

import { blockIds } from "../../core/blocks/registry";
import { leafBlocks, naturalLogBlocks } from "../../core/blocks/sets";
import { blockSolid } from "../../core/blocks/tables";
import { cardinalSteps, inRect, type Point, planeLength, type Rect } from "../../core/geometry";
import { worldDims } from "../../core/valley/dimensions";
import { loggingWoods } from "../../core/valley/layout";
import type { WorldWriter } from "../../core/world/writer";
import { type GroundReader, gradableGroundBlocks } from "./ground";
import type { BlockWrite } from "./trees";

/** The cells that a felled tree gave. */
export interface FellingResult {
  logs: number;
  leaves: number;
}

/** The lowest log of a trunk. */
export type TreeBase = [x: number, y: number, z: number];

type BlockReader = Pick<WorldWriter, "get">;
type TreeWriter = Pick<WorldWriter, "get" | "set">;

const { air, water, snag_log } = blockIds;

/** Leaves belong to a tree within these distances of its trunk and of one of its branches. */
const crownRadius = 3.2;
const branchCrownRadius = 2.4;

export function isLogBlock(block: number): boolean {
  return naturalLogBlocks[block] === 1;
}

/** The y of the lowest log in the run of logs at and below a cell. */
export function trunkBase(world: BlockReader, x: number, y: number, z: number): number {
  let base = y;
  while (base > 1 && isLogBlock(world.get(x, base - 1, z))) base--;
  return base;
}

/** Removes the tree whose lowest log is (x, y, z), with its branches and crown. A kept stump is not counted. */
export function fellTree(world: TreeWriter, x: number, y: number, z: number, keepStump = false): FellingResult {
  if (world.get(x, y, z) === snag_log) return fellSnag(world, [x, y, z], keepStump);

  const top = trunkTop(world, x, y, z, 24);
  const lowest = keepStump ? y + 1 : y;
  for (let level = lowest; level <= top; level++) world.set(x, level, z, air);

  const branches: Point[] = [];
  forEachAround(top - 4, top + 1, 2, (dx, level, dz) => {
    if ((dx === 0 && dz === 0) || !isLogBlock(world.get(x + dx, level, z + dz))) return;
    // A log that rests on something is a neighbour's trunk.
    const below = world.get(x + dx, level - 1, z + dz);
    if (isLogBlock(below) || isFooting(below)) return;
    world.set(x + dx, level, z + dz, air);
    branches.push([dx, dz]);
  });

  // The columns are the same on every level, and fewer than half of them belong to the crown.
  const crown: Point[] = [];
  forEachAround(0, 0, 4, (dx, _level, dz) => {
    const onBranch = branches.some((branch) => planeLength(dx - branch[0], dz - branch[1]) <= branchCrownRadius);
    if (onBranch || planeLength(dx, dz) <= crownRadius) crown.push([dx, dz]);
  });
  let leaves = 0;
  for (let level = y + 1; level <= top + 3; level++) {
    for (const [dx, dz] of crown) {
      if (!leafBlocks[world.get(x + dx, level, z + dz)]) continue;
      world.set(x + dx, level, z + dz, air);
      leaves++;
    }
  }
  return { logs: top + 1 - lowest + branches.length, leaves };
}

/**
 * Removes the tree that stands on the ground at (x, groundY, z) before that ground is cut or filled. Unlike the axe it
 * spares every leaf that another tree could be holding.
 */
export function clearTreeForGrading(
  write: BlockWrite,
  world: BlockReader,
  x: number,
  groundY: number,
  z: number,
): void {
  const top = trunkTop(world, x, groundY + 1, z, 29);
  for (let y = groundY + 1; y <= top; y++) write(x, y, z, air);

  const crown: TreeBase[] = [];
  forEachAround(top - 6, top + 3, 4, (dx, y, dz) => {
    const block = world.get(x + dx, y, z + dz);
    if (leafBlocks[block]) crown.push([x + dx, y, z + dz]);
    if (!isLogBlock(block) || (dx === 0 && dz === 0) || planeLength(dx, dz) > crownRadius) return;
    const below = world.get(x + dx, y - 1, z + dz);
    if (!gradableGroundBlocks[below] && !isLogBlock(below)) write(x + dx, y, z + dz, air);
  });
  for (const leaf of crown) if (!leafIsHeld(world, ...leaf, naturalLogBlocks)) write(...leaf, air);
}

/** Whether one of `logs` stands within 3 columns of a leaf, from 9 below it to 1 above. */
export function leafIsHeld(world: BlockReader, x: number, y: number, z: number, logs: Uint8Array): boolean {
  for (let level = y + 1; level >= y - 9; level--) {
    for (let dz = -3; dz <= 3; dz++) {
      for (let dx = -3; dx <= 3; dx++) if (logs[world.get(x + dx, level, z + dz)]) return true;
    }
  }
  return false;
}

/** The standing trees of an area, nearest to `point` first. */
export function harvestableTrees(
  world: GroundReader,
  area: Rect = loggingWoods,
  point: Readonly<Point> = loggingWoods.mill,
  skip?: Rect,
): TreeBase[] {
  const bases: TreeBase[] = [];
  for (let z = area.z0; z < area.z1; z++) {
    for (let x = area.x0; x < area.x1; x++) {
      const y = skip && inRect(skip, x, z) ? null : standingTrunkY(world, x, z);
      if (y !== null) bases.push([x, y, z]);
    }
  }
  const distance = (base: TreeBase) => (base[0] - point[0]) ** 2 + (base[2] - point[1]) ** 2;
  return bases.sort((a, b) => distance(a) - distance(b));
}

/** The base of a trunk of three logs or more that stands under the open sky, above sea level. */
function standingTrunkY(world: GroundReader, x: number, z: number): number | null {
  for (let y = world.height[x + world.W * z]; y > worldDims.SEA; y--) {
    const block = world.get(x, y, z);
    if (block === air || leafBlocks[block]) continue;
    if (!isLogBlock(block)) return null;
    const below = world.get(x, y - 1, z);
    const rooted = isFooting(below) && !isLogBlock(below);
    if (rooted && isLogBlock(world.get(x, y + 1, z)) && isLogBlock(world.get(x, y + 2, z))) return y;
  }
  return null;
}

/** Snags lean and fork, so they are followed log by log. Where one stood in water, the water closes. */
function fellSnag(world: TreeWriter, base: TreeBase, keepStump: boolean): FellingResult {
  const cells: TreeBase[] = [];
  const seen = new Set([base.join()]);
  const pending = [base];
  for (let cell = pending.pop(); cell; cell = pending.pop()) {
    const [x, y, z] = cell;
    if (cell !== base || !keepStump) cells.push(cell);
    forEachAround(y, Math.min(y + 1, base[1] + 16), 1, (dx, level, dz) => {
      const next: TreeBase = [x + dx, level, z + dz];
      const withinReach = Math.abs(next[0] - base[0]) <= 3 && Math.abs(next[2] - base[2]) <= 3;
      if (!withinReach || world.get(...next) !== snag_log || seen.has(next.join())) return;
      seen.add(next.join());
      pending.push(next);
    });
  }
  for (const [x, y, z] of cells) {
    world.set(x, y, z, cardinalSteps.some(([dx, dz]) => world.get(x + dx, y, z + dz) === water) ? water : air);
  }
  return { logs: cells.length, leaves: 0 };
}

function trunkTop(world: BlockReader, x: number, base: number, z: number, mostAbove: number): number {
  let top = base;
  while (top < base + mostAbove && isLogBlock(world.get(x, top + 1, z))) top++;
  return top;
}

function isFooting(block: number): boolean {
  return blockSolid[block] !== 0 && !leafBlocks[block];
}

/** Visits the offsets within `reach` on each level, from the lowest level up. */
function forEachAround(
  y0: number,
  y1: number,
  reach: number,
  visit: (dx: number, y: number, dz: number) => void,
): void {
  for (let y = y0; y <= y1; y++) {
    for (let dz = -reach; dz <= reach; dz++) {
      for (let dx = -reach; dx <= reach; dx++) visit(dx, y, dz);
    }
  }
}

/** Fells the tree that stands on a column's ground, if any. Clearing only its foot would leave it hanging in the air. */
export function fellTreeOn(writer: WorldWriter, x: number, ground: number, z: number): void {
  if (!isLogBlock(writer.get(x, ground + 1, z))) return;
  clearTreeForGrading((...cell) => writer.gset(...cell), writer, x, ground, z);
}
