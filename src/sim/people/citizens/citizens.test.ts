/*
 * Checks the citizens from moving in to loading from a save, through the same functions the
 * simulation uses. Cases about whole households start from `testTown`, while `emptiedTown` gives
 * those about jobs, departures and opinion just the people they add, so that exact counts can be
 * expected. The save cases damage a copy of a serialized town and build a new simulation from it.
 * Several cases use "constructor" as an id, because every plain object inherits a property of that
 * name and a careless table lookup would find it.
 */
import { describe, expect, test } from "vitest";
import type { Citizen } from "../../../api/people";
import { jsonCopy } from "../../../core/json";
import { makeRng } from "../../../core/rng";
import { midnightOf } from "../../../core/time";
import { fixedBuilding } from "../../../core/valley/buildings";
import { lotDef } from "../../../core/valley/lots";
import { roadNodePoint } from "../../../core/valley/roads";
import { createSim } from "../../assembly/create-sim";
import { testTown } from "../../assembly/test-town";
import { householdsByHome, isAdult, isPresent, markGone } from "../../common/citizens-state";
import { DamagedSaveError } from "../../kernel/saved-shape";
import { emptiedTown, logOf, testHomes } from "../test-people";
import { freeName } from "./free-name";
import { workHoursIn, worksToday } from "./hours";
import { hire, hireCommuter, jobSeekers, layOff } from "./jobs";
import { hasValidLife } from "./life-record";
import { makeCitizen } from "./make-citizen";
import { moveAway } from "./move-away";
import { publicOpinion } from "./opinion";
import { placeDoor } from "./places";
import { populateTown } from "./populate";

const { house } = testHomes;

test("a new town's households follow the rules of their homes", () => {
  const { ctx, state } = testTown();
  // Households are drawn at random, so one town proves little. The same town is populated again
  // each round, and the limits on household size would also catch residents left over from the
  // round before.
  for (let round = 0; round < 20; round++) {
    populateTown(ctx);
    for (const [homeId, household] of householdsByHome(state)) {
      const { type, capacity = 0 } = fixedBuilding(homeId);
      const children = household.filter((citizen) => !isAdult(citizen));
      if (type === "apartment")
        expect([household.length >= 11 && household.length <= 14, children]).toEqual([true, []]);
      else expect(household.length).toBeLessThanOrEqual(capacity);
      // The first of a household is the guardian of all its children, and has to be at least 18
      // years older than each. In a home without children both lists are empty and agree.
      expect(children.map((child) => child.guardian)).toEqual(children.map(() => household[0].id));
      expect(household[0].dependents).toBe(children.length);
      for (const child of children) expect(household[0].age - child.age).toBeGreaterThanOrEqual(18);
    }
    expect(new Set(state.citizens.map(({ name }) => name)).size).toBe(state.citizens.length);
  }
});

test("a newcomer is nobody's namesake, but may have the name of somebody who is gone", () => {
  const { state } = testTown();
  const [first, second] = state.citizens;
  first.name = "Walt Silva";
  second.name = "Ana Silva";
  // The surname is kept and the first name gives way.
  expect(freeName(state, "Walt Silva")).toBe("Ben Silva");
  markGone(first, 1);
  expect(freeName(state, "Walt Silva")).toBe("Walt Silva");
  expect(freeName(state, "Lena Fischer")).not.toBe("Lena Fischer");
  // Walt has left, but the owner of a lot keeps the name taken just as a resident would.
  state.growth.lots.lf_4.owner = "Walt Silva";
  expect(freeName(state, "Walt Silva"), "while a shop is built for somebody of that name").toBe("Ben Silva");
});

// Zero is the telling value here: a test for truth would take it for a missing leaning and draw
// one.
test("a given leaning, also 0, is kept and takes no draws", () => {
  const { state } = testTown();
  const options = { name: "Ana Sato", age: 30, homeId: house };
  const [drawn, given] = [makeRng(5), makeRng(5)];
  makeCitizen(state, drawn, options);
  expect(makeCitizen(state, given, { ...options, leaning: 0 }).leaning).toBe(0);
  // Both generators start from the same seed. Making this one draw by hand stands in for the one
  // that the given leaning saved, and after it the two must be in the same state.
  given.gauss();
  expect(given.state()).toBe(drawn.state());
});

test.each([
  ["constructor", [548, 509], "out of town"],
  ["lakeshore", [562, 585], "the lakeshore"],
  ["twed", [572, 445], "a wedding on the town hall lawn"],
  ["cemetery", lotDef("cemetery").door, "a building site"],
  ["east_exit", roadNodePoint("east_exit"), "out of town"],
])("the place %s has a door and a name", (placeId, door, label) => {
  const { sim, state } = testTown();
  expect([placeDoor(placeId, state), sim.locationLabel(placeId)]).toEqual([door, label]);
});

// The head count is compared with the number before hiring, since the office of an emptied town
// may still have staff on its books.
test("hiring and laying off keep the head count, the wage and the life log in step", () => {
  const { ctx, state, add } = emptiedTown();
  const { office } = state.firms;
  const staff = office.employees;
  const clerk = add({ wageMul: 1.1 });
  hire(ctx, clerk, "office", { role: "accountant" });
  expect([office.employees, clerk.wage]).toEqual([staff + 1, Math.round(1.1 * office.wage)]);
  expect(jobSeekers(state)).toEqual([]);
  layOff(ctx, clerk);
  expect(logOf(clerk)).toEqual([`started as an accountant at ${office.name}`, `was laid off from ${office.name}`]);
  expect([jobSeekers(state, "office"), jobSeekers(state, "datacenter")]).toEqual([[clerk], []]);

  // A commuter has no home in town to be out of work in: being laid off ends their stay, leaves no
  // line in the log, and brings the head count back to where it began.
  const commuter = hireCommuter(ctx, "office");
  layOff(ctx, commuter);
  expect([office.employees, commuter.state, commuter.log]).toEqual([staff, "moved_away", []]);
});

test("a night shift belongs to the day on which it starts", () => {
  const nurse = emptiedTown().add({ id: 3, workId: "clinic", shift: "night" });
  // Saturday is this nurse's day off.
  const hours = [5, 6, 7].map((day) => workHoursIn(nurse, midnightOf(day), midnightOf(day + 1)));
  expect(hours).toEqual([8, 6, 2]);
});

test("at weekends the diner's staff take turns, and every farmhand comes: each is paid by the day", () => {
  const { add } = emptiedTown();
  // Three people for each workplace tell the rules apart: nobody at the office, two of the three
  // at the diner, and all three on the farm.
  const atWork = ["office", "diner", "farm"].map((workId) => {
    const staff = [add({ workId }), add({ workId }), add({ workId })];
    return [6, 7].map((day) => staff.filter((citizen) => worksToday(citizen, day)).length);
  });
  expect(atWork).toEqual([
    [0, 0],
    [2, 2],
    [3, 3],
  ]);
});

test("whoever leaves takes their children along, and a regular never does", () => {
  const { ctx, state, add, story } = emptiedTown();
  const mother = add({ unemployedDays: 14 });
  const others = [add({ age: 6, guardian: mother.id }), add(), add({ regular: "june" })];
  moveAway(ctx, mother, "work");
  moveAway(ctx, others[2], "air");
  expect(others.map(isPresent)).toEqual([false, true, true]);
  // The two departures are the mother and her child. The unrelated adult stays, and the attempt to
  // move the regular away changes nothing.
  expect([mother.leftBecause, state.growth.departuresToday]).toEqual(["after 14 days without work", 2]);
  // The story is told once for the whole family, with the number who left.
  expect(story).toHaveBeenCalledExactlyOnceWith("moved_away", { c: mother, why: "work", n: 2 });
});

// The two rows lie on either side of the limit: the number of days is given as the reason from the
// seventh on.
test.each([
  [6, "to look for better work"],
  [7, "after 7 days without work"],
])("somebody %i days out of work leaves %s", (unemployedDays, because) => {
  const { ctx, add } = emptiedTown();
  const citizen = add({ unemployedDays });
  moveAway(ctx, citizen, "work");
  expect(citizen.leftBecause).toBe(because);
});

test("public opinion is the adult residents' mean, each held to -1..1", () => {
  const { ctx, add } = emptiedTown();
  const bill = { id: "clean_air", dir: -1 };
  // With nobody to ask the answer is 0, where a bare mean would divide by zero.
  expect(publicOpinion(ctx, bill)).toBe(0);
  add({ leaning: -0.9, asthma: true });
  add({ leaning: 0.2, workId: "powerplant" });
  add({ age: 12, asthma: true });
  add({ commuter: true, workId: "factory" });
  // The first adult is held to 1 and the second comes to -0.65, which gives a mean of 0.175.
  // Counting the child or the commuter as well would change the divisor.
  expect(publicOpinion(ctx, bill)).toBeCloseTo((1 - 0.65) / 2);
  // A bill without effects of its own leaves the campaign as the only influence, whatever the
  // adults' leanings and jobs.
  expect(publicOpinion(ctx, { id: "constructor", campaign: 0.1 })).toBeCloseTo(0.1);
});

const line = (text: string, day = 10) => [{ day, text, weight: 1 }];
/**
 * The clock is set to day 10 below, so a move on day 9 was "yesterday".
 */
const gone = { state: "moved_away", movedDay: 9 } as const;

// biome-ignore format: table
test.each<[Partial<Citizen>, string | undefined]>([
  [{ ...gone, deceased: true, causeOfDeath: "heat", log: line("bought a car") }, "died this week (heat)."],
  [{ ...gone, leftBecause: "for college" }, "left Dazediraz yesterday for college."],
  [{ ...gone, leftBecause: "to live with relatives", guardian: 7 }, undefined],
  [{ log: line("moved to Birch St", 8) }, "moved to Birch St 2 days ago. Savings $400, mood 62%."],
  [{ log: line("bought a new computer at Circuit & Co.") }, "out of work, bought a new computer at Circuit & Co. Savings $400, mood 62%."],
  [{ log: line("bought a car", 7) }, undefined],
  [{ foodInsecure: 1, savings: -5 }, "out of work, can't afford full meals: savings are $0.00."],
])("a vignette of %j", (fields, text) => {
  const { sim, state, add, setClock } = emptiedTown();
  setClock(10);
  state.market.foodIndex = 0.97;
  // The row's fields come last and so override what `add` would fill in.
  add({ name: "Ana Sato", ...fields });
  // A row without a text expects no vignette at all: `text &&` then yields undefined, just as the
  // missing first entry does.
  expect(sim.vignettes()[0]?.text).toBe(text && `Ana Sato, 35, ${text}`);
});

describe("a saved citizen", () => {
  const { sim } = testTown();
  // The damage is done to a JSON copy, because all the cases share one simulation.
  const load = (damage: (citizens: Record<string, unknown>[]) => void) => {
    const state = jsonCopy(sim.serialize());
    damage(state.citizens as Record<string, unknown>[]);
    return createSim({ state });
  };

  test.each(["id", "name", "age", "homeId"])("without %s is damage", (field) => {
    expect(() => load(([first]) => delete first[field])).toThrow(DamagedSaveError);
  });

  test("with another's id is damage", () => {
    expect(() => load(([first, second]) => Object.assign(second, { id: first.id }))).toThrow(DamagedSaveError);
  });

  test("with a broken life record, a missing field or a job at no firm lives on", () => {
    const loaded = load(([first, second, third]) => {
      // A null in the attendance list makes the life record fail its check, so it is dropped on
      // loading and made anew.
      Object.assign(first.life as object, { attendance: [null] });
      delete second.exp;
      // The empty agenda keeps this citizen at the job that does not exist.
      Object.assign(third, { workId: "constructor", state: "work", locationId: "constructor", agenda: [] });
    });
    loaded.skipTo(0);
    expect(loaded.citizens.slice(0, 3).every(hasValidLife)).toBe(true);
    // Work for no firm brings in nothing, and must give 0 instead of an undefined wage or an
    // error.
    expect(loaded.citizens[2].lastIncome).toBe(0);
  });
});
