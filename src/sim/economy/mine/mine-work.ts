// The mine at work: the coal that it digs and sells in an hour, and the dust that it and all trucks raise in a tick.

import type { Firm } from "../../../api/firms";
import { pointAlongPath } from "../../../core/geometry";
import { ownValue } from "../../../core/json";
import { clamp } from "../../../core/math";
import { lastWord } from "../../../core/text";
import { coalMine } from "../../../core/valley/layout";
import { bookExpense, bookRevenue } from "../../common/accounts";
import { cast } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import { depositGrid } from "../../kernel/grid";
import type { SimState } from "../../kernel/state";
import { perCoalMWh } from "../power/coal-plant";
import { isMineShift, mineWorkHours, pitRadius, type SimTruck } from "./mine-state";

/** Tonnes; what is dug beyond it is sold to the region. */
const stockpileLimit = 20000;

export function mineHourly(ctx: SimContext): void {
  const { mine, firms, power } = ctx.S;
  const firm = ownValue(firms, "mine");
  if (mine.status !== "operating" || !firm || firm.closed) {
    power.mineShare = 0;
    return;
  }
  const staffing = clamp(firm.employees / Math.max(1, 0.6 * firm.jobs), 0.2, 1);
  const dug = isMineShift(mine, ctx.time()) ? ((mine.target ?? 0) / mineWorkHours) * staffing : 0;
  mine.producedToday += dug;
  mine.cumTonnes += dug;
  mine.stockpile += dug;
  sellCoal(ctx.S, firm);

  bookExpense(firm, "diesel & explosives", 9 * dug + 60);
  bookExpense(firm, "equipment", 220 * mine.stage);
  firm.acc.out += dug;
  firm.acc.co2 += 0.02 * dug;
  firm.acc.pm += 0.05 * dug;
  firm.powerDemandMW = 1.5 + 0.8 * mine.stage;
}

/** Tonnes an hour. */
export function plantCoalBurn({ emis }: SimState): number {
  return (emis.pp1MW + emis.pp2MW) * perCoalMWh.coal;
}

export function mineEmissions(ctx: SimContext, dt: number): void {
  const { mine, trucks, grids } = ctx.S;
  if (mine.status === "operating") emitFromPit(ctx, dt);
  else if (mine.status === "building") depositGrid(grids.pm, coalMine.cx, coalMine.cz, 18 * dt);

  const now = ctx.time().totalHours;
  for (const truck of trucks) {
    const { route, routeStart, routeEnd } = truck;
    if (now < routeStart || now > routeEnd) continue;
    const [x, z] = pointAlongPath(route, (now - routeStart) / Math.max(1e-6, routeEnd - routeStart));
    depositGrid(grids.pm, x, z, truckDust(truck, x, z) * dt);
    depositGrid(grids.co2a, x, z, 14 * dt);
  }
}

function sellCoal(state: SimState, firm: Firm): void {
  const { mine, power } = state;
  const burned = plantCoalBurn(state);
  const delivered = Math.min(burned, mine.stockpile);
  mine.stockpile -= delivered;
  mine.deliveredToday += delivered;
  mine.delivered += delivered;
  power.mineShare = burned > 0 ? delivered / burned : 0;
  bookRevenue(firm, `coal to ${lastWord(cast.ceoPlant.name)}`, delivered * 0.78 * power.coalPrice);
  if (mine.stockpile <= stockpileLimit) return;
  bookRevenue(firm, "regional coal sales", (mine.stockpile - stockpileLimit) * 0.6 * power.coalPrice);
  mine.stockpile = stockpileLimit;
}

function emitFromPit(ctx: SimContext, dt: number): void {
  const { mine, grids, weather, atm } = ctx.S;
  const { cx, cz } = coalMine;
  const working = isMineShift(mine, ctx.time());
  const dust = (working ? 34 : 8) * (0.5 + 0.5 * mine.stage) * (weather.rainRate > 0.5 ? 0.3 : 1) * dt;
  depositGrid(grids.pm, cx, cz, dust);
  depositGrid(grids.pm, cx + 0.6 * pitRadius(mine.stage), cz, 0.3 * dust);
  depositGrid(grids.co2a, cx, cz, (working ? 40 : 5) * mine.stage * dt);
  atm.emisToday.pm += dust;
}

function truckDust({ kind, loaded }: SimTruck, x: number, z: number): number {
  if (kind !== "haul") return 3.5;
  const unpaved = x < 466 && z < 508;
  return (unpaved ? 16 : 6) * (loaded ? 1.3 : 1);
}
