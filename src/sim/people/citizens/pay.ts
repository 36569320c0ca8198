// From time sheets to pay. An employer's entries are settled at midnight, in whole pennies; the farm has its own payroll.

import type { Attendance, Citizen, PayReceipt } from "../../../api/people";
import { clamp01 } from "../../../core/math";
import type { SimState } from "../../kernel/state";
import { hasValidLife } from "./life-record";

/** Pays what is open up to a day, in dollars. The caller adds it to the savings. */
export function settlePay(citizen: Citizen, day: number): SettledPay {
  const receipts: PayReceipt[] = [];
  for (const entry of attendanceOf(citizen)) {
    if (entry.settled || entry.payer !== "employer" || entry.day > day) continue;
    const receipt = payReceipt(entry);
    entry.settled = true;
    entry.settledDay = day;
    entry.grossPennies = receipt.grossPennies;
    entry.taxPennies = receipt.taxPennies;
    entry.netPennies = receipt.netPennies;
    receipts.push(receipt);
  }
  const { grossPennies, taxPennies, netPennies } = totalOf(receipts);
  return { gross: grossPennies / 100, tax: taxPennies / 100, net: netPennies / 100, receipts };
}

export interface SettledPay {
  gross: number;
  tax: number;
  net: number;
  receipts: PayReceipt[];
}

/** Every employer's wage bill of a day, in one walk over the citizens. */
export function settledWagesByEmployer(state: SimState, day: number): Map<string, number> {
  const bills = new Map<string, number>();
  for (const citizen of state.citizens) {
    for (const entry of attendanceOf(citizen)) {
      if (!entry.settled || (entry.settledDay ?? entry.day) !== day) continue;
      bills.set(entry.employerId, (bills.get(entry.employerId) ?? 0) + entry.grossPennies);
    }
  }
  for (const [employerId, pennies] of bills) bills.set(employerId, pennies / 100);
  return bills;
}

export function payReceipt(entry: Attendance): PayReceipt {
  const { day, employerId, hours: workedHours, sickHours } = entry;
  let { grossPennies, taxPennies, netPennies } = entry;
  if (!entry.settled) {
    grossPennies = Math.max(0, Math.round(entry.grossExactPennies));
    taxPennies = Math.min(grossPennies, Math.round(grossPennies * clamp01(entry.taxRate) * entry.taxMultiplier));
    netPennies = grossPennies - taxPennies;
  }
  return { day, employerId, workedHours, sickHours, grossPennies, taxPennies, netPennies };
}

/** Commuters pay half the town's income tax. */
export function taxMultiplierOf(citizen: Citizen): number {
  return citizen.commuter ? 0.5 : 1;
}

type PayTotal = Pick<PayReceipt, "grossPennies" | "taxPennies" | "netPennies" | "workedHours">;

function totalOf(receipts: readonly PayReceipt[]): PayTotal {
  const total = { grossPennies: 0, taxPennies: 0, netPennies: 0, workedHours: 0 };
  for (const receipt of receipts) {
    total.grossPennies += receipt.grossPennies;
    total.taxPennies += receipt.taxPennies;
    total.netPennies += receipt.netPennies;
    total.workedHours += receipt.workedHours;
  }
  return total;
}

function attendanceOf(citizen: Citizen): readonly Attendance[] {
  return hasValidLife(citizen) ? citizen.life.attendance : [];
}
