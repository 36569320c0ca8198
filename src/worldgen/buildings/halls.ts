// The three great halls of the industrial zone: factory, data centre and power plant.
// The town's projects build second ones with the same builders.

import { blockIds } from "../../core/blocks/registry";
import type { Rect } from "../../core/geometry";
import { homeInterior } from "../../core/valley/buildings";
import { addShedRoof } from "../../core/world/roofs";
import type { WorldWriter } from "../../core/world/writer";
import { cutEntry, cutPlainDoor } from "../parts/doors";
import { drawTank, fillBox, fillColumn, levelSite } from "../parts/kit";
import {
  type BuildingSite,
  drawRibbon,
  drawSlab,
  drawWalls,
  drawWindows,
  floorOf,
  inset,
  type Outline,
  outlineOf,
} from "../parts/outline";

/** A standing hall: its outline, its first open layer and its top wall layer. */
interface Hall extends Outline {
  floor: number;
  top: number;
}

/** Cells of levelled ground around a hall. */
const yardMargin = 3;
/** Rows from one tooth of the factory's roof to the next, and the rise of a tooth for each row. */
const toothLength = 6;
const toothSlope = 0.6;

export function buildFactory(writer: WorldWriter, building: BuildingSite): void {
  const hall = raiseHall(writer, building, blockIds.metal);
  const { west, east, north, south, floor, top } = hall;
  drawWalls(writer, hall, floor, floor + 3, blockIds.concrete_dark);
  drawWindows(writer, hall, top - 3, top - 2, blockIds.office_glass, 2, 1);
  drawSawtoothRoof(writer, hall);
  for (const bay of [north + 8, north + 18, north + 28]) {
    // A short hall has no wall left for the last loading doors.
    if (bay + 3 < south) fillBox(writer, west, floor, bay, west, floor + 2, bay + 3, blockIds.air);
  }
  for (const z of [south - 6, south - 14]) drawTank(writer, east + 5, z, floor, floor + 8, 2.5);
  cutEntry(writer, building, floor, 3);
}

export function buildDataCentre(writer: WorldWriter, building: BuildingSite): void {
  const hall = raiseHall(writer, building, blockIds.white_concrete);
  const { west, east, north, south, floor, top } = hall;
  for (let y = floor + 2; y < top - 1; y += 3) drawRibbon(writer, hall, y, blockIds.server);

  drawSlab(writer, hall, top + 1, blockIds.concrete);
  for (let x = west + 3; x < east - 3; x += 5) {
    for (let z = north + 3; z < south - 3; z += 7)
      fillBox(writer, x, top + 2, z, x + 2, top + 3, z + 4, blockIds.metal);
  }

  const fence = inset(hall, -yardMargin);
  const openGate = (z0: number, z1: number): void =>
    fillBox(writer, fence.west, floor, z0, fence.west, floor, z1, blockIds.air);
  drawWalls(writer, fence, floor, floor, blockIds.fence);
  for (let z = north + 2; z < south - 2; z += 6) {
    fillBox(writer, east + 1, floor, z, east + 2, floor + 1, z + 3, blockIds.metal_dark);
  }

  cutEntry(writer, building, floor, 3);
  const doorZ = Math.round(building.door[1]);
  openGate(doorZ - 1, doorZ + 1);
  const annex = buildAnnexOffice(writer, building, floor, blockIds.white_concrete);
  if (annex) openGate(annex.z0 + 1, annex.z1 + 3);
}

export function buildPowerPlant(writer: WorldWriter, building: BuildingSite): void {
  const hall = raiseHall(writer, building, blockIds.brick);
  const { west, east, north, south, floor, top } = hall;
  drawWindows(writer, hall, top - 6, top - 3, blockIds.office_glass, 3, 2);
  drawSlab(writer, hall, top + 1, blockIds.metal_dark);
  // The boiler in the south-west corner, and the transformers outside the north wall.
  fillBox(writer, west, floor, south - 8, west + 10, floor + 10, south, blockIds.metal);
  for (let x = west + 2; x < east; x += 4) {
    fillBox(writer, x, floor, north - 5, x + 1, floor + 2, north - 4, blockIds.metal_dark);
  }
  cutEntry(writer, building, floor, 3);
  buildAnnexOffice(writer, building, floor, blockIds.brick);
}

/**
 * The boss's office in a hall's north-west corner, with its own door to the street. Only fixed buildings have one.
 * Returns its inside.
 */
function buildAnnexOffice(writer: WorldWriter, building: BuildingSite, floor: number, wall: number): Rect | undefined {
  const annex = building.id === undefined ? null : homeInterior(building.id);
  if (!annex) return undefined;
  const { x0, z0, x1, z1 } = annex;
  fillBox(writer, x0, floor, z0, x1, floor + 4, z1, wall);
  fillBox(writer, x0, floor, z0, x1 - 1, floor + 3, z1 - 1, blockIds.air);
  drawSlab(writer, outlineOf(annex), floor - 1, blockIds.dark_planks);

  for (const row of [1, 2, 6, 7]) fillColumn(writer, building.x0, floor + 1, floor + 2, z0 + row, blockIds.window);
  for (const column of [2, 3, 5, 6])
    fillColumn(writer, x0 + column, floor + 1, floor + 2, building.z0, blockIds.window);

  const [doorX, doorZ] = annex.door;
  cutPlainDoor(writer, { x: doorX, y: floor, z: doorZ, ox: -1, oz: 0, building: building.id });
  writer.gset(doorX - 1, floor + 2, doorZ + 1, blockIds.lamp);
  return annex;
}

/** Levels the site and raises bare walls on a concrete floor. */
function raiseHall(writer: WorldWriter, building: BuildingSite, wall: number): Hall {
  const floor = floorOf(building);
  const hall = { ...outlineOf(building), floor, top: floor + building.height - 1 };
  levelSite(writer, building, floor, yardMargin);
  drawWalls(writer, hall, floor, hall.top, wall);
  drawSlab(writer, hall, floor - 1, blockIds.concrete);
  return hall;
}

/** Teeth that rise toward the south. Each ends in a face of glass, except the last, which ends on the wall. */
function drawSawtoothRoof(writer: WorldWriter, { west, east, north, south, top }: Hall): void {
  const y = top + 1;
  for (let z = north; z <= south; z += toothLength) {
    const end = Math.min(z + toothLength, south + 1);
    addShedRoof(writer, west, z, east + 1, end, y, blockIds.metal_dark, 0, toothSlope, y + 0.25 - toothSlope * z, true);
    if (end <= south) fillBox(writer, west, y, end - 1, east, y + 2, end - 1, blockIds.office_glass);
  }
}
