import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createCloseController } from "./close-controller";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function setUp({ flush = async () => {}, ready = true } = {}) {
  const log: string[] = [];
  let choose = (_closeAnyway: boolean) => {};
  const controller = createCloseController({
    send: (id) => log.push(`send ${id}`),
    close: () => log.push("close"),
    flush,
    onTimeout() {
      log.push("ask");
      return new Promise((resolve) => {
        choose = resolve;
      });
    },
    onError: () => log.push("error"),
  });
  if (ready) controller.rendererReady();
  return {
    controller,
    log,
    /** True when the window would close. */
    attempt() {
      const cancel = vi.fn();
      controller.request({ cancel });
      return cancel.mock.calls.length === 0;
    },
    async answerDialog(closeAnyway: boolean) {
      choose(closeAnyway);
      await vi.advanceTimersByTimeAsync(0);
    },
  };
}

test("many attempts make one request, sent once the page listens; the window closes after reply and flush", async () => {
  const { controller, log, attempt } = setUp({ ready: false, flush: () => new Promise((done) => setTimeout(done, 5)) });
  expect([attempt(), attempt(), log]).toEqual([false, false, []]);
  controller.rendererReady();
  controller.rendererReady();
  const finish = controller.reply(1, true);
  expect([attempt(), await controller.quitApproved(), log]).toEqual([false, false, ["send 1"]]);
  await vi.advanceTimersByTimeAsync(60_000);
  expect([await finish, attempt(), await controller.quitApproved()]).toEqual([true, true, true]);
  expect(log).toEqual(["send 1", "close"]);
});

test("only a well-formed reply to the pending request counts", async () => {
  const { controller, log, attempt } = setUp();
  attempt();
  await controller.reply(1, false);
  attempt();
  for (const [id, success] of [
    [1, true],
    ["2", true],
    [2, "true"],
    [3, true],
  ])
    expect(await controller.reply(id, success)).toBe(false);
  expect([controller.pendingId, log]).toEqual([2, ["send 1", "send 2"]]);
});

test.each([
  [true, ["send 1", "ask", "close"]],
  [false, ["send 1", "ask"]],
])("after 30 s of silence the player decides (close anyway: %s)", async (closeAnyway, expected) => {
  const { controller, log, attempt, answerDialog } = setUp();
  attempt();
  await vi.advanceTimersByTimeAsync(29_999);
  expect(log).toEqual(["send 1"]);
  await vi.advanceTimersByTimeAsync(1);
  await answerDialog(closeAnyway);
  expect(await controller.reply(1, true)).toBe(false);
  expect(log).toEqual(expected);
});

test("the dialog's answer is void once its request is gone", async () => {
  const { controller, log, attempt, answerDialog } = setUp();
  attempt();
  await vi.advanceTimersByTimeAsync(30_000);
  await controller.reply(1, false);
  attempt();
  await answerDialog(true);
  expect([controller.pendingId, log]).toEqual([2, ["send 1", "ask", "send 2"]]);
});

test("a failure that no retry can mend asks the player at once, and only once", async () => {
  const { controller, log, attempt, answerDialog } = setUp();
  attempt();
  await controller.reply(1, false, true);
  expect(log).toEqual(["send 1", "ask"]);
  await vi.advanceTimersByTimeAsync(60_000);
  await answerDialog(true);
  expect(log).toEqual(["send 1", "ask", "close"]);
});

test("a reload drops the request in silence, and the next waits for the new page", async () => {
  const { controller, log, attempt } = setUp();
  attempt();
  controller.rendererLoading();
  await vi.advanceTimersByTimeAsync(60_000);
  attempt();
  expect(log).toEqual(["send 1"]);
});

test("a failed flush keeps the window open for another try", async () => {
  const { controller, log, attempt } = setUp({ flush: () => Promise.reject(new Error("disk")) });
  attempt();
  expect([await controller.reply(1, true), attempt()]).toEqual([false, false]);
  expect(log).toEqual(["send 1", "error", "send 2"]);
});
