// Founding a town. Its records are made, its people and firms are seeded, the air settles for six hours, and the
// game begins at 06:00 on day 1. Everything here draws from the generators, so the order is behaviour.

import type { TerrainInfo } from "../../api/sim";
import { finish } from "../../core/steps";
import { setOpenAreas } from "../../core/valley/roads";
import { newFirmAccounts } from "../common/accounts";
import { initGovernment } from "../common/government";
import { defaultTimberForest } from "../common/local-state";
import { initContracts } from "../economy/contracts/board";
import { initEcon } from "../economy/events/econ-save";
import { setTimberForest } from "../economy/events/timber";
import { initFarmhands } from "../economy/farmhands/farmhands-save";
import { firmsHourly } from "../economy/firms/firms-hour";
import { initFirms, initialStaffing } from "../economy/firms/founding";
import { initFreight } from "../economy/freight/advance";
import { initGrowth } from "../economy/growth/growth-save";
import { setupLocalEconomy, staffLocalFirms } from "../economy/local-firms/local-setup";
import { seedStartingLots } from "../economy/lots/lot-firms";
import { initMarket, seedMarketHistory } from "../economy/market/market-day";
import { initMine } from "../economy/mine/mine-save";
import { makeOwnership } from "../economy/ownership/owner-day";
import { initPower } from "../economy/power/power-day";
import { powerHourly } from "../economy/power/power-hour";
import { initRegional } from "../economy/regional/regional-day";
import { initRegionalContracts } from "../economy/regional-contracts/contract-trucks";
import { initLocalMarket } from "../economy/staples/day-book";
import { initTradeEffects } from "../economy/trade-effects/trade-day";
import { initTrash } from "../economy/waste/trash-save";
import { newFarmDay, newFarmRecord } from "../farm/farm-state";
import type { SimContext } from "../kernel/context";
import type { SimGeography } from "../kernel/geography";
import { newPlayer } from "../kernel/player";
import type { ValleyState } from "../kernel/state";
import { newSimState, type SimGenerators, type SimState, tickHours, ticksPerHour } from "../kernel/state";
import { noEmissions, resetDailySums } from "../nature/air/air-state";
import { initFishery } from "../nature/fishery/fishery-save";
import { newNature } from "../nature/nature-records";
import { initSeaTourism } from "../nature/sea/sea-save";
import type { LogTrees } from "../nature/trees/census-state";
import { syncCitizenLife } from "../people/citizens/life-record";
import { populateTown } from "../people/citizens/populate";
import { planCitizenDays } from "../people/days/plan-day";
import { initPeople } from "../people/demography/people-save";
import { initFair } from "../people/fair/fair-save";
import { initRegulars } from "../people/regulars/regulars-save";
import { initCivic } from "../politics/civic/civic-record";
import { initCampaign } from "../politics/elections/campaign-record";
import { postOpeningNews } from "../politics/news/desk/opening-news";
import { initLedger, initNews } from "../politics/news/news-save";
import { planVillainDays } from "../politics/villains/day-plan";
import { initVillains } from "../politics/villains/villain-record";
import { recordStatsHistory } from "../stats/stats-history";
import { initStats, updateStats } from "../stats/update-stats";
import { initQuests } from "../talk/quests";
import { makeHunt, makeWild } from "../wild/wild-save";
import { environmentStep, hourlyStep } from "./schedule";

/**
 * Counted from tick 0, so the end of the warm-up is also the moment at which the game opens.
 */
const warmUpTicks = 6 * ticksPerHour;

/** The valley before anybody lives in it. The town's own records come with `foundTown`, which needs a context. */
export function newTownState(
  seed: number,
  geography: SimGeography,
  terrain?: TerrainInfo | null,
): { state: SimState; generators: SimGenerators } {
  // The seed is used up here: the generators made from it serve `newNature` just below and later
  // the context, so all of them carry on one sequence of draws.
  const { header, generators } = newSimState(seed);
  const state: ValleyState = {
    ...header,
    player: newPlayer(),
    ...newNature(geography, terrain, generators.rngW),
    farm: newFarmRecord(),
    farmToday: newFarmDay(),
    farmYesterday: null,
    farmCH4: 0,
    moodShock: 0,
    moodBoostDays: 0,
  };
  // The cast runs ahead of the facts. Until `seedTown` has run, records such as `firms` and
  // `citizens` are missing, so nothing may read them from this state.
  return { state: state as SimState, generators };
}

/**
 * The warm-up needs the power and firms that `settleValley` makes, and its totals must be cleared
 * before the first day is planned and its statistics are taken.
 */
export function foundTown(ctx: SimContext, logTrees: LogTrees | null): void {
  settleValley(ctx, logTrees);
  warmUp(ctx);
  forgetWarmUp(ctx.S);
  beginDay(ctx);
  // The warm-up ran the hourly work for hours 0 to 5. This is the one for hour 6, at which the
  // game opens.
  hourlyStep(ctx);
  postOpeningNews(ctx);
}

/** Brings a town into a saved valley that had none, at its present clock. Nature, farm and player stay as they are. */
export function refoundTown(ctx: SimContext, logTrees: LogTrees | null): void {
  // The placeholders go first, so that seeding starts from missing records, as in a new town.
  // Deleting a key that is not there does no harm.
  for (const key of placeholderKeys) Reflect.deleteProperty(ctx.S, key);
  settleValley(ctx, logTrees);
  // There is no warm-up here, since that would depend on and move the saved clock, and so there
  // are no warm-up totals to clear either.
  beginDay(ctx);
}

/** What such a save holds in the town's place. */
// biome-ignore format: list
const placeholderKeys = [
  "power", "growth", "mine", "trucks", "truckSeq", "gov", "projects", "firms", "townhall", "farmJob", "citizens",
  "news", "newsState", "stats", "statsAcc", "logging", "westridge", "macro",
];

function settleValley(ctx: SimContext, logTrees: LogTrees | null): void {
  // The road network is shared by the whole page, and may still be another town's.
  setOpenAreas([]);
  // Must come before `logging` is read: when a town is founded again, that record has just been
  // deleted and has to be made anew.
  seedTown(ctx);
  const { logging } = ctx.S;
  // Both counts start equal, as nothing has been felled yet. The default applies only when there
  // are no log trees at all; a count of 0 stays 0.
  logging.forest0 = logging.forestLeft = logTrees?.n ?? defaultTimberForest;
  if (logTrees) setTimberForest(ctx.S, logTrees.hillsEnd - logTrees.n);
}

function beginDay(ctx: SimContext): void {
  syncCitizenLife(ctx.S, true);
  // The planning is written in steps that could be spread out. `finish` runs them all at once,
  // because what follows needs the finished plans.
  finish(planCitizenDays(ctx));
  planVillainDays(ctx);
  seedMarketHistory(ctx);
  updateStats(ctx, true);
  // Filed under the day before: a town founded on day 1 gets an entry for day 0, so the history
  // has a starting point. The statistics are updated first, so that the entry holds current
  // numbers.
  recordStatsHistory(ctx, ctx.time().day - 1);
}

function seedTown(ctx: SimContext): void {
  initStats(ctx);
  initNews(ctx);
  initPower(ctx);
  initMarket(ctx);
  initGrowth(ctx);
  initMine(ctx);
  initFishery(ctx);
  initSeaTourism(ctx);
  initTrash(ctx);
  initGovernment(ctx);
  initFirms(ctx);
  populateTown(ctx);
  initLocalMarket(ctx);
  initRegional(ctx);
  initFreight(ctx);
  initRegionalContracts(ctx);
  initTradeEffects(ctx);
  initContracts(ctx);
  seedStartingLots(ctx);
  // Comes after the firms, the people and the starting lots, because staffing needs both the
  // employers and somebody to hire.
  initialStaffing(ctx);
  setupLocalEconomy(ctx);
  staffLocalFirms(ctx);
  initEcon(ctx);
  initPeople(ctx);
  initLedger(ctx);
  initCampaign(ctx);
  initFarmhands(ctx);
  makeOwnership(ctx);
  makeHunt(ctx);
  makeWild(ctx);
  initCivic(ctx);
  initFair(ctx);
  initRegulars(ctx);
  initVillains(ctx);
  initQuests(ctx);
}

/** Only the stacks and the environment run, so that the first morning already has its plume. */
function warmUp(ctx: SimContext): void {
  const { S: state } = ctx;
  // Runs the ticks from 0 up to, but not including, `warmUpTicks`, and leaves the clock standing
  // on that tick.
  while (state.tick < warmUpTicks) {
    // `powerHourly` is the argument, so it runs first and the firms work with its result for the
    // same hour.
    if (state.tick % ticksPerHour === 0) firmsHourly(ctx, powerHourly(ctx));
    finish(environmentStep(ctx));
    state.tick++;
    // Computed from the tick count instead of being added up, so rounding errors cannot build up.
    state.t = state.tick * tickHours;
  }
}

/** The first day's books and extremes start at 06:00. */
function forgetWarmUp({ grids, atm, weather, firms, power }: SimState): void {
  // Clears only the sums gathered for the day. The air that the warm-up has built up stays, since
  // that is what it was run for.
  resetDailySums(grids, atm);
  atm.emisToday = noEmissions();
  // Both extremes start from the present temperature. Starting from 0 would leave a false minimum
  // on a day that stays above it.
  weather.todayMax = weather.todayMin = weather.temp;
  weather.todayRain = 0;
  // Called once for each firm, so that no two firms share one set of books.
  for (const firm of Object.values(firms)) firm.acc = newFirmAccounts();
  power.peakToday = 0;
  power.shortageHoursToday = 0;
}
