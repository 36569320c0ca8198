// A fight worked out by hand: a perch of the usual weight that pulls with a strength of 1, on the cane pole.

import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { FishMove } from "../../api/fishing-panels";
import { legendaryFish } from "../../core/fish/legends";
import { speciesOf } from "../../core/fish/species";
import type { FightStyle } from "../../core/fish/species-types";
import type { HookedFish } from "./angler";
import { nextMove } from "./fight-moves";
import type { TestAngler } from "./test-angler";
import { testAngler } from "./test-angler";

let angler: TestAngler;
beforeEach(() => {
  angler = testAngler();
  vi.spyOn(Math, "random").mockReturnValue(0.5);
  angler.hook({ sp: speciesOf("perch") });
});
afterEach(() => void vi.restoreAllMocks());

/** One tenth of a second of it. */
function fightOn(
  change: Partial<HookedFish>,
  tension: number,
  reeling = true,
): Partial<HookedFish> & { tension: number } {
  const { fishing } = angler;
  const fish: Partial<HookedFish> = fishing.fish ?? {};
  Object.assign(fish, { P: 1, w: 0.4, sta: 1, dist: 10, mode: "hold", modeT: 9, ang: 0, ...change });
  Object.assign(fishing, { tension, hold: reeling });
  fishing.update(0.1);
  return { dist: fish.dist, sta: fish.sta, tension: fishing.tension };
}

const [barnabas] = legendaryFish;

// biome-ignore format: table
it.each<[string, Partial<HookedFish>, number, boolean, { dist: number; sta: number; tension: number }]>([
  ["reeled in while it holds", {},                                             0.6, true,  { dist: 9.78,   sta: 0.9919, tension: 0.654 }],
  ["given slack",              {},                                             0.2, false, { dist: 10,     sta: 0.9987, tension: 0.244 }],
  ["reeled against its run",   { mode: "run" },                                0.9, true,  { dist: 10.031, sta: 0.9987, tension: 0.958 }],
  ["let go on its jump",       { mode: "jump" },                               0.4, false, { dist: 10.256, sta: 0.9958, tension: 0.448 }],
  ["Old Barnabas, reeled in",  { sp: null, L: barnabas, w: 162 } as object,    0.6, true,  { dist: 9.78,   sta: 0.9992, tension: 0.654 }],
])("%s", (_what, change, tension, reeling, after) => {
  const { dist, sta, tension: then } = after;
  expect(fightOn(change, tension, reeling)).toEqual({
    dist: expect.closeTo(dist, 3), sta: expect.closeTo(sta, 4), tension: expect.closeTo(then, 3),
  });
});

it("begins with the strength that its species, its size, its health and the rod give it", () => {
  expect(angler.fishing.fish).toMatchObject({ w: 0.24, P: expect.closeTo(0.41, 2), sta: 1 });
});

it.each([
  ["shakes off the hook", 0.034, "idle"],
  ["stays on", 0.036, "fight"],
])("a jump against a tight line %s at a draw of %f", (_what, draw, state) => {
  vi.mocked(Math.random).mockReturnValue(draw);
  fightOn({ mode: "jump" }, 1);
  expect(angler.fishing.state).toBe(state);
});

it("is steered out of the weeds to the left with A", () => {
  vi.spyOn(angler.game.keys, "has").mockImplementation((key) => key === "KeyA");
  fightOn({ ang: 0.9 }, 0.5);
  expect(angler.fishing.fish?.ang).toBeCloseTo(0.7965, 4);
});

it.each<[FightStyle, ...[draw: number, move: FishMove][]]>([
  ["runner", [0.44, "run"], [0.54, "shake"], [0.56, "hold"]],
  ["jumper", [0.29, "jump"], [0.49, "run"], [0.66, "hold"]],
  ["diver", [0.44, "dive"], [0.59, "run"], [0.61, "hold"]],
  ["snagger", [0.39, "snag"], [0.59, "run"], [0.61, "hold"]],
  ["bulldog", [0.24, "run"], [0.26, "hold"]],
])("a %s fights by these odds", (style, ...odds) => {
  const moves = odds.map(([draw]) => {
    vi.mocked(Math.random).mockReturnValue(draw);
    return nextMove({ style, sta: 1, dist: 9, jump: 0, snag: 0 });
  });
  expect(moves).toEqual(odds.map(([, move]) => move));
});

it.each([
  ["landed when it is close and spent", { dist: 1.8, sta: 0.29 }, 0.5, "card"],
  ["off again when it is not yet spent", { dist: 1.8, sta: 0.32 }, 0.5, "fight"],
  ["lost on a line that bore too much for a second", { hot: 0.9, P: 2.6, mode: "run" }, 1.2, "idle"],
  ["still on before that", { hot: 0.7, P: 2.6, mode: "run" }, 1.2, "fight"],
  ["lost in the weeds", { ang: 1.2, snag: 1.55 }, 0.5, "idle"],
  ["lost off a slack line", { slack: 2.95, P: 0 }, 0, "idle"],
  ["lost with all the line", { dist: 30.5, maxDist: 30 }, 0.5, "idle"],
] as const)("is %s", (_what, change, tension, state) => {
  fightOn(change, tension, tension > 0);
  expect(angler.fishing.state).toBe(state);
});
