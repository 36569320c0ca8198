// The town's wedding calendar, and the rules of birthdays and social standing that others ask for.

import type { Citizen } from "../../../api/people";
import { livesWithPlayer } from "../../../core/people/at-home";
import { daysPerYear } from "../../../core/time";
import type { CitizenRecords } from "../../common/citizens-state";
import { citizensById, isResident } from "../../common/citizens-state";

export interface SocialRecords {
  town: TownWeddings;
}

export interface TownWeddings {
  /** From yesterday on. */
  weds: TownWedding[];
  /** No wedding is set before this day. */
  nextWedDay: number;
}

/** Two citizens' ids, and a Saturday. */
export interface TownWedding {
  a: number;
  b: number;
  day: number;
}

/** The hour of day at which a town wedding begins. */
export const weddingHour = 15;
/** In hours. */
export const partyLength = 1.8;

export function newTownWeddings(): TownWeddings {
  return { weds: [], nextWedDay: 0 };
}

export function weddingOn(state: SocialRecords, day: number): TownWedding | undefined {
  return state.town.weds.find((wedding) => wedding.day === day);
}

/** Takes part in the town's own social life. The regulars and the farm's people have theirs with the player. */
export function isTownsperson(citizen: Citizen): boolean {
  return isResident(citizen) && !citizen.farmKid && !citizen.regular && !livesWithPlayer(citizen);
}

export function townspeopleById({ citizens }: CitizenRecords): Map<number, Citizen> {
  return citizensById({ citizens: citizens.filter(isTownsperson) });
}

/** On a birthday the age is already the new one. */
export function isBirthday(citizen: Citizen, day: number): boolean {
  return (citizen.id + day) % daysPerYear === 0;
}

export function isPartyAge(age: number): boolean {
  if (age < 30) return (age >= 6 && age <= 13) || age === 16 || age === 18 || age === 21;
  return age % (age >= 75 ? 5 : 10) === 0;
}

/** `age` is the one on that day. */
export function givesParty(citizen: Citizen, day: number, age = citizen.age): boolean {
  return isTownsperson(citizen) && isBirthday(citizen, day) && isPartyAge(age);
}

export function partyHour(age: number): number {
  return age < 14 ? 15.6 : 19.5;
}

export function weddingDateWords(daysAway: number): string {
  return daysAway < 7 ? "this Saturday" : "Saturday week";
}
