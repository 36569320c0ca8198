// Where somebody is at work: at a desk, at a counter or a machine, on a break, or about the place.

import type { Layout, PersonSpot, Position, Seat, WorkStand } from "../../../api/spots";
import type { TownPerson } from "../../../api/town";
import { blockIds } from "../../../core/blocks/registry";
import { blockSet } from "../../../core/blocks/tables";
import { inRect } from "../../../core/geometry";
import { pairHashU32 } from "../../../core/hash";
import { pickWrapped } from "../../../core/math";
import type { HomeInterior } from "../../../core/valley/buildings";
import { homeInterior } from "../../../core/valley/buildings";
import { hasTrait } from "../../../core/valley/business-traits";
import { type CrowdState, isCitizen, isOwner } from "../crowd-state";
import { derived } from "../layouts/derived";
import { placeUse } from "./place-uses";
import { isOfficial } from "./reserved-seats";
import { nth, onSeat, outside, roaming, standingIn } from "./spot-kit";

/** Staff who serve customers change places after so many game hours. */
const standHours = 0.8;
const servingBlocks = blockSet("counter", "stove", "shelf");

export function workSpot(crowd: CrowdState, person: TownPerson): PersonSpot | null {
  if (person.workId === "farm") return { key: "farm", pose: "stand", farm: true };
  const { sim } = crowd.game;
  const { totalHours } = crowd.frame.time;
  const place = person.locationId;
  const use = placeUse(sim, place);
  const lay = crowd.nav.lastLayout(place);
  const staff = lay && staffOf(lay);
  if (!lay || !staff?.indoor.length || hasTrait(use, "outdoors")) return outside(crowd, person, place, "work");

  const number = nth(crowd, person, place, "work");
  // An owner keeps no time sheet, and is never on a break.
  if (!isOwner(person) && isCitizen(person) && sim.lifeActivity(person, totalHours) !== "working") {
    const rests = colleagues(crowd, place, staff.rests);
    if (rests.length > 0) return pickWrapped(rests, number);
    return standingIn(`workpause:${place}`, lay, lay.door ?? staff.indoor[0], 0);
  }

  const serves = hasTrait(use, "tills") || hasTrait(use, "tables");
  const desks = serves ? [] : colleagues(crowd, place, staff.desks);
  if (number < desks.length) return desks[number];
  const counters = hasTrait(use, "tills") && staff.tills.length > 0 ? staff.tills : staff.serving;
  const stands = serves ? counters : staff.stands;
  if (stands.length === 0) return roaming(`work:${place}`, lay, staff.indoor);
  const shift = pairHashU32(place.length, serves ? Math.floor(totalHours / standHours) : 5);
  return pickWrapped(stands, number + shift);
}

/** At the town hall the council and the clerk, who are no citizens, have seats of their own. */
function colleagues(crowd: CrowdState, place: string, seats: readonly PersonSpot[]): readonly PersonSpot[] {
  return place === "townhall" ? seats.filter(({ at }) => at && !isOfficial(crowd, at)) : seats;
}

export function atStand(stand: WorkStand, lay: Layout): PersonSpot {
  return { key: `stand:${stand.x},${stand.z}`, pose: "stand", lay, go: stand.go, at: stand };
}

/** At the back of a counter, facing the customers. */
export function isTill({ at, behind }: WorkStand): boolean {
  return at === blockIds.counter && behind;
}

/** The room of an industrialist, which the staff keep out of. */
export function executiveOffice(placeId: string): HomeInterior | null {
  return placeId === "powerplant" || placeId === "datacenter" ? homeInterior(placeId) : null;
}

/** The spots are made once: most of the town is at work, and is asked for in every frame. */
const staffOf = derived((lay: Layout) => {
  const office = executiveOffice(lay.id);
  const isOpen = ({ x, z }: Position) => !office || !inRect(office, x, z);
  const seats = lay.floorOf(lay.seats.filter(isOpen));
  const stands = lay.floorOf(lay.stands.filter(isOpen));
  const sitting = (what: string, fits: (seat: Seat) => boolean) =>
    seats.filter(fits).map((seat) => onSeat(what, seat, lay));
  const standing = (fits: (stand: WorkStand) => boolean) => stands.filter(fits).map((stand) => atStand(stand, lay));
  return {
    indoor: lay.indoor.filter(isOpen),
    rests: sitting("workpause", (seat) => seat.kind !== "bench"),
    desks: sitting("desk", (seat) => seat.kind === "chair" && seat.table === blockIds.desk),
    stands: standing(() => true),
    serving: standing((stand) => servingBlocks[stand.at] === 1),
    tills: standing(isTill),
  };
});
