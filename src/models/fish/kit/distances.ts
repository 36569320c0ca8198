// Signed distances to shapes that stand at the origin, negative inside, and the smooth ways of joining them.
import { clamp01 } from "../../../core/math";
import type { Vec3 } from "../../../core/vec";
import { type Matrix3, matMul3, rotationX, rotationY, rotationZ } from "../../kit/frames";

/** Rolls about z, then pitches about x, then yaws about y. */
export function rotationMatrix(yaw = 0, pitch = 0, roll = 0): Matrix3 {
  return matMul3(matMul3(rotationY(yaw), rotationX(pitch)), rotationZ(roll));
}

/** True near the surface, and only a rough measure farther off. */
export function sdEllipsoid(x: number, y: number, z: number, radii: Vec3): number {
  const u = x / radii[0];
  const v = y / radii[1];
  const w = z / radii[2];
  const scaled = Math.sqrt(u * u + v * v + w * w);
  const slope = Math.sqrt((u / radii[0]) ** 2 + (v / radii[1]) ** 2 + (w / radii[2]) ** 2);
  return slope > 1e-9 ? (scaled * (scaled - 1)) / slope : -Math.min(...radii);
}

/** The ring lies around the y axis. */
export function sdTorus(x: number, y: number, z: number, major: number, minor: number): number {
  const across = Math.sqrt(x * x + z * z) - major;
  return Math.sqrt(across * across + y * y) - minor;
}

/** Along the y axis. */
export function sdCappedCylinder(x: number, y: number, z: number, radius: number, halfHeight: number): number {
  const across = Math.sqrt(x * x + z * z) - radius;
  const along = Math.abs(y) - halfHeight;
  return Math.min(Math.max(across, along), 0) + Math.sqrt(Math.max(across, 0) ** 2 + Math.max(along, 0) ** 2);
}

/** The union of two shapes, with a fillet where their distances are within `k` of each other. */
export function smoothMin(a: number, b: number, k: number): number {
  if (k <= 0) return a < b ? a : b;
  const share = clamp01(0.5 + (0.5 * (b - a)) / k);
  return b * (1 - share) + a * share - k * share * (1 - share);
}

export function smoothMax(a: number, b: number, k: number): number {
  return -smoothMin(-a, -b, k);
}
