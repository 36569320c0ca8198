import { describe, expect, it } from "vitest";
import { blockIds } from "../blocks/registry";
import { makeRng } from "../rng";
import { World } from "./world";
import { playWorldAdapter } from "./writer";

const { stone, water, brick, flower_red: flower } = blockIds;

describe("World", () => {
  it("stands on endless stone, in air, and ignores writes outside", () => {
    const world = new World(8, 8, 8);
    world.set(-1, 2, 3, brick);
    world.gset(8, 2, 3, brick);
    expect(world.data.some((id) => id !== 0)).toBe(false);
    expect([world.get(99, -1, -99), world.get(-1, 5, 0), world.get(0, 8, 0)]).toEqual([stone, 0, 0]);
    expect(world.solidAt(1.7, -0.2, 3.1)).toBe(true);
  });

  it("keeps the same heights write by write as a full pass finds, at any size", () => {
    const world = new World(5, 3, 7);
    const rng = makeRng(1);
    world.recomputeHeights();
    for (let i = 0; i < 400; i++) {
      world.set(rng.int(0, 4), rng.int(0, 6), rng.int(0, 2), rng() < 0.75 ? 0 : brick);
      const followed = [...world.height];
      world.recomputeHeights();
      expect([...world.height]).toEqual(followed);
    }
  });

  it("finds the surface under plants and on water", () => {
    const world = new World(8, 8, 8);
    for (const [y, id] of [stone, stone, water, water, flower].entries()) world.set(2, y, 2, id);
    expect([world.surfaceY(2.9, 2.1), world.surfaceY(3, 3), world.surfaceY(-0.5, 2)]).toEqual([3, 0, 0]);
  });

  it.each([
    [5, 5, [0]],
    [16, 5, [0, 1]],
    [15, 15, [0, 1, 2]],
    [31, 31, [3]],
  ])("a write at %i, %i flags the chunks %j", (x, z, chunks) => {
    const world = new World(32, 32, 8);
    world.set(x, 1, z, brick);
    expect([0, 1, 2, 3].filter((chunk) => world.dirty[chunk])).toEqual(chunks);
  });

  it("counts, records and reports only play writes that change a block", () => {
    const world = new World(8, 8, 8);
    const changes: number[][] = [];
    world.onChange = (...change) => changes.push(change);
    world.recordEdits = true;
    world.set(1, 0, 0, water);
    playWorldAdapter(world).gset(2, 0, 0, brick);
    world.set(1, 0, 0, stone);
    world.set(2, 0, 0, brick);
    world.gset(3, 0, 0, brick);
    expect([...world.edits].flat()).toEqual([1, stone, 2, brick]);
    expect([world.editRev, world.waterRev, changes.length]).toEqual([3, 2, 3]);
    expect(changes[2]).toEqual([1, 0, 0, stone, water]);
  });

  it("forgets the player's hole when its owner writes the cell again", () => {
    const world = new World(8, 8, 8);
    world.recordEdits = true;
    world.set(1, 1, 1, water);
    world.setOwnBlock(1, 1, 1, blockIds.ice);
    expect([world.get(1, 1, 1), world.edits.size, world.recordEdits]).toEqual([blockIds.ice, 0, true]);
  });

  it("logs interior styles by owner, replays the log and clears it", () => {
    const world = new World(32, 32, 8);
    world.markInside(20, 1, 2, 20, 0, "shed");
    world.markInside(3, 1, 99, 4, 7, "home");
    expect([world.inside.size, ...world.insideLog]).toEqual([1, ["home", [3, 1, 99, 4, 7]]]);

    const loaded = new World(32, 32, 8);
    loaded.restoreInside({ home: [3, 1, 99, 4, 7, 1.5, 1, 1, 1, 1, 2, 2], junk: "x" });
    expect([loaded.insideAt(3, 0, 4), loaded.insideAt(3, 7, 4), ...loaded.insideLog]).toEqual([
      0,
      7,
      ...world.insideLog,
    ]);
    loaded.clearInside(0, 0, 3, 4, "home");
    expect([loaded.insideAt(3, 7, 4), loaded.insideLog.size]).toEqual([0, 0]);
  });
});
