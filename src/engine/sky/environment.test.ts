/*
 * Checks the finished frame record against numbers worked out from the look's constants, for
 * clear, wet, foggy, smoggy, snowy and moonlit scenes. Most tests build a small fake town and ask
 * for a single first frame, where no time has passed and nothing carried over can blur the result.
 * The clock test instead hands one record through several frames, because sway and wetness live in
 * it.
 */
import { expect, it, vi } from "vitest";
import type { AirSample } from "../../api/weather";
import { timeAt } from "../../core/time";
import type { Vec3 } from "../../core/vec";
import { createFrameEnv, type EnvironmentSource, frameEnvironment } from "./environment";

const summerNoon = 9 * 24 + 13;
const eye: Vec3 = [400, 50, 500];
const near = (values: number[]) => values.map((value) => expect.closeTo(value, 4));

/**
 * Clear, still and dry unless overridden. `sampleAir` is a mock so that a test can read the
 * coordinates it was asked for.
 */
function town(hours: number, weather: Partial<EnvironmentSource["weather"]> = {}, air: Partial<AirSample> = {}) {
  return {
    time: timeAt(hours),
    weather: { cloudCover: 0, rainRate: 0, fog: 0, wind: { x: 0, z: 0 }, snowCm: 0, snowing: false, ...weather },
    sampleAir: vi.fn(() => ({ ...createFrameEnv().air, ...air })),
  };
}

it("lights a clear summer noon", () => {
  const env = frameEnvironment(town(summerNoon), eye, 0);
  expect(env).toMatchObject({ day: 1, night: 0, glow: 0, haze: 0, exposure: 0.95, fogDensity: 0.00042 });
  expect(env).toMatchObject({
    lightDir: env.sunDir,
    lightColor: near([2.25, 2.1, 1.9]),
    ambSky: near([0.3, 0.37, 0.5]),
  });
  expect(env).toMatchObject({ grade: [1.03, 1, 0.95, 1.06], post: [0.86, 0.1, 0.32, 0.16], forest: [1, 1, 1, 0] });
});

// At hour 96 the moon is below the horizon, so its light is zero, yet the direction keeps a y of
// about 0.12 because the height is floored before normalising. Exposure rises from 2.2 under the
// full moon to 2.5 without one.
it("lights a night by the moon, and a moonless one not at all", () => {
  const full = frameEnvironment(town(24), eye, 0);
  expect(full).toMatchObject({
    night: 1,
    glow: 1,
    lightDir: near([...full.moonDir]),
    lightColor: near([0.19, 0.23, 0.34]),
  });
  const moonless = frameEnvironment(town(96), eye, 0);
  expect(moonless.lightColor).toEqual([0, 0, 0]);
  expect(moonless.lightDir[1]).toBeGreaterThan(0.1);
  expect(moonless.exposure).toBeGreaterThan(full.exposure);
});

// biome-ignore format: table
it.each([
  ["heavy rain", { cloudCover: 1, rainRate: 10 }, {}, { overcast: 1.2, sunColor: near([0.306, 0.2856, 0.2584]) }],
  ["fog", { fog: 0.8 }, {}, { haze: expect.closeTo(0.28), hazeColor: near([0.708, 0.732, 0.756]), fogDensity: expect.closeTo(0.0117, 5) }],
  ["smog", {}, { aqi: 400 }, { haze: expect.closeTo(0.874), hazeColor: near([0.66, 0.54, 0.36]), grassTint: near([0.93, 0.923, 0.804]) }],
  ["snowfall", { snowing: true, snowCm: 50 }, { rain: 2 }, { snow: 1, snowDepth: 0.32, snowFall: true, rainNow: 0 }],
])("shows %s", (_name, weather, air, expected) => {
  // Only the listed fields are compared. In heavy rain, overcast is 0.9 + 0.3 = 1.2, which leaves
  // 1 - 1.2 * 0.72 = 0.136 of the sun: 2.25 * 0.136 = 0.306 for red.
  expect(frameEnvironment(town(summerNoon, weather, air), eye, 0)).toMatchObject(expected);
});

it("moves only with the real clock, and cuts a long gap short", () => {
  const rain = town(summerNoon, {}, { rain: 3 });
  const env = frameEnvironment(rain, eye, 100);
  frameEnvironment(rain, eye, 100, env);
  expect([env.swayT, env.wet]).toEqual([0, 0]);
  // Two seconds have passed, but the sway gets a step of 0.25 and the wetness one of 1, so `wet`
  // covers 0.2 of the way to 1.
  frameEnvironment(rain, eye, 102, env);
  expect([env.swayT, env.wet]).toEqual(near([0.225, 0.2]));
  // Drying is far slower than wetting: one dry second takes off 1.2 percent.
  frameEnvironment(town(summerNoon), eye, 103, env);
  expect(env.wet).toBeCloseTo(0.2 * 0.988, 5);
});

it("takes the air at the nearest edge for a camera outside the valley", () => {
  const sim = town(summerNoon);
  frameEnvironment(sim, [-50, 200, 4000], 0);
  expect(sim.sampleAir).toHaveBeenCalledWith(0, 1023);
});

it("counts readings that are missing as none", () => {
  const { time, weather } = town(summerNoon);
  const { cloudCover, rainRate, wind } = weather;
  // `JSON.parse` returns `any`, which lets an incomplete air sample past the type checker.
  const sparse = { time, weather: { cloudCover, rainRate, wind }, sampleAir: () => JSON.parse('{"aqi": 0}') };
  const complete = frameEnvironment(town(summerNoon), eye, 0);
  // The record keeps the sample itself, so `air` is swapped out before comparing. A missing
  // reading that turned into NaN would show up in the other fields.
  expect({ ...frameEnvironment(sparse, eye, 0), air: complete.air }).toEqual(complete);
});
