// The dials in the firms' nightly settlement: before the books are summed, and once a profit is known.

import type { Firm } from "../../../api/firms";
import type { OwnerDials } from "../../../api/ownership";
import type { Citizen } from "../../../api/people";
import { clamp, positivePart, roundTo } from "../../../core/math";
import { bookFirm } from "../../common/accounts";
import { ownerDials } from "../../common/dial-readers";
import type { SimContext } from "../../kernel/context";
import { changeMoney } from "../../kernel/player";
import type { SimState } from "../../kernel/state";
import { businessKinds } from "../firms/kinds";
import { mainRevenue, ownershipActive, scaleMainRevenue, scaleMainStock, shareCustomers } from "./competition";
import { findFirm, isRunByPlayer, openOwnedFirms } from "./firm-traits";
import { bankFirmId, payoutDials, storeForItem, wageDials } from "./ownership-tables";
import { changeBankCash } from "./sale-prices";

/** What an investor who bought from the player pays, as a share of the usual wage. */
const investorsPay = 0.88;
/** The bank's daily interest on the player's loan, and the share of each day's profit that repays it. */
const loanInterestRate = 0.004;
const loanRepaymentShare = 0.6;
const upkeepLabels = ["rent & upkeep", "operations", "upkeep"];

export function beforeSettle(ctx: SimContext): void {
  const { S: state } = ctx;
  if (!ownershipActive(state)) return;
  setWages(state);
  shareCustomers(ctx);
  for (const firm of openOwnedFirms(state)) bookDialCosts(firm, firm.dials);
}

/** A day's profit goes to the bank first, then to the player; what is left stays in the till. */
export function ownerSettle(ctx: SimContext, firm: Firm): void {
  const { S: state } = ctx;
  const dials = ownerDials(firm);
  if (!dials) return;
  const profit = positivePart(firm.profit);
  const payout = roundTo((profit - repayBank(state, firm, profit)) * payoutDials[dials.cut], 2);
  firm.cash -= payout;
  firm.paidOut = (firm.paidOut ?? 0) + payout;
  changeMoney(state.player, payout);
  state.own.earnedToday += payout;
  state.own.earned += payout;

  if (dials.strategy === "cut" && firm.debt > 0 && firm.cash > 5 * Math.max(1, firm.expenses)) {
    const repaid = Math.min(firm.debt, firm.cash - 4 * firm.expenses);
    firm.cash -= repaid;
    firm.debt -= repaid;
  }
}

/** The factor on the price of a supply: in a store of the player's own it costs little more than it cost the store. */
export function ownerDiscount(ctx: SimContext, item: string): number {
  const store = storeForItem.get(item);
  // The market sets its first prices before anybody can own anything.
  if (store === undefined || !ctx.S.own?.owned.length) return 1;
  const ownsOne = openOwnedFirms(ctx.S).some((firm) => firm.lot !== undefined && firm.use === store);
  return ownsOne ? clamp(businessKinds[store].cogs + 0.05, 0.4, 0.95) : 1;
}

/** A citizen's daily wage at a firm that pays so much of the usual. */
export function wageAt(firm: Firm, citizen: Citizen, factor: number): number {
  return Math.round(firm.wage * citizen.wageMul * factor);
}

function setWages(state: SimState): void {
  const terms = new Map<string | null, { firm: Firm; factor: number }>();
  for (const firm of Object.values(state.firms)) {
    if (isRunByPlayer(firm)) terms.set(firm.id, { firm, factor: wageDials[firm.dials.wage].pay });
    else if (!firm.closed && firm.aiDials?.wage === "low") terms.set(firm.id, { firm, factor: investorsPay });
  }
  for (const citizen of state.citizens) {
    const job = terms.get(citizen.workId);
    if (job && citizen.state !== "moved_away") citizen.wage = wageAt(job.firm, citizen, job.factor);
  }
}

function bookDialCosts(firm: Firm, { strategy, special }: OwnerDials): void {
  const sales = mainRevenue(firm);
  if (strategy === "grow") bookFirm(firm, "advertising", 0.04 * sales, true);
  if (strategy === "cut") {
    for (const label of upkeepLabels) if (firm.acc.exp[label]) firm.acc.exp[label] *= 0.9;
    scaleMainStock(firm, 0.96);
  }
  if (special === "on") scaleMainStock(firm, 1.04);
  if (special === "filters") bookFirm(firm, "filters & scrubbers", 0.03 * sales, true);
  if (special === "full") {
    bookFirm(firm, "filters & scrubbers", 0.08 * sales, true);
    // An industry on a lot has lost its tenth already, as output.
    if (!firm.lot) scaleMainRevenue(firm, 0.9);
  }
}

/** Returns the part of the profit that the bank took. */
function repayBank(state: SimState, firm: Firm, profit: number): number {
  if (!firm.playerLoan) return 0;
  const interest = firm.playerLoan * loanInterestRate;
  bookFirm(findFirm(state, bankFirmId), "business loan interest", interest);
  const owed = firm.playerLoan + interest;
  const repaid = Math.min(owed, loanRepaymentShare * profit);
  firm.cash -= repaid;
  changeBankCash(state, repaid);
  firm.playerLoan = owed - repaid < 1 ? 0 : owed - repaid;
  return repaid;
}
