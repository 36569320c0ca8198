// Houses and apartment towers, for the fixed town and for lots alike. They are built empty and furnished later.

import { blockIds } from "../../core/blocks/registry";
import type { Rng } from "../../core/rng";
import type { WorldWriter } from "../../core/world/writer";
import { cutEntry } from "../parts/doors";
import { drawTank, fillColumn, levelSite } from "../parts/kit";
import {
  type BuildingSite,
  drawCornerPosts,
  drawSlab,
  drawWalls,
  drawWindows,
  floorOf,
  gableRoof,
  inset,
  outlineOf,
} from "../parts/outline";
import { buildPorch } from "../yards/porch";

// A block that is listed twice is twice as likely.
const houseWalls = [
  blockIds.white_planks,
  blockIds.blue_planks,
  blockIds.yellow_planks,
  blockIds.green_planks,
  blockIds.brick,
  blockIds.planks,
  blockIds.white_planks,
];
const houseRoofs = [blockIds.roof_dark, blockIds.roof_red, blockIds.roof_dark];
const towerWalls = [blockIds.brick, blockIds.concrete, blockIds.white_concrete];

/** Layers from one floor of a tower to the next. */
const storeyHeight = 3;

/** One storey under a gable roof, with a chimney and perhaps a porch. Draws its wall, then its roof. */
export function buildHouse(writer: WorldWriter, building: BuildingSite, rng: Rng): void {
  const floor = floorOf(building);
  const ceiling = floor + 4;
  const outline = outlineOf(building);
  levelSite(writer, building, floor, 1);
  const wall = rng.pick(houseWalls);
  const roof = rng.pick(houseRoofs);

  drawSlab(writer, outline, floor - 1, blockIds.planks);
  drawWalls(writer, outline, floor, ceiling - 1, wall);
  drawCornerPosts(writer, outline, floor, ceiling - 1, blockIds.log);
  drawWindows(writer, outline, floor + 1, floor + 2, blockIds.window, 4, 2);
  drawSlab(writer, outline, ceiling, blockIds.planks);
  gableRoof(writer, outline, ceiling, roof, wall);

  const [chimneyX, chimneyZ] = [outline.east - 2, outline.north + 1];
  fillColumn(writer, chimneyX, ceiling, ceiling + 4, chimneyZ, blockIds.brick);
  writer.gset(chimneyX, ceiling + 5, chimneyZ, blockIds.air);

  cutEntry(writer, building, floor, 1);
  writer.gset(building.door[0], floor + 2, building.door[1], blockIds.air);
  buildPorch(writer, building, floor, wall);
}

/** A tall lobby and low storeys above it, under a flat roof with a parapet and a water tank. Draws its wall. */
export function buildApartmentTower(writer: WorldWriter, building: BuildingSite, rng: Rng): void {
  const floor = floorOf(building);
  const top = floor + building.height;
  const outline = outlineOf(building);
  levelSite(writer, building, floor, 1);
  const wall = rng.pick(towerWalls);

  drawWalls(writer, outline, floor, top, wall);
  for (let sill = floor + 1; sill < top; sill += storeyHeight) {
    drawWindows(writer, outline, sill, sill + 1, blockIds.window, 2, 1);
    drawSlab(writer, inset(outline), sill === floor + 1 ? floor - 1 : sill - 1, blockIds.planks);
  }
  drawSlab(writer, outline, top, blockIds.concrete_dark);
  drawWalls(writer, outline, top + 1, top + 1, wall);
  drawTank(writer, outline.west + 3, outline.north + 4, top + 1, top + 4, 1.5);
  cutEntry(writer, building, floor, 3);
}
