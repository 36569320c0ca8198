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

/** For pieces that are made as they are asked for. Whatever is done with the text begins in a turn of its own. */
export async function joinInTurns(pieces: Iterable<string>): Promise<string> {
  let text = "";
  let turnBegan = Number.NEGATIVE_INFINITY;
  for (const piece of pieces) {
    text += piece;
    if (text.length - turnBegan < charactersPerTurn) continue;
    await nextTurn();
    turnBegan = text.length;
  }
  await nextTurn();
  return text;
}
