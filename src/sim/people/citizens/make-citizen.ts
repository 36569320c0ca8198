// The one constructor of a citizen. The order of its draws decides which town a seed gives.

import type { Citizen } from "../../../api/people";
import { clamp, roundTo } from "../../../core/math";
import type { Rng } from "../../../core/rng";
import { adultAge, retirementAge } from "../../common/citizens-state";
import type { SimState } from "../../kernel/state";
import { initCitizenLife } from "./life-record";
import { placeDoor } from "./places";

export interface CitizenOptions extends Pick<Citizen, "name" | "age" | "homeId"> {
  savings?: number;
  commuter?: boolean;
  leaning?: number;
}

/** The caller adds the record to `citizens`, after setting whatever else it needs. */
export function makeCitizen(state: SimState, rng: Rng, options: CitizenOptions): Citizen {
  const citizen = plainCitizen(state, state.nextCitizenId++, options);
  citizen.health = clamp(citizen.health + 0.04 * rng.gauss(), 0.5, 1);
  citizen.mood = clamp(citizen.mood + 0.08 * rng.gauss(), 0.3, 0.9);
  citizen.shiftStart = rng.range(6.8, 9.2);
  citizen.leaning = options.leaning ?? clamp(citizen.leaning + 0.35 * rng.gauss(), -1, 1);
  citizen.asthma = rng.chance(0.1);
  citizen.wageMul = rng.range(0.85, 1.25);
  citizen.skill = roundTo(rng() ** 0.85, 3);
  initCitizenLife(state, citizen);
  return citizen;
}

/**
 * Somebody average in every way, at home and without a job. Every field is here from the start, also those that stay
 * unset: the tick's walks over the town are several times faster when all records have one layout.
 */
export function plainCitizen(state: SimState, id: number, options: CitizenOptions): Citizen {
  const { name, age, homeId, savings = 400, commuter = false } = options;
  const [x, z] = placeDoor(homeId, state);
  const unset = undefined;
  // biome-ignore format: table
  return {
    id, name, age, health: age > 65 ? 0.8 : 0.92, mood: 0.62, leaning: 0.08, asthma: false,
    commuter, deceased: false, movedDay: 0, log: [], exp: { aqi: 0, n: 0, tmax: -99, o2min: 21 },
    homeId, savings, dependents: 0, guardian: null, foodInsecure: 0,
    workId: null, role: age < adultAge ? "student" : joblessRole(age), wage: 0, wageMul: 1, skill: 0.5,
    shift: "day", shiftStart: 8, hiredDay: 0, unemployedDays: 0,
    state: "home", locationId: homeId, at: [x, z], activity: null, with: null, offmap: commuter,
    route: null, routeStart: 0, routeEnd: 0, vehicle: "walk", dest: null, agenda: [],
    leftBecause: unset, causeOfDeath: unset, arrivedDay: unset, born: unset, lastAqi: unset, lastTmax: unset,
    miseryDays: unset, life: unset, temp: unset, homemaker: unset, moodAdj: unset, lastFarmPay: unset,
    pensionFrom: unset, pensionAmt: unset, pensionToday: unset, parentId: unset, stapleMiss: unset, lastIncome: unset,
    lastSpend: unset, staplePennies: unset, friends: unset, beau: unset, beauStage: unset, beauSince: unset,
    wedDay: unset, splitDay: unset, spouse: unset, marriedDay: unset, gamer: unset, aiFan: unset, owns: unset,
    needs: unset, hunter: unset, regular: unset, look: unset, employer: unset, rom: unset, farmKid: unset,
    relation: unset, talked: unset, lastTalkDay: unset, wants: unset, giftsLog: unset, bdayGift: unset, care: unset,
  } satisfies Citizen & Record<keyof Citizen, unknown>;
}

export function joblessRole(age: number): string {
  return age >= retirementAge ? "retired" : "unemployed";
}
