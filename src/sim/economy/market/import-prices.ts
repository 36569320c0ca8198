// What the region charges for each good today: its base price, moved by the harvest, the price of energy, the
// season, the shops that are open in town, and a little noise.

import type { Firm } from "../../../api/firms";
import { inputKeys, produceKeys, resourceKeys } from "../../../core/items/goods";
import type { InputKey, ProduceKey, ResourceKey } from "../../../core/items/imported-goods";
import { inputGoods, produceGoods, resourceGoods } from "../../../core/items/imported-goods";
import { clamp, clamp01, positivePart } from "../../../core/math";
import { isOpenFirm } from "../../common/accounts";
import { projectUnderWay } from "../../common/government";
import { buildingSites, hasOpenLotOfUse } from "../../common/lot-lookups";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import type { MarketState } from "./market-state";

/** Spring to winter. */
// biome-ignore format: table
const seasonalFactors: Record<ProduceKey, readonly number[]> = {
  wheat: [1.02, 0.95, 1, 1.06],
  carrot: [1.04, 0.96, 0.98, 1.14],
  potato: [1.03, 0.98, 0.96, 1.1],
  pumpkin: [1.12, 1.05, 0.86, 1.08],
  corn: [1.1, 0.94, 0.9, 1.1],
  bean: [1.05, 0.92, 1, 1.12],
  apple: [1.08, 1.12, 0.84, 1],
  milk: [1, 1.02, 1, 1.03],
  beef: [1, 1, 1, 1.02],
  fish: [1, 0.98, 1, 1.06],
};

/** Dollars for a MWh at which energy adds nothing to the price of produce. */
const ordinaryPowerPrice = 52;

export function updateImportPrices(ctx: SimContext): void {
  const { S: state } = ctx;
  const { importPrice, noise, goodsIndex } = state.market;
  const scarcity = 1 / clamp(state.eco.cropYield, 0.25, 1.3);
  const level = Math.sqrt(goodsIndex);

  const energy = 0.88 + 0.12 * clamp(state.power.price / ordinaryPowerPrice, 0.5, 4);
  for (const key of produceKeys) {
    const supply = supplyFactor(state, key, scarcity);
    const seasonal = seasonalFactors[key][ctx.time().season];
    importPrice[key] = produceGoods[key].base * level * supply * energy * seasonal * (1 + noise[key]);
  }
  const resources = resourceFactors(state);
  for (const key of resourceKeys) {
    importPrice[key] = resourceGoods[key].base * level * resources[key] * (1 + 0.6 * noise[key]);
  }
  // After the produce: a calf follows today's beef.
  const inputs = inputFactors(ctx, scarcity, level);
  for (const key of inputKeys) importPrice[key] = inputGoods[key].base * level * inputs[key] * (1 + 0.5 * noise[key]);
}

/** The import price of all produce against ordinary times. */
export function importLevel({ importPrice }: MarketState): number {
  let level = 0;
  let weights = 0;
  for (const key of produceKeys) {
    const { foodWeight, base } = produceGoods[key];
    level += (foodWeight * importPrice[key]) / base;
    weights += foodWeight;
  }
  return level / weights;
}

/** By law, or as a public work. */
export function isReforesting(ctx: SimContext): boolean {
  return ctx.hasLaw("reforestation") || projectUnderWay(ctx.S, "reforestation");
}

function supplyFactor({ hydro, wildlife }: SimState, key: ProduceKey, scarcity: number): number {
  if (key !== "fish") return scarcity ** (key === "milk" || key === "beef" ? 0.75 : 1.4);
  // Nobody wants fish from a sick lake, but an empty one makes it dear.
  const appeal = (1 - 0.45 * clamp01(hydro.algae / 0.8)) * (1 - 0.35 * clamp01(hydro.lakeChem / 2));
  return appeal * (1 + 0.25 * positivePart(1 - wildlife.fish));
}

function resourceFactors(state: SimState): Record<ResourceKey, number> {
  const { firms, housing, heating, power, mine } = state;
  const sites = buildingSites(state).length;
  const building = 0.8 + 0.1 * sites;
  const lumen = utilisation(firms.lumen);
  return {
    logs: building + 0.3 * clamp(housing.index - 1, -0.3, 1) + 0.35 * (heating?.need ?? 0) + millAppetite(state),
    stone: building,
    coal: clamp(power.coalPrice / 60, 0.5, 2.5) * (mine.status === "operating" ? 0.85 : 1),
    copper_ore: 0.85 + 0.3 * lumen + 0.2 * utilisation(firms.factory),
    rare_earth: 0.7 + 0.6 * lumen,
  };
}

function utilisation(firm: Firm | undefined): number {
  return firm?.util || 0.6;
}

function millAppetite({ firms, logging }: SimState): number {
  if (!isOpenFirm(firms.lumbermill)) return -0.2;
  return 0.15 + (logging.forestLeft <= 0 && !logging.leased ? 0.3 : 0);
}

function inputFactors(ctx: SimContext, scarcity: number, level: number): Record<InputKey, number> {
  const { S: state } = ctx;
  const { energyIndex, smogDemand, importPrice } = state.market;
  const { drought } = state.weather;
  const whileOpen = (use: string, factor: number) => (hasOpenLotOfUse(state, use) ? factor : 1);
  const feedStore = whileOpen("feedstore", 0.92);
  const tool = whileOpen("hardware", 0.88);
  const seed = (1 + 0.5 * positivePart(scarcity - 1)) * feedStore * (state.econ.tech.hardySeeds ? 1.12 : 1);
  // biome-ignore format: table
  return {
    seed_wheat: seed, seed_carrot: seed, seed_potato: seed, seed_pumpkin: seed, seed_corn: seed,
    seed_tomato: seed, seed_strawberry: seed, seed_bean: seed, seed_sunflower: seed, seed_flower: seed,
    sapling: (isReforesting(ctx) ? 0.55 : 1) * (1 + 0.15 * clamp01(state.eco.playerTreesWeek / 60)) * feedStore,
    apple_sapling: (1 + 0.2 * positivePart(scarcity - 1)) * feedStore,
    calf: (importPrice.beef / produceGoods.beef.base) ** 0.6,
    feed: ((scarcity ** 1.5 * (1 + 0.3 * drought)) / level) * feedStore,
    fertilizer: (0.6 + 0.4 * energyIndex) * (ctx.hasLaw("carbon_tax") ? 1.1 : 1) * feedStore,
    mask: 1 + 1.8 * smogDemand,
    sprinkler: (1 + 0.3 * drought) * whileOpen("hardware", 0.9),
    filter: 1 + 1.2 * smogDemand,
    truck: (whileOpen("dealership", 0.84) * (1 + 0.08 * (energyIndex - 1))) / Math.sqrt(level),
    skiff: whileOpen("charters", 0.9) * (1 + 0.05 * (energyIndex - 1)),
    gas: gasFactor(state, level),
    fishing_rod: 1,
    fence: whileOpen("feedstore", 0.85),
    axe: tool,
    pickaxe: tool,
  };
}

function gasFactor(state: SimState, level: number): number {
  const oil = ((0.55 + 0.45 * state.market.energyIndex) * (1 + 0.08 * (state.atm.bg.W - 1))) / level;
  // A litre burns to 2.3 kg of CO2, and the tax is for a tonne.
  const tax = (state.gov.carbonTax * 0.0023) / (inputGoods.gas.base * level);
  return oil + tax - (hasOpenLotOfUse(state, "gas") ? 0.03 : 0);
}
