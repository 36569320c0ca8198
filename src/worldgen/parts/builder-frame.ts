// A lot's own coordinates. u runs across the front, from the left as seen from inside looking out at the street;
// v runs from the front row toward the back. What is drawn in them fits a lot whichever way it faces.

import type { Point, Rect } from "../../core/geometry";
import { clamp } from "../../core/math";
import { type DoorSide, lotDoorSide } from "../../core/valley/lots";

/** A rectangle with a door point just outside its front. */
export interface FramedRect extends Rect {
  door: Point;
}

export interface LotFrame {
  /** The side that is the front. */
  side: DoorSide;
  /** Cells across the front, and from front to back. */
  w: number;
  d: number;
  /** The door's column; never a corner. */
  du: number;
  /** The world x and z of a cell. Both are linear, and take fractions. */
  mx(u: number, v: number): number;
  mz(u: number, v: number): number;
  /** The world step toward the street. */
  fwd: Point;
  /** The world step of growing u. */
  right: Point;
}

const frontSteps: Record<DoorSide, Pick<LotFrame, "fwd" | "right">> = {
  n: { fwd: [0, -1], right: [1, 0] },
  s: { fwd: [0, 1], right: [-1, 0] },
  w: { fwd: [-1, 0], right: [0, -1] },
  e: { fwd: [1, 0], right: [0, 1] },
};

export function lotFrame(lot: FramedRect): LotFrame {
  const side = lotDoorSide(lot);
  const { fwd, right } = frontSteps[side];
  const originX = side === "n" || side === "w" ? lot.x0 : lot.x1 - 1;
  const originZ = side === "n" || side === "e" ? lot.z0 : lot.z1 - 1;
  const [sizeX, sizeZ] = [lot.x1 - lot.x0, lot.z1 - lot.z0];
  const [w, d] = side === "n" || side === "s" ? [sizeX, sizeZ] : [sizeZ, sizeX];
  const doorU = (lot.door[0] - originX) * right[0] + (lot.door[1] - originZ) * right[1];
  return {
    side,
    w,
    d,
    du: clamp(Math.round(doorU), 1, w - 2),
    mx: (u, v) => originX + u * right[0] - v * fwd[0],
    mz: (u, v) => originZ + u * right[1] - v * fwd[1],
    fwd,
    right,
  };
}
