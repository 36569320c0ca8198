// A building's outline, named by its four walls, and the kit's operations over a whole outline.
// The builders of the fixed town think in these terms: "a slab over the outline", "two cells in from the east wall".

import type { Point, Rect } from "../../core/geometry";
import { worldDims } from "../../core/valley/dimensions";
import { addGableRoof } from "../../core/world/roofs";
import type { WorldWriter } from "../../core/world/writer";
import { fillBox, fillColumn, wallBox, windowRows } from "./kit";

/** What a builder reads of a fixed building, a lot or a project's hall. */
export interface BuildingSite extends Rect {
  /** Owns the doors. A hall without one leaves them to its writer's owner. */
  id?: string;
  type?: string;
  /** A point outside the wall that gets the entrance. */
  door: Point;
  height: number;
  /** The floor level, where it is not the town's. */
  baseY?: number;
}

/** The columns and rows of the outer walls, all four inclusive. North is toward smaller z. */
export interface Outline {
  west: number;
  north: number;
  east: number;
  south: number;
}

/** The first open layer above the lowland. */
export const townFloorY = worldDims.GROUND + 1;

/** The first open layer inside a building. */
export function floorOf(building: Pick<BuildingSite, "baseY">): number {
  return building.baseY ?? townFloorY;
}

export function outlineOf(rect: Rect): Outline {
  return { west: rect.x0, north: rect.z0, east: rect.x1 - 1, south: rect.z1 - 1 };
}

/** The outline moved in by `cells` on every side; a negative number moves it out. */
export function inset({ west, north, east, south }: Outline, cells = 1): Outline {
  return { west: west + cells, north: north + cells, east: east - cells, south: south - cells };
}

export function centreOf({ west, north, east, south }: Outline): Point {
  return [Math.floor((west + east) / 2), Math.floor((north + south) / 2)];
}

/** One layer over the whole outline: a floor, a ceiling, a flat roof. */
export function drawSlab(writer: WorldWriter, outline: Outline, y: number, block: number): void {
  fillBox(writer, outline.west, y, outline.north, outline.east, y, outline.south, block);
}

/** One layer whose block is chosen for each column. */
export function drawPavement(
  writer: WorldWriter,
  outline: Outline,
  y: number,
  blockAt: (x: number, z: number) => number,
): void {
  for (let z = outline.north; z <= outline.south; z++) {
    for (let x = outline.west; x <= outline.east; x++) writer.gset(x, y, z, blockAt(x, z));
  }
}

export function drawWalls(writer: WorldWriter, outline: Outline, y0: number, y1: number, block: number): void {
  wallBox(writer, outline.west, y0, outline.north, outline.east, y1, outline.south, block);
}

export function drawCornerPosts(writer: WorldWriter, outline: Outline, y0: number, y1: number, block: number): void {
  for (const z of [outline.north, outline.south]) {
    for (const x of [outline.west, outline.east]) fillColumn(writer, x, y0, y1, z, block);
  }
}

/** Windows every `step` cells around the outline, none nearer a corner than `margin`. */
export function drawWindows(
  writer: WorldWriter,
  outline: Outline,
  y0: number,
  y1: number,
  block: number,
  step: number,
  margin: number,
): void {
  windowRows(writer, outline.west, outline.north, outline.east, outline.south, y0, y1, block, step, margin);
}

/** One unbroken layer in all four walls, from corner to corner but without the corners. */
export function drawRibbon(writer: WorldWriter, outline: Outline, y: number, block: number): void {
  drawWindows(writer, outline, y, y, block, 1, 1);
}

/** A smooth gable roof with its eaves at `y` and its ridge along the longer side. */
export function gableRoof(writer: WorldWriter, outline: Outline, y: number, roof: number, wall: number): void {
  addGableRoof(writer, outline.west, outline.north, outline.east, outline.south, y, roof, wall);
}

/** The columns on the outline itself, each once. */
export function borderOf({ west, north, east, south }: Outline): Point[] {
  const border: Point[] = [];
  for (let x = west; x <= east; x++) border.push([x, north], [x, south]);
  for (let z = north + 1; z < south; z++) border.push([west, z], [east, z]);
  return border;
}
