// Whom the player has agreed to meet, and where and when: the dates, and supper at the farmhouse.

import type { Appointment } from "../../api/family";
import type { SimApi } from "../../api/sim";
import { firstWord } from "../../core/text";
import { hourOfDay } from "../../core/time";
import { placeDoor } from "../../sim/people/citizens/places";
import { datePlaceName, whenPhrase } from "../../sim/people/romance/date-times";
import { livingCitizen } from "./evidence";
import { cellCentre } from "./spots";

export interface Meeting {
  /** "Your date", "Supper guest". */
  title: string;
  /** "Tonight at 7, at the lakeshore, with Sunny." */
  note: string;
  x: number;
  z: number;
}

/** Those that are not over, and where nobody has been met or served yet. */
export function comingMeetings(sim: Pick<SimApi, "citizens" | "supper" | "time">): Meeting[] {
  const { citizens, supper, time } = sim;
  const isAhead = ({ day, at, len }: Appointment & { day: number }) =>
    day > time.day || (day === time.day && hourOfDay(time) < at + len);
  const meeting = (title: string, name: string, plan: Appointment & { day: number }, where: string): Meeting => ({
    title,
    note: `${whenPhrase(plan.day, time.day, plan.at)}, at ${where}, with ${firstWord(name)}.`,
    ...cellCentre(placeDoor(plan.place)),
  });

  const dates = citizens.flatMap(({ name, deceased, rom }) => {
    const date = rom?.date;
    if (!date || date.met || deceased || !isAhead(date)) return [];
    return meeting("Your date", name, date, datePlaceName(date.place));
  });
  const guest = supper && !supper.served && isAhead(supper) && livingCitizen(sim, supper.cid);
  return guest ? [...dates, meeting("Supper guest", guest.name, supper, "the farmhouse")] : dates;
}
