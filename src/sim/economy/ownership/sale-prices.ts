// What a business, a building or a loan costs, and how much of it the bank lends. All in dollars.

import type { Firm } from "../../../api/firms";
import type { LotState } from "../../../api/growth";
import type { LoanOffer } from "../../../api/ownership";
import { ownValue } from "../../../core/json";
import { clamp01, positivePart, roundToStep } from "../../../core/math";
import { moneyText } from "../../../core/text";
import { isOpenFirm } from "../../common/accounts";
import type { SimContext } from "../../kernel/context";
import { changeMoney } from "../../kernel/player";
import type { SimState } from "../../kernel/state";
import { kindOfUse } from "../firms/kinds";
import { avgProfit, avgRevenue, findFirm, firmValue, isIndustryUse, ownerRegard, saleClass } from "./firm-traits";
import { bankFirmId, bigFirmIds } from "./ownership-tables";

export type AskingPrice =
  { no: "not" | "big" | "closed" | "great" } | { no?: undefined; price: number; counter: number };

/** The reputation from which the bank lends the player half of a price. */
export const creditworthyReputation = 40;
/** What is left of a failed firm's debt when it reopens. */
export const debtLeftShare = 0.3;

/** A price that is named holds for the rest of the day. */
export function askingPrice(ctx: SimContext, firm: Firm): AskingPrice {
  const saleable = saleClass(firm);
  if (saleable !== "ok") return { no: saleable === "no" ? "not" : "big" };
  if (firm.closed) return { no: "closed" };
  const { day } = ctx.time();
  if (firm.askDay === day && firm.askPrice) return { price: firm.askPrice, counter: firm.askCounter ?? firm.askPrice };
  if (isDoingGreat(firm)) return { no: "great" };

  const price = ownersPrice(firm);
  const counter = roundToStep(0.75 * price, 50);
  firm.askDay = day;
  firm.askPrice = price;
  firm.askCounter = counter;
  return { price, counter };
}

/** What its owner would take for it, from its books, its worth and their regard for the player. */
export function ownersPrice(firm: Firm): number {
  const struggling = firm.status === "struggling";
  const friendsDiscount = 0.15 * clamp01((ownerRegard(firm) - 0.35) / 0.45);
  const worth =
    (firm.cash - firm.debt + 56 * positivePart(avgProfit(firm))) * (struggling ? 0.7 : 1.25) * (1 - friendsDiscount);
  return roundToStep(Math.max(worth, (struggling ? 0.04 : 0.05) * firmValue(firm)), 50);
}

/** The bank lends only what the player's own money does not cover. */
export function officeLoan(ctx: SimContext, price: number): number {
  const { player } = ctx.S;
  const bank = findFirm(ctx.S, bankFirmId);
  if (player.reputation < creditworthyReputation || !isOpenFirm(bank) || bank.playerOwned) return 0;
  return positivePart(Math.min(price / 2, price - positivePart(player.money)));
}

/** Pays, or answers how much is lacking and changes nothing. */
export function payWithLoan(ctx: SimContext, price: number, loan = 0): { ok: false; msg: string } | null {
  const { player } = ctx.S;
  if (player.money + loan + 1e-6 < price)
    return { ok: false, msg: `You need ${moneyText(price - loan - player.money)} more.` };
  changeMoney(player, loan - price);
  changeBankCash(ctx.S, -loan);
  return null;
}

export function changeBankCash(state: SimState, dollars: number): void {
  const bank = findFirm(state, bankFirmId);
  if (bank) bank.cash += dollars;
}

/** The bank's price for a failed firm. */
export function closedFirmPrice(state: SimState, firm: Firm): number {
  const share = isIndustryUse(firm.use) || bigFirmIds.includes(firm.id) ? 0.12 : 0.1;
  return roundToStep(firmValue(firm) * share * creditorFactor(state, firm.id), 100);
}

/** What it costs the player to stock and open a business that the player closed. */
export function reopeningPrice(firm: Firm): number {
  return roundToStep(0.04 * firmValue(firm), 100);
}

/** The price of an empty building. */
export function lotPrice(state: SimState, lot: LotState): number {
  if (lot.playerHold) return 0;
  const capex = kindOfUse(lot.use)?.capex ?? 100000;
  return roundToStep(capex * (lot.status === "abandoned" ? 0.08 : 0.1) * creditorFactor(state, lot.id), 100);
}

/**
 * The bank sells a struggling firm's loan at 60 to 80 percent, by the cash that the firm has left, but never for less
 * than the firm could pay at once.
 */
export function loanSaleOffer(state: SimState, firm: Firm | undefined): LoanOffer | null {
  if (!isOpenFirm(firm) || firm.status !== "struggling" || firm.debt < 15000) return null;
  if (firm.playerOwned || saleClass(firm) === "no" || Object.hasOwn(state.own.debts, firm.id)) return null;
  const face = Math.round(firm.debt);
  const cover = clamp01(firm.cash / Math.max(1, 5 * (firm.expenses || 1)));
  const callable = Math.ceil(Math.min(firm.cash, face));
  const price = Math.max(roundToStep(face * (0.6 + 0.2 * cover), 100), callable);
  return { id: firm.id, name: firm.name, face, price };
}

export function isEmptyBuilding(lot: LotState | undefined): lot is LotState & { status: "closed" | "abandoned" } {
  return lot?.status === "closed" || lot?.status === "abandoned";
}

export function lotOfFirm(state: SimState, firm: Firm): LotState | undefined {
  return firm.lot ? ownValue(state.growth.lots, firm.lot) : undefined;
}

/** A closed firm can open again only while nothing else has taken its building. */
export function buildingStillStands(state: SimState, firm: Firm): boolean {
  const lot = lotOfFirm(state, firm);
  return !firm.lot || (isEmptyBuilding(lot) && lot.use === firm.use);
}

/** Closed, and of a kind that the bank sells. */
export function isBanksToSell(firm: Firm): boolean {
  return firm.closed && !firm.playerOwned && saleClass(firm) !== "no" && (firm.lot !== undefined || !firm.noReopen);
}

/** An owner who is doing this well sells only to a close friend. */
function isDoingGreat(firm: Firm): boolean {
  const profitable =
    firm.status === "ok" && firm.lossStreak === 0 && avgProfit(firm) > 0.07 * Math.max(1, avgRevenue(firm));
  return profitable && firm.cash > 4 * Math.max(1, firm.expenses) && ownerRegard(firm) < 0.75;
}

function creditorFactor(state: SimState, firmId: string): number {
  return Object.hasOwn(state.own.sales, firmId) ? 0.5 : 1;
}
