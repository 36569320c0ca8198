// The player's contracts with the two towns, and the broker who stands between them: whatever comes for the player,
// goods or money, waits there until it is collected.
//
// A truck is hours on its way. Meanwhile a lane may close, the deadline pass, the player cancel or the game be saved.
// If goods and money changed hands at one moment, either side could by then have spent what it had promised. So both
// set theirs aside first, and each thing is at every moment in exactly one place:
//
//      buying                         pickup         arrival
//        wallet ────────► escrow ────────┬──► town and carrier
//        town's stock ──► held ──────────┴──► truck ────┬──► broker ──► bag
//      selling
//        bag ───────────────────────────────► truck ────┬──► town's stock
//        town's purse ──► held ─────────────────────────┴──► broker ──► wallet
//        wallet ────────► escrow ────────┬──► carrier
//
// An ending, good or bad, is then only a step from that place to the next. Before the pickup all goes back; after it
// the hauling is spent, and the goods come to the broker. Nothing is made or lost, and the tests add it all up to see
// that. Each request has an id, so that one that is sent twice is carried out once.

import type {
  Broker,
  BrokerReceipt,
  ContractEvent,
  ContractShipment,
  RegionalContract,
  TradeTown,
} from "../../../api/trade";
import { isOneOf } from "../../../core/json";
import { zeroStaples } from "../staples/staples";

export interface RegionalContractRecords {
  regionalContracts: RegionalContracts;
}

export interface RegionalContracts {
  version: number;
  /** The numbers of the next contract, shipment and operation. */
  seq: number;
  shipSeq: number;
  opSeq: number;
  /** Oldest first. Those that are over stay for as long as there is room. */
  orders: RegionalContract[];
  receipts: BrokerReceipt[];
  history: ContractEvent[];
  broker: Broker;
  /** An open lane's reason is empty. */
  lanes: Record<TradeTown, { blocked: boolean; reason: string }>;
}

export const contractTowns: readonly TradeTown[] = ["alderford", "port_alder"];

/** The first four count records; `lots` is the most of one contract, `hours` its longest time. */
export const regionalContractLimits = {
  orders: 128,
  shipments: 512,
  receipts: 10880,
  history: 64,
  lots: 80,
  hours: 168,
};
export const laneReasonLength = 100;
/** The tolerance of every test against a deadline, in hours. */
export const contractEpsilon = 1e-8;

export function newRegionalContracts(): RegionalContracts {
  return {
    version: 1,
    seq: 1,
    shipSeq: 1,
    opSeq: 1,
    orders: [],
    receipts: [],
    history: [],
    broker: {
      id: "player-valley-broker",
      cashPennies: 0,
      escrowPennies: 0,
      stock: zeroStaples(),
      prize: zeroStaples(),
    },
    lanes: { alderford: { blocked: false, reason: "" }, port_alder: { blocked: false, reason: "" } },
  };
}

export function isContractTown(id: unknown): id is TradeTown {
  return isOneOf(contractTowns, id);
}

export function isRequestId(value: unknown): value is string {
  return typeof value === "string" && /^[A-Za-z0-9][\w.:-]{0,63}$/.test(value);
}

export function findContract(contracts: RegionalContracts, id: unknown): RegionalContract | undefined {
  return contracts.orders.find((contract) => contract.id === id);
}

export function isLiveShipment({ status }: ContractShipment): boolean {
  return status === "queued" || status === "blocked" || status === "in_transit" || status === "returning";
}

/** Lots that the player has promised a town: they take up room in its store already. */
export function heldSellQuantity(contracts: RegionalContracts, nodeId: string, good: string): number {
  let lots = 0;
  for (const contract of contracts.orders) {
    if (contract.direction === "sell" && contract.nodeId === nodeId && contract.item === good) lots += contract.heldQty;
  }
  return lots;
}
