import { afterEach, expect, it, vi } from "vitest";
import { runJob } from "./worker-job";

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
    postMessage = (input: unknown) => behave(this, input);
  }
  vi.stubGlobal("Worker", FakeWorker);
  expect(await runJob<(input: number) => object>("", 3)).toEqual(expected);
  expect(terminate).toHaveBeenCalledOnce();
});
