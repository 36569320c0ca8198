/*
 * Builds the coal mine and the open pit on fresh flat worlds with the ground at y 46, then reads
 * back cells, surface heights and block counts. No case depends on another. Some lay several
 * stages or a player's edits first, to see how a cut treats what is there already.
 */
import { describe, expect, it } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import { coalMine, mineralPit } from "../../core/valley/layout";
import { countBlocks, flatWorld, nameAt } from "../parts/test-ground";
import { buildCoalMine } from "./coal-mine";
import { cutOpenPit } from "./open-pit";

describe("buildCoalMine", () => {
  it.each([
    { status: "proposed", stage: 0, tower: "air", floor: 46 },
    { status: "building", stage: 1, tower: "scaffold", floor: 46 },
    { status: "operating", stage: 0, tower: "metal_rust", floor: 46 },
    { status: "operating", stage: 1, tower: "metal_rust", floor: 31 },
    { status: "closed", stage: 7, tower: "metal_rust", floor: 10 },
  ] as const)("$status at stage $stage", ({ status, stage, tower, floor }) => {
    const world = flatWorld();
    buildCoalMine(world, stage, status);
    expect(nameAt(world, coalMine.office.x0 + 10, 55, coalMine.office.z0 + 8)).toBe(tower);
    expect(world.surfaceY(coalMine.cx, coalMine.cz)).toBe(floor);
  });

  it("deepens stage by stage down to its lowest floor, and spares the office", () => {
    const world = flatWorld();
    // One cut at stage 7 stops at y 10, while four in a row reach 6, as digPit counts its terraces
    // down from ground already lowered.
    for (const stage of [1, 2, 3, 4]) buildCoalMine(world, stage, "operating");
    expect(world.surfaceY(coalMine.cx, coalMine.cz)).toBe(6);
    expect(countBlocks(world, coalMine.office, 46, 46, "gravel")).toBe(14 * 16);
  });
});

describe("cutOpenPit", () => {
  const { cx, cz, tailings } = mineralPit;

  it.each([
    [1, 15],
    [4, 21],
  ])("at stage %i has a tailings pond of radius %i", (stage, radius) => {
    const world = flatWorld();
    cutOpenPit(world, stage);
    // The radius grows by 2 a stage from 13, so 13 + 2 = 15 and 13 + 8 = 21. A column at exactly
    // that distance still holds sludge.
    expect(nameAt(world, tailings.cx - radius, 46, tailings.cz)).toBe("sludge");
    expect(nameAt(world, tailings.cx - radius - 1, 47, tailings.cz)).toBe("gravel");
  });

  it("cuts around what the player built and dug", () => {
    const world = flatWorld();
    world.withEditRecording(true, () => {
      world.set(cx, 44, cz, blockIds.planks);
      world.set(tailings.cx + 3, 46, tailings.cz, blockIds.air);
    });
    cutOpenPit(world, 1);
    expect([43, 44, 45].map((y) => nameAt(world, cx, y, cz))).toEqual(["air", "planks", "air"]);
    expect(nameAt(world, tailings.cx + 3, 46, tailings.cz)).toBe("air");
    // The dug cell counts as an edit just like the planks, and the cut adds none of its own.
    expect(world.edits.size).toBe(2);
  });
});
