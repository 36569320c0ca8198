// How the supply stands at one moment: each good's cover, the loads on the way, the shop and its supplier.

import type { ShipmentDelay, Staple, StapleGood, SupermarketReport, SupplierReport } from "../../../api/trade";
import { positivePart, round4, wholeOrZero } from "../../../core/math";
import type { SimState } from "../../kernel/state";
import { isCarried, openShipments } from "../freight/freight-state";
import { regionalGoods } from "../regional/regional-nodes";
import type { RegionalState } from "../regional/regional-state";
import { localDemandOf, shelfStock, supermarketFirm } from "../staples/shelf";
import { isStaple, stapleSupplier } from "../staples/staples";
import { delayReason, noTruckReason, supermarketNote, supplierNote, tradeLabel, whoPays } from "./supply-words";
import { coverFactor, coverThreshold, shortFactor } from "./trade-effects-state";

/**
 * Works out from the state how well each regional good is covered, which loads are late, and how
 * the shop and its supplier stand. For each good, stapleGoods sets the stock at hand against local
 * demand and adds what trucks are bringing and why a load is late. Staples are measured on the
 * shop's shelf, but fish by what the open towns of the region hold. Nothing here changes the
 * state, and times are in hours measured from the moment the caller passes as now.
 */
const delaysShown = 8;
/** A load that is further off than this counts as late. */
const lateAfterHours = 6;

export function stapleGoods(state: SimState, now: number): StapleGood[] {
  // The list is already cut to its first few loads, but late ones sort to the front, so loads on
  // time are dropped before them.
  const lateLoads = shipmentDelays(state, now).filter((delay) => delay.late);
  return regionalGoods.map((item) => {
    const onShelf = isStaple(item);
    const have = onShelf ? shelfUnits(state, item) : regionalFishStock(state.regional);
    const { units: inbound, deliverAt } = onShelf ? incomingStaples(state, item) : { units: 0, deliverAt: null };
    const demand = localDemandOf(state, item);
    const factor = coverFactor(have / demand);
    // The list is sorted, so this finds the late load that arrives soonest. For a staple only
    // loads bound for Northline matter, since that is where the shop's supply comes from.
    const late = lateLoads.find((delay) => delay.item === item && (!onShelf || delay.buyerId === "northline"));
    // A thin shelf with no arrival time in sight gets the reason that no truck is coming, but only
    // if no late load explains it first.
    const unserved = onShelf && have / demand < coverThreshold && deliverAt === null;
    return {
      item,
      name: tradeLabel(item),
      onShelf,
      shelf: onShelf ? have : null,
      demand,
      inbound,
      etaHours: hoursUntil(deliverAt, now),
      coverage: round4(have / demand),
      factor,
      short: factor >= shortFactor,
      lateWhy: late?.why ?? (unserved ? noTruckReason(state.regional, item) : ""),
    };
  });
}

/** The late ones first, and among equals those that come soonest. */
export function shipmentDelays(state: SimState, now: number): ShipmentDelay[] {
  const delays = openShipments(state.freight).map((shipment): ShipmentDelay => {
    const { id, item, qty, status, reason, buyerId, sellerId, carrierId, feePennies, paid } = shipment;
    const etaHours = hoursUntil(shipment.deliverAt, now);
    // A blocked or queued load is late whatever its arrival time. For the others a missing time
    // counts as 0, so it is not late, and neither is one exactly six hours away.
    const late = status === "blocked" || status === "queued" || (etaHours ?? 0) > lateAfterHours;
    const named = shipment.requestId.startsWith("nl-");
    // biome-ignore format: record
    return {
      shipmentId: id, item, qty, status, reason, buyerId, sellerId, carrierId, named, etaHours, late, feePennies, paid,
      why: delayReason(shipment, now), whoPays: whoPays(shipment),
    };
  });
  // A load without an arrival time sorts behind those of its group that have one.
  const eta = (delay: ShipmentDelay) => delay.etaHours ?? Number.MAX_SAFE_INTEGER;
  // Sorting works on the new array made by map, so the freight's own list keeps its order. Loads
  // late by 9 hours, late with no time, and on time in 1 hour come out in just that order.
  return delays.sort((a, b) => Number(b.late) - Number(a.late) || eta(a) - eta(b)).slice(0, delaysShown);
}

/** The report of a shop that has no figures to give. */
export function blankSupermarketReport(closed: boolean, status: string, note: string): SupermarketReport {
  const figures = { cash: 0, employees: 0, targetStaff: 0, stapleSales: 0, stapleImports: 0 };
  return { id: "supermarket", name: "Harvest Market", closed, status, ...figures, note };
}

export function supermarketReport(state: SimState): SupermarketReport {
  const shop = supermarketFirm(state);
  if (!shop) return blankSupermarketReport(true, "missing", "Harvest Market is not on the books.");
  const { id, name, closed, status, employees, breakdown } = shop;
  const report = {
    id,
    name,
    closed,
    status,
    cash: round4(shop.cash),
    employees,
    targetStaff: wholeOrZero(shop.targetStaff),
    stapleSales: round4(breakdown.revenue["staple sales"] ?? 0),
    stapleImports: round4(breakdown.expenses[`imports: ${stapleSupplier.name}`] ?? 0),
  };
  // The note is written from the finished report, so its words and the figures shown cannot
  // disagree.
  return { ...report, note: supermarketNote(report) };
}

export function supplierReport({ nodes: { northline } }: RegionalState): SupplierReport {
  const { cashPennies, reservedPennies, budgetLeftPennies, closed } = northline;
  return { ...stapleSupplier, cashPennies, reservedPennies, budgetLeftPennies, closed, note: supplierNote(northline) };
}

/** Between two midnights the shelf counts as it stood at the close. */
function shelfUnits(state: SimState, item: Staple): number {
  const shop = supermarketFirm(state);
  // A closed shop sells nothing, so whatever is left on its shelf counts as no cover.
  if (!shop || shop.closed) return 0;
  const { book } = state.localMarket;
  return (book?.phase === "closed" ? book.closingStock : shelfStock(shop))[item];
}

function regionalFishStock({ nodes }: RegionalState): number {
  // Fish in a closed town cannot be had and is left out of the sum.
  return Object.values(nodes).reduce((sum, node) => sum + (node.closed ? 0 : node.stock.fish), 0);
}

/** What is on trucks to Northline, and when the first of them arrives. */
function incomingStaples(state: SimState, item: Staple): { units: number; deliverAt: number | null } {
  let units = 0;
  let earliest: number | null = null;
  for (const shipment of openShipments(state.freight)) {
    const { cargo, buyerId, deliverAt } = shipment;
    // Only cargo that is really on a truck counts, not the quantity ordered.
    if (cargo?.item !== item || buyerId !== "northline" || !isCarried(shipment)) continue;
    units += cargo.units;
    // A load with no arrival time adds its units but leaves the time alone. Loads of 40 due at
    // hour 12 and 30 due at hour 9 give 70 units and hour 9.
    if (deliverAt !== null) earliest = Math.min(earliest ?? deliverAt, deliverAt);
  }
  return { units, deliverAt: earliest };
}

function hoursUntil(at: number | null, now: number): number | null {
  // An overdue load reads 0 hours, never a negative number, while null stays null for a time not
  // known.
  return at === null ? null : round4(positivePart(at - now));
}
