// A firm's books of the running day. Anybody may write a line into them; the settlement at midnight sums them up.

import type { Firm, FirmAccounts } from "../../api/firms";
import { totalOf } from "../../core/math";

export function newFirmAccounts(): FirmAccounts {
  return { rev: {}, exp: {}, out: 0, co2: 0, pm: 0, chem: 0, ch4: 0, water: 0, mwh: 0 };
}

/** For a firm that is known to be open. */
export function bookRevenue(firm: Firm, label: string, dollars: number): void {
  addTo(firm.acc.rev, label, dollars);
}

/** For a firm that is known to be open. */
export function bookExpense(firm: Firm, label: string, dollars: number): void {
  addTo(firm.acc.exp, label, dollars);
}

/** Books nothing on a firm that is missing or closed, and no empty line. */
export function bookFirm(firm: Firm | null | undefined, label: string, dollars: number, isExpense = false): void {
  if (isOpenFirm(firm) && dollars) addTo(isExpense ? firm.acc.exp : firm.acc.rev, label, dollars);
}

export function isOpenFirm(firm: Firm | null | undefined): firm is Firm & { closed: false } {
  return firm?.closed === false;
}

/** Adds to one line of a tally, which starts at 0. The key must be the town's own, never outside text. */
export function addTo<Key extends string>(lines: Partial<Record<Key, number>>, key: Key, amount: number): void {
  lines[key] = (lines[key] ?? 0) + amount;
}

export function sumValues(lines: Readonly<Record<string, number>>): number {
  return totalOf(Object.values(lines));
}

/** A copy in whole dollars. */
export function roundValues(lines: Readonly<Record<string, number>>): Record<string, number> {
  const rounded: Record<string, number> = {};
  for (const label in lines) rounded[label] = Math.round(lines[label]);
  return rounded;
}
