// The shapes of convex geometry that roofs, industrial shapes and tree limbs share.

import type { Vec3 } from "../vec";

/** Which curved surface of an industrial shape a flat face stands for. */
export type SurfaceTag = "outer" | "inner" | "mound";

/** The half-space nx x + ny y + nz z <= d. The normal points out of the solid and need not be a unit vector. */
export interface Plane {
  readonly nx: number;
  readonly ny: number;
  readonly nz: number;
  readonly d: number;
  readonly surface: SurfaceTag | undefined;
}

/** A flat convex face. */
export interface Face {
  /** The outward unit normal. */
  n: Vec3;
  /** The corners, counter-clockwise seen from outside. */
  p: Vec3[];
  /** The tag of the plane that made it. */
  surface?: SurfaceTag | undefined;
}

/** A separating axis of a solid with the span that the solid covers along it. */
export interface Projection {
  axis: Vec3;
  min: number;
  max: number;
}

/** An axis-aligned box. */
export type Bounds = [minX: number, minY: number, minZ: number, maxX: number, maxY: number, maxZ: number];

/** Where a ray enters a solid. The normal is zero when the ray starts inside. */
export interface SolidHit {
  dist: number;
  nx: number;
  ny: number;
  nz: number;
}

/**
 * The piece of a smooth solid that lies inside one cell. It keeps no faces: they would be nine tenths of its memory,
 * a town has some 70,000 parts, and `partFaces` cuts them again for the rare moment that needs them.
 */
export interface CellPart {
  /** The block that it is drawn and hit as. */
  id: number;
  /** The cell. */
  x: number;
  y: number;
  z: number;
  /** The planes that the cell was cut with; all parts of one solid share the list. */
  cuts: readonly Plane[];
  /** The cell's six planes followed by the cuts; null until `partPlanes` first needs them. */
  planes: Plane[] | null;
  /** The separating axes; null until the first overlap test. */
  projections: Projection[] | null;
}
