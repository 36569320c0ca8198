// One frame of the crowd: note who is where, then show each person by the first rule that applies (on a trip, at work
// on the farm, too far away, or at a spot), then serve the path searches and draw what belongs to the gatherings.

import type { EntitiesApi } from "../../api/entities";
import type { Citizen } from "../../api/people";
import type { PersonSpot, Seat } from "../../api/spots";
import type { PersonDrawn, TownPerson } from "../../api/town";
import type { Rgb } from "../../core/colour";
import { pickWrapped } from "../../core/math";
import { blankets, childsBlanket, chunkColourCode } from "../../models/props/furniture-tints";
import { isPresent } from "../../sim/common/citizens-state";
import { type CrowdState, crowdFrame, fromViewer, isCitizen, isOwner } from "./crowd-state";
import { parkedCars } from "./drivers";
import { eventProps } from "./event-props";
import { ownerProxies, villainProxies } from "./non-citizens";
import { type Bearing, put } from "./put";
import { claim } from "./spots/claims";
import { releaseTables } from "./spots/reserved-seats";
import { spotFor } from "./spots/spot-for";
import { isInView, stroll, travel } from "./travellers";
import { move } from "./walking/move";
import { drainPaths, skipIndoors } from "./walking/paths";
import { walkFor } from "./walking/start-walk";

/** A building reaches this far from its door. */
const beyondTheDoor = 20;
/** Filled in anew for each person at a spot. */
const bearing: Bearing = { pose: "stand", moving: 0, outdoors: false };

/**
 * Steps depend on each other: the people present are listed before anyone is shown, and the sweep
 * of unseen walks comes after everyone has had a turn. parkedCars runs late because it passes over
 * a villain whose walk holds a trip with a drive, and eventProps reads the list of those present
 * to find a funeral.
 */
export function drawCrowd(crowd: CrowdState, ents: EntitiesApi, dt: number, drawn: PersonDrawn[]): void {
  const { game } = crowd;
  // This must come before crowd.frame is replaced, as it takes the list of people drawn in the
  // previous frame.
  crowd.elbowRoom.begin(crowd.frame.drawn);
  const frame = crowdFrame(game, crowd.frame, ents, dt, drawn);
  crowd.frame = frame;
  crowd.nav.beginFrame();
  // Claims last for one frame, so people claim their spots afresh in the order in which they are
  // shown below.
  crowd.claims.length = 0;

  const owners = ownerProxies(crowd);
  villainProxies(crowd);
  listPresent(crowd, owners);
  releaseTables(crowd);

  // The guide is left out of the loop over citizens. When the first day is not on, null matches no
  // citizen's id.
  const guide = game.firstDay.here() ? game.firstDay.guideId() : null;
  for (const owner of owners) showPerson(crowd, owner);
  for (const villain of crowd.vprox.values()) showPerson(crowd, villain);
  // Whoever runs a shop comes to its tills before the staff.
  for (const first of [true, false]) {
    for (const citizen of game.sim.citizens) {
      if (isOwner(citizen) === first && citizen.id !== guide && isShown(citizen)) showPerson(crowd, citizen);
    }
  }

  // A walk that was not stamped with this frame's number is dropped. A Map allows entries to be
  // deleted while it is being iterated.
  for (const walk of crowd.walk.values()) if (walk.frame !== frame.number) crowd.walk.delete(walk.id);
  crowd.strides.forgetUnseen(frame.number);
  crowd.drawnPeople.forgetUnseen(frame.number);
  drainPaths(crowd);
  parkedCars(crowd);
  eventProps(crowd);
  crowd.idlers.turnHeads(ents);
}

function listPresent({ present, game }: CrowdState, owners: readonly TownPerson[]): void {
  const add = (person: TownPerson) => {
    const list = present.get(person.locationId);
    if (list) list.push(person);
    else present.set(person.locationId, [person]);
  };
  // The lists are emptied but kept, so a place that everybody has left holds an empty list, not a
  // missing one.
  for (const list of present.values()) list.length = 0;
  for (const owner of owners) add(owner);
  for (const citizen of game.sim.citizens) {
    // Somebody who is commuting is on the way and counts at no place, though isShown still lets
    // them be drawn.
    if (isPresent(citizen) && !citizen.offmap && citizen.state !== "commuting") add(citizen);
  }
}

/** The player's baby is the family's to draw, in its cradle. */
function isShown(citizen: Citizen): boolean {
  // Being off the map hides a citizen except while commuting, when travel may still have something
  // to show.
  if (!isPresent(citizen) || (citizen.offmap && citizen.state !== "commuting")) return false;
  return !(citizen.farmKid && citizen.age < 2 && citizen.state === "home");
}

/**
 * The first rule that applies ends the work, so the order matters: a trip goes before farm work,
 * and both go before the distance check.
 */
function showPerson(crowd: CrowdState, someone: TownPerson): void {
  const { game, frame } = crowd;
  if (travel(crowd, someone)) return;
  // During a visit the guest record stands in for the person, so state, place and id are read from
  // it from here on.
  const person = crowd.walk.get(someone.id)?.visit?.guest ?? someone;
  if (person.state === "work" && person.workId === "farm") {
    drawFarmhand(crowd, person);
    return;
  }
  const place = person.locationId || person.homeId || "";
  const door = game.sim.placeDoor(place);
  // The distance is measured to the door, and the margin keeps somebody at the near side of a deep
  // building from vanishing. With a range of 100, people are dropped once the door is more than
  // 120 away. Checking first also spares distant buildings the request for a layout.
  if (fromViewer(frame, door[0], door[1]) > frame.ranges.place + beyondTheDoor) return;
  // Only undefined means waiting at the door. Any other answer, null included, goes on to the
  // choice of a spot.
  if (crowd.nav.layoutSoon(place) === undefined) {
    drawAtDoor(crowd, person);
    return;
  }

  const wanted = spotFor(crowd, person);
  // What claim returns is used from here on, not the spot that was wanted, and without a claim the
  // person is not drawn.
  const spot = wanted && claim(crowd, person, wanted);
  if (!spot) return;
  if (isCitizen(person) && stroll(crowd, person, spot)) return;
  if (spot.skate) {
    drawSkater(crowd, person);
  } else {
    drawAtSpot(crowd, person, spot);
  }
}

/** Whoever has come to a door waits there until the rooms behind it are read. */
function drawAtDoor(crowd: CrowdState, person: TownPerson): void {
  const { frame } = crowd;
  const walk = crowd.walk.get(person.id);
  if (!walk) return;
  // Stamped before the checks below, so that a walk in a car or out of view outlives the sweep at
  // the end of drawCrowd.
  walk.frame = frame.number;
  walk.moving = 0;
  if (walk.isInCar || !isInView(crowd, walk)) return;
  const low = fromViewer(frame, walk.x, walk.z) > frame.ranges.near;
  put(crowd, person, walk, { pose: "stand", moving: 0, outdoors: !walk.lay, low });
}

function drawFarmhand(crowd: CrowdState, person: TownPerson): void {
  const { game, frame } = crowd;
  const role = game.sim.crew().find(({ cid }) => cid === person.id)?.role;
  // Somebody who is not in the crew has no role, so no pose is asked for and nothing is drawn.
  const hand = role && game.handPose(person.id, role, frame.dt);
  if (!hand) return;
  // The height is optional in the pose. The default can use x and z because they are unpacked
  // before it.
  const [x, z, yaw, moving, y = game.street.yAt(x, z)] = hand;
  const work = { pose: hand.job?.pose ?? "stand", moving, outdoors: true, kit: hand.job?.kit };
  // put runs first, as its result is an argument here: the cargo is drawn with the person already
  // placed.
  game.drawHandCargo(hand, put(crowd, person, { x, y, z, yaw }, work));
}

function drawSkater(crowd: CrowdState, person: TownPerson): void {
  const { game, frame } = crowd;
  const at = game.winter.skatePose(person);
  // Without a pose the distance is infinite, which is beyond the drawing range.
  const distance = at ? fromViewer(frame, at.x, at.z) : Number.POSITIVE_INFINITY;
  if (!at || distance > frame.ranges.draw) return;
  const moving = Number(at.moving);
  const low = distance > frame.ranges.near;
  put(crowd, person, at, { pose: "stand", moving, outdoors: true, low, gait: moving ? "skate" : undefined });
}

function drawAtSpot(crowd: CrowdState, person: TownPerson, spot: PersonSpot): void {
  const { frame } = crowd;
  const walk = walkFor(crowd, person, spot);
  // This also covers a missing walk, since undefined is not "spot" either.
  if (walk?.stage.kind !== "spot") return;
  walk.frame = frame.number;
  const distance = fromViewer(frame, walk.x, walk.z);
  if (walk.isInCar) return;
  // Only indoor spots are skipped when out of view; a walk to an outdoor spot is moved on
  // regardless.
  if (!spot.out && !isInView(crowd, walk)) {
    skipIndoors(walk);
    return;
  }

  const settled = move(crowd, walk, walk.stage);
  const { seat } = spot;
  // Until they have settled, people keep the standing pose and carry no kit, so nobody lies down
  // or works on the way.
  const pose = settled ? spot.pose : "stand";
  // The bearing is shared by everyone at a spot, so each field below is written every time, even
  // with undefined. Otherwise a sleeper's blanket would pass to the next person.
  bearing.pose = pose;
  bearing.moving = walk.moving;
  bearing.outdoors = spot.out ?? false;
  bearing.low = distance > frame.ranges.near;
  bearing.blanket = pose === "lie" && seat && "x" in seat ? blanket(person, seat) : undefined;
  bearing.seat = seat?.kind;
  bearing.seatTop = spot.seatTop;
  bearing.kit = settled ? spot.kit : null;
  const placed = put(crowd, person, walk, bearing);
  // Only those who stand still are noted here, for turnHeads at the end of the frame.
  if (pose === "stand" && !walk.moving) crowd.idlers.add(placed);
}

/** The colour that the bed itself is drawn in. */
function blanket({ id }: TownPerson, { kind, x, y, z }: Seat): Rgb {
  if (kind === "kidbed") return childsBlanket(id);
  // Rounding down turns the middle of a bed into its block: 15.5 becomes 15, so the colour goes by
  // the bed's place and not by the sleeper.
  return pickWrapped(blankets, chunkColourCode(Math.floor(x), y, Math.floor(z)));
}
