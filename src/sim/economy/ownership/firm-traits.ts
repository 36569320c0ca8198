// A firm as a buyer or a rival sizes it up: whether it can be had, what it is worth, and whom it competes with.

import type { Firm } from "../../../api/firms";
import type { OwnerDials } from "../../../api/ownership";
import { ownValue } from "../../../core/json";
import { clamp01, meanOf } from "../../../core/math";
import { isOpenFirm } from "../../common/accounts";
import { ownerDials } from "../../common/dial-readers";
import type { SimState } from "../../kernel/state";
import { businessKinds, industryKinds, kindOfUse } from "../firms/kinds";
import { bigFirmIds, firmValues, notForSaleIds, storeKindByFirm } from "./ownership-tables";

/** The jobs of a firm that names none. */
const usualJobs = 4;
const usualRegard = 0.35;

/** Outside text may be anything, also "constructor". */
export function findFirm(state: SimState, id: unknown): Firm | undefined {
  return typeof id === "string" ? ownValue(state.firms, id) : undefined;
}

/** The player's businesses that are open, in the order of their purchase. */
export function openOwnedFirms(state: SimState): (Firm & { dials: OwnerDials })[] {
  return state.own.owned.map((id) => findFirm(state, id)).filter(isRunByPlayer);
}

export function isRunByPlayer(
  firm: Firm | undefined,
): firm is Firm & { dials: OwnerDials; closed: false; playerOwned: true } {
  return isOpenFirm(firm) && ownerDials(firm) !== undefined;
}

/** Never sold; sold only by the bank, after it failed; or sold by its owner too. */
export function saleClass(firm: Firm | undefined): "no" | "big" | "ok" {
  if (!firm || notForSaleIds.includes(firm.id)) return "no";
  if (firm.kind === "civic" || firm.kind === "research" || firm.use === "research") return "no";
  return bigFirmIds.includes(firm.id) || (firm.kind === "industry" && firm.jobs >= 20) ? "big" : "ok";
}

export function isIndustryUse(use: string): boolean {
  return Object.hasOwn(industryKinds, use);
}

export function firmValue(firm: Firm): number {
  return kindOfUse(firm.use)?.capex ?? ownValue(firmValues, firm.id) ?? Math.max(60000, jobsOf(firm) * 25000);
}

export function jobsOf(firm: Firm): number {
  return firm.jobs || usualJobs;
}

/** The most positions that the player can set. */
export function staffCeiling(firm: Firm): number {
  return jobsOf(firm) + Math.min(4, Math.ceil(jobsOf(firm) / 4));
}

export function avgProfit(firm: Firm, days = 14): number {
  return meanOf(firm.history.profit.slice(-days), firm.profit);
}

export function avgRevenue(firm: Firm, days = 14): number {
  return meanOf(firm.history.revenue.slice(-days), firm.revenue);
}

/** The market that it competes in; null for what is no store. */
export function storeKindOf(firm: Firm): string | null {
  const sector = firm.lot ? ownValue(businessKinds, firm.use)?.kind : undefined;
  return ownValue(storeKindByFirm, firm.id) ?? (sector === "retail" || sector === "hospitality" ? firm.use : null);
}

export function rivalStores(state: SimState, firm: Firm): Firm[] {
  const kind = storeKindOf(firm);
  if (kind === null) return [];
  return Object.values(state.firms).filter((other) => other !== firm && !other.closed && storeKindOf(other) === kind);
}

/** What its owner thinks of the player, 0 to 1. */
export function ownerRegard(firm: Firm): number {
  return firm.ownerRel ?? usualRegard;
}

export function changeOwnerRegard(firm: Firm, change: number): void {
  firm.ownerRel = clamp01(ownerRegard(firm) + change);
}

export function resetOwnerRegard(firm: Firm): void {
  firm.ownerRel = usualRegard;
}
