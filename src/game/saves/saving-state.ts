// How the last save went, and what is under way.

/** A gathered farm. Its text is made piece by piece, as it is asked for. */
export type RecordDraft = (savedAt: number) => Iterable<string>;

export class SavingState {
  /** Whether the last save became durable, and whether it reached page storage. */
  durable = Promise.resolve(true);
  reachedBrowser = false;
  /** An autosave that was gathered in this frame and waits for the next. */
  draft: { frame: number; text: RecordDraft } | null = null;
  warned = false;
  newFarmPending = false;
  quitPending = false;
}
