/*
 * Checks which models the block placers add for a prop's variant, how far away they still show,
 * and how the sprinklers' speed rises and falls. Most cases go through `placed`, which runs one
 * placer against a stub game and collects the names it adds. The range and the sprinkler spin are
 * module state shared between tests, so the range is put back after each one.
 */
import { afterEach, expect, it } from "vitest";
import type { ModelName } from "../../core/blocks/model-names";
import { blockPropModels } from "./block-props";
import { blockPropPlacers, type PlacerGame, placedPropRing, propRange, spinSprinklers, sprinklerSpin } from "./placers";

/** The farmer stands in the first chunk of a row. */
function gameWith(feed = 1): PlacerGame {
  return {
    mode: "farmer",
    realT: 0,
    god: { cam: { tx: 300, tz: 0 } },
    player: { pos: [0, 0, 0] },
    farm: { trough: feed },
    sim: { time: { hour: 1, minute: 0 } },
  };
}

/**
 * Every name must also exist in `blockPropModels`, so a misspelt model fails here. A kind without
 * a placer gives an empty list.
 */
function placed(kind: ModelName, variant: number, { x = 0, force = false, game = gameWith() } = {}): string[] {
  const names: string[] = [];
  blockPropPlacers[kind]?.({ add: (name) => names.push(name) }, x, 0, 0, 0, variant, game, force);
  for (const name of names) expect(blockPropModels).toHaveProperty(name);
  return names;
}

afterEach(() => {
  propRange.range = 1;
});

// Variants are packed from 1: trough 15 is 14 = 8 + 4 + 2, a divider, feed and a middle piece.
it.each<[ModelName, number, string]>([
  ["hay", 4, "hay_3"],
  ["beehive", 2, "beehive_1"],
  ["crate", 2, "crate_soil"],
  ["log_pile", 4, "logpile_0"],
  ["log_pile", 7, "logpile_top_2"],
  ["log_pile", 12, "logdeck_1_e"],
  ["log_pile", 23, "logdeck_0_x"],
  ["trough", 1, "trough_one trough_water_one"],
  ["trough", 4, "planter"],
  ["trough", 6, "trough_end trough_feed_end"],
  ["trough", 15, "trough_mid trough_feed trough_divider"],
])("draws %s of variant %i as %s", (kind, variant, models) => {
  expect(placed(kind, variant).join(" ")).toBe(models);
});

it("shows no feed in an empty trough, and indoor crates only close by", () => {
  expect(placed("trough", 7, { game: gameWith(0) })).toEqual(["trough_mid"]);
  expect(placed("crate", 0)).toEqual([]);
  expect(placed("crate", 0, { force: true })).toEqual(["crate_box"]);
});

// The reach is 14 * 16 * 224 / 416, about 120.6, so 120 shows and 121 doesn't.
it("leaves out props beyond a short range, measured from the god camera in God Mode", () => {
  propRange.range = 224 / 416;
  expect(placed("hay", 1, { x: 120 })).toHaveLength(1);
  expect(placed("hay", 1, { x: 121 })).toHaveLength(0);
  expect(placed("hay", 1, { x: 121, force: true })).toHaveLength(1);
  expect(placed("hay", 1, { x: 290, game: { ...gameWith(), mode: "god" } })).toHaveLength(1);
});

// At full range the ring of 14 chunks is the limit; below it, distance cuts in first.
it.each([
  [1, 14],
  [320 / 416, 10],
  [224 / 416, 7],
])("at range %f shows a hay stack up to %i chunks away", (range, farthest) => {
  propRange.range = range;
  const chunks = Array.from({ length: 20 }, (_, cx) => cx);
  const shown = chunks.filter((cx) => cx <= placedPropRing() && placed("hay", 1, { x: 16 * cx + 0.5 }).length > 0);
  expect(shown.at(-1)).toBe(farthest);
});

it("spins sprinklers up at six and lets them coast to a stop at twenty to seven", () => {
  // Starts above zero because a last time of 0 means no update yet. The second run needs the speed
  // left by the first.
  let now = 1;
  const runFor3Seconds = (minute: number) => {
    for (let frame = 0; frame < 180; frame++, now += 1 / 60) spinSprinklers({ hour: 6, minute }, now);
    return sprinklerSpin.v;
  };
  expect(runFor3Seconds(39)).toBeCloseTo(2.6, 1);
  expect(runFor3Seconds(40)).toBeCloseTo(0, 1);
});
