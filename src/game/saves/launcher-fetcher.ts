// The save store's requests to the local launcher. The browser encodes a body in one go, which for a grown town holds
// the page up for several frames, so one that comes in pieces is encoded between frames first.
import type { SaveFetcher } from "../../api/save";
import { knownUntilHeader } from "../../core/farm-list";
import { slicesOf } from "../../core/long-text";
import { charactersPerTurn, nextTurn } from "./turns";

/** `onOutdated` hears of a change that was refused because there are saves after `knownUntil`. */
export function launcherSaveFetcher(knownUntil: () => number, onOutdated: () => void): SaveFetcher {
  return async (path, { body, ...request } = {}) => {
    const sent = typeof body === "object" ? await encodeInTurns(body) : body;
    const headers = { [knownUntilHeader]: String(knownUntil()) };
    const response = await fetch(path, { ...request, headers, body: sent });
    if (response.status === 409) onOutdated();
    // By way of a blob, a grown town's text is read in half the time.
    return { ok: response.ok, status: response.status, text: async () => (await response.blob()).text() };
  };
}

async function encodeInTurns(pieces: readonly string[]): Promise<Blob> {
  const blobs: Blob[] = [];
  for (const slice of slicesOf(pieces, charactersPerTurn)) {
    blobs.push(new Blob([slice]));
    await nextTurn();
  }
  return new Blob(blobs);
}
