// Where and when a date is, and how that is said aloud. The supper and the wedding speak of time in the same words.

import type { Citizen } from "../../../api/people";
import { ownValue } from "../../../core/json";
import type { DateTemplate } from "../../../core/people/regulars";
import { hourOfDay } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { isVisiting } from "../regulars/outings";

export const skateDate: DateTemplate = { kind: "skate", place: "rink", at: 19, len: 1.5 };

const datePlaces: Readonly<Record<string, string>> = {
  restaurant: "the Copper Kettle",
  diner: "the Lakeside Diner",
  lakeshore: "the lakeshore",
  riverside: "the river path",
  rink: "the rink on the lake",
  wedding: "the farmhouse yard",
};

const eveningHour = 17;

export function datePlaceName(placeId = ""): string {
  return ownValue(datePlaces, placeId) ?? "our spot";
}

export function rinkOpen(state: SimState): boolean {
  return Boolean(state.fishery.ice) && state.weather.condition !== "storm";
}

/** To the quarter hour: "7", "5:45 in the morning". */
function clockWords(hour: number, withPart = true): string {
  const quarters = Math.round(hour * 4);
  const whole = Math.floor(quarters / 4);
  const clock = `${whole % 12 || 12}${quarters % 4 ? `:${(quarters % 4) * 15}` : ""}`;
  if (!withPart) return clock;
  if (whole < 12) return `${clock} in the morning`;
  return `${clock} in the ${whole < eveningHour ? "afternoon" : "evening"}`;
}

/** "Tonight at 6:30", "Tomorrow at 5:45 in the morning". */
export function whenPhrase(day: number, today: number, hour: number): string {
  if (hour >= eveningHour) return `${day === today ? "Tonight" : "Tomorrow evening"} at ${clockWords(hour, false)}`;
  return `${day === today ? "Today" : "Tomorrow"} at ${clockWords(hour)}`;
}

/** Today while it is earlier than `lastHour`, else tomorrow. */
export function nextDayBefore(ctx: SimContext, lastHour: number): number {
  const time = ctx.time();
  return hourOfDay(time) < lastHour ? time.day : time.day + 1;
}

/** The citizen waits for the player at the place of their date, or is there with them. */
export function onDateNow(ctx: SimContext, citizen: Citizen): boolean {
  const date = citizen.rom?.date;
  const time = ctx.time();
  if (date?.day !== time.day || !isVisiting(citizen, date.place)) return false;
  const hour = hourOfDay(time);
  return hour >= date.at - 0.5 && hour <= date.at + date.len + 0.25;
}
