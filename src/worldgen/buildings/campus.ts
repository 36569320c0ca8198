// The computing company's campus: a warehouse under solar panels, a glass office block south of it, and a car park.

import { blockIds } from "../../core/blocks/registry";
import type { WorldWriter } from "../../core/world/writer";
import { cutPlainDoor } from "../parts/doors";
import { fillBox, fillColumn, levelSite } from "../parts/kit";
import {
  type BuildingSite,
  drawPavement,
  drawSlab,
  drawWalls,
  drawWindows,
  floorOf,
  inset,
  type Outline,
  outlineOf,
} from "../parts/outline";

/**
 * Splits the site from north to south: the warehouse takes rows 0 to 22, row 23 stays open, and
 * the office and car park share the rest side by side, with two columns between them.
 */
export function buildSolarCampus(writer: WorldWriter, building: BuildingSite): void {
  const floor = floorOf(building);
  const site = outlineOf(building);
  const warehouse = { ...site, south: site.north + 22 };
  const office = { west: site.west + 2, east: site.west + 36, north: warehouse.south + 2, south: site.south };
  const carPark = { ...office, west: office.east + 3, east: site.east };

  levelSite(writer, building, floor, 3);
  // Covers the whole site, so it has to come before the car park, which replaces part of this same
  // layer.
  drawSlab(writer, site, floor - 1, blockIds.concrete);
  buildWarehouse(writer, warehouse, floor);
  buildGlassOffice(writer, office, floor);
  // Comes after the office, whose glass would otherwise close the doorway again. The door's x has
  // to fall on the office's south wall.
  buildEntrance(writer, building.door[0], office.south, floor, building.id);
  // With the office's east wall at x = 100 the lines fall on 104, 108 and so on. They stop short
  // of the last two rows, which stay asphalt as a lane.
  drawPavement(writer, carPark, floor - 1, (x, z) =>
    (x - office.east) % 4 === 0 && z < site.south - 1 ? blockIds.white_concrete : blockIds.asphalt,
  );
}

function buildWarehouse(writer: WorldWriter, outline: Outline, floor: number): void {
  const { west, east, north, south } = outline;
  // Walls fill floor to floor + 9, the roof slab lies on floor + 10 and the panels on the layer
  // above.
  const roof = floor + 10;
  drawWalls(writer, outline, floor, floor + 2, blockIds.concrete_dark);
  drawWalls(writer, outline, floor + 3, roof - 1, blockIds.white_concrete);
  drawWindows(writer, outline, floor + 6, floor + 7, blockIds.office_glass, 2, 1);
  drawSlab(writer, outline, roof, blockIds.concrete);
  // Panels are 2 by 3 cells in steps of 3 and 4, which leaves a one-cell aisle both ways. The
  // bound on x keeps a panel's second column off the roof's east edge.
  for (let x = west + 2; x < east - 1; x += 3) {
    for (let z = north + 2; z < south - 1; z += 4)
      fillBox(writer, x, roof + 1, z, x + 1, roof + 1, z + 2, blockIds.solar);
  }
  // Three gates, each 3 wide and 4 high, cut into the finished east wall. They end at floor + 3,
  // below the windows that start at floor + 6.
  for (const bay of [north + 5, north + 11, north + 17]) {
    fillBox(writer, east, floor, bay, east, floor + 3, bay + 2, blockIds.air);
  }
}

function buildGlassOffice(writer: WorldWriter, outline: Outline, floor: number): void {
  const { west, east, north, south } = outline;
  const roof = floor + 14;
  drawWalls(writer, outline, floor, roof - 1, blockIds.office_glass);
  // Storeys fall on floor + 3, 6, 9 and 12. The ring replaces the glass of that layer, and the
  // slab is inset so that it leaves the ring alone.
  for (let y = floor + 3; y < roof; y += 3) {
    drawWalls(writer, outline, y, y, blockIds.white_concrete);
    drawSlab(writer, inset(outline), y, blockIds.concrete);
  }
  // Drawn after the rings and glass, which the posts replace from floor to roof - 1.
  for (let x = west; x <= east; x += 6) {
    for (const z of [north, south]) fillColumn(writer, x, floor, roof - 1, z, blockIds.white_concrete);
  }
  drawSlab(writer, outline, roof, blockIds.white_concrete);
  fillBox(writer, west + 4, roof + 1, north + 3, west + 9, roof + 2, north + 7, blockIds.metal);
}

/** A wide, low door in a south wall, under a canopy on two columns. */
function buildEntrance(writer: WorldWriter, x: number, wallZ: number, floor: number, building?: string): void {
  drawSlab(
    writer,
    { west: x - 4, east: x + 4, north: wallZ + 1, south: wallZ + 3 },
    floor + 4,
    blockIds.white_concrete,
  );
  // The columns stand under the canopy's two outer corners and end right below its slab at floor +
  // 4.
  for (const column of [x - 4, x + 4]) fillColumn(writer, column, floor, floor + 3, wallZ + 3, blockIds.metal);
  cutPlainDoor(writer, { x, y: floor, z: wallZ, ox: 0, oz: 1, kmin: -1, kmax: 1, building });
}
