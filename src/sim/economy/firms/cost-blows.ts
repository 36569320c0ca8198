// A firm remembers what it usually pays and its last outsize bill, so that its failure can be explained.

import type { Firm } from "../../../api/firms";
import { totalOf } from "../../../core/math";
import { counted, moneyText } from "../../../core/text";

/** Days for which a blow is still blamed. */
const blowMemory = 45;

/** Smooths each expense line, and notes those that stand far above both their own past and the firm's takings. */
export function noteCostBlow(firm: Firm, lines: Record<string, number>, typicalRevenue: number, day: number): void {
  firm.expAvg ??= {};
  const { expAvg: usual, blow } = firm;
  const blows: string[] = [];
  for (const label in lines) {
    const before = usual[label] ?? 0;
    if (lines[label] >= Math.max(15000, 2 * typicalRevenue, 3 * before)) blows.push(label);
    usual[label] = 0.9 * before + 0.1 * lines[label];
  }
  for (const label in usual) {
    if (label in lines) continue;
    usual[label] *= 0.9;
    if (usual[label] < 1) delete usual[label];
  }
  if (blows.length === 0) return;

  const total = totalOf(blows.map((label) => lines[label]));
  if (blow && day - blow.day <= blowMemory && total <= blow.amount) return;
  firm.blow = { what: blows.sort((a, b) => lines[b] - lines[a]).join(" and "), amount: Math.round(total), day };
}

export function closureReason({ blow, lossStreak, expAvg = {} }: Firm, day: number): { text: string; day: number } {
  if (blow && day - blow.day <= blowMemory) {
    return { text: `after a ${moneyText(blow.amount)} bill for the ${blow.what}`, day };
  }
  const weeks = counted(Math.max(1, Math.round(lossStreak / 7)), "week");
  const [biggest] = Object.keys(expAvg)
    .filter((label) => label !== "interest")
    .sort((a, b) => expAvg[b] - expAvg[a]);
  return { text: `after ${weeks} of losses${biggest ? ` (its biggest cost: ${biggest})` : ""}`, day };
}
