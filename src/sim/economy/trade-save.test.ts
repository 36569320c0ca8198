/*
 * Checks that the five trade sections of a town survive saving and loading. One busy town is
 * played once and its save kept as text; loadWith parses that text, applies a change and builds a
 * new sim from it. The tests cover four cases: an untouched save comes back identical, absent
 * sections are made anew, a section of the wrong form stops the load, and single bad entries are
 * mended with a warning. None of the tests may change busyState, because later ones compare
 * against it.
 */
import { afterEach, beforeAll, describe, expect, test, vi } from "vitest";
import { createSim } from "../assembly/create-sim";
import { flatTerrain, testTown } from "../assembly/test-town";
import type { SimState } from "../kernel/state";

const sections = ["localMarket", "regional", "regionalContracts", "freight", "tradeEffects"] as const;
/**
 * The sections go into an array in a fixed order, and JSON text keeps the order of keys, so a
 * comparison also catches fields that were rebuilt in another order.
 */
const tradeText = (state: SimState) => JSON.stringify(sections.map((key) => state[key]));
let busyText = "";
let busyState: SimState;

/** Loads the busy town after a change to its save. */
function loadWith(change: (save: SimState) => void): SimState {
  // Each call parses the text again, so one test's damage cannot reach the next.
  const save = JSON.parse(busyText);
  change(save);
  return createSim({ terrain: flatTerrain, state: save })._state();
}

// Fills the sections with varied records before saving: a sale of 9 milk is reserved, shipped in
// parts of 4 and 5, and then cancelled, and 2 milk are collected for cash. The sim is not stepped
// after the save, so busyState still matches the text.
beforeAll(() => {
  const { sim, state } = testTown();
  sim.step(66.5);
  const adapter = { bag: { milk: 9 }, prize: { milk: 9 }, wallet: state.player };
  const sale = { requestId: "a", nodeId: "port_alder", item: "milk", direction: "sell", qty: 9, deadlineAt: 200 };
  sim.regionalTrade.reserve(sale, adapter);
  for (const qty of [4, 5]) sim.regionalTrade.ship("vc-o-1", { requestId: `part${qty}`, qty }, adapter);
  sim.step(1);
  sim.regionalTrade.cancel("vc-o-1");
  sim.regionalTrade.collect({ requestId: "c", item: "milk", qty: 2, cash: true }, adapter);
  busyText = JSON.stringify(sim.serialize());
  busyState = state;
});
afterEach(() => vi.restoreAllMocks());

describe("trade in a saved town", () => {
  test("sound records come back as they were, key order included, and nothing is logged", () => {
    const warn = vi.spyOn(console, "warn");
    // Makes sure that the town holds at least one load with a route; without it, the round trip
    // would pass while leaving that part of a shipment untested.
    expect(busyState.freight.shipments.some((shipment) => shipment.route)).toBe(true);
    expect(tradeText(loadWith(() => {}))).toBe(tradeText(busyState));
    expect(warn).not.toHaveBeenCalled();
  });

  test("sections that are absent are made fresh", () => {
    const state = loadWith((save) => {
      // Reflect.deleteProperty is used because TypeScript does not let `delete` remove a key that
      // the type requires.
      for (const key of sections) Reflect.deleteProperty(save, key);
    });
    expect([state.regional.seq, state.freight.seq, state.tradeEffects.settledDay]).toEqual([1, 1, 0]);
  });

  // biome-ignore format: table
  test.each<[string, (save: SimState) => void]>([
    ["localMarket", (save) => Object.assign(save, { localMarket: [] })],
    ["regional.nodes.northline", (save) => Reflect.deleteProperty(save.regional.nodes, "northline")],
    ["regionalContracts.broker", (save) => Reflect.deleteProperty(save.regionalContracts, "broker")],
    ["freight.shipments", (save) => Object.assign(save.freight, { shipments: {} })],
    ["tradeEffects", (save) => Object.assign(save, { tradeEffects: null })],
  ])("a broken %s is reported, not replaced", (path, change) => {
    // The error must quote the path, so that the message tells which part of the save is broken.
    // This is the opposite of an absent section, which is replaced without complaint.
    expect(() => loadWith(change)).toThrow(`"${path}"`);
  });

  test("single bad entries are mended and logged, and the rest survives", () => {
    const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
    const { regional, freight, regionalContracts, tradeEffects } = loadWith((save) => {
      // Each change breaks one entry and leaves its neighbours sound: a load with a status that
      // does not fit it, a carrier holding a load that does not exist, a negative sequence number,
      // a null order, negative cash and a quantity of 81.
      Object.assign(save.freight.shipments[0], { status: "in_transit", truckId: 2000002 });
      Object.assign(save.freight.carriers[0], { phase: "outbound", shipmentId: "fr-999999" });
      Object.assign(save.regional, { seq: -3, orders: [null, ...save.regional.orders] });
      Object.assign(save.regional.nodes.alderford, { cashPennies: -5 });
      save.regionalContracts.orders.push({ ...save.regionalContracts.orders[0], qty: 81 });
      Object.assign(save.tradeEffects, { last: { goods: 3 }, factors: { milk: 9 } });
    });
    expect(freight).toMatchObject({
      truckSeq: 2000010,
      carriers: [{ phase: "idle" }, { phase: busyState.freight.carriers[1].phase }],
    });
    expect(freight.shipments[0].status).toBe("delivered");
    expect(regional).toMatchObject({ seq: busyState.regional.seq, nodes: { alderford: { cashPennies: 0 } } });
    // The added order is gone and the rest is untouched, so the section equals the one before the
    // damage.
    expect(regionalContracts).toEqual(busyState.regionalContracts);
    expect(tradeEffects).toMatchObject({ last: null, factors: { milk: 1.28, fish: 1 } });
    // Many entries were damaged, but they lie in four sections, and four warnings are expected in
    // all.
    expect(warn).toHaveBeenCalledTimes(4);
  });
});
