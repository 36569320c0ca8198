// People who go the same way walk one behind the other. Otherwise all who waited at a red light, or left a house together,
// would go on as one body.

import { planeLength } from "../../core/geometry";
import type { Refilled, StreetWalker } from "./traffic";

/** Metres from one to the next. */
const spacing = 0.7;
/** So much slower do they go who are too near to the one ahead, until they are not. */
const fallingBack = 0.7;
/** Who is quicker than this many times the one ahead passes them. */
const passing = 1.25;

/** How fast somebody may go who would go at `speed`. The line holds everybody as they were in the last frame. */
export function speedInLine(
  { n, x, z, wayX, wayZ }: StreetWalker,
  line: Refilled<StreetWalker>,
  speed: number,
): number {
  let slowest = speed;
  for (let i = 0; i < line.length; i++) {
    const other = line.entries[i];
    const dx = other.x - x;
    const dz = other.z - z;
    if (Math.abs(dx) > spacing || Math.abs(dz) > spacing || other.n === n) continue;
    const sameWay = wayX * other.wayX + wayZ * other.wayZ > 0.5;
    if (!sameWay || planeLength(dx, dz) > spacing || speed > passing * other.v) continue;
    // Each asks this of the other, and only one of them is behind.
    const lead = dx * (wayX + other.wayX) + dz * (wayZ + other.wayZ);
    const isBehind = Math.abs(lead) > 1e-6 ? lead > 0 : other.n < n;
    if (isBehind) slowest = Math.min(slowest, fallingBack * other.v);
  }
  return slowest;
}
