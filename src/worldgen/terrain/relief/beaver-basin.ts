// The ground of the beaver pond: a ragged basin in the creek's valley, and the gap with two abutments that the dam
// closes. The dam itself is built of blocks later.

import { ellipseRadius } from "../../../core/geometry";
import { lerp, smoothstep } from "../../../core/math";
import { beaverPond } from "../../../core/valley/layout";
import { terrainZones } from "../../../core/valley/zones";
import { damCoords, damFrame } from "../shapes";
import type { Column } from "./column";

/** The basin is this many metres wider than the pond's ellipse on the plan. */
export const basinMargin = 5;

const pondLevel = beaverPond.level;
const { half } = damFrame;

export function carveBeaverBasin(column: Column): void {
  const plain = ellipseRadius(beaverPond, column.x, column.z, basinMargin);
  if (plain >= 2.4) return;
  const radius =
    plain + 0.16 * column.sample(28, 2, -7, 3) + 0.18 * column.sample(13, 2, 3, -8) + 0.06 * column.sample(6, 1, -2, 6);
  const { s, t, sc } = damCoords(column.x, column.z);
  const along = Math.abs(t);
  const downstream = s - sc;
  if (downstream > -0.5 && along < half + 5) {
    shapeDamGap(column, radius, along, downstream);
    if (!column.wildWater && plain < 1.5) column.zone = terrainZones.beaverBank;
  } else {
    shapePond(column, radius, along, downstream);
  }
}

/** At and below the dam: abutments on both sides, and between them ground that steps down a metre in three. */
function shapeDamGap(column: Column, radius: number, along: number, downstream: number): void {
  const inGap = 1 - smoothstep(half - 1, half + 2 + 0.7 * Math.max(0, downstream), along);
  const bank = bankHeight(column, Math.max(radius, 1.12));
  const besideDam = (1 - smoothstep(4, 14, downstream)) * (1 - smoothstep(half + 3, half + 5, along));
  const abutment = lerp(bank, Math.max(bank, pondLevel + 1.4 + 0.3 * column.sample(7, 1, 0, -9)), besideDam);
  raiseTo(column, abutment, (1 - inGap) * (1 - smoothstep(1.5, 2.3, radius)));

  if (column.wildWater && column.wildLevel < pondLevel) {
    const tailLevel = pondLevel - 2 - Math.floor(Math.max(0, downstream - 4) / 3);
    if (tailLevel <= column.wildLevel) return;
    column.wildLevel = tailLevel;
    column.height = Math.min(column.height, tailLevel - 1.4);
  } else if (inGap > 0.2) {
    const step = pondLevel - 2 - Math.floor(Math.max(0, downstream - 5.5) / 3);
    if (step > column.height - 0.2) column.height = step + 0.2;
  }
}

function shapePond(column: Column, raggedRadius: number, along: number, downstream: number): void {
  // The water reaches up to the dam, but stays off its two ends.
  const drawn = raggedRadius - 0.35 * (1 - smoothstep(half - 2, half + 0.5, along)) * smoothstep(-9, -2, downstream);
  const atDamEnd = smoothstep(half - 1, half + 1, along) * smoothstep(-5, -1, downstream);
  const radius = lerp(drawn, Math.max(drawn, 1.12), atDamEnd);

  const lowCreek = column.wildWater && column.wildLevel < pondLevel;
  if (radius < 1 || (lowCreek && radius < 1.5)) {
    const depth = smoothstep(1, 0.25, radius);
    let bed = pondLevel - 0.7 - 3.3 * depth + 0.6 * depth * column.sample(5, 1, 1, -3);
    // The drowned creek keeps its channel in the pond's bed.
    if (column.wildWater) bed = Math.min(bed, lerp(bed, column.height + 0.4, smoothstep(0.15, 0.55, depth)));
    column.height = Math.min(bed, pondLevel - 0.6);
    column.flood(pondLevel, terrainZones.beaverPond);
  } else if (!column.wildWater || lowCreek) {
    raiseTo(column, bankHeight(column, radius), 1 - smoothstep(1.5, 2.3, radius));
    if (radius < 1.4) column.zone = terrainZones.beaverBank;
  }
}

function bankHeight(column: Column, radius: number): number {
  const rise = Math.min(2.2, 5.5 * Math.max(0, radius - 1));
  return Math.max(pondLevel + 0.05, pondLevel + 0.35 + rise + 0.45 * column.sample(9, 2, -4, 2));
}

function raiseTo(column: Column, target: number, share: number): void {
  column.height = lerp(column.height, Math.max(column.height, target), share);
}
