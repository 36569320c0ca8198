// What can happen to a shipment: it is picked up and paid for, sets off, and is delivered.

import type { Carrier, ShipmentStatus } from "../../../api/trade";
import type { Point } from "../../../core/geometry";
import { roundQuarter } from "../../../core/math";
import { fixedBuilding } from "../../../core/valley/buildings";
import { roadNodePoint } from "../../../core/valley/roads";
import { roadRoute, roadTravelTime } from "../../../core/valley/routing";
import type { SimState } from "../../kernel/state";
import { isRegionalGood, maxTradeUnits } from "../regional/regional-nodes";
import type { RegionalState } from "../regional/regional-state";
import {
  addPennies,
  findRegionalOrder,
  isCancelledOrder,
  loadReservedStock,
  regionalNode,
  spendReservedFunds,
} from "../regional/regional-state";
import type { CarrierRow } from "./carriers";
import { carrierById, carrierForOrder, freightFee, loadingHours } from "./carriers";
import type { Shipment } from "./freight-state";
import { findCarrier } from "./freight-state";

/** The shortest time that a truck is on the valley's roads, in hours. */
const shortestLocalLeg = 0.5;

/** An order that still lives has its shipment's status. */
function setShipmentStatus(regional: RegionalState, shipment: Shipment, status: ShipmentStatus): void {
  shipment.status = status;
  const order = findRegionalOrder(regional, shipment.orderId);
  if (order && !isCancelledOrder(order)) order.status = status;
}

/** It waits until its order is dispatched again. */
export function blockShipment(regional: RegionalState, shipment: Shipment, reason: string): void {
  shipment.reason = reason;
  setShipmentStatus(regional, shipment, "blocked");
}

export function cancelShipment(shipment: Shipment): void {
  shipment.status = "cancelled";
  shipment.reason = "cancelled";
}

/** An idle carrier comes for a queued shipment: the seller gets the escrow, and the carrier its fee. */
export function pickUp(regional: RegionalState, shipment: Shipment, carrier: Carrier, at: number): void {
  const order = findRegionalOrder(regional, shipment.orderId);
  const row = carrierById(carrier.id);
  if (!order || isCancelledOrder(order) || !row) {
    cancelShipment(shipment);
    return;
  }
  shipment.feePennies = freightFee(carrierForOrder(order) ?? row, order.qty);
  const buyer = regionalNode(regional, order.buyerId);
  const seller = regionalNode(regional, order.sellerId);
  const canPay = buyer !== undefined && buyer.cashPennies >= shipment.feePennies;
  if (!canPay || !seller) {
    blockShipment(regional, shipment, canPay ? "unknown_node" : "insufficient_funds");
    return;
  }

  for (const { nodeId, item, units } of order.holds) loadReservedStock(regional.nodes[nodeId], item, units);
  spendReservedFunds(buyer, order.escrowPennies);
  addPennies(seller, order.escrowPennies);
  buyer.cashPennies -= shipment.feePennies;
  addPennies(carrier, shipment.feePennies);

  shipment.paid = true;
  shipment.goodsPennies = order.escrowPennies;
  shipment.cargo = { ownerId: order.buyerId, item: order.item, units: order.qty };
  shipment.reason = null;
  order.escrowPennies = 0;
  order.holdLive = false;
  order.picked = true;
  shipment.status = order.status = "picked_up";

  carrier.phase = "outbound";
  carrier.shipmentId = shipment.id;
  carrier.freeAt = roundQuarter(scheduleLegs(shipment, row, at) + row.returnHours);
}

export function startTransit(regional: RegionalState, shipment: Shipment): void {
  setShipmentStatus(regional, shipment, shipment.cancelRequested ? "returning" : "in_transit");
}

export function deliverShipment({ regional, freight }: SimState, shipment: Shipment): void {
  const { cargo } = shipment;
  const stock = regionalNode(regional, shipment.buyerId)?.stock;
  if (cargo && stock && isRegionalGood(cargo.item)) {
    stock[cargo.item] = Math.min(maxTradeUnits, stock[cargo.item] + cargo.units);
  }
  shipment.cargo = null;
  shipment.stocked = true;
  // The record stays for good, and the road would be most of its size.
  shipment.route = null;
  setShipmentStatus(regional, shipment, "delivered");
  const carrier = findCarrier(freight, shipment.carrierId);
  if (carrier?.phase === "outbound" && carrier.shipmentId === shipment.id) carrier.phase = "returning";
}

export function freeCarrier(carrier: Carrier): void {
  carrier.phase = "idle";
  carrier.shipmentId = null;
}

/** Returns the time of the delivery. Only Northline's loads come through the valley, to the supermarket's door. */
function scheduleLegs(shipment: Shipment, row: CarrierRow, pickupAt: number): number {
  shipment.entry = row.entry;
  shipment.pickupAt = pickupAt;
  shipment.transitAt = roundQuarter(pickupAt + loadingHours);
  shipment.deliverAt = roundQuarter(shipment.transitAt + row.offmapHours);
  if (shipment.buyerId === "northline") {
    const { route, hours } = localDeliveryRoute(row.entry);
    shipment.route = route;
    shipment.localAt = shipment.deliverAt;
    shipment.deliverAt = roundQuarter(shipment.localAt + hours);
  }
  return shipment.deliverAt;
}

/** The road network keeps its routes, so this searches once for each set of open roads. */
function localDeliveryRoute(entry: string): { route: Point[]; hours: number } {
  const route = roadRoute(...roadNodePoint(entry), ...fixedBuilding("supermarket").door);
  return {
    route: route.map(([x, z]) => [x, z]),
    hours: Math.max(shortestLocalLeg, roundQuarter(roadTravelTime(route))),
  };
}
