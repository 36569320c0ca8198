// Hunters from out of town: what draws them to the valley, and what the paper says of them in autumn.

import type { Firm } from "../../../api/firms";
import type { HuntDraw } from "../../../api/wild";
import { clamp, clamp01, roundTo } from "../../../core/math";
import { seasons } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import { travelClimate } from "../../nature/sea/tourist-trade";
import { postNews } from "../../politics/news/post-news";
import { seasonHuntFactor, wardenName } from "./hunt-rules";

/** Today's visitors. It leaves the factors behind the count on the record, for the player to see. */
export function visitingHunters(ctx: SimContext, hasStore: boolean, leased: boolean): number {
  // hunt.visitors is not written here: the count is returned, and rutNews later reads
  // hunt.visitors, so the caller has to store it first.
  const { hunt, wild, wildlife, tourism } = ctx.S;
  // The weights add up to 1, and each animal stops counting at its own full level, so game runs
  // from 0 to 1. Deer at 0.4 are half of their 0.8 and give 0.2 of the 0.4 they can.
  const game =
    0.4 * clamp01(wildlife.deer / 0.8) +
    0.1 * clamp01(hunt.turkeys / 0.8) +
    0.06 * clamp01(wildlife.rabbits / 0.8) +
    0.12 * clamp01(wild.goats / 0.8) +
    0.18 * clamp01(wild.bears / 0.6) +
    0.14 * clamp01(wild.cougars / 0.5);
  // Without habitat data the woods are neutral at 1. A forest of 0.5 gives 0.75, and below that
  // the autumn report starts to blame the logging.
  const woods = wildlife.habitat ? clamp(0.5 + 0.5 * wildlife.habitat.forest, 0.35, 1.1) : 1;
  const protectedPlaces = Object.values(wild.protect).filter(Boolean).length;
  // The town's hunting grounds win over a lease: with both, the 1.15 applies and the 0.85 does
  // not. Two protected places with grounds give 1.14 * 1.15, about 1.31.
  const land = (1 + 0.07 * protectedPlaces) * (hunt.grounds ? 1.15 : leased ? 0.85 : 1);
  // Bottoms out at 0.65 from eight log entries on. The fifth entry brings it to about 0.78, under
  // the 0.8 at which the report speaks of poaching.
  const poached = 1 - 0.35 * clamp01(hunt.poachLog.length / 8);
  const shotOut = 1 - 0.3 * clamp01(hunt.kills.length / 12);
  // biome-ignore format: table
  hunt.draw = {
    game: roundTo(game, 2), woods: roundTo(woods, 2), land: roundTo(land, 2),
    poached: roundTo(poached, 2), shotOut: roundTo(shotOut, 2),
  };
  // The count uses the unrounded factors; the rounded ones in hunt.draw serve the record and the
  // report.
  const wouldCome = 24 * game * woods * land * poached * shotOut * seasonHuntFactor[ctx.time().season];
  // A reputation of 0.5 leaves the count as it is, since 0.7 + 0.6 * 0.5 is 1. Having no store
  // costs 45 percent.
  return Math.round(wouldCome * travelClimate(ctx.S) * (0.7 + 0.6 * tourism.reputation) * (hasStore ? 1 : 0.55));
}

/**
 * Posts on the second day of autumn, and then only if visitingHunters has already left a draw on
 * the record.
 */
export function rutNews(ctx: SimContext, store: Firm | null): void {
  const { hunt } = ctx.S;
  const { season, dayOfSeason, year } = ctx.time();
  if (season !== seasons.autumn || dayOfSeason !== 2 || hunt.newsYear === year || !hunt.draw) return;
  // The year is stamped so that a second call on the same day posts nothing.
  hunt.newsYear = year;
  postNews(ctx, "business", ...rutReport(hunt.visitors, hunt.draw, store));
}

/**
 * The first case that fits wins, so the order is a ranking: a crowd of 26 or more hides any bad
 * factor, and poaching is blamed before thin woods or overshooting. The factors compared here are
 * the rounded ones.
 */
function rutReport(
  visitors: number,
  draw: HuntDraw,
  store: Firm | null,
): [headline: string, body: string, severity: number] {
  const counter = store?.name ?? "the lodge";
  if (visitors >= 26) {
    return [
      "Hunters pour in for the rut",
      `About ${visitors} out-of-town hunters a day are in the valley this week, filling the motels, the lodge and the campgrounds. "Best deer I've seen here in years," says the counter at ${counter}.`,
      1,
    ];
  }
  if (draw.poached < 0.8) {
    return [
      "Out-of-town hunters stay away",
      `Only about ${visitors} visiting hunters a day this autumn. "Word gets around when the park is being poached," says ${wardenName}. The motels have rooms to spare.`,
      1,
    ];
  }
  if (draw.woods < 0.75) {
    return [
      "A thin autumn for the outfitters",
      `Visiting hunters are down to about ${visitors} a day. "They come for big woods," says the counter at ${counter}, "and the big woods are going to the mill."`,
      1,
    ];
  }
  if (draw.shotOut < 0.85) {
    return [
      "The woods feel shot out",
      `Visiting hunters say the deer are spooky and scarce this autumn: about ${visitors} a day, down on last year.`,
      0,
    ];
  }
  const trade = store
    ? `${store.name} has extra hands on the counter.`
    : "With no outdoors store in town, they bring their own rounds.";
  return [
    "Hunters are back for the rut",
    `About ${visitors} out-of-town hunters a day, most of them after deer. ${trade}`,
    0,
  ];
}
