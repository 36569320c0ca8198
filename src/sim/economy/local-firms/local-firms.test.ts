/*
 * Runs the local economy's daily steps on a test town and checks the sums that come out. Most
 * tests set a few fields of the state, run one step for one or more days, and read the same state
 * back. Expected figures follow from the formulas in the steps, so a changed constant there needs
 * a changed number here. Where chance plays a part, a test uses a twin generator, averages over
 * many days, or picks values that leave chance no say.
 */
import { describe, expect, it, vi } from "vitest";
import type { Citizen } from "../../../api/people";
import { makeRng } from "../../../core/rng";
import { testTown } from "../../assembly/test-town";
import { isResident, newTally } from "../../common/citizens-state";
import { newHeatingState } from "../../common/local-state";
import { residentialLotIds } from "../../common/lot-lists";
import { setLotStatus } from "../../common/lot-status";
import type { SimContext } from "../../kernel/context";
import { sumOf } from "../../kernel/grid";
import { closeWeatherDay } from "../../nature/weather/weather-step";
import { initCitizenEconomy } from "./citizen-economy";
import { aiDaily } from "./computers";
import { runLocalEconomyDay } from "./local-day";
import { spawnOreAndLogTrucks } from "./local-trucks";
import { restoreLoggingVegCaps } from "./logging-cells";
import { lumberDaily } from "./lumber-mill";
import { mineralPitDaily } from "./mineral-pit";

it("gives a citizen's traits once, skipping the draws that age decides", () => {
  const child: Citizen = { ...testTown().state.citizens[0], age: 4, owns: undefined };
  // Both generators have the same seed, so the twin replays by hand the draws that the function
  // should make.
  const [rng, twin] = [makeRng(1), makeRng(1)];
  initCitizenEconomy(child, rng);
  // A repeated call must draw nothing, or the two generator states would differ below.
  initCitizenEconomy(child, rng);
  // No gamer by the first draw; the second is for the relation.
  expect([twin() > 0.25, child.relation]).toEqual([true, 0.3 + (twin() - 0.5) * 0.2]);
  expect([rng.state(), child.owns]).toEqual([twin.state(), { computer: null, aiSub: false }]);
});

it("leaves the diner what the restaurant does not take of eating out", () => {
  const { ctx, state } = testTown();
  // This wage puts affluence at 0, which fixes the restaurant's share at 0.3.
  state.stats.avgWage = 110;
  state.weather.smogAlert = false;
  const tally = { ...newTally(), diner: 1000 };
  runLocalEconomyDay(ctx, tally);
  expect(tally.diner).toBeCloseTo(700);
  // Of the 4.4, the mill has 0.35 and the restaurant 0.05, which leaves 4 for the pit.
  expect(state.growth.extraMW).toBeCloseTo(state.firms.lumen.powerDemandMW + 4.4);
});

it("cuts jobs once for each step that AI takes, and counts its load on the data centre once", () => {
  const { ctx, state } = testTown();
  const { demand } = state.firms.datacenter;
  // Just past the first step at 0.42. Three days add less than 0.015, so the next step at 0.54
  // stays out of reach.
  state.ai.biz = 0.43;
  for (let day = 0; day < 3; day++) aiDaily(ctx, state.citizens.filter(isResident), 1);
  const cuts = Object.values(state.firms).filter(({ aiCut }) => aiCut);
  // One entry is expected, so a second firm with cuts would fail. Its staff and its cuts must add
  // up to the staff it began with.
  expect(cuts.map(({ employees, aiCut = 0 }) => employees + aiCut)).toEqual([cuts[0].targetStaff]);
  // Adding each day's load without removing the last would leave three loads here.
  expect(state.firms.datacenter.demand).toBeCloseTo(demand + state.ai.localMW);
});

describe("the mill", () => {
  function cutOver(days: number, prepare: (ctx: SimContext) => unknown) {
    const { ctx, state, geography } = testTown();
    // Copied before the felling, which lowers the caps in place.
    const caps = geography.vegCap.slice();
    prepare(ctx);
    for (let day = 0; day < days; day++) lumberDaily(ctx, newHeatingState(), 1);
    return { state, geography, caps, perDay: state.logging.treesCutTotal / days };
  }

  // Six trees are the region's demand, a house adds 2.2, and one worker can fell 2.2.
  it.each<[string, number, (ctx: SimContext) => unknown]>([
    ["in quiet times", 6, () => {}],
    ["with a house going up", 8.2, (ctx) => setLotStatus(ctx, residentialLotIds[0], "building", { use: "home" })],
    ["with one worker", 2.2, (ctx) => Object.assign(ctx.S.firms.lumbermill, { employees: 1 })],
    ["when closed", 0, (ctx) => Object.assign(ctx.S.firms.lumbermill, { closed: true })],
  ])("%s fells %f trees a day", (_, trees, prepare) => {
    // Each day is rounded to whole trees by a draw; over 60 days the differences nearly cancel
    // out.
    expect(Math.abs(cutOver(60, prepare).perDay - trees)).toBeLessThan(0.15);
  });

  it("clears the nearest ground for good, and says once that the forest is gone", () => {
    // At about six trees a day, 60 last some ten days, so the run goes well past the end and would
    // show a second notice.
    const { state, geography, caps } = cutOver(20, (ctx) => Object.assign(ctx.S.logging, { forestLeft: 60 }));
    expect(state.news.filter(({ headline }) => headline === "The north-west forest is gone")).toHaveLength(1);
    expect(state.logging.treesCutTotal).toBe(60);
    expect(sumOf(geography.vegCap)).toBeLessThan(sumOf(caps) - 0.5);
    // Replaying the recorded cuts on the untouched caps must give the same ground as the felling
    // did.
    restoreLoggingVegCaps(state, { ...geography, vegCap: caps });
    expect(sumOf(caps)).toBeCloseTo(sumOf(geography.vegCap));
  });
});

describe("the pit", () => {
  // One tonne short of the limit, exactly on it, and far beyond the last. The jump to stage 4 must
  // be announced once, not stage by stage.
  it.each([
    [6999, 1],
    [7000, 2],
    [99000, 4],
  ])("is after %i tonnes at stage %i", (cumTonnes, stage) => {
    const { sim, ctx, state } = testTown();
    const heard = sim.on("westridge", vi.fn());
    state.westridge.cumTonnes = cumTonnes;
    mineralPitDaily(ctx, 0);
    expect(sim.westridge.stage).toBe(stage);
    expect(heard).toHaveBeenCalledTimes(stage > 1 ? 1 : 0);
  });

  it("spills a full pond into the lake after a day of heavy rain, and is fined once", () => {
    const { ctx, state } = testTown();
    const { lakeChem } = state.hydro;
    state.westridge.tailings = 1;
    state.weather.todayRain = 20;
    closeWeatherDay(ctx);
    // The repeats would also show a second fine or spill: the fine stays at 60000 and the lake
    // gains 1.4 once.
    for (let tries = 0; tries < 30; tries++) mineralPitDaily(ctx, 1);
    expect([state.westridge.leak, state.firms.westridge.finesToday]).toEqual([true, 60000]);
    expect(state.hydro.lakeChem).toBeCloseTo(lakeChem + 1.4);
  });

  it("sends a truck for every 30 tonnes in working hours, as the mill does for its logs", () => {
    const { ctx, state, setClock } = testTown();
    // 160 tonnes make 5.33 loads, so five trucks leave and a third of a load is carried over. At
    // 22 trees the hourly chance for logs is 1, which gives one truck in each of 11 hours.
    Object.assign(state.westridge, { outputTPD: 160, truckAcc: 0 });
    state.logging.perDay = 22;
    for (let hour = 0; hour < 24; hour++) {
      setClock(2, hour);
      spawnOreAndLogTrucks(ctx);
    }
    expect(["ore", "logs"].map((kind) => state.trucks.filter((truck) => truck.kind === kind).length)).toEqual([5, 11]);
  });
});
