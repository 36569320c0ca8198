// The player's farm as a new world has it: house, barn, farm stand, the paths between them, and the pasture.

import { blockIds } from "../../core/blocks/registry";
import type { Point } from "../../core/geometry";
import { lerp } from "../../core/math";
import { farmLayout } from "../../core/valley/layout";
import type { World } from "../../core/world/world";
import { cutPlainDoor } from "../parts/doors";
import { fillBox, fillColumn, levelSite } from "../parts/kit";
import {
  borderOf,
  drawCornerPosts,
  drawSlab,
  drawWalls,
  townFloorY as floor,
  gableRoof,
  outlineOf,
} from "../parts/outline";
import { buildFarmhouse } from "./farmhouse";

/** The pre-tilled field has a water channel in the middle of every nine columns. */
const channelSpacing = 9;

/** Builds the farm by the world's `farmhouseLayout` and `farmStart`. The column heights must be up to date. */
export function buildFarmstead(world: World): void {
  const { houseDoor, stand, barnDoor } = farmLayout;
  buildFarmhouse(world);
  buildBarn(world);
  buildFarmStand(world);
  const beforeStand: Point = [stand[0], stand[1] + 2];
  treadPath(world, [houseDoor[0], houseDoor[1] + 3], beforeStand);
  treadPath(world, beforeStand, [barnDoor[0], barnDoor[1] + 2]);
  fencePasture(world);
  if (world.farmStart === "legacy") tillStarterField(world);
}

function buildBarn(world: World): void {
  const outline = outlineOf(farmLayout.barn);
  const { west, east, north, south } = outline;
  const [doorX] = farmLayout.barnDoor;
  levelSite(world, farmLayout.barn, floor, 1);
  drawSlab(world, outline, floor - 1, blockIds.planks);
  drawWalls(world, outline, floor, floor + 5, blockIds.red_planks);
  drawCornerPosts(world, outline, floor, floor + 5, blockIds.white_planks);
  gableRoof(world, outline, floor + 6, blockIds.roof_dark, blockIds.red_planks);

  cutPlainDoor(world, { x: doorX, y: floor, z: south, ox: 0, oz: 1, kmin: -2, kmax: 2, height: 4, building: "barn" });
  fillBox(world, doorX - 3, floor + 4, south, doorX + 3, floor + 4, south, blockIds.white_planks);

  for (let z = north + 1; z <= north + 4; z++) {
    for (let x = west + 1; x <= west + 5; x++) fillColumn(world, x, floor, floor + ((x + z) % 2), z, blockIds.hay);
  }
  fillBox(world, east - 3, floor, north + 1, east - 1, floor, north + 3, blockIds.crate);
}

function buildFarmStand(world: World): void {
  const [x, z] = farmLayout.stand;
  fillBox(world, x - 3, floor - 1, z - 2, x + 3, floor - 1, z + 1, blockIds.planks);
  fillBox(world, x - 2, floor, z, x + 2, floor, z, blockIds.stand);
}

/** Wears the grass down to dirt in a straight line three cells wide. */
function treadPath(world: World, from: Point, to: Point): void {
  const steps = Math.max(Math.abs(to[0] - from[0]), Math.abs(to[1] - from[1]));
  for (let step = 0; step <= steps; step++) {
    const middle = Math.round(lerp(from[0], to[0], step / steps));
    const z = Math.round(lerp(from[1], to[1], step / steps));
    for (let x = middle - 1; x <= middle + 1; x++) {
      const y = world.surfaceY(x, z);
      if (world.get(x, y, z) === blockIds.grass) world.gset(x, y, z, blockIds.coarse_dirt);
    }
  }
}

/** A fence that follows the ground, a gate in its west side, and a row of troughs. */
function fencePasture(world: World): void {
  const pasture = outlineOf(farmLayout.pasture);
  const [, gateZ] = farmLayout.pastureGate;
  for (const [x, z] of borderOf(pasture)) {
    const y = world.surfaceY(x, z) + 1;
    if (x === pasture.west && Math.abs(z - gateZ) <= 1) fillColumn(world, x, y, y + 1, z, blockIds.air);
    else world.gset(x, y, z, blockIds.fence);
  }
  const troughZ = pasture.north + 18;
  for (let x = pasture.west + 6; x <= pasture.west + 9; x++) {
    world.gset(x, world.surfaceY(x, troughZ) + 1, troughZ, blockIds.trough);
  }
}

/** Older farms began with a field already tilled and watered. */
function tillStarterField(world: World): void {
  const field = farmLayout.starterField;
  for (let z = field.z0; z < field.z1; z++) {
    for (let x = field.x0; x < field.x1; x++) {
      const y = world.surfaceY(x, z);
      const isChannel = (x - field.x0) % channelSpacing === Math.floor(channelSpacing / 2);
      fillColumn(world, x, y + 1, y + 3, z, blockIds.air);
      world.gset(x, y, z, isChannel ? blockIds.water : blockIds.farmland_wet);
    }
  }
}
