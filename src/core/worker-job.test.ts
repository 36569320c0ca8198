/*
 * Puts a fake in place of the global `Worker` or `self`, so that a test decides by hand when an
 * answer or an error arrives. The fakes call the very handlers that the tested code has set on
 * them.
 */
import { afterEach, expect, it, vi } from "vitest";
import { JobWorker, runJob, serveJob } from "./worker-job";

type Behaviour = (worker: Record<"onmessage" | "onerror", (event: object) => void>, input: unknown) => void;

afterEach(() => vi.unstubAllGlobals());

it.each<[string, Behaviour, unknown]>([
  ["answers", (worker, input) => worker.onmessage({ data: { input } }), { input: 3 }],
  ["throws", (worker) => worker.onerror({}), null],
  ["cannot be sent its input", () => structuredClone(() => {}), null],
])("ends a worker that %s, and never rejects", async (_, behave, expected) => {
  const terminate = vi.fn();
  class FakeWorker {
    onmessage = () => {};
    onerror = () => {};
    terminate = terminate;
    /**
     * A throw from `behave`, as when a function is cloned, leaves through here, and `run` must
     * settle its own waiting entry.
     */
    postMessage = (input: unknown) => behave(this, input);
  }
  vi.stubGlobal("Worker", FakeWorker);
  expect(await runJob<(input: number) => object>("", 3)).toEqual(expected);
  expect(terminate).toHaveBeenCalledOnce();
});

it("answers jobs in their order, and those that a failed worker still had with null", async () => {
  const made: Record<"onmessage" | "onerror", (event: object) => void>[] = [];
  class FakeWorker {
    onmessage = () => {};
    onerror = () => {};
    terminate = () => {};
    postMessage = () => {};
    constructor() {
      made.push(this);
    }
  }
  vi.stubGlobal("Worker", FakeWorker);
  const worker = new JobWorker<(input: number) => object>("");
  const answers = [1, 2, 3].map((input) => worker.run(input));
  // Answers carry no job number, so these go to the first two in the queue. The error then settles
  // job 3, and job 4 finds no worker.
  for (const data of ["first", "second"]) made[0].onmessage({ data });
  made[0].onerror({});
  expect(await Promise.all([...answers, worker.run(4)])).toEqual(["first", "second", null, null]);
});

it("begins at once with a job that came as its name, and then hears others", () => {
  const postMessage = vi.fn();
  // Seed 7 is answered with 14 inside `serveJob` itself, before the message with seed 4 gives 8.
  const worker = { name: '{"seed":7}', postMessage, onmessage: (_: object) => {} };
  vi.stubGlobal("self", worker);
  serveJob(({ seed }: { seed: number }) => ({ doubled: 2 * seed }));
  worker.onmessage({ data: { seed: 4 } });
  expect(postMessage.mock.calls.map(([answer]) => answer)).toEqual([{ doubled: 14 }, { doubled: 8 }]);
});
