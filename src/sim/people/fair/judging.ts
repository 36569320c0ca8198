// The fair's day in the news: its announcement on the first day of autumn, and the judging on the fifth.

import type { FairClassResult, FairEvent, FairResults, NewFairRecord } from "../../../api/fair";
import type { FairClass } from "../../../core/items/fair-classes";
import { fairClasses, formatFairValue } from "../../../core/items/fair-classes";
import { jsonCopy, ownValue } from "../../../core/json";
import { countWhere } from "../../../core/lists";
import { roundTo, totalOf } from "../../../core/math";
import { fairSubject } from "../../../core/news-subjects";
import { counted, lastWord, listed, moneyText } from "../../../core/text";
import { seasons } from "../../../core/time";
import { gossip } from "../../common/buzz";
import type { SimContext } from "../../kernel/context";
import { changeReputation } from "../../kernel/player";
import type { SimState } from "../../kernel/state";
import { addChronicle } from "../../politics/news/chronicle";
import { postNews } from "../../politics/news/post-news";
import { fairDay, fairHour, isFairDay } from "./fair-state";
import { fairRivals } from "./old-timers";

/** Dollars for the first three places. */
const fairPrizes = [60, 30, 15];
const giantPumpkinPrizes = [250, 120, 60];
const ribbonColours = ["blue", "red", "white"] as const;
const resultsKept = 6;
const player = "You";

export function announceFair(ctx: SimContext): void {
  const { fair } = ctx.S;
  const { season, dayOfSeason, year } = ctx.time();
  if (season !== seasons.autumn || dayOfSeason !== 1 || fair.announced >= year) return;
  fair.announced = year;
  const entries = Object.keys(fair.entries).length;
  const table =
    entries > 0
      ? `The farmer already has ${counted(entries, "thing")} on the table.`
      : "Whatever the farmer picks before then counts.";
  const body =
    `Dazediraz's fall fair is on day ${fairDay} of autumn, with judging at three. There are ribbons for the heaviest ` +
    `pumpkin, the longest carrot, the best sheaf of wheat and all the rest. ${table}`;
  postNews(ctx, "city", "Fall fair on the town hall lawn this week", body, 1, {
    force: true,
    subject: fairSubject(year),
  });
}

export function judgeFair(ctx: SimContext): void {
  const { S: state } = ctx;
  const { fair } = state;
  const time = ctx.time();
  const { year } = time;
  if (!isFairDay(time) || time.hour !== fairHour || fair.judged >= year) return;
  fair.judged = year;
  const records: NewFairRecord[] = [];
  const classes = [...fairClasses].map(([crop, fairClass]) => judgeClass(state, year, crop, fairClass, records));
  const placed = classes.filter((result) => result.prize);
  const prize = totalOf(placed.map((result) => result.prize ?? 0));

  for (const { place } of placed) fair.ribbons[ribbonColours[place - 1]]++;
  fair.prizes += prize;
  state.player.money = roundTo(state.player.money + prize, 2);
  changeReputation(state.player, Math.min(3, 0.4 * placed.length));
  fair.results = [{ year, classes, prize }, ...fair.results].slice(0, resultsKept);
  fair.entries = {};

  const event = { year, classes, prize, records };
  reportFair(ctx, event);
  ctx.emit("fair", jsonCopy(event));
}

/** A new valley record is added to `records`. */
function judgeClass(
  { fair, seed }: SimState,
  year: number,
  crop: string,
  fairClass: FairClass,
  records: NewFairRecord[],
): FairClassResult {
  const entry = ownValue(fair.entries, crop);
  // The player comes last, and so loses a tie.
  const field = [...fairRivals(seed, year, crop, fairClass), ...(entry ? [{ who: player, v: entry.v }] : [])];
  const [{ who, v }] = field.sort((a, b) => b.v - a.v);
  const place = field.findIndex((competitor) => competitor.who === player) + 1;
  const old = fair.records[crop];
  const record = v > old.v;
  const result: FairClassResult = { crop, place, v: entry?.v ?? null, winner: who, winV: v, n: field.length, record };
  const prizes = crop === "pumpkin" && entry?.giant ? giantPumpkinPrizes : fairPrizes;
  if (place >= 1 && place <= prizes.length) result.prize = prizes[place - 1];
  if (record) {
    const was = old.player ? "your own record" : `${old.who}'s ${formatFairValue(crop, old.v)} from ${old.year}`;
    fair.records[crop] = { v, who, year: `Year ${year}`, player: who === player };
    records.push({ crop, who, v, was, player: who === player });
  }
  return result;
}

function reportFair(ctx: SimContext, event: FairEvent): void {
  const wins = event.classes.filter(({ place }) => place === 1).map(({ crop }) => classLabel(crop));
  const records = event.records.filter((record) => record.player);
  const subject = fairSubject(event.year);
  const body = [tableSentence(event), winsSentence(wins), ...records.map(recordSentence)].filter(Boolean).join(" ");
  if (records.length > 0) {
    const what = lastWord(classLabel(records[0].crop));
    gossip(ctx, "fair", { record: true, what });
    postNews(ctx, "city", `Record ${what} at the fall fair`, body, 2, { about: "player", subject });
    addChronicle(ctx, "city", "A fall fair record", body, 1);
  } else if (wins.length > 0) {
    gossip(ctx, "fair", { what: wins[0] });
    postNews(ctx, "city", "Blue ribbons for the farm at the fall fair", body, 1, { about: "player", subject });
  } else {
    postNews(ctx, "city", "Fall fair wraps up on the town hall lawn", body, 1, {
      force: true,
      about: entered(event) > 0 ? "player" : undefined,
      subject,
    });
  }
}

function entered({ classes }: Pick<FairResults, "classes">): number {
  return countWhere(classes, ({ place }) => place > 0);
}

function tableSentence({ classes, prize }: FairResults): string {
  const count = entered({ classes });
  if (count === 0) return "The old-timers had the ribbons to themselves: the farmer had nothing on the table.";
  const ribbons = classes.filter((result) => result.prize).length;
  const outcome = ribbons > 0 ? `took home ${counted(ribbons, "ribbon")} and ${moneyText(prize)}` : "won no ribbon";
  return `The farmer entered ${counted(count, "class", "classes")} and ${outcome}.`;
}

function winsSentence(wins: readonly string[]): string {
  return wins.length > 0 ? `First place for the ${listed(wins.slice(0, 3))}.` : "";
}

function recordSentence({ crop, v, was }: NewFairRecord): string {
  // The event speaks to the player, the newspaper about them.
  const beaten = was.replace("your own", "the farmer's own");
  return `The ${classLabel(crop)}, at ${formatFairValue(crop, v)}, set a valley record, beating ${beaten}.`;
}

function classLabel(crop: string): string {
  return fairClasses.get(crop)?.what ?? crop;
}
