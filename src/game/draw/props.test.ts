// @vitest-environment happy-dom
// @runs alone
// A model that is not registered draws nothing and reports nothing, so only this test notices a missing one.
import { expect, test } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import { blockModelIndex } from "../../core/blocks/tables";
import { vecSet } from "../../core/vec";
import { chunkSize, type World } from "../../core/world/world";
import { startTestGame } from "../test-game";
import { drawProps } from "./props";

test("every model that the valley's props ask for is registered, and a room's furniture is asked for only close by", async () => {
  const { game } = await startTestGame({ meshed: true });
  const { world, renderer, ents, player, view } = game;
  const asked = new Set<string>();
  ents.add = ents.addRows = (name) => void asked.add(name);

  // Small props are drawn up to four chunks from the farmer, so one stop serves all the chunks of a square of nine.
  const stops = new Map<number, [number, number]>();
  const middleOf = (chunk: number) => chunk - (chunk % 9) + 4;
  for (const chunk of chunksWithProps(world)) {
    const [cx, cz] = [chunk % world.CX, Math.floor(chunk / world.CX)];
    renderer.buildChunk(world, cx, cz);
    stops.set(middleOf(cx) + 1000 * middleOf(cz), [middleOf(cx) * chunkSize, middleOf(cz) * chunkSize]);
  }
  const drawAll = (eyeDistance: number) => {
    asked.clear();
    for (const [x, z] of stops.values()) {
      player.placeAt(x, world.H, z);
      vecSet(view.eye, x + eyeDistance, world.H, z);
      drawProps(game);
    }
  };

  drawAll(190);
  expect([asked.has("fence_rail"), asked.has("lounger"), asked.has("bed2")]).toEqual([true, true, false]);
  // Under a canopy, and so no room.
  expect(asked.has("counter_shop")).toBe(true);
  drawAll(0);

  expect([...asked]).toEqual(
    expect.arrayContaining(["bed2", "oven_door", "fridge_door", "counter_shop", "fence_rail"]),
  );
  expect([...asked].filter((name) => !ents.models.has(name))).toEqual([]);
});

function chunksWithProps({ W, D, CX, data }: World): Set<number> {
  const chunks = new Set<number>();
  const { lamp } = blockIds;
  for (let cell = 0; cell < data.length; cell++) {
    if (!blockModelIndex[data[cell]] && data[cell] !== lamp) continue;
    chunks.add(Math.floor((cell % W) / chunkSize) + CX * Math.floor((Math.floor(cell / W) % D) / chunkSize));
  }
  return chunks;
}
