// Dog walks and jogs. They lie outside the day's plan and follow from the citizen's id, the day and the weather alone,
// so nothing of them is saved: to the town, the citizen is at home.

import type { Citizen, Dog, Outing } from "../../../api/people";
import type { WeatherCondition } from "../../../api/weather";
import { pairHash, pairHashU32 } from "../../../core/hash";
import { pickWrapped } from "../../../core/math";
import { livesWithPlayer } from "../../../core/people/at-home";
import { dayOfHour, midnightOf } from "../../../core/time";
import { wakeHour, worksNights } from "../citizens/hours";

export interface OutingWeather {
  condition: WeatherCondition;
  temp?: number;
}

/** The outing that a citizen is on at a game hour. */
export function walkOrJog(citizen: Citizen, totalHours: number, weather: OutingWeather): Outing | null {
  if (citizen.state !== "home" || citizen.locationId !== citizen.homeId) return null;
  if (hasDog(citizen)) return dogWalk(citizen, totalHours, weather);
  return isJogger(citizen) ? jog(citizen, totalHours, weather) : null;
}

export function dogOf(citizen: Citizen): Dog | null {
  if (!hasDog(citizen)) return null;
  const hash = pairHashU32(citizen.id, 52);
  return {
    name: pickWrapped(dogNames, hash),
    breed: pickWrapped(dogBreeds, hash >>> 8),
    coat: (hash >>> 16) % 4,
    he: (hash >>> 20) & 1,
  };
}

function isJogger(citizen: Citizen): boolean {
  const { id, age } = citizen;
  return isOutingEligible(citizen) && age >= 16 && age <= 58 && !hasDog(citizen) && pairHash(id, 53) < 0.1;
}

function isOutingEligible(citizen: Citizen): boolean {
  return !citizen.commuter && !citizen.farmKid && !livesWithPlayer(citizen) && citizen.regular !== "wren";
}

function hasDog(citizen: Citizen): boolean {
  return isOutingEligible(citizen) && citizen.age >= 14 && pairHash(citizen.id, 51) < 0.15;
}

const assumedTemp = 12;

function dogWalk(citizen: Citizen, now: number, { condition, temp = assumedTemp }: OutingWeather): Outing | null {
  if (condition === "storm") return null;
  const length = condition === "rain" || condition === "snow" || temp < -12 ? 0.7 : 1.15;
  const evening = underWay("dog", now, 19.4 + 0.45 * habitOf(citizen), length);
  if (evening || worksNights(citizen)) return evening;
  const dawdling = 0.9 * pairHash(citizen.id, dayOfHour(now) - 1);
  return underWay("dog", now, Math.max(8.7, wakeHour(citizen) + 0.7) + dawdling, length);
}

const unfitForJogging: ReadonlySet<WeatherCondition> = new Set(["rain", "storm", "snow", "smog"]);

function jog(citizen: Citizen, now: number, { condition, temp = assumedTemp }: OutingWeather): Outing | null {
  if (unfitForJogging.has(condition) || temp < -8 || temp > 31) return null;
  const whim = pairHash(citizen.id, 3 * (dayOfHour(now) - 1) + 1);
  if (whim >= 0.62) return whim < 0.86 ? underWay("jog", now, 17.2 + 0.4 * habitOf(citizen), 0.75) : null;
  const wake = wakeHour(citizen);
  let start = Math.max(wake + 0.05, 6.1 + 0.5 * habitOf(citizen));
  if (citizen.workId && citizen.shift !== "night") start = Math.min(start, citizen.shiftStart - 1.75);
  return start >= wake && start >= 5.4 ? underWay("jog", now, start, 0.8) : null;
}

/** How late a citizen likes to set out, 0 to 1. */
function habitOf(citizen: Citizen): number {
  return pairHash(citizen.id, 60);
}

/** Today's outing from an hour of the day, if it covers the game hour `now`. */
function underWay(kind: Outing["kind"], now: number, hour: number, length: number): Outing | null {
  const t0 = midnightOf(dayOfHour(now)) + hour;
  return now >= t0 && now < t0 + length ? { kind, t0, t1: t0 + length } : null;
}

// biome-ignore format: list
const dogNames: readonly string[] = [
  "Biscuit", "Daisy", "Max", "Bear", "Rosie", "Scout", "Rufus", "Molly", "Pepper", "Duke", "Maple", "Buster", "Lucy",
  "Ziggy", "Hazel", "Murphy", "Sadie", "Otis", "Juniper", "Tucker", "Penny", "Gus", "Clover", "Moose",
];

// biome-ignore format: list
const dogBreeds: readonly Dog["breed"][] = [
  "retriever", "retriever", "collie", "terrier", "retriever", "collie", "terrier",
];
