// The four sides of a cell or a column, for the skirts that close the step down to a lower neighbour.
import type { Vec3 } from "../../core/vec";

export interface LodSide {
  /** Toward the neighbour. */
  dx: number;
  dz: number;
  normal: Vec3;
  /** The side's two corners, left to right seen from outside, and the same two points as the neighbour numbers them. */
  own: readonly [number, number];
  theirs: readonly [number, number];
}

// biome-ignore format: table
export const lodSides: readonly LodSide[] = [
  { dx: 1, dz: 0, normal: [1, 0, 0], own: [1, 2], theirs: [0, 3] },
  { dx: -1, dz: 0, normal: [-1, 0, 0], own: [3, 0], theirs: [2, 1] },
  { dx: 0, dz: 1, normal: [0, 0, 1], own: [0, 1], theirs: [3, 2] },
  { dx: 0, dz: -1, normal: [0, 0, -1], own: [2, 3], theirs: [1, 0] },
];

/** How deep the skirts hang at the valley's rim, where there is no neighbour. */
const rimDepth = 6;
const leastStep = 0.01;

/** The heights of a skirt's two lower ends; null where the neighbour is not lower. */
export function skirtFoot(
  own: readonly number[],
  neighbour: readonly number[] | null,
  side: LodSide,
): [number, number] | null {
  const left = own[side.own[0]];
  const right = own[side.own[1]];
  if (!neighbour) return [left - rimDepth, right - rimDepth];
  const footLeft = Math.min(left, neighbour[side.theirs[0]]);
  const footRight = Math.min(right, neighbour[side.theirs[1]]);
  return footLeft < left - leastStep || footRight < right - leastStep ? [footLeft, footRight] : null;
}
