/*
 * Checks the rules that postNews applies to an item, and how a saved press is refused or completed
 * on loading. The posting tests mostly start from quietTown, whose lists are empty, and read the
 * returned item, the chronicle or the desk's counters. The saving tests serialize one town,
 * replace a single record in a copy and build a new game from it.
 */
import { describe, expect, test, vi } from "vitest";
import type { NewsCategory } from "../../../api/news";
import { jsonCopy } from "../../../core/json";
import { createSim } from "../../assembly/create-sim";
import { testTown } from "../../assembly/test-town";
import { addChronicle } from "./chronicle";
import { newNewsState } from "./news-state";
import { postNews } from "./post-news";

function quietTown(day = 10) {
  const town = testTown();
  town.setClock(day, 9.25);
  // The lists are emptied in place, but newsState is kept, so ids go on from the opening items
  // instead of starting at 1.
  town.state.news.length = 0;
  town.state.people.chronicle.length = 0;
  return town;
}

describe("posting", () => {
  test("a new town begins with the weather and its two opening items", () => {
    const { news } = testTown().sim;
    expect(news.map(({ id, category, by, paper }) => [id, category, by, paper])).toEqual([
      [1, "weather", "Sunny Ortega", "KMBK"],
      [2, "business", null, "KMBK"],
      [3, "city", null, "KMBK"],
    ]);
  });

  test("after a day's eighth item only major and forced ones pass, and a dropped one leaves no trace", () => {
    const { ctx, sim, state, setClock } = quietTown();
    const heard = sim.on("news", vi.fn());
    for (let item = 0; item < 8; item++) postNews(ctx, "city", "Routine", "");
    // A copy is needed, since postNews changes this object in place and a reference would be
    // compared with itself.
    const before = structuredClone(state.newsState);
    expect(postNews(ctx, "city", "Ninth", "", 1, { key: "ninth" })).toBeNull();
    expect(state.newsState).toEqual(before);
    // 2.9 passes the limit because it is at least 2, and is stored cut down to 2, not rounded to
    // 3.
    expect(postNews(ctx, "city", "Major", "", 2.9)).toMatchObject({ day: 10, hour: 9.25, severity: 2 });
    expect(postNews(ctx, "city", "Forced", "", 0, { force: true })).not.toBeNull();
    expect(postNews(ctx, "city", "Ours", "", 0, { about: "player" })).toMatchObject({ own: true });
    // Eight routine items, the major, the forced and the player's own make 11. The dropped ninth
    // was not announced.
    expect(heard).toHaveBeenCalledTimes(11);
    setClock(11);
    // The new day resets the count. Had the dropped post noted its key on day 10, the cooldown of
    // 3 would still block it here.
    expect(postNews(ctx, "city", "Ninth", "", 1, { key: "ninth" })).not.toBeNull();
  });

  test("a firm's news is the player's own only while the firm is", () => {
    const { ctx, state } = quietTown();
    const { diner } = state.firms;
    const told = [false, true].map((playerOwned) => {
      diner.playerOwned = playerOwned;
      return postNews(ctx, "business", "The diner", "", 1, { about: diner })?.own;
    });
    // An item that is not the player's has no own field at all, rather than false.
    expect(told).toEqual([undefined, true]);
  });

  test("a key rests for its cooldown, forced or not", () => {
    const { ctx, setClock } = quietTown();
    const posted = [10, 10, 12, 13].map((day) => {
      setClock(day);
      return postNews(ctx, "city", "Again", "", 3, { key: "constructor", force: true }) !== null;
    });
    // Day 12 is 2 days after the first post and is dropped; day 13 is 3 days after and passes.
    // Dropped posts do not renew the rest, or day 13 would fail too.
    expect(posted).toEqual([true, false, false, true]);
  });

  // biome-ignore format: table
  test.each<[[string, string][], boolean, string]>([
    [[["A & Co. (x)", "B"], ["B", "C"]], false, "C and C"],
    [[["B", "C"], ["A & Co. (x)", "B"]], false, "B and B"],
    [[["A & Co. (x)", "$& Ltd"]], false, "$& Ltd and $& Ltd"],
    [[["A . Co", "B"]], false, "A & Co. (x) and A & Co. (x)"],
    [[["A & Co. (x)", "B"]], true, "A & Co. (x) and A & Co. (x)"],
  ])("renames %j (raw: %s) give %j", (renames, raw, text) => {
    const { ctx, state } = quietTown();
    // Order decides the first two rows: A to B and then B to C ends at C, while the reverse finds
    // no B at first and ends at B. The "$&" and "." rows show that names are taken literally.
    state.renames = renames;
    const written = "A & Co. (x) and A & Co. (x)";
    expect(postNews(ctx, "city", written, written, 0, { raw })).toMatchObject({ headline: text, body: text });
  });

  test.each<[NewsCategory, string, number, boolean]>([
    ["weather", "Storm", 3, false],
    ["city", "Anything at all", 3, true],
    ["politics", "Carbon Tax Passes", 2, true],
    ["politics", "Carbon Tax passed", 2, false],
    ["city", "Spring floods", 2, false],
    ["politics", "Carbon Tax passes", 1, false],
  ])("%s item %j of severity %i is chronicled: %s", (category, headline, severity, chronicled) => {
    const { ctx, state } = quietTown();
    // At severity 2 the headline's wording decides: "Passes" is chronicled and "passed" is not.
    // Weather stays out even at severity 3.
    postNews(ctx, category, headline, "", severity);
    expect(state.people.chronicle.length).toBe(chronicled ? 1 : 0);
  });

  test("the chronicle refuses a title for twenty days, and cuts long texts", () => {
    const { ctx, state, setClock } = quietTown();
    // Day 50 is exactly 20 days after day 30 and is still refused; day 51 is the first to pass.
    for (const day of [30, 30, 50, 51]) {
      setClock(day);
      addChronicle(ctx, "city", "The flood", "x".repeat(400));
    }
    expect(state.people.chronicle.map(({ day, text }) => [day, text.length])).toEqual([
      [30, 320],
      [51, 320],
    ]);
  });

  test("the list keeps the last 1500 items", () => {
    const { ctx, sim, state } = quietTown();
    const first = state.newsState.nextId;
    for (let item = 0; item < 1501; item++) postNews(ctx, "city", "More", "", 0, { force: true });
    // 1501 posts are one too many, so the item numbered first has dropped off the front.
    expect([sim.news.length, sim.news[0].id]).toEqual([1500, first + 1]);
  });
});

describe("a saved press", () => {
  const save = testTown().sim.serialize();

  test.each<[string, unknown]>([
    ["news", {}],
    ["news", [{ id: 1, headline: 7 }]],
    ["newsState", []],
    ["newsState", { ...newNewsState(), keys: { heat: "monday" } }],
    ["renames", [["only one"]]],
    ["ledger", "open"],
    ["ledger", { status: "open" }],
  ])("is damaged when %s is %j", (key, value) => {
    // The expected text has no closing quote, so an error that names a place inside the record
    // matches as well.
    expect(() => createSim({ state: { ...jsonCopy(save), [key]: value } })).toThrow(`"${key}`);
  });

  test("may have no items and no newspaper record", () => {
    // The undefined ledger is filled in by savedLedger's migrate, which is why the view shows a
    // paper not yet begun.
    const sim = createSim({ state: { ...jsonCopy(save), news: [], ledger: undefined } });
    expect([sim.news, sim.ledger.status, sim.ledger.owner]).toEqual([[], "none", "its staff"]);
  });
});
