// The waters of the hills and the wild coast, each with its own level and zone: the alpine lake, the creeks, the marsh
// and the beach. The beaver pond has a file of its own.

import { ellipseRadius, grownRect, inRect, rectDistance, rectInset } from "../../../core/geometry";
import { lerp, smoothstep } from "../../../core/math";
import { worldDims } from "../../../core/valley/dimensions";
import { alpineLake, beachArea, creeks, marshArea } from "../../../core/valley/layout";
import { terrainZones } from "../../../core/valley/zones";
import { creekBounds, creekNearest } from "../shapes";
import { noiseBound } from "../simplex";
import type { Column } from "./column";

/** In radii: where the lake's level rim ends, and where its basin has become the mountain. */
const lakeRim = 1.28;
const lakeReach = 2.4;
/** In metres from the bank. */
const creekReach = 50;
const marshBlend = 22;
const marshRaggedness = 16;
const marshSurroundings = grownRect(marshArea, marshBlend + marshRaggedness * noiseBound);

/** A bowl behind a level rim, which is built up or cut down as the mountain requires. */
export function carveAlpineLake(column: Column): void {
  const plain = ellipseRadius(alpineLake, column.x, column.z);
  if (plain >= lakeReach + 0.1 * noiseBound) return;
  const radius = plain + 0.1 * column.sample(30, 2, 9);
  if (radius >= lakeReach) return;
  if (radius < 1) {
    column.height = alpineLake.level - 1 - 10 * (1 - radius) ** 0.6;
    column.flood(alpineLake.level, terrainZones.alpineLake);
  } else {
    const rim = alpineLake.level + 1.4 + 0.8 * column.sample(12, 2);
    column.height = lerp(rim, column.height, smoothstep(lakeRim, lakeReach, radius));
  }
}

export function carveCreeks(column: Column): void {
  const { x, z } = column;
  for (let index = 0; index < creeks.length; index++) {
    const bounds = creekBounds[index];
    if (x >= bounds.x0 && x <= bounds.x1 && z >= bounds.z0 && z <= bounds.z1) carveCreek(column, index);
  }
}

function carveCreek(column: Column, index: number): void {
  const creek = creeks[index];
  const halfWidth = creek.width / 2;
  const { d, lv, level } = creekNearest(creek, column.x, column.z);
  if (d > halfWidth + creekReach + 1.2 * noiseBound) return;
  const distance = d + 1.2 * column.sample(20, 2, 7 * index);
  if (distance > halfWidth + creekReach) return;

  if (distance < halfWidth) {
    if (column.wildWater && column.wildLevel >= level) return;
    column.height = Math.min(column.height, level - 1 - 1.6 * (1 - distance / halfWidth));
    column.flood(level, column.zone || terrainZones.creek);
  } else if (column.height > level + 1) {
    cutCreekValley(column, index, distance - halfWidth, level + 1);
  } else if (column.zone !== terrainZones.alpineLake && column.zone !== terrainZones.beaverPond) {
    raiseCreekBank(column, index, distance - halfWidth, lv);
  }
}

/** High ground gets a V-shaped valley whose sides rise about a metre a metre. */
function cutCreekValley(column: Column, index: number, fromBank: number, bankLevel: number): void {
  const width = 6 + Math.min(34, 1.1 * (column.height - bankLevel));
  if (fromBank < width) column.height = lerp(bankLevel, column.height, smoothstep(0, width, fromBank) ** 0.8);
  const slope = 0.85 + 0.35 * column.sample(13, 2, 5 * index, -9);
  column.height = Math.min(column.height, bankLevel + 0.3 + Math.max(0, fromBank - 0.8) * slope);
}

/** Low ground is raised to hold the water, by a smooth maximum, except near roads. */
function raiseCreekBank(column: Column, index: number, fromBank: number, waterHeight: number): void {
  const slope = 0.5 + 0.14 * column.sample(31, 2, -3 * index, 4);
  const lack = waterHeight + 0.6 - Math.max(0, fromBank - 1.5) * slope - column.height;
  if (lack > -2) column.height += ((lack + Math.sqrt(lack * lack + 4)) / 2) * smoothstep(6, 16, column.roadDistance);
}

/** Three levels of flat ground just above the sea, with pools and winding channels. */
export function carveMarsh(column: Column): void {
  const { x, z } = column;
  if (!inRect(marshSurroundings, x, z)) return;
  const inset = rectInset(marshArea, x, z);
  const outward = (inset > 0 ? -inset : rectDistance(marshArea, x, z)) + marshRaggedness * column.sample(34, 2);
  if (outward >= marshBlend) return;
  const dryness = column.sample(30, 3, 3) + 0.22 * column.sample(12, 2, -7, 2);
  const flat = dryness > 0.24 ? 42.5 : dryness > -0.2 ? 41.5 : 40.5;
  column.height = lerp(column.height, flat, 1 - smoothstep(0, marshBlend, outward));
  if (outward >= 0) return;

  column.zone = terrainZones.marsh;
  // Channels follow the lines on which a noise is 0, and widen toward the middle of the marsh.
  const offChannel = Math.abs(column.sample(52, 2, 21, -13));
  const channelWidth = 0.032 + 0.018 * smoothstep(-4, -40, outward);
  const pool = dryness < -0.3;
  const channel = offChannel < channelWidth;
  if ((pool || channel) && column.coast < -4) {
    const poolDepth = 2 * smoothstep(-0.3, -0.62, dryness);
    const channelDepth = 1.4 * (1 - offChannel / channelWidth);
    column.height = worldDims.SEA - 1 - Math.max(poolDepth, channelDepth);
    column.flood(worldDims.SEA, terrainZones.marsh);
  } else if (channel || (offChannel < channelWidth + 0.02 && dryness < 0.24)) {
    column.height = 40.5;
  }
}

export function carveBeach(column: Column): void {
  const { x, coast } = column;
  const { x0, x1 } = beachArea;
  if (x <= x0 - 30 || x >= x1 + 30 || coast <= -80 || coast >= 0) return;
  const along = smoothstep(x0 - 30, x0 + 10, x) * (1 - smoothstep(x1 - 10, x1 + 30, x));
  const sand = 40.9 + 0.075 * Math.max(0, -coast - 4) + 0.6 * column.sample(16, 2);
  column.height = lerp(column.height, Math.min(column.height, sand), along * (1 - smoothstep(-80, -34, coast)));
  if (along > 0.5 && coast > -34) column.zone = terrainZones.beach;
}
