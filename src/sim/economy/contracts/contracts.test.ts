/*
 * Drives contracts from offer to outcome through the calls the game itself uses: sales, farm
 * reports, the clock and the daily check. The tests start from a fresh town whose board has been
 * cleared, then post or accept jobs on chosen terms and look at the money, reputation and accounts
 * that result. Random draws are pinned where an offer maker is under test, so that its arithmetic
 * can be worked out by hand. The expected numbers depend on one another: the wallet starts at 250,
 * reputation at 10 and the clock on day 1.
 */
import { describe, expect, test, vi } from "vitest";
import { produceKeys } from "../../../core/items/goods";
import { produceGoods } from "../../../core/items/imported-goods";
import { testTown } from "../../assembly/test-town";
import { enactLaw } from "../../politics/council/laws";
import { price } from "../market/price";
import { type Offer, postContract } from "./board";
import { estimateGrowthDays } from "./crop-growth";
import { dinerOffer, foodBankOffer, grocerOffer } from "./delivery-offers";
import { greenPledgeOffer, herdOffer } from "./green-offers";
import { postDailyContracts } from "./morning-board";
import { contractsDaily } from "./progress";

// biome-ignore format: table
const wheatOrder: Offer = {
  kind: "deliver", item: "wheat", qty: 10, title: "", desc: "", sponsor: "", sponsorId: "supermarket",
  deadlineDay: 5, reward: 60, penalty: 300,
};

/**
 * Builds a town with no offers and the helpers that act on it. Terms given to post or take are
 * laid over the wheat order, so a job that is not a delivery must set item to null itself. What
 * take returns is the contract on the active list, not a copy, which is why a test can hold it and
 * watch its status change.
 */
function emptyBoard() {
  const town = testTown();
  town.state.contracts.available = [];
  const post = (terms: Partial<Offer> = {}) => postContract(town.ctx, { ...wheatOrder, ...terms });
  const take = (terms: Partial<Offer> = {}) => {
    town.sim.contracts.accept(post(terms)?.id ?? "");
    return town.sim.contracts.active[town.sim.contracts.active.length - 1];
  };
  const passDays = (days: number) => {
    // The clock moves one day at a time because the daily check must run once for each day; one
    // long jump would give a pledge a single check instead of several.
    for (let left = days; left > 0; left--) {
      town.setClock(town.ctx.time().day + 1);
      contractsDaily(town.ctx);
    }
  };
  return { ...town, post, take, passDays };
}

describe("a contract", () => {
  test("counts sales from its acceptance, and its sponsor pays the reward", () => {
    const { sim, state, take } = emptyBoard();
    // These ten wheat would fill the order alone. The later progress of 9 shows that neither they
    // nor the carrots were counted.
    sim.market.sell("wheat", 10);
    const contract = take();
    sim.market.sell("carrot", 10);
    sim.market.sell("wheat", 9);
    expect(contract).toMatchObject({ status: "active", progress: 9 });
    const before = state.player.money;
    // Only one wheat is still owed, so progress stops at 10 although five are sold. All five earn
    // their sale price, and the reward of 60 comes on top.
    const { money } = sim.market.sell("wheat", 5);
    expect(contract).toMatchObject({ status: "completed", progress: 10 });
    expect(state.player.money).toBeCloseTo(before + money + 60, 6);
    expect(state.firms.supermarket.acc.exp["farm contracts"]).toBe(60);
  });

  test.each([
    ["the grocer", grocerOffer, 0.3, 15, 0.3],
    ["the diner", dinerOffer, 0.45, 20, 0.25],
    ["the food bank", foodBankOffer, 0.6, 40, 0.2],
  ])("of %s pays a bonus on top of the sale, and fines less than that", (_who, offerOf, share, extra, fine) => {
    const { ctx, state } = emptyBoard();
    enactLaw(ctx, "food_security");
    vi.spyOn(ctx.rngE, "chance").mockReturnValue(true);
    // With range giving its lower bound, the diner's share becomes 0.45. The grocer's and the food
    // bank's shares are not drawn, so for them this only fixes the quantity.
    vi.spyOn(ctx.rngE, "range").mockImplementation((least) => least);
    // Import prices at their base and shelves filled to local demand make each of the grocer's
    // scores exactly 1. Her share then falls to its floor of 0.3, whichever good is picked.
    for (const key of produceKeys) {
      state.market.importPrice[key] = produceGoods[key].base;
      state.firms.supermarket.inventory[key] = produceGoods[key].localDemand;
    }
    const { item, qty, reward, penalty } = offerOf(ctx) ?? wheatOrder;
    expect(reward).toBeCloseTo(qty * price(ctx, item ?? "") * share + extra, 6);
    expect(penalty).toBeCloseTo(fine * reward, 6);
  });

  test("for trees needs every one of them", () => {
    const { sim, state, take } = emptyBoard();
    const contract = take({ kind: "plant_trees", item: null, qty: 2, sponsorId: "gov" });
    sim.report({ type: "tree_planted" });
    expect(contract.status).toBe("active");
    sim.report({ type: "tree_planted" });
    // The town pays from its own contracts account. Reputation goes from 10 to 12.66: twice 0.08
    // for the trees themselves and 2.5 for finishing the job.
    expect([contract.status, state.gov.acc.contracts]).toEqual(["completed", 60]);
    // Each tree earns a little by itself.
    expect(sim.player.reputation).toBeCloseTo(10 + 2 * 0.08 + 2.5, 6);
  });

  test("fails after its deadline, and a fine beyond the wallet becomes debt", () => {
    const { state, take, passDays } = emptyBoard();
    const contract = take();
    // Four days lead from day 1 to day 5, the deadline itself, which still counts as in time. The
    // job fails on day 6.
    passDays(4);
    expect(contract.status).toBe("active");
    passDays(1);
    expect(contract.status).toBe("failed");
    // The fine of 300 takes the whole wallet of 250, and the remaining 50 turns into debt.
    expect(state.player).toMatchObject({ money: 0, debt: 50, reputation: 7 });
  });

  test("costs less to give up than to fail", () => {
    const { sim, take } = emptyBoard();
    const { id } = take();
    // Giving up costs 60% of the fine, 180 of 300, and two points of reputation where failing
    // costs three.
    expect(sim.contracts.abandon(id)).toEqual({ ok: true, penalty: 180 });
    // A second call must be refused without another charge, or the wallet below would not still
    // hold 70.
    expect(sim.contracts.abandon(id).ok).toBe(false);
    expect(sim.player).toMatchObject({ money: 70, reputation: 8 });
  });

  test("not to burn can be kept however late it was taken, and is broken by one fire", () => {
    const { sim, post, take, passDays } = emptyBoard();
    const pledge = { kind: "no_burn", item: null, qty: 4, deadlineDay: 6 } as const;
    const late = post(pledge);
    // The pledge is accepted on day 4 and kept for four days, to day 8. That is past the deadline
    // of 6 it was posted with, so acceptance has to count the days afresh.
    passDays(3);
    sim.contracts.accept(late?.id ?? "");
    passDays(4);
    const broken = take(pledge);
    // The first pledge is already completed by now, so the fire can break only the second.
    sim.report({ type: "burn" });
    expect([late?.status, broken.status]).toEqual(["completed", "failed"]);
  });

  test("for a smaller herd leaves a day to sell", () => {
    const { sim, ctx, state, take, setClock } = emptyBoard();
    // Ten cows give a limit of 7, rounded down from 0.7 times ten, and a reward of 3 * 70 + 40 =
    // 250.
    sim.reportFarm({ cows: 10 });
    state.atm.bg.ch4 = 2.3;
    vi.spyOn(ctx.rngE, "chance").mockReturnValue(true);
    const contract = take({ ...herdOffer(ctx), item: null });
    // Still being over the limit on the day of acceptance is allowed. From the next day a single
    // report above 7 breaks the pledge at once.
    sim.reportFarm({ cows: 10 });
    expect(contract).toMatchObject({ status: "active", maxCows: 7, reward: 250 });
    setClock(2, 6);
    sim.reportFarm({ cows: 7 });
    expect(contract.status).toBe("active");
    sim.reportFarm({ cows: 8 });
    expect(contract.status).toBe("failed");
  });
});

describe("the board", () => {
  test("holds no job twice and five offers at most, and drops a stale one without a trace", () => {
    const { sim, ctx, post, setClock } = emptyBoard();
    // The second wheat is refused as a repeat. Wheat, milk, corn, bean and beef then fill the five
    // places, which leaves none for fish.
    const posted = ["wheat", "wheat", "milk", "corn", "bean", "beef", "fish"].map((item) => post({ item }));
    expect(posted.map(Boolean)).toEqual([true, false, true, true, true, true, false]);
    expect(sim.offerIntroContract()).toMatchObject({ ok: false, reason: expect.stringContaining("board is full") });
    // By day 5 the old offers have lapsed. The grocer orders without luck when fewer than two
    // offers stand, so the board is not left empty and the set of days holds 5.
    setClock(5, 6);
    postDailyContracts(ctx);
    expect(new Set(sim.contracts.available.map(({ offeredDay }) => offeredDay))).toEqual(new Set([5]));
    expect(sim.contracts.history).toEqual([]);
  });

  test("knows the data centre by its present name", () => {
    const { ctx, state } = emptyBoard();
    vi.spyOn(ctx.rngE, "chance").mockReturnValue(true);
    state.firms.datacenter.name = "Nimbus Data";
    // Chance is forced to succeed, so this null comes from the conditions: there has been neither
    // smog nor lobbying.
    expect(greenPledgeOffer(ctx)).toBeNull();
    const bill = ctx.proposeBill("carbon_tax", "a councillor");
    // The lobbying is recorded under the firm's new name, and a negative sum counts as much as a
    // positive one.
    Object.assign(bill ?? {}, { disclosed: true, lobby: { "Nimbus Data": -500 } });
    const offer = greenPledgeOffer(ctx);
    expect(offer?.sponsor).toBe("Nimbus Data");
    expect(JSON.stringify(offer)).not.toContain("Cumulus");
  });
});

describe("the grocer's first order", () => {
  test("may be given up for nothing, and is completed once for good", () => {
    const { sim, state, post } = emptyBoard();
    state.weather.temp = 15;
    // An ordinary carrot job is already up, and it must not block the first order for the same
    // crop.
    post({ item: "carrot" });
    const ask = () => sim.offerIntroContract();
    const first = ask().contract?.id ?? "";
    expect(ask()).toMatchObject({ status: "available", contract: { id: first, item: "carrot", required: 4 } });
    sim.contracts.accept(first);
    expect(sim.contracts.abandon(first)).toEqual({ ok: true, penalty: 0 });
    expect([sim.player.reputation, sim.contracts.intro?.lastStatus]).toEqual([10, "abandoned"]);

    const second = ask().contract?.id ?? "";
    sim.contracts.accept(second);
    sim.market.sell("carrot", 4);
    // With the history emptied, the answer has to come from the copy kept in the intro state.
    state.contracts.history = [];
    expect(ask()).toMatchObject({ status: "completed", contract: { id: second, completedDay: 1 } });
  });

  test("is for a crop that the farm grows when it is too hot for carrots, with time to grow it", () => {
    const { sim, ctx, state } = emptyBoard();
    // At 30 degrees carrots score 1/9, too little. Potatoes score 0.25 and drop out in spite of
    // the twenty planted. Corn scores 1 and beans 5/7, so both pass, and beans win because they
    // grow faster.
    state.weather.temp = 30;
    sim.reportFarm({ cropsByType: { corn: 9, bean: 1, potato: 20 } });
    const { contract } = sim.offerIntroContract();
    expect(contract).toMatchObject({ item: "bean", deadlineDay: 1 + estimateGrowthDays(ctx, "bean") });
    expect(estimateGrowthDays(ctx, "bean")).toBeGreaterThan(estimateGrowthDays(ctx, "carrot"));
  });
});
