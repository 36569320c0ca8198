// Work on a record's megabytes of text, in turns that are short enough to fit between frames.

/** Making or encoding so many takes the page a few milliseconds. */
export const charactersPerTurn = 256 * 1024;

/** Lets the browser draw and answer the player. A timer would do, but a hidden tab's timers wait up to a minute. */
export function nextTurn(): Promise<void> {
  const { port1, port2 } = new MessageChannel();
  return new Promise((resolve) => {
    port1.onmessage = () => {
      port1.close();
      resolve();
    };
    port2.postMessage(null);
  });
}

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
