// A signed distance field: shapes melted together in the order given, and then others carved out of them all.
import type { Vec3 } from "../../../core/vec";
import { rotationMatrix, smoothMax, smoothMin } from "./distances";
import { fadeOut } from "./paint";

export type DistanceFunction = (x: number, y: number, z: number) => number;

export interface FieldShape {
  d: DistanceFunction;
  mat: string;
  /** How wide it blends; 0 is a hard edge. */
  k: number;
  /** For an ellipsoid, with which the field passes over it at points that it cannot change. */
  bounds: { centre: Vec3; largest: number; smallest: number } | null;
}

/** Radians. */
export interface ShapeTurn {
  yaw?: number;
  pitch?: number;
  roll?: number;
}

/** The material at a point, the next nearest one, and how close that comes: 1 where the two shapes meet. */
export interface MaterialMix {
  mat: string;
  other: string | null;
  t: number;
}

export class FishField {
  readonly prims: FieldShape[] = [];
  readonly cuts: FieldShape[] = [];

  at(x: number, y: number, z: number): number {
    let distance = 1e9;
    for (const shape of this.prims) {
      if (!isFartherThan(shape, distance + shape.k, x, y, z)) distance = smoothMin(distance, shape.d(x, y, z), shape.k);
    }
    for (const shape of this.cuts) {
      if (!isFartherThan(shape, shape.k - distance, x, y, z))
        distance = smoothMax(distance, -shape.d(x, y, z), shape.k);
    }
    return distance;
  }

  materialAt([x, y, z]: Vec3): MaterialMix {
    let union = 1e9;
    let nearest = { mat: "body", k: 0, distance: Infinity };
    let runnerUp = nearest;
    for (const { d, mat, k } of this.prims) {
      const distance = d(x, y, z);
      union = smoothMin(union, distance, k);
      if (distance < nearest.distance) [runnerUp, nearest] = [nearest, { mat, k, distance }];
      else if (distance < runnerUp.distance) runnerUp = { mat, k, distance };
    }
    // The faces that a cut makes are of its material: the dark inside of a mouth.
    const cut = this.cuts.find(({ d }) => -d(x, y, z) > union - 0.004);
    if (cut || runnerUp.distance === Infinity) return { mat: (cut ?? nearest).mat, other: null, t: 0 };
    const seam = Math.max(0.004, 0.5 * nearest.k + 0.004);
    return { mat: nearest.mat, other: runnerUp.mat, t: fadeOut(0, seam, runnerUp.distance - nearest.distance) };
  }
}

/** A shape that stands at the origin, turned and moved to `centre`; with `side` -1, the mirror image of that. */
export function placedShape(d: DistanceFunction, centre: Vec3, turn: ShapeTurn, side = 1): DistanceFunction {
  const [cx, cy, cz] = centre;
  if (!turn.yaw && !turn.pitch && !turn.roll) return (x, y, z) => d(side * x - cx, y - cy, z - cz);
  const [[xx, xy, xz], [yx, yy, yz], [zx, zy, zz]] = rotationMatrix(turn.yaw, turn.pitch, turn.roll);
  return (x, y, z) => {
    const u = side * x - cx;
    const v = y - cy;
    const w = z - cz;
    return d(xx * u + yx * v + zx * w, xy * u + yy * v + zy * w, xz * u + yz * v + zz * w);
  };
}

/** Never wrongly true: an ellipsoid's distance is at least smallest × (distance to its centre / largest − 1). */
function isFartherThan({ bounds }: FieldShape, limit: number, x: number, y: number, z: number): boolean {
  if (!bounds) return false;
  const { centre } = bounds;
  const reach = bounds.largest * (Math.max(limit, 0) / bounds.smallest + 1);
  return (x - centre[0]) ** 2 + (y - centre[1]) ** 2 + (z - centre[2]) ** 2 >= reach * reach;
}
