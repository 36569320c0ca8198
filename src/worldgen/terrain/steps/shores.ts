// Dressing every inland shore. After the banks are mended, the cells near the water are sorted into rings by their
// steps from its edge; docks, reeds, gravel, willows, benches and lily pads each keep to their rings.

import { blockIds } from "../../../core/blocks/registry";
import { softGroundBlocks } from "../../../core/blocks/sets";
import { cardinalSteps, type Point } from "../../../core/geometry";
import { cellHash } from "../../../core/hash";
import { growVoxelTree } from "../trees";
import { clampedIndex, columnIndex, type Land, patches } from "./column-fields";
import { keptClear, nearLot } from "./land-use";
import { flowerOf } from "./plants";
import { type BenchSpot, buildDocks, standBenches } from "./shore-furniture";
import { mendShores } from "./shore-mending";
import {
  isAirOrPlant,
  isUnclaimed,
  landRings,
  type RingCell,
  shoreGround,
  shoreKind,
  stepsToNearest,
  waterEdge,
  waterRings,
} from "./shore-site";

/** Where the larger things of the shores were put. */
export interface ShoreDressing {
  docks: Point[];
  benches: Point[];
  willows: Point[];
}

/** The land, with what the planting of the banks has to keep track of. */
interface Shores extends Land {
  docks: Point[];
  willows: Point[];
  benchSpots: BenchSpot[];
}

const { air, grass, sand, dirt, coarse_dirt, gravel, mossy_stone, reeds, cattail, tall_grass, lily_pad } = blockIds;

/** Beyond this ring the banks only grow green. */
const plantedRings = 4;
const willowSpacing = 18;

export function dressShores(land: Land): ShoreDressing {
  mendShores(land);
  const edge = waterEdge(land);
  const banks = landRings(land, edge);
  const shallows = waterRings(land, edge);

  const shores: Shores = { ...land, docks: buildDocks(land, banks), willows: [], benchSpots: [] };
  for (const cell of banks) plantBank(shores, cell);
  const benches = standBenches(land, shores.benchSpots);
  for (const cell of shallows) floatLilyPad(shores, cell);
  return { docks: shores.docks, benches, willows: shores.willows };
}

function plantBank(shores: Shores, cell: RingCell): void {
  const { world, terrain } = shores;
  const { x, z, ring, level } = cell;
  const ground = shoreGround(shores, x, z);
  const soil = world.get(x, ground, z);
  if (!softGroundBlocks[soil] || (ring > plantedRings && soil !== sand)) return;
  if (!isAirOrPlant(world.get(x, ground + 1, z))) return;
  if (!isUnclaimed(shores, x, z, 7, 1) || stepsToNearest(shores.docks, x, z) < 3) return;

  const low = ground <= level + 1;
  if (soil === sand && low && patches(terrain.N, x, z, 16, -30, 9) < (ring === 1 ? 0.2 : 0.4)) {
    world.gset(x, ground, z, grass);
  }
  if (ring > plantedRings) return;

  const luck = cellHash(x, z, shores.seed + 301);
  if (ring === 1) {
    if (low) plantWaterline(shores, x, ground, z, luck);
  } else if (ring === 2 && ground <= level + 2 && luck < 0.35 && reedBed(shores, x, z) > 0.2) {
    world.gset(x, ground + 1, z, reeds);
  } else if (world.get(x, ground, z) === grass) {
    plantGrassyBank(shores, cell, ground, luck);
  }
}

function reedBed({ terrain }: Land, x: number, z: number): number {
  return patches(terrain.N, x, z, 8, -11, 5);
}

/** Stretches of gravel take turns with reed beds. */
function plantWaterline(shores: Shores, x: number, ground: number, z: number, luck: number): void {
  const { world, terrain } = shores;
  const soil = world.get(x, ground, z);
  if (patches(terrain.N, x, z, 9, 3, -7) > 0.32 && shoreKind(x, z) !== "beaver") {
    world.gset(x, ground, z, gravel);
    world.gset(x, ground + 1, z, luck < 0.035 ? mossy_stone : air);
  } else if (luck < 0.62 && reedBed(shores, x, z) > -0.15) {
    world.gset(x, ground + 1, z, luck < 0.3 && ground < 70 ? cattail : reeds);
  } else if (soil === dirt || soil === coarse_dirt) {
    world.gset(x, ground, z, grass);
  }
}

function plantGrassyBank(shores: Shores, cell: RingCell, ground: number, luck: number): void {
  const { world, terrain } = shores;
  const { x, z, ring, level } = cell;
  if (suitsWillow(shores, cell, ground)) {
    growVoxelTree(world, x, ground + 1, z, "willow", shores.rng);
    shores.willows.push([x, z]);
    return;
  }
  if (ring === 2 && ground <= level + 2 && stepsToNearest(shores.docks, x, z) >= 8) {
    shores.benchSpots.push({ x, y: ground, z });
  }
  if (luck < 0.14 && patches(terrain.N, x, z, 14, 21) > 0.25) world.gset(x, ground + 1, z, flowerOf(cellHash(x, z, 4)));
  else if (ring === 2 && world.get(x, ground + 1, z) === tall_grass) world.gset(x, ground + 1, z, air);
}

/** Willows like low banks, but not the mountains, and need room for their crown. */
function suitsWillow({ seed, uses, willows }: Shores, { x, z, ring, level }: RingCell, ground: number): boolean {
  if (ring > 3 || ground > level + 3 || cellHash(x, z, seed + 303) >= 0.03) return false;
  const kind = shoreKind(x, z);
  if (kind === "tamarack" || kind === "creek") return false;
  if (stepsToNearest(willows, x, z) < willowSpacing || nearLot(x, z, 6)) return false;
  return cardinalSteps.every(([dx, dz]) => !(uses[clampedIndex(x + 4 * dx, z + 4 * dz)] & keptClear));
}

function floatLilyPad(shores: Shores, { x, z, ring }: RingCell): void {
  const { world, fields } = shores;
  const column = columnIndex(x, z);
  const y = fields.water[column] + 1;
  if (fields.roadDistance[column] < 9 || world.get(x, y, z) !== air) return;
  // A dock is longer than the distance that pads keep from its foot: none may lie on its planks.
  if (world.get(x, y - 1, z) !== blockIds.water || stepsToNearest(shores.docks, x, z) < 4) return;

  const kind = shoreKind(x, z);
  const patch = patches(shores.terrain.N, x, z, 7, 40, -13);
  const luck = cellHash(x, z, shores.seed + 307);
  const floats =
    (kind === "pond" && patch > -0.05 && luck < 0.42) ||
    (kind === "lake" && ring <= 7 && patch > 0.18 && luck < 0.45) ||
    (kind === "river" && ring === 1 && patch > 0.4 && luck < 0.3);
  if (floats) world.gset(x, y, z, lily_pad);
}
