/*
 * Checks that a light volume publishes the same bytes whichever way it is solved, builds again
 * when an edit can alter its light, and drops a build that is overtaken. Each test gets a small
 * world, a recording GL context and workers that hold their messages, so it can change things
 * between the sending of a snapshot and its answer. Steps drive the volume, and its uploads are
 * kept as plain bytes for comparison.
 */
import { describe, expect, it, vi } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import { groundWorld } from "../../core/world/test-worlds";
import { createTestGl } from "../gl/test-gl";
import { LightVolume, rebuildReasons } from "./light-volume";
import type { LightWorker } from "./worker-link";

/** Runs the worker's real source text, but only when the test says so. */
class HeldWorker implements LightWorker {
  onmessage: LightWorker["onmessage"] = null;
  onerror: LightWorker["onerror"] = null;
  onmessageerror: LightWorker["onmessageerror"] = null;
  terminate = vi.fn();
  readonly inbox: unknown[] = [];
  /**
   * Plays the worker's `self`: the source text puts its own handler in `onmessage`, and replies go
   * to whatever handler the page has set by then.
   */
  private readonly scope = {
    onmessage: (_event: { data: unknown }) => {},
    postMessage: (data: unknown) => Reflect.apply(this.onmessage ?? (() => {}), this, [{ data }]),
  };

  constructor(source: string) {
    new Function("self", source)(this.scope);
  }

  postMessage(message: unknown): void {
    // Copied as a real worker's port would, so that nothing the page does to the snapshot
    // afterwards can reach it.
    this.inbox.push(structuredClone(message));
  }

  /**
   * Delivers the oldest held message; the reply has reached the page before this returns.
   */
  answer(): void {
    this.scope.onmessage({ data: this.inbox.shift() });
  }
}

function setUp({ withWorker = true, msPerLook = 0 } = {}) {
  const textures: number[][] = [];
  // The bytes come in parts, and are gone once the volume has them.
  const texSubImage3D = (...args: [...numbers: number[], bytes: Uint8Array]) => {
    const [firstLayer, bytes] = [args[4], args[args.length - 1] as Uint8Array];
    if (firstLayer === 0) textures.push([]);
    textures[textures.length - 1].push(...bytes);
  };
  const fake = createTestGl({ texSubImage3D });
  const world = groundWorld();
  world.set(8, 7, 8, blockIds.lamp);
  const workers: HeldWorker[] = [];
  const workerFactory = (source: string) => workers[workers.push(new HeldWorker(source)) - 1];
  let clock = 0;
  // A step looks once at the start and once after each slice. At 1 ms a look it does two slices,
  // since 2 spent and 1 for another exceed the budget of 2.5. At 0 the budget never runs out.
  const now = () => (clock += msPerLook);
  const volume = new LightVolume(fake.gl, 16, 8, 16, withWorker ? { now, workerFactory } : { now, workerSource: "" });
  volume.glowOn = true;
  // The box spans y 2 to 9, with the lamp inside. The corner outlives the binding of the world in
  // the first step, which leaves `nextOrigin` alone.
  volume.request(rebuildReasons.blocks, [0, 2, 0]);
  const uploads = () => textures;
  const settle = () => {
    let steps = 0;
    for (; volume.busy() && steps < 1000; steps++) {
      volume.step(world);
      if (workers.at(-1)?.inbox.length) workers.at(-1)?.answer();
    }
    return steps;
  };
  return { fake, world, volume, workers, uploads, settle };
}

it("gets the same bytes from the worker, from slices on the page, and at once", () => {
  const [worker, sliced, atOnce] = [setUp(), setUp({ withWorker: false, msPerLook: 1 }), setUp()];
  expect(worker.volume.skyAt(3, 6, 3)).toBeNull();
  // The first step posts the snapshot; the second uploads and publishes the answer.
  expect(worker.settle()).toBe(2);
  expect(sliced.settle()).toBeGreaterThan(20);
  atOnce.volume.finish(atOnce.world);
  expect(worker.uploads()).toHaveLength(1);
  expect(sliced.uploads()).toEqual(worker.uploads());
  expect(atOnce.uploads()).toEqual(worker.uploads());
  // Open air, an opaque cell, and a point below the box, where the sky counts as open.
  expect([6, 3, 1].map((y) => worker.volume.skyAt(3, y, 3))).toEqual([1, 0, 1]);
});

// With x from 0 to 15 and y from 2, x = 16 and y = 1 lie outside, but y = 20 stands in the way of
// the sky. Stone and grass do the same to light.
it.each([
  ["stone for grass", 3, 4, 3, blockIds.stone, false],
  ["a lamp for grass", 3, 4, 3, blockIds.lamp, true],
  ["a block above the box", 3, 20, 3, blockIds.stone, true],
  ["a hole below the box", 3, 1, 3, 0, false],
  ["a block beside the box", 16, 6, 3, blockIds.stone, false],
])("knows whether %s needs a new build", (_name, x, y, z, id, needed) => {
  const { world, volume, settle } = setUp();
  settle();
  world.set(x, y, z, id);
  expect([volume.busy(), volume.ready]).toEqual([needed, true]);
});

describe("a build that is overtaken is not shown", () => {
  // The edit raises the revision through the world's listener, so `receive` drops the answer. New
  // fires raise nothing: the answer is accepted, and the next step finds that its signatures no
  // longer match.
  it.each([
    ["by an edit", ({ world }: ReturnType<typeof setUp>) => world.set(3, 8, 3, blockIds.stone)],
    ["by a new fire", ({ volume }: ReturnType<typeof setUp>) => Object.assign(volume, { fires: [[3, 6, 3, 200]] })],
  ])("%s", (_name, change) => {
    const test = setUp();
    test.volume.step(test.world);
    change(test);
    test.workers[0].answer();
    test.volume.step(test.world);
    expect(test.uploads()).toEqual([]);
    test.settle();
    test.volume.finish(test.world);
    // Comparing the list with its own reverse passes only for exactly two uploads of equal bytes:
    // the repeated build and that of `finish`.
    expect(test.uploads()).toEqual([test.uploads()[1], test.uploads()[0]]);
  });
});

it("gives up a worker that fails, and solves on the page from then on", () => {
  const { world, volume, workers, settle } = setUp();
  volume.step(world);
  // The type stays, so the worker takes the message, fails on the null snapshot and replies with
  // an error.
  workers[0].inbox[0] = { ...Object(workers[0].inbox[0]), snapshot: null };
  workers[0].answer();
  settle();
  expect([volume.ready, workers.length, workers[0].terminate.mock.calls.length]).toEqual([true, 1, 1]);
});

it("leaves the world's listener as it found it, and frees its texture and its worker", () => {
  const { fake, world, volume, workers } = setUp();
  const listener = vi.fn();
  world.onChange = listener;
  volume.step(world);
  world.set(3, 8, 3, blockIds.stone);
  expect(listener).toHaveBeenCalledWith(3, 8, 3, blockIds.stone, 0);
  volume.dispose();
  // The live set is empty only if the spare texture is deleted too.
  expect([world.onChange, fake.live.size, workers[0].terminate.mock.calls.length]).toEqual([listener, 0, 1]);
});
