/*
 * Runs hiring, payroll and quitting against a whole test town instead of isolated functions.
 * farmWith hires one applicant for each wage given and returns the town with two helpers, turnUp
 * and midnight. A test calls turnUp before midnight, because the payroll pays hands who are
 * present and then clears that flag. The assertions then follow the money, the receipts, the head
 * count and the events.
 */
import { expect, it, vi } from "vitest";
import { testTown } from "../../assembly/test-town";
import { isResident, markGone } from "../../common/citizens-state";
import { layOff } from "../../people/citizens/jobs";
import { farmhandApplicants } from "./crew";
import { payFarmhands } from "./payroll";

/** A town whose best applicants have been hired at these wages, with no other work on offer. */
function farmWith(...wages: number[]) {
  const town = testTown();
  const { sim, ctx, state } = town;
  for (const citizen of state.citizens.filter((each) => each.workId && isResident(each)).slice(0, 8))
    layOff(ctx, citizen);
  // With no openings elsewhere, reasonToQuit can't lose a hand to a better-paid job, which would
  // make the results depend on a draw.
  for (const employer of [...Object.values(state.firms), state.townhall]) employer.targetStaff = 0;
  const people = wages.map((wage) => {
    const [{ id }] = farmhandApplicants(state);
    sim.hireHand(id, "field");
    // The wage is changed on the hand's record alone, since that is what payWage reads;
    // planTomorrow copies it to the citizen.
    state.farmhands.hands[state.farmhands.hands.length - 1].wage = wage;
    // A mood of 0.9 is far above the 0.28 under which hands may quit, and savings of 0 make the
    // later balance equal to the net pay.
    return Object.assign(state.citizens.filter((citizen) => citizen.id === id)[0], { mood: 0.9, savings: 0 });
  });
  // The payroll draws at random who comes in the next morning, so this overrules the draw.
  const turnUp = () => {
    for (const hand of state.farmhands.hands) hand.present = true;
  };
  const midnight = () => {
    // payFarmhands settles the day before the current one, so the clock has to move first.
    town.setClock(ctx.time().day + 1);
    return payFarmhands(ctx);
  };
  return { ...town, people, turnUp, midnight };
}

it("hires for nothing now, and refuses what it must", () => {
  const { sim, state } = farmWith();
  const [{ id, ask }] = farmhandApplicants(state);
  state.player.money = ask - 0.01;
  expect(sim.hireHand(id, "milker").message).toMatch(/^You need at least/);
  // Exactly the asking wage is enough, and one cent less was refused.
  state.player.money = ask;
  // Every object inherits a property called constructor, so this fails if roles are looked up
  // without Object.hasOwn.
  expect(sim.hireHand(id, "constructor").message).toBe("Unknown job.");
  expect(sim.hireHand(-1, "milker").message).toBe("They have found other work.");
  expect(sim.hireHand(id, "milker").ok).toBe(true);
  expect([state.player.money, sim.crew(), state.farmJob.employees]).toEqual([ask, [], 1]);
  expect([sim.setHandRole(id, "constructor").ok, sim.fireHand(-1).ok]).toEqual([false, false]);
  // The good value goes first, so a NaN or infinity that got through would spoil the 2 expected
  // below.
  for (const units of [2, Number.NaN, Number.POSITIVE_INFINITY]) sim.logHandWork(id, units);
  expect(sim.farmhands.hands[0].work).toBe(2);
  expect(farmWith(1, 1, 1, 1, 1).sim.hireHand(id, "seller").message).toBe("You can have at most 5 farmhands.");
});

it("pays whole pennies in the order of hiring, as far as the money goes, and once a day", () => {
  const { ctx, state, people, turnUp, midnight } = farmWith(95, 6, 0.05);
  state.gov.taxRate = 0.12;
  state.player.money = 100;
  turnUp();
  // In pennies: 9500 is paid from 10000 with 1140 tax, 600 is refused because 500 are left, and 5
  // is paid with 0.6 tax rounded to 1. That makes 9505 gross, 1141 tax and 8364 net.
  expect(midnight()).toEqual({ wages: 95.05, tax: 11.41, net: 83.64 });
  turnUp();
  // The clock has not moved, so the day is already settled although the hands are present again.
  expect(payFarmhands(ctx).wages).toBe(0);
  expect([state.player.money, ...people.map(({ savings }) => savings)]).toEqual([4.95, 83.6, 0, 0.04]);
  expect(state.farmhands.receipts[1]).toMatchObject({ day: 1, paid: false, owed: 6, gross: 0 });
});

it.each([
  ["let go on a day worked", true, "fired", 50],
  ["let go on a day off", false, "fired", 0],
  ["gone by midnight", true, "gone", 50],
])("pays a hand who is %s for that day once at most", (_, worked, how, paid) => {
  const { sim, state, people, turnUp, midnight } = farmWith(50);
  if (worked) turnUp();
  if (how === "fired") sim.fireHand(people[0].id);
  else markGone(people[0], 1);
  // The second midnight must find neither a pending wage nor a hand on the roll.
  expect([midnight().wages, midnight().wages]).toEqual([paid, 0]);
  expect([state.player.money, state.farmJob.employees, people[0].workId]).toEqual([250 - paid, 0, null]);
});

it("loses a hand after two missed paydays", () => {
  const { sim, state, people, turnUp, midnight } = farmWith(50);
  const [warned, left] = [sim.on("farmhand_unpaid", vi.fn()), sim.on("farmhand", vi.fn())];
  state.player.money = 0;
  for (const hands of [1, 0]) {
    turnUp();
    midnight();
    expect(state.farmhands.hands).toHaveLength(hands);
  }
  // The warning goes out at the first missed wage only; at the second the hand leaves instead.
  expect(warned).toHaveBeenCalledExactlyOnceWith({ names: [people[0].name], owed: 50 });
  expect(left).toHaveBeenCalledExactlyOnceWith({ name: people[0].name, why: "quit the farm after going unpaid" });
});
