// The game reports every fish that the player lands; those that a story waits for make its step ready to hand in.

import type { CatchNeed, CatchNote, ReadyStory } from "../../../api/talk";
import { finiteOr } from "../../../core/math";
import { hourOfDay } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import { regularStories, storyKeys } from "./story-table";
import { storyHeading } from "./story-view";

export function noteCatch(ctx: SimContext, fish: CatchNote): ReadyStory[] {
  const { quests, weather } = ctx.S;
  const hour = finiteOr(fish.hour, hourOfDay(ctx.time()));
  const raining = weather.condition === "rain" || weather.condition === "storm" || weather.rainRate > 0.4;
  const list: ReadyStory[] = [];
  for (const key of storyKeys) {
    const progress = quests.stories[key];
    if (!progress || progress.done || progress.ready) continue;
    const step = regularStories[key].steps[progress.step];
    if (step.kind !== "catch" || !meetsNeed(fish, step.need, hour, raining)) continue;
    progress.ready = true;
    list.push(storyHeading(ctx.S, key));
  }
  if (list.length > 0) ctx.emit("quest", { kind: "ready", list });
  return list;
}

function meetsNeed(fish: CatchNote, need: CatchNeed, hour: number, raining: boolean): boolean {
  return (
    (fish.legend || undefined) === need.legend &&
    (!fish.recorded || need.minLb !== undefined) &&
    (!need.species || fish.species === need.species) &&
    (!need.water || fish.water === need.water) &&
    finiteOr(fish.w) >= (need.minLb ?? 0) &&
    (!need.dawn || (hour >= 4.5 && hour < 8.5)) &&
    (!need.wet || raining)
  );
}
