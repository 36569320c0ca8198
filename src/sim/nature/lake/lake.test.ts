/*
 * Checks how hydroStep moves the lake's level, flows, soil water and algae. Tests that need a town
 * set its state by hand, run one or more steps and read the result from the state or from the view
 * in sim.hydro. Saves are tested on migrateHydro alone, and the view through sim.step, which
 * decides when a tick is due.
 */
import { expect, test } from "vitest";
import { testTown } from "../../assembly/test-town";
import { cellIndex } from "../../kernel/grid";
import { type HydroState, migrateHydro } from "./lake-state";
import { hydroStep } from "./lake-step";

test("the lake's level follows its flows, of which the data centre returns a quarter", () => {
  const { ctx, state } = testTown();
  state.hydro.lakePct = 110;
  Object.assign(state.emis, { pp1MW: 70, pp2MW: 0, dcWater: 0.15, dcBlowdown: undefined });
  state.gov.laws.push({ id: "water_restrictions", name: "", desc: "", since: 1 });
  hydroStep(ctx, 24);
  const { flows, use, lakePct } = state.hydro;
  const { inflow, ...leaving } = flows;
  // Each flow but the inflow counts as leaving, so one added to the record enters this balance
  // too. The sum starts from 0.07, which the level loses beyond the named flows.
  expect(lakePct).toBeCloseTo(110 + inflow - Object.values(leaving).reduce((sum, flow) => sum + flow, 0.07));
  expect([flows.spill, flows.plant, flows.datacenter, use.datacenter]).toEqual(
    [3, 0.0044 * 70 * 0.8, 0.1125, 18].map((value) => expect.closeTo(value, 6)),
  );
});

test("a town that grows past 250 drains the lake no faster", () => {
  const { ctx, state } = testTown();
  const draws = [125, 250, 500].map((population) => {
    ctx.population = () => population;
    hydroStep(ctx, 0.25);
    return state.hydro.flows.town;
  });
  // Up to 250 the draw is in proportion: 125 people take half of what 250 take, and 500 take no
  // more than 250.
  expect(draws).toEqual([draws[1] / 2, draws[1], draws[1]]);
});

test("rain wets the soil, also where irrigation has filled it to the brim", () => {
  const { sim, ctx, state } = testTown();
  const { soil, rain } = state.grids;
  const field = cellIndex(383, 519);
  const before = soil[0];
  rain.fill(5);
  soil[field] = 1;
  sim.reportFarm({ waterUsed: 100 });
  hydroStep(ctx, 0.25);
  hydroStep(ctx, 0.25);
  expect(soil[0]).toBeGreaterThan(before + 0.02);
  expect(soil[field]).toBeGreaterThan(1);
  // One report serves both steps; it takes a report of 0 to end the use.
  expect(sim.hydro.use.irrigation).toBeCloseTo(2.4);
  sim.reportFarm({ waterUsed: 0 });
  hydroStep(ctx, 0.25);
  expect(sim.hydro.use.irrigation).toBe(0);
});

test("algae need warm water, and a treatment plant starves them", () => {
  const after = (lakeTemp: number, treated: boolean) => {
    const { ctx, state } = testTown();
    Object.assign(state.hydro, { lakeTemp, nutrients: 2, algae: 0.1 });
    if (treated) state.projects.water_treatment.status = "built";
    hydroStep(ctx, 6);
    return state.hydro.algae;
  };
  expect(after(17, false)).toBeLessThan(0.1);
  // Even treated, algae more than double from 0.1 in this step; the plant only slows them.
  expect(after(30, true)).toBeGreaterThan(0.2);
  expect(after(30, false)).toBeGreaterThan(after(30, true));
});

test("an older save gets the mercury of the days gone by", () => {
  const hydro: Partial<HydroState> = {};
  migrateHydro(hydro, 40, { scrub: 0 });
  expect(hydro.mercury).toBeCloseTo(1.125, 3);
});

test("the lake's view is kept within a tick and follows the next", () => {
  const { sim, state } = testTown();
  const view = sim.hydro;
  state.hydro.lakePct = 80;
  // 0.1 is short of a tick, so the view still ignores the new lakePct; 0.15 more makes the 0.25
  // that renews it.
  sim.step(0.1);
  expect(sim.hydro).toBe(view);
  sim.step(0.15);
  expect(sim.hydro.lakeLevelM).toBeCloseTo(-1, 2);
});
