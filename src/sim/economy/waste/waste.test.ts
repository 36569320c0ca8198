/*
 * These tests run the waste service in a small town and check its prices, its books and its
 * landfills. Each one puts firms on chosen lots, sets the trash record where needed, and then
 * either asks for the rates or runs trashDaily. The expected numbers follow from the base rate of
 * 90 dollars, the multiple of 1.5 without a landfill, and the shares for tipping and recycling.
 * The longer tests call trashDaily again on the same town, because each day leaves the fill and
 * the landfilled tons for the next.
 */
import { expect, it } from "vitest";
import { totalOf } from "../../../core/math";
import { testTown } from "../../assembly/test-town";
import { commercialLotIds } from "../../common/lot-lists";
import { newNewsState } from "../../politics/news/news-state";
import { makeFirm } from "../firms/firm-state";
import { trashDaily } from "./trash-day";
import { landfillPossible, trashDepots, trashRates } from "./trash-rates";
import { landfillCellCount, landfillLots } from "./trash-state";

const [firstSite, secondSite] = landfillLots.map(({ id }) => id);
const [depot, secondDepot] = commercialLotIds;

/**
 * Gives the town one built lot and one firm for each use. The open function is handed back too, so
 * a test can add a lot later.
 */
function townWith(uses: Record<string, string>) {
  const town = testTown();
  const { state } = town;
  // The firm's id is the lot's id, because the rates look up firms by lot id.
  const open = (id: string, use: string) => {
    Object.assign(state.growth.lots[id], { use, status: "built", firmId: id });
    // biome-ignore format: table
    state.firms[id] = makeFirm(id, {
      name: `The ${use}`, kind: "industry", ceo: null, title: "", cash: 0, debt: 0, jobs: 4, wage: 100, staff: 0,
      center: [0, 0], door: [0, 0], use, lot: id,
    });
  };
  for (const [id, use] of Object.entries(uses)) open(id, use);
  return { ...town, open, trash: state.trash };
}

it.each([
  [0.5, 8, 1],
  [0.75, 8, 1 + 0.85 * 0.5 ** 1.5],
  [0.999, 8, 2],
  [0.2, 28, 1.3],
])("prices a landfill that is %f full and took %i tons", (share, landfilled, mult) => {
  const { state, trash } = townWith({ [firstSite]: "landfill" });
  // Without the matching siteId the rates would ignore this fill and cap and take the site as
  // empty.
  Object.assign(trash, { siteId: firstSite, cap: 1000, fill: 1000 * share, landfilled });
  expect(trashRates(state).mult).toBeCloseTo(mult, 6);
});

it("lets a losing landfill raise its price, but only so far", () => {
  const { state } = townWith({ [firstSite]: "landfill" });
  const firm = state.firms[firstSite];
  // The solvency price needs more than three days of revenue history; with fewer it is 0 and
  // scarcity alone sets the price.
  firm.history.revenue = [0, 0, 0, 0];
  const mults = [220, 9000].map((expenses) => {
    firm.expenses = expenses;
    return trashRates(state).mult;
  });
  // No tons have been landfilled, so the divisor is its floor of 4. Expenses of 220 then give
  // about 1.49, while 9,000 would give about 61 and stop at 1.9.
  expect(mults).toEqual([expect.closeTo((220 * 1.1) / 4 / 0.45 / 90), 1.9]);
});

it.each(["landfill", "recycling"])("loses no dollar between payers, depots and the town, with a %s", (use) => {
  const { ctx, state, trash } = townWith({ [firstSite]: use, [depot]: "trashco", [secondDepot]: "trashco" });
  const booked = (side: "rev" | "exp", label: string) =>
    totalOf(Object.values(state.firms).map(({ acc }) => acc[side][label] ?? 0));
  expect(trashDepots(state).name).toBe("The trashco (and 1 more depot)");
  trashDaily(ctx);
  // What firms and town pay must equal the fees, and so must what the two depots earn in the next
  // check. The depots' shares therefore have to add up to one.
  expect(booked("exp", "trash pickup") + (state.gov.acc.trash ?? 0)).toBeCloseTo(trash.fees);
  expect(booked("rev", "trash pickup")).toBeCloseTo(trash.fees);
  if (use === "landfill") {
    expect(booked("rev", "tipping fees")).toBeCloseTo(booked("exp", "landfill tipping fees"));
    // A new landfill is empty, so the multiple is 1 and the rate 90. Its cap of 1,000 is two cells
    // of 500 tons.
    expect([trash.fill, trash.cap, trash.rate]).toEqual([trash.tons, 1000, 90]);
  } else {
    // A recycling plant is no landfill, so the rate is 90 * 1.5 = 135. Recycling 0.35 of the tons
    // cuts the pickup price to 0.825 of that.
    expect([trash.recycled / trash.tons, trash.fees / trash.tons]).toEqual([
      expect.closeTo(0.35),
      expect.closeTo(0.825 * 135),
    ]);
    expect(booked("exp", "hauling out of the valley")).toBeCloseTo(0.45 * 135 * trash.landfilled);
  }
});

it("lets a town without a depot collect the firms' fees and pay for the tipping", () => {
  const { ctx, state, trash } = townWith({});
  // The town books the firms' fees as its own only when no depot is left.
  for (const id of trashDepots(state).ids) state.firms[id].closed = true;
  trashDaily(ctx);
  // Taking the households' part out of the day's fees leaves the firms' fees, the only ones that
  // the town collects here.
  expect(state.gov.acc.trashFees).toBeCloseTo(trash.fees - 135 * 0.0015 * ctx.population());
  expect(state.gov.acc.trash).toBeCloseTo(0.45 * 135 * trash.tons);
});

it("digs cell after cell, caps the full site for good, and starts the next one empty", () => {
  const { sim, ctx, state, trash, setClock, open } = townWith({ [firstSite]: "landfill" });
  const cells = landfillCellCount(firstSite);
  let day = 2;
  for (; day < 200 && !state.growth.lots[firstSite].capped; day++) {
    setClock(day);
    state.newsState = newNewsState();
    // Set anew each day, because trashDaily clears it. The 90 tons fill a cell of 500 in under six
    // days.
    trash.playerTons = 90;
    trashDaily(ctx);
    expect(trash.fill).toBeLessThanOrEqual(trash.cap);
  }
  // The debt covers each cell dug after the two that the site opens with.
  expect(state.firms[firstSite]).toMatchObject({ closed: true, capexDebt: 45000 * (cells - 2) });
  expect(state.news.map(({ headline }) => headline)).toEqual(
    expect.arrayContaining(
      ["digs a new cell", "opens a new cell", "is full and capped"].map((what) => `The landfill ${what}`),
    ),
  );
  // The first lot is capped for good, so the answer has to come from another lot.
  expect(landfillPossible(state, day)).toBe(true);

  open(secondSite, "landfill");
  trashDaily(ctx);
  ctx.views.renew();
  // The new site has no record when the day's rates are read, so it counts as empty, whatever the
  // old one held.
  expect(trash.hist.at(-1)?.full).toBe(0);
  expect(sim.trash).toMatchObject({ siteId: secondSite, cells: 2, sites: { [firstSite]: { cells, capped: true } } });
});

it("fills the old mine first, and no further than its brim", () => {
  const { ctx, state, trash } = townWith({ [firstSite]: "landfill", [depot]: "trashco" });
  // The mine takes trash only while it is open, has a firm that exists, and has room. One ton of
  // room is left here.
  const hollow = Object.assign(state.wild.minefill, { open: true, firm: depot, fill: 2999, cap: 3000 });
  trashDaily(ctx);
  // The landfill gets nothing that day, even though the mine had room for just one ton.
  expect([hollow.fill, trash.fill, state.firms[depot].acc.exp["Silver King operating costs"]]).toEqual([3000, 0, 12]);
  trashDaily(ctx);
  // With the mine full, the second day's tons all go to the landfill, which was still empty.
  expect(trash.fill).toBe(trash.tons);
});
