// @vitest-environment happy-dom
// What the town digs in play must be there again after a load, though not all of it is saved.

import { beforeAll, expect, test } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import { coalMine, mineralPit } from "../../core/valley/layout";
import { validateSaveRecord } from "../saves/slots";
import { startTestGame, type TestGame } from "../test-game";
import { createWorld } from "./create-world";
import { syncGrowth } from "./growth";
import { blockChanges } from "./test-blocks";

let game: TestGame["game"];

beforeAll(async () => {
  ({ game } = await startTestGame());
}, 120_000);

test("a coal mine that closes and reopens is not dug deeper", () => {
  const floors = ["operating", "closed", "proposed", "closed", "approved", "operating"].map((status) => {
    Object.assign(game.sim.mine, { status, stage: 1 });
    syncGrowth(game);
    return game.world.surfaceY(coalMine.cx, coalMine.cz);
  });
  expect(new Set(floors).size).toBe(1);
});

test("a load finds the open pit as deep as it was, with the farmer and what they built on its floor", async () => {
  for (const stage of [2, 3]) {
    Object.assign(game.sim.westridge, { stage });
    syncGrowth(game);
  }
  const [x, z] = [mineralPit.cx + 9, mineralPit.cz];
  game.world.set(x, game.world.surfaceY(x, z) + 1, z, blockIds.cobble);
  game.player.spawnAt(x, z + 2);
  const standing = [...game.player.pos];
  const blocks = Buffer.from(game.world.data);

  const record = validateSaveRecord(JSON.parse(JSON.stringify(game.gatherRecord())));
  await createWorld(game, game.seed, record, async () => {});
  expect(blockChanges(blocks, game.world)).toEqual([]);
  expect([...game.player.pos]).toEqual(standing);
}, 120_000);
