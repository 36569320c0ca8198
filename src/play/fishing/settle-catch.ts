// Keeping or releasing the fish on the card. Either way it goes into the journal and the message log, and the town's
// fishery and stories hear of it.

import type { CatchResult } from "../../api/fishery";
import type { CoolerFish } from "../../api/fishing-journal";
import type { CatchCard } from "../../api/fishing-panels";
import { catchName, formatLength } from "../../core/fish/catch-words";
import { coolerCapacity, coolers } from "../../core/fish/gear";
import { healthWord } from "../../core/fish/habitat";
import type { LegendFish } from "../../core/fish/legends";
import { formatWeight } from "../../core/fish/measures";
import type { FishSpecies } from "../../core/fish/species";
import { ordinal } from "../../core/text";
import type { Angler, FishingGame } from "./angler";
import { logSpecies } from "./species-log";
import { splashAt } from "./splashes";

/**
 * Closes the catch card and carries out the player's choice. A full cooler turns a species away
 * before anything has changed, so the card stays up for another answer. Otherwise the card is
 * cleared first, the counters rise, and the catch takes one of two paths, for a species or for a
 * legend. Each path writes the journal, tells the simulation and its quests, and returns the words
 * that the log entry then repeats. The simulation's answer to a species catch decides the bounty
 * and the lines about records, the outfall and the tournament.
 */
export function resolveCard(angler: Angler, keep: boolean): void {
  const { card, J } = angler;
  if (!card) return;
  // A card marked for release overrides the wish to keep; the log then says "Photographed" instead
  // of "Released".
  const kept = keep && !card.release;
  const capacity = coolerCapacity(J);
  // Only species take up room in the cooler, so a legend is never refused here.
  if (kept && card.sp && J.cooler.length >= capacity) {
    const advice = capacity < coolers.marine.cap ? " The bait shop sells bigger coolers (J, Tackle shop)." : "";
    return angler.msg(`Your cooler is full (${capacity}). Sell some fish, or release this one.${advice}`);
  }
  // Cleared before any reward is given: a second call finds no card and returns, so one fish
  // cannot be counted twice.
  angler.card = null;
  angler.panels.hideCard();
  angler.state = "idle";
  J.stats.caught++;
  J.stats[kept ? "kept" : "released"]++;

  const extra = card.sp ? settleSpecies(angler, card, card.sp, kept) : settleLegend(angler, card, card.L, kept);
  logCatch(angler, card, kept ? "Kept" : keep ? "Photographed" : "Released", extra);
  // Five droplets are just enough for splashAt to draw its larger ring.
  if (card.sp && !kept) splashAt(angler.game, angler.game.player.pos, 5);
}

/** Both answer what the message log adds to the catch. */
function settleLegend(angler: Angler, { day, w, len, water }: CatchCard, legend: LegendFish, kept: boolean): string {
  const { J, game } = angler;
  // Written whether the legend is kept or let go, and mayBite refuses any legend that has an
  // entry, so each is landed once.
  J.legends[legend.id] = { day, w, len, kept };
  if (kept) J.mounts.push(legend.id);
  game.sim.fish("catch", { legend: legend.id, water, kept });
  game.sim.questNote("catch", { legend: legend.id, water, w, hour: hourNow(game) });
  const text = `${legend.name} ${kept ? "is going up on your farmhouse wall." : "swims slowly back into the deep."}`;
  angler.msg(text, 5, true);
  return text;
}

function settleSpecies(angler: Angler, card: CatchCard, species: FishSpecies, kept: boolean): string {
  const { J, game } = angler;
  const { id, name } = species;
  const { w, len, water } = card;
  // The log already counts this fish when it comes back, which is why n === 1 further down means
  // the first of its kind.
  const log = logSpecies(J, id, card, game.sim.time.season);
  if (w > (J.stats.heaviest?.w ?? 0)) J.stats.heaviest = { sp: id, w };
  if (kept) J.cooler.push(coolerFishOf(card, id));
  // On the scale of hotSpotsAt, 0.35 is reached within 72 hundredths of the pipe's radius: 1.25 *
  // (1 - 0.72) = 0.35.
  const outfall = (card.hot.outfall ?? 0) >= 0.35;
  const result = game.sim.fish("catch", {
    species: id,
    w,
    len,
    water,
    waterLabel: card.label,
    kept,
    weighed: kept,
    outfall,
  });
  game.sim.questNote("catch", { species: id, water, w, hour: hourNow(game) });

  const lines: string[] = [];
  if (result.bounty > 0) {
    J.bounty += result.bounty;
    lines.push(`County bounty: $${result.bounty}.`);
  }
  // Only a kept drum can hold the stone, about one in three, and no more are drawn once the charm
  // is set. rollFish reads the charm for its variant odds.
  if (kept && id === "drum" && !J.charms.luckystone && Math.random() < 0.34) {
    J.charms.luckystone = game.sim.time.day;
    lines.push(
      "Cleaning it, you find its ear stone: a drum's lucky stone. Rare colours will turn up a bit more often.",
    );
  }
  lines.push(...townLines(result));
  if (log.n === 1) lines.push(`New in your journal: ${name}.`);
  if (log.n === 3 || log.n === 10) lines.push("Your journal notes on this fish grew.");

  const extra = lines.join(" ");
  // One message at most: the plain line about cooler or release appears only when there is no
  // news, and it is not returned, so the log does not repeat it.
  if (extra) angler.msg(extra, 5, true);
  else angler.msg(kept ? `${name} into the cooler.` : `You let the ${name.toLowerCase()} go.`, 2.5, true);
  return extra;
}

/**
 * The hour with its minutes as a fraction: 14:30 gives 14.5.
 */
function hourNow({ sim: { time } }: FishingGame): number {
  return time.hour + time.minute / 60;
}

/**
 * Optional fields are left off unless they say something. Age is compared with null, so an age of
 * 0 is still stored.
 */
function coolerFishOf({ w, len, water, q, day, h, variant, unsafe, age }: CatchCard, species: string): CoolerFish {
  const fish: CoolerFish = { species, w, len, water, q, day, h };
  if (variant) fish.variant = variant;
  if (unsafe) fish.unsafe = true;
  if (age !== null) fish.age = age;
  return fish;
}

/**
 * A town record silences the line about length, and so does a previous longest fish that was the
 * player's own.
 */
function townLines({ townRecord, lenRecord, prevLen, proof, tourney }: CatchResult): string[] {
  const lines: string[] = [];
  if (townRecord) lines.push("New town record! It'll be in tomorrow's paper.");
  else if (lenRecord && !prevLen?.player) lines.push("Longest one on record! The paper will want a photo.");
  if (proof) {
    lines.push(
      "It's pale and blotched from the warm water by the outfall. Nell Ashby at the Ledger would want to hear about this.",
    );
  }
  if (tourney) lines.push(`Tournament: ${tourney.score} · you're ${ordinal(tourney.place)}.`);
  return lines;
}

function logCatch({ game }: Angler, card: CatchCard, verb: string, extra: string): void {
  const name = card.sp ? catchName(card.sp, card.variant) : card.L.name;
  const praise = card.tags.filter(([kind]) => kind !== "bad").map(([, text]) => text.toLowerCase().replace(/!$/, ""));
  // Facts that do not apply come out as false, undefined or an empty string, and the filter below
  // drops them before joining, so no stray separators appear.
  const facts = [
    card.label,
    card.sp && healthWord(card.h),
    (card.size === "Big" || card.size === "Small") && card.size.toLowerCase(),
    praise.join(", "),
  ];
  game.hud.note({
    kind: "catch",
    head: `${verb}: ${name}, ${formatWeight(card.w)}, ${formatLength(card.len)}`,
    text: [facts.filter(Boolean).join(" · "), extra].filter(Boolean).join(". "),
  });
}
