// A vehicle's life on the street: it appears where the timetable has it and there is room, drives while it is asked
// for, and, if it is a ghost, finishes its lane alone when the timetable has run out before it.

import type { EntitiesApi } from "../../api/entities";
import type { DriveRequest, DriveResult } from "../../api/street";
import { positivePart } from "../../core/math";
import { secondsPerGameHour } from "../../core/time";
import { blocked, boxAt, isWithin, lanePassesBody, placeBox, touched } from "./boxes";
import type { StreetLane } from "./lanes";
import { sched, vmAt } from "./lanes";
import type { LinePoint } from "./lines";
import { lanePassesNear, lanePointAt } from "./lines";
import { ahead } from "./look-ahead";
import { atEdge, lookAheadRange } from "./right-of-way";
import { stepVehicle } from "./step";
import type { DrawnVehicle, VehicleBox } from "./traffic";
import { arrivalMargin, emptyBox, standstillGap, type Traffic, VehicleState } from "./traffic";

const defaultHalfWidth = 0.95;
/** Street seconds that a ghost drives on alone, unless it is in sight, or within so many metres of the viewer. */
const longestGhostTime = 40;
const seenWithin = 110;
/** Metres kept from people where a ghost appears. */
const doorRoom = 0.5;
/** A new vehicle is put behind at most this many others. */
const deepestQueue = 3;
/** As many as the town's streets can carry. With more, each junction is blocked by the queue of the next. */
const mostUnderWay = 18;

const result: [...DriveResult] = [0, 0, 0, 0, 0];
const shown = emptyBox();
const point: LinePoint = [0, 0, 0];

/** The answer for a request that is no trip. */
export const nowhere: DriveResult = [0, 0, 0, 0, 0];

export function driveTrip(traffic: Traffic, ents: EntitiesApi, request: DriveRequest, lane: StreetLane): DriveResult {
  const { id, t0, t1 } = request;
  const scheduled = sched(lane, (traffic.T - t0) / (t1 - t0));
  const limit = vmAt(lane, scheduled);
  const pace = (limit * lane.seconds) / Math.max(1, (t1 - t0) * secondsPerGameHour);

  let vehicle = traffic.veh.get(id);
  if (vehicle?.M !== lane) {
    traffic.veh.delete(id);
    lanePointAt(lane, scheduled, point);
    if (traffic.fast || !traffic.inReach(point[0], point[1]))
      return show(traffic, ents, request, lane, scheduled, null);
    vehicle = new VehicleState(++traffic.n, lane, request, scheduled, Math.min(limit, pace));
    traffic.veh.set(id, vehicle);
    takeRequest(traffic, vehicle, request);
    findRoom(traffic, vehicle);
  } else {
    takeRequest(traffic, vehicle, request);
    // Not in its first frame: whoever leaves the same door at the same moment is not to be seen yet.
    vehicle.held &&= !maySetOut(traffic, vehicle);
  }

  if (!vehicle.held) stepVehicle(traffic, vehicle, scheduled, pace);
  const unseen = request.ghost && (vehicle.held || hasArrived(vehicle));
  if (!unseen) return show(traffic, ents, request, lane, vehicle.s, vehicle);
  return answer(boxAt(vehicle, vehicle.s), 0, vehicle.held ? 0 : vehicle.s, lane);
}

/** At the end of a frame, for a vehicle that nobody asked for. False when it is to be forgotten. */
export function driveOnAlone(
  traffic: Traffic,
  ents: EntitiesApi,
  vehicle: VehicleState,
  isInSight: (vehicle: VehicleBox) => boolean,
): boolean {
  const { o: request, M: lane } = vehicle;
  if (!request.ghost || vehicle.held || traffic.fast || hasArrived(vehicle)) return false;
  const box = boxAt(vehicle, vehicle.s);
  if (!traffic.inReach(box.x, box.z)) return false;
  const isOverdue = vehicle.ghostT > longestGhostTime && !traffic.inReach(box.x, box.z, seenWithin);
  if (isOverdue && !isInSight(box)) return false;
  vehicle.ghostT += traffic.dt;
  stepVehicle(traffic, vehicle, lane.len, vmAt(lane, vehicle.s));
  show(traffic, ents, request, lane, vehicle.s, vehicle);
  return true;
}

function takeRequest({ frame }: Traffic, vehicle: VehicleState, request: DriveRequest): void {
  vehicle.o = request;
  vehicle.half = request.half;
  vehicle.wide = request.wide || defaultHalfWidth;
  vehicle.seen = frame;
}

function hasArrived({ s, M }: VehicleState): boolean {
  return s >= M.len - arrivalMargin;
}

function findRoom(traffic: Traffic, vehicle: VehicleState): void {
  for (let place = 0; place < deepestQueue; place++) {
    if (!spawnBehind(traffic, vehicle) || vehicle.s === 0) break;
  }
  const isFree = !blocked(traffic, vehicle, vehicle.s) && !coversAnybody(traffic, vehicle);
  vehicle.held = vehicle.s < 1 || !isFree || waitsForOthers(traffic, vehicle);
  if (vehicle.held) vehicle.v = 0;
}

/** Moves a new vehicle behind the nearest one that stands on its spot. False when none does. */
function spawnBehind({ cur, prev }: Traffic, vehicle: VehicleState): boolean {
  const { M, s, half, wide } = vehicle;
  let nearest: DrawnVehicle | null = null;
  let at = Infinity;
  for (const list of [cur, prev]) {
    for (let i = 0; i < list.length; i++) {
      const other = list.entries[i];
      const hit = lanePassesNear(
        M,
        positivePart(s - half - 0.5),
        2 * half + standstillGap + 4,
        other.x,
        other.z,
        wide + other.wide,
      );
      if (other.id === vehicle.o.id || hit >= at) continue;
      nearest = other;
      at = hit;
    }
  }
  if (!nearest) return false;
  vehicle.s = positivePart(at - nearest.half - half - standstillGap);
  vehicle.v = Math.min(vehicle.v, nearest.v);
  return true;
}

/** While the streets are full, no other ghost sets out. */
function waitsForOthers({ veh }: Traffic, vehicle: VehicleState): boolean {
  if (!vehicle.o.ghost) return false;
  let underWay = 0;
  for (const other of veh.values()) if (!other.held && !hasArrived(other) && other !== vehicle) underWay++;
  return underWay >= mostUnderWay;
}

function maySetOut(traffic: Traffic, vehicle: VehicleState): boolean {
  const { M, s, half, wide } = vehicle;
  const { ghost } = vehicle.o;
  if (waitsForOthers(traffic, vehicle) || blocked(traffic, vehicle, s)) return false;
  if (ghost && coversAnybody(traffic, vehicle)) return false;
  if (s >= 1) {
    // No ghost appears in sight but in a drive.
    lanePointAt(M, s, point);
    return !ghost || atEdge(M, s) || !traffic.inReach(point[0], point[1], seenWithin);
  }
  if (ahead(traffic, vehicle, 16).gap - standstillGap < 5) return false;
  const box = boxAt(vehicle, s);
  for (let i = 0; i < traffic.cur.length; i++) {
    const other = traffic.cur.entries[i];
    if (isWithin(box, other, 14) && lanePassesBody(M, s, half + 6, other, wide + other.wide + 0.2) < Infinity)
      return false;
  }
  return true;
}

/** No ghost appears on top of somebody, or so near that its first metre would push them aside. */
function coversAnybody({ obs }: Traffic, vehicle: VehicleState): boolean {
  const { x, z, fx, fz, half, wide } = boxAt(vehicle, vehicle.s);
  for (let i = 0; i < obs.length; i++) {
    const { x: px, z: pz, r } = obs.entries[i];
    const along = (px - x) * fx + (pz - z) * fz;
    const aside = (px - x) * fz - (pz - z) * fx;
    if (Math.abs(along) < half + r + doorRoom && Math.abs(aside) < wide + r + doorRoom) return true;
  }
  return false;
}

/** A vehicle that the timetable alone places is left out where it would stand in another. */
function show(
  { cur }: Traffic,
  ents: EntitiesApi,
  request: DriveRequest,
  lane: StreetLane,
  s: number,
  state: VehicleState | null,
): DriveResult {
  const wide = request.wide || defaultHalfWidth;
  const box = placeBox(shown, lane, s, request.half, wide);
  const yaw = Math.atan2(box.fx, box.fz);
  if (state || !touched(cur, box, request.id, 9)) {
    const drawn = cur.next();
    placeBox(drawn, lane, s, request.half, wide);
    drawn.id = request.id;
    drawn.state = state;
    drawn.s = s;
    drawn.v = state?.v ?? 0;
    drawn.free = state?.free ?? Infinity;
    drawn.range = lookAheadRange(drawn.v, drawn.half);
    request.draw(ents, box.x, box.z, yaw);
  }
  return answer(box, yaw, s, lane);
}

function answer({ x, z }: VehicleBox, yaw: number, s: number, { len }: StreetLane): DriveResult {
  result[0] = x;
  result[1] = z;
  result[2] = yaw;
  result[3] = s;
  result[4] = len;
  return result;
}
