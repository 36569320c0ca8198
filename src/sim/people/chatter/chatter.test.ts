/*
 * Checks what townspeople say, both as finished sentences and as a choice between speaking and
 * silence. The first test walks the line tables themselves; the others build a town, add citizens
 * with chosen fields, and ask through the sim's public calls or the line functions. Where one
 * exact line is expected, Math.random is pinned so that the draw is known. Silence is a result in
 * its own right here: null means that the speaker must not bring the matter up.
 */
import { afterEach, expect, test, vi } from "vitest";
import type { Romance } from "../../../api/family";
import type { Citizen } from "../../../api/people";
import { testTown } from "../../assembly/test-town";
import { recentBuzz, townBuzzKinds } from "../../common/buzz";
import { funeralHomeName } from "../demography/funeral-home";
import { emptiedTown } from "../test-people";
import { townGossipLine } from "./buzz-talk";
import { congratsLines, featGossipLines } from "./lines/feats";
import { funeralLines } from "./lines/funerals";
import { companyLines, helloLines, ownNewsLines } from "./lines/hellos";
import { lifeLogLines } from "./lines/life-log";
import { townGossipLines } from "./lines/town-news";
import { seasonTalkLines, weatherGreetingLines, weatherTalkLines } from "./lines/weather";
import { lifeLogLine } from "./own-life";
import { say } from "./say";
import { citizenTalkLines } from "./talk-lines";

// The pinned Math.random would otherwise carry over into the next test.
afterEach(() => vi.restoreAllMocks());

/** With 0, every chance comes off and the first variant is said. */
const setDraw = (draw: number) => vi.spyOn(Math, "random").mockReturnValue(draw);

/**
 * Flattens a table of any depth to its strings. Other leaves, such as numbers, add nothing.
 */
function everyLine(table: unknown): string[] {
  if (typeof table === "string") return [table];
  return typeof table === "object" && table ? Object.values(table).flatMap(everyLine) : [];
}

test("every line fits a bubble with the longest facts, and asks for no others", () => {
  // biome-ignore format: table
  const longest = {
    name: "Dmitri Kowalczyk", names: "Ximena and Dmitri", couple: "Ximena and Dmitri", family: "Kowalczyks",
    mayor: "Dmitri Kowalczyk", label: "the Kowalczyks'", place: funeralHomeName, dog: "Juniper", he: "she", age: 100,
    points: 14, lb: "112.5-pound", what: "strawberry", where: "at the diner", when: "Saturday week", how: "laid off",
    word: "Afternoon",
  };
  // The name is a parameter because tables fill it differently: some with a full name, some with a
  // first name, and the derby and legend lines with an event's name.
  const about = (name: string, ...tables: unknown[]) =>
    everyLine(tables).map((line) => ({ line, facts: { ...longest, name } }));
  const { derby, legend } = congratsLines;
  const cases = [
    ...about(longest.name, congratsLines, featGossipLines, townGossipLines, weatherGreetingLines, weatherTalkLines),
    ...about("Ximena", helloLines, ownNewsLines, companyLines, lifeLogLines, seasonTalkLines, funeralLines),
    ...about("Opening Day Trout Classic", derby, legend, featGossipLines.derby, featGossipLines.legend),
  ];
  // Comparing the offending lines with an empty list, rather than counting them, makes a failure
  // print the lines that are too long.
  expect(cases.filter(({ line, facts }) => say([line], facts).length > 90).map(({ line }) => line)).toEqual([]);
  // A new placeholder in any of these tables needs an entry in the facts above, or this check
  // fails.
  for (const [, fact] of cases.flatMap(({ line }) => [...line.matchAll(/\{(\w+)\}/g)]))
    expect(longest).toHaveProperty(fact);
});

test("at a funeral people speak of the dead, and to whoever lived with them they are sorry", () => {
  const { sim, ctx, add } = emptiedTown();
  // The farmhouse address makes this a death in the player's own home, which selects the lines for
  // the player's family and loss.
  const dead = add({ name: "Theo Marsh", homeId: "farmhouse", deceased: true, state: "moved_away" });
  const atGrave: Partial<Citizen> = { state: "leisure", locationId: "cemetery", activity: "funeral", with: dead.id };
  const [son, guest] = [add({ name: "Cal Marsh", age: 9, farmKid: true, ...atGrave }), add(atGrave)];
  const partner = add({ homeId: "farmhouse", ...atGrave });
  // Needed because the expected texts below are built from the first variant of each table.
  setDraw(0);
  const { playersFamily, playersLoss } = funeralLines;
  const first = (lines: readonly string[]) => lines[0].replace("{name}", "Theo");
  for (const [mourner, line] of [
    [son, first(playersFamily.child)],
    [partner, first(playersFamily.adult)],
    [guest, first(playersLoss.adult)],
  ] as const) {
    expect([sim.greet(mourner.id)?.text, sim.talk(mourner.id)?.lines]).toEqual([line, [line]]);
  }

  // The guest is taken out of the funeral so that ordinary gossip can be tested. An outsider
  // condoles with the player, the son says nothing of his own family's dead, and the log entry
  // naming Theo is not retold.
  Object.assign(guest, { activity: null, with: null, log: [{ day: 2, text: "started seeing Theo Marsh", weight: 2 }] });
  sim.gossip("death", { name: dead.name, age: 40, cid: dead.id });
  const [gossip] = recentBuzz(ctx, townBuzzKinds);
  expect(townGossipLine(ctx.S, gossip, guest)).toMatch(/^I'm so sorry about Theo/);
  expect(townGossipLine(ctx.S, gossip, son)).toBeNull();
  expect(lifeLogLine(ctx, guest, guest.log[0])).toBeNull();
});

test("a day holds one piece of gossip of a kind but every death, each for its own time", () => {
  const { sim, ctx, setClock } = emptiedTown();
  for (const cid of [1, 2]) {
    // Two fish stories and two deaths on one day, interleaved, so that the order of what remains
    // shows which fish story was kept.
    sim.gossip("fish", { what: `fish ${cid}`, lb: "4-pound" });
    sim.gossip("death", { name: "Ana Sato", age: 90, cid });
  }
  const kindsOn = (day: number) => {
    setClock(day);
    return recentBuzz(ctx).map(({ kind }) => kind);
  };
  // The fish stands between the two deaths, so the second fish story took the place of the first.
  // It is gone a day later, while the deaths last one day more.
  expect([6, 7, 8].map(kindsOn)).toEqual([["death", "fish", "death"], ["death", "death"], []]);
});

test("talk changes nothing in the town, and leaves no fact unfilled, whatever is going round", () => {
  const { sim, ctx } = testTown();
  // The cast lets a kind that no table knows into the buzz, and talk has to cope with it.
  sim.gossip("unheard of" as "baby", { name: "" });
  sim.gossip("fish", { what: "pike", lb: "11-pound" });
  sim.gossip("tbaby", { name: "Ana", family: "Hughes", parents: [1] });
  // A snapshot of the whole saved state; the same text at the end proves that asking people to
  // talk altered nothing saved.
  const before = JSON.stringify(sim.serialize());
  for (const citizen of sim.citizens) {
    const said = [
      sim.greet(citizen.id)?.text ?? "Hmph.",
      sim.whoIs(citizen.id)?.line,
      ...citizenTalkLines(ctx, citizen),
    ];
    // A greeting and an introduction make two, so each citizen must also have at least one line of
    // talk.
    expect(said.length).toBeGreaterThan(2);
    // Besides unfilled braces, this catches the traces of an empty fact: a double space, or a
    // space before punctuation. The bar between pieces keeps their edges from being taken for
    // either.
    expect(said.join("|")).not.toMatch(/undefined|[{}]| {2}| [,.!?]/);
  }
  expect(JSON.stringify(sim.serialize())).toBe(before);
});

test("somebody who dislikes the player grunts or says nothing, unless they are married; the gone are silent", () => {
  const { sim, add } = emptiedTown();
  const [sour, gone] = [add({ relation: 0.19 }), add({ state: "moved_away" })];
  // The two draws lie on either side of the chance of a grunt: 0.29 still gives a cold greeting,
  // 0.3 gives none.
  setDraw(0.29);
  expect(sim.greet(sour.id)?.cold).toBe(true);
  setDraw(0.3);
  expect([sim.greet(sour.id), sim.greet(gone.id), sim.whoIs(gone.id), sim.whoIs(4711)]).toEqual([
    null,
    null,
    null,
    null,
  ]);
  // The relation is still 0.19, so the warm greeting comes from the shared home alone.
  sour.homeId = "farmhouse";
  expect(sim.greet(sour.id)?.warm).toBe(true);
});

// biome-ignore format: table
test.each<[string, Partial<Citizen>, RegExp | null]>([
  ["married Dr. Lena Fischer",        {}, /^I married Lena,/],
  ["married the farmer",              {}, /^Marrying you/],
  ["split up with the farmer",        {}, /you and me/],
  ["got engaged to Ben Sato",         { beauStage: "engaged", wedDay: 13 }, /Ben this Saturday/],
  ["got engaged to Ben Sato",         { beauStage: "engaged", wedDay: 10 }, null],
  ["turned 40",                       {}, /40/],
  ["turned 41",                       {}, null],
  ["started as an analyst at Circuit & Co.", {}, /at Circuit & Co\., and/],
  ["was let go from Harvest Market",  {}, /let go from Harvest Market/],
  ["was discharged from Dazediraz Clinic", {}, /out of the clinic/],
  ["lost Ben Sato",                   {}, /Ben\./],
  ["lost their home to the bank",     {}, null],
])("the log line '%s' is retold", (text, fields, told) => {
  const { ctx, add, setClock } = emptiedTown();
  setClock(10);
  // With each chance coming off, a null in the table stems from a rule and not from an unlucky
  // draw. The wedding on day 13 is still ahead on day 10, while one on day 10 itself is not
  // retold.
  setDraw(0);
  const line = lifeLogLine(ctx, add(fields), { day: 9, text, weight: 1 });
  // A null expectation passes through as null; a pattern becomes a matcher.
  expect(line).toEqual(told && expect.stringMatching(told));
});

/**
 * The companion is given by id, so the rows that name Ben rely on him being the first citizen
 * added.
 */
const out = (locationId: string, activity: string | null = null): Partial<Citizen> => ({
  state: "leisure",
  locationId,
  activity,
  with: 1,
});

// biome-ignore format: table
test.each<[Partial<Citizen>, string]>([
  [{ id: 27, rom: { stage: "partner" } as Romance }, "at home, 35 today, lives with you"],
  [{ state: "work", workId: "farm", relation: 0.62 }, "working on your farm, likes you"],
  [{ farmKid: true, age: 9, ...out("ph_school") }, "at school, your daughter"],
  [out("riverside", "sweet"), "out with Ben, walking by the river, hardly knows you"],
  [out("lakeshore", "friends"), "down by the lake with Ben, hardly knows you"],
  [out("diner", "friends"), "at Lakeside Diner with Ben, hardly knows you"],
  [{ ...out("nowhere"), relation: 0.1 }, "out and about, doesn't like you"],
])("%j is introduced", (fields, line) => {
  const { sim, add, setClock } = emptiedTown();
  setClock(1, 14);
  // Added before the citizen under test, so that he takes the id that the rows point to.
  add({ name: "Ben Sato" });
  expect(sim.whoIs(add({ name: "Ana Holm", ...fields }).id, true)).toEqual({ name: "Ana", line });
});
