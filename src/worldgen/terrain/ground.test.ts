/*
 * Pins how the ground finders disagree on the same small stack of blocks. Each row builds a fresh
 * one-column world, so no state passes between cases. The empty rows fix the fallback answers.
 */
import { expect, it } from "vitest";
import { type BlockName, blockIds } from "../../core/blocks/registry";
import { World } from "../../core/world/world";
import { groundBelowVegetation, groundLevelAt, groundProbe, groundTop, solidTopBelow } from "./ground";

/** A world whose only column holds these blocks from y 5 up. */
function columnOf(blocks: readonly BlockName[]): World {
  const world = new World(1, 1, 16);
  for (const [i, block] of blocks.entries()) world.set(0, 5 + i, 0, blockIds[block]);
  return world;
}

// biome-ignore format: table
it.each<[BlockName[], number[]]>([
  // below vegetation, level, top, top with water, solid top
  [["grass", "log", "leaves"], [5, 5, 5, 5, 5]],
  [["sand", "water", "water", "reeds"], [7, 5, 5, 7, 5]],
  [["dirt", "concrete", "planks"], [6, 5, 5, 5, 7]],
  [["sand", "wet_sand"], [6, 5, 5, 5, 6]],
  [[], [1, 46, 0, 0, 2]],
])("tells the finders apart on %j", (blocks, levels) => {
  const world = columnOf(blocks);
  // The point (-3.5, 9) lies outside the world, so this also checks the clamp to column 0, 0. With
  // dirt, concrete and planks at y 5 to 7, concrete stops only the first finder, at 6, and planks
  // only the last, at 7.
  expect([
    groundBelowVegetation(world, 0, 0),
    groundLevelAt(world, -3.5, 9),
    groundTop(world, 0, 0),
    groundTop(world, 0, 0, true),
    solidTopBelow((...cell) => world.get(...cell), 0, 0, 15, 2),
  ]).toEqual(levels);
});

// biome-ignore format: table
it.each<[BlockName[], number, number, boolean, boolean]>([
  [["grass", "pine_log", "pine_leaves"], 5, -1, false, false],
  [["mud", "water", "ice"], 5, 7, false, false],
  [["dirt", "asphalt"], 6, -1, true, false],
  [["dirt", "asphalt", "log_pile"], 5, -1, false, true],
  [[], 46, -1, false, true],
])("probes %j", (blocks, y, water, paved, blocked) => {
  // Under a log_pile at y 7 the asphalt at 6 no longer counts as paving, so the scan goes on to
  // the dirt at 5.
  expect(groundProbe(columnOf(blocks), 0, 0)).toEqual({ y, water, paved, blocked });
});
