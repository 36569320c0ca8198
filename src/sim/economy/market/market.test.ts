import { describe, expect, test } from "vitest";
import { createSim } from "../../assembly/create-sim";
import { enact, flatTerrain, testTown } from "../../assembly/test-town";
import type { SimState } from "../../kernel/state";
import { updateImportPrices } from "./import-prices";
import { closeMarketDay } from "./market-day";

/** Wheat imports at $100 onto an empty shelf, in a town of 105. */
function plainMarket() {
  const town = testTown();
  const { market, firms, stats } = town.state;
  Object.assign(market, { localPremium: 1, foodIndex: 1, goodsIndex: 1 });
  market.importPrice.wheat = 100;
  firms.supermarket.inventory.wheat = 0;
  stats.population = 105;
  return { ...town, market: town.sim.market };
}

describe("prices", () => {
  test("a new town has two weeks of prices that end at today's", () => {
    const { market } = testTown().sim;
    const history = market.history("wheat");
    expect(history).toHaveLength(14);
    expect(history[13]).toBeCloseTo(market.price("wheat"), 1);
    expect(Math.abs(market.trend("beef"))).toBeLessThan(0.02);
    expect([market.cpiHistory[0], market.cpiHistory[13]]).toEqual([0.9948, 1]);
  });

  // biome-ignore format: table
  test.each<[string, (state: SimState) => unknown, number]>([
    ["a day and a half on the shelf", (state) => (state.firms.supermarket.inventory.wheat = 90), 100],
    ["two and a half", (state) => (state.firms.supermarket.inventory.wheat = 150), 74.07],
    ["a closed supermarket", (state) => (state.firms.supermarket.closed = true), 70],
    ["food security", (state) => enact(state, "food_security"), 120],
    ["the grocer's favour", (state) => (state.quests.perks.rosa = 1), 108],
    ["a business that buys local", (state) => (state.own.buyLocal = true), 106],
  ])("produce with %s", (_, change, expected) => {
    const { state, market } = plainMarket();
    change(state);
    expect(market.price("wheat")).toBe(expected);
  });

  // biome-ignore format: table
  test.each<[string, (state: SimState) => unknown, number]>([
    ["wheat", (state) => (state.eco.cropYield = 0.5), 2 ** 1.4],
    ["calf", (state) => (state.eco.cropYield = 0.5), 2 ** (0.75 * 0.6)],
    ["fish", (state) => Object.assign(state.hydro, { algae: 0.8, lakeChem: 2 }), 0.55 * 0.65],
    ["mask", (state) => (state.market.smogDemand = 1), 2.8],
    ["sapling", (state) => enact(state, "reforestation"), 0.55],
    ["seed_corn", (state) => (state.econ.tech.hardySeeds = true), 1.12],
    ["coal", (state) => (state.mine.status = "operating"), 0.85],
  ])("the import price of %s follows the valley", (item, change, factor) => {
    const { ctx, state } = plainMarket();
    state.eco.cropYield = 1;
    Object.assign(state.hydro, { algae: 0, lakeChem: 0 });
    updateImportPrices(ctx);
    const before = state.market.importPrice[item];
    change(state);
    updateImportPrices(ctx);
    expect(state.market.importPrice[item] / before).toBeCloseTo(factor, 9);
  });

  test("a glut of crafted goods lowers their price, and wears off at the close", () => {
    const { ctx, state, market } = plainMarket();
    market.sell("bread", 25);
    expect(market.price("bread")).toBe(14);
    market.sell("bread", 25);
    expect(market.price("bread")).toBe(9.33);
    closeMarketDay(ctx);
    expect(state.market).toMatchObject({ craftStock: { bread: 36 }, soldValueToday: 0 });
    expect(state.market.hist.wheat.at(-1)).toBe(market.price("wheat"));
  });
});

describe("trading", () => {
  test("a large sale walks down the price in eight slices, and earns only so much reputation", () => {
    const { state, market } = plainMarket();
    // Slices of 20: the last three meet a shelf of 100, 120 and 140.
    const money = 20 * (500 + 94.49 + 85.11 + 77.42);
    expect(market.sell("wheat", 160.9)).toEqual({ ok: true, money: expect.closeTo(money, 6), price: 94.63 });
    market.sell("wheat", 1e9);
    expect(state.farmToday.sold.wheat).toBe(100160);
    expect(state.player.reputation).toBeCloseTo(10.6, 9);
  });

  test("the town pays the surcharge for food security", () => {
    const { state, market } = plainMarket();
    enact(state, "food_security");
    market.sell("wheat", 1);
    const { player, firms, gov } = state;
    expect([player.money, firms.supermarket.acc.exp["local produce"], gov.acc.farmSubsidy]).toEqual([370, 100, 20]);
  });

  test("a good goes to the first of its buyers that is open, and the shop's own at half the price", () => {
    const { state, market } = plainMarket();
    expect(market.sell("venison", 1)).toMatchObject({ buyerId: "diner", money: 9 });
    expect(state.firms.diner.acc.rev["sales of the farmer's goods"]).toBe(13.5);
    state.firms.diner.closed = true;
    expect(market.crafted.find(({ item }) => item === "venison")?.buyer).toBe(state.firms.restaurant.name);
    state.market.importPrice.axe = 30;
    expect(market.sell("axe", 2)).toMatchObject({ money: 30 });
  });

  test("a tool is bought only where another can be had", () => {
    const listed = plainMarket().market.crafted.map(({ item }) => item);
    expect(["hoe", "can", "axe", "pickaxe", "rifle"].filter((tool) => listed.includes(tool))).toEqual([
      "axe",
      "pickaxe",
      "rifle",
    ]);
  });

  test("the last cent buys, and the shops feel it", () => {
    const { state, market } = plainMarket();
    state.market.importPrice.truck = 125;
    expect(market.buy("truck", 2)).toEqual({ ok: true, cost: 250 });
    expect([state.player.money, state.growth.carToday]).toEqual([0, 75]);
    expect(market.buy("truck", 1)).toEqual({ ok: false, cost: 125, reason: "Not enough money (need $125.00)." });
  });

  test("junk costs what the list says to haul away", () => {
    const { state, market } = plainMarket();
    const { fee = 0, hauler } = market.crafted.find(({ item }) => item === "old_boot")?.trash ?? {};
    expect(market.dispose("old_boot", 1)).toEqual({ ok: true, fee, hauler });
    expect(state.player.money).toBe(250 - fee);
    expect(state.trash.playerTons).toBeCloseTo(0.5 / 90, 9);
  });

  test("a refusal changes nothing", () => {
    const { sim, market } = plainMarket();
    const before = JSON.stringify(sim.serialize());
    // biome-ignore format: table
    const refusals = [
      [market.sell("wheat", Number.NaN), "Nothing to sell."],
      [market.sell("logs", 0.9), "The market does not buy that."],
      [market.sell("calf", 1), "The market does not buy that."],
      [market.sell("constructor", 1), "The market does not buy that."],
      [market.sell("old_boot", 1), "Nobody in Dazediraz is buying old boot right now."],
      [market.buy("wheat", 1), "Not for sale."],
      [market.buy("feed", Number.NaN), "Invalid quantity."],
      [market.dispose("bread", 1), "That isn't trash."],
      [market.dispose("old_boot", Number.NaN), "That isn't trash."],
      [market.dispose("old_boot", 1e6), expect.stringMatching(/^Hauling it away costs \$\d+\.00 and you don't have it/)],
    ];
    for (const [result, reason] of refusals) expect(result).toMatchObject({ ok: false, reason });
    expect([market.price("constructor"), market.trend("constructor"), market.history("constructor")]).toEqual([
      0,
      0,
      [],
    ]);
    expect(JSON.stringify(sim.serialize())).toBe(before);
  });
});

test("a save gets the goods that it lacks, and is refused for a price of the wrong kind", () => {
  const save = JSON.parse(JSON.stringify(testTown().sim.serialize()));
  for (const map of ["prices", "importPrice", "hist", "noise"]) delete save.market[map].skiff;
  const { market } = createSim({ terrain: flatTerrain, state: save });
  expect([market.price("skiff"), market.history("skiff")]).toEqual([1400, new Array(14).fill(1400)]);
  save.market.prices.wheat = "3";
  expect(() => createSim({ terrain: flatTerrain, state: save })).toThrow("market.prices.wheat");
});
