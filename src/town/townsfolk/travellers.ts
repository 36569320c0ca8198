// People on a trip. They first walk out by the door; then the street has them, on its sidewalks or in a car.

import type { DriveRequest } from "../../api/street";
import type { TownPerson } from "../../api/town";
import type { Path } from "../../core/geometry";
import { pointAlongPath } from "../../core/geometry";
import { secondsPerGameHour } from "../../core/time";
import { wheelOdometer } from "../../models/vehicles/odometer";
import { trafficCarLook } from "../../models/vehicles/traffic-look";
import type { CrowdGame } from "./crowd-state";
import { type CrowdState, fromViewer } from "./crowd-state";
import { put } from "./put";
import { tripShare, villainLeg } from "./villain-travel";
import { isBusy, queuePath, step } from "./walking/paths";

/** A walker may go this much faster than the timetable, to make up for a red light. */
const catchingUp = 1.6;

export function isOnTrip({ route, routeStart, routeEnd }: TownPerson, hours: number): boolean {
  return route !== null && routeEnd > routeStart && hours >= routeStart && hours <= routeEnd;
}

export function drawTraveller(crowd: CrowdState, person: TownPerson, route: Path): void {
  if (drawLeaving(crowd, person)) return;
  crowd.lastOut.set(person.id, crowd.frame.number);
  const villain = person.villain && crowd.vprox.get(person.id);
  if (villain) villainLeg(crowd, villain, route);
  else if (person.vehicle !== "car") drawWalker(crowd, person, route);
  else if (person.id % crowd.frame.ranges.carStride === 0) driveCitizen(crowd, person, route);
}

/** False once the person is out of the door, or where nobody would see them go. */
function drawLeaving(crowd: CrowdState, person: TownPerson): boolean {
  const { frame } = crowd;
  const walk = crowd.walk.get(person.id);
  if (!walk?.inside || !walk.lay || frame.fast || fromViewer(frame, walk.x, walk.z) > frame.ranges.place) return false;
  const layout = crowd.nav.layoutSoon(walk.lay.id);
  if (!layout) return false;
  if (!walk.leaving || (walk.lay !== layout && walk.pathFailed)) {
    const { exit } = walk;
    Object.assign(walk, { leaving: true, lastGo: walk.spot?.go ?? null, spot: null });
    queuePath(crowd, walk, { layout, target: (exit && layout.cellAt(exit.x, exit.y, exit.z)) ?? layout.door });
  }
  walk.lay = layout;
  if (!isBusy(walk)) return false;
  walk.frame = frame.number;
  walk.moving = Number(step(crowd.game, walk, frame.walkingSpeed * frame.dt));
  put(crowd, person, walk, { pose: "stand", moving: walk.moving, outdoors: true });
  return true;
}

function drawWalker(crowd: CrowdState, person: TownPerson, route: Path): void {
  const { frame } = crowd;
  const { street } = crowd.game;
  const id = `w${person.id}`;
  const share = tripShare(person, frame);
  const [nearX, nearZ] = pointAlongPath(route, share);
  const distance = fromViewer(frame, nearX, nearZ);
  if (distance > frame.ranges.draw) {
    street.forget(id);
    return;
  }
  const canWait = distance > frame.ranges.place && !crowd.walkedRoutes.has(route);
  const path = canWait ? crowd.nav.ifTimeLeft(() => street.footPath(route)) : street.footPath(route);
  if (!path) return;
  crowd.walkedRoutes.add(route);
  const speed = (path.len / Math.max(1, (person.routeEnd - person.routeStart) * secondsPerGameHour)) * catchingUp;
  const { s, dir, moved } = street.foot(id, path, share * path.len, speed);
  const [x, z, yaw] = street.at(path, s, dir < 0);
  const low = distance > frame.ranges.near;
  put(crowd, person, { x, y: street.yAt(x, z), z, yaw }, { pose: "stand", moving: Number(moved), outdoors: true, low });
}

function driveCitizen({ game, frame, drives }: CrowdState, person: TownPerson, route: Path): void {
  let request = drives.get(person.id);
  if (request?.route !== route || request.t0 !== person.routeStart) {
    request = commute(game, person, route);
    drives.set(person.id, request);
  }
  game.street.drive(frame.ents, request);
}

function commute(game: CrowdGame, { id: driver, routeStart, routeEnd }: TownPerson, route: Path): DriveRequest {
  const id = `c${driver}`;
  const { kind, paint, half } = trafficCarLook(driver);
  const draw: DriveRequest["draw"] = (ents, x, z, yaw) => {
    const y = game.street.yAt(x, z);
    ents.add(kind, x, y, z, yaw, wheelOdometer(id, x, z, yaw), 1, 1, paint);
    game.lights.car(kind, x, y, z, yaw);
  };
  return { id, route, t0: routeStart, t1: routeEnd, half, wide: 0.95, ghost: true, draw };
}
