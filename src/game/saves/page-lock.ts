// Two tabs would save over each other, so only the one that holds this lock plays. A second one waits its turn.

const lockName = "quenmarl-farms";
/** A page that reloads itself gets the lock of the old one within a moment. */
const patienceMs = 1500;

let release = () => {};

/** Resolves once this page is the only one, at once where the browser has no locks. `onWait` tells of a longer wait. */
export function takePageLock(onWait: () => void): Promise<void> {
  if (!navigator.locks) return Promise.resolve();
  const timer = setTimeout(onWait, patienceMs);
  return new Promise<void>((granted) => {
    const hold = () =>
      new Promise<void>((letGo) => {
        release = letGo;
        granted();
      });
    navigator.locks.request(lockName, hold).catch(() => granted());
  }).finally(() => clearTimeout(timer));
}

/** For a page that stays open but will never save again. */
export function releasePageLock(): void {
  release();
}
