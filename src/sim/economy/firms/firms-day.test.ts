/*
 * Checks the firms' daily settlement and the business cycle on a whole test town. Each test sets
 * up the few figures that matter, runs the days or the settlement, and compares the firms' books,
 * the wages or the town's accounts with them. Random draws are replaced only for the cycle, where
 * the exact days count.
 */
import { expect, test, vi } from "vitest";
import { totalOf } from "../../../core/math";
import { testTown } from "../../assembly/test-town";
import { bookExpense } from "../../common/accounts";
import { newTally } from "../../common/citizens-state";
import { advanceBusinessCycle } from "./business-cycle";
import { firmsDaily } from "./firms-day";

test("a recession runs out, and the next waits until its start is nineteen days past", () => {
  const { ctx, state, setClock, story } = testTown();
  // The draw for a shock always falls on a recession, and each lasts its shortest.
  const rngE = Object.assign(() => 0, { gauss: () => 0, range: (least: number) => least });
  // The replacement must be callable and carry gauss and range as well, since the cycle uses the
  // generator in all three ways.
  Object.assign(ctx, { rngE });
  story.mockImplementation(() => {});
  const days = Array.from({ length: 21 }, (_, index) => {
    setClock(index + 1);
    advanceBusinessCycle(ctx);
    return state.macro.phase[0];
  });
  // The shock of day 1 lasts through day 10, and day 11 only ends it. Day 20 is the first that
  // lies 19 days after the start, so the second begins there.
  expect(days.join("")).toBe(`${"r".repeat(10)}${"n".repeat(9)}rr`);
  expect(story.mock.calls.map(([kind]) => kind)).toEqual(["macro_start", "macro_end", "macro_start"]);
});

test("what the households paid for staples, and the shop paid Northline, is in the shop's books", () => {
  const { sim, state } = testTown();
  sim.step(2 * 24);
  const { revenuePennies = 0, importPennies = 0 } = state.localMarket.book ?? {};
  // Without this the comparison below could pass with both sums at zero.
  expect(Math.min(revenuePennies, importPennies)).toBeGreaterThan(100);
  expect(state.firms.supermarket.breakdown).toMatchObject({
    revenue: { "staple sales": Math.round(revenuePennies / 100) },
    expenses: { "imports: Northline Foods": Math.round(importPennies / 100) },
  });
});

test("old hands earn what somebody new would, but where the owner pays less", () => {
  const { ctx, state } = testTown();
  const staff = ["diner", "factory", "townhall"].map((id) => {
    const worker = state.citizens.find(({ workId, regular }) => workId === id && !regular);
    return Object.assign(worker ?? state.citizens[0], { wage: 90, wageMul: 1 });
  });
  Object.assign(state.firms.diner, { wage: 120 });
  Object.assign(state.firms.factory, { wage: 120, aiDials: { price: "high", wage: "low" } });
  state.townhall.wage = 80;
  firmsDaily(ctx, newTally());
  // The diner's worker rises to the firm's 120, the factory's low wage setting stops at 106, and
  // the town hall's 80 does not pull a wage of 90 down.
  expect(staff.map(({ wage }) => wage)).toEqual([120, 106, 90]);
});

test("the firms' taxes and fines reach the town", () => {
  const { ctx, state } = testTown();
  vi.spyOn(ctx, "story").mockImplementation(() => {});
  const { powerplant, factory } = state.firms;
  // The tax and the fine are entered before the settlement, which has to carry them into the
  // town's accounts unchanged.
  bookExpense(powerplant, "carbon tax", 700);
  factory.finesToday = 250;
  firmsDaily(ctx, newTally());
  const taxes = Object.values(state.firms).map(({ breakdown }) => breakdown.expenses["business tax"] ?? 0);
  expect(state.gov.acc).toMatchObject({ carbonTax: 700, fines: 250 });
  // Each firm's line is rounded to the dollar.
  expect(Math.abs((state.gov.acc.businessTax ?? 0) - totalOf(taxes))).toBeLessThan(taxes.length / 2);
  expect(totalOf(taxes)).toBeGreaterThan(100);
});
