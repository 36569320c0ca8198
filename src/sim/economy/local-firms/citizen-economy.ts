// What kind of customer a citizen is. It is drawn once, and a draw is skipped where the age has already decided.

import type { Citizen } from "../../../api/people";
import { clamp01 } from "../../../core/math";
import type { Rng } from "../../../core/rng";

export function initCitizenEconomy(citizen: Citizen, rng: Rng): void {
  if (citizen.owns) return;
  const { age, health } = citizen;
  citizen.gamer = rng.chance(age >= 8 && age <= 44 ? 0.72 : 0.25);
  citizen.aiFan = age >= 13 && rng.chance(age < 40 ? 0.7 : 0.45);
  citizen.owns = {
    computer: citizen.gamer && rng.chance(0.65) ? rng.int(0, 59) : null,
    aiSub: citizen.aiFan && age >= 16 && rng.chance(0.35),
  };
  citizen.relation = clamp01(0.3 + (rng() - 0.5) * 0.2);
  citizen.needs = { food: 1, fun: 0.7, ai: 0.7, health, air: 0.9 };
  citizen.talked = 0;
}
