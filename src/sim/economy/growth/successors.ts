// A few weeks after a business fails, somebody buys its building cheaply and tries the same trade, if that would pay.

import type { LotState } from "../../../api/growth";
import { openingSubject } from "../../../core/news-subjects";
import { capitalize, withoutThe } from "../../../core/text";
import { commercialLotIds, industrialLotIds } from "../../common/lot-lists";
import { lotsOf } from "../../common/lot-lookups";
import { setLotStatus } from "../../common/lot-status";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { postNews } from "../../politics/news/post-news";
import type { BusinessKind, IndustryKind } from "../firms/kinds";
import { businessKinds, kindOfUse } from "../firms/kinds";
import { businessScore, lotCensus, viableScore } from "../lots/business-demand";
import { makeLotFirm } from "../lots/lot-firms";
import { isNameInUse, lotOwnerName } from "../lots/lot-names";
import { industryAppetite, leastAppetite } from "./industry-appetite";

/** By the letters that a lot's id begins with. */
// biome-ignore format: table
const areaWords: Readonly<Record<string, string | undefined>> = {
  es: "Eastside", lf: "Lakefront", ph: "Pine Hill", sh: "Shores", ng: "Northgate", si: "South Valley", lg: "Dazediraz",
};

/**
 * A lot waits for a successor while successorDay holds a day. Once that day comes, the search is
 * dropped (set to 0), a successor opens, or the next try is put off by ten days. The giving up is
 * strict: with since at 100 and a first try on day 120, failures on 130, 140, 150 and 160 each
 * book another try, because 160 - 100 is not over 60. The failure on day 170 ends the search.
 */
export function successorsDaily(ctx: SimContext): void {
  const { day } = ctx.time();
  for (const lot of lotsOf(ctx.S, [...commercialLotIds, ...industrialLotIds])) {
    if (!lot.successorDay || lot.successorDay > day) continue;
    const { use } = lot;
    const kind = kindOfUse(use);
    // The use and its kind are checked before anything is scored, as both are needed to found a
    // firm. A lot that went to another use or owner in the meantime loses its place here.
    if (!use || !kind || !isForSale(ctx.S, lot)) lot.successorDay = 0;
    else if (isViable(ctx, lot.id, use)) openSuccessor(ctx, lot, use, kind);
    else lot.successorDay = day - lot.since > 60 ? 0 : day + 10;
  }
}

/**
 * A failed firm's record can still be there under the lot's id, so its playerOwned flag is looked
 * at too. A lot without a record passes that test.
 */
function isForSale({ firms }: SimState, { id, status, playerHold, capped }: LotState): boolean {
  return (status === "closed" || status === "abandoned") && !playerHold && !capped && !firms[id]?.playerOwned;
}

/**
 * Two scales are in use: an industry is judged by its appetite, a business by its score in the
 * census.
 */
function isViable(ctx: SimContext, lotId: string, use: string): boolean {
  if (!Object.hasOwn(businessKinds, use)) return industryAppetite(ctx, use, lotId) > leastAppetite;
  const census = lotCensus(ctx.S);
  // The newcomer is counted in: with two such businesses open the score is taken for three, and
  // with none in the census for one. A use of trashco passes without a score.
  return use === "trashco" || businessScore(ctx, use, (census.open.get(use) ?? 0) + 1, lotId, census) > viableScore;
}

/**
 * The old name has to be read before setLotStatus is handed the new one, or the news would name
 * the successor twice.
 */
function openSuccessor(ctx: SimContext, lot: LotState, use: string, kind: BusinessKind | IndustryKind): void {
  const { growth } = ctx.S;
  const name = successorName(ctx, lot, kind);
  // The day in the key gives a second sale of the same lot a key of its own.
  const owner = lotOwnerName(ctx, `${lot.id}~${ctx.time().day}`, use);
  const oldName = withoutThe(lot.bustName ?? lot.name ?? kind.label);
  growth.usedNames.push(name);
  lot.owner = owner;
  const firm = makeLotFirm(ctx, lot.id, use, name);
  // The buyer starts small and in debt: a capex of 50000 gives 4000 in cash and 15000 owed.
  firm.cash = kind.capex * 0.08;
  firm.debt = firm.debt0 = kind.capex * 0.3;
  growth.opened++;
  // The firm goes by the lot's id, which is also how isForSale looks it up.
  setLotStatus(ctx, lot.id, "built", { name, firmId: lot.id, successorDay: 0 });
  const body =
    `${owner} has bought the old ${oldName} building, empty since the business went bust, ` +
    `and is opening ${name} there. It is hiring.`;
  postNews(ctx, "business", `${name} opens in the old ${oldName} building`, body, 1, {
    force: true,
    raw: true,
    subject: openingSubject(lot.id),
  });
}

/**
 * The bust firm's name is ruled out along with used and current ones, so that the town can tell
 * the newcomer from the failure. A random number is drawn only while an unused name is left.
 */
function successorName({ S: state, rngE }: SimContext, lot: LotState, kind: BusinessKind | IndustryKind): string {
  const taken = new Set([
    lot.bustName,
    ...state.growth.usedNames,
    ...Object.values(state.firms).map(({ name }) => name),
  ]);
  const free = kind.names.filter((name) => !taken.has(name));
  if (free.length > 0) return rngE.pick(free);
  // The fallback joins area and trade: on lot si_1 a label of "hardware store" gives "South Valley
  // Hardware Store". An unlisted prefix gives "Valley".
  const plainName = `${areaWords[lot.id.slice(0, 2)] ?? "Valley"} ${kind.label.split(" ").map(capitalize).join(" ")}`;
  const fits = (name: string) => name !== lot.bustName && !isNameInUse(state, name);
  // If nothing fits, the plain name is taken although it is in use, so a successor never goes
  // nameless.
  return [plainName, ...kind.names].find(fits) ?? plainName;
}
