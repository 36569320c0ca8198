/** Does small pieces of work for as long as an answer takes. `work` answers something falsy when none is left. */
export async function workUntil<T>(answer: Promise<T>, work: () => unknown): Promise<T> {
  let waiting = true;
  const stop = () => {
    waiting = false;
  };
  answer.then(stop, stop);
  while (waiting && work()) await nextTurn();
  return answer;
}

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
