// The grocer's first small order, which introduces the board. It may be asked for again and again until it is done.

import type { FarmContract, IntroOrderResult } from "../../../api/market";
import { countedItem } from "../../../core/items/counted";
import { clamp, numOrZero } from "../../../core/math";
import { firstWord } from "../../../core/text";
import { simDay } from "../../../core/time";
import { chiefOf } from "../../common/voices";
import type { SimContext } from "../../kernel/context";
import { price } from "../market/price";
import type { Offer } from "./board";
import { expireContract, noteIntroCompleted, paidBy, postContract } from "./board";
import type { ContractBoard } from "./contract-state";
import { boardLimits, introProvenance, isIntroContract } from "./contract-state";
import { cropTempWindows, estimateGrowthDays, tempWindowFactor } from "./crop-growth";

const orderSize = 4;
const daysOnOffer = 7;

/**
 * Looks for the order in a fixed sequence: completed, active, on offer, and only then a new one.
 * Asking twice therefore gives back the same contract instead of posting a second.
 */
export function offerIntroContract(ctx: SimContext): IntroOrderResult {
  const { contracts: board } = ctx.S;
  const done = board.history.find((contract) => isIntroContract(contract) && contract.status === "completed");
  // A completion found in the history but not yet noted is noted now, so that the next check
  // closes the matter even after the history has let the contract go.
  if (done && !board.intro?.completedId) noteIntroCompleted(board, done);
  if (board.intro?.completedId) {
    return { ok: true, status: "completed", contract: done ?? board.intro.completedContract ?? null };
  }

  const active = board.active.find(isIntroContract);
  if (active) return standing(board, active, "active");
  const onOffer = board.available.find(isIntroContract);
  // The last day still counts. An order posted on day 1 expires on day 8 and can be taken up on
  // that day.
  if (onOffer && onOffer.expiresDay >= simDay(ctx)) return standing(board, onOffer, "available");
  // The lapsed order has to leave before the obstacles are checked, since it would otherwise count
  // towards a full board and block its own replacement.
  if (onOffer) expireContract(ctx, onOffer);

  const grocer = firstWord(chiefOf(ctx.S, "supermarket"));
  const obstacle = obstacleTo(ctx, grocer);
  // The order is worked out only when nothing stands in the way. Posting can still be refused, and
  // the general reason below covers that case.
  const posted = obstacle ? null : postContract(ctx, firstOrder(ctx));
  if (posted) return standing(board, posted, "offered");
  const reason = obstacle ?? `This order is unavailable right now. Talk to ${grocer} again later.`;
  return { ok: false, status: "deferred", contract: null, reason };
}

function standing(
  board: ContractBoard,
  contract: FarmContract,
  status: "offered" | "available" | "active",
): IntroOrderResult {
  // This overwrites the whole record, including any completion. Callers may come here only after
  // the completed case has been ruled out.
  board.intro = { contractId: contract.id, completedId: null, completedDay: null, lastStatus: contract.status };
  return { ok: true, status, contract };
}

function obstacleTo(ctx: SimContext, grocer: string): string | null {
  const { contracts: board, firms } = ctx.S;
  if (firms.supermarket.closed) {
    return `${firms.supermarket.name} is closed. Talk to ${grocer} again when it reopens; no order has been accepted.`;
  }
  // The message spells the limit out as "four", so it has to change together with
  // boardLimits.active.
  if (board.active.length >= boardLimits.active) {
    return `Finish or leave one of your four active contracts, then ask ${grocer} again for your first small order.`;
  }
  // Null means that nothing stands in the way. The full board comes last, so a player with both
  // lists full hears about the active contracts first.
  if (board.available.length < boardLimits.available) return null;
  return `The contracts board is full. Check it after the older offers expire, then ask ${grocer} again.`;
}

/**
 * The growth estimate sets the deadline and is also stored on the offer. The reward is 12 plus
 * half the value of four pieces, held between 15 and 35: a price of 4 gives 20, and prices above
 * 11.5 add nothing more.
 */
function firstOrder(ctx: SimContext): Offer {
  const item = cropToOrder(ctx);
  const goods = countedItem(orderSize, item);
  const grocer = firstWord(chiefOf(ctx.S, "supermarket"));
  const growthDays = estimateGrowthDays(ctx, item);
  return {
    kind: "deliver",
    item,
    qty: orderSize,
    ...paidBy(ctx.S.firms.supermarket),
    provenance: introProvenance,
    title: `${grocer}'s first small order: ${goods}`,
    desc:
      `An optional order from ${chiefOf(ctx.S, "supermarket")}. Accept it in Contracts, then sell ${goods} at the market as ` +
      "usual; sales before accepting do not count. Keep food for yourself. The deadline allows another crop and " +
      "weather delays, and is refreshed when you accept. Your normal sale price and a one-time completion bonus are " +
      "paid separately. If the offer expires, you miss the deadline or you abandon it, there is no fine or " +
      `reputation loss: talk to ${grocer} again for a fresh first order.`,
    growthDays,
    deadlineDay: simDay(ctx) + growthDays,
    expiresDay: simDay(ctx) + daysOnOffer,
    reward: clamp(12 + orderSize * price(ctx, item) * 0.5, 15, 35),
    penalty: 0,
  };
}

/** Carrots, unless the weather is wrong for them and the farm has a crop that likes it. */
function cropToOrder(ctx: SimContext): string {
  const { weather, farm, farmToday, farmYesterday } = ctx.S;
  const suits = (crop: string) => tempWindowFactor(weather.temp, cropTempWindows[crop]);
  // Carrots lose their suitability evenly from 22 to 31 degrees. At 27 they score 4/9 and are
  // still ordered, while at 28 they score 3/9 and other crops are considered.
  if (suits("carrot") >= 0.35) return "carrot";
  const planted = (crop: string) => numOrZero(farm.cropsByType[crop]);
  // A field that was emptied today or yesterday has nothing planted, but its crop still counts as
  // one that the farm grows.
  const harvested = (crop: string) => [farmToday, farmYesterday].some((day) => (day?.harvest[crop] ?? 0) > 0);
  // The shortest growth wins, and the larger planting settles a tie. When no crop passes the
  // filter the default brings back carrots, whatever the weather.
  const [quickest = "carrot"] = Object.keys(cropTempWindows)
    .filter((crop) => (planted(crop) > 0 || harvested(crop)) && suits(crop) >= 0.5)
    .sort((a, b) => estimateGrowthDays(ctx, a) - estimateGrowthDays(ctx, b) || planted(b) - planted(a));
  return quickest;
}
