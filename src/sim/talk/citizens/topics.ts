// What the player may raise with a citizen, and who answers it. A topic's prefix names the module that it belongs to.

import type { Citizen } from "../../../api/people";
import type { TalkTopic, TopicReply } from "../../../api/talk";
import { billTopics } from "../../common/circumstances";
import { isAdult, isBaby } from "../../common/citizens-state";
import { relationOf } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import { familyTalk, familyTopics } from "../../people/family/family-talk";
import { romanceTalk, romanceTopics } from "../../people/romance/romance-talk";
import { supperInvite, supperTopics } from "../../people/supper/supper-plan";
import { exposeOutfall, proofTopics } from "../../politics/villains/outfall";
import { questTalk, questTopics } from "../quests";
import { airLines, askFavour, householdLines, moneyLines, workLines } from "./answers";
import { billOpinion, persuade } from "./votes";

export function citizenTopics(ctx: SimContext, citizen: Citizen): TalkTopic[] {
  if (isBaby(citizen)) return [];
  const adult = isAdult(citizen);
  return [
    ...(adult
      ? [
          { id: "work", label: "How's work?" },
          { id: "money", label: "Money and the house" },
        ]
      : []),
    { id: "family", label: adult ? "Family" : "What do you like to do?" },
    { id: "air", label: "The air lately" },
    ...(adult ? billTopics(ctx.S) : []),
    ...(relationOf(citizen) > 0.35 && citizen.age >= 12 ? [{ id: "favor", label: "Need anything?" }] : []),
    ...questTopics(ctx, citizen),
    ...romanceTopics(ctx, citizen),
    ...familyTopics(ctx, citizen),
    ...supperTopics(ctx, citizen),
    ...proofTopics(ctx, citizen),
  ];
}

/** Null for a topic that nobody has an answer to. */
export function citizenTopic(ctx: SimContext, citizen: Citizen, topicId: string): TopicReply | null {
  const [prefix, rest] = splitTopic(topicId);
  // biome-ignore format: table
  switch (prefix) {
    case "work": return { lines: workLines(ctx, citizen) };
    case "money": return { lines: moneyLines(ctx.S, citizen) };
    case "family": return { lines: householdLines(ctx, citizen) };
    case "air": return { lines: airLines(ctx.S, citizen) };
    case "favor": return { lines: askFavour(ctx, citizen) };
    case "bill:": return billOpinion(ctx, citizen, rest);
    case "persuade:": return persuade(ctx, citizen, rest);
    case "q:": return questTalk(ctx, citizen, topicId);
    case "rom:": return romanceTalk(ctx, citizen, topicId);
    case "fam:": return familyTalk(ctx, citizen, topicId);
    case "sup:": return supperInvite(ctx, citizen, topicId);
    case "vx:": return exposeOutfall(ctx, citizen, topicId);
    case "poach:": return confrontPoacher(ctx, citizen, rest);
    default: return null;
  }
}

/** "bill:permit:7" is "bill:" and "permit:7"; a plain topic is all prefix. */
export function splitTopic(topicId: string): [prefix: string, rest: string] {
  const cut = topicId.indexOf(":") + 1 || topicId.length;
  return [topicId.slice(0, cut), topicId.slice(cut)];
}

function confrontPoacher(ctx: SimContext, citizen: Citizen, choice: string): TopicReply {
  const { lines, note } = ctx.huntOp("poacher", { cid: citizen.id, choice });
  return { lines: note ? [...lines, `(${note})`] : lines, topics: [], close: true };
}
