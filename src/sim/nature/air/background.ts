// The world beyond the valley: its gases, its warming, its forests and oceans. The valley stands for the world,
// so what the town builds and votes for bends the trend of the world's emissions.

import type { BackgroundAir } from "../../../api/weather";
import { clamp, finiteOr, lerp, positivePart } from "../../../core/math";
import { hoursPerDay } from "../../../core/time";
import type { TownProjectKey } from "../../../core/valley/buildings";
import type { LawId } from "../../common/bill-table";
import type { SimContext } from "../../kernel/context";
import { ouStep } from "../../kernel/helpers";
import { cleanAir, emissionCoefficients, noEmissions } from "./air-state";

const o2ExchangeRate = 0.006;
const o2RestoreRate = 0.012;
const emissionTrendScale = 0.3;
const methaneLifetimeDays = 60;
/** Degrees. Beyond them the summers alone would empty a town that lives for decades. */
const mostWarming = 1.6;
const co2SinkBySeason = [1.1, 1.35, 0.9, 0.65];

/** What each public work and each law adds to the daily growth of the world's emissions. */
const trendByProject = new Map<TownProjectKey, number>([
  ["coal_expansion", 0.0022],
  ["datacenter_expansion", 0.0008],
  ["factory_expansion", 0.0004],
  ["solar_farm", -0.0015],
  ["wind_farm", -0.0015],
]);
const trendByLaw = new Map<LawId, number>([
  ["carbon_tax", -0.0065],
  ["clean_air", -0.0012],
  ["logging_lease", 0.0006],
]);

export function updateBackgroundAir(ctx: SimContext, dt: number): void {
  const { atm, weather, gov } = ctx.S;
  const { bg } = atm;
  const days = dt / hoursPerDay;
  exchangeGases(ctx, days);
  // A gas that is no number is reset before it can spoil the warming, and with that every temperature.
  bg.co2 = finiteOr(bg.co2, cleanAir.co2);
  bg.ch4 = finiteOr(bg.ch4, cleanAir.ch4);
  bg.o2 = finiteOr(bg.o2, cleanAir.o2);
  warmWorld(bg, gov.worldReforest === true, days);

  bg.smoke = positivePart(bg.smoke - bg.smoke * 0.25 * days);
  bg.dust = lerp(bg.dust, 14 * weather.drought, Math.min(1, days * 0.5));
  const haze = (bg.smoke + bg.dust) * (weather.rainRate > 0.5 ? 0.5 : 1);
  bg.aqi = clamp(cleanAir.aqi + haze + 4 * positivePart(bg.dT - 1), 5, 250);

  bg.o2 = clamp(bg.o2, 10, 21.5);
  bg.co2 = clamp(bg.co2, 250, 20000);
  bg.ch4 = clamp(bg.ch4, 0.5, 50);
  bg.dT = clamp(bg.dT, -5, 15);
}

/** At midnight: moves the world's emissions on, and closes the valley's totals of the day. */
export function airDaily(ctx: SimContext): void {
  const { atm, gov } = ctx.S;
  let trend = 0.0045;
  for (const [project, effect] of trendByProject) if (ctx.projectBuilt(project)) trend += effect;
  for (const [law, effect] of trendByLaw) if (ctx.hasLaw(law)) trend += effect;
  trend += gov.mayorParty === "green" ? -0.0015 : 0.0005;

  atm.wNoise = ouStep(atm.wNoise, 0, 0.1, 0.0012, 1, ctx.rngW);
  atm.bg.W = clamp(atm.bg.W * (1 + trend * emissionTrendScale + atm.wNoise * 0.5), 0.3, 6);
  atm.bg.Wag = clamp(atm.bg.Wag * (ctx.hasLaw("methane_levy") ? 0.999 : 1.001), 0.5, 3);
  atm.emisYesterday = atm.emisToday;
  atm.emisToday = noEmissions();
}

function exchangeGases(ctx: SimContext, days: number): void {
  const { atm, eco, farm, hydro } = ctx.S;
  const { bg } = atm;
  const local = atm.localCO2tph / emissionCoefficients.REF_CO2_TPH;
  const fire = eco.fireCells * 0.02 + bg.smoke * 0.2;

  const forests = (0.4 * eco.forestRatio + 0.6 * bg.worldForest) * (1 - 0.12 * positivePart(bg.dT - 0.8));
  const excess = (bg.co2 - 280) / 140;
  const sink = 1.2 * forests * (0.6 + 0.4 * bg.ocean) * excess * co2SinkBySeason[ctx.time().season];
  bg.co2 += (bg.W + 0.45 * local + fire - sink) * days;

  const thaw = positivePart(bg.dT - 1);
  bg.permafrost += 0.0045 * thaw ** 1.5 * days;
  const manMade = (cleanAir.ch4 / methaneLifetimeDays) * (0.72 * bg.Wag + 0.28 * bg.W) + 0.00012 * farm.cows;
  const natural = 0.004 * thaw + 0.02 * bg.permafrost + 0.004 * hydro.algae;
  bg.ch4 += (manMade + natural - bg.ch4 / methaneLifetimeDays) * days;

  const oxygenBalance = eco.forestRatio * eco.vegHealthMean - (local + 0.5 * fire);
  bg.o2 += (o2ExchangeRate * oxygenBalance + o2RestoreRate * (cleanAir.o2 - bg.o2)) * days;
}

function warmWorld(bg: BackgroundAir, reforesting: boolean, days: number): void {
  const methaneForcing = 1.1 * (Math.sqrt(Math.max(0.1, bg.ch4)) - Math.sqrt(cleanAir.ch4));
  const forcing = 5 * Math.log2(bg.co2 / cleanAir.co2) + methaneForcing;
  const equilibrium = forcing > 0 ? mostWarming * Math.tanh(forcing / mostWarming) : forcing;
  bg.dT = lerp(bg.dT, equilibrium, Math.min(1, days / 9));

  bg.ocean = clamp(1 - 0.09 * positivePart(bg.dT - 0.5) - (0.06 * positivePart(bg.co2 - 450)) / 100, 0.3, 1);
  const felling = 0.0004 * bg.W * (reforesting ? 0.4 : 1);
  const dieback = 0.0012 * positivePart(bg.dT - 1.2);
  const regrowth = 0.00025 * (1 - bg.worldForest);
  bg.worldForest = clamp(bg.worldForest + (regrowth - felling - dieback) * days, 0.2, 1.05);
}
