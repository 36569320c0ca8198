// The save store's requests to the local launcher. The browser encodes a body in one go, which for a grown town holds
// the page up for several frames, so an unhurried one is encoded slice by slice first.
import type { SaveFetcher } from "../../api/save";
import { sliceEnd } from "../../core/text";
import { charactersPerTurn, nextTurn } from "./turns";

export const launcherSaveFetcher: SaveFetcher = async (path, { unhurried, body, ...request } = {}) =>
  fetch(path, { ...request, body: unhurried && body ? await encodeInSlices(body) : body });

async function encodeInSlices(text: string): Promise<Blob> {
  const slices: Blob[] = [];
  for (let start = 0; start < text.length; ) {
    const end = sliceEnd(text, start, charactersPerTurn);
    slices.push(new Blob([text.slice(start, end)]));
    start = end;
    await nextTurn();
  }
  return new Blob(slices);
}
