// Who runs for mayor: the mayor, the challenger, at times somebody else, and perhaps the player.

import type { Candidate, CandidateParty } from "../../../api/politics";
import { clamp01, pickWrapped } from "../../../core/math";
import { isResident } from "../../common/citizens-state";
import { firstNames, lastNames } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import { openFirm } from "../council/town-figures";
import { parties, platformPlanks } from "./election-tables";

/**
 * Puts together the field for a mayoral race out of the present state of the town. The builders
 * decide who the person is and with what money and competence, and makeCandidate fills in the
 * defaults and a platform. The order in nominate matters: the incumbent and the challenger come
 * first, so that a third candidate can be checked against their names, and each random draw
 * depends on those before it. Nominating also has a side effect, because a retiree pays for the
 * run out of savings.
 */
type CandidateOptions = Partial<Pick<Candidate, "chest" | "competence" | "incumbent" | "isPlayer">>;

/** How the origin of the power plant's head begins, and nobody else's. */
const plantHeadOrigin = "head of ";

function makeCandidate(
  ctx: SimContext,
  name: string,
  party: CandidateParty,
  origin: string,
  { chest = 2000, competence = 0.5, incumbent = false, isPlayer = false }: CandidateOptions = {},
): Candidate {
  // Planks are tested in table order, and the last one is an issue in any town, so a platform has
  // one to three entries. Where only unemployment and the unprotected park are issues, a green
  // runs on "green jobs", "restore the park" and "a better school and library".
  const platform = platformPlanks
    .filter((plank) => plank.isIssue(ctx.S))
    .slice(0, 3)
    .map((plank) => (party === "independent" ? `${plank.green} and ${plank.growth}` : plank[party]));
  // biome-ignore format: table
  return {
    name, party, origin, lean: parties[party].lean, chest, spent: 0, endorsements: [], platform, competence,
    incumbent, isPlayer, poll: 0,
  };
}

/** The field when a race opens. */
export function nominate(ctx: SimContext): Candidate[] {
  const { gov, campaign } = ctx.S;
  const field = [incumbent(ctx), challenger(ctx)];
  if (ctx.rngE.chance(0.45)) {
    // Null when the kind of person drawn is not to be found or is already running; the race then
    // goes on without a third.
    const third = thirdCandidate(ctx, (name) => !field.some((candidate) => candidate.name === name));
    if (third) field.push(third);
  }
  // A player who is mayor already stands as the incumbent and would otherwise be in the field
  // twice.
  if (campaign.playerMayorRun && gov.mayorParty !== "player") field.push(playerCandidate(ctx));
  return field;
}

/** The player, running from a council seat. */
export function playerCandidate(ctx: SimContext): Candidate {
  const { name, reputation } = ctx.S.player;
  // Runs from 0.5 with no reputation to 0.8 at 100 or more; a reputation of 50 gives 0.65.
  const competence = 0.5 + 0.3 * clamp01(reputation / 100);
  return makeCandidate(ctx, name, "independent", "Councillor", { isPlayer: true, chest: 500, competence });
}

export function isPlantHead(candidate: Candidate): boolean {
  return candidate.origin.startsWith(plantHeadOrigin);
}

function incumbent(ctx: SimContext): Candidate {
  const { mayor, mayorParty, mayorSince, approval } = ctx.S.gov;
  if (mayorParty === "player") {
    const options = { incumbent: true, isPlayer: true, chest: 1000 };
    return makeCandidate(ctx, ctx.S.player.name, "independent", "Mayor", options);
  }
  // An approval of 0.5 gives a competence of 0.5, 0.9 gives 0.62 and 0.1 gives 0.38.
  const options = { incumbent: true, chest: 8000, competence: 0.5 + 0.3 * (approval - 0.5) };
  return makeCandidate(ctx, mayor, mayorParty, `Mayor since day ${mayorSince}`, options);
}

function challenger(ctx: SimContext): Candidate {
  const { council, challenger } = ctx.S.gov;
  const origin = council.some(({ name }) => name === challenger.name) ? "Councillor" : "Challenger";
  const options = { chest: 5000, competence: 0.45 + 0.2 * ctx.rngE() };
  return makeCandidate(ctx, challenger.name, challenger.party, origin, options);
}

type NameTest = (name: string) => boolean;

function thirdCandidate(ctx: SimContext, isFree: NameTest): Candidate | null {
  // One draw settles the kind of candidate for all the branches below. A draw under 0.3 that finds
  // no plant head free to run falls through to the organiser.
  const draw = ctx.rngE();
  const plant = openFirm(ctx.S, "powerplant");
  if (draw < 0.3 && plant?.ceo && isFree(plant.ceo)) {
    return makeCandidate(ctx, plant.ceo, "growth", plantHeadOrigin + plant.name, { chest: 30_000, competence: 0.55 });
  }
  if (draw < 0.55) return organiser(ctx, isFree);
  return draw < 0.8 ? richestRetiree(ctx, isFree) : richestShopkeeper(ctx, isFree);
}

function organiser(ctx: SimContext, isFree: NameTest): Candidate | null {
  const day = ctx.S.gov.nextElectionDay;
  // The name follows from the election day and not from a draw, so the same election gives the
  // same organiser.
  const name = `${pickWrapped(firstNames, day * 7)} ${pickWrapped(lastNames, day * 13)}`;
  return isFree(name) ? makeCandidate(ctx, name, "green", "Clean Air Coalition organiser", { chest: 1500 }) : null;
}

function richestRetiree(ctx: SimContext, isFree: NameTest): Candidate | null {
  const [retiree] = ctx.S.citizens
    .filter((citizen) => isResident(citizen) && citizen.age >= 67 && citizen.savings > 2000)
    .sort((a, b) => b.savings - a.savings);
  // Only the richest is considered: if that one is already running, the next richest is not asked.
  if (!retiree || !isFree(retiree.name)) return null;
  const chest = Math.min(6000, 0.3 * retiree.savings);
  // Taken only after the checks above, so nobody pays without running. Savings of 10,000 give
  // 3,000, and from 20,000 upward the sum stays at 6,000.
  retiree.savings -= chest;
  return makeCandidate(ctx, retiree.name, "independent", `retired, ${Math.floor(retiree.age)}`, { chest });
}

function richestShopkeeper(ctx: SimContext, isFree: NameTest): Candidate | null {
  // Names already in the field are filtered out before the sort, so here the next richest can step
  // in.
  const [firm] = Object.values(ctx.S.firms)
    .filter(({ closed, lot, ceo, cash }) => !closed && lot && ceo && cash > 20_000 && isFree(ceo))
    .sort((a, b) => b.cash - a.cash);
  if (!firm?.ceo) return null;
  const party = firm.kind === "industry" ? "growth" : "independent";
  return makeCandidate(ctx, firm.ceo, party, `owner of ${firm.name}`, { chest: 6000, competence: 0.55 });
}
