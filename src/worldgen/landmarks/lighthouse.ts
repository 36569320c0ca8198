// The lighthouse on the point: a banded tower with its lantern and the keeper's cottage, on a platform skirted in rock.

import { blockIds } from "../../core/blocks/registry";
import type { Point } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { clamp } from "../../core/math";
import { worldDims } from "../../core/valley/dimensions";
import { addRoundRoof } from "../../core/world/roofs";
import type { World } from "../../core/world/world";
import { cutPlainDoor } from "../parts/doors";
import { drawCylinder, fillColumn, pavedPad } from "../parts/kit";
import {
  type BuildingSite,
  borderOf,
  drawCornerPosts,
  drawSlab,
  drawWalls,
  drawWindows,
  gableRoof,
  inset,
  type Outline,
  outlineOf,
} from "../parts/outline";
import { groundBelowVegetation } from "../terrain/ground";

const skirtWidth = 3;
/** The tower's radius at its foot, and how much less it is at the top. */
const towerRadius = 2.6;
const towerTaper = 0.8;
const bandHeight = 4;
const galleryRadius = 3.2;
const lanternRadius = 1.3;

/**
 * Everything above the platform is measured from the floor, one above the paving whose height
 * buildPlatform works out, so the platform has to come first.
 */
export function buildLighthouse(world: World, building: BuildingSite): void {
  const outline = outlineOf(building);
  const floor = buildPlatform(world, outline) + 1;
  const axis: Point = [outline.west + 4, outline.north + 3];
  buildTower(world, axis, floor, building.height);
  buildLantern(world, axis, floor + building.height);

  const cottage = { ...outline, north: outline.north + 6 };
  buildCottage(world, cottage, floor, building.door[0]);
  const doorway = { y: floor, ox: 0, oz: 1, building: building.id };
  cutPlainDoor(world, { ...doorway, x: building.door[0], z: cottage.south });
  // The way from the cottage into the tower leads through both their walls.
  cutPlainDoor(world, { ...doorway, x: axis[0], z: cottage.north });
  // The tower's wall stands in the row just north of the cottage's, so it needs an opening of its
  // own, two cells high.
  fillColumn(world, axis[0], floor, floor + 1, cottage.north - 1, blockIds.air);
}

/** Paves the site at its highest ground, and returns the y of the paving. */
function buildPlatform(world: World, outline: Outline): number {
  let highest = 0;
  for (let z = outline.north; z <= outline.south; z++) {
    for (let x = outline.west; x <= outline.east; x++) highest = Math.max(highest, groundBelowVegetation(world, x, z));
  }
  // A site at SEA + 1 is raised to SEA + 2, and one with ground above GROUND + 4 is paved no
  // higher than that.
  const base = clamp(highest, worldDims.SEA + 2, worldDims.GROUND + 4);
  const platform = inset(outline, -1);
  pavedPad(world, platform.west, platform.north, platform.east, platform.south, base, blockIds.stone_brick);

  // Each ring lies one cell further out and its top one lower, so the rock slopes off at 45
  // degrees. Where the ground is already above base - out, the inner loop does nothing and the
  // ground stays as it is.
  for (let out = 1; out <= skirtWidth; out++) {
    for (const [x, z] of borderOf(inset(platform, -out))) {
      for (let y = groundBelowVegetation(world, x, z); y <= base - out; y++) {
        world.gset(x, y, z, cellHash(x, y + z, 17) < 0.5 ? blockIds.basalt : blockIds.stone);
      }
    }
  }
  return base;
}

function buildTower(world: World, [x, z]: Point, floor: number, height: number): void {
  const top = floor + height - 1;
  // Shrinks evenly from 2.6 at the floor: halfway up it is 2.2, and in the top row it has nearly
  // reached 1.8.
  const radiusAt = (y: number) => towerRadius - (towerTaper * (y - floor)) / height;
  // Rows 0 to 3 above the floor are white, 4 to 7 red, and so on.
  const bandAt = (y: number) =>
    Math.floor((y - floor) / bandHeight) % 2 === 0 ? blockIds.white_concrete : blockIds.red_concrete;
  drawCylinder(world, x, z, floor, top, radiusAt, bandAt);
  drawCylinder(world, x, z, floor - 1, floor - 1, () => towerRadius, blockIds.stone_brick, false);

  // The windows replace blocks of the wall, so they come after the cylinder. They climb the north
  // side every five rows, with one more to the west and one to the east.
  for (let y = floor + 4; y < top; y += 5) world.gset(x, y, z - 2, blockIds.window);
  world.gset(x - 2, floor + 9, z, blockIds.window);
  world.gset(x + 2, floor + 14, z, blockIds.window);
}

/** The gallery with its floor at `deck`, and on it the lamp behind glass under a pointed roof. */
function buildLantern(world: World, [x, z]: Point, deck: number): void {
  // The deck is the first row above the tower, and its radius of 3.2 overhangs the tower's top by
  // about 1.4.
  drawCylinder(world, x, z, deck, deck, () => galleryRadius, blockIds.metal_dark, false);
  drawCylinder(world, x, z, deck + 1, deck + 1, () => galleryRadius, blockIds.fence);
  drawCylinder(world, x, z, deck + 1, deck + 3, () => lanternRadius, blockIds.glass);
  fillColumn(world, x, deck + 1, deck + 3, z, blockIds.lamp);
  addRoundRoof(world, x + 0.5, z + 0.5, deck + 4, 2.25, 2, blockIds.red_concrete);
  world.gset(x, deck + 6, z, blockIds.metal);
}

function buildCottage(world: World, cottage: Outline, floor: number, doorX: number): void {
  const ceiling = floor + 4;
  drawWalls(world, cottage, floor, ceiling - 1, blockIds.white_planks);
  drawCornerPosts(world, cottage, floor, ceiling - 1, blockIds.stone_brick);
  // Planks go only inside the walls, which keep standing on the platform's paving.
  drawSlab(world, inset(cottage), floor - 1, blockIds.planks);
  drawWindows(world, cottage, floor + 1, floor + 2, blockIds.window, 3, 2);
  drawSlab(world, cottage, ceiling, blockIds.planks);
  gableRoof(world, cottage, ceiling, blockIds.roof_red, blockIds.white_planks);

  const [hearthX, hearthZ] = [cottage.east - 1, cottage.north + 1];
  world.gset(hearthX, floor + 2, hearthZ, blockIds.lamp);
  // Follows the ceiling and the roof, so that the chimney's five bricks replace whatever of them
  // is in this column.
  fillColumn(world, hearthX, ceiling, ceiling + 4, hearthZ, blockIds.brick);
  world.gset(doorX + 1, floor + 2, cottage.south + 1, blockIds.lamp);
}
