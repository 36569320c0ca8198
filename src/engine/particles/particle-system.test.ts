/*
 * Drives a real particle system on a fake WebGL context and checks what is left in its pool, or
 * what it sends to the context. Each test takes a fresh set of helpers from `setUp`: `spawn` fills
 * slots directly, `run` steps whole frames, `alive` and `counts` read the pool, and `draw` calls
 * the pass that the system registered. Time passes only through the `dt` given to `run`, so a test
 * decides exactly how much its particles age. Where chance matters, `Math.random` is pinned to one
 * value.
 */
import { afterEach, describe, expect, it, vi } from "vitest";
import type { Emitter } from "../../api/weather";
import { createTestGl } from "../gl/test-gl";
import { Renderer } from "../renderer/renderer";
import { createFrameEnv } from "../sky/environment";
import { particleKinds } from "./kinds";
import { ParticleSystem } from "./particle-system";
import { particleCapacity } from "./pool";

// Several tests pin `Math.random`; left in place, that would leak into the next test's jitter,
// thinning and dust.
afterEach(() => vi.restoreAllMocks());

function setUp() {
  const fake = createTestGl();
  const renderer = new Renderer(fake.canvas);
  const particles = new ParticleSystem(renderer);
  // With `dt` 0 a frame tops up the weather but ages nothing and makes no smoke or dust.
  const calm = { dt: 0, emitters: [] as Emitter[], rain: 0, aqi: 0, snowFall: false, timeScale: 1, windX: 0 };
  const run = (frames: number, changes: Partial<typeof calm> = {}) => {
    const { dt, emitters, rain, aqi, snowFall, timeScale, windX } = { ...calm, ...changes };
    for (let frame = 0; frame < frames; frame++) {
      particles.update(dt, emitters, [windX, 0], [0, 0, 0], { day: 1, snowFall }, rain, aqi, timeScale);
    }
  };
  // Half-size 1 growing to 3 and alpha 0.5 are the base of the numbers expected in the drawing
  // test.
  const spawn = (kind: number, { vy = 0, life = 10, forced = false } = {}) =>
    particles.spawn(kind, 0, 0, 0, 0, vy, 0, life, 1, 3, [1, 1, 1, 0.5], forced);
  // `counts` covers only puffs, streaks and flakes, so other kinds are counted from the slots
  // below `n`.
  const alive = (kind: number) => particles.kind.subarray(0, particles.n).filter((found) => found === kind).length;
  // The constructor of `ParticleSystem` pushes its pass, which must be first in the list here.
  const draw = () => renderer.extraPasses[0](fake.gl, createFrameEnv(), "transparent", renderer, false);
  return { fake, particles, run, spawn, alive, draw };
}

describe("weather", () => {
  it.each([
    { wx: 3, rain: 0.5, snowFall: false, streak: 350, flake: 0 },
    { wx: 1, rain: 0.5, snowFall: false, streak: 105, flake: 0 },
    { wx: 3, rain: 50, snowFall: false, streak: 4500, flake: 0 },
    { wx: 3, rain: 0, snowFall: true, streak: 0, flake: 300 },
    { wx: 2, rain: 50, snowFall: true, streak: 0, flake: 2160 },
  ])("keeps $streak streaks and $flake flakes at rain $rain, setting $wx", ({ wx, streak, flake, ...weather }) => {
    const { particles, run } = setUp();
    // A `keep` of 0.25 must not change the counts: only `wx` scales rain and snow, as in floor(350
    // * 0.3) = 105.
    Object.assign(particles, { wx, keep: 0.25 });
    // New particles are capped per frame: 4500 streaks at 400 a frame need 12 frames, 2160 flakes
    // at 260 need 9.
    run(20, weather);
    expect(particles.counts).toEqual({ puff: 0, streak, flake });
  });

  it("takes all flakes away when the snow stops, and lets the rain fall out of its box", () => {
    const { run, alive } = setUp();
    run(2, { rain: 1 });
    run(2, { snowFall: true });
    run(1);
    expect([alive(particleKinds.streak), alive(particleKinds.flake)]).toEqual([700, 0]);
    // These 2.5 seconds are less than a streak's life of 3, but at 26 m/s or more it falls at
    // least 65 m, past the 40 m height of the box.
    run(25, { dt: 0.1 });
    expect(alive(particleKinds.streak)).toBe(0);
  });

  it.each([
    [90, 0],
    [290, 10],
  ])("at an air quality index of %i raises %i motes in ten frames", (aqi, motes) => {
    const { run, alive } = setUp();
    // At index 290 the chance is 1 * 0.02 * 60 = 1.2, so each frame is sure to raise a mote; at 90
    // it is 0.
    run(10, { dt: 0.02, aqi });
    expect(alive(particleKinds.mote)).toBe(motes);
  });
});

describe("smoke", () => {
  const chimney: Emitter = { id: "a", x: 0, y: 0, z: 0, kind: "home", intensity: 1 };

  it.each([
    { timeScale: 1, puffs: 1, life: 9 },
    { timeScale: 240, puffs: 19, life: 9 / Math.sqrt(12) },
  ])("carries fractions over, and comes faster but shorter at time scale $timeScale", ({ timeScale, puffs, life }) => {
    vi.spyOn(Math, "random").mockReturnValue(0.5);
    const { particles, run } = setUp();
    // One second at 1.6 puffs a second owes 1.6, so one puff; pace is capped at 12, which owes
    // 19.2.
    run(100, { dt: 0.01, emitters: [chimney], timeScale });
    expect(particles.counts.puff).toBe(puffs);
    expect(particles.life[0]).toBeCloseTo(life);
  });

  it("rises and takes up the wind", () => {
    const { particles, run, spawn } = setUp();
    spawn(particleKinds.puff, { vy: 1, life: 60 });
    run(300, { dt: 0.1, windX: 5 });
    expect(particles.vx[0]).toBeCloseTo(4, 1);
    // The expected height is 2.86 + 4.5 = 7.36, and a precision of 0 digits allows an error below
    // 0.5.
    expect(particles.py[0]).toBeCloseTo(1 / 0.35 + 0.15 * 30, 0);
  });
});

describe("the pool", () => {
  it("thins specks and enlarges the rest, but never weather, lightning or what is forced", () => {
    const { particles, spawn } = setUp();
    particles.keep = 0.25;
    const random = vi.spyOn(Math, "random").mockReturnValue(0.9);
    // A roll of 0.9 is not below `keep`, so every kind that may be thinned is dropped.
    for (let kind = 0; kind <= 8; kind++) spawn(kind);
    spawn(particleKinds.clod, { forced: true });
    random.mockReturnValue(0.1);
    spawn(0);
    const { streak, flake, bolt, clod, mote } = particleKinds;
    expect([...particles.kind.subarray(0, particles.n)]).toEqual([streak, flake, bolt, clod, mote]);
    // The forced clod keeps its size, while the speck that survived thinning grows by 0.25 **
    // -0.25, the square root of 2.
    expect([particles.size0[3], particles.size0[4]]).toEqual([1, expect.closeTo(Math.SQRT2)]);
  });

  it("drops what does not fit, and reuses the slots of the dead", () => {
    const { run, spawn, alive } = setUp();
    spawn(particleKinds.spark, { life: 0.05 });
    // The spark holds one slot, so the last six motes find no room.
    for (let count = 0; count < particleCapacity + 5; count++) spawn(particleKinds.mote);
    expect(alive(particleKinds.mote)).toBe(particleCapacity - 1);
    run(1, { dt: 0.1 });
    spawn(particleKinds.clod);
    spawn(particleKinds.clod);
    expect(alive(particleKinds.clod)).toBe(1);
  });

  it("lets a leaf lie for three seconds where it lands", () => {
    const { particles, run, spawn, alive } = setUp();
    particles.landAt = (_x, y) => y < -0.5;
    spawn(particleKinds.leaf, { vy: -1, life: 30 });
    run(30, { dt: 0.1 });
    // The second argument of `closeTo` counts digits, not metres: 0.5 allows an error of about
    // 0.16.
    expect([alive(particleKinds.leaf), particles.py[0]]).toEqual([1, expect.closeTo(-0.5, 0.5)]);
    run(10, { dt: 0.1 });
    expect(alive(particleKinds.leaf)).toBe(0);
  });
});

it("draws the rain last, in a draw of its own, and nothing when the pool is empty", () => {
  const { fake, run, spawn, draw } = setUp();
  draw();
  expect(fake.argsOf("drawArraysInstanced")).toEqual([]);

  spawn(particleKinds.streak, { vy: -1 });
  spawn(particleKinds.puff, { life: 0.4 });
  spawn(particleKinds.mote);
  run(1, { dt: 0.1 });
  draw();
  expect(fake.argsOf("drawArraysInstanced").map((args) => args[3])).toEqual([2, 1]);
  // A record is 12 floats or 48 bytes, so the streak, spawned first but drawn last, starts after
  // two records.
  expect(fake.argsOf("vertexAttribPointer").at(-3)?.at(-1)).toBe(2 * 48);
  const records = fake.argsOf("bufferSubData")[0][2] as Float32Array;
  // A quarter through its life the puff is half grown.
  expect([records[3], records[7], records[11]]).toEqual([2, 0.5 * 0.75 ** 2, -2]);
  // The third record starts at float 24; its floats 8 to 10 hold the streak's velocity.
  expect([...records.subarray(32, 36)]).toEqual([0, -1, 0, 18]);
});
