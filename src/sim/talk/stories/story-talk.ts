// A regular's story in conversation: the wish, the player's promise, and each step handed in.

import type { Citizen } from "../../../api/people";
import type { QuestGift, TalkTopic, TopicReply } from "../../../api/talk";
import { jsonCopy } from "../../../core/json";
import type { RegularKey } from "../../../core/people/regulars";
import { regularOf } from "../../../core/people/regulars";
import type { QuestState, StoryProgress } from "../../common/quest-state";
import { changeWarmth, relationOf } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { addLog } from "../../people/citizens/life-log";
import { replyOfTheDay } from "../../people/romance/suitor";
import type { StoryChain } from "./story-chain";
import { finishStory } from "./story-reward";
import { regularStories } from "./story-table";

export function storyTopics({ quests }: SimState, citizen: Citizen): TalkTopic[] {
  const key = regularOf(citizen)?.key;
  if (!key) return [];
  const chain = regularStories[key];
  const progress = quests.stories[key];
  if (!progress) {
    return isUnlocked(quests, chain) && relationOf(citizen) >= chain.min
      ? [{ id: "q:start", label: "Anything on your mind?" }]
      : [];
  }
  if (progress.done) return [];
  const step = chain.steps[progress.step];
  const about = { id: "q:about", label: `About ${chain.title.replace(/^The /, "the ")}` };
  if (step.kind === "give") return [{ id: "q:hand", label: step.hand, need: jsonCopy(step.need) }, about];
  return progress.ready ? [{ id: "q:hand", label: step.hand }, about] : [about];
}

export function isUnlocked(quests: QuestState, { needs }: StoryChain): boolean {
  return !needs || quests[needs];
}

/** Null for a citizen who has no story. */
export function storyTalk(ctx: SimContext, citizen: Citizen, topicId: string): TopicReply | null {
  const key = regularOf(citizen)?.key;
  if (!key) return null;
  const chain = regularStories[key];
  const progress = ctx.S.quests.stories[key];
  switch (topicId) {
    case "q:start":
      if (progress) return { lines: ["We're already on it, aren't we?"] };
      return {
        lines: [...chain.intro],
        topics: [
          { id: "q:yes", label: "I'll help" },
          { id: "q:no", label: "Not right now" },
        ],
      };
    case "q:no":
      return replyOfTheDay(ctx, ["That's all right. Another time.", "No, of course. Forget I said anything."]);
    case "q:yes":
      return progress ? { lines: ["Thank you. Really."] } : startStory(ctx, citizen, key);
  }
  if (!progress || progress.done) return { lines: ["Hm?"] };
  const { kind, say } = chain.steps[progress.step];
  if (topicId === "q:about") return { lines: progress.ready ? [...say, "Well? Did you get it?"] : [...say] };
  if (topicId !== "q:hand") return null;
  return kind === "catch" && !progress.ready ? { lines: ["Not yet, I think."] } : handIn(ctx, citizen, key, progress);
}

function startStory(ctx: SimContext, citizen: Citizen, key: RegularKey): TopicReply {
  const { title, steps } = regularStories[key];
  const { day, totalHours } = ctx.time();
  ctx.S.quests.stories[key] = { step: 0, start: day, since: totalHours, ready: false, done: 0 };
  changeWarmth(citizen, 0.03);
  addLog(ctx, citizen, `asked the farmer for help: ${title.toLowerCase()}`, 1);
  ctx.emit("quest", { kind: "story", key, name: citizen.name, title, goal: steps[0].goal });
  return { lines: [...steps[0].say], refresh: true };
}

function handIn(ctx: SimContext, citizen: Citizen, key: RegularKey, progress: StoryProgress): TopicReply {
  const { title, steps, end } = regularStories[key];
  const { day, totalHours } = ctx.time();
  const step = steps[progress.step];
  changeWarmth(citizen, 0.05, 0.04);
  progress.step++;
  progress.ready = false;
  progress.since = totalHours;

  const next = steps.at(progress.step);
  if (next) {
    ctx.emit("quest", { kind: "step", key, name: citizen.name, title, goal: next.goal });
    return { lines: [step.done, ...next.say], refresh: true, give: joinGifts(step.give) };
  }
  progress.done = day;
  return { lines: [step.done, ...end], refresh: true, give: joinGifts(finishStory(ctx, citizen, key), step.give) };
}

/** A new record, or none when there is nothing in it. Where both name an item, the second's count stands. */
function joinGifts(first: QuestGift = {}, second: QuestGift = {}): QuestGift | undefined {
  const gift: QuestGift = {};
  for (const goods of ["items", "tackle"] as const) {
    if (first[goods] || second[goods]) gift[goods] = { ...first[goods], ...second[goods] };
  }
  for (const gear of ["rod", "charm"] as const) {
    if (first[gear] || second[gear]) gift[gear] = second[gear] ?? first[gear];
  }
  return Object.keys(gift).length > 0 ? gift : undefined;
}
