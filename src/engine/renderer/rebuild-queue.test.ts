import { describe, expect, it } from "vitest";
import type { RebuildBudget } from "../../api/renderer";
import { World } from "../../core/world/world";
import { RebuildQueue } from "./rebuild-queue";

/** A world of 4 x 4 chunks. `rebuild` answers the indices of the chunks that one call rebuilt. */
function setUp() {
  const world = new World(64, 64, 4);
  const queue = new RebuildQueue();
  world.onDirtyColumn = (x, z) => queue.queueEditedColumn(world, x, z);
  const rebuild = (budget: RebuildBudget = { maxChunks: 99 }) => {
    const built: number[] = [];
    queue.updateDirty(world, { buildChunk: (_world, cx, cz) => built.push(cx + 4 * cz) }, { now: () => 0, ...budget });
    return built;
  };
  return { world, queue, rebuild };
}

describe("RebuildQueue", () => {
  it.each([
    [16, 5, [1, 0]],
    [15, 15, [0, 1, 4]],
    [0, 16, [4, 0]],
    [63, 63, [15]],
  ])("rebuilds the chunks that the column %i, %i touches before any other", (x, z, chunks) => {
    const { world, rebuild } = setUp();
    world.dirty[3] = 1;
    world.markDirty(x, z);
    expect(rebuild()).toEqual([...chunks, 3]);
  });

  it("takes edits, then the newest request, then older ones, then the rest, each chunk once", () => {
    const { world, queue, rebuild } = setUp();
    world.dirty[2] = 1;
    queue.queueDirtyChunks(world, [9, 5, 8]);
    queue.queueDirtyChunks(world, [12, -1, 1.5, 16, 8]);
    world.markDirty(20, 20);
    expect(rebuild()).toEqual([5, 12, 8, 9, 2]);
    expect(world.dirty.includes(1)).toBe(false);
  });

  it("takes the edits nearest to the viewer first, and a house before a meadow that is not much nearer", () => {
    const { world, queue } = setUp();
    for (const x of [8, 24, 56]) world.markDirty(x, 56);
    world.markInside(8, 1, 2, 8, 1);
    const built: number[] = [];
    const builder = { buildChunk: (_world: World, cx: number, cz: number) => built.push(cx + 4 * cz) };
    queue.updateDirty(world, builder, { maxChunks: 99, now: () => 0 }, [57, 0, 57]);
    expect(built).toEqual([15, 0, 13, 12]);
  });

  it("scans on from where it stopped, so that busy low chunks cannot starve the others", () => {
    const { world, rebuild } = setUp();
    world.dirty[0] = world.dirty[1] = world.dirty[9] = 1;
    expect(rebuild({})).toEqual([0, 1]);
    world.dirty[0] = world.dirty[1] = 1;
    expect(rebuild({})).toEqual([9, 0]);
  });

  it("stops when the time is up, and leaves the queue alone without a budget", () => {
    const { world, queue, rebuild } = setUp();
    queue.queueDirtyChunks(world, [7, 6, 5, 4]);
    expect(rebuild({ timeMs: 0 })).toEqual([]);
    let clock = 0;
    expect(rebuild({ maxChunks: 99, timeMs: 2.5, now: () => clock++ })).toEqual([7, 6]);
  });
});
