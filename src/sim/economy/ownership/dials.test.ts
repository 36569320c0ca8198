import { describe, expect, test } from "vitest";
import type { Firm } from "../../../api/firms";
import type { OwnerDials } from "../../../api/ownership";
import { span } from "../../../core/math";
import { newFirmAccounts, roundValues } from "../../common/accounts";
import { isResident } from "../../common/citizens-state";
import { rivalStores } from "./firm-traits";
import { beforeSettle, ownerDiscount, ownerSettle } from "./owner-books";
import { runOwnerDay } from "./owner-day";
import { ownerLobby } from "./owner-lobby";
import { ownerStaff, poachFor, setStaffMood } from "./owner-staff";
import { ownerTown } from "./test-owner";
import { giveUpTitle } from "./title";

/** Gives each firm a day of 1000 in sales and 400 in stock. */
function tradeAlike(...firms: Firm[]): void {
  for (const firm of firms) firm.acc = { ...newFirmAccounts(), rev: { sales: 1000 }, exp: { stock: 400, upkeep: 100 } };
}

describe("the owner's dials", () => {
  // biome-ignore format: table
  test.each<[string, Partial<OwnerDials>, number, Record<string, number>]>([
    ["cafe", {}, 1000, { stock: 400, upkeep: 100 }],
    ["cafe", { price: "low" }, 990, { stock: 450, upkeep: 100 }],
    ["cafe", { price: "high", wage: "low" }, 962, { stock: 334, upkeep: 100 }],
    ["cafe", { strategy: "grow" }, 1080, { stock: 432, upkeep: 100, advertising: 43 }],
    ["cafe", { strategy: "cut" }, 970, { stock: 372, upkeep: 90 }],
    ["cafe", { special: "on" }, 1030, { stock: 428, upkeep: 100 }],
    ["cement", { special: "filters" }, 1000, { stock: 400, upkeep: 100, "filters & scrubbers": 30 }],
    ["cement", { special: "full" }, 1000, { stock: 400, upkeep: 100, "filters & scrubbers": 80 }],
    ["factory", { special: "full" }, 900, { stock: 400, upkeep: 100, "filters & scrubbers": 80 }],
  ])("the books of a lone %s with %o", (use, dials, sales, expenses) => {
    const { ctx, state, own, openOnLot } = ownerTown();
    const firm = own(state.firms[use] ?? openOnLot(use === "cafe" ? "lf_1" : "ng_1", use), dials);
    for (const rival of rivalStores(state, firm)) rival.closed = true;
    tradeAlike(firm);
    beforeSettle(ctx);
    expect([Math.round(firm.acc.rev.sales), roundValues(firm.acc.exp)]).toEqual([sales, expenses]);
  });

  test("a rival who is undercut matches after five days, and stops eight days after it last hurt", () => {
    const { ctx, sim, state, own, openOnLot, diner, nextDay } = ownerTown();
    const undercut = () => sim.ownerOp("dial", { id: "es_n4", dial: "strategy", value: "undercut" });
    const mine = own(openOnLot("es_n4", "diner"));
    diner.closed = true;
    expect(undercut()).toMatchObject({ ok: false, msg: expect.stringContaining("No other business") });
    diner.closed = false;
    expect([undercut().ok, mine.dials?.rival]).toEqual([true, "diner"]);

    const matchedOn = span(1, 14).filter((day) => {
      if (day === 6) giveUpTitle(ctx, mine);
      tradeAlike(mine, diner);
      beforeSettle(ctx);
      if (day === 1) expect([mine.acc.rev.sales, diner.acc.rev.sales].map(Math.round)).toEqual([1267, 720]);
      runOwnerDay(ctx);
      nextDay();
      return diner.aiPrice;
    });
    expect([matchedOn, diner.grudge, state.own.owned]).toEqual([span(5, 12), 5, []]);
  });

  test("the bank takes its share of a profit before the player does, and a loss pays nobody", () => {
    const { ctx, state, own, diner } = ownerTown();
    own(diner, { cut: "all" }, 10000);
    Object.assign(diner, { cash: 5000, profit: 1000 });
    ownerSettle(ctx, diner);
    expect([diner.cash, diner.playerLoan, state.player.money]).toEqual([4000, 9440, 1e6 + 400]);
    diner.profit = -1000;
    ownerSettle(ctx, diner);
    expect([diner.cash, diner.playerLoan, state.own.earned]).toEqual([4000, 9477.76, 400]);
  });

  test("good pay draws a rival's workers; low pay draws none, drives workers off, and its mood ends with the job", () => {
    const { ctx, sim, state, own, openOnLot, diner, staffOf, nextDay } = ownerTown();
    const mine = own(openOnLot("es_n4", "diner"), { wage: "low", staff: 99 });
    mine.wage = 2 * diner.wage;
    for (const citizen of state.citizens) if (citizen.workId === diner.id) citizen.commuter = false;
    ownerStaff(ctx);
    expect([mine.targetStaff, poachFor(ctx, mine, 2)]).toEqual([5, 0]);
    sim.ownerOp("dial", { id: mine.id, dial: "wage", value: "fair" });
    const { employees } = diner;
    expect([poachFor(ctx, mine, 2), mine.employees, diner.employees]).toEqual([2, 2, employees - 2]);

    const workers = staffOf(mine);
    sim.ownerOp("dial", { id: mine.id, dial: "wage", value: "low" });
    beforeSettle(ctx);
    setStaffMood(state, [mine]);
    expect(workers[0]).toMatchObject({ wage: Math.round(mine.wage * workers[0].wageMul * 0.85), moodAdj: -0.05 });
    for (let day = 0; day < 400 && mine.employees > 0; day++) {
      nextDay();
      runOwnerDay(ctx);
    }
    expect([mine.employees, ...workers.map((worker) => worker.moodAdj)]).toEqual([0, 0, 0]);
    expect(mine.mgrNote).toMatch(/^1 person has quit for better pay\. We clear about \$0 a day\.$/);
  });

  test("owning a store makes its supplies cheaper, and scrubbers are paid for once", () => {
    const { ctx, state, own, openOnLot } = ownerTown();
    const station = openOnLot("lf_5", "gas");
    const plant = own(state.firms.powerplant, { special: "filters" });
    expect(ownerDiscount(ctx, "gas")).toBe(1);
    own(station);
    expect([ownerDiscount(ctx, "gas"), ownerDiscount(ctx, "feed")]).toEqual([0.89, 1]);
    runOwnerDay(ctx);
    runOwnerDay(ctx);
    expect([plant.scrubbers, plant.acc.exp["scrubber installation"]]).toEqual([true, 400000]);
  });

  test("the player's firms lobby on the player's side, and an owner with a grudge on the other", () => {
    const { ctx, state, own, diner } = ownerTown();
    const bill = ctx.proposeBill("test", "Somebody", { def: { name: "A bill", desc: "", dir: 1 } });
    if (!bill) throw new Error("The bill was not tabled.");
    Object.assign(bill, { playerStance: -1, lobby: {} });
    const shop = Object.assign(state.firms.supermarket, { cash: 100000, grudge: 1 });
    own(diner).cash = 50000;
    expect(ownerLobby(ctx, bill)).toEqual(new Set(["diner"]));
    expect(bill.lobby).toEqual({ [diner.name]: -100, [shop.name]: 150 });
  });

  test("the town speaks up once when it depends on the player, and again only after that has passed", () => {
    const { ctx, state, own, diner, nextDay } = ownerTown();
    own(diner);
    state.stats.employed = 100;
    state.citizens = state.citizens.filter(isResident);
    const flagged = [26, 30, 22, 26, 19, 26].map((employees) => {
      diner.employees = employees;
      runOwnerDay(ctx);
      nextDay();
      return state.own.flags.companyTown;
    });
    expect(flagged).toEqual([1, 1, 1, 1, 0, 6]);
    // Half of them live elsewhere.
    for (const citizen of state.citizens.slice(0, 13)) Object.assign(citizen, { commuter: true, workId: diner.id });
    runOwnerDay(ctx);
    expect(state.own.companyShare).toBeCloseTo(0.13);
  });
});
