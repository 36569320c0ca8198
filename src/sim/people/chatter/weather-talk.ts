// Talking about the weather: what it is doing, or else what it just did.

import { hourOfDay, hoursPerDay } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import { seasonTalkLines, weatherGreetingLines, weatherTalkLines } from "./lines/weather";
import type { ByAge, Lines } from "./say";
import { forAge, say } from "./say";

/** In passing; null when there is nothing to remark on. */
export function weatherGreeting(ctx: SimContext, child: boolean): string | null {
  const lines = greetingTopic(ctx);
  return lines && say(forAge(lines, child));
}

/** In conversation there is always the season to fall back on. */
export function weatherTalkLine(ctx: SimContext, child: boolean): string {
  return say(forAge(talkTopic(ctx) ?? seasonTopic(ctx), child));
}

/**
 * The first match wins, so the order is the ranking: a storm that is just over still comes before
 * falling snow, and rain before heat or cold. Null means that the weather is not worth a greeting.
 */
function greetingTopic(ctx: SimContext): Lines | ByAge | null {
  const { weather, chatter } = ctx.S;
  const { condition, temp } = weather;
  const lines = weatherGreetingLines;
  const time = ctx.time();
  const hour = hourOfDay(time);
  if (condition === "storm") return lines.storm;
  // A storm noted at hour 46 was at 22:00. At 9:00 the next day it is 11 hours past and was "last
  // night"; at 13:00 it is 15 hours past and merely "earlier"; from 14:00 on it is no longer
  // mentioned.
  if (isJustPast(ctx, chatter.storm, 16))
    return wasAtNight(chatter.storm) && hour < 12 ? lines.stormLastNight : lines.stormEarlier;
  if (condition === "snow") return lines.snow;
  if (isJustPast(ctx, chatter.snow, 14) && weather.snowCm > 5) return lines.afterSnow;
  if (condition === "rain") return lines.rain;
  if (condition === "heatwave" || temp > 31) return lines.heat;
  if (temp < -8) return lines.cold;
  if (condition === "smog") return lines.smog;
  return condition === "clear" && hour > 7 && hour < 19 ? lines.clear[time.season] : null;
}

/**
 * Conversation reaches further back than a greeting: 20 hours for a storm, and then the day
 * before. Null hands over to the season.
 */
function talkTopic(ctx: SimContext): Lines | ByAge | null {
  const { weather, chatter } = ctx.S;
  const { condition, temp } = weather;
  const lines = weatherTalkLines;
  if (condition === "storm") return lines.storm;
  if (isJustPast(ctx, chatter.storm, 20)) {
    const when = wasAtNight(chatter.storm) && ctx.time().hour < 14 ? lines.stormLastNight : lines.stormEarlier;
    // Adults draw from the lines about when it was and those about the aftermath together, while
    // children have a single set.
    return { child: lines.afterStorm.child, adult: [...when, ...lines.afterStorm.adult] };
  }
  if (condition === "snow" || weather.snowCm > 15) return lines.snow;
  if (condition === "heatwave" || temp > 31) return lines.heat;
  if (temp < -10) return lines.cold;
  if (condition === "smog" || condition === "rain") return lines[condition];
  // The history may still be empty, and then there is no yesterday to speak of.
  const yesterday = weather.history.at(-1);
  if (yesterday && yesterday.max > 32) return lines.hotYesterday;
  return yesterday && yesterday.rain > 15 ? lines.wetYesterday : null;
}

function seasonTopic(ctx: SimContext): ByAge {
  const { season, dayOfSeason } = ctx.time();
  const { days, early, later, child } = seasonTalkLines[season];
  return { child, adult: dayOfSeason <= days ? early : later };
}

/** The game hour `moment` is over, but by fewer than so many hours. */
function isJustPast(ctx: SimContext, moment: number, hours: number): boolean {
  // Both limits are strict. The half hour at the start keeps people from calling something past
  // that has barely stopped.
  const ago = ctx.time().totalHours - moment;
  return ago > 0.5 && ago < hours;
}

function wasAtNight(moment: number): boolean {
  const hour = moment % hoursPerDay;
  return hour > 19 || hour < 7;
}
