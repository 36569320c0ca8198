// The list of citizens, and the questions that everybody asks of it. Whoever an id names may have died or left by the
// next tick: keep ids, and look them up anew.

import type { Citizen, DailyTally } from "../../api/people";
import { clamp01 } from "../../core/math";

export interface CitizenRecords {
  /** In the order of their ids. Those who are gone stay in it until the list grows too long. */
  citizens: Citizen[];
  nextCitizenId: number;
  /** Set once the life clock runs; from then on a new citizen gets a life record at once. */
  citizenLife?: { version: number };
  /** `tally` is that of the last midnight. */
  cit: { tally: DailyTally | null };
}

type Town = Pick<CitizenRecords, "citizens">;

export const adultAge = 18;
export const retirementAge = 67;

export function citizenById({ citizens }: Town, id: number | null | undefined): Citizen | undefined {
  for (const citizen of citizens) if (citizen.id === id) return citizen;
  return undefined;
}

export function citizensById({ citizens }: Town): Map<number, Citizen> {
  return new Map(citizens.map((citizen) => [citizen.id, citizen]));
}

/** The residents of each home, in the order of the list. */
export function householdsByHome({ citizens }: Town): Map<string, Citizen[]> {
  const households = new Map<string, Citizen[]>();
  for (const citizen of citizens) {
    if (!isResident(citizen)) continue;
    const household = households.get(citizen.homeId);
    if (household) household.push(citizen);
    else households.set(citizen.homeId, [citizen]);
  }
  return households;
}

/** Neither dead nor gone. */
export function isPresent(citizen: Citizen | null | undefined): boolean {
  return !!citizen && !citizen.deceased && citizen.state !== "moved_away";
}

/** The citizen of an id, unless they are dead or gone. */
export function presentCitizen(town: Town, id: number | null | undefined): Citizen | undefined {
  const citizen = citizenById(town, id);
  return isPresent(citizen) ? citizen : undefined;
}

export function isResident(citizen: Citizen): boolean {
  return !citizen.commuter && isPresent(citizen);
}

/** Too small to talk. */
export function isBaby({ age }: Citizen): boolean {
  return age < 2;
}

export function isAdult(citizen: Citizen): boolean {
  return citizen.age >= adultAge;
}

export function isWorkingAge(citizen: Citizen): boolean {
  return isAdult(citizen) && citizen.age < retirementAge && !citizen.homemaker;
}

export function isAtHome(citizen: Citizen): boolean {
  return citizen.state === "home" && citizen.locationId === citizen.homeId && !citizen.route;
}

export function changeMood(citizen: Citizen, change: number): void {
  citizen.mood = clamp01(citizen.mood + change);
}

/** Takes somebody out of the valley for good. Their job, home and children are the caller's to settle. */
export function markGone(citizen: Citizen, day: number): void {
  citizen.state = "moved_away";
  citizen.movedDay = day;
  citizen.route = null;
  citizen.offmap = true;
  citizen.agenda = [];
}

export function newTally(): DailyTally {
  // biome-ignore format: table
  return {
    wages: 0, tax: 0, food: 0, diner: 0, rent: 0, rentApt: 0, power: 0, health: 0, goods: 0, benefits: 0,
    computers: 0, patients: 0, commuterLunch: 0, leisure: 0, pharmacy: 0, cars: 0,
  };
}
