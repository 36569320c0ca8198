// The freight record: where each carrier's one truck is, and a shipment for every order that was dispatched.

import type { Carrier, ShipmentFacts } from "../../../api/trade";
import type { CarrierRow } from "./carriers";
import { carriers } from "./carriers";

export interface FreightRecords {
  freight: FreightState;
}

export interface FreightState {
  version: number;
  /** The number of the next shipment. */
  seq: number;
  /** The next truck id to try. */
  truckSeq: number;
  /** In the order of the table. */
  carriers: Carrier[];
  /** Oldest first. Those that are over stay for as long as there is room. */
  shipments: Shipment[];
}

export interface Shipment extends ShipmentFacts {
  /** Goods and fee are paid, which happens at the pickup. */
  paid: boolean;
  /** The cargo is in the buyer's stock. */
  stocked: boolean;
}

export const maxShipments = 4000;
/** Far above the ids of the valley's own trucks. */
export const firstTruckId = 1000005;
export const truckIdStep = 5;
/** Two times that are closer than this are the same. */
export const freightEpsilon = 1e-9;

export function newFreightState(): FreightState {
  return { version: 1, seq: 1, truckSeq: firstTruckId, carriers: carriers.map(newCarrier), shipments: [] };
}

export function newCarrier({ id, cashPennies }: CarrierRow): Carrier {
  return { id, phase: "idle", shipmentId: null, freeAt: 0, cashPennies };
}

export function findCarrier(freight: FreightState, id: string): Carrier | undefined {
  return freight.carriers.find((carrier) => carrier.id === id);
}

export function latestShipmentOf(freight: FreightState, orderId: string): Shipment | undefined {
  return freight.shipments.findLast((shipment) => shipment.orderId === orderId && shipment.status !== "cancelled");
}

export function roundUpToTruckId(candidate: number): number {
  return Math.ceil(Math.max(firstTruckId, candidate) / truckIdStep) * truckIdStep;
}

/** Past its loading, and not yet there. */
export function isOnTheRoad({ status }: Shipment): boolean {
  return status === "in_transit" || status === "returning";
}

export function isCarried(shipment: Shipment): boolean {
  return shipment.status === "picked_up" || isOnTheRoad(shipment);
}

/** On the valley's own roads. */
export function onLocalLeg(shipment: Shipment, now: number): boolean {
  const { localAt, deliverAt } = shipment;
  if (localAt === null || deliverAt === null) return false;
  return now + freightEpsilon >= localAt && now < deliverAt - freightEpsilon && isOnTheRoad(shipment);
}

/** Whether the book can take one more. A full one lets go of its oldest shipment that is over and off its truck. */
export function makeRoomForShipment(freight: FreightState): boolean {
  const { shipments, carriers } = freight;
  if (shipments.length < maxShipments) return true;
  const oldest = shipments.findIndex(
    (shipment) => !isOpen(shipment) && !carriers.some(({ shipmentId }) => shipmentId === shipment.id),
  );
  if (oldest < 0) return false;
  // A new list: `openShipments` knows each by how far it has read it.
  freight.shipments = shipments.toSpliced(oldest, 1);
  return true;
}

/** For each book: its open shipments, and how many of its records have been looked at. */
const openLists = new WeakMap<readonly Shipment[], { open: Shipment[]; seen: number }>();

/**
 * Those neither delivered nor cancelled, in the book's order. A list only grows and both ends are final, so this costs
 * the same with four thousand records as with four.
 */
export function openShipments({ shipments }: FreightState): readonly Shipment[] {
  let list = openLists.get(shipments);
  if (!list) {
    list = { open: [], seen: 0 };
    openLists.set(shipments, list);
  }
  if (list.seen < shipments.length || !list.open.every(isOpen)) {
    list.open = [...list.open, ...shipments.slice(list.seen)].filter(isOpen);
    list.seen = shipments.length;
  }
  return list.open;
}

function isOpen({ status }: Shipment): boolean {
  return status !== "delivered" && status !== "cancelled";
}
