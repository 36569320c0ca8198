import { describe, expect, test } from "vitest";
import type { OrderRequest, RegionalApi } from "../../../api/trade";
import { jsonCopy } from "../../../core/json";
import { createSim } from "../../assembly/create-sim";
import { flatTerrain } from "../../assembly/test-town";
import { tradeTown } from "../test-trade";
import { settleRegionalDay } from "./regional-day";
import { fillFromSupplier } from "./supplier";

describe("the regional market", () => {
  test("a quote names the first thing that stands in its way, with the figures known by then", () => {
    const { sim, nodes } = tradeTown();
    nodes.port_alder.stock.milk = 78;
    nodes.port_alder.budgetLeftPennies = 2000;
    // biome-ignore format: table
    const cases: [Parameters<RegionalApi["quote"]>, object][] = [
      [["constructor", "tin", 0, "up"], { reason: "unknown_node", direction: "up" }],
      [["alderford", "tin", 0, "up"], { reason: "unknown_item" }],
      [["alderford", "milk", 0, "up"], { reason: "bad_direction" }],
      [["alderford", "milk", 2.5, "buy"], { reason: "bad_qty", qty: 2, unitPennies: 0 }],
      [["alderford", "milk", 181, "buy"], { reason: "insufficient_stock", availableUnits: 180, availablePennies: 93600 }],
      [["northline", "milk", 258, "buy"], { ok: true, units: 258, totalPennies: 258 * 600 }],
      [["port_alder", "milk", 5, "sell"], { reason: "insufficient_funds", availableUnits: 2, availablePennies: 1920 }],
      [["port_alder", "milk", 3, "sell"], { reason: "no_room", units: 0, availablePennies: 2400000 }],
      [["port_alder", "milk", 2, "sell"], { ok: true, status: "quoted", totalPennies: 960 }],
    ];
    for (const [args, expected] of cases) expect(sim.regional.quote(...args)).toMatchObject(expected);
    nodes.alderford.closed = true;
    expect(sim.regional.quote("alderford", "milk", 1, "buy").reason).toBe("closed");
    expect(sim.regional.quote("northline", "milk", 79, "buy")).toMatchObject({ ok: false, availableUnits: 78 });
  });

  test("a refused order changes nothing, and a known request id answers its first order", () => {
    const { sim, state } = tradeTown();
    const request = { requestId: "constructor", buyerId: "northline", sellerId: "alderford", item: "milk", qty: 10 };
    const before = JSON.stringify(state.regional);
    // biome-ignore format: table
    const refusals: [Partial<OrderRequest>, string][] = [
      [{ requestId: "x".repeat(65) }, "bad_request"], [{ sellerId: "toString" }, "unknown_node"],
      [{ sellerId: "northline" }, "same_node"], [{ item: "tin" }, "unknown_item"], [{ qty: 1.5 }, "bad_qty"],
      [{ qty: 481 }, "insufficient_funds"], [{ qty: 181 }, "insufficient_stock"],
    ];
    for (const [change, reason] of refusals) expect(sim.regional.order({ ...request, ...change }).reason).toBe(reason);
    expect(sim.regional.order().reason).toBe("bad_request");
    expect(JSON.stringify(state.regional)).toBe(before);

    for (const requestId of ["constructor", "__proto__"]) {
      const first = sim.regional.order({ ...request, requestId });
      expect(first).toMatchObject({ ok: true, repeat: false, status: "awaiting_pickup" });
      const resumed = createSim({ terrain: flatTerrain, state: JSON.stringify(sim.serialize()) });
      expect(resumed.regional.order({ requestId, qty: 3 })).toEqual({ ...first, repeat: true });
    }
  });

  test("Northline holds its own stock first and then its towns', and a cancel puts everything back", () => {
    const { sim, nodes, order } = tradeTown();
    nodes.northline.stock.milk = 5;
    const before = jsonCopy(nodes);
    const id = order(20, { buyerId: "port_alder", sellerId: "northline" });
    expect(nodes.port_alder).toMatchObject({ reservedPennies: 12000, budgetLeftPennies: 108000 });
    nodes.port_alder.budgetLeftPennies = 120000;
    const goods = [
      { nodeId: "northline", item: "milk", units: 5 },
      { nodeId: "alderford", item: "milk", units: 15 },
    ];
    expect(sim.regional.cancel(id).returned).toEqual({ buyerId: "port_alder", pennies: 12000, goods });
    expect(sim.regional.cancel(id)).toMatchObject({ repeat: true, reason: "already_cancelled", returned: null });
    expect(nodes).toEqual(before);
  });

  test("a day is settled once: production stops at the cap, and a cost at an empty purse", () => {
    const { sim, state, nodes } = tradeTown();
    nodes.alderford.stock.milk = 490;
    nodes.northline.cashPennies = 1000;
    const sale = { requestId: "a", nodeId: "alderford", item: "milk", direction: "sell", qty: 5, deadlineAt: 30 };
    sim.regionalTrade.reserve(sale, { bag: {}, wallet: state.player });
    settleRegionalDay(state, 2);
    const book = settleRegionalDay(state, 2);
    expect(book?.produced.alderford).toEqual({ milk: 5, carrot: 44, potato: 40, fish: 0 });
    expect(book?.flows.at(-1)?.pennies).toBe(-1000);
    expect([nodes.alderford.stock.milk, nodes.northline.cashPennies, state.regional.history.length]).toEqual([
      487, 0, 0,
    ]);
  });

  test("the supplier fills what it has, once a day, and orders the rest as far as its cash goes", () => {
    const { ctx, state, nodes } = tradeTown();
    nodes.northline.stock.carrot = 10;
    const request = { day: 1, item: "carrot", wantUnits: 25, unitPennies: 320, budgetPennies: 4000 } as const;
    expect(fillFromSupplier(ctx, request)).toEqual({ units: 10, pennies: 3200 });
    expect(fillFromSupplier(ctx, request)).toEqual({ units: 0, pennies: 0 });

    nodes.alderford.stock.milk = 4;
    nodes.northline.cashPennies = 4 * 520 + 1100 + 3 * (740 + 24) + 700;
    fillFromSupplier(ctx, { ...request, item: "milk", budgetPennies: 99999 });
    expect(state.regional.orders.map(({ requestId, qty }) => [requestId, qty])).toEqual([
      ["nl-d1-restock-carrot-alderford-1", 2],
      ["nl-d1-restock-milk-alderford-1", 4],
      ["nl-d1-restock-milk-port_alder-1", 3],
    ]);
  });
});
