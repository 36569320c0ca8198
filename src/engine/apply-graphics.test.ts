/*
 * Checks that a change of graphics values meshes only stale chunks again, and that the values
 * reach the renderer and the particles. Each case first brings a fake game to the high preset,
 * because the plant detail lives in modules and outlasts a test. It then applies one change and
 * looks at the calls and fields of the fake.
 */
import { expect, it, vi } from "vitest";
import type { GraphicsValues } from "../api/graphics";
import { applyGraphics } from "./apply-graphics";
import { presetGfx } from "./graphics";

function gameAtHighQuality() {
  // biome-ignore format: table
  const game = {
    settings: { preset: null, gfx: presetGfx("high") },
    renderer: { shadowsEnabled: true, cloudShadows: true, postOn: true, postLevels: 5, rainRings: true, skyDetail: 1, setShadowSize: vi.fn() },
    particles: { keep: 1, wx: 3 },
    world: {},
    remeshAll: vi.fn(), applyDetail: vi.fn(), resize: vi.fn(),
  };
  applyGraphics(game, { preset: "high", values: presetGfx("high") });
  // What the first application queued depends on the test before it, so it must not count.
  game.remeshAll.mockClear();
  return game;
}

// In the expected calls true means every chunk and false only the grassy ones; the last row
// changes both plant values and still queues once.
it.each<[Partial<GraphicsValues>, boolean[][]]>([
  [{ shadows: 0, sky: 0.5 }, []],
  [{ grass: 0.5 }, [[false]]],
  [{ vegetation: 0.9 }, [[true]]],
  [{ vegetation: 0.25, grass: 0.5 }, [[true]]],
])("meshes no more chunks again than %o needs", (change, remeshes) => {
  const game = gameAtHighQuality();
  applyGraphics(game, { preset: "custom", values: { ...presetGfx("high"), ...change } });
  expect(game.remeshAll.mock.calls).toEqual(remeshes);
});

it("switches the renderer and the particles, and keeps a copy of the values", () => {
  const game = gameAtHighQuality();
  const values = { ...presetGfx("low"), glow: true };
  applyGraphics(game, { preset: "custom", values });
  // The settings hold a spread copy, so this late write leaves their 224 alone.
  values.viewDist = 1;
  expect(game.settings).toMatchObject({ preset: "custom", gfx: { viewDist: 224 } });
  expect(game.renderer).toMatchObject({ shadowsEnabled: false, postOn: true, postLevels: 5, rainRings: false });
  expect(game.particles).toEqual({ keep: 0.4, wx: 1 });
});
