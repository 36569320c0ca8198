/*
 * Runs the wildlife on the small flat meadow and checks how herds flee, step, die and leave, how
 * surveys and wanted numbers come out, and how deer raid a field. A test builds its own meadow,
 * changes the player, weather or blocks through the objects it gets back, and then drives time
 * with `update`, `runFor` or `hourly`. Results are read from the herds, the creature list, the
 * raid record and the mocked calls. Random numbers come from a seeded generator, so a change in
 * how often the code draws one can shift what happens in a test.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import type { WildHerd } from "../../api/creatures";
import { type BlockName, blockIds } from "../../core/blocks/registry";
import { cardinalSteps } from "../../core/geometry";
import { jsonCopy } from "../../core/json";
import { makeRng } from "../../core/rng";
import { tileKey } from "../farm/farm-state";
import { newTile } from "../farm/tiles";
import { spawnHerd } from "./herd-spawn";
import { desiredWildlife } from "./survey";
import { meadowLevel, runFor, testMeadow } from "./test-meadow";
import { Wildlife } from "./wildlife";

// A new generator before each test makes its numbers independent of the tests that ran earlier.
// `void` matters: Vitest takes a function returned from here for a cleanup step, and a spy is a
// function.
beforeEach(() => void vi.spyOn(Math, "random").mockImplementation(makeRng(3)));
afterEach(() => void vi.restoreAllMocks());

/**
 * Relies on `spawnHerd` adding the new herd at the end of the list.
 */
function herdAt(wildlife: Wildlife, x: number, z: number): WildHerd {
  spawnHerd(wildlife, { x, z, g: meadowLevel });
  return wildlife.herds[wildlife.herds.length - 1];
}

// biome-ignore format: table
test.each([
  ["a walker at 14 m",          14, 3, false,  0, "graze"],
  ["a walker at 12 m",          12, 3, false,  0, "flee"],
  ["a crouching player at 8 m",  8, 1, true,   0, "graze"],
  ["a runner at 24 m",          24, 6, false,  0, "flee"],
  ["scent on the wind at 39 m", 39, 0, true,   1, "flee"],
  ["a wind from the herd",      20, 0, false, -3, "graze"],
])("deer and %s", (_name, metres, speed, crouching, wind, mode) => {
  const { wildlife, player, weather } = testMeadow();
  Object.assign(player, { crouching, vel: [speed, 0, 0] });
  // The herd stands on the positive x side of the farmer, so a positive wind carries scent to it
  // and a negative one carries it away.
  weather.wind.x = wind;
  const herd = herdAt(wildlife, 64 + metres, 64);
  // One very short step lets the herd decide while it is still about as far off as the table says.
  wildlife.update(0.01);
  expect(herd.mode).toBe(mode);
});

test("a fleeing herd runs along a wall, never through it", () => {
  const { wildlife, world } = testMeadow();
  // Two blocks high, as `walled` looks at both, and across the whole meadow, so there is no way
  // round. The herd starts between farmer and wall and has to turn.
  for (let z = 0; z < 128; z++) for (const y of [47, 48]) world.set(82, y, z, blockIds.planks);
  const herd = herdAt(wildlife, 75, 66);
  runFor(6, wildlife, () => expect(Math.max(...wildlife.list.map(({ x }) => x))).toBeLessThan(82));
  // It started about 11 m away, so a herd that merely stopped at the wall would fail here.
  expect(wildlife.threat(herd.x, herd.z)).toBeGreaterThan(20);
});

// biome-ignore format: table
test.each<[string, BlockName, number, boolean, boolean]>([
  ["level ground",     "grass",    0, true,  true],
  ["a rise of two",    "grass",    2, true,  true],
  ["a rise of three",  "grass",    3, false, false],
  ["a cliff",          "grass",   -3, false, false],
  ["a trunk",          "log",      1, false, false],
  ["a wall",           "planks",   1, false, false],
  ["a lake",           "water",    0, false, true],
])("a step of an animal that climbs two blocks: %s", (_what, block, rise, walks, swims) => {
  const { wildlife, world } = testMeadow();
  // For a drop the column is first dug out: a rise of -3 clears 46 to 44 and leaves grass at 43. A
  // rise of 0 replaces the top block, so the lake is water at 46 over a bed at 45.
  for (let y = meadowLevel; y > meadowLevel + rise; y--) world.set(70, y, 64, blockIds.air);
  for (let y = Math.min(meadowLevel, meadowLevel + rise); y <= meadowLevel + rise; y++) world.set(70, y, 64, blockIds[block]);
  // The step is short but crosses from column 69 to 70; within one column `canStep` would say yes
  // without looking.
  const canStep = (swimmer: boolean) => wildlife.canStep({ x: 69.9, z: 64.5 }, 70.1, 64.5, 2, swimmer);
  expect([canStep(false), canStep(true)]).toEqual([walks, swims]);
});

test("a bolting deer moves in every frame", () => {
  const { wildlife } = testMeadow();
  herdAt(wildlife, 70, 64);
  // Two seconds for the flight to get under way before each frame is measured.
  runFor(2, wildlife);
  const [deer] = wildlife.list;
  let { x } = deer;
  runFor(1.5, wildlife, () => {
    expect(deer.x).toBeGreaterThan(x);
    x = deer.x;
  });
});

test("a wounded deer goes down when its time is up, and its herd goes with its last member", () => {
  const { wildlife, hunting } = testMeadow();
  // The mock does the removal, so the deer is marked dead and cannot go down a second time.
  hunting.down.mockImplementation((animal) => wildlife.removeOne(animal));
  herdAt(wildlife, 100, 64);
  // A copy, because the wildlife's own list shrinks as the dead are taken out.
  const herd = [...wildlife.list];
  herd[0].wounded = 0.5;
  runFor(1, wildlife);
  expect(hunting.down.mock.calls).toEqual([[herd[0]]]);
  expect(wildlife.herds).toHaveLength(1);
  for (const deer of herd) wildlife.removeOne(deer);
  // `removeOne` only marks animals and herd; the end of the next update takes them off the lists.
  wildlife.update(0.01);
  expect([wildlife.list, wildlife.herds]).toEqual([[], []]);
});

test("game that no longer belongs here stays while the farmer looks at it", () => {
  const { wildlife, player, sim } = testMeadow();
  // With a deer factor of 0 no herd is wanted, so this one is surplus from the start.
  sim.wildlife.deer = 0;
  herdAt(wildlife, 64, 126);
  // Half a turn from yaw 0 makes the farmer face positive z, where the herd stands. One second
  // holds at least two spawn ticks, so the herd had its chances to go.
  player.yaw = Math.PI;
  runFor(1, wildlife);
  expect(wildlife.herds).toHaveLength(1);
  player.yaw = 0;
  runFor(1, wildlife);
  expect(wildlife.herds).toHaveLength(0);
});

test("a survey of the same place only mends the last one", () => {
  const { wildlife, player } = testMeadow();
  const flowers = { forest: 0, meadow: 0, flowers: 1, fields: 0, water: 0, coast: 0 };
  // The first update makes a survey and starts the four seconds anew, so each run of 4.1 seconds
  // below holds exactly one more.
  wildlife.update(0.01);
  wildlife.hab = { ...flowers };
  runFor(4.1, wildlife);
  // A new survey finds only meadow and counts for 0.2: flowers fall from 1 to 0.8, meadow rises
  // from 0 to 0.2.
  expect([wildlife.hab.flowers, wildlife.hab.meadow]).toEqual([expect.closeTo(0.8), expect.closeTo(0.2)]);
  // A move by the full survey radius of 100 m brings the share to 1, and the new survey replaces
  // the old.
  player.pos[0] -= 100;
  runFor(4.1, wildlife);
  expect([wildlife.hab.flowers, wildlife.hab.meadow]).toEqual([0, expect.closeTo(1)]);
});

test("the graphics factor counts after the cap, and rain keeps insects in", () => {
  const { wildlife, gfx, sim, weather } = testMeadow();
  const rich = { forest: 1, meadow: 1, flowers: 1, fields: 1, water: 1, coast: 1 };
  Object.assign(sim.wildlife, { rabbits: 1, birds: 1, butterflies: 1, bees: 1 });
  gfx.wildlife = 1.25;
  // Gulls are capped at 10, and 10 × 1.25 = 12.5 rounds to 13; butterflies go from 14 to 17.5 and
  // so to 18. Herds and rabbits stay at their caps.
  expect(desiredWildlife(wildlife, rich)).toMatchObject({
    deerHerds: 3,
    rabbit: 9,
    birdFlocks: 4,
    gull: 13,
    butterfly: 18,
    bee: 15,
  });
  weather.rainRate = 3;
  // Rabbits come to 14 × 0.4 = 5.6, which rounds to 6, below their cap.
  expect(desiredWildlife(wildlife, rich)).toMatchObject({ rabbit: 6, birdFlocks: 0, butterfly: 0, bee: 0 });
});

describe("raids", () => {
  function field() {
    const meadow = testMeadow();
    const { farm, sim, wildlife } = meadow;
    for (const x of [60, 61, 62]) farm.tiles.set(tileKey(x, 60), newTile(x, meadowLevel, 60, 0.5));
    for (const tile of farm.tiles.values()) farm.plant(tile, "carrot", 0.3);
    // One frame puts `center` at the farmer and makes the first survey before the deer factor goes
    // up to its limit.
    wildlife.update(0.01);
    sim.wildlife.deer = 1.6;
    const night = () => {
      // Noon opens a new night. The many calls at 23 give a raid left to chance ample room to
      // happen, and show that it happens once only.
      wildlife.hourly(12);
      for (let tries = 0; tries < 500; tries++) wildlife.hourly(23);
    };
    return { ...meadow, night, crops: () => [...farm.tiles.values()].filter(({ crop }) => crop).length };
  }

  test("one raid a night; its report outlasts sleep and a save, and comes in the first morning hour awake", () => {
    const { parts, wildlife, night, crops, hud, sim, game } = field();
    parts.sleeping = true;
    night();
    wildlife.hourly(6);
    expect([crops(), sim.report.mock.calls.length, hud.message.mock.calls]).toEqual([0, 1, []]);
    // A second wildlife in the same game knows only what passed through the JSON copy, so the
    // report must be in the saved section.
    const loaded = new Wildlife(game, () => wildlife.wild);
    loaded.restore(jsonCopy(wildlife.serialize()));
    parts.sleeping = false;
    // Three hours awake, yet the report may come only once.
    for (const hour of [5, 7, 8]) loaded.hourly(hour);
    const report =
      "Deer got into your carrots overnight (3 plants damaged). A fence around the field keeps them out. Permit.";
    expect(hud.message.mock.calls).toEqual([[report, 7]]);
  });

  test("a farmer in the field is told at once, and the deer do not appear beside them", () => {
    const { wildlife, night, hud } = field();
    night();
    expect([hud.message.mock.calls, wildlife.pending]).toEqual([
      [["Deer are in your carrots! A fence around the field keeps them out. Permit.", 8]],
      null,
    ]);
    expect(Math.min(...wildlife.list.map(({ x, z }) => wildlife.threat(x, z)))).toBeGreaterThan(20);
  });

  // biome-ignore format: table
  test.each([[4, 3, { raids: 0, eaten: 0, kept: 1 }], [3, 0, { raids: 1, eaten: 3, kept: 0 }]])(
    "a fence on %i sides leaves %i plants",
    (sides, left, stats) => {
      const { wildlife, world, night, crops } = field();
      for (const [dx, dz] of cardinalSteps.slice(0, sides)) {
        // A side is 17 blocks long and 8 from the middle carrot; swapping `dx` and `dz` for
        // `along` lays it square to its direction. The sides share corners, so four close the
        // ring.
        for (let along = -8; along <= 8; along++) world.set(61 + 8 * dx + along * dz, 47, 60 + 8 * dz + along * dx, blockIds.fence);
      }
      night();
      expect([crops(), wildlife.stats]).toEqual([left, stats]);
    },
  );

  test("bad fields of a save take their defaults", () => {
    const { wildlife } = testMeadow();
    wildlife.restore({ raidTonight: 0, pending: 7, stats: { raids: "many", eaten: 2.7 } });
    // A wrong type gives the default, a fraction is cut to 2, and the missing count becomes 0.
    expect(wildlife.serialize()).toEqual({ raidTonight: false, pending: null, stats: { raids: 0, eaten: 2, kept: 0 } });
  });
});
