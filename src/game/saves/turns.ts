// Work on a record's megabytes of text, in turns that are short enough to fit between frames.

import { slicesOf } from "../../core/long-text";
import { nextTurn } from "../time/next-turn";

const msPerTurn = 2;
/** Encoding so many takes the page about as long. */
export const charactersPerTurn = 64 * 1024;

/** For pieces of text that are made as they are asked for. */
export async function collectInTurns(source: Iterable<string>): Promise<string[]> {
  const pieces: string[] = [];
  await nextTurn();
  let until = performance.now() + msPerTurn;
  for (const piece of source) {
    pieces.push(piece);
    if (performance.now() < until) continue;
    await nextTurn();
    until = performance.now() + msPerTurn;
  }
  return pieces;
}

/** For a text that leaves the page. The browser would encode it in one go. */
export async function encodeInTurns(pieces: readonly string[]): Promise<Blob> {
  const blobs: Blob[] = [];
  for (const slice of slicesOf(pieces, charactersPerTurn)) {
    blobs.push(new Blob([slice]));
    await nextTurn();
  }
  return new Blob(blobs);
}
