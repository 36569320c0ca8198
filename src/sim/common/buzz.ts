// The gossip going round: the player's feats and the town's own news, each for as long as it stays interesting.

import type { BuzzDetails, BuzzEntry, BuzzKind } from "../../api/town-life";
import { ownValue } from "../../core/json";
import type { SimContext } from "../kernel/context";
import { pushCapped } from "../kernel/helpers";

const buzzKept = 24;

/** Days for which a kind stays news. */
// biome-ignore format: table
const buzzLifetimes: Readonly<Record<BuzzKind, number>> = {
  fish: 5, legend: 12, derby: 6, fair: 6, game: 5, engaged: 8, married: 8, baby: 10, trespass: 4,
  death: 6, tbaby: 6, election: 4, tengaged: 7, twed: 5,
};

// biome-ignore format: list
export const featBuzzKinds = [
  "fish", "legend", "derby", "fair", "game", "engaged", "married", "baby", "trespass",
] as const;
export const townBuzzKinds = ["death", "tbaby", "election", "tengaged", "twed"] as const;

export type FeatBuzz = BuzzEntry<(typeof featBuzzKinds)[number]>;
export type TownBuzz = BuzzEntry<(typeof townBuzzKinds)[number]>;

/** A day holds one piece of each kind, the latest, but every death. */
export function gossip<Kind extends BuzzKind>(ctx: SimContext, kind: Kind, details: BuzzDetails[Kind]): void {
  const { chatter } = ctx.S;
  const { day } = ctx.time();
  if (kind !== "death") chatter.buzz = chatter.buzz.filter((entry) => entry.kind !== kind || entry.day !== day);
  pushCapped<{ kind: BuzzKind; day: number }>(chatter.buzz, { ...details, kind, day }, buzzKept);
}

/** What is still news, newest first: of the given kinds, or of all. */
export function recentBuzz<Kind extends BuzzKind>(ctx: SimContext, kinds?: readonly Kind[]): BuzzEntry<Kind>[];
export function recentBuzz(ctx: SimContext, kinds?: readonly BuzzKind[]): BuzzEntry[] {
  const today = ctx.time().day;
  return ctx.S.chatter.buzz
    .filter(({ kind, day }) => (kinds?.includes(kind) ?? true) && today - day <= (ownValue(buzzLifetimes, kind) ?? 4))
    .reverse();
}

/** Notes, every hour, the weather that people will still speak of tomorrow. */
export function markWeatherMoments(ctx: SimContext): void {
  const { chatter, weather } = ctx.S;
  const now = ctx.time().totalHours;
  if (weather.condition === "storm") chatter.storm = now;
  if (weather.snowing && weather.snowCm > 3) chatter.snow = now;
}
