/*
 * Checks the weather's steps against exact numbers. A test that needs a town makes a fresh one,
 * overwrites the few fields it depends on, calls a step or lets the sim run, and reads the raw
 * state or the public view. Several cases sit right on a boundary, so a changed comparison or
 * constant shows up as a failure.
 */
import { expect, test } from "vitest";
import { makeRng } from "../../../core/rng";
import { testTown } from "../../assembly/test-town";
import { rollWeatherSystem, transitionWeights } from "./systems";
import { closeWeatherDay, snowStep, weatherCondition, weatherStep } from "./weather-step";

test("warming brings storms, and drought highs instead of fronts", () => {
  // The weights are relative, not shares of 1: the first row adds up to 0.99, the drought row to
  // 1.257. Rounding removes floating-point residue that toEqual would reject.
  const weights = (warming: number, drought: number) =>
    transitionWeights("easterly", { season: 0, warming, drought }).map(([, weight]) => Number(weight.toFixed(4)));
  expect(weights(0, 0)).toEqual([0.18, 0.34, 0.38, 0.03, 0.06]);
  expect(weights(1.6, 0)[3]).toBe(0.27);
  expect(weights(0, 1)).toEqual([0.18, 0.816, 0.171, 0.03, 0.06]);
});

test.each([
  [1, 0, []],
  [0, 2, ["frost"]],
  [1, 2, ["heat"]],
  [3, 2, ["cold"]],
])("season %i at %i degrees of warming has the extremes %j", (season, warming, expected) => {
  // A fixed seed gives the same 200 rolls on each run, so a rare extreme cannot come and go
  // between runs.
  const rng = makeRng(5);
  const systems = Array.from({ length: 200 }, () =>
    rollWeatherSystem(rng, "westerly", { season, warming, drought: 0 }),
  );
  expect([...new Set(systems.flatMap(({ extreme }) => extreme ?? []))]).toEqual(expected);
  expect(systems.every(({ dur }) => Number.isInteger(dur))).toBe(true);
});

test("the first queued system takes over, a high stretched by drought, and the queue is refilled", () => {
  const { ctx, state } = testTown();
  const { weather } = state;
  const [next, afterNext] = weather.queue;
  Object.assign(next, { type: "high", dur: 40 });
  weather.drought = 1;
  // The age is one step short of the end, so a single step finishes this system. The stretch
  // happens at the takeover: 40 hours become 52 at full drought.
  weather.sys.age = weather.sys.dur - 0.25;
  weatherStep(ctx, 0.25);
  expect(weather.sys).toBe(next);
  expect(next.dur).toBe(52);
  expect([weather.queue.length, weather.queue[0]]).toEqual([2, afterNext]);
});

test.each([
  { rainRate: 0.3, temp: -2, condition: "clear", snowCm: 0.3 },
  { rainRate: 1, temp: -5, condition: "snow", snowCm: 1.4 },
  { rainRate: 1, temp: 5, condition: "rain", snowCm: 0 },
  { rainRate: 100, temp: -2, condition: "snow", snowCm: 60 },
])("an hour of $rainRate mm at $temp degrees is $condition", ({ rainRate, temp, condition, snowCm }) => {
  const { sim, ctx, state } = testTown();
  Object.assign(state.weather, { rainRate, temp });
  snowStep(ctx, 1);
  weatherCondition(ctx);
  expect(sim.weather).toMatchObject({ condition, snowCm });
});

test("smog is announced once, and outranks a heatwave", () => {
  const { sim, ctx, state } = testTown();
  const changes: unknown[] = [];
  sim.on("weather", (change) => changes.push(change));
  state.grids.pm.fill(200);
  state.weather.heatwave = true;
  weatherCondition(ctx);
  weatherCondition(ctx);
  expect(changes).toEqual([{ condition: "smog", prev: "clear" }]);
  expect(sim.weather.smogAlert).toBe(true);
});

test("two hot days make a heatwave, and dry soil a drought", () => {
  const { ctx, state } = testTown();
  // A cool day breaks the run, so the first 33 does not count toward the pair that follows the 20.
  const heatwaves = [33, 20, 33, 33, 20].map((todayMax) => {
    state.weather.todayMax = todayMax;
    closeWeatherDay(ctx);
    return state.weather.heatwave;
  });
  expect(heatwaves).toEqual([false, false, false, true, false]);
  state.hydro.soilMean = 0.1;
  closeWeatherDay(ctx);
  expect(state.weather).toMatchObject({ drought: 0.75, dryDays: 6 });
});

test("tomorrow's forecast is the next system's unless this one lasts past noon", () => {
  const { sim, state, setClock } = testTown();
  const { sys, queue } = state.weather;
  Object.assign(queue[0], { type: "front", rain: 2, cloud: 1, tempOff: -3, speed: 8, phi0: 0 });
  setClock(24, 20);
  // At hour 20, tomorrow's noon is 24 - 20 + 12 = 16 hours away. With 17 hours left this system
  // still covers it; with exactly 16 the strict comparison hands the day to the queued front.
  sys.age = sys.dur - 17;
  expect(sim.forecast()[1]).toMatchObject({ sky: "sun and cloud", wind: "moderate south-easterly wind" });
  sys.age = sys.dur - 16;
  expect(sim.forecast()[1]).toMatchObject({ sky: "snow", wind: "strong westerly wind" });
});

test("the view is one record whose wind glides from tick to tick", () => {
  const { sim, state } = testTown();
  Object.assign(state.weather, { pvx: 0, pvz: 0, vx: -8, vz: 0 });
  const view = sim.weather;
  // Half a tick, so the wind stands midway between 0 and -8.
  sim.step(0.125);
  expect(sim.weather).toBe(view);
  expect(view).toMatchObject({ wind: { x: -4, z: 0 }, windSpeed: 4, windFrom: "E" });
});
