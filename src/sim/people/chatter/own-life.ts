// People talking about themselves: today's great event, or something from their life log.

import type { Citizen, LogLine } from "../../../api/people";
import { callName } from "../../../core/first-names";
import { firstWord } from "../../../core/text";
import { isAdult } from "../../common/citizens-state";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { isBirthday, isPartyAge, weddingDateWords, weddingHour } from "../social/social-state";
import { ownNewsLines } from "./lines/hellos";
import { lifeLogLines } from "./lines/life-log";
import { forAge, say } from "./say";

/** Today is their wedding, the day after it, or their birthday. */
export function ownNewsLine(ctx: SimContext, citizen: Citizen): string | null {
  // The first event that fits wins, so a birthday that falls on the wedding day or the day after
  // goes unmentioned.
  const { day, hour } = ctx.time();
  const lines = ownNewsLines;
  // Both lines for the day itself need the stage to be still "engaged"; the hour alone decides
  // between them.
  if (citizen.beauStage === "engaged" && citizen.wedDay === day) {
    return say(hour < weddingHour ? lines.marryingToday : lines.marriedToday);
  }
  // With marriedDay 12 this holds on day 13 only. The player's own spouse speaks to the player as
  // "you", hence the separate lines.
  if (citizen.marriedDay === day - 1) {
    return say(ctx.S.family.married === citizen.id ? lines.marriedFarmerYesterday : lines.marriedYesterday);
  }
  if (!isBirthday(citizen, day)) return null;
  return say(isPartyAge(citizen.age) ? lines.bigBirthday : lines.birthday, { age: citizen.age });
}

/**
 * Inclusive: on day 20 an entry from day 12 is still told, and one from day 11 is not.
 */
const daysWorthTelling = 8;

/** The newest thing in the log that can be retold. What happened on the town's first day is only its founding. */
export function recentLifeLine(ctx: SimContext, citizen: Citizen): string | null {
  const today = ctx.time().day;
  // The log is read from its end, on a copy, because reversing it in place would reorder the
  // citizen's own record.
  for (const entry of citizen.log.toReversed()) {
    // Stopping here, rather than skipping, relies on the log being in order of day: once one entry
    // is too old, so are those before it.
    if (today - entry.day > daysWorthTelling || entry.day <= 1) break;
    const line = lifeLogLine(ctx, citizen, entry);
    // An entry that cannot be retold does not end the search; the next older one gets its turn.
    if (line) return line;
  }
  return null;
}

/** The first phrase form that the entry matches decides. */
export function lifeLogLine(ctx: SimContext, citizen: Citizen, entry: LogLine): string | null {
  // The order of the forms matters, since some overlap. "was fired from the diner" fits both
  // "jobLost" and the looser "jobEnded", and "married the farmer" would also fit "married" with
  // "the farmer" taken for a name. Specific forms must stay above general ones.
  for (const [form, topic] of phraseForms) {
    const match = form.exec(entry.text);
    if (!match) continue;
    const { name = "", ...facts } = match.groups ?? {};
    // Nobody chats about seeing, marrying or having a baby with a name that now belongs to the
    // dead. Only the bereaved lines are written for that. Null here ends the matter for this
    // entry; later forms are not tried.
    if (topic !== "bereaved" && isOfTheDead(ctx.S, citizen, name)) return null;
    const today = ctx.time().day;
    // No known wedding day counts as today, which gives 0 and so drops the engagement below. That
    // also silences an old engagement entry once the couple has split or married.
    const daysToWedding = (weddingDayOf(ctx.S, citizen) ?? today) - today;
    if ((topic === "engaged" || topic === "engagedToFarmer") && daysToWedding <= 0) return null;
    // The lines say "the other day", so a birthday waits until the day after, and only party ages
    // are worth retelling. The birthday itself belongs to ownNewsLine.
    if (topic === "turned" && (entry.day >= today || !isPartyAge(Number(facts.age)))) return null;
    const when = weddingDateWords(daysToWedding);
    // Names, facts and the wedding date are passed for every topic, and each line uses the
    // placeholders it has. Only "engaged" has a {when}.
    return say(forAge(lifeLogLines[topic], !isAdult(citizen)), { ...facts, name: callName(name), when });
  }
  return null;
}

/** The log names a grown-up in full, and a baby by its first name. */
function isOfTheDead({ citizens }: SimState, { id }: Citizen, name: string): boolean {
  // A first name alone counts only for a child whose parentId is this citizen. Without that check,
  // a dead stranger who shares the baby's first name would silence the news.
  return citizens.some(
    (other) => other.deceased && (other.name === name || (other.parentId === id && firstWord(other.name) === name)),
  );
}

/**
 * The player's wedding is kept in the family state and those between citizens on the citizen, so
 * the player's fiancé must be looked up first. Anybody not engaged gets null.
 */
function weddingDayOf({ family }: SimState, citizen: Citizen): number | null | undefined {
  if (family.engaged === citizen.id) return family.wedding?.day;
  return citizen.beauStage === "engaged" ? citizen.wedDay : null;
}

/** A person's name begins with a capital, which keeps "lost their home" from being mourned. */
// biome-ignore format: table
const phraseForms: readonly (readonly [RegExp, keyof typeof lifeLogLines])[] = [
  [/^got engaged to the farmer$/,                                 "engagedToFarmer"],
  [/^married the farmer$/,                                        "marriedFarmer"],
  [/^split up with the farmer$/,                                  "splitFromFarmer"],
  [/^started seeing (?<name>\p{Lu}.*)/u,                          "seeing"],
  [/^got engaged to (?<name>.+)/,                                 "engaged"],
  [/^married (?<name>.+)/,                                        "married"],
  [/^moved in with (?<name>\p{Lu}.*)/u,                           "movedIn"],
  [/^split up with (?<name>.+)/,                                  "split"],
  [/^turned (?<age>\d+)$/,                                        "turned"],
  [/^welcomed a baby, (?<name>.+)/,                               "baby"],
  [/^started as an? .+? at (?<place>.+)/,                         "newJob"],
  [/^was (?<how>laid off|fired|let go) from (?<place>.+)/,        "jobLost"],
  [/^was discharged/,                                             "discharged"],
  [/^was \w+ from (?<place>.+)/,                                  "jobEnded"],
  [/^retired from (?<place>.+)/,                                  "retired"],
  [/^lost (?<name>\p{Lu}.*)/u,                                    "bereaved"],
  [/^bought a car/,                                               "car"],
  [/gaming PC|Lumen computer|new computer/,                       "computer"],
  [/^moved to /,                                                  "moved"],
  [/^finished school/,                                            "graduated"],
  [/^(?:left|quit) .+ for better pay at (?<place>.+)/,            "betterPay"],
  [/^was hired as .+ on the farm$/,                               "farmhand"],
  [/^had supper at the farm/,                                     "supper"],
  [/with the farmer's help$/,                                     "helped"],
  [/^took a .+ loan/,                                             "loan"],
  [/^is struggling to breathe/,                                   "breathless"],
  [/^is suffering in the heat/,                                   "overheated"],
];
