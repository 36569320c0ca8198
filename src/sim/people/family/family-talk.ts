// The "fam:" topics, which only the partner is offered, and their answers.

import type { Citizen } from "../../../api/people";
import type { TalkTopic, TopicReply } from "../../../api/talk";
import { playerPartner } from "../../common/lookups";
import { changeWarmth, relationOf } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { replyOfTheDay } from "../romance/suitor";
import { expectBaby, howAreYouFeeling, presentKids } from "./children";
import { familyLines } from "./family-lines";
import { acceptProposal, sayIDo, weddingPlans } from "./wedding";

/** Those who have died or left the valley make room for another. */
const mostKids = 4;
const daysBetweenBabies = 14;
const daysBeforeProposing = 3;

export function familyTopics(ctx: SimContext, citizen: Citizen): TalkTopic[] {
  if (!isPartner(ctx.S, citizen)) return [];
  const { engaged, married, wedding, baby, kids, lastBirth } = ctx.S.family;
  const { day } = ctx.time();
  const topics: TalkTopic[] = [];
  if (married === null && engaged === null && day - (citizen.rom?.movedDay ?? -99) >= daysBeforeProposing) {
    topics.push({ id: "fam:propose", label: "Will you marry me?" });
  }
  if (engaged === citizen.id && wedding && wedding.day >= day)
    topics.push({ id: "fam:plans", label: "About the wedding" });
  if (married !== citizen.id) return topics;
  if (baby) topics.push({ id: "fam:baby", label: "How are you feeling?" });
  else if (day - lastBirth >= daysBetweenBabies && presentKids(ctx.S).length < mostKids) {
    topics.push({ id: "fam:kids", label: kids.length > 0 ? "Another little one?" : "Should we start a family?" });
  }
  return topics;
}

/** A topic that is not on offer changes nothing: it is refused where there are words for that, else it gets null. */
export function familyTalk(ctx: SimContext, citizen: Citizen, topicId: string): TopicReply | null {
  if (topicId === "fam:ido") return sayIDo(ctx, citizen);
  if (topicId === "fam:propose" && !isPartner(ctx.S, citizen)) return { lines: ["..."] };
  if (!familyTopics(ctx, citizen).some(({ id }) => id === topicId)) return null;

  const { wedding, baby } = ctx.S.family;
  switch (topicId) {
    case "fam:propose":
      if (relationOf(citizen) >= 0.9) return acceptProposal(ctx, citizen);
      changeWarmth(citizen, -0.01);
      return replyOfTheDay(ctx, familyLines.askLater);
    case "fam:plans":
      return wedding && weddingPlans(ctx, citizen, wedding);
    case "fam:kids":
      return relationOf(citizen) >= 0.8 ? expectBaby(ctx, citizen) : replyOfTheDay(ctx, familyLines.notReadyForKids);
    default:
      return baby && howAreYouFeeling(ctx, baby);
  }
}

function isPartner(state: SimState, citizen: Citizen): boolean {
  return citizen.rom?.stage === "partner" && playerPartner(state) === citizen;
}
