// The inland waters and their banks, as the shore dressers see them.

import { blockIds } from "../../../core/blocks/registry";
import { groundPlantBlocks } from "../../../core/blocks/sets";
import { cardinalSteps, ellipseRadius, type Point, planeLength } from "../../../core/geometry";
import { farmPond, townLake, wildRegion } from "../../../core/valley/layout";
import { columnIndex, type Land, noWater } from "./column-fields";
import { keptClear, nearLot } from "./land-use";

export type ShoreKind = "pond" | "lake" | "river" | "tamarack" | "beaver" | "marsh" | "creek";

/** A cell near the water's edge, on land or on the water. */
export interface RingCell {
  x: number;
  z: number;
  /** Steps from the edge: 1 touches it. */
  ring: number;
  /** The level of the water at the edge that it was reached from. */
  level: number;
}

const { air, water } = blockIds;

const widestRing = 8;
/** Water nearer to the coast than this belongs to the sea, which is left as it is. */
const leastInland = 12;

export function shoreKind(x: number, z: number): ShoreKind {
  const region = wildRegion(x, z);
  if (region) return region === "tamarack" || region === "beaver" || region === "marsh" ? region : "creek";
  if (planeLength(x - farmPond.cx, z - farmPond.cz) < farmPond.r + 5) return "pond";
  return ellipseRadius(townLake, x, z, 8) < 1 ? "lake" : "river";
}

/** Whether inland water lies open to the sky here. */
export function isOpenWater({ world, fields }: Land, x: number, z: number): boolean {
  if (x < 1 || z < 1 || x >= world.W - 1 || z >= world.D - 1) return false;
  const column = columnIndex(x, z);
  const level = fields.water[column];
  return level !== noWater && fields.coast[column] < -leastInland && world.get(x, level, z) === water;
}

/** The open-water cells that touch something else, row by row. */
export function waterEdge(land: Land): RingCell[] {
  const { W, D } = land.world;
  const edge: RingCell[] = [];
  for (let z = 1; z < D - 1; z++) {
    for (let x = 1; x < W - 1; x++) {
      const level = land.fields.water[columnIndex(x, z)];
      if (level !== noWater && isWaterEdge(land, x, z)) edge.push({ x, z, ring: 1, level });
    }
  }
  return edge;
}

/** The dry cells up to eight steps from the water's edge, row by row. */
export function landRings(land: Land, edge: readonly RingCell[]): RingCell[] {
  const isDry = (x: number, z: number) => land.fields.water[columnIndex(x, z)] === noWater;
  const starts = edge.map((cell) => ({ ...cell, ring: 0 }));
  return spreadRings(land, starts, isDry).filter((cell) => cell.ring > 0);
}

/** The open water up to eight steps from its edge, row by row. */
export function waterRings(land: Land, edge: readonly RingCell[]): RingCell[] {
  return spreadRings(land, edge, (x, z) => isOpenWater(land, x, z));
}

/** The y of a column's highest block that is no small plant. It sees what was raised since the last heights. */
export function shoreGround({ world }: Land, x: number, z: number): number {
  let y = world.surfaceY(x, z) + 3;
  while (y > 0 && isAirOrPlant(world.get(x, y, z))) y--;
  return y;
}

export function isAirOrPlant(block: number): boolean {
  return block === air || groundPlantBlocks[block] === 1;
}

/** Whether a column keeps its distance from roads and lots, and lies off the farm's ground and away from buildings. */
export function isUnclaimed({ fields, uses }: Land, x: number, z: number, fromRoad: number, fromLot: number): boolean {
  const column = columnIndex(x, z);
  return fields.roadDistance[column] >= fromRoad && !(uses[column] & keptClear) && !nearLot(x, z, fromLot);
}

/** The fewest steps along the axes to one of `points`. */
export function stepsToNearest(points: readonly Point[], x: number, z: number): number {
  let least = Infinity;
  for (const point of points) least = Math.min(least, Math.abs(point[0] - x) + Math.abs(point[1] - z));
  return least;
}

function isWaterEdge(land: Land, x: number, z: number): boolean {
  return isOpenWater(land, x, z) && cardinalSteps.some(([dx, dz]) => !isOpenWater(land, x + dx, z + dz));
}

/** A breadth-first walk from `starts` over the cells that `canEnter`. */
function spreadRings(land: Land, starts: readonly RingCell[], canEnter: (x: number, z: number) => boolean): RingCell[] {
  const { W, D } = land.world;
  const reached = new Uint8Array(W * D);
  const cells = [...starts];
  for (const cell of cells) reached[columnIndex(cell.x, cell.z)] = 1;
  for (let i = 0; i < cells.length && cells[i].ring < widestRing; i++) {
    const from = cells[i];
    for (const [dx, dz] of cardinalSteps) {
      const x = from.x + dx;
      const z = from.z + dz;
      if (x < 1 || z < 1 || x >= W - 1 || z >= D - 1 || reached[columnIndex(x, z)] || !canEnter(x, z)) continue;
      reached[columnIndex(x, z)] = 1;
      cells.push({ x, z, ring: from.ring + 1, level: from.level });
    }
  }
  return cells.sort((a, b) => a.z - b.z || a.x - b.x);
}
