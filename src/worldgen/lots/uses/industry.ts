// The four works that an industrial lot can get. They are laid out for a lot 48 cells wide; on a narrower one the
// tanks and heaps that would stand on the road or the neighbour's ground are left out or moved.

import { blockIds } from "../../../core/blocks/registry";
import type { WorldWriter } from "../../../core/world/writer";
import { drawCylinder, fillBox, fillColumn } from "../../parts/kit";
import { drawPavement, drawSlab, drawWalls, drawWindows, inset, type Outline } from "../../parts/outline";
import { cutHallEntry, type UseSite } from "./site";

const { concrete, metal, metal_rust: rust, office_glass: glass } = blockIds;
const baleColours = [blockIds.wool_blue, blockIds.wool_green, blockIds.wool_yellow, metal, blockIds.wool_white];

export function buildChemicalPlant(site: UseSite): void {
  const { writer, plot, level, floor } = site;
  const { west, north, east, south } = plot;
  const hall = { west, north, east: west + 12, south: north + 10 };
  drawSlab(writer, plot, level, concrete);
  drawWalls(writer, hall, floor, floor + 8, metal);
  drawSlab(writer, hall, floor + 9, blockIds.metal_dark);
  drawWindows(writer, hall, floor + 5, floor + 6, glass, 2, 1);

  tankRow(writer, west + 20, north + 6, floor, tanksThatFit(plot, 4, 3), 3, 9);
  tankRow(writer, west + 20, north + 18, floor, tanksThatFit(plot, 4, 2), 2, 13, rust);
  fillBox(writer, west + 13, floor + 10, north + 12, east, floor + 10, north + 12, rust);
  fillBox(writer, west + 13, floor + 4, north + 24, east, floor + 4, north + 24, rust);
  fillBox(writer, west + 16, floor + 10, north + 6, west + 16, floor + 10, north + 24, rust);
  fillColumn(writer, east - 3, floor, floor + 21, south - 3, metal);
  fillColumn(writer, east - 3, floor + 22, floor + 24, south - 3, blockIds.red_concrete);
  cutHallEntry(site, hall, 3);
}

export function buildCementWorks(site: UseSite): void {
  const { writer, plot, level, floor } = site;
  const { west, north, east, south } = plot;
  const tower = { west: west + 4, north: north + 4, east: west + 12, south: north + 12 };
  drawSlab(writer, plot, level, blockIds.gravel);
  drawWalls(writer, tower, floor, floor + 22, concrete);
  drawSlab(writer, tower, floor + 23, blockIds.concrete_dark);
  for (let y = floor + 3; y < floor + 22; y += 4) glazeRow(writer, tower, y, tower.north);

  tankRow(writer, west + 20, north + 8, floor, tanksThatFit(plot, 3, 3), 3, 16, concrete);
  // The kiln lies along the lot as a row of discs.
  for (let x = west + 13; x <= east - 2; x++) {
    drawCylinder(writer, x, north + 22, floor + 2, floor + 2, () => 1.6, rust, false);
  }
  for (let heap = 0; heap < 5; heap++) {
    const x = west + 6 + 7 * heap;
    if (x + 2 <= east) stepHeap(site, x, south - 3, 3, () => blockIds.gravel);
  }
  fillColumn(writer, west + 8, floor + 22, floor + 28, north + 8, blockIds.brick);
  cutHallEntry(site, tower, 1);
}

export function buildBatteryPlant(site: UseSite): void {
  const { writer, plot, level, floor } = site;
  const hall = inset(plot, 2);
  drawSlab(writer, plot, level, concrete);
  drawWalls(writer, hall, floor, floor + 9, blockIds.white_concrete);
  for (let y = floor + 2; y < floor + 9; y += 3) {
    for (const z of [hall.north, hall.south]) glazeRow(writer, hall, y, z);
  }
  drawPavement(writer, hall, floor + 10, (x, z) => ((x + z) % 3 === 0 ? metal : blockIds.solar));
  drawWalls(writer, hall, floor + 9, floor + 9, blockIds.wool_green);
  cutHallEntry(site, hall, 3);
}

export function buildRecyclingCentre(site: UseSite): void {
  const { writer, plot, level, floor, rng } = site;
  const { west, north, east } = plot;
  const shed = { west, north, east: Math.min(west + 14, east), south: north + 12 };
  drawSlab(writer, plot, level, concrete);
  drawWalls(writer, shed, floor, floor + 7, blockIds.green_planks);
  drawSlab(writer, shed, floor + 8, metal);

  const fitBesideShed = west + 39 <= east;
  baleColours.forEach((colour, heap) => {
    const x = fitBesideShed ? west + 20 + 8 * (heap % 3) : (west + east) >> 1;
    const z = fitBesideShed ? north + 6 + 10 * Math.floor(heap / 3) : north + 16 + 7 * heap;
    const stray = baleColours[(heap + 2) % baleColours.length];
    stepHeap(site, x, z, 4, () => (rng.chance(0.7) ? colour : stray));
  });
  cutHallEntry(site, shed, 3);
}

/** Solid tanks side by side along x, the first centred on (x, z). */
function tankRow(
  writer: WorldWriter,
  x: number,
  z: number,
  y: number,
  count: number,
  radius: number,
  height: number,
  block: number = blockIds.tank,
): void {
  for (let tank = 0; tank < count; tank++) {
    drawCylinder(writer, x + tank * (2 * radius + 2), z, y, y + height, () => radius, block, false);
  }
}

/** How many tanks of a row that starts 20 cells in stand wholly on the lot. */
function tanksThatFit({ west, east }: Outline, wanted: number, radius: number): number {
  return Math.min(wanted, Math.floor((east - radius - west - 20) / (2 * radius + 2)) + 1);
}

/** A pane in every second cell of a north or south wall. */
function glazeRow(writer: WorldWriter, { west, east }: Outline, y: number, z: number): void {
  for (let x = west + 1; x < east; x += 2) writer.gset(x, y, z, glass);
}

/** A stepped square heap. */
function stepHeap({ writer, floor }: UseSite, x: number, z: number, height: number, nextBlock: () => number): void {
  for (let dz = 1 - height; dz < height; dz++) {
    for (let dx = 1 - height; dx < height; dx++) {
      const layers = height - Math.max(Math.abs(dx), Math.abs(dz));
      for (let y = floor; y < floor + layers; y++) writer.gset(x + dx, y, z + dz, nextBlock());
    }
  }
}
