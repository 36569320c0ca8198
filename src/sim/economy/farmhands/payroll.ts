// Midnight on the farm: yesterday's hands are paid in whole pennies from the player's money, and each then decides
// whether to stay and whether to turn up in the morning.

import type { Farmhand, FarmhandReceipt } from "../../../api/growth";
import type { Citizen } from "../../../api/people";
import { clamp, clamp01, finiteOr, roundTo, totalOf } from "../../../core/math";
import { moneyText } from "../../../core/text";
import { changeMood, citizenById } from "../../common/citizens-state";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import { openJobs } from "../../people/citizens/jobs";
import { addLog } from "../../people/citizens/life-log";
import { townAverageWage, worksOnFarm } from "./crew";
import type { WageDue } from "./farmhands-state";
import { removeFarmhand } from "./hiring";

/** Dollars. */
export type FarmPayroll = Record<"wages" | "tax" | "net", number>;

/** Above this AQI the farm is a wretched place to work. */
const sickeningAir = 110;

/**
 * Expects the clock to stand on the new day already, and settles the one before. Each hand goes
 * through payment, the closing of the workday and the plan for tomorrow, in that order, because
 * the decision to quit depends on whether the wage was paid.
 */
export function payFarmhands(ctx: SimContext): FarmPayroll {
  const { farmhands, farmToday } = ctx.S;
  const day = ctx.time().day - 1;
  // A day is marked as settled before any money moves, so a second call for the same or an earlier
  // day pays nothing.
  if (farmhands.payrollDay !== null && farmhands.payrollDay >= day) return { wages: 0, tax: 0, net: 0 };
  farmhands.payrollDay = day;

  // Those who have left are paid first and so have first call on the purse. Their dues are then
  // dropped whether or not the money sufficed; only dues of a later day stay.
  const receipts = farmhands.pendingPay.filter((due) => due.day <= day).map((due) => payWage(ctx, due));
  farmhands.pendingPay = farmhands.pendingPay.filter((due) => due.day > day);
  const unpaid: Farmhand[] = [];
  for (const hand of [...farmhands.hands]) {
    const receipt = hand.present ? payWage(ctx, { ...hand, day }) : null;
    if (receipt) receipts.push(receipt);
    // This must come before removeFarmhand, which would otherwise queue another wage for a hand
    // who was just paid.
    hand.present = false;
    hand.lastPayDay = day;
    const citizen = citizenById(ctx.S, hand.cid);
    if (!worksOnFarm(citizen)) {
      removeFarmhand(ctx, hand, "left the farm", true);
      continue;
    }
    if (receipt) closeWorkday(hand, citizen, receipt.paid);
    // closeWorkday has just updated the count, so 1 means the first miss in a row. A day off gives
    // no receipt and leaves the count alone.
    if (receipt && hand.unpaid === 1) unpaid.push(hand);
    planTomorrow(ctx, hand, citizen);
  }
  if (unpaid.length > 0) {
    ctx.emit("farmhand_unpaid", {
      names: unpaid.map(({ name }) => name),
      owed: totalOf(unpaid.map(({ wage }) => wage)),
    });
  }

  // Whole pennies are added and divided once, so 9500 + 5 gives 95.05 without the drift of adding
  // fractions.
  const dollars = (field: `${"gross" | "tax" | "net"}Pennies`) => totalOf(receipts.map((each) => each[field])) / 100;
  const wages = dollars("grossPennies");
  farmhands.payrollToday = wages;
  farmhands.payrollTotal = roundTo(farmhands.payrollTotal + wages, 2);
  pushCapped(farmhands.hist, Math.round(wages), 30);
  if (wages > 0) farmToday.wages = (farmToday.wages ?? 0) + wages;
  return { wages, tax: dollars("taxPennies"), net: dollars("netPennies") };
}

/** All of the wage or none of it. */
function payWage(ctx: SimContext, { cid, name, wage, day }: WageDue): FarmhandReceipt {
  const { player, gov, farmhands } = ctx.S;
  const citizen = citizenById(ctx.S, cid);
  const owed = Math.round(wage * 100);
  const purse = Math.round(player.money * 100);
  // A wage of zero, one that is not a finite number, or a purse that is short by a penny all count
  // as unpaid.
  const paid = !!citizen && owed > 0 && Number.isSafeInteger(owed) && Number.isSafeInteger(purse) && purse >= owed;
  const grossPennies = paid ? owed : 0;
  const taxPennies = Math.round(grossPennies * clamp01(finiteOr(gov.taxRate)));
  // The net is what the rounded tax leaves, so both always add up to the gross. At 12%, 5 pennies
  // split into 1 and 4.
  const netPennies = grossPennies - taxPennies;
  // biome-ignore format: table
  const receipt = {
    day, cid, name, owed: owed / 100, paid, gross: grossPennies / 100, tax: taxPennies / 100, net: netPennies / 100,
    grossPennies, taxPennies, netPennies,
  };
  // Missed wages get a receipt too, with the sum owed and a gross of 0.
  pushCapped(farmhands.receipts, receipt, 120);
  if (!citizen) return receipt;

  citizen.lastFarmPay = { ...receipt };
  if (paid) {
    player.money = (purse - owed) / 100;
    citizen.savings += receipt.net;
    citizen.lastIncome = (citizen.lastIncome ?? 0) + receipt.gross;
  }
  const payslip = `received ${moneyText(receipt.net)} after ${moneyText(receipt.tax)} tax from the farmer at midnight`;
  addLog(ctx, citizen, paid ? payslip : "received no farm wage: the farmer could not pay");
  return receipt;
}

function closeWorkday(hand: Farmhand, citizen: Citizen, paid: boolean): void {
  hand.unpaid = paid ? 0 : hand.unpaid + 1;
  changeMood(citizen, paid ? 0.02 : -0.12);
  hand.days++;
  // Each day worked, paid or not, closes 0.6% of the gap to 1: a skill of 0.5 becomes 0.503. Hand
  // and citizen are set to the same value.
  hand.skill = citizen.skill = roundTo(hand.skill + 0.006 * (1 - hand.skill), 3);
}

function planTomorrow(ctx: SimContext, hand: Farmhand, citizen: Citizen): void {
  citizen.wage = hand.wage;
  // Nothing is lost up to an AQI of 110; 150 costs 0.015 and 190 or more the full 0.03. It comes
  // first so that quitting and turning up both feel today's air.
  changeMood(citizen, -0.03 * clamp01((ctx.S.stats.farmAQI7 - sickeningAir) / 80));
  const why = reasonToQuit(ctx, hand, citizen);
  // A reliability of 0.9 with a mood of 0.5 gives a chance of 0.9 * 0.925, about 0.83.
  if (why) removeFarmhand(ctx, hand, why);
  else hand.present = citizen.state !== "hospital" && ctx.rngE.chance(hand.reliability * (0.85 + 0.15 * citizen.mood));
}

/**
 * The first reason that applies wins. Going unpaid twice is certain to end it, a better job
 * depends on openings and a draw, and a mood under 0.28 leads to quitting one time in five.
 */
function reasonToQuit(ctx: SimContext, hand: Farmhand, citizen: Citizen): string | null {
  if (hand.unpaid >= 2) return "quit the farm after going unpaid";
  if (openJobs(ctx.S) > 0 && ctx.rngE.chance(poachingChance(ctx, hand))) {
    return "left the farm for a better-paid job in town";
  }
  if (citizen.mood >= 0.28 || !ctx.rngE.chance(0.2)) return null;
  return ctx.S.stats.farmAQI7 > sickeningAir
    ? "quit: the air on the farm was making them sick"
    : "quit the farm, fed up";
}

function poachingChance(ctx: SimContext, { wage, skill, hiredDay }: Farmhand): number {
  const justHired = ctx.time().day - hiredDay < 3;
  // A town average of 160 against a wage of 100, with a skill of 0.5, gives 0.006 a day, or 0.0018
  // in the first three days. The clamp limits how far the wage alone can move it.
  return 0.006 * clamp(townAverageWage(ctx.S) / wage / 1.6, 0.4, 2.5) * (0.5 + skill) * (justHired ? 0.3 : 1);
}
