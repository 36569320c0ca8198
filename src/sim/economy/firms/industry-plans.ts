// The three big firms at midnight: what their customers want, how hard they will run tomorrow, and the works that
// the law makes them do.

import type { Firms, MacroCycle } from "../../../api/firms";
import { clamp, clamp01, positivePart, roundTo } from "../../../core/math";
import { hoursPerDay } from "../../../core/time";
import { bookExpense, bookRevenue } from "../../common/accounts";
import type { SimContext } from "../../kernel/context";
import { ouStep, pushCapped } from "../../kernel/helpers";
import { gridRatings } from "../power/power-state";
import { demandClimate } from "./business-climate";
import { setStaffGoal } from "./staff-goals";

type DataCentre = Firms["datacenter"];
type Factory = Firms["factory"];

const computePriceByPhase: Record<MacroCycle["phase"], number> = { normal: 1, recession: 0.85, boom: 1.08 };
/**
 * Exports swing wider than compute prices do. The base of 290 units becomes about 209 in a
 * recession and 334 in a boom, before the climate and noise.
 */
const exportsByPhase: Record<MacroCycle["phase"], number> = { normal: 1, recession: 0.72, boom: 1.15 };
/**
 * Spreads a large server order out, so 150 units join the factory's orders as 60, 60 and 30 on
 * successive days.
 */
const serverUnitsPerDay = 60;

export function planIndustry(ctx: SimContext): void {
  const { datacenter, factory, powerplant } = ctx.S.firms;
  if (!datacenter.closed) planDataCentre(ctx, datacenter);
  if (!factory.closed) planFactory(ctx, factory);
  if (!datacenter.closed) retrofitCooling(ctx, datacenter);
  if (!powerplant.closed) planPowerPlant(ctx, powerplant);
}

function planDataCentre(ctx: SimContext, firm: DataCentre): void {
  growComputeMarket(ctx, firm);
  const running = throttleForPrice(ctx, firm);
  // learnGridLimit also clears the day's shedding counters, so it may run just once per plan. With
  // a demand of 120, an itCap of 100, a limit of 100 and nothing throttled, the wanted load is 97.
  firm.itLoadWant = Math.min(firm.demand, 0.97 * firm.itCap, learnGridLimit(firm)) * running;
  firm.util = firm.itLoadWant / firm.itCap;
  pushCapped(firm.utilHist, firm.util, 14);
  firm.capacity = firm.itCap;
  setStaffGoal(firm, 0.72 + 0.25 * firm.util, 0.85);
}

function growComputeMarket(ctx: SimContext, firm: DataCentre): void {
  const { S: state, rngE } = ctx;
  firm.growNoise = ouStep(firm.growNoise ?? 0, 0, 0.2, 0.004, 1, rngE);
  let growth = 0.0105 + firm.growNoise + 0.012 * (state.econ.tech.mult.datacenter - 1);
  // `boom` counts the days left. A new boom is drawn after today's growth is set, so its extra
  // 0.02 starts with the next plan.
  if (firm.boom > 0) {
    growth += 0.02;
    firm.boom--;
  } else if (rngE.chance(0.02)) {
    firm.boom = Math.round(rngE.range(5, 10));
    ctx.story("compute_boom", { days: firm.boom });
  }
  if (state.power.lastShortageHours > 2) growth -= 0.004;
  firm.demand = clamp(firm.demand * (1 + growth), 5, 400);

  firm.priceNoise = ouStep(firm.priceNoise ?? 0, 0, 0.08, 0.02, 1, rngE);
  const world = 1 + 0.05 * (state.atm.bg.W - 1);
  firm.computePrice = clamp(150 * (1 + firm.priceNoise) * world * computePriceByPhase[state.macro.phase], 100, 300);
}

/** The share of its servers that it keeps running, once power eats nearly all that they earn. */
function throttleForPrice(ctx: SimContext, firm: DataCentre): number {
  const powerPrice = ctx.S.power.price;
  const costShare = (powerPrice * firm.pue) / firm.computePrice;
  // At a compute price of 150 and a pue of 1.2, power at 100 takes 0.8 of the earnings and nothing
  // is cut; at 150 it takes 1.2 and running falls to 0.6.
  const running = clamp(1 - 1.6 * (costShare - 0.95), 0.4, 1);
  // `throttle` still holds the last plan's figure here, so the story is told when the cut first
  // passes 15% and not again while it lasts.
  if (running < 0.85 && (firm.throttle ?? 0) < 0.15) {
    ctx.story("dc_throttle", { firm, pct: Math.round(100 * (1 - running)), price: powerPrice });
  }
  firm.throttle = roundTo(1 - running, 2);
  return running;
}

/** After a day of shedding it plans for what it really got; then it feels its way back up. */
function learnGridLimit(firm: DataCentre): number {
  const { shedToday = 0, shedHours = 0, gotSum = 0, itCap, gridLimit = itCap } = firm;
  const served = shedHours > 0 ? gotSum / shedHours : itCap;
  // If 240 was served over 4 shed hours, the average is 60 and the limit drops to 57. Calm days
  // then lift it to 63.7, 71.07 and so on, up to itCap.
  firm.gridLimit = shedToday > 0.5 ? Math.max(3, 0.95 * served) : Math.min(itCap, 1.1 * gridLimit + 1);
  firm.shedToday = firm.shedHours = firm.gotSum = 0;
  return firm.gridLimit;
}

function retrofitCooling(ctx: SimContext, firm: DataCentre): void {
  if (firm.closedLoop || !ctx.hasLaw("cooling_water")) return;
  // Days are counted and paid for while the law holds, and the count is kept if it lapses.
  // Fourteen of them cost 336000 in all.
  firm.coolDays = (firm.coolDays ?? 0) + 1;
  bookExpense(firm, "closed-loop cooling retrofit", 24000);
  if (firm.coolDays < 14) return;
  firm.closedLoop = true;
  ctx.story("closed_loop_online", {});
}

function planFactory(ctx: SimContext, firm: Factory): void {
  const orders = takeOrders(ctx, firm);
  const stock = shipOrders(firm, orders);
  // Orders of 300, a backlog of 100 and a stock of 250 ask for 300 + 30 - 50 = 280 units. The
  // price is set after shipping, so today's units went at the previous one.
  const load = scheduleLines(ctx, firm, orders + 0.3 * firm.backlog - 0.5 * positivePart(stock - 150));
  firm.unitPrice = clamp(245 * ctx.S.market.goodsIndex * (1 + 0.1 * clamp01(firm.backlog / 500)), 180, 400);
  pushCapped(firm.orderHist, orders / Math.max(1, firm.capacity + firm.cap2), 14);
  setStaffGoal(firm, clamp(0.3 + 0.67 * load, 0.3, 0.97), 0.88);

  // The increment has to stay last in this chain, so that days count only under the law and before
  // the filters are in.
  if (firm.filters || !ctx.hasLaw("clean_air") || ++firm.filterDays < 7) return;
  firm.filters = true;
  bookExpense(firm, "filter installation", 90000);
  ctx.story("filters_installed", {});
}

/** Today's units: for export, for the shop in town, and for the data centre's new hall. */
function takeOrders({ S: state, rngE }: SimContext, firm: Factory): number {
  firm.expNoise = ouStep(firm.expNoise, 0, 0.12, 0.06, 1, rngE);
  const region = 290 * demandClimate(state) * exportsByPhase[state.macro.phase] * (1 + firm.expNoise);
  const tooDear = state.market.goodsIndex > 1.2 ? 0.95 : 1;
  firm.exportDemand = clamp(region * tooDear * state.econ.tech.mult.factory, 60, 1200);
  const servers = clamp(firm.serverOrders, 0, serverUnitsPerDay);
  firm.serverOrders -= servers;
  return firm.exportDemand + (firm.localOrders ?? 0) + servers;
}

/** Returns the units left in stock. Some of those who are kept waiting go elsewhere. */
function shipOrders(firm: Factory, orders: number): number {
  const stock = firm.inventory.computers ?? 0;
  const shipped = Math.min(stock, orders + firm.backlog);
  firm.inventory.computers = stock - shipped;
  // A stock of 200 against orders of 300 and a backlog of 100 leaves 200 units waiting, of which
  // 184 are still there tomorrow.
  firm.backlog = clamp(firm.backlog + orders - shipped, 0, 3000) * 0.92;
  bookRevenue(firm, "computer sales", shipped * firm.unitPrice);
  return stock - shipped;
}

/** Fills the first line before the second, and returns the load on what its staff can run. */
function scheduleLines(ctx: SimContext, firm: Factory, unitsWanted: number): number {
  const { weather } = ctx.S;
  const staffing = clamp(firm.employees / Math.max(1, 0.72 * firm.jobs), 0.2, 1);
  const capacity = (firm.capacity + firm.cap2) * staffing;
  const load = clamp(unitsWanted / Math.max(1, capacity), 0.2, 1);
  const smog = ctx.hasLaw("clean_air") && !firm.filters && weather.smogAlert ? 0.7 : 1;
  const heat = ctx.hasLaw("heat_measures") && weather.heatwave ? 0.9 : 1;
  const allowed = staffing * smog * heat;
  const line1 = firm.capacity * staffing;
  const line2 = firm.cap2 * staffing;
  // Take lines of 300 and 200, staffing of 0.75 and 300 units wanted. The staffed capacity is 375
  // and the load 0.8. Line one is full, so util is 0.75; line two makes 75 of its 150, so util2 is
  // 0.375. Multiplying by the staffing turns a share of the staffed line into a share of the whole
  // line.
  firm.util = clamp01(Math.min(1, (load * capacity) / Math.max(1, line1)) * allowed);
  firm.util2 = line2 > 0 ? clamp01((positivePart(load * capacity - line1) / line2) * allowed) : 0;
  return load;
}

function planPowerPlant(ctx: SimContext, firm: Firms["powerplant"]): void {
  if (!firm.scrubbers && ctx.hasLaw("clean_air") && ++firm.scrubberDays >= 9) {
    firm.scrubbers = true;
    bookExpense(firm, "scrubber installation", 260000);
    ctx.story("scrubbers_installed", {});
  }
  firm.maintDeferred = firm.status === "struggling" && firm.cash < 200000;
  firm.capacity = gridRatings.unit1 + (ctx.projectBuilt("coal_expansion") ? gridRatings.unit2 : 0);
  // settleFirm swaps `acc` for an empty one, so the day's output has to be read before that.
  // Running at half its capacity gives a goal of 0.79.
  setStaffGoal(firm, 0.62 + 0.34 * clamp01(firm.acc.out / hoursPerDay / Math.max(1, firm.capacity)), 0.9);
}
