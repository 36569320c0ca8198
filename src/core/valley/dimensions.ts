// The size of the world, and where the valley lies in it.
// The valley is planned in its own frame, 0 to 720 on both axes, and sits in the world's south-east corner; the strips
// west and north of it are mountain country. Every exported table holds world coordinates: those planned in the valley
// frame pass through the helpers below exactly once, where they are written.

import type { Point, Rect } from "../geometry";

/** Cells along x (east), z (south) and y (up), one metre each; then the levels of the sea and of the lowland. */
export const worldDims: Readonly<Record<"W" | "D" | "H" | "SEA" | "GROUND", number>> = {
  W: 1024,
  D: 1024,
  H: 128,
  SEA: 40,
  GROUND: 46,
};

export const layoutOffsetX = 304;
export const layoutOffsetZ = 304;

/** A copy of a valley-frame rectangle, with all its other fields, in world coordinates. */
export function shiftRect<T extends Rect>(rect: T): T {
  return { ...rect, ...valleyRect(rect.x0, rect.z0, rect.x1, rect.z1) };
}

/** The world rectangle for corners given in the valley frame. */
export function valleyRect(x0: number, z0: number, x1: number, z1: number): Rect {
  return { x0: x0 + layoutOffsetX, z0: z0 + layoutOffsetZ, x1: x1 + layoutOffsetX, z1: z1 + layoutOffsetZ };
}

/** The world point for a point of the valley frame. */
export function valleyPoint(x: number, z: number): Point {
  return [x + layoutOffsetX, z + layoutOffsetZ];
}

/** The world path for a path of the valley frame. */
export function valleyPath(points: readonly Point[]): Point[] {
  return points.map(([x, z]) => valleyPoint(x, z));
}

/** The world centre of a circle or an ellipse given in the valley frame. */
export function valleyCentre(cx: number, cz: number): { cx: number; cz: number } {
  return { cx: cx + layoutOffsetX, cz: cz + layoutOffsetZ };
}
