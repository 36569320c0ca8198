// The stories as the journal sees them.

import type { KnownStory, ReadyStory, StepNeed, StoryView } from "../../../api/talk";
import { jsonCopy } from "../../../core/json";
import { roundTo } from "../../../core/math";
import type { RegularKey } from "../../../core/people/regulars";
import { regularsByKey } from "../../../core/people/regulars";
import { presentCitizen } from "../../common/citizens-state";
import { regularCitizen } from "../../common/lookups";
import type { StoryProgress } from "../../common/quest-state";
import { relationOf } from "../../common/warmth";
import type { SimState } from "../../kernel/state";
import { regularStories, storyKeys } from "./story-table";
import { isUnlocked } from "./story-talk";

/** The journal hints at a story this much before the regular will speak of it. */
const hintMargin = 0.05;

export function storyHeading(state: SimState, key: RegularKey): ReadyStory {
  const name = regularCitizen(state, key)?.name ?? regularsByKey.get(key)?.name ?? key;
  return { key, name, title: regularStories[key].title };
}

export function storyViews(state: SimState): StoryView[] {
  return storyKeys.flatMap((key): StoryView | [] => {
    const progress = state.quests.stories[key];
    const regular = presentCitizen(state, state.regulars.made[key]);
    if (progress) return knownStory(state, key, progress, regular ? "on" : "gone");
    const chain = regularStories[key];
    // The margin is taken off in whole hundredths: 0.4 - 0.05 would come out just above 0.35.
    if (!regular || !isUnlocked(state.quests, chain) || relationOf(regular) < roundTo(chain.min - hintMargin, 2))
      return [];
    return { ...storyHeading(state, key), state: "hint", hook: chain.hook, ask: relationOf(regular) >= chain.min };
  });
}

function knownStory(state: SimState, key: RegularKey, progress: StoryProgress, unfinished: "on" | "gone"): KnownStory {
  const { step, ready, done, since } = progress;
  const { steps } = regularStories[key];
  const story = { ...storyHeading(state, key), step, of: steps.length, ready, done, since };
  if (done) return { ...story, state: "done", goal: "", kind: "", need: null };
  const current = steps[step];
  const asked: StepNeed =
    current.kind === "give"
      ? { kind: "give", need: jsonCopy(current.need) }
      : { kind: "catch", need: { ...current.need } };
  return { ...story, ...asked, state: unfinished, goal: current.goal };
}
