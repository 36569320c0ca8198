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
