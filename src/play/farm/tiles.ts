// One tilled tile: its crop's stage and quality, the water near it, and the blocks that stand for it in the world.
import type { CropId, FarmLand, FarmTile, QualityTier } from "../../api/farm";
import { blockIds } from "../../core/blocks/registry";
import { clamp01 } from "../../core/math";
import type { World } from "../../core/world/world";
import { cropDefs, flowerColorNames } from "./crops";
import type { FarmState } from "./farm-state";

const { air, crop: cropBlock, water, farmland_wet: wetSoil, farmland_dry: drySoil } = blockIds;

/** Columns that water soaks through. */
const irrigationReach = 4;
/** Soil looks wet above this moisture. */
const wetLook = 0.3;

/** A tile that holds a crop. */
export type PlantedTile = FarmTile & { crop: CropId };

export function newTile(x: number, y: number, z: number, moist: number): FarmTile {
  // biome-ignore format: table
  return {
    x, y, z, moist, crop: null, growth: 0, health: 1, fert: 0, stage: -1, lastCrop: null, cs: 0, cn: 0, giant: 0,
    color: null,
  };
}

export function isPlanted(tile: FarmTile): tile is PlantedTile {
  return tile.crop !== null;
}

export function isAlive(tile: FarmTile): boolean {
  return tile.crop !== null && tile.health > 0;
}

export function isDead(tile: FarmTile): boolean {
  return tile.crop !== null && tile.health <= 0;
}

export function isRipe(tile: FarmTile): boolean {
  return isAlive(tile) && tile.growth >= 1;
}

/** Nothing stands on the soil. */
export function isBare(world: World, tile: FarmTile): boolean {
  return tile.crop === null && world.get(tile.x, tile.y + 1, tile.z) === air;
}

/** Fertilizer that was spread before counts for the new crop. */
export function plant(farm: FarmState, tile: FarmTile, crop: CropId, growth: number): void {
  Object.assign(tile, { crop, growth, health: 1, stage: -1, lastCrop: crop, cs: 0, cn: 0, giant: 0 });
  if (crop === "flower") tile.color = farm.rng.pick(flowerColorNames);
  refreshCropBlock(farm.world, tile);
}

export function clearTile(world: World, tile: FarmTile): void {
  Object.assign(tile, { crop: null, growth: 0, health: 1, fert: 0, cs: 0, cn: 0, giant: 0 });
  refreshCropBlock(world, tile);
}

export function stageOf({ crop, growth }: FarmTile): number {
  if (!crop) return -1;
  const last = cropDefs[crop].stages - 1;
  return growth >= 1 ? last : Math.min(last - 1, Math.floor(growth * last));
}

/** The mean care of the crop's life, weighted by how much it grew in each hour. */
export function quality({ cs, cn }: FarmTile): number {
  return cn > 0 ? clamp01(cs / cn) : 0.6;
}

export function tierOf(cropQuality: number): QualityTier {
  return cropQuality >= 0.9 ? 2 : cropQuality >= 0.75 ? 1 : 0;
}

export function careWord(tile: FarmTile): string {
  if (tile.health < 0.5) return "struggling";
  const tier = tierOf(quality(tile));
  if (tier > 0) return tier === 2 ? "prize-worthy" : "looking good";
  return quality(tile) >= 0.55 ? "doing all right" : "could use more water and feed";
}

/** Crop blocks are unseen markers for the aim; the plants themselves are drawn as models. */
export function refreshCropBlock(world: World, tile: FarmTile): void {
  const { x, y, z, crop } = tile;
  tile.stage = stageOf(tile);
  markCrop(world, x, y + 1, z, crop !== null);
  markCrop(world, x, y + 2, z, crop !== null && cropDefs[crop].tall === true && tile.health > 0 && tile.stage >= 2);
  const soil = tile.moist > wetLook ? wetSoil : drySoil;
  if (world.get(x, y, z) !== soil) world.set(x, y, z, soil);
}

/** Only ever turns air into a marker or a marker into air: whatever else stands there is the player's. */
function markCrop(world: World, x: number, y: number, z: number, marked: boolean): void {
  if (world.get(x, y, z) === (marked ? air : cropBlock)) world.set(x, y, z, marked ? cropBlock : air);
}

export function cropAtBlock(farm: FarmLand, x: number, y: number, z: number): FarmTile | null {
  const tile = farm.tileAt(x, z);
  if (!tile?.crop) return null;
  const above = y - tile.y;
  return above === 0 || above === 1 || (above === 2 && farm.world.get(x, y, z) === cropBlock) ? tile : null;
}

/** The tiles in the square of columns around a point, row by row. */
export function tilesAround(farm: FarmLand, x: number, z: number, reach: number): FarmTile[] {
  const found: FarmTile[] = [];
  for (let dz = -reach; dz <= reach; dz++) {
    for (let dx = -reach; dx <= reach; dx++) {
      const tile = farm.tileAt(x + dx, z + dz);
      if (tile) found.push(tile);
    }
  }
  return found;
}

export function nearWater(world: World, { x, y, z }: FarmTile): boolean {
  for (let dz = -irrigationReach; dz <= irrigationReach; dz++) {
    for (let dx = -irrigationReach; dx <= irrigationReach; dx++) {
      if (world.get(x + dx, y, z + dz) === water || world.get(x + dx, y - 1, z + dz) === water) return true;
    }
  }
  return false;
}

/** `nearWater`, looked up again only after water has come or gone somewhere. */
export function irrigated(world: World, tile: FarmTile): boolean {
  if (tile.wetRev !== world.waterRev) {
    tile.wetRev = world.waterRev;
    tile.wet = nearWater(world, tile);
  }
  return tile.wet === true;
}
