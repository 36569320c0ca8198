// The chairlift and the cleared run beside it, in world coordinates. The cable and the chairs are no blocks.

import { blockIds } from "../../core/blocks/registry";
import type { Rect } from "../../core/geometry";
import { skiLift, skiLiftTowers } from "../../core/valley/ski-lift";
import type { Vec3 } from "../../core/vec";
import { addGableRoof } from "../../core/world/roofs";
import type { WorldWriter } from "../../core/world/writer";
import { clearOrphanLeaves, clearVegetation } from "../parts/greenery";
import { fillBox, fillColumn, wallBox } from "../parts/kit";
import { groundTop } from "../terrain/ground";
import { gravelPad } from "./kit";

// biome-ignore format: table
const {
  air, stone_brick, metal, metal_dark, fence, log, planks, dark_planks, red_planks, white_planks, window, roof_dark,
  roof_red, machine, sign_board, ski_rack,
} = blockIds;

/** Builds the lift up from a bottom station at `level`, and returns the tops of its stations and towers. */
export function buildSkiLift(world: WorldWriter, level: number, run?: Rect): Vec3[] {
  gravelPad(world, 435, 285, 445, 289, level);
  gravelPad(world, 422, 177, 434, 184, groundTop(world, ...skiLift.top));
  if (run) clearSkiRun(world, run);

  const tops = skiLiftTowers((x, z) => groundTop(world, x, z));
  const [bottom, summit] = [tops[0], tops[skiLift.spans]];
  for (const top of tops.slice(1, -1)) liftTower(world, ...top);
  liftBullwheel(world, ...bottom);
  liftBullwheel(world, ...summit);
  buildBottomStation(world, bottom[1] - skiLift.stationH);
  buildTopStation(world, summit[1] - skiLift.stationH);
  return tops;
}

function clearSkiRun(world: WorldWriter, run: Rect): void {
  clearVegetation(world, run);
  clearOrphanLeaves(world, run);
}

function liftTower(world: WorldWriter, x: number, top: number, z: number): void {
  const { arm } = skiLift;
  const ground = groundTop(world, x, z);
  world.gset(x, ground, z, stone_brick);
  fillColumn(world, x, ground + 1, top - 1, z, metal);
  fillBox(world, x - arm, top, z, x + arm, top, z, metal_dark);
  for (const side of [-1, 1]) {
    world.gset(x + side * arm, top - 1, z, metal);
    world.gset(x + side, top - 1, z, fence);
  }
}

/** The wheel that turns the cable round: a hub with four spokes in a rim, on a mast. */
function liftBullwheel(world: WorldWriter, x: number, top: number, z: number): void {
  fillColumn(world, x, groundTop(world, x, z) + 1, top - 1, z, metal);
  for (let dz = -2; dz <= 2; dz++) {
    for (let dx = -2; dx <= 2; dx++) {
      const squared = dx * dx + dz * dz;
      if (squared <= 1) world.gset(x + dx, top, z + dz, metal);
      else if (squared === 4 || squared === 5) world.gset(x + dx, top, z + dz, metal_dark);
    }
  }
}

/** The ticket hut with the drive on its roof, ski racks, and fences for the queue. */
function buildBottomStation(world: WorldWriter, ground: number): void {
  const [x0, z0, x1, z1] = [441, 286, 444, 289];
  raiseHutWalls(world, x0, z0, x1, z1, ground, red_planks, white_planks);
  fillBox(world, x0, ground + 2, z0 + 1, x0, ground + 2, z1 - 1, window);
  fillBox(world, x0 + 1, ground + 2, z0, x1 - 1, ground + 2, z0, window);
  fillBox(world, x0 - 1, ground + 4, z0 - 1, x1 + 1, ground + 4, z1 + 1, roof_dark);
  fillColumn(world, x1, ground + 1, ground + 2, 288, air);

  world.gset(x0 - 1, ground + 5, 288, metal_dark);
  world.gset(x0, ground + 5, 288, machine);
  fillBox(world, x0, ground + 3, z0 - 1, x1, ground + 3, z0 - 1, sign_board);
  fillBox(world, x0 - 1, ground + 1, 291, x1 + 1, ground + 1, 291, ski_rack);
  for (const x of [435, 437]) fillBox(world, x, ground + 1, 286, x, ground + 1, 290, fence);
}

/** The warming hut. */
function buildTopStation(world: WorldWriter, ground: number): void {
  const [x0, z0, x1, z1] = [431, 178, 434, 182];
  fillBox(world, x0, ground, z0, x1, ground, z1, planks);
  raiseHutWalls(world, x0, z0, x1, z1, ground, dark_planks, log);
  for (const z of [z0, z1]) fillBox(world, x0 + 1, ground + 2, z, x1 - 1, ground + 2, z, window);
  for (const x of [x0, x1]) world.gset(x, ground + 2, 180, window);
  fillColumn(world, x0, ground + 1, ground + 2, 181, air);

  addGableRoof(world, x0, z0, x1, z1, ground + 4, roof_red, air, "z");
  for (const z of [z0, z1]) {
    fillBox(world, x0, ground + 4, z, x1, ground + 4, z, dark_planks);
    fillBox(world, x0 + 1, ground + 5, z, x1 - 1, ground + 5, z, dark_planks);
  }
  fillBox(world, 423, ground + 1, 176, 423, ground + 1, 177, fence);
  world.gset(430, ground + 1, 179, sign_board);
}

/** Three courses around an empty room. */
function raiseHutWalls(
  world: WorldWriter,
  x0: number,
  z0: number,
  x1: number,
  z1: number,
  ground: number,
  wall: number,
  corner: number,
): void {
  fillBox(world, x0 + 1, ground + 1, z0 + 1, x1 - 1, ground + 3, z1 - 1, air);
  wallBox(world, x0, ground + 1, z0, x1, ground + 3, z1, wall);
  for (const x of [x0, x1]) for (const z of [z0, z1]) fillColumn(world, x, ground + 1, ground + 3, z, corner);
}
