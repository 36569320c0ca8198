// Two vehicles whose lanes cross or merge: where they would meet, and which of them goes first.

import type { MeasuredLine } from "../../api/street";
import type { Point } from "../../core/geometry";
import { planeLength, segmentFraction } from "../../core/geometry";
import { lerp, positivePart } from "../../core/math";
import { boxAt, lanePassesBody } from "./boxes";
import type { LinePoint } from "./lines";
import { bracketOf, dot2, headingAt, lanePointAt } from "./lines";
import type { DrawnVehicle, VehicleState } from "./traffic";

/** Gentle braking, in metres a street second squared: it sets how far a driver looks. */
export const planDecel = 2;
const conflictStep = 0.8;
/** Within this many metres of an end of its lane, a vehicle is leaving or entering a drive. */
const edgeLength = 9;

export interface ConflictPoint {
  /** Metres from this vehicle's front to the point, and from the other's. */
  d: number;
  otherD: number;
  /** Metres along the other's lane. */
  otherS: number;
}

const found: ConflictPoint = { d: 0, otherD: 0, otherS: 0 };
const probe: LinePoint = [0, 0, 0];
const ownWay: Point = [0, 0];
const otherWay: Point = [0, 0];

export function lookAheadRange(v: number, half: number): number {
  return Math.max(14, (v * v) / (2 * planDecel) + half + 12);
}

/**
 * Where the ways ahead of two vehicles first touch, unless they run alike there. The answer is reused. Nothing in the
 * traffic runs more often, so both loops stand in one function: fractions handed to another one become garbage.
 */
export function conflict(
  vehicle: VehicleState,
  other: DrawnVehicle,
  lane: MeasuredLine,
  range: number,
): ConflictPoint | null {
  const { M, s, half } = vehicle;
  const { pts, cum } = lane;
  const end = s + range;
  const otherEnd = other.s + other.range;
  const otherSegment = bracketOf(cum, other.s);
  const clearance = vehicle.wide + other.wide + 0.15;
  for (let along = s - half; along <= end; along += conflictStep) {
    lanePointAt(M, along, probe);
    let least = Infinity;
    let hit = Infinity;
    for (let i = otherSegment; i < pts.length - 1 && cum[i] <= otherEnd; i++) {
      const a = pts[i];
      const b = pts[i + 1];
      const t = segmentFraction(probe[0], probe[1], a[0], a[1], b[0], b[1]);
      const distance = planeLength(lerp(a[0], b[0], t) - probe[0], lerp(a[1], b[1], t) - probe[1]);
      const at = lerp(cum[i], cum[i + 1], t);
      if (distance <= clearance && at >= other.s && at <= otherEnd) {
        hit = at;
        break;
      }
      least = Math.min(least, distance);
    }
    if (hit < Infinity) {
      if (dot2(headingAt(M, along, along + 0.6, ownWay), headingAt(lane, hit, hit + 0.6, otherWay)) > 0.85) return null;
      found.d = along - s - half;
      found.otherD = hit - other.s - other.half;
      found.otherS = hit;
      return found;
    }
    // So far it can drive before the two ways could touch.
    if (least > clearance) along += conflictStep * Math.floor((least - clearance) / conflictStep);
  }
  return null;
}

/** Both drivers ask this, each for itself; the order of the rules makes their answers agree. */
export function goesFirst(
  vehicle: VehicleState,
  other: DrawnVehicle,
  rival: VehicleState,
  point: ConflictPoint,
): boolean {
  const { d, otherD } = point;
  if (vehicle.after === rival) return false;
  if (rival.after === vehicle) return true;

  const clearance = other.wide + 0.6 * vehicle.wide + 0.1;
  const inItsWay = lanePassesBody(rival.M, other.s, other.half + 4, boxAt(vehicle, vehicle.s), clearance) < Infinity;
  if (inItsWay) return true;

  // Whoever cannot reach the point anyway lets the other pass.
  if (other.free < point.otherS - 0.2) return true;
  if (vehicle.free < vehicle.s + vehicle.half + d - 0.2) return false;

  // So does whoever would have to stop on it, which is how a queue keeps the drives beside it clear.
  const passes = vehicle.room > vehicle.s + 3 * vehicle.half + d + 2 * other.wide;
  const otherPasses = rival.room > point.otherS + 2 * (other.half + vehicle.wide);
  if (passes !== otherPasses) return passes;

  const there = d < 0.3;
  if (there !== otherD < 0.3) return there;
  const otherAtEdge = atEdge(rival.M, other.s);
  if (!there && atEdge(vehicle.M, vehicle.s) !== otherAtEdge) return otherAtEdge;

  const lead = secondsTo(otherD, other.v) - secondsTo(d, vehicle.v);
  return Math.abs(lead) > 0.4 ? lead > 0 : vehicle.n < rival.n;
}

export function atEdge({ len }: MeasuredLine, s: number): boolean {
  return s < edgeLength || s > len - edgeLength;
}

function secondsTo(metres: number, speed: number): number {
  return positivePart(metres) / Math.max(speed, 1.5);
}
