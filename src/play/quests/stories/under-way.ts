// What is under way in the town that concerns the player: stories, rounds, the turtle night and the wedding.

import type { FamilyWedding } from "../../../api/family";
import type { SimApi } from "../../../api/sim";
import type { KnownStory, QuestsView, RoundsEntry, RoundsKind, RoundsState, TurtleNight } from "../../../api/talk";
import { firstWord } from "../../../core/text";
import { hourOfDay } from "../../../core/time";
import { withKeys } from "../words";

export const roundsTitles: Readonly<Record<RoundsKind, string>> = { cold: "Arctic blast", heat: "Heat dome" };

export function storiesIn({ stories }: QuestsView, state: KnownStory["state"]): KnownStory[] {
  return stories.filter((story): story is KnownStory => story.state === state);
}

/** The running story whose step began last. */
export function newestStory(view: QuestsView): KnownStory | undefined {
  return storiesIn(view, "on").sort((a, b) => b.since - a.since)[0];
}

export function runningRounds({ rounds }: QuestsView): QuestsView["rounds"] {
  return rounds && !rounds.over ? rounds : null;
}

export function stillNeedingCare({ kind, list }: RoundsState): RoundsEntry[] {
  return list.filter(({ died, meal, wood }) => !died && (!meal || (kind === "cold" && !wood)));
}

/** A digger's night, dated yesterday or later, that nobody has met. */
export function comingTurtleNight({ quests, time }: Pick<SimApi, "quests" | "time">): TurtleNight | null {
  const night = quests.turtle?.night;
  return night && !night.met && night.day >= time.day - 1 ? night : null;
}

/** The same from this hour of its evening until four in the morning. */
export function turtleNightSince(sim: Pick<SimApi, "quests" | "time">, firstHour: number): TurtleNight | null {
  const { day, hour } = sim.time;
  const evening = hour >= firstHour ? day : hour < 4 && day - 1;
  const night = evening ? comingTurtleNight(sim) : null;
  return night?.day === evening ? night : null;
}

export function comingWedding({ family, time }: Pick<SimApi, "family" | "time">): FamilyWedding | null {
  const { wedding } = family;
  return wedding && !wedding.done && wedding.day >= time.day ? wedding : null;
}

export function urgentGoal(sim: Pick<SimApi, "quests" | "time" | "family">): string {
  const rounds = runningRounds(sim.quests);
  const left = rounds ? stillNeedingCare(rounds).length : 0;
  if (rounds && left > 0)
    return withKeys(`${roundsTitles[rounds.kind]}: look in on the old folks (${left} to go, see {J}).`);
  if (turtleNightSince(sim, 19)) return "Egg poachers on Cedar Hollow Beach tonight.";
  const wedding = comingWedding(sim);
  const hour = hourOfDay(sim.time);
  if (wedding?.day !== sim.time.day || hour >= wedding.at + wedding.len) return "";
  return hour >= wedding.at - 0.6
    ? "Your wedding: everyone is waiting in the front yard."
    : "Today is your wedding: three o'clock, in the front yard.";
}

export function storyGoal(view: QuestsView): string {
  const story = newestStory(view);
  if (!story) return "";
  return story.ready ? `${firstWord(story.name)}: go and tell them.` : story.goal;
}
