// A day's lobbying on every pending bill. A firm spends a share of its cash, and the groups spend what the times
// bring in. Too much company money gets into the paper and turns the town against its side.

import type { Firm } from "../../../api/firms";
import type { Bill } from "../../../api/politics";
import { ownValue } from "../../../core/json";
import { clamp01 } from "../../../core/math";
import { addLobbyMoney, pendingBills, projectUnderWay } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { firmStances, lobbyGroupNames } from "./lobby-table";
import { playerLobbyName } from "./support";
import { daysSince, given, openFirm } from "./town-figures";

/** A firm with less keeps its money. */
const leastCashToLobby = 60_000;
/**
 * In dollars, for and against added together. A total of exactly this much stays out of the paper.
 */
const disclosedAbove = 45_000;

/**
 * The order counts: disclosure comes last, so that it sees the money the day has just brought in.
 */
export function lobbyDay(ctx: SimContext): void {
  for (const bill of pendingBills(ctx.S)) {
    // Spenders in this set are passed over in both loops below, so they do not also lobby by the
    // tables.
    const playersFirms = ctx.ownerLobby(bill);
    ctx.huntLobby(bill);
    for (const [spender, stance] of Object.entries(bill.def?.interests ?? {})) {
      if (stance && !playersFirms?.has(spender)) spendOwnInterest(ctx.S, bill, spender, stance);
    }
    // A spender named both in the bill's own interests and in this table pays through both loops.
    for (const [spender, stances] of Object.entries(firmStances)) {
      const stance = ownValue(stances, bill.id);
      if (stance && !playersFirms?.has(spender)) spendStandingInterest(ctx.S, bill, spender, stance);
    }
    if (bill.id === "cooling_water") coolingFight(ctx, bill);
    discloseHeavyLobbying(ctx, bill);
  }
}

/** An interest that the bill's own definition names. */
function spendOwnInterest(state: SimState, bill: Bill, spender: string, stance: number): void {
  const { investor = "Investors", lobbyBudget = 3000, coalitionExtra = 0 } = bill.def ?? {};
  if (spender === "investor") {
    addLobbyMoney(bill, investor, lobbyBudget * stance);
  } else if (spender === "union") {
    addLobbyMoney(bill, lobbyGroupNames.union, 300 * stance * unionAlarm(state));
  } else if (spender === "coalition") {
    addLobbyMoney(bill, lobbyGroupNames.coalition, (250 + 1500 * smogAlarm(state) + coalitionExtra) * stance);
  } else {
    const firm = openFirm(state, spender);
    // Cash of 1,000,000 gives 2,000 dollars before the stance; the cap of 5,000 is reached at
    // 2,500,000.
    if (firm && firm.cash > leastCashToLobby) firmSpends(firm, bill, Math.min(firm.cash * 0.002, 5000) * stance);
  }
}

function spendStandingInterest(state: SimState, bill: Bill, spender: string, stance: number): void {
  if (spender === "union") {
    addLobbyMoney(bill, lobbyGroupNames.union, 350 * stance * unionAlarm(state));
  } else if (spender === "coalition") {
    // With an AQI of 100 and a `dT` of 0.5 this is 250 + 900 + 450 = 1,600 dollars, of which a
    // stance of 0.8 spends 1,280.
    const dollars = 250 + 1800 * smogAlarm(state) + 900 * clamp01(state.atm.bg.dT);
    addLobbyMoney(bill, lobbyGroupNames.coalition, dollars * stance);
  } else if (spender === "baittackle" || spender === "charters") {
    // Here the spender is a use of land and not a firm's id, so each open firm on a built lot of
    // that use pays for itself.
    for (const { status, use, firmId } of Object.values(state.growth.lots)) {
      const firm = status === "built" && use === spender && firmId ? openFirm(state, firmId) : null;
      if (firm && firm.cash >= 5000) firmSpends(firm, bill, Math.min(firm.cash * 0.01, 600) * stance);
    }
  } else {
    const firm = openFirm(state, spender);
    if (!firm || firm.cash < leastCashToLobby) return;
    const urgency = spender === "datacenter" && bill.id === "coal_expansion" ? powerHunger(state) : 1;
    // The cap holds before stance and urgency. A data centre at the cap, with a stance of 0.7 and
    // an urgency of 2, spends 12,600.
    firmSpends(firm, bill, Math.min(firm.cash * 0.0025, 9000) * stance * urgency);
  }
}

/**
 * The sign is the side taken, so the firm's own tally adds up absolute amounts: money for one bill
 * and against another must not cancel out. `firm.cash` is left as it is here.
 */
function firmSpends(firm: Firm, bill: Bill, signedDollars: number): void {
  firm.lobbyToday = (firm.lobbyToday ?? 0) + Math.abs(signedDollars);
  addLobbyMoney(bill, firm.name, signedDollars);
}

/**
 * From 1 to 2: unemployment of 5% gives 1.5, and from 10% on it stays at 2.
 */
function unionAlarm({ stats }: SimState): number {
  return 1 + clamp01(stats.unemployment / 0.1);
}

/**
 * Nothing up to an AQI of 50, and full from 150.
 */
function smogAlarm({ stats }: SimState): number {
  return clamp01((stats.townAQI7 - 50) / 100);
}

/**
 * From 0.5 to 2. A shortage of 1.5 hours at a price of 80 gives 0.5 + 0.5 + 0.5 = 1.5.
 */
function powerHunger({ power }: SimState): number {
  return 0.5 + clamp01(power.lastShortageHours / 3) + given(power.price > 70, 0.5);
}

/** The data centre works on the council, then advertises, then threatens: a stage a day at most. */
function coolingFight(ctx: SimContext, bill: Bill): void {
  if (!openFirm(ctx.S, "datacenter")) return;
  const stage = bill.fight ?? 0;
  const age = daysSince(ctx, bill.proposedDay);
  // The `else if` chain allows one step a call. A bill proposed on day 10 with its vote on day 15
  // reaches the stages on days 11, 12 and 14.
  if (stage === 0 && age >= 1) {
    bill.fight = 1;
    ctx.story("cooling_fight", { bill, stage: 1 });
  } else if (stage === 1 && age >= 2) {
    bill.fight = 2;
    bill.campaign -= 0.04;
    ctx.story("cooling_fight", { bill, stage: 2 });
  } else if (stage === 2 && bill.voteDay - ctx.time().day <= 1) {
    bill.fight = 3;
    // This goes straight into the score of each councillor but the player.
    bill.councilBoost -= 0.04;
    ctx.story("cooling_fight", { bill, stage: 3, hall: !projectUnderWay(ctx.S, "datacenter_expansion") });
  }
}

function discloseHeavyLobbying(ctx: SimContext, bill: Bill): void {
  if (bill.disclosed) return;
  let total = 0;
  let balance = 0;
  // The keys are the names that money was booked under, not the ids of `firmStances`, hence the
  // comparison with `lobbyGroupNames`.
  for (const [spender, dollars] of Object.entries(bill.lobby)) {
    if (spender === playerLobbyName) continue;
    balance += dollars;
    // The groups count toward which side has more money, but not toward the company total.
    if (spender !== lobbyGroupNames.union && spender !== lobbyGroupNames.coalition) total += Math.abs(dollars);
  }
  if (total <= disclosedAbove) return;
  bill.disclosed = true;
  // The shift goes against the richer side. With firms at -30,000 and -20,000 and the coalition at
  // 10,000, the total is 50,000 and the balance -40,000, so the campaign gains 0.06.
  bill.campaign -= 0.06 * Math.sign(balance);
  ctx.story("lobby_disclosed", { bill, total });
}
