/*
 * Calls the daily steps of the town's growth directly on a small test town and compares the lots,
 * firms, grids and bills that they leave behind. A case that needs a town makes its own, so no
 * state passes between cases. Because the steps are called singly, a site stays unfinished unless
 * buildProgressDaily is run too, and the counts of sites under way rely on that. fixDraws takes
 * the luck out where an outcome hangs on it. The last group sends a changed state through
 * serialize and createSim, to show what a load mends and what it refuses.
 */
import { describe, expect, it, vi } from "vitest";
import { makeRng } from "../../../core/rng";
import { lotDef } from "../../../core/valley/lots";
import { createSim } from "../../assembly/create-sim";
import { flatTerrain, testTown } from "../../assembly/test-town";
import { isResident, markGone } from "../../common/citizens-state";
import { emptyLot } from "../../common/growth-state";
import { adultsOf, homeCapacity, homeResidents, occupantsByHome } from "../../common/housing";
import { residentialLotIds } from "../../common/lot-lists";
import { buildingSites, lotsOf } from "../../common/lot-lookups";
import { setLotStatus } from "../../common/lot-status";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { closeFirm, reopenFirm } from "../firms/closures";
import { settleClosedFirm } from "../firms/settlement";
import { businessSite, openStartingBusiness } from "../lots/lot-firms";
import { civicPermitsDaily } from "./civic-bills";
import { buildProgressDaily } from "./construction";
import { restoreVegCaps } from "./growth-save";
import { ensureHomeBuilder, homeBuilderDaily } from "./home-builder";
import { expectedHouseholds, immigrationDaily } from "./immigration";
import { industryPermitsDaily, recyclingProposalDaily } from "./industry-bills";
import { commercialLotsDaily } from "./openings";
import { proposeLot } from "./permits";
import { successorsDaily } from "./successors";
import { vacancyDaily } from "./vacancy";

/** Every draw of the economy comes out as this number. */
function fixDraws(ctx: SimContext, value: number): void {
  // The constant function borrows the other methods of a real generator, and its own chance,
  // assigned last, replaces the borrowed one. With 0 every chance above zero succeeds; with 0.01
  // only those above 0.01 do.
  const rng = Object.assign(() => value, makeRng(1), { chance: (chance: number) => value < chance });
  ctx.rngE = rng;
}

/**
 * Counts the step that turns an approved lot into a site as well as the days of work. The limit of
 * 99 ends the loop for a lot that does not get built, so that the case fails instead of hanging.
 */
function stepsUntilBuilt(ctx: SimContext, lotId: string): number {
  let steps = 0;
  for (; ctx.S.growth.lots[lotId].status !== "built" && steps < 99; steps++) buildProgressDaily(ctx);
  return steps;
}

describe("construction", () => {
  // One step goes to the approval. Six days in clear weather then take six steps, 7 in all. One
  // day is raised to the minimum of two, which makes 3. A storm works at 0.4 of the pace, so each
  // step adds 0.4 / 6, or a fifteenth, which makes 16.
  it.each([
    [6, "clear", 7],
    [1, "clear", 3],
    [6, "storm", 16],
  ] as const)("of %i days in %s weather ends with the step %i after approval", (buildDays, cond, steps) => {
    const { ctx, state } = testTown();
    state.weather.history = [{ day: 1, max: 9, min: 3, rain: 0, cond }];
    setLotStatus(ctx, "lf_2", "approved", { ...businessSite("lf_2", "hardware", "Nails", "Ada Moss"), buildDays });
    expect(stepsUntilBuilt(ctx, "lf_2")).toBe(steps);
    expect(state.firms.lf_2).toMatchObject({ name: "Nails", ceo: "Ada Moss", cash: 12000, closed: false });
  });

  it("opens the road, clears the site, and is paid for by the homes builder, on credit if need be", () => {
    const { ctx, state, geography, sim } = testTown();
    const builder = Object.assign(ensureHomeBuilder(ctx), { cash: 30000, debt: 0 });
    // A copy from before the clearing, since the work lowers the caps in place. It later plays the
    // part of a save's fresh caps.
    const caps = geography.vegCap.slice();
    setLotStatus(ctx, "ph_apt1", "approved", { use: "apartment", builder: "crestline", buildDays: 4, cost: 720000 });
    stepsUntilBuilt(ctx, "ph_apt1");
    expect(sim.roads).toContain("pinehill");
    // Four days at 180000 take 720000 from 30000, which leaves a worth of -690000. Each day
    // overdraws the till, and the loan brings it back to 20000. The sale of 900000 stands in the
    // books as revenue and has not moved the cash yet.
    expect([builder.cash - builder.debt, builder.cash, builder.acc.rev["home sales"]]).toEqual([
      -690000, 20000, 900000,
    ]);
    const [cell] = state.growth.cleared[0];
    expect(geography.vegCap[cell]).toBeLessThan(caps[cell]);
    // The restored caps agree to three decimals only, because the stored factors are rounded to
    // three.
    restoreVegCaps(state, { ...geography, vegCap: caps });
    expect(caps[cell]).toBeCloseTo(geography.vegCap[cell], 3);
  });

  // The apartment sells for 900000. Against debts of 1600000 all of it goes to the creditors and
  // 700000 stays owed. Against 100000 the debt is cleared, and the other 800000 joins the 30000 in
  // the till.
  it.each([
    ["toward the debts", 1600000, 30000, 700000, 30000],
    ["for the debts, and into the till", 100000, 30000, 0, 830000],
  ])("pays a builder who has closed meanwhile %s", (_, debt, cash, debtLeft, till) => {
    const { ctx } = testTown();
    const builder = Object.assign(ensureHomeBuilder(ctx), { cash, debt });
    closeFirm(ctx, builder);
    // The lot starts as a site with a cost of 0, so the work itself moves no money and the sale
    // alone explains the result.
    setLotStatus(ctx, "ph_apt1", "building", { use: "apartment", builder: "crestline", buildDays: 2, cost: 0 });
    stepsUntilBuilt(ctx, "ph_apt1");
    settleClosedFirm(ctx, builder, 0);
    expect([builder.debt, builder.cash]).toEqual([debtLeft, till]);
  });
});

it("fells nothing around a building that the player only refits", () => {
  const { ctx, state } = testTown();
  const trees = state.trees.count.slice();
  // The later builder overrides the one from businessSite. That single field is what keeps
  // clearLotSite from running.
  setLotStatus(ctx, "lf_2", "approved", { ...businessSite("lf_2", "hardware", "Nails", "You"), builder: "player" });
  stepsUntilBuilt(ctx, "lf_2");
  expect([state.growth.cleared, state.trees.count]).toEqual([[], trees]);
});

describe("newcomers", () => {
  it.each([
    [0.2, "normal", 0.05],
    [0.55, "normal", 0.4],
    [1.2, "boom", 2.36],
  ] as const)("at attractiveness %f in %s times number %f households a day", (attract, phase, households) => {
    expect(expectedHouseholds(attract, phase)).toBeCloseTo(households, 2);
  });

  it("never overfill a home; those turned away set the builder to work, two sites at a time", () => {
    const { ctx, state } = testTown();
    state.growth.amenity = 1;
    // Only homes that gain people are compared with their capacity, so a home that was already
    // crowded at the start does not count against immigration.
    const before = occupantsByHome(state);
    for (let day = 0; day < 60; day++) immigrationDaily(ctx);
    const grown = [...occupantsByHome(state)].filter(([id, residents]) => residents > (before.get(id) ?? 0));
    // Without this the next check would pass just as well if nobody had moved in.
    expect(grown.length).toBeGreaterThan(0);
    expect(grown.filter(([id, residents]) => residents > homeCapacity(id))).toEqual([]);
    expect(state.growth.pressure).toBeGreaterThan(1.2);
    // No building work runs here, so sites once begun stay open, and thirty days show the limit
    // and not the speed of the builder.
    for (let day = 0; day < 30; day++) homeBuilderDaily(ctx);
    expect(buildingSites(state)).toHaveLength(2);
    Object.assign(state.firms.crestline, { playerOwned: true, dials: { special: "fast" } });
    for (let day = 0; day < 30; day++) homeBuilderDaily(ctx);
    expect(buildingSites(state)).toHaveLength(3);
  });

  it.each([
    ["has failed", true],
    ["has paid off debts until the till was empty", false],
  ])("get houses from a builder who %s", (_, hasFailed) => {
    const { ctx, state } = testTown();
    const builder = Object.assign(ensureHomeBuilder(ctx), { cash: 3000, debt: 600000 });
    if (hasFailed) {
      closeFirm(ctx, builder);
      reopenFirm(ctx, builder);
      // Reopening adds 30000 to the 3000 in the till. The worth below is therefore taken after it.
      expect(builder.cash).toBe(33000);
    }
    const worth = builder.cash - builder.debt;
    state.growth.pressure = 4;
    for (let day = 0; day < 30; day++) homeBuilderDaily(ctx);
    // A loan raises cash and debt by the same amount, and no day of work is charged here, so the
    // worth has to stay exactly as it was.
    expect([buildingSites(state).length, builder.cash - builder.debt]).toEqual([2, worth]);
  });

  it("cost a poor builder no loan once there is no room for another home", () => {
    const { ctx, state } = testTown();
    const builder = Object.assign(ensureHomeBuilder(ctx), { cash: 3000, debt: 0 });
    // With each residential lot built there is nowhere to start, whatever the pressure. A loan
    // taken before looking for a lot would show up in both numbers.
    for (const { id } of lotsOf(state, residentialLotIds)) setLotStatus(ctx, id, "built");
    state.growth.pressure = 4;
    for (let day = 0; day < 30; day++) homeBuilderDaily(ctx);
    expect([builder.cash, builder.debt]).toEqual([3000, 0]);
  });

  it("get houses from a poor builder of the player's too, who earns what each sells for above its cost", () => {
    const { ctx, state } = testTown();
    const owned = { playerOwned: true, dials: { special: "slow" }, cash: 3000, debt: 0 };
    const builder = Object.assign(ensureHomeBuilder(ctx), owned);
    state.growth.pressure = 4;
    for (let day = 0; day < 30; day++) homeBuilderDaily(ctx);
    for (let day = 0; day < 6; day++) buildProgressDaily(ctx);
    // For a builder that the player owns, only the price above the cost is booked as revenue, and
    // the cost goes back into the till. The worth returns to 3000 only if each site begun has also
    // been sold. It is compared loosely because the cost was paid in fractions.
    expect([builder.acc.rev["home sales"], builder.cash - builder.debt]).toEqual([38000, expect.closeTo(3000)]);
  });

  it("do not come where one in eight looks for work, however pleasant it is", () => {
    const { ctx, state } = testTown();
    state.growth.amenity = 1;
    state.stats.unemployment = 0.125;
    for (let day = 0; day < 20; day++) immigrationDaily(ctx);
    // The set folds twenty equal days into one value, and it would be empty, and fail, if no
    // arrivals had been recorded.
    expect(new Set(state.growth.arrivals)).toEqual(new Set([0]));
  });

  it("stay away from a poisoned town, which all but its regulars leave", () => {
    const { ctx, state } = testTown();
    state.growth.amenity = -2;
    // A low draw lets nearly any chance of leaving come true, which makes the departure of a whole
    // town certain enough to test.
    fixDraws(ctx, 0.01);
    immigrationDaily(ctx);
    const adults = adultsOf(state.citizens).filter(isResident);
    expect(adults.filter(({ regular, guardian }) => !regular && guardian === null)).toEqual([]);
    expect(state.growth.departures[0]).toBeGreaterThan(40);
  });
});

it("opens one business a day, and no more of a kind than the town has room for", () => {
  const { ctx, state, setClock } = testTown();
  // A large population creates the demand, and draws of 0 let the chances succeed, so what holds
  // the openings back is the daily limit and the room for each kind.
  state.stats.population = 2000;
  setClock(3);
  fixDraws(ctx, 0);
  commercialLotsDaily(ctx);
  expect(buildingSites(state)).toHaveLength(1);
  for (let day = 0; day < 60; day++) commercialLotsDaily(ctx);
  const count = (use: string) => lotsOf(state).filter((lot) => lot.use === use).length;
  // Lots are counted by use and whatever their status, since none of these sites is ever finished
  // here.
  expect(["hotel", "hardware", "seafood", "motel"].map(count)).toEqual([1, 1, 2, 2]);
  expect([state.growth.lots.ef_c1.status, state.growth.lots.tm_camp.status]).toEqual(["empty", "empty"]);
});

it("gives a failed shop a successor once that would pay, and tells of either event once", () => {
  const { ctx, state, setClock } = testTown();
  openStartingBusiness(ctx, "lf_2", "feedstore");
  const failed = state.firms.lf_2;
  failed.status = "bankrupt";
  ctx.closeFirm(failed);
  // With one inhabitant a new shop would not pay, so the look on day 25 only sets the next one for
  // day 35. The farm's spending is then what makes it worthwhile.
  state.stats.population = 1;
  setClock(25);
  successorsDaily(ctx);
  expect(state.growth.lots.lf_2).toMatchObject({ status: "closed", successorDay: 35 });
  state.growth.farmSpend = 9000;
  setClock(35);
  successorsDaily(ctx);
  expect(state.firms.lf_2).toMatchObject({ name: "Lakefront Feed & Seed Store", closed: false, debt0: 27000 });
  // The whole filtered list is compared, so a headline told twice would fail, as would the two in
  // the wrong order.
  expect(state.news.map(({ headline }) => headline).filter((headline) => headline.includes("Feed & Seed"))).toEqual([
    "Dazediraz Feed & Seed files for bankruptcy",
    "Lakefront Feed & Seed Store opens in the old Dazediraz Feed & Seed building",
  ]);
});

it("boards up a house on its fourteenth empty day", () => {
  const { sim, ctx, state } = testTown();
  const { homeId } = state.citizens[0];
  // One run with the family still at home, before anyone listens, so that only changes after they
  // have left are recorded.
  vacancyDaily(ctx);
  const heard: string[] = [];
  sim.on("lot", ({ id, status }) => id === homeId && heard.push(status));
  for (const citizen of homeResidents(state, homeId)) markGone(citizen, 1);
  for (let day = 0; day < 13; day++) vacancyDaily(ctx);
  // Thirteen empty days give one event and not thirteen: it is sent when the status changes, and
  // the next change comes with the fourteenth run.
  expect(heard).toEqual(["vacant"]);
  vacancyDaily(ctx);
  expect([heard, sim.buildingStatus(homeId)]).toEqual([["vacant", "abandoned"], "abandoned"]);
});

describe("a permit", () => {
  // The step runs twice, and still only one lot may be proposed: the pending permit has to stop
  // the second. Day 12 lies past the tenth day that civic permits wait for.
  function townAsking(step: (ctx: SimContext) => void) {
    const town = testTown();
    town.setClock(12);
    town.state.stats.population = 200;
    fixDraws(town.ctx, 0);
    step(town.ctx);
    step(town.ctx);
    const proposed = lotsOf(town.state).filter(({ status }) => status === "proposed");
    expect(proposed).toHaveLength(1);
    return { ...town, lot: proposed[0], bill: town.state.gov.bills[town.state.gov.bills.length - 1] };
  }

  it("that passes approves the lot and opens its road", () => {
    const { ctx, sim, lot, bill } = townAsking(industryPermitsDaily);
    expect(ctx.afterVote(bill, true)).toBe(true);
    // The road opens with the vote itself. No building step has run here that could have opened
    // it.
    expect([lot.status, sim.roads.at(-1)]).toEqual(["approved", lotDef(lot.id).area]);
  });

  // The cooldowns count from day 12: 25 days for the chemical plant give 37, and 20 for the other
  // two give 32. The key for the fire station is the one that isWanted looks up, so the two must
  // be spelled alike.
  it.each([
    [industryPermitsDaily, "ng_1:chemical", 37],
    [recyclingProposalDaily, "recycling_bill", 32],
    [civicPermitsDaily, "civic:firestation", 32],
  ])("that fails frees the lot: %o", (step, cooldown, until) => {
    const { ctx, state, lot, bill } = townAsking(step);
    ctx.afterVote(bill, false);
    expect([lot.status, lot.use, state.growth.cooldowns[cooldown]]).toEqual(["empty", null, until]);
  });

  it("that the council does not take up leaves the lot as it was", () => {
    const { ctx, state } = testTown();
    // A council that declines is played by a null bill. The lot must then equal a fresh empty one,
    // with no trace of the use that was asked for.
    vi.spyOn(ctx, "proposeBill").mockReturnValue(null);
    proposeLot(ctx, "ph_school", { use: "school" }, "Mayor");
    expect(state.growth.lots.ph_school).toEqual(emptyLot("ph_school"));
  });
});

describe("a saved town", () => {
  // The damage is done before the town is serialized, so it reaches createSim the way a faulty
  // save would.
  function reloaded(damage: (state: SimState) => unknown) {
    const { sim, state } = testTown();
    damage(state);
    return createSim({ state: sim.serialize(), terrain: flatTerrain });
  }

  it("gets the lots that it lacks, ignores those that the plan lacks, and forgets a home record of the farmhouse", () => {
    const sim = reloaded(({ growth, homes }) => {
      delete growth.lots.lf_1;
      growth.lots.gone = { ...emptyLot("gone"), status: "approved" };
      homes.farmhouse = homes.neighbour;
    });
    // The town has to run on with the unplanned lot and not merely load. Building goes by the
    // plan's lots, so this one stays approved and is not worked on.
    sim.step(24);
    expect([sim.lots.lf_1.status, sim.lots.gone.status, sim.homeInfo("farmhouse")]).toEqual([
      "empty",
      "approved",
      null,
    ]);
  });

  it.each<[string, (state: SimState) => unknown]>([
    ["growth.lots.lf_1.status", ({ growth }) => Object.assign(growth.lots.lf_1, { status: "haunted" })],
    ["homes.neighbour.value", ({ homes }) => Object.assign(homes.neighbour, { value: "high" })],
    ["farmhands.hands", ({ farmhands }) => Object.assign(farmhands, { hands: [7] })],
    ["econ", (state) => Object.assign(state, { econ: [] })],
  ])("is refused when %s is damaged", (path, damage) => {
    // The quotation marks belong to the expected message, so "econ" is not satisfied by an error
    // that names some longer path.
    expect(() => reloaded(damage)).toThrow(`"${path}"`);
  });
});
