import { afterEach, expect, it, vi } from "vitest";
import type { Rgb } from "../core/colour";
import type { StormGame } from "./storm";
import { Storm } from "./storm";

afterEach(() => vi.restoreAllMocks());

/** Four seconds and a frame of weather, in which every draw is the lowest: a strike is as near as can be. */
function weather(lightning: number, changes: Partial<StormGame> = {}) {
  vi.spyOn(Math, "random").mockReturnValue(0);
  const play = vi.fn();
  const spawn = vi.fn();
  const storm = new Storm({
    mode: "farmer",
    indoors: false,
    sim: { weather: { lightning } },
    settings: { reduceMotion: false },
    gfx: { weather: 2 },
    player: { pos: [0, 47, 0], yaw: 0 },
    world: { surfaceY: () => 46 },
    particles: { spawn },
    audio: { play },
    ...changes,
  });
  const dark: Rgb = Object.freeze([0, 0, 0]);
  const env = { flash: 0, ambSky: dark, ambGround: dark };
  storm.update(3.99);
  storm.update(0.06);
  storm.apply(env);
  storm.update(0.1);
  return { env, thunder: play.mock.calls, bolt: spawn.mock.calls.length > 0 };
}

it.each<[string, number, Partial<StormGame>, flash: number, dist: number | null, bolt: boolean]>([
  ["a near strike", 1, {}, 0.5, 150, true],
  ["one seen from indoors", 1, { indoors: true }, 0.225, 150, true],
  ["one with reduced motion", 1, { settings: { reduceMotion: true } }, 0.175, 150, true],
  ["one in little weather", 1, { gfx: { weather: 1 } }, 0.5, 150, false],
  ["one from above", 1, { mode: "god" }, 0.40625, 1200, false],
  ["a weak storm", 0.5, {}, 0, null, false],
  ["the title", 1, { mode: "title" }, 0, null, false],
])("%s", (_, lightning, changes, flash, dist, bolt) => {
  const seen = weather(lightning, changes);
  expect([seen.env.flash, seen.env.ambSky[2]]).toEqual([expect.closeTo(flash), expect.closeTo(0.46 * flash)]);
  expect([seen.thunder, seen.bolt]).toEqual([dist === null ? [] : [["thunder", { dist }]], bolt]);
});
