// The ground of the old mine: a level hollow inside a rim, a hillside for the adit in the west, and a gully that leaves
// it over a saddle in the east.

import { planeLength } from "../../../core/geometry";
import { clamp, lerp, smoothstep } from "../../../core/math";
import { type Creek, oldMine } from "../../../core/valley/layout";
import { nearestOnLine } from "../shapes";
import type { Column } from "./column";

const { hollow, floor, adit } = oldMine;

/** The level floor, first and last cell. It is a little larger than the lot. */
export const mineFloorBox = { west: hollow.x0 - 2, east: hollow.x1 + 1, north: hollow.z0 - 2, south: hollow.z1 + 1 };

/** The bed of the gully, as x, z and height. */
// biome-ignore format: table
const outletTrack: Creek["points"] = [[196, 694.5, 77.3], [206, 697, 78.6], [229, 700, 74], [256, 703.5, 66]];

/** This far from the floor, the walls rise no more than a metre a metre. */
const gentleWalls = 12;

export function carveMineHollow(column: Column): void {
  const { x, z } = column;
  const { west, east, north, south } = mineFloorBox;
  if (x < west - 40 || x > east + 80 || z < north - 40 || z > south + 40) return;
  const outX = Math.max(west - x, 0, x - east);
  const outZ = Math.max(north - z, 0, z - south);
  const distance = planeLength(outX, outZ);

  const bowl = Math.min(wallHeight(column, distance), rimHeight(column));
  const corridor = smoothstep(196, 206, x) * (1 - smoothstep(10, 26, outZ)) * (1 - smoothstep(258, 272, x));
  const shaped = lerp(column.height, bowl, Math.max(1 - smoothstep(12, 30, distance), corridor));

  const track = nearestOnLine(outletTrack, x, z);
  const height = Math.min(shaped, track.lv + 0.8 * Math.max(0, track.d - 2.2) + 0.3 * column.sample(7, 1));

  const steps = Math.max(outX, outZ);
  column.height = steps <= gentleWalls ? clamp(height, floor - steps, floor + steps + 0.9) : height;
}

function wallHeight(column: Column, distance: number): number {
  const ragged = Math.max(0, distance + 3.2 * column.sample(15, 2, -7, 21) * smoothstep(0, 4, distance));
  const slope = 0.8 + 0.18 * column.sample(24, 2, 13, -5);
  return floor + 0.5 + ragged * slope - 0.7 * Math.max(0, column.sample(9, 2, 5, 3));
}

/** Highest over the adit, with a knob above its portal, and falling toward the creek. */
function rimHeight(column: Column): number {
  const { x, z } = column;
  const knob = 1 - smoothstep(0, 1, planeLength((x - 141) / 7, (z - adit[1]) / 11));
  const rim = 84.5 + 1.3 * column.sample(22, 2, 31, -17) + 13 * smoothstep(158, 136, x) + 4 * knob;
  return lerp(rim, 68, smoothstep(206, 256, x));
}
