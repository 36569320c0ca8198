/*
 * Runs the housing market and the heating on a test town and checks what they leave in the homes'
 * records, the families' savings and the news. Most cases start from townWithFamily, which settles
 * a couple on a lot and returns a pass function that plays whole days. The records are changed in
 * place, so the home fetched at the start shows the result of each later pass. Prices, the
 * location factor and the stove are tested by direct calls, without a day's run of the market.
 */
import { describe, expect, it } from "vitest";
import { rectCentre } from "../../../core/geometry";
import { lotDef } from "../../../core/valley/lots";
import { testTown } from "../../assembly/test-town";
import { householdsByHome, isPresent, markGone } from "../../common/citizens-state";
import { savingsOf } from "../../common/housing";
import { residentialLotIds } from "../../common/lot-lists";
import { setLotStatus } from "../../common/lot-status";
import { surnameOf } from "../../common/names";
import { makeArrivingHousehold } from "../growth/immigration";
import { openStartingBusiness } from "../lots/lot-firms";
import { heatingDaily } from "./heating";
import { ensureHome, homeBaseValue } from "./home-record";
import { locationFactor } from "./home-values";
import { housingDaily } from "./housing-day";

/** A town with a new couple in a house on Pine Hill. */
function townWithFamily(savings: number, homeId = residentialLotIds[0]) {
  const town = testTown();
  const { ctx, state } = town;
  setLotStatus(ctx, homeId, "built");
  const family = makeArrivingHousehold(ctx, homeId, 2);
  // The savings asked for are the household's total, split between the two.
  for (const member of family) member.savings = savings / 2;
  const pass = (days = 1) => {
    for (let day = 0; day < days; day++) {
      // The clock must move before each run, since the gap between loans is measured in days.
      town.setClock(ctx.time().day + 1);
      // Households are grouped anew each day, so that people who left or arrived between passes
      // are seen. A climate of 1 leaves the region's demand out of the price index.
      housingDaily(ctx, householdsByHome(state), 1);
    }
  };
  return { ...town, family, pass, homeId, home: ensureHome(ctx, homeId) };
}

// The apartment lot is 40 places at 11000 plus 12 percent for a lot, 492800 in all. "constructor"
// is a name that plain objects inherit; as the id of no site it must get the default 20000.
it.each([
  ["home_0", 24000],
  ["mansion", 150000],
  ["tm_c1", 62000],
  ["ef_cx1", 11000 * 40 * 1.12],
  ["constructor", 20000],
])("values %s at %d", (homeId, dollars) => {
  expect(homeBaseValue(homeId)).toBeCloseTo(dollars);
});

it("takes smog and a dirty neighbour off a home's value", () => {
  const { ctx, state, home, homeId, pass } = townWithFamily(0);
  const [x, z] = rectCentre(lotDef(homeId));
  // Taken before the landfill opens, so that the landfill's share can be told apart below.
  const location = locationFactor(ctx, homeId, x, z);
  openStartingBusiness(ctx, "si_1", "landfill");
  // Moved to 60 metres from the house, where the landfill is expected to take 0.06 off the factor.
  state.firms.si_1.center = [x + 60, z];
  state.grids.aqiDay.fill(215);
  pass();
  // The new home has no aqi yet, so the 215 is taken whole and gives 1 - 0.38 = 0.62. The
  // precision of -1 allows a gap of up to 5 dollars, enough for rounding.
  expect(home.value).toBeCloseTo(home.base * state.housing.index * 0.62 * (location - 0.06), -1);
});

it("takes the flood plain off a home's value", () => {
  const { ctx } = testTown();
  const [x, z] = rectCentre(lotDef("fp_n212"));
  // The same spot under an id without a lot differs by the flood plain alone.
  expect(locationFactor(ctx, "fp_n212", x, z) - locationFactor(ctx, "no lot", x, z)).toBeCloseTo(-0.06, 6);
});

it("lists a house that was left, and sells it to the next family", () => {
  const { ctx, sim, family, home, homeId, pass } = townWithFamily(0);
  for (const member of family) markGone(member, 1);
  pass();
  expect(home).toMatchObject({ forSale: true, owner: null });
  const [buyer] = makeArrivingHousehold(ctx, homeId, 1);
  pass();
  expect(sim.homeInfo(homeId)).toMatchObject({ forSale: false, members: 1, lastSale: { to: surnameOf(buyer) } });
  // A buyer borrows between 0.55 and 0.85 of the price, which is 0.7 give or take 0.15. The last
  // 0.002 leaves room for rounding and the first day's repayment.
  expect(Math.abs(home.mortgage / home.value - 0.7)).toBeLessThan(0.152);
});

describe("the bank", () => {
  it("lends every fifth day up to its cap, and is paid back", () => {
    const { family, home, pass } = townWithFamily(-1e5);
    // The first pass lends 1500 at once and the sixth, five days later, lends again.
    pass(6);
    expect(home.loan).toBe(3000);
    // One member's wealth is enough, as the household's sum decides; a day's repayment is 900 at
    // most.
    family[0].savings = 1e6;
    pass();
    expect(home.loan).toBe(2100);
  });

  it.each([
    ["strict", 4],
    ["normal", 6],
    ["kind", 10],
  ])("when %s forecloses after %i bad days", (special, days) => {
    const { state, family, home, pass } = townWithFamily(-3000);
    Object.assign(state.firms.office, { playerOwned: true, dials: { special } });
    // Twice the value is over the cap under any of the dials, so no new loan resets the count of
    // bad days. The couple already own the house, so the first pass does not treat them as buyers
    // and wipe the debt.
    home.loan = 2 * home.value;
    pass(days - 1);
    expect(family.every(isPresent)).toBe(true);
    pass();
    expect(family.some(isPresent)).toBe(false);
    expect(home).toMatchObject({ forSale: true, owner: null, loan: 0, mortgage: 0 });
    expect(state.news.at(-1)?.headline).toBe(`Bank forecloses on the ${surnameOf(family[0])} family home`);
  });

  it("leaves a regular their house, and the farmhouse alone", () => {
    const { ctx, state, family, home, pass } = townWithFamily(-3000);
    const [lodger] = makeArrivingHousehold(ctx, "farmhouse", 1);
    lodger.savings = -3000;
    // One regular protects the whole household.
    family[1].regular = "hank";
    home.loan = 2 * home.value;
    // Twelve days outlast even the longest patience, which is 10.
    pass(12);
    expect([...family, lodger].every(isPresent)).toBe(true);
    // The savings must match exactly: the farmhouse is skipped before any interest or loan.
    expect([state.homes.farmhouse, lodger.savings]).toEqual([undefined, -3000]);
  });
});

// At 13 degrees the need is 0; at 0 degrees it is 1, and a couple burns 1.1 × 1.1 = 1.21 logs.
it.each([
  [13, 0],
  [0, 1.21],
])("at %i degrees a couple's stove burns %f logs", (temp, logs) => {
  const { ctx, state, family, home, homeId } = townWithFamily(0);
  // The kind of heating otherwise follows from a hash of the home's id.
  home.heat = "wood";
  Object.assign(state.weather, { yMax: temp, yMin: temp });
  const { firewoodPrice, snap } = heatingDaily(ctx, new Map([[homeId, family]]));
  expect(savingsOf(family)).toBeCloseTo(-logs * firewoodPrice);
  expect(state.firms.lumbermill.acc.rev.firewood ?? 0).toBeCloseTo(logs * firewoodPrice);
  expect(snap).toBe(logs > 0);
});
