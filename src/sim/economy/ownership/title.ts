// A business passes into the player's hands, or out of them. Every purchase, sale and loss goes through here.

import type { Firm } from "../../../api/firms";
import { saleOfferSubject } from "../../../core/news-subjects";
import { bookExpense } from "../../common/accounts";
import { regularOwnerAt } from "../../common/lookups";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { ledgerLot } from "../../politics/news/news-state";
import { defaultDials } from "./dials";
import { findFirm, ownerRegard } from "./firm-traits";
import { ownerHashName } from "./owner-hash";
import { bankFirmId } from "./ownership-tables";
import { lotOfFirm } from "./sale-prices";

/** Returns whether the old owner stays on as manager, which only a friend does. */
export function takeOverFirm(
  ctx: SimContext,
  firm: Firm,
  how: "owner" | "bank" | "build",
  price: number,
  loan = 0,
): boolean {
  const { S: state } = ctx;
  const { day } = ctx.time();
  const staying = how === "owner" && ownerRegard(firm) >= 0.5 ? firm.ceo : null;
  const manager = staying || ownerHashName(state, `${firm.id}:${day}`);
  const formerOwner = regularOwnerAt(state, firm.id);
  if (formerOwner && !staying) formerOwner.role = "former owner";
  firm.prevOwner = firm.ceo;
  firm.boughtDay = day;
  firm.boughtFor = price;
  firm.playerLoan = loan;
  firm.paidOut = 0;
  firm.dials = defaultDials(firm);
  firm.aiDials = null;
  firm.aiPrice = null;
  firm.painDays = 0;
  firm.mgr = manager;
  firm.ceo = manager;
  firm.ownerTitle = `your manager at ${firm.name}`;
  firm.owner = "You";
  firm.ownerRel = Math.max(ownerRegard(firm), 0.6);
  const greeting = staying ? "I'll stay on and run it for you." : `I'm ${manager}, your new manager.`;
  firm.mgrNote = `${greeting} Tell me how you want it played.`;
  grantTitle(ctx, firm);
  endSaleOffer(ctx, firm);
  const lot = lotOfFirm(state, firm);
  if (lot) lot.playerHold = false;
  return Boolean(staying);
}

export function grantTitle(ctx: SimContext, firm: Firm): void {
  const { owned } = ctx.S.own;
  firm.playerOwned = true;
  if (!owned.includes(firm.id)) owned.push(firm.id);
  if (firm.id === ledgerLot) setPaperOwner(ctx, "player", "you");
}

/** The dials stay on the firm, but what they did to its smoke and to its staff's mood ends. */
export function giveUpTitle(ctx: SimContext, firm: Firm): void {
  const { own, citizens } = ctx.S;
  firm.playerOwned = false;
  own.owned = own.owned.filter((id) => id !== firm.id);
  endSaleOffer(ctx, firm);
  delete firm.cleanF;
  for (const citizen of citizens) if (citizen.workId === firm.id && citizen.moodAdj) citizen.moodAdj = 0;
  if (firm.id === ledgerLot) setPaperOwner(ctx, "independent", null);
}

/** The player's page of the offer goes with it. */
export function endSaleOffer(ctx: SimContext, { id }: Firm): void {
  const { offers } = ctx.S.own;
  if (!Object.hasOwn(offers, id)) return;
  delete offers[id];
  ctx.emit("news_over", { subject: saleOfferSubject(id) });
}

/** The bank will never see what the player still owed on a business that is gone. */
export function writeOffLoan(state: SimState, firm: Firm): void {
  const bank = findFirm(state, bankFirmId);
  if (bank && firm.playerLoan) bookExpense(bank, "bad business loans", firm.playerLoan);
  firm.playerLoan = 0;
}

function setPaperOwner(ctx: SimContext, owner: string, ownerName: string | null): void {
  const { ledger } = ctx.S;
  ledger.owner = owner;
  ledger.ownerName = ownerName;
  ledger.soldDay = ctx.time().day;
}
