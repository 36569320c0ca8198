// Founding and loading the town's life: its people record, its wedding calendar and its gossip.

import type { ChronicleEntry, EstateEntry, FloodEvent, Grave, YearRecord } from "../../../api/town-life";
import { isRecord } from "../../../core/json";
import type { SimContext } from "../../kernel/context";
import type { SavedModule } from "../../kernel/saved-module";
import { addMissing, allOf, aNumber, aText, like, listOf, oneOf, recordOf, satisfying } from "../../kernel/saved-shape";
import type { ChatterRecords, ChatterState } from "../chatter/chatter-state";
import { newChatter } from "../chatter/chatter-state";
import type { SocialRecords, TownWedding, TownWeddings } from "../social/social-state";
import { newTownWeddings } from "../social/social-state";
import type {
  CemeteryState,
  FloodState,
  FuneralState,
  PendingFuneral,
  PeopleRecords,
  PeopleState,
} from "./people-state";
import { newPeopleState } from "./people-state";

/**
 * Gives a new town its people, wedding and gossip records, and describes to the loader what a
 * saved set must look like. Founding and migration both draw on freshRecords, but founding
 * overwrites whatever is there, while migration adds only what a save lacks. Fresh records take
 * their starting figures from the economy-free parts of the state, namely forest, air and
 * government, so those must be in place first.
 */
export function initPeople(ctx: SimContext): void {
  Object.assign(ctx.S, freshRecords(ctx));
}

/** Of its details, only those that small talk takes apart. */
const aBuzzEntry = satisfying((entry) => {
  if (!isRecord(entry) || typeof entry.kind !== "string" || !Number.isFinite(entry.day)) return false;
  if (entry.kind === "tbaby") return Array.isArray(entry.parents) && typeof entry.family === "string";
  // An engagement or wedding needs a name; other kinds pass with just a kind and a finite day.
  return (entry.kind !== "engaged" && entry.kind !== "married") || typeof entry.name === "string";
});

/**
 * A fresh state serves as the general pattern, but its lists are empty and can't show what an
 * entry looks like, so the entries are spelled out. Statuses are held to their known values
 * because the daily steps compare them exactly, and an unknown one would never move on.
 */
export const savedPeople: SavedModule = {
  migrate: (ctx) => addMissing(ctx.S, freshRecords(ctx)),
  // biome-ignore format: table
  shape: {
    people: allOf(
      like(newPeopleState({ day: 1, pop: 0, forest: 1, co2: 420, mayor: "" })),
      recordOf<PeopleState>({
        funeral: recordOf<FuneralState>({
          status: oneOf(["none", "building", "open"]),
          pending: listOf(recordOf<PendingFuneral>(
            { name: aText, kind: oneOf(["crypt", "cremation", "burial"]) }, "age", "price", "day", "due",
          )),
        }),
        cemetery: recordOf<CemeteryState>({
          status: oneOf(["none", "approved", "open"]),
          graves: listOf(recordOf<Grave>({ name: aText }, "age", "died")),
        }),
        floods: recordOf<FloodState>({ riskHist: listOf(aNumber), events: listOf(recordOf<FloodEvent>({}, "day", "sev")) }),
        estates: listOf(recordOf<EstateEntry>({ name: aText }, "day", "estate")),
        chronicle: listOf(recordOf<ChronicleEntry>({ kind: aText, title: aText, text: aText }, "day", "sev")),
        years: listOf(recordOf<YearRecord>({ mayor: aText }, "year", "pop", "aqi", "forest", "births", "deaths")),
      }),
    ),
    town: recordOf<TownWeddings>({ weds: listOf(recordOf<TownWedding>({}, "a", "b", "day")) }, "nextWedDay"),
    chatter: recordOf<ChatterState>({ buzz: listOf(aBuzzEntry) }, "storm", "snow"),
  },
};

/**
 * In a save that had no people record, start describes the town on the day of loading, not of its
 * founding.
 */
function freshRecords(ctx: SimContext): PeopleRecords & SocialRecords & ChatterRecords {
  const { eco, atm, gov } = ctx.S;
  const start = {
    day: ctx.time().day,
    pop: ctx.population(),
    forest: eco.forestRatio,
    co2: atm.bg.co2,
    mayor: gov.mayor,
  };
  return { people: newPeopleState(start), town: newTownWeddings(), chatter: newChatter() };
}
