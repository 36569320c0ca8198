// The sea turtles' summer: six nights of nesting, with egg poachers about, and on the seventh they hatch.

import type { TurtleWatch } from "../../../api/talk";
import { clamp, clamp01, roundTo } from "../../../core/math";
import { counted, groupedDigits } from "../../../core/text";
import { daysPerSeason, seasons } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import { publish } from "../../politics/news/article";
import { postNews } from "../../politics/news/post-news";
import { wardenName } from "../hunting/hunt-rules";
import { lotBuilt, wildHash } from "./wild-rules";

const eggsInANest = 85;

/**
 * Summer resets the count once a year, adds nests on the first nights and hatches them on the
 * last. The watch figure is worked out in all seasons, because the two days after hatching fall in
 * autumn.
 */
export function turtleDay(ctx: SimContext): void {
  const { wild } = ctx.S;
  const { day, year, season, dayOfSeason } = ctx.time();
  if (season === seasons.summer) {
    const resort = lotBuilt(ctx.S, "beach_hotel");
    // Keyed to the year and not to the first day, so nests gathered on earlier nights survive the
    // later calls.
    if (wild.nestYear !== year) {
      wild.nestYear = year;
      wild.nests = wild.eggPoach = 0;
    }
    // The last night hatches and lays no new nests. The hatchDay test keeps a repeated call on
    // that day from raising the turtles twice.
    if (dayOfSeason < daysPerSeason) nestingNight(ctx, resort);
    else if (wild.hatchDay !== day) hatchNight(ctx, resort);
  }
  const watching = wild.hatchDay > 0 && day - wild.hatchDay <= 2;
  // A survival of 0.75 gives 1650 watchers.
  wild.hatchWatch = watching ? Math.round(2200 * (wild.hatchSurvival || 0.5)) : 0;
}

function nestingNight(ctx: SimContext, resort: boolean): void {
  const { wild } = ctx.S;
  const { day, dayOfSeason } = ctx.time();
  // With turtles at 1, a draw of 0.5 gives four nests for the night.
  wild.nests += Math.round(wild.turtles * 3 + 2 * wildHash(ctx.S, day, "nest", "n"));
  if (dayOfSeason === 1 && !thisYearsWatch(ctx)) ctx.emit("quest", { kind: "nesting" });

  // An unprotected beach with a resort reaches 0.39; protection with a resort holds it at 0.13.
  const risk = (wild.protect.beach ? 0.1 : 0.3) * (resort ? 1.3 : 1);
  if (wild.nests <= 3 || wildHash(ctx.S, day, "eggs", "p") >= risk) return;
  // A digger who comes in the flesh gives the player the chance to be there.
  if (dayOfSeason <= 5 && ctx.planTurtleNight(wild.nests)) return;
  // From 4 nests one is taken, from 24 four. The two lines below move them from nests to eggPoach,
  // so the hatch counts only what is left.
  const dug = Math.max(1, Math.round(0.15 * wild.nests));
  wild.nests -= dug;
  wild.eggPoach += dug;
  const patrol = wild.protect.beach
    ? `${wardenName}'s patrol found the holes at dawn.`
    : "Nobody patrols the wild beach.";
  const body = `Someone dug up ${counted(dug, "sea turtle nest")} in the night and took the eggs. ${patrol}`;
  postNews(ctx, "environment", "Turtle nests dug up on the wild beach", body, 1, { key: "egg_poach", cooldown: 3 });
}

function hatchNight(ctx: SimContext, resort: boolean): void {
  const { wild, sea } = ctx.S;
  // Protection does not remove the resort's lights but cuts the loss from 40 percent to 10.
  const lights = resort ? (wild.protect.beach ? 0.9 : 0.6) : 1;
  const survival = clamp(0.75 * lights * (0.7 + 0.3 * clamp01(sea.quality)), 0.1, 1);
  wild.hatchDay = ctx.time().day;
  wild.hatchSurvival = roundTo(survival, 2);
  wild.hatched = Math.round(wild.nests * eggsInANest * survival);
  // Survival of 0.6 and 18 nests leave the turtles where they are. With 0.75 and 24 nests they
  // gain 0.012 + 0.024 = 0.036. The unrounded survival is used, not the stored one.
  wild.turtles = clamp(wild.turtles + 0.08 * (survival - 0.6) + 0.004 * (wild.nests - 18), 0.1, 1.3);

  const hatched = groupedDigits(wild.hatched);
  const chased = thisYearsWatch(ctx)?.chased ?? 0;
  publish(ctx, {
    category: "environment",
    severity: 1,
    force: true,
    headline: `Hatch night on the wild beach: ${hatched} baby turtles`,
    body: [
      `${counted(wild.nests, "nest")} hatched on the last night of summer and about ${hatched} hatchlings made it down the sand to the sea.`,
      resort && !wild.protect.beach && "Hundreds more crawled the wrong way, toward the resort's lights.",
      wild.eggPoach > 0 && `Egg poachers took ${counted(wild.eggPoach, "nest")} this summer.`,
      chased > 0 &&
        `The farmer from the valley road walked the sand at night and sent ${chased === 1 ? "one poacher" : `${chased} poachers`} home empty-handed.`,
      "Watch from the dunes, lights off.",
    ],
  });
}

/**
 * A watch left over from another year counts as none, so the new summer offers the quest again and
 * old chases stay out of the news.
 */
function thisYearsWatch(ctx: SimContext): TurtleWatch | null {
  const watch = ctx.S.quests.turtle;
  return watch?.year === ctx.time().year ? watch : null;
}
