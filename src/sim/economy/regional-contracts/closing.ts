// How a contract ends. Nothing goes back to the wallet or the bag by itself: it waits at the broker.

import type { Broker, CloseCause, ContractEvent, ContractShipment, RegionalContract, Staple } from "../../../api/trade";
import { positivePart } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import { loadingHours } from "../freight/carriers";
import { addPennies, releaseFunds, releaseStock } from "../regional/regional-state";
import { isLiveShipment, regionalContractLimits } from "./contracts-state";

/**
 * `qty` stays 0 for events that move no goods, such as a closing. The history is capped at its
 * limit.
 */
export function logContractEvent(
  ctx: SimContext,
  contract: RegionalContract,
  cause: ContractEvent["cause"],
  qty = 0,
): void {
  const event = { at: ctx.time().totalHours, orderId: contract.id, cause, qty };
  pushCapped(ctx.S.regionalContracts.history, event, regionalContractLimits.history);
}

/** False when it was closed already. */
export function closeRegionalContract(ctx: SimContext, contract: RegionalContract, cause: CloseCause): boolean {
  // This guard keeps the releases below from running twice for one contract.
  if (contract.closed) return false;
  contract.closed = true;
  contract.closeCause = cause;
  // In a sale the town holds money and room for lots not yet sent as well as for those in
  // shipments. The unsent ones are released here, before `remaining` is cleared, and the others
  // one shipment at a time in the loop.
  if (contract.direction === "sell") {
    releaseNodeFunds(ctx, contract, contract.remaining);
    contract.cancelled += contract.remaining;
    contract.remaining = 0;
  }
  for (const shipment of contract.shipments.filter(isLiveShipment)) {
    // `refunded` marks that the town has its money back for this load, so the same lots are not
    // released again.
    if (contract.direction === "sell" && !shipment.refunded) {
      releaseNodeFunds(ctx, contract, shipment.qty);
      shipment.refunded = true;
    }
    shipment.late = cause === "deadline";
    shipment.returnRequested = true;
    shipment.cause = cause;
    // Goods on a truck must first travel, so their contract stays unsettled until they arrive. A
    // load still at the dock is settled at once.
    if (shipment.picked) recallTruck(contract, shipment);
    else unloadAtTheDock(ctx, contract, shipment);
  }
  logContractEvent(ctx, contract, cause);
  return true;
}

/**
 * Live shipments come first, so a closed contract shows as returning until its last truck is in. A
 * full delivery is checked before `closed`, so it counts as fulfilled even if the contract was
 * closed.
 */
export function refreshContractStatus(contract: RegionalContract): void {
  const started = contract.delivered > 0;
  if (contract.shipments.some(isLiveShipment)) {
    if (contract.closed) contract.status = "returning";
    else contract.status = started ? "partial" : "shipping";
  } else if (contract.delivered >= contract.qty) {
    contract.status = "fulfilled";
    contract.closed = true;
  } else if (contract.closed) {
    contract.status = contract.closeCause === "deadline" ? "expired" : "cancelled";
  } else {
    contract.status = started ? "partial" : "open";
  }
}

/**
 * The units are cleared once the broker has them, so that a second call adds nothing.
 */
export function brokerTakesCargo(broker: Broker, item: Staple, shipment: ContractShipment): void {
  broker.stock[item] += shipment.cargoUnits;
  broker.prize[item] += shipment.prizeUnits;
  shipment.cargoUnits = 0;
  shipment.prizeUnits = 0;
}

/**
 * When the broker is also the payee, this is a refund: the pennies leave the escrow and wait in
 * the broker's own cash.
 */
export function payFromEscrow(broker: Broker, payee: { cashPennies: number }, pennies: number): void {
  broker.escrowPennies = positivePart(broker.escrowPennies - pennies);
  addPennies(payee, pennies);
}

/** The town gets back the money and the room that it held for so many lots of a sale. */
function releaseNodeFunds(ctx: SimContext, contract: RegionalContract, lots: number): void {
  // Five lots at 120 pennies free 600 pennies and five places.
  releaseFunds(ctx.S.regional.nodes[contract.nodeId], lots * contract.unitPennies);
  contract.heldQty = positivePart(contract.heldQty - lots);
}

/** A truck with the player's goods turns back. One with a purchase is on its way here anyway. */
function recallTruck(contract: RegionalContract, shipment: ContractShipment): void {
  shipment.status = "returning";
  // The way back takes as long as the truck has been driving, but at least the loading time.
  if (contract.direction === "sell") shipment.remainingHours = Math.max(loadingHours, shipment.elapsedHours);
}

/** A load that no truck has come for yet costs nothing. */
function unloadAtTheDock(ctx: SimContext, contract: RegionalContract, shipment: ContractShipment): void {
  const { broker } = ctx.S.regionalContracts;
  // For a purchase the goods never left the town, so its reserved stock is freed and the goods
  // money refunded. For a sale the player's goods go into the broker's stock.
  if (contract.direction === "buy") {
    releaseStock(ctx.S.regional.nodes[contract.nodeId], contract.item, shipment.qty);
    payFromEscrow(broker, broker, contract.goodsEscrowPennies);
    contract.goodsEscrowPennies = 0;
    contract.cancelled += shipment.qty;
    shipment.status = "cancelled";
  } else {
    brokerTakesCargo(broker, contract.item, shipment);
    contract.returned += shipment.qty;
    shipment.status = "returned";
  }
  payFromEscrow(broker, broker, shipment.feeEscrowPennies);
  // Clearing the escrow after each payment keeps the same pennies from being paid out again.
  shipment.feeEscrowPennies = 0;
  shipment.arrivedAt = ctx.time().totalHours;
}
