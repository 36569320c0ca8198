import { expect, onTestFinished, test, vi } from "vitest";
import { launcherSaveFetcher } from "./launcher-fetcher";

function spyOnFetch() {
  const sent = vi.spyOn(globalThis, "fetch").mockResolvedValue(new Response());
  onTestFinished(() => sent.mockRestore());
  return sent;
}

const news = { knownSaves: () => ({ until: 7, own: 7 }), onAccepted: vi.fn(), onOutdated: vi.fn() };

test("a body in pieces arrives whole, wherever its slices end", async () => {
  const sent = spyOnFetch();
  const body = ["a", "🐄".repeat(300_000), "end"];
  await launcherSaveFetcher(news)("/save/k", { method: "PUT", body });
  expect((await new Response(sent.mock.calls[0][1]?.body).text()) === body.join("")).toBe(true);
});

test("any other request leaves at once: the page may be closing", () => {
  const sent = spyOnFetch();
  void launcherSaveFetcher(news)("/save/k", { method: "PUT", body: "farm" });
  expect(sent).toHaveBeenCalledWith("/save/k", expect.objectContaining({ method: "PUT", body: "farm" }));
});
