// A firm whose product is ageing pays for the next one, in house or at the lab, and launches it as a hit or a flop.

import type { Firm } from "../../../api/firms";
import type { AiState, ProductLine, ProductResearch, ProductVerdict, TechFirmId } from "../../../api/local-economy";
import type { DailyTally } from "../../../api/people";
import { clamp, positivePart, roundTo } from "../../../core/math";
import { counted, moneyText } from "../../../core/text";
import { bookExpense, bookFirm, bookRevenue } from "../../common/accounts";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import { postNews } from "../../politics/news/post-news";
import { ewasteDay } from "./ewaste";
import { productHype, productNames, rdBudgets, techFirms } from "./products";
import { openLab } from "./research-lab";

/** Who buys each firm's product, and what a good launch sets off. */
const launchTexts: Readonly<Record<TechFirmId, { buyers: string; sequel: string }>> = {
  factory: {
    buyers: "Lumen and chip buyers across the region",
    sequel: "Lumen is building the chip into its machines, and Westridge expects more orders for rare earths.",
  },
  lumen: {
    buyers: "gamers and offices",
    sequel: "The electronics shop expects a rush of upgrades, and Brightline and Westridge are ramping up.",
  },
  datacenter: {
    buyers: "AI subscribers",
    sequel: "The data center will need more servers, and more power from the coal plant.",
  },
};

/**
 * Added straight after the product's name in the headline, which is why a steady launch has no
 * text.
 */
const verdictTags: Readonly<Record<ProductVerdict, string>> = {
  hit: ": a hit",
  steady: "",
  flop: ": reviews are brutal",
};

export function researchDay(ctx: SimContext, tally: DailyTally): void {
  const { firms, econ } = ctx.S;
  const lab = openLab(ctx.S);
  // The order within a firm matters. New research is started and advanced on the same day, and the
  // multiplier comes last, so it already reflects a launch made today. On launch day itself the
  // product has no buzz yet, and the factor is 1, or 0.92 for a flop.
  for (const id of techFirms) {
    const line = econ.tech.p[id];
    // A closed firm loses its unfinished research along with the money spent on it, and its
    // multiplier goes back to the neutral 1.
    if (firms[id].closed) line.rd = null;
    else line.rd ??= startResearch(ctx, id, lab);
    if (line.rd) advanceResearch(ctx, id, line.rd, lab);
    econ.tech.mult[id] = firms[id].closed ? 1 : roundTo(productHype(line, ctx.time().day), 3);
  }
  if (lab) buyCompute(ctx.S, lab);
  ewasteDay(ctx.S, tally);
}

/** `staffing` is the share of the people it needs that the firm has. */
function launchProduct(ctx: SimContext, id: TechFirmId, research: ProductResearch, staffing: number): void {
  const { firms, econ } = ctx.S;
  const { day } = ctx.time();
  const line = econ.tech.p[id];
  const { viaLab, spent } = research;
  // Full staffing in house gives 0.7, and a draw of 0.5 adds 0.19, which makes 0.89 and a hit. The
  // lab's extra 0.08 lifts the starting point to 0.78, the very edge of a hit. A struggling firm
  // starts 0.1 lower.
  const care = 0.3 + 0.3 * staffing + (viaLab ? 0.18 : 0.1) - (firms[id].status === "struggling" ? 0.1 : 0);
  const quality = clamp(care + 0.38 * ctx.rngE(), 0.1, 1.2);
  const verdict = quality > 0.78 ? "hit" : quality < 0.45 ? "flop" : "steady";
  // The generation goes up before the name is made from it, and the whole line is updated before
  // reportLaunch reads its name and verdict.
  line.gen++;
  line.name = productNames[id](line.gen);
  line.launchDay = day;
  line.quality = roundTo(quality, 2);
  line.verdict = verdict;
  // A hit of quality 0.9 gets a hype of 1.25, and a steady product of quality 0.6 gets 0.53. A
  // flop has 0.1 whatever its quality.
  line.hype = roundTo({ hit: 0.8 + 0.5 * quality, steady: 0.35 + 0.3 * quality, flop: 0.1 }[verdict], 2);
  // An empty slot is what lets researchDay call startResearch again.
  line.rd = null;
  pushCapped(line.launches, { day, name: line.name, verdict, spent: Math.round(spent), viaLab }, 12);
  reportLaunch(ctx, id, line);
  if (id === "datacenter") raiseAiTier(ctx.S.ai, quality);
  if (id === "lumen") sellWorkstations(ctx.S);
}

/** Boards meet every fifth day. */
function startResearch(ctx: SimContext, id: TechFirmId, lab: Firm | null): ProductResearch | null {
  const { day } = ctx.time();
  const firm = ctx.S.firms[id];
  const line = ctx.S.econ.tech.p[id];
  const { cash, budget, what } = rdBudgets[id];
  const age = day - line.launchDay;
  const needed = firm.util < (id === "datacenter" ? 0.8 : 0.78) || age > 32;
  // Returning null leaves the slot empty, so the question is put again the next day. Cash must
  // exceed the plan's threshold, and a product older than 32 days is reason enough even for a busy
  // firm.
  if (day % 5 !== 0 || firm.status === "struggling" || firm.cash <= cash || !needed) return null;
  // No draw is taken while there is no open lab, because the null test comes first.
  const viaLab = lab !== null && ctx.rngE.chance(0.6);
  const body =
    `The work will cost ${moneyText(7 * budget)} a week, ` +
    `${viaLab ? "contracted to Dazediraz Applied Research" : "in-house"}. The ${line.name} is ${counted(age, "day")} old.`;
  postNews(ctx, "business", `${firm.name} starts work on ${what}`, body, 0, {
    key: `rd_${id}`,
    cooldown: 8,
    about: firm,
  });
  return { progress: 0, viaLab, started: day, spent: 0 };
}

function advanceResearch(ctx: SimContext, id: TechFirmId, research: ProductResearch, lab: Firm | null): void {
  const firm = ctx.S.firms[id];
  const { budget, days } = rdBudgets[id];
  // Seven tenths of the jobs count as full staffing: a firm with 40 jobs needs 28 people, and 14
  // give 0.5. The minimum of 1 avoids a division by zero for a firm without jobs.
  const staffing = clamp(firm.employees / Math.max(1, 0.7 * firm.jobs), 0.3, 1.1);
  const effort = firm.status === "struggling" ? 0.5 : 1;
  // If the lab is gone, the project goes in house and stays there, even if a lab is open again
  // later. It also loses the lab's pace and its bonus to quality.
  research.viaLab &&= lab !== null;
  bookExpense(firm, research.viaLab ? "R&D contract (Applied Research)" : "R&D", budget * effort);
  if (research.viaLab) bookFirm(lab, "R&D contracts", budget * effort);
  research.spent += budget * effort;
  // A fully staffed factory needs 14 days in house and 12 through the lab. A struggling one works
  // at half pace for half the daily cost, so the same project takes twice as long and costs as
  // much in the end.
  research.progress += (effort * (0.55 + 0.45 * staffing) * (research.viaLab ? 1.2 : 1)) / days;
  // The tolerance absorbs rounding in the repeated sum; without it, fourteen steps of 1/14 could
  // fall just short of 1 and cost another day.
  if (research.progress >= 1 - 1e-9) launchProduct(ctx, id, research, staffing);
}

function reportLaunch(ctx: SimContext, id: TechFirmId, { name, verdict }: ProductLine): void {
  const firm = ctx.S.firms[id];
  const { buyers, sequel } = launchTexts[id];
  const body =
    verdict === "flop"
      ? `The reviews are poor, and ${buyers} are holding back. ${firm.ceo} promises fixes.`
      : `${verdict === "hit" ? "Orders are pouring in" : "Solid early sales"} from ${buyers}. ${sequel}`;
  postNews(
    ctx,
    "business",
    `${firm.name} launches the ${name}${verdictTags[verdict]}`,
    body,
    verdict === "hit" ? 2 : 1,
    { about: firm },
  );
}

function raiseAiTier(ai: AiState, quality: number): void {
  // Quality is at least 0.1 by now, so even a flop pushes adoption and price up a little until
  // they reach their caps. A quality of 0.9 adds 0.036 to adoption and 5.4% to the price.
  ai.adoption = clamp(ai.adoption + 0.04 * quality, 0, 0.95);
  ai.price = roundTo(clamp(ai.price * (1 + 0.06 * quality), 1, 2.4), 3);
}

/** The lab buys ten of every new line. */
function sellWorkstations(state: SimState): void {
  const lab = openLab(state);
  if (!lab) return;
  const price = 10 * 2400 * state.market.goodsIndex;
  bookExpense(lab, "new Lumen workstations", price);
  bookRevenue(state.firms.lumen, "workstations to Applied Research", price);
}

function buyCompute({ firms: { datacenter }, econ }: SimState, lab: Firm): void {
  const needMW = 1.4 * lab.util;
  bookExpense(lab, "compute from Cumulus", 520);
  bookFirm(datacenter, "Applied Research compute", 520);
  // lab.mw holds the share already contained in the demand, so only the difference is added. Going
  // from 0.7 to 1.4 adds 0.7; adding the full need would pile up day after day.
  if (!datacenter.closed) datacenter.demand = positivePart(datacenter.demand + needMW - econ.lab.mw);
  econ.lab.mw = needMW;
}
