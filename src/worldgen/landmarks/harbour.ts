// The harbour: a quay filled out to a straight edge, a basin dug in front of it, and in the basin the piers and the
// slipway, all sheltered by the breakwater. Later parts are drawn over earlier ones, so the order matters.

import { blockIds } from "../../core/blocks/registry";
import { polylineDistance } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { layoutOffsetX, layoutOffsetZ, valleyPoint, worldDims } from "../../core/valley/dimensions";
import { harbourLayout } from "../../core/valley/landmarks";
import { insideAnyBuilding } from "../../core/valley/lots";
import type { World } from "../../core/world/world";
import { clearColumn } from "../parts/earthworks";
import { fillBox, fillColumn } from "../parts/kit";
import { fellTreeOn } from "../terrain/felling";
import { groundBelowVegetation } from "../terrain/ground";
import { buildBreakwater } from "./breakwater";
import { clearableGrowth, raiseLamp, underpin } from "./kit";
import { buildPiers } from "./piers";

const { SEA, GROUND } = worldDims;
const { quayZ, basinFloorY } = harbourLayout;

/** The first and last column of the quay's wall. */
const quayWest = 488 + layoutOffsetX;
const quayEast = 556 + layoutOffsetX;
const apronNorth = 630 + layoutOffsetZ;
const apronEast = 554 + layoutOffsetX;
/** So many rows of the apron along the water are paved. */
const pavedRows = 3;
const basinSouth = 704 + layoutOffsetZ;

const slipwayWest = 548 + layoutOffsetX;
const slipwayEast = 551 + layoutOffsetX;
const slipwayLength = 12;
/** East of the slipway the basin begins only at this row. */
const dryCornerEnd = 660 + layoutOffsetZ;

/** In the valley frame. The tall ones mark the way in. */
// biome-ignore format: table
const buoys: readonly [x: number, z: number, isDouble: boolean][] = [
  [512, 708, true], [498, 700, true], [538, 712, true], [524, 716, true],
  [505, 690, false], [518, 697, false], [492, 680, false],
];

/** Columns of the valley frame. Every second stack of crates is two high. */
const crateColumns = [492, 494, 496, 498, 500, 502];
const quayLampColumns = [505, 520, 535];

export function buildHarbour(world: World): void {
  fillApron(world);
  digBasin(world);
  buildQuayWall(world);
  buildPiers(world);
  buildSlipway(world);
  buildBreakwater(world);
  floatBuoys(world);
  dressQuay(world);
}

/**
 * Lowers the terrain's heights to the dug basin. The smooth ground looks for each column's top from there; from the old
 * beach it would find the piers' decks, and bank the basin's floor up to them.
 */
export function sinkBasinHeights(heights: Float32Array): void {
  forEachBasinColumn((x, z) => {
    const column = x + worldDims.W * z;
    heights[column] = Math.min(heights[column], basinFloorY);
  });
}

/** A footing of cobble keeps the smooth floor away from the quay wall, up which it would hang like a curtain. */
export function layQuayFooting(world: World): void {
  forEachBasinColumn((x, z) => {
    const besideWall = z === quayZ + 1 || (x === quayWest + 1 && z <= quayZ + 5);
    if (besideWall && world.get(x, basinFloorY + 1, z) === blockIds.water)
      world.gset(x, basinFloorY, z, blockIds.cobble);
  });
}

/** Raises the shore behind the quay to the level of the town. */
function fillApron(world: World): void {
  for (let z = apronNorth; z < quayZ; z++) {
    const isPaved = z >= quayZ - pavedRows;
    for (let x = quayWest; x <= apronEast; x++) {
      const ground = groundBelowVegetation(world, x, z);
      if (ground < GROUND) {
        fellTreeOn(world, x, ground, z);
        fillColumn(world, x, ground, GROUND - 1, z, blockIds.dirt);
        underpin(world, x, ground, z, blockIds.dirt);
        world.gset(x, GROUND, z, blockIds.gravel);
        clearColumn(world, x, GROUND + 1, GROUND + 5, z, clearableGrowth);
      }
      const top = world.get(x, GROUND, z);
      if (isPaved && (top === blockIds.gravel || top === blockIds.grass)) {
        world.gset(x, GROUND, z, cellHash(x, z, 23) < 0.3 ? blockIds.stone_brick : blockIds.cobble);
      }
    }
  }
}

function digBasin(world: World): void {
  forEachBasinColumn((x, z) => {
    fillColumn(world, x, basinFloorY + 1, SEA, z, blockIds.water);
    fillColumn(world, x, SEA + 1, SEA + 13, z, blockIds.air);
    const floor = world.get(x, basinFloorY, z);
    if (floor === blockIds.water || floor === blockIds.air) world.gset(x, basinFloorY, z, blockIds.sand);
    underpin(world, x, basinFloorY, z, blockIds.sand);
  });
}

function forEachBasinColumn(visit: (x: number, z: number) => void): void {
  const { breakwater, breakwaterHalfWidth } = harbourLayout;
  for (let z = quayZ + 1; z <= basinSouth; z++) {
    for (let x = quayWest + 1; x <= quayEast; x++) {
      const isDryCorner = x > slipwayEast + 1 && z < dryCornerEnd;
      if (!isDryCorner && polylineDistance(x, z, breakwater) >= breakwaterHalfWidth) visit(x, z);
    }
  }
}

function buildQuayWall(world: World): void {
  const wallColumn = (x: number, z: number) => {
    fillColumn(world, x, basinFloorY, GROUND - 1, z, blockIds.basalt);
    underpin(world, x, basinFloorY, z, blockIds.basalt);
    world.gset(x, GROUND, z, blockIds.stone_brick);
  };
  for (let x = quayWest; x <= quayEast; x++) {
    wallColumn(x, quayZ);
    if (x % 6 === 1) world.gset(x, GROUND + 1, quayZ, blockIds.bollard);
  }
  for (let z = quayZ - 2; z <= quayZ + 4; z++) wallColumn(quayWest, z);
}

/** A ramp that drops one cell a row, from the quay to just above the basin's floor. */
function buildSlipway(world: World): void {
  for (let row = 0; row < slipwayLength; row++) {
    const z = quayZ + row;
    const surface = Math.max(basinFloorY + 1, GROUND - row);
    const fillLayers = (y0: number, y1: number, block: number) =>
      fillBox(world, slipwayWest, y0, z, slipwayEast, y1, z, block);
    fillLayers(basinFloorY, surface - 1, blockIds.cobble);
    fillLayers(surface, surface, blockIds.concrete);
    fillLayers(surface + 1, SEA, blockIds.water);
    fillLayers(Math.max(surface, SEA) + 1, GROUND + 2, blockIds.air);
    if (surface <= SEA) continue;
    for (const x of [slipwayWest - 1, slipwayEast + 1]) fillColumn(world, x, basinFloorY, surface, z, blockIds.basalt);
  }
  world.gset(slipwayWest - 1, GROUND + 1, quayZ - 1, blockIds.bollard);
  world.gset(slipwayEast + 1, GROUND + 1, quayZ - 1, blockIds.rope_coil);
}

function floatBuoys(world: World): void {
  for (const [valleyX, valleyZ, isDouble] of buoys) {
    const [x, z] = valleyPoint(valleyX, valleyZ);
    if (world.get(x, SEA, z) === blockIds.water)
      fillColumn(world, x, SEA + 1, SEA + (isDouble ? 2 : 1), z, blockIds.buoy);
  }
}

function dressQuay(world: World): void {
  for (const [index, column] of crateColumns.entries()) {
    const [x, z] = [column + layoutOffsetX, quayZ - 2];
    if (!insideAnyBuilding(x, z)) fillColumn(world, x, GROUND + 1, GROUND + 1 + (index % 2), z, blockIds.crate);
  }
  for (const column of quayLampColumns) {
    const [x, z] = [column + layoutOffsetX, quayZ - 1];
    if (!insideAnyBuilding(x, z)) raiseLamp(world, x, GROUND + 1, z);
  }
}
