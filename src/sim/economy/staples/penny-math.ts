// Whole pennies against fractional units. Money is never made or lost by a rounding: what is left over stays where
// it was.

import type { StapleAmounts } from "../../../api/trade";
import { positivePart, roundTo } from "../../../core/math";
import { isSafeUnits, larderStaples, perStaple, zeroStaples } from "./staples";

/** The most that the supermarket spends on a day's import: of its cash, and in pennies. */
const importShareOfCash = 0.04;
const importBudgetCap = 250000;

/** Splits a whole number by weights. What the floors leave goes to the largest fractions, on a tie by name. */
export function apportion(total: number, weights: Readonly<StapleAmounts>): StapleAmounts {
  const { milk, carrot, potato } = weights;
  const sum = milk + carrot + potato;
  if (![total, milk, carrot, potato].every(isSafeUnits) || sum <= 0) return zeroStaples();
  const whole = Math.trunc(total);
  const exact = perStaple((staple) => (whole * weights[staple]) / sum);
  const shares = perStaple((staple) => Math.floor(exact[staple]));
  const left = whole - shares.milk - shares.carrot - shares.potato;
  if (left <= 0) return shares;
  const order = larderStaples.toSorted((a, b) => exact[b] - shares[b] - (exact[a] - shares[a]) || (a < b ? -1 : 1));
  for (let index = 0; index < left; index++) shares[order[index % order.length]]++;
  return shares;
}

/** The most that a budget buys of a stock, in whole pennies' worth. */
export function affordableUnits(
  stock: number,
  budget: number,
  unitPennies: number,
): { units: number; pennies: number } {
  const price = Math.trunc(unitPennies);
  if (!isSafeUnits(stock) || !isSafeUnits(budget) || !isSafeUnits(unitPennies) || price < 1)
    return { units: 0, pennies: 0 };
  const spendable = Math.trunc(budget);
  let pennies = Math.min(spendable, costInPennies(Math.min(stock, spendable / price), price));
  while (pennies > 0 && pennies / price > stock + 1e-12) pennies--;
  return { units: pennies / price, pennies };
}

/** Rounded down, but not for a product that falls a hair short of a whole penny. */
export function costInPennies(units: number, unitPennies: number): number {
  return Math.floor(units * unitPennies + 1e-6);
}

/** A night's loss, in millionths of a unit. */
export function spoil(amount: number, rate: number): { spoiled: number; left: number } {
  if (!isSafeUnits(amount)) return { spoiled: 0, left: 0 };
  if (!(rate > 0 && rate <= 1)) return { spoiled: 0, left: amount };
  const left = positivePart(roundTo(amount - Math.floor(amount * rate * 1e6) / 1e6, 6));
  return { spoiled: positivePart(roundTo(amount - left, 6)), left };
}

/** The pennies in a sum of dollars; 0 for a debt, and for a sum too large to count exactly. */
export function wholePennies(dollars: number): number {
  return isSafeUnits(dollars * 100) ? costInPennies(dollars, 100) : 0;
}

export function shopImportBudget(cashDollars: number): number {
  return Math.min(Math.floor(wholePennies(cashDollars) * importShareOfCash), importBudgetCap);
}
