// The town lake: the valley's water tank, and the sink for whatever runs off it.

import type { HydroView, LakeFlows, WaterUse } from "../../../api/nature";
import { clamp, positivePart, roundTo } from "../../../core/math";
import type { EmissionInputs } from "../air/air-state";

/** The lake at 100 percent, in megalitres. */
export const lakeCapacityML = 12000;
/** A day; the half-life is 40 days. */
export const mercuryDecayRate = Math.LN2 / 40;

/** With more `lakeChem`, its fish are unsafe to eat. */
export const unsafeLakeChem = 1.25;

export interface HydroState {
  /** The volume in percent of normal, and the lowest that it has ever been. */
  lakePct: number;
  lowest: number;
  lakeTemp: number;
  /** Chemicals and nutrients, each 0 to 5. */
  lakeChem: number;
  nutrients: number;
  /** 0 to 1. */
  algae: number;
  /** What the catchment gives up, in percent of the lake a day. */
  catch: number;
  /** How much water comes from beyond the valley, 0.6 to 1.4. */
  upstream: number;
  soilMean: number;
  /** The whole inflow, in percent of the lake a day. */
  riverFlow: number;
  flows: LakeFlows;
  use: WaterUse;
  /** The days on which the newspaper last reported them. */
  fishKillDay: number;
  bloomDay: number;
  /** The data centre's cooling water: lost as vapour, and returned warm. */
  dcVapor: number;
  dcBlowdown: number;
  /** Degrees by which that returned water is warmer than the lake. */
  outfallWarm: number;
  /** 0 to 4. */
  mercury: number;
  /** Silt and floating trash, each 0 to 1.5. */
  silt: number;
  trash: number;
}

export function newHydroState(): HydroState {
  // biome-ignore format: table
  return {
    lakePct: 100, lakeTemp: 9, lakeChem: 0.05, nutrients: 0.15, algae: 0.02,
    catch: 1, upstream: 1, soilMean: 0.52, riverFlow: 1.05,
    flows: { inflow: 0, evap: 0, plant: 0, datacenter: 0, town: 0, factory: 0, spill: 0 },
    use: { plant: 0, datacenter: 0, town: 0, factory: 0, irrigation: 0 },
    fishKillDay: -99, bloomDay: -99, lowest: 100,
    dcVapor: 0, dcBlowdown: 0, outfallWarm: 0, mercury: 0, silt: 0.1, trash: 0.1,
  };
}

/** Fills what an older save lacks. Its mercury is what the coal plant would have put there by now. */
export function migrateHydro(hydro: Partial<HydroState>, day: number, emis: Partial<EmissionInputs>): void {
  hydro.nutrients ??= 0;
  hydro.dcVapor ??= 0;
  hydro.dcBlowdown ??= 0;
  hydro.outfallWarm ??= 0;
  hydro.silt ??= 0.1;
  hydro.trash ??= 0.1;
  const settledLevel = mercuryFallout(130, emis.scrub ?? 0) / mercuryDecayRate;
  hydro.mercury ??= clamp(settledLevel * (1 - Math.exp(-mercuryDecayRate * positivePart(day))), 0, 4);
}

/** What a day of burning coal adds to the lake's mercury. */
export function mercuryFallout(megawatts: number, scrub: number): number {
  return 0.0003 * megawatts * (scrub > 0 ? 0.2 : 1);
}

export function hydroView(hydro: HydroState): HydroView {
  const { lakePct, lakeTemp, algae, nutrients, soilMean, riverFlow, flows, use } = hydro;
  const lakeLevelM = roundTo((lakePct - 100) * 0.05, 3);
  return { lakePct, lakeLevelM, lakeTemp, algae, nutrients, soilMean, riverFlow, flows, use };
}
