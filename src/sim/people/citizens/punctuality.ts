// An outing's usual lead suits a trip across town. From the Shores, or with an errand first, a date would come when it
// is over, and blame the player. This walks through the day by the real roads, and makes sure that they get there.

import type { AgendaEntry, Citizen } from "../../../api/people";
import type { SimState } from "../../kernel/state";
import { tickHours } from "../../kernel/state";
import { byTime, dropSteps } from "./agenda";
import { tripBetween } from "./travel-time";

/** Hours by which somebody may be late. */
const allowedDelay = 0.5;

/**
 * The game hour at which to set off for an outing that begins at `begins`: `usualStart`, unless that is too late.
 * An errand or a trip home that leaves no time to get there is taken off the agenda, with those after it.
 */
export function startInTime(
  state: SimState,
  citizen: Citizen,
  agenda: AgendaEntry[],
  outing: { place: string; begins: number; usualStart: number },
): number {
  const trip = (from: string, to: string) => onTheTick(tripBetween(state, from, to));
  const lastStartFrom = (from: string) => outing.begins + allowedDelay - trip(from, outing.place);
  let place = citizen.dest?.id ?? citizen.locationId;
  let free = citizen.dest ? citizen.routeEnd : 0;
  let lastStep = 0;

  for (const step of agenda.filter(({ t }) => t < outing.usualStart).sort(byTime)) {
    const arrival = onTheTick(Math.max(free, step.t)) + trip(place, step.dest);
    if (step.state !== "work" && arrival > lastStartFrom(step.dest)) {
      dropSteps(agenda, ({ t, state: doing }) => t >= step.t && t < outing.usualStart && doing !== "work");
      break;
    }
    [place, free, lastStep] = [step.dest, arrival, step.t];
  }
  // Whoever is out at midnight goes home first, from a night shift too, though the plan does not say so.
  const lastStart = Math.min(lastStartFrom(place), lastStep > 0 ? Infinity : lastStartFrom(citizen.homeId));
  return Math.max(lastStep, Math.min(outing.usualStart, lastStart));
}

/** People set off and arrive only when a tick runs. */
function onTheTick(hours: number): number {
  return Math.ceil(hours / tickHours - 1e-6) * tickHours;
}
