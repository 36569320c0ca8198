// Changing a day's plan. Every visit comes with its way home, so that nobody is left standing.

import type { AgendaEntry, Citizen } from "../../../api/people";

export function byTime(a: AgendaEntry, b: AgendaEntry): number {
  return a.t - b.t;
}

/** Game hours that a guest or a customer stays at least, however long the way was. */
export const shortestVisit = 0.6;

export interface Visit {
  /** The game hours of setting off, and of setting off home. */
  start: number;
  end: number;
  dest: string;
  activity: string;
  with?: number;
  /** Even work gives way to it. */
  cutsWork?: boolean;
}

/** Clears the visit's hours and adds it. The caller sorts the agenda. Whose work begins meanwhile goes there, not home. */
export function spliceAgendaVisit(agenda: AgendaEntry[], citizen: Citizen, visit: Visit): void {
  const { start, end, cutsWork = false, ...step } = visit;
  dropSteps(agenda, ({ t, state }) => t >= start - 0.25 && t < end && (cutsWork || state !== "work"));
  const calledToWork = agenda.some(({ t }) => t >= start && t < end);
  agenda.push({ t: start, state: "leisure", ...step });
  if (!calledToWork) agenda.push(stepHome(citizen, end));
}

export function dropSteps(agenda: AgendaEntry[], unwanted: (step: AgendaEntry) => boolean): void {
  agenda.splice(0, agenda.length, ...agenda.filter((step) => !unwanted(step)));
}

export function stepHome(citizen: Citizen, t: number): AgendaEntry {
  return { t, dest: citizen.homeId, state: "home" };
}

/** Nothing else calls somebody away from their own wedding, or from the player, who would be blamed for it. */
export function isExpected(citizen: Citizen): boolean {
  return [citizen.dest ?? citizen, ...citizen.agenda].some(isAppointment);
}

/** A new job, or the loss of one, makes an end of the day's plan, but not of what others expect. */
export function clearPlan(citizen: Citizen): void {
  let expected = isAppointment(citizen.dest ?? citizen);
  citizen.agenda = citizen.agenda.flatMap((step) => {
    const wayHome = expected;
    expected = isAppointment(step);
    if (expected) return step;
    return wayHome ? stepHome(citizen, step.t) : [];
  });
}

export function isAppointment({ activity }: { activity?: string | null }): boolean {
  return activity === "date" || activity === "supper" || activity === "wedding" || activity === "twed_couple";
}
