// Putting a timed outing into a citizen's day: a date, a supper, the wedding, or Mabel's afternoon by the lake.

import type { Appointment } from "../../../api/family";
import type { AgendaEntry, Citizen } from "../../../api/people";
import type { Point } from "../../../core/geometry";
import { clamp } from "../../../core/math";
import { regularOf } from "../../../core/people/regulars";
import { dayOfHour, midnightOf } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { byTime, dropSteps, stepHome } from "../citizens/agenda";
import { placeDoor } from "../citizens/places";
import { startInTime } from "../citizens/punctuality";

const longestLead = 1.4;
const tooFoulToFish = ["storm", "smog", "rain"];

/** A regular's own additions to the plan of the day that begins at the hour `dayBase`. */
export function addRegularOutings(ctx: SimContext, citizen: Citizen, agenda: AgendaEntry[], dayBase: number): void {
  const dayOff = !agenda.some((step) => step.state === "work");
  if (regularOf(citizen)?.fisher && dayOff && !tooFoulToFish.includes(ctx.S.weather.condition)) {
    dropSteps(agenda, ({ t }) => t >= dayBase + 13.5 && t < dayBase + 17.5);
    agenda.push(
      { t: dayBase + 13.8 + (citizen.id % 5) * 0.1, dest: "lakeshore", state: "leisure", activity: "fishing" },
      stepHome(citizen, dayBase + 17.2),
    );
  }
  const date = citizen.rom?.date;
  if (date?.day === dayOfHour(dayBase)) spliceOuting(agenda, citizen, date, dayBase, ctx.S);
  agenda.sort(byTime);
}

/** Clears the outing's hours and adds the way there and back. The caller sorts the agenda. */
export function spliceOuting(
  agenda: AgendaEntry[],
  citizen: Citizen,
  { at, len, place }: Appointment,
  dayBase: number,
  state: SimState,
  activity = "date",
): void {
  const trip = tripHours(placeDoor(citizen.homeId, state), placeDoor(place, state));
  const usualStart = dayBase + at - Math.min(longestLead, trip * 1.7 + 0.25);
  const end = dayBase + at + len;
  const inTheWay = ({ t }: AgendaEntry) => t >= usualStart - 0.2 && t < end;
  const missedWork = agenda.find((step) => inTheWay(step) && step.state === "work");
  dropSteps(agenda, inTheWay);
  const start = startInTime(state, citizen, agenda, { place, begins: dayBase + at, usualStart });
  agenda.push(
    { t: start, dest: place, state: "leisure", activity },
    missedWork ? { t: end, dest: missedWork.dest, state: "work" } : stepHome(citizen, end),
  );
}

/** Today's plan was made at midnight: an outing agreed since then goes into what is left of it. */
export function spliceOutingToday(ctx: SimContext, citizen: Citizen, outing: Appointment, activity?: string): void {
  const { day, totalHours } = ctx.time();
  citizen.agenda = citizen.agenda.filter((step) => step.t > totalHours);
  spliceOuting(citizen.agenda, citizen, outing, midnightOf(day), ctx.S, activity);
  citizen.agenda.sort(byTime);
}

/** A guess at the game hours between two points: on foot, or by car when it is far. */
function tripHours([fromX, fromZ]: Readonly<Point>, [toX, toZ]: Readonly<Point>): number {
  const metres = 1.3 * Math.hypot(toX - fromX, toZ - fromZ);
  return clamp(metres > 150 ? 0.2 + metres / 480 : 0.15 + metres / 150, 0.3, 1.2);
}

/** The citizen has arrived at a place, and is not there to work. */
export function isVisiting(citizen: Citizen, place: string): boolean {
  return citizen.locationId === place && citizen.state === "leisure";
}
