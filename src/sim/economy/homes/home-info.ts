// A home and its family's money, for the building's card.

import type { HomeInfo } from "../../../api/growth";
import type { Citizen } from "../../../api/people";
import { ownValue } from "../../../core/json";
import { totalOf } from "../../../core/math";
import { adultsOf, homeResidents, savingsOf } from "../../common/housing";
import type { SimState } from "../../kernel/state";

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

/** What a citizen lives on: a house has one purse, but everybody in a block of flats has their own. */
export function purseOf(state: SimState, citizen: Citizen): Pick<HomeInfo, "income" | "savings"> {
  const home = homeInfo(state, citizen.homeId);
  if (home && !home.apt) return home;
  return { income: Math.round(dailyIncome(citizen)), savings: Math.round(citizen.savings) };
}

function dailyIncome({ lastIncome, wage, age, workId, pensionToday }: Citizen): number {
  return lastIncome || wage || (age >= 67 && !workId ? (pensionToday ?? 58) : 0);
}
