// What a townsperson who is no regular says of themselves at the start of a talk: a greeting, their work, what they
// lack, their house, and what they have heard of the player. The lines are drawn in this order.

import type { Citizen } from "../../../api/people";
import { ownValue } from "../../../core/json";
import { firstWord, fullStop, moneyText, withArticle } from "../../../core/text";
import { employerName, playerTraits } from "../../common/circumstances";
import { isAdult, retirementAge } from "../../common/citizens-state";
import { schoolBuilt } from "../../common/lot-lookups";
import { chiefOf } from "../../common/voices";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { ownChildHellos } from "../../people/chatter/lines/own-children";
import { citizenTalkLines } from "../../people/chatter/talk-lines";
import { hasMother } from "../../people/citizens/kin";
import { pickLine } from "../../politics/news/pick-line";
import type { ByAge } from "./opener-lines";
import { needLines, needOrder, openerLines } from "./opener-lines";

export function ownLifeLines(ctx: SimContext, citizen: Citizen, relation: number): (string | null)[] {
  // What a stranger has to say of their house and of the farmer would be odd from one's own child.
  if (citizen.farmKid) {
    return [pickLine(ctx, ownChildHellos(citizen.age)), ...citizenTalkLines(ctx, citizen), situationLine(ctx, citizen)];
  }
  return [
    pickLine(ctx, greetings(ctx, citizen, relation)),
    ...citizenTalkLines(ctx, citizen),
    situationLine(ctx, citizen),
    pickByAge(ctx, citizen, needPool(citizen)),
    homeLine(ctx, citizen),
    playerLine(ctx, citizen, relation),
  ];
}

export function pickByAge(ctx: SimContext, citizen: Citizen, { adult, child = adult }: ByAge): string {
  return pickLine(ctx, isAdult(citizen) ? adult : childWords(ctx.S, citizen, child));
}

/** A child without a mother at home does not quote her. */
function childWords(state: SimState, child: Citizen, lines: readonly string[]): readonly string[] {
  return hasMother(state, child) ? lines : lines.filter((line) => !/\bMom\b/.test(line));
}

function greetings(ctx: SimContext, citizen: Citizen, relation: number): readonly string[] {
  if (!isAdult(citizen)) {
    return childWords(ctx.S, citizen, relation > 0.55 ? openerLines.fondChild : openerLines.shyChild);
  }
  if (relation > 0.65) return openerLines.fond;
  if (relation < 0.18) return openerLines.cold;
  const { hour } = ctx.time();
  const timeOfDay = hour < 11 ? "Morning." : hour < 17 ? "Afternoon." : "Evening.";
  return [timeOfDay, "Hi there.", `Oh, hello. ${firstWord(citizen.name)}, by the way.`];
}

function situationLine(ctx: SimContext, citizen: Citizen): string {
  if (!isAdult(citizen)) {
    return pickLine(ctx, schoolBuilt(ctx.S) ? openerLines.school : childWords(ctx.S, citizen, openerLines.noSchool));
  }
  if (citizen.homemaker) return pickLine(ctx, openerLines.homemaker);
  const employer = employerName(ctx, citizen);
  if (employer) return `${fullStop(`I'm ${withArticle(citizen.role)} at ${employer}`)} ${jobOutlook(ctx, citizen)}`;
  if (citizen.age >= retirementAge) return pickLine(ctx, openerLines.retired);
  const howLong = citizen.unemployedDays > 5 ? `${citizen.unemployedDays} days now.` : "Just got let go.";
  return `I'm out of work. ${howLong} ${pickLine(ctx, openerLines.jobHunting)}`;
}

function jobOutlook(ctx: SimContext, { workId, wage }: Citizen): string {
  const firm = ownValue(ctx.S.firms, workId ?? "");
  if (firm && (firm.status === "struggling" || firm.lossStreak > 3)) return pickLine(ctx, openerLines.shakyFirm);
  if (wage > 190) return "Pays well, can't complain.";
  return wage < 105 ? `It's ${moneyText(wage)} a day. Tight.` : "It's a living.";
}

function needPool({ needs }: Citizen): ByAge {
  if (!needs) return openerLines.content;
  const lowest = needOrder.reduce((worst, need) => (needs[need] < needs[worst] ? need : worst));
  return needs[lowest] < 0.6 ? needLines[lowest] : openerLines.content;
}

function homeLine(ctx: SimContext, citizen: Citizen): string | null {
  const home = ownValue(ctx.S.homes, citizen.homeId);
  if (!isAdult(citizen) || !home || !ctx.rngN.chance(0.6)) return null;
  if (home.apt) return pickLine(ctx, openerLines.renting);
  const value = moneyText(home.value);
  if (home.loan > 0)
    return `We owe Dazediraz Savings ${moneyText(home.loan)} on top of the mortgage. ${chiefOf(ctx.S, "office")} calls every week.`;
  if (home.mortgage > 0)
    return `House is worth about ${value} these days. Still ${moneyText(home.mortgage)} left on the mortgage.`;
  return `We own the house outright. Worth ${value}, apparently.`;
}

function playerLine(ctx: SimContext, citizen: Citizen, relation: number): string | null {
  const gift = citizen.giftsLog?.at(-1);
  if (gift && ctx.rngN.chance(0.5)) return `Thanks again for the ${gift}. That was kind.`;
  const { cutting, trees } = playerTraits(ctx.S);
  if (cutting && relation < 0.5) return "I hear you've been chopping down trees too. Timberline's bad enough.";
  return trees ? "Saw all the trees you planted. Good on you." : null;
}
