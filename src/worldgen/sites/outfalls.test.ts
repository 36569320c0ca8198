/*
 * Checks buildOutfalls against a world with a single water block: the pipe, its mouth and the edit
 * log.
 */
import { expect, it } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import { outfallSpots } from "../../core/fish/outfall-spots";
import { World } from "../../core/world/world";
import { buildOutfalls } from "./outfalls";

it("lays a pipe where it finds water, as no edit, and forgets the mouth of an earlier valley", () => {
  const world = new World(608, 608, 16);
  world.set(490, 8, 517, blockIds.water);
  world.recordEdits = true;
  outfallSpots.outfall.mx = 1;
  buildOutfalls(world);

  const { air, concrete_dark: pipe, mud } = blockIds;
  // The mouth is the column at x 491, so the bore runs at y 9, one above the water level, through
  // three cells and is closed at the fourth.
  expect([491, 492, 493, 494].map((x) => world.get(x, 9, 517))).toEqual([air, air, air, pipe]);
  expect([world.get(491, 10, 518), world.get(491, 8, 516), world.get(490, 7, 517)]).toEqual([pipe, pipe, mud]);
  expect([outfallSpots.drain.mx, outfallSpots.drain.mz, outfallSpots.outfall.mx]).toEqual([491, 517.5, undefined]);
  expect([world.edits.size, world.recordEdits]).toEqual([0, true]);
});
