// How far a wild plot has come, and whose it would be.

import type { Bill } from "../../../api/politics";
import { fnv1a } from "../../../core/hash";
import { pendingBills } from "../../common/government";
import { setLotStatus } from "../../common/lot-status";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { lotBuilt, lotStatus } from "../lands/wild-rules";
import type { PlotKey } from "./plot-table";
import { rivalPlot, wildPlots } from "./plot-table";

const inPlay: readonly string[] = ["proposed", "approved", "building", "built", "closed"];
const investorFirstNames = ["Maria", "Tom", "Grace", "Luis", "Ada", "Sam", "Nora", "Ben", "Iris", "Cal"];
const investorSurnames = ["Lindqvist", "Okafor", "Brennan", "Tanaka", "Ruiz", "Hartley", "Mbeki", "Castellano"];

/** The two rivals share a lot, so their bills go by their keys. */
export function plotBillId(key: PlotKey): string {
  return `permit_${rivalPlot[key] ? key : wildPlots[key].lots[0]}`;
}

/** The plot that a bill would permit, if it is a permit of the wild lands. */
export function plotOfBill({ def }: Bill): PlotKey | null {
  const key = def?.wild === "permit" ? def.permit?.plot : undefined;
  return isPlotKey(key) ? key : null;
}

/** The pending permits of these plots. */
export function permitsFor(state: SimState, plots: readonly PlotKey[]): Bill[] {
  return pendingBills(state).filter((bill) => plots.some((key) => key === plotOfBill(bill)));
}

export function placeProtected({ wild, hunt }: SimState, key: PlotKey): boolean {
  const { place } = wildPlots[key];
  return place === "grounds" ? hunt.grounds : place !== null && wild.protect[place];
}

export function plotInPlay(state: SimState, key: PlotKey): boolean {
  return wildPlots[key].lots.some((id) => inPlay.includes(lotStatus(state, id)));
}

export function plotBuilt(state: SimState, key: PlotKey): boolean {
  return wildPlots[key].lots.some((id) => lotBuilt(state, id));
}

/** Gives those lots of a plot that have one of these statuses back to the wild. */
export function releasePlot(ctx: SimContext, key: PlotKey, statuses: readonly string[]): void {
  for (const id of wildPlots[key].lots) {
    if (!statuses.includes(lotStatus(ctx.S, id))) continue;
    setLotStatus(ctx, id, "empty", { use: null, name: null, firmId: null, owner: null });
  }
}

export function hashedOwnerName(state: Pick<SimState, "seed">, lotId: string, use: string): string {
  const hash = fnv1a(`${lotId}:${use}:${state.seed}`);
  const firstName = investorFirstNames[hash % investorFirstNames.length];
  return `${firstName} ${investorSurnames[(hash >>> 7) % investorSurnames.length]}`;
}

function isPlotKey(key: string | undefined): key is PlotKey {
  return key !== undefined && Object.hasOwn(wildPlots, key);
}
