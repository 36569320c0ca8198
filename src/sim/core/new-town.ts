// Founding a town. Its records are made, its people and firms are seeded, the air settles for six hours, and the
// game begins at 06:00 on day 1. Everything here draws from the generators, so the order is behaviour.

import type { TerrainInfo } from "../../api/sim";
import * as standins from "../standins";
import { newAirState, newEmissionInputs, noEmissions, resetDailySums } from "./air/air-state";
import type { SimContext } from "./context";
import { newEcologyState } from "./ecology/ecology-state";
import { newFarmDay, newFarmRecord } from "./farm/farm-state";
import type { SimGeography } from "./geography";
import { newHydroState } from "./lake/lake-state";
import { newPlayer } from "./player";
import { environmentStep, hourlyStep } from "./schedule";
import { newSimState, type SimGenerators, type SimState, tickHours, ticksPerHour } from "./state";
import { type LogTrees, makeTreeCensus } from "./trees/census-state";
import { defaultTimberForest } from "./trees/logging";
import { newWeatherState } from "./weather/systems";
import { makeWildlife } from "./wildlife/wildlife-state";

/**
 * Counted in ticks because the loop in `warmUp` compares it with `state.tick`.
 */
const warmUpTicks = 6 * ticksPerHour;

/** Every record of a town before anybody lives in it. A loaded state is checked against this one too. */
export function newTownState(
  seed: number,
  geography: SimGeography,
  terrain?: TerrainInfo | null,
): { state: SimState; generators: SimGenerators } {
  // The generators come before the records because the weather takes `rngW`.
  const { header, generators } = newSimState(seed);
  // `assertShape` holds a loaded save against this state, so a record added here is demanded of
  // old saves too and needs a migration that supplies it. `farmYesterday` is null here, and a null
  // in the model accepts whatever the save has.
  const state: SimState = {
    ...header,
    player: newPlayer(),
    ...newAirState(geography),
    weather: newWeatherState(generators.rngW),
    hydro: newHydroState(),
    eco: newEcologyState(geography),
    emis: newEmissionInputs(),
    wildlife: makeWildlife(),
    ...standins.townRecords(),
    farm: newFarmRecord(),
    farmToday: newFarmDay(),
    farmYesterday: null,
    macro: { phase: "normal", days: 0, lastShock: -99 },
    moodShock: 0,
    moodBoostDays: 0,
    farmCH4: 0,
    trees: makeTreeCensus(geography, terrain),
  };
  // A new town must go on with these same generators, since the weather has already been given one
  // of them. A load takes only the state and makes its generators from the saved `rng`.
  return { state, generators };
}

export function foundTown(ctx: SimContext, logTrees: LogTrees | null): void {
  seedTown(ctx);
  // Read after `seedTown`, because an init may put a new object on `ctx.S`, as `initContracts` in
  // board.ts does. A reference taken earlier could point to a record that is no longer the town's.
  const { logging, citizens } = ctx.S;
  // Only a missing count falls back to the default: a terrain with 0 log trees starts with 0.
  logging.forest0 = logging.forestLeft = logTrees?.n ?? defaultTimberForest;
  if (logTrees) standins.setTimberForest(ctx.S, logTrees.hillsEnd - logTrees.n);
  for (const citizen of citizens) citizen.agenda = [];

  warmUp(ctx);
  // The air, the weather and the clock keep what the warm-up made of them; only the day's totals
  // start again.
  forgetWarmUp(ctx.S);

  standins.syncCitizenLife(ctx, true);
  for (const citizen of citizens) standins.planCitizenDay(ctx, citizen);
  standins.planVillainDays(ctx);
  standins.seedPriceHistory(ctx);
  // The stats are worked out before they are recorded, and the opening news quotes them as well.
  standins.updateStats(ctx, true);
  standins.recordStatsHistory(ctx, 0);
  // The warm-up stops on a full hour, having run only the power and firm steps of the hours before
  // it. This is the first full hourly step.
  hourlyStep(ctx);
  postOpeningNews(ctx);
}

/**
 * Moving, adding or dropping a call that draws changes the numbers that later calls get from the
 * same generator, so the same seed would then found a different town.
 */
function seedTown(ctx: SimContext): void {
  standins.initMarket(ctx);
  standins.initGovernment(ctx);
  standins.initFirms(ctx);
  standins.populateTown(ctx);
  standins.initLocalMarket(ctx);
  standins.initRegional(ctx);
  standins.initFreight(ctx);
  standins.initRegionalContracts(ctx);
  standins.initTradeEffects(ctx);
  standins.initContracts(ctx);
  standins.seedStartingLots(ctx);
  standins.staffCoreFirms(ctx);
  standins.setupLocalEconomy(ctx);
  standins.staffLocalFirms(ctx);
  standins.initEconomyEvents(ctx);
  standins.initPeople(ctx);
  standins.initLedger(ctx);
  standins.initCampaign(ctx);
  standins.initFarmhands(ctx);
  standins.makeOwnership(ctx);
  standins.makeHunt(ctx);
  standins.makeWild(ctx);
  standins.initCivic(ctx);
  standins.initFair(ctx);
  standins.assignRegulars(ctx);
  standins.initVillains(ctx);
  standins.newQuestState(ctx);
}

/** Only the stacks and the environment run, so that the first morning already has its plume. */
function warmUp(ctx: SimContext): void {
  const { S: state } = ctx;
  while (state.tick < warmUpTicks) {
    // Power is worked out first, as its result is what the firms' step is given. From tick 0 this
    // runs six times, at the start of each hour.
    if (state.tick % ticksPerHour === 0) standins.firmsHourly(ctx, standins.powerHourly(ctx));
    environmentStep(ctx);
    state.tick++;
    // Derived from the tick instead of summed, so rounding errors do not pile up. `assertClock`
    // refuses a save in which the two have drifted apart.
    state.t = state.tick * tickHours;
  }
}

/** The first day's books and extremes start at 06:00. */
function forgetWarmUp({ grids, atm, weather, firms, power }: SimState): void {
  resetDailySums(grids, atm);
  atm.emisToday = noEmissions();
  // Both extremes start from the present temperature. At 9 degrees both are 9; starting from 0
  // would leave a low of 0 on a day that never got that cold.
  weather.todayMax = weather.todayMin = weather.temp;
  weather.todayRain = 0;
  for (const firm of Object.values(firms)) {
    // Each firm gets an object of its own; a shared one would mix their books.
    firm.acc = { rev: {}, exp: {}, out: 0, co2: 0, pm: 0, chem: 0, ch4: 0, water: 0, mwh: 0 };
  }
  power.peakToday = 0;
  power.shortageHoursToday = 0;
}

function postOpeningNews(ctx: SimContext): void {
  const { firms, stats, gov } = ctx.S;
  if (Object.hasOwn(firms, "datacenter")) {
    // The defaults keep the percentage a number when a field is missing. A demand of 30 with a
    // capacity of 40 reads as 75%.
    const { demand = 0, itCap = 1, ceo } = firms.datacenter;
    const body =
      `Cumulus Data's servers are running at ${Math.round((100 * demand) / itCap)}% of capacity. ${ceo}: ` +
      '"Dazediraz could be the cloud capital of the valley. We will need power, water and a council that says yes."';
    standins.postNews(ctx, "business", "Cumulus Data eyes growth as compute orders pour in", body, 1, { force: true });
  }
  const welcome =
    `Population ${stats.population}, unemployment ${Math.round(100 * stats.unemployment)}%. ` +
    `Mayor ${gov.mayor} (growth) faces election on day ${gov.nextElectionDay}. ` +
    "Halvorsen Coal & Power keeps the lights on, and the prevailing east wind carries its smoke over town and the " +
    "farms beyond.";
  standins.postNews(ctx, "city", "Welcome to Dazediraz", welcome, 0, { force: true });
}
