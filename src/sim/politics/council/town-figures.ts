// Figures of the town that the council keeps coming back to.

import type { Firm } from "../../../api/firms";
import type { Government } from "../../../api/politics";
import { ownValue } from "../../../core/json";
import { totalOf } from "../../../core/math";
import { isOpenFirm } from "../../common/accounts";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";

/** The firm of that id while it is in business. */
export function openFirm(state: SimState, id: string): Firm | null {
  const firm = ownValue(state.firms, id);
  return isOpenFirm(firm) ? firm : null;
}

export function weekShortageHours(state: SimState): number {
  return totalOf(state.power.shortageHoursWeek);
}

/** The week's highest hourly demand, in MW. */
export function weekPeak(state: SimState): number {
  return Math.max(0, ...state.power.peakWeek);
}

/** The MW that the grid could spare at that peak: coal, imports, and what can be counted on of sun and wind. */
export function powerHeadroom(state: SimState): number {
  const { power, projects } = state;
  const solar = projects.solar_farm.status === "built" ? 36 : 0;
  const wind = projects.wind_farm.status === "built" ? 42 : 0;
  return power.coalAvailMW + 35 + 0.3 * (solar + wind) - weekPeak(state);
}

/** People are warned against eating the lake's fish. */
export function lakeAdvisory(ctx: SimContext): boolean {
  return ctx.S.fishery.advisory.lake > ctx.time().day;
}

export function daysSince(ctx: SimContext, day: number): number {
  return ctx.time().day - day;
}

/** The sign of the mayor's politics; the player as mayor has none. */
export function mayorDirection({ mayorParty }: Government): number {
  return { growth: 1, green: -1, player: 0 }[mayorParty];
}

/** A term of a sum that counts only on a condition. */
export function given(condition: boolean, amount: number): number {
  return condition ? amount : 0;
}
