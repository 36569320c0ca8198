/*
 * Runs the daily close in a small trading town and checks what follows from it: price factors,
 * news and the report. supplyTown wraps the town with closeDay, which sets the stocks, moves the
 * clock on a day, closes the market day and hands back the news waiting to be posted. The tests
 * share no town, but within one test the days build on each other, because episodes, watch counts
 * and counted truck legs carry over from close to close.
 */
import { describe, expect, test } from "vitest";
import { tradeTown } from "../test-trade";
import { takeTradePosts } from "./supply-news";
import { closeTradeDay } from "./trade-day";
import { tradeFactor } from "./trade-effects-state";

function supplyTown() {
  const town = tradeTown();
  const { ctx, state, setClock, nodes } = town;
  /** Closes the next midnight with so much milk on the shelf and fish in the ports, and answers its news. */
  const closeDay = (milk: number, fish = 500) => {
    // Carrots and potatoes stay well stocked, so milk is the only staple that can run thin.
    Object.assign(state.firms.supermarket.inventory, { milk, carrot: 40, potato: 45 });
    nodes.port_alder.stock.fish = fish;
    // The clock must move before the close, since closeTradeDay does nothing for a day it has
    // already settled.
    setClock(ctx.time().day + 1);
    closeTradeDay(ctx);
    ctx.views.renew();
    return takeTradePosts(ctx);
  };
  return { ...town, closeDay };
}

describe("the supply's effects", () => {
  test("a thin shelf lifts the price of that good alone", () => {
    const { sim, state, closeDay } = supplyTown();
    const plain = sim.market.price("milk");
    // closeDay answers an array, which is truthy even when empty, so && always goes on to the
    // factor. Milk at 25.5 sits at the 0.85 threshold and keeps its plain price; 12.75 is half of
    // that and gets half of the 0.28 rise, 1.14; an empty shelf gets all of it, 1.28.
    const factors = [25.5, 12.75, 0].map((milk) => closeDay(milk) && tradeFactor(state, "milk"));
    expect([...factors, tradeFactor(state, "carrot"), tradeFactor(state, "wheat")]).toEqual([1, 1.14, 1.28, 1, 1]);
    expect(sim.market.price("milk")).toBeGreaterThan(plain);
  });

  test("a shortage and its end each make the news on their second day, and only then", () => {
    const { state, closeDay } = supplyTown();
    // Each entry is milk and then fish, with fish at 500 when left out. The lone thin day at index
    // 0 is broken by index 1, so the news waits for index 3. Fish alone is short at 4 and 5
    // without making news, and the return to cover is told at 7, after two calm days.
    const days = [[5], [30], [5, 0], [5, 0], [30, 0], [30, 0], [30], [30], [30, 0], [30, 0], [30], [30]];
    const posts = days.map(([milk, fish]) => closeDay(milk, fish));
    expect(posts.flatMap((news, day) => news.map(({ headline }) => [day, headline]))).toEqual([
      [3, "Harvest Market shelf is thin"],
      [7, "Harvest Market staples are back in cover"],
      [9, "Regional fish is short"],
      [11, "Regional fish is back in hand"],
    ]);
    expect(posts[3][0].body).toMatch(
      /^Milk shelves are thin at Harvest Market\. No milk for Harvest Market is on a truck yet\. North/,
    );
    // Forty calm days leave the count at 30, which shows that it stops at its cap.
    for (let day = 0; day < 40; day++) closeDay(30);
    expect(state.tradeEffects.watch.calm).toBe(30);
  });

  test("the report tells the loads that are late first, and counts a leg across midnight in two parts", () => {
    const { sim, state, order, drive, closeDay } = supplyTown();
    drive(11.5);
    for (const item of ["milk", "carrot"]) sim.freight.dispatch(order(10, { item }));
    // Puts the first load on the valley road from 23 to 24.5, across the midnight at 24.
    Object.assign(state.freight.shipments[0], { localAt: 23, deliverAt: 24.5 });
    drive(6.25);
    closeDay(5);
    const { delays, goods, emissions, transport } = sim.tradeEffects.view();
    expect(delays.map(({ why }) => why)).toEqual([
      "Alderford load delayed: West Ridge Haul is busy; Northline Foods pays delivery. Carrots shelves are thin.",
      expect.stringContaining("Alderford load is on the Dazediraz road"),
    ]);
    // At hour 24 the truck has 24.5 - 24 = 0.5 hours to go. The shelf counts as short although 10
    // are on the way.
    expect(goods[0]).toMatchObject({ inbound: 10, etaHours: 0.5, short: true, lateWhy: "" });
    expect([emissions.hours, transport.byBuyer]).toEqual([1, { northline: 1100 }]);
    expect(state.atm.adhoc.at(-1)).toMatchObject({ co2: 1.5, aqi: 0.35, hours: 1 });
    // The next close finds the other half hour of the same leg, but no fee, because the pickup was
    // before this day began.
    closeDay(5);
    expect(sim.tradeEffects.view()).toMatchObject({ emissions: { hours: 0.5 }, transport: { feePennies: 0 } });
  });
});
