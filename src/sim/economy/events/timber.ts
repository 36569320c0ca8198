// The mill's fortunes: a second saw line when lumber stays dear, a lease on the hills when its woods run low, and a
// shrunken mill when they are gone.

import type { Firm } from "../../../api/firms";
import type { BillDef } from "../../../api/politics";
import { positivePart } from "../../../core/math";
import { counted } from "../../../core/text";
import { bookExpense, bookFirm } from "../../common/accounts";
import { bookTown } from "../../common/government";
import { defaultTimberForest } from "../../common/local-state";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { postNews } from "../../politics/news/post-news";
import { mayTable, stancesOf } from "./story-bills";

/**
 * Runs the sawmill's long-term changes once a day, from three sources: the price of lumber, the
 * trees that are left and the council's vote. The lasting facts live in econ.timber, and timberDay
 * copies the second line and the lease into the logging state. A second line is ordered after a
 * run of dear days and paid for in daily instalments until it starts. When the mill's woods run
 * low a lease is proposed, and leaseForestryHills adds the hills' trees to the mill's stock;
 * without a lease, a mill that has no trees left is held to a few workers.
 */
const line2Days = 7;
const line2Cost = 85000;
const line2Jobs = 6;

export function timberDay(ctx: SimContext): void {
  const { S: state } = ctx;
  const { logging } = state;
  const { timber } = state.econ;
  const mill = state.firms.lumbermill;
  logging.replant = ctx.hasLaw("reforestation");
  // These copies are made before the test for a closed mill, so they stay current even then. A
  // line finished later in this call reaches the logging state on the next day.
  logging.line2 = timber.line2;
  logging.leased = timber.leased;
  if (mill.closed) return;

  // A dear day adds one and any other day takes away two, but never below zero: five dear days and
  // one ordinary day leave 3. A missing index counts as 1, which is not dear.
  timber.highDays = (logging.lumberIndex ?? 1) > 1.22 ? timber.highDays + 1 : positivePart(timber.highDays - 2);
  // Ordering comes before installing, so the first instalment falls on the day of the order. A
  // line ordered on day 20 starts up on day 26, after seven payments.
  orderSecondLine(ctx, mill);
  installSecondLine(ctx, mill);
  askForLease(ctx, mill);
  shrinkWithoutTimber(ctx, mill);
  if (logging.replant) bookFirm(mill, "replanting crews & saplings", 13 * logging.perDay, true);
  if (timber.leased) bookTown(state, "forestryLease", 900);
}

/** The trees of the forestry hills, as the generated valley counts them. */
export function setTimberForest({ econ: { timber } }: SimState, trees: number): void {
  // The count freezes once the hills are leased, because leaseForestryHills has by then added it
  // to the mill's own stock.
  if (!timber.leased) timber.forestry0 = trees;
}

export function leaseForestryHills(ctx: SimContext): void {
  const { logging, econ, firms } = ctx.S;
  const { timber } = econ;
  timber.leased = logging.leased = true;
  // The original and the remaining stock grow by the same number, which keeps askForLease's
  // comparison of the two meaningful. With 80 of 400 trees left and 300 on the hills, the mill
  // goes on with 380 of 700. An original stock of zero falls back to the default too.
  logging.forest0 = (logging.forest0 || defaultTimberForest) + timber.forestry0;
  logging.forestLeft += timber.forestry0;
  logging.exhausted = false;
  const body =
    `${firms.lumbermill.name} may now fell the ${timber.forestry0} trees of the Southfork forestry hills, and pays ` +
    "the town rent for them. The first crews go up this week.";
  postNews(ctx, "environment", "Council leases the forestry hills to Timberline", body, 2);
}

function orderSecondLine(ctx: SimContext, mill: Firm): void {
  const { timber } = ctx.S.econ;
  // The first test stops a second order both after the line is running and while it is being
  // built.
  if (timber.line2 || timber.line2Build > 0) return;
  // The cash limit lies above the 85000 that the line costs, so the mill can pay all the
  // instalments from what it has on the day of the order.
  if (timber.highDays < 8 || mill.cash <= 110000 || ctx.S.logging.forestLeft <= 60) return;
  timber.line2Build = line2Days;
  const body =
    `Lumber has been dear for ${timber.highDays} days, and ${mill.ceo} is betting that it stays so. ` +
    `The new line means about ${line2Jobs} new jobs, and more trees felled.`;
  postNews(ctx, "business", "Timberline orders a second saw line", body, 1, { about: mill });
}

function installSecondLine(ctx: SimContext, mill: Firm): void {
  const { timber } = ctx.S.econ;
  if (timber.line2Build <= 0) return;
  bookExpense(mill, "saw line 2 (installation)", line2Cost / line2Days);
  timber.line2Build--;
  if (timber.line2Build > 0) return;
  timber.line2 = true;
  // This happens once, when the countdown reaches zero; the guard at the top turns away later
  // calls, so the jobs are not added again.
  mill.jobs += line2Jobs;
  const body = `${mill.name} can now saw a quarter more with every worker, and is hiring ${line2Jobs} more of them.`;
  postNews(ctx, "business", "Timberline's second saw line starts up", body, 1, { about: mill });
}

function askForLease(ctx: SimContext, mill: Firm): void {
  const { logging, econ, hunt } = ctx.S;
  const { leased, forestry0 } = econ.timber;
  // With an original stock of 400, the mill starts asking when fewer than 100 trees remain.
  const runningLow = logging.forestLeft < 0.25 * (logging.forest0 || defaultTimberForest);
  if (leased || !runningLow || forestry0 <= 0 || ctx.time().day <= 10 || hunt.grounds) return;
  if (!mayTable(ctx, "forestry_lease")) return;
  const def: BillDef = {
    name: "Forestry Hills Timber Lease",
    desc:
      `Lease the ${forestry0} trees of the Southfork forestry hills to ${mill.name}, whose own woods are nearly cut. ` +
      `It keeps the mill's ${counted(mill.employees, "worker")} in work and brings the town rent; the hills lose their forest.`,
    dir: 1,
    interests: { lumbermill: 1, union: 0.6, coalition: -1, ...stancesOf(ctx.S, ["lodge", "campground"], -0.8) },
  };
  ctx.proposeBill("forestry_lease", `Councillor for Timberline (${mill.ceo})`, { def });
}

function shrinkWithoutTimber(ctx: SimContext, mill: Firm): void {
  const { timber } = ctx.S.econ;
  const wasShrunk = timber.exhaustedShrink;
  // Worked out afresh each day, so new trees or a lease end the shrinking without further steps.
  // The previous value is kept above so that the news appears only on the first day.
  timber.exhaustedShrink = ctx.S.logging.forestLeft <= 0 && !timber.leased;
  if (!timber.exhaustedShrink) return;
  // The limit is applied again on each day without timber, and a target that is already below 4
  // stays as it is.
  mill.targetStaff = Math.min(mill.targetStaff, 4);
  if (wasShrunk) return;
  const body = `With no trees left to cut, ${mill.name} keeps a handful of workers to saw the logs that others bring.`;
  postNews(ctx, "business", "Timberline shrinks to a buying mill", body, 2, {
    key: "tb_shrink",
    cooldown: 30,
    about: mill,
  });
}
