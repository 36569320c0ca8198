// @vitest-environment happy-dom
import { expect, test, vi } from "vitest";
import { nextPaint } from "./loading-screen";

test("a page that loads out of sight still hears of events, so it can be brought back", async () => {
  vi.spyOn(document, "hidden", "get").mockReturnValue(true);
  let heard = false;
  setTimeout(() => {
    heard = true;
  });
  for (let paints = 0; paints < 10_000 && !heard; paints++) await nextPaint();
  expect(heard).toBe(true);
});
