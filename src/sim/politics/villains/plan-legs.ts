// The moves of an industrialist's plan: walks, drives and the morning run, each with its path and the time it takes.
// Every function appends to a plan and returns the hour at which the move ends.

import type { PlanDrive, PlanSegment, PlanWalk, Villain, VillainKey } from "../../../api/civic";
import type { Path, Point } from "../../../core/geometry";
import { pathLength, planeLength } from "../../../core/geometry";
import { clamp, span } from "../../../core/math";
import { carArrivalSpot } from "../../../core/valley/arrival-spots";
import { fixedBuilding } from "../../../core/valley/buildings";
import { roadRoute, roadTravelTime } from "../../../core/valley/routing";

type LegKind = Pick<PlanWalk, "k" | "to"> | Pick<PlanDrive, "k" | "to" | "a" | "b">;
/** Who travels, and where the car stands; a trip moves it. */
type Traveller = Pick<Villain, "key" | "workId" | "carAt">;

/** A path of less than half a metre is no move. */
function addPlanLeg(plan: PlanSegment[], leg: LegKind, start: number, points: Path): number {
  const path = dedupePath(points);
  const metres = pathLength(path);
  if (metres < 0.5) return start;
  const end = start + legHours(leg.k, path, metres);
  plan.push({ ...leg, t0: start, t1: end, r: path, len: metres });
  return end;
}

/** To the car, by car, and from the car to the door. Only the restaurant is reached on foot, from work. */
export function planTrip(traveller: Traveller, plan: PlanSegment[], start: number, from: string, to: string): number {
  if (from === to) return start;
  const { key, workId, carAt } = traveller;
  const walk = { k: "walk", to } as const;
  const door = villainPlaceDoor(key, from);
  const parked = carArrivalSpot(key, carAt);
  const bay = carArrivalSpot(key, to);
  if (!parked || !bay || (from === "restaurant" && to === workId)) {
    return addPlanLeg(plan, walk, start, walkPath(door, villainPlaceDoor(key, to)));
  }

  const toCar = carAt === from ? [door, parked.at] : [...walkPath(door, parked.door), parked.at];
  const [exitX, exitZ] = parked.via.at(-1) ?? parked.at;
  const [entryX, entryZ] = bay.via.at(-1) ?? bay.at;
  const drive = [parked.at, ...parked.via, ...roadRoute(exitX, exitZ, entryX, entryZ), ...bay.via.toReversed(), bay.at];
  const inCar = addPlanLeg(plan, walk, start, toCar);
  const outOfCar = addPlanLeg(plan, { k: "car", to, a: carAt, b: to }, inCar, drive);
  traveller.carAt = to;
  return addPlanLeg(plan, walk, outOfCar, [bay.at, bay.door]);
}

/** From the front door of Ridgecrest round the terrace, and down between the pines. */
// biome-ignore format: table
const downhill: readonly Point[] = [[83.5, 583.5], [94.5, 583.5], [97.5, 580.5], [108.5, 579.5], [110.5, 583.5], [110.5, 592.5]];

/** Down from Ridgecrest, along the shore of the lake below it, and back a step further out. */
export function runLoop(plan: PlanSegment[], start: number, door: Point): number {
  const shore = (degrees: number, outward: number): Point => {
    const angle = (degrees * Math.PI) / 180;
    return [150 + (37 + outward) * Math.cos(angle), 606 + (24 + outward) * Math.sin(angle)];
  };
  const out = span(0, 6).map((step) => shore(200 - 10 * step, 0));
  const back = span(0, 5).map((step) => shore(150 + 10 * step, 1.5));
  return addPlanLeg(plan, { k: "run", to: "ridgecrest" }, start, [
    door,
    ...downhill,
    ...out,
    ...back,
    ...downhill.toReversed(),
    door,
  ]);
}

export function villainPlaceDoor(key: VillainKey, place: string): Point {
  const spot = carArrivalSpot(key, place);
  if (spot) return spot.door;
  const [x, z] = fixedBuilding(place).door;
  return [x + 0.5, z + 0.5];
}

function walkPath(from: Point, to: Point): Path {
  return [from, ...roadRoute(...from, ...to), to];
}

function legHours(kind: LegKind["k"], path: Path, metres: number): number {
  if (kind === "car") return clamp(Math.max(0.2 + metres / 480, roadTravelTime(path)), 0.3, 2.5);
  if (kind === "run") return metres / 190;
  return metres <= 40 ? Math.max(0.04, metres / 55) : Math.min(1.3, 0.15 + metres / 150);
}

function dedupePath(points: Path): Point[] {
  const kept: Point[] = [];
  for (const [x, z] of points) {
    const last = kept.at(-1);
    if (!last || planeLength(x - last[0], z - last[1]) > 0.4) kept.push([x, z]);
  }
  return kept;
}
