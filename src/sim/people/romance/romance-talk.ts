// A courtship in conversation: how a regular greets the player, the "rom:" topics, and their answers.

import type { Citizen } from "../../../api/people";
import type { TalkTopic, TopicReply } from "../../../api/talk";
import { pickWrapped } from "../../../core/math";
import { regularOf } from "../../../core/people/regulars";
import { relationOf } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import { regularLines } from "../regulars/regular-lines";
import { talkTurn } from "../regulars/regular-talk";
import { datePlaceName, rinkOpen } from "./date-times";
import { askOut, askToSkate, dateRefusal } from "./dates";
import { breakUp, howWasYourDay, moveIn, moveRefusal } from "./living-together";
import { romanceLines } from "./romance-lines";
import { isSuitor } from "./suitor";

/** After more days than this without a word, a date feels neglected. */
export const longAbsenceDays = 6;

/**
 * Read twice over: it fills the menu, and `romanceTalk` runs it again to decide whether a topic
 * may act. A condition changed here therefore changes what is permitted as well as what is shown.
 */
export function romanceTopics(ctx: SimContext, citizen: Citizen): TalkTopic[] {
  if (!isSuitor(citizen) || citizen.age < 18) return [];
  const { stage, date, dates } = citizen.rom;
  const relation = relationOf(citizen);
  // A date that was kept frees the same day for a new one. One that is unmet blocks until its day
  // is over, even when its hours have gone by.
  const free = !date || date.met || date.day < ctx.time().day;
  const topics: TalkTopic[] = [];
  const offer = (id: string, label: string, when: boolean) => when && topics.push({ id, label });
  offer("rom:ask", "Would you like to go out sometime?", stage === "friends" && relation >= 0.45 && free);
  // Shares its id with the line above. The two stages exclude each other, so one label at most is
  // shown.
  offer("rom:ask", "Another date?", stage === "dating" && free);
  // Lower than what `moveRefusal` asks for, 0.9 and four dates, so the first tries may be put off.
  offer("rom:move", "Move in with me at the farm?", stage === "dating" && relation >= 0.8 && dates >= 3);
  offer("rom:day", "How was your day?", stage === "partner");
  offer("rom:skate", "Go skating tonight?", stage === "partner" && free && rinkOpen(ctx.S));
  offer("rom:end", "I don't think this is working", stage !== "friends");
  return topics;
}

/** A topic that is not on offer changes nothing: it is refused where there are words for that, else it gets null. */
export function romanceTalk(ctx: SimContext, citizen: Citizen, topicId: string): TopicReply | null {
  if (!isSuitor(citizen)) return null;
  const offered = romanceTopics(ctx, citizen).some(({ id }) => id === topicId);
  switch (topicId) {
    case "rom:ask":
      // Without an offer, `dateRefusal` is asked for words directly. `askOut` is not run, so no
      // warmth is lost.
      return offered ? askOut(ctx, citizen) : (dateRefusal(ctx, citizen)?.reply ?? null);
    case "rom:move":
      // The refusal comes first whether or not the topic is on offer. To move in, a suitor needs
      // both: no refusal and an offer.
      return moveRefusal(ctx, citizen) ?? (offered ? moveIn(ctx, citizen) : null);
    case "rom:day":
      return offered ? howWasYourDay(ctx, citizen) : null;
    case "rom:skate":
      return offered ? askToSkate(ctx, citizen) : null;
    case "rom:end":
      return offered ? breakUp(ctx, citizen) : null;
    default:
      return null;
  }
}

/** Any regular's first words. The relation and the day last seen are those from before this talk. */
export function romanceGreeting(
  ctx: SimContext,
  citizen: Citizen,
  relation: number,
  seenBefore: number,
): string | null {
  const def = regularOf(citizen);
  if (!def) return null;
  const { hello, fond } = regularLines[def.key];
  const { rom } = citizen;
  const { day } = ctx.time();
  const turn = talkTurn(ctx, citizen);
  // Comes before the stage, so a partner reproaches too. A date missed on day 1 is brought up on
  // days 2 and 3, and on day 4 the test 1 >= 2 fails.
  if (rom && rom.stood >= day - 2) return pickWrapped(romanceLines.reproaches(datePlaceName(rom.stoodAt)), day);
  if (rom?.stage === "partner") {
    // Being at home is not enough by itself: one who is still packing at the old address is
    // greeted as if met elsewhere.
    const atHome = citizen.state === "home" && citizen.locationId === "farmhouse";
    return pickWrapped(atHome ? romanceLines.welcomeHome : romanceLines.partnerAbroad, turn);
  }
  // Takes in friends and regulars without a courtship. Above 0.6 they use their fond lines.
  if (rom?.stage !== "dating") return pickWrapped(relation > 0.6 ? fond : hello, turn);
  // Uses the day passed in, because `rom.seen` may already have been set by this talk. Last seen
  // on day 1, the line is heard from day 8.
  if (day - seenBefore > longAbsenceDays) return pickWrapped(romanceLines.longAbsence, day);
  return pickWrapped([...fond, romanceLines.fond], turn);
}
