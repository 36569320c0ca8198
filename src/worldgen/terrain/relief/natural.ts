// The untouched land: a rolling valley, ranges to the north and west, four hill masses, far mesas and the coast.
// Every term is a noise times a mask, and the noise is sampled only where its mask is not 0.

import { planeLength } from "../../../core/geometry";
import { lerp, smoothstep } from "../../../core/math";
import { marshArea, shoreDistance } from "../../../core/valley/layout";
import { outsideDistance } from "../shapes";
import type { Column } from "./column";

/** Peaks above this are pressed down on the grid, so that they stay under its ceiling. */
const peakKnee = 86;
const terraceStep = 6;

/** Gives the column its natural height, and with it its hill masses, coast distance and mesa share. */
export function raiseNaturalLand(column: Column): void {
  const outside = outsideDistance(column.x, column.z);
  findHills(column);
  findCoast(column);
  findMesa(column, outside);
  rollLand(column);
  raiseHillMasses(column);
  raiseHighRanges(column, outside);
  compressPeaks(column, outside);
  if (column.mesa > 0.01) terraceMesa(column);
  if (column.coast > -60) slopeToSea(column);
}

export function findHills({ valleyX: x, valleyZ: z, hills }: Column): void {
  hills.sw = 1 - smoothstep(35, 125, planeLength(0.9 * (x - 118), 1.05 * (z - 470)));
  hills.south = smoothstep(380, 480, z) * (0.6 + 0.4 * smoothstep(300, 420, x)) * (1 - smoothstep(470, 560, x));
  hills.park = smoothstep(500, 560, z) * (1 - smoothstep(300, 340, x)) * smoothstep(-20, 30, x);
  hills.forestry = 1 - smoothstep(0.55, 1.15, planeLength((x - 426) / 90, (z - 520) / 80));
}

export function findCoast(column: Column): void {
  const { x, z } = column;
  // Along the marsh the land reaches 18 m farther into the sea.
  const alongMarsh =
    smoothstep(marshArea.x0 - 40, marshArea.x0 + 10, x) * (1 - smoothstep(marshArea.x1 - 8, marshArea.x1 + 8, x));
  column.coast = shoreDistance(x, z) + 9 * column.sample(70, 3, 40, -12) + 2 * column.sample(18, 2) - 18 * alongMarsh;
}

/** Mesas begin 300 m beyond the grid. */
export function findMesa(column: Column, outside = outsideDistance(column.x, column.z)): void {
  column.mesa = 0;
  if (outside <= 300) return;
  const patch = column.rangeNoise.fbm(column.valleyX / 650 - 40, column.valleyZ / 650 + 60, 3);
  column.mesa = smoothstep(0.15, 0.45, patch) * remoteness(column) * smoothstep(300, 1100, outside);
}

/** 0 in the heart of the valley, 1 from 1100 m out. */
function remoteness(column: Column): number {
  return smoothstep(180, 1100, planeLength(column.valleyX - 256, column.valleyZ - 286));
}

function rollLand(column: Column): void {
  const { valleyX: x, valleyZ: z } = column;
  const remote = remoteness(column);
  let height = 47 + 10 * column.sample(520, 4) + 5 * column.sample(160, 4) * (0.4 + remote);

  const mountains = smoothstep(-0.05, 0.4, column.rangeNoise.fbm(x / 800 + 11, z / 800 - 7, 3)) * (0.25 + remote);
  const north = smoothstep(120, -140, z);
  const west = smoothstep(26, -170, x);
  const onEdge = north > 0 || west > 0;
  const crests = mountains > 0 || onEdge ? column.ridges(300, 5) : 0;
  if (mountains > 0) height += 88 * mountains * crests ** 1.45;
  if (onEdge) height += (north * (34 + 40 * crests) + west * (26 + 44 * crests)) * (0.75 + 0.25 * column.sample(90, 2));

  const lowRidge = 10 * smoothstep(130, 40, z) * smoothstep(-30, 20, z);
  if (lowRidge > 0) height += lowRidge * (0.6 + 0.4 * column.sample(70, 3));
  column.height = height;
}

function raiseHillMasses(column: Column): void {
  const { sw, south, park, forestry } = column.hills;
  if (sw > 0) column.height += sw * (17 + 12 * column.sample(45, 3, 3, -8));
  if (south > 0) column.height += south * (4 + 12 * column.ridges(150, 3, 2) ** 1.2);
  if (park > 0) column.height += park * (10 + 18 * column.ridges(110, 3, -7, 3) ** 1.3);
  if (forestry > 0) column.height += forestry * (12 + 16 * column.ridges(90, 3, 13, -5) ** 1.2);
}

/** Two ranges with winding crests, along the north and the west edge of the world. */
function raiseHighRanges(column: Column, outside: number): void {
  const { x, z } = column;
  const range = Math.max(northRange(x, z), westRange(x, z)) * (1 - smoothstep(0, 500, outside));
  if (range <= 0) return;
  const crests = column.rangeNoise.ridged(x / 118 + 5, z / 118 - 3, 4);
  column.height += range * (10 + 44 * crests ** 1.6) + 10 * range * range;
}

function northRange(x: number, z: number): number {
  const reach = 1 - smoothstep(294, 364, z);
  if (reach === 0) return 0;
  const crestZ = 112 + 34 * Math.sin(x / 173 + 0.6) + 14 * Math.sin(x / 61);
  return (1 - smoothstep(0, 210, Math.abs(z - crestZ))) * reach * (0.45 + 0.55 * (1 - smoothstep(780, 960, x)));
}

function westRange(x: number, z: number): number {
  const reach = 1 - smoothstep(284, 344, x);
  if (reach === 0) return 0;
  const crestX = 84 + 26 * Math.sin(z / 157 + 1.9) + 10 * Math.sin(z / 53);
  return (1 - smoothstep(0, 200, Math.abs(x - crestX))) * reach * (1 - smoothstep(930, 990, z));
}

function compressPeaks(column: Column, outside: number): void {
  const { height } = column;
  if (height <= peakKnee) return;
  const pressed = peakKnee + 31 * (1 - Math.exp(-(height - peakKnee) / 42));
  column.height = lerp(height, pressed, 1 - smoothstep(0, 420, outside));
}

function terraceMesa(column: Column): void {
  const steps = (column.height + column.mesa * (18 + 26 * column.ridges(120, 3))) / terraceStep;
  const terrace = terraceStep * Math.floor(steps) + terraceStep * smoothstep(0.6, 1, steps - Math.floor(steps));
  column.height = lerp(column.height, terrace, column.mesa);
}

function slopeToSea(column: Column): void {
  const { height, coast } = column;
  column.height =
    coast >= 0
      ? Math.min(height, 39.2 - Math.min(24, 0.16 * coast + 0.1 * Math.max(0, coast - 60)))
      : lerp(height, Math.min(height, 40.9 - 0.09 * coast), smoothstep(-60, -6, coast));
}
