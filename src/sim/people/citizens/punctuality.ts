// The hour at which something begins is the hour to be there. From the Shores, or with an errand first, a date would come
// when it is over, and blame the player; and the council would vote before an empty room. This walks through the day by
// the real roads, and tells when to set out.

import type { AgendaEntry, Citizen, CitizenState } from "../../../api/people";
import { dayOfHour, hoursPerDay, midnightOf } from "../../../core/time";
import { isResident } from "../../common/citizens-state";
import type { SimState } from "../../kernel/state";
import { tickHours } from "../../kernel/state";
import type { Visit } from "./agenda";
import { byTime, dropSteps, isExpected, shortestVisit, spliceAgendaVisit, stepHome } from "./agenda";
import { schoolOut } from "./hours";
import { tripBetween } from "./travel-time";

/** In game hours: from the door to a chair. */
export const timeToComeIn = 0.25;

interface Outing {
  place: string;
  /** The game hour at which it begins. */
  begins: number;
  /** That at which people set off who live near enough. */
  usualStart?: number;
}

/**
 * The game hour at which to set off, so as to be there when the outing begins. An errand or a trip home that leaves no
 * time for that is taken off the agenda, with those after it.
 */
export function startInTime(state: SimState, citizen: Citizen, agenda: AgendaEntry[], outing: Outing): number {
  const { begins, usualStart = begins } = outing;
  const trip = (from: string, to: string) => nextTick(tripBetween(state, from, to));
  const lastStartFrom = (from: string) => lastTick(begins - timeToComeIn) - trip(from, outing.place);
  let place = citizen.dest?.id ?? citizen.locationId;
  let free = citizen.dest ? citizen.routeEnd : 0;
  let earliest = 0;
  let atSchool = false;

  for (const step of agenda.filter(({ t }) => t < usualStart).sort(byTime)) {
    const arrival = nextTick(Math.max(free, step.t)) + trip(place, step.dest);
    const ready = arrival + shortestStay(step.state);
    if (step.state !== "work" && ready > lastStartFrom(step.dest)) {
      dropSteps(agenda, ({ t, state: doing }) => t >= step.t && t < usualStart && doing !== "work");
      if (atSchool) earliest = midnightOf(dayOfHour(step.t)) + schoolOut;
      break;
    }
    [place, free, earliest] = [step.dest, arrival, step.t];
    atSchool = step.activity === "school";
  }
  // Whoever is out at midnight goes home first, from a night shift too, though the plan does not say so.
  const goesHomeFirst = earliest === 0 && state.t % hoursPerDay === 0;
  const lastStart = Math.min(lastStartFrom(place), goesHomeFirst ? lastStartFrom(citizen.homeId) : Infinity);
  return Math.max(earliest, Math.min(usualStart, lastStart));
}

/** Adds a visit to a day's plan. Those who would be late at `begins` set off earlier. The caller sorts the agenda. */
export function spliceVisitInTime(
  state: SimState,
  citizen: Citizen,
  agenda: AgendaEntry[],
  { begins, ...visit }: Visit & { begins: number },
): void {
  const start = startInTime(state, citizen, agenda, { place: visit.dest, begins, usualStart: visit.start });
  spliceAgendaVisit(agenda, citizen, { ...visit, start });
}

/** Calls somebody to a meeting or a protest, to be there at a game hour. It replaces the rest of their day. */
export function sendToGathering(state: SimState, citizen: Citizen, hour: number, dest: string, activity: string): void {
  const { agenda } = citizen;
  if (!isResident(citizen) || citizen.state === "hospital" || citizen.age < 16 || isExpected(citizen)) return;
  dropSteps(agenda, (step) => step.t >= hour - 0.5);
  const start = startInTime(state, citizen, agenda, { place: dest, begins: hour });
  agenda.push({ t: start, dest, state: "leisure", activity }, stepHome(citizen, hour + 1.6));
}

/** In game hours. Whoever comes home may sit down to eat before they go out again. */
function shortestStay(state: CitizenState): number {
  if (state === "home") return tickHours;
  return state === "work" ? 0 : shortestVisit;
}

/** People set off and arrive only when a tick runs. */
function nextTick(hours: number): number {
  return Math.ceil(hours / tickHours - 1e-6) * tickHours;
}

function lastTick(hours: number): number {
  return Math.floor(hours / tickHours + 1e-6) * tickHours;
}
