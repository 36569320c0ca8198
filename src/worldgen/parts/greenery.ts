// Clearing plants and trees where a site lays something, and the crowns that are left hanging afterwards.

import { type BlockName, blockIds } from "../../core/blocks/registry";
import { leafBlocks, trunkBlocks } from "../../core/blocks/sets";
import { blockSet } from "../../core/blocks/tables";
import { grownRect, inRect, type Point, type Rect } from "../../core/geometry";
import type { WorldWriter } from "../../core/world/writer";
import { leafIsHeld } from "../terrain/felling";
import { columnScanTop, type GroundReader, groundBlocks, groundTop } from "../terrain/ground";
import type { BlockWrite } from "../terrain/trees";
import { clearColumn } from "./earthworks";

// biome-ignore format: table
const foliage: BlockName[] = [
  "leaves", "birch_leaves", "pine_leaves", "bush", "fern", "sapling", "young_tree", "tall_grass", "dead_crop",
  "flower_red", "flower_yellow", "flower_blue", "flower_white", "flower_purple", "flower_wilted",
];

/** What gives way to paths, pipes and decks. */
export const vegetationBlocks = blockSet(...foliage, "log", "birch_log", "pine_log");

/** The same without the trunks. */
export const foliageBlocks = blockSet(...foliage);

/** A leaf hangs on any trunk within this many columns. */
export const crownReach = 3;
const tallestTrunk = 15;

/** Takes all vegetation off the ground or water of a half-open rectangle. */
export function clearVegetation(world: WorldWriter, rect: Rect): void {
  for (let z = rect.z0; z < rect.z1; z++) {
    for (let x = rect.x0; x < rect.x1; x++) {
      clearColumn(world, x, groundTop(world, x, z, true) + 1, columnScanTop(world, x, z), z, vegetationBlocks);
    }
  }
}

/** Cuts a swathe `reach` columns to either side of a route, and takes the crowns of the trees that stood in it. */
export function clearSwathe(world: WorldWriter, route: readonly Point[], reach: number): void {
  if (route.length === 0) return;
  for (const [x, z] of route) clearVegetation(world, grownRect({ x0: x, z0: z, x1: x + 1, z1: z + 1 }, reach));
  const xs = route.map(([x]) => x);
  const zs = route.map(([, z]) => z);
  const bounds = { x0: Math.min(...xs), z0: Math.min(...zs), x1: Math.max(...xs) + 1, z1: Math.max(...zs) + 1 };
  clearOrphanLeaves(world, grownRect(bounds, 2), 4, true);
}

/** Tells whether a leaf has a trunk near it. It remembers the trunks that it has seen, so none may change meanwhile. */
export function heldTest(world: WorldWriter): (x: number, y: number, z: number) => boolean {
  const trunksAt = trunkFinder(world);
  return (x, y, z) => {
    for (let dz = -crownReach; dz <= crownReach; dz++) {
      for (let dx = -crownReach; dx <= crownReach; dx++) {
        if (trunksAt(x + dx, z + dz).some((level) => level >= y - 8 && level <= y + 1)) return true;
      }
    }
    return false;
  };
}

/** Removes the leaves that have no trunk near them, in a ring around a half-open rectangle or inside it too. */
export function clearOrphanLeaves(world: WorldWriter, rect: Rect, ring = 4, insideToo = false): void {
  const isHeld = heldTest(world);
  const area = grownRect(rect, ring);
  for (let z = area.z0; z < area.z1; z++) {
    for (let x = area.x0; x < area.x1; x++) {
      if (!insideToo && inRect(rect, x, z)) continue;
      const top = columnScanTop(world, x, z);
      for (let y = groundTop(world, x, z, true) + 1; y <= top; y++) {
        if (leafBlocks[world.get(x, y, z)] && !isHeld(x, y, z)) world.gset(x, y, z, blockIds.air);
      }
    }
  }
}

/** Removes the trunk that stands on the ground at (x, groundY, z), and the leaves that no other trunk holds. */
export function clearTreeAbove(get: GroundReader["get"], set: BlockWrite, x: number, groundY: number, z: number): void {
  const top = groundY + tallestTrunk;
  for (let y = groundY + 1; y <= top && trunkBlocks[get(x, y, z)]; y++) set(x, y, z, blockIds.air);
  const reader = { get };
  for (let y = groundY + 2; y <= top; y++) {
    for (let leafZ = z - crownReach; leafZ <= z + crownReach; leafZ++) {
      for (let leafX = x - crownReach; leafX <= x + crownReach; leafX++) {
        if (!leafBlocks[get(leafX, y, leafZ)] || leafIsHeld(reader, leafX, y, leafZ, trunkBlocks)) continue;
        set(leafX, y, leafZ, blockIds.air);
      }
    }
  }
}

/** Lists the levels of the trunk logs above a column's ground. Each column is scanned once. */
function trunkFinder(world: WorldWriter): (x: number, z: number) => number[] {
  const known = new Map<number, number[]>();
  return (x, z) => {
    const key = x * 4096 + z;
    let levels = known.get(key);
    if (levels) return levels;
    levels = [];
    for (let y = columnScanTop(world, x, z); y >= 1 && !groundBlocks[world.get(x, y, z)]; y--) {
      if (trunkBlocks[world.get(x, y, z)]) levels.push(y);
    }
    known.set(key, levels);
    return levels;
  };
}
