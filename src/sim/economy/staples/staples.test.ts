/*
 * Tests the staples from penny arithmetic up to the larder, the shop's nightly close, the supply
 * from the region and the mood of hungry homes. Most cases start from oneHome, which opens a day's
 * book, and then call the daily steps by hand in the order the game needs: shop or eat, close the
 * book, then read the views. The larder and the shop are live objects of the state, so a test sees
 * changes in them without fetching them again. Expected numbers follow from the needs, prices and
 * spoilage shares, and shift when those do.
 */
import { describe, expect, test } from "vitest";
import { roundTo } from "../../../core/math";
import { isResident } from "../../common/citizens-state";
import { settleRegionalDay } from "../regional/regional-day";
import { tradeTown } from "../test-trade";
import { markFoodInsecure, syncMissedMeals, unfedStaples } from "../trade-effects/missed-meals";
import { closeTradeDay } from "../trade-effects/trade-day";
import { localMarketDaily, takeStapleRevenue } from "./day-book";
import { buyStaples, eatFromLarder } from "./larders";
import { larderOf } from "./local-market-state";
import { affordableUnits, apportion, shopImportBudget } from "./penny-math";
import { roundStaples, zeroStaples } from "./staples";

/** A town of one home with two adults and a child, an empty larder, and an open book. */
function oneHome() {
  const town = tradeTown();
  const { ctx, state } = town;
  state.citizens = state.citizens.filter(isResident).slice(0, 3);
  // The ages come out as 40, 25 and 10, which makes two adults and a child.
  for (const [index, citizen] of state.citizens.entries())
    Object.assign(citizen, { homeId: "home", age: 40 - 15 * index });
  state.localMarket.larders = {};
  Object.assign(state.market.prices, { milk: 6, carrot: 4, potato: 3 });
  const shop = state.firms.supermarket;
  Object.assign(shop.inventory, { milk: 10, carrot: 40, potato: 45 });
  // Opens the book last, after the prices and the stock are set, so that the day starts from these
  // figures.
  localMarketDaily(ctx);
  return { ...town, shop, people: state.citizens, larder: larderOf(state.localMarket, "home") };
}

describe("staples", () => {
  test("pennies are split and spent whole", () => {
    // The exact shares are 37.5, 29.17 and 33.33. Rounded down they make 99, and the penny left
    // over goes to milk, which has the largest remainder.
    expect(apportion(100, { milk: 0.18, carrot: 0.14, potato: 0.16 })).toEqual({ milk: 38, carrot: 29, potato: 33 });
    expect(apportion(5, { milk: 1, carrot: 1, potato: 1 })).toEqual({ milk: 2, carrot: 2, potato: 1 });
    expect(apportion(Number.NaN, { milk: 1, carrot: 1, potato: 1 })).toEqual(zeroStaples());
    expect(affordableUnits(0.1, 250, 600)).toEqual({ units: 0.1, pennies: 60 });
    // The cost would be 59.99999994 pennies, and it is cut to 59, not rounded up to 60.
    expect(affordableUnits(0.0999999999, 250, 600).pennies).toBe(59);
    // A cash of 100 dollars allows a twenty-fifth, 400 pennies. A million would allow 4,000,000
    // but stops at the cap of 250,000, and both a debt and an absurdly large sum give 0.
    expect([-5, 100, 1e6, 1e300].map(shopImportBudget)).toEqual([0, 400, 250000, 0]);
  });

  test("each adult shops once a day, and only for what the home still lacks", () => {
    const { ctx, sim, shop, people, larder } = oneHome();
    const [first, second, child] = people;
    const spent = [child, first, first].map((citizen) => buyStaples(ctx, citizen, 100).pennies);
    // Two days for three people take 0.48 milk, 0.42 carrots and 0.54 potatoes, which cost 288,
    // 168 and 162 pennies. The first adult has paid 100 of these 618, so the second pays 518
    // however large the budget.
    expect([...spent, buyStaples(ctx, second, 5000).pennies]).toEqual([0, 100, 0, 288 + 168 + 162 - 100]);
    expect(roundStaples(larder, 6)).toEqual({ milk: 0.48, carrot: 0.42, potato: 0.54 });
    expect(shop.inventory.milk).toBeCloseTo(9.52);

    expect(takeStapleRevenue(ctx)).toEqual({ revenuePennies: 618, importPennies: 0 });
    // The day is already closed, so a second call must not pay out the same revenue again.
    expect(takeStapleRevenue(ctx).revenuePennies).toBe(0);
    // Spoilage is a fifth of the milk left after sales, 0.2 × 9.52 = 1.904.
    expect(sim.market.localView()).toMatchObject({
      phase: "closed",
      shortages: { homes: 0 },
      spoilage: { milk: 1.904 },
    });
  });

  test.each([
    [5000, { homes: 0, pennies: 0, units: zeroStaples() }, "potatoes."],
    [300, { homes: 1, pennies: 131 }, "potatoes. 1 home has less than two days in the pantry, and still ate."],
  ])("after shopping for %i pennies a home lacks %j: less than a pennyworth is nothing", (budget, shortages, note) => {
    const { ctx, sim, people, larder } = oneHome();
    // Milk lacks 0.3566 units, worth 213.96 pennies at 600 a unit. Only whole pennies are spent,
    // so even a rich buyer ends just under 0.48, and that rest must not count as a shortage.
    Object.assign(larder, { milk: 0.1234, carrot: 0.1234, potato: 0.2345 });
    buyStaples(ctx, people[0], budget);
    takeStapleRevenue(ctx);
    closeTradeDay(ctx);
    expect(larder.milk).toBeLessThan(0.48);
    expect(sim.market.localView().shortages).toMatchObject(shortages);
    expect(sim.tradeEffects.view().households.note).toBe(`No home missed today's milk, carrots or ${note}`);
  });

  test("the shop imports from Northline's warehouse within a twenty-fifth of its cash", () => {
    const { ctx, state, shop, nodes } = oneHome();
    const price = state.localMarket.book?.wholesalePennies.milk ?? 0;
    // Sets the import budget to five and a half units of milk, of which only five whole ones can
    // be bought.
    shop.cash = (25 * 5.5 * price) / 100;
    nodes.northline.stock.milk = 50;
    expect(takeStapleRevenue(ctx).importPennies).toBe(5 * price);
    // Ten units lose a fifth overnight, and 8 + 5 imported makes 13. The shop wanted 30, so 17
    // stay short.
    expect(state.localMarket.book).toMatchObject({ closingStock: { milk: 13 }, supplyShort: { milk: 17 } });
  });

  test("the shop stocks up for as many as live in town, and Alderford's farms and trucks keep up", () => {
    const { ctx, state, shop, nodes } = oneHome();
    state.stats.population = 1050;
    shop.cash = 1e6;
    nodes.alderford.stock.milk = 0;
    settleRegionalDay(state, 1);
    // 4.2 × 36 = 151.2 rounds to 151, and less 8 leaves 143, the same count that the first truck
    // carries below.
    expect(nodes.alderford.stock.milk).toBe(Math.round(4.2 * 36) - 8);
    takeStapleRevenue(ctx);
    expect(state.localMarket.book?.supplyShort.milk).toBe(300 - 8);
    const loads = state.freight.shipments.map(({ item, qty, status }) => [item, qty, status]);
    expect(loads[0]).toEqual(["milk", 143, "picked_up"]);
  });

  test("a meal that falls short reaches the next midnight's book, and the mood of the home's adults", () => {
    const { ctx, state, people, larder, setClock } = oneHome();
    Object.assign(larder, { milk: 0.05, carrot: 1, potato: 1 });
    expect(eatFromLarder(ctx, people[0], 1, false)).toMatchObject({ source: "missed", fraction: 0 });
    expect(eatFromLarder(ctx, people[0], 1, true)).toMatchObject({ source: "pantry", fraction: 1 });
    // A drop too little is no hunger.
    larder.milk = 0.03;
    // One meal takes 0.04 milk and milk is a third of it. Having 0.03 lacks a quarter of that
    // third, or 1/12 of the meal, which is below the tenth that leaves someone hungry.
    expect(eatFromLarder(ctx, people[0], 1, true).fraction).toBeCloseTo(11 / 12);
    expect(state.localMarket.lifeMeals?.missedHomes).toEqual({});
    larder.milk = 0.01;
    expect(eatFromLarder(ctx, people[1], 1, true).fraction).toBeCloseTo(0.75);

    setClock(2);
    // The new day's book must be made before the sync, which copies the missed homes out of it for
    // markFoodInsecure to read.
    localMarketDaily(ctx);
    syncMissedMeals(ctx);
    // Clears foodInsecure because an adult who already has it loses no more mood.
    for (const citizen of people) Object.assign(citizen, { mood: 0.5, foodInsecure: 0 });
    markFoodInsecure(ctx);
    // The two short meals lacked 0.01 and 0.03 units of milk.
    expect(unfedStaples(ctx)).toBeCloseTo(0.04);
    expect(people.map(({ stapleMiss, mood }) => [stapleMiss, roundTo(mood, 3)])).toEqual([
      [1, 0.464],
      [1, 0.464],
      [1, 0.5],
    ]);
  });

  test("a kitchen's handle reaches the larder, and fridges move in all at once or not at all", () => {
    const {
      sim: { market },
      state,
      larder,
    } = oneHome();
    // The last two keys are names that every plain object inherits, so they must not pass as
    // homes.
    for (const key of ["", " home", "x".repeat(129), "__proto__", "constructor"])
      expect(market.homePantry(key)).toBeNull();
    const pantry = market.homePantry("home|flat 2");
    expect([
      pantry?.set("milk", 2),
      pantry?.set("fish", 2),
      pantry?.set("milk", -1),
      pantry?.take("milk", 1.5),
    ]).toEqual([true, false, false, 1.5]);
    // Setting nothing in an unknown home must not leave an empty larder behind.
    market.homePantry("other")?.set("milk", 0);
    expect(Object.keys(state.localMarket.larders)).toEqual(["home"]);

    const fridge = { id: "a", homeId: "home", units: { milk: 3 } };
    expect(market.migrateHomePantries([fridge, fridge])).toBeNull();
    expect(market.migrateHomePantries([fridge, { ...fridge, id: "b", units: { milk: -1 } }])).toBeNull();
    // Both refused moves left the larder at 2 − 1.5 = 0.5, although the first fridge of each was
    // sound.
    expect(larder.milk).toBe(0.5);
    const done = market.migrateHomePantries([fridge, { ...fridge, id: "b" }]);
    // Handing back the earlier result marks the move as done, so the fridge's 3 units are not
    // added twice: 0.5 + 3 + 3 stays 6.5.
    expect(market.migrateHomePantries([fridge], done)).toBe(done);
    expect(pantry?.count("milk")).toBe(6.5);
  });
});
