// The three ends of owning a business: it is sold to an investor, closed, or goes under.

import type { Firm } from "../../../api/firms";
import type { OwnerResult } from "../../../api/ownership";
import type { Citizen } from "../../../api/people";
import { ownValue } from "../../../core/json";
import { roundTo } from "../../../core/math";
import { counted, moneyText, withoutThe } from "../../../core/text";
import type { SimContext } from "../../kernel/context";
import { changeMoney, changeReputation } from "../../kernel/player";
import { findFirm, isRunByPlayer, resetOwnerRegard } from "./firm-traits";
import { ownerHashName } from "./owner-hash";
import { reportDealing } from "./owner-news";
import { changeBankCash, lotOfFirm } from "./sale-prices";
import { endSaleOffer, giveUpTitle, writeOffLoan } from "./title";

/**
 * Moves a business out of the player's hands, or shuts it while it stays theirs. Selling settles
 * the bank's loan and gives up the title; closing keeps both. Every closure also reaches
 * onFirmClosed, which uses closedByYou to tell a choice of the player's from a failure, so
 * closeOwnedFirm must set that flag before it calls ctx.closeFirm.
 */
const laidOffKept = 60;

/** The bank's loan is paid out of the price. */
export function acceptSaleOffer(ctx: SimContext, firmId: unknown): OwnerResult<{ net: number }> {
  const { S: state } = ctx;
  const firm = findFirm(state, firmId);
  const offer = firm && ownValue(state.own.offers, firm.id);
  if (!firm?.playerOwned || !offer) return { ok: false, msg: "That offer is gone." };
  const { buyer, price } = offer;
  const loan = firm.playerLoan ?? 0;
  // For a price of 100,000 with 30,000 still owed, the bank's cash rises by 30,000 and the player
  // gets 70,000.
  const net = roundTo(price - loan, 2);
  changeBankCash(state, loan);
  changeMoney(state.player, net);

  giveUpTitle(ctx, firm);
  // The loan was repaid out of the price above, so none of it may stay on the firm.
  firm.playerLoan = 0;
  firm.owner = buyer;
  firm.ceo = ownerHashName(state, `${firm.id}:${buyer}`, "ceo");
  firm.ownerTitle = `manager for ${buyer}`;
  // In the dial tables these settings mean prices at 1.15 and pay at 0.85 of the fair level.
  firm.aiDials = { price: "high", wage: "low" };
  resetOwnerRegard(firm);
  changeReputation(state.player, -1);
  reportDealing(ctx, {
    headline: `${buyer} buys ${firm.name} from the farmer`,
    body:
      `The farmer sold ${firm.name} for ${moneyText(price)}. ${buyer} says it will "run a tighter operation": ` +
      "staff expect lower pay, customers higher prices.",
    severity: 1,
    legacy: `You sold ${firm.name} to ${buyer} for ${moneyText(price)}.`,
  });
  return { ok: true, net };
}

export function declineSaleOffer(ctx: SimContext, firmId: unknown): OwnerResult {
  const firm = findFirm(ctx.S, firmId);
  if (firm) endSaleOffer(ctx, firm);
  // The result tells whether the firm exists, not whether there was an offer to decline.
  return { ok: firm !== undefined };
}

/** It stays the player's, with its building and its loan, and can be reopened. */
export function closeOwnedFirm(ctx: SimContext, firmId: unknown): OwnerResult<{ jobs: number }> {
  const { S: state } = ctx;
  const firm = findFirm(state, firmId);
  if (!isRunByPlayer(firm)) return { ok: false, msg: "You can only close a business you own." };
  // Read before the firm closes, so that the reputation loss and the news count the staff it had
  // while open.
  const { name, employees: jobs } = firm;
  firm.closedByYou = true;
  endSaleOffer(ctx, firm);
  ctx.closeFirm(firm, true);
  const lot = lotOfFirm(state, firm);
  // The hold makes lotPrice 0, so the player does not pay for this building again when refitting
  // it.
  if (lot) lot.playerHold = true;

  // Closing a firm with 10 workers costs 1.5 + 3 = 4.5 reputation; an empty one still costs 1.5.
  changeReputation(state.player, -(1.5 + 0.3 * jobs));
  const headline = `The farmer closes ${name}`;
  const outcome = jobs > 0 ? `${counted(jobs, "person is", "people are")} out of work.` : "The doors are locked.";
  const hunger = firm.id === "supermarket" ? " Nobody else fills the town's larders, and they last two days." : "";
  reportDealing(ctx, {
    headline,
    body: `${outcome} The building stays the farmer's.${hunger}`,
    severity: 2,
    chronicle: { title: headline, text: `${counted(jobs, "job")} lost.` },
    legacy: `You closed ${name} for good${jobs > 0 ? ` and ${counted(jobs, "person", "people")} lost their jobs` : ""}.`,
  });
  return { ok: true, jobs };
}

/** Called for every firm that closes, whoever owns it. */
export function onFirmClosed(ctx: SimContext, firm: Firm, laidOff: readonly Citizen[]): void {
  const { S: state } = ctx;
  const residents = laidOff.filter((citizen) => !citizen.commuter);
  // Kept for every owner's firm, hence before the return below. Commuters are left out, and at
  // most 60 ids are stored.
  state.own.laidOff[firm.id] = residents.slice(0, laidOffKept).map((citizen) => citizen.id);
  if (!firm.playerOwned) return;
  // This comes before the closedByYou check, so the mood adjustment ends for all who are laid off,
  // commuters too, whether the player closed the firm or it failed.
  for (const citizen of laidOff) if (citizen.moodAdj) citizen.moodAdj = 0;
  if (firm.closedByYou) return;

  giveUpTitle(ctx, firm);
  // In a failure the player loses the business but is also freed of its loan, unlike in
  // closeOwnedFirm, where the loan stays.
  writeOffLoan(state, firm);
  firm.owner = "Dazediraz Savings (for sale)";
  changeReputation(state.player, -3);
  reportDealing(ctx, {
    headline: `The farmer's ${withoutThe(firm.name)} goes under`,
    body:
      `${firm.name} couldn't cover its debts and has closed; ${counted(laidOff.length, "person", "people")} lost their jobs. ` +
      "The farmer loses what was paid for it. The bank will sell what's left.",
    severity: 2,
    legacy: `${firm.name} went under on your watch.`,
  });
}
