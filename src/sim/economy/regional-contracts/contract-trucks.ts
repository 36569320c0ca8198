// The player's loads on the road. They move a tick at a time, since a blocked lane stops them where they are.

import type { Carrier, ContractShipment, RegionalContract } from "../../../api/trade";
import { positivePart, wholeOrZero } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import { carrierFor } from "../freight/carriers";
import { findCarrier } from "../freight/freight-state";
import { addPennies, loadReservedStock, spendReservedFunds } from "../regional/regional-state";
import {
  brokerTakesCargo,
  closeRegionalContract,
  logContractEvent,
  payFromEscrow,
  refreshContractStatus,
} from "./closing";
import { contractEpsilon, isLiveShipment, newRegionalContracts } from "./contracts-state";
import { laneBlockCause } from "./lanes";

export function initRegionalContracts(ctx: SimContext): void {
  ctx.S.regionalContracts = newRegionalContracts();
}

/**
 * Trucks move before deadlines are judged, so a load that arrives in the very tick of its deadline
 * still counts as delivered. The statuses are refreshed last, when both are settled.
 */
export function advanceRegionalContracts(ctx: SimContext): void {
  const running = ctx.S.regionalContracts.orders.filter(isRunning);
  if (running.length === 0) return;
  const now = ctx.time().totalHours;
  const loads = running.flatMap((contract) =>
    contract.shipments.filter(isLiveShipment).map((shipment) => ({ contract, shipment })),
  );
  // Loads of all contracts are sorted together, because an idle carrier goes to the first one that
  // asks. The longest wait wins, and the number in the id settles ties.
  loads.sort(
    (a, b) => a.shipment.queuedAt - b.shipment.queuedAt || shipmentNumber(a.shipment) - shipmentNumber(b.shipment),
  );
  for (const { contract, shipment } of loads) advanceShipment(ctx, contract, shipment, now);

  for (const contract of running) {
    if (isDue(contract, now) && contract.delivered < contract.qty) closeRegionalContract(ctx, contract, "deadline");
    refreshContractStatus(contract);
  }
}

/** Its deadline has come. */
export function isDue(contract: RegionalContract, now: number): boolean {
  // The small tolerance keeps rounding in the hours from putting off a deadline that has been
  // reached.
  return now >= contract.deadlineAt - contractEpsilon;
}

function isRunning({ closed, status }: RegionalContract): boolean {
  // A closed contract keeps running until its status is final, since its trucks may still be on
  // their way back.
  return !closed || (status !== "fulfilled" && status !== "expired" && status !== "cancelled");
}

function shipmentNumber({ id }: ContractShipment): number {
  // The digits after the last dash are compared as a number, so a load ending in -10 comes after
  // one ending in -9.
  return wholeOrZero(Number(id.slice(id.lastIndexOf("-") + 1)));
}

function advanceShipment(ctx: SimContext, contract: RegionalContract, shipment: ContractShipment, now: number): void {
  const elapsed = positivePart(now - shipment.lastAt);
  // The clock moves on even when the load is blocked, so hours spent waiting are not driven all at
  // once when the lane opens.
  shipment.lastAt = now;
  const laneCause = laneBlockCause(ctx.S, contract.nodeId);
  const carrier = findCarrier(ctx.S.freight, shipment.carrierId);
  // A picked load also stops if its carrier is now assigned to another shipment. `remainingHours`
  // stays as it is, so the trip resumes from the same point.
  if (laneCause || !carrier || (shipment.picked && carrier.shipmentId !== shipment.id)) {
    shipment.status = "blocked";
    shipment.cause = laneCause ?? "carrier_missing";
  } else if (shipment.picked) {
    shipment.status = shipment.returnRequested ? "returning" : "in_transit";
    shipment.cause = shipment.returnRequested ? contract.closeCause : null;
    shipment.remainingHours = positivePart(shipment.remainingHours - elapsed);
    shipment.elapsedHours += elapsed;
    if (shipment.remainingHours <= contractEpsilon) arriveContractShipment(ctx, contract, shipment, carrier);
  } else if (!isDue(contract, now)) {
    shipment.status = "queued";
    shipment.cause = "carrier_queue";
    if (carrier.phase === "idle") pickUpContractShipment(ctx, contract, shipment, carrier);
  }
}

function pickUpContractShipment(
  ctx: SimContext,
  contract: RegionalContract,
  shipment: ContractShipment,
  carrier: Carrier,
): void {
  const { broker } = ctx.S.regionalContracts;
  const now = ctx.time().totalHours;
  // Leaving the idle phase at once stops later loads in the same tick from taking this carrier.
  carrier.phase = "outbound";
  carrier.shipmentId = shipment.id;
  carrier.freeAt = now + shipment.remainingHours + carrierFor(contract.nodeId).returnHours;
  payFromEscrow(broker, carrier, shipment.feeEscrowPennies);
  shipment.paidFeePennies = shipment.feeEscrowPennies;
  shipment.feeEscrowPennies = 0;
  // A town is paid for a purchase when the goods are loaded, not when they arrive. A sale needs no
  // step here, as its goods and the town's money were set aside before.
  if (contract.direction === "buy") {
    const town = ctx.S.regional.nodes[contract.nodeId];
    loadReservedStock(town, contract.item, shipment.qty);
    shipment.cargoUnits = shipment.qty;
    payFromEscrow(broker, town, contract.goodsEscrowPennies);
    contract.goodsEscrowPennies = 0;
  }
  shipment.picked = true;
  shipment.pickedAt = now;
  shipment.status = "in_transit";
  shipment.cause = null;
  logContractEvent(ctx, contract, "picked_up", shipment.qty);
}

function arriveContractShipment(
  ctx: SimContext,
  contract: RegionalContract,
  shipment: ContractShipment,
  carrier: Carrier,
): void {
  const now = ctx.time().totalHours;
  // A recalled load counts as returned even if it gets in before the deadline.
  const delivered = !shipment.returnRequested && now <= contract.deadlineAt + contractEpsilon;
  // Purchases that arrive and sales that come back both end up with the broker. Only a delivered
  // sale goes into the town's stock.
  if (delivered && contract.direction === "sell") completeSale(ctx, contract, shipment);
  else brokerTakesCargo(ctx.S.regionalContracts.broker, contract.item, shipment);

  const outcome = delivered ? "delivered" : "returned";
  // The outcome is also the name of the contract's counter, so the two words must match its fields
  // `delivered` and `returned`.
  contract[outcome] += shipment.qty;
  shipment.status = outcome;
  shipment.cause = delivered ? null : (contract.closeCause ?? "deadline");
  shipment.arrivedAt = now;
  carrier.phase = "returning";
  // This replaces the estimate made at pick-up, which did not allow for blocked hours or a recall.
  carrier.freeAt = now + carrierFor(contract.nodeId).returnHours;
  logContractEvent(ctx, contract, outcome, shipment.qty);
}

function completeSale(ctx: SimContext, contract: RegionalContract, shipment: ContractShipment): void {
  const town = ctx.S.regional.nodes[contract.nodeId];
  const pennies = shipment.qty * contract.unitPennies;
  town.stock[contract.item] += shipment.cargoUnits;
  shipment.cargoUnits = 0;
  shipment.prizeUnits = 0;
  // The town pays from the money it had reserved for these lots, and the held quantity falls by
  // the same number, so money and room stay in step. The proceeds wait in the broker's cash.
  spendReservedFunds(town, pennies);
  addPennies(ctx.S.regionalContracts.broker, pennies);
  contract.heldQty = positivePart(contract.heldQty - shipment.qty);
  contract.paidPennies += pennies;
}
