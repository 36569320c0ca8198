import { expect, test, vi } from "vitest";
import type { Session } from "./devtools";
import { WindowFrame } from "./window-frame";

test("a window that comes back from the task bar is told of, and was never out of fullscreen", async () => {
  let windowState = "fullscreen";
  const browser = { send: async () => ({ bounds: { windowState } }) } as unknown as Session;
  const [onFullscreenChanged, onRestored] = [vi.fn(), vi.fn()];
  const frame = new WindowFrame(browser, 1, onFullscreenChanged, onRestored);
  for (windowState of ["fullscreen", "minimized", "minimized", "fullscreen", "fullscreen"]) await frame.look();
  expect([onFullscreenChanged.mock.calls.length, onRestored.mock.calls.length]).toEqual([1, 1]);
});
