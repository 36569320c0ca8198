/*
 * Runs a real Underfoot over a fake GL context and a hand-made game object, frame by frame, and
 * checks the prints, the log and the grass pushers it leaves. Each test changes the game's fields
 * between frames, and the next update picks the changes up. The first update sees a new world and
 * releases everything, tracks and trail included. That is why a frame has to run before any
 * landing or step whose marks are to be checked.
 */
import { describe, expect, it } from "vitest";
import type { PersonDrawn } from "../../api/town";
import type { MutableVec3 } from "../../core/vec";
import { groundWorld } from "../../core/world/test-worlds";
import { createTestGl } from "../gl/test-gl";
import { Renderer } from "../renderer/renderer";
import { createFrameEnv } from "../sky/environment";
import { Underfoot } from "./underfoot";
import type { UnderfootGame } from "./underfoot-game";

/**
 * The default is full snow at -2 degrees; the grass tests pass 0 to get at the bare ground.
 */
function setUp(snow = 1) {
  const fake = createTestGl();
  // ride and boat share this one object, which is how the game says that the player is in the
  // boat.
  const boat = { x: 1, z: 1 };
  const pos: MutableVec3 = [4, 5, 16];
  // Due east at 4, under the 5.2 where running begins.
  const vel: MutableVec3 = [4, 0, 0];
  const game = {
    renderer: new Renderer(fake.canvas),
    world: groundWorld(),
    env: { ...createFrameEnv(), snow, snowDepth: 0.2 },
    mode: "farmer" as UnderfootGame["mode"],
    prevMode: null,
    driving: false,
    peopleDrawn: [] as PersonDrawn[],
    audio: { ctx: null, sfx: null, white: null, brown: null, noise() {}, tone() {} },
    sim: { time: { season: 3, totalHours: 500 }, weather: { temp: -2 } },
    player: { pos, vel, yaw: 0, onGround: true, inWater: false, flying: false, skates: false, crouching: false },
    ride: boat,
    boat,
    farm: { cows: [] as { x: number; z: number }[] },
    wildlife: { list: [] as { type: string; x: number; z: number; dead?: boolean }[] },
  };
  const underfoot = new Underfoot(game);
  // Reads pos anew each time, so moving pos moves the eye, 1.6 above the feet, along with the
  // player.
  const frame = () => underfoot.update(0.1, [pos[0], pos[1] + 1.6, pos[2]]);
  /** Six metres toward the east. */
  const walk = (move = (metres: number) => (pos[0] += metres)) => {
    // The frame comes before the move, so the 97 frames see 0 to 6 metres inclusive. Steps of 1/16
    // add up without rounding error.
    for (let step = 0; step <= 96; step++) {
      frame();
      move(1 / 16);
    }
  };
  // Eight slots of four numbers each. A slot whose fourth number is 0 is idle and left out;
  // rounding makes the rest comparable with plain decimals.
  const pushers = () =>
    Array.from({ length: 8 }, (_, index) => [...underfoot.carpet.push.subarray(4 * index, 4 * index + 4)])
      .filter((pusher) => pusher[3] > 0)
      .map((pusher) => pusher.map((value) => Number(value.toFixed(2))));
  return { fake, game, underfoot, frame, walk, pushers };
}

describe("prints", () => {
  // Eight, six and twelve prints in six metres mean strides of 0.75, 1 and 0.5 metres. The dusting
  // sits exactly on leastSnowUnderfoot, which snow has to exceed.
  it.each([
    { name: "walking", player: {}, prints: 8 },
    { name: "running", player: { vel: [6, 0, 0] }, prints: 6 },
    { name: "crouching", player: { crouching: true }, prints: 12 },
    { name: "skating", player: { skates: true }, prints: 0 },
    { name: "on a dusting", player: {}, snow: 0.25, prints: 0 },
  ])("$name leaves $prints in six metres", ({ player, snow, prints }) => {
    const { game, underfoot, walk } = setUp(snow);
    Object.assign(game.player, player);
    walk();
    // Walking east, the left foot lands at 16 - 0.12 and the right at 16 + 0.12, and the left goes
    // first.
    expect(underfoot.tracks.list.map(({ z }) => z)).toEqual(
      Array.from({ length: prints }, (_, index) => (index % 2 ? 16.12 : 15.88)),
    );
  });

  it("follow a townsperson, and are not confused by the dog that shares the id", () => {
    const { game, underfoot, walk } = setUp();
    const person = { id: 3, x: 4, y: 5, z: 10 };
    // The object itself is pushed, so moving person.x is seen by the next frame. The dog and the
    // player stand still and must add nothing to the eight prints.
    game.peopleDrawn.push(person, { id: 3, dog: true, x: 6, y: 5, z: 11 });
    walk((metres) => (person.x += metres));
    expect(underfoot.tracks.list).toHaveLength(8);
    expect(underfoot.tracks.list[0]).toMatchObject({ x: 4.75, y: 5, depth: expect.closeTo(1.2 * 0.9) });
    // A precision of 0.5 digits allows about 0.16 radians either way.
    expect(underfoot.tracks.list[0].yaw).toBeCloseTo(Math.PI / 2, 0.5);
  });

  // Two values per row because a landing prints both feet. The numbers fit a steady fade from 1:
  // 0.1 an hour in dry weather, 1.8 under snowfall, which finishes a print before 0.6 hours. Snow
  // melted to 0.02 clears them at once.
  it.each([
    { weather: { snowFall: false }, hours: 5, fresh: [0.5, 0.5] },
    { weather: { snowFall: true }, hours: 0.25, fresh: [0.55, 0.55] },
    { weather: { snowFall: true }, hours: 0.6, fresh: [] },
    { weather: { snow: 0.02 }, hours: 0, fresh: [] },
  ])("of a landing are $fresh after $hours hours with $weather", ({ weather, hours, fresh }) => {
    const { game, underfoot, frame } = setUp();
    // Without this frame the update after the landing would be the first one, and would throw the
    // new prints away.
    frame();
    underfoot.land(6);
    Object.assign(game.env, weather);
    game.env.air.rain = 1;
    game.sim.time.totalHours += hours;
    frame();
    expect(underfoot.tracks.list.map((print) => print.fresh)).toEqual(fresh.map((value) => expect.closeTo(value)));
  });

  it("are capped, drawn in one call, and left behind with their valley", () => {
    const { fake, game, underfoot, frame } = setUp();
    frame();
    // 170 landings make 340 prints, of which 320 survive, and 170 log entries, of which 24 do.
    for (let landing = 0; landing < 170; landing++) underfoot.land(6);
    frame();
    // Pass 1 belongs to the prints, as Underfoot creates the carpet before them.
    game.renderer.extraPasses[1](fake.gl, game.env, "opaque", game.renderer, true);
    expect(fake.argsOf("drawArraysInstanced")).toEqual([["TRIANGLE_STRIP", 0, 4, 320]]);
    expect(underfoot.log).toHaveLength(24);
    game.world = groundWorld();
    frame();
    expect(underfoot.tracks.list).toEqual([]);
  });
});

describe("the grass", () => {
  it("parts for the player, the last steps, and the nearest of the living", () => {
    const { game, underfoot, frame, pushers } = setUp(0);
    frame();
    // The first step is a left one, hence z = 15.88. One frame of 0.1 seconds then ages it, which
    // lowers its strength to 0.86.
    underfoot.step();
    // The cow at 14 is in reach and the one at 22 is not; the dead deer and the frog must not show
    // up either.
    game.farm.cows.push({ x: 14, z: 16 }, { x: 22, z: 16 });
    game.wildlife.list.push({ type: "deer", x: 9, z: 16 }, { type: "deer", x: 5, z: 16, dead: true });
    game.wildlife.list.push({ type: "frog", x: 6, z: 16 });
    frame();
    // biome-ignore format: table
    expect(pushers()).toEqual([[4, 16, 0.75, 1], [4, 15.88, 0.55, 0.86], [9, 16, 0.8, 1], [14, 16, 0.9, 1]]);
    expect(underfoot.log).toEqual([{ what: "step", kind: "grass", sound: "grass: a soft swish", block: "grass" }]);
  });

  it("parts for the truck but not for the boat", () => {
    const { game, frame, pushers } = setUp(0);
    game.driving = true;
    frame();
    expect(pushers()).toEqual([]);
    // A new object is no longer the boat, so the vehicle counts, and the driver gets no pusher of
    // his own.
    game.ride = { x: 7, z: 8 };
    frame();
    expect(pushers()).toEqual([[7, 8, 2.2, 1]]);
  });

  // The ceiling is measured from the ground to the eye, so height 17 means an eye at 18.6.
  it.each([
    ["farmer", 5, true],
    ["farmer", 17, false],
    ["god", 5, false],
  ] as const)("in the mode %s at height %i is drawn: %s", (mode, y, drawn) => {
    const { game, underfoot, frame } = setUp(0);
    game.mode = mode;
    game.player.pos[1] = y;
    frame();
    underfoot.carpet.buildAll();
    expect(underfoot.carpet.want.length > 0).toBe(drawn);
  });
});
