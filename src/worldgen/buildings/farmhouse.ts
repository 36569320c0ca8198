// The player's farmhouse. Every layout starts as the same single storey with its porch and kitchen;
// the newer layouts are then built into it or on top of it.

import { blockIds } from "../../core/blocks/registry";
import { fixedBuilding } from "../../core/valley/buildings";
import { farmhousePlan } from "../../core/valley/farmhouse-plan";
import { addShedRoof } from "../../core/world/roofs";
import type { World } from "../../core/world/world";
import { cutEntry, cutPlainDoor, removeDoorOpenings } from "../parts/doors";
import { fillColumn, levelSite } from "../parts/kit";
import {
  drawCornerPosts,
  drawSlab,
  drawWalls,
  drawWindows,
  townFloorY as floor,
  gableRoof,
  inset,
  type Outline,
  outlineOf,
} from "../parts/outline";
import { buildRoomsFarmhouse, buildUpstairsFarmhouse } from "./farmhouse-layouts";
import { chimneyColumn, type Furnishing, placeBed, placeFurnishings } from "./farmhouse-parts";

// biome-ignore format: table
const groundFloorFurnishings: readonly Furnishing[] = [
  // Along the north wall: the stores, the bench, and the kitchen around the chimney.
  ["chest", 1, 1], ["workbench", 2, 1], ["pantry", 4, 1], ["fridge", 5, 1], ["fridge", 5, 1, 1],
  ["counter", 6, 1], ["counter", 7, 1], ["stove", chimneyColumn, 1], ["counter", 9, 1], ["counter", 10, 1],
  ["crate", 11, 1], ["crate", 12, 1],
  // The dining table with six chairs.
  ["chair", 7, 3], ["chair", 8, 3],
  ["chair", 6, 4], ["table", 7, 4], ["table", 8, 4], ["chair", 9, 4],
  ["chair", 7, 5], ["chair", 8, 5],
  ["lamp", 5, 5, 3],
];

/** The porch roof's fall for each cell away from the wall. */
const porchRoofFall = 0.25;

/** Builds the house in the world's `farmhouseLayout`. */
export function buildFarmhouse(world: World): void {
  const house = fixedBuilding("farmhouse");
  const outline = outlineOf(house);
  const plan = farmhousePlan(world);
  const [doorX] = house.door;

  levelSite(world, house, floor, 1);
  raiseShell(world, outline);
  cutEntry(world, house, floor, 1);
  buildFrontPorch(world, doorX, outline.south);

  const chimneyX = outline.west + chimneyColumn;
  fillColumn(world, chimneyX, floor - 1, floor + 9, outline.north, blockIds.cobble);
  fillColumn(world, chimneyX, floor - 1, floor + 3, outline.north - 1, blockIds.cobble);
  placeFurnishings(world, floor, groundFloorFurnishings);

  if (plan.layout === "rooms") buildRoomsFarmhouse(world);
  if (plan.layout === "upstairs") {
    buildUpstairsFarmhouse(world);
    widenFrontDoor(world, doorX, outline.south);
  }
  placeBed(world, plan);
}

function raiseShell(world: World, outline: Outline): void {
  drawWalls(world, outline, floor - 1, floor, blockIds.cobble);
  drawWalls(world, outline, floor + 1, floor + 3, blockIds.white_planks);
  drawCornerPosts(world, outline, floor, floor + 4, blockIds.log);
  drawWindows(world, outline, floor + 1, floor + 2, blockIds.window, 4, 2);
  drawSlab(world, inset(outline), floor - 1, blockIds.planks);
  drawSlab(world, outline, floor + 4, blockIds.planks);
  gableRoof(world, outline, floor + 4, blockIds.roof_red, blockIds.white_planks);
}

/** A deck of two rows outside the south wall, under a lean-to roof on two posts. */
function buildFrontPorch(world: World, doorX: number, wallZ: number): void {
  const [innerRow, outerRow] = [wallZ + 1, wallZ + 2];
  drawSlab(world, { west: doorX - 2, east: doorX + 2, north: innerRow, south: outerRow }, floor - 1, blockIds.planks);
  for (const x of [doorX - 2, doorX + 2]) {
    fillColumn(world, x, floor, floor + 2, outerRow, blockIds.fence);
    world.gset(x, floor, innerRow, blockIds.fence);
  }
  world.gset(doorX + 1, floor, innerRow, blockIds.bench);
  world.gset(doorX - 1, floor, innerRow, blockIds.potted_plant);

  const heightAtZeroZ = floor + 3.85 + porchRoofFall * innerRow;
  const { roof_red: tiles } = blockIds;
  addShedRoof(world, doorX - 2, innerRow, doorX + 3, outerRow + 1, floor + 3, tiles, 0, -porchRoofFall, heightAtZeroZ);
}

/** The taller house gets a double door, and the bench moves out of its way. */
function widenFrontDoor(world: World, doorX: number, wallZ: number): void {
  removeDoorOpenings(world, "farmhouse");
  cutPlainDoor(world, { x: doorX, y: floor, z: wallZ, ox: 0, oz: 1, kmax: 1, height: 3, building: "farmhouse" });
  world.gset(doorX + 1, floor, wallZ + 1, blockIds.air);
  world.gset(doorX - 1, floor, wallZ + 2, blockIds.bench);
}
