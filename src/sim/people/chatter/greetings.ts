// The one line that a citizen says when the player passes.

import type { Citizen } from "../../../api/people";
import type { Greeting } from "../../../api/town-life";
import { happens } from "../../../core/chance";
import { livesWithPlayer } from "../../../core/people/at-home";
import { hourOfDay } from "../../../core/time";
import type { FeatBuzz } from "../../common/buzz";
import { featBuzzKinds, recentBuzz } from "../../common/buzz";
import { isAdult, isBaby, presentCitizen } from "../../common/citizens-state";
import { relationOf } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import { isBirthday } from "../social/social-state";
import { congratsLine, isOwnMatch } from "./buzz-talk";
import { helloLines } from "./lines/hellos";
import { ownChildHellos } from "./lines/own-children";
import { mourningLine } from "./mourning";
import { ownNewsLine } from "./own-life";
import { say } from "./say";
import { weatherGreeting } from "./weather-talk";

/**
 * Takes the weightiest reason to speak first: mourning, then being the player's own child, then
 * dislike, and only then the ordinary greetings. A mourner therefore says a funeral line whatever
 * they think of the player, and a farm child answers warmly without the relation being read. Null
 * means that nothing is said.
 */
export function greet(ctx: SimContext, citizenId: number): Greeting | null {
  const citizen = presentCitizen(ctx.S, citizenId);
  if (!citizen || isBaby(citizen)) return null;
  const mourning = mourningLine(ctx, citizen);
  if (mourning) return { text: mourning };
  if (citizen.farmKid) return { text: ownChildGreeting(ctx, citizen), warm: true };
  const relation = relationOf(citizen);
  const partner = livesWithPlayer(citizen);
  // Below 0.2 about three greetings in ten get a grunt and the rest get silence. A partner is
  // exempt, and speaks warmly even at 0.1.
  if (relation < 0.2 && !partner) return happens(0.3) ? { text: say(helloLines.grunt), cold: true } : null;

  const warm = partner || relation >= 0.5;
  // A partner would sound odd congratulating the player on their own match, so that entry is
  // passed over and the next one can serve.
  const feat = recentBuzz(ctx, featBuzzKinds).find((entry) => !(partner && isOwnMatch(entry, citizen)));
  if (partner) return { text: partnerGreeting(ctx, feat), warm };
  return { text: isAdult(citizen) ? adultGreeting(ctx, citizen, warm, feat) : childGreeting(ctx, citizen, feat), warm };
}

function partnerGreeting(ctx: SimContext, feat: FeatBuzz | undefined): string {
  // The baby lines ask the player how the child is, which a partner in the same house would know,
  // so that feat falls through to the hour.
  if (feat && feat.kind !== "baby" && happens(0.3)) return congratsLine(feat, true);
  const { morning, day, evening } = helloLines.partner;
  const { hour } = ctx.time();
  if (hour < 11) return say(morning);
  return say(hour < 17 ? day : evening);
}

function ownChildGreeting(ctx: SimContext, child: Citizen): string {
  const { age } = child;
  // No chance roll here, unlike in childGreeting: an own child of 4 or more, not yet grown, brings
  // up the birthday at every greeting that day.
  if (age >= 4 && !isAdult(child) && isBirthday(child, ctx.time().day)) return say(helloLines.child.birthday, { age });
  return say(ownChildHellos(age));
}

function childGreeting(ctx: SimContext, child: Citizen, feat: FeatBuzz | undefined): string {
  const lines = helloLines.child;
  const relation = relationOf(child);
  if (child.age >= 4 && isBirthday(child, ctx.time().day) && happens(0.7))
    return say(lines.birthday, { age: child.age });
  if (feat && relation > 0.35 && happens(0.4)) {
    // Only fish and legend have a child's wording. Other feats borrow the cool adult line, even
    // from a fond child.
    return feat.kind === "fish" || feat.kind === "legend" ? say(lines[feat.kind], feat) : congratsLine(feat, false);
  }
  const weather = happens(0.35) ? weatherGreeting(ctx, true) : null;
  return weather ?? say(relation > 0.5 ? lines.warm : lines.cool);
}

/**
 * Each chance applies only if the steps before it gave nothing. For a warm adult with no news but
 * a feat to mention, the feat comes up in 55% of greetings, the weather is tried in 45% of the
 * other 45%, about 20%, and the rest are salutations.
 */
function adultGreeting(ctx: SimContext, citizen: Citizen, warm: boolean, feat: FeatBuzz | undefined): string {
  const news = happens(0.6) ? ownNewsLine(ctx, citizen) : null;
  if (news) return news;
  if (feat && happens(warm ? 0.55 : 0.2)) return congratsLine(feat, warm);
  const weather = happens(warm ? 0.45 : 0.35) ? weatherGreeting(ctx, false) : null;
  return weather ?? salutation(hourOfDay(ctx.time()), citizen, warm);
}

function salutation(hour: number, citizen: Citizen, warm: boolean): string {
  const lines = helloLines.salutation;
  // Catches the small hours before timeWord sees them, so "Night" is left for 22:00 to midnight.
  if (hour < 4.5) return say(lines.late);
  const fourth = citizen.regular ? lines.regular : lines.acquaintance;
  return say(warm ? [...lines.warm, ...fourth] : lines.cool, { word: timeWord(hour) });
}

function timeWord(hour: number): string {
  if (hour < 12) return "Morning";
  if (hour < 17) return "Afternoon";
  return hour < 22 ? "Evening" : "Night";
}
