// The record of the regulars' stories, the clinic's rounds, the letter and the turtle beach.

import type { PerkKey, QuestsView, RoundsRecord, RoundsState, TurtleWatch } from "../../api/talk";
import type { RegularKey } from "../../core/people/regulars";

export interface QuestRecords {
  quests: QuestState;
}

export interface QuestState {
  v: 1;
  /** Only those that have begun. */
  stories: Partial<Record<RegularKey, StoryProgress>>;
  /** The day on which each was earned. */
  perks: Partial<Record<PerkKey, number>>;
  rounds: RoundsState | null;
  /** Newest first. */
  roundsDone: RoundsRecord[];
  turtle: TurtleWatch | null;
  letter: QuestsView["letter"];
  /** The first-day guide is finished, so Wren has time for her own story. */
  wrenReady: boolean;
  /** The day of Sunny's last warning. */
  warned: number;
}

export interface StoryProgress {
  /** From 0; the number of steps when the story is finished. */
  step: number;
  /** The day on which the story began, and the total game hours at which this step did. */
  start: number;
  since: number;
  /** The step's fish is caught. */
  ready: boolean;
  /** The day on which it was finished, or 0. */
  done: number;
}

export function newQuestState(): QuestState {
  // biome-ignore format: table
  return {
    v: 1, stories: {}, perks: {}, rounds: null, roundsDone: [], turtle: null, letter: null, wrenReady: false, warned: 0,
  };
}

/** Prices are first worked out while the town is founded, before it has any stories. */
export function hasPerk(state: Partial<QuestRecords>, perk: PerkKey): boolean {
  return state.quests?.perks[perk] !== undefined;
}
