// The restaurant by the lake: a brick dining room under a tiled roof, with a fenced patio behind it.

import { blockIds } from "../../core/blocks/registry";
import type { Rect } from "../../core/geometry";
import type { WorldWriter } from "../../core/world/writer";
import { cutEntry, cutPlainDoor } from "../parts/doors";
import { fillBox, fillColumn, levelSite } from "../parts/kit";
import {
  type BuildingSite,
  centreOf,
  drawCornerPosts,
  drawSlab,
  drawWalls,
  floorOf,
  gableRoof,
  type Outline,
  outlineOf,
} from "../parts/outline";
import { drawNorthAwning } from "./civic";

/** Rows of patio south of the building. */
const patioDepth = 5;

/** The building with its patio, the ledge behind them and the foot of its wall. */
export function restaurantGrounds({ x0, x1, z0, z1 }: Rect): Rect {
  return { x0: x0 - 2, x1: x1 + 2, z0, z1: z1 + patioDepth + 2 };
}

export function buildRestaurant(writer: WorldWriter, building: BuildingSite): void {
  const floor = floorOf(building);
  const ceiling = floor + 4;
  const outline = outlineOf(building);
  const { east, north, south } = outline;
  levelSite(writer, { ...building, z1: building.z1 + patioDepth }, floor, 1);

  drawSlab(writer, outline, floor - 1, blockIds.dark_planks);
  drawWalls(writer, outline, floor, ceiling - 1, blockIds.brick);
  drawCornerPosts(writer, outline, floor, ceiling - 1, blockIds.dark_planks);
  glazeDiningRoom(writer, outline, floor + 1, floor + 2);
  drawSlab(writer, outline, ceiling, blockIds.dark_planks);
  gableRoof(writer, outline, ceiling, blockIds.terra_orange, blockIds.brick);

  // The kitchen's flue, and the bar along the east wall.
  fillColumn(writer, east - 2, ceiling, ceiling + 6, south - 2, blockIds.metal);
  writer.gset(east - 2, ceiling + 7, south - 2, blockIds.air);
  fillBox(writer, east - 1, floor, north + 2, east - 1, floor, south - 2, blockIds.counter);

  const [middle] = centreOf(outline);
  buildPatio(writer, { ...outline, north: south + 1, south: south + patioDepth }, floor, middle);
  cutPlainDoor(writer, { x: middle, y: floor, z: south, ox: 0, oz: 1, building: building.id });
  drawNorthAwning(writer, outline, floor + 3, blockIds.awning_rust);
  cutEntry(writer, building, floor, 3);
}

/** Pairs of windows to the street, clear glass to the patio, single windows at the sides. */
function glazeDiningRoom(writer: WorldWriter, { west, east, north, south }: Outline, y0: number, y1: number): void {
  for (let x = west + 1; x < east; x++) {
    if ((x - west) % 3 === 0) continue;
    fillColumn(writer, x, y0, y1, north, blockIds.window);
    fillColumn(writer, x, y0, y1, south, blockIds.glass);
  }
  for (let z = north + 2; z < south - 1; z += 3) {
    for (const x of [west, east]) fillColumn(writer, x, y0, y1, z, blockIds.window);
  }
}

function buildPatio(writer: WorldWriter, patio: Outline, floor: number, aisleX: number): void {
  const { west, east, north, south } = patio;
  drawSlab(writer, patio, floor - 1, blockIds.planks);
  fillBox(writer, west, floor, south, east, floor, south, blockIds.fence);
  for (const x of [west, east]) {
    fillBox(writer, x, floor, north, x, floor, south, blockIds.fence);
    fillColumn(writer, x, floor + 1, floor + 3, south, blockIds.lamp_post);
    writer.gset(x, floor + 4, south, blockIds.lamp);
  }
  for (let x = west + 2; x <= east - 2; x += 4) {
    fillBox(writer, x - 1, floor, north + 2, x + 1, floor, north + 2, blockIds.chair);
    writer.gset(x, floor, north + 2, blockIds.table);
  }
  fillBox(writer, aisleX, floor, north, aisleX, floor, south - 1, blockIds.air);
}
