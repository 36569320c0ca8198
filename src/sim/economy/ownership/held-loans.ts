// Loans of struggling firms that the player buys from the bank. The firm's books do not change by the sale: the
// player holds a claim on its debt, and gets the interest and the repayments that the firm books anyway.

import type { Firm } from "../../../api/firms";
import type { CalledLoan, OwnerResult } from "../../../api/ownership";
import { ownValue } from "../../../core/json";
import { positivePart, roundTo } from "../../../core/math";
import { firstWord, moneyText } from "../../../core/text";
import { bookFirm, isOpenFirm } from "../../common/accounts";
import type { SimContext } from "../../kernel/context";
import { changeMoney, changeReputation } from "../../kernel/player";
import { dailyInterest } from "../firms/business-climate";
import { changeOwnerRegard, findFirm, ownerRegard } from "./firm-traits";
import { reportDealing } from "./owner-news";
import type { HeldLoan } from "./ownership-state";
import { bankFirmId } from "./ownership-tables";
import { loanSaleOffer, payWithLoan } from "./sale-prices";

/** What the player recovers of a loan when its firm fails by itself. */
const recoveredShare = 0.25;

export function buyFirmLoan(ctx: SimContext, firmId: unknown): OwnerResult<{ price: number }> {
  const { S: state } = ctx;
  const offer = loanSaleOffer(state, findFirm(state, firmId));
  if (!offer) return { ok: false, msg: "The bank isn't selling that loan." };
  const { id, name, face, price } = offer;
  const refusal = payWithLoan(ctx, price);
  if (refusal) return refusal;
  bookFirm(findFirm(state, bankFirmId), "loans sold", price);
  state.own.debts[id] = { face, paid: price, day: ctx.time().day, interest: 0 };
  reportDealing(ctx, {
    headline: `Dazediraz Savings sells ${name}'s loan`,
    body:
      `The bank has sold ${moneyText(face)} of ${name}'s debt to the farmer for ${moneyText(price)}. ` +
      `${name}'s interest payments now go to the farmer.`,
    severity: 1,
  });
  return { ok: true, price };
}

/** A firm that cannot pay in full gives what it has, and closes. */
export function callFirmLoan(ctx: SimContext, firmId: unknown): OwnerResult<CalledLoan> {
  const { S: state } = ctx;
  const firm = findFirm(state, firmId);
  const loan = firm && ownValue(state.own.debts, firm.id);
  if (!firm || !loan) return { ok: false, msg: "You don't hold that loan." };
  delete state.own.debts[firm.id];
  const disliked = ownerRegard(firm) < 0.25;
  changeOwnerRegard(firm, -0.35);
  firm.grudge = ctx.time().day;

  const due = Math.min(loan.face, firm.debt);
  const canPay = !firm.closed && firm.cash >= due;
  const taken = positivePart(Math.min(firm.cash, due));
  firm.cash -= taken;
  firm.debt -= taken;
  const received = roundTo(taken, 2);
  changeMoney(state.player, received);
  if (!canPay) {
    foreclose(ctx, firm, due, disliked);
    return { ok: true, closed: true, recovered: received };
  }
  changeReputation(state.player, -1);
  const speaker = firm.ceo ? firstWord(firm.ceo) : "the owner";
  reportDealing(ctx, {
    headline: `The farmer calls in ${firm.name}'s loan`,
    body: `${firm.ceo || firm.name} paid the ${moneyText(due)} in full. "I won't forget this," ${speaker} says.`,
    severity: 1,
  });
  return { ok: true, paid: received };
}

export function settleHeldLoans(ctx: SimContext): void {
  const { debts } = ctx.S.own;
  for (const [id, loan] of Object.entries(debts)) {
    const firm = findFirm(ctx.S, id);
    if (firm?.closed) recoverLoan(ctx, firm, loan);
    else if (firm) serviceLoan(ctx, firm, loan);
    if (!isOpenFirm(firm) || loan.face < 1) delete debts[id];
  }
}

function foreclose(ctx: SimContext, firm: Firm, due: number, disliked: boolean): void {
  markCreditor(ctx, firm);
  firm.status = "bankrupt";
  if (!firm.closed) ctx.closeFirm(firm, false);
  if (!disliked) changeReputation(ctx.S.player, -4);
  const headline = `The farmer forecloses on ${firm.name}`;
  reportDealing(ctx, {
    headline,
    body:
      `The farmer called in ${moneyText(due)} that ${firm.name} couldn't pay, and it has closed. ` +
      `As the creditor, the farmer gets first bid on what's left.${disliked ? " Few in town are sorry to see it go." : ""}`,
    severity: 2,
    chronicle: { title: headline, text: `A called-in loan of ${moneyText(due)}.` },
    legacy: `You called in ${firm.name}'s loan and it went under.`,
  });
}

function recoverLoan(ctx: SimContext, firm: Firm, loan: HeldLoan): void {
  const recovered = Math.round(recoveredShare * loan.face);
  changeMoney(ctx.S.player, recovered);
  if (firm.closedByYou) {
    reportDealing(ctx, {
      headline: `The farmer writes off ${firm.name}'s loan`,
      body: `The farmer closed the business that owed it, and gets ${moneyText(recovered)} of the ${moneyText(loan.face)} back.`,
      severity: 1,
    });
    return;
  }
  markCreditor(ctx, firm);
  reportDealing(ctx, {
    headline: `${firm.name} fails; the farmer recovers ${moneyText(recovered)}`,
    body: "As a creditor, the farmer gets a quarter of the loan back and first bid on what's left.",
    severity: 1,
  });
}

/** The player's claim is the last of the firm's debt to be repaid. */
function serviceLoan(ctx: SimContext, firm: Firm, loan: HeldLoan): void {
  const stillOwed = Math.min(loan.face, positivePart(firm.debt));
  const interest = roundTo(stillOwed * dailyInterest, 2);
  changeMoney(ctx.S.player, interest + roundTo(loan.face - stillOwed, 2));
  loan.interest += interest;
  loan.face = stillOwed;
  if (loan.face >= 1) return;
  reportDealing(ctx, {
    headline: `${firm.name} pays off its loan to the farmer`,
    body: "Every dollar, with interest.",
    severity: 0,
  });
}

function markCreditor(ctx: SimContext, firm: Firm): void {
  ctx.S.own.sales[firm.id] = { creditor: true, day: ctx.time().day };
}
