// The abandoned silver mine as the generator leaves it: the hollow is cleared of the forest, the adit dug, rocks and
// spoil scattered, and a few young trees let back in. What the miners left behind is in mine-relics.ts.

import { blockIds } from "../../core/blocks/registry";
import { leafBlocks, trunkBlocks } from "../../core/blocks/sets";
import { blockSet } from "../../core/blocks/tables";
import { planeLength } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { makeRng, type Rng } from "../../core/rng";
import { oldMine } from "../../core/valley/layout";
import type { World } from "../../core/world/world";
import { clearColumn } from "../parts/earthworks";
import { leafIsHeld } from "../terrain/felling";
import { mineFloorBox } from "../terrain/relief/mine-hollow";
import { digMineAdit, mineGroundBlocks, mineRock, mineSurfaceY } from "./mine-adit";
import { buildRuinedShed, heapSpoil, layOldTrack, parkOreCarts, standBrokenFences } from "./mine-relics";

const { air, grass, gravel, coarse_dirt, mossy_stone, tall_grass, bush, young_tree } = blockIds;

const { floor } = oldMine;
const [portalX, axisZ] = oldMine.adit;
const { west, east, north, south } = mineFloorBox;

const mineSalt = 5314530;

// biome-ignore format: table
const clearedBlocks = blockSet(
  "log", "pine_log", "birch_log", "leaves", "pine_leaves", "birch_leaves", "tall_grass", "bush", "fern", "sapling",
  "young_tree",
);

/** The mine's own generator for a world's seed. */
export function mineGenerator(seed: number): Rng {
  return makeRng(seed ^ mineSalt);
}

export function dressMineHollow(world: World, rng: Rng): void {
  cutClearing(world);
  dropLooseLeaves(world);
  digMineAdit(world, "old");
  bareRockApron(world);
  scatterBoulders(world, rng);
  wearFloor(world);
  layOldTrack(world);
  parkOreCarts(world);
  heapSpoil(world);
  buildRuinedShed(world);
  standBrokenFences(world);
  letGrowBack(world, rng);
}

/** The hollow with its edge, the hillside over the adit, and the gully that leads out. */
function inClearing(x: number, z: number): boolean {
  if (x >= west - 3 && x <= east + 4 && z >= north - 3 && z <= south + 3) return true;
  if (x > east) return Math.abs(z - (697 + 0.13 * (x - 206))) <= 6;
  return x >= portalX - 8 && x <= west && Math.abs(z - axisZ) <= 8;
}

function cutClearing(world: World): void {
  for (let z = 660; z <= 717; z++) {
    for (let x = 141; x <= 262; x++) {
      if (!inClearing(x, z)) continue;
      const ground = mineSurfaceY(world, x, z);
      clearColumn(world, x, ground + 1, ground + 16, z, clearedBlocks);
    }
  }
}

/** The crowns of the cleared trees reach beyond the clearing. */
function dropLooseLeaves(world: World): void {
  for (let y = 61; y <= 121; y++) {
    for (let z = 656; z <= 721; z++) {
      for (let x = 137; x <= 266; x++) {
        if (leafBlocks[world.get(x, y, z)] && !leafIsHeld(world, x, y, z, trunkBlocks)) world.gset(x, y, z, air);
      }
    }
  }
}

/** Bare rock around the portal, with turf creeping over its edge. */
function bareRockApron(world: World): void {
  for (let z = axisZ - 10; z <= axisZ + 10; z++) {
    for (let x = portalX - 5; x < west; x++) {
      if (x > portalX && Math.abs(z - axisZ) <= 2) continue;
      const radius = planeLength((x - portalX - 2) / 7, (z - axisZ) / 9) + 0.4 * (cellHash(x, z, 55) - 0.5);
      const ground = mineSurfaceY(world, x, z);
      if (radius > 1 || ground <= floor) continue;
      for (let y = ground - 2; y <= ground; y++) {
        if (mineGroundBlocks[world.get(x, y, z)]) world.gset(x, y, z, mineRock(x, y, z));
      }
      if (radius > 0.6 && cellHash(x, z, 56) < 0.6) world.gset(x, ground, z, grass);
    }
  }
}

/** On the slopes, but not in the way in or out. */
function scatterBoulders(world: World, rng: Rng): void {
  for (let attempt = 0; attempt < 60; attempt++) {
    const x = rng.int(west - 10, east + 8);
    const z = rng.int(north - 10, south + 10);
    const upSlope = Math.max(west - x, x - east, north - z, z - south);
    const inOutlet = x > 195 && Math.abs(z - 695) < 8;
    const inApproach = x < west && Math.abs(z - axisZ) < 6;
    if (upSlope >= 2 && !inOutlet && !inApproach) placeBoulder(world, x, z, rng() < 0.35);
  }
}

function placeBoulder(world: World, x: number, z: number, big: boolean): void {
  const y = mineSurfaceY(world, x, z) + 1;
  const there = world.get(x, y, z);
  if (there !== air && there !== tall_grass && !leafBlocks[there]) return;
  world.gset(x, y, z, mineRock(x, y, z));
  if (!big) return;
  world.gset(x + 1, mineSurfaceY(world, x + 1, z) + 1, z, mineRock(x + 1, 0, z));
  world.gset(x, mineSurfaceY(world, x, z + 1) + 1, z + 1, mossy_stone);
  world.gset(x, y + 1, z, mossy_stone);
}

/** A worn strip along the adit's axis, which fades toward the east. */
function wearFloor(world: World): void {
  for (let z = north; z <= south; z++) {
    for (let x = west; x <= east; x++) {
      const luck = cellHash(x, z, 45);
      const offPath = Math.max(Math.abs(z - axisZ) - 1, 0) + 0.5 * Math.max(0, x - 172);
      if (world.get(x, floor, z) !== grass || luck >= 0.55 - 0.12 * offPath) continue;
      world.gset(x, floor, z, luck < 0.25 ? gravel : coarse_dirt);
    }
  }
}

function letGrowBack(world: World, rng: Rng): void {
  for (let attempt = 0; attempt < 26; attempt++) {
    const x = rng.int(west + 1, east - 1);
    const z = rng.int(north + 1, south - 1);
    if (Math.abs(z - axisZ) <= 2 || world.get(x, floor, z) !== grass || world.get(x, floor + 1, z) !== air) continue;
    world.gset(x, floor + 1, z, attempt < 6 ? young_tree : attempt < 12 ? bush : tall_grass);
  }
}
