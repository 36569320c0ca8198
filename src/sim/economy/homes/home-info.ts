// A home and its family's money, for the building's card.

import type { HomeInfo } from "../../../api/growth";
import type { Citizen } from "../../../api/people";
import { ownValue } from "../../../core/json";
import { totalOf } from "../../../core/math";
import type { SimState } from "../../kernel/state";
import { adultsOf, homeResidents, savingsOf } from "./housing";

export function homeInfo(state: SimState, homeId: string): HomeInfo | null {
  const home = ownValue(state.homes, homeId);
  if (!home) return null;
  const { value, mortgage, loan, owner, forSale, apt, sold } = home;
  const residents = homeResidents(state, homeId);
  const adults = adultsOf(residents);
  // biome-ignore format: table
  return {
    value, mortgage, loan, owner, forSale, apt, members: residents.length, lastSale: sold.at(-1) ?? null,
    savings: Math.round(savingsOf(adults)), income: Math.round(totalOf(adults.map(dailyIncome))),
  };
}

function dailyIncome({ lastIncome, wage, age, workId, pensionToday }: Citizen): number {
  return lastIncome || wage || (age >= 67 && !workId ? (pensionToday ?? 58) : 0);
}
