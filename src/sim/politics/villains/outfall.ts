// The data centre's warm outfall. A fish caught in it, or a fish kill, is evidence; the town's reporter does the rest.

import type { Citizen } from "../../../api/people";
import type { TalkTopic, TopicReply } from "../../../api/talk";
import { capitalize, counted } from "../../../core/text";
import { pendingBill } from "../../common/government";
import { cast } from "../../common/names";
import { changeWarmth, relationOf } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import { holdBack } from "../council/laws";
import { daysSince } from "../council/town-figures";
import { townPress } from "../news/byline";
import { postNews } from "../news/post-news";
import { vanceIsUnexposed } from "./influence";

/**
 * Turns evidence about the warm outfall into a front-page story and a council that leans against
 * Cumulus. A kept fish is stored as proof in the shared villains state, while a fish kill is read
 * from the hydro state; both are weighed afresh whenever the reporter is spoken to. Printing the
 * story sets exposedDay, after which no evidence counts any more, so the exposure happens once.
 */
const proofTopic = "vx:proof";

/** Whether a fish from the outfall became the proof. */
export function recordOutfallProof(ctx: SimContext, fish: { species: string; w: number; kept?: boolean }): boolean {
  const { S: state } = ctx;
  if (!vanceIsUnexposed(state) || !fish.kept || state.hydro.outfallWarm <= 0.5) return false;
  // A later catch replaces the earlier one, so the 21 days in exposeEvidence run from the newest
  // fish.
  state.villains.proof = { day: ctx.time().day, species: fish.species, w: fish.w };
  return true;
}

function exposeEvidence(ctx: SimContext): "fish" | "kill" | null {
  const { villains, firms, hydro } = ctx.S;
  if (!vanceIsUnexposed(ctx.S) || firms.datacenter.closed || firms.datacenter.closedLoop) return null;
  // The fish goes before the kill when both would do. It still counts after the water has cooled,
  // whereas a kill needs the outfall to be warm now.
  if (villains.proof && daysSince(ctx, villains.proof.day) <= 21) return "fish";
  return daysSince(ctx, hydro.fishKillDay) <= 14 && hydro.outfallWarm > 0 ? "kill" : null;
}

export function proofTopics(ctx: SimContext, citizen: Citizen): TalkTopic[] {
  if (citizen.regular !== "nell" || !exposeEvidence(ctx)) return [];
  return [{ id: proofTopic, label: "I have a story for you: the Cumulus outfall." }];
}

export function exposeOutfall(ctx: SimContext, reporter: Citizen, topic: string): TopicReply {
  // Weighed again here, since it may have lapsed after the topic was offered. It must also be read
  // before exposedDay is set below, because from then on exposeEvidence returns null.
  const evidence = exposeEvidence(ctx);
  if (topic !== proofTopic || !evidence || reporter.regular !== "nell") {
    return { lines: ["Sorry, you've lost me. What's the story?"] };
  }
  // Being turned away uses nothing up: the player can ask again, as long as the evidence has not
  // run out by then.
  if (relationOf(reporter) < 0.4) {
    return {
      lines: [
        "That's a big thing to print about a company with that many lawyers.",
        "And I hardly know you. Let me get to know my source first, then ask me again.",
      ],
    };
  }

  ctx.S.villains.exposedDay = ctx.time().day;
  changeWarmth(reporter, 0.1);
  reportOutfall(ctx, evidence);
  turnCouncilAgainstCumulus(ctx);
  const use =
    evidence === "fish"
      ? "You caught this right at the pipe? Then it goes to the state lab today, and I go out there with a thermometer."
      : "Dead fish on the shore, and warm water pouring in beside them. I'll get pictures, and a thermometer in that pipe.";
  return { lines: [use, "It goes out this minute, ahead of everything else."] };
}

function reportOutfall(ctx: SimContext, evidence: "fish" | "kill"): void {
  const { hydro, villains } = ctx.S;
  // The weight is named from one pound up: 2.34 gives "a 2.3 lb fish", 0.8 just "a fish".
  const pounds = villains.proof?.w ?? 0;
  const tip =
    evidence === "fish"
      ? `a ${pounds >= 1 ? `${pounds.toFixed(1)} lb ` : ""}fish that a local farmer pulled from the warm water`
      : "the dead fish that washed up along the shore";
  const body =
    `${capitalize(townPress(ctx.S))} has found the data center's outfall running ${counted(Math.round(hydro.outfallWarm), "degree")} ` +
    `warmer than the lake, with sick fish all around it. The trail began with ${tip}. Tessa Vance declined to comment.`;
  postNews(ctx, "environment", "Exposed: Cumulus is cooking the lake", body, 3, { about: "player" });
}

function turnCouncilAgainstCumulus(ctx: SimContext): void {
  const { S: state } = ctx;
  let cleanup = pendingBill(state, "cooling_water") ?? null;
  if (!cleanup && !ctx.hasLaw("cooling_water")) {
    // Cleared before the proposal, so that no cooldown from an earlier attempt is left on the
    // bill.
    state.gov.cooldowns.cooling_water = 0;
    cleanup = ctx.proposeBill("cooling_water", `The ${cast.coalition.name}`);
  }
  // With the cooling law in force and no such bill pending there is nothing to push. Once
  // exposedDay is set, that law is what makes Vance count as beaten in departure.ts.
  if (cleanup) cleanup.campaign += 0.12;

  const secondHall = pendingBill(state, "datacenter_expansion");
  if (secondHall) secondHall.councilBoost -= 0.5;
  else holdBack(ctx, "datacenter_expansion", 30);
}
