// Where nothing may be shot, and what happens to a player who poaches: nothing when nobody saw it, one warning
// when somebody did, and from then on fines, or a night in the cells once the town has them.

import type { KillOutcome, KillReport } from "../../../api/wild";
import { moneyText, withArticle } from "../../../core/text";
import { protectedAreaName } from "../../../core/valley/protected-areas";
import type { SimContext } from "../../kernel/context";
import { changeReputation, chargePlayer } from "../../kernel/player";
import type { SimState } from "../../kernel/state";
import { addChronicle } from "../../politics/news/chronicle";
import { postNews } from "../../politics/news/post-news";
import { logPoaching, poachingFine, policeLot, policeStation, wardenName } from "./hunt-rules";

const witnessed = {
  warden: `${wardenName} was close enough to see it.`,
  hunter: "A hunter nearby saw it and called the warden.",
  people: "Somebody nearby saw it and called the warden.",
};

/** What makes a kill poaching whatever the hunter's papers are. */
export function placeOffence(state: SimState, { animal, where, place }: KillReport): string | null {
  // Comes before the area is looked up, so no place makes a turtle legal.
  if (animal === "turtle") return "sea turtles are protected everywhere";
  const area = protectedAreaName(state.wild.protect, where, place);
  // Without an area the null passes through, and the callers' `??` and `??=` go on to look at the
  // papers.
  return area && `in ${area}`;
}

/** `label` is the animal's name in the news. */
export function judgePoaching(
  ctx: SimContext,
  kill: KillReport,
  why: string,
  label: string = kill.animal,
): KillOutcome {
  // Every poached kill is counted and logged, seen or not. Only a witness costs the player
  // reputation and the animal, and leads to a warning or a sentence.
  const { hunt } = ctx.S;
  const { player: papers } = hunt;
  papers.poached++;
  // Goes into the same log as the townspeople's poaching, so the player's kills also count towards
  // the trail story in townPoachingCase.
  logPoaching(hunt, ctx.time().day);
  const poaching = { ok: true, legal: false, why };
  if (!kill.witness) return { ...poaching, caught: false, msg: `That was poaching (${why}). Nobody saw. This time.` };

  changeReputation(ctx.S.player, -3);
  const caught = { ...poaching, caught: true, confiscate: true };
  const opening = witnessed[kill.witness];
  // The warning leaves `offences` at 0, so the first fine after it is still the one for a first
  // offence.
  if (papers.offences === 0 && papers.warnings === 0) {
    papers.warnings = 1;
    const warning = `"That's poaching: ${why}. I'm taking the animal, and this is your one warning."`;
    return { ...caught, warn: true, msg: `${opening} ${wardenName}: ${warning}` };
  }
  // The turtle's reason is a whole clause, and the others are phrases.
  const offence = kill.animal === "turtle" ? `(${why})` : why;
  // The sentence's own message is taken out here so that the witness's line can be put in front of
  // it below.
  const { msg, ...sentence } = punishPlayer(ctx, withArticle(label), offence);
  return { ...caught, ...sentence, msg: `${opening} ${msg}` };
}

/**
 * Fines the player and suspends the licence in either case. A built police station adds the
 * arrest, the held rifle and a chronicle entry.
 */
function punishPlayer(
  ctx: SimContext,
  animal: string,
  why: string,
): Pick<KillOutcome, "fine" | "arrest" | "policeLot" | "msg"> {
  const { player: papers } = ctx.S.hunt;
  const { day } = ctx.time();
  const police = policeLot(ctx.S);
  // Uses the count from before this offence. Without a station the fines run 250, 400, 550; with
  // one they start at 400.
  const fine = poachingFine(police) + 150 * papers.offences;
  const fined = moneyText(fine);
  papers.offences++;
  papers.fines += fine;
  // licenceValid accepts the day itself again: a sentence on day 20 suspends the licence through
  // day 26.
  papers.suspended = day + 7;
  chargePlayer(ctx, fine);
  // The town's budget receives the full amount of the fine.
  ctx.S.gov.budget += fine;

  if (!police) {
    const body = `${wardenName} fined the farmer ${fined} for ${animal} shot ${why}, and took their hunting licence for a week.`;
    postNews(ctx, "city", "Warden fines the farmer for poaching", body, 1, { about: "player" });
    return {
      fine,
      msg: `${wardenName} fined you ${fined} for poaching ${why}, took the animal, and suspended your licence for a week.`,
    };
  }
  papers.arrests++;
  // The rifle is held for less time than the licence, three days against seven.
  papers.impound = day + 3;
  const body = `The farmer was arrested for poaching ${animal} ${why}, spent the night in the cells at ${policeStation.name} and paid a ${fined} fine. Their rifle is held for three days and their licence for a week.`;
  postNews(ctx, "city", "Police blotter: the farmer", body, 1, { about: "player" });
  addChronicle(ctx, "city", "The farmer arrested for poaching", `A night in the cells and a ${fined} fine.`, 2);
  return {
    fine,
    arrest: true,
    policeLot: police,
    msg: `Arrested for poaching ${why}: a night in the cells, a ${fined} fine, and your rifle is held for three days.`,
  };
}
