// The plants of each cell: heat, drought and bad air wear their health down, and healthy ones grow back
// toward what the cell can carry.

import { clamp, clamp01, positivePart } from "../../../core/math";
import { townProjects } from "../../../core/valley/buildings";
import type { SimContext } from "../../kernel/context";
import { isForestCell } from "../../kernel/geography";
import { cellCount, cellIndex } from "../../kernel/grid";
import type { AirGrids } from "../air/air-state";

/** The vegetation that one tree of the player's stands for. */
export const vegOfOneTree = 0.008;
/** Cells with less land than this are water as far as plants and animals go. */
export const leastLand = 0.3;

const growthBySeason = [1, 1, 0.5, 0.1];
/** The index in `forestAreas` of the woods that the logging lease opens. */
const leasedForest = 0;

/** A day of growth and stress. `meanSoil` is each cell's mean moisture of the day. */
export function growVegetation(ctx: SimContext, meanSoil: Float32Array): void {
  const { G: geography } = ctx;
  const { grids, eco } = ctx.S;
  const { veg, vegH, tMaxDay, aqiDay } = grids;
  const growth = 0.0045 * growthBySeason[ctx.time().season];
  const leased = ctx.hasLaw("logging_lease");
  const replanting = replantingRate(ctx);
  let healthSum = 0;
  let coverSum = 0;
  let logged = 0;
  for (let cell = 0; cell < cellCount; cell++) {
    if (geography.land[cell] < leastLand) continue;
    const stress =
      0.05 * positivePart(tMaxDay[cell] - 32) +
      1.4 * positivePart(0.24 - meanSoil[cell]) +
      positivePart(aqiDay[cell] - 110) / 420;
    const recovery = stress < 0.02 ? 0.03 * (1 - vegH[cell]) : 0;
    const health = clamp(vegH[cell] - 0.12 * stress + recovery, 0.05, 1);

    let cover = veg[cell];
    cover +=
      growth * health * positivePart(geography.vegCap[cell] - cover) - 0.012 * positivePart(0.5 - health) * cover;
    if (leased && geography.forestZone[cell] === leasedForest && cover > 0.15) {
      cover -= 0.006;
      logged += 0.006;
    }
    if (geography.reforest[cell] > 0.3) cover += replanting * positivePart(0.9 - cover);

    vegH[cell] = health;
    veg[cell] = clamp01(cover);
    if (isForestCell(geography, cell)) {
      healthSum += health * veg[cell];
      coverSum += veg[cell];
    }
  }
  eco.logged += logged;
  eco.vegHealthMean = coverSum > 0 ? healthSum / coverSum : 1;
  eco.forestRatio = computeForestRatio(ctx);
}

/** The forest against that at the start; the player's trees outside it count too. */
function computeForestRatio(ctx: SimContext): number {
  const { grids, eco } = ctx.S;
  let forest = eco.farmTreeVeg;
  for (let cell = 0; cell < cellCount; cell++) if (isForestCell(ctx.G, cell)) forest += greenery(grids, cell);
  return forest / Math.max(1e-6, eco.forest0);
}

/** A cell's vegetation, a dying plant counting half. */
export function greenery({ veg, vegH }: AirGrids, cell: number): number {
  return veg[cell] * (0.5 + 0.5 * vegH[cell]);
}

export function addTreeVegetation(ctx: SimContext, x: number, z: number, trees = 1): void {
  const { grids, eco } = ctx.S;
  const cell = cellIndex(x, z);
  const added = Math.min(vegOfOneTree * trees, positivePart(1 - grids.veg[cell]));
  if (!isForestCell(ctx.G, cell)) eco.farmTreeVeg += added;
  grids.veg[cell] += added;
  grids.vegH[cell] = Math.min(1, grids.vegH[cell] + 0.002 * trees);
}

/** Scatters trees over the reforestation site; each gift starts somewhere else. */
export function plantDonatedTrees(ctx: SimContext, trees: number): void {
  const { eco } = ctx.S;
  const { x0, z0, x1, z1 } = townProjects.reforestation;
  for (let tree = 0; tree < trees; tree++) {
    const x = x0 + ((7 * tree + 3 * eco.donatedTrees) % (x1 - x0));
    const z = z0 + ((37 * tree + 11 * eco.donatedTrees) % (z1 - z0));
    addTreeVegetation(ctx, x, z);
  }
  eco.donatedTrees += trees;
}

function replantingRate(ctx: SimContext): number {
  const { status } = ctx.S.projects.reforestation;
  if (status === "built") return 0.006;
  return status === "building" ? 0.006 * 0.6 : 0;
}
