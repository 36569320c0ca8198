// Who of those under one roof are a family. A house is shared by one, a block of flats by many.

import type { Citizen } from "../../../api/people";
import { homeType } from "../../common/housing";
import { surnameOf } from "../../common/names";

/** The citizen's family among those who live in the same building. */
export function familyOf(citizen: Citizen, housemates: readonly Citizen[]): Citizen[] {
  const others = housemates.filter((other) => other !== citizen);
  return homeType(citizen.homeId) === "apartment" ? others.filter((other) => isKin(citizen, other)) : others;
}

function isKin(a: Citizen, b: Citizen): boolean {
  return surnameOf(a) === surnameOf(b) || a.spouse === b.id || a.parentId === b.id || b.parentId === a.id;
}
