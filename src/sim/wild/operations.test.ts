import { describe, expect, test, vi } from "vitest";
import type { KillReport } from "../../api/wild";
import { jsonCopy } from "../../core/json";
import { createSim } from "../assembly/create-sim";
import { newFirmAccounts } from "../common/accounts";
import { huntHash } from "./hunting/hunt-rules";
import { makeTrophyRecords } from "./hunting/trophies";
import { wildHash } from "./lands/wild-rules";
import { huntOp, wildOp } from "./operations";
import { testWilds } from "./test-wilds";
import type { HuntPlayer, WildPlayer } from "./wild-state";

type Wilds = ReturnType<typeof testWilds>;

function licensed(): Wilds {
  const town = testWilds();
  Object.assign(town.state.hunt.player, { licence: 1, tags: 2 });
  return town;
}

test("the seed fixes who hunts and who holds the records", () => {
  expect([huntHash({ seed: 1 }, 0, 5, "hunter"), wildHash({ seed: 1 }, 10, "dam", "storm")]).toEqual([
    0.34305121935904026, 0.250440779607743,
  ]);
  expect(makeTrophyRecords(1)).toMatchObject({
    buck: { points: 12, kg: 101, score: 194, who: "Ida Mae Colby" },
    bear: { kg: 328, who: "Walt Kowalski" },
    cougar: { kg: 97, who: "Bea Okafor" },
  });
});

describe("buying", () => {
  // biome-ignore format: table
  test.each<[seller: string, what: string, cost: number, toTown: number, stock: number]>([
    ["store", "rifle", 380, 0, 209], ["store", "licence", 30, 0, 0],
    ["own store", "ammo", 10.8, 0, 5.94], ["own store", "licence", 30, 0, 0],
    ["nobody", "rifle", 418, 0, 0], ["nobody", "licence", 30, 30, 0],
  ])("from %s, a %s costs %f", (seller, what, cost, toTown, stock) => {
    const { sim, state, closeStore } = testWilds();
    const store = state.firms[sim.hunt.store?.id ?? ""];
    store.acc = newFirmAccounts();
    store.playerOwned = seller === "own store";
    if (seller === "nobody") closeStore();
    const { budget } = state.gov;
    expect(sim.huntOp("buy", { what })).toMatchObject({ ok: true, cost });
    expect([sim.player.money, state.gov.budget - budget]).toEqual([1000 - cost, toTown]);
    expect(store.acc.rev.sales ?? 0).toBe(seller === "nobody" ? 0 : cost);
    expect(store.acc.exp.stock ?? 0).toBeCloseTo(stock);
  });

  test("tags need a licence, come two at a time, and run out", () => {
    const { sim, state } = testWilds();
    const buy = (what: string, n = 1) => sim.huntOp("buy", { what, n }).msg;
    expect(buy("tag")).toBe("You need a hunting licence first.");
    buy("licence");
    expect(buy("licence")).toBe("You already have this year's licence.");
    expect(buy("tag", 2.9)).toMatch(/^2 deer tags from .* for \$50.00\.$/);
    expect([buy("tag"), sim.hunt.tags, sim.hunt.quota - sim.hunt.tagsLeft]).toEqual([
      "You can carry two deer tags at a time.",
      2,
      2,
    ]);
    state.hunt.player.tags = state.hunt.tagsLeft = 0;
    expect(buy("tag")).toMatch(/all gone/);
    state.hunt.player.suspended = 21;
    expect(buy("licence")).toBe("Your licence is suspended for 1 more day.");
    sim.player.money = 17.99;
    expect(buy("ammo")).toBe("You need $0.01 more.");
  });

  test("the wild papers are sold once, and no gator tags for a protected marsh", () => {
    const { sim, state } = licensed();
    const bought = ["goat_app", "goat_app", "trap", "trap", "gator_tag"].map((what) => sim.wildOp("buy", { what }).ok);
    state.wild.protect.marsh = true;
    expect([...bought, sim.wildOp("buy", { what: "gator_tag" }).ok]).toEqual([true, false, true, false, true, false]);
    expect([sim.player.money, sim.wild.player]).toMatchObject([865, { goatApp: true, trap: true, gatorTags: 1 }]);
  });
});

describe("a kill", () => {
  const protect = ({ state }: Wilds) => Object.assign(state.wild.protect, { ridge: true, marsh: true });
  const papers =
    (hunt: Partial<HuntPlayer>, wild: Partial<WildPlayer> = {}) =>
    ({ state }: Wilds) => {
      Object.assign(state.hunt.player, hunt);
      Object.assign(state.wild.player, wild);
    };

  // biome-ignore format: table
  test.each<[KillReport, (town: Wilds) => unknown, why: string | undefined]>([
    [{ animal: "deer" }, papers({}), undefined],
    [{ animal: "deer" }, papers({ tags: 0 }), "without a deer tag"],
    [{ animal: "turkey" }, papers({ tags: 0 }), undefined],
    [{ animal: "rabbit" }, papers({ suspended: 21 }), "without a hunting licence"],
    [{ animal: "deer", where: "farm" }, papers({ licence: 0, tags: 0, cropPermit: 20 }), undefined],
    [{ animal: "deer", where: "farm" }, papers({ licence: 0, tags: 0, cropPermit: 19 }), "without a hunting licence"],
    [{ animal: "deer", where: "park" }, papers({ cropPermit: 20 }), "in Cedar Hollow National Park"],
    [{ animal: "bear", place: "tamarack" }, papers({}), undefined],
    [{ animal: "bear", place: "tamarack" }, protect, "in the Northwest Ridge Wilderness"],
    [{ animal: "gator", place: "marsh" }, protect, "in the Marsh Park"],
    [{ animal: "gator" }, papers({}), "without a gator tag"],
    [{ animal: "turtle" }, papers({}), "sea turtles are protected everywhere"],
    [{ animal: "cougar" }, papers({ licence: 0 }, { cougarPermit: 20 }), undefined],
    [{ animal: "cougar" }, papers({}), "without a problem-cougar permit from the warden"],
    [{ animal: "goat" }, papers({}, { goatTag: 1 }), undefined],
    [{ animal: "goat" }, papers({}, { goatTag: 1, goatTaken: 1 }), "past your one goat for the year"],
    [{ animal: "beaver" }, papers({}), "without a trapping licence"],
  ])("of %j is judged (case %#)", (kill, stage, why) => {
    const town = licensed();
    stage(town);
    const populations = () => JSON.stringify([town.state.wildlife, town.state.hunt.turkeys, { ...town.state.wild, player: 0 }]);
    const before = populations();
    const outcome = town.sim.huntOp("kill", kill);
    expect([outcome.ok, outcome.legal, outcome.why]).toEqual([true, why === undefined, why]);
    expect(populations()).not.toBe(before);
  });

  test("uses up the paper that allowed it", () => {
    const { sim, state } = licensed();
    Object.assign(state.wild.player, { cougarPermit: 25, gatorTags: 1, goatTag: 1 });
    const twice = (animal: KillReport["animal"]) => [1, 2].map(() => sim.huntOp("kill", { animal }).legal);
    expect((["cougar", "gator", "goat"] as const).map(twice)).toEqual(Array(3).fill([true, false]));
    expect([1, 2].map(() => sim.huntOp("kill", { animal: "deer" }).msg)).toEqual([
      "Tagged. 1 tag left.",
      "Tagged. 0 tags left.",
    ]);
  });

  test("that is seen earns one warning, then rising fines, and a cell once there is a station", () => {
    const { sim, state, build } = testWilds();
    sim.player.money = 10;
    const poach = (witness: KillReport["witness"]) => sim.huntOp("kill", { animal: "gator", witness });
    expect(poach(null)).toMatchObject({ caught: false });
    expect(poach("warden")).toMatchObject({ warn: true, confiscate: true });
    expect(poach("people")).toMatchObject({ fine: 250 });
    expect(sim.player).toMatchObject({ money: 0, debt: 240, reputation: 4 });
    build("es_h2", "police");
    expect(poach("hunter")).toMatchObject({ fine: 550, arrest: true, policeLot: "es_h2" });
    expect(sim.hunt).toMatchObject({ poached: 4, offences: 2, fines: 800, suspended: 7, impounded: 3 });
    expect(state.news.at(-1)?.body).toContain("poaching an alligator without a hunting licence");
  });

  test("is a record only when it is greater, and the record survives a save", () => {
    const { sim, state, headlines } = licensed();
    state.hunt.records.buck.score = 175;
    state.hunt.player.cropPermit = 20;
    const shoot = (kg: number) => sim.huntOp("kill", { animal: "deer", where: "farm", buck: true, points: 10, kg });
    const outcomes = [100, 100, 110].map(shoot).map(({ best, record }) => [best, record]);
    expect(outcomes).toEqual([
      [false, undefined],
      [false, undefined],
      [true, true],
    ]);
    expect(headlines().at(-1)).toBe("New valley record: a 10-point buck");
    Object.assign(state.hunt, { police: "es_n3", poacher: { cid: 1, day: 20, until: 23 } });
    const { records, trophies } = createSim({ state: JSON.stringify(sim.serialize()) }).hunt;
    expect(records.buck).toMatchObject({ score: 184, who: "You", year: "Year 1" });
    expect(trophies.buck.map(({ score }) => score)).toEqual([184, 175, 175]);
  });
});

test("a poacher can be reported once, which their household does not forgive", () => {
  const { sim, ctx, state } = testWilds();
  const [poacher, housemate] = state.citizens;
  Object.assign(poacher, { savings: 100, relation: 0.5 });
  Object.assign(housemate, { homeId: poacher.homeId, relation: 0.5 });
  state.hunt.poacher = { cid: poacher.id, day: 20, until: 23 };
  expect(ctx.huntOp("poacher", { cid: housemate.id, choice: "report" }).ok).toBe(false);
  expect(ctx.huntOp("poacher", { cid: poacher.id, choice: "report" }).note).toBe(
    `You reported ${poacher.name}. $100 reward.`,
  );
  expect([sim.player.money, poacher.savings, housemate.relation]).toEqual([1100, -150, 0.35]);
  expect(ctx.huntOp("poacher", { cid: poacher.id, choice: "report" })).toEqual({ ok: false, lines: ["..."] });
});

test("orchids of the protected marsh cost a warning, then a fine that may overdraw the wallet", () => {
  const { sim, state } = testWilds();
  const pick = (place: string) => sim.wildOp("pick", { place });
  expect(pick("marsh").legal).toBe(true);
  state.wild.protect.marsh = true;
  sim.player.money = 0;
  expect([pick("beach"), pick("marsh"), pick("marsh")]).toMatchObject([{ legal: true }, { warn: true }, { fine: 120 }]);
  expect(sim.player).toMatchObject({ money: -120, debt: 0 });
});

test("the dam's fall is announced once", () => {
  const { sim, state } = testWilds();
  const heard = vi.fn();
  sim.on("wild", heard);
  state.wild.beaver.dam = 0.55;
  expect([1, Number.NaN].map((n) => sim.wildOp("dam", { n }).dam?.toFixed(2))).toEqual(["0.43", "0.31"]);
  expect([heard.mock.calls.length, sim.wild.damUp]).toEqual([1, false]);
});

test("the views are kept until an operation, also one of a conversation", () => {
  const { sim, ctx } = testWilds();
  const { hunt, wild } = sim;
  expect([sim.hunt === hunt, sim.wild === wild, hunt.quota]).toEqual([true, true, 36]);
  ctx.huntOp("kill", { animal: "goat" });
  expect([sim.hunt.poached, sim.wild.goats]).toEqual([1, 0.97]);
});

describe("bad input", () => {
  test.each<[string, unknown]>([
    ["constructor", {}],
    ["buy", undefined],
    ["buy", { what: "constructor" }],
    ["kill", { animal: "constructor" }],
    ["kill", null],
    ["poacher", {}],
  ])("%s with %j is refused and changes nothing", (op, args) => {
    const { ctx, state } = licensed();
    const records = () => JSON.stringify([state.hunt, state.wild, state.player, state.wildlife]);
    const before = records();
    expect([huntOp(ctx, op, args).ok, wildOp(ctx, op, args).ok, records()]).toEqual([false, false, before]);
  });

  test("figures that are no finite numbers count as missing", () => {
    const { sim } = licensed();
    expect(sim.huntOp("buy", { what: "ammo", n: Infinity })).toMatchObject({ cost: 18, give: { ammo: 20 } });
    sim.huntOp("kill", { animal: "deer", buck: true, points: Number.NaN, kg: Infinity, score: Number.NaN });
    expect(sim.hunt.trophies.buck).toEqual([{ score: 40, points: 0, kg: 0, day: 20, year: 1 }]);
  });
});

describe("a saved town", () => {
  const { sim, state } = testWilds();
  const loadedWith = (records: object) => createSim({ state: { ...jsonCopy(sim.serialize()), ...records } })._state();

  test("gets the records and fields that it lacks, and keeps the rest", () => {
    expect(loadedWith({ hunt: undefined, wild: undefined })).toMatchObject({ hunt: state.hunt, wild: state.wild });
    const { hunt, wild } = loadedWith({
      hunt: { quota: 7, records: { bear: null }, player: { tags: 1, trophies: {} } },
      wild: { goats: 0.3, player: { tally: { goat: 2 } } },
    });
    expect(hunt).toEqual({ ...state.hunt, quota: 7, player: { ...state.hunt.player, tags: 1 } });
    expect([wild.goats, wild.bears, wild.player.tally.goat, wild.player.tally.bear]).toEqual([0.3, 0.6, 2, 0]);
  });

  test.each<[string, object]>([
    ["hunt", { hunt: [] }],
    ["hunt.player", { hunt: { player: 3 } }],
    ["hunt.poacher", { hunt: { poacher: 3 } }],
    ["hunt.records.buck.year", { hunt: { records: { buck: { kg: 1, who: "Al", year: {} } } } }],
    ["wild.leach", { wild: { leach: "high" } }],
    ["wild.minefill.open", { wild: { minefill: {} } }],
  ])("is damaged at %s", (path, records) => {
    expect(() => loadedWith(records)).toThrow(`"${path}"`);
  });
});
