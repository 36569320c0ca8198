// Cutting cells. A smooth solid is an intersection of half-spaces, and is cut into one part a cell, so that any single
// block of it can be broken while the rest stays smooth.

import { clamp } from "../math";
import { epsilon } from "./convex";
import { ConvexSolid } from "./convex-solid";
import type { CellPart, Face, Plane } from "./convex-types";

/** How far inside its planes and its cell a point must lie to prove that there is something to cut. */
const safeExcess = 1e-4;
const safeInset = 1e-3;
const mostSteps = 12;

const solid = new ConvexSolid();

/** The faces of what is left of a cell inside all planes; null when nothing is, or only something flat. */
export function cutCell(x: number, y: number, z: number, planes: readonly Plane[]): Face[] | null {
  const left = cutSolid(x, y, z, planes);
  if (!left) return null;
  const faces: Face[] = [];
  for (let face = 0; face < left.faceCount; face++) faces.push(left.face(face));
  return faces;
}

/** The same as a solid. There is only one, which the next cut fills anew. */
export function cutSolid(x: number, y: number, z: number, planes: readonly Plane[]): ConvexSolid | null {
  // Most cells around a solid lie wholly outside one plane or wholly inside most: neither needs any clipping.
  for (const plane of planes) if (cellExcess(plane, x, y, z, -1) > epsilon) return null;
  solid.fillCell(x, y, z);
  for (const plane of planes) {
    if (cellExcess(plane, x, y, z, 1) <= epsilon) continue;
    solid.cut(plane);
    if (solid.faceCount === 0) return null;
  }
  return solid.isFlat() ? null : solid;
}

/** Whether `cutCell` leaves anything. It seldom has to clip: most parts have a point well inside all planes. */
export function cutsIntoCell(x: number, y: number, z: number, planes: readonly Plane[]): boolean {
  for (const plane of planes) if (cellExcess(plane, x, y, z, -1) > epsilon) return false;
  return hasPointInside(x, y, z, planes) || cutSolid(x, y, z, planes) !== null;
}

/** Whether no plane takes anything away from a cell. */
export function isWholeCell(x: number, y: number, z: number, planes: readonly Plane[]): boolean {
  return planes.every((plane) => cellExcess(plane, x, y, z, 1) <= epsilon);
}

/** Looks for a point of a cell inside all planes, from its centre inward through whichever plane it is farthest out of. */
function hasPointInside(cellX: number, cellY: number, cellZ: number, planes: readonly Plane[]): boolean {
  let x = cellX + 0.5;
  let y = cellY + 0.5;
  let z = cellZ + 0.5;
  for (let step = 0; step < mostSteps; step++) {
    let farthest: Plane | null = null;
    let excess = -safeExcess;
    for (const plane of planes) {
      const out = plane.nx * x + plane.ny * y + plane.nz * z - plane.d;
      if (out <= excess) continue;
      farthest = plane;
      excess = out;
    }
    if (!farthest) return true;
    const { nx, ny, nz } = farthest;
    const inward = (excess + 2 * safeExcess) / (nx * nx + ny * ny + nz * nz);
    x = clamp(x - nx * inward, cellX + safeInset, cellX + 1 - safeInset);
    y = clamp(y - ny * inward, cellY + safeInset, cellY + 1 - safeInset);
    z = clamp(z - nz * inward, cellZ + safeInset, cellZ + 1 - safeInset);
  }
  return false;
}

export function partFaces({ x, y, z, cuts }: CellPart): Face[] {
  return cutCell(x, y, z, cuts) ?? [];
}

/** The excess of the cell's corner that lies farthest outside a plane (`side` 1) or deepest inside it (-1). */
function cellExcess(plane: Plane, x: number, y: number, z: number, side: 1 | -1): number {
  const { nx, ny, nz, d } = plane;
  const atCentre = nx * (x + 0.5) + ny * (y + 0.5) + nz * (z + 0.5) - d;
  return atCentre + (side * (Math.abs(nx) + Math.abs(ny) + Math.abs(nz))) / 2;
}
