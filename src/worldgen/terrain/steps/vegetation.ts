// One sweep over the grid plants everything that grows wild. Each column goes to the first planter that takes it.
// Trees are written as they are grown, so that later columns see them and keep their distance.

import { blockIds } from "../../../core/blocks/registry";
import { blockSet } from "../../../core/blocks/tables";
import { cellHash } from "../../../core/hash";
import { terrainZones } from "../../../core/valley/zones";
import { columnIndex, noWater } from "./column-fields";
import { forestDensity, plantTree, plantUnderstorey, spreadPodzol } from "./forests";
import { landUses } from "./land-use";
import { plantMeadow } from "./meadows";
import type { Planting } from "./plants";
import { plantBeaverGround, plantMarshGround, plantOnWater } from "./wetlands";

const { air, sand, grass, beach_grass } = blockIds;

const fertileBlocks = blockSet("grass", "podzol", "dirt");
/** Nothing is planted this near to a road's line, nor this near to the grid's edge. */
const roadVerge = 6;
const border = 2;

export function plantVegetation(planting: Planting): void {
  const { W, D } = planting.world;
  for (let z = border; z < D - border; z++) {
    for (let x = border; x < W - border; x++) plantColumn(planting, x, z);
  }
}

function plantColumn(planting: Planting, x: number, z: number): void {
  const { world, fields } = planting;
  const column = columnIndex(x, z);
  if (fields.water[column] !== noWater) {
    plantOnWater(planting, x, z);
    return;
  }
  if (fields.roadDistance[column] < roadVerge) return;
  const ground = world.surfaceY(x, z);
  if (world.get(x, ground + 1, z) !== air) return;

  const soil = world.get(x, ground, z);
  const zone = fields.zone[column];
  if (zone === terrainZones.marsh && plantMarshGround(planting, x, ground, z, soil)) return;
  if (zone === terrainZones.beaverPond && plantBeaverGround(planting, x, ground, z, soil)) return;
  if (soil === sand) plantDune(planting, x, ground, z);
  if (!fertileBlocks[soil]) return;

  const density = forestDensity(planting.terrain.N, x, z);
  if (soil === grass && density > 0.02) spreadPodzol(planting, x, ground, z);
  if (plantTree(planting, x, ground, z, density) || plantUnderstorey(planting, x, ground, z, density)) return;
  if (world.get(x, ground, z) === grass) plantMeadow(planting, x, ground, z);
}

function plantDune({ world, fields, uses, seed }: Planting, x: number, ground: number, z: number): void {
  const column = columnIndex(x, z);
  const coast = fields.coast[column];
  if (coast <= -30 || coast >= -5 || uses[column] & landUses.byBuilding) return;
  if (cellHash(x, z, seed + 9) < 0.06) world.gset(x, ground + 1, z, beach_grass);
}
