// What the coal plant can do and what it costs. The grid and the plant's own books go by the same figures.

import { clamp01, positivePart, smoothstep } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";

/** For each MWh: tonnes of coal and of CO2, and dollars for operations and for running the scrubbers. */
export const perCoalMWh = { coal: 0.42, co2: 0.95, operations: 6, scrubbers: 3.5 } as const;

/** The share of its output that the lake can cool, 0 to 1. */
export function coolingFactor({ hydro, gov }: SimState): number {
  const rationed = hydro.lakePct < 70 && gov.laws.some(({ id }) => id === "water_restrictions");
  const warmth = 1 - 0.06 * positivePart(hydro.lakeTemp - 25);
  return clamp01(smoothstep(40, 66, hydro.lakePct) * warmth * (rationed ? 0.85 : 1));
}

/** Dollars for the cooling water of a MWh. */
export function coolingWaterCost(ctx: SimContext): number {
  return ctx.hasLaw("water_restrictions") ? 2.5 : 0.8;
}

/** Dollars for one more MWh. */
export function coalMarginalCost(ctx: SimContext): number {
  const { power, gov, firms } = ctx.S;
  const scrubbing = firms.powerplant.scrubbers ? perCoalMWh.scrubbers : 0;
  const fuel = perCoalMWh.coal * power.coalPrice;
  return fuel + perCoalMWh.operations + perCoalMWh.co2 * gov.carbonTax + coolingWaterCost(ctx) + scrubbing;
}
