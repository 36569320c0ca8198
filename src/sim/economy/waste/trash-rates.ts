// Who takes the town's trash, and what a ton of it costs today.

import type { TrashView } from "../../../api/coast";
import type { Firm } from "../../../api/firms";
import type { MineFillState } from "../../../api/wild";
import { clamp01, meanOf, totalOf } from "../../../core/math";
import { hasTrait } from "../../../core/valley/business-traits";
import { lotCooldown } from "../../common/growth-state";
import { lotFirmIds } from "../../common/lot-lookups";
import type { SimState } from "../../kernel/state";
import { landfillCellCount, landfillLots, tippingFeeShare, trashBaseRate } from "./trash-state";

export interface TrashRates {
  /** Dollars a ton, and that as a multiple of the base rate. */
  rate: number;
  mult: number;
  /** The firm of the landfill lot in use, else that of the old mine. */
  landfill: string | null;
  /** The landfill lot in use, and all that are open. */
  site: string | null;
  open: string[];
  mine: MineFillState | null;
  /** 0 to 1; null without a landfill. */
  full: number | null;
  /** The recycling plant's lot. */
  recycler: string | null;
}

/** From here on a landfill counts as full. */
export const brimFull = 0.999;

export function trashRates(state: SimState): TrashRates {
  const { trash, growth } = state;
  const open = lotFirmIds(state, "landfill").filter((id) => !growth.lots[id].capped);
  const site = open.find((id) => id === trash.siteId) ?? open.at(0) ?? null;
  const mine = mineLandfill(state);
  const landfill = site ?? mine?.firm ?? null;

  // A site that has not had its first day holds nothing yet, whatever the last one did.
  const held = site === null ? undefined : site === trash.siteId ? trash : trash.sites?.[site];
  const capacity = (held?.cap ?? 0) + (mine?.cap ?? 0);
  const fill = (held?.fill ?? 0) + (mine?.fill ?? 0);
  const full = landfill === null ? null : capacity > 0 ? fill / capacity : 0;

  let mult = scarcityFactor(full) * (1 + 0.3 * clamp01((trash.landfilled - 8) / 20));
  if (site && !mine) mult = Math.max(mult, solvencyFactor(state.firms[site], trash.landfilled));
  const recycler = lotFirmIds(state, "recycling").at(0) ?? null;
  return { mult, rate: trashBaseRate * mult, landfill, site, open, mine, full, recycler };
}

/** The old mine, while it takes trash. */
function mineLandfill({ wild, firms }: SimState): MineFillState | null {
  const hollow = wild.minefill;
  return hollow.open && hollow.firm && firms[hollow.firm] && hollow.fill < hollow.cap ? hollow : null;
}

/** The depots' lots, and what to call them together. */
export function trashDepots(state: SimState): { ids: string[]; name: string } {
  const ids = lotFirmIds(state, "trashco");
  if (ids.length === 0) return { ids, name: "Dazediraz town trash pickup" };
  return { ids, name: state.firms[ids[0]].name + (ids.length > 1 ? ` (and ${ids.length - 1} more depot)` : "") };
}

/** What a firm throws away in a day. */
export function firmTrashTons(firm: Firm | undefined): number {
  if (!firm || firm.closed) return 0;
  const use = firm.use || firm.id;
  if (hasTrait(use, "trash")) return 0;
  return Math.max(1, firm.employees) * (hasTrait(use, "leftovers") ? 0.05 : hasTrait(use, "scrap") ? 0.07 : 0.02);
}

/** A day's pickup fees; an estimate before the first midnight. */
export function avgTrashFees(state: SimState): number {
  const { fees7 } = state.trash;
  if (fees7.length > 0) return meanOf(fees7);
  return totalOf(Object.values(state.firms).map(firmTrashTons)) * trashRates(state).rate;
}

/** How much the town needs recycling, 0 to 1. */
export function trashPressure(state: SimState): number {
  const { full, mult } = trashRates(state);
  const fullness = full === null ? 0.4 : clamp01((full - 0.4) / 0.5);
  return 0.5 * fullness + 0.35 * clamp01((mult - 1) / 0.8) + 0.15 * clamp01((state.trash.tons - 6) / 12);
}

/** Whether some lot has, or could be given, a landfill with room in it. */
export function landfillPossible({ growth, trash }: SimState, day: number): boolean {
  return landfillLots.some(({ id }) => {
    const { use, status, capped } = growth.lots[id];
    if (capped) return false;
    const taken = status === "approved" || status === "building" || status === "built";
    if (use === "landfill" && (taken || status === "closed" || status === "abandoned")) {
      const lastCell = status === "built" && trash.siteId === id && trash.cells >= landfillCellCount(id);
      return !(lastCell && trash.cap > 0 && trash.fill >= 0.9 * trash.cap);
    }
    return !(use && taken) && day >= (growth.cooldowns[lotCooldown(id, "landfill")] ?? 0);
  });
}

export function trashView(state: SimState): TrashView {
  const { trash, firms, wild } = state;
  const { rate, mult, landfill, full, recycler } = trashRates(state);
  const hollow = wild.minefill;
  return {
    rate,
    mult,
    hauler: trashDepots(state).name,
    landfill: landfill === null ? null : firms[landfill].name,
    landfillLot: landfill,
    full,
    mine: hollow?.firm
      ? { fill: hollow.fill, cap: hollow.cap, open: hollow.open, closedUntil: hollow.closedUntil }
      : null,
    fill: trash.fill,
    cap: trash.cap,
    cells: trash.cells,
    newCell: trash.cellDay,
    siteId: trash.siteId ?? null,
    sites: { ...trash.sites },
    recycler: recycler === null ? null : firms[recycler].name,
    tons: trash.tons,
    recycled: trash.recycled,
    fees: trash.fees,
    hist: trash.hist,
  };
}

function scarcityFactor(full: number | null): number {
  if (full === null) return 1.5;
  return full >= brimFull ? 2 : 1 + 0.85 * clamp01((full - 0.5) / 0.5) ** 1.5;
}

/** The least multiple of the base rate at which the landfill's tipping fees cover its costs, with a tenth to spare. */
function solvencyFactor(firm: Firm, landfilled: number): number {
  if (firm.history.revenue.length <= 3) return 0;
  const otherRevenue = firm.revenue - (firm.breakdown.revenue["tipping fees"] ?? 0);
  const neededRate = ((firm.expenses - otherRevenue) * 1.1) / Math.max(4, landfilled) / tippingFeeShare;
  return Math.min(1.9, neededRate / trashBaseRate);
}
