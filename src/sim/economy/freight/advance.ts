// Freight runs on timed events. An advance plays all that have fallen due, each at its own time, so the outcome does
// not depend on how often it is called. Every event moves a shipment or a carrier on, and none starts an advance.

import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { carrierReserved } from "../regional-contracts/lanes";
import { freightEpsilon, isOnTheRoad, newFreightState, openShipments } from "./freight-state";
import { deliverShipment, freeCarrier, pickUp, startTransit } from "./shipment-events";

interface FreightEvent {
  at: number;
  /** Among events of one time the lower rank goes first, and then the lower id. */
  rank: number;
  id: string;
  run(): void;
}

const ranks = { deliver: 1, free: 2, transit: 3, dispatch: 4 };
const maxEventsPerAdvance = 10000;

export function initFreight(ctx: SimContext): void {
  ctx.S.freight = newFreightState();
}

export function syncFreight(ctx: SimContext): void {
  advanceFreight(ctx.S, ctx.time().totalHours);
}

export function advanceFreight(state: SimState, now: number): void {
  for (let played = 0; played < maxEventsPerAdvance; played++) {
    const due = dueEvents(state, now);
    if (due.length === 0) return;
    due.reduce((first, event) => (goesBefore(event, first) ? event : first)).run();
  }
}

function dueEvents(state: SimState, now: number): FreightEvent[] {
  const { freight, regional } = state;
  const due: FreightEvent[] = [];
  const latest = now + freightEpsilon;
  const open = openShipments(freight);
  for (const shipment of open) {
    const { id, transitAt, deliverAt } = shipment;
    if (isOnTheRoad(shipment) && deliverAt !== null && deliverAt <= latest) {
      due.push({ at: deliverAt, rank: ranks.deliver, id, run: () => deliverShipment(state, shipment) });
    } else if (shipment.status === "picked_up" && transitAt !== null && transitAt <= latest) {
      due.push({ at: transitAt, rank: ranks.transit, id, run: () => startTransit(regional, shipment) });
    }
  }
  for (const carrier of freight.carriers) {
    const { id, phase, freeAt } = carrier;
    if (phase === "outbound" || freeAt > latest) continue;
    if (phase === "returning") {
      due.push({ at: freeAt, rank: ranks.free, id, run: () => freeCarrier(carrier) });
      continue;
    }
    const next = open.find(({ status, carrierId }) => status === "queued" && carrierId === id);
    if (!next || next.queuedAt > latest || carrierReserved(state, id, now)) continue;
    const at = Math.max(next.queuedAt, freeAt);
    due.push({ at, rank: ranks.dispatch, id: next.id, run: () => pickUp(regional, next, carrier, at) });
  }
  return due;
}

function goesBefore(a: FreightEvent, b: FreightEvent): boolean {
  if (Math.abs(a.at - b.at) > freightEpsilon) return a.at < b.at;
  return a.rank === b.rank ? a.id < b.id : a.rank < b.rank;
}
