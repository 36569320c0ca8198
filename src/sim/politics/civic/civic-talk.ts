// Who answers at the town hall. The mayor, who has little to say, says it here.

import type { CivicTalk } from "../../../api/civic";
import type { TopicReply } from "../../../api/talk";
import { capitalize, moneyText, percent } from "../../../core/text";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { pickLine } from "../news/pick-line";
import { printedMayor } from "../news/player-name";
import { clerkTalk, clerkTopic } from "./clerk-talk";
import { fillerReply } from "./councillor-lines";
import { councillorTalk, councillorTopic } from "./councillor-talk";
import { measureBill } from "./measures";
import { scientistTalk, scientistTopic } from "./scientist-talk";
import { councillorAtSeat } from "./ties";

/** Null for an id that is nobody's, and for the player's own seat. */
export function civicTalk(ctx: SimContext, who: string): CivicTalk | null {
  // The three fixed ids are tried first, and whatever is left is looked up as a council seat. The
  // same order stands in `civicTopic`, so a new speaker has to be added to both.
  if (who === "fischer") return scientistTalk(ctx);
  if (who === "clerk") return clerkTalk(ctx);
  if (who === "mayor") return mayorTalk(ctx);
  const councillor = councillorAtSeat(ctx.S, who);
  return councillor ? councillorTalk(ctx, councillor) : null;
}

/**
 * Unlike `civicTalk`, this has an answer for every id: one that is nobody's gets the filler reply
 * instead of null, so callers need no check.
 */
export function civicTopic(ctx: SimContext, who: string, topic: string): TopicReply {
  if (who === "fischer") return scientistTopic(ctx, topic);
  if (who === "clerk") return clerkTopic(ctx, topic);
  // The topic is ignored, since `mayorTalk` offers none; whatever is asked, the mayor repeats the
  // line for the present state of affairs.
  if (who === "mayor") return { lines: [mayorLine(ctx.S)] };
  const councillor = councillorAtSeat(ctx.S, who);
  return councillor ? councillorTopic(ctx, councillor, topic) : fillerReply();
}

function mayorTalk(ctx: SimContext): CivicTalk {
  const { mayor, approval } = ctx.S.gov;
  const greeting = pickLine(ctx, [
    "Always glad to meet a taxpayer. What can I do for you?",
    "If it's a vote you're after, I haven't got one. The mayor only holds the gavel.",
  ]);
  return {
    name: capitalize(printedMayor(mayor)),
    role: `Mayor of Dazediraz · approval ${percent(approval)}`,
    lines: [greeting, mayorLine(ctx.S)],
    topics: [],
  };
}

/**
 * A campaign bill comes first, and the mayor's party decides the tone: "growth" speaks against it,
 * any other party for it. Four votes are a majority of the seven seats. With no such bill the talk
 * turns to the town's books.
 */
function mayorLine(state: SimState): string {
  const { mayorParty, budget, approval } = state.gov;
  const bill = measureBill(state);
  if (bill) {
    return mayorParty === "growth"
      ? `Halvorsen keeps the lights on and pays half this town's taxes. I don't vote, but I don't like the ${bill.name}.`
      : `I'd sign the ${bill.name} tonight. Find me four votes.`;
  }
  // The sign is told in words, so the amount is printed without it: a budget of -1200 is 1200 "in
  // the red", and exactly 0 counts as "in the black".
  const books = `We're ${moneyText(Math.abs(budget))} ${budget < 0 ? "in the red" : "in the black"}.`;
  // Approval is a fraction, and 0.55 itself still counts as grumbling.
  return `${books} ${approval > 0.55 ? "People seem happy enough." : "People are grumbling."}`;
}
