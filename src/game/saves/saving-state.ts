// How the last save went, and what is under way.

import type { FarmSummary } from "../../api/save";
import type { SaveResult } from "./save-store";

/** A gathered farm. Its text is made piece by piece, as it is asked for. */
export type RecordDraft = (savedAt: number) => Iterable<string>;

/** The last save before the pause menu saved over it. */
export interface FarmBeforePause {
  text: Promise<string | null>;
  summary: FarmSummary | undefined;
}

/** Of a save that was refused, or whose farm could not be gathered. */
export const notSaved: SaveResult = { inPage: false, inFile: null };

export class SavingState {
  /** This page knows of all saves up to then: those from before it began were there for it to read. */
  knownUntil = Date.now();
  /** The times of the farm lists that it has sent since. The next one can leave before the answer to the last is here. */
  sentStamps: number[] = [];
  /** The last save answers for all before it. */
  last = notSaved;
  /** The last save has reached its file. */
  inFile = false;
  /** It was made as the pause menu opened, under which nothing changes. */
  asPaused = false;
  /** Null again after any other save. */
  beforePause: FarmBeforePause | null = null;
  /** An autosave that was gathered in the last frame. */
  draft: RecordDraft | null = null;
  /** The player knows that the farm cannot be saved. */
  warned = false;
  /**
   * How long a page that is closing may write its farm. A browser that gets no answer within half a second closes without
   * asking the player, and the text must still be handed over.
   */
  answerMs = 250;
  newFarmPending = false;
  quitPending = false;
}
