// The words that the templates are written in, on top of the lot builder. A template names a footprint once, and then
// gives it walls, floors, windows and a roof. Later writes replace earlier ones, so the order of the calls matters.

import { blockIds } from "../../../core/blocks/registry";
import type { LotAxis, LotBlock, LotBuilder } from "../../builder/builder";

/** A rectangle in the lot's frame, all four bounds inclusive: left, front, right, back. */
export type Footprint = readonly [u0: number, v0: number, u1: number, v1: number];

/** How the windows of a wall are spaced. See `LotBuilder.wins`. */
export interface WindowSpacing {
  step: number;
  margin: number;
  sides?: string;
  /** Plain windows, if absent. */
  block?: number;
}

/** Cells from one floor of a glass tower to the next. */
export const glassStoreyHeight = 4;

/** The numbers from `first` on, `step` apart, that lie below `end`. */
export function steps(first: number, end: number, step: number): number[] {
  const numbers: number[] = [];
  for (let number = first; number < end; number += step) numbers.push(number);
  return numbers;
}

/** Those of the columns that lie at least `cells` from the door's. */
export function clearOfDoor(lot: LotBuilder, columns: readonly number[], cells = 2): number[] {
  return columns.filter((u) => Math.abs(u - lot.du) >= cells);
}

export function wholeLot({ w, d }: LotBuilder): Footprint {
  return [0, 0, w - 1, d - 1];
}

/** The footprint without its walls. */
export function inside([u0, v0, u1, v1]: Footprint): Footprint {
  return [u0 + 1, v0 + 1, u1 - 1, v1 - 1];
}

export function box(lot: LotBuilder, [u0, v0, u1, v1]: Footprint, y0: number, y1: number, block: LotBlock): void {
  lot.fill(u0, y0, v0, u1, y1, v1, block);
}

/** One layer over a footprint: a floor, a ceiling, a flat roof. */
export function slab(lot: LotBuilder, footprint: Footprint, y: number, block: LotBlock): void {
  box(lot, footprint, y, y, block);
}

export function walls(lot: LotBuilder, [u0, v0, u1, v1]: Footprint, y0: number, y1: number, block: LotBlock): void {
  lot.shell(u0, y0, v0, u1, y1, v1, block);
}

/** One course of all four walls: a band, a cornice, a railing. */
export function ring(lot: LotBuilder, footprint: Footprint, y: number, block: LotBlock): void {
  walls(lot, footprint, y, y, block);
}

export function windows(lot: LotBuilder, footprint: Footprint, y0: number, y1: number, spacing: WindowSpacing): void {
  const { step, margin, sides, block = blockIds.window } = spacing;
  lot.wins(...footprint, y0, y1, block, step, margin, sides);
}

/** A gable roof with its eaves at `y`. Its ridge runs along the street unless `axis` says otherwise. */
export function gable(
  lot: LotBuilder,
  footprint: Footprint,
  y: number,
  roof: number,
  wall: number,
  axis: LotAxis = "u",
): void {
  lot.roof(...footprint, y, roof, wall, axis);
}

export function post(lot: LotBuilder, u: number, v: number, y0: number, y1: number, block: LotBlock): void {
  lot.fill(u, y0, v, u, y1, v, block);
}

export function cornerPosts(lot: LotBuilder, [u0, v0, u1, v1]: Footprint, y0: number, y1: number, block: number): void {
  for (const v of [v0, v1]) for (const u of [u0, u1]) post(lot, u, v, y0, y1, block);
}

/** The same block in each of the given columns of the row `v`. */
export function row(lot: LotBuilder, columns: readonly number[], y: number, v: number, block: LotBlock): void {
  for (const u of columns) post(lot, u, v, y, y, block);
}

/** A post in each of the given columns of the row `v`. */
export function posts(
  lot: LotBuilder,
  columns: readonly number[],
  v: number,
  y0: number,
  y1: number,
  block: LotBlock,
): void {
  for (const u of columns) post(lot, u, v, y0, y1, block);
}

export function lamps(lot: LotBuilder, columns: readonly number[], y: number, v: number): void {
  row(lot, columns, y, v, blockIds.lamp);
}

/** A checker pattern: the first block where u + v is odd. */
export function checker(odd: number, even: number): LotBlock {
  return (u, _y, v) => ((u + v) % 2 === 1 ? odd : even);
}

/** Clears and records a door without a surround in a wall that faces the street. `u` is its left column. */
export function plainDoor(lot: LotBuilder, u: number, v: number, y: number, width = 1, height = 2): void {
  lot.fill(u, y, v, u + width - 1, y + height - 1, v, blockIds.air);
  lot.recordDoor(u + (width >> 1), v, y, width, height);
}

/** A solid upright cylinder. */
export function drum(
  lot: LotBuilder,
  u: number,
  v: number,
  y0: number,
  y1: number,
  radius: number,
  block: number,
): void {
  lot.cyl(u, v, y0, y1, () => radius, block, false);
}

/** A table on the ground with a chair on either side. */
export function patioTable(lot: LotBuilder, u: number, v: number, withParasol: boolean): void {
  lot.s(u, lot.y, v, blockIds.table);
  row(lot, [u - 1, u + 1], lot.y, v, blockIds.chair);
  if (withParasol) lot.umbrella(u, v, lot.y + 1);
}

/** A glass tower up to `top`: a white band and a floor for each storey, mullions front and back, a flat roof. */
export function glassTower(lot: LotBuilder, tower: Footprint, top: number, mullionStep: number): void {
  const [left, front, right, back] = tower;
  walls(lot, tower, lot.y, top, blockIds.office_glass);
  for (const y of steps(lot.y + 3, top + 1, glassStoreyHeight)) {
    ring(lot, tower, y, blockIds.white_concrete);
    slab(lot, inside(tower), y, blockIds.concrete);
  }
  for (const v of [front, back])
    posts(lot, steps(left, right + 1, mullionStep), v, lot.y, top, blockIds.white_concrete);
  slab(lot, tower, top + 1, blockIds.white_concrete);
}

/** A roof three cells up over an entrance, on two posts at its street corners. */
export function canopy(lot: LotBuilder, footprint: Footprint, roof: number, postBlock: number): void {
  const [left, front, right] = footprint;
  slab(lot, footprint, lot.y + 3, roof);
  posts(lot, [left, right], front, lot.y, lot.y + 2, postBlock);
}
