// The channel that a blowout of the mine landfill tears through the hollow's east rim.

import { blockIds } from "../../core/blocks/registry";
import { type Point, projectOnSegment, type SegmentPoint } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { smoothCellNoise } from "../../core/noise";
import { type GroundReader, solidTopBelow } from "../terrain/ground";
import type { BlockWrite } from "../terrain/trees";

/** From inside the hollow out through the saddle. */
export const rimBreachLine: readonly [from: Point, to: Point] = [
  [194, 696.5],
  [215, 700],
];

/** The breach looks for the ground between these levels. */
export const breachCeiling = 95;
const breachBottom = 65;
/** The level of the channel's bed where it leaves the hollow. */
const bedLevel = 76;
const bankWidth = 6;
const bankSlope = 1.7;

const { air, mud, coarse_dirt, dirt } = blockIds;

/** The point of the breach line that is nearest to a column. */
export function nearestOnBreach(x: number, z: number): SegmentPoint {
  return projectOnSegment(x, z, ...rimBreachLine[0], ...rimBreachLine[1]);
}

/** Digs the channel and its banks. It only ever lowers the ground. */
export function cutRimBreach(get: GroundReader["get"], set: BlockWrite, salt = 1): void {
  for (let z = 684; z <= 712; z++) {
    for (let x = 191; x <= 218; x++) {
      if (liesBeyondEnds(x, z)) continue;
      const { t, d2 } = nearestOnBreach(x, z);
      const halfWidth = 2.6 + 1.6 * smoothCellNoise(x, z, 4, salt + 7) + 0.8 * t;
      const upBank = Math.max(0, Math.sqrt(d2) - halfWidth);
      if (upBank > bankWidth) continue;

      const ground = bedLevel - Math.round(1.4 * t) + Math.round(bankSlope * upBank);
      const oldGround = solidTopBelow(get, x, z, breachCeiling, breachBottom);
      if (oldGround <= ground) continue;
      for (let y = ground + 1; y <= oldGround + 2; y++) if (get(x, y, z) !== air) set(x, y, z, air);
      set(x, ground, z, scouredGround(cellHash(x, z, salt + 9), upBank > 0));
    }
  }
}

/** Whether a column lies more than a tenth of the line's length before its start or past its end. */
function liesBeyondEnds(x: number, z: number): boolean {
  const [[fromX, fromZ], [toX, toZ]] = rimBreachLine;
  const [dx, dz] = [toX - fromX, toZ - fromZ];
  const along = ((x - fromX) * dx + (z - fromZ) * dz) / (dx * dx + dz * dz);
  return along < -0.1 || along > 1.1;
}

function scouredGround(luck: number, onBank: boolean): number {
  if (!onBank) return luck < 0.6 ? mud : coarse_dirt;
  return luck < 0.45 ? coarse_dirt : luck < 0.8 ? dirt : mud;
}
