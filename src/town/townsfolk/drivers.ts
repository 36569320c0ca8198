// Those who travel by car. Most citizens' cars are not shown; the others drive on until they are there, and so do the
// industrialists', whose cars stand where they were left.

import type { PlanDrive, VillainKey } from "../../api/civic";
import type { EntitiesApi } from "../../api/entities";
import type { Stance } from "../../api/spots";
import type { DriveRequest } from "../../api/street";
import type { TownPerson } from "../../api/town";
import { angleDiff, smoothstep } from "../../core/math";
import { carArrivalSpot } from "../../core/valley/arrival-spots";
import { wheelOdometer } from "../../models/vehicles/odometer";
import { trafficCarLook } from "../../models/vehicles/traffic-look";
import { isCarInSight } from "../street/car-sight";
import { arrivalMargin } from "../street/traffic";
import type { CrowdFrame, CrowdGame, VillainFigure } from "./crowd-state";
import { type CrowdState, fromViewer } from "./crowd-state";
import type { Trip, WalkState } from "./walk-state";

/** How far a trip has come: at its end, or on the way, with the traveller themselves in sight or not. */
export type Progress = "there" | "seen" | "unseen";

const carSeenWithin = 200;
/** Over so many metres a car swings out of its parking place, and into the next. */
const parkingMetres = 5;
/** Whoever starts late makes up for a part of it on the road. */
const quickestShare = 0.7;

export function driveOn(crowd: CrowdState, person: TownPerson, walk: WalkState, trip: Trip): Progress {
  const { game, frame } = crowd;
  const hours = frame.time.totalHours;
  if (trip.by === "unseen") return hours < trip.end ? "unseen" : "there";
  const villain = person.villain && crowd.vprox.get(person.id);
  trip.drive ??= villain ? villainDrive(crowd, villain, trip) : commute(game, person, trip, frame);
  const [x, z, yaw, s, length] = game.street.drive(frame.ents, trip.drive);
  walk.x = x;
  walk.z = z;
  if (s >= length - arrivalMargin) return "there";
  const isOverdue = hours > Math.max(trip.drive.t1, trip.end);
  // A car that is overdue is taken off the road where nobody sees it.
  if (!isOverdue || (s > 0 && isCarInSight(game.world, frame.viewer, x, game.street.yAt(x, z), z, yaw)))
    return "unseen";
  game.street.forget(trip.drive.id);
  return "there";
}

function commute(game: CrowdGame, { id: driver }: TownPerson, trip: Trip, frame: CrowdFrame): DriveRequest {
  const id = `c${driver}`;
  const { kind, paint, half } = trafficCarLook(driver);
  const draw: DriveRequest["draw"] = (ents, x, z, yaw) => {
    const y = game.street.yAt(x, z);
    ents.add(kind, x, y, z, yaw, wheelOdometer(id, x, z, yaw), 1, 1, paint);
    game.lights.car(kind, x, y, z, yaw);
  };
  return { id, route: trip.roads, ...timetable(trip, frame), half, wide: 0.95, ghost: true, draw };
}

/** The hours at the two ends of a drive. Who has just come out of the door begins at the lane's beginning. */
function timetable({ start, end, metres }: Trip, { time }: CrowdFrame): Pick<DriveRequest, "t0" | "t1"> {
  const t0 = metres === 0 ? time.totalHours : start;
  return { t0, t1: Math.max(end, t0 + quickestShare * (end - start)) };
}

function villainDrive(crowd: CrowdState, { villain: key, seg }: VillainFigure, trip: Trip): DriveRequest {
  const { game } = crowd;
  const { street } = game;
  const id = `v${key}`;
  const { a: from, b: to } = seg as PlanDrive;
  const turnedToPark = (yaw: number, place: string, metresAway: number) => {
    const parked = metresAway < parkingMetres && carArrivalSpot(key, place)?.at;
    return parked ? parked[2] + angleDiff(yaw, parked[2]) * smoothstep(0, parkingMetres, metresAway) : yaw;
  };
  const draw: DriveRequest["draw"] = (ents, x, z, heading) => {
    if (fromViewer(crowd.frame, x, z) > carSeenWithin) return;
    const vehicle = street.veh.get(id);
    const yaw = vehicle ? turnedToPark(turnedToPark(heading, from, vehicle.s), to, vehicle.M.len - vehicle.s) : heading;
    const dx = 1.5 * Math.sin(yaw);
    const dz = 1.5 * Math.cos(yaw);
    drawCar(game, ents, key, { x, y: (street.yAt(x + dx, z + dz) + street.yAt(x - dx, z - dz)) / 2, z, yaw }, true);
  };
  return { id, route: trip.roads, ...timetable(trip, crowd.frame), half: 2.15, wide: 0.98, ghost: false, draw };
}

/** A car is where its driver's own progress through the plan has brought it. */
export function parkedCars({ game, frame, walk, vprox }: CrowdState): void {
  const { villains } = game.sim;
  for (const villain of villains.list) {
    const hours = vprox.get(villain.id)?.seg.t0 ?? frame.time.totalHours;
    const car = villain.gone ? null : villains.villainCarAt(villain, hours);
    if (!car || walk.get(villain.id)?.trip?.drive) continue;
    const at = carArrivalSpot(villain.key, "place" in car ? car.place : car.seg.a)?.at;
    if (!at || fromViewer(frame, at[0], at[1]) > frame.ranges.draw) continue;
    const [x, z, yaw] = at;
    drawCar(game, frame.ents, villain.key, { x, y: game.street.yAt(x, z), z, yaw }, false);
  }
}

function drawCar(
  { lights }: CrowdGame,
  ents: EntitiesApi,
  key: VillainKey,
  { x, y, z, yaw }: Stance,
  lit: boolean,
): void {
  ents.add(`vcar_${key}`, x, y, z, yaw, wheelOdometer(`v${key}`, x, z, yaw), Number(lit));
  if (lit) lights.car("vcar", x, y, z, yaw);
}
