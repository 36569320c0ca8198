/*
 * Plays conversations through the sim's public calls in a small test town, and checks both the
 * words and what they do to relations, bills, wishes and the hunt. Each case takes a fresh town
 * from talkingTown, sets the clock before it places people, and then overwrites just the fields
 * that matter to it. Lines are compared with the pools they are drawn from, or collected over many
 * calls, since a single call may say any of several things. The broad cases in the middle listen
 * to the whole town for broken sentences, and make sure that unknown ids and topics leave its
 * state as it was.
 */
import { describe, expect, it } from "vitest";
import type { TalkRecord, TopicReply } from "../../api/talk";
import { genderOfName } from "../../core/first-names";
import { span } from "../../core/math";
import { isPresent, markGone } from "../common/citizens-state";
import { civicLotIds } from "../common/lot-lists";
import { surnameOf } from "../common/names";
import { makeLotFirm } from "../economy/lots/lot-firms";
import { ownChildHellos } from "../people/chatter/lines/own-children";
import { hire, layOff } from "../people/citizens/jobs";
import { regularLines } from "../people/regulars/regular-lines";
import { isVillainId } from "../politics/villains/villain-lookups";
import { openerLines } from "./citizens/opener-lines";
import { questNote } from "./quests";
import { talkingTown } from "./test-talk";

describe("an opener", () => {
  // biome-ignore format: table
  it.each([
    ["wakes a sleeper", 23.5, 0.5, false, 0.482, openerLines.woken.adult],
    ["cannot take a relation below 0", 2, 0, false, 0, openerLines.woken.adult],
    ["startles a householder", 12, 0.69, true, 0.662, openerLines.intruded.adult],
    ["is welcome in a friend's house", 12, 0.7, true, 0.712, openerLines.welcomedIn],
    ["finds people at supper", 18, 0.5, false, 0.512, openerLines.atSupper],
  ])("%s", (_, hour, before, inHome, after, pool) => {
    const { sim, stranger, put, setClock } = talkingTown();
    // Relation is set by hand so that the change can be read off exactly. The pair 0.69 and 0.7
    // straddles the point where a visitor counts as a friend: the first loses 0.028, the second
    // gains 0.012.
    const citizen = Object.assign(stranger(), { relation: before, shift: "day" });
    setClock(2, hour);
    put(citizen, citizen.homeId, "home");
    const record = sim.talk(citizen.id, { inHome });
    expect(pool).toContain(record?.lines[0]);
    // The record shows the relation from before the call and the citizen already has the new one.
    // A woken sleeper's record says 0.5 while the citizen is down to 0.482.
    expect([record?.relation, citizen.relation]).toEqual([before, expect.closeTo(after, 4)]);
    // Only somebody woken up offers no topics. The pool is compared by identity, so the table must
    // hold the very array from openerLines.
    expect(record?.topics.length === 0).toBe(pool === openerLines.woken.adult);
  });

  it("warms a regular once a day, and moves on through their lines", () => {
    const { sim, regular, setClock } = talkingTown();
    setClock(1, 12);
    const hank = regular("hank");
    // Four talks on one day have to bring out every hello and life line, while the relation rises
    // just for the first.
    const said = span(1, 4).flatMap(() => sim.talk(hank.id)?.lines ?? []);
    expect(said).toEqual(expect.arrayContaining([...regularLines.hank.hello, ...regularLines.hank.life]));
    expect(hank.relation).toBeCloseTo(0.37);
  });

  it.each([
    ["june", 0.35, 0.37],
    ["june", 0.3, 0.28],
  ] as const)(
    "finds %s at home at %d, and leaves her at %d: with a story to tell, a call is no offence",
    (key, before, after) => {
      const { sim, regular, put, setClock } = talkingTown();
      // The two relations lie on either side of the point from which she has a story to tell: 0.35
      // gains 0.02 by the visit, and 0.3 loses 0.02 as an intrusion.
      const june = Object.assign(regular(key), { relation: before });
      setClock(2, 12);
      put(june, june.homeId, "home");
      sim.talk(june.id, { inHome: true });
      expect(june.relation).toBeCloseTo(after);
    },
  );

  it.each<[employer: string, workId: string]>([
    ["Lakeside Diner", "diner"],
    ["your farm", "farm"],
  ])("names the paper that a reporter works for, until she takes a job at %s", (employer, workId) => {
    const { sim, ctx, regular } = talkingTown();
    const nell = Object.assign(regular("nell"), { skill: 1 });
    // A function, so that the talk record and the description are both asked afresh after the
    // change of job. They have to agree on the employer.
    const introduced = () => [sim.talk(nell.id)?.employer, ctx.describeCitizen(nell)];
    expect(introduced()).toEqual(["the Dazediraz Ledger", expect.stringMatching(/ at the Dazediraz Ledger,$/)]);
    layOff(ctx, nell);
    // The farm takes its hands through the player's own call, any other workplace through hire.
    if (workId === "farm") sim.hireHand(nell.id, "field");
    else hire(ctx, nell, workId);
    expect(introduced()).toEqual([employer, expect.stringMatching(new RegExp(` at ${employer},$`))]);
  });

  it("quotes a child's mother only while she is there", () => {
    const { sim, state, someone, put, setClock } = talkingTown();
    setClock(2, 12);
    const mother = someone(({ name, age }) => age > 30 && genderOfName(name));
    // The shared surname and home are what tie the child to the mother here; no other link is set.
    const child = Object.assign(
      someone(({ age }) => age > 5 && age < 12),
      { name: `Sam ${surnameOf(mother)}`, homeId: mother.homeId, relation: 0.2 },
    );
    // Everybody else moves out, so that no other grown-up in the house can be the one the child
    // quotes.
    for (const other of state.citizens) if (other !== mother && other !== child) other.homeId = "elsewhere";
    put(child, "riverside");
    // A child need not quote her in every talk. One quote in forty is enough while she lives, and
    // afterwards all forty must be without.
    const quotes = () => span(1, 40).some(() => sim.talk(child.id)?.lines.some((line) => line.includes("Mom")));
    const whileAlive = quotes();
    markGone(Object.assign(mother, { deceased: true }), 2);
    expect([whileAlive, quotes()]).toEqual([true, false]);
  });

  it("catches a poacher, whom the hunting office then deals with", () => {
    const { sim, state, stranger, put } = talkingTown();
    const poacher = stranger();
    put(poacher, "lakeshore");
    state.hunt.poacher = { cid: poacher.id, day: 1, until: 4 };
    // The whole list is compared: somebody caught poaching offers these three topics and none of
    // the usual ones.
    expect(sim.talk(poacher.id)?.topics.map(({ id }) => id)).toEqual(["poach:report", "poach:clear", "poach:letgo"]);
    expect(sim.talkTopic(poacher.id, "poach:report")).toMatchObject({ topics: [], close: true });
    // Reporting ends the case in the hunt's own state, not just in the conversation.
    expect(state.hunt.poacher).toBeNull();
  });
});

it("has an answer without gaps for every topic that anybody in town offers, whatever the firms are called", () => {
  const { sim, ctx, state } = talkingTown();
  sim.step(30);
  // A leading "The" and a closing full stop are the hardest names to fit into a sentence: they
  // bring out "'s The " and the double stop of "Co..".
  for (const firm of Object.values(state.firms)) firm.name = `The ${firm.id} Co.`;
  // Counts of one show up any sentence that forgets its singular, such as "1 trees".
  Object.assign(state.stats, { hospital7: 1 });
  Object.assign(state.logging, { perDay: 1, forestLeft: 1 });
  ctx.proposeBill("carbon_tax", "the council", {});
  const said: string[] = [];
  const hear = (record: TalkRecord | null, ask: (topicId: string) => TopicReply) => {
    // A missing record puts in an empty name, which the pattern below counts as a slip, so a
    // person who fails to answer cannot go unnoticed.
    said.push(record?.name ?? "", ...(record?.lines ?? []));
    for (const { id, label } of record?.topics ?? []) said.push(label, ...ask(id).lines);
  };
  for (const citizen of state.citizens) citizen.relation = 0.6;
  for (const { id } of [...state.citizens.filter(isPresent), ...state.villains.list]) {
    hear(sim.talk(id), (topic) => sim.talkTopic(id, topic));
  }
  for (const id of Object.keys(state.firms)) hear(sim.talkOwner(id), (topic) => sim.talkOwnerTopic(id, topic));
  // Without a floor the check for slips would also pass if hardly anybody had said anything.
  expect(said.length).toBeGreaterThan(1500);
  // Catches a line that is empty or nothing but "Hm." or "...", values that leaked into the text,
  // double spaces, and two full stops that are not part of an ellipsis. "1 trees" and "1 are"
  // count as slips, "1 is" does not.
  const slips =
    /^(Hm[.?]|\.\.\.)?$|undefined|NaN|null|\[object| {2}|[^.]\.\.(?!\.)|'s The |\b1 (?!is\b)([a-z]+s|are)\b/;
  expect(said.filter((line) => slips.test(line))).toEqual([]);
});

it("refuses whoever and whatever is unknown", () => {
  const { sim, ctx, stranger, snapshot } = talkingTown();
  const { id } = stranger();
  const before = snapshot();
  // "constructor" and "__proto__" exist on every plain object, so a careless lookup would take
  // them for firms.
  expect([sim.talk(-1), sim.gift(-1, "apple"), sim.ownerOf("constructor"), sim.talkOwner("__proto__")]).toEqual(
    Array(4).fill(null),
  );
  expect([sim.talkTopicsOf(Number.NaN), questNote(ctx, "constructor")]).toEqual([[], null]);
  // The order matters for the comparison below: three calls that reach nobody or come at the wrong
  // moment, three unknown topics put to somebody who is there, and two about a bill that is not
  // before the council.
  const replies = [
    sim.talkTopic(-1, "work"),
    sim.talkOwnerTopic("constructor", "plans"),
    sim.turtleChoice("chase"),
    sim.talkTopic(id, "constructor"),
    sim.talkTopic(id, "q:start"),
    sim.talkOwnerTopic("diner", "constructor"),
    sim.talkTopic(id, "bill:constructor"),
    sim.talkTopic(id, "persuade:constructor"),
  ];
  const tooLate = "That vote already happened, I think.";
  expect(replies.flatMap(({ lines }) => lines)).toEqual(["...", "...", "...", "Hm.", "Hm.", "Hm.", tooLate, tooLate]);
  // Here the citizen exists, and it is the unknown item and the negative count that are refused.
  expect([sim.gift(id, "constructor"), sim.gift(id, "apple", -3)]).toEqual([null, null]);
  // Compares the town as text, so even a small change by any of the calls above would show.
  expect(snapshot()).toBe(before);
});

it("persuades a listener against the bill, whichever way it points", () => {
  const { sim, ctx, state, stranger } = talkingTown();
  const listener = Object.assign(stranger(), { relation: 1, workId: null });
  state.player.reputation = 100;
  for (const [billId, leaning] of [
    ["coal_expansion", -0.25],
    ["carbon_tax", 0.25],
  ] as const) {
    const bill = ctx.proposeBill(billId, "the council", {});
    const support = bill?.support ?? 0;
    // Back to zero for each bill, since the first round leaves the listener at -0.25 and the loop
    // below would not start.
    listener.leaning = 0;
    // An attempt may fail, so it is repeated until the leaning moves, at most fifty times. Support
    // must drop by 0.004 in total, which means that failed attempts may not touch it.
    for (let tries = 0; tries < 50 && listener.leaning === 0; tries++) sim.talkTopic(listener.id, `persuade:${billId}`);
    expect([listener.leaning, bill?.support]).toEqual([leaning, expect.closeTo(support - 0.004, 5)]);
  }
});

describe("a gift", () => {
  // biome-ignore format: table
  it.each([
    ["carrot_cake", 1, true, 0.21, "Carrot cake! My favourite. You made this yourself?"],
    ["bread", 2.7, false, 0.14, "Bread. I do like that. Thank you."],
    ["pancakes", Number.NaN, true, 0.13, "Strawberry pancakes? This smells wonderful. Thank you."],
    ["apple", 50, false, 0.15, expect.stringMatching(/^(I do like|Oh,) apple/)],
  ])("of %s (%d, prize: %s) warms Walter by %d", (item, count, prize, gain, line) => {
    const { sim, regular, setClock } = talkingTown();
    const { id } = regular("walter");
    // The next test has the birthday on day 28 - id % 28. One day later keeps it out of these
    // gains: for an id of 30 the birthday is day 26 and the clock stands at 27.
    setClock(29 - (id % 28));
    // Unlike the record of a talk, the answer to a gift carries the relation after it. Odd counts
    // such as 2.7 and NaN are accepted.
    expect(sim.gift(id, item, count, { prize })).toEqual({ lines: [line], relation: expect.closeTo(0.35 + gain, 4) });
  });

  it("meets a wish only in full, and a birthday only once", () => {
    const { sim, state, stranger, setClock } = talkingTown();
    const citizen = Object.assign(stranger(), { relation: 0 });
    citizen.wants = { item: "carrot", qty: 5 };
    // Sets the clock to the citizen's birthday, so that the first gift has the day's bonus and the
    // second shows that it is not paid again.
    setClock(28 - (citizen.id % 28));
    expect(sim.gift(citizen.id, "carrot", 4)).toMatchObject({ relation: expect.closeTo(0.18), lines: { length: 2 } });
    // Five carrots fill the wish and add 0.25. The four before them left it standing.
    expect(sim.gift(citizen.id, "carrot", 5)).toMatchObject({ relation: expect.closeTo(0.43), lines: { length: 1 } });
    expect([citizen.wants, state.player.reputation]).toEqual([null, 10.8]);
    // Thirty gifts are far more than needed to reach the limits: relation and mood stop at 1, and
    // the log keeps four entries.
    for (let times = 0; times < 30; times++) sim.report({ type: "gift", citizenId: citizen.id, item: "milk" });
    expect([citizen.relation, citizen.mood, citizen.giftsLog]).toEqual([1, 1, Array(4).fill("milk")]);
  });
});

describe("an owner", () => {
  it("is in during opening hours; a regular only while at work there", () => {
    const { sim, regular, put, setClock } = talkingTown();
    const inAt = (hour: number) => {
      setClock(1, hour);
      return sim.ownerOf("restaurant")?.present;
    };
    // The opening hour counts as open and the closing hour does not: in at 11 and 21.75, out at
    // 22.
    expect([10.75, 11, 21.75, 22].map(inAt)).toEqual([false, true, true, false]);
    const june = regular("june");
    // She is in the building but not at work, which is not enough to find her as the owner.
    put(june, "diner", "leisure");
    expect(sim.ownerOf("diner")).toMatchObject({ name: "June Pak", cid: june.id, present: false });
    put(june, "diner", "work");
    expect(sim.ownerOf("diner")?.present).toBe(true);
    expect(sim.ownerOf("powerplant")).toMatchObject({ name: "Gunnar Halvorsen", cid: expect.toSatisfy(isVillainId) });
  });

  it("of a library neither owns it nor lives on its margins", () => {
    const { sim, ctx } = talkingTown();
    const [lot] = civicLotIds;
    const chief = { ceo: "Ann Fox", ownerTitle: "owner of the library" };
    // The title deliberately claims ownership, to show that it is not repeated for a public
    // building.
    Object.assign(makeLotFirm(ctx, lot, "library", "the library"), chief);
    const said = span(1, 20).flatMap(() => [sim.ownerOf(lot)?.title, ...(sim.talkOwner(lot)?.lines ?? [])]);
    // An undefined title also counts as a failure, so a firm that is not found cannot pass for a
    // good answer.
    expect(said.filter((line) => !line || /owner|[Mm]argins|I opened/.test(line))).toEqual([]);
  });

  it("gives way to the staff once the player has bought the firm", () => {
    const { sim, state } = talkingTown();
    expect(sim.talkOwner("supermarket")?.lines[3]).toMatch(
      /^If you've got wheat, carrots?, potato\w*, bring them to Harvest/,
    );
    // Once the firm is the player's, the manager's note becomes the second line, and the record no
    // longer points to a citizen.
    Object.assign(state.firms.supermarket, { playerOwned: true, boughtDay: 1, ceo: "You", mgrNote: "All well." });
    const record = sim.talkOwner("supermarket");
    expect([record?.ownedByYou, record?.cid, record?.lines[1]]).toEqual([true, undefined, "All well."]);
    expect(record?.name).not.toBe("Rosa Delgado");
  });
});

describe("the player's own children", () => {
  it.each([3, 9, 15, 20])("are glad of their parent at %d, at home and in the street", (age) => {
    const { sim, stranger, put, setClock, topicIds } = talkingTown();
    setClock(2, 12);
    const child = Object.assign(stranger(), { age, farmKid: true, homeId: "farmhouse", relation: 0.3 });
    put(child, "farmhouse", "home");
    for (let talk = 0; talk < 2; talk++) {
      expect(ownChildHellos(age)).toContain(sim.talk(child.id, { inHome: true })?.lines[0]);
    }
    // Two talks on one day warm the child only once, from 0.3 to 0.312.
    expect([child.relation, sim.greet(child.id)?.warm]).toEqual([expect.closeTo(0.312), true]);
    expect(topicIds(child)).not.toContain("sup:ask");
  });

  it("say nothing yet as babies, and nor does anybody else's", () => {
    const { sim, stranger, put, setClock, topicIds } = talkingTown();
    setClock(2, 12);
    const baby = Object.assign(stranger(), { age: 1, relation: 0.3 });
    put(baby, baby.homeId, "home");
    const record = sim.talk(baby.id, { inHome: true });
    // A baby gives one line and no topics, and a greeting in the street gets null.
    expect([record?.lines.length, record?.topics, topicIds(baby), sim.greet(baby.id)]).toEqual([1, [], [], null]);
    expect(openerLines.baby).toContain(record?.lines[0]);
    expect(openerLines.baby).toContain(sim.gift(baby.id, "bread")?.lines[0]);
  });
});
