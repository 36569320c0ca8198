// For tests: a small town in fair weather whose trucks can be driven without running the rest of it.

import type { OrderRequest, Staple } from "../../api/trade";
import { totalOf } from "../../core/math";
import { testTown } from "../assembly/test-town";
import type { SimState } from "../kernel/state";
import { tickHours, ticksPerHour } from "../kernel/state";
import { syncFreight } from "./freight/advance";
import { advanceRegionalContracts } from "./regional-contracts/contract-trucks";

export function tradeTown() {
  const town = testTown();
  const { ctx, state, setClock } = town;
  state.stats.population = 105;
  Object.assign(state.weather, { snowCm: 0, condition: "clear", rainRate: 0 });
  /** Runs freight and the player's contracts, a tick at a time. */
  const drive = (hours: number) => {
    for (let tick = 0; tick < hours * ticksPerHour; tick++) {
      setClock(1, state.t + tickHours);
      syncFreight(ctx);
      advanceRegionalContracts(ctx);
    }
    ctx.views.renew();
  };
  /** Places an order of Northline's with Alderford, unless told otherwise, and answers its id. */
  const order = (qty: number, terms: Partial<OrderRequest> = {}) => {
    const request = {
      requestId: `r${state.regional.seq}`,
      buyerId: "northline",
      sellerId: "alderford",
      item: "milk",
      qty,
    };
    return town.sim.regional.order({ ...request, ...terms }).order?.id ?? "refused";
  };
  return { ...town, drive, order, nodes: state.regional.nodes };
}

/** Every penny beyond the valley, and at the broker. */
export function penniesAbroad({ regional, freight, regionalContracts: { broker } }: SimState): number {
  const nodes = Object.values(regional.nodes).map((node) => node.cashPennies + node.reservedPennies);
  return totalOf([
    ...nodes,
    ...freight.carriers.map((carrier) => carrier.cashPennies),
    broker.cashPennies,
    broker.escrowPennies,
  ]);
}

/** Every unit of a staple beyond the valley, on a truck, and at the broker. */
export function unitsAbroad({ regional, freight, regionalContracts }: SimState, item: Staple): number {
  const contracts = regionalContracts.orders.filter((contract) => contract.item === item);
  return totalOf([
    ...Object.values(regional.nodes).map((node) => node.stock[item] + node.reserved[item]),
    ...freight.shipments.map(({ cargo }) => (cargo?.item === item ? cargo.units : 0)),
    ...contracts.flatMap((contract) => contract.shipments.map((shipment) => shipment.cargoUnits)),
    regionalContracts.broker.stock[item],
  ]);
}
