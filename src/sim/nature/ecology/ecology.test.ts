import { expect, test } from "vitest";
import { testTown } from "../../assembly/test-town";
import { cellIndex, sumOf } from "../../kernel/grid";
import { ecologyDaily } from "./ecology-day";
import { plantDonatedTrees } from "./vegetation";
import { fireStep, igniteCell } from "./wildfire";

const woods = cellIndex(384, 372);

/** Closes a day that was the same everywhere. */
function closeDay({ ctx, state }: ReturnType<typeof testTown>, { peak = 20, soil = 0.5, aqi = 20 }): void {
  const { grids } = state;
  state.atm.accN = 24;
  state.hydro.soilMean = soil;
  grids.tMax.fill(peak);
  grids.soil.fill(soil);
  grids.accSoil.fill(soil * 24);
  grids.accAqi.fill(aqi * 24);
  ecologyDaily(ctx);
}

test("a hot, dry day wears the plants down and cuts the yield", () => {
  const town = testTown();
  const { eco, grids, atm } = town.state;
  closeDay(town, { peak: 36, soil: 0.2 });
  expect(eco.dayFactor).toBeCloseTo(0.46, 3);
  expect(eco.regionalYield).toBeCloseTo(0.892, 3);
  expect(grids.vegH[woods]).toBeCloseTo(1 - 0.12 * 0.256, 5);
  expect(eco.forestRatio).toBeCloseTo(0.985, 3);
  expect([grids.aqiDay[woods], grids.tMaxDay[woods], grids.accAqi[woods], atm.accN]).toEqual([20, 36, 0, 0]);
});

test("the logging lease thins the north woods, and replanting greens the ridge", () => {
  const town = testTown();
  const { ctx, state } = town;
  const ridge = cellIndex(322, 504);
  const before = state.grids.veg.slice();
  state.gov.laws.push({ id: "logging_lease", name: "", desc: "", since: 1 });
  state.projects.reforestation.status = "built";
  closeDay(town, {});
  expect(state.grids.veg[woods] - before[woods]).toBeCloseTo(-0.006, 3);
  expect(state.grids.veg[ridge] - before[ridge]).toBeCloseTo(0.006 * (0.9 - before[ridge]), 3);
  const cover = sumOf(state.grids.veg);
  plantDonatedTrees(ctx, 50);
  expect(sumOf(state.grids.veg) - cover).toBeCloseTo(0.4, 3);
});

test("fire starts by itself only in hot, dry weather, and only while nothing burns", () => {
  const town = testTown();
  for (let day = 0; day < 10; day++) closeDay(town, { peak: 35, soil: 0.35 });
  town.state.eco.fireCells = 1;
  for (let day = 0; day < 10; day++) closeDay(town, { peak: 30, soil: 0.25 });
  expect(town.story).not.toHaveBeenCalled();
  town.state.eco.fireCells = 0;
  for (let day = 0; day < 10; day++) closeDay(town, { peak: 30, soil: 0.25 });
  expect(town.story).toHaveBeenCalledWith("wildfire", expect.objectContaining({ cause: "dry conditions" }));
});

test.each([
  { soil: 0.1, rain: 0, spreads: true },
  { soil: 0.5, rain: 0, spreads: false },
  { soil: 0.1, rain: 3, spreads: false },
])("a fire on soil $soil in rain $rain spreads: $spreads, and always ends", ({ soil, rain, spreads }) => {
  const { ctx, state } = testTown();
  const { grids, eco } = state;
  Object.assign(state.weather, { vx: -10, vz: 0 });
  grids.soil.fill(soil);
  grids.rain.fill(rain);
  expect([igniteCell(ctx, woods, "test"), igniteCell(ctx, woods, "test")]).toEqual([true, false]);
  let widest = 0;
  for (let tick = 0; tick < 4 * 48; tick++) {
    fireStep(ctx, 0.25);
    widest = Math.max(widest, eco.fireCells);
  }
  expect([widest > 1, grids.vegH[woods - 1] < 1, eco.fireCells, eco.fireAge]).toEqual([spreads, spreads, 0, 0]);
});
