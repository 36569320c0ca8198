import { describe, expect, it } from "vitest";
import { graphicsKeys, lightVolumeSize, normalizeGraphicsSettings, presetGfx, type StoredGraphics } from "./graphics";

describe("normalizeGraphicsSettings", () => {
  const { crowd: _crowd, ...ultraWithoutCrowd } = presetGfx("ultra");
  // biome-ignore format: table
  const cases: [string, StoredGraphics, string, object][] = [
    ["a first run takes the suggestion", { preset: null }, "medium", presetGfx("medium")],
    ["a stored preset wins over it", { preset: "low" }, "low", presetGfx("low")],
    ["an older view distance is kept", { preset: "high", viewDist: 300 }, "custom", { ...presetGfx("high"), viewDist: 300 }],
    ["one equal to the preset's changes nothing", { preset: "high", viewDist: 416 }, "high", presetGfx("high")],
    ["a gap is filled from the preset", { preset: "ultra", gfx: ultraWithoutCrowd }, "ultra", presetGfx("ultra")],
    ["or from high", { preset: "custom", gfx: ultraWithoutCrowd }, "custom", { ...presetGfx("ultra"), crowd: 1 }],
    ["wrong values are mended", { preset: "low", gfx: { vegetation: 3, sky: "abc", res: null } }, "low", { ...presetGfx("low"), vegetation: 1 }],
    ["a lost preset is recognised", { preset: null, gfx: presetGfx("high") }, "high", presetGfx("high")],
    ["or is custom", { preset: "constructor", gfx: { lamps: 100 } }, "custom", { ...presetGfx("high"), lamps: 100 }],
  ];

  it.each(cases)("%s", (_name, stored, preset, gfx) => {
    const settings = normalizeGraphicsSettings(stored, "medium");
    expect(settings).toBe(stored);
    expect(settings).toEqual({ preset, gfx });
    expect(Object.keys(settings.gfx)).toEqual(graphicsKeys);
  });
});

it("gives an unknown lamp setting the high preset's light volume", () => {
  expect(lightVolumeSize(100)).toEqual([128, 64, 128]);
});
