// Filling the grid: every column gets a top block, three blocks of fill, stone below them and its water above.

import { blockIds } from "../../../core/blocks/registry";
import { cellHash } from "../../../core/hash";
import { worldDims } from "../../../core/valley/dimensions";
import { beaverPond, seaCorner } from "../../../core/valley/layout";
import { terrainZones } from "../../../core/valley/zones";
import { stripLength } from "../../../core/world/column-tops";
import { type ColumnFields, clampedIndex, columnIndex, type Land, noWater, patches } from "./column-fields";

/** A top block and the fill under it in one number, so that a million of them allocate nothing. */
type Soil = number;

const { W, D, H } = worldDims;
const { grass, dirt, coarse_dirt, mud, sand, wet_sand, shells, gravel, stone, mossy_stone, snow, water } = blockIds;

const fillDepth = 3;
/** Above this the ground is alpine. */
const highGround = 86;

/** What each column is made of, and for each strip of columns the layers between which they differ. */
interface Strata {
  soils: Uint16Array;
  /** Below this the whole strip is stone. */
  stoneBelow: Uint8Array;
  /** Above this the whole strip is air. */
  airAbove: Uint8Array;
}

/** The cells of a column lie a megabyte apart, so the grid is written in the order of its memory: layer by layer. */
export function fillColumns(land: Land): void {
  const strips = (W * D) / stripLength;
  const strata: Strata = {
    soils: new Uint16Array(W * D),
    stoneBelow: new Uint8Array(strips).fill(H),
    airAbove: new Uint8Array(strips),
  };
  for (let z = 0; z < D; z++) chooseSoils(land, strata, z);
  for (let y = 0; y < H; y++) fillLayer(land, strata, y);
  noteTops(land);
  land.world.solidBelow.set(strata.stoneBelow);
}

/** They are known here, and reading them back from the grid would touch all of its air. */
function noteTops({ world, fields }: Land): void {
  for (let column = 0; column < W * D; column++) {
    world.height[column] = Math.max(fields.top[column], fields.water[column]);
  }
  world.written.fill(0);
}

function chooseSoils(land: Land, { soils, stoneBelow, airAbove }: Strata, z: number): void {
  const { top, water: waterY } = land.fields;
  for (let x = 0; x < W; x++) {
    const column = columnIndex(x, z);
    const strip = Math.floor(column / stripLength);
    soils[column] = soilAt(land, x, z);
    stoneBelow[strip] = Math.min(stoneBelow[strip], Math.max(0, top[column] - fillDepth));
    airAbove[strip] = Math.max(airAbove[strip], top[column], waterY[column]);
  }
}

function fillLayer({ world, fields }: Land, { soils, stoneBelow, airAbove }: Strata, y: number): void {
  const layer = world.bareLayer(y);
  const { top, water: waterY } = fields;
  for (let strip = 0; strip < stoneBelow.length; strip++) {
    const first = strip * stripLength;
    if (y < stoneBelow[strip]) {
      while (strip + 1 < stoneBelow.length && y < stoneBelow[strip + 1]) strip++;
      layer.fill(stone, first, (strip + 1) * stripLength);
    } else if (y <= airAbove[strip]) {
      for (let column = first; column < first + stripLength; column++) {
        const depth = top[column] - y;
        if (depth > 0) layer[column] = depth > fillDepth ? stone : soils[column] >> 8;
        else if (depth === 0) layer[column] = soils[column] & 255;
        else if (y <= waterY[column]) layer[column] = water;
      }
    }
  }
}

function on(top: number, fill: number): Soil {
  return top | (fill << 8);
}

function soilAt(land: Land, x: number, z: number): Soil {
  const { fields } = land;
  const column = columnIndex(x, z);
  const top = fields.top[column];
  const zone = fields.zone[column];
  const wet = fields.water[column] !== noWater;
  const coast = fields.coast[column];

  if (wet && coast >= 0) return on(top <= 37 && cellHash(x, z, 3) < 0.25 ? gravel : sand, sand);
  if (zone === terrainZones.beaverPond || zone === terrainZones.beaverBank) return beaverSoil(land, x, z);
  if (wet) return bedSoil(x, z, zone, fields.water[column] - top);
  if (zone === terrainZones.marsh) return on(top <= 40 ? mud : grass, mud);
  if (zone === terrainZones.beach && top <= 47) return beachSoil(x, z, top, 0.02);
  if (top <= 46 && coast > -strandWidth(x, z) + 3 * cellHash(x, z, 11)) return beachSoil(x, z, top, 0.03);
  if (top <= 41) return on(sand, sand);

  const slope = slopeAt(fields, x, z);
  if (top > highGround) return alpineSoil(land, x, z, top, slope);
  return slope >= 3 ? rock(x, z, slope >= 5) : on(grass, dirt);
}

/** The strand is widest in the sea's corner, where the resort is. */
function strandWidth(x: number, z: number): number {
  return x > seaCorner.corner[0] - 40 && z > seaCorner.corner[1] - 40 ? 26 : 9;
}

/** The largest step to a neighbouring column. */
function slopeAt({ top }: ColumnFields, x: number, z: number): number {
  const own = top[columnIndex(x, z)];
  return Math.max(
    Math.abs(own - top[clampedIndex(x + 1, z)]),
    Math.abs(own - top[clampedIndex(x - 1, z)]),
    Math.abs(own - top[clampedIndex(x, z + 1)]),
    Math.abs(own - top[clampedIndex(x, z - 1)]),
  );
}

function beaverSoil({ fields, terrain }: Land, x: number, z: number): Soil {
  const top = fields.top[columnIndex(x, z)];
  const waterY = fields.water[columnIndex(x, z)];
  const patch = patches(terrain.N, x, z, 7, 13, -5) + 0.2 * (cellHash(x, z, 3) - 0.5);
  if (waterY !== noWater) return on(waterY - top >= 3 || patch < 0.1 ? mud : patch < 0.35 ? coarse_dirt : dirt, mud);
  const muddy = (top === beaverPond.level && patch > -0.3) || (top === beaverPond.level + 1 && patch > 0.2);
  return on(muddy ? mud : grass, dirt);
}

/** Under inland water. */
function bedSoil(x: number, z: number, zone: number, depth: number): Soil {
  if (zone === terrainZones.marsh) return on(mud, mud);
  if (zone === terrainZones.creek || zone === terrainZones.alpineLake) {
    return on(cellHash(x, z, 3) < 0.45 ? gravel : cellHash(x, z, 4) < 0.5 ? stone : sand, gravel);
  }
  return on(depth <= 3 && cellHash(x, z, 3) < 0.5 ? sand : gravel, sand);
}

function beachSoil(x: number, z: number, top: number, shellShare: number): Soil {
  return on(top <= 41 ? wet_sand : cellHash(x, z, 12) < shellShare ? shells : sand, sand);
}

function alpineSoil({ terrain }: Land, x: number, z: number, top: number, slope: number): Soil {
  const snowLine = 108 + 3 * patches(terrain.N, x, z, 45, -3, 9);
  if (top > snowLine && slope < 4) return on(snow, stone);
  if (top > snowLine - 4 && slope < 2 && cellHash(x, z, 15) < 0.2) return on(snow, stone);
  const treeLine = 97 + 5 * patches(terrain.N, x, z, 60, 11, -7);
  if (top < treeLine && slope < 3) return on(cellHash(x, z, 16) < 0.06 ? mossy_stone : grass, dirt);
  if (slope <= 2 && cellHash(x, z, 16) < 0.35) return on(gravel, stone);
  return rock(x, z, slope >= 5 || top > treeLine + 4);
}

function rock(x: number, z: number, bare: boolean): Soil {
  return on(bare || cellHash(x, z, 9) < 0.5 ? stone : mossy_stone, stone);
}
