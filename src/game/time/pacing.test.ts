import { expect, test } from "vitest";
import { adaptResolution, type FramePacing, paceFrame, qualityVerdict } from "./pacing";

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
  const dyn = { scale: 1, acc: 0, n: 0, cooldown: 3 };
  const steps: string[] = [];
  for (let frame = 0; frame < 600; frame++) if (adaptResolution(dyn, 0.05, 0)) steps.push(dyn.scale.toFixed(2));
  expect(steps).toEqual(["0.90", "0.80", "0.70", "0.60", "0.55"]);
});
