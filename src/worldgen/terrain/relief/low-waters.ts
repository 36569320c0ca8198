// The waters of the lowland: the town lake, its two rivers and the sea, all at sea level, and the farm pond.

import { ellipseRadius, pathBounds, planeLength, polylineDistance, rectInset } from "../../../core/geometry";
import { lerp, smoothstep } from "../../../core/math";
import { farmPond, inflowRiver, outflowRiver, type River, townLake } from "../../../core/valley/layout";
import { noiseBound } from "../simplex";
import type { Column } from "./column";

/** In radii. */
const lakeShore = 1.35;
const outflowBank = 34;
const outflowMeander = 1.5;
const pondLevel = 45;
const pondBank = 3;

const inflowBounds = pathBounds(inflowRiver.points);
const outflowBounds = pathBounds(outflowRiver.points);

export function carveTownLake(column: Column): void {
  const plain = ellipseRadius(townLake, column.x, column.z);
  if (plain >= lakeShore + 0.12 * noiseBound) return;
  const radius = plain + 0.12 * column.sample(40, 2);
  if (radius < 1) {
    column.height = 39 - 11 * (1 - radius) ** 0.7;
    column.water = true;
  } else if (radius < lakeShore) {
    column.height = lerp(39.8, column.height, smoothstep(1, lakeShore, radius));
  }
}

/** It comes out of the mountains, so its banks widen with the height of the land. */
export function carveInflow(column: Column): void {
  const { x, z } = column;
  const bank = 10 + 1.4 * Math.max(0, column.height - 49);
  if (-rectInset(inflowBounds, x, z) >= inflowRiver.width / 2 + bank) return;
  carveRiver(column, inflowRiver, polylineDistance(x, z, inflowRiver.points), bank, 1);
}

export function carveOutflow(column: Column): void {
  const { x, z } = column;
  const reach = outflowRiver.width / 2 + outflowBank + outflowMeander * noiseBound;
  if (-rectInset(outflowBounds, x, z) >= reach) return;
  const distance = polylineDistance(x, z, outflowRiver.points);
  if (distance < reach)
    carveRiver(column, outflowRiver, distance + outflowMeander * column.sample(25, 2), outflowBank, 0.7);
}

export function floodSea(column: Column): void {
  if (column.coast >= 0) {
    column.water = true;
    column.height = Math.min(column.height, 39);
  } else if (column.coast > -3 && !column.water) {
    // A dry lip holds the sea back. It leaves the river alone, or a sand bar would close its mouth.
    column.height = Math.max(column.height, 40.5);
  }
}

export function carveFarmPond(column: Column): void {
  const { cx, cz, r } = farmPond;
  const plain = planeLength(column.x - cx, column.z - cz);
  if (plain >= r + pondBank + 1.2 * noiseBound) return;
  const distance = plain + 1.2 * column.sample(8, 2);
  if (distance < r) {
    column.height = pondLevel - 1 - 3 * (1 - distance / r);
    column.water = true;
    column.waterLevel = pondLevel;
  } else {
    column.height = Math.min(column.height, lerp(pondLevel, column.height, smoothstep(r, r + pondBank, distance)));
  }
}

/** A `curve` below 1 makes the bank steep at the water and flat at its top. */
function carveRiver(column: Column, river: River, distance: number, bank: number, curve: number): void {
  const halfWidth = river.width / 2;
  const { height } = column;
  if (distance < halfWidth) {
    column.height = Math.min(height, 38.5 - 3 * (1 - distance / halfWidth));
    column.water = true;
  } else if (distance < halfWidth + bank) {
    column.height = Math.min(height, lerp(40.3, height, smoothstep(halfWidth, halfWidth + bank, distance) ** curve));
  }
}
