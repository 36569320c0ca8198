/*
 * Checks a day of hunting from outside, through the state, headlines and bills it leaves behind.
 * Each test builds a fresh town with a fixed number of hunters, sets the few fields its case
 * depends on, runs the day and compares the results with figures worked out from the hunting
 * rules. Mutations carry over within a test, so the order of its steps matters: a second run
 * starts from what the first one left. One test skips the daily run and calls the poaching case
 * directly.
 */
import { expect, test } from "vitest";
import { isResident } from "../../common/citizens-state";
import { pendingBill, pendingBills } from "../../common/government";
import { businessDemand, lotCensus } from "../../economy/lots/business-demand";
import { generatorStates } from "../../kernel/state";
import { tableBill } from "../council-business";
import { proposePlot } from "../plots/propose-plots";
import { testWilds } from "../test-wilds";
import { runHuntDay } from "./hunt-day";
import { huntStore } from "./hunt-rules";
import { townPoachingCase } from "./town-poachers";

/** A town in which exactly so many grown residents hunt. */
function townOfHunters(hunters: number, day: number) {
  const town = testWilds(day);
  const adults = town.state.citizens.filter((one) => isResident(one) && one.age >= 18 && one.age < 70 && !one.regular);
  // Every citizen gets an explicit true or false, so isHunter finds the flag settled and never
  // rolls its own. The adults picked also fit the age and `regular` limits of townPoachingCase, so
  // each of them can be a suspect.
  for (const citizen of town.state.citizens) citizen.hunter = adults.slice(0, hunters).includes(citizen);
  return town;
}

test("the store brings hunters out and visitors in, and they take deer until the tags are gone", () => {
  const { ctx, state, closeStore } = townOfHunters(40, 10);
  const { hunt, wildlife, tourism } = state;
  tourism.reputation = 0.5;
  runHuntDay(ctx);
  expect(hunt).toMatchObject({ hunters: 40, visitors: 11, spend: 160, quota: 36, storeDay: 10 });
  // Effort is (40 + 0.15 * 11) * 0.45 / 1.6 = 11.71, and 0.05 of that is 0.586 of a deer, too
  // little to use a tag yet.
  expect(hunt.killAcc).toBeCloseTo(0.586, 3);

  // Three deer are owed but two tags are left, so the loop stops at the tags and the remainder is
  // dropped. The quota year is already set, so the second run does not refill the tags.
  Object.assign(hunt, { killAcc: 3, tagsLeft: 2, poachLog: [] });
  wildlife.deer = 1;
  closeStore();
  runHuntDay(ctx);
  expect(hunt).toMatchObject({ hunters: 24, visitors: 6, spend: 0, storeDay: 0, tagsLeft: 0, killAcc: 0 });
  // Without a store 40 hunters become 24. The 0.015 is the base 0.003 plus 0.012 for the tags
  // having run out.
  expect(hunt.pressure).toBeCloseTo((24 * 0.015 * 0.45) / 1.6);
});

test("what the town's hunters and the visitors spend reaches the store's demand", () => {
  const { ctx, state } = townOfHunters(40, 17);
  const demand = () => businessDemand(ctx, "huntstore", 1, null, huntStore(state)?.id ?? "", lotCensus(state));
  const before = demand();
  runHuntDay(ctx);
  expect(state.hunt.spend).toBe(560);
  // The town's hunters spend 40 * 14 = 560 in this season, and each visitor adds 26 to the demand.
  expect(demand() - before).toBeCloseTo(560 + 26 * state.hunt.visitors);
});

test("the first midnight of a year sets the quota and tells of it, and whoever looks changes nothing", () => {
  const { ctx, sim, state, setClock, headlines } = townOfHunters(0, 2);
  // The view already shows a quota while the state's quotaYear is still 0, so looking has written
  // nothing.
  expect([sim.hunt.quota, sim.hunt.tagsLeft, state.hunt.quotaYear]).toEqual([36, 36, 0]);
  runHuntDay(ctx);
  setClock(29);
  state.wildlife.deer = 0.1;
  // The page looks on while midnight is paused.
  ctx.views.renew();
  expect(sim.hunt.quota).toBe(36);
  runHuntDay(ctx);
  expect(headlines().filter((headline) => headline.includes("deer tags"))).toEqual([
    "This year's deer tags are out",
    "Warden cuts deer tags: the herd is thin",
  ]);
  // A herd of 0.1 gives 3.6, rounded to 4, and the floor lifts that to 6.
  expect(state.hunt.quota).toBe(6);
});

test("hunting draws from none of the town's generators, and tells of the rut once a year", () => {
  const { ctx, state, runUntil, headlines } = townOfHunters(40, 2);
  state.gov.cooldowns.hunting_grounds = state.growth.cooldowns["civic:police"] = 999;
  const before = generatorStates(ctx);
  // The stop condition is never true, so this runs the full 56 days, long enough for two yearly
  // rut stories.
  runUntil(runHuntDay, () => false, 56);
  expect(state.hunt.poachTotal).toBeGreaterThan(0);
  expect(generatorStates(ctx)).toEqual(before);
  expect(headlines().filter((headline) => /rut|hunters stay away/.test(headline))).toHaveLength(2);
});

test("a poacher finds fewer deer in a thin herd", () => {
  const { ctx, state } = townOfHunters(1, 20);
  const taken = [0.8, 0.2].map((deer) => {
    state.wildlife.deer = deer;
    townPoachingCase(ctx, null);
    return deer - state.wildlife.deer;
  });
  // At 0.8 the full 0.006 is taken. At 0.2 only a quarter of the deer are found, which makes
  // 0.0015.
  expect(taken).toEqual([expect.closeTo(0.006, 5), expect.closeTo(0.0015, 5)]);
});

test("a month of poaching brings a police station before the council, after any other permit", () => {
  const { ctx, state, vote } = townOfHunters(0, 20);
  // With no hunters the pressure is 0 and nobody adds to this log, and on day 20 all four entries
  // are still within the 28 days that runHuntDay keeps.
  state.hunt.poachLog = [10, 11, 12, 13];
  proposePlot(ctx, "camp");
  runHuntDay(ctx);
  expect(state.growth.lots.es_n3.status).toBe("empty");
  vote("permit_tm_camp", false);
  runHuntDay(ctx);
  vote("permit_es_n3", true);
  expect(state.growth.lots.es_n3).toMatchObject({ status: "approved", use: "police", builder: "town" });
});

test("the store answers the mill's lease with a bill that is decided first, and pays to win it", () => {
  const { ctx, sim, state, vote } = townOfHunters(0, 20);
  const lease = tableBill(ctx, "forestry_lease", "Timberline", { name: "Lease", desc: "", dir: 1 });
  const voteDay = lease?.voteDay ?? 0;
  state.hunt.storeDay = 16;
  state.econ.timber.forestry0 = 500;
  runHuntDay(ctx);
  const grounds = pendingBill(state, "hunting_grounds");
  // The new bill takes over the lease's vote day and the lease moves back by one day.
  expect([grounds?.voteDay, lease?.voteDay]).toEqual([voteDay, voteDay + 1]);

  const store = state.firms[sim.hunt.store?.id ?? ""];
  store.cash = 10000;
  for (const bill of pendingBills(state)) ctx.huntLobby(bill);
  // The store pays 120 for its own bill and 40 against the lease, so its lobbying for the day
  // comes to 160.
  expect([grounds?.lobby[store.name], lease?.lobby[store.name], store.lobbyToday]).toEqual([120, -40, 160]);
  vote("hunting_grounds", true);
  expect([state.hunt.grounds, lease?.status, lease?.withdrawn]).toEqual([true, "failed", true]);
});
