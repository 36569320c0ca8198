// One firm's day is summed up: its books become cash, debt and a status. A firm that runs out of cash always
// borrows; it fails only when its losses last and its debt outgrows its takings.

import type { Firm, FirmStatus } from "../../../api/firms";
import type { PowerState } from "../../../api/power";
import { clamp, meanOf, roundTo, totalOf } from "../../../core/math";
import { simDay } from "../../../core/time";
import { bookExpense, newFirmAccounts, roundValues, sumValues } from "../../common/accounts";
import { bookTown } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import { openJobs } from "../../people/citizens/jobs";
import { dailyInterest } from "./business-climate";
import { closeFirm, reopenFirm } from "./closures";
import { closureReason, noteCostBlow } from "./cost-blows";

/**
 * Has to stay at 14 or more, since settleFirm averages the last 14 revenues of this history.
 */
const historyDays = 60;

/** The debt that the bank bears whatever the takings: by the firm's id, else by its kind. */
// biome-ignore format: table
const creditById: Record<string, number | undefined> = {
  powerplant: 4000000, datacenter: 2000000, factory: 900000, mine: 1200000, crestline: 1500000,
};
/**
 * Read when the firm's id has no entry above; the 1e9 for civic firms puts their debt limit out of
 * practical reach.
 */
const creditByKind: Record<string, number | undefined> = { industry: 1500000, civic: 1e9 };
const smallFirmCredit = 90000;

/** `wages` is what its staff earned on the day that ended. */
export function settleFirm(ctx: SimContext, firm: Firm, wages: number): void {
  const today = simDay(ctx);
  // The obligations must be booked before closeBooks adds up the lines, and the loan comes last
  // because it is sized on the cash left after the day's profit.
  bookObligations(ctx.S, firm, wages);
  closeBooks(ctx.S, firm);
  if (firm.playerOwned) ctx.ownerSettle(firm);
  borrowOrRepay(firm);

  const expenseLines = firm.acc.exp;
  firm.acc = newFirmAccounts();
  pushCapped(firm.weekProfit, firm.profit, 7);
  firm.lossStreak = firm.profit < 0 ? firm.lossStreak + 1 : 0;
  // Today is not in this mean, as recordDay runs at the end. A mean of zero gives way to today's
  // revenue, and 1000 is the floor.
  const typicalRevenue = Math.max(1000, meanOf(firm.history.revenue.slice(-14)) || firm.revenue);
  noteCostBlow(firm, expenseLines, typicalRevenue, today);
  // Taken after the day's borrowing and kept once set, as the mark that statusOf measures the debt
  // against.
  firm.debt0 ??= firm.debt;

  const prev = firm.status;
  firm.status = statusOf(firm, typicalRevenue);
  if (firm.status !== prev) ctx.story("firm_status", { firm, prev });
  if (firm.status === "bankrupt") {
    firm.closedWhy = closureReason(firm, today);
    closeFirm(ctx, firm);
  }
  driftWage(ctx.S, firm);
  recordDay(firm, firm.profit, firm.employees);
}

/** It still pays for the work that was done before it closed, and waits for its day. */
export function settleClosedFirm(ctx: SimContext, firm: Firm, wages: number): void {
  // The wages come straight off the cash and no loan is taken, so the cash of a closed firm can
  // sink below zero.
  firm.cash -= wages;
  firm.revenue = firm.output = 0;
  firm.expenses = wages;
  firm.profit = firm.revenue - wages;
  firm.acc = newFirmAccounts();
  firm.breakdown = { revenue: {}, expenses: roundValues({ wages }) };
  recordDay(firm, 0, 0);

  const today = simDay(ctx);
  if (firm.noReopen || today < firm.reopenDay) return;
  if (firm.id === "datacenter" && isGridShaky(ctx.S.power)) firm.reopenDay = today + 5;
  else reopenFirm(ctx, firm);
}

function isGridShaky({ shortageHoursWeek, coalAvailMW, capacityMW }: PowerState): boolean {
  // With a capacity of 200, coal for less than 120 counts as shaky even in a week without
  // shortages. The data centre then waits five more days before it is looked at again.
  return shortageHoursWeek.some((hours) => hours > 0) || coalAvailMW < 0.6 * capacityMW;
}

function bookObligations(state: SimState, firm: Firm, wages: number): void {
  const { debt, lobbyToday = 0, finesToday = 0 } = firm;
  bookExpense(firm, "wages", wages);
  if (debt > 0) bookExpense(firm, "interest", dailyInterest * debt);
  if (lobbyToday > 0) {
    bookExpense(firm, "lobbying", lobbyToday);
    firm.lobbySpent += lobbyToday;
    firm.lobbyToday = 0;
  }
  if (finesToday > 0) {
    bookExpense(firm, "fines", finesToday);
    firm.finesToday = 0;
  }
  // Read after today's fines are booked, so that the town is credited with the whole line.
  const { "carbon tax": carbonTax, fines } = firm.acc.exp;
  if (carbonTax) bookTown(state, "carbonTax", carbonTax);
  if (fines) bookTown(state, "fines", fines);
}

function closeBooks(state: SimState, firm: Firm): void {
  const { acc } = firm;
  firm.revenue = sumValues(acc.rev);
  firm.expenses = sumValues(acc.exp);
  // Only a gain is taxed. Revenue of 10000, expenses of 6000 and a rate of 10% give a tax of 400,
  // expenses of 6400 and a profit of 3600.
  if (firm.revenue > firm.expenses) {
    const tax = (firm.revenue - firm.expenses) * state.gov.businessTax;
    bookExpense(firm, "business tax", tax);
    bookTown(state, "businessTax", tax);
    firm.expenses += tax;
  }
  firm.profit = firm.revenue - firm.expenses;
  firm.cash += firm.profit;
  firm.breakdown = { revenue: roundValues(acc.rev), expenses: roundValues(acc.exp) };
  firm.output = acc.out;
  firm.emissions = { co2: roundTo(acc.co2, 1), aqi: roundTo(acc.pm + 10 * acc.chem, 1), ch4: 0 };
  firm.waterUseML = roundTo(acc.water, 1);
}

function borrowOrRepay(firm: Firm): void {
  const { cash, debt, expenses } = firm;
  let loan = 0;
  // Covers the hole and leaves a cushion: cash of -2000 with expenses of 4000 borrows 10000 and
  // ends the day at 8000.
  if (cash < 0) loan = Math.max(5000, 2 * expenses) - cash;
  else if (debt > 0 && cash > 12 * expenses) loan = -Math.min(debt, cash - 10 * expenses, 0.05 * debt + 1000);
  firm.debt += loan;
  firm.cash += loan;
}

function statusOf(firm: Firm, typicalRevenue: number): FirmStatus {
  const { id, kind, lot, cash, debt, debt0 = debt, capexDebt = 0, expenses, lossStreak } = firm;
  // A shop that takes 2000 a day and has no capexDebt may owe 45 x 2000 + 90000 = 180000.
  const debtLimit = capexDebt + 45 * typicalRevenue + (creditById[id] ?? creditByKind[kind] ?? smallFirmCredit);
  if (debt > debtLimit && lossStreak >= 5) return "bankrupt";
  const shortOfCash = cash < 3 * expenses;
  // A business on a lot gives up sooner, if it has never got ahead of its first loan.
  const outOfPatience = !!lot && kind !== "civic" && lossStreak >= (kind === "industry" ? 10 : 6);
  // All three must hold: six losing days in a row (ten for industry), less than three days of
  // expenses in cash, and at most 2% of debt0 paid off.
  if (outOfPatience && shortOfCash && debt >= 0.98 * debt0) return "bankrupt";
  return totalOf(firm.weekProfit) < 0 || lossStreak >= 3 || shortOfCash ? "struggling" : "ok";
}

/** Wages follow prices, and rise a little more when hands are scarce. */
function driftWage(state: SimState, firm: Firm): void {
  const scarcity = state.stats.unemployment < 0.05 && openJobs(state) > 6 ? 0.0015 : 0;
  const hardship = firm.status === "struggling" ? 0.001 : 0;
  // A wage of 100 with daily inflation of 0.001 and scarce hands rises to 100.21, or to 100.11 if
  // the firm is struggling.
  firm.wage = clamp(firm.wage * (1 + 0.6 * state.market.inflationDaily + scarcity - hardship), 50, 800);
}

function recordDay({ history, cash, revenue }: Firm, profit: number, employees: number): void {
  pushCapped(history.cash, Math.round(cash), historyDays);
  pushCapped(history.profit, Math.round(profit), historyDays);
  pushCapped(history.revenue, Math.round(revenue), historyDays);
  pushCapped(history.employees, employees, historyDays);
}
