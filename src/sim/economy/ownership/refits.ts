// Opening something in an empty building. The lots' own day does the building; a new industry needs the council's
// permit first, and its price waits in escrow until the vote.

import type { Firm } from "../../../api/firms";
import type { OwnerResult, Refit, RefitOption } from "../../../api/ownership";
import type { BillDef, Permit } from "../../../api/politics";
import { ownValue } from "../../../core/json";
import { roundToStep } from "../../../core/math";
import { fullStop, moneyText, withArticle } from "../../../core/text";
import { lotById } from "../../../core/valley/lots";
import { setLotStatus } from "../../common/lot-status";
import type { SimContext } from "../../kernel/context";
import { changeMoney, changeReputation } from "../../kernel/player";
import type { SimState } from "../../kernel/state";
import { industryKinds, kindOfUse } from "../firms/kinds";
import { isNameInUse } from "../lots/lot-names";
import { findFirm, firmValue, isIndustryUse } from "./firm-traits";
import { entryAt, ownerHash } from "./owner-hash";
import { reportDealing } from "./owner-news";
import { addLegacyLine } from "./ownership-state";
import { isEmptyBuilding, lotOfFirm, lotPrice, payWithLoan } from "./sale-prices";
import { giveUpTitle, grantTitle, takeOverFirm, writeOffLoan } from "./title";

/**
 * Prices the uses an empty building can take, charges the player for one, and carries the choice
 * through to a firm of the player's. A use that needs no permit is committed as soon as it is paid
 * for. One that does leaves a record in state.own.escrow, which onPlayerPermit settles later by
 * committing the refit or restoring what stood there. The old firm's closedByYou has to stay set
 * until then, since a refusal reads it and commitRefit clears it.
 */
export function refitOptions(state: SimState, lotId: string): RefitOption[] {
  const lot = ownValue(state.growth.lots, lotId);
  const plan = lotById.get(lotId);
  if (!lot || !plan) return [];
  // A population of zero or none counts as 100, so small kinds are still judged against a town of
  // some size.
  const population = state.stats.population || 100;
  return plan.uses.flatMap((use) => {
    const kind = kindOfUse(use);
    if (!kind) return [];
    const same = use === lot.use;
    // With a capex of 100,000 and 10 days, reopening the same use costs 10,000 and takes 3 days; a
    // new use costs 28,000 and takes 6. No refit takes less than 2 days. Only a change to an
    // industry needs the permit, not reopening the industry that was there.
    return {
      use,
      label: kind.label,
      same,
      cost: roundToStep(kind.capex * (same ? 0.1 : 0.28), 100),
      days: Math.max(2, Math.ceil(kind.days * (same ? 0.3 : 0.6))),
      permit: isIndustryUse(use) && !same,
      tooSmall: "minPop" in kind && kind.minPop > population,
    };
  });
}

/**
 * The checks and the payment come first, and payWithLoan changes nothing when it refuses, so a
 * failed call leaves the lot, the old firm and the escrow as they were.
 */
export function refitBuilding(ctx: SimContext, lotId: unknown, use: unknown): OwnerResult<Refit> {
  const { S: state } = ctx;
  const lot = typeof lotId === "string" ? ownValue(state.growth.lots, lotId) : undefined;
  if (!isEmptyBuilding(lot)) return { ok: false, msg: "That building isn't for sale." };
  const option = refitOptions(state, lot.id).find((each) => each.use === use);
  if (!option) return { ok: false, msg: "That can't open there." };
  if (option.tooSmall) return { ok: false, msg: "Dazediraz is too small for that yet." };
  // This must be read before setLotStatus sets playerHold, because lotPrice is 0 for a held
  // building. The player's own building therefore costs only the refit.
  const price = lotPrice(state, lot) + option.cost;
  const refusal = payWithLoan(ctx, price);
  if (refusal) return refusal;

  const name = newShopName(ctx, lot.id, option.use);
  const oldFirm = findFirm(state, lot.id);
  // The title goes now, even if the council has yet to vote, but closedByYou is left for
  // onPlayerPermit to find if it has to grant the title back.
  if (oldFirm?.playerOwned) giveUpTitle(ctx, oldFirm);
  if (option.permit) {
    state.own.escrow ??= {};
    // These are taken before setLotStatus writes the new use, name and owner, since a refusal has
    // to restore them.
    const {
      status: prevStatus,
      use: prevUse,
      name: prevName,
      playerHold: prevHold = false,
      owner: prevOwner = null,
    } = lot;
    state.own.escrow[lot.id] = { paid: price, prevStatus, prevUse, prevName, prevHold, prevOwner };
  }
  // biome-ignore format: record
  setLotStatus(ctx, lot.id, option.permit ? "proposed" : "approved", {
    use: option.use, name, firmId: lot.id, builder: "player", buildDays: option.days, cost: price, owner: "You",
    playerHold: true,
  });
  // Nothing is committed on this path: the name is not yet marked as used and the old firm's loan
  // is not yet written off.
  if (option.permit) {
    askCouncil(ctx, { lot: lot.id, use: option.use, name, player: true }, price);
    return { ok: true, permit: true, price };
  }
  commitRefit(state, lot.id, name);
  reportDealing(ctx, {
    headline: `The farmer is opening ${name} ${placeWords(lot.id)}`,
    body:
      `The empty building gets a ${option.same ? "fresh coat of paint" : "refit"} and opens in about ${option.days} days ` +
      `as ${withArticle(option.label.toLowerCase())}.`,
    severity: 1,
    legacy: fullStop(`You turned an empty building into ${name}`),
  });
  return { ok: true, price, days: option.days };
}

/** A refusal undoes the whole refit: the money comes back, and so does a building or a business of the player's. */
export function onPlayerPermit(ctx: SimContext, permit: Permit, passed: boolean): void {
  const { S: state } = ctx;
  const { escrow = {} } = state.own;
  const held = ownValue(escrow, permit.lot);
  // A lot with nothing in escrow is ignored. The record is deleted before it is settled, so a
  // second call for the same lot cannot pay the money back twice.
  if (!held) return;
  delete escrow[permit.lot];
  if (passed) {
    commitRefit(state, permit.lot, permit.name);
    addLegacyLine(state.own, ctx.time().day, `The council let you reopen an old plant as ${permit.name}.`);
    return;
  }
  changeMoney(state.player, held.paid);
  const { prevStatus, prevUse: use, prevName: name, prevHold: playerHold = false, prevOwner: owner = null } = held;
  const oldFirm = findFirm(state, permit.lot);
  // Only a business that the player had closed gets its title back; a building bought from the
  // bank simply returns to its earlier owner and status.
  if (oldFirm?.closedByYou) grantTitle(ctx, oldFirm);
  setLotStatus(ctx, permit.lot, prevStatus, { use, name, owner, builder: null, playerHold });
  reportDealing(ctx, {
    headline: "Council turns down the farmer's plan for the old plant",
    body: `The ${moneyText(held.paid)} in escrow goes back to the farmer.`,
    severity: 1,
  });
}

/** The refitted building is finished, and its new firm is the player's. */
export function onPlayerLotBuilt(ctx: SimContext, firm: Firm): void {
  // A firm worth 300,000 starts with 5,000 + 6,000 = 11,000 in cash, and with no debt.
  firm.cash = 5000 + Math.round(0.02 * firmValue(firm));
  firm.debt = 0;
  firm.debt0 = 0;
  takeOverFirm(ctx, firm, "build", lotOfFirm(ctx.S, firm)?.cost ?? 0);
  firm.mgrNote = `Doors are open. I'm ${firm.mgr}; I'll hire as the customers come.`;
  changeReputation(ctx.S.player, 1);
}

/** From here on there is no way back to the business that stood there. */
function commitRefit(state: SimState, lotId: string, name: string): void {
  // Names are recorded for good, so newShopName prefers others even after this shop is gone.
  state.growth.usedNames.push(name);
  const oldFirm = findFirm(state, lotId);
  if (!oldFirm?.closedByYou) return;
  oldFirm.closedByYou = false;
  writeOffLoan(state, oldFirm);
}

/** The next that no shop ever had, or at least one that none has now. */
export function newShopName(ctx: SimContext, lotId: string, use: string): string {
  const names = kindOfUse(use)?.names ?? [];
  const unused = names.filter((name) => !ctx.S.growth.usedNames.includes(name));
  // The pick follows from the day, the lot and the use, not from a fresh random draw. If every
  // name has been used, the first that is free now is taken, and failing that the first in the
  // list.
  if (unused.length > 0) return entryAt(unused, ownerHash(ctx.S, ctx.time().day, lotId, use));
  return names.find((name) => !isNameInUse(ctx.S, name)) ?? names[0];
}

/**
 * Expects an industry use, as the lookup in industryKinds has no fallback; refitBuilding calls it
 * only for options that need a permit.
 */
function askCouncil(ctx: SimContext, permit: Permit, price: number): void {
  const { label, dir, jobs } = industryKinds[permit.use];
  // A dir of exactly 0 counts as not cleaner, which sets the coalition against the bill at -0.7
  // instead of for it at 0.5.
  const cleaner = dir < 0;
  const def: BillDef = {
    name: `Permit: ${label} ${placeWords(permit.lot)}`,
    dir,
    noLaw: true,
    permit,
    desc:
      `The farmer wants to reopen the old plant as a ${label.toLowerCase()} (${permit.name}): about ${jobs} jobs. ` +
      (cleaner ? "Cleaner than what was there." : "It will add to the smoke and runoff."),
    interests: { union: 0.6, coalition: cleaner ? 0.5 : -0.7, investor: 0 },
  };
  ctx.proposeBill(`permit_${permit.lot}`, "The farmer", { def });
  reportDealing(ctx, {
    headline: `Farmer asks the council to reopen the old plant as ${permit.name}`,
    body: `Paid into escrow: ${moneyText(price)}. If the council says no, the money comes back.`,
    severity: 1,
  });
}

function placeWords(lotId: string): string {
  const district = lotById.get(lotId)?.district;
  if (district === "shores") return "in the Shores";
  return district === "east" ? "on the east strip" : "in town";
}
