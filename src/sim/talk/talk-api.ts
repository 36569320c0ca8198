// The game's way into every conversation. Ids and topics come from outside: whatever names nobody and nothing gets a
// word of refusal and changes nothing.

import type { Firm } from "../../api/firms";
import type { SimTalk, TalkRecord, TalkTopic, TopicReply } from "../../api/talk";
import { ownValue } from "../../core/json";
import { presentCitizen } from "../common/citizens-state";
import type { SimContext } from "../kernel/context";
import { isVillainId, villainById } from "../politics/villains/villain-lookups";
import { villainTalk, villainTopic, villainTopics } from "../politics/villains/villain-talk";
import { turtleChoice } from "./care/turtle-night";
import { gift } from "./citizens/gifts";
import { openTalk } from "./citizens/opener";
import { citizenTopic, citizenTopics } from "./citizens/topics";
import { ownerFigure } from "./owners/owner-figure";
import { ownerTopic, talkOwner } from "./owners/owner-talk";
import { questNote, questsView } from "./quests";

/**
 * Calls that carry a conversation on go through views.operation, while talkTopicsOf and ownerOf
 * are bare lookups.
 */
export function makeTalkApi(ctx: SimContext): SimTalk {
  const { S: state, views } = ctx;
  const quests = views.keep(() => questsView(state));
  const withFirm = <Result>(firmId: string, answer: (firm: Firm) => Result) => {
    // ownValue finds only the firms' own keys, so an id like "constructor" gives null instead of
    // something inherited from Object.
    const firm = ownValue(state.firms, firmId);
    return firm ? answer(firm) : null;
  };
  // biome-ignore format: table
  return {
    talk: views.operation((id, options) => talk(ctx, id, Boolean(options?.inHome))),
    talkTopicsOf: (id) => talkTopicsOf(ctx, id),
    talkTopic: views.operation((id, topicId) => talkTopic(ctx, id, String(topicId))),
    gift: views.operation((id, item, count, options) => gift(ctx, id, item, count, Boolean(options?.prize))),

    // For an owner's topics two fallbacks stack up: a known firm with an unknown topic says "Hm.",
    // and an unknown firm, null from withFirm, says "...".
    ownerOf: (firmId) => withFirm(firmId, (firm) => ownerFigure(ctx, firm)),
    talkOwner: views.operation((firmId) => withFirm(firmId, (firm) => talkOwner(ctx, firm))),
    talkOwnerTopic: views.operation(
      (firmId, topicId) => withFirm(firmId, (firm) => orPuzzled(ownerTopic(ctx, firm, String(topicId)))) ?? silence(),
    ),

    get quests() { return quests(); },
    questNote: views.operation((kind, data) => questNote(ctx, kind, data)),
    turtleChoice: views.operation((choice) => turtleChoice(ctx, choice)),
  };
}

/**
 * Villain ids are sorted out first, and inHome means nothing for them. Null tells the caller that
 * nobody is there to talk.
 */
function talk(ctx: SimContext, id: number, inHome: boolean): TalkRecord<number> | null {
  if (isVillainId(id)) return villainTalk(ctx, id);
  const citizen = presentCitizen(ctx.S, id);
  return citizen ? openTalk(ctx, citizen, inHome) : null;
}

function talkTopicsOf(ctx: SimContext, id: number): TalkTopic[] {
  // This needs the villain and not just a matching id, so an id without a villain goes on to the
  // citizens and may end as an empty list.
  const villain = villainById(ctx.S, id);
  if (villain) return villainTopics(ctx, villain);
  const citizen = presentCitizen(ctx.S, id);
  return citizen ? citizenTopics(ctx, citizen) : [];
}

function talkTopic(ctx: SimContext, id: number, topicId: string): TopicReply {
  // A villain's reply is passed on as it comes, without the "Hm." that stands in for a citizen's
  // missing one.
  if (isVillainId(id)) return villainTopic(ctx, id, topicId);
  const citizen = presentCitizen(ctx.S, id);
  return citizen ? orPuzzled(citizenTopic(ctx, citizen, topicId)) : silence();
}

/**
 * Covers both a null reply and one with an empty list of lines, so the caller has at least one
 * line to show.
 */
function orPuzzled(reply: TopicReply | null): TopicReply {
  return reply?.lines.length ? reply : { lines: ["Hm."] };
}

function silence(): TopicReply {
  return { lines: ["..."] };
}
