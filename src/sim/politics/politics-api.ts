// What the game reads of the town hall, and what the player does there.

import type { SimCivic } from "../../api/civic";
import type { SimPolitics } from "../../api/politics";
import type { SimContext } from "../kernel/context";
import { listCivicActions } from "./civic/action-list";
import { doCivicAction } from "./civic/actions";
import { civicTalk, civicTopic } from "./civic/civic-talk";
import { civicView } from "./civic/civic-view";
import { civicIntro } from "./civic/clean-air-campaign";
import { civicGive } from "./civic/favours";
import { campaignView } from "./elections/campaign-record";
import { planSegmentAt, villainCarAt } from "./villains/villain-lookups";

export function makePoliticsApi(ctx: SimContext): SimPolitics & SimCivic {
  const { S: state, views } = ctx;
  const campaign = views.keep(() => campaignView(state));
  const civic = views.keep(() => civicView(ctx));
  const villains = views.keep(() => ({ ...state.villains, planSegmentAt, villainCarAt }));
  // biome-ignore format: table
  return {
    get gov() { return state.gov; },
    get projects() { return state.projects; },
    get campaign() { return campaign(); },
    get civic() { return civic(); },
    get villains() { return villains(); },
    actions: {
      list: () => listCivicActions(ctx),
      do: views.operation((id, amount) => doCivicAction(ctx, id, amount)),
    },
    civicIntro: views.operation((ready) => civicIntro(ctx, ready)),
    civicTalk: views.operation((who) => civicTalk(ctx, who)),
    civicTopic: views.operation((who, topic) => civicTopic(ctx, who, topic)),
    civicGive: views.operation((who, gift) => civicGive(ctx, who, gift ?? {})),
  };
}
