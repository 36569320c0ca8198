// The farm's game hour: sprinklers, then soil and crops, then trees, then the herd, and last a report to the town.
import type { FarmSim, FarmTile, HourLosses } from "../../api/farm";
import type { AirSample } from "../../api/weather";
import { blockIds } from "../../core/blocks/registry";
import type { Point } from "../../core/geometry";
import { clamp01 } from "../../core/math";
import { growVoxelTree } from "../../worldgen/terrain/trees";
import { growTree } from "./apple-tree";
import { dryingOf, type GrowingHour, growCrop, growingHour } from "./crop-growth";
import { type FarmState, tileKey } from "./farm-state";
import { herdHour, pastureCenter } from "./herd";
import { isPlanted, tilesAround } from "./tiles";

type AirAt = (x: number, z: number) => AirSample;

const fieldCenter: Point = [380, 519];

/**
 * Counted on the hour of the day, so watering falls at 0, 6, 12 and 18.
 */
const hoursBetweenSprinklings = 6;
const sprinklerReach = 2;
const sprinkledMoisture = 0.95;
const waterPerSprinkledTile = 0.3;
const irrigatedMoisture = 0.9;

/**
 * At full pace. In harsh but bearable air an apple tree gains a quarter as much, and would need
 * 672 hours.
 */
const hoursToAppleTree = 168;
const hoursToPlainTree = 48;

/**
 * The order matters: sprinklers water before the soil dries and the crops grow, and the report
 * comes last so that it holds this hour's water and herd figures. Deaths are returned to the
 * caller and not put in the report.
 */
export function hourly(farm: FarmState, sim: FarmSim, hour: number): HourLosses {
  const airAt = sharedAirSamples(sim);
  const growing = growingHour(hour, sim.time.season, sim.economy.hardySeeds);
  const { daytime, winter } = growing;

  runSprinklers(farm, hour);
  const { diedCrops, ...crops } = fieldsHour(farm, airAt, growing);
  growOrchard(farm, airAt);
  growSaplings(farm, airAt);
  const herd = herdHour(farm, { hour, daytime, winter, air: airAt(...pastureCenter) });

  sim.reportFarm({
    cows: farm.cows.length,
    cowsFed: herd.fed,
    ...crops,
    trees: farm.treesPlanted,
    tilled: farm.tiles.size,
    sprinklers: farm.sprinklers.size,
    waterUsed: farm.waterUsed,
    fertilizerUsed: farm.fertUsed,
    pastureCenter,
    fieldCenter,
  });
  // Both totals gather between reports, also from actions such as feeding a tree. Without the
  // reset the next report would count them again.
  farm.waterUsed = 0;
  farm.fertUsed = 0;
  return { diedCrops, deadCows: herd.dead };
}

/** One sample serves 8 by 8 columns: that of the first place asked for. */
function sharedAirSamples(sim: FarmSim): AirAt {
  // Made anew for each farm hour, so no sample outlives the hour it was taken in.
  const samples = new Map<number, AirSample>();
  return (x, z) => {
    // The shift rounds down, below zero too: x from 368 to 375 gives 46.
    const cell = tileKey(x >> 3, z >> 3);
    const sample = samples.get(cell) ?? sim.sampleAir(x, z);
    samples.set(cell, sample);
    return sample;
  };
}

function runSprinklers(farm: FarmState, hour: number): void {
  for (const [key, { x, y, z }] of farm.sprinklers) {
    // Checked in every hour, not just when watering is due, so a sprinkler that was dug up leaves
    // the count at once.
    if (farm.world.get(x, y, z) !== blockIds.sprinkler) {
      farm.sprinklers.delete(key);
    } else if (hour % hoursBetweenSprinklings === 0) {
      for (const tile of tilesAround(farm, x, z, sprinklerReach)) {
        // A wetter tile keeps its moisture, yet its share of water is still counted below.
        tile.moist = Math.max(tile.moist, sprinkledMoisture);
        farm.waterUsed += waterPerSprinkledTile;
      }
    }
  }
}

function fieldsHour(farm: FarmState, airAt: AirAt, hour: GrowingHour) {
  const cropsByType: Record<string, number> = {};
  let cropTiles = 0;
  let diedCrops = 0;
  for (const tile of farm.tiles.values()) {
    const air = airAt(tile.x, tile.z);
    dryAndIrrigate(farm, tile, air);
    if (isPlanted(tile)) {
      cropTiles++;
      cropsByType[tile.crop] = (cropsByType[tile.crop] ?? 0) + 1;
      // Dead and ripe crops are left out. That is also why a death is counted once: health was
      // above 0 before this call and is not after it.
      if (tile.health > 0 && tile.growth < 1) {
        growCrop(tile, air, hour, farm.rng);
        if (tile.health <= 0) diedCrops++;
      }
    }
    farm.refreshCropBlock(tile);
  }
  return { cropTiles, cropsByType, diedCrops };
}

function dryAndIrrigate(farm: FarmState, tile: FarmTile, air: AirSample): void {
  tile.moist = clamp01(tile.moist - dryingOf(air));
  // Drying comes first. A tile at 0.9 that loses 0.038 is filled up again and adds 0.038 to the
  // water used, while one at 0.95 ends at 0.912 and draws nothing.
  if (tile.moist < irrigatedMoisture && farm.irrigated(tile)) {
    farm.waterUsed += irrigatedMoisture - tile.moist;
    tile.moist = irrigatedMoisture;
  }
}

function growOrchard({ orchard, world }: FarmState, airAt: AirAt): void {
  for (const [key, tree] of orchard) {
    const young = tree.growth < 1;
    // The block at the foot must match the age: a sapling while young, a log once grown. Anything
    // else means the tree is gone, so growTree has to leave a log there.
    if (world.get(tree.x, tree.y, tree.z) !== (young ? blockIds.sapling : blockIds.log)) {
      orchard.delete(key);
    } else if (young) {
      tree.growth += treePace(airAt(tree.x, tree.z), 0.25) / hoursToAppleTree;
      if (tree.growth >= 1) growTree(world, tree);
    }
  }
}

function growSaplings({ saplings, world, rng }: FarmState, airAt: AirAt): void {
  for (const [key, sapling] of saplings) {
    const { x, y, z } = sapling;
    sapling.growth += treePace(airAt(x, z), 0.2) / hoursToPlainTree;
    const standing = world.get(x, y, z) === blockIds.sapling;
    // Three ways on: a young sapling waits, a missing one is forgotten, and a grown one is
    // forgotten here and becomes a tree.
    if (standing && sapling.growth < 1) continue;
    saplings.delete(key);
    if (!standing) continue;
    world.set(x, y, z, blockIds.air);
    // Through the play write, so that the tree is saved among the player's edits.
    growVoxelTree(world, x, y, z, rng.chance(0.3) ? "birch" : "oak", rng, (...cell) => world.set(...cell));
  }
}

/** 1 in mild weather and bearable air. */
function treePace({ temp, aqi }: AirSample, paceWhenHarsh: number): number {
  // The limits themselves count as harsh for warmth but not for smog: 2 degrees slows growth, an
  // index of 250 does not. Both slowdowns multiply, so 0.25 becomes 0.125.
  return (temp > 2 && temp < 38 ? 1 : paceWhenHarsh) * (aqi > 250 ? 0.5 : 1);
}
