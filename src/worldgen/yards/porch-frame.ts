// The frame of a home, shared by its porch and its yard: the lot's own coordinates, with points and headings.

import type { Point } from "../../core/geometry";
import { type FramedRect, type LotFrame, lotFrame } from "../parts/builder-frame";

/** A home: a fixed building or a lot. */
export interface HomeSite extends FramedRect {
  id?: string;
}

export interface HouseFrame extends LotFrame {
  /** The world point of a local position. Whole numbers are the centres of cells. */
  point(u: number, v: number): Point;
  /** The world heading of a local direction; (0, -1) faces the street. */
  yawTo(alongU: number, alongV: number): number;
}

export function houseFrame(home: FramedRect): HouseFrame {
  const frame = lotFrame(home);
  const { mx, mz, fwd, right } = frame;
  return {
    ...frame,
    point: (u, v) => [mx(u, v) + 0.5, mz(u, v) + 0.5],
    yawTo: (alongU, alongV) => Math.atan2(right[0] * alongU - fwd[0] * alongV, right[1] * alongU - fwd[1] * alongV),
  };
}

/** The key under which a home's porch and yard are kept. */
export function lotKey(home: Pick<HomeSite, "id" | "x0" | "z0">): string {
  return home.id ?? `${home.x0},${home.z0}`;
}
