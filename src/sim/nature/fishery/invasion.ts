// Now and then somebody dumps snakeheads in a water. They crowd out the native fish until anglers have fished them out.

import type { Invasion } from "../../../api/fishery";
import { cellHash } from "../../../core/hash";
import { clamp01 } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import { postNews } from "../../politics/news/post-news";

const invasionSalt = 9031;

/**
 * Each day the level gains 0.025 × level × (1 - level), so 0.08 becomes 0.08184. That growth is
 * fastest at 0.5 and never lowers the level, so the ending below 0.015 is reached only when
 * something else reduces it.
 */
export function invasionDaily(ctx: SimContext): void {
  const { invasion, lastInvasion } = ctx.S.fishery;
  const { day, year } = ctx.time();
  if (invasion) {
    invasion.level = clamp01(invasion.level + 0.025 * invasion.level * (1 - invasion.level));
    if (invasion.level < 0.015) endInvasion(ctx, invasion);
    return;
  }
  // The 56 days count from the end of the last invasion, since only endInvasion sets this day.
  // With no day on record the water counts as rested.
  const rested = lastInvasion === undefined || day - lastInvasion >= 56;
  if (year >= 2 && rested && cellHash(day, 71, invasionSalt) <= 1 / 70) startInvasion(ctx, day);
}

function startInvasion(ctx: SimContext, day: number): void {
  const { fishery } = ctx.S;
  // The draw needs its own number, 72: the one made with 71 is already at most 1/70 here, so
  // reusing it would always pick the lake.
  const inLake = cellHash(day, 72, invasionSalt) < 0.6;
  fishery.invasion = { body: inLake ? "lake" : "pond", level: 0.08, day, caught: 0 };
  fishery.invasions++;
  const headline = `Snakeheads found in ${inLake ? "Dazediraz Lake" : "a farm pond"}`;
  const body =
    `Someone dumped northern snakeheads in ${inLake ? "the lake" : "the pond out by the farms"}. ` +
    `The county pays $25 for every one that anglers keep. "Catch them, don't release them," a biologist said.`;
  postNews(ctx, "environment", headline, body, 2, { key: "snakehead", cooldown: 20 });
}

function endInvasion(ctx: SimContext, invasion: Invasion): void {
  const { fishery } = ctx.S;
  // The story below still reads the catch and the water from the parameter, which outlives this
  // reset.
  fishery.invasion = null;
  fishery.lastInvasion = ctx.time().day;
  const body =
    `After ${invasion.caught} snakeheads were pulled out of the ${invasion.body}, biologists could not find any more. ` +
    "The native fish are expected to recover.";
  postNews(ctx, "environment", "Snakeheads gone, county says", body, 1, { key: "snakehead_gone", cooldown: 20 });
}
