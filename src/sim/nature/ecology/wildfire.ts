// Wildfire. It starts on a hot, dry day, feeds on dry plants, jumps down the wind, and dies in rain,
// on bare ground and of old age.

import { clamp01, positivePart } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import { cellCentre, cellCount, gridOf, gridWidth, sumOf } from "../../kernel/grid";
import { placeName } from "../../kernel/place-names";
import type { SimState } from "../../kernel/state";
import { windSpeed } from "../weather/weather-step";
import { leastLand } from "./vegetation";

const sideways = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
];

/** Starts a fire, unless the cell burns already or has too little to burn. */
export function igniteCell(ctx: SimContext, cell: number, cause: string): boolean {
  const { grids, eco } = ctx.S;
  if (grids.fire[cell] > 0 || grids.veg[cell] < 0.2) return false;
  grids.fire[cell] = 0.3;
  eco.lastFireDay = ctx.time().day;
  const [x, z] = cellCentre(cell);
  ctx.story("wildfire", { x, z, place: placeName(x, z), cause });
  return true;
}

export function fireStep(ctx: SimContext, dt: number): void {
  const { grids, eco } = ctx.S;
  const { fire } = grids;
  let burning = 0;
  // A cell that catches further on in the grid burns in this same pass.
  for (let cell = 0; cell < cellCount; cell++) {
    if (fire[cell] <= 0) continue;
    burning++;
    const intensity = fire[cell];
    const dryness = clamp01((0.4 - grids.soil[cell]) / 0.3);
    burnCell(ctx.S, cell, dryness, dt);
    spreadFrom(ctx, cell, intensity * dt * (0.5 + dryness));
  }
  eco.fireCells = burning;
  eco.fireAge = burning > 0 ? eco.fireAge + dt : 0;
}

/** At midnight: judges the day's fire risk, and may light a cell, the riskier the likelier. */
export function rollWildfire(ctx: SimContext, meanSoil: Float32Array): void {
  const { grids, eco, weather } = ctx.S;
  const fanning = 1 + windSpeed(weather) / 6;
  const risks = gridOf((cell) => {
    if (ctx.G.land[cell] < leastLand) return 0;
    const heat = positivePart(grids.tMaxDay[cell] - 26) / 10;
    const dryness = positivePart(0.3 - meanSoil[cell]) / 0.3;
    return grids.veg[cell] * heat * dryness * fanning;
  });
  eco.fireRisk = sumOf(risks);
  if (eco.fireRisk <= 0.05 || eco.fireCells > 0 || !ctx.rngW.chance(Math.min(0.45, 0.25 * eco.fireRisk))) return;

  let remaining = ctx.rngW() * eco.fireRisk;
  for (let cell = 0; cell < cellCount; cell++) {
    remaining -= risks[cell];
    if (remaining > 0) continue;
    igniteCell(ctx, cell, weather.lightning > 0 ? "lightning" : "dry conditions");
    return;
  }
}

function burnCell(state: SimState, cell: number, dryness: number, dt: number): void {
  const { fire, veg, vegH, rain } = state.grids;
  const intensity = fire[cell];
  const fuel = veg[cell];
  const change = 0.2 * fuel * (0.2 + dryness) - 0.5 * rain[cell] - dyingRate(state);
  fire[cell] = clamp01(intensity + change * dt);
  if (fuel < 0.08) fire[cell] = positivePart(fire[cell] - 0.3 * dt);
  veg[cell] = Math.max(0.02, fuel - 0.035 * intensity * dt);
  vegH[cell] = Math.max(0.1, vegH[cell] - 0.02 * intensity * dt);
}

/** What a fire loses in an hour: more as people come to fight it. */
function dyingRate({ eco: { fireAge }, growth }: SimState): number {
  const brigade = growth.fireDept && fireAge > 2 ? 0.08 : 0;
  return 0.07 + (fireAge > 8 ? 0.1 : 0) + (fireAge > 24 ? 0.15 : 0) + brigade;
}

function spreadFrom(ctx: SimContext, cell: number, sparks: number): void {
  const { weather } = ctx.S;
  const speed = windSpeed(weather);
  const leeward = (velocity: number) => (Math.abs(velocity) > 0.4 * speed ? Math.sign(velocity) : 0);
  const column = cell % gridWidth;
  const row = Math.floor(cell / gridWidth);
  const leeX = leeward(weather.vx);
  const leeZ = leeward(weather.vz);
  if (leeX !== 0 || leeZ !== 0) tryToCatch(ctx, column + leeX, row + leeZ, 0.05 * (1 + speed / 5) * sparks);
  for (const [stepX, stepZ] of sideways) tryToCatch(ctx, column + stepX, row + stepZ, 0.007 * sparks);
}

/** Draws only for a cell that could burn. */
function tryToCatch(ctx: SimContext, column: number, row: number, probability: number): void {
  if (column < 0 || column >= gridWidth || row < 0 || row >= gridWidth) return;
  const { fire, veg, soil } = ctx.S.grids;
  const cell = row * gridWidth + column;
  if (fire[cell] > 0 || veg[cell] < 0.25 || soil[cell] > 0.45) return;
  if (ctx.rngW.chance(probability)) fire[cell] = 0.15;
}
