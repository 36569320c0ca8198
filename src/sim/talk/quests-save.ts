// Loading the stories, the rounds and the turtle watch. One story that cannot be played does not cost the farm.

import type { RoundsEntry, RoundsRecord, RoundsState, TurtleNight, TurtleWatch } from "../../api/talk";
import { isFiniteNumber, isRecord, ownValue } from "../../core/json";
import type { QuestState } from "../common/quest-state";
import { newQuestState } from "../common/quest-state";
import type { SavedModule } from "../kernel/saved-module";
import {
  addMissing,
  aFlag,
  aNumber,
  aText,
  listOf,
  mapOf,
  maybe,
  oneOf,
  recordOf,
  savedRecord,
} from "../kernel/saved-shape";
import { regularStories } from "./stories/story-table";

const aKind = oneOf(["cold", "heat"]);
const anEntry = recordOf<RoundsEntry>(
  { name: aText, home: aText, where: aText, meal: aFlag, wood: aFlag },
  "cid",
  "age",
  "visit",
);
const aNight = recordOf<TurtleNight>({ name: aText, met: maybe(aText) }, "day", "cid", "nests", "spot");

export const savedQuests: SavedModule = {
  migrate({ S: state }) {
    addMissing(savedRecord(state, "quests"), newQuestState());
    const stories = savedRecord(state.quests, "stories");
    for (const [key, progress] of Object.entries(stories)) {
      if (isPlayable(key, progress)) continue;
      delete stories[key];
      console.warn(`The saved story "${key}" cannot be played and was dropped.`, progress);
    }
  },
  shape: {
    quests: recordOf<QuestState>(
      {
        perks: mapOf(aNumber),
        rounds: maybe(recordOf<RoundsState>({ kind: aKind, list: listOf(anEntry) }, "day", "over")),
        roundsDone: listOf(recordOf<RoundsRecord>({ kind: aKind }, "day", "over", "n", "lost", "saved")),
        turtle: maybe(recordOf<TurtleWatch>({ night: maybe(aNight) }, "year", "chased", "lost", "nights", "poached")),
        letter: oneOf([null, "have", "given"]),
        wrenReady: aFlag,
      },
      "warned",
    ),
  },
};

/** A finished story stands after its last step, and any other at one of its steps. */
function isPlayable(key: string, progress: unknown): boolean {
  const chain = ownValue(regularStories, key);
  if (!chain || !isRecord(progress)) return false;
  const { step, done, since } = progress;
  if (!isFiniteNumber(step) || !isFiniteNumber(done) || !isFiniteNumber(since)) return false;
  return done ? step === chain.steps.length : step in chain.steps;
}
