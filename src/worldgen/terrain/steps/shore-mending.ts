// Mending what rounding the terrain to whole blocks did to the banks: water that stands above its neighbours, banks a
// block too low to hold their water, and single pits.

import { blockIds } from "../../../core/blocks/registry";
import { groundPlantBlocks, softGroundBlocks } from "../../../core/blocks/sets";
import { cardinalSteps } from "../../../core/geometry";
import { wildRegion } from "../../../core/valley/layout";
import type { World } from "../../../core/world/world";
import { columnIndex, type Land, noWater } from "./column-fields";
import { isAirOrPlant, isOpenWater, isUnclaimed, shoreGround, waterEdge } from "./shore-site";

const { air, water, grass, dirt, sand } = blockIds;

const roadMargin = 5;
/** Pits are filled up to this height: on the banks of the lowland waters. */
const highestPit = 43;

export function mendShores(land: Land): void {
  // Each pass can bare more of the same.
  for (let pass = 0; pass < 2; pass++) drainPerchedWater(land);
  raiseLips(land);
  const rows = new Uint8Array(land.world.D).fill(1);
  for (let pass = 0; pass < 3; pass++) fillPits(land, rows);
}

/** Creeks fall in steps on purpose, so the wild regions are left alone. */
function drainPerchedWater(land: Land): void {
  const { world } = land;
  for (const { x, z, level } of waterEdge(land)) {
    if (world.get(x, level - 1, z) === water || wildRegion(x, z)) continue;
    const lowSides = cardinalSteps.filter(
      ([dx, dz]) => !isOpenWater(land, x + dx, z + dz) && shoreGround(land, x + dx, z + dz) < level,
    );
    if (lowSides.length < 3) continue;
    world.gset(x, level, z, air);
    world.gset(x, level - 1, z, grass);
  }
}

function raiseLips(land: Land): void {
  const { world } = land;
  const seen = new Set<number>();
  for (const edge of waterEdge(land)) {
    for (const [dx, dz] of cardinalSteps) {
      const x = edge.x + dx;
      const z = edge.z + dz;
      if (isOpenWater(land, x, z) || seen.has(columnIndex(x, z))) continue;
      seen.add(columnIndex(x, z));
      const ground = shoreGround(land, x, z);
      const soil = world.get(x, ground, z);
      if (ground !== levelBeside(land, x, z) - 1 || !softGroundBlocks[soil]) continue;
      if (isUnclaimed(land, x, z, roadMargin, 1)) raiseGround(world, x, ground, z, soil === sand ? sand : grass);
    }
  }
}

/** The level of the open water beside a bank; of several, the last. */
function levelBeside(land: Land, x: number, z: number): number {
  let level = noWater;
  for (const [dx, dz] of cardinalSteps) {
    if (isOpenWater(land, x + dx, z + dz)) level = land.fields.water[columnIndex(x + dx, z + dz)];
  }
  return level;
}

/** Looks at the rows that are marked. A filled pit may make others beside it, so it marks the rows around. */
function fillPits(land: Land, rows: Uint8Array): void {
  const { world, fields } = land;
  for (let z = 2; z < world.D - 2; z++) {
    if (rows[z] === 0) continue;
    rows[z] = 0;
    for (let x = 2; x < world.W - 2; x++) {
      const column = columnIndex(x, z);
      // No step lowers the land, and the sea has no pits: that rules out nearly every column at a glance.
      if (fields.top[column] > highestPit || fields.coast[column] >= 0) continue;
      if (fields.roadDistance[column] < roadMargin || isOpenWater(land, x, z)) continue;
      if (fillPit(land, x, z)) rows.fill(1, z - 1, z + 2);
    }
  }
}

function fillPit(land: Land, x: number, z: number): boolean {
  const { world } = land;
  const ground = shoreGround(land, x, z);
  if (ground > highestPit || !softGroundBlocks[world.get(x, ground, z)]) return false;
  if (!isAirOrPlant(world.get(x, ground + 1, z))) return false;
  const enclosed = cardinalSteps.every(
    ([dx, dz]) => isOpenWater(land, x + dx, z + dz) || shoreGround(land, x + dx, z + dz) > ground,
  );
  if (enclosed) raiseGround(world, x, ground, z, grass);
  return enclosed;
}

/** Raises a column by one block, and its plant with it. */
function raiseGround(world: World, x: number, ground: number, z: number, top: number): void {
  const plant = world.get(x, ground + 1, z);
  world.gset(x, ground, z, dirt);
  world.gset(x, ground + 1, z, top);
  if (groundPlantBlocks[plant]) world.gset(x, ground + 2, z, plant);
}
