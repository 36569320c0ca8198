// The grocer's day. The guides, the journal and her own customers are told when Rosa is in Harvest Market, so there she
// is, on every day of the week: a shift like everybody's would end at half past three.

import type { AgendaEntry, Citizen } from "../../../api/people";
import { meetingHours } from "../../../core/meeting-hours";
import type { SimContext } from "../../kernel/context";
import { tickHours } from "../../kernel/state";
import { byTime, dropSteps, stepHome } from "../citizens/agenda";
import { tripBetween } from "../citizens/travel-time";
import { arriveAt } from "../days/trips";

const { from: opening, until: closing } = meetingHours.rosa;
const breakfastToWork = 1.25;

/** Clears the shop's hours in a day's plan, once all else has been put in. */
export function keepShopHours(ctx: SimContext, citizen: Citizen, agenda: AgendaEntry[], midnight: number): void {
  const { S: state } = ctx;
  const { regular, workId, homeId } = citizen;
  if (regular !== "rosa" || workId !== "supermarket" || state.firms.supermarket.closed || !homeId) return;
  const startOf = (activity: string) => agenda.find((step) => step.activity === activity)?.t;
  if (startOf("funeral") !== undefined) return;
  const supper = startOf("supper") ?? Number.POSITIVE_INFINITY;
  const leaves = opening - tripBetween(state, homeId, workId) - tickHours;
  dropSteps(agenda, ({ t }) => t < Math.min(midnight + closing, supper));
  // A town is founded in the morning, when she may be on her way already.
  if (ctx.time().totalHours > midnight + leaves && citizen.state === "home")
    arriveAt(state, citizen, { id: workId, state: "work", activity: null, with: null });
  else agenda.push({ t: midnight + leaves, dest: workId, state: "work" });
  if (supper > midnight + closing) agenda.push(stepHome(citizen, midnight + closing));
  agenda.sort(byTime);
  // Who lives far out has breakfast before the drive.
  citizen.shiftStart = Math.min(citizen.shiftStart, leaves - tickHours + breakfastToWork);
}
