/*
 * Tests the care side of the quests: rounds among the old in extreme weather, Sunny's warnings,
 * and a night guarding turtle nests. Most cases set the weather and clock directly, run the hourly
 * quest step, and then read the result through the public talk, gift and quest calls. A citizen's
 * `care` links the parts: rounds create it, gifts and visits lower its `k`, and the daily health
 * step harms less where it is lower.
 */
import { describe, expect, it } from "vitest";
import type { RoundsKind } from "../../../api/talk";
import { span } from "../../../core/math";
import { finish } from "../../../core/steps";
import { citizenById, markGone } from "../../common/citizens-state";
import { homeBuildings } from "../../common/lot-lists";
import type { WeatherSystem } from "../../nature/weather/weather-state";
import { citizensDaily } from "../../people/days/household-day";
import { openerLines } from "../citizens/opener-lines";
import { runQuestsHour } from "../quests";
import { talkingTown } from "../test-talk";

/**
 * Extends the talking town with two helpers: `hourOf` plays one midday under given weather, and
 * `listed` turns the current rounds into citizens in list order.
 */
function weatherTown() {
  const town = talkingTown();
  const { ctx, state, setClock } = town;
  // Without a given temperature, cold means -20 and everything else 38, so a call with no extreme
  // is still a hot day, but no system is there to keep the rounds going.
  const hourOf = (day: number, extreme?: RoundsKind, temp = extreme === "cold" ? -20 : 38) => {
    setClock(day, 12);
    state.weather.sys.extreme = extreme;
    state.weather.temp = temp;
    runQuestsHour(ctx);
    // Views are renewed after the step so that later reads through `sim` see what it changed.
    ctx.views.renew();
  };
  // An empty list in place of a missing citizen makes flatMap drop that id.
  const listed = () => (state.quests.rounds?.list ?? []).flatMap(({ cid }) => citizenById(state, cid) ?? []);
  return { ...town, hourOf, listed };
}

describe("the rounds", () => {
  it("begin when the weather bites, last while its system does, and pause before the same again", () => {
    const { sim, hourOf } = weatherTown();
    // biome-ignore format: table
    const hours = [
      [1, "cold", -8, false], [2, "cold", -9, true], [3, "cold", 2, true], [4, undefined, 2, false],
      [6, "cold", -20, false], [7, "cold", -20, true], [8, "heat", 38, false], [8, "heat", 38, true],
    ] as const;
    // The cold rounds need -9 to begin, but then go on at 2 degrees until the system ends on day
    // 4. On day 6 it is too soon for cold again, on day 7 it is not. Heat on day 8 takes two
    // calls: the first closes the cold rounds, the second opens its own.
    for (const [day, extreme, temp, running] of hours) {
      hourOf(day, extreme, temp);
      expect([day, sim.quests.rounds?.over === 0]).toEqual([day, running]);
    }
    // Finished rounds are kept newest first, each with the day it ended.
    expect(sim.quests.roundsDone.map(({ over }) => over)).toEqual([8, 4]);
  });

  it("list the frailest first, and reach down to 64 when few are 70", () => {
    const { state, hourOf, listed } = weatherTown();
    const [a, b, c, d] = state.citizens.filter(({ homeId }) => homeId.startsWith("apartment"));
    // Levels everyone at 40 with equal savings and health, so only the four changed below can be
    // listed or ranked.
    for (const citizen of state.citizens) Object.assign(citizen, { age: 40, savings: 500, health: 0.9 });
    Object.assign(a, { age: 75 });
    Object.assign(b, { age: 81 });
    // With little money, the 64-year-old comes ahead of those aged 81 and 75, while the equally
    // poor 63-year-old stays off the list.
    Object.assign(c, { age: 64, savings: 10 });
    Object.assign(d, { age: 63, savings: 10 });
    hourOf(1, "heat");
    expect(listed()).toEqual([c, b, a]);
  });

  it.each(["home", "apartment"])("find a welcome from a whole family in its %s, but not next door", (type) => {
    const { sim, state, hourOf, listed, put } = weatherTown();
    const [old, spouse, neighbour] = state.citizens.filter(({ regular }) => !regular);
    for (const citizen of state.citizens) citizen.age = 40;
    const [building, another] = homeBuildings.filter((home) => home.type === type);
    // In an apartment block the neighbour shares the building's id, so this case shows that the
    // same address alone does not make a family.
    const nextDoor = type === "apartment" ? building : another;
    Object.assign(old, { age: 80, homeId: building.id, spouse: spouse.id });
    Object.assign(spouse, { homeId: building.id, spouse: old.id });
    Object.assign(neighbour, { homeId: nextDoor.id, spouse: null });
    hourOf(1, "heat");
    expect(listed()).toEqual([old]);
    const welcomed = [old, spouse, neighbour].map((citizen) => {
      // The relation is set back to 0.5 for each person, so any rise comes from this one talk.
      Object.assign(citizen, { relation: 0.5, shift: "day" });
      put(citizen, citizen.homeId, "home");
      const [first] = sim.talk(citizen.id, { inHome: true })?.lines ?? [];
      return [openerLines.welcomedIn.includes(first), (citizen.relation ?? 0) > 0.5];
    });
    expect(welcomed).toEqual([
      [true, true],
      [true, true],
      [false, false],
    ]);
  });

  // biome-ignore format: table
  it.each([
    ["cold", [["logs", 3], ["strawberry", 1]], 1],
    ["cold", [["logs", 4]], 0.85],
    ["cold", [["bread", 1]], 0.55],
    ["cold", [["bread", 1], ["logs", 4]], 0.3],
    ["heat", [["logs", 4]], 1],
    ["heat", [["strawberry", 1]], 0.45],
  ] as const)("in the %s leave after %j a risk of %d", (kind, gifts, k) => {
    const { sim, hourOf, listed } = weatherTown();
    hourOf(1, kind);
    const [first] = listed();
    for (const [item, count] of gifts) sim.gift(first.id, item, count);
    // Three logs do nothing and four lower the risk to 0.85, but only in the cold. Bread and logs
    // together leave 0.3, which is less than the 0.4675 that multiplying 0.55 by 0.85 would give.
    expect(first.care).toEqual({ kind, k });
  });

  it.each(["cold", "heat"] as const)("spare those who are cared for some of the harm of the %s", (kind) => {
    // Each value of `k` gets a town of its own, so the first person's day cannot affect the
    // second's.
    const [alone, cared] = [1, 0.3].map((k) => {
      const { ctx, state, someone, setClock } = talkingTown();
      const old = someone(({ age }) => age >= 70);
      const temp = kind === "cold" ? -28 : 42;
      // The day's recorded exposure is set along with the weather, and savings are 0 in both
      // towns, so `k` is the only input that differs.
      Object.assign(old, { care: { kind, k }, savings: 0, exp: { ...old.exp, tmax: temp } });
      Object.assign(state.weather, { temp, yMin: temp, yMax: temp });
      setClock(2);
      // citizensDaily does its work in steps, and `finish` runs them to the end before health is
      // read.
      finish(citizensDaily(ctx));
      return old.health;
    });
    expect(cared).toBeGreaterThan(alone + 0.01);
  });

  it("end with a count of who was visited and who lived", () => {
    const { sim, state, hourOf, listed, topicIds, events } = weatherTown();
    state.quests.perks.iris = 1;
    hourOf(1, "cold");
    const [lives, dies, unvisited] = listed();
    for (const { id } of [lives, dies]) sim.talkTopic(id, "q:round");
    // With this perk even the unvisited stand at 0.85, and a visit brings that to 0.7225, which is
    // 0.85 times 0.85.
    expect([lives.care?.k, unvisited.care?.k]).toEqual([expect.closeTo(0.7225, 2), 0.85]);
    expect([lives, unvisited].map((citizen) => topicIds(citizen).includes("q:round"))).toEqual([false, true]);
    // Dies after the visit, so this person counts as helped and as lost, but not as saved.
    dies.deceased = true;
    hourOf(3);
    expect(events.at(-1)).toEqual({ kind: "rounds_over", ex: "cold", helped: 2, saved: 1, lost: 1 });
    // Closing the rounds also clears `care` from everyone, visited or not.
    expect([state.player.reputation, state.citizens.filter(({ care }) => care)]).toEqual([11.5, []]);
    expect(state.news.at(-1)?.body).toMatch(
      /^4 of the 5 old folks .*, and one didn't\. .*, and one of them says that made/,
    );
  });
});

it("has Sunny call once a day, and not about the weather that is here", () => {
  const { ctx, state, setClock, events, regular } = talkingTown();
  const evening = (day: number, next: Partial<WeatherSystem>) => {
    Object.assign(state.weather.queue[0], next);
    setClock(day, 18);
    runQuestsHour(ctx);
  };
  // No call comes on day 1, because the perk is not there yet. Day 2 brings one for heat and
  // ignores the second forecast. On day 3 the heat has already arrived, on day 4 the storm is
  // announced by its type, and on day 5 Sunny is gone.
  evening(1, { extreme: "heat" });
  state.quests.perks.sunny = 1;
  evening(2, { extreme: "heat" });
  evening(2, { extreme: "cold" });
  state.weather.sys.extreme = "heat";
  evening(3, { extreme: "heat" });
  evening(4, { extreme: "frost", type: "storm" });
  markGone(regular("sunny"), 4);
  evening(5, { extreme: "cold" });
  expect(events).toEqual([
    { kind: "warn", what: "heat" },
    { kind: "warn", what: "storm" },
  ]);
});

// biome-ignore format: table
it.each([
  [null, 20, 3, 0], [null, 2, 1, 0], [null, 1, 0, 0], ["letgo", 20, 3, 0], ["chase", 20, 0, 0], ["warden", 20, 0, 250],
] as const)("a turtle night met with %s on a beach of %d nests costs %d, and the digger $%d", (choice, nests, lost, fine) => {
  const { sim, ctx, state, setClock, someone, heard } = talkingTown();
  state.wild.nests = nests;
  setClock(8);
  expect(ctx.planTurtleNight(nests)).toBe(true);
  const digger = someone(({ id }) => id === state.quests.turtle?.night?.cid);
  digger.savings = 0;
  // Hours above 23 carry the same night into the next morning, so the count starts at day 8 and
  // runs past midnight without a new day number.
  for (const hour of span(0, 30)) {
    setClock(8, hour);
    runQuestsHour(ctx);
    // The choice is repeated every hour from 22:00, so this also shows that answering again
    // neither fines twice nor takes more nests.
    if (choice && hour >= 22) sim.turtleChoice(choice);
  }
  // Savings began at 0, so a fine shows as a debt. Subtracting from 0 avoids the -0 of a unary
  // minus, which toEqual tells apart from 0.
  expect([nests - state.wild.nests, state.wild.eggPoach, 0 - digger.savings]).toEqual([lost, lost, fine]);
  expect(heard()).toEqual(lost ? ["poacher", "poached"] : ["poacher"]);
  expect(state.quests.turtle).toMatchObject({ night: null, nights: 1, lost });
});
