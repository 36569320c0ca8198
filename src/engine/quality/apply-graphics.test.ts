import { expect, it } from "vitest";
import type { GraphicsValues } from "../../api/graphics";
import { setVegetationQuality } from "./apply-graphics";
import { presetGfx } from "./graphics";

it.each<[Partial<GraphicsValues>, string]>([
  [{ shadows: 0, sky: 0.5 }, "none"],
  [{ grass: 0.5 }, "grassy"],
  [{ vegetation: 0.9 }, "all"],
  [{ vegetation: 0.25, grass: 0.5 }, "all"],
])("meshes no more chunks again than %o needs", (change, stale) => {
  setVegetationQuality(presetGfx("high"));
  expect(setVegetationQuality({ ...presetGfx("high"), ...change })).toBe(stale);
});
