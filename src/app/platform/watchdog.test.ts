import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { watchPage } from "./watchdog";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test.each([
  ["slow frames are no hang", 25_000, false, []],
  ["a hang is reported again and again, and withdrawn when it ends", 70_000, false, [true, true]],
  ["an excused page may be silent", 70_000, true, []],
])("%s", async (_name, answerMs, excused, withdrawn) => {
  const reports: AbortSignal[] = [];
  const stop = watchPage({
    ping: () => new Promise((answer) => setTimeout(answer, answerMs)),
    excused: () => excused,
    onSilence: (recovered) => reports.push(recovered),
  });
  await vi.advanceTimersByTimeAsync(80_000);
  stop();
  expect(reports.map(({ aborted }) => aborted)).toEqual(withdrawn);
});
