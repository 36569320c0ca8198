// What a manager has to say of the day: the first thing worth a remark, and how the money stands.

import type { Firm } from "../../../api/firms";
import type { PriceLevel } from "../../../api/ownership";
import { capitalize, counted, formatMoney } from "../../../core/text";
import { priceDial, wageDial } from "../../common/dial-readers";
import type { SimState } from "../../kernel/state";
import { dailyInterest } from "../firms/business-climate";
import { avgProfit, rivalStores } from "./firm-traits";

/** Dollars a day, up to which interest goes without mention. */
const triflingInterest = 20;

/** It also counts the quits as told, even when another remark comes first. */
export function managerNote(state: SimState, firm: Firm): string {
  const matching = rivalStores(state, firm).find((rival) => rival.aiPrice === "low");
  const quits = wageDial(firm) === "low" ? (firm.quits ?? 0) : 0;
  if (quits > 0) firm.quits = 0;
  const lacking = firm.targetStaff - firm.employees;
  const remark = [
    priceRemark(priceDial(firm), firm.shareDelta ?? 0),
    matching && `${matching.name} has matched our prices`,
    quits > 0 && `${counted(quits, "person has", "people have")} quit for better pay`,
    lacking > 1 && `We're ${lacking} short on staff`,
  ].find(Boolean);
  return `${remark ? `${capitalize(remark)}. ` : ""}${moneySentence(firm)}.`;
}

function priceRemark(level: PriceLevel, change: number): string | null {
  switch (level) {
    case "war":
      return change > 0.05
        ? "We're packed since we went rock-bottom"
        : "Rock-bottom prices, and the customers are only starting to come";
    case "low":
      return change > 0.04
        ? "Tables are full since we dropped prices"
        : "Low prices bring people in, but the margins are thin";
    case "high":
      return change < -0.06 ? "We're losing customers at these prices" : "The high prices are holding up so far";
    case "fair":
      return null;
  }
}

function moneySentence(firm: Firm): string {
  const profit = Math.round(avgProfit(firm, 7));
  const interest = Math.round(dailyInterest * firm.debt);
  const burdened = interest > triflingInterest;
  if (profit < 0) {
    const burden = burdened ? `, and ${formatMoney(interest)} of our costs is interest on the debt` : "";
    return `We're losing about ${formatMoney(-profit)} a day${burden}`;
  }
  if (burdened && interest > 0.5 * profit)
    return `We're barely covering the loan: ${formatMoney(interest)} a day in interest`;
  return `We clear about ${formatMoney(profit)} a day`;
}
