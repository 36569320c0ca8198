// For tests: measuring what a builder made.

import type { MeshData } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import { vecCross, vecDot, vecSub } from "../../core/vec";

/** The smallest box that holds every vertex. */
export function meshBounds({ p }: MeshData): { low: number[]; high: number[] } {
  const low = [Infinity, Infinity, Infinity];
  const high = [-Infinity, -Infinity, -Infinity];
  for (let at = 0; at < p.length; at++) {
    low[at % 3] = Math.min(low[at % 3], p[at]);
    high[at % 3] = Math.max(high[at % 3], p[at]);
  }
  return { low, high };
}

/** Whether a triangle of the mesh lies across the line between two points. */
export function meshHides({ p }: MeshData, from: Vec3, to: Vec3): boolean {
  const sideOf = (a: Vec3, b: Vec3, c: Vec3, d: Vec3) =>
    Math.sign(vecDot(vecCross(vecSub(b, a), vecSub(c, a)), vecSub(d, a)));
  for (let at = 0; at < p.length; at += 9) {
    const [a, b, c] = [at, at + 3, at + 6].map((k): Vec3 => [p[k], p[k + 1], p[k + 2]]);
    const crossesPlane = sideOf(a, b, c, from) * sideOf(a, b, c, to) < 0;
    const turns = sideOf(from, to, a, b) + sideOf(from, to, b, c) + sideOf(from, to, c, a);
    if (crossesPlane && Math.abs(turns) === 3) return true;
  }
  return false;
}
