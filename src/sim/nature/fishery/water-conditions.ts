// What each water is like today, and how many fish it can carry. Both follow from the lake, the sea and the uplands,
// and neither is stored.

import type { GuildStocks, PerBody, WaterConditions } from "../../../api/fishery";
import { habitatScoreAtDepth } from "../../../core/fish/habitat";
import { fishSpecies } from "../../../core/fish/species";
import type { WaterEnv, WaterKind } from "../../../core/fish/waters";
import { clamp, clamp01, positivePart, roundTo } from "../../../core/math";
import type { SimState } from "../../kernel/state";

/** The depth in metres at which the town judges its fish. */
export const surveyDepth = 6;

/** Fresh water carries no marine fish. */
export function fisheryCapacities(state: SimState): PerBody<Partial<GuildStocks>> {
  const { hydro, sea, fishery } = state;
  const { lakeTemp, algae, lakeChem: chem, nutrients } = hydro;
  const { forest, leak } = creekState(state);
  const { alpT, mtT, bT, dam, leach } = upperWaterState(state, lakeTemp);
  const full = clamp01((hydro.lakePct - 30) / 45);
  const flow = clamp(hydro.riverFlow, 0.2, 1);
  const capacities = {
    pond: {
      cold: 0.1,
      general: harm(0.45, nutrients, 0.8) * heat(lakeTemp + 1) * (0.5 + 0.5 * full),
      tolerant: clamp(0.8 + 0.5 * nutrients, 0.3, 1.5),
    },
    lake: {
      cold: chill(lakeTemp) * harm(0.8, algae, 0.7) * harm(0.7, chem, 1.4) * full,
      general: harm(0.5, algae, 0.8) * harm(0.55, chem, 2) * heat(lakeTemp) * (0.4 + 0.6 * full),
      tolerant: clamp(0.75 + 0.6 * algae + 0.35 * nutrients - 0.3 * clamp01(chem / 2.5), 0.3, 1.6),
    },
    river: {
      cold: chill(lakeTemp - 2) * harm(0.5, algae, 0.8) * harm(0.7, chem, 1.6) * (0.5 + 0.5 * flow),
      general: harm(0.35, algae, 0.8) * harm(0.5, chem, 2.2) * heat(lakeTemp - 1),
      tolerant: clamp(0.8 + 0.4 * algae + 0.2 * nutrients, 0.3, 1.5),
    },
    creek: {
      cold:
        chill(lakeTemp - 6 + 5 * (1 - forest)) * (0.35 + 0.65 * forest) * harm(0.85, leak) * harm(0.5, nutrients, 0.8),
      general: (0.7 + 0.3 * forest) * harm(0.6, leak),
      tolerant: clamp(0.7 + 0.4 * (1 - forest) + 0.3 * nutrients, 0.3, 1.4),
    },
    alpine: { cold: chill(alpT), general: 0.45, tolerant: 0.4 },
    mtcreek: {
      cold: chill(mtT) * (0.6 + 0.4 * flow) * harm(0.65, leach),
      general: 0.9 * harm(0.3, leach),
      tolerant: 0.6,
    },
    beaver: {
      cold: chill(bT) * (0.3 + 0.7 * dam) * harm(0.5, leach),
      general: (0.5 + 0.5 * dam) * harm(0.2, leach),
      tolerant: 0.6 + 0.3 * dam,
    },
    sea: {
      cold: 1,
      general: 1,
      tolerant: 1,
      marine: clamp((0.25 + 0.85 * sea.quality) * (1 - 0.5 * (fishery.fleetPressure ?? 0)), 0.2, 1.2),
    },
  };
  if (fishery.invasion) {
    const { body, level } = fishery.invasion;
    capacities[body].general *= 1 - 0.4 * level;
    if (body === "lake" && level > 0.5) capacities.river.general *= 1 - 0.2 * level;
  }
  return capacities;
}

export function waterConditions(state: SimState): WaterConditions {
  const { hydro, sea } = state;
  const { lakeTemp, algae, lakeChem: chem, nutrients, silt, trash } = hydro;
  const { forest, leak } = creekState(state);
  const { alpT, mtT, bT, dam, leach, warm } = upperWaterState(state, lakeTemp);
  const flow = clamp(hydro.riverFlow, 0.3, 2.5);
  const riverT = lakeTemp - 1.5;
  const creekT = 0.55 * lakeTemp + 1 + 5 * (1 - forest);
  const dirt = clamp01(1 - sea.quality);
  const harbourDirt = clamp(1.5 * dirt + 0.1 + 0.2 * sea.fuel, 0, 1.2);
  // biome-ignore format: table
  return {
    pond: water(lakeTemp + 1, 0, clamp(0.8 * algae + 0.7 * nutrients, 0, 1.5), 0.3 * chem, 0.25),
    lake: water(lakeTemp, layers(lakeTemp, 0.6), algae, chem, 0.3 * silt),
    river: water(riverT, layers(riverT, 0.25), 0.6 * algae, 0.75 * chem + 0.1 * trash, silt, flow),
    creek: water(creekT, 0, 0.3 * nutrients, 1.4 * leak + 0.05 * chem, 0.3 * silt + 1.2 * (1 - forest), flow),
    alpine: water(alpT, layers(alpT, 0.7), 0, 0, 0.05),
    mtcreek: water(mtT, 0, 0.05, 1.1 * leach, 0.1, flow),
    beaver: water(bT, layers(bT, 0.2), 0.15, 0.6 * leach, 0.2 + 0.6 * (1 - dam)),
    surf: salt(dirt, water(sea.temp, layers(sea.temp, 0.2), sea.algae, sea.chem + 0.2 * sea.fuel, 0)),
    harbor: salt(harbourDirt, water(sea.temp + 1, layers(sea.temp, 0.3), 1.3 * sea.algae, 1.3 * sea.chem + 0.5 * sea.fuel, 0.1)),
    inshore: salt(0.8 * dirt, water(sea.temp, layers(sea.temp, 0.7), 0.7 * sea.algae, 0.8 * sea.chem + 0.2 * sea.fuel, 0)),
    offshore: salt(0.4 * dirt, water(sea.temp + 1.5, layers(sea.temp, 0.9), 0.3 * sea.algae, 0.4 * sea.chem, 0)),
    trash: roundTo(trash, 3), mercury: roundTo(hydro.mercury, 3), lakeChem: roundTo(chem, 3), algae: roundTo(algae, 3),
    outfallWarm: roundTo(hydro.outfallWarm, 2), tamarackWarm: roundTo(warm, 2), beaverDam: roundTo(dam, 2),
    leach: roundTo(leach, 3),
  };
}

/** A water's health, 0 to 1: how well the fish that may be kept live in it, the common ones counting most. */
export function waterHabitatScore(conditions: WaterConditions, kind: WaterKind): number {
  let score = 0;
  let weights = 0;
  for (const species of fishSpecies) {
    if (species.release || !species.water.includes(kind)) continue;
    score += species.weight * habitatScoreAtDepth(species, conditions[kind], surveyDepth);
    weights += species.weight;
  }
  return weights > 0 ? score / weights : 1;
}

/** The temperatures of the mountain lake, the mountain creek and the beaver pond, and what disturbs them. */
function upperWaterState({ wild, fishery, weather }: SimState, lakeTemp: number) {
  const warm = positivePart(wild.tamarack.warm);
  const alpT = Math.max(1, 0.4 * (fishery.air ?? weather.temp) + 2);
  const mtT = Math.max(0.5, 0.5 * lakeTemp - 1) + warm;
  return { alpT, mtT, bT: mtT + 3, warm, dam: clamp01(wild.beaver.dam), leach: positivePart(wild.leach) };
}

/** Pine Creek needs the shade of the forest, and is the first to get the mineral pit's tailings. */
function creekState({ eco, westridge }: SimState): { forest: number; leak: number } {
  return { forest: clamp01(eco.forestRatio), leak: westridge.leak ? 1 : 0 };
}

/** What is left when something takes up to the share `most`, all of that from the level `worst` on. */
function harm(most: number, level: number, worst = 1): number {
  return 1 - most * clamp01(level / worst);
}

/** Trout thrive up to 17 degrees and are gone at 25. */
function chill(temperature: number): number {
  return clamp01((25 - temperature) / 8);
}

function heat(temperature: number): number {
  return harm(0.55, temperature - 27, 4);
}

/** How much colder the deep water is: only warm water lies in layers. */
function layers(surface: number, perDegree: number): number {
  return clamp((surface - 10) * perDegree, 0, 9);
}

function water(T: number, strat: number, algae: number, chem: number, silt: number, flow = 1): WaterEnv {
  return {
    T: roundTo(T, 3),
    strat: roundTo(strat, 3),
    algae: roundTo(algae, 3),
    chem: roundTo(chem, 3),
    silt: roundTo(silt, 3),
    flow: roundTo(flow, 3),
  };
}

function salt(dirt: number, env: WaterEnv): WaterEnv {
  return { ...env, dirtySea: roundTo(dirt, 3) };
}
