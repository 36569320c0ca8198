// The industrialists between their places, on foot or at the wheel, and their cars where they have left them.

import type { PlanDrive, VillainKey } from "../../api/civic";
import type { EntitiesApi } from "../../api/entities";
import type { Stance } from "../../api/spots";
import type { DriveRequest } from "../../api/street";
import type { TownPerson } from "../../api/town";
import type { Path } from "../../core/geometry";
import { pointAlongPath } from "../../core/geometry";
import { angleDiff, clamp01, smoothstep } from "../../core/math";
import { carArrivalSpot } from "../../core/valley/arrival-spots";
import { wheelOdometer } from "../../models/vehicles/odometer";
import type { CrowdFrame, CrowdGame, VillainFigure } from "./crowd-state";
import { type CrowdState, fromViewer } from "./crowd-state";
import { put } from "./put";

const carSeenWithin = 200;
/** Over so many metres a car swings out of its parking place, and into the next. */
const parkingMetres = 5;

export function tripShare({ routeStart, routeEnd }: TownPerson, { time }: CrowdFrame): number {
  return clamp01((time.totalHours - routeStart) / (routeEnd - routeStart));
}

export function villainLeg(crowd: CrowdState, figure: VillainFigure, route: Path): void {
  const { game, frame } = crowd;
  const { seg } = figure;
  if (seg.k === "car") {
    driveVillain(crowd, figure, seg);
    return;
  }
  const [x, z, yaw] = pointAlongPath(route, tripShare(figure, frame));
  const distance = fromViewer(frame, x, z);
  if (distance > frame.ranges.draw) return;
  const gait = seg.k === "run" ? "run" : undefined;
  const low = distance > frame.ranges.near;
  put(crowd, figure, { x, y: game.street.yAt(x, z), z, yaw }, { pose: "stand", moving: 1, outdoors: true, low, gait });
}

export function parkedCars({ game, frame }: CrowdState): void {
  const { villains } = game.sim;
  for (const villain of villains.list) {
    const car = villain.gone ? null : villains.villainCarAt(villain, frame.time.totalHours);
    const at = car && "place" in car && carArrivalSpot(villain.key, car.place)?.at;
    if (!at || fromViewer(frame, at[0], at[1]) > frame.ranges.draw) continue;
    const [x, z, yaw] = at;
    drawCar(game, frame.ents, villain.key, { x, y: game.street.yAt(x, z), z, yaw }, false);
  }
}

function driveVillain({ game, frame }: CrowdState, figure: VillainFigure, seg: PlanDrive): void {
  const { street } = game;
  const key = figure.villain;
  const id = `v${key}`;
  const turnedToPark = (yaw: number, place: string, metresAway: number) => {
    const parked = metresAway < parkingMetres && carArrivalSpot(key, place)?.at;
    return parked ? parked[2] + angleDiff(yaw, parked[2]) * smoothstep(0, parkingMetres, metresAway) : yaw;
  };
  const draw: DriveRequest["draw"] = (ents, x, z, heading) => {
    if (fromViewer(frame, x, z) > carSeenWithin) return;
    const vehicle = street.veh.get(id);
    const driven = vehicle?.s ?? tripShare(figure, frame) * seg.len;
    const yaw = turnedToPark(turnedToPark(heading, seg.a, driven), seg.b, (vehicle?.M.len ?? seg.len) - driven);
    const dx = 1.5 * Math.sin(yaw);
    const dz = 1.5 * Math.cos(yaw);
    drawCar(game, ents, key, { x, y: (street.yAt(x + dx, z + dz) + street.yAt(x - dx, z - dz)) / 2, z, yaw }, true);
  };
  street.drive(frame.ents, { id, route: seg.r, t0: seg.t0, t1: seg.t1, half: 2.15, wide: 0.98, ghost: false, draw });
}

function drawCar(
  { lights }: CrowdGame,
  ents: EntitiesApi,
  key: VillainKey,
  { x, y, z, yaw }: Stance,
  lit: boolean,
): void {
  ents.add(`vcar_${key}`, x, y, z, yaw, wheelOdometer(`v${key}`, x, z, yaw), Number(lit), 1);
  if (lit) lights.car("vcar", x, y, z, yaw);
}
