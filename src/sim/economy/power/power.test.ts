/*
 * The tests run the grid's hour, and in one case its midnight, on a test town whose weather, lake
 * and prices are pinned, so that the megawatts can be worked out by hand. Each test starts from
 * the same quiet noon and changes only what it is about. They check how much coal is burned and
 * why, where surplus and shortage go, and how a shortage reaches the price. The hour has to run
 * before the midnight, which reads the counters that the hour leaves behind.
 */
import { expect, test, vi } from "vitest";
import { enact, testTown } from "../../assembly/test-town";
import type { SimState } from "../../kernel/state";
import { powerDaily } from "./power-day";
import { powerHourly } from "./power-hour";

/** A mild noon with a full lake, a full staff, no outage, and exports that do not pay. */
function quietGrid() {
  const town = testTown();
  const { weather, hydro, power } = town.state;
  town.setClock(1, 12);
  // With every chance refused, no outage or strike can begin and upset the expected figures.
  vi.spyOn(town.ctx.rngE, "chance").mockReturnValue(false);
  Object.assign(weather, { temp: 12, cloudCover: 0, smogAlert: false });
  Object.assign(hydro, { lakePct: 95, lakeTemp: 15 });
  Object.assign(power, { exportPrice: 20, outage: 0 });
  return town;
}

// biome-ignore format: table
test.each<[string, (state: SimState) => unknown, number]>([
  ["nothing amiss", () => {}, 120],
  ["an outage", (state) => (state.power.outage = 5), 42],
  ["a second unit", (state) => (state.projects.coal_expansion.status = "built"), 280],
  ["a dry lake", (state) => (state.hydro.lakePct = 40), 0],
  ["nobody at work", (state) => (state.firms.powerplant.employees = 0), 36],
  ["a smog alert under the law", (state) => (state.weather.smogAlert = true), 84],
  ["a closed plant", (state) => (state.firms.powerplant.closed = true), 0],
])("when exports pay, the stacks burn all that they can with %s", (_, change, available) => {
  const { ctx, state } = quietGrid();
  state.growth.extraMW = 80;
  // The law is in force in every case, but it curtails the plant only during a smog alert: 120 *
  // 0.7 = 84.
  enact(state, "clean_air");
  state.power.exportPrice = 100;
  change(state);
  const { coal, imp, short, demand, exp } = powerHourly(ctx);
  expect(coal).toBeCloseTo(available, 9);
  expect(state.emis.pp1MW + state.emis.pp2MW).toBeCloseTo(coal, 9);
  // Sun and wind are left out of this balance, which holds because neither farm runs here.
  expect(coal + imp + short).toBeCloseTo(demand + exp, 9);
});

test("no coal is burned for export at a loss or under the ban", () => {
  const { ctx, state } = quietGrid();
  // At 20 an export cannot pay: coal at 72 a tonne and operations alone cost 36.24 per MWh.
  expect(powerHourly(ctx).exp).toBe(0);
  // Now the price would pay, so the ban alone must hold exports at zero.
  state.power.exportPrice = 100;
  enact(state, "coal_export_ban");
  expect(powerHourly(ctx).exp).toBe(0);
});

test("the sun's surplus is exported, and so is the boilers' minimum load", () => {
  const { ctx, state } = quietGrid();
  state.projects.solar_farm.status = "built";
  // With the two big users closed, the demand falls below what the solar farm gives at a clear
  // noon.
  state.firms.datacenter.closed = state.firms.factory.closed = true;
  state.growth.extraMW = 0;
  const { coal, exp, renew, demand } = powerHourly(ctx);
  expect(renew).toBeGreaterThan(demand);
  // The town needs no coal at all, so the whole minimum load goes out on top of the sun's surplus.
  expect([coal, exp]).toEqual([30, renew - demand + 30]);
});

test("a shortage sheds servers onto diesel and raises the price, though not past a cap", () => {
  const { ctx, state } = quietGrid();
  const { power, firms, emis } = state;
  // At 12 degrees the `pue` is 1.15, so the servers want exactly 40 MW.
  firms.datacenter.itLoadWant = 40 / 1.15;
  // The first run only measures the demand. The addition lifts it to 175 MW: 120 of coal, 35 of
  // imports and 20 that nobody can serve.
  state.growth.extraMW += 120 + 35 + 20 - powerHourly(ctx).demand;
  expect(powerHourly(ctx).short).toBeCloseTo(20, 9);
  // The servers shed 0.65 * 20 = 13 of their 40 MW, which leaves 0.675, and the diesel figure is
  // 0.8 * 13 = 10.4.
  expect([firms.datacenter.powerFactor, emis.diesel]).toEqual([expect.closeTo(0.675, 9), expect.closeTo(10.4, 9)]);

  powerDaily(ctx);
  // The shortage puts the target at 1.1 times the import price or more, and the price goes halfway
  // there from 47.
  expect(power.price).toBeGreaterThanOrEqual((47 + 1.1 * power.importPrice) / 2);
  expect(power).toMatchObject({ lastShortageHours: 1, shortageHoursToday: 0, shortageHoursWeek: [1] });
  enact(state, "price_cap");
  power.price = 200;
  powerDaily(ctx);
  // Halfway down from 200 is still far above the cap, so the price lands on 1.15 * 47.
  expect(power.price).toBeCloseTo(54.05, 9);
});
