// The mole of rough rock that shelters the harbour from the east, and the small light at its end.

import { blockIds } from "../../core/blocks/registry";
import { type Point, planeLength, polylineDistance } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { valleyRect, worldDims } from "../../core/valley/dimensions";
import { harbourLayout } from "../../core/valley/landmarks";
import type { World } from "../../core/world/world";
import { fillColumn } from "../parts/kit";
import { groundBelowVegetation } from "../terrain/ground";
import { underpin } from "./kit";

const { SEA } = worldDims;

/**
 * The far edges are exclusive in the loops below. Rock is laid only inside this rectangle, however
 * near the line a cell outside it lies.
 */
const bounds = valleyRect(524, 640, 563, 711);
const rockHalfWidth = 1.8;
const crestY = SEA + 2;
const lightBaseRadius = 2.3;

export function buildBreakwater(world: World): void {
  const line = harbourLayout.breakwater;
  for (let z = bounds.z0; z < bounds.z1; z++) {
    for (let x = bounds.x0; x < bounds.x1; x++) {
      const distance = polylineDistance(x, z, line);
      if (distance > rockHalfWidth) continue;
      // Boulders stay on the core of the mole, on about a quarter of its cells. They depend only
      // on x and z, so each build puts them in the same places.
      const hasBoulder = distance < 1 && cellHash(x, z, 41) < 0.25;
      heapRock(world, x, z, hasBoulder ? crestY + 1 : crestY);
    }
  }
  // Comes after the rock, because heapRock clears five cells above the crest and would wipe out
  // the light.
  buildLight(world, line[line.length - 1]);
}

function heapRock(world: World, x: number, z: number, top: number): void {
  let bed = groundBelowVegetation(world, x, z);
  // The ground found may be the water's surface, so this goes down to the bed, whose top block the
  // rock replaces.
  while (world.get(x, bed, z) === blockIds.water) bed--;
  for (let y = bed; y <= top; y++)
    world.gset(x, y, z, cellHash(x, 7 * y + z, 43) < 0.8 ? blockIds.basalt : blockIds.stone);
  fillColumn(world, x, top + 1, top + 5, z, blockIds.air);
}

function buildLight(world: World, [x, z]: Point): void {
  const reach = Math.floor(lightBaseRadius);
  for (let dz = -reach; dz <= reach; dz++) {
    for (let dx = -reach; dx <= reach; dx++) {
      // With a reach of 2, the offset (2, 1) at 2.24 stays and the corner (2, 2) at 2.83 drops
      // out.
      if (planeLength(dx, dz) > lightBaseRadius) continue;
      fillColumn(world, x + dx, SEA - 7, crestY, z + dz, blockIds.basalt);
      underpin(world, x + dx, SEA - 7, z + dz, blockIds.basalt);
    }
  }
  world.gset(x, crestY + 1, z, blockIds.white_concrete);
  fillColumn(world, x, crestY + 2, crestY + 4, z, blockIds.red_concrete);
  world.gset(x, crestY + 5, z, blockIds.lamp);
  world.gset(x, crestY + 6, z, blockIds.metal_dark);
}
