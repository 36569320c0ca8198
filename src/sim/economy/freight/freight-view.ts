// Freight as the game sees it: the book, and the trucks on the valley's roads.

import type { TruckView } from "../../../api/coast";
import type { FreightView, ShipmentView } from "../../../api/trade";
import { jsonCopy } from "../../../core/json";
import type { SimContext } from "../../kernel/context";
import { carriers, truckload } from "./carriers";
import type { Shipment } from "./freight-state";
import { findCarrier, newCarrier, onLocalLeg, openShipments } from "./freight-state";

export function freightView(ctx: SimContext): FreightView {
  const { freight, stats } = ctx.S;
  const now = ctx.time().totalHours;
  // In each carrier the later spread wins: the live record replaces the table's starting cash with
  // what the carrier has now, and `load` is the truckload at today's population. Nothing is
  // advanced here, so the book shows what the last advance left.
  return {
    now,
    carriers: carriers.map((row) =>
      jsonCopy({
        ...row,
        load: truckload(row, stats.population),
        ...(findCarrier(freight, row.id) ?? newCarrier(row)),
      }),
    ),
    shipments: freight.shipments.map((shipment) => shipmentView(shipment, now)),
  };
}

/**
 * The two bookkeeping flags are taken out of what the game sees. `localLeg` depends on `now`, so
 * one unchanged record can give different views over time.
 */
export function shipmentView(shipment: Shipment, now: number): ShipmentView {
  const { paid, stocked, ...shown } = shipment;
  return { ...jsonCopy(shown), localLeg: onLocalLeg(shipment, now), loaded: shipment.cargo !== null };
}

/** Each has its shipment's own route, by which traffic knows the trip. */
export function regionalTruckViews(ctx: SimContext): TruckView[] {
  const now = ctx.time().totalHours;
  const trucks: TruckView[] = [];
  for (const shipment of openShipments(ctx.S.freight)) {
    const { truckId: id, cargo, route, localAt, deliverAt } = shipment;
    // `onLocalLeg` already refuses null times; they are tested here as well so that the compiler
    // knows them as numbers in the push below.
    if (!route || localAt === null || deliverAt === null || !onLocalLeg(shipment, now)) continue;
    trucks.push({ id, kind: "regional", loaded: cargo !== null, route, routeStart: localAt, routeEnd: deliverAt });
  }
  return trucks;
}
