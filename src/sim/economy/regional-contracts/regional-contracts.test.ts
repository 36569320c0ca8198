/*
 * Runs whole trades through a simulated town and checks what the contracts, the broker, the bag
 * and the wallet hold afterwards. Each test gets its own town from a helper, sends requests, lets
 * hours pass with drive and reads the live state. Most of them also add up money and milk wherever
 * these may be, before and after, so that a penny or a lot lost on the way shows even where no
 * single figure is tested. The clock starts at hour 6, from which the expected times and deadlines
 * follow.
 */
import { describe, expect, test } from "vitest";
import type { ContractRefusal, PlayerAdapter } from "../../../api/trade";
import { penniesAbroad, tradeTown, unitsAbroad } from "../test-trade";

/**
 * The deadline falls on a whole hour well past the arrival, so it plays no part unless a test
 * moves it.
 */
const sale = { requestId: "sale", nodeId: "alderford", item: "milk", direction: "sell", qty: 10, deadlineAt: 60 };
const purchase = { ...sale, requestId: "purchase", direction: "buy" };

function trader() {
  const town = tradeTown();
  const { state } = town;
  // The wallet has to be the very object in the state, as the adapter is tested by identity. Of
  // the ten lots in the bag eight are prize and two ordinary.
  const adapter = { bag: { milk: 10 }, prize: { milk: 8 }, wallet: state.player };
  // These are references into the state and not copies, so the tests see each change without
  // fetching them again.
  const { broker, orders } = state.regionalContracts;
  /** Nothing that the trader does may change these. */
  const totals = () => [
    penniesAbroad(state) + Math.round(state.player.money * 100),
    unitsAbroad(state, "milk") + adapter.bag.milk,
  ];
  return { ...town, trade: town.sim.regionalTrade, adapter, broker, orders, totals };
}

describe("the player's regional contracts", () => {
  test("a purchase is paid at once, waits out a storm, and is collected from the broker", () => {
    const { trade, adapter, state, broker, orders, drive, totals } = trader();
    const before = totals();
    trade.reserve(purchase, adapter);
    // The same request again reports a repeat. The next line shows that it took no second payment:
    // 52 dollars for the goods and 11 for the hauling leave 187.
    expect(trade.reserve(purchase, adapter)).toMatchObject({ ok: true, repeat: true });
    expect(state.player.money).toBe(250 - 52 - 11);
    drive(1);
    state.weather.condition = "storm";
    drive(2);
    expect(trade.view().orders[0].shipments[0]).toMatchObject({ status: "blocked", cause: "storm", etaAt: null });
    state.weather.condition = "clear";
    drive(8);
    // From pickup to arrival are 8.25 hours: 2 standing in the storm and 6.25 on the move.
    expect(orders[0]).toMatchObject({ status: "fulfilled", shipments: [{ pickedAt: 6.25, arrivedAt: 14.5 }] });

    const request = { requestId: "c", item: "milk", qty: 10 };
    // Room for nine refuses all ten rather than handing over a part. A refusal writes no receipt,
    // so the same request id still works on the next line.
    expect(trade.collect(request, { ...adapter, room: () => 9 })).toEqual({ ok: false, reason: "bag_full" });
    trade.collect(request, adapter);
    expect(trade.collect(request, adapter)).toMatchObject({ repeat: true });
    expect([adapter.bag.milk, broker.stock.milk, broker.escrowPennies, totals()]).toEqual([20, 0, 0, before]);
  });

  test("a sale in parts: one is paid, one turns back on the road, one never leaves, and the prize marks come home", () => {
    const { trade, adapter, state, broker, orders, nodes, drive, totals } = trader();
    const before = totals();
    trade.reserve(sale, adapter);
    for (const qty of [4, 3, 2]) trade.ship("vc-o-1", { requestId: `part${qty}`, qty }, adapter);
    // Ordinary lots go first. The part of 4 takes the 2 ordinary ones and 2 prize, the next 3
    // prize and the last 2 prize, which leaves a single prize lot.
    expect([adapter.bag.milk, adapter.prize.milk]).toEqual([1, 1]);
    drive(11);
    expect(orders[0]).toMatchObject({ status: "partial", paidPennies: 1600 });
    expect(trade.cancel("vc-o-1")).toMatchObject({ repeat: false, order: { status: "returning" } });
    expect(trade.cancel("vc-o-1")).toMatchObject({ repeat: true });
    drive(4);
    // The 5 returned are the 3 that turned round on the road and the 2 that never left. The 1
    // cancelled was never shipped.
    expect(orders[0]).toMatchObject({ status: "cancelled", delivered: 4, returned: 5, cancelled: 1, heldQty: 0 });
    // Cancelled at hour 17, the load is home at hour 20.
    expect(orders[0].shipments[1].arrivedAt).toBe(20);
    // The cash is 4 lots sold at 400 pennies, and 940 of hauling given back for the part that
    // never left. The part that turned round gets no hauling back.
    expect(broker).toMatchObject({ cashPennies: 1600 + 940, escrowPennies: 0, prize: { milk: 5 } });

    trade.collect({ requestId: "c", item: "milk", qty: 5, cash: true }, adapter);
    // Hauling for the three parts came to 28.80 dollars, and the broker hands over 25.40: 250 -
    // 28.80 + 25.40 = 246.60.
    expect([adapter.bag.milk, adapter.prize.milk, state.player.money]).toEqual([6, 6, 246.6]);
    expect([nodes.alderford.reservedPennies, totals()]).toEqual([0, before]);
  });

  test("a deadline refunds a purchase on a blocked lane, and lets one that is rolling arrive", () => {
    const { trade, adapter, broker, orders, drive, totals } = trader();
    const before = totals();
    trade.setRoute("port_alder", true, "x".repeat(150));
    trade.reserve({ ...purchase, deadlineAt: 9 }, adapter);
    trade.reserve({ ...purchase, requestId: "east", nodeId: "port_alder", qty: 2, deadlineAt: 9 }, adapter);
    drive(1);
    expect(orders[1].shipments[0].cause).toHaveLength(100);
    drive(8);
    expect(orders).toMatchObject([
      { status: "expired", returned: 10 },
      { status: "expired", cancelled: 2 },
    ]);
    // The load on the road came in after the deadline, and its ten lots lie with the broker. The
    // blocked one gives back both its goods, 2 at 740 pennies, and its hauling of 1148.
    expect([broker.stock.milk, broker.cashPennies, totals()]).toEqual([10, 2 * 740 + 1148, before]);
  });

  test("three purchases a day never use the book up, and its accounts still balance", () => {
    const { trade, adapter, state, broker, orders, nodes, drive, totals } = trader();
    // Plenty of money and milk, so that only the size of the book can get in the way.
    state.player.money = 1e5;
    nodes.alderford.stock.milk = 1000;
    const before = totals();
    for (let number = 1; number <= 200; number++) {
      const deadlineAt = state.t + 48;
      const request = { ...purchase, requestId: `p${number}`, qty: 1, deadlineAt };
      expect(trade.reserve(request, adapter)).toMatchObject({ ok: true, repeat: false });
      drive(8);
    }
    // With room for 128, contracts 73 to 200 remain. The broker still has all 200 lots, so
    // forgetting a contract does not touch its goods.
    expect([orders.length, orders[0].id, broker.stock.milk, totals()]).toEqual([128, "vc-o-73", 200, before]);
    // Only what is over makes room.
    for (const contract of orders) contract.closed = false;
    expect(trade.reserve({ ...purchase, deadlineAt: state.t + 48 }, adapter)).toMatchObject({ reason: "book_full" });
  });

  test("a bad request gets its reason and changes nothing", () => {
    const { trade, adapter, state } = trader();
    // A sale may promise more than the bag holds, since goods are taken only when a part is
    // shipped. The id is also the name of a member that plain objects inherit, so a lookup by key
    // would find something where there is nothing.
    trade.reserve({ ...sale, requestId: "constructor", qty: 20, deadlineAt: 6 + 168 }, adapter);
    trade.reserve(purchase, adapter);
    // Kept as text because the state is changed in place, and a kept reference would change along
    // with it.
    const snapshot = () => JSON.stringify([state.regionalContracts, state.regional, adapter]);
    const before = snapshot();
    const reserve = (change: object, lent: PlayerAdapter = adapter) => trade.reserve({ ...sale, ...change }, lent);
    const ship = (qty: number, id = "vc-o-1") => trade.ship(id, { requestId: "s", qty }, adapter);
    const collect = (change: object) => trade.collect({ requestId: "c", ...change }, adapter);
    // biome-ignore format: table
    const cases: [object, ContractRefusal][] = [
      [Reflect.apply(trade.reserve, null, []), "bad_request"], [reserve({ requestId: "-a" }), "bad_request"],
      [reserve({ requestId: "constructor" }), "request_conflict"], [reserve({ requestId: "pickup:vc-o-2" }), "request_conflict"],
      [reserve({}, { ...adapter, wallet: { money: 9 } }), "player_adapter_required"],
      [reserve({ nodeId: "northline" }), "unknown_town"], [reserve({ item: "fish" }), "unsupported_item"],
      [reserve({ direction: "lend" }), "bad_direction"], [reserve({ qty: 81 }), "whole_lots_only"],
      [reserve({ qty: "5" }), "whole_lots_only"], [reserve({ deadlineAt: 20.1 }), "bad_deadline"],
      [reserve({ deadlineAt: 174.25 }), "bad_deadline"], [reserve({ deadlineAt: 6 }), "bad_deadline"],
      [reserve({ nodeId: "port_alder", qty: 71 }), "no_room"], [reserve({ direction: "buy", qty: 40 }), "insufficient_player_cash"],
      [ship(1, "constructor"), "unknown_contract"], [ship(1, "vc-o-2"), "contract_closed"], [ship(21), "whole_lots_only"],
      [ship(11), "insufficient_bag_goods"], [collect({ qty: 1 }), "whole_lots_only"],
      [collect({ item: "milk", qty: 1 }), "insufficient_broker_goods"], [collect({ cash: true }), "nothing_to_collect"],
      [trade.setRoute("northline", true), "bad_route"],
    ];
    // The requests already ran, in order, while the table was built, so the one snapshot after
    // this covers them all.
    expect(cases.map(([result]) => result)).toEqual(cases.map(([, reason]) => ({ ok: false, reason })));
    expect(snapshot()).toBe(before);
  });
});
