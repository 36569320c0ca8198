import { describe, expect, test, vi } from "vitest";
import type { Citizen } from "../../../api/people";
import { span } from "../../../core/math";
import { daysPerYear } from "../../../core/time";
import { lotDefs } from "../../../core/valley/lots";
import { createSim } from "../../assembly/create-sim";
import { testTown } from "../../assembly/test-town";
import { newFirmAccounts } from "../../common/accounts";
import { isPresent } from "../../common/citizens-state";
import { pendingBill } from "../../common/government";
import { homeCapacity } from "../../common/housing";
import { setLotStatus } from "../../common/lot-status";
import { ensureHome } from "../../economy/homes/home-record";
import { DamagedSaveError } from "../../kernel/saved-shape";
import { emptiedTown, logOf, testHomes } from "../test-people";
import { fixFloodedHomes, floodDaily } from "./floods";
import { funeralAndCemetery } from "./funeral-home";
import { lifeEvents, naturalDeath } from "./life-events";
import { yearSummary } from "./people-day";

const { house, otherHouse, flats } = testHomes;

function town(day = 10) {
  const emptied = emptiedTown();
  emptied.setClock(day);
  emptied.setLuck(false);
  emptied.state.market.cpi = 1;
  const die = (citizen: Citizen) => naturalDeath(emptied.ctx, citizen);
  return { ...emptied, die };
}

describe("a death", () => {
  test.each([
    [10000, 100, 5500, 0],
    [4000, 1000, 400, 0],
    [-50, 600, 0, 4000],
    [40000, 0, 24000, 0],
  ])("with $%i left and an heir with $%i leaves the heir $%i and costs the town $%i", (estate, before, after, cost) => {
    const { state, add, die } = town();
    const [dead, lodger, widow] = [add({ age: 80, savings: estate }), add(), add({ age: 78, savings: before })];
    die(dead);
    expect([widow.savings, lodger.savings, state.gov.acc.funerals ?? 0]).toEqual([after, 400, cost]);
    expect(logOf(widow).at(-1)).toBe(`lost ${dead.name}`);
  });

  test("sends an orphan to relatives when there is nobody, and the bank sells the house", () => {
    const { state, add, die } = town();
    const parent = add();
    const child = add({ age: 7, guardian: parent.id });
    die(parent);
    expect([isPresent(child), child.leftBecause]).toEqual([false, "to live with relatives"]);
    expect(state.homes[house]).toMatchObject({ forSale: true, owner: null, mortgage: 0 });
    expect(state.firms.office.acc.rev["estate sales"]).toBeCloseTo(0.06 * state.homes[house].value);
  });

  test("brings a grown child home from an apartment, to look after the orphan there", () => {
    const { state, add, die } = town();
    const parent = add({ age: 60 });
    const [child, grown] = [
      add({ age: 12, guardian: parent.id }),
      add({ name: "Ana Sato", parentId: parent.id, homeId: flats }),
    ];
    die(parent);
    expect([child.guardian, child.homeId, grown.homeId, grown.dependents]).toEqual([grown.id, house, house, 1]);
    expect(state.homes[house].owner).toBe("Sato");
  });

  test("leaves the player's children at the farmhouse", () => {
    const { add, die } = town();
    const parent = add({ homeId: "farmhouse" });
    const child = add({ age: 3, homeId: "farmhouse", guardian: parent.id, farmKid: true });
    die(parent);
    expect([isPresent(child), child.homeId]).toEqual([true, "farmhouse"]);
  });

  test("puts a cemetery before the council; once that is open, a burial takes a plot and pays a fee", () => {
    const { sim, ctx, state, add, die, setClock } = town();
    die(add({ savings: 5000 }));
    funeralAndCemetery(ctx);
    const bill = pendingBill(state, "cemetery");
    expect(bill && ctx.afterVote(bill, true)).toBe(true);
    setLotStatus(ctx, "cemetery", "built");
    setClock(12);
    funeralAndCemetery(ctx);
    expect(sim.people.cemetery).toMatchObject({ status: "open", plots: 48, used: 1, outOfTown: 0 });
    expect(state.gov.acc.cemeteryFees).toBe(600);

    const { graves } = state.people.cemetery;
    for (const expected of [false, true]) {
      while (graves.length < (expected ? 41 : 40)) graves.push(graves[0]);
      funeralAndCemetery(ctx);
      expect(!!pendingBill(state, "cemetery_expansion")).toBe(expected);
    }
  });
});

test.each([
  [0.5, 0],
  [2, 9],
  [4, 28],
  [Number.NaN, 0],
])("at an ageing speed of %d, nine years add %i more", (rate, years) => {
  const { sim, ctx, add, setClock } = town();
  const citizen = add({ age: 20 });
  sim.setAgeRate(rate);
  for (const day of span(1, 9 * daysPerYear)) {
    setClock(day);
    lifeEvents(ctx);
  }
  expect(citizen.age).toBe(20 + years);
});

test("in a block of flats a baby has its own parents, not the neighbours, and each household its own purse", () => {
  const { ctx, sim, add, setLuck } = emptiedTown();
  setLuck(true);
  const homeId = testHomes.flats;
  const flat = { homeId, age: 30, savings: 1000, workId: "diner", wage: 90 };
  const [mother, father, neighbour] = ["Ana Sato", "Ben Sato", "Cal Novak"].map((name) => add({ ...flat, name }));
  lifeEvents(ctx);
  expect([mother, father, neighbour].map(({ savings }) => savings)).toEqual([700, 700, 1000]);
  expect(sim.talkTopic(neighbour.id, "family").lines).toEqual([expect.stringContaining("just me")]);
  expect(sim.talkTopic(neighbour.id, "money").lines[0]).toContain("$90.00 a day. We've got $1000 saved.");
});

test("with luck a worker retires, a graduate stays, and a baby comes to a full house but not to full apartments", () => {
  const { ctx, state, add, setLuck } = town();
  // The odds of dying at 67 are the smallest of them all.
  setLuck(true).mockImplementation((probability) => probability > 0.001);
  const worker = add({ age: 67, homeId: otherHouse, workId: "office", wage: 200 });
  const mother = add({ name: "Ana Hughes", age: 30, dependents: 1 });
  const graduate = add({ age: 18, role: "student", guardian: mother.id });
  add({ age: 33 });
  for (const _ of span(1, homeCapacity(flats))) add({ homeId: flats });
  lifeEvents(ctx);
  expect(worker).toMatchObject({ workId: null, role: "retired", pensionFrom: "office", pensionAmt: 60 });
  expect(graduate).toMatchObject({ role: "unemployed", guardian: null, parentId: mother.id });
  expect(state.citizens.filter(({ age }) => age === 0)).toMatchObject([{ homeId: house, guardian: mother.id }]);
  expect([mother.dependents, mother.savings]).toEqual([1, 100]);
  expect(state.news.at(-1)?.headline).toBe("A baby for the Hugheses");
});

test("a commuter retires as well, and leaves the post to somebody else", () => {
  const { ctx, add, setLuck } = town();
  setLuck(true);
  const [old, young] = [67, 66].map((age) => add({ age, homeId: "east_exit", commuter: true, workId: "office" }));
  lifeEvents(ctx);
  expect([old.workId, isPresent(old), young.workId]).toEqual([null, false, "office"]);
});

test("a high lake floods the shore: the poor leave, moods sink at the next midnight, and the builder resells", () => {
  const { sim, ctx, state, add, setClock } = town();
  const builder = { ...state.firms.office, cash: 0, acc: newFirmAccounts() };
  state.firms.crestline = builder;
  const [newHouse, ...lots] = lotDefs.filter((lot) => lot.flood && lot.uses[0] === "home").slice(0, 4);
  for (const { id } of [newHouse, ...lots]) setLotStatus(ctx, id, "built", { use: "home", firmId: "crestline" });
  const [rich, poor, regular] = lots.map(({ id }, index) => {
    Object.assign(ensureHome(ctx, id), { value: 100000, loan: 55000 });
    return add({ homeId: id, savings: index === 0 ? 20000 : 100, regular: index === 2 ? "june" : undefined });
  });
  const heard = vi.fn();
  sim.on("flood", heard);
  state.hydro.lakePct = 140;
  while (heard.mock.calls.length === 0) floodDaily(ctx);
  floodDaily(ctx);
  expect(state.people.floods.events).toMatchObject([{ sev: 1, homes: 3, firms: 0, boarded: 1, damage: 38000 }]);
  expect([rich.savings, isPresent(rich), poor.leftBecause]).toEqual([1000, true, "after the flood"]);
  expect([isPresent(regular), state.homes[regular.homeId].loan]).toEqual([true, 55000 + 19000 - 100]);

  state.hydro.lakePct = 100;
  setClock(10, 23.75);
  sim.step(0.25);
  expect([state.moodShock, state.people.floods.moodShock]).toEqual([-0.02, 0]);

  builder.cash = 50000;
  const boarded = [18, 19].map((day) => {
    setClock(day);
    fixFloodedHomes(ctx);
    return state.homes[poor.homeId].boarded;
  });
  expect(boarded).toEqual([true, false]);
});

test("a year is summed up at the first midnight of the next", () => {
  const { sim, ctx, state, add, die, setClock } = town(2);
  yearSummary(ctx);
  die(add());
  setClock(29);
  yearSummary(ctx);
  expect(sim.people.years).toMatchObject([{ year: 1, deaths: 1, births: 0 }]);
  expect([state.people.chronicle.at(-1)?.title, state.people.yearAcc.deaths]).toEqual(["Year 1 ends", 0]);
});

test("a saved town's life and fair get what they lack, and are damage when they are of the wrong shape", () => {
  const saved = testTown().sim.serialize();
  const load = (records: object) => createSim({ state: { ...saved, ...records } });
  const mended = load({ people: { deaths: 3 }, fair: { records: {} }, chatter: undefined, town: undefined });
  expect([mended.people.deaths, mended.people.ageRate, mended.fair.classes[0].record.v > 290]).toEqual([3, 1, true]);
  for (const records of [
    { people: [] },
    { people: { funeral: { pending: [7] } } },
    { fair: { entries: { corn: 1 } } },
  ]) {
    expect(() => load(records)).toThrow(DamagedSaveError);
  }
});
