import { expect, test } from "vitest";
import { adaptResolution, type FramePacing, newDynamicResolution, paceFrame, qualityVerdict } from "./pacing";

const fresh = (): FramePacing => ({ cap: 0, callbackAt: null, renderedAt: null, nextAt: null });

test.each([
  [60, 30, 300],
  [60, 60, 600],
  [144, 60, 600],
  [144, 0, 1440],
])("ten seconds of a jittery %d Hz display under a cap of %d render %d frames", (hertz, cap, expected) => {
  const pacing = fresh();
  let frames = 0;
  for (let i = 0; i < hertz * 10; i++) if (paceFrame(pacing, (i * 1000) / hertz - (i % 3) * 0.3, cap).render) frames++;
  expect(Math.abs(frames - expected)).toBeLessThanOrEqual(1);
});

test("a long gap is no slow frame", () => {
  const pacing = fresh();
  paceFrame(pacing, 0, 0);
  expect(paceFrame(pacing, 20, 0)).toEqual({ render: true, seconds: 0.02, reset: false });
  expect(paceFrame(pacing, 1220, 0)).toEqual({ render: true, seconds: 0, reset: true });
});

test.each([
  [17, 60, 0, 1],
  [19, 60, 0, 0],
  [21, 60, -1, -1],
  [25, 0, 0, -1],
  [10, 0, 1, 1],
  [Number.NaN, 0, 0, 0],
])("a mean of %d ms under a cap of %d judges the preset %d and the resolution %d", (mean, cap, preset, resolution) => {
  expect(qualityVerdict(mean, cap)).toEqual({ preset, resolution });
});

test("slow frames lower the scale step by step, to its floor", () => {
  const dyn = newDynamicResolution();
  const steps: string[] = [];
  for (let frame = 0; frame < 600; frame++) if (adaptResolution(dyn, 0.05, 0)) steps.push(dyn.scale.toFixed(2));
  expect(steps).toEqual(["0.90", "0.80", "0.70", "0.60", "0.55"]);
});

test("after some slow seconds a 60 Hz display gets its sharp picture back", () => {
  const dyn = newDynamicResolution();
  for (let frame = 0; frame < 400; frame++) adaptResolution(dyn, 0.05, 0);
  expect(dyn.scale).toBe(0.55);
  for (let frame = 0; frame < 60 * 60; frame++) adaptResolution(dyn, 1 / 60, 0);
  expect(dyn.scale).toBe(1);
});

test("a machine that is too slow for the sharp picture tries it ever more seldom", () => {
  const dyn = newDynamicResolution();
  const falls: number[] = [];
  for (let seconds = 0; seconds < 1200; seconds += 1 / 40) {
    const before = dyn.scale;
    // At full size a frame takes 25 ms, at any smaller one 16.
    adaptResolution(dyn, dyn.scale === 1 ? 1 / 40 : 0.016, 60);
    if (dyn.scale < before) falls.push(seconds);
  }
  expect(falls.length).toBeLessThan(16);
});
