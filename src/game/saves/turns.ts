// Work on a record's megabytes of text, in turns that are short enough to fit between frames.

import { nextTurn } from "../time/next-turn";

/** Making or encoding so many takes the page a few milliseconds. */
export const charactersPerTurn = 256 * 1024;

/** For pieces of text that are made as they are asked for. */
export async function collectInTurns(source: Iterable<string>): Promise<string[]> {
  const pieces: string[] = [];
  let characters = 0;
  await nextTurn();
  for (const piece of source) {
    pieces.push(piece);
    characters += piece.length;
    if (characters < charactersPerTurn) continue;
    await nextTurn();
    characters = 0;
  }
  return pieces;
}
