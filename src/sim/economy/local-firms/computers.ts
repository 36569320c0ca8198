// Computers and AI: gamers replace their machines, people and firms subscribe to assistants that run at the data
// centre, and as more work is done that way, jobs go.

import type { Citizen } from "../../../api/people";
import { clamp, clamp01, positivePart, roundTo } from "../../../core/math";
import { counted } from "../../../core/text";
import { bookFirm } from "../../common/accounts";
import type { Households } from "../../common/housing";
import { adultsOf, richestOf } from "../../common/housing";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import { layOff } from "../../people/citizens/jobs";
import { addLog } from "../../people/citizens/life-log";
import { postNews } from "../../politics/news/post-news";
import { staffOf } from "../firms/staffing";

/** Where AI takes jobs. */
const automatedFirms = ["office", "lumen", "factory", "supermarket", "electronics", "datacenter"];
/** The share of the town's use of AI that each kind of firm reaches. */
const toolUseByKind: Readonly<Record<string, number | undefined>> = { civic: 0.6, hospitality: 0.45, forestry: 0.45 };

/**
 * Has to run before aiDaily, which counts the machines, and before the computer maker's day, which
 * adds pcsSoldToday to its output. The search stops at the first gamer who is due, so a household
 * buys at most one computer a day.
 */
export function computersDaily(ctx: SimContext, households: Households): void {
  const { ai, firms, market, econ } = ctx.S;
  // At a goods index of 1 a computer costs 720, or 900 while the maker is closed.
  const price = 720 * market.goodsIndex * (firms.lumen.closed ? 1.25 : 1);
  // Better technology wears machines out sooner: 75 days at a multiplier of 1, 60 days at 1.25.
  const lifetime = 75 / econ.tech.mult.lumen;
  ai.pcsSoldToday = 0;
  for (const family of households.values()) {
    for (const { owns } of family) if (owns && owns.computer !== null) owns.computer++;
    // A gamer without a computer counts as having an infinitely old one and is due at once. The
    // same fallback catches a citizen without `owns`, whom the next check turns away.
    const gamer = family.find(({ gamer, owns }) => gamer && (owns?.computer ?? Number.POSITIVE_INFINITY) > lifetime);
    const buyer = gamer && richestOf(adultsOf(family));
    // The richest adult pays, and must have more than 400 left afterwards.
    if (!gamer?.owns || !buyer || buyer.savings <= price + 400) continue;
    // The chance is 7% a day plus up to 5 points for savings: 9.5% at 3000, 12% from 6000 up.
    if (!ctx.rngE.chance(0.07 + 0.05 * clamp01(buyer.savings / 6000))) continue;
    buyer.savings -= price;
    gamer.owns.computer = 0;
    addLog(ctx, gamer, gamer.age < 18 ? "got a new Lumen gaming PC" : "bought a new Lumen computer");
    ai.pcsSoldToday++;
  }
  bookFirm(firms.electronics, "Lumen computers (retail margin)", 0.2 * price * ai.pcsSoldToday);
  bookFirm(firms.lumen, "Dazediraz sales", 0.8 * price * ai.pcsSoldToday);
}

/**
 * Both subscription steps come first, because the bookings and the load below use the subscribers
 * and workers they count.
 */
export function aiDaily(ctx: SimContext, residents: readonly Citizen[], climate: number): void {
  const { ai, firms } = ctx.S;
  const { datacenter } = firms;
  subscribeAtHome(ctx, residents);
  const toolSpending = useAtWork(ctx, climate);
  ai.pcs = residents.filter(({ owns }) => owns && owns.computer !== null).length;
  bookFirm(datacenter, "Dazediraz AI subscriptions", ai.subscribers * ai.price);
  bookFirm(datacenter, "business AI contracts", toolSpending);

  const workMW = ai.bizWorkers * 0.011;
  const loadMW = ai.subscribers * 0.045 + workMW;
  // Demand already holds the load of the day before, so that is taken out as the new one goes in.
  // With a demand of 10, an old load of 2 and a new one of 3, it becomes 11. localMW must be
  // overwritten after this line, not before.
  datacenter.demand = positivePart(datacenter.demand + loadMW - ai.localMW);
  ai.localMW = loadMW;
  ai.bizMW = roundTo(workMW, 2);
  pushCapped(ai.hist, ai.subscribers, 60);

  // Each 0.12 of use above 0.3 is a step: 0.43 gives 1 and 0.55 gives 2. cutStep keeps the highest
  // step reached, so a dip and a recovery do not cut jobs twice. It is stored before the cut, so a
  // step is used up even when no firm is large enough.
  const step = Math.floor((ai.biz - 0.3) / 0.12);
  if (step <= ai.cutStep) return;
  ai.cutStep = step;
  cutJobs(ctx);
}

function subscribeAtHome(ctx: SimContext, residents: readonly Citizen[]): void {
  const { ai, firms } = ctx.S;
  const { rngE } = ctx;
  // The noise is at most 0.001 either way, less than the smallest daily gain of 0.0035, so
  // adoption keeps rising until the cap.
  ai.adoption = clamp(ai.adoption + 0.0035 * (firms.lumen.closed ? 1 : 1.4) + (rngE() - 0.5) * 0.002, 0, 0.95);
  ai.subscribers = 0;
  for (const citizen of residents) {
    const { owns, age, aiFan, savings } = citizen;
    if (!owns || age < 13) continue;
    if (owns.aiSub) {
      // The draw is made for subscribers with less than 40 in savings; a quarter of those cancel
      // and are not charged today.
      owns.aiSub = !(savings < 40 && rngE.chance(0.25));
    } else if (aiFan && savings > 150 && rngE.chance(ai.adoption * 0.06)) {
      owns.aiSub = true;
      addLog(ctx, citizen, "signed up for an AI assistant");
    }
    if (!owns.aiSub) continue;
    citizen.savings -= ai.price;
    ai.subscribers++;
  }
}

/** Returns what the firms spent on tools. */
function useAtWork({ S: { ai, firms }, rngE }: SimContext, climate: number): number {
  // Growth slows as use nears 1. At a use and an adoption of 0.5 and a climate of 1, the gain is
  // 0.00225 a day before noise.
  ai.biz = clamp(ai.biz + 0.0045 * (0.5 + ai.adoption) * (1 - ai.biz) * climate + (rngE() - 0.5) * 0.002, 0.05, 0.95);
  const toolPrice = 2.8;
  let workers = 0;
  for (const firm of Object.values(firms)) {
    if (firm.closed || firm.id === "datacenter") continue;
    // Ten employees at a use of 0.5 in a civic firm make 3 users, who cost 8.40 and bring in
    // 11.34. Users stay fractional here.
    const users = firm.employees * ai.biz * (toolUseByKind[firm.kind] ?? 1);
    bookFirm(firm, "AI tools", users * toolPrice, true);
    bookFirm(firm, "AI productivity", users * toolPrice * 1.35);
    workers += users;
  }
  ai.bizWorkers = Math.round(workers);
  // Uses the unrounded count, so that the data centre earns what the firms were charged.
  return workers * toolPrice;
}

/**
 * Draws one firm and one or two jobs. With no open firm of more than 7 employees it returns before
 * any draw.
 */
function cutJobs(ctx: SimContext): void {
  const { firms, ai } = ctx.S;
  const large = automatedFirms.map((id) => firms[id]).filter((firm) => !firm.closed && firm.employees > 7);
  if (large.length === 0) return;
  const firm = ctx.rngE.pick(large);
  const jobs = ctx.rngE.int(1, 2);
  firm.aiCut = (firm.aiCut ?? 0) + jobs;
  const staff = staffOf(ctx.S, firm.id);
  // The latest hired go first.
  for (const worker of staff.sort((a, b) => b.hiredDay - a.hiredDay).slice(0, jobs)) {
    layOff(ctx, worker, `replaced by AI at ${firm.name}`);
  }
  const body =
    `"The tools do a lot of what those roles did," says ${firm.ceo ?? "management"}. About ` +
    `${Math.round(100 * ai.biz)}% of the work in Dazediraz now runs through AI assistants, most of it on ` +
    `${firms.datacenter.name}'s servers.`;
  postNews(ctx, "business", `${firm.name} cuts ${counted(jobs, "job")}, citing AI`, body, 2, {
    key: "aicut",
    cooldown: 4,
    about: firm,
  });
}
