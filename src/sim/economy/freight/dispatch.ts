// Handing an order to its carrier, and taking it back.

import type { DispatchOutcome } from "../../../api/trade";
import type { SimContext } from "../../kernel/context";
import type { RegionalOrder } from "../regional/regional-state";
import { findRegionalOrder, isCancelledOrder, regionalNode } from "../regional/regional-state";
import { syncFreight } from "./advance";
import type { CarrierRow } from "./carriers";
import { carrierForOrder, freightFee, truckload } from "./carriers";
import type { FreightState, Shipment } from "./freight-state";
import { isCarried, latestShipmentOf, makeRoomForShipment, roundUpToTruckId, truckIdStep } from "./freight-state";
import { shipmentView } from "./freight-view";
import { blockShipment, cancelShipment } from "./shipment-events";

/** An order has one shipment: asking again answers it, and puts a blocked one back in the queue. */
export function dispatchFreight(ctx: SimContext, orderId: string): DispatchOutcome {
  // The book is read through `freight.shipments` each time and never held in a local, because
  // making room can put a new list in its place.
  const { regional, freight } = ctx.S;
  const now = ctx.time().totalHours;
  // Whatever has fallen due is played first, so the order and its shipment are judged as they
  // stand now and not as the last advance left them.
  syncFreight(ctx);
  const order = findRegionalOrder(regional, orderId);
  if (!order) return freightFailure("gone", "unknown_order");
  if (isCancelledOrder(order)) return freightFailure("cancelled", "cancelled");
  const known = latestShipmentOf(freight, order.id);
  const carrier = carrierForOrder(order);
  if (!carrier)
    return { ...freightFailure("rejected", "no_carrier"), shipment: known ? shipmentView(known, now) : null };
  // Reads the shipment at the moment of the call, so it has to be called after the steps that
  // change it. `repeat` tells whether the order had a shipment before this request.
  const outcome = (shipment: Shipment, ok: boolean, reason: string | null): DispatchOutcome => {
    const { status, feePennies, carrierId } = shipment;
    return {
      ok,
      status,
      reason,
      repeat: known !== undefined,
      feePennies,
      carrierId,
      shipment: shipmentView(shipment, now),
    };
  };
  // Anything but a blocked shipment is answered as it stands, even a delivered one: no new fee, no
  // new place in the queue.
  if (known && known.status !== "blocked") return outcome(known, true, null);
  if (!known && !makeRoomForShipment(freight)) return freightFailure("rejected", "book_full");

  // The shipment enters the book before the checks below, so a refused load keeps its record and
  // id, and the next request finds it here as `known`.
  const shipment = known ?? newShipment(freight, order, carrier, now);
  shipment.feePennies = freightFee(carrier, order.qty);
  // The fee alone is held against the buyer's cash here, and nothing is taken yet. A buyer without
  // a node counts as having no cash. When both checks fail, the reason given is the capacity.
  const cash = regionalNode(regional, order.buyerId)?.cashPennies ?? 0;
  const isTooMuch = order.qty > truckload(carrier, ctx.S.stats.population);
  if (isTooMuch || cash < shipment.feePennies) {
    blockShipment(regional, shipment, isTooMuch ? "capacity" : "insufficient_funds");
    return outcome(shipment, false, shipment.reason);
  }
  shipment.reason = null;
  shipment.carrierId = carrier.id;
  // A retried load is queued from now on. With its old time the pickup could be dated before this
  // request, as it is played at the later of `queuedAt` and the carrier's `freeAt`.
  shipment.queuedAt = now;
  shipment.status = order.status = "queued";
  // An idle carrier that is not reserved picks the load up within this call, so the outcome can
  // already say "picked_up".
  syncFreight(ctx);
  return outcome(shipment, true, shipment.reason);
}

/** "release" tells the caller to give back the order's goods and money. A load that is paid for keeps its schedule. */
export function cancelShipmentFor(
  ctx: SimContext,
  order: RegionalOrder,
): { mode: "release" | "keep" | "delivered"; repeat: boolean } {
  syncFreight(ctx);
  const shipment = latestShipmentOf(ctx.S.freight, order.id);
  if (shipment?.status === "delivered") return { mode: "delivered", repeat: true };
  if (shipment && isCarried(shipment)) {
    // Worked out before the two lines below set the same fields, or else a first cancellation
    // would count as a repeat.
    const repeat = shipment.cancelRequested && shipment.status === "returning";
    shipment.cancelRequested = true;
    // "returning" counts as on the road, so the delivery is still played at `deliverAt`.
    shipment.status = order.status = "returning";
    return { mode: "keep", repeat };
  }
  // Here the load is queued, blocked or was never dispatched, so nothing is paid and no truck has
  // to be called back.
  if (shipment) cancelShipment(shipment);
  return { mode: "release", repeat: false };
}

function newShipment(freight: FreightState, order: RegionalOrder, carrier: CarrierRow, queuedAt: number): Shipment {
  // Appended at the end, which keeps the book oldest first and lets `openShipments` read the new
  // tail only.
  const shipment: Shipment = {
    id: `fr-${String(freight.seq++).padStart(6, "0")}`,
    orderId: order.id,
    requestId: order.requestId,
    carrierId: carrier.id,
    truckId: nextTruckId(freight),
    buyerId: order.buyerId,
    sellerId: order.sellerId,
    item: order.item,
    qty: order.qty,
    goodsPennies: order.funds.pennies,
    feePennies: freightFee(carrier, order.qty),
    status: "queued",
    reason: null,
    queuedAt,
    pickupAt: null,
    transitAt: null,
    localAt: null,
    deliverAt: null,
    entry: carrier.entry,
    route: null,
    cargo: null,
    paid: false,
    stocked: false,
    cancelRequested: false,
  };
  freight.shipments.push(shipment);
  return shipment;
}

/** A load moves the counter past every id in the book, so the id that it gives is free. */
function nextTruckId(freight: FreightState): number {
  // The rounding keeps ids on multiples of five: a counter of 1000007 gives 1000010 and moves on
  // to 1000015.
  const id = roundUpToTruckId(freight.truckSeq);
  freight.truckSeq = id + truckIdStep;
  return id;
}

function freightFailure(status: DispatchOutcome["status"], reason: string): DispatchOutcome {
  return { ok: false, status, reason, repeat: false, feePennies: 0, carrierId: null, shipment: null };
}
