/*
 * Checks the regulars from casting to loading. Casting is tried on tiny towns built by
 * `castAmong`, which replaces the citizens before it calls `assignRegulars`, so each expected name
 * and age follows from the people listed. The outing tests hand a short agenda to `spliceOuting`
 * or `addRegularOutings`, which change that array in place, and compare what is left in it. The
 * last group edits a save inside `reload` and expects it to be either filled in or refused. Rosa's
 * hours are the one thing tested by letting a whole town run.
 */
import { describe, expect, it } from "vitest";
import type { AgendaEntry } from "../../../api/people";
import { isDuring, meetingHours } from "../../../core/meeting-hours";
import { regularDefs } from "../../../core/people/regulars";
import { testTown } from "../../assembly/test-town";
import { DamagedSaveError } from "../../kernel/saved-shape";
import { talkingTown } from "../../talk/test-talk";
import { stepHome } from "../citizens/agenda";
import { hire } from "../citizens/jobs";
import { makeCitizen } from "../citizens/make-citizen";
import { assignRegulars } from "./assign";
import { addRegularOutings, spliceOuting } from "./outings";

it.each([7, 23])("Rosa keeps the hours that the player is told, from the first day on (seed %d)", (seed) => {
  const { sim } = testTown(null, seed);
  const rosa = sim.citizens.find(({ regular }) => regular === "rosa");
  const away: string[] = [];
  for (; sim.time.day < 9; sim.step(0.25)) {
    const { day, hour } = sim.time;
    // A town without a Rosa counts as her being away, so the test fails then instead of passing
    // with nothing to check.
    const isIn = rosa?.state === "work" && rosa.locationId === "supermarket";
    if (isDuring(meetingHours.rosa, hour) && !isIn) away.push(`day ${day}, ${hour}:00`);
  }
  expect(away).toEqual([]);
});

describe("casting the regulars", () => {
  /** A town of only these people, with nobody cast yet. */
  function castAmong(people: [name: string, age: number, homeId: string, workId?: string][]) {
    const { ctx, state } = testTown();
    // The town comes with citizens of its own. They have to go first, or they would compete with
    // the listed people for the parts.
    state.citizens = [];
    for (const [name, age, homeId, workId] of people) {
      const citizen = makeCitizen(state, ctx.rngE, { name, age, homeId });
      state.citizens.push(citizen);
      if (workId) hire(ctx, citizen, workId, { role: "hand" });
    }
    const headcounts = () => [state.firms.diner.employees, state.firms.factory.employees];
    // Counted after the hiring and before the casting. `headcounts` is a function so that the
    // second call reads the firms afresh.
    const before = headcounts();
    assignRegulars(ctx);
    return { state, before, after: headcounts(), who: state.citizens.map(({ name, age }) => `${name} ${age}`) };
  }

  it("gives a new town all thirteen, each in their own job", () => {
    const { state, regular } = talkingTown();
    for (const { key, name, work, owner, role } of regularDefs) {
      expect(regular(key)).toMatchObject({ id: state.regulars.made[key], name, role: owner ? "owner" : role });
      // Some regulars work at a place that is no firm, or have none, so the workplace is compared
      // only where a firm with that id exists.
      if (work && state.firms[work]) expect(regular(key).workId).toBe(work);
    }
  });

  it("renames and ages a household with its head, and leaves a row without a home uncast", () => {
    const { who, state } = castAmong([
      ["Al Reed", 40, "house1"],
      ["Bo Reed", 38, "house1"],
      ["Cy Reed", 9, "house1"],
      ["Di Lodger", 30, "house1"],
    ]);
    // Al goes from 40 to 52, and Bo moves by the same twelve years, from 38 to 50, which keeps the
    // two years between them. The child takes the surname but stays 9. Di has another surname and
    // is left alone.
    expect(who).toEqual(["Rosa Delgado 52", "Bo Delgado 50", "Cy Delgado 9", "Di Lodger 30"]);
    // An uncast regular has no key in `made` at all, rather than a null.
    expect(Object.keys(state.regulars.made)).toEqual(["rosa"]);
  });

  it("prefers an old one of a pair to a young one alone for Mabel", () => {
    const { who } = castAmong([
      ["Al Young", 40, "house1"],
      ["Bo Old", 70, "house2"],
      ["Cy Other", 50, "house2"],
    ]);
    // Bo goes from 70 to 76, but Cy goes from 50 to 60, so a companion's age does not always move
    // by the same amount as the regular's. Cy takes the new surname here in spite of having had a
    // different one.
    expect(who).toEqual(["Al Young 40", "Mabel Quist 76", "Cy Quist 60"]);
  });

  it.each([
    ["factory", "hand"],
    [undefined, "unemployed"],
  ])("hands the job at %s to whom a regular displaces, and keeps the headcounts", (oldJob, role) => {
    // Al becomes June and takes Bo's place at the diner, and Bo gets whatever Al had. With the
    // factory, each firm loses one and gains one. With undefined, `castAmong` skips the hiring, so
    // Bo ends up with no job and the diner still has one hand out and June in.
    const { state, before, after } = castAmong([
      ["Al Flat", 34, "apartment1", oldJob],
      ["Bo One", 30, "house1", "diner"],
      ["Cy Two", 30, "house1"],
    ]);
    expect(state.citizens[0]).toMatchObject({
      name: "June Pak",
      workId: "diner",
      wage: Math.round(state.firms.diner.wage * 1.8),
    });
    expect(state.citizens[1]).toMatchObject({ workId: oldJob ?? null, role });
    expect(after).toEqual(before);
  });
});

describe("an outing", () => {
  it("takes the place of the steps in its hours, and leads back to work when it took that", () => {
    const { state, regular, put } = talkingTown();
    const iris = Object.assign(regular("iris"), { homeId: "home_0" });
    put(iris, "home_0", "home");
    const agenda: AgendaEntry[] = [
      { t: 30.5, dest: "clinic", state: "work" },
      { t: 40, dest: "home_0", state: "home" },
    ];
    // Midnight is 24, so the date runs from 29.5 to 31. Work at 30.5 falls inside and is dropped,
    // then comes back at 31. She sets off at 28.25, which is 1.25 ahead of the date.
    spliceOuting(agenda, iris, { at: 5.5, len: 1.5, place: "lakeshore" }, 24, state);
    // The order matters to `toEqual`: new steps go on the end, after the one at 40, so the plan is
    // not in order of time until somebody sorts it.
    expect(agenda).toEqual([
      { t: 40, dest: "home_0", state: "home" },
      { t: 28.25, dest: "lakeshore", state: "leisure", activity: "date" },
      { t: 31, dest: "clinic", state: "work" },
    ]);
  });

  it("begins earlier from far away, and puts off an errand that would make it late", () => {
    const { state, regular, put, setClock } = talkingTown();
    setClock(1);
    const iris = Object.assign(regular("iris"), { homeId: "apartment_34" });
    const date = { at: 19, len: 1.5, place: "diner" };
    put(iris, "apartment_34", "home");
    const agenda: AgendaEntry[] = [{ t: 14, dest: "riverside", state: "leisure" }, stepHome(iris, 15)];
    spliceOuting(agenda, iris, date, 0, state);
    expect(agenda.map(({ dest }) => dest)).toEqual(["riverside", "diner", "apartment_34"]);
    // `splice(0)` empties the plan for the next call and hands back its steps. Index 1 is the trip
    // to the diner, made from the riverside.
    const [setOff] = agenda.splice(0).slice(1);
    spliceOuting(agenda, iris, date, 0, state);
    // With no errand before it the trip starts at her distant home, so she has to leave sooner
    // than from the riverside.
    expect(agenda[0].t).toBeLessThan(setOff.t);

    // Whoever is out at midnight goes home first.
    const [fromHome] = agenda.splice(0);
    put(iris, "diner");
    spliceOuting(agenda, iris, date, 0, state);
    expect(agenda[0].t).toBe(fromHome.t);
  });

  it.each([
    ["clear", ["lakeshore", "home"]],
    ["rain", ["diner"]],
  ] as const)("is Mabel's afternoon when the weather is %s", (condition, places) => {
    const { ctx, state, regular } = talkingTown();
    // A copy, so that the new home does not reach the Mabel who lives in the town.
    const mabel = { ...regular("mabel"), homeId: "home" };
    const agenda: AgendaEntry[] = [{ t: 15, dest: "diner", state: "leisure" }];
    state.weather.condition = condition;
    addRegularOutings(ctx, mabel, agenda, 0);
    // In clear weather the walk replaces the diner step at 15. In rain that step stays as it was.
    expect(agenda.map(({ dest }) => dest)).toEqual(places);
  });
});

describe("a saved town", () => {
  it("gets the regulars and a family when it has none", () => {
    const loaded = talkingTown().reload((saved) => {
      for (const key of ["regulars", "family", "supper"]) Reflect.deleteProperty(saved, key);
      for (const citizen of saved.citizens) citizen.regular = citizen.rom = undefined;
    });
    expect(loaded.regularKeys().june).toBeDefined();
    expect([loaded.family.kids, loaded.supper, loaded.partner]).toEqual([[], null, null]);
  });

  it.each([
    ["regulars", "june"],
    ["regulars", { made: [] }],
    ["family", { kids: "two" }],
    ["supper", { cid: 3 }],
  ])("is damaged when its %s is %j", (key, value) => {
    // Each value replaces the whole record, so a row can fail on a wrong type or on fields that
    // are absent, as with a supper that has only `cid`.
    expect(() => talkingTown().reload((saved) => Object.assign(saved, { [key]: value }))).toThrow(DamagedSaveError);
  });
});
