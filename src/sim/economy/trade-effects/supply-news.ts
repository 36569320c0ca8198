// A shortage makes the news on its second day in a row, and so does its end.

import type { StapleGood, SupplyEpisode } from "../../../api/trade";
import { capitalize } from "../../../core/text";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import type { TradeEffects, TradePost } from "./trade-effects-state";
import { tradePostsCap, watchDaysCap } from "./trade-effects-state";

/**
 * Turns the daily state of supply into news posts, with one episode at a time: short staples,
 * short fish or calm. Each call counts how many days in a row the present condition has held, and
 * a change of episode is posted once that count reaches two. A post goes both to the capped list
 * kept in the trade effects and to a pending queue, which takeTradePosts hands over and empties.
 * The counts suppose one call a day.
 */
const episodeDays = 2;
const postCooldownDays = 5;

export function supplyEpisode(effects: TradeEffects, day: number, goods: readonly StapleGood[]): void {
  const today = conditionOf(goods);
  const { watch, episode } = effects;
  for (const condition of ["short", "fish", "calm"] as const) {
    // The other two counts fall to 0, so short, fish, short on three days never reaches two in a
    // row and posts nothing.
    watch[condition] = condition === today ? Math.min(watchDaysCap, watch[condition] + 1) : 0;
  }
  // One shortage never turns into the other: the supply must be back first.
  if (watch[today] < episodeDays || (episode === "calm") === (today === "calm")) return;
  // The local episode still holds the old value after this line, and backFrom needs it to tell
  // which shortage has ended.
  effects.episode = today;
  const [key, headline, body] =
    today === "short" ? thinShelfPost(goods) : fixedPosts[today === "fish" ? "fish" : backFrom(episode)];
  pushCapped(effects.posts, { day, key, headline }, tradePostsCap);
  effects.pending.push({ key, headline, body, severity: 1, cooldown: postCooldownDays });
}

/** Empties the queue. */
export function takeTradePosts(ctx: SimContext): TradePost[] {
  // Empties the array in place and returns what was in it, so a post is handed over once.
  return ctx.S.tradeEffects.pending.splice(0);
}

type Post = readonly [key: string, headline: string, body: string];

const fixedPosts = {
  fish: [
    "trade-fish",
    "Regional fish is short",
    "Fish is scarce at Port Alder and Alderford. Harvest Market does not sell it from the staple shelf. " +
      "The town price follows what the ports still have.",
  ],
  fishBack: [
    "trade-back",
    "Regional fish is back in hand",
    "Fish is back at the towns that land it. Harvest Market still does not keep fish on the staple shelf.",
  ],
  staplesBack: [
    "trade-back",
    "Harvest Market staples are back in cover",
    "Milk, carrots and potatoes are back in good supply. Food still on a truck is not on the shelf yet.",
  ],
} satisfies Record<string, Post>;

function backFrom(episode: SupplyEpisode): keyof typeof fixedPosts {
  return episode === "fish" ? "fishBack" : "staplesBack";
}

function conditionOf(goods: readonly StapleGood[]): SupplyEpisode {
  const short = goods.filter((good) => good.short);
  if (short.length === 0) return "calm";
  // One short staple outranks short fish, so a day with both counts as "short".
  return short.some((good) => good.onShelf) ? "short" : "fish";
}

function thinShelfPost(goods: readonly StapleGood[]): Post {
  const names = goods.filter((good) => good.onShelf && good.short).map((good) => capitalize(good.name));
  const thin =
    names.length === 1
      ? `${names[0]} shelves are thin at Harvest Market.`
      : `${names.join(", ")} are thin at Harvest Market.`;
  const why = goods.find((good) => good.onShelf && good.lateWhy)?.lateWhy ?? "";
  // A reason that already speaks of thin or scarce goods stands alone, so the post does not say it
  // twice. With no reason, trimEnd drops the space left after the first sentence.
  const lead = /\bthin\b|scarce/.test(why) ? why : `${thin} ${why}`.trimEnd();
  const body =
    `${lead} Northline Foods pays the town and the hauler. ` +
    "Harvest Market pays only for food already in the Northline warehouse.";
  return ["trade-short", "Harvest Market shelf is thin", body];
}
