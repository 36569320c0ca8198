// The two carriers, one for each town. Northline has none: its loads travel with the carrier of the town that sells.

import type { CarrierTerms, OrderView, TradeTown } from "../../../api/trade";
import { ownValue } from "../../../core/json";
import { supplyGrowth } from "../regional/regional-nodes";

export interface CarrierRow extends CarrierTerms {
  /** At the start. */
  cashPennies: number;
}

// biome-ignore format: table
const carrierOfTown: Readonly<Record<TradeTown, CarrierRow>> = {
  alderford: {
    id: "west_ridge", name: "West Ridge Haul", lane: "west", serves: ["alderford"], entry: "west_exit",
    cashPennies: 400000, load: 80, feeBase: 900, feeUnit: 20, offmapHours: 6, returnHours: 1.5,
  },
  port_alder: {
    id: "harbor_box", name: "Harbor Box Line", lane: "east", serves: ["port_alder"], entry: "east_exit",
    cashPennies: 520000, load: 80, feeBase: 1100, feeUnit: 24, offmapHours: 8, returnHours: 1.5,
  },
};

export const carriers: readonly CarrierRow[] = Object.values(carrierOfTown);

/** From the pickup until the truck is on the road. */
export const loadingHours = 0.25;

export function carrierById(id: string): CarrierRow | undefined {
  return carriers.find((row) => row.id === id);
}

export function carrierFor(town: TradeTown): CarrierRow {
  return carrierOfTown[town];
}

/** The most units of one load. */
export function truckload({ serves, load }: CarrierTerms, population: number): number {
  return Math.floor(load * Math.max(...serves.map((town) => supplyGrowth(town, population))));
}

/** The seller's carrier, or else that of the first town that holds some of the goods. */
export function carrierForOrder({ sellerId, holds }: OrderView): CarrierRow | undefined {
  for (const nodeId of [sellerId, ...holds.map((hold) => hold.nodeId)]) {
    const row = ownValue(carrierOfTown, nodeId);
    if (row) return row;
  }
  return undefined;
}

export function freightFee(carrier: CarrierTerms, units: number): number {
  return carrier.feeBase + carrier.feeUnit * units;
}
