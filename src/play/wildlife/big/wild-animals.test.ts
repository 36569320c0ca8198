import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import type { Bear, Beaver, BigAnimal, Cougar, Gator, Goat } from "../../../api/creatures";
import type { EntitiesApi } from "../../../api/entities";
import { blockIds } from "../../../core/blocks/registry";
import { forEachColumn, planeLength } from "../../../core/geometry";
import { span } from "../../../core/math";
import { makeRng } from "../../../core/rng";
import { timeAt } from "../../../core/time";
import { beaverPond } from "../../../core/valley/layout";
import { skiLift } from "../../../core/valley/ski-lift";
import { spawnHerd } from "../herd-spawn";
import { meadowLevel, runFor, testMeadow } from "../test-meadow";
import { Wildlife } from "../wildlife";
import { newPredator, newRoamer } from "./range";
import { WildAnimals } from "./wild-animals";

beforeEach(() => void vi.spyOn(Math, "random").mockImplementation(makeRng(3)));
afterEach(() => void vi.restoreAllMocks());

/** The meadow, where nothing comes by itself. The farmer stands at 64, 64. */
function stage() {
  const meadow = testMeadow();
  const { game } = meadow;
  Object.assign(game.sim, { lots: {} });
  game.player.health = 100;
  const wildlife = new Wildlife(game, (owner) => new WildAnimals(owner, game));
  wildlife.spawnT = Infinity;
  meadow.hunting.down.mockImplementation((animal) => wildlife.removeOne(animal));
  const add = <Animal extends BigAnimal>(animal: Animal) => {
    wildlife.list.push(animal);
    return animal;
  };
  /** The modes that it goes through. */
  const follow = (animal: { mode: string }, seconds: number) => {
    const modes = [animal.mode];
    runFor(seconds, wildlife, () => void (modes.at(-1) === animal.mode || modes.push(animal.mode)));
    return modes;
  };
  return { ...meadow, wildlife, add, follow };
}

const east = (metres: number) => ({ x: 64 + metres, z: 64, g: meadowLevel });
// biome-ignore format: table
const make = {
  goat: (metres: number): Goat => ({ ...newRoamer(east(metres), 9), type: "goat", mode: "graze", band: east(metres), kid: false, look: 5, gz: 0 }),
  cougar: (metres: number): Cougar => ({ ...newPredator(east(metres), 4, 1, 58), type: "cougar", mode: "prowl", spooked: false }),
  bear: (metres: number, s = 1): Bear => ({ ...newPredator(east(metres), 9, s, 150), type: "bear", mode: "forage", huffed: false, hurt: false }),
  gator: (metres: number): Gator => ({ ...newRoamer(east(metres), 9), type: "gator", mode: "bask", s: 1, hissT: 0 }),
  beaver: (metres: number): Beaver => ({ ...newRoamer(east(metres), 9), type: "beaver", mode: "gnaw" }),
};

// biome-ignore format: table
test.each([
  ["goat", 21, false, ["graze", "flee"]],
  ["goat", 14, true, ["graze"]],
  ["goat", 13, true, ["graze", "flee"]],
  ["cougar", 50, false, ["prowl", "watch"]],
  ["cougar", 21, false, ["prowl", "flee"]],
  ["bear", 46, false, ["forage"]],
  ["bear", 12, false, ["forage", "watch"]],
  ["bear", 8, false, ["forage", "watch", "bluff", "leave"]],
  ["beaver", 15, false, ["gnaw"]],
  ["beaver", 13, false, ["gnaw", "under"]],
] as const)("a %s at %i m (crouching: %s) goes through %j", (kind, metres, crouching, modes) => {
  const { add, follow, player, game } = stage();
  player.crouching = crouching;
  expect(follow(add(make[kind](metres)), 2)).toEqual(modes);
  expect(game.player.health).toBe(100);
});

test("a basking gator slides into the water beside it, and floats there", () => {
  const { add, follow, world } = stage();
  forEachColumn({ x0: 76, z0: 40, x1: 110, z1: 90 }, (x, z) => world.set(x, meadowLevel, z, blockIds.water));
  const gator = add(make.gator(10));
  expect(follow(gator, 3)).toEqual(["bask", "slide", "swim"]);
  expect(gator.y).toBeCloseTo(meadowLevel + 0.66);
});

test("a turtle on the sand goes back to the sea, and a stray beaver to its pond", () => {
  const { add, follow } = stage();
  expect(follow(add({ ...newRoamer(east(20), 9), type: "turtle", mode: "swim" }), 1)).toEqual(["swim", "down"]);
  const beaver = add<Beaver>({ ...make.beaver(30), mode: "swim" });
  const toPond = () => planeLength(beaver.x - beaverPond.cx, beaver.z - beaverPond.cz);
  const before = toPond();
  follow(beaver, 5);
  expect(before - toPond()).toBeGreaterThan(5);
});

describe("a wounded animal", () => {
  test.each([
    [0.85, 64],
    [1.34, 57],
  ])("a bear of size %f mauls once, leaves %i health, and dies as the player's kill", (size, health) => {
    const { add, follow, wildlife, game, hunting } = stage();
    const bear = add(make.bear(30, size));
    wildlife.wild.charge(bear);
    wildlife.gunshot(64, 64);
    expect(follow(bear, 14)).toEqual(["charge", "retreat"]);
    expect([game.player.health, game.dmgCause]).toEqual([health, "A wounded bear caught you."]);
    expect(hunting.down.mock.calls).toEqual([[bear]]);
  });

  test.each([
    ["who stands on a roof", [64, meadowLevel + 7, 64], false],
    ["in the truck", [64, meadowLevel + 1, 64], true],
  ])("a bear cannot reach a player %s", (_where, pos, driving) => {
    const { add, wildlife, game } = stage();
    Object.assign(game, { driving });
    game.player.pos.splice(0, 3, ...pos);
    wildlife.wild.charge(add(make.bear(20)));
    runFor(13, wildlife);
    expect(game.player.health).toBe(100);
  });

  test("a bear does not charge through a wall", () => {
    const { add, wildlife, world, game } = stage();
    for (const z of span(0, 127)) world.set(70, meadowLevel + 2, z, blockIds.planks);
    wildlife.wild.charge(add(make.bear(20)));
    runFor(13, wildlife);
    expect(game.player.health).toBe(100);
  });

  test("is never left behind, dropped with its herd or gone with its flight", () => {
    const { add, wildlife, player, hunting } = stage();
    spawnHerd(wildlife, east(30));
    const [deer] = wildlife.list;
    const [cougar, bear] = [add(make.cougar(20)), add(make.bear(40))];
    add(make.goat(40));
    deer.wounded = cougar.wounded = 8.9;
    wildlife.wild.charge(bear);
    wildlife.gunshot(64, 64);
    player.pos[0] = -200;
    wildlife.dropOne("bear", 0);
    runFor(10, wildlife);
    expect(hunting.down.mock.calls.map(([animal]) => animal.type).sort()).toEqual(["bear", "cougar", "deer"]);
    expect([wildlife.list, wildlife.herds]).toEqual([[], []]);
  });
});

test.each([
  ["a winter noon", 22 * 24 + 12, 2.2],
  ["a winter evening", 22 * 24 + 16.5, 0],
  ["an autumn noon", 15 * 24 + 12, 0],
])("in a second of %s the lift moves as it should", (_when, hours, metres) => {
  const { game, wildlife } = stage();
  Object.assign(game.sim, { time: timeAt(hours), lots: { ski: { status: "built" } } });
  Object.assign(wildlife, { center: [430, 60, 230], _dtLift: 1 });
  const bars: number[] = [];
  const add: EntitiesApi["add"] = (name, _x, _y, z) => void (name === "tbar" && bars.push(z));
  wildlife.wild.drawLift({ add } as EntitiesApi);
  expect(bars).toHaveLength(17);
  expect(skiLift.bottom[1] + 0.5 - bars[0]).toBeCloseTo(metres, 1);
});
