// What a driver has to stop for: people on the road, the vehicle in front, one that has the right of way, a signal.

import type { Point } from "../../core/geometry";
import { positivePart } from "../../core/math";
import { isWithin, lanePassesBody } from "./boxes";
import type { LaneSignalStop } from "./lanes";
import type { LinePoint } from "./lines";
import { headingAt, lanePassesNear, lanePointAt } from "./lines";
import { conflict, goesFirst } from "./right-of-way";
import { light } from "./signal-clock";
import type { DrawnVehicle, StreetObstacle } from "./traffic";
import { arrivalMargin, standingSpeed, standstillGap, type Traffic, type VehicleState } from "./traffic";

/** Firm braking, in metres a street second squared. */
const followDecel = 4.5;
/** Street seconds of driving that are kept clear beyond the standstill gap. */
const headway = 0.4;

export interface AheadReport {
  /** Metres from the front to the nearest thing to stop for, and to the nearest body that is really in the lane. */
  gap: number;
  hard: number;
  /** The nearest thing is the player. */
  you: boolean;
  /** The standing vehicle that blocks the way. */
  stand: DrawnVehicle | null;
  /** The highest speed from which all of it can be stopped for. */
  cap: number;
  /** Metres to the nearest vehicle that goes the same way, and its speed along the lane. */
  leaderGap: number;
  leaderSpeed: number;
}

const report: AheadReport = { gap: 0, hard: 0, you: false, stand: null, cap: 0, leaderGap: 0, leaderSpeed: 0 };
const point: LinePoint = [0, 0, 0];
const here = { x: 0, z: 0 };
const way: Point = [0, 0];
const wayThere: Point = [0, 0];

/** Looks `range` metres along the lane. The answer is reused. */
export function ahead(traffic: Traffic, vehicle: VehicleState, range: number): Readonly<AheadReport> {
  report.gap = report.hard = report.cap = report.leaderGap = Infinity;
  report.you = false;
  report.stand = null;
  report.leaderSpeed = 0;
  lanePointAt(vehicle.M, vehicle.s, point);
  here.x = point[0];
  here.z = point[1];
  headingAt(vehicle.M, vehicle.s, vehicle.s + 1, way);

  const { obs, prev } = traffic;
  for (let i = 0; i < obs.length; i++) {
    const obstacle = obs.entries[i];
    if (obstacle.onRoad && isWithin(here, obstacle, range + 3)) watchObstacle(vehicle, obstacle, range);
  }
  for (let i = 0; i < prev.length; i++) {
    const other = prev.entries[i];
    if (!isWithin(here, other, range + 20) || other.id === vehicle.o.id) continue;
    if (!watchBody(vehicle, other, range)) watchCrossing(vehicle, other, range);
  }
  for (const stop of vehicle.M.sigs) watchSignal(vehicle, stop, range, traffic.T);
  return report;
}

/** Takes note of something `gap` metres ahead that moves on at `speed`. */
function brakeFor({ v }: VehicleState, gap: number, speed: number, stand: DrawnVehicle | null, you = false): void {
  const room = positivePart(gap - standstillGap - headway * v);
  report.cap = Math.min(report.cap, Math.sqrt(speed * speed + 2 * followDecel * room));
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
  brakeFor(vehicle, gap, positivePart(other.v * alike), other.v < standingSpeed && gap < 3 ? other : null);
  report.hard = Math.min(report.hard, gap);
  if (alike >= 0.5 && gap < report.leaderGap) {
    report.leaderGap = gap;
    report.leaderSpeed = other.v * alike;
  }
  return true;
}

function watchCrossing(vehicle: VehicleState, other: DrawnVehicle, range: number): void {
  const rival = other.state;
  if (!rival || other.s >= rival.M.len - arrivalMargin) return;
  const meeting = conflict(vehicle, other, rival.M, range);
  if (!meeting || goesFirst(vehicle, other, rival, meeting)) return;
  brakeFor(vehicle, meeting.d + standstillGap - 0.5, 0, meeting.d < 1.5 && other.v < standingSpeed ? other : null);
}

function watchSignal(vehicle: VehicleState, stop: LaneSignalStop, range: number, totalHours: number): void {
  const { v } = vehicle;
  const toLine = stop.sStop - vehicle.s - vehicle.half;
  if (toLine < -0.3 || toLine > range || vehicle.go === stop) return;
  const shown = light(stop.S, stop.axis, totalHours);
  if (shown === "g" && mayEnter(vehicle, stop, toLine)) return;
  if (shown === "y" && v > 1 && toLine < (v * v) / (2 * followDecel) + 0.5) vehicle.go = stop;
  else brakeFor(vehicle, toLine + standstillGap - 0.4, 0, null);
}

/** Even on green, nobody drives into a junction that a queue would keep them from leaving. */
function mayEnter({ M, half }: VehicleState, { sStop, sOut }: LaneSignalStop, toLine: number): boolean {
  const queuedBeforeIt = report.gap <= toLine + standstillGap;
  const roomBeyond = report.leaderGap - toLine > sOut - sStop + 2 * half + 1;
  return queuedBeforeIt || report.leaderSpeed > 1 || roomBeyond || M.len <= sOut + 1;
}
