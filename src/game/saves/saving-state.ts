// How the last save went, and what is under way.

export class SavingState {
  /** Whether the last save became durable, and whether it reached page storage. */
  durable = Promise.resolve(true);
  reachedBrowser = false;
  /** An autosave that was gathered in this frame and waits for the next. */
  draft: { frame: number; text(savedAt: number): string } | null = null;
  warned = false;
  newFarmPending = false;
  quitPending = false;
}
