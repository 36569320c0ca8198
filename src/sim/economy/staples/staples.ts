// The three foods that are counted in real units from the supermarket's shelf to the supper table. All other
// groceries are dollars in a budget.

import type { Staple, StapleAmounts } from "../../../api/trade";
import { fieldsOf, isOneOf } from "../../../core/json";
import { finiteOr, positivePart, roundTo } from "../../../core/math";

export const larderStaples: readonly Staple[] = ["milk", "carrot", "potato"];

export const stapleSupplier = { id: "northline", name: "Northline Foods" } as const;

/** Units that one resident eats in a day. */
export const staplesNeedPerPerson: Readonly<StapleAmounts> = { milk: 0.08, carrot: 0.07, potato: 0.09 };
/** The days of food that a home buys up to, and below which it counts as short. */
const larderDays = 2;
/** The share of the shelf that is lost each night. */
export const staplesSpoilage: Readonly<StapleAmounts> = { milk: 0.2, carrot: 0.05, potato: 0.05 };
/** A lack of fewer units than this is none. */
export const stapleEpsilon = 1e-8;
/** Whoever lacks this share of a meal goes hungry. */
const hungryFrom = 0.1;

export function leavesHungry(lackingShare: number): boolean {
  return lackingShare > hungryFrom - stapleEpsilon;
}

export function isStaple(item: unknown): item is Staple {
  return isOneOf(larderStaples, item);
}

export function perStaple(amountOf: (staple: Staple) => number): StapleAmounts {
  return { milk: amountOf("milk"), carrot: amountOf("carrot"), potato: amountOf("potato") };
}

export function zeroStaples(): StapleAmounts {
  return { milk: 0, carrot: 0, potato: 0 };
}

/** The three amounts of any record; whatever is no positive number reads 0. */
export function positiveStaples(record: unknown): StapleAmounts {
  const fields = fieldsOf(record);
  return perStaple((staple) => positivePart(finiteOr(fields[staple])));
}

export function roundStaples(amounts: Readonly<StapleAmounts>, places: number): StapleAmounts {
  return perStaple((staple) => roundTo(finiteOr(amounts[staple]), places));
}

/** A number from 0 up to where whole numbers stop being exact. */
export function isSafeUnits(value: unknown): value is number {
  return typeof value === "number" && value >= 0 && value <= Number.MAX_SAFE_INTEGER;
}

/** What a home of so many residents wants in its larder. */
export function larderTarget(staple: Staple, residents: number): number {
  return staplesNeedPerPerson[staple] * residents * larderDays;
}
