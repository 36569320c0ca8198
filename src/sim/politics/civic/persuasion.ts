// Where a councillor stands on a bill, as the player is told it, and when they give their word.

import type { LobbyAsk } from "../../../api/civic";
import type { Bill, Councillor } from "../../../api/politics";
import type { TalkTopic } from "../../../api/talk";
import { pickWrapped } from "../../../core/math";
import { firstWord } from "../../../core/text";
import { playerHoldsSeat } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import { publicOpinion } from "../../people/citizens/opinion";
import { councillorLean, councillorSupport } from "../council/support";
import { pickLine } from "../news/pick-line";
import { theBill } from "../news/wording";
import { councillorLines, motiveLines } from "./councillor-lines";
import type { Motive } from "./profiles";
import { councillorProfile, motives } from "./profiles";
import { askOn, changeCouncillorTrust, councillors } from "./ties";

export type CouncillorStance = "pledged yes" | "pledged no" | "for" | "leaning for" | "leaning against" | "against";

/** A score beyond this, either way, is a mind made up. */
const decided = 0.25;

/** Whoever asks for several seats passes the town's opinion, found once. */
export function stanceOf(
  ctx: SimContext,
  councillor: Councillor,
  bill: Bill,
  opinion = publicOpinion(ctx, bill),
): CouncillorStance {
  const ask = askOn(councillor, bill);
  if (ask?.pledged) return ask.dir > 0 ? "pledged yes" : "pledged no";
  const score = councillorSupport(ctx, councillor, bill, opinion);
  if (score > 0) return score > decided ? "for" : "leaning for";
  return score > -decided ? "leaning against" : "against";
}

export function stanceLine(stance: CouncillorStance, bill: Bill): string {
  const name = theBill(bill);
  return {
    "pledged yes": `I said I'd vote for ${name}, and I will.`,
    "pledged no": `I said I'd vote against ${name}, and I will.`,
    for: `I'm for ${name}.`,
    "leaning for": `I'm leaning toward a yes on ${name}, but I haven't made up my mind.`,
    "leaning against": `I'm leaning against ${name}, though I could be persuaded.`,
    against: `I'm against ${name}, and I'll say so at the vote.`,
  }[stance];
}

/** A councillor who has come round to what was asked gives their word, and says so in `lines`. */
export function tryPledge(ctx: SimContext, councillor: Councillor, bill: Bill, lines: string[]): boolean {
  const ask = askOn(councillor, bill);
  if (!ask || ask.pledged || councillorLean(ctx, councillor, bill) * ask.dir <= 0.05) return false;
  ask.pledged = true;
  changeCouncillorTrust(councillor, 0.05);
  lines.push(pickLine(ctx, ask.dir > 0 ? councillorLines.agreesFor : councillorLines.agreesAgainst));
  return true;
}

/** The votes that can be counted on, the player's own among them, and those that lean that way. */
export function pledgeCount(ctx: SimContext, bill: Bill): { yes: number; lean: number } {
  const opinion = publicOpinion(ctx, bill);
  const count = { yes: playerHoldsSeat(ctx.S) && bill.playerStance > 0 ? 1 : 0, lean: 0 };
  for (const councillor of councillors(ctx.S)) {
    const stance = stanceOf(ctx, councillor, bill, opinion);
    if (stance === "pledged yes" || stance === "for") count.yes++;
    if (stance === "leaning for") count.lean++;
  }
  return count;
}

/** The scientist's advice: start with whoever is nearest to a yes. */
export function lobbyHint(ctx: SimContext, bill: Bill): string {
  const opinion = publicOpinion(ctx, bill);
  const [nearest] = councillors(ctx.S)
    .map((councillor) => ({ councillor, score: councillorSupport(ctx, councillor, bill, opinion) }))
    .filter(({ councillor, score }) => !councillor.ask?.pledged && score <= decided)
    .sort((a, b) => b.score - a.score);
  if (!nearest) return "The votes are there. Just don't break any promises before six o'clock.";
  const { name, knows } = nearest.councillor;
  const advice = knows
    ? `With ${firstWord(name)} it comes down to ${motiveLines[councillorProfile(name).motive].hint}.`
    : "Ask what matters to them before you argue.";
  return `I would start with ${name}. ${advice}`;
}

/** Four arguments to choose from. One is on the councillor's motive; which others, and their order, is fixed by seat. */
export function argumentTopics({ name, seat }: Councillor, bill: Bill, ask: LobbyAsk): TalkTopic[] {
  const own = councillorProfile(name).motive;
  const others = motives.filter((motive) => motive !== own && motive !== "votes");
  const first = 7 * seat + 13 * bill.num;
  const choices = new Set<Motive>([own, "votes", pickWrapped(others, first), pickWrapped(others, first + 3)]);
  if (choices.size < 4) choices.add(pickWrapped(others, first + 2 * choices.size));

  const arguesGreen = (bill.dir > 0 ? -ask.dir : ask.dir) > 0;
  const place = (motive: Motive) => (31 * motive.charCodeAt(0) + seat) % 7;
  return [...choices]
    .sort((a, b) => place(a) - place(b))
    .map((motive) => ({ id: `arg:${bill.num}:${motive}`, label: motiveLines[motive].cases[arguesGreen ? 0 : 1] }));
}
