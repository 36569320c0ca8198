// Asking a regular out, and meeting them. A date counts when the player talks to them at its place within its hours.

import type { Citizen } from "../../../api/people";
import type { TopicReply } from "../../../api/talk";
import { pickWrapped } from "../../../core/math";
import type { DateTemplate } from "../../../core/people/regulars";
import { regularOf } from "../../../core/people/regulars";
import { firstWord, moneyText } from "../../../core/text";
import { isPresent } from "../../common/citizens-state";
import { playerPartner } from "../../common/lookups";
import { changeWarmth, relationOf } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { postNews } from "../../politics/news/post-news";
import { addLog } from "../citizens/life-log";
import { payFirm } from "../regulars/household-bills";
import { spliceOutingToday } from "../regulars/outings";
import { suitorLinesOf } from "../regulars/regular-talk";
import { datePlaceName, nextDayBefore, rinkOpen, skateDate, whenPhrase } from "./date-times";
import { romanceLines } from "./romance-lines";
import type { Suitor } from "./suitor";
import { replyOfTheDay } from "./suitor";

/**
 * The relation from which a friend says yes. The topic itself is offered from 0.45, so between
 * 0.45 and 0.55 the player can ask and be put off.
 */
const readyToDate = 0.55;
/**
 * Stands in for a regular whose date has no bill of its own. The food index is applied on top of
 * it.
 */
const defaultBill = 30;

/** Why a friend will not go out with the player, if there is a reason. */
export function dateRefusal(ctx: SimContext, suitor: Suitor): { reply: TopicReply; tooSoon: boolean } | null {
  // Somebody who is already dating or living with the player has no refusal here, so for them
  // `askOut` goes straight to the planning.
  if (suitor.rom.stage !== "friends") return null;
  const rival = rivalOf(ctx.S, suitor);
  if (rival) return { reply: replyOfTheDay(ctx, romanceLines.spokenFor(firstWord(rival.name))), tooSoon: false };
  // The rival was ruled out first, so `tooSoon` tells the caller that the relation alone stood in
  // the way.
  return relationOf(suitor) < readyToDate ? { reply: replyOfTheDay(ctx, romanceLines.tooSoon), tooSoon: true } : null;
}

/**
 * Asking too early costs a little warmth: a friend at 0.54 drops to 0.52, and one at 0.46 falls
 * below the 0.45 at which the topic is offered. A refusal because of a rival costs nothing. The
 * answer is null for a citizen without a usual date or suitor lines, and then nothing is planned.
 */
export function askOut(ctx: SimContext, suitor: Suitor): TopicReply | null {
  const refusal = dateRefusal(ctx, suitor);
  if (refusal?.tooSoon) changeWarmth(suitor, -0.02);
  if (refusal) return refusal.reply;

  const usual = regularOf(suitor)?.date;
  const own = suitorLinesOf(suitor);
  if (!usual || !own) return null;
  const { dates, stage } = suitor.rom;
  // On an open rink, the dates with an odd count behind them go skating: after one date the second
  // is on the ice, after two the third is the usual one. Those whose usual date is a walk skate
  // whenever the rink is open.
  const skating = rinkOpen(ctx.S) && (dates % 2 === 1 || usual.kind === "walk");
  const invitation = skating ? pickWrapped(romanceLines.skateInvites, suitor.id) : own.ask;
  const answer =
    stage === "friends" ? `${romanceLines.firstYes} ${invitation}` : pickWrapped(romanceLines.eager, ctx.time().day);
  // With 1.5 hours of notice, a dinner at 20.5 can still be tonight when asked at 18.75, but not
  // at 19.
  return { lines: [answer, planDate(ctx, suitor, skating ? skateDate : usual, 1.5)], refresh: true };
}

/**
 * The caller checks that the rink is open. With one hour of notice, skating at 19 is planned for
 * today if asked before 18, and for tomorrow after that.
 */
export function askToSkate(ctx: SimContext, partner: Suitor): TopicReply {
  const answer = pickWrapped(romanceLines.eagerToSkate, ctx.time().day);
  return { lines: [answer, planDate(ctx, partner, skateDate, 1)], refresh: true };
}

/** The words of a regular who is `onDateNow`. The first talk is the date itself. */
export function dateTalk(ctx: SimContext, suitor: Suitor): TopicReply {
  const { rom } = suitor;
  const { date } = rom;
  // A second talk on the same date ends here, so it neither counts nor bills again.
  if (!date || date.met) return { lines: [pickWrapped(romanceLines.contented, suitor.talked ?? 0)], topics: [] };

  const { day } = ctx.time();
  // Midnight reads this flag too: a date that was not met by then counts as stood up.
  date.met = true;
  // Raised before the lines are chosen, so the first date finds 1 here and reads `story[0]`.
  rom.dates++;
  rom.seen = day;
  const lines: string[] = [];
  if (date.kind === "skate") lines.push(pickWrapped(romanceLines.skateDateLines, rom.dates + day));
  const story = suitorLinesOf(suitor)?.dates;
  // When the story has run out, the last two entries are drawn on by the count. With four entries,
  // the fifth date looks up index 4, finds nothing and falls back to them.
  if (story && rom.stage !== "partner") lines.push(story[rom.dates - 1] ?? pickWrapped(story.slice(-2), rom.dates));
  const bill = date.kind === "dinner" ? payForDinner(ctx, suitor, date.place) : 0;
  if (date.kind === "dinner") lines.push(romanceLines.bill(datePlaceName(date.place), moneyText(bill)));

  changeWarmth(suitor, 0.09, 0.06);
  // Saying yes does not make a couple. The stage moves on when the first date is kept.
  if (rom.stage === "friends") {
    rom.stage = "dating";
    addLog(ctx, suitor, "has been seeing the farmer", 2);
  }
  // The count goes up by one a date and a break-up does not reset it, so the test for exactly 3 is
  // met once.
  if (rom.dates === 3) reportCouple(ctx, suitor, date.place);
  ctx.emit("romance", { kind: "date", cid: suitor.id, name: suitor.name, n: rom.dates, bill });
  return { lines, topics: [] };
}

/**
 * The partner comes before somebody the player is dating. A dating regular who is no longer
 * present does not count as a rival.
 */
function rivalOf(state: SimState, suitor: Suitor): Citizen | undefined {
  const partner = playerPartner(state);
  if (partner && partner !== suitor) return partner;
  return state.citizens.find((other) => other !== suitor && other.rom?.stage === "dating" && isPresent(other));
}

/** Today when there are more than `notice` hours to get ready. Answers the line that says when and where. */
function planDate(ctx: SimContext, suitor: Suitor, { at, len, place, kind }: DateTemplate, notice: number): string {
  const today = ctx.time().day;
  // The comparison is strict. A walk at 5.75 can be joined today when asked at 4, since 4 is below
  // 4.25, but one at 5.5 moves to tomorrow, since 4 is not below 4.
  const date = { day: nextDayBefore(ctx, at - notice), at, len, place, kind, met: false };
  suitor.rom.date = date;
  // Today's agenda is already laid out, so the outing has to be fitted into it. A date for
  // tomorrow leaves it alone.
  if (date.day === today) spliceOutingToday(ctx, suitor, date);
  const when = whenPhrase(date.day, today, at);
  ctx.emit("romance", { kind: "planned", cid: suitor.id, name: suitor.name, when, place: datePlaceName(place) });
  return romanceLines.dontBeLate(when, datePlaceName(place));
}

function payForDinner({ S: state }: SimContext, suitor: Suitor, firmId: string): number {
  // At a food index of 1.5 the default bill comes to 30 × 1.5 = 45. The rounded sum is what is
  // paid, said aloud and put in the event.
  const bill = Math.round((regularOf(suitor)?.date?.bill ?? defaultBill) * state.market.foodIndex);
  payFirm(state, firmId, "dinner for two", bill);
  return bill;
}

function reportCouple(ctx: SimContext, suitor: Suitor, placeId: string): void {
  const name = firstWord(suitor.name);
  const body =
    `${name} and the farmer from the valley road have been seen together at ${datePlaceName(placeId)}, ` +
    "and not for the first time. Neither would comment, though both took a while about it." +
    (suitor.regular === "june" ? " The regulars at the diner's counter have opinions." : "");
  postNews(ctx, "city", `Seen about town: ${name} and the farmer`, body, 0, {
    key: "romance",
    cooldown: 5,
    about: "player",
  });
}
