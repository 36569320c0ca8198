import { expect, onTestFinished, test, vi } from "vitest";
import { launcherSaveFetcher } from "./launcher-fetcher";

function spyOnFetch() {
  const sent = vi.spyOn(globalThis, "fetch").mockResolvedValue(new Response());
  onTestFinished(() => sent.mockRestore());
  return sent;
}

const news = { knownSaves: () => ({ until: 7, own: [7] }), onAccepted: vi.fn(), onOutdated: vi.fn() };

test("a body in pieces arrives whole, wherever its slices end", async () => {
  const sent = spyOnFetch();
  const body = ["a", "🐄".repeat(300_000), "end"];
  await launcherSaveFetcher(news)("/save/k", { method: "PUT", body });
  expect((await new Response(sent.mock.calls[0][1]?.body).text()) === body.join("")).toBe(true);
});

test.each(["farm", ["fa", "rm"]])("the body %j of a page that is closing leaves at once", async (body) => {
  const sent = spyOnFetch();
  void launcherSaveFetcher(news)("/save/k", { method: "PUT", body, closing: true });
  expect(await new Response(sent.mock.calls[0][1]?.body).text()).toBe("farm");
});
