// Everybody's plan for the day, made at midnight: the routine of their age and job, and then whatever else claims
// their time. The order of the draws and of the splices is behaviour.

import type { AgendaEntry, Citizen } from "../../../api/people";
import { midnightOf } from "../../../core/time";
import { isAtHome, isPresent } from "../../common/citizens-state";
import { openShopLots, openVenueLots, schoolBuilt } from "../../common/lot-lookups";
import type { SimContext } from "../../kernel/context";
import { byTime, isExpected, stepHome } from "../citizens/agenda";
import { worksNights } from "../citizens/hours";
import { addSkatingToAgenda } from "../family/skating";
import { addWeddingToAgenda } from "../family/wedding-guests";
import { addRegularOutings } from "../regulars/outings";
import { keepShopHours } from "../regulars/shop-hours";
import { keepOwnParty, socialPlan, spliceSocial } from "../social/social-plan";
import { addSupperToAgenda } from "../supper/supper-plan";
import { callOffToday } from "./called-off";
import type { DayAhead } from "./routines";
import { planRoutine } from "./routines";
import { spliceTownEvents } from "./town-events";

/** So many citizens take midnight about a millisecond. */
export const citizensPerStep = 40;

export function* planCitizenDays(ctx: SimContext): Generator<void, void> {
  const today = dayAhead(ctx);
  const social = socialPlan(ctx);
  for (const [index, citizen] of ctx.S.citizens.entries()) {
    if (index % citizensPerStep === 0) yield;
    if (citizen.state !== "moved_away") planCitizenDay(ctx, citizen, today, social);
  }
}

function planCitizenDay(ctx: SimContext, citizen: Citizen, today = dayAhead(ctx), social = socialPlan(ctx)): void {
  const { rngE: rng } = ctx;
  const badDay = findsDayBad(ctx);
  const agenda: AgendaEntry[] = [];
  citizen.agenda = agenda;
  if ((citizen.dest ?? citizen).state === "hospital") {
    callOffToday(ctx, citizen);
    return;
  }

  const { day, start, condition, venues, shops, hasSchool } = today;
  if (!isFarmToddler(citizen)) {
    const routine = planRoutine({ day, start, condition, venues, shops, hasSchool, citizen, agenda, badDay, rng });
    addSkatingToAgenda(ctx, citizen, agenda, start);
    if (routine === "grown") {
      if (citizen.regular) addRegularOutings(ctx, citizen, agenda, start);
      addSupperToAgenda(ctx, citizen, agenda, start);
    }
    if (!isExpected(citizen)) {
      spliceSocial(ctx, social, citizen, agenda);
      if (!social.wed.has(citizen.id)) spliceTownEvents(ctx, citizen, agenda, start);
      keepOwnParty(ctx, social, citizen, agenda);
    }
    if (!social.wed.has(citizen.id)) keepShopHours(ctx, citizen, agenda, start);
  }
  addWeddingToAgenda(ctx, citizen, agenda, start);
  agenda.sort(byTime);
}

/**
 * A new job or a lay-off wipes the way home from a plan. So whoever is out at midnight for no reason is sent home, and
 * only after that night's hiring and firing, which would wipe this step too.
 */
export function sendStrandedHome(ctx: SimContext): void {
  const now = ctx.time().totalHours;
  for (const citizen of ctx.S.citizens) if (isStranded(citizen)) citizen.agenda.unshift(stepHome(citizen, now));
}

function dayAhead({ S: state, time }: SimContext): DayAhead {
  const { day } = time();
  return {
    day,
    start: midnightOf(day),
    condition: state.weather.condition,
    venues: openVenueLots(state),
    shops: openShopLots(state),
    hasSchool: schoolBuilt(state),
  };
}

/** Rain and heat put some people off and not others. */
function findsDayBad({ S: { weather }, rngE: rng }: SimContext): boolean {
  const { condition, heatwave } = weather;
  if (condition === "storm" || condition === "smog") return true;
  return (condition === "rain" && rng.chance(0.5)) || (heatwave && rng.chance(0.4));
}

function isFarmToddler(citizen: Citizen): boolean {
  return citizen.farmKid === true && citizen.age < 4;
}

function isStranded(citizen: Citizen): boolean {
  const boundFor = citizen.dest?.state ?? citizen.state;
  if (boundFor === "hospital" || (boundFor === "work" && worksNights(citizen))) return false;
  return isPresent(citizen) && !isAtHome(citizen);
}
