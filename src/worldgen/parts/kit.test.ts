/*
 * Pins down the exact cells that the drawing kit writes, along with two stacks drawn as round
 * shapes. Each case draws on fresh flat ground whose top block is at level 4, then counts blocks
 * or reads single columns. The numbers guard the rounding of radii, the spacing of windows and the
 * points where clearing stops.
 */
import { describe, expect, it } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import { industrialCellAt } from "../../core/world/industrial-cells";
import type { World } from "../../core/world/world";
import { chimneyStack, coolingTower } from "../buildings/stacks";
import { drawCylinder, fillColumn, levelSite, pavedPad, windowRows } from "./kit";
import { countBlocks, flatWorld, nameAt } from "./test-ground";

const everywhere = { x0: 0, z0: 0, x1: 32, z1: 32 };

function column(world: World, x: number, y0: number, y1: number, z: number): string {
  // Names run upward from `y0`, both ends included.
  return Array.from({ length: y1 - y0 + 1 }, (_, up) => nameAt(world, x, y0 + up, z)).join(" ");
}

describe("the drawing kit", () => {
  it.each([
    [1.5, false, 13],
    [1.2, true, 8],
    [3, true, 16],
  ])(
    "draws a cylinder of radius %f (hollow: %s) with %i cells a layer, and makes it smooth",
    (radius, hollow, cells) => {
      const world = flatWorld(32, 4);
      drawCylinder(world, 16, 16, 5, 6, () => radius, blockIds.tank, hollow);
      // Level 7 is counted too, so a layer above `y1` would show. A hollow radius of 3 keeps
      // distances from 2.3 to 3.5, which gives 16 cells.
      expect(countBlocks(world, everywhere, 5, 7, "tank")).toBe(2 * cells);
      expect(industrialCellAt(world, 16 + Math.floor(radius), 5, 16)?.id).toBe(blockIds.tank);
    },
  );

  it("spaces windows from the low corner and keeps them off both corners", () => {
    const world = flatWorld(32, 4);
    windowRows(world, 10, 10, 17, 14, 6, 6, blockIds.window);
    const southWall = [0, 1, 2, 3, 4, 5, 6, 7].filter((x) => world.get(10 + x, 6, 14) === blockIds.window);
    // The long walls get x 12 and 15 each, the short ones only z 12: four and two make six.
    expect([southWall, countBlocks(world, everywhere, 6, 6, "window")]).toEqual([[2, 5], 6]);
  });

  it("levels a site up and down, and stops clearing at the first air", () => {
    const world = flatWorld(32, 4);
    fillColumn(world, 11, 5, 9, 11, blockIds.stone);
    // Level 10 stays air, which ends the clearing that starts at 8, so the roof block survives.
    world.gset(11, 11, 11, blockIds.roof_red);
    world.recomputeHeights();
    levelSite(world, { x0: 10, z0: 10, x1: 12, z1: 12 }, 8);
    expect(column(world, 10, 4, 8, 10)).toBe("dirt dirt dirt cobble air");
    expect(column(world, 11, 7, 11, 11)).toBe("cobble air air air roof_red");
    expect([9, 12, 13].map((x) => nameAt(world, x, 7, 10))).toEqual(["gravel", "gravel", "air"]);
  });

  it("raises a pad from the ground under a tree, and clears its crown across the gap", () => {
    const world = flatWorld(32, 4);
    world.gset(10, 14, 10, blockIds.leaves);
    world.gset(10, 19, 10, blockIds.leaves);
    world.recomputeHeights();
    pavedPad(world, 10, 10, 10, 10, 8);
    expect(column(world, 10, 4, 8, 10)).toBe("stone stone dirt dirt cobble");
    // Gaps are crossed up to 12 above the old ground at 4, not above the pad. The air at 17 is the
    // first beyond 16 and ends the clearing before the leaf at 19.
    expect([14, 19].map((y) => nameAt(world, 10, y, 10))).toEqual(["air", "leaves"]);
  });

  it("bands a chimney's top in red, and narrows a cooling tower to its waist", () => {
    const world = flatWorld(32, 4);
    chimneyStack(world, { x: 2, y: 20, z: 2 }, 5);
    const redDepths = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9].filter(
      (depth) => nameAt(world, 3, 20 - depth, 2) === "red_concrete",
    );
    expect(redDepths).toEqual([1, 4, 5]);

    coolingTower(world, { x: 18, y: 30, z: 18 }, 5);
    // Tries radii from the outside in, so the first hit is the outer face; undefined means no
    // block at any radius from 10 to 5.
    const outerRadius = (y: number) => [10, 9, 8, 7, 6, 5].find((radius) => world.get(18 + radius, y, 18) !== 0);
    expect([5, 14, 23, 31].map(outerRadius)).toEqual([9, 7, 6, undefined]);
  });
});
