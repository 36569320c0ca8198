// Northline Foods. It sells the supermarket what lies in its warehouse tonight, and orders from the towns what it
// could not deliver. So the shelf always runs a day behind the trucks.

import type { Staple, TradeTown } from "../../../api/trade";
import { positivePart } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { syncFreight } from "../freight/advance";
import { carrierFor, truckload } from "../freight/carriers";
import { dispatchFreight } from "../freight/dispatch";
import { placeRegionalOrder } from "./orders";
import { settleRegionalDay } from "./regional-day";
import { northlineBacking, regionalNodes } from "./regional-nodes";
import { addPennies } from "./regional-state";

export interface FillRequest {
  day: number;
  item: Staple;
  wantUnits: number;
  unitPennies: number;
  budgetPennies: number;
}

/** The most loads of one good from one town in a day. */
const restockSlots = 8;

/** Once a day for each good. The caller puts the units on the shelf, and owes the pennies. */
export function fillFromSupplier(ctx: SimContext, request: FillRequest): { units: number; pennies: number } {
  const { day, item, wantUnits, unitPennies, budgetPennies } = request;
  const nothing = { units: 0, pennies: 0 };
  const book = settleRegionalDay(ctx.S, day);
  if (book?.day !== day) return nothing;
  syncFreight(ctx);
  const { northline } = ctx.S.regional.nodes;
  if (unitPennies < 1 || northline.closed || book.fills.some((fill) => fill.item === item)) return nothing;
  const affordable = Math.min(Math.floor(wantUnits + 1e-9), Math.floor(budgetPennies / unitPennies));
  if (affordable < 1) return nothing;

  const units = Math.min(affordable, northline.stock[item]);
  const pennies = units * unitPennies;
  if (units >= 1) {
    northline.stock[item] -= units;
    addPennies(northline, pennies);
    const from = [{ nodeId: "northline" as const, units, pennies: 0 }];
    book.fills.push({ id: `rm-d${day}-fill-${item}`, day, item, units, costPennies: 0, invoicePennies: pennies, from });
  }
  restockNorthline(ctx, day, item, affordable - units);
  return { units, pennies };
}

/** A load's request id names its day and slot, so asking twice orders nothing twice. */
function restockNorthline(ctx: SimContext, day: number, item: Staple, units: number): void {
  let wanted = units;
  for (const town of northlineBacking[item]) {
    for (let slot = 1; slot <= restockSlots && wanted >= 1; slot++) {
      const requestId = `nl-d${day}-restock-${item}-${town}-${slot}`;
      const qty = restockQty(ctx.S, town, item, wanted);
      // A known request answers its order before the quantity is looked at; a new one of nothing is refused.
      const { order } = placeRegionalOrder(ctx, { requestId, buyerId: "northline", sellerId: town, item, qty });
      if (!order) break;
      if (order.released) continue;
      if (dispatchFreight(ctx, order.id).status === "blocked") return;
      wanted -= order.qty;
    }
  }
}

/** Never more than Northline's cash pays for, goods and hauling together. */
function restockQty({ regional: { nodes }, stats }: SimState, town: TradeTown, item: Staple, wanted: number): number {
  const { cashPennies, budgetLeftPennies } = nodes.northline;
  const carrier = carrierFor(town);
  const { feeBase, feeUnit } = carrier;
  const ask = regionalNodes[town].schedule.askPennies[item];
  const payable = Math.floor(Math.min((cashPennies - feeBase) / (ask + feeUnit), budgetLeftPennies / ask));
  return positivePart(Math.min(wanted, nodes[town].stock[item], truckload(carrier, stats.population), payable));
}
