/*
 * Checks where the local lights place their box, when they build again, how the eye adapts, and
 * which lamps, fires and headlights shine. A stub game supplies the state; a test alters it, lets
 * `settle` run the frames a build needs, and reads what is then bound to the renderer. The bulbs
 * and the barrel of the rink are checked on `pointSources` directly, with the same stub.
 */
import { describe, expect, it } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import { fillBox, groundWorld } from "../../core/world/test-worlds";
import { createTestGl } from "../gl/test-gl";
import { createFrameEnv } from "../sky/environment";
import { type LightsGame, LocalLights } from "./local-lights";
import { pointSources } from "./point-sources";

function setUp() {
  const fake = createTestGl();
  const game = {
    world: groundWorld(undefined, (world) => {
      // A closed room with walls one block thick around the player's start. The test of the dark
      // room needs it shut on all sides.
      fillBox(world, [4, 4, 4], [12, 9, 12], blockIds.planks);
      fillBox(world, [5, 5, 5], [11, 8, 11], 0);
    }),
    mode: "farmer" as LightsGame["mode"],
    prevMode: null,
    driving: false,
    env: createFrameEnv(),
    renderer: { gl: fake.gl, light: null } as LightsGame["renderer"],
    gfx: { lamps: 64 },
    lightMask: new Uint8Array(32 * 32).fill(255),
    player: { pos: [8, 5, 8] as [number, number, number] },
    ride: { x: 0, y: 0, z: 0 },
    god: { cam: { tx: 20, tz: 20 } },
    sim: { time: { hour: 12 } },
    kitchen: { fires: () => [] },
    winter: {
      rink: { cx: 100, cz: 200, y: 40 },
      rinkOn: false,
      rinkFill: null,
      // biome-ignore format: table
      rinkProps: () => ({ posts: [[0, 0, 0], [4, 0, 0]], pairs: [[0, 1]], barrel: [90, 190] }),
      shanty: { placed: false, y: 0 },
      toWorld: (x, z) => [x, z],
    } as LightsGame["winter"],
  };
  const lights = new LocalLights(game);
  /** Frames without time until any build must be done; answers what the renderer gets. */
  const settle = () => {
    for (let frame = 0; frame < 1000; frame++) lights.update(0);
    lights.bind(game.renderer, game.env);
    return game.renderer.light;
  };
  return { fake, game, lights, settle };
}

it("moves its box only once the player has strayed a fifth of it", () => {
  const { game, settle } = setUp();
  expect(settle()?.o).toEqual([-24, -10, -24]);
  // 12 blocks along x are less than a fifth of 64, which is 12.8. The climb of 7 does not move the
  // box either, though it is more than a fifth of the height of 32.
  game.player.pos = [20, 12, 8];
  expect(settle()?.o).toEqual([-24, -10, -24]);
  // 13 blocks are more than 12.8, so the box is centred anew: 21 - 32 = -11.
  game.player.pos = [21, 5, 8];
  expect(settle()?.o).toEqual([-11, -10, -24]);
});

// The corner lies half a box, 32 by 16 by 32, below the centre. The player's own place at x 8, z 8
// counts in neither mode.
it.each([
  ["title", [504 - 32, 60 - 16, 534 - 32]],
  ["god", [20 - 32, 6 - 16, 20 - 32]],
] as const)("centres on what the camera looks at in the mode %s", (mode, corner) => {
  const { game, settle } = setUp();
  game.mode = mode;
  expect(settle()?.o).toEqual(corner);
});

it("builds again at dusk even while time stands still, and not when nothing has changed", () => {
  const { fake, game, lights, settle } = setUp();
  const first = settle()?.tex;
  const uploads = fake.argsOf("texSubImage3D").length;
  lights.update(1);
  // Publishing swaps the volume's two textures, so the same texture and an unchanged count of
  // uploads together show that nothing was built.
  expect(settle()?.tex).toBe(first);
  expect(fake.argsOf("texSubImage3D")).toHaveLength(uploads);
  game.env.glow = 0.5;
  expect(settle()?.k[0]).toBe(1);
  expect(game.renderer.light?.tex).not.toBe(first);
});

it("makes a new volume for a new setting, and keeps nothing of a valley that is released", () => {
  const { fake, game, lights, settle } = setUp();
  settle();
  game.gfx.lamps = 96;
  expect(settle()?.s).toEqual([96, 48, 96]);
  // The new volume's texture and its spare; the old pair must be gone.
  expect(fake.live.size).toBe(2);
  lights.release();
  expect([fake.live.size, game.renderer.light, game.world.onChange]).toEqual([0, null, null]);
});

it("opens the eye by and by in a dark room, and at once for a still picture", () => {
  const { lights, settle } = setUp();
  const exposureAfter = (dt: number) => {
    // A fresh environment each time, so any progress of the adaptation has to be remembered by
    // `lights`.
    const env = { ...createFrameEnv(), exposure: 1 };
    lights.adapt(env, [8, 6.6, 8], dt);
    return env.exposure;
  };
  settle();
  // The room asks for an exposure of 3.05. A tenth of a second covers 0.16 of the 2.05 that
  // separate it from 1, which gives 1.328.
  expect(exposureAfter(0.1)).toBeCloseTo(1 + 0.16 * 2.05);
  // After this the eye goes all the way even though no time passes.
  lights.finish();
  expect(exposureAfter(0)).toBeCloseTo(3.05);
});

describe("headlights", () => {
  // Gloom needs an overcast above 0.8, so exactly 0.8 lights nothing.
  it.each([
    { sky: { glow: 1 }, spots: 6 },
    { sky: { overcast: 0.81, day: 0.5 }, spots: 6 },
    { sky: { overcast: 0.8, day: 0.5 }, spots: 0 },
  ])("$spots shine under $sky", ({ sky, spots }) => {
    const { game, lights, settle } = setUp();
    Object.assign(game.env, sky);
    // Offered farthest first, from 80 to 10, so the nearest six are found only by sorting.
    for (let car = 8; car > 0; car--) lights.car("car_van", 10 * car, 0, 0, 0);
    lights.pickSpots([0, 0, 0]);
    expect(settle()?.n).toBe(spots);
    // Cars are heard in daylight too. The one at 70 is left out, as the range ends just before it.
    expect(lights.near.map(([distance]) => distance)).toEqual([10, 20, 30, 40, 50, 60]);
  });

  it("sit at the vehicle's front, and last for one frame", () => {
    const { game, lights, settle } = setUp();
    game.env.glow = 1;
    // At exactly 110 this car is out of range for a spot, and the pickup, being the player's
    // truck, is never heard.
    lights.car("vcar_black", 110, 0, 0, 0);
    lights.car("pickup", 5, 1, 0, Math.PI / 2, 1.3);
    lights.pickSpots([0, 0, 0]);
    const light = settle();
    expect([light?.n, lights.near]).toEqual([1, []]);
    // Facing along x, the lamp sits at 5 + 2.45 + 0.1 = 7.55 and at a height of 1 + 1.1 = 2.1.
    expect([...(light?.spotP.subarray(0, 4) ?? [])]).toEqual([7.55, 2.1, 0, 26].map((value) => expect.closeTo(value)));
    expect([...(light?.spotD.subarray(0, 4) ?? [])]).toEqual(
      [0.99, -0.13, 0, 3.12].map((value) => expect.closeTo(value)),
    );
    // No car was offered since the last pick, which emptied the list.
    lights.pickSpots([0, 0, 0]);
    expect(settle()?.n).toBe(0);
  });
});

it.each([
  [7, 1],
  [8, 0],
  [16, 0],
  [17, 1],
])("at %i o'clock hangs %i bulbs over the open rink, whose barrel always burns", (hour, bulbs) => {
  const { game } = setUp();
  const { lamps, fires } = pointSources(
    { ...game, sim: { time: { hour } }, winter: { ...game.winter, rinkOn: true } },
    false,
  );
  // The bulb hangs midway between posts 4 apart: 100 + 2 = 102. With 0 bulbs the expected list is
  // empty.
  expect(lamps).toEqual(Array(bulbs).fill([102, expect.closeTo(43.45 - 0.37), 200, 150]));
  expect(fires).toEqual([[90, 41.9, 190, 235]]);
});
