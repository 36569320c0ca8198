// Short stories of single citizens, for the newspaper and the town's dashboard.

import type { Citizen, LogLine, Vignette } from "../../../api/people";
import { positivePart } from "../../../core/math";
import { moneyText } from "../../../core/text";
import type { SimContext } from "../../kernel/context";

/** The most newsworthy, best first. */
export function vignettes(ctx: SimContext, count = 5): Vignette[] {
  const { day } = ctx.time();
  const stories: Vignette[] = [];
  for (const citizen of ctx.S.citizens) {
    const story = citizen.state === "moved_away" ? partingStory(citizen, day) : residentStory(ctx, citizen, day);
    if (!story || story.score <= 0) continue;
    const { id, name, age } = citizen;
    // Equal stories take turns from day to day.
    const score = story.score + 0.1 * ((7 * id + day) % 5);
    stories.push({ id, name, score, text: `${name}, ${age}, ${story.text}` });
  }
  return stories.sort((a, b) => b.score - a.score).slice(0, Math.max(0, count));
}

/** The text follows the name and the age. */
type Story = Pick<Vignette, "score" | "text">;

function partingStory({ deceased, movedDay, guardian, leftBecause, causeOfDeath }: Citizen, day: number): Story | null {
  if (day - movedDay > 3) return null;
  if (deceased) return { score: 10, text: `died this week (${causeOfDeath ?? "illness"}).` };
  if (guardian || !leftBecause) return null;
  return { score: 6, text: `left Dazediraz ${daysAgoText(day - movedDay)} ${leftBecause}.` };
}

function residentStory(ctx: SimContext, citizen: Citizen, day: number): Story | null {
  if (citizen.commuter) return null;
  const savings = moneyText(positivePart(citizen.savings));
  const line = citizen.log.at(-1);
  if (citizen.state === "hospital") {
    const stay = `${citizen.role}, is in Dazediraz Clinic (health ${Math.round(citizen.health * 100)}%).`;
    return { score: 8, text: `${stay} Air at home averaged AQI ${Math.round(citizen.lastAqi ?? 0)}.` };
  }
  if (line && day - line.day <= 2) {
    const text = `${newsSentence(ctx, citizen, line, day)} Savings ${savings}, mood ${Math.round(citizen.mood * 100)}%.`;
    return { score: 3 + 1.5 * line.weight - (day - line.day), text };
  }
  if (citizen.foodInsecure > 0) {
    const rise = Math.round((ctx.S.market.foodIndex - 1) * 100);
    const prices = rise > 0 ? `food is up ${rise}% and ` : "";
    return {
      score: 5,
      text: `${ctx.describeCitizen(citizen)} can't afford full meals: ${prices}savings are ${savings}.`,
    };
  }
  if (citizen.unemployedDays <= 7) return null;
  return { score: 4, text: `has been out of work for ${citizen.unemployedDays} days; savings ${savings}.` };
}

/** These lines say themselves where the citizen stands now, and are told with their day instead. */
const turningPoint = /^(?:started|moved|was laid off|was moved|was discharged)/;

function newsSentence(ctx: SimContext, citizen: Citizen, line: LogLine, day: number): string {
  if (turningPoint.test(line.text)) return `${line.text} ${daysAgoText(day - line.day)}.`;
  // That lay-off's line names the firm twice, and "Circuit & Co." brings its own full stop.
  const phrase = line.text.replace(/^(was replaced by AI at (.+)) from \2$/, "$1").replace(/\.$/, "");
  return phrase.startsWith("retired") ? `${phrase}.` : `${ctx.describeCitizen(citizen)} ${phrase}.`;
}

function daysAgoText(days: number): string {
  return ["today", "yesterday"][days] ?? `${days} days ago`;
}
