// A new town's first residents, home by home. The order of the draws decides which town a seed gives.

import type { Citizen } from "../../../api/people";
import { clamp } from "../../../core/math";
import type { Rng } from "../../../core/rng";
import type { FixedBuilding } from "../../../core/valley/buildings";
import { fixedBuildings } from "../../../core/valley/buildings";
import { adultAge } from "../../common/citizens-state";
import { lastNames, randomName } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { freeName } from "./free-name";
import type { CitizenOptions } from "./make-citizen";
import { makeCitizen } from "./make-citizen";

export function populateTown({ S: state, rngE: rng }: SimContext): void {
  state.citizens = [];
  state.nextCitizenId = 1;
  state.cit = { tally: null };
  for (const building of fixedBuildings) {
    if (building.type !== "home" && building.type !== "apartment") continue;
    // An apartment building takes this draw too, though its households pick their own names.
    const surname = rng.pick(lastNames);
    if (building.type === "home") fillHouse(state, rng, building, surname);
    else fillApartments(state, rng, building.id);
  }
}

function fillHouse(state: SimState, rng: Rng, { id: homeId, capacity = 1 }: FixedBuilding, surname: string): void {
  const single = capacity === 1;
  const retirees = !single && rng.chance(0.18);
  const adults = !single && rng.chance(0.75) ? 2 : 1;
  const children = retirees ? 0 : Math.min(capacity - adults, rng.int(0, 2));
  const [guardian] = Array.from({ length: adults }, () => {
    const age = retirees ? rng.int(67, 84) : rng.int(24, single ? 32 : 62);
    return settle(state, rng, { age, name: randomName(rng, surname), homeId, savings: rng.range(250, 2600) });
  });
  for (let child = 0; child < children; child++) {
    const name = randomName(rng, surname);
    const age = Math.min(rng.int(3, 17), guardian.age - adultAge);
    settle(state, rng, { name, age, homeId, savings: 0 }).guardian = guardian.id;
    guardian.dependents++;
  }
}

function fillApartments(state: SimState, rng: Rng, homeId: string): void {
  let room = rng.int(11, 14);
  while (room > 0) {
    const members = rng.chance(0.3) && room >= 2 ? 2 : 1;
    const surname = rng.pick(lastNames);
    const baseAge = rng.chance(0.2) ? rng.int(67, 88) : rng.int(19, 60);
    for (let member = 0; member < members; member++) {
      const name = randomName(rng, surname);
      const age = clamp(baseAge + rng.int(-3, 3), adultAge, 95);
      settle(state, rng, { name, age, homeId, savings: rng.range(80, 1400) });
    }
    room -= members;
  }
}

function settle(state: SimState, rng: Rng, options: CitizenOptions): Citizen {
  const citizen = makeCitizen(state, rng, { ...options, name: freeName(state, options.name) });
  state.citizens.push(citizen);
  return citizen;
}
