// @runs unbundled
import { afterEach, describe, expect, test, vi } from "vitest";
import type { LotStatus } from "../../api/growth";
import { isParkRoadClosed, openAreas } from "../../core/valley/roads";
import { setLotStatus } from "../common/lot-status";
import { fromSaveJson, toSaveJson } from "../kernel/save-json";
import { emptiedTown } from "../people/test-people";
import * as storyWriter from "../politics/news/write-story";
import { createSim } from "./create-sim";
import { flatTerrain, testTown } from "./test-town";

// Some tests below replace `console.error` or `writeStory` with a stub. Without this the stub
// would stay in place and silence later tests.
afterEach(() => vi.restoreAllMocks());

/**
 * The JSON text stands for the whole town, so two towns count as equal here only if their keys
 * also come in the same order.
 */
const savedText = (sim: { serialize(): unknown }) => JSON.stringify(sim.serialize());
/**
 * Founded once when the module loads, because founding a town is slow work. It is kept as text so
 * that each use parses a fresh copy and no test can spoil it for another.
 */
const newTownText = savedText(testTown().sim);
const load = (state: unknown) => createSim({ terrain: flatTerrain, state });

/** A new town's save with one value replaced; `undefined` removes it. */
function saveWith(path: string, value: unknown): string {
  const save = JSON.parse(newTownText);
  const keys = path.split(".");
  // The reduce walks to the record that holds the last key, and the value is set there. For
  // "growth.lots" it stops at `save.growth` and sets `lots`; for a single key such as "tick" the
  // list is empty and the save itself is the record.
  keys.slice(0, -1).reduce((record, key) => record[key], save)[keys[keys.length - 1]] = value;
  // `JSON.stringify` leaves out keys whose value is undefined, which is what turns a replacement
  // by `undefined` into a removal.
  return JSON.stringify(save);
}

describe("a new town", () => {
  test("opens at 06:00 with a plume in the air and the day's books empty", () => {
    const { sim, state } = testTown();
    expect(sim.time).toMatchObject({ day: 1, hour: 6, minute: 0 });
    expect(sim.player).toMatchObject({ money: 250, debt: 0, reputation: 10 });
    expect(sim.sampleAir(610, 555).aqi).toBeGreaterThan(60);
    expect(state.atm).toMatchObject({ accN: 0, emisToday: { co2t: 0, pm: 0 } });
    // Founding sets the day's extremes to the temperature at the opening, so minimum and current
    // value are still the same number.
    expect(state.weather.todayMin).toBe(state.weather.temp);
    expect(newTownText.length).toBeLessThan(1e6);
  });

  test("takes its seed as an unsigned 32-bit number", () => {
    // `createSim` turns a missing or NaN seed into 1. It passes -1 through `>>> 0`, which wraps it
    // to 4294967295.
    const seeds = [undefined, Number.NaN, -1].map((seed) => createSim({ seed, terrain: flatTerrain }).seed);
    expect(seeds).toEqual([1, 1, 2 ** 32 - 1]);
  });

  test("posts its two opening news items", () => {
    const news = testTown().sim.news.slice(-2);
    expect(news.map(({ category, body }) => [category, body])).toEqual([
      ["business", expect.stringMatching(/running at 78% of capacity. \w+ \w+: "Dazediraz could/)],
      ["city", expect.stringContaining("Mayor Dale Hendricks (growth) faces election on day 28. ")],
    ]);
  });
});

describe("saving", () => {
  test("two towns of one seed are the same after ten days, however they were stepped or saved", () => {
    const straight = testTown().sim;
    // The town opens at hour 6, so 240 hours in one call end at hour 246.
    straight.step(240);

    const first = testTown().sim;
    first.on("farmclock", () => {});
    // 101 frames of 0.375 hours make 37.875 hours, so the save is made at hour 43.875, in the
    // middle of an hour and on the second day. The remaining 202.125 hours are left to the resumed
    // town.
    for (let frame = 0; frame < 101; frame++) first.step(0.375);
    const resumed = load(savedText(first));
    resumed.step(246 - resumed.time.totalHours);
    // The texts are compared outside `expect`, so a failure reports true or false instead of a
    // diff of two very long strings.
    expect(savedText(resumed) === savedText(straight)).toBe(true);
  });

  test("another seed has other weather", () => {
    expect(testTown(flatTerrain, 2).state.weather.queue).not.toEqual(testTown().state.weather.queue);
  });

  test("vegetation caps, opened roads and unknown keys survive", () => {
    const { sim, state, geography } = testTown();
    // 0.125 is a power of two, so neither single precision nor decimal text can change it and
    // `toBe` may ask for exact equality.
    geography.vegCap[100] = 0.125;
    state.growth.roads.push("ridgecrest");
    const loaded = load({ ...sim.serialize(), fromAnotherVersion: [1] });
    expect(loaded._debug.G.vegCap[100]).toBe(0.125);
    // The push above changed only the first town's record. The shared road network can have
    // learned of "ridgecrest" only from the load.
    expect(openAreas()).toContain("ridgecrest");
    expect(loaded.serialize().fromAnotherVersion).toEqual([1]);
    expect(state).not.toHaveProperty("vegCapNow");
  });

  test("the road past the park is closed from the first spade for Parkside Commons on, and in that town alone", () => {
    const { sim, ctx } = testTown();
    const closes = (status: LotStatus) => {
      // The statuses are set one after the other on the same lot, so the order of the list
      // matters: the road closes at "approved" and is still closed after "abandoned".
      setLotStatus(ctx, "park_edge", status);
      return isParkRoadClosed();
    };
    expect((["proposed", "approved", "building", "built", "abandoned"] as const).map(closes)).toEqual([
      false,
      true,
      true,
      true,
      true,
    ]);
    // Founding another town resets the shared road network, so the closure is gone until the first
    // town's save is loaded and run.
    testTown();
    expect(isParkRoadClosed()).toBe(false);
    load(sim.serialize()).step(24);
    expect(isParkRoadClosed()).toBe(true);
  });

  test("grids are written with few digits and come back to the bit", () => {
    // The exponents run from -44 to 35, so the values reach from the smallest numbers a 32-bit
    // float can hold to near its upper limit, with both signs.
    const floats = Float32Array.from({ length: 4000 }, (_, index) => Math.sin(index) * 10 ** ((index % 80) - 44));
    const restored = fromSaveJson(JSON.parse(JSON.stringify(toSaveJson(floats))));
    // A tiny negative value can round to minus zero, which JSON writes as 0. Adding 0 makes the
    // expected side plus zero as well, since `toEqual` tells the two apart.
    expect(restored).toEqual(floats.map((value) => value + 0));
    expect(JSON.stringify(toSaveJson({ grid: Float32Array.of(0.6, 1 / 3, Number.NaN), n: Infinity, call() {} }))).toBe(
      '{"grid":{"__f32":[0.6,0.33333334,0]},"n":0}',
    );
  });

  test("an autosave's text is of one moment, also when the town went on since it was begun", () => {
    const { sim, state } = testTown();
    // Begins the writing, lets `meanwhile` change the town, runs the writing to its end, and lets
    // `afterwards` change it once more before the snapshot. The joined pieces must describe the
    // town as it is at the snapshot, not as it was when the writing began.
    const write = (meanwhile: () => void, afterwards: () => void) => {
      const writing = sim.writeAhead();
      writing.next();
      meanwhile();
      while (!writing.next().done);
      afterwards();
      return [...sim.snapshot()].join("");
    };
    const rest = () => {};
    const step = () => sim.step(1);
    // Changes the state without moving the clock, so a text reused merely because the tick is the
    // same would be out of date.
    const payClinic = () => {
      sim.player.money -= 5;
      state.firms.clinic.acc.rev.visits = 5;
    };
    for (const [meanwhile, afterwards] of [
      [rest, rest],
      [step, rest],
      [rest, step],
      [rest, payClinic],
    ]) {
      // The left side runs first, so `savedText` sees the town with both changes made.
      expect(write(meanwhile, afterwards) === savedText(sim)).toBe(true);
    }
    state.citizens[20].health = Number.NaN;
    expect(() => write(rest, rest)).toThrow('damaged: "citizens.health"');
  });

  test("a saved key named __proto__ stays an ordinary key", () => {
    // `JSON.parse` makes `__proto__` an own key, but copying it by plain assignment would set the
    // new record's prototype, and `money` would then be found through it.
    const record = fromSaveJson(JSON.parse('{"__proto__":{"money":1}}'));
    expect(record).not.toHaveProperty("money");
  });

  test.each([
    "wildlife",
    "wildlife.hist",
    "trees",
    "trees.stumps",
    "macro",
    "growth.lots",
    "hydro.mercury",
    "vegCapNow",
    "own",
  ])("an older save without %s is completed", (path) => {
    const sim = load(saveWith(path, undefined));
    // Makes the completed town run as well as load, so the filled-in records have to work in the
    // ticks too.
    sim.skipTo(0);
    expect(sim.hydro.lakePct).toBeCloseTo(100, 0);
    expect(sim.trees.total).toBe(sim.trees.total0);
    // `toBeCloseTo(1, 1)` allows a difference below 0.05, and the lake's `toBeCloseTo(100, 0)` one
    // below 0.5.
    expect(sim.wildlife.deer).toBeCloseTo(1, 1);
  });

  test.each([
    ["weather.sys", undefined],
    ["weather.queue", []],
    ["hydro.lakePct", undefined],
    ["rng", undefined],
    ["player.money", "250"],
    ["grids.pm", { __f32: [1, 2] }],
    ["wildlife", "none"],
    ["atm.adhoc", [7]],
    ["emis.dcBlowdown", "much"],
    ["farm.pastureCenter", []],
    ["tick", 24.5],
    ["t", 1e12],
  ])("a save whose %s is %j is refused", (path, value) => {
    // The message must name the very path that was replaced, so a refusal for some other reason
    // does not pass.
    expect(() => load(saveWith(path, value))).toThrow(`damaged: "${path}"`);
  });

  test("a town that a load would refuse is not saved", () => {
    const { sim, state } = testTown();
    state.weather.temp = Number.NaN;
    // `toSaveJson` quietly writes numbers that are not finite as 0, so the damage has to be caught
    // before the text exists.
    expect(() => sim.serialize()).toThrow('damaged: "weather.temp"');
  });

  // Only `undefined` and `null` found a new town. The text "null" and the falsy 0 must throw,
  // which a plain truth test on `state` would get wrong.
  test.each(["{", "", "null", [], {}, 0])("%j is not taken for a new town", (state) => {
    expect(() => load(state)).toThrow();
  });
});

describe("events", () => {
  test("a listener that throws is logged once and does not stop the others", () => {
    const logged = vi.spyOn(console, "error").mockImplementation(() => {});
    const { sim } = testTown();
    sim.on("farmclock", () => {
      throw new Error("broken");
    });
    const after = vi.fn();
    sim.on("farmclock", after);
    sim.step(0.1);
    // The broken listener comes first and throws at each of the 60 events, yet the second hears
    // them all and the log has one entry.
    expect(after).toHaveBeenCalledTimes(60);
    expect(logged).toHaveBeenCalledTimes(1);
  });

  test("a listener removed during an event still hears that event, and no more", () => {
    const { sim, ctx } = testTown();
    const second = vi.fn();
    // The first listener removes the second while day 2 is being announced. The second still hears
    // day 2, so removal must not disturb a round already under way, but it misses day 3.
    sim.on("day", () => sim.off("day", second));
    sim.on("day", second);
    ctx.emit("day", { day: 2 });
    ctx.emit("day", { day: 3 });
    expect(second.mock.calls).toEqual([[{ day: 2 }]]);
  });

  test("a failing story writer is logged once, or let through when debugging", () => {
    const logged = vi.spyOn(console, "error").mockImplementation(() => {});
    vi.spyOn(storyWriter, "writeStory").mockImplementation(() => {
      throw new Error("no words");
    });
    const { sim } = testTown();
    sim.report({ type: "burn" });
    sim.report({ type: "burn" });
    expect(logged).toHaveBeenCalledTimes(1);
    // With `debug` set, `ctx.story` throws the error again instead of logging it.
    expect(() => createSim({ terrain: flatTerrain, debug: true }).report({ type: "burn" })).toThrow("no words");
  });
});

describe("the context", () => {
  test("counts and describes the townspeople, and books their admissions", () => {
    const { ctx, state, add } = emptiedTown();
    for (const fields of [{}, { commuter: true }, { state: "moved_away" }] as const) add(fields);
    // Three people were added, but the commuter and the one who moved away are not residents.
    expect(ctx.population()).toBe(1);
    // The `workId` "constructor" is a name that every plain object inherits. It must not be taken
    // for an employer, so that person counts as out of work.
    const people = [{ workId: "farm", role: "orchard hand" }, { age: 67 }, { age: 17 }, { workId: "constructor" }];
    expect(people.map((fields) => ctx.describeCitizen(add(fields)))).toEqual([
      "an orchard hand at your farm,",
      "retired,",
      "a student,",
      "out of work,",
    ]);

    // 121 is just above the limit of 120, so the text speaks of breathing although a heatwave is
    // on, while the admission still counts towards `heatHosp`.
    const patient = add({ lastAqi: 121 });
    state.weather.heatwave = true;
    ctx.onHospital(patient);
    expect(patient.log[0].text).toBe("was admitted to Dazediraz Clinic with breathing problems");
    expect(state.statsAcc).toMatchObject({ hosp: 1, heatHosp: 1 });
  });

  // Length and `since` are equal in both lists, so only a comparison of the ids can notice the
  // change.
  test("sees a law replaced by another of the same day and length", () => {
    const { ctx, state } = testTown();
    state.gov.laws = [{ id: "clean_air", name: "", desc: "", since: 3 }];
    expect(ctx.hasLaw("clean_air")).toBe(true);
    state.gov.laws = [{ id: "price_cap", name: "", desc: "", since: 3 }];
    expect([...ctx.lawSet()]).toEqual(["price_cap"]);
  });
});
