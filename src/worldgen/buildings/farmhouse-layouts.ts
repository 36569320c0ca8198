// The two newer layouts of the farmhouse, built into its finished single storey. Both come with their own
// furniture and interior styles. x and z count from the house's north-west corner.

import { blockIds } from "../../core/blocks/registry";
import { blockModelIndex } from "../../core/blocks/tables";
import { inRect } from "../../core/geometry";
import { styleIndex } from "../../core/interior-styles";
import { roomsPlan, upstairsPlan } from "../../core/valley/farmhouse-plan";
import { farmLayout } from "../../core/valley/layout";
import { addGableRoof, clearRoofCells } from "../../core/world/roofs";
import type { World } from "../../core/world/world";
import { fillBox } from "../parts/kit";
import { drawCornerPosts, drawSlab, drawWalls, inset, outlineOf } from "../parts/outline";
import { chimneyColumn, type Furnishing, placeFurnishings } from "./farmhouse-parts";

const outline = outlineOf(farmLayout.house);
const { floor, upperFloor, ceiling } = upstairsPlan;
/** Open layers of a storey. */
const storeyHeight = 4;

// biome-ignore format: table
const roomsFurnishings: readonly Furnishing[] = [
  ["bookshelf", 5, 10], ["bookshelf", 5, 10, 1], ["potted_plant", 1, 10], ["sofa", 9, 8], ["sofa", 10, 8],
  ["lamp", 2, 5, 3], ["lamp", 3, 8, 3],
];

// biome-ignore format: table
const livingRoomFurnishings: readonly Furnishing[] = [
  ["sofa", 10, 10], ["sofa", 11, 10], ["table", 10, 9], ["table", 11, 9], ["potted_plant", 12, 8], ["bookshelf", 5, 10],
];

// biome-ignore format: table
const upperFloorFurnishings: readonly Furnishing[] = [
  ["table", 9, 6], ["lamp", 9, 6, 1], ["desk", 10, 10], ["chair", 10, 9], ["bookshelf", 9, 10], ["bookshelf", 9, 10, 1],
  ["lamp", 4, 2, 3], ["lamp", 9, 3, 3], ["lamp", 9, 8, 3],
];

/** Walls off a bathroom and a bedroom in the west of the ground floor. */
export function buildRoomsFarmhouse(world: World): void {
  const top = floor + storeyHeight - 1;
  fillLocal(world, 1, floor, 3, 4, top, 3, blockIds.white_planks);
  fillLocal(world, 4, floor, 4, 4, top, 6, blockIds.white_planks);
  fillLocal(world, 1, floor, 6, 6, top, 6, blockIds.white_planks);
  fillLocal(world, 6, floor, 7, 6, top, 10, blockIds.white_planks);
  for (const [x, z] of [roomsPlan.bathroom.door, roomsPlan.bedroom.door]) {
    fillBox(world, x, floor, z, x, floor + 1, z, blockIds.air);
  }
  world.gset(...roomsPlan.sink, blockIds.sink);
  world.gset(...roomsPlan.toilet, blockIds.toilet);
  placeFurnishings(world, floor, roomsFurnishings);

  forEachInnerColumn((x, z) => world.markInside(x, floor, top, z, roomStyle(inRect(roomsPlan.bathroom, x, z))));
}

/** Takes the roof off and adds a storey with the bathroom and the bedroom. */
export function buildUpstairsFarmhouse(world: World): void {
  removeRoof(world);
  raiseUpperStorey(world);
  buildStairs(world);
  const { west, north, east, south } = outline;
  addGableRoof(world, west, north, east, south, ceiling, blockIds.roof_red, blockIds.white_planks, "x");
  fillLocal(world, chimneyColumn, floor - 1, 0, chimneyColumn, floor + 17, 0, blockIds.cobble);

  world.gset(...upstairsPlan.sink, blockIds.sink);
  world.gset(...upstairsPlan.toilet, blockIds.toilet);
  fillLocal(world, 9, floor - 1, 8, 12, floor - 1, 10, blockIds.wool_green);
  placeFurnishings(world, floor, livingRoomFurnishings);
  placeFurnishings(world, upperFloor, upperFloorFurnishings);
  markBothStoreys(world);
}

function removeRoof(world: World): void {
  const eaves = inset(outline, -1);
  const [y0, y1] = [floor + storeyHeight, floor + 16];
  world.clearInside(outline.west, outline.north, outline.east, outline.south);
  clearRoofCells(world, eaves.west, eaves.north, eaves.east, eaves.south, y0, y1);
  fillBox(world, eaves.west, y0, eaves.north, eaves.east, y1, eaves.south, blockIds.air);
}

function raiseUpperStorey(world: World): void {
  const top = ceiling - 1;
  drawSlab(world, outline, upperFloor - 1, blockIds.planks);
  drawSlab(world, outline, ceiling, blockIds.planks);
  drawWalls(world, outline, upperFloor, top, blockIds.white_planks);
  drawCornerPosts(world, outline, floor, ceiling, blockIds.log);

  // The landing's wall with a double doorway to each room, and the wall between the two.
  fillLocal(world, 6, upperFloor, 1, 6, top, 10, blockIds.white_planks);
  for (const [x, z] of [upstairsPlan.bathroom.door, upstairsPlan.bedroom.door]) {
    fillBox(world, x, upperFloor, z, x, upperFloor + 2, z + 1, blockIds.air);
  }
  fillLocal(world, 7, upperFloor, 5, 12, top, 5, blockIds.white_planks);

  const glaze = (x: number, z: number): void =>
    fillBox(world, x, upperFloor + 1, z, x, upperFloor + 2, z, blockIds.window);
  for (const x of [2, 5, 9, 11]) {
    for (const wallZ of [outline.north, outline.south]) glaze(outline.west + x, wallZ);
  }
  for (const z of [2, 7, 9]) {
    for (const wallX of [outline.west, outline.east]) glaze(wallX, outline.north + z);
  }
}

/** A flight two cells wide that climbs north along the west wall, with a railing around its well. */
function buildStairs(world: World): void {
  for (let step = 0; step < upperFloor - floor; step++) {
    const [y, z] = [floor + step, 8 - step];
    fillLocal(world, 1, floor, z, 2, y - 1, z, blockIds.planks);
    fillLocal(world, 1, y, z, 2, y, z, blockIds.stairs);
    fillLocal(world, 1, y + 1, z, 2, ceiling - 1, z, blockIds.air);
  }
  fillLocal(world, 3, upperFloor, 4, 3, upperFloor, 8, blockIds.fence);
  fillLocal(world, 1, upperFloor, 9, 3, upperFloor, 9, blockIds.fence);
}

/** Cell by cell, because the partitions and the stairs' filling must stay unmarked. */
function markBothStoreys(world: World): void {
  const { bathroom } = upstairsPlan;
  forEachInnerColumn((x, z) => {
    for (const storey of [floor, upperFloor]) {
      const style = roomStyle(storey === upperFloor && x >= bathroom.x0 && z < bathroom.z1);
      for (let y = storey; y < storey + storeyHeight; y++) {
        const block = world.get(x, y, z);
        const isOpen = block === blockIds.air || block === blockIds.lamp || blockModelIndex[block] > 0;
        if (isOpen) world.markInside(x, y, y, z, style);
      }
    }
  });
}

/** The bathroom borrows the clinic's tiles. */
function roomStyle(isBathroom: boolean): number {
  return isBathroom ? styleIndex.clinic : styleIndex.farmhouse;
}

function forEachInnerColumn(visit: (x: number, z: number) => void): void {
  for (let z = outline.north + 1; z < outline.south; z++) {
    for (let x = outline.west + 1; x < outline.east; x++) visit(x, z);
  }
}

function fillLocal(
  world: World,
  x0: number,
  y0: number,
  z0: number,
  x1: number,
  y1: number,
  z1: number,
  block: number,
): void {
  const { west, north } = outline;
  fillBox(world, west + x0, y0, north + z0, west + x1, y1, north + z1, block);
}
