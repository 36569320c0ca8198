/*
 * Runs the daily social step on a town at a chosen day and checks what it leaves on the citizens,
 * in the wedding calendar and in the news. Most tests start from an emptied town with fixed luck,
 * so that the outcome depends on the few people they add. Those that follow a wedding through set
 * the clock forward by hand and run the step again, with the state carried over from the earlier
 * run. Where it matters who turns up, the citizens' days are planned as well, after the clock,
 * weather or funerals have been set.
 */
import { expect, test } from "vitest";
import type { Citizen } from "../../../api/people";
import { finish } from "../../../core/steps";
import { testTown } from "../../assembly/test-town";
import { citizensById, markGone } from "../../common/citizens-state";
import { surnameOf } from "../../common/names";
import { planCitizenDays } from "../days/plan-day";
import { emptiedTown, testHomes } from "../test-people";
import { townSocialDaily } from "./social-day";

const { house, otherHouse, flats } = testHomes;

/** Every chance comes off but that of splitting up. */
function courtingTown(day: number) {
  const town = emptiedTown();
  town.setClock(day);
  // Only chances above 0.1 succeed: a new couple (0.16) and an engagement (0.12) do, a split
  // (0.015) doesn't.
  town.setLuck(true).mockImplementation((probability) => probability > 0.1);
  const addCouple = (homes = [house, otherHouse]) => {
    // Ten days together is exactly the shortest courtship, so the first run can already bring an
    // engagement.
    const [a, b] = homes.map((homeId) => town.add({ homeId, beauStage: "dating", beauSince: day - 10 }));
    // Both must point at each other, or the first run would end the courtship.
    a.beau = b.id;
    b.beau = a.id;
    return [a, b];
  };
  return { ...town, addCouple };
}

test("friendships are mutual, between homes, and close in age", () => {
  const { ctx, state } = testTown();
  for (let day = 0; day < 4; day++) townSocialDaily(ctx);
  const people = citizensById(state);
  // A friend who can't be found is replaced by the person themselves, which then fails the check
  // for different homes.
  const pairs = state.citizens.flatMap((one) => (one.friends ?? []).map((id) => [one, people.get(id) ?? one]));
  // Without this the loop would pass on a town where nobody had made friends.
  expect(pairs.length).toBeGreaterThan(100);
  for (const [one, other] of pairs) {
    expect(other.friends).toContain(one.id);
    expect([one.homeId === other.homeId, one.age < 6, one.regular]).toEqual([false, false, undefined]);
    // Each friendship is listed from both ends, so one between a child and an adult is also held
    // to the gap of 2.
    expect(Math.abs(one.age - other.age)).toBeLessThanOrEqual(one.age < 18 ? 2 : 12);
  }
});

// biome-ignore format: table
test.each<[string, Partial<Citizen>, boolean]>([
  ["a stranger",        {}, true],
  ["a namesake",        { name: "Ben Sato" }, false],
  ["a housemate",       { homeId: house }, false],
  ["somebody much older", { age: 44 }, false],
  ["somebody who split up 20 days ago", { splitDay: 10 }, false],
  ["somebody who split up 21 days ago", { splitDay: 9 }, true],
])("starting to see %s", (_, fields, starts) => {
  // On day 30 the split must lie before day 10, hence the rows with 10 and 9. At 44 a person may
  // still date, so it is the gap of more than 8 years that stops that match.
  const { ctx, add } = courtingTown(30);
  const [single, other] = [add({ name: "Ana Sato" }), add({ homeId: otherHouse, ...fields })];
  townSocialDaily(ctx);
  expect(single.beau === other.id).toBe(starts);
});

// Day 7 is six days before Saturday 13. Day 8 has to pass over it to 20, and from day 6 the same
// Saturday is seven days off, which is no longer "this Saturday".
test.each([
  [7, 13, "this Saturday"],
  [8, 20, "Saturday week"],
  [6, 13, "Saturday week"],
])("an engagement on day %i sets the wedding for day %i", (day, wedDay, words) => {
  const { ctx, state, addCouple } = courtingTown(day);
  const [a] = addCouple();
  townSocialDaily(ctx);
  expect(a.wedDay).toBe(wedDay);
  expect(state.news.at(-1)?.body).toContain(words);
});

test("no two weddings share a Saturday, not the player's either, and a third couple waits", () => {
  const { ctx, state, addCouple } = courtingTown(7);
  // Takes day 13 from the town, but doesn't count towards its limit of two weddings ahead, so two
  // couples still get a date and only the third goes without.
  state.family.wedding = { cid: 99, day: 13, at: 15, len: 2 };
  const couples = [addCouple(), addCouple(), addCouple()];
  townSocialDaily(ctx);
  expect(couples.map(([a]) => a.wedDay)).toEqual([20, 27, undefined]);
});

test("the couple go to the lawn even in a storm, and the smaller household moves in the night after", () => {
  const { ctx, state, add, addCouple, setClock } = courtingTown(7);
  const [a, b] = addCouple([house, flats]);
  // Makes the households equal at two each, together with the extra neighbour in the flats, so it
  // is the tie that sends the first partner and the child over.
  const child = add({ age: 5, guardian: a.id });
  add({ homeId: flats });
  townSocialDaily(ctx);
  setClock(13);
  state.weather.condition = "storm";
  finish(planCitizenDays(ctx));
  // The child shares a home with one of the couple and would be a close guest, but the storm keeps
  // guests away.
  const atLawn = [a, b, child].map(({ agenda }) => agenda.some((step) => step.dest === "twed"));
  expect(atLawn).toEqual([true, true, false]);
  setClock(14);
  townSocialDaily(ctx);
  expect([a.spouse, a.marriedDay, a.beau]).toEqual([b.id, 13, null]);
  expect([a.homeId, child.locationId]).toEqual([flats, flats]);
});

test("the couple are there by three, from the Shores and on the day of a family funeral", () => {
  const { ctx, state, addCouple, setClock, live } = courtingTown(7);
  const couple = addCouple(["sh_h500", house]);
  townSocialDaily(ctx);
  setClock(13);
  state.people.funeral.status = "open";
  // biome-ignore format: table
  state.people.funeral.pending = couple.map(({ name }) => ({
    cid: 99, name, lastName: surnameOf({ name }), age: 80, cause: "old age", home: "", kind: "burial", price: 0, day: 11, due: 13,
  }));
  finish(planCitizenDays(ctx));
  live(15);
  expect(couple.map(({ locationId, activity }) => [locationId, activity])).toEqual(
    Array(2).fill(["twed", "twed_couple"]),
  );
});

test.each<Partial<Citizen>>([{ state: "hospital" }, { health: 0.29 }])(
  "a wedding is put off by a week for the clinic, for %o",
  (illness) => {
    const { ctx, state, addCouple, setClock } = courtingTown(7);
    const couple = addCouple();
    townSocialDaily(ctx);
    setClock(13);
    // One partner unfit is enough to put it off for both.
    Object.assign(couple[1], illness);
    townSocialDaily(ctx);
    // The calendar and both partners must agree on the new day.
    expect([state.town.weds[0].day, ...couple.map(({ wedDay }) => wedDay)]).toEqual([20, 20, 20]);
  },
);

test.each([
  ["moves away alone is free again", false],
  ["dies stays widowed", true],
])("somebody whose spouse %s", (_, deceased) => {
  const { ctx, add } = courtingTown(30);
  const [left, spouse] = [add(), add({ homeId: otherHouse })];
  Object.assign(left, { spouse: spouse.id });
  // Gone on day 30 either way; only the deceased flag decides between a split and widowhood.
  markGone(Object.assign(spouse, { spouse: left.id, deceased }), 30);
  townSocialDaily(ctx);
  expect([left.spouse, left.splitDay]).toEqual(deceased ? [spouse.id, undefined] : [undefined, 30]);
});

// Tried from both sides, because a healthy couple is handled from the lower id but a broken one
// from whoever is left.
test.each([0, 1])("when partner %i of a couple dies, the other is free again, and no wedding is held", (dead) => {
  const { ctx, state, addCouple, setClock } = courtingTown(7);
  const couple = addCouple();
  townSocialDaily(ctx);
  setClock(9);
  markGone(couple[dead], 9);
  townSocialDaily(ctx);
  expect([...couple.map((one) => one.beau), state.town.weds]).toEqual([null, null, []]);
});
