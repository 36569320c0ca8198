// The owner's midnight, after the firms have settled: loans pay, each business feels its dials, investors make
// offers, and the town notices how much of it works for one farmer.

import type { Firm } from "../../../api/firms";
import type { OwnerDials } from "../../../api/ownership";
import { ownValue } from "../../../core/json";
import { countWhere } from "../../../core/lists";
import { positivePart, roundToStep } from "../../../core/math";
import { saleOfferSubject } from "../../../core/news-subjects";
import { moneyText, withoutThe } from "../../../core/text";
import { bookExpense, isOpenFirm } from "../../common/accounts";
import { investorNames } from "../../common/core-firm-table";
import { cleanUpFactors, priceDial } from "../../common/dial-readers";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import { changeReputation } from "../../kernel/player";
import type { SimState } from "../../kernel/state";
import { changeTrust } from "../../politics/news/byline";
import { addChronicle } from "../../politics/news/chronicle";
import { ledgerLot } from "../../politics/news/news-state";
import { postNews } from "../../politics/news/post-news";
import { attackedFirm, endMatchedPrices } from "./competition";
import {
  avgProfit,
  changeOwnerRegard,
  findFirm,
  firmValue,
  isRunByPlayer,
  openOwnedFirms,
  rivalStores,
  storeKindOf,
} from "./firm-traits";
import { settleHeldLoans } from "./held-loans";
import { managerNote } from "./manager-note";
import { entryAt, ownerHash } from "./owner-hash";
import { loseUnderpaidStaff, setStaffMood } from "./owner-staff";
import { newOwnership } from "./ownership-state";
import { wageDials } from "./ownership-tables";
import { isEmptyBuilding, lotOfFirm } from "./sale-prices";
import { endSaleOffer } from "./title";

const offerChance = 0.07;
/** Days of owning a business before anybody offers for it, and the days that an offer stands. */
const offerAfterDays = 14;
const offerDays = 6;
/** The share of the town's jobs above which it grows uneasy, and below which it forgets. */
const companyTownShare = { uneasy: 0.25, forgotten: 0.2 };
const historyDays = 60;

export function makeOwnership(ctx: SimContext): void {
  ctx.S.own = newOwnership();
}

export function runOwnerDay(ctx: SimContext): void {
  const { S: state } = ctx;
  const { own } = state;
  const { day } = ctx.time();
  forgetReopened(state);
  settleHeldLoans(ctx);
  own.earnedToday = 0;

  const firms = openOwnedFirms(state);
  let staff = 0;
  for (const firm of firms) {
    staff += firm.employees;
    feelDials(ctx, firm, firm.dials);
    attractOffer(ctx, firm);
    firm.mgrNote = managerNote(state, firm);
  }
  setStaffMood(state, firms);
  own.buyLocal = firms.some((firm) => firm.dials.special === "on");
  // Those who drive in from outside are none of the town's.
  const commuters = countWhere(
    state.citizens,
    (citizen) => citizen.commuter && own.owned.includes(citizen.workId ?? ""),
  );
  own.companyShare = positivePart(staff - commuters) / Math.max(1, state.stats.employed);
  if (own.owned.length > 0) {
    watchCompanyTown(ctx);
    runNewsroom(ctx);
    pushCapped(own.hist, { day, earned: Math.round(own.earned), staff }, historyDays);
  }
  endMatchedPrices(state, day);
}

/** A creditor's first bid and a list of the laid off last for as long as their firm stands closed. */
function forgetReopened(state: SimState): void {
  const { sales, laidOff } = state.own;
  for (const id of Object.keys(sales)) {
    const firm = findFirm(state, id);
    const lot = firm && lotOfFirm(state, firm);
    if (!firm?.closed || (lot && !isEmptyBuilding(lot))) delete sales[id];
  }
  for (const id of Object.keys(laidOff)) if (!findFirm(state, id)?.closed) delete laidOff[id];
}

function feelDials(ctx: SimContext, firm: Firm, { special, wage }: OwnerDials): void {
  const { S: state } = ctx;
  const gouging = priceDial(firm) === "high" && storeKindOf(firm) !== null && rivalStores(state, firm).length === 0;
  changeReputation(state.player, (special === "on" ? 0.012 : 0) + wageDials[wage].reputation - (gouging ? 0.01 : 0));
  if (special === "filters" || special === "full") {
    firm.cleanF = cleanUpFactors[special];
    installCleanUp(firm);
  } else {
    delete firm.cleanF;
  }
  if (wage === "low") loseUnderpaidStaff(ctx, firm);
}

/** Paid for once, and there for good. */
function installCleanUp(firm: Firm): void {
  if (firm.id === "powerplant" && !firm.scrubbers) {
    firm.scrubbers = true;
    bookExpense(firm, "scrubber installation", 400000);
  } else if (firm.id === "factory" && !firm.filters) {
    firm.filters = true;
    bookExpense(firm, "filter installation", 90000);
  }
}

function attractOffer(ctx: SimContext, firm: Firm): void {
  const { S: state } = ctx;
  const { offers } = state.own;
  const { day } = ctx.time();
  const standing = ownValue(offers, firm.id);
  if (standing && day <= standing.until) return;
  endSaleOffer(ctx, firm);
  const profit = avgProfit(firm, 7);
  if (firm.status !== "ok" || day - (firm.boughtDay ?? 0) < offerAfterDays || profit <= 0) return;
  if (ownerHash(state, day, firm.id, "offer") >= offerChance) return;

  const worth = 1.3 * (firm.cash - firm.debt + 90 * profit);
  const price = roundToStep(Math.max(1.25 * (firm.boughtFor ?? 0), worth, 0.08 * firmValue(firm)), 100);
  const buyer = entryAt(investorNames, ownerHash(state, day, firm.id, "buyer"));
  offers[firm.id] = { buyer, price, day, until: day + offerDays };
  const headline = `${buyer} offers ${moneyText(price)} for the farmer's ${withoutThe(firm.name)}`;
  const body = "The offer stands for about a week. Check your businesses (B).";
  postNews(ctx, "business", headline, body, 1, {
    key: `offer_${firm.id}`,
    cooldown: 10,
    about: firm,
    subject: saleOfferSubject(firm.id),
  });
}

function watchCompanyTown(ctx: SimContext): void {
  const { companyShare, flags } = ctx.S.own;
  if (companyShare < companyTownShare.forgotten) flags.companyTown = 0;
  if (companyShare <= companyTownShare.uneasy) return;
  changeReputation(ctx.S.player, -0.05);
  if (flags.companyTown) return;
  flags.companyTown = ctx.time().day;
  const percent = Math.round(100 * companyShare);
  const body = `The farmer's businesses now employ ${percent}% of working Dazediraz. Some neighbours are grateful; others are uneasy.`;
  postNews(ctx, "city", `"Dazediraz shouldn't belong to one farmer"`, body, 2, { about: "player" });
  addChronicle(ctx, "city", "A company town?", `The farmer employs ${percent}% of the town.`, 2);
}

function runNewsroom(ctx: SimContext): void {
  const { S: state } = ctx;
  const paper = findFirm(state, ledgerLot);
  if (!isRunByPlayer(paper)) return;
  if (paper.dials.special === "independent") changeTrust(state.ledger, 0.002);
  if (paper.dials.special === "attack") changeTrust(state.ledger, -0.006);
  const rival = attackedFirm(state);
  if (!isOpenFirm(rival)) return;
  changeOwnerRegard(rival, -0.01);
  if (ownerHash(state, ctx.time().day, rival.id, "atk") >= 0.2) return;
  const body = `The paper's latest looks hard at ${rival.name}'s books, prices and treatment of staff.`;
  postNews(ctx, "business", `Ledger: questions about ${rival.name}`, body, 1, {
    key: `atk_${rival.id}`,
    cooldown: 4,
    about: paper,
  });
}
