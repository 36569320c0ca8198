// Stores of one kind share their customers by price and service. The day's sales are booked as if all were alike;
// just before the settlement this moves them about, and a town store that keeps losing cuts its own prices.

import type { Firm } from "../../../api/firms";
import { clamp, positivePart, totalOf } from "../../../core/math";
import { isOpenFirm } from "../../common/accounts";
import { ownerDials, priceDial, wageDial } from "../../common/dial-readers";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { ledgerLot } from "../../politics/news/news-state";
import { postNews } from "../../politics/news/post-news";
import { changeOwnerRegard, findFirm, isRunByPlayer, jobsOf, storeKindOf } from "./firm-traits";
import { priceStances, salesLabels, stockLabels, wageDials } from "./ownership-tables";

/** A loss of sales from which a store hurts, and the days of that after which it answers. */
const painfulLoss = -0.06;
const painDaysToMatch = 5;
/** For how many days after it last hurt a store keeps its low prices. */
const matchDays = 7;

/** Whether any firm in town runs on other terms than the town's own. */
export function ownershipActive(state: SimState): boolean {
  return state.own.owned.length > 0 || Object.values(state.firms).some((firm) => firm.aiPrice || firm.aiDials);
}

/** The firm that the player's newspaper is attacking. */
export function attackedFirm(state: SimState): Firm | undefined {
  const paper = findFirm(state, ledgerLot);
  return isRunByPlayer(paper) && paper.dials.special === "attack" ? findFirm(state, paper.dials.rival) : undefined;
}

/** How customers like a store apart from its prices; 1 is neutral. */
function serviceFactor(state: SimState, firm: Firm): number {
  let service = wageDials[wageDial(firm)].service;
  const dials = ownerDials(firm);
  if (dials) {
    if (dials.strategy === "grow") service *= 1.08;
    if (dials.strategy === "cut") service *= 0.97;
    if (dials.special === "on") service *= 1.03;
    service *= 1 + clamp((firm.employees / jobsOf(firm) - 0.8) * 0.25, 0, 0.1);
  }
  return attackedFirm(state) === firm ? service * 0.96 : service;
}

export function shareCustomers(ctx: SimContext): void {
  const markets = new Map<string, Firm[]>();
  for (const firm of Object.values(ctx.S.firms)) {
    const kind = firm.closed ? null : storeKindOf(firm);
    if (kind !== null) markets.set(kind, [...(markets.get(kind) ?? []), firm]);
  }
  for (const rivals of markets.values()) {
    if (shareMarket(ctx.S, rivals)) answerPlayersPrices(ctx, rivals);
  }
  const attacked = attackedFirm(ctx.S);
  if (isOpenFirm(attacked) && storeKindOf(attacked) === null) scaleMainRevenue(attacked, 0.97);
}

export function endMatchedPrices(state: SimState, day: number): void {
  for (const firm of Object.values(state.firms)) {
    if (!firm.aiPrice || day - (firm.hurtBy ?? 0) <= matchDays) continue;
    firm.aiPrice = null;
    firm.painDays = 0;
  }
}

/** Today's main sales: the first of the usual lines, or else the largest. */
function mainRevenueLabel({ acc: { rev } }: Firm): string | undefined {
  const usual = salesLabels.find((label) => rev[label]);
  if (usual) return usual;
  let largest: string | undefined;
  for (const label in rev) if (rev[label] > (largest === undefined ? 0 : rev[largest])) largest = label;
  return largest;
}

export function mainRevenue(firm: Firm): number {
  const label = mainRevenueLabel(firm);
  return label === undefined ? 0 : firm.acc.rev[label];
}

export function scaleMainRevenue(firm: Firm, factor: number): void {
  const label = mainRevenueLabel(firm);
  if (label !== undefined) firm.acc.rev[label] *= factor;
}

/** Scales what today's main sales cost. */
export function scaleMainStock({ acc: { exp } }: Firm, factor: number): void {
  const label = stockLabels.find((each) => exp[each]);
  if (label !== undefined) exp[label] *= factor;
}

/** False when there was nothing to move. Keener stores also draw some more custom to their market as a whole. */
function shareMarket(state: SimState, firms: readonly Firm[]): boolean {
  const stores = firms.map((firm) => {
    return { firm, sales: mainRevenue(firm), service: serviceFactor(state, firm), ...priceStances[priceDial(firm)] };
  });
  const total = totalOf(stores.map(({ sales }) => sales));
  if (total <= 0 || stores.every(({ pull, service }) => pull === 1 && service === 1)) return false;
  const weighted = totalOf(stores.map(({ pull, service, sales }) => pull * service * sales));
  for (const { firm, sales, service, pull, price } of stores) {
    if (sales <= 0) continue;
    const customers =
      stores.length === 1 ? pull ** 0.25 * service : ((total * pull * service) / weighted) * (weighted / total) ** 0.3;
    scaleMainRevenue(firm, customers * price);
    scaleMainStock(firm, customers);
    firm.shareDelta = customers - 1;
  }
  return true;
}

function answerPlayersPrices(ctx: SimContext, stores: readonly Firm[]): void {
  const { day } = ctx.time();
  const pullOf = (firm: Firm) => priceStances[priceDial(firm)].pull;
  const playersPull = Math.max(0, ...stores.filter((firm) => firm.playerOwned).map(pullOf));
  for (const firm of stores) {
    if (firm.playerOwned) continue;
    const hurt = playersPull > pullOf(firm) && (firm.shareDelta ?? 0) < painfulLoss;
    firm.painDays = positivePart((firm.painDays ?? 0) + (hurt ? 1 : -1));
    if (hurt) firm.hurtBy = day;
    if (firm.painDays < painDaysToMatch || firm.aiPrice) continue;
    firm.aiPrice = "low";
    firm.painDays = 0;
    firm.grudge = day;
    changeOwnerRegard(firm, -0.2);
    const body =
      `"If that's how it's going to be," says ${firm.ceo || "the owner"}. ` +
      "Shoppers win for now; the question is who runs out of money first.";
    postNews(ctx, "business", `${firm.name} matches the farmer's prices`, body, 1, {
      key: `match_${firm.id}`,
      cooldown: 12,
      about: "player",
    });
  }
}
