// Bites that were worked out by hand, in clean and still water of 18 degrees, three metres deep, on a summer's day.

import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { FishingContext } from "../../api/fishing-conditions";
import { speciesOf } from "../../core/fish/species";
import type { SpeciesId } from "../../core/fish/species-table";
import type { TackleId } from "../../core/fish/tackle";
import { biteRate, weightOf } from "./bite-odds";
import { pickCatch, rollFish } from "./pick-catch";
import { testAngler } from "./test-angler";

const { fishing, cast } = testAngler();
const draw = (value: number) => vi.spyOn(Math, "random").mockReturnValue(value);
beforeEach(() => fishing.restore({}));
afterEach(() => void vi.restoreAllMocks());

const fair = { rain: false, overcast: false, clear: false, front: false, storm: false };
const plenty = { cold: 1, general: 1, tolerant: 1, marine: 1, chem: 0 };
const clean = { T: 18, strat: 0, algae: 0, chem: 0, silt: 0, flow: 1 };
const invasion = { body: "lake", level: 0.5, day: 1, caught: 0 } as const;

function summerDay(change: Partial<FishingContext> = {}): FishingContext {
  // biome-ignore format: record
  return {
    water: "lake", depth: 3, cover: 0.35, tod: 1, hour: 12, season: 1, year: 1, weather: fair, health: plenty,
    size: 1, cleanDays: 0, advisory: false, env: clean, hot: {},
    dirty: false, trash: 0, mercury: 0, invasion: null, suit: new Map(), mayfly: false, chum: false, rise: null, ice: false,
    ...change,
  };
}

/** What a species' well-being makes of its bites where the water suits it. */
const atHome = 1.1;

// Each product is: the species' share, the hour, the season, its well-being, the bait, the depth; then what the row is about.
// biome-ignore format: table
it.each<[SpeciesId, TackleId, string, Partial<FishingContext>, number]>([
  ["perch",       "worm",   "the lake",       {},                                               10 * 0.8 * 0.9 * atHome * 1.3 * 1.3],
  ["perch",       "popper", "the wrong bait", {},                                               10 * 0.8 * 0.9 * atHome * 0.12 * 1.3],
  ["perch",       "worm",   "deep water",     { depth: 7 },                                     10 * 0.8 * 0.9 * atHome * 1.3 * 0.7],
  ["channel_cat", "worm",   "a rainy night",  { tod: 3, weather: { ...fair, rain: true } },     4 * 1.9 * 1 * atHome * 1.1 * 1 * 1.4],
  ["rainbow",     "fly",    "a hatch",        { mayfly: true },                                 4 * 0.8 * 0.7 * atHome * 1.4 * 1.3 * 1.8],
  ["rainbow",     "fly",    "a poor stock",   { health: { ...plenty, cold: 0.5 } },             4 * 0.8 * 0.7 * atHome * 1.4 * 1.3 * 0.5],
  ["largemouth",  "minnow", "ice",            { ice: true },                                    4 * 0.6 * 1 * atHome * 1.3 * 0.9 * 0.3],
  ["chinook",     "spoon",  "no run",         { water: "river", env: { ...clean, T: 12 } },     1.1 * 0.8 * 0.4 * atHome * 1.5 * 1.3 * 0.15],
  ["largemouth",  "minnow", "a front",        { weather: { ...fair, front: true } },            4 * 0.6 * 1 * atHome * 1.3 * 0.9 * 1.5],
  ["snakehead",   "minnow", "no invasion",    {},                                               0],
  ["snakehead",   "minnow", "an invasion",    { env: { ...clean, T: 26 }, invasion },              1.1 * 1.3 * 1.6 * atHome * 1.3 * 0.9 * 1.5],
  ["bluegill",    "worm",   "a cold lake",    { env: { ...clean, T: 11 } },                     10 * 1.1 * 1 * 0.5049 * 1.3 * 0.9],
])("a %s and a %s: %s", (id, tackle, _what, change, weight) => {
  expect(weightOf(speciesOf(id), summerDay(change), tackle)).toBeCloseTo(weight, 2);
});

it.each([
  ["a legend", 0.0119, "legend"],
  ["junk", 0.0121, "junk"],
  ["junk", 0.0349, "junk"],
  ["a fish", 0.0351, "sp"],
])("%s takes the bait at a draw of %f", (_what, value, kind) => {
  draw(value);
  expect(pickCatch(fishing, summerDay({ depth: 5, season: 0 }))).toHaveProperty(kind);
});

it("something bites every 15 seconds where the weights come to 60", () => {
  const spot = { type: "pond", label: "", depth: 3, cover: 0.35, ice: false, x: 0, z: 0, y: 46, hot: {} } as const;
  const rise = vi.spyOn(fishing.game.lakelife, "riseBoost").mockReturnValue({ all: 1 });
  biteRate(fishing, spot);
  rise.mockReturnValue({ all: 60 / fishing.sumW });
  expect(1 / biteRate(fishing, spot)).toBeCloseTo(15.02, 2);
});

it.each([
  ["relaxed", 1.04],
  ["angler", 0.612],
  ["pro", 0.428],
] as const)("at %s, the bite of a perch can be struck for %f s", (difficulty, seconds) => {
  fishing.restore({ difficulty });
  cast();
  Object.assign(fishing, { state: "prebite", t: 0, nibbles: [], plungeAt: 0, pending: { sp: speciesOf("perch") } });
  fishing.update(0.01);
  expect([fishing.state, fishing.biteWin]).toEqual(["bite", expect.closeTo(seconds, 3)]);
  fishing.onMouse(2, true);
});

it("a perch of an even draw weighs a little under four ounces", () => {
  draw(0.5);
  expect(rollFish(speciesOf("perch"), summerDay(), fishing.J)).toMatchObject({ w: 0.24, len: 6.6, h: 0.918 });
});
