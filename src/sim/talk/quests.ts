// The stories, the rounds, the letter and the turtle beach as one: their topics, the game's notes, their hour, their view.

import type { Citizen } from "../../api/people";
import type { CatchNote, QuestsView, ReadyStory, RoundsEntry, TalkTopic, TopicReply } from "../../api/talk";
import { citizenById, isAdult, isPresent } from "../common/citizens-state";
import { hasPerk, newQuestState } from "../common/quest-state";
import { isAround } from "../common/voices";
import type { SimContext } from "../kernel/context";
import type { SimState } from "../kernel/state";
import { watchWeather } from "./care/rounds";
import { watchTurtleBeach } from "./care/turtle-night";
import { roundsTopics, roundsVisit } from "./care/visits";
import { noteCatch } from "./stories/catches";
import { findStrongbox, giveLetter, letterTopics } from "./stories/letter";
import { storyTalk, storyTopics } from "./stories/story-talk";
import { storyViews } from "./stories/story-view";

const warningHour = 18;

export function initQuests(ctx: SimContext): void {
  ctx.S.quests = newQuestState();
}

export function questTopics(ctx: SimContext, citizen: Citizen): TalkTopic[] {
  if (!isAdult(citizen) || !isPresent(citizen)) return [];
  return [...storyTopics(ctx.S, citizen), ...roundsTopics(ctx, citizen), ...letterTopics(ctx.S, citizen)];
}

/** Answers every "q:" topic. */
export function questTalk(ctx: SimContext, citizen: Citizen, topicId: string): TopicReply | null {
  if (topicId === "q:round") return roundsVisit(ctx, citizen);
  return topicId === "q:letter" ? giveLetter(ctx, citizen) : storyTalk(ctx, citizen, topicId);
}

export function questNote(ctx: SimContext, kind: string, data?: CatchNote | null): ReadyStory[] | null {
  // A report that says nothing of the fish must not pass for "any fish".
  if (kind === "catch") return data ? noteCatch(ctx, data) : [];
  if (kind === "firstday") ctx.S.quests.wrenReady = true;
  if (kind === "strongbox") findStrongbox(ctx);
  return null;
}

export function runQuestsHour(ctx: SimContext): void {
  watchWeather(ctx);
  if (ctx.time().hour === warningHour && hasPerk(ctx.S, "sunny") && isAround(ctx.S, "sunny")) callAhead(ctx);
  watchTurtleBeach(ctx);
}

export function questsView(state: SimState): QuestsView {
  const { rounds, roundsDone, turtle, perks, letter } = state.quests;
  const withHealth = (entry: RoundsEntry) => {
    const citizen = citizenById(state, entry.cid);
    return { ...entry, died: entry.died || !citizen || citizen.deceased, health: citizen?.health ?? 0 };
  };
  return {
    stories: storyViews(state),
    rounds: rounds && { ...rounds, list: rounds.list.map(withHealth) },
    roundsDone: roundsDone.slice(0, 3),
    turtle,
    perks: { ...perks },
    letter,
  };
}

/** Sunny rings when the next weather system is worth a warning. */
function callAhead(ctx: SimContext): void {
  const { quests, weather } = ctx.S;
  const { day } = ctx.time();
  const next = weather.queue.at(0);
  if (!next) return;
  const { extreme, type } = next;
  const what = extreme === "cold" || extreme === "heat" ? extreme : type === "storm" && type;
  if (!what || what === weather.sys.extreme || quests.warned === day) return;
  quests.warned = day;
  ctx.emit("quest", { kind: "warn", what });
}
