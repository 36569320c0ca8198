// Where the time of a run goes, by the engine's own sampling: the code under measure needs no timers.
import { Session } from "node:inspector/promises";

/**
 * The share of the run spent under each of the named functions. Where one calls another, the inner one gets its own.
 * Not milliseconds: being sampled slows the run by up to a fifth.
 */
export async function shareByFunction(names: ReadonlySet<string>, work: () => void): Promise<Map<string, number>> {
  const session = new Session();
  session.connect();
  await session.post("Profiler.enable");
  await session.post("Profiler.setSamplingInterval", { interval: 200 });
  await session.post("Profiler.start");
  work();
  const { nodes, samples = [] } = (await session.post("Profiler.stop")).profile;
  session.disconnect();

  // Callers are listed before what they call.
  const owners = new Map<number, string>();
  for (const { id, callFrame, children = [] } of nodes) {
    const owner = names.has(callFrame.functionName) ? callFrame.functionName : owners.get(id);
    if (owner) for (const node of [id, ...children]) owners.set(node, owner);
  }
  const shares = new Map<string, number>();
  for (const node of samples) {
    const owner = owners.get(node);
    if (owner) shares.set(owner, (shares.get(owner) ?? 0) + 1 / samples.length);
  }
  return shares;
}
