import { expect, it } from "vitest";
import { presetGfx } from "../../engine/quality/graphics";
import { validateScene } from "./validate-scene";

const camera = { eye: [0, 60, 0], target: [10, 50, 10], fov: 55 };
const least = {
  version: 1,
  camera,
  time: { totalHours: 24 * 37 + 6.5 },
  weather: { preset: "storm" },
  gfx: { preset: "low", values: { shadows: 1, unknown: 5 } },
  realTime: 12,
};
const effects = { swayT: 0, gustOff: [0, 0], wet: 0 };
const custom = (values: object) => ({ gfx: { preset: "custom", values } });
const nested = (levels: number): unknown => (levels === 0 ? 0 : [nested(levels - 1)]);

it("completes a short record, and finds nothing to change in the result", () => {
  const scene = validateScene({ ...least, note: nested(7) }, { humidity: 0.7, temp: 3 });
  expect(scene.time).toEqual({
    ...{ totalHours: 894.5, day: 38, hour: 6, minute: 30, dayOfSeason: 3 },
    ...{ season: 1, seasonName: "Summer", year: 2, dayOfWeek: 2 },
  });
  expect(scene.weather.snapshot).toMatchObject({ rainRate: 7, lightning: 0.4, temp: 18, humidity: 0.7 });
  expect(scene.gfx).toEqual({ preset: "low", values: { ...presetGfx("low"), shadows: 1 } });
  expect(scene.effects).toEqual({ ...effects, meteor: null });
  expect(scene.camera.eye).not.toBe(camera.eye);
  expect(validateScene(scene)).toEqual(scene);
});

const unsafe = "expected a finite JSON scene, version 1";

// biome-ignore format: table
it.each<[string, object]>([
  [unsafe, { version: 2 }],
  [unsafe, { note: nested(8) }],
  [unsafe, { note: Array(129).fill(0) }],
  [unsafe, { note: "x".repeat(1001) }],
  [unsafe, { realTime: 1e9 }],
  [unsafe, { realTime: Number.NaN }],
  [unsafe, { note: new Date() }],
  [unsafe, { note: JSON.parse('{"__proto__": {}}') }],
  ["invalid camera eye, target or field of view", { camera: { ...camera, fov: 19.9 }, time: null }],
  ["invalid camera eye, target or field of view", { camera: { ...camera, target: camera.eye } }],
  ["invalid time", { time: { totalHours: -1 } }],
  ["unknown weather preset", { weather: { preset: "toString" } }],
  ["invalid lightning amount", { weather: { snapshot: { lightning: 2 } } }],
  ["invalid weather snapshot", { weather: { snapshot: { cloudCover: 0, rainRate: 0, temp: 0, fog: 0 } } }],
  ["unknown graphics quality", { gfx: { preset: "best" } }],
  ["invalid graphics sharp", custom({ sharp: 1, grass: 1.5 })],
  ["invalid graphics grass", custom({ grass: 1.5, lamps: 100 })],
  ["unsupported graphics values", custom({ lamps: 100 })],
  ["unsupported graphics values", custom({ glowLevels: 2.5 })],
  ["invalid animation time", { realTime: -1 }],
  ["invalid visual effects snapshot", { effects: { ...effects, wet: 2 } }],
  ["invalid meteor snapshot", { effects: { ...effects, meteor: { a: [0, 1, 0], b: [1, 0, 0], t0: 0, dur: 0, bright: 1 } } }],
])("refuses with: %s", (reason, change) => {
  expect(() => validateScene({ ...least, ...change })).toThrow(new TypeError(`Scene tools: ${reason}`));
});
