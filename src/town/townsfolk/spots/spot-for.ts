// Turns what the town says of a person (where, doing what, with whom) into a spot. The choice rests on the clock, the
// weather and fixed hashes alone, so the same situation gives the same spot in every frame.

import type { PersonSpot } from "../../../api/spots";
import type { TownPerson } from "../../../api/town";
import { pickWrapped } from "../../../core/math";
import { isAtHome } from "../../../sim/common/citizens-state";
import { type CrowdState, isCitizen } from "../crowd-state";
import { homeSpot } from "./home-spot";
import { leisureSpot } from "./leisure-spot";
import { nth, onSeat } from "./spot-kit";
import { villainSpot } from "./villain-spot";
import { workSpot } from "./work-spot";

/** Null for somebody who is not to be drawn. */
export function spotFor(crowd: CrowdState, person: TownPerson): PersonSpot | null {
  const villain = person.villain && crowd.vprox.get(person.id);
  if (villain) return villainSpot(crowd, villain);
  switch (person.state) {
    case "home":
      return isCitizen(person) && isAtHome(person) && !person.commuter ? homeSpot(crowd, person) : null;
    case "hospital":
      return wardSpot(crowd, person);
    case "work":
      return workSpot(crowd, person);
    case "leisure":
    case "shopping":
      return leisureSpot(crowd, person);
    default:
      return null;
  }
}

function wardSpot(crowd: CrowdState, patient: TownPerson): PersonSpot | null {
  const lay = crowd.nav.lastLayout("clinic");
  if (!lay || lay.beds.length === 0) return null;
  return onSeat("ward", pickWrapped(lay.beds, nth(crowd, patient, "clinic", "hospital")), lay, "lie");
}
