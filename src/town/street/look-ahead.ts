// What a driver has to stop for: people on the road, the vehicle in front, one that has the right of way, a signal.

import type { Point } from "../../core/geometry";
import { positivePart } from "../../core/math";
import { isWithin, lanePassesBody } from "./boxes";
import type { LaneSignalStop } from "./lanes";
import type { LinePoint } from "./lines";
import { headingAt, lanePassesNear, lanePointAt } from "./lines";
import { atEdge, conflict, goesFirst } from "./right-of-way";
import { light } from "./signal-clock";
import type { DrawnVehicle, StreetObstacle, StreetWalker } from "./traffic";
import { arrivalMargin, standingSpeed, standstillGap, type Traffic, type VehicleState } from "./traffic";

/** Firm braking, in metres a street second squared. */
const followDecel = 4.5;
/** Street seconds of driving that are kept clear beyond the standstill gap. */
const headway = 0.4;
/** Street seconds for which a driver foresees where people walk, and the room that each of them takes. */
const foresight = 1.5;
const walkerRadius = 0.4;
/** Metres within which a driver at a signal looks for the end of the queue beyond it. */
const exitReach = 44;
/** Slower than this, in metres a street second, a vehicle counts as part of a queue. */
const crawling = 1;

export interface AheadReport {
  /** Metres from the front to the nearest thing to stop for, and to the nearest body that is really in the lane. */
  gap: number;
  hard: number;
  /** Metres to the nearest thing that stands still. */
  still: number;
  /** The nearest thing is the player. */
  you: boolean;
  /** The standing vehicle that blocks the way, or that has the right of way. */
  stand: DrawnVehicle | null;
  /** The highest speed from which all of it can be stopped for. */
  cap: number;
}

const report: AheadReport = { gap: 0, hard: 0, still: 0, you: false, stand: null, cap: 0 };
const point: LinePoint = [0, 0, 0];
const here = { x: 0, z: 0 };
const way: Point = [0, 0];
const wayThere: Point = [0, 0];

/** Looks `range` metres along the lane. The answer is reused. */
export function ahead(traffic: Traffic, vehicle: VehicleState, range: number): Readonly<AheadReport> {
  report.gap = report.hard = report.still = report.cap = Infinity;
  report.you = false;
  report.stand = null;
  lanePointAt(vehicle.M, vehicle.s, point);
  here.x = point[0];
  here.z = point[1];
  headingAt(vehicle.M, vehicle.s, vehicle.s + 1, way);

  const { obs, prev, walkers } = traffic;
  for (let i = 0; i < obs.length; i++) {
    const obstacle = obs.entries[i];
    if (obstacle.onRoad && isWithin(here, obstacle, range + 3)) watchObstacle(vehicle, obstacle, range);
  }
  const inDrive = atEdge(vehicle.M, vehicle.s);
  for (let i = 0; i < walkers.length; i++) {
    const walker = walkers.entries[i];
    if ((walker.crossing || inDrive) && isWithin(here, walker, range + 3)) watchWalker(vehicle, walker, range);
  }
  for (let i = 0; i < prev.length; i++) {
    const other = prev.entries[i];
    if (!isWithin(here, other, range + 20) || other.id === vehicle.o.id) continue;
    if (!watchBody(vehicle, other, range)) watchCrossing(vehicle, other, range);
  }
  for (const stop of vehicle.M.sigs) watchSignal(traffic, vehicle, stop, range);
  return report;
}

/** Takes note of something `gap` metres ahead that moves on at `speed`. */
function brakeFor({ v }: VehicleState, gap: number, speed: number, stand: DrawnVehicle | null, you = false): void {
  const room = positivePart(gap - standstillGap - headway * v);
  report.cap = Math.min(report.cap, Math.sqrt(speed * speed + 2 * followDecel * room));
  if (speed < crawling) report.still = Math.min(report.still, gap);
  if (gap >= report.gap) return;
  report.gap = gap;
  report.stand = stand;
  report.you = you;
}

function watchObstacle(vehicle: VehicleState, { x, z, r, you }: StreetObstacle, range: number): void {
  const { M, s, half, wide } = vehicle;
  const gap = lanePassesNear(M, s, range, x, z, wide + r + 0.1) - s - half - r;
  brakeFor(vehicle, gap, 0, null, you);
  report.hard = Math.min(report.hard, gap);
}

/** Whoever is about to walk into the lane, over a crossing or past a drive, is let pass: the vehicle stops short of both. */
function watchWalker(vehicle: VehicleState, { x, z, wayX, wayZ, v }: StreetWalker, range: number): void {
  const { M, s, half, wide } = vehicle;
  if (v < standingSpeed) return;
  for (let seconds = foresight; seconds > 0; seconds -= foresight / 3) {
    const ahead = v * seconds;
    const at = lanePassesNear(M, s, range, x + wayX * ahead, z + wayZ * ahead, wide + walkerRadius);
    const gap = at - s - half - walkerRadius;
    if (at < Infinity && gap > 0) brakeFor(vehicle, gap, 0, null);
  }
}

/** True when the other is in the lane. */
function watchBody(vehicle: VehicleState, other: DrawnVehicle, range: number): boolean {
  if (!isWithin(here, other, range + 6)) return false;
  const { M, s } = vehicle;
  const across = vehicle.wide + other.wide * (0.25 + 0.75 * Math.abs(way[0] * other.fx + way[1] * other.fz)) + 0.1;
  const hit = lanePassesBody(M, s, range, other, across);
  if (hit === Infinity) return false;

  const gap = hit - s - vehicle.half;
  headingAt(M, hit, hit + 1, wayThere);
  const alike = wayThere[0] * other.fx + wayThere[1] * other.fz;
  brakeFor(vehicle, gap, positivePart(other.v * alike), other.v < standingSpeed ? other : null);
  report.hard = Math.min(report.hard, gap);
  return true;
}

function watchCrossing(vehicle: VehicleState, other: DrawnVehicle, range: number): void {
  const rival = other.state;
  // Who still waits to set out has no way to give.
  if (!rival || rival.held || other.s >= rival.M.len - arrivalMargin) return;
  const meeting = conflict(vehicle, other, rival.M, range);
  if (!meeting || goesFirst(vehicle, other, rival, meeting)) return;
  brakeFor(vehicle, meeting.d + standstillGap - 0.5, 0, other.v < standingSpeed ? other : null);
}

function watchSignal(traffic: Traffic, vehicle: VehicleState, stop: LaneSignalStop, range: number): void {
  const { v } = vehicle;
  const toLine = stop.sStop - vehicle.s - vehicle.half;
  if (toLine < -0.3 || toLine > range || vehicle.go === stop) return;
  const shown = light(stop.S, stop.axis, traffic.T);
  // On red too: those who wait on each other round several junctions hardly ever have green together.
  const queue = report.gap <= toLine + standstillGap ? null : queueBeyond(traffic, vehicle, stop);
  if (shown === "g" && !queue) return;
  if (shown === "y" && !queue && v > 1 && toLine < (v * v) / (2 * followDecel) + 0.5) vehicle.go = stop;
  else brakeFor(vehicle, toLine + standstillGap - 0.4, 0, queue);
}

/** The last of a queue that would keep the vehicle from leaving the junction. Nobody drives in behind it. */
function queueBeyond({ prev }: Traffic, vehicle: VehicleState, { sStop, sOut }: LaneSignalStop): DrawnVehicle | null {
  const { M, half, wide } = vehicle;
  if (M.len <= sOut + 1) return null;
  let last: DrawnVehicle | null = null;
  let room = Infinity;
  let stillMoving = 0;
  for (let i = 0; i < prev.length; i++) {
    const other = prev.entries[i];
    if (other.id === vehicle.o.id || !isWithin(here, other, exitReach)) continue;
    const at = lanePassesBody(M, sStop + 0.5, exitReach, other, wide + 0.5);
    if (at === Infinity) continue;
    // Whoever moves now will stand in the queue too.
    if (other.v >= crawling) {
      stillMoving += 2 * other.half + standstillGap;
    } else if (at < room) {
      room = at;
      last = other;
    }
  }
  return room - stillMoving < sOut + 2 * half + 1 ? last : null;
}
