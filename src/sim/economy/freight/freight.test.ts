/*
 * Plays freight through a small trade town: orders are placed and dispatched, the clock is driven
 * on, and then the book, the stocks and the cash are compared with exact numbers. The clock starts
 * at hour 6, from which the expected times are counted. Most loads here go with Alderford's
 * carrier, so its fees and hours in the carrier table set the figures, and a change to that table
 * or to the loading time changes them too. Some tests write straight into the state to set up
 * cash, snow or a full book.
 */
import { describe, expect, test } from "vitest";
import { penniesAbroad, tradeTown } from "../test-trade";
import { advanceFreight } from "./advance";

describe("freight", () => {
  test("a load is paid at its pickup, drives the valley's road on one route, and is stocked at its delivery", () => {
    const { sim, state, nodes, order, drive } = tradeTown();
    const pennies = penniesAbroad(state);
    const { status, feePennies, shipment } = sim.freight.dispatch(order(80));
    // The carrier is idle, so the load is picked up within the dispatch. The fee is 900 + 20 * 80
    // = 2500.
    expect([status, feePennies]).toEqual(["picked_up", 2500]);
    // Loading ends at 6 + 0.25 = 6.25, and six hours off the map bring the truck to the valley at
    // 12.25.
    expect(shipment).toMatchObject({ id: "fr-000001", truckId: 1000005, transitAt: 6.25, localAt: 12.25 });
    expect(nodes.alderford.cashPennies).toBe(1800000 + 80 * 520);

    const trucks = () => sim.trucks().filter((truck) => truck.kind === "regional");
    // It is 12 now, a quarter of an hour before the truck enters the valley.
    drive(6);
    expect(trucks()).toEqual([]);
    drive(0.25);
    const [{ route, routeEnd }] = trucks();
    drive(0.25);
    // The very same array is wanted, not an equal one, because traffic knows the trip by it.
    expect(trucks()[0].route).toBe(route);
    drive(routeEnd - state.t);
    expect(trucks()).toEqual([]);
    expect(state.freight.shipments[0]).toMatchObject({ status: "delivered", route: null, cargo: null });
    // The total is that of the start: paying for goods and fee moved money around but neither made
    // nor lost any.
    expect([nodes.northline.stock.milk, penniesAbroad(state)]).toEqual([80, pennies]);
  });

  test("one late advance plays every event at its own time", () => {
    const [ticked, jumped] = [tradeTown(), tradeTown()];
    for (const { sim, order } of [ticked, jumped]) {
      for (const item of ["milk", "carrot", "potato"]) sim.freight.dispatch(order(10, { item, buyerId: "port_alder" }));
    }
    ticked.drive(40);
    // One call covers the 40 hours from 6 to 46 that the other town was driven through.
    advanceFreight(jumped.state, 46);
    // The pickups are 7.75 hours apart: 0.25 of loading, 6 off the map and 1.5 for the way back.
    expect(jumped.state.freight.shipments.map(({ pickupAt }) => pickupAt)).toEqual([6, 13.75, 21.5]);
    expect(jumped.state.freight).toEqual(ticked.state.freight);
    expect(jumped.state.regional).toEqual(ticked.state.regional);
  });

  test("a blocked load keeps its record, and goes when it is dispatched again", () => {
    const { sim, nodes, order, drive } = tradeTown();
    expect(sim.freight.dispatch("nothing")).toMatchObject({ status: "gone", reason: "unknown_order" });
    // One unit over the load of 80. The refused shipment still uses up the first id, which is why
    // the last one below is number three.
    expect(sim.freight.dispatch(order(81))).toMatchObject({ ok: false, status: "blocked", reason: "capacity" });
    const [first, second] = [order(5), order(5)];
    sim.freight.dispatch(first);
    expect(sim.freight.dispatch(first)).toMatchObject({ ok: true, repeat: true });
    expect(sim.freight.dispatch(second).status).toBe("queued");
    // One penny short of the fee for five units, 900 + 20 * 5 = 1000. The first load was paid at
    // its pickup, so this stops only the second, whose turn comes during the drive.
    nodes.northline.cashPennies = 999;
    drive(12);
    expect(sim.freight.dispatch(second)).toMatchObject({ ok: false, repeat: true, reason: "insufficient_funds" });
    nodes.northline.cashPennies = 1000;
    // The id is the old one, but the queue time is that of the new request, 6 + 12 = 18.
    expect(sim.freight.dispatch(second).shipment).toMatchObject({ id: "fr-000003", status: "picked_up", queuedAt: 18 });
  });

  test("full books let go of what is over, and the next load still arrives", () => {
    const { sim, state, nodes, order, drive } = tradeTown();
    sim.freight.dispatch(order(1));
    drive(24);
    const [oldOrder, oldLoad] = [state.regional.orders[0], state.freight.shipments[0]];
    // The delivered load and 3999 copies of it fill both books to the limit of 4000. Being over,
    // the copies may be let go.
    for (let number = 2; number <= 4000; number++) {
      state.regional.orders.push({ ...oldOrder, id: `o${number}`, requestId: `old${number}` });
      state.freight.shipments.push({ ...oldLoad, id: `s${number}`, orderId: `o${number}` });
    }
    for (let load = 0; load < 3; load++) {
      expect(sim.freight.dispatch(order(2))).toMatchObject({ ok: true, repeat: false });
      drive(24);
    }
    const { regional, freight } = state;
    // Milk for Northline is one unit from the first load and two from each of the three later
    // ones.
    expect([regional.orders.length, freight.shipments.length, nodes.northline.stock.milk]).toEqual([4000, 4000, 7]);
    // Three new loads pushed out the three oldest records: the first real one and the copies 2 and
    // 3.
    expect([regional.orders[0].id, freight.shipments[0].id]).toEqual(["o4", "s4"]);
  });

  test("a load cancelled on the road still arrives, and one cancelled in the queue never leaves", () => {
    const { sim, state, nodes, order, drive } = tradeTown();
    const [rolling, waiting] = [order(7), order(9)];
    // The first takes the only truck that serves this town, so the second has to wait in the
    // queue.
    for (const id of [rolling, waiting]) sim.freight.dispatch(id);
    expect(sim.regional.cancel(rolling)).toMatchObject({ status: "returning", repeat: false, returned: null });
    expect(sim.regional.cancel(rolling).reason).toBe("already_returning");
    expect(sim.regional.cancel(waiting).returned?.pennies).toBe(9 * 520);
    drive(24);
    expect(sim.regional.cancel(rolling).reason).toBe("already_delivered");
    expect(state.freight.shipments.map(({ status }) => status)).toEqual(["delivered", "cancelled"]);
    expect([nodes.northline.stock.milk, nodes.alderford.stock.milk]).toEqual([7, 173]);
  });

  // The limit itself is tested: below 20 cm the carrier is held for the player's purchase and the
  // load waits, while at 20 cm it goes at once.
  test.each([
    [19.9, "queued"],
    [20, "picked_up"],
  ])("the carrier is the player's first: in %d cm of snow a load is %s", (snowCm, status) => {
    const { sim, state, order } = tradeTown();
    state.weather.snowCm = snowCm;
    const purchase = { requestId: "a", nodeId: "alderford", item: "milk", direction: "buy", qty: 1, deadlineAt: 30 };
    // Reserved before the dispatch, since an idle carrier would otherwise leave with the load in
    // the same call.
    sim.regionalTrade.reserve(purchase, { bag: {}, wallet: state.player });
    expect(sim.freight.dispatch(order(5)).status).toBe(status);
  });

  test("a load of the player's passes those that were queued before it", () => {
    const { sim, state, order, drive } = tradeTown();
    for (const id of [order(5), order(6)]) sim.freight.dispatch(id);
    // By now the first load is on the truck and the second is queued, so the player's purchase is
    // the last to ask.
    drive(1);
    const purchase = { requestId: "a", nodeId: "alderford", item: "milk", direction: "buy", qty: 1, deadlineAt: 30 };
    sim.regionalTrade.reserve(purchase, { bag: {}, wallet: state.player });
    drive(16);
    expect(state.regionalContracts.orders[0].delivered).toBe(1);
  });
});
