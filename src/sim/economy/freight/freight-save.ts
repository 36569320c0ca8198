// Freight in a saved town. It loads after the player's contracts, whose loads may be on its trucks.

import type { Carrier, ShipmentStatus } from "../../../api/trade";
import type { Point } from "../../../core/geometry";
import { isFiniteNumber, isRecord } from "../../../core/json";
import { finiteOr, nonNegativeWhole, wholeOrZero } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import { cleanedSection, nextNumberAfter, numberOrNull, oneOfOr, recordsIn, textOr } from "../../kernel/saved-cleaning";
import type { SavedModule } from "../../kernel/saved-module";
import { aList, aRecord, recordOf } from "../../kernel/saved-shape";
import { sanitizePennies } from "../regional/regional-save";
import type { RegionalContracts } from "../regional-contracts/contracts-state";
import type { CarrierRow } from "./carriers";
import { carriers } from "./carriers";
import type { FreightState, Shipment } from "./freight-state";
import {
  firstTruckId,
  maxShipments,
  newCarrier,
  newFreightState,
  roundUpToTruckId,
  truckIdStep,
} from "./freight-state";
import { freeCarrier } from "./shipment-events";

export const savedFreight: SavedModule = { migrate: migrateFreight, shape: { freight: aRecord } };

/**
 * "cancelled" is left out because it is the fallback: a saved status that is not listed here ends
 * up as that.
 */
const keptStatuses: readonly ShipmentStatus[] = [
  "queued",
  "blocked",
  "picked_up",
  "in_transit",
  "returning",
  "delivered",
];

function migrateFreight({ S: state }: SimContext): void {
  state.freight = cleanedSection(state.freight, "freight", {
    fresh: newFreightState,
    frame: recordOf<FreightState>({ carriers: aList, shipments: aList }),
    rebuild: (saved) => sanitizeFreight(saved, state.regionalContracts),
  });
}

function sanitizeFreight(saved: Record<string, unknown>, contracts: RegionalContracts): FreightState {
  // The shipments come first, since the truck counter and the carriers below are checked against
  // them. Past the limit it is the end of the list that is cut, and records without an id or an
  // order are dropped.
  const shipments = recordsIn(saved.shipments)
    .slice(0, maxShipments)
    .flatMap((shipment) => sanitizeShipment(shipment) ?? []);
  const contractLoads = contracts.orders.flatMap((contract) => contract.shipments).filter((load) => load.picked);
  // A shipment counts whatever its status, so a carrier on its way back from a delivered load
  // keeps its phase. The player's loads count once they are picked.
  const loadIds = new Set([...shipments, ...contractLoads].map(({ id }) => id));
  // The saved counter is only a lower bound. With a counter of 1000005 and a kept truck 1000020 it
  // becomes 1000025, so no new truck takes an id that is in use.
  let truckSeq = Math.max(firstTruckId, wholeOrZero(saved.truckSeq));
  for (const { truckId } of shipments) if (truckId >= truckSeq) truckSeq = truckId + truckIdStep;
  return {
    version: 1,
    seq: nextNumberAfter(saved.seq, shipments, "fr-"),
    truckSeq: roundUpToTruckId(truckSeq),
    carriers: carriers.map((row) => {
      // The table decides which carriers exist and in what order. A saved one that the table lacks
      // is dropped, and one that the save lacks starts afresh.
      const carrier = recordsIn(saved.carriers).find(({ id }) => id === row.id);
      return carrier ? sanitizeCarrier(row, carrier, loadIds) : newCarrier(row);
    }),
    shipments,
  };
}

/** A carrier whose load is gone is idle. One that is outbound with no load at all would never come back. */
function sanitizeCarrier({ id }: CarrierRow, saved: Record<string, unknown>, loadIds: ReadonlySet<string>): Carrier {
  const carrier: Carrier = {
    id,
    phase: oneOfOr(["outbound", "returning"] as const, saved.phase, "idle"),
    shipmentId: textOr(saved.shipmentId, null),
    freeAt: finiteOr(saved.freeAt),
    cashPennies: sanitizePennies(saved.cashPennies),
  };
  // A returning carrier without a shipment id may stay as it is, because the advance frees it at
  // `freeAt`. The advance skips an outbound one, which waits for its load's own events.
  if (carrier.shipmentId === null ? carrier.phase === "outbound" : !loadIds.has(carrier.shipmentId))
    freeCarrier(carrier);
  return carrier;
}

function sanitizeShipment(saved: Record<string, unknown>): Shipment | null {
  const id = textOr(saved.id, "");
  const orderId = textOr(saved.orderId, "");
  // Carriers point to a shipment by its id and orders are matched by `orderId`, so a record that
  // lacks either is of no use. Other missing fields get a plain default.
  if (!id || !orderId) return null;
  const item = textOr(saved.item, "");
  const qty = nonNegativeWhole(saved.qty);
  // A stocked shipment gets no cargo, whatever was saved, or its goods would be in the buyer's
  // stock and on the truck at once.
  return {
    id,
    orderId,
    requestId: textOr(saved.requestId, ""),
    carrierId: textOr(saved.carrierId, ""),
    truckId: nonNegativeWhole(saved.truckId),
    buyerId: textOr(saved.buyerId, ""),
    sellerId: textOr(saved.sellerId, ""),
    item,
    qty,
    goodsPennies: nonNegativeWhole(saved.goodsPennies),
    feePennies: nonNegativeWhole(saved.feePennies),
    status: sanitizeStatus(saved),
    reason: textOr(saved.reason, null),
    queuedAt: finiteOr(saved.queuedAt),
    pickupAt: numberOrNull(saved.pickupAt),
    transitAt: numberOrNull(saved.transitAt),
    localAt: numberOrNull(saved.localAt),
    deliverAt: numberOrNull(saved.deliverAt),
    entry: textOr(saved.entry, ""),
    route: sanitizeRoute(saved.route),
    cargo: saved.stocked ? null : sanitizeCargo(saved.cargo, item, qty),
    paid: Boolean(saved.paid),
    stocked: Boolean(saved.stocked),
    cancelRequested: Boolean(saved.cancelRequested),
  };
}

/** The flags win over the status, so that nothing is paid or unloaded twice. */
function sanitizeStatus({ status: saved, paid, stocked }: Record<string, unknown>): ShipmentStatus {
  if (stocked) return "delivered";
  const status = oneOfOr(keptStatuses, saved, "cancelled");
  // A paid load left in the queue would be picked up, and so charged, a second time. A paid one
  // whose status falls back to "cancelled" stays cancelled.
  return paid && (status === "queued" || status === "blocked") ? "picked_up" : status;
}

function sanitizeCargo(saved: unknown, item: string, qty: number): Shipment["cargo"] {
  if (!isRecord(saved)) return null;
  // A cargo without a unit count takes the order's quantity, while a saved count of 0 means no
  // cargo at all.
  const units = nonNegativeWhole(saved.units ?? qty);
  return units >= 1 ? { ownerId: textOr(saved.ownerId, ""), item: textOr(saved.item, item), units } : null;
}

function sanitizeRoute(saved: unknown): Point[] | null {
  if (!Array.isArray(saved)) return null;
  // Bad points are left out one by one, and of each good one only the first two numbers are kept.
  const route = saved.flatMap((point): Point[] =>
    Array.isArray(point) && isFiniteNumber(point[0]) && isFiniteNumber(point[1]) ? [[point[0], point[1]]] : [],
  );
  // One point makes no road. A shipment with a null route is passed over when the trucks are
  // listed.
  return route.length >= 2 ? route : null;
}
