// The plants of the marsh and the beaver pond: reed beds, lily pads, rare orchids and the marsh's own trees.

import { blockIds } from "../../../core/blocks/registry";
import { cellHash } from "../../../core/hash";
import { terrainZones } from "../../../core/valley/zones";
import { columnIndex, patches } from "./column-fields";
import { landUses } from "./land-use";
import { growCountedTree, type Planting, plantListedFlower, trunkNear } from "./plants";

const { air, water, mud, grass, clay, reeds, cattail, lily_pad, marsh_orchid, bush, tall_grass } = blockIds;

/** Orchids keep this far from roads. */
const orchidSeclusion = 20;

/** Reeds in the shallows and lily pads beyond them. */
export function plantOnWater(planting: Planting, x: number, z: number): void {
  const { world, fields, terrain, seed } = planting;
  const column = columnIndex(x, z);
  const zone = fields.zone[column];
  if ((zone !== terrainZones.marsh && zone !== terrainZones.beaverPond) || fields.coast[column] >= -3) return;
  const level = fields.water[column];
  if (world.get(x, level, z) !== water || world.get(x, level + 1, z) !== air) return;

  const depth = level - fields.top[column];
  const luck = cellHash(x, z, seed + 21);
  const lilies = 0.5 + 0.5 * patches(terrain.N, x, z, zone === terrainZones.marsh ? 11 : 9, 40, -20);
  if (zone === terrainZones.beaverPond) {
    if (depth <= 3 && lilies > 0.56 && luck < 0.5) world.gset(x, level + 1, z, lily_pad);
    else if (depth <= 1 && luck > 0.86) world.gset(x, level + 1, z, luck > 0.95 ? cattail : reeds);
  } else if (depth <= 1) {
    if (luck < 0.75 && reedBed(planting, x, z, 22) > 0.5) stackReeds(planting, x, level + 1, z, luck < 0.5 ? 2 : 1);
  } else if (lilies > 0.55 && luck < 0.6) {
    world.gset(x, level + 1, z, lily_pad);
  }
}

/** Tells whether the column is marsh soil, which then gets nothing else. */
export function plantMarshGround(planting: Planting, x: number, ground: number, z: number, soil: number): boolean {
  if (soil !== mud && soil !== grass) return false;
  const y = ground + 1;
  const bed = reedBed(planting, x, z, 22);
  const luck = cellHash(x, z, planting.seed + 23);
  if (soil === mud) {
    if (bed > 0.45 && luck < 0.3 + 1.2 * (bed - 0.45)) stackReeds(planting, x, y, z, luck < 0.2 ? 2 : 1);
    return true;
  }
  if (plantMarshTree(planting, x, ground, z, bed)) return true;

  if (luck < 0.002 && isSecluded(planting, x, z)) plantListedFlower(planting, x, y, z, marsh_orchid);
  else if (bed > 0.5 && luck < 0.25 + 1.6 * (bed - 0.5)) stackReeds(planting, x, y, z, luck < 0.55 ? 2 : 1);
  else if (luck < 0.4) planting.world.gset(x, y, z, luck < 0.05 ? reeds : luck < 0.08 ? bush : tall_grass);
  return true;
}

/** Ground that rises out of the beaver pond. Tells whether the column is done; bare grass goes on to the meadow. */
export function plantBeaverGround(planting: Planting, x: number, ground: number, z: number, soil: number): boolean {
  if (soil !== mud && soil !== grass && soil !== clay) return false;
  const { world } = planting;
  const bed = reedBed(planting, x, z, 14);
  const luck = cellHash(x, z, planting.seed + 23);
  if (soil === grass && luck < 0.0025 && isSecluded(planting, x, z)) {
    plantListedFlower(planting, x, ground + 1, z, marsh_orchid);
  } else if (luck < 0.42 * bed) {
    world.gset(x, ground + 1, z, luck < 0.15 * bed ? cattail : reeds);
  } else if (soil === grass) {
    if (luck >= 0.42 * bed + 0.2) return false;
    world.gset(x, ground + 1, z, tall_grass);
  }
  return true;
}

/** Trees like the driest ground, and give way to the reed beds. */
function plantMarshTree(planting: Planting, x: number, ground: number, z: number, bed: number): boolean {
  const { world, uses, seed } = planting;
  if (ground < 41 || uses[columnIndex(x, z)] & landUses.byBuilding) return false;
  if (cellHash(x, z, seed + 24) >= (ground >= 42 ? 0.03 : 0.006) * (bed > 0.6 ? 0.3 : 1)) return false;
  const pick = cellHash(x, z, seed + 25);
  const kind = pick < 0.4 ? "alder" : pick < 0.8 ? "willow" : "snag";
  if (trunkNear(world, x, ground + 1, z, kind === "willow" ? 6 : 3)) return false;
  growCountedTree(planting, x, ground + 1, z, kind);
  return true;
}

/** How thick the reeds stand, 0 to 1. */
function reedBed({ terrain }: Planting, x: number, z: number, size: number): number {
  return 0.5 + 0.5 * patches(terrain.N, x, z, size, -30, 12);
}

function stackReeds({ world, seed }: Planting, x: number, y: number, z: number, height: number): void {
  const head = cellHash(x, z, seed + 24) < 0.3 ? cattail : reeds;
  for (let i = 0; i < height; i++) {
    if (world.get(x, y + i, z) === air) world.gset(x, y + i, z, i === height - 1 ? head : reeds);
  }
}

function isSecluded({ fields }: Planting, x: number, z: number): boolean {
  return fields.roadDistance[columnIndex(x, z)] > orchidSeclusion;
}
