// The close of the market day, after the firms have settled: it sets the price factors, lets the trucks' exhaust into
// the air, and writes the day's report.

import type { TradeDaySummary, TransportReport, TruckExhaustReport } from "../../../api/trade";
import { roundQuarter } from "../../../core/math";
import { hoursPerDay } from "../../../core/time";
import { fixedBuilding } from "../../../core/valley/buildings";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import type { FreightState } from "../freight/freight-state";
import { roundStaples, zeroStaples } from "../staples/staples";
import { supplyEpisode } from "./supply-news";
import { shipmentDelays, stapleGoods, supermarketReport, supplierReport } from "./supply-picture";
import { haulingNote } from "./supply-words";
import type { TradeDayReport } from "./trade-effects-state";
import { emittedKeysCap, newTradeEffects, tradeHistoryCap } from "./trade-effects-state";

/** What a truck gives off in an hour on the valley's roads. */
const truckExhaust = { co2PerHour: 1.5, aqiPerHour: 0.35, tonnesPerHour: 0.03 };
/**
 * This limits only the ids listed in the report. The count of missed homes is taken from the full
 * list.
 */
const missedIdsShown = 8;

export function initTradeEffects(ctx: SimContext): void {
  ctx.S.tradeEffects = newTradeEffects();
}

/**
 * Closes a day once. The goods are worked out first, then the factors and the news follow from
 * them, and the report is built last. The exhaust is released while the report is being built, so
 * a second run would repeat a side effect as well as a record.
 */
export function closeTradeDay(ctx: SimContext): void {
  const { S: state } = ctx;
  const effects = state.tradeEffects;
  const { day, totalHours: now } = ctx.time();
  // A second call on the same day stops here, before it can count the episode again or add another
  // line to the history.
  if (effects.settledDay === day) return;
  // One reading of the goods serves the factors, the news and the report, so the three agree with
  // each other.
  const goods = stapleGoods(state, now);
  for (const { item, factor } of goods) effects.factors[item] = factor;
  supplyEpisode(effects, day, goods);

  const missedIds = Object.keys(effects.missedHomes);
  const shortages = state.localMarket.book?.shortages;
  // The factors are copied, so the next close can change the live ones without altering this
  // report. The shortages may be absent when the local market has no book yet; then nobody is
  // unfed and no home is under cover.
  const report: TradeDayReport = {
    day,
    factors: { ...effects.factors },
    goods,
    delays: shipmentDelays(state, now),
    missedHomes: missedIds.length,
    missedIds: missedIds.slice(0, missedIdsShown),
    unfed: roundStaples(shortages?.unfed ?? zeroStaples(), 4),
    underCover: Object.keys(shortages?.homes ?? {}).length,
    supplier: supplierReport(state.regional),
    firm: supermarketReport(state),
    transport: haulingFees(state.freight, now - hoursPerDay, now),
    emissions: truckLegEmissions(ctx, day, now),
  };
  // The full report is kept only for the latest day. The history gets a short summary and holds at
  // most 90 of them.
  effects.last = report;
  pushCapped(effects.history, summaryOf(report), tradeHistoryCap);
  effects.settledDay = day;
}

/** All of a leg's exhaust is left at the supermarket's door. */
export function exhaustReport(legs: TruckExhaustReport["legs"], lead: string): TruckExhaustReport {
  const [x, z] = fixedBuilding("supermarket").door;
  // Summing from 0 lets an empty list of legs give 0 hours, which the report shown before the
  // first close depends on.
  const hours = legs.reduce((sum, leg) => sum + leg.hours, 0);
  const note = `${lead} Off-map driving is not counted in the valley air.`;
  return { hours, legs, ...truckExhaust, x, z, source: "regional_truck_local_leg", note };
}

/** The last day's hours on the valley's roads. A leg that spans midnight is counted in two parts. */
function truckLegEmissions(ctx: SimContext, day: number, now: number): TruckExhaustReport {
  const { freight, tradeEffects } = ctx.S;
  const legs: TruckExhaustReport["legs"] = [];
  const dayBegan = now - hoursPerDay;
  for (const { id, item, carrierId, status, localAt, deliverAt } of freight.shipments) {
    // Legs without both hours, legs that ended by the start of the day and cancelled loads add
    // nothing.
    if (localAt === null || deliverAt === null || deliverAt <= dayBegan || status === "cancelled") continue;
    // This is the overlap of the leg with the last 24 hours. A leg from 23 to 24.5 gives 24 - 23 =
    // 1 hour at the close at hour 24, and 24.5 - 24 = 0.5 at the close at hour 48. A leg that has
    // yet to begin gives a negative number and is dropped below.
    const hours = roundQuarter(Math.min(deliverAt, now) - Math.max(localAt, dayBegan));
    // The day is part of the key, so the second half of a leg across midnight is not mistaken for
    // the half already counted.
    const key = `${id}@${day}`;
    if (hours < 0.25 || tradeEffects.emitted.includes(key)) continue;
    pushCapped(tradeEffects.emitted, key, emittedKeysCap);
    legs.push({ shipmentId: id, item, hours, carrierId });
  }
  const report = exhaustReport(legs, "Trucks on the Dazediraz road leave their exhaust at the Harvest Market door.");
  // The rates are per hour and are the same for every leg; each leg passes its own hours, and all
  // of them use the one door position.
  for (const { hours } of legs)
    ctx.addEmission(report.x, report.z, { co2: report.co2PerHour, aqi: report.aqiPerHour }, hours);
  return report;
}

/** The fees paid at pickups from `from` until just before `to`. */
function haulingFees({ shipments }: FreightState, from: number, to: number): TransportReport {
  const byBuyer = new Map<string, number>();
  let total = 0;
  for (const { paid, pickupAt, buyerId, feePennies } of shipments) {
    // The start of the window counts and its end does not, so a pickup exactly at midnight belongs
    // to the next day and two closes in a row neither skip a fee nor count it twice.
    if (pickupAt === null || pickupAt < from || pickupAt >= to || !paid) continue;
    const buyer = buyerId || "buyer";
    byBuyer.set(buyer, (byBuyer.get(buyer) ?? 0) + feePennies);
    total += feePennies;
  }
  // The map becomes a plain object because the report is kept in the saved state, and JSON would
  // write a Map as an empty object.
  return { feePennies: total, byBuyer: Object.fromEntries(byBuyer), note: haulingNote(total) };
}

function summaryOf({
  day,
  factors,
  missedHomes,
  underCover,
  transport,
  emissions,
  firm,
  supplier,
}: TradeDayReport): TradeDaySummary {
  // The factors are copied again so that the history and the full report do not share one object.
  return {
    day,
    factors: { ...factors },
    missedHomes,
    underCover,
    feePennies: transport.feePennies,
    emissionHours: emissions.hours,
    stapleSales: firm.stapleSales,
    stapleImports: firm.stapleImports,
    supplierCashPennies: supplier.cashPennies,
  };
}
