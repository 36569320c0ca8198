/*
 * Pins the air model to hand-worked numbers, one pass at a time, and then checks what the game
 * reads from it. Each case builds its own town, sets up grids, weather or clock, runs a pass such
 * as `transportAir` or `reactAir`, and looks at the grids left behind. Weather and clock must be
 * set before `readAirTick`, which copies them into one shared record that the next call
 * overwrites. Most steps are a quarter of a game hour, so hourly rates show up divided by four.
 */
import { describe, expect, test } from "vitest";
import { makeRng } from "../../../core/rng";
import { testTown } from "../../assembly/test-town";
import { cellIndex, gridOf, sumOf } from "../../kernel/grid";
import { airStep } from "./air-step";
import { readAirTick } from "./air-tick";
import { airDaily, updateBackgroundAir } from "./background";
import { reactAir } from "./chemistry";
import { formCloudAndRain } from "./clouds";
import { emitSources } from "./sources";
import { transportAir } from "./transport";

describe("sources", () => {
  // One unit gives 120 MW * 12 * 0.25 h = 360 of smoke and 120 * 17 * 0.25 = 510 of CO2. A scrub
  // of 0.6 leaves 144 of the smoke and all of the CO2. The second unit's 60 MW count only once the
  // expansion is built: 180 * 12 * 0.25 = 540.
  test.each([
    { scrub: 0, built: false, pm: 360, co2: 510, tonnes: 28.5 },
    { scrub: 0.6, built: false, pm: 144, co2: 510, tonnes: 28.5 },
    { scrub: 0, built: true, pm: 540, co2: 765, tonnes: 42.75 },
  ])("a tick of coal with scrub $scrub, second unit built: $built", ({ scrub, built, pm, co2, tonnes }) => {
    const { ctx, state } = testTown();
    const { grids, atm } = state;
    Object.assign(state.emis, { pp1MW: 120, pp2MW: 60, facUtil: 0, scrub });
    if (built) state.projects.coal_expansion.status = "built";
    // Too warm for the town's stoves.
    state.weather.temp = 20;
    // A new town already has smoke over its streets and industry, which would be added to the sum.
    grids.pm.fill(0);
    grids.co2a.fill(0);
    emitSources(ctx, 0.25);
    expect(sumOf(grids.pm)).toBeCloseTo(pm, 2);
    expect(sumOf(grids.co2a)).toBeCloseTo(co2, 2);
    expect(atm.emisToday.co2t).toBeCloseTo(tonnes);
    expect(atm.tickPM).toBeCloseTo(pm);
  });

  // The second tick finds only 0.05 of the 0.3 hours left: 10 * 0.25 + 10 * 0.05 = 3. The spent
  // source then leaves the list.
  test("a timed source gives off only the hours that it has", () => {
    const { sim, ctx, state } = testTown();
    sim.addEmission(100, 100, { ch4: 10 }, 0.3);
    emitSources(ctx, 0.25);
    emitSources(ctx, 0.25);
    expect(sumOf(state.grids.ch4a)).toBeCloseTo(3);
    expect(state.atm.adhoc).toEqual([]);
  });

  test("timed sources are checked and limited in number", () => {
    const { sim, state } = testTown();
    for (let x = 0; x < 200; x++) sim.addEmission(x, 0, {});
    sim.addEmission(Number.NaN, 5000, { aqi: Infinity }, 0);
    // The 201st source pushes out the oldest, so the list now begins at x = 1. A source without
    // `hours` gets 1.
    expect(state.atm.adhoc).toHaveLength(200);
    expect(state.atm.adhoc[0]).toMatchObject({ x: 1, hours: 1 });
    // An x that is no number becomes the middle, z is held inside the valley, an infinite amount
    // counts as 0, and the hours have a floor of 0.05.
    expect(state.atm.adhoc[199]).toMatchObject({ x: 496, z: 1023, aqi: 0, hours: 0.05 });
  });
});

test.each([
  [0, 0],
  [-13, -0.5],
  [-3, -9],
  [11, 6],
  [6.4, -6.4],
])("transport by patches in a wind of (%f, %f) equals transport cell by cell", (vx, vz) => {
  const { ctx, state, geography } = testTown();
  const rng = makeRng(3);
  const before = gridOf(() => rng());
  // Full stability removes the 0.3 * (1 - stability) term, so mixing depends on wind speed alone.
  Object.assign(state.weather, { vx, vz, stability: 1 });
  state.grids.hum.set(before);
  transportAir(ctx, readAirTick(ctx, 0.25));

  const speed = Math.hypot(vx, vz);
  // Air from outside the 64 x 64 cells has the humidity of the weather system.
  const source = (x: number, z: number) =>
    x < 0 || z < 0 || x > 63 || z > 63 ? state.weather.sys.hum : before[z * 64 + x];
  const carried = gridOf((cell) => {
    // Only wind toward the west or north wall is slowed, and only where `edgeW` or `edgeN` is
    // above 0.
    const blocked = 0.55 * geography.edgeW[cell] * Math.max(0, -vx) + 0.5 * geography.edgeN[cell] * Math.max(0, -vz);
    // Metres an hour for each m/s, over 16 m cells, for a quarter hour: an unblocked 11 m/s looks
    // back 11 * 0.15625 = 1.72 cells.
    const reach = (1 - blocked / (speed + 1e-6)) * (10 / 16) * 0.25;
    const [x, z] = [(cell % 64) - vx * reach, (cell >> 6) - vz * reach];
    const [column, row] = [Math.floor(x), Math.floor(z)];
    const along = (at: number) => source(column, at) * (column + 1 - x) + source(column + 1, at) * (x - column);
    return along(row) * (row + 1 - z) + along(row + 1) * (z - row);
  });
  // The cap matters in the strong winds: at 13 m/s the formula gives 0.24, which is held to 0.21.
  const mixing = Math.min(0.21, (0.05 + 0.07 * speed) * 0.25);
  // Mixing works on the carried air, not on `before`, so the two steps can't be swapped.
  const errors = gridOf((cell) => {
    const near = (dx: number, dz: number) => carried[cellIndex(((cell % 64) + dx) * 16, ((cell >> 6) + dz) * 16)];
    const mixed = carried[cell] + mixing * (near(-1, 0) + near(1, 0) + near(0, -1) + near(0, 1) - 4 * carried[cell]);
    return Math.abs(state.grids.hum[cell] - mixed);
  });
  expect(Math.max(...errors)).toBeLessThan(1e-5);
});

describe("inside the cells", () => {
  test("rain washes smoke out, and what falls on the lake poisons it", () => {
    const after = (rain: number) => {
      const { ctx, state } = testTown(null);
      state.grids.pm.fill(100);
      state.grids.rain.fill(rain);
      reactAir(ctx, readAirTick(ctx, 0.25));
      return { pm: state.grids.pm[cellIndex(566, 628)], lakeChem: state.hydro.lakeChem };
    };
    const [dry, wet] = [after(0), after(4)];
    // Rain of 4 mm has a washout rate of 0.596 an hour, a loss of 0.149 in this tick, and 1 /
    // 1.160 = 0.862. Venting is the same in both runs and cancels out.
    expect(wet.pm / dry.pm).toBeCloseTo(0.862, 2);
    expect(wet.lakeChem).toBeGreaterThan(dry.lakeChem);
  });

  test("woods take up CO2 by day and give it off by night; only a hot day makes ozone", () => {
    const { ctx, state, setClock } = testTown();
    const woods = cellIndex(384, 372);
    const at = (hour: number) => {
      setClock(10, hour);
      // Starting from 0 makes the sign show which wins in this tick, uptake or breathing, whatever
      // the hour before left.
      state.grids.co2a.fill(0);
      state.grids.temp.fill(30);
      reactAir(ctx, readAirTick(ctx, 0.25));
      return [Math.sign(state.grids.co2a[woods]), Math.sign(state.grids.oz[woods])];
    };
    // `warm` pulls each cell toward the weather's temperature before ozone is worked out, and
    // ozone needs more than 24 degrees.
    state.weather.temp = 30;
    expect([at(13), at(1)]).toEqual([
      [-1, 1],
      [1, 0],
    ]);
  });

  test("a dry system rains only on a hot, humid summer afternoon", () => {
    const { ctx, state, setClock } = testTown();
    state.grids.hum.fill(0.8);
    state.weather.temp = 28;
    const rains = (day: number, hour: number) => {
      setClock(day, hour);
      formCloudAndRain(ctx, readAirTick(ctx, 0.25));
      return state.weather.rainRate > 0;
    };
    // At 28 degrees the heat condition holds in all three cases: the second fails on the hour,
    // which must be below 20, and the third on the season.
    expect([rains(10, 15), rains(10, 21), rains(3, 15)]).toEqual([true, false, false]);
  });

  test("no emission breaks the caps", () => {
    const { sim, ctx, state } = testTown();
    sim.addEmission(200, 200, { aqi: 1e9, co2: 1e9, o2: -1e9 });
    airStep(ctx, 0.25);
    const { pm, co2a, o2a } = state.grids;
    expect([Math.max(...pm), Math.max(...co2a), Math.min(...o2a)]).toEqual([900, 20000, -7]);
    expect(sim.sampleAir(200, 200).aqi).toBe(500);
    // The sample stops at 500, but `aqiAt` does not: it still sees the capped 900 of smoke with
    // the background on top.
    expect(ctx.aqiAt([200, 200])).toBeGreaterThan(900);
  });
});

describe("the world beyond", () => {
  test("more CO2 warms it, and a gas that is no number spoils nothing", () => {
    const { ctx, state } = testTown();
    Object.assign(state.atm.bg, { co2: 840, ch4: Number.NaN, dT: 0 });
    // Over one day, doubled CO2 forces about 5 degrees, which the tanh limits to 1.59, and a ninth
    // of that is 0.177. Methane is reset after the gas exchange and before the warming, so it
    // reads exactly 1.9 and adds no forcing.
    updateBackgroundAir(ctx, 24);
    expect(state.atm.bg.ch4).toBe(1.9);
    expect(state.atm.bg.dT).toBeCloseTo(0.177, 2);
  });

  test("a carbon tax bends its emissions down", () => {
    const [plain, taxed] = [testTown(), testTown()];
    taxed.state.gov.laws.push({ id: "carbon_tax", name: "", desc: "", since: 1 });
    airDaily(plain.ctx);
    airDaily(taxed.ctx);
    // Both towns draw the same random step, so it cancels out and leaves only the law's effect
    // times the trend scale.
    expect(plain.state.atm.bg.W - taxed.state.atm.bg.W).toBeCloseTo(0.0065 * 0.3, 6);
  });
});

describe("what the game reads", () => {
  test("a sample fills the caller's record, and the wind slows at the west wall", () => {
    const { sim, state } = testTown();
    Object.assign(state.weather, { pvx: -10, pvz: 0, vx: -10, vz: 0 });
    const sample = sim.sampleAir(Number.NaN, 496);
    expect(sample).toEqual(sim.sampleAir(496, 496));
    expect(sample.wind.x).toBe(-10);
    expect(sim.sampleAir(300, 500, sample)).toBe(sample);
    // The wall takes 55% of a wind that blows straight at it: -10 * 0.45. The call has overwritten
    // the first sample, so that one had to be checked before.
    expect(sample.wind.x).toBeCloseTo(-4.5);
  });

  test("an overlay is refilled once a tick, and its scale widens to fit", () => {
    const { sim, state } = testTown();
    // Every plain object inherits this name, so a bare lookup by key would find something that is
    // no overlay.
    expect(sim.grid("constructor")).toBeNull();
    expect(sim.grid("o2")?.min).toBe(17);
    state.grids.o2a.fill(-4.5);
    expect(sim.grid("o2")?.min).toBe(17);
    sim.step(0.25);
    // 20.9 - 4.5 = 16.4 lies below the usual 17, so the scale opens to 16, but only after a step
    // has made the overlay stale.
    expect(sim.grid("o2")?.min).toBe(16);
    expect(sim.grid("trees")?.data).toEqual(state.trees.count);
  });

  test("plumes rise from running stacks, the mine, fires and thick smoke", () => {
    const { sim, state } = testTown();
    expect(sim.emitters()).toHaveLength(7);
    Object.assign(state.emis, { pp1MW: 120, scrub: 0.6, diesel: 36 });
    Object.assign(state.mine, { status: "operating", stage: 2 });
    state.grids.fire[65] = 0.5;
    sim.addEmission(10, 10, { aqi: 20 });
    sim.addEmission(10, 10, { aqi: 90 });
    const [stack, ...others] = sim.emitters();
    expect(stack).toMatchObject({ id: "pp_stack_1", intensity: 0.55 });
    // The stack and the first six others were there before, so exactly four plumes are new. The
    // source of 20 AQI is too weak for one, and `burn_1` keeps its place in the list. Cell 65 is
    // column 1, row 1, with its centre at 16 + 8 = 24.
    expect(others.slice(6)).toMatchObject([
      { id: "mine_dust", y: 48, intensity: 0.6 },
      { id: "dc_diesel", intensity: 1 },
      { id: "fire_65", x: 24, y: 52, z: 24, intensity: 0.5 },
      { id: "burn_1", y: 49, intensity: 0.6 },
    ]);
  });
});
