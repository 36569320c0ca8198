// What runs when: every tick, every hour and every midnight. The modules share three generators and read what
// the ones before them wrote, so this order is behaviour: moving one line changes every town.
// A long tick may go on in the next frame from any `yield`, so one stands only where the town can be looked at.

import type { DailyTally } from "../../api/people";
import { markWeatherMoments } from "../common/buzz";
import { postDailyContracts } from "../economy/contracts/morning-board";
import { contractsDaily } from "../economy/contracts/progress";
import { econDaily } from "../economy/events/econ-day";
import { payFarmhands } from "../economy/farmhands/payroll";
import { firmsDaily } from "../economy/firms/firms-day";
import { firmsHourly } from "../economy/firms/firms-hour";
import { syncFreight } from "../economy/freight/advance";
import { growthDaily } from "../economy/growth/growth-day";
import { runLocalEconomyDay } from "../economy/local-firms/local-day";
import { spawnOreAndLogTrucks } from "../economy/local-firms/local-trucks";
import { lotFirmsDaily } from "../economy/lots/lot-accounts";
import { closeMarketDay } from "../economy/market/market-day";
import { mineDaily } from "../economy/mine/mine-day";
import { mineHourly } from "../economy/mine/mine-work";
import { runSimTrucks } from "../economy/mine/truck-runs";
import { runOwnerDay } from "../economy/ownership/owner-day";
import { powerDaily } from "../economy/power/power-day";
import { powerHourly } from "../economy/power/power-hour";
import { regionalDaily } from "../economy/regional/regional-day";
import { advanceRegionalContracts } from "../economy/regional-contracts/contract-trucks";
import { localMarketDaily } from "../economy/staples/day-book";
import { takeTradePosts } from "../economy/trade-effects/supply-news";
import { closeTradeDay } from "../economy/trade-effects/trade-day";
import { trashDaily } from "../economy/waste/trash-day";
import { rollOverFarmDay } from "../farm/farm-report";
import type { SimContext } from "../kernel/context";
import { collectDebt } from "../kernel/player";
import { tickHours, ticksPerHour } from "../kernel/state";
import { airStep } from "../nature/air/air-step";
import { airDaily } from "../nature/air/background";
import { ecologyDaily } from "../nature/ecology/ecology-day";
import { fireStep } from "../nature/ecology/wildfire";
import { fisheryDaily } from "../nature/fishery/fishery-day";
import { tournamentHour } from "../nature/fishery/weigh-in";
import { hydroStep } from "../nature/lake/lake-step";
import { seaTourismDaily } from "../nature/sea/sea-day";
import type { LogTrees } from "../nature/trees/census-state";
import { treesDaily } from "../nature/trees/trees-day";
import { closeWeatherDay, snowStep, weatherCondition, weatherStep } from "../nature/weather/weather-step";
import { wildlifeDaily } from "../nature/wildlife/wildlife-day";
import { citizensTick } from "../people/days/citizens-tick";
import { citizensDaily } from "../people/days/household-day";
import { mealsAndActivity } from "../people/days/meals";
import { sendStrandedHome } from "../people/days/plan-day";
import { takeFloodShock } from "../people/demography/floods";
import { peopleDaily } from "../people/demography/people-day";
import { announceFair, judgeFair } from "../people/fair/judging";
import { closeFamilyDay, tellOfLostFamily } from "../people/family/family-day";
import { closeRomanceDay } from "../people/romance/romance-day";
import { expireSupper } from "../people/supper/supper-plan";
import { civicHourly } from "../politics/civic/clean-air-campaign";
import { inspectPolluters } from "../politics/civic/inspections";
import { closePoliticsDay, politicsHourly } from "../politics/council/council-clock";
import { dailyNews, hourlyNews } from "../politics/news/desk/timetable";
import { closeNewspaperDay } from "../politics/news/ledger-day";
import { postNews } from "../politics/news/post-news";
import { villainsDaily, villainsHourly } from "../politics/villains/schemes";
import { recordStatsHistory, rollOverStats } from "../stats/stats-history";
import { updateStats } from "../stats/update-stats";
import { runQuestsHour } from "../talk/quests";
import { runHuntDay } from "../wild/hunting/hunt-day";
import { runWildDay } from "../wild/lands/wild-day";

/**
 * Nothing runs until the generator is iterated, and the tick is complete only when it has been
 * drained. Every tick moves nature, people and trucks; one that completes an hour adds the hourly
 * step, and at midnight the daily step goes before that.
 */
export function* runTick(ctx: SimContext, logTrees: LogTrees | null): Generator<void, void> {
  const { S: state } = ctx;
  // The whole number leads and the time is worked out from it by multiplication, so rounding
  // errors cannot add up over a long game. A load refuses a save in which the two lie more than
  // about a tick apart.
  state.tick++;
  // Listeners read the fine clock, which must never lag the tick that calls them.
  state.t = state.tick * tickHours;

  yield* environmentStep(ctx);
  yield;
  citizensTick(ctx);
  runSimTrucks(ctx);
  syncFreight(ctx);
  advanceRegionalContracts(ctx);
  if (state.tick % ticksPerHour !== 0) return;

  yield;
  // The hour comes from the clock that was set above, so this already sees 0 in the tick that
  // reaches midnight.
  if (ctx.time().hour === 0) yield* dailyStep(ctx, logTrees);
  hourlyStep(ctx);
  mealsAndActivity(ctx);
  // Sent last, when the whole hour is booked. At midnight it therefore follows the "day" event of
  // the same tick.
  ctx.emit("farmclock", { totalHours: state.t, hourly: true });
}

export function* environmentStep(ctx: SimContext): Generator<void, void> {
  weatherStep(ctx, tickHours);
  yield;
  airStep(ctx, tickHours);
  yield;
  hydroStep(ctx, tickHours);
  fireStep(ctx, tickHours);
  snowStep(ctx, tickHours);
  weatherCondition(ctx);
}

/**
 * It has no pause, so the hour is worked through in one piece. At midnight it comes after the
 * daily step, and updateStats then runs twice in one tick: first with true, then with false.
 */
export function hourlyStep(ctx: SimContext): void {
  const { hour } = ctx.time();
  // What the power step returns is handed on to the firms, so it has to run before them.
  const dispatch = powerHourly(ctx);
  mineHourly(ctx);
  spawnOreAndLogTrucks(ctx);
  firmsHourly(ctx, dispatch);
  inspectPolluters(ctx);
  politicsHourly(ctx);
  civicHourly(ctx);
  villainsHourly(ctx);
  judgeFair(ctx);
  runQuestsHour(ctx);
  markWeatherMoments(ctx);
  if (hour === 6) postDailyContracts(ctx);
  updateStats(ctx, false);
  tournamentHour(ctx);
  hourlyNews(ctx);
  // Counted down at noon, while the boost is read at midnight. With 1 day left, the next midnight
  // still grants it, noon brings the count to 0, and the midnight after that grants nothing.
  if (hour === 12 && ctx.S.moodBoostDays > 0) ctx.S.moodBoostDays--;
}

/** Runs at 00:00, before that hour's step: the clock shows the new day, and the day that ended is the one before. */
function* dailyStep(ctx: SimContext, logTrees: LogTrees | null): Generator<void, void> {
  // At t = 24 this is day 2, so the history below is recorded for day 1, while the "day" event
  // announces day 2.
  const { day } = ctx.time();
  yield* closeNatureDay(ctx);
  const tally = yield* closeHouseholdDay(ctx);
  // The households come first because their tally of wages and tax is what the firms, and the
  // politics after them, are given.
  yield* closeBusinessDay(ctx, tally);

  closePoliticsDay(ctx, tally);
  yield;
  // From here on the industrialists are where their new plans say, which begin with this tick.
  villainsDaily(ctx);
  mineDaily(ctx);
  growthDaily(ctx);
  treesDaily(ctx, logTrees);
  contractsDaily(ctx);
  sendStrandedHome(ctx);
  tellOfLostFamily(ctx);
  collectDebt(ctx);

  rollOverStats(ctx);
  rollOverFarmDay(ctx.S);
  updateStats(ctx, true);
  recordStatsHistory(ctx, day - 1);
  dailyNews(ctx);
  // Listeners hear this when the old day is closed but before the hourly step of 00:00 has run.
  ctx.emit("day", { day });
}

function* closeNatureDay(ctx: SimContext): Generator<void, void> {
  closeWeatherDay(ctx);
  ecologyDaily(ctx);
  yield;
  wildlifeDaily(ctx);
  fisheryDaily(ctx);
  runHuntDay(ctx);
  announceFair(ctx);
  runWildDay(ctx);
  seaTourismDaily(ctx);
  airDaily(ctx);
  powerDaily(ctx);
  yield;
}

/** Returns what the households earned and spent, which the firms and the town hall then book. */
function* closeHouseholdDay(ctx: SimContext): Generator<void, DailyTally> {
  const { S: state } = ctx;
  // Set afresh each midnight and not added to, so yesterday's shock does not linger. With a boost
  // running and a smog alert on, it is 0.03 - 0.02 = 0.01, plus whatever the floods add.
  state.moodShock =
    (state.moodBoostDays > 0 ? 0.03 : 0) + (state.weather.smogAlert ? -0.02 : 0) + takeFloodShock(state);
  closeRomanceDay(ctx);
  closeFamilyDay(ctx);
  expireSupper(ctx);
  regionalDaily(ctx);
  localMarketDaily(ctx);
  yield;
  // The `yield*` passes the pauses of this long step on to the frame loop, and its return value
  // becomes the tally.
  const tally = yield* citizensDaily(ctx);
  // Farmhands are paid outside the households' step, so their pay is added to the same tally
  // before anyone books it. Wages of 5,000 and a farm payroll of 120 reach the firms as 5,120.
  const farmPayroll = payFarmhands(ctx);
  tally.wages += farmPayroll.wages;
  tally.tax += farmPayroll.tax;
  yield;
  return tally;
}

/**
 * The lots, the local firms, the economy and the large firms are all handed the same tally object,
 * so a change that one of them made to it would be seen by those after it.
 */
function* closeBusinessDay(ctx: SimContext, tally: DailyTally): Generator<void, void> {
  lotFirmsDaily(ctx, tally);
  trashDaily(ctx);
  yield;
  runLocalEconomyDay(ctx, tally);
  yield;
  econDaily(ctx, tally);
  peopleDaily(ctx);
  closeNewspaperDay(ctx);
  yield;
  firmsDaily(ctx, tally);
  yield;
  closeTradeDay(ctx);
  // The posts are taken once the trade day is closed. Key and cooldown travel with each of them to
  // the news desk, and a day without posts simply skips the loop.
  for (const { headline, body, severity, key, cooldown } of takeTradePosts(ctx)) {
    postNews(ctx, "market", headline, body, severity, { key, cooldown });
  }
  runOwnerDay(ctx);
  closeMarketDay(ctx);
  yield;
}
