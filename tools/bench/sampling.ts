// Where the time of a run goes, by the engine's own sampling: the code under measure needs no timers.
import { Session } from "node:inspector/promises";

/** Milliseconds spent under each of the named functions. Where one calls another, the inner one gets its own. */
export async function timeByFunction(names: ReadonlySet<string>, work: () => void): Promise<Map<string, number>> {
  const session = new Session();
  session.connect();
  await session.post("Profiler.enable");
  await session.post("Profiler.setSamplingInterval", { interval: 200 });
  await session.post("Profiler.start");
  work();
  const { nodes, samples = [], timeDeltas = [] } = (await session.post("Profiler.stop")).profile;
  session.disconnect();

  // Callers are listed before what they call.
  const owners = new Map<number, string>();
  for (const { id, callFrame, children = [] } of nodes) {
    const owner = names.has(callFrame.functionName) ? callFrame.functionName : owners.get(id);
    if (owner) for (const node of [id, ...children]) owners.set(node, owner);
  }
  const times = new Map<string, number>();
  samples.forEach((node, index) => {
    const owner = owners.get(node);
    if (owner) times.set(owner, (times.get(owner) ?? 0) + timeDeltas[index] / 1000);
  });
  return times;
}
