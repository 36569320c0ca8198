// The fair, the polls and funerals in a citizen's plan. Somebody goes to one of them a day at most.

import type { AgendaEntry, Citizen } from "../../../api/people";
import { acquaintanceHash } from "../../../core/hash";
import { isAdult } from "../../common/citizens-state";
import type { SimContext } from "../../kernel/context";
import type { Visit } from "../citizens/agenda";
import { dropSteps, spliceAgendaVisit } from "../citizens/agenda";
import { spliceVisitInTime } from "../citizens/punctuality";
import type { PendingFuneral } from "../demography/people-state";
import { funeralPlace } from "../demography/people-state";
import { isFairDay } from "../fair/fair-state";

/**
 * Fits at most one town event into an agenda that already holds the day's routine. The end of work
 * or school is read from that agenda first, and then the fair, the polls and a funeral are tried
 * in that order. The first visit found wins, and those after it are not even tried, so they draw
 * nothing from the shared random stream. The agenda is changed in place and left for the caller to
 * sort.
 */
export function spliceTownEvents(ctx: SimContext, citizen: Citizen, agenda: AgendaEntry[], dayStart: number): void {
  if (citizen.commuter || citizen.state === "hospital" || citizen.age < (citizen.farmKid ? 4 : 3)) return;
  const day = { start: dayStart, freeFrom: endOfDuty(citizen, agenda) };
  const visit = fairVisit(ctx, citizen, day) ?? votingVisit(ctx, citizen, day) ?? funeralVisit(ctx, citizen, day);
  if (!visit) return;
  // Work has to go before the visit is spliced in, but after `freeFrom` was read from it.
  if (visit.cutsWork) dropSteps(agenda, (step) => step.state === "work");
  if (visit.activity === "funeral") spliceVisitInTime(ctx.S, citizen, agenda, { ...visit, begins: visit.start });
  else spliceAgendaVisit(agenda, citizen, visit);
}

/** In game hours. */
interface CitizenDay {
  start: number;
  /** When work or school is over: null without either, and never on a night shift. */
  freeFrom: number | null;
}

function endOfDuty(citizen: Citizen, agenda: readonly AgendaEntry[]): number | null {
  // The step after the duty marks its end, so the agenda must still be in the order in which the
  // routine made it. Work at 8.3 followed by a step at 17.1 gives 17.1.
  const duty = agenda.findIndex((step) => step.state === "work" || step.activity === "school");
  if (duty < 0) return null;
  // Infinity fails the time limits of the fair and the polls, and keeps all but family from a
  // funeral.
  return citizen.shift !== "night" && duty + 1 < agenda.length ? agenda[duty + 1].t : Number.POSITIVE_INFINITY;
}

function fairVisit(ctx: SimContext, { age }: Citizen, { start: midnight, freeFrom }: CitizenDay): Visit | null {
  const { condition } = ctx.S.weather;
  const rng = ctx.rngE;
  if (!isFairDay(ctx.time()) || condition === "storm") return null;
  // Rain replaces the turnout by age with a flat 0.3.
  if (!rng.chance(condition === "rain" ? 0.3 : fairTurnout(age))) return null;
  const fair = { dest: "fair", activity: "fair" };
  if (freeFrom === null) {
    const start = midnight + 12.8 + 1.8 * rng();
    return { ...fair, start, end: start + 2.2 + 1.4 * rng() };
  }
  // Somebody free at 17.0 goes at 17.1 and stays until 19.1 to 19.7; from 17.2 on it is too late,
  // and nothing is drawn for the length.
  return freeFrom < midnight + 17.2 ? { ...fair, start: freeFrom + 0.1, end: freeFrom + 2.1 + 0.6 * rng() } : null;
}

function fairTurnout(age: number): number {
  if (age < 14) return 0.62;
  return age >= 70 ? 0.42 : 0.52;
}

function votingVisit(ctx: SimContext, citizen: Citizen, { start: midnight, freeFrom }: CitizenDay): Visit | null {
  const rng = ctx.rngE;
  if (ctx.time().day !== ctx.S.gov.nextElectionDay || !isAdult(citizen) || !rng.chance(0.72)) return null;
  if (freeFrom !== null && freeFrom >= midnight + 18.6) return null;
  // Without duties people set out between 8.2 and 16.8.
  const start = freeFrom === null ? midnight + 8.2 + 8.6 * rng() : freeFrom + 0.15;
  return { dest: "townhall", activity: "vote", start, end: start + 1.6 + 0.6 * rng() };
}

/** Only family take the day off for it. */
function funeralVisit(ctx: SimContext, citizen: Citizen, { start: midnight, freeFrom }: CitizenDay): Visit | null {
  if (citizen.age < 6) return null;
  const { people } = ctx.S;
  const { day } = ctx.time();
  // Only the first funeral that matches is considered, even if the citizen turns out to be unable
  // to attend it.
  const funeral = people.funeral.pending.find((each) => each.due === day && mourns(citizen, each));
  if (!funeral) return null;
  const dest = funeralPlace(people, funeral);
  const family = isFamily(citizen, funeral);
  // Anybody with work or school today stays away unless they are family.
  if (!dest || (freeFrom !== null && !family)) return null;
  const start = midnight + 10.2 + 0.3 * ctx.rngE();
  return {
    dest,
    activity: "funeral",
    with: funeral.cid,
    start,
    end: midnight + 12.6 + 0.4 * ctx.rngE(),
    cutsWork: family,
  };
}

function mourns(citizen: Citizen, funeral: PendingFuneral): boolean {
  if (funeral.cid === citizen.id) return false;
  if (isFamily(citizen, funeral) || funeral.home === citizen.homeId) return true;
  // A hash of the two ids decides instead of a draw, so searching the funerals leaves the random
  // stream untouched. The limit doubles at 60.
  return acquaintanceHash(citizen.id, funeral.cid) <= (citizen.age >= 60 ? 0.14 : 0.07);
}

function isFamily(citizen: Citizen, funeral: PendingFuneral): boolean {
  // Kinship is judged by surname alone. The leading space demands a whole word, so that
  // "Underhill" does not pass for "hill".
  return citizen.name.endsWith(` ${funeral.lastName}`);
}
