// The newspaper's day. It is founded once the town is big enough, and lives from subscriptions and advertising.
// A failing paper may be bought by one of the big firms, until its readers' distrust lets the staff buy it back.

import type { Firm } from "../../../api/firms";
import { rectCentre } from "../../../core/geometry";
import { ownValue } from "../../../core/json";
import { clamp, clamp01, roundTo } from "../../../core/math";
import { moneyText } from "../../../core/text";
import { lotDef } from "../../../core/valley/lots";
import { bookFirm } from "../../common/accounts";
import { isResident } from "../../common/citizens-state";
import { approveSpecialLot } from "../../common/lot-status";
import { makeFirm } from "../../economy/firms/firm-state";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import { changeTrust, openNewspaper } from "./byline";
import type { LedgerState } from "./news-state";
import { ledgerLot, ledgerName } from "./news-state";
import { postNews } from "./post-news";

/** In the order that settles a tie. */
const ledgerBuyerFirms = ["powerplant", "westridge", "datacenter", "factory", "lumen"];
/** Dollars. */
const foundingLoan = 90000;
/**
 * More than twice the founding loan, so a sale can clear that debt and leave the paper with cash
 * in hand.
 */
const salePrice = 220000;
/**
 * Paid for each night on which the paper's cash is below 20000.
 */
const ownersSubsidy = 3000;

/** Runs just before the firms are settled, so that its bookings are settled in the same night. */
export function closeNewspaperDay(ctx: SimContext): void {
  // One branch a night, so a paper founded or opened tonight is first dealt with in its new status
  // the next night.
  const { status } = ctx.S.ledger;
  if (status === "none") considerFounding(ctx);
  else if (status === "building") openWhenBuilt(ctx);
  else runNewspaper(ctx);
}

function considerFounding(ctx: SimContext): void {
  const { ledger, growth } = ctx.S;
  const ripe = ctx.time().day >= 6 && ctx.population() >= 120 && growth.lots[ledgerLot].status === "empty";
  // The draw happens only once the town is ripe, at one chance in five a night. Drawing earlier
  // would shift the random numbers for whatever else uses rngE.
  if (!ripe || !ctx.rngE.chance(0.2)) return;
  ledger.status = "building";
  // biome-ignore format: table
  approveSpecialLot(ctx, ledgerLot, {
    use: "newspaper", name: ledgerName, builder: "firm", builderFirm: "office", buildDays: 8, cost: foundingLoan,
    owner: ledgerName,
  });
  const body =
    `${ledger.editor} is starting ${ledgerName} on the east strip, with a loan of ${moneyText(foundingLoan)} from Dazediraz Savings. ` +
    '"Somebody has to sit through the council meetings," the editor said.';
  postNews(ctx, "business", "Dazediraz is getting a newspaper", body, 1);
}

function openWhenBuilt(ctx: SimContext): void {
  const { ledger, growth, firms } = ctx.S;
  // The builders set the pace: nothing happens until the lot itself is marked as built.
  if (growth.lots[ledgerLot].status !== "built") return;
  ledger.status = "open";
  firms[ledgerLot] = newspaperFirm(ledger.editor, ctx.time().day);
  // Starts with a quarter of the population: 30 subscribers in a town of 120.
  ledger.subscribers = Math.round(ctx.population() * 0.25);
  // A reporter listed under several entries is named once.
  const newsroom = [...new Set(Object.values(ledger.reporters))].join(", ");
  const body = `The first issue of ${ledgerName} is on the town's doorsteps. In the newsroom: ${newsroom}. Tips are welcome.`;
  postNews(ctx, "city", "The Ledger prints its first issue", body, 1);
}

function newspaperFirm(editor: string, today: number): Firm {
  const lot = lotDef(ledgerLot);
  // biome-ignore format: table
  const firm = makeFirm(ledgerLot, {
    name: ledgerName, kind: "services", use: "newspaper", unit: "copies", ceo: editor, title: `editor of ${ledgerName}`,
    cash: 45000, debt: foundingLoan, jobs: 8, staff: 6, wage: 118,
    lot: ledgerLot, center: rectCentre(lot), door: lot.door, opened: today,
  });
  // A starting figure until the first run works it out from the subscribers.
  return { ...firm, util: 0.6 };
}

function runNewspaper(ctx: SimContext): void {
  const { ledger } = ctx.S;
  const paper = openNewspaper(ctx.S);
  if (!paper) return;
  const population = ctx.population();
  // Subscriptions must come first, because the advertising, the staff and the utilization below
  // all use tonight's number of subscribers.
  sellSubscriptions(ctx.S, paper, population);
  sellAdvertising(ctx.S, paper);
  // One more job for every 25 subscribers on top of four: 50 give 6, and from 100 on a paper with
  // 8 jobs is full.
  paper.targetStaff = Math.round(clamp(4 + ledger.subscribers / 25, 4, paper.jobs));
  // Full use means subscribers worth 40% of the population: 60 in a town of 200 give 60 / 80 =
  // 0.75. The 1 guards against dividing by zero in an empty town.
  paper.util = clamp(ledger.subscribers / Math.max(1, population * 0.4), 0.2, 1);

  if (ledger.owner === "independent") {
    // Only a paper that belongs to nobody else wins back trust here, 0.01 in five nights. A
    // player's paper gets neither this nor the branch below.
    ledger.trust = clamp(ledger.trust + 0.002, 0.15, 0.9);
    considerSale(ctx, paper);
  } else if (ledger.owner !== "player") {
    serveOwner(ctx.S, paper, population);
    considerBuyBack(ctx);
  }
  pushCapped(ledger.hist, { day: ctx.time().day, subs: ledger.subscribers, trust: roundTo(ledger.trust, 3) }, 60);
}

function sellSubscriptions({ ledger, stats, macro }: SimState, paper: Firm, population: number): void {
  const times = macro.phase === "recession" ? 0.85 : 1;
  // With 200 people, trust 0.5 and mood 0.5 the target is 200 * 0.5 * 0.5 * 0.85 = 42.5, or about
  // 36 in a recession.
  const target = population * 0.5 * ledger.trust * (0.6 + 0.5 * stats.avgMood) * times;
  // Closes 8% of the gap each night: from 30 towards 42.5 adds one. A gap of six or less is
  // rounded away and the number stands still.
  ledger.subscribers = Math.round(ledger.subscribers + (target - ledger.subscribers) * 0.08);
  bookFirm(paper, "subscriptions", ledger.subscribers * 0.6);
}

function sellAdvertising({ ledger, firms }: SimState, paper: Firm): void {
  // Half price with no readers, full price from 80 subscribers on.
  const reach = 0.5 + 0.5 * clamp01(ledger.subscribers / 80);
  let total = 0;
  for (const firm of Object.values(firms)) {
    // The paper doesn't advertise in itself. Written as "not above zero", the last test also
    // passes over a revenue that is not a number.
    if (firm.closed || firm === paper || firm.kind === "civic" || !(firm.revenue > 0)) continue;
    // Revenue of 10000 gives 40, a struggling firm pays 16 of it, and at a reach of 0.75 that
    // leaves 12. The limits apply before the cuts, so the final sum can be under 4.
    const spend = clamp(firm.revenue * 0.004, 4, 140) * (firm.status === "struggling" ? 0.4 : 1) * reach;
    bookFirm(firm, "advertising in the Ledger", spend, true);
    total += spend;
  }
  bookFirm(paper, "advertising", total);
  bookFirm(paper, "printing and paper", 90 + ledger.subscribers * 0.25, true);
}

/** A firm's paper nudges its readers towards growth, and is kept afloat for it. */
function serveOwner({ ledger, firms, citizens }: SimState, paper: Firm, population: number): void {
  // With 50 subscribers among 200 people each adult resident moves by 0.001 a night, subscriber or
  // not.
  const nudge = clamp01(ledger.subscribers / Math.max(1, population)) * 0.004;
  for (const citizen of citizens) {
    if (isResident(citizen) && citizen.age >= 18) citizen.leaning = clamp(citizen.leaning + nudge, -1, 1);
  }
  const owner = ownValue(firms, ledger.owner);
  // Without a living owner in the firms there is no help, and a paper with 20000 or more gets none
  // either.
  if (!owner || owner.closed || paper.cash >= 20000) return;
  bookFirm(owner, "propping up the Ledger", ownersSubsidy, true);
  // The gift goes straight to the cash and is not booked as the paper's income.
  paper.cash += ownersSubsidy;
}

function considerSale(ctx: SimContext, paper: Firm): void {
  const { ledger, firms } = ctx.S;
  const { day } = ctx.time();
  const failing = paper.lossStreak >= 5 || paper.cash < 15000;
  // soldDay is also set when the staff buy the paper back, so that too holds off the next sale for
  // twenty days.
  if (!failing || day - paper.opened <= 25 || day - ledger.soldDay <= 20) return;
  // Ids without a firm drop out. The richest bidder comes first, and since the sort is stable,
  // equal cash leaves the order of ledgerBuyerFirms in force.
  const [buyer] = ledgerBuyerFirms
    .flatMap((id) => ownValue(firms, id) ?? [])
    .filter((firm) => !firm.closed && firm.cash > 600000)
    .sort((a, b) => b.cash - a.cash);
  if (!buyer || !ctx.rngE.chance(0.06)) return;

  bookFirm(buyer, `buying ${ledgerName}`, salePrice, true);
  // The price pays off the debt and the rest stays in the till: with 10000 in cash and 90000 owed
  // the paper ends at 140000. The debt must still be there when this is worked out.
  paper.cash += salePrice - paper.debt;
  paper.debt = 0;
  changeOwner(ledger, buyer.id, buyer.name, day);
  changeTrust(ledger, -0.08);
  const body =
    `${buyer.name} has bought the struggling paper for ${moneyText(salePrice)}. ` +
    `"I won't set foot in the newsroom," promised ${buyer.ceo || "the new owner"}. ` +
    `Editor ${ledger.editor} declined to comment.`;
  postNews(ctx, "business", `${buyer.name} buys ${ledgerName}`, body, 2, { force: true });
}

function considerBuyBack(ctx: SimContext): void {
  const { ledger } = ctx.S;
  const { day } = ctx.time();
  // Distrust alone isn't enough: more than thirty days must have passed since the sale, and then
  // each night has a chance of 8%.
  if (ledger.trust >= 0.3 || day - ledger.soldDay <= 30 || !ctx.rngE.chance(0.08)) return;
  // Written before the owner changes, because changeOwner clears the name that this text needs.
  const body =
    `The staff of ${ledgerName} have bought their paper back from ${ledger.ownerName ?? "its owner"}. ` +
    `"You stopped believing us, and you were right to," said editor ${ledger.editor}. "We will earn it back."`;
  changeOwner(ledger, "independent", null, day);
  postNews(ctx, "business", "The Ledger belongs to its staff again", body, 2, { force: true });
}

/**
 * Shared by sale and buy-back, so the waiting times of both count from the latest change of hands.
 */
function changeOwner(ledger: LedgerState, owner: string, ownerName: string | null, day: number): void {
  ledger.owner = owner;
  ledger.ownerName = ownerName;
  ledger.soldDay = day;
}
