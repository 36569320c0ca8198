// Ore in the stone: veins of coal in the north, of copper and rare earth under the south-west hills, and outcrops on
// those hills' steep sides that give them away.

import type { TerrainFunctions } from "../../../api/terrain";
import { blockIds } from "../../../core/blocks/registry";
import { cellHash } from "../../../core/hash";
import { makeRng, type Rng } from "../../../core/rng";
import type { World } from "../../../core/world/world";
import { clampedIndex, columnIndex, type Land, noWater } from "./column-fields";

interface VeinFamily {
  ore: number;
  attempts: number;
  radius: readonly [least: number, most: number];
  /** The chance that an attempt at a column gives a vein. */
  chance(terrain: TerrainFunctions, x: number, z: number): number;
}

const { stone, mossy_stone, coal_ore, copper_ore, rare_earth_ore } = blockIds;

const oreSalt = 41445;

// biome-ignore format: table
const veinFamilies: readonly VeinFamily[] = [
  { ore: coal_ore, attempts: 2600, radius: [1.2, 2.6], chance: (_terrain, _x, z) => (z < 504 ? 1 : 0.35) },
  { ore: copper_ore, attempts: 1500, radius: [1, 2.1], chance: (terrain, x, z) => 0.2 + 0.8 * terrain.hills(x, z).sw + (x < 364 ? 0.3 : 0) },
  { ore: rare_earth_ore, attempts: 700, radius: [0.8, 1.7], chance: (terrain, x, z) => 0.04 + 0.96 * terrain.hills(x, z).sw },
];

const outcropCountry = { x0: 324, z0: 684, x1: 544, z1: 1024 };

export function placeOres(land: Land): void {
  const { world, terrain, fields } = land;
  const rng = makeRng(land.seed ^ oreSalt);
  for (const family of veinFamilies) {
    for (let attempt = 0; attempt < family.attempts; attempt++) {
      const x = Math.floor(world.W * rng());
      const z = Math.floor(world.D * rng());
      if (rng() > family.chance(terrain, x, z)) continue;
      const y = Math.floor(4 + rng() * Math.max(1, fields.top[columnIndex(x, z)] - 5));
      placeVein(world, rng, x, y, z, rng.range(...family.radius), family.ore);
    }
  }
  exposeOutcrops(land);
}

/** A flattened ball with a ragged skin. Every cell of its cube takes a draw, also outside the grid. */
function placeVein(world: World, rng: Rng, x: number, y: number, z: number, radius: number, ore: number): void {
  const reach = Math.ceil(radius);
  for (let dy = -reach; dy <= reach; dy++) {
    for (let dz = -reach; dz <= reach; dz++) {
      for (let dx = -reach; dx <= reach; dx++) {
        if (dx * dx + 1.6 * dy * dy + dz * dz > radius * radius + 0.8 * rng() || y + dy < 1) continue;
        const block = world.get(x + dx, y + dy, z + dz);
        if (block === stone || block === mossy_stone) world.put(x + dx, y + dy, z + dz, ore);
      }
    }
  }
}

function exposeOutcrops({ world, terrain, fields }: Land): void {
  for (let z = outcropCountry.z0; z < outcropCountry.z1; z++) {
    for (let x = outcropCountry.x0; x < outcropCountry.x1; x++) {
      const column = columnIndex(x, z);
      const top = fields.top[column];
      const stepEast = Math.abs(top - fields.top[clampedIndex(x + 1, z)]);
      const stepSouth = Math.abs(top - fields.top[clampedIndex(x, z + 1)]);
      if (Math.max(stepEast, stepSouth) < 2 || fields.water[column] !== noWater) continue;
      if (fields.roadDistance[column] < 8 || terrain.hills(x, z).sw < 0.55) continue;
      const luck = cellHash(x, z, 404);
      world.put(x, top, z, luck < 0.05 ? rare_earth_ore : luck < 0.16 ? copper_ore : stone);
      world.put(x, top - 1, z, stone);
    }
  }
}
