// Who belongs to whose family. A house is shared by one, a block of flats by many.

import type { Citizen } from "../../../api/people";
import { genderOfName } from "../../../core/first-names";
import type { CitizenRecords } from "../../common/citizens-state";
import { isAdult, isPresent } from "../../common/citizens-state";
import { homeType } from "../../common/housing";
import { surnameOf } from "../../common/names";

const youngestMother = 16;

/** The citizen's family among those who live in the same building. */
export function familyOf(citizen: Citizen, housemates: readonly Citizen[]): Citizen[] {
  const others = housemates.filter((other) => other !== citizen);
  return homeType(citizen.homeId) === "apartment" ? others.filter((other) => isKin(citizen, other)) : others;
}

/**
 * Those who live in one building, by family. Whoever comes with a stepfather brings their own children too, and an orphan
 * belongs to the neighbour who took them in.
 */
export function familiesOf(residents: readonly Citizen[]): Citizen[][] {
  const families: Citizen[][] = [];
  const others = new Set(residents);
  for (const head of others) {
    const family = new Set([head]);
    for (const member of family) {
      others.delete(member);
      const rest = [...others];
      const wards = rest.filter((other) => isWardOf(other, member) || isWardOf(member, other));
      for (const relative of [...familyOf(member, rest), ...wards]) family.add(relative);
    }
    families.push([...family]);
  }
  return families;
}

function isWardOf(child: Citizen, adult: Citizen): boolean {
  return !isAdult(child) && child.guardian === adult.id;
}

export function isKin(a: Citizen, b: Citizen): boolean {
  return surnameOf(a) === surnameOf(b) || a.spouse === b.id || a.parentId === b.id || b.parentId === a.id;
}

/** Some woman of the family at home could be the child's mother. */
export function hasMother({ citizens }: CitizenRecords, child: Citizen): boolean {
  const isMother = (other: Citizen) =>
    other.homeId === child.homeId && other.age >= child.age + youngestMother && genderOfName(other.name) !== false;
  return citizens.some((other) => isPresent(other) && isMother(other) && isKin(child, other));
}
