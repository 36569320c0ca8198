/*
 * Checks the finished lot tables as a whole: their order and ids, their place in the world, the
 * spacing of plots and doors, and the lookups by position.
 */
import { expect, it } from "vitest";
import { inRect, rectsOverlap } from "../geometry";
import { fixedBuildings } from "./buildings";
import { insideAnyBuilding, lotById, lotDef, lotDefs, lotDoorSide } from "./lots";
import { areaRoads } from "./roads";

it("lists the town's lots, the wild ones, Eastfield and Westridge in that order", () => {
  expect([lotDefs.length, lotById.size]).toEqual([129, 129]);
  // After the first lot, each pair of neighbouring indexes, such as 82 and 83, holds the last lot
  // of one group and the first of the next.
  const borders = [0, 82, 83, 96, 97, 126, 127].map((index) => lotDefs[index].id);
  expect(borders).toEqual(["ph_n209", "sh_w526", "tm_c1", "beach_hotel", "ef_c1", "ef_cx2", "wr_1"]);
});

it("moves only the town's lots into the world", () => {
  expect(lotDef("ph_n209")).toMatchObject({ x0: 513, x1: 521, z0: 414, z1: 422, door: [517, 413] });
  expect(lotDef("wr_1")).toMatchObject({ x0: 334, x1: 364, z0: 688, z1: 720, door: [349, 721] });
});

it("has no two plots that overlap, no door inside its plot, and a road group for every area", () => {
  const plots = [...lotDefs, ...fixedBuildings];
  const ids = (list: readonly { id: string }[]) => list.map((plot) => plot.id);
  // Comparing lists of ids with an empty one makes a failure name the plots at fault.
  expect(ids(plots.filter((a) => plots.some((b) => a !== b && rectsOverlap(a, b))))).toEqual([]);
  expect(ids(plots.filter((plot) => inRect(plot, ...plot.door)))).toEqual([]);
  expect(ids(lotDefs.filter((lot) => lot.area !== null && !areaRoads.has(lot.area)))).toEqual([]);
});

it("tells the side of a door, and whether a cell is near a plot", () => {
  expect(["ph_n209", "wr_1", "ph_apt1", "oldmine"].map((id) => lotDoorSide(lotDef(id)))).toEqual(["n", "s", "w", "e"]);
  // The plot of wr_1 starts at x 334, so x 333 is outside it and counts only with a margin of one
  // cell.
  expect([insideAnyBuilding(333, 700), insideAnyBuilding(333, 700, 1)]).toEqual([false, true]);
});
