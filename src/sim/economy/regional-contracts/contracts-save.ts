// The player's contracts and the broker in a saved town. The broker holds the player's money, so a section that is
// beyond mending is never swapped for a fresh one.

import type { BrokerReceipt, ContractEvent, ContractShipment, RegionalContract } from "../../../api/trade";
import { fieldsOf, isFiniteNumber, isOneOf } from "../../../core/json";
import { finiteOr, isWholeBetween } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import { cleanedSection, nextNumberAfter, numberOrNull, oneOfOr, recordsIn, textOr } from "../../kernel/saved-cleaning";
import type { SavedModule } from "../../kernel/saved-module";
import { aList, aRecord, maybe, oneOf, recordOf } from "../../kernel/saved-shape";
import { maxPennies } from "../regional/regional-nodes";
import { isStaple, perStaple } from "../staples/staples";
import type { RegionalContracts } from "./contracts-state";
import {
  isContractTown,
  isRequestId,
  laneReasonLength,
  newRegionalContracts,
  regionalContractLimits,
} from "./contracts-state";

/**
 * On load, migrate rewrites the section in place, and the shape asks no more of the result than
 * that it is a record. The finer checks are in the functions below.
 */
export const savedRegionalContracts: SavedModule = {
  migrate: migrateRegionalContracts,
  shape: { regionalContracts: aRecord },
};

const limits = regionalContractLimits;
/**
 * These lists are what a save may say. A word outside them is replaced or its record dropped, so a
 * new status or cause has to be added here as well, or it is lost at the next load.
 */
const contractStatuses = ["open", "partial", "shipping", "returning", "fulfilled", "expired", "cancelled"] as const;
const shipmentStatuses = [
  "queued",
  "blocked",
  "in_transit",
  "returning",
  "delivered",
  "returned",
  "cancelled",
] as const;
const closeCauses = ["cancelled", "deadline"] as const;
/**
 * The causes of a closing are events too. They are spread in from the list above, so the two
 * cannot drift apart.
 */
const eventCauses = ["reserved", "shipment_reserved", "picked_up", "delivered", "returned", ...closeCauses] as const;

/**
 * The frame names what must be there before a rebuild makes sense: version 1, a list of orders and
 * a broker record. Receipts may be absent but not of another kind. History and lanes are not asked
 * for, since the rebuild can do without them.
 */
function migrateRegionalContracts({ S: state }: SimContext): void {
  state.regionalContracts = cleanedSection(state.regionalContracts, "regionalContracts", {
    fresh: newRegionalContracts,
    frame: recordOf<RegionalContracts>({ version: oneOf([1]), orders: aList, receipts: maybe(aList), broker: aRecord }),
    rebuild: sanitizeContracts,
  });
}

function sanitizeContracts(saved: Record<string, unknown>): RegionalContracts {
  const fresh = newRegionalContracts();
  // Orders are mended first because both counters below are worked out from them. The cut to 128
  // comes before the mending, so a contract dropped as unreadable does not make room for a later
  // one.
  const orders = recordsIn(saved.orders)
    .slice(0, limits.orders)
    .flatMap((contract) => sanitizeContract(contract) ?? []);
  const broker = fieldsOf(saved.broker);
  const lanes = fieldsOf(saved.lanes);
  // The version and the broker's id come from the fresh book, whatever was saved. The counters for
  // contracts and shipments also take account of the ids in the orders, since a number given out
  // twice would make two records answer to one id. An opSeq of 0 becomes 1, where a new book
  // starts. Of the history the last 64 entries stay.
  return {
    ...fresh,
    seq: nextNumberAfter(countOrZero(saved.seq), orders, "vc-o-"),
    shipSeq: nextNumberAfter(
      countOrZero(saved.shipSeq),
      orders.flatMap((contract) => contract.shipments),
      "vc-s-",
    ),
    opSeq: countOrZero(saved.opSeq) || 1,
    orders,
    receipts: recordsIn(saved.receipts).slice(0, limits.receipts).map(sanitizeReceipt),
    history: recordsIn(saved.history).slice(-limits.history).flatMap(sanitizeEvent),
    broker: {
      ...fresh.broker,
      cashPennies: countOrZero(broker.cashPennies),
      escrowPennies: countOrZero(broker.escrowPennies),
      stock: perStaple((item) => countOrZero(fieldsOf(broker.stock)[item])),
      prize: perStaple((item) => countOrZero(fieldsOf(broker.prize)[item])),
    },
    lanes: { alderford: sanitizeLane(fieldsOf(lanes.alderford)), port_alder: sanitizeLane(fieldsOf(lanes.port_alder)) },
  };
}

/**
 * Null drops the contract. That happens only when its id or its terms cannot be read, because no
 * default could say what was agreed.
 */
function sanitizeContract(saved: Record<string, unknown>): RegionalContract | null {
  const { id, nodeId, item, direction, qty } = saved;
  if (!isRequestId(id) || !isContractTown(nodeId) || !isStaple(item) || !isWholeBetween(qty, 1, limits.lots))
    return null;
  // The shipments must be a list, though an empty one will do. A damaged entry inside it costs
  // only that entry, not the contract.
  if ((direction !== "buy" && direction !== "sell") || !Array.isArray(saved.shipments)) return null;
  return {
    id,
    requestId: textOr(saved.requestId, ""),
    nodeId,
    item,
    direction,
    qty,
    unitPennies: countOrZero(saved.unitPennies),
    deadlineAt: finiteOr(saved.deadlineAt),
    createdAt: finiteOr(saved.createdAt),
    status: oneOfOr(contractStatuses, saved.status, "open"),
    closed: Boolean(saved.closed),
    closeCause: oneOfOr(closeCauses, saved.closeCause, null),
    remaining: countOrZero(saved.remaining),
    heldQty: countOrZero(saved.heldQty),
    goodsEscrowPennies: countOrZero(saved.goodsEscrowPennies),
    delivered: countOrZero(saved.delivered),
    returned: countOrZero(saved.returned),
    cancelled: countOrZero(saved.cancelled),
    paidPennies: countOrZero(saved.paidPennies),
    shipments: recordsIn(saved.shipments).flatMap((shipment) => sanitizeContractShipment(shipment) ?? []),
  };
}

/**
 * Only the id is indispensable here. The times of pickup and arrival may stay null, which means
 * that it has not happened yet, while a number would claim that it had.
 */
function sanitizeContractShipment(saved: Record<string, unknown>): ContractShipment | null {
  if (!isRequestId(saved.id)) return null;
  return {
    id: saved.id,
    requestId: textOr(saved.requestId, ""),
    qty: countOrZero(saved.qty),
    carrierId: textOr(saved.carrierId, ""),
    // As a blocked one it moves on at the next tick, with whatever it carries.
    status: oneOfOr(shipmentStatuses, saved.status, isFiniteNumber(saved.arrivedAt) ? "cancelled" : "blocked"),
    cause: textOr(saved.cause, null),
    picked: Boolean(saved.picked),
    returnRequested: Boolean(saved.returnRequested),
    cargoUnits: countOrZero(saved.cargoUnits),
    prizeUnits: countOrZero(saved.prizeUnits),
    feeEscrowPennies: countOrZero(saved.feeEscrowPennies),
    paidFeePennies: countOrZero(saved.paidFeePennies),
    lastAt: finiteOr(saved.lastAt),
    remainingHours: finiteOr(saved.remainingHours),
    elapsedHours: finiteOr(saved.elapsedHours),
    queuedAt: finiteOr(saved.queuedAt),
    pickedAt: numberOrNull(saved.pickedAt),
    arrivedAt: numberOrNull(saved.arrivedAt),
    refunded: Boolean(saved.refunded),
    late: Boolean(saved.late),
  };
}

/**
 * Unlike a contract, a receipt is mended and not dropped: its request id has to stay taken, or a
 * collection sent again could be paid out twice.
 */
function sanitizeReceipt({ requestId, fingerprint, item, qty, pennies }: Record<string, unknown>): BrokerReceipt {
  return {
    requestId: textOr(requestId, ""),
    fingerprint: textOr(fingerprint, ""),
    item: textOr(item, ""),
    qty: countOrZero(qty),
    pennies: countOrZero(pennies),
  };
}

/**
 * Gives a list of one or of none, so that the caller's flatMap leaves out an event whose cause is
 * unknown.
 */
function sanitizeEvent({ at, orderId, cause, qty }: Record<string, unknown>): ContractEvent[] {
  return isOneOf(eventCauses, cause)
    ? [{ at: finiteOr(at), orderId: textOr(orderId, ""), cause, qty: countOrZero(qty) }]
    : [];
}

/**
 * The reason is cut to the same 100 characters that setRouteBlock allows.
 */
function sanitizeLane({ blocked, reason }: Record<string, unknown>): { blocked: boolean; reason: string } {
  return { blocked: Boolean(blocked), reason: textOr(reason, "").slice(0, laneReasonLength) };
}

/**
 * Serves for lots as well as for money. A number that does not fit is not rounded or clamped but
 * becomes 0: 12 stays 12, while 2.5, -3 and the text "5" all give 0.
 */
function countOrZero(saved: unknown): number {
  return isWholeBetween(saved, 0, maxPennies) ? saved : 0;
}
