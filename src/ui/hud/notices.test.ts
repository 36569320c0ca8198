import { describe, expect, it } from "vitest";
import { Notices } from "./notices";

const numbered = (count: number) => Array.from({ length: count }, (_, i) => ({ headline: `page ${i}` }));

describe("Notices", () => {
  it("lets new pages wait, and turns to the next or else the one before when a page is closed", () => {
    const notices = new Notices();
    for (const page of numbered(3)) notices.add(page);
    expect(notices.current?.headline).toBe("page 0");
    notices.move(1);
    const shown = [1, 2, 3].map(() => {
      notices.dismiss();
      return notices.current?.headline;
    });
    expect(shown).toEqual(["page 2", "page 0", undefined]);
    expect(notices.index).toBe(0);
  });

  it("puts the player's own pages before the town's news", () => {
    const town = (headline: string, severity = 1) => ({ headline, severity, town: true });
    const notices = new Notices();
    const headlines = () => notices.pages.map((page) => page.headline);
    for (const page of [
      town("turtles"),
      town("a poll"),
      { headline: "ribbons" },
      town("fire", 2),
      { headline: "hands" },
    ])
      notices.add(page);
    expect([notices.current?.headline, headlines()]).toEqual([
      "ribbons",
      ["ribbons", "hands", "turtles", "a poll", "fire"],
    ]);
  });

  it("puts a page first when the player's own news takes it over from the town's", () => {
    const notices = new Notices();
    for (const headline of ["a poll", "The Mug opens"]) notices.add({ headline, town: true, subject: headline });
    notices.add({ headline: "Your Mug opens", subject: "The Mug opens" });
    expect(notices.pages.map((page) => page.headline)).toEqual(["Your Mug opens", "a poll"]);
  });

  it("leaves breaking news on the screen, with the player's own next", () => {
    const notices = new Notices();
    for (const headline of ["fire", "storm"]) notices.add({ headline, severity: 2, town: true });
    for (const headline of ["ribbons", "hands"]) notices.add({ headline });
    expect(notices.pages.map((page) => page.headline)).toEqual(["fire", "ribbons", "hands", "storm"]);
    expect(notices.current?.headline).toBe("fire");
    notices.move(1);
    notices.add({ headline: "a baby" });
    expect([notices.current?.headline, notices.pages[3].headline]).toEqual(["ribbons", "a baby"]);
  });

  it("restores what is sound of a damaged section", () => {
    const pages = [null, { headline: "  " }, { headline: "Rain", category: 7, body: {}, severity: Number.NaN }];
    expect(new Notices({ pages, index: 5 }).serialize()).toEqual({
      pages: [{ category: "news", headline: "Rain", body: "", severity: 0 }],
      index: 0,
    });
    expect(new Notices({ pages: numbered(3), index: 1.5 }).index).toBe(0);
    expect(new Notices({ pages: "many" }).pages).toEqual([]);
  });

  it.each([
    [0, ["page 0", "page 7"]],
    [3, ["page 3", "page 7"]],
    [200, ["page 6", "page 7"]],
  ])("keeps 300 pages, page %i being read", (index, oldestKept) => {
    const notices = new Notices({ pages: numbered(305), index });
    notices.add({ headline: "newest" });
    const headlines = notices.pages.map((page) => page.headline);
    expect([headlines.length, headlines.slice(0, 2), headlines.at(-1)]).toEqual([300, oldestKept, "newest"]);
    expect(notices.current?.headline).toBe(`page ${index}`);
  });
});
