// The wind's part in moving the air: each cell takes its new contents from the point that the wind brought them from.
// The wind differs only along the valley's walls, so the grid falls into a few dozen patches in which every cell
// looks the same way back, and a patch needs one set of weights instead of one for each cell.

import type { SimGeography } from "../../kernel/geography";
import { gridWidth } from "../../kernel/grid";
import type { AirTick } from "./air-tick";

/** The columns, or the rows, of a patch. */
class Span {
  first = 0;
  count = 0;
  /** The two on either side of the point that the first one's air comes from. */
  before = 0;
  after = 0;
  /** Their weights; 0 for one that lies outside the grid. */
  beforeWeight = Number.NaN;
  afterWeight = Number.NaN;
}

interface Patch {
  columns: Span;
  rows: Span;
}

/** Working storage, shared by every field and every town. Patches are added as needed and reused from then on. */
const patches: Patch[] = [];
let patchCount = 0;

/** What is left of the wind in a cell, given how much of it blows against each wall: there it loses about half. */
export function wallSlowdown(geography: SimGeography, cell: number, westward: number, northward: number): number {
  return 1 - 0.55 * geography.edgeW[cell] * westward - 0.5 * geography.edgeN[cell] * northward;
}

export function buildAdvectionTable(geography: SimGeography, tick: Readonly<AirTick>): void {
  patchCount = 0;
  for (let top = 0, bottom = 0; top < gridWidth; top = bottom) {
    bottom = tick.northward > 0 ? endOfBand(geography.edgeN, top, gridWidth) : gridWidth;
    for (let left = 0, right = 0; left < gridWidth; left = right) {
      right = tick.westward > 0 ? endOfBand(geography.edgeW, left, 1) : gridWidth;
      addPatches(geography, tick, left, right, top, bottom);
    }
  }
}

/** Carries a field by the last table that was built. `boundary` is what the air outside the grid holds. */
export function advectField(field: Float32Array, out: Float64Array, boundary: number): void {
  for (let index = 0; index < patchCount; index++) advectPatch(patches[index], field, out, boundary);
}

/** The next column or row on which a wall has another hold than on `first`. They lie `stride` cells apart. */
function endOfBand(edge: Float32Array, first: number, stride: number): number {
  let end = first + 1;
  while (end < gridWidth && edge[end * stride] === edge[first * stride]) end++;
  return end;
}

/** A rectangle with one wind is one patch, unless some of its air comes from outside the grid. */
function addPatches(
  geography: SimGeography,
  tick: Readonly<AirTick>,
  left: number,
  right: number,
  top: number,
  bottom: number,
): void {
  const slowdown = wallSlowdown(geography, top * gridWidth + left, tick.westward, tick.northward);
  // The patches fill the rectangle as text fills a page.
  let column = left;
  let row = top;
  while (row < bottom) {
    if (patchCount === patches.length) patches.push({ columns: new Span(), rows: new Span() });
    const { columns, rows } = patches[patchCount++];
    laySpan(columns, column, right, column - tick.shiftX * slowdown);
    laySpan(rows, row, bottom, row - tick.shiftZ * slowdown);
    column += columns.count;
    if (column < right) continue;
    column = left;
    row += rows.count;
  }
}

/** Lays a span from `first` as far toward `end` as its sources stay in the grid; where they do not, it is one wide. */
function laySpan(span: Span, first: number, end: number, source: number): void {
  const last = gridWidth - 1;
  const before = Math.floor(source) | 0;
  const after = before + 1;
  span.first = first;
  span.count = before < 0 || after > last ? 1 : Math.min(end - first, last - before);
  span.before = Math.max(0, Math.min(last, before));
  span.after = Math.max(0, Math.min(last, after));
  span.beforeWeight = span.before === before ? after - source : 0;
  span.afterWeight = span.after === after ? source - before : 0;
}

function advectPatch({ columns, rows }: Patch, field: Float32Array, out: Float64Array, boundary: number): void {
  const { beforeWeight: west, afterWeight: east } = columns;
  const { beforeWeight: north, afterWeight: south } = rows;
  const fromOutside = boundary * (1 - (west + east) * (north + south));
  const toSouth = (rows.after - rows.before) * gridWidth;
  for (let row = 0; row < rows.count; row++) {
    const sourceRow = (rows.before + row) * gridWidth;
    const first = (rows.first + row) * gridWidth + columns.first;
    const end = first + columns.count;
    const northWest = sourceRow + columns.before;
    // One cell's eastern pair of sources is the next cell's western pair.
    let westPair = field[northWest] * north + field[northWest + toSouth] * south;
    for (let cell = first, northEast = sourceRow + columns.after; cell < end; cell++, northEast++) {
      const eastPair = field[northEast] * north + field[northEast + toSouth] * south;
      out[cell] = westPair * west + eastPair * east + fromOutside;
      westPair = eastPair;
    }
  }
}
