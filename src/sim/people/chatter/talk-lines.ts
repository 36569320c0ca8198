// What a citizen has to say after the greeting: their own life first, then the player's, the weather, and the town's.

import type { Citizen } from "../../../api/people";
import { happens } from "../../../core/chance";
import { featBuzzKinds, recentBuzz, townBuzzKinds } from "../../common/buzz";
import { isAdult } from "../../common/citizens-state";
import { relationOf } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import { dogOf, walkOrJog } from "../days/outings";
import { featGossipLine, isOwnMatch, townGossipLine } from "./buzz-talk";
import { companionName, todaysCouple } from "./company";
import { companyLines } from "./lines/hellos";
import { ownNewsLine, recentLifeLine } from "./own-life";
import { forAge, say } from "./say";
import { weatherTalkLine } from "./weather-talk";

const mostLines = 2;

/**
 * Lines are gathered in order of importance, and each later topic has to get past `wanted`, so a
 * citizen with two personal lines says nothing of feats, weather or town news.
 */
export function citizenTalkLines(ctx: SimContext, citizen: Citizen): string[] {
  const lines = [...personalLines(ctx, citizen), outingLine(ctx, citizen)].filter((line) => line !== null);
  /** A first line is always welcome, a second only so often. */
  const wanted = (share: number) => lines.length === 0 || (lines.length < mostLines && happens(share));

  const feat = recentBuzz(ctx, featBuzzKinds).find((entry) => !isOwnMatch(entry, citizen));
  const interested = relationOf(citizen) >= 0.25 && ctx.S.family.married !== citizen.id;
  if (feat && interested && wanted(0.7)) lines.push(featGossipLine(feat, citizen));
  // While `lines` is empty, `wanted` is true without a draw, and `weatherTalkLine` returns a line
  // for everybody. From here on there is something to say, and town news needs both a free place
  // and its own draw.
  if (wanted(0.4)) lines.push(weatherTalkLine(ctx, !isAdult(citizen)));
  const [news] = recentBuzz(ctx, townBuzzKinds);
  const townLine = news && isAdult(citizen) && wanted(0.3) && townGossipLine(ctx.S, news, citizen);
  if (townLine) lines.push(townLine);
  // Personal lines and the outing go in without asking `wanted`, so they could come to three. The
  // cut drops the last of them.
  return lines.slice(0, mostLines);
}

function personalLines(ctx: SimContext, citizen: Citizen): (string | null)[] {
  // Own news is for adults; a child goes straight to the companion. Either line, once found,
  // stands alone: the wedding and recent events are asked about only when both are missing.
  const line = (isAdult(citizen) ? ownNewsLine(ctx, citizen) : null) ?? companionLine(ctx, citizen);
  return line ? [line] : [weddingGuestLine(ctx, citizen), recentLifeLine(ctx, citizen)];
}

function weddingGuestLine(ctx: SimContext, citizen: Citizen): string | null {
  const couple = citizen.activity === "twed" && todaysCouple(ctx);
  return couple ? say(forAge(companyLines.wedding, !isAdult(citizen)), { couple }) : null;
}

function companionLine(ctx: SimContext, citizen: Citizen): string | null {
  const { activity } = citizen;
  if (activity !== "friends" && activity !== "sweet" && activity !== "birthday") return null;
  const name = companionName(ctx.S, citizen);
  return name ? say(forAge(companyLines[activity], !isAdult(citizen)), { name }) : null;
}

function outingLine(ctx: SimContext, citizen: Citizen): string | null {
  if (!walkOrJog(citizen, ctx.S.t, ctx.S.weather)) return null;
  const dog = dogOf(citizen);
  if (dog) return say(companyLines.dog, { dog: dog.name, he: dog.he ? "he" : "she" });
  // The general jogging lines are pooled with those for the time of day; noon itself already
  // counts as evening.
  return say([...companyLines.jog, ...(ctx.time().hour < 12 ? companyLines.morningJog : companyLines.eveningJog)]);
}
