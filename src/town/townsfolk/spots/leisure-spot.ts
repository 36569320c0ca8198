// Where somebody is who is out and about: at a gathering, outdoors, or in somebody else's building.

import type { Layout, PersonSpot, Stance } from "../../../api/spots";
import type { TownPerson } from "../../../api/town";
import { planeLength } from "../../../core/geometry";
import { pairHash, pairHashU32 } from "../../../core/hash";
import { pickWrapped } from "../../../core/math";
import { hoursPerDay } from "../../../core/time";
import { hasTrait } from "../../../core/valley/business-traits";
import { lowestBy } from "../../../sim/kernel/helpers";
import type { CrowdState } from "../crowd-state";
import { derived } from "../layouts/derived";
import { gatheringSpot, partySpot } from "./gatherings";
import { supperSeats } from "./household";
import { placeUse } from "./place-uses";
import { hallFront, heldChairs, kettleTable, pairSeat, publicChairs } from "./reserved-seats";
import { chairsOf, inArea, inCell, inYard, milling, nth, onSeat, outside, roaming } from "./spot-kit";

/**
 * Between the chairs of two people with ids in a row. By their number in the room, all would change chairs whenever
 * somebody comes or goes.
 */
const publicStep = 37;

export function leisureSpot(crowd: CrowdState, person: TownPerson): PersonSpot | null {
  const place = person.locationId;
  if (person.activity === "protest") return outside(crowd, person, place, "protest");
  const gathering = gatheringSpot(crowd, person);
  if (gathering) return gathering;
  if (place === "rink" && crowd.game.winter.rinkOn) return { key: "skate", pose: "stand", skate: true, out: true };
  const atWedding = place === "wedding" && crowd.game.family.spotFor(person);
  if (atWedding) return atWedding;
  const lay = crowd.nav.lastLayout(place);
  if (!lay) return outdoorSpot(crowd, person, place);
  return occasionSpot(crowd, person, lay) ?? guestSpot(crowd, person, lay) ?? milling(`browse:${place}`, lay);
}

function outdoorSpot(crowd: CrowdState, person: TownPerson, place: string): PersonSpot | null {
  const { id, age, activity } = person;
  const { time } = crowd.frame;
  const door = crowd.game.sim.placeDoor(place);
  const area = crowd.nav.areaOf(place, door);
  if (area.cells.length === 0) return null;

  const companion = companionOf(person);
  if (companion !== null) {
    const kid = age < 14;
    if (id < companion) return { ...inArea(`pairwalk:${place}:${id}`, area, !kid, kid), lead: true };
    const gap = activity === "sweet" ? 0.62 : 0.82;
    return { ...inArea(`pairf:${place}:${companion}`, area, !kid, kid), follow: companion, gap };
  }

  const byWater = (what: string, cell: Stance, rod: boolean): PersonSpot => {
    const key = `${what}:${cell.x},${cell.z}`;
    return { key, pose: rod ? "rod" : "stand", go: cell, at: inCell(cell, cell.yaw), out: true, area };
  };
  const meeting = activity === "date" && lowestBy(area.water, ({ x, z }) => planeLength(x - door[0], z - door[1]));
  if (meeting) return byWater("date", meeting, time.hour < 9);
  const whim = pairHash(id, Math.floor(person.routeEnd));
  if (area.water.length > 0 && (activity === "fishing" || whim < (age >= 12 ? 0.55 : 0.2))) {
    // Whoever has a place keeps it when others come or go.
    const held = crowd.walk.get(id)?.spot;
    const holds = ({ x, z }: Stance) => held?.area && held.go?.x === x && held.go.z === z;
    const index = 3 * nth(crowd, person, place, person.state) + pairHashU32(time.day, 3);
    return byWater("fish", area.water.find(holds) ?? pickWrapped(area.water, index), age >= 10);
  }
  return inArea(`stroll:${place}`, area, whim < 0.8, age < 13);
}

function occasionSpot(crowd: CrowdState, person: TownPerson, lay: Layout): PersonSpot | null {
  switch (person.activity) {
    case "supper": {
      const seats = lay.id === "farmhouse" && supperSeats(lay);
      return seats ? onSeat("supper", seats.guest, lay) : null;
    }
    case "school":
      return schoolSpot(crowd, person, lay);
    case "council meeting": {
      const held = crowd.walk.get(person.id)?.spot;
      if (held?.lay === lay && held.key.startsWith("public:")) return held;
      const front = hallFront(crowd, lay);
      const chairs = publicChairs(crowd, lay).filter((chair) => !front?.includes(chair));
      return chairs.length > 0 ? onSeat("public", pickWrapped(chairs, publicStep * person.id), lay) : null;
    }
    case "birthday":
      return partySpot(crowd, person, lay);
    default: {
      const companion = companionOf(person);
      return companion === null ? null : pairSeat(crowd, person.id, companion, lay);
    }
  }
}

function schoolSpot(crowd: CrowdState, pupil: TownPerson, lay: Layout): PersonSpot {
  const hour = crowd.frame.time.totalHours % hoursPerDay;
  const recess = (hour >= 10 && hour < 10.4) || (hour >= 12.1 && hour < 12.8);
  if (recess && lay.yard.length > 0) return inYard("recess", lay, true);
  const chairs = chairsOf(lay);
  if (chairs.length === 0) return roaming("school", lay, lay.indoor);
  return onSeat("class", pickWrapped(chairs, nth(crowd, pupil, lay.id, "leisure")), lay);
}

function guestSpot(crowd: CrowdState, person: TownPerson, lay: Layout): PersonSpot | null {
  if (person.state !== "leisure" && !hasTrait(placeUse(crowd.game.sim, lay.id), "tables")) return null;
  const held = heldChairs(crowd, lay);
  const seats = held.length > 0 ? guestSeatsOf(lay).filter((seat) => !held.includes(seat)) : guestSeatsOf(lay);
  const number = nth(crowd, person, lay.id, person.state);
  if (number >= seats.length) return null;
  return onSeat("guest", pickWrapped(seats, number + pairHashU32(lay.id.length, crowd.frame.time.day)), lay);
}

const guestSeatsOf = derived((lay: Layout) => {
  const reserved = lay.id === "restaurant" ? kettleTable(lay) : null;
  return lay.seats.filter(
    (seat) => (seat.kind === "sofa" || (seat.kind === "chair" && seat.table)) && !reserved?.includes(seat),
  );
});

/** The friend or sweetheart with whom somebody has gone out. */
function companionOf(person: TownPerson): number | null {
  return person.activity === "friends" || person.activity === "sweet" ? (person.with ?? null) : null;
}
