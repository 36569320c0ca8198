// The harbour master's office: one white room with a blue trim, and a glazed lookout tower set into its north wall.

import { blockIds } from "../../core/blocks/registry";
import { addGableRoof } from "../../core/world/roofs";
import type { World } from "../../core/world/world";
import { cutPlainDoor } from "../parts/doors";
import { fillBox, fillColumn, levelSite } from "../parts/kit";
import {
  type BuildingSite,
  centreOf,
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

/**
 * Levels the site first, then draws the room, the tower and the openings, each over what came
 * before.
 */
export function buildHarbourOffice(world: World, building: BuildingSite): void {
  const outline = outlineOf(building);
  const { west, north, east } = outline;
  levelSite(world, building, floor, 1);
  drawSlab(world, outline, floor - 1, blockIds.stone_brick);

  // The tower covers the rows north to north + 4 and the office begins at north + 3, so they share
  // two rows, and the tower's south wall stands one row inside the room.
  const office = { ...outline, north: north + 3 };
  const tower = { west: west + 2, north, east: west + 6, south: north + 4 };
  buildOffice(world, office, building.door[0]);
  // Drawn after the office, so that in the shared cells the tower's walls replace the office's
  // ceiling and roof.
  buildLookout(world, tower);
  // The office's north wall runs through the tower right behind its doorway, and would shut it.
  fillBox(world, tower.west + 1, floor, office.north, tower.east - 1, floor + 3, office.north, blockIds.air);
  const doorway = { y: floor, ox: 0, oz: 1, building: building.id };
  cutPlainDoor(world, { ...doorway, x: building.door[0], z: office.south });
  cutPlainDoor(world, { ...doorway, x: centreOf(tower)[0], z: tower.south });

  fillColumn(world, east, floor, floor + 11, north, blockIds.flagpole);
}

function buildOffice(world: World, office: Outline, doorX: number): void {
  const ceiling = floor + 4;
  drawWalls(world, office, floor, ceiling - 2, blockIds.white_planks);
  drawWalls(world, office, ceiling - 1, ceiling - 1, blockIds.blue_planks);
  drawWindows(world, office, floor + 1, floor + 2, blockIds.window, 2, 1);
  drawSlab(world, office, ceiling, blockIds.planks);
  gableRoof(world, office, ceiling, blockIds.roof_blue, blockIds.white_planks);

  const outside = office.south + 1;
  // The sign is five cells wide, centred over the door, and hangs one cell in front of the south
  // wall. The lamp goes under it, beside the doorway.
  fillBox(world, doorX - 2, floor + 2, outside, doorX + 2, floor + 2, outside, blockIds.sign_board);
  world.gset(doorX + 1, floor + 1, outside, blockIds.lamp);
}

function buildLookout(world: World, tower: Outline): void {
  const deck = floor + 9;
  const balcony = inset(tower, -1);
  const [x, z] = centreOf(tower);
  drawWalls(world, tower, floor, deck, blockIds.white_planks);
  drawWalls(world, tower, deck + 1, deck + 3, blockIds.glass);
  drawCornerPosts(world, tower, deck + 1, deck + 3, blockIds.blue_planks);
  // Comes after the walls, whose row at this height it replaces: the slab is both the lookout's
  // floor and, one cell wider on each side, the balcony round it.
  drawSlab(world, balcony, deck, blockIds.planks);
  drawWalls(world, balcony, deck + 1, deck + 1, blockIds.fence);

  const { roof_teal: teal } = blockIds;
  addGableRoof(world, tower.west, tower.north, tower.east, tower.south, deck + 4, teal, teal, "x", 0.35);
  // Has to follow the roof, as it replaces any roof block in this cell. The lamp at deck + 2 hangs
  // inside the glass.
  world.gset(x, deck + 6, z, blockIds.metal);
  world.gset(x, deck + 7, z, blockIds.lamp);
  world.gset(x, deck + 2, z, blockIds.lamp);
  for (const up of [1, 4, 7]) world.gset(x, floor + up, tower.north, blockIds.window);
}
