// The five measures of the clean-air campaign, and where the campaign stands with them.

import type { Measure } from "../../../api/civic";
import type { Bill } from "../../../api/politics";
import { isDuring, meetingHours } from "../../../core/meeting-hours";
import { standingBill } from "../../common/bill-table";
import { billCooldown, lawInForce, pendingBillByNumber, projectUnderWay } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";

/** The ids of their bills, in the order in which they are pursued. */
export const measureOrder = ["clean_air", "reforestation", "coal_export_ban", "solar_farm", "wind_farm"] as const;
export type MeasureId = (typeof measureOrder)[number];

/** In the scientist's words. */
export const measureReasons: Readonly<Record<MeasureId, string>> = {
  clean_air: "Scrubbers on the power plant's stacks, filters at the factory, and both throttled on smoggy days.",
  reforestation: "We replant the bare west ridge. Trees are the only source of oxygen this valley has.",
  coal_export_ban:
    "The plant burns coal here to sell power to other towns. For two years it would burn it for our own lights only.",
  solar_farm: "Panels past the tree belt. Every megawatt is coal not burned, and they give most in a heat wave.",
  wind_farm: "Turbines on the ridge. They would carry part of the heating load in winter, when the sun is no help.",
};

export function measureAchieved(state: SimState, id: string): boolean {
  if (lawInForce(state, id)) return true;
  if (id === "coal_export_ban") return state.firms.powerplant.closed;
  const project = standingBill(id)?.project;
  return !!project && projectUnderWay(state, project);
}

export function nextMeasure(state: SimState): MeasureId | undefined {
  return measureOrder.find((id) => !measureAchieved(state, id));
}

/** The bill of the measure in hand, until its vote. */
export function measureBill(state: SimState): Bill | undefined {
  const { measure } = state.civic;
  return measure ? pendingBillByNumber(state, measure.num) : undefined;
}

/** The same, while the player is lobbying for it. */
export function campaignBill(state: SimState): Bill | undefined {
  return state.civic.stage === "lobby" ? measureBill(state) : undefined;
}

/** The day from which the clerk takes a lost measure again. */
export function retryDay(ctx: SimContext, measure: Measure): number {
  return billCooldown(ctx.S, measure.id) || ctx.time().day;
}

export function isHallOpen(ctx: SimContext): boolean {
  return isDuring(meetingHours.townHall, ctx.time().hour);
}

export function isVisitingHour(ctx: SimContext): boolean {
  return isDuring(meetingHours.fischerVisit, ctx.time().hour);
}

/** Null while she is at her clinic, or at home. When all is won she still comes, to keep it so. */
export function scientistPlace(ctx: SimContext): "farm" | "hall" | null {
  const { stage } = ctx.S.civic;
  if (stage === "wait") return null;
  if (stage === "visit") return isVisitingHour(ctx) ? "farm" : null;
  return isDuring(meetingHours.fischerAtHall, ctx.time().hour) ? "hall" : null;
}
