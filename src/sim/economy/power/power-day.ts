// The grid's midnight: the price of coal, the region's prices, the local price, and the day's line in the history.

import type { PowerDay, PowerState } from "../../../api/power";
import { clamp, positivePart, roundTo } from "../../../core/math";
import { hoursPerDay, simDay } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import { ouStep, pushCapped } from "../../kernel/helpers";
import { coalMarginalCost } from "./coal-plant";
import { gridRatings, newPowerState } from "./power-state";

export function initPower(ctx: SimContext): void {
  ctx.S.power = newPowerState();
}

/**
 * The order matters. The local price reads the coal price, through the plant's marginal cost, and
 * the import price, so both must move first. Closing comes last because it zeroes the day's
 * counters, which the local price still needs. The entry is dated one day back, as the clock has
 * already passed midnight.
 */
export function powerDaily(ctx: SimContext): void {
  moveCoalPrice(ctx);
  moveRegionalPrices(ctx);
  moveLocalPrice(ctx);
  closeDay(ctx.S.power, simDay(ctx) - 1);
}

function moveCoalPrice(ctx: SimContext): void {
  const { S: state, rngE } = ctx;
  const { power, atm } = state;
  power.coalNoise = ouStep(power.coalNoise, 0, 0.12, 0.035, 1, rngE);
  // The chance is drawn only while no strike runs, so strikes cannot overlap or extend each other.
  // One that starts at 6 counts 6, 5, 4 and so on, and raises the price on six midnights.
  const strikeBegins = power.mineStrike <= 0 && rngE.chance(0.012);
  power.mineStrike = strikeBegins ? Math.round(rngE.range(4, 9)) : positivePart(power.mineStrike - 1);
  const strike = power.mineStrike > 0 ? 1.4 : 1;
  power.coalPrice = clamp(72 * (1 + 0.08 * (atm.bg.W - 1)) * (1 + power.coalNoise) * strike, 35, 250);
  if (strikeBegins) ctx.story("mine_strike", { days: power.mineStrike });
}

function moveRegionalPrices(ctx: SimContext): void {
  const { power, weather, atm } = ctx.S;
  power.regionalNoise = ouStep(power.regionalNoise, 0, 0.15, 0.05, 1, ctx.rngE);
  const pressure = (0.18 * positivePart(weather.tempAnom)) / 5 + (weather.heatwave ? 0.2 : 0) + 0.15 * weather.drought;
  const tax = ctx.hasLaw("carbon_tax") ? 0.12 : 0;
  // With `atm.bg.W` at 1 and no noise, pressure or tax this gives 47, and so an import price of
  // 1.3 * 47 + 12 = 73.1. Importing therefore costs more than exporting earns.
  power.exportPrice = clamp(47 * (1 + 0.1 * (atm.bg.W - 1)) * (1 + power.regionalNoise + pressure + tax), 20, 300);
  power.importPrice = 1.3 * power.exportPrice + 12;
}

/** The price goes halfway to the plant's cost and margin; a tight grid, imports or a shortage raise that. */
function moveLocalPrice(ctx: SimContext): void {
  const { power } = ctx.S;
  const firmSupply = power.coalAvailMW + gridRatings.imports + 0.3 * (power.solarMW + power.windMW);
  // Up to 0.8 a tight grid adds nothing. A peak of 139.5 MW against 155 MW of firm supply gives
  // 0.9, which raises the target by 22%.
  const tightness = power.peakToday / Math.max(1, firmSupply);
  let target = (1.15 * coalMarginalCost(ctx) + 7) * (1 + 2.2 * positivePart(tightness - 0.8));
  if (power.shortageHoursToday > 0) target = Math.max(target, 1.1 * power.importPrice);
  if (power.importHoursToday > 2) target = Math.max(target, (target + power.importPrice) / 2);
  power.price += (clamp(target, 20, 450) - power.price) * 0.5;
  // The cap comes after the halfway step, so it binds at once however high the price was. It must
  // also come before the retail price, which follows the capped figure.
  if (ctx.hasLaw("price_cap")) power.price = Math.min(power.price, 1.15 * power.basePrice);
  power.retail = 0.05 + (1.3 * power.price) / 1000;
}

function closeDay(power: PowerState, day: number): void {
  const entry: PowerDay = {
    day,
    demand: roundTo(power.demandToday / hoursPerDay, 1),
    peak: roundTo(power.peakToday, 1),
    price: roundTo(power.price, 1),
    shortage: power.shortageHoursToday,
    renew: roundTo(power.renewToday / Math.max(1, power.demandToday), 3),
  };
  pushCapped(power.history, entry, 60);
  pushCapped(power.peakWeek, power.peakToday, 7);
  pushCapped(power.shortageHoursWeek, power.shortageHoursToday, 7);
  power.lastShortageHours = power.shortageHoursToday;
  // This must stay last, since the entry and the weekly lists above read these counters.
  // Yesterday's shortage hours live on in `lastShortageHours`.
  power.peakToday = power.shortageHoursToday = power.importHoursToday = power.renewToday = power.demandToday = 0;
}
