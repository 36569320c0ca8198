// The mill cuts what the region, the town's building sites and its stoves ask for, as far as its staff and its woods
// allow. Which trees fall is the tree census's business.

import type { Firm, MacroCycle } from "../../../api/firms";
import type { HeatingState } from "../../../api/local-economy";
import { ownValue } from "../../../core/json";
import { clamp, clamp01, positivePart, roundTo, totalOf } from "../../../core/math";
import { counted } from "../../../core/text";
import { loggingWoods } from "../../../core/valley/layout";
import { bookExpense, bookRevenue } from "../../common/accounts";
import { defaultTimberForest } from "../../common/local-state";
import { buildingSites } from "../../common/lot-lookups";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { postNews } from "../../politics/news/post-news";
import { lumberDemandWeights } from "./local-firm-table";
import { clearWoods } from "./logging-cells";

/**
 * Used for the mill's electricity bill here and for the town's extra load at the end of the local
 * day.
 */
export const millLoadMW = 0.35;

const cycleDemand: Record<MacroCycle["phase"], number> = { normal: 1, recession: 0.6, boom: 1.3 };
const logsPerTree = 5;

/**
 * The price is set before the check for closure, so it goes on following the building sites while
 * the mill is shut. Felling comes before the bookings and the news, which need the day's trees and
 * the forest that is left.
 */
export function lumberDaily(ctx: SimContext, heating: HeatingState, climate: number): void {
  const { S: state } = ctx;
  const sites = buildingSites(state);
  const housingBoom = clamp(state.housing.index - 1, -0.3, 1);
  // With no sites and a housing index of 1 the price stands at 0.85; three sites lift it to 1.15.
  const lumberIndex = roundTo(clamp(0.85 + 0.1 * sites.length + 0.3 * housingBoom, 0.6, 2.4), 3);
  priceLumber(ctx, lumberIndex, sites.length);
  const mill = state.firms.lumbermill;
  if (mill.closed) {
    state.logging.perDay = 0;
    return;
  }

  const building = totalOf(sites.map(({ use }) => ownValue(lumberDemandWeights, use ?? "") ?? 1));
  const firewood = heating.firewoodLogs / logsPerTree;
  // In a normal phase at a climate of 1, one house going up and 10 logs of firewood ask for 6 +
  // 2.2 + 2 = 10.2 trees.
  const wanted = 6 * climate * cycleDemand[state.macro.phase] + 2.2 * building + 3 * housingBoom + firewood;
  const trees = fellTrees(ctx, mill, wanted);
  // Trees that go to the stoves are not sold as lumber. On a day when firewood takes more than was
  // felled, the sawn part is 0.
  bookMill(state, mill, trees, positivePart(trees - firewood), climate * lumberIndex);
  const { line2 } = state.logging;
  // Two sites without stoves or a second line ask for 11 staff. The target limits felling through
  // the number employed, not directly.
  mill.targetStaff = Math.round(clamp(8 + 1.5 * sites.length + 3 * heating.need + (line2 ? 6 : 0), 6, line2 ? 22 : 16));
  reportLogging(ctx, mill, trees);
}

/**
 * The notice goes out above 1.3 and is armed again below 1.1. In between the flag keeps its value,
 * so a price hovering around 1.3 does not repeat it.
 */
function priceLumber(ctx: SimContext, index: number, sites: number): void {
  const { logging, firms } = ctx.S;
  logging.lumberIndex = index;
  if (index < 1.1) logging.boom = false;
  if (index <= 1.3 || logging.boom) return;
  logging.boom = true;
  const { name, ceo } = firms.lumbermill;
  const body =
    `With ${counted(sites, "project")} under way, ${name} gets ${Math.round(100 * (index - 1))}% more per board. ` +
    `"We'll buy every log you can bring us," promises ${ceo}.`;
  postNews(ctx, "business", "Lumber prices climb as Dazediraz builds", body, 1, { key: "lumberboom", cooldown: 10 });
}

function fellTrees(ctx: SimContext, mill: Firm, wanted: number): number {
  const { logging } = ctx.S;
  // Demand moves a quarter of the way each day: from 6 towards 10 it goes to 7. On the first day
  // it starts at what is wanted.
  logging.woodDemand = roundTo(0.75 * (logging.woodDemand ?? wanted) + 0.25 * wanted, 2);
  const capacity = 2.2 * mill.employees * (logging.line2 ? 1.25 : 1);
  // The smallest of demand, staff capacity and remaining forest decides. One worker manages 2.2
  // trees, or 2.75 with the second line.
  const planned = positivePart(Math.min(logging.woodDemand, capacity, logging.forestLeft));
  // Rounds by chance so that the average holds: 8.2 becomes 9 on one day in five and 8 on the
  // others. A whole number stays as it is, so a forest down to whole trees is never overdrawn.
  const trees = positivePart(Math.round(planned + ctx.rngE() - 0.5));
  logging.perDay = trees;
  logging.treesCutTotal += trees;
  logging.forestLeft = positivePart(logging.forestLeft - trees);
  // The law halves the ground that is cleared, while the trees still count in full against the
  // forest.
  clearWoods(ctx, ctx.hasLaw("reforestation") ? trees / 2 : trees);
  return trees;
}

function bookMill({ logging, power, growth }: SimState, mill: Firm, trees: number, sawn: number, price: number): void {
  // Once its own forest is gone and there is no lease, the mill's fixed daily income drops from
  // 1750 to 900, before the price factor.
  const cutOut = logging.forestLeft <= 0 && !logging.leased;
  bookRevenue(mill, "lumber sales", (sawn * 170 + (cutOut ? 900 : 1750)) * price);
  bookExpense(mill, "fuel & saw blades", 18 * trees + 140);
  bookExpense(mill, "electricity", millLoadMW * 24 * power.price);
  const util = clamp01(trees / 10);
  mill.acc.out += trees;
  mill.util = util;
  mill.powerDemandMW = millLoadMW;
  const [x, z] = loggingWoods.mill;
  // Emissions follow the use of the mill, which is full at ten trees a day.
  growth.sources.push({ x, z, pm: 6 * util, chem: 0, co2: 8 * util, co2t: 0.4 * util, ch4: 0 });
}

function reportLogging(ctx: SimContext, mill: Firm, trees: number): void {
  const { logging } = ctx.S;
  const { name, ceo } = mill;
  const milestone = Math.floor(logging.treesCutTotal / 100) * 100;
  // True on the day that a hundred is passed: 8 trees that bring the total to 305 started from
  // 297, below 300. A day without felling cannot set it off.
  if (milestone > logging.treesCutTotal - trees) {
    const standing = Math.round((100 * logging.forestLeft) / (logging.forest0 || defaultTimberForest));
    const body =
      `The loggers are working their way through the north-west woods. "Every house in town starts as one of our ` +
      `trees," says ${ceo}. ${standing}% of the concession is still standing.`;
    postNews(ctx, "environment", `Timberline passes ${milestone} trees felled`, body, 1, {
      key: "logging",
      cooldown: 4,
      about: mill,
    });
  }
  // The flag lasts, so the end of the forest is reported once, though this runs daily.
  if (logging.forestLeft > 0 || logging.exhausted) return;
  logging.exhausted = true;
  const body = `${name} has cut its last stand. ${ceo} says the mill will now buy logs from anyone who brings them.`;
  postNews(ctx, "environment", "The north-west forest is gone", body, 3, { about: mill });
}
