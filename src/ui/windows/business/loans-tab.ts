// "Loans": the debts of struggling businesses that the player holds, and those that the bank would be rid of.

import type { HeldLoanView, LoanOffer } from "../../../api/ownership";
import { formatMoney } from "../../../core/text";
import { bold, heading, note, paragraph } from "../markup";
import { type Desk, offerLine, runOperation } from "./desk";

/**
 * Limits the bank's offers only. The loans that the player holds are listed in full, since each
 * needs its button.
 */
const offersShown = 8;

export function loansTab(desk: Desk): string {
  const held = desk.view.held.map((loan) => heldLoan(desk, loan));
  // Takes the first ones in the order of the view; nothing is sorted here.
  const offered = desk.view.loans.slice(0, offersShown).map((loan) => loanOffer(desk, loan));
  return (
    heading("Loans you hold") +
    (held.join("") ||
      paragraph(
        "None. Buy a struggling business's loan below and its interest comes to you. Call it in and they pay up, or go under, and you get first bid on what's left.",
        "mut",
      )) +
    heading("Loans the bank will sell") +
    (offered.join("") || paragraph("No struggling business has a loan worth selling right now.", "mut"))
  );
}

/**
 * `canPay` shapes the wording before the press: the terms, and whether the question warns that the
 * business will close.
 */
function heldLoan(desk: Desk, { id, name, face, interest, canPay }: HeldLoanView): string {
  const means = canPay ? "they could pay it all" : "they can't pay it all";
  const terms = note(`They owe you ${formatMoney(face)} · interest so far ${formatMoney(interest)} · ${means}`);
  // The message follows `result.closed` and not `canPay`, because only the operation's result
  // tells what became of the business. The sum paid is mentioned only if it stays open.
  const call = () =>
    runOperation(desk, "callDebt", { id }, (result) =>
      result.closed
        ? "They couldn't pay, and they've closed. You get first bid."
        : `They paid ${formatMoney(result.paid)}.`,
    );
  // The first press only asks. As there is a refusal, that first button has the key "ask:call:"
  // plus the id, and "call:" plus the id belongs to the answer, so a repeated press on the same
  // key cannot confirm it.
  const button = desk.controls.button(`call:${id}`, "Call it in…", call, {
    question: canPay ? "Call it in" : "Call it in and close them",
    refusal: "Wait",
  });
  return offerLine(name, terms, button);
}

/**
 * Buying takes a single press, with no question before it. The price stands beside the button, and
 * the details show what is owed, which is a different sum.
 */
function loanOffer(desk: Desk, { id, name, face, price }: LoanOffer): string {
  const buy = () => runOperation(desk, "buyDebt", { id }, () => "You hold the loan now. Their interest comes to you.");
  const button = desk.controls.button(`loan:${id}`, "Buy the loan", buy, { primary: true });
  return offerLine(name, note(`${formatMoney(face)} owed`), bold(formatMoney(price)) + button);
}
