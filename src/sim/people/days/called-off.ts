// A stay in the clinic calls off what the player has arranged for that day. Nobody is blamed, and it can be asked anew.

import type { Appointment } from "../../../api/family";
import type { Citizen } from "../../../api/people";
import { hourOfDay } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import { announceRomance } from "../romance/suitor";

export function callOffToday(ctx: SimContext, patient: Citizen): void {
  const { S: state } = ctx;
  const { supper, family } = state;
  const date = patient.rom?.date;
  const time = ctx.time();
  const isAhead = ({ day, at, len }: Pick<Appointment, "at" | "len"> & { day: number }) =>
    day === time.day && hourOfDay(time) < at + len;
  const missed = {
    date: date && !date.met && isAhead(date),
    supper: supper?.cid === patient.id && !supper.served && isAhead(supper),
    wedding: family.wedding?.cid === patient.id && !family.wedding.done && isAhead(family.wedding),
  };
  if (missed.date && patient.rom) patient.rom.date = null;
  if (missed.supper) state.supper = null;
  if (missed.wedding) family.wedding = family.engaged = null;
  if (missed.date || missed.supper || missed.wedding) announceRomance(ctx, patient, "called_off");
}
