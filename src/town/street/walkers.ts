// People on their paths. Each follows the place that its timetable gives it, and waits at the kerb until it may cross.

import type { FootCrossing, FootPath, FootStep, MeasuredLine } from "../../api/street";
import type { PathPose, Point } from "../../core/geometry";
import { planeLength } from "../../core/geometry";
import { clamp } from "../../core/math";
import { townRoadSpeed } from "../../core/valley/roads";
import { speedInLine } from "./in-line";
import type { LinePoint } from "./lines";
import { headingAt, lanePassesNear, lanePointAt } from "./lines";
import { secondsOfRed, walkLight } from "./signal-clock";
import type { DrawnVehicle } from "./traffic";
import { isParked, Refilled, StreetWalker, standingSpeed, type Traffic, trafficAccel } from "./traffic";

/** A walker waits this many metres before a crossing. */
const kerbGap = 0.3;
/** Metres ahead on the path by which it is told which way somebody goes. */
const wayReach = 1;
/** Somebody drawn this near to where a walker waits is that walker, or waits with them. */
const samePlace = 0.2;
/** A lane that passes the middle of a crossing within so many metres leads over it. */
const laneReach = 2;
/** Metres kept from a vehicle that stands on a crossing, and the street seconds in which a moving one can stop. */
const berth = 0.4;
const stoppingTime = 0.8;
/** Street seconds that are to be left when a car could arrive behind somebody who has crossed on red. */
const spareTime = 1;

interface WalkerState {
  path: FootPath;
  s: number;
  /** The frame in which it last walked. */
  seen: number;
  readonly place: StreetWalker;
}

const step = { s: 0, wait: false, moved: false, dir: 0 };
const pose: PathPose = [0, 0, 0];
const point: LinePoint = [0, 0, 0];
const way: Point = [0, 0];

export class Walkers {
  readonly feet = new Map<string, WalkerState>();
  /** Where people wait at a kerb in this frame. */
  private readonly kerbs = new Refilled<{ x: number; z: number }>(() => ({ x: 0, z: 0 }));
  /** The number of the last who set out. */
  private n = 0;

  constructor(private readonly traffic: Traffic) {}

  foot(id: string, path: FootPath, target: number, speed: number, late: boolean): FootStep {
    const { dt, frame, fast } = this.traffic;
    let walker = this.feet.get(id);
    if (walker?.path !== path || fast) {
      walker = { path, s: clamp(target, 0, path.len), seen: frame, place: new StreetWalker() };
      walker.place.n = ++this.n;
      this.feet.set(id, walker);
    }
    const { s, place } = walker;
    const dir = Math.sign(target - s);
    headingAt(path, s, s + dir * wayReach, way);
    place.wayX = way[0];
    place.wayZ = way[1];
    const metres = speed > 0 ? speedInLine(place, this.traffic.walkers, speed) * dt : 0;
    let next = s + dir * Math.min(Math.abs(target - s), metres);
    const crossing = dir === 0 ? null : crossingReached(path, s, next, dir);
    step.wait = crossing !== null && !canCross(this.traffic, path, crossing, speed, late);
    if (crossing && step.wait) next = dir > 0 ? Math.max(s, crossing.s0 - kerbGap) : Math.min(s, crossing.s1 + kerbGap);

    walker.s = step.s = clamp(next, 0, path.len);
    lanePointAt(path, walker.s, point);
    place.x = point[0];
    place.z = point[1];
    place.v = Math.abs(walker.s - s) / Math.max(dt, 1e-3);
    place.crossing = isOnCrossing(path, walker.s);
    if (step.wait) this.noteKerb(place);
    walker.seen = frame;
    step.moved = Math.abs(walker.s - s) > 0.0001;
    step.dir = dir;
    return step;
  }

  beginFrame(): void {
    this.kerbs.length = 0;
    this.traffic.walkers.length = 0;
    this.feet.forEach(this.joinLine);
  }

  waitsAt(x: number, z: number): boolean {
    const { entries, length } = this.kerbs;
    for (let i = 0; i < length; i++) {
      const dx = entries[i].x - x;
      const dz = entries[i].z - z;
      if (Math.abs(dx) < samePlace && planeLength(dx, dz) < samePlace) return true;
    }
    return false;
  }

  private readonly joinLine = ({ place }: WalkerState): void => {
    const noted = this.traffic.walkers.next();
    noted.n = place.n;
    noted.x = place.x;
    noted.z = place.z;
    noted.wayX = place.wayX;
    noted.wayZ = place.wayZ;
    noted.v = place.v;
    noted.crossing = place.crossing;
  };

  private noteKerb({ x, z }: StreetWalker): void {
    const kerb = this.kerbs.next();
    kerb.x = x;
    kerb.z = z;
  }
}

export function poseOnPath(path: MeasuredLine, s: number, backward: boolean): PathPose {
  lanePointAt(path, s, point);
  headingAt(path, s - 0.5, s + 0.5, way);
  pose[0] = point[0];
  pose[1] = point[1];
  pose[2] = Math.atan2(way[0], way[1]) + (backward ? Math.PI : 0);
  return pose;
}

/** The crossing at whose kerb a step from `s` to `next` arrives. One that is under way is not asked about again. */
function crossingReached({ xs }: FootPath, s: number, next: number, dir: number): FootCrossing | null {
  for (let i = 0; i < xs.length; i++) {
    const crossing = xs[i];
    const edge = dir > 0 ? crossing.s0 : crossing.s1;
    if ((edge - s) * dir >= -0.01 && (edge - next) * dir <= kerbGap + 1e-9) return crossing;
  }
  return null;
}

function isOnCrossing({ xs }: FootPath, s: number): boolean {
  for (let i = 0; i < xs.length; i++) if (s > xs[i].s0 && s < xs[i].s1) return true;
  return false;
}

/**
 * Where a signal stands, people wait for the walking man. The late also go while the hand flashes, if they get across
 * before the cars have green, and on red when the road is empty.
 */
function canCross(traffic: Traffic, path: FootPath, crossing: FootCrossing, speed: number, late: boolean): boolean {
  const { prev, T } = traffic;
  const { S, axis, s0, s1 } = crossing;
  if (!S || walkLight(S, axis, T) !== "walk") {
    if (speed === 0 || (S && !late)) return false;
    const seconds = (s1 - s0) / speed + spareTime;
    if (!(S && secondsOfRed(S, axis, T) >= seconds) && !isEmptyFor(traffic, crossing, seconds)) return false;
  }
  for (let i = 0; i < prev.length; i++) {
    if (!isParked(prev.entries[i]) && blocksCrossing(prev.entries[i], path, crossing)) return false;
  }
  return true;
}

/** Whether a vehicle stands on a crossing, or is too near to stop before it. */
function blocksCrossing(vehicle: DrawnVehicle, path: FootPath, { s0, s1, mid }: FootCrossing): boolean {
  const { x, z, fx, fz, half, wide, state, s, v } = vehicle;
  if (planeLength(mid[0] - x, mid[1] - z) > half + (s1 - s0) + v) return false;
  for (let along = s0; along <= s1; along += 1) {
    lanePointAt(path, along, point);
    const dx = point[0] - x;
    const dz = point[1] - z;
    if (Math.abs(dx * fx + dz * fz) < half + berth && Math.abs(dx * fz - dz * fx) < wide + berth) return true;
  }
  if (!state || v < standingSpeed) return false;
  return lanePassesNear(state.M, s, half + v * stoppingTime, mid[0], mid[1], laneReach) < Infinity;
}

/**
 * Whether no vehicle could reach a crossing within so many street seconds: at a signal not even one that waits for its
 * green. Elsewhere people cross between those that stand in a queue, who let them pass.
 */
function isEmptyFor({ prev }: Traffic, { S, mid }: FootCrossing, seconds: number): boolean {
  for (let i = 0; i < prev.length; i++) {
    const vehicle = prev.entries[i];
    const { state, s, v, half } = vehicle;
    if (isParked(vehicle) || (!S && v < standingSpeed)) continue;
    const reach = Math.min(v + (trafficAccel * seconds) / 2, Math.max(v, townRoadSpeed)) * seconds;
    if (state) {
      if (lanePassesNear(state.M, s - half, 2 * half + reach, mid[0], mid[1], laneReach) < Infinity) return false;
    } else if (isComing(vehicle, mid)) {
      return false;
    }
  }
  return true;
}

/** For the player's truck, whose way nobody knows. */
function isComing({ x, z, fx, fz, v }: DrawnVehicle, mid: Readonly<Point>): boolean {
  const distance = planeLength(mid[0] - x, mid[1] - z);
  const ahead = (mid[0] - x) * fx + (mid[1] - z) * fz > 0.35 * distance;
  return distance < 5.5 || (ahead && distance < 7 + 3.5 * v);
}
