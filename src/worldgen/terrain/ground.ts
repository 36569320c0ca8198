// Finding the ground of a column under whatever stands on it. The finders differ in what they take for ground and in
// what they answer when there is none; builders rely on both, so they are not to be merged.

import { blockIds } from "../../core/blocks/registry";
import { leafBlocks, trunkBlocks } from "../../core/blocks/sets";
import { blockSet, blockTable } from "../../core/blocks/tables";
import { cardinalSteps } from "../../core/geometry";
import { clamp } from "../../core/math";
import { worldDims } from "../../core/valley/dimensions";
import type { WorldWriter } from "../../core/world/writer";

/** What the finders need of a world or a writer. */
export type GroundReader = Pick<WorldWriter, "W" | "D" | "H" | "height" | "get">;

const { air, water, ice } = blockIds;

// biome-ignore format: table
const soilAndRock = [
  "grass", "dirt", "coarse_dirt", "podzol", "stone", "mossy_stone", "sand", "gravel", "snow", "mud",
  "terra_red", "terra_orange", "terra_brown", "terra_tan", "terra_white",
] as const;
const ores = ["coal_ore", "copper_ore", "rare_earth_ore"] as const;
const paving = ["asphalt", "road_line", "sidewalk", "stone_brick"] as const;

/** Ground to build on. Paving counts, so a builder that asks beside its own foundation finds the foundation. */
// biome-ignore format: table
export const groundBlocks = blockSet(
  ...soilAndRock, ...ores, ...paving, "dry_grass", "farmland_dry", "farmland_wet", "cobble", "coal", "sludge", "sawdust",
);

/** The natural ground that roads and lots may cut and fill. */
export const gradableGroundBlocks = blockSet(...soilAndRock, ...ores, "clay", "dry_grass", "basalt");

export const pavedBlocks = blockSet(...paving, "concrete", "concrete_dark");

/** The small plants that a building site clears. */
// biome-ignore format: table
export const smallPlantBlocks = blockSet(
  "tall_grass", "bush", "fern", "sapling", "young_tree", "dead_crop", "beach_grass", "reeds", "cattail",
  "flower_red", "flower_yellow", "flower_blue", "flower_white", "flower_purple", "flower_wilted",
);

/** Everything that grows, trees included. */
export const plantFlags = blockTable((def) =>
  /log$|leaves|tall_grass|flower|bush|sapling|young_tree|reeds|cattail|orchid|beach_grass|fern|mushroom/.test(def.name),
);

// biome-ignore format: table
const groundOrWaterBlocks = blockSet(
  ...soilAndRock, ...paving, "wet_sand", "basalt", "cobble", "farmland_dry", "farmland_wet", "concrete", "water",
);

/** The y of the ground, paving or water under any plants and buildings; 1 when there is none. */
export function groundBelowVegetation(world: Pick<WorldWriter, "get" | "surfaceY">, x: number, z: number): number {
  for (let y = world.surfaceY(x, z); y > 1; y--) if (groundOrWaterBlocks[world.get(x, y, z)]) return y;
  return 1;
}

/** The y of the ground or paving under any point, clamped into the world; the lowland's level when there is none. */
export function groundLevelAt(world: GroundReader, pointX: number, pointZ: number): number {
  const x = clamp(Math.floor(pointX), 0, world.W - 1);
  const z = clamp(Math.floor(pointZ), 0, world.D - 1);
  for (let y = world.height[x + world.W * z]; y >= 1; y--) if (groundBlocks[world.get(x, y, z)]) return y;
  return worldDims.GROUND;
}

/** The level for a road or a lot on ground of this height: the town stays at the lowland's level or above. */
export function townLevel(groundY: number): number {
  return Math.max(groundY, worldDims.GROUND);
}

/** Where a scan down a column starts: one above its highest block. */
export function columnScanTop(world: GroundReader, x: number, z: number): number {
  const inside = x >= 0 && x < world.W && z >= 0 && z < world.D;
  const top = inside ? world.height[x + world.W * z] : 0;
  return Math.min(Math.max(top, 0) + 1, world.H - 1);
}

/** The y of a column's highest ground block, or of its water when asked; 0 when there is none. */
export function groundTop(world: GroundReader, x: number, z: number, withWater = false): number {
  for (let y = columnScanTop(world, x, z); y >= 1; y--) {
    const block = world.get(x, y, z);
    if (groundBlocks[block] || (withWater && block === water)) return y;
  }
  return 0;
}

/** The highest y above `bottom`, up to `top`, that holds anything but air, water, plants and trees; else `bottom`. */
export function solidTopBelow(get: GroundReader["get"], x: number, z: number, top: number, bottom: number): number {
  for (let y = top; y > bottom; y--) {
    const block = get(x, y, z);
    if (block !== air && block !== water && !smallPlantBlocks[block] && !trunkBlocks[block] && !leafBlocks[block])
      return y;
  }
  return bottom;
}

/** What a road or a lot that wants to grade a column finds there. */
export interface GroundProbe {
  y: number;
  /** The y of the highest water or ice above it, or -1. */
  water: number;
  /** It is bare paving. */
  paved: boolean;
  /** Something built stands on it. */
  blocked: boolean;
}

/** Looks down a column through plants, trees and water for its natural ground or its paving. */
export function groundProbe(world: GroundReader, x: number, z: number): GroundProbe {
  let waterY = -1;
  let blocked = false;
  for (let y = columnScanTop(world, x, z); y >= 2; y--) {
    const block = world.get(x, y, z);
    if (block === air || plantFlags[block]) continue;
    if (block === water || block === ice) waterY = Math.max(waterY, y);
    else if (gradableGroundBlocks[block]) return { y, water: waterY, paved: false, blocked };
    else if (pavedBlocks[block] && waterY < 0 && !blocked) return { y, water: waterY, paved: true, blocked };
    else blocked = true;
  }
  return { y: worldDims.GROUND, water: waterY, paved: false, blocked: true };
}

/** The log post of a dock has pushed the water out of its column, which then passes for dry land with a tree on it. */
export function isPostInWater(world: GroundReader, x: number, y: number, z: number): boolean {
  if (!trunkBlocks[world.get(x, y, z)]) return false;
  return cardinalSteps.some(([dx, dz]) => world.get(x + dx, y, z + dz) === water);
}
