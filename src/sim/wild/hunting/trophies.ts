// The player's best animals, and the valley's records, which old-timers hold until the player beats them.

import type { KillOutcome, KillReport, TrophyEntry, TrophyKind, TrophyMeasure, ValleyRecord } from "../../../api/wild";
import { buckScore } from "../../../core/buck-score";
import { oldTimerNames } from "../../../core/fish/old-timers";
import { seededFnv1a } from "../../../core/hash";
import { finiteOr } from "../../../core/math";
import { firstWord, withArticle } from "../../../core/text";
import { gossip } from "../../common/buzz";
import type { SimContext } from "../../kernel/context";
import { publish } from "../../politics/news/article";
import { addChronicle } from "../../politics/news/chronicle";
import type { HuntState } from "../wild-state";
import { huntStore } from "./hunt-rules";

const keptTrophies = 8;

/** The same seed always has the same records. */
export function makeTrophyRecords(seed: number): HuntState["records"] {
  // Gives a fraction from 0 to 0.9999. Staying below 1 keeps the index into the names within the
  // list.
  const roll = (record: number, part: string) => (seededFnv1a(seed, `${record}:${part}:trophy`) % 10000) / 10000;
  // The years run from 1948 to 2023, as 0.9999 * 76 rounds down to 75.
  const holder = (record: number) => ({
    who: oldTimerNames[Math.floor(roll(record, "who") * oldTimerNames.length)],
    year: 1948 + Math.floor(roll(record, "yr") * 76),
  });
  // Gives 10, 11 or 12 points, and the score is then worked out from these and the weight, so the
  // three figures agree.
  const points = 10 + Math.floor(roll(0, "p") * 3);
  const kg = 100 + Math.round(roll(0, "k") * 16);
  return {
    buck: { score: buckScore(points, kg), points, kg, ...holder(0) },
    bear: { kg: 290 + Math.round(roll(1, "k") * 40), ...holder(1) },
    cougar: { kg: 88 + Math.round(roll(2, "k") * 10), ...holder(2) },
  };
}

/** For a legal kill. An equal measure beats nothing. */
export function enterTrophy(ctx: SimContext, kill: KillReport): Pick<KillOutcome, "best" | "record"> {
  const { animal, buck, points = 0, kg = 0, score } = kill;
  const kind = animal === "deer" && buck ? "buck" : animal;
  // Other animals have neither a wall nor a record, and the empty result adds nothing to the
  // outcome.
  if (kind !== "buck" && kind !== "bear" && kind !== "cougar") return {};
  const { records, player } = ctx.S.hunt;
  const { day, year } = ctx.time();
  // A score that is missing or 0 is worked out from the points and the weight.
  const antlers = kind === "buck" ? { score: score || finiteOr(buckScore(points, kg)), points } : {};
  const entry: TrophyEntry = { ...antlers, kg, day, year };
  // Bucks are ranked by score, the others by weight.
  const measure = (trophy: TrophyMeasure) => (kind === "buck" ? (trophy.score ?? 0) : trophy.kg);

  const wall = player.trophies[kind];
  // Compared with the wall as it was before this entry. The first trophy of a kind is therefore no
  // "best", though it can still be a record.
  const best = wall.length > 0 && measure(entry) > measure(wall[0]);
  // The sort is stable and the new entry starts last, so of two equal trophies the older ranks
  // higher. On a full wall, an entry that only equals the last one drops off.
  player.trophies[kind] = [...wall, entry].sort((a, b) => measure(b) - measure(a)).slice(0, keptTrophies);

  // Held on to before the record is replaced, because the news names the former holder and figure.
  const beaten = records[kind];
  if (measure(entry) <= measure(beaten)) return { best };
  // `player` tells later stories that the record to beat is the player's own, which drops the
  // old-timer's quote.
  records[kind] = { ...entry, who: "You", year: `Year ${year}`, player: true };
  if (kind === "buck") tellOfRecordBuck(ctx, entry, beaten);
  else tellOfHeaviest(ctx, kind, entry, beaten);
  return { best, record: true };
}

function tellOfRecordBuck(ctx: SimContext, { points = 0, score }: TrophyEntry, beaten: ValleyRecord): void {
  const store = huntStore(ctx.S);
  gossip(ctx, "game", { points });
  publish(ctx, {
    category: "city",
    severity: 2,
    about: "player",
    headline: `New valley record: ${withArticle(`${points}-point buck`)}`,
    body: [
      `The farmer's buck scores ${score}, beating ${whoseRecord(beaten)} of ${beaten.score}.`,
      !beaten.player && `"I figured mine would stand forever," says ${firstWord(beaten.who)}.`,
      store && `The rack is on the counter at ${store.name} this week.`,
    ],
  });
  addChronicle(ctx, "city", "A record buck", `The farmer's ${points}-point buck scored ${score}.`, 1);
}

/**
 * Tells of a bear or cougar by its weight, since these have no score. The scale stands in the
 * store, so the story leaves it unnamed when no store is open.
 */
function tellOfHeaviest(ctx: SimContext, kind: TrophyKind, { kg }: TrophyEntry, beaten: ValleyRecord): void {
  const store = huntStore(ctx.S);
  gossip(ctx, "game", { what: kind });
  publish(ctx, {
    category: "city",
    severity: 2,
    about: "player",
    headline: `Biggest ${kind} on record: ${kg} kg`,
    body: [
      `The farmer's ${kind} weighed ${kg} kg on the scale${store ? ` at ${store.name}` : ""}, beating ${whoseRecord(beaten)} of ${beaten.kg} kg.`,
      !beaten.player && `"Well, good," says ${firstWord(beaten.who)}. "About time."`,
    ],
  });
  addChronicle(ctx, "city", `A record ${kind}`, `The farmer's ${kind} weighed ${kg} kg.`, 1);
}

/**
 * An old-timer's year is a calendar year, while the player's own is text such as "Year 2" and is
 * not shown here.
 */
function whoseRecord({ player, who, year }: ValleyRecord): string {
  return player ? "their own record" : `${who}'s record from ${year}`;
}
