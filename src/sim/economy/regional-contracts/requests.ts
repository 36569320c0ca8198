// What the player asks of the broker. A request id serves once in the whole book: the same request under it again
// answers as before, and another is a conflict. The order of the checks decides which reason a refusal gives.

import type {
  Broker,
  CollectRequest,
  CollectResult,
  ContractFailure,
  ContractRefusal,
  ContractResult,
  PlayerAdapter,
  RegionalContract,
  ReserveRequest,
  ShipRequest,
  Staple,
} from "../../../api/trade";
import { fieldsOf, isFiniteNumber, jsonCopy } from "../../../core/json";
import { finiteOr, isWholeBetween, totalOf } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import { changeMoney } from "../../kernel/player";
import type { SimState } from "../../kernel/state";
import { carrierFor, freightFee, loadingHours } from "../freight/carriers";
import { quoteRegional } from "../regional/quotes";
import { maxPennies } from "../regional/regional-nodes";
import { reserveFunds, reserveStock } from "../regional/regional-state";
import { isSafeUnits, isStaple } from "../staples/staples";
import { closeRegionalContract, logContractEvent, refreshContractStatus } from "./closing";
import { isDue } from "./contract-trucks";
import type { RegionalContracts } from "./contracts-state";
import {
  contractEpsilon,
  findContract,
  isContractTown,
  isLiveShipment,
  isRequestId,
  regionalContractLimits,
} from "./contracts-state";
import { isPlayerAdapter, putInBag, takeFromBag, walletPennies } from "./player-holdings";

const limits = regionalContractLimits;
/**
 * Two reservations under one id are the same only if all of these are strictly equal. A contract
 * keeps them under the same names.
 */
const reserveTerms = ["nodeId", "item", "direction", "qty", "deadlineAt"] as const;

/** A purchase is paid at once, goods and hauling. For a sale the town sets its money aside. */
export function reserveRegionalContract(
  ctx: SimContext,
  request?: ReserveRequest,
  adapter?: PlayerAdapter,
): ContractResult {
  const contracts = ctx.S.regionalContracts;
  const now = ctx.time().totalHours;
  const fields = fieldsOf(request);
  const { requestId, nodeId, item, direction, qty, deadlineAt } = fields;
  if (!isRequestId(requestId)) return contractError("bad_request");
  const known = contracts.orders.find((contract) => contract.requestId === requestId);
  // Comes before the other checks, so that a repeat is still answered when the deadline has passed
  // or the money is gone. The answer shows the contract as it stands now.
  if (known && reserveTerms.every((term) => known[term] === fields[term])) return contractOk(known, true);
  if (requestIdUsed(contracts, requestId)) return contractError("request_conflict");
  if (!isPlayerAdapter(ctx, adapter)) return contractError("player_adapter_required");
  if (!isContractTown(nodeId)) return contractError("unknown_town");
  if (!isStaple(item)) return contractError("unsupported_item");
  if (direction !== "buy" && direction !== "sell") return contractError("bad_direction");
  if (!isWholeBetween(qty, 1, limits.lots)) return contractError("whole_lots_only");
  if (!isDeadline(deadlineAt, now)) return contractError("bad_deadline");
  const buying = direction === "buy";
  // A purchase needs room for its one shipment as well, which is made along with it. A sale gets
  // its shipments later, part by part.
  if (!makeRoom(ctx.S, { orders: 1, shipments: buying ? 1 : 0 })) return contractError("book_full");
  const quote = quoteRegional(ctx, nodeId, item, qty, direction);
  if (!quote.ok) return contractError(quote.reason);
  const fee = freightFee(carrierFor(nodeId), qty);
  // Only a purchase needs money now. A sale pays for hauling with each part that is shipped.
  if (buying && walletPennies(adapter) < quote.totalPennies + fee) return contractError("insufficient_player_cash");

  // Nothing from here on can refuse, and no money or goods have moved before this point. A new
  // check belongs above, or a refusal would leave a trade half done.
  const contract: RegionalContract = {
    id: `vc-o-${contracts.seq++}`,
    requestId,
    nodeId,
    item,
    direction,
    qty,
    unitPennies: quote.unitPennies,
    deadlineAt,
    createdAt: now,
    status: "open",
    closed: false,
    closeCause: null,
    remaining: qty,
    heldQty: buying ? 0 : qty,
    goodsEscrowPennies: buying ? quote.totalPennies : 0,
    delivered: 0,
    returned: 0,
    cancelled: 0,
    paidPennies: 0,
    shipments: [],
  };
  const town = ctx.S.regional.nodes[nodeId];
  // A purchase pays goods and hauling into escrow, sets the town's stock aside and queues its only
  // shipment, which brings remaining to 0. That shipment's request id is built from the
  // contract's, as in pickup:vc-o-2, and is then taken like one of the player's own.
  if (buying) {
    payIntoEscrow(ctx, quote.totalPennies + fee);
    reserveStock(town, item, qty);
    newContractShipment(ctx, contract, { requestId: `pickup:${contract.id}`, qty, fee, prizeUnits: 0 });
  } else {
    reserveFunds(town, quote.totalPennies);
  }
  contracts.orders.push(contract);
  contracts.opSeq++;
  logContractEvent(ctx, contract, "reserved", qty);
  return contractOk(contract);
}

/** Sends a part of a sale from the bag. Each part pays its own hauling. */
export function shipRegionalContract(
  ctx: SimContext,
  contractId: string,
  request?: ShipRequest,
  adapter?: PlayerAdapter,
): ContractResult {
  const contracts = ctx.S.regionalContracts;
  const { requestId, qty } = fieldsOf(request);
  const contract = findContract(contracts, contractId);
  if (!contract) return contractError("unknown_contract");
  if (!isRequestId(requestId)) return contractError("bad_request");
  // The same id with the same quantity in this contract is a repeat, even if the contract has
  // closed since. With another quantity it falls through to the conflict below.
  if (contract.shipments.some((known) => known.requestId === requestId && known.qty === qty))
    return contractOk(contract, true);
  if (requestIdUsed(contracts, requestId)) return contractError("request_conflict");
  if (!isPlayerAdapter(ctx, adapter)) return contractError("player_adapter_required");
  // A contract that is due takes no more parts, even if it has not been marked as closed yet.
  if (contract.direction !== "sell" || contract.closed || isDue(contract, ctx.time().totalHours))
    return contractError("contract_closed");
  // The limit is what has not been shipped so far: after parts of 4, 3 and 2 from a sale of 10,
  // only 1 is accepted. With nothing remaining no quantity fits.
  if (!isWholeBetween(qty, 1, contract.remaining)) return contractError("whole_lots_only");
  if (!makeRoom(ctx.S, { orders: 0, shipments: 1 })) return contractError("book_full");
  if (finiteOr(adapter.bag[contract.item]) < qty) return contractError("insufficient_bag_goods");
  const fee = freightFee(carrierFor(contract.nodeId), qty);
  if (walletPennies(adapter) < fee) return contractError("insufficient_player_cash");

  // The count of prize lots travels with the shipment, because the bag no longer knows about them
  // and they must come home as prize if the load turns back.
  const prizeUnits = takeFromBag(adapter, contract.item, qty);
  payIntoEscrow(ctx, fee);
  newContractShipment(ctx, contract, { requestId, qty, fee, prizeUnits });
  contracts.opSeq++;
  logContractEvent(ctx, contract, "shipment_reserved", qty);
  return contractOk(contract);
}

export function cancelRegionalContract(ctx: SimContext, contractId: string): ContractResult {
  const contract = findContract(ctx.S.regionalContracts, contractId);
  if (!contract) return contractError("unknown_contract");
  // Closing reports whether it did anything. A contract that was already closed makes this a
  // repeat, even while its goods are still on their way back.
  const repeat = !closeRegionalContract(ctx, contract, "cancelled");
  refreshContractStatus(contract);
  return contractOk(contract, repeat);
}

/** Goods of prize quality come first. */
export function collectBroker(ctx: SimContext, request?: CollectRequest, adapter?: PlayerAdapter): CollectResult {
  const contracts = ctx.S.regionalContracts;
  const { broker } = contracts;
  const fields = fieldsOf(request);
  const { requestId } = fields;
  // Goods and money may be asked for together or alone. What is left out gets a default here,
  // before the fingerprint, so that leaving out the quantity and asking for 0 count as the same
  // request.
  const item = fields.item ?? "";
  const qty = fields.qty ?? 0;
  const wantsCash = fields.cash === true;
  if (!isRequestId(requestId)) return contractError("bad_request");
  const fingerprint = JSON.stringify([item, qty, wantsCash]);
  const known = contracts.receipts.find((receipt) => receipt.requestId === requestId);
  // The receipt goes out as a copy, so a caller that changes it does not change the book.
  if (known?.fingerprint === fingerprint) return { ok: true, repeat: true, receipt: { ...known } };
  if (requestIdUsed(contracts, requestId)) return contractError("request_conflict");
  if (!isPlayerAdapter(ctx, adapter)) return contractError("player_adapter_required");
  // Without an item the quantity must be 0. With one, 0 is allowed too, and the request may still
  // be good for the cash.
  if ((item !== "" && !isStaple(item)) || !isWholeBetween(qty, 0, item ? maxPennies : 0))
    return contractError("whole_lots_only");
  const refusal = item && refuseGoods(broker, adapter, item, qty);
  if (refusal) return contractError(refusal);
  // Cash is all or nothing: the request cannot name an amount.
  const pennies = wantsCash ? broker.cashPennies : 0;
  if (qty === 0 && pennies === 0) return contractError("nothing_to_collect");

  if (item && qty > 0) {
    // With 10 lots in stock, 5 of them prize, a request for 7 takes all 5 prize lots and 2
    // ordinary ones, and leaves 3 that are ordinary. The prize lots are part of the stock, so both
    // counts go down.
    const prizeUnits = Math.min(qty, broker.prize[item]);
    broker.stock[item] -= qty;
    broker.prize[item] -= prizeUnits;
    putInBag(adapter, item, qty, prizeUnits);
  }
  broker.cashPennies -= pennies;
  changeMoney(ctx.S.player, pennies / 100);
  const receipt = { requestId, fingerprint, item, qty, pennies };
  // The receipt is what lets a repeat be recognised. It is written only after goods and money have
  // moved, so a refused request leaves its id free.
  pushCapped(contracts.receipts, receipt, limits.receipts);
  contracts.opSeq++;
  return { ok: true, repeat: false, receipt: { ...receipt } };
}

/**
 * Null means no objection. An adapter without a room function sets no limit on what goes into the
 * bag.
 */
function refuseGoods(broker: Broker, adapter: PlayerAdapter, item: Staple, qty: number): ContractRefusal | null {
  if (qty > broker.stock[item]) return "insufficient_broker_goods";
  if (!isSafeUnits(adapter.bag[item] ?? 0)) return "invalid_bag";
  return typeof adapter.room === "function" && adapter.room(item) < qty ? "bag_full" : null;
}

/**
 * A deadline lies after now, at most 168 hours ahead, and on a quarter of an hour. 20.25 times 4
 * is 81 and passes, 20.1 times 4 is 80.4 and does not. The tolerance allows for rounding in the
 * fraction.
 */
function isDeadline(at: unknown, now: number): at is number {
  if (!isFiniteNumber(at) || at <= now || at > now + limits.hours) return false;
  return Math.abs(at * 4 - Math.round(at * 4)) <= contractEpsilon;
}

/**
 * The wallet counts dollars and the escrow pennies: 6300 pennies take 63 dollars. It does not look
 * whether the wallet can bear it, so callers compare with walletPennies first.
 */
function payIntoEscrow({ S: state }: SimContext, pennies: number): void {
  changeMoney(state.player, -pennies / 100);
  state.regionalContracts.broker.escrowPennies += pennies;
}

/** A sale's goods are on board from the start, a purchase's from the pickup. */
function newContractShipment(
  ctx: SimContext,
  contract: RegionalContract,
  { requestId, qty, fee, prizeUnits }: { requestId: string; qty: number; fee: number; prizeUnits: number },
): void {
  const now = ctx.time().totalHours;
  const carrier = carrierFor(contract.nodeId);
  // A purchase goes to 0 at once, a sale part by part. Callers have made sure that qty is no more
  // than remaining.
  contract.remaining -= qty;
  contract.shipments.push({
    id: `vc-s-${ctx.S.regionalContracts.shipSeq++}`,
    requestId,
    qty,
    carrierId: carrier.id,
    status: "queued",
    cause: "carrier_queue",
    picked: false,
    returnRequested: false,
    cargoUnits: contract.direction === "sell" ? qty : 0,
    prizeUnits,
    feeEscrowPennies: fee,
    paidFeePennies: 0,
    lastAt: now,
    remainingHours: carrier.offmapHours + loadingHours,
    elapsedHours: 0,
    queuedAt: now,
    pickedAt: null,
    arrivedAt: null,
    refunded: false,
    late: false,
  });
}

/** Whether the book can take so many more. A full one lets go of its oldest contracts that are over. */
function makeRoom(
  { regionalContracts: { orders }, freight }: SimState,
  wanted: Record<"orders" | "shipments", number>,
): boolean {
  // A carrier may still name a shipment that is no longer live. Its contract has to stay until
  // then, so that the id does not point to nothing.
  const trucks = freight.carriers.map(({ shipmentId }) => shipmentId);
  const isOver = ({ closed, shipments }: RegionalContract) =>
    closed && !shipments.some((shipment) => isLiveShipment(shipment) || trucks.includes(shipment.id));
  const isFull = () =>
    orders.length + wanted.orders > limits.orders ||
    totalOf(orders.map(({ shipments }) => shipments.length)) + wanted.shipments > limits.shipments;
  // Each round removes one contract or gives up, so the loop ends. Either limit can keep it going:
  // with few contracts but many shipments, several may have to go.
  while (isFull()) {
    const oldest = orders.findIndex(isOver);
    if (oldest < 0) return false;
    // Removed in place, because others hold this same list.
    orders.splice(oldest, 1);
  }
  return true;
}

/**
 * Contracts, shipments and receipts share one set of ids, so an id used for a shipment cannot
 * serve for a collection. It counts as used for as long as its record is kept.
 */
function requestIdUsed({ orders, receipts }: RegionalContracts, requestId: string): boolean {
  const carries = (record: { requestId: string }) => record.requestId === requestId;
  return orders.some((contract) => carries(contract) || contract.shipments.some(carries)) || receipts.some(carries);
}

/**
 * Hands out a copy, so the caller cannot reach into the book through the answer, and the answer
 * does not change as the contract moves on.
 */
function contractOk(contract: RegionalContract, repeat = false): ContractResult {
  return { ok: true, repeat, order: jsonCopy(contract) };
}

function contractError(reason: ContractRefusal): ContractFailure {
  return { ok: false, reason };
}
