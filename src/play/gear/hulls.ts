// Two boats beside each other. A hull counts as a strip with round ends: its middle line, and all that lies within
// half its width of that.
import { projectOnSegment } from "../../core/geometry";

export interface Hull {
  x: number;
  z: number;
  /** As models have it: it points along (sin yaw, cos yaw). */
  yaw: number;
  /** Metres from the middle to either end, and to either side. */
  half: number;
  wide: number;
}

type MiddleLine = readonly [ax: number, az: number, bx: number, bz: number];

/** Metres between two hulls; less than 0 where they overlap. */
export function hullDistance(one: Hull, other: Hull): number {
  const apart = Math.hypot(one.x - other.x, one.z - other.z);
  if (apart > one.half + other.half) return apart - one.half - other.half;
  const first = middleLine(one);
  const second = middleLine(other);
  return Math.sqrt(Math.min(fromEnds(first, second), fromEnds(second, first))) - one.wide - other.wide;
}

function middleLine({ x, z, yaw, half, wide }: Hull): MiddleLine {
  const dx = (half - wide) * Math.sin(yaw);
  const dz = (half - wide) * Math.cos(yaw);
  return [x - dx, z - dz, x + dx, z + dz];
}

/** The square of the least distance from either end of a line to another line. */
function fromEnds([ax, az, bx, bz]: MiddleLine, line: MiddleLine): number {
  return Math.min(projectOnSegment(ax, az, ...line).d2, projectOnSegment(bx, bz, ...line).d2);
}
