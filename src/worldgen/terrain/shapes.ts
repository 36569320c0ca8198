// The fixed shapes that the land is measured against: the levelled ground of the town, the creeks, the beavers' dam.

import { grownRect, pathBounds, planeLength, type Rect, segmentFraction } from "../../core/geometry";
import { lerp } from "../../core/math";
import { valleyRect, worldDims } from "../../core/valley/dimensions";
import { beaverPond, type Creek, creeks } from "../../core/valley/layout";
import { type LotDef, lotDefs } from "../../core/valley/lots";

export const townCoreRect = valleyRect(184, 144, 302, 264);
export const industrialRect = valleyRect(304, 84, 384, 348);
export const westridgeYardRect = valleyRect(58, 422, 100, 452);
export const farmyardRect = valleyRect(40, 140, 96, 178);

/** Flat ground for the districts that grow later: the shores, the harbour, the park's gate and the east strip. */
export const levelledGrounds: readonly Rect[] = [
  valleyRect(548, 476, 646, 580),
  valleyRect(512, 580, 600, 632),
  valleyRect(486, 612, 548, 650),
  valleyRect(204, 504, 256, 540),
  valleyRect(470, 160, 596, 250),
  valleyRect(520, 252, 598, 330),
];

/** The lots that get a terrace in the hills. */
export const shelfLots = lotDefs.filter(
  (lot): lot is LotDef & { level: number } => lot.shelf === true && lot.level !== undefined,
);

/** For each creek, the rectangle beyond which it shapes nothing. Its far sides count as inside. */
export const creekBounds: readonly Rect[] = creeks.map((creek) => grownRect(pathBounds(creek.points), 60));

/** How far a point lies outside the grid; 0 on it. */
export function outsideDistance(x: number, z: number): number {
  return planeLength(Math.max(0, -x, x - worldDims.W), Math.max(0, -z, z - worldDims.D));
}

/** The nearest point of a line that rises and falls. */
export interface LinePoint {
  /** The distance to it. */
  d: number;
  /** The line's height there. */
  lv: number;
  /** The segment's index plus the fraction along it. */
  at: number;
}

/** The nearest point of a line of [x, z, height] points. Of two equally near segments the earlier counts. */
export function nearestOnLine(points: Creek["points"], x: number, z: number): LinePoint {
  let least = Infinity;
  let height = 0;
  let at = 0;
  for (let i = 1; i < points.length; i++) {
    const from = points[i - 1];
    const to = points[i];
    const t = segmentFraction(x, z, from[0], from[1], to[0], to[1]);
    const dx = x - lerp(from[0], to[0], t);
    const dz = z - lerp(from[1], to[1], t);
    if (dx * dx + dz * dz >= least) continue;
    least = dx * dx + dz * dz;
    height = lerp(from[2], to[2], t);
    at = i - 1 + t;
  }
  return { d: Math.sqrt(least), lv: height, at };
}

/** The nearest point of a creek; `level` is the y of its top water block there. */
export function creekNearest(creek: Creek, x: number, z: number): LinePoint & { level: number } {
  const { d, lv, at } = nearestOnLine(creek.points, x, z);
  return { d, lv, at, level: Math.floor(lv + 0.001) };
}

/**
 * The beaver dam's own axes: from its middle (mx, mz), v runs along it and u downstream. It is 2 `half` long, and its
 * crest bows downstream by `bow` metres.
 */
export const damFrame = makeDamFrame();

/** A point in the dam's frame: `t` along it, `s` downstream. The crest runs where s equals `sc`. */
export function damCoords(x: number, z: number): { s: number; t: number; sc: number } {
  const dx = x - damFrame.mx;
  const dz = z - damFrame.mz;
  const t = dx * damFrame.vx + dz * damFrame.vz;
  return { s: dx * damFrame.ux + dz * damFrame.uz, t, sc: damBowAt(t) };
}

/** How far downstream the crest lies at `t` metres from the dam's middle. */
export function damBowAt(t: number): number {
  return damFrame.bow * (1 - (t / damFrame.half) ** 2);
}

function makeDamFrame() {
  const [[x0, z0], [x1, z1]] = beaverPond.dam;
  const length = planeLength(x1 - x0, z1 - z0);
  const vx = (x1 - x0) / length;
  const vz = (z1 - z0) / length;
  const mx = (x0 + x1) / 2;
  const mz = (z0 + z1) / 2;
  const awayFromPond = (mx - beaverPond.cx) * -vz + (mz - beaverPond.cz) * vx > 0 ? 1 : -1;
  return { half: length / 2, vx, vz, mx, mz, ux: -vz * awayFromPond, uz: vx * awayFromPond, bow: 1.5 };
}
