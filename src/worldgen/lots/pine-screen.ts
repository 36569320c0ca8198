// A belt of pines that hides an estate from the road. It fills the gaps between the trees that stand already.

import { blockIds } from "../../core/blocks/registry";
import { blockSet } from "../../core/blocks/tables";
import { grownRect, type Point, planeLength, rectDistance } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { makeRng } from "../../core/rng";
import type { LotDef } from "../../core/valley/lots";
import { naturalTreeCellAt } from "../../core/world/trees";
import type { World } from "../../core/world/world";
import type { WorldWriter } from "../../core/world/writer";
import { forEachWorldColumn } from "../parts/earthworks";
import { groundLevelAt } from "../terrain/ground";
import { growVoxelTree } from "../terrain/trees";

const trunks = blockSet("pine_log", "log");
const soil = blockSet("grass", "dirt", "podzol", "coarse_dirt");
const roadSurfaces = blockSet("gravel", "asphalt");
const trunkSpacing = 3.5;
/** Metres around the door that stay open. */
const doorClearing = 8;

export function pineScreen(world: World, writer: WorldWriter, lot: LotDef, seed: number): void {
  const rng = makeRng(seed * 977 + 31);
  const standing: Point[] = [];
  forEachWorldColumn(world, grownRect(lot, 12), 0, (x, z) => {
    const foot = groundLevelAt(world, x, z) + 1;
    if (trunks[world.get(x, foot, z)] && !isScreenPine(world, lot, x, foot, z)) standing.push([x, z]);
  });
  forEachWorldColumn(world, grownRect(lot, 13), 0, (x, z) => {
    if (!isInBelt(lot, x, z) || !canPlant(world, lot, x, z)) return;
    if (standing.some(([trunkX, trunkZ]) => planeLength(x - trunkX, z - trunkZ) < trunkSpacing)) return;
    growVoxelTree(writer, x, groundLevelAt(world, x, z) + 1, z, "pine", rng);
    standing.push([x, z]);
  });
}

function isInBelt(lot: LotDef, x: number, z: number): boolean {
  const distance = rectDistance(grownRect(lot, 2), x, z);
  const fromDoor = planeLength(x - lot.door[0], z - lot.door[1]);
  return distance >= 1.5 && distance <= 11 && cellHash(x, z, 4041) <= 0.11 && fromDoor >= doorClearing;
}

/** A pine that an earlier build planted. It is grown again, since levelling the site has cut into its crown. */
function isScreenPine(world: World, lot: LotDef, x: number, y: number, z: number): boolean {
  const tree = naturalTreeCellAt(world, x, y, z)?.tree;
  return tree?.dynamic === true && tree.kind === "pine" && isInBelt(lot, x, z);
}

function canPlant(world: World, lot: LotDef, x: number, z: number): boolean {
  const ground = groundLevelAt(world, x, z);
  const above = world.get(x, ground + 1, z);
  const isFree = above === blockIds.air || above === blockIds.tall_grass || isScreenPine(world, lot, x, ground + 1, z);
  if (!soil[world.get(x, ground, z)] || !isFree) return false;
  for (let nearZ = z - 2; nearZ <= z + 2; nearZ++) {
    for (let nearX = x - 2; nearX <= x + 2; nearX++) {
      if (roadSurfaces[world.get(nearX, groundLevelAt(world, nearX, nearZ), nearZ)]) return false;
    }
  }
  return true;
}
