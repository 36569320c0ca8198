// Setting out for a new spot: by a searched path where the viewer may see it, at one jump everywhere else.

import type { PersonSpot, Stance } from "../../../api/spots";
import type { TownPerson } from "../../../api/town";
import { pairHash, pairHashU32 } from "../../../core/hash";
import { pickWrapped } from "../../../core/math";
import { type CrowdState, fromViewer } from "../crowd-state";
import { inCell } from "../spots/spot-kit";
import { type AtSpot, WalkState } from "../walk-state";
import { queuePath } from "./paths";

/** The person's walk to this spot, begun now if it is a new one. Null when the spot has no place to be at. */
export function walkFor(crowd: CrowdState, person: TownPerson, spot: PersonSpot): WalkState | null {
  const known = crowd.walk.get(person.id);
  if (known?.stage.kind !== "spot" || known.key !== spot.key || known.lay?.id !== spot.lay?.id)
    return startWalk(crowd, person, spot);
  // A layout that was read again disturbs nobody, unless it may show a way out to somebody who has none.
  const stuck = () =>
    known.way === "blocked" || (spot.wander && !spot.lay?.cellAt(known.x, known.y, known.z) && !known.isUnderWay);
  if (spot.lay && known.lay !== spot.lay && stuck()) return startWalk(crowd, person, spot);
  known.stage.spot = spot;
  known.stage.fromCar = known.isInCar;
  return known;
}

function startWalk(crowd: CrowdState, person: TownPerson, spot: PersonSpot): WalkState | null {
  const { frame } = crowd;
  const { id } = person;
  const { lay, at, wander } = spot;
  const place = person.locationId || person.homeId || "";
  const known = crowd.walk.get(id);
  const walk = known ?? walkAtDoor(crowd, id, place);
  const lastGo = walk.spot?.go;
  const arriving = walk.place !== place;
  const wasBusy = typeof walk.way === "string" || walk.isUnderWay;

  const target = spot.go ?? (wander?.length ? pickWrapped(wander, pairHashU32(id, 1)) : null);
  const reach = spot.out ? frame.ranges.place : frame.ranges.indoor + 10;
  const watched = known && !frame.fast && (wasBusy || fromViewer(frame, walk.x, walk.z) <= reach);
  const goal = lay && watched && (target ?? (at && lay.nearest(at.x, at.y, at.z)));
  const fromCar = Boolean(goal) && walk.isInCar;
  const stage: AtSpot = { kind: "spot", place, spot, fromCar, wait: 0, heading: null };
  walk.begin(stage);
  if (goal) {
    const door = arriving ? (spot.enter ?? lay.door) : null;
    queuePath(crowd, walk, { layout: lay, target: goal, door, indoors: fromCar, lastGo });
    crowd.walk.set(id, walk);
    return walk;
  }
  if (at) {
    if (!watched || lay) takeStance(walk, at);
  } else if (target) {
    const leader = spot.follow === undefined ? undefined : crowd.walk.get(spot.follow);
    if (watched && !lay) stage.heading = inCell(target, 0);
    else if (leader?.spot?.lead) takeStance(walk, leader);
    else takeStance(walk, inCell(target, pairHash(id, 9) * 6.28));
  } else {
    crowd.walk.delete(id);
    return null;
  }
  crowd.walk.set(id, walk);
  return walk;
}

export function takeStance(walk: WalkState, { x, y, z, yaw }: Stance): void {
  walk.x = x;
  walk.y = y;
  walk.z = z;
  walk.yaw = yaw;
}

function walkAtDoor({ game }: CrowdState, id: number, place: string): WalkState {
  const [x, z] = game.sim.placeDoor(place).map((coordinate) => Math.floor(coordinate) + 0.5);
  return new WalkState(id, x, game.street.yAt(x, z), z);
}
