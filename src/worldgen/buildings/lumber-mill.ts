// The lumber mill: a fenced yard with an open saw shed, a sawdust burner, piles of logs and a small office.

import { blockIds } from "../../core/blocks/registry";
import { cellHash } from "../../core/hash";
import { addGableRoof } from "../../core/world/roofs";
import type { WorldWriter } from "../../core/world/writer";
import { cutPlainDoor } from "../parts/doors";
import { drawCylinder, fillBox, fillColumn, levelSite } from "../parts/kit";
import {
  type BuildingSite,
  drawPavement,
  drawSlab,
  drawWalls,
  floorOf,
  inset,
  type Outline,
  outlineOf,
} from "../parts/outline";

/** Cells of open gate on each side of the door point. */
const gateHalfWidth = 3;

/**
 * The order of the calls matters: the site is levelled first, then paved in the layer under the
 * floor, and the shed, burner, timber and office stand on that. Their positions are fixed offsets
 * from the yard's sides, so the footprint has to be wide and deep enough for all of them.
 */
export function buildLumberMill(writer: WorldWriter, building: BuildingSite): void {
  const floor = floorOf(building);
  const yard = outlineOf(building);
  levelSite(writer, building, floor, 2);
  drawPavement(writer, yard, floor - 1, yardGround);
  buildSawShed(writer, yard, floor);
  buildBurner(writer, yard.west + 3, yard.north + 3, floor);
  stackTimber(writer, yard, floor);
  buildOfficeHut(writer, yard, floor, building.id);

  // The fence runs one cell outside the paved yard. The gate is cut afterwards, since drawing the
  // ring would close it again. It is always in the east side and takes only the z of the door
  // point: a door at z 100 opens cells 97 to 103.
  const fence = inset(yard, -1);
  const gateZ = building.door[1];
  drawWalls(writer, fence, floor, floor, blockIds.fence);
  fillBox(writer, fence.east, floor, gateZ - gateHalfWidth, fence.east, floor, gateZ + gateHalfWidth, blockIds.air);
}

/**
 * The second roll uses its own salt. With 31 again, any value that got this far would already be
 * at least 0.45, and coarse dirt would be left with only the range from 0.45 to 0.5.
 */
function yardGround(x: number, z: number): number {
  if (cellHash(x, z, 31) < 0.45) return blockIds.sawdust;
  return cellHash(x, z, 32) < 0.5 ? blockIds.coarse_dirt : blockIds.gravel;
}

/** A flat-pitched roof on posts, over the saw line. */
function buildSawShed(writer: WorldWriter, { west, north }: Outline, floor: number): void {
  // Five posts in each of two rows, at west + 6, 10, 14, 18 and 22. The roof below uses the same
  // corner offsets and starts one layer above the posts, so change them together.
  for (let x = west + 6; x <= west + 22; x += 4) {
    for (const z of [north + 3, north + 13]) fillColumn(writer, x, floor, floor + 5, z, blockIds.dark_planks);
  }
  addGableRoof(
    writer,
    west + 6,
    north + 3,
    west + 22,
    north + 13,
    floor + 6,
    blockIds.metal_dark,
    blockIds.air,
    "x",
    0.25,
  );

  for (let x = west + 7; x <= west + 21; x++) {
    writer.gset(x, floor, north + 8, blockIds.metal);
    // The rust follows the world's x, not the distance from the yard: with west at 100 it falls on
    // 110, 115 and 120.
    writer.gset(x, floor, north + 9, x % 5 === 0 ? blockIds.metal_rust : blockIds.metal);
  }
  fillColumn(writer, west + 14, floor + 1, floor + 2, north + 8, blockIds.metal_dark);
}

/** A rusted cone with a pipe on top. */
function buildBurner(writer: WorldWriter, x: number, z: number, floor: number): void {
  // The radius shrinks from 3.2 at the floor to 0.8 at floor + 10. The top layer would get 0.56,
  // so the lower limit of 0.6 holds there.
  drawCylinder(writer, x, z, floor, floor + 11, (y) => Math.max(0.6, 3.2 - 0.24 * (y - floor)), blockIds.metal_rust);
  fillColumn(writer, x, floor + 11, floor + 12, z, blockIds.metal_dark);
  writer.gset(x, floor + 13, z, blockIds.air);
}

/** Logs that wait for the saw, and the lumber that has left it. */
function stackTimber(writer: WorldWriter, { west, east, north }: Outline, floor: number): void {
  for (const z of [north + 17, north + 21, north + 25]) {
    // Stopping at east - 8 keeps a free column between the logs and the office, which starts at
    // east - 6, however shallow the yard is.
    for (let x = west + 3; x <= east - 8; x++) {
      // The hash gives two or three layers, 0.4 making two and 0.7 three, and a rebuild at the
      // same place repeats them.
      const height = 2 + Math.floor(2 * cellHash(x, z, 33));
      fillBox(writer, x, floor, z, x, floor + height - 1, z + 1, blockIds.log_pile);
    }
  }
  // The stacks are three cells deep with one free row between them, and two, three and two layers
  // high.
  for (let stack = 0; stack < 3; stack++) {
    const z = north + 3 + 4 * stack;
    fillBox(writer, east - 6, floor, z, east - 3, floor + 1 + (stack % 2), z + 2, blockIds.planks);
  }
}

function buildOfficeHut(writer: WorldWriter, { east, south }: Outline, floor: number, building?: string): void {
  // The hut hangs on the yard's south-east corner. Its door, at south - 4, is in the middle of the
  // east wall and opens towards the fence.
  const hut = { west: east - 6, east: east - 1, north: south - 7, south: south - 1 };
  drawWalls(writer, hut, floor, floor + 3, blockIds.log);
  drawSlab(writer, hut, floor + 4, blockIds.dark_planks);
  writer.gset(east - 4, floor + 1, hut.north, blockIds.window);
  cutPlainDoor(writer, { x: hut.east, y: floor, z: south - 4, ox: 1, oz: 0, height: 3, building });
}
