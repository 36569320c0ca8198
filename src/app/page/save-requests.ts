// The save store's file requests, carried over the bridge, and the wait until all of them have ended.
import type { PendingSaves, SaveFetcher, SaveRequest, SaveResponse } from "../../api/save";
import { type SaveFiles, serveSaveRequest } from "../save-routes";

/** A failure is never a response: the request itself fails. A missing file is `ok` with status 404. */
export function desktopSaveFetcher(bridge: SaveFiles): SaveFetcher {
  const pending = new Set<Promise<boolean>>();

  async function respond(path: string, { method, body }: SaveRequest): Promise<SaveResponse> {
    const text = await serveSaveRequest(bridge, String(path), method || "GET", body);
    return { ok: true, status: text === null ? 404 : 200, text: async () => text ?? "" };
  }

  function fetcher(path: string, request: SaveRequest = {}): Promise<SaveResponse> {
    const response = respond(path, request);
    const reads = !request.method || request.method === "GET";
    return reads ? response : track(pending, response);
  }

  return Object.assign(fetcher, { pending });
}

/** Makes `settleSaves` wait for an operation of several steps, also between two of its requests. */
export function trackDesktopOperation<T>(store: PendingSaves, operation: Promise<T>): Promise<T> {
  return track(store.desktopOperations, operation);
}

/**
 * Waits until no save is under way, those that begin meanwhile included; true when all succeeded.
 * Each key's latest write counts however long ago it ended, so a failure stands until that key is written again.
 */
export async function settleSaves(store: PendingSaves): Promise<boolean> {
  const operations = () => [...(store.fetcher.pending ?? []), ...store.desktopOperations];
  for (;;) {
    const writes = new Map(store.pending);
    const awaited = new Set(operations());
    const outcomes = await Promise.all([...writes.values(), ...awaited].map((outcome) => outcome.catch(() => false)));

    const sameWrites =
      store.pending.size === writes.size && [...writes].every(([key, write]) => store.pending.get(key) === write);
    if (sameWrites && operations().every((operation) => awaited.has(operation))) {
      return outcomes.every((outcome) => outcome === true);
    }
  }
}

/** Keeps the operation's outcome in the set for as long as it is in flight. */
function track<T>(inFlight: Set<Promise<boolean>>, operation: Promise<T>): Promise<T> {
  const end = (succeeded: boolean) => {
    inFlight.delete(outcome);
    return succeeded;
  };
  const outcome: Promise<boolean> = operation.then(
    () => end(true),
    () => end(false),
  );
  inFlight.add(outcome);
  return operation;
}
