// A saved journal made sound, field by field. What cannot be read is left out and the rest is kept; only ids that the
// tables know become keys, and fields of other owners pass through.

import type {
  CoolerFish,
  FishingJournal,
  FishingStats,
  LandedLegend,
  LoggedFish,
  SpeciesLog,
} from "../../api/fishing-journal";
import { fightDifficulties } from "../../core/fish/difficulties";
import { coolerKinds, rodKeys } from "../../core/fish/gear";
import { junkCatches } from "../../core/fish/junk";
import { legendById } from "../../core/fish/legends";
import { fishLengthFromWeight } from "../../core/fish/measures";
import { speciesById } from "../../core/fish/species";
import { fishVariants, hotSpotKinds } from "../../core/fish/species-types";
import { baitKeys } from "../../core/fish/tackle";
import { waterKinds, waterOrLake } from "../../core/fish/waters";
import { fieldsOf, isFiniteNumber, isOneOf, isRecord } from "../../core/json";
import { clamp, finiteOr, nonNegativeWhole, positivePart, span } from "../../core/math";
import { chosenCastBait, firstFitting, fitsRod, isStockedBait, newFishingJournal } from "./journal";

/**
 * Turns an untyped saved section into a journal the fishing code can use without further checks.
 * `restoredJournal` lays the section over a fresh journal, then replaces the known fields with
 * checked ones, using small readers that answer undefined for what they cannot use. `readMap`
 * applies such a reader to each entry under a known key and drops the undefined results. Tackle
 * and cast bait are mended last, since they depend on the rod and stock already read.
 */
type Fields = Record<string, unknown>;

export function restoredJournal(section: Fields): FishingJournal {
  const fresh = newFishingJournal();
  // A field absent from the section keeps its fresh value. Fields not named in the literal below
  // pass through by the spread, which must stay first there so that the checked values win.
  const saved: Fields = { ...fresh, ...section };
  const owned = isRecord(saved.rods) ? readMap(saved.rods, rodKeys, mark) : fresh.rods;
  // The saved rod counts only if it is owned. Otherwise the first owned one in table order is
  // taken, and "cane" when none is owned.
  const ownedRods = rodKeys.filter((id) => owned[id]);
  const journal: FishingJournal = {
    ...saved,
    v: finiteOr(saved.v, fresh.v),
    rod: isOneOf(ownedRods, saved.rod) ? saved.rod : (ownedRods.at(0) ?? "cane"),
    rods: owned,
    tackle: isRecord(saved.tackle) ? readMap(saved.tackle, baitKeys, nonNegativeWhole) : fresh.tackle,
    sel: isOneOf(baitKeys, saved.sel) ? saved.sel : null,
    castBait: isOneOf(baitKeys, saved.castBait) ? saved.castBait : null,
    difficulty: isOneOf(fightDifficulties, saved.difficulty) ? saved.difficulty : "angler",
    species: readMap(saved.species, [...speciesById.keys()], readLog),
    legends: readMap(saved.legends, [...legendById.keys()], readLegend),
    junk: readMap(
      saved.junk,
      junkCatches.map(({ id }) => id),
      count,
    ),
    bottles: listOf(saved.bottles).filter((note) => typeof note === "string"),
    cooler: listOf(saved.cooler).flatMap((row) => readCoolerFish(fieldsOf(row)) ?? []),
    mounts: listOf(saved.mounts).filter((id) => isOneOf([...legendById.keys()], id)),
    charms: readMap(saved.charms, ["finder", "luckystone"], (day) => (day ? finiteOr(day, 1) : undefined)),
    bounty: finiteOr(saved.bounty),
    stats: readStats(fieldsOf(saved.stats)),
    coolerKind: isOneOf(coolerKinds, saved.coolerKind) ? saved.coolerKind : undefined,
  };
  // Needs the checked rod and stock, so it cannot move into the literal. Unlike `equipRod`, it
  // gives null when nothing in stock fits.
  if (!journal.sel || !fitsRod(journal.sel, journal.rod)) journal.sel = firstFitting(journal);
  // Runs after `sel` is settled, because `chosenCastBait` prefers a selected bait. With a lure
  // selected and the saved bait used up, the first stocked bait is taken, or null if there is
  // none.
  if (!isStockedBait(journal, journal.castBait)) journal.castBait = chosenCastBait(journal);
  return journal;
}

/** The entries under known keys that `read` makes something of, in their saved order. */
function readMap<Key extends string, Value>(
  saved: unknown,
  keys: readonly Key[],
  read: (value: unknown, key: Key) => Value | undefined,
): Partial<Record<Key, Value>> {
  const map: Partial<Record<Key, Value>> = {};
  for (const [key, value] of Object.entries(fieldsOf(saved))) {
    if (!isOneOf(keys, key)) continue;
    const entry = read(value, key);
    // Only undefined drops an entry, so a tackle count of 0 stays in the map.
    if (entry !== undefined) map[key] = entry;
  }
  return map;
}

const listOf = (saved: unknown): unknown[] => (Array.isArray(saved) ? saved : []);
const mark = (saved: unknown) => (saved ? (1 as const) : undefined);
/**
 * Zero becomes undefined here, so in maps read with `count` a key means at least one.
 */
const count = (saved: unknown) => nonNegativeWhole(saved) || undefined;
/**
 * Leaves a missing number undefined, where `finiteOr` would put another number in its place.
 */
const figure = (saved: unknown) => (isFiniteNumber(saved) ? saved : undefined);
const text = (saved: unknown) => (typeof saved === "string" ? saved : undefined);

function readStats(saved: Fields): FishingStats {
  // The species and its weight stand or fall together: an unknown species or an unreadable weight
  // makes `heaviest` null.
  const { sp, w } = fieldsOf(saved.heaviest);
  const tally = (name: keyof FishingStats) => positivePart(finiteOr(saved[name]));
  // biome-ignore format: table
  return {
    casts: tally("casts"), caught: tally("caught"), kept: tally("kept"), released: tally("released"),
    snapped: tally("snapped"), lostFish: tally("lostFish"), junk: tally("junk"), secs: tally("secs"),
    heaviest: typeof sp === "string" && speciesById.has(sp) && isFiniteNumber(w) ? { sp, w } : null,
  };
}

function readLegend(saved: unknown, id: string): LandedLegend | undefined {
  // Any truthy entry counts as landed, even one with no readable fields. Its weight then falls
  // back to the legend's own from the table.
  if (!saved) return undefined;
  const { day, w, len, kept } = fieldsOf(saved);
  return { day: finiteOr(day), w: finiteOr(w, legendById.get(id)?.w), len: finiteOr(len), kept: Boolean(kept) };
}

function readLog(saved: unknown): SpeciesLog | undefined {
  const log = fieldsOf(saved);
  const n = count(log.n);
  const best = readLoggedFish(log.best);
  // Without a count and a best fish the whole log goes, and the next catch of that species is
  // tagged as new.
  if (!n || !best) return undefined;
  const first = fieldsOf(log.first);
  const healthiest = readLoggedFish(log.healthy);
  const health = figure(fieldsOf(log.healthy).h);
  const counts = <Key extends string>(map: unknown, keys: readonly Key[]) =>
    isRecord(map) ? readMap(map, keys, count) : undefined;
  // Reads by fixed index and does not map the list, so a short list is filled out and extra
  // entries are dropped.
  const fourCounts = (list: unknown) =>
    Array.isArray(list) ? span(0, 3).map((index) => nonNegativeWhole(list[index])) : undefined;
  return {
    n,
    first: isFiniteNumber(first.day) ? { day: first.day, water: text(first.water) ?? "" } : undefined,
    best,
    small: readLoggedFish(log.small) ?? { w: best.w, len: best.len },
    long: readLoggedFish(log.long),
    healthy: healthiest && health !== undefined ? { h: health, ...healthiest } : undefined,
    variants: counts(log.variants, fishVariants),
    hsum: figure(log.hsum),
    baits: counts(log.baits, baitKeys),
    tods: fourCounts(log.tods),
    seasons: fourCounts(log.seasons),
    hots: counts(log.hots, hotSpotKinds),
    waters: readMap(log.waters, waterKinds, mark),
  };
}

function readLoggedFish(saved: unknown): LoggedFish | undefined {
  const { w, len, day, water } = fieldsOf(saved);
  // The weight is the one figure a logged fish must have; the others may stay undefined.
  return isFiniteNumber(w) ? { w, len: figure(len), day: figure(day), water: text(water) } : undefined;
}

function readCoolerFish(row: Fields): CoolerFish | undefined {
  const species = speciesById.get(text(row.species) ?? "");
  // A row without a known species or with a negative weight is left out of the cooler, but a
  // weight of 0 passes.
  if (!species || !isFiniteNumber(row.w) || row.w < 0) return undefined;
  // This also feeds `h` when the row has none: a quality of 0.65 gives (0.65 - 0.3) / 0.7 = 0.5,
  // 0.3 is raised from 0 to 0.05, and a row with neither gives 1.
  const q = finiteOr(row.q, 1);
  return {
    species: species.id,
    w: row.w,
    len: finiteOr(row.len, fishLengthFromWeight(species, row.w)),
    water: waterOrLake(row.water),
    q,
    day: finiteOr(row.day, 1),
    // Older saves kept only the quality.
    h: finiteOr(row.h, clamp((q - 0.3) / 0.7, 0.05, 1)),
    variant: isOneOf(fishVariants, row.variant) ? row.variant : undefined,
    unsafe: row.unsafe ? true : undefined,
    age: figure(row.age),
  };
}
