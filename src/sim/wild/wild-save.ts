// The hunting and wild records of a new town, and those of a saved one.

import type { HuntDraw, MineFillState, TrophyEntry, TrophyKind, ValleyRecord } from "../../api/wild";
import { isRecord } from "../../core/json";
import type { SimContext } from "../kernel/context";
import type { SavedModule } from "../kernel/saved-module";
import {
  allOf,
  aNumber,
  aText,
  damagedSave,
  like,
  listOf,
  mapOf,
  maybe,
  recordOf,
  satisfying,
} from "../kernel/saved-shape";
import { makeTrophyRecords } from "./hunting/trophies";
import type { HuntPlayer, HuntState, TownPoacher, WildPlayer, WildState } from "./wild-state";
import { newHuntState, newWildState } from "./wild-state";

/**
 * Puts fresh hunting and wild records into the state of a new town, and tells how those of a saved
 * town are completed and what shape they must have. The same two starting records serve all three
 * purposes: as the new state, as the source of fields that a save lacks, and as the pattern for
 * its shape. Trophy records are derived from `state.seed`, so the seed has to be in the state
 * before either `makeHunt` or the migration of the hunt runs.
 */
export function makeHunt({ S: state }: SimContext): void {
  state.hunt = newHuntState(makeTrophyRecords(state.seed));
}

export function makeWild({ S: state }: SimContext): void {
  state.wild = newWildState();
}

const trophyKinds: readonly TrophyKind[] = ["buck", "bear", "cougar"];
const days = listOf(aNumber);
const antlers = { score: maybe(aNumber), points: maybe(aNumber) };
const aTrophy = recordOf<TrophyEntry>(antlers, "kg", "day", "year");
/**
 * A text passes whatever it says, but a number must be finite: `Number.isFinite` converts nothing,
 * so NaN, null and a missing year all fail.
 */
const aYear = satisfying((year) => typeof year === "string" || Number.isFinite(year));
const aValleyRecord = recordOf<ValleyRecord>({ ...antlers, who: aText, year: aYear }, "kg");

export const savedHunt: SavedModule = {
  migrate({ S: state }) {
    const fresh = newHuntState(makeTrophyRecords(state.seed));
    // Outer records are completed before inner ones, since each call returns the record in which
    // the next one looks. A save without a hunt gets all of `fresh` here, and the calls below then
    // find little left to add.
    const hunt = completed(state, "hunt", fresh);
    const player = completed(hunt, "player", fresh.player, "hunt.");
    const records = completed(hunt, "records", {}, "hunt.");
    const trophies = completed(player, "trophies", {}, "hunt.player.");
    for (const kind of trophyKinds) {
      // Filled kind by kind, so a save that knows only the buck keeps its buck record and gains a
      // bear and a cougar. A null is replaced here as well, whereas `completed` fills in only what
      // is undefined.
      records[kind] ??= fresh.records[kind];
      trophies[kind] ??= [];
    }
  },
  shape: {
    hunt: allOf(
      like({ ...newHuntState(makeTrophyRecords(1)), records: null }),
      recordOf<HuntState>({
        visitHist: listOf(aNumber),
        kills: days,
        poachLog: days,
        police: maybe(aText),
        poacher: maybe(recordOf<TownPoacher>({}, "cid", "day", "until")),
        draw: maybe(recordOf<HuntDraw>({}, "game", "woods", "land", "poached", "shotOut")),
        records: mapOf(aValleyRecord),
        player: recordOf<HuntPlayer>({ trophies: mapOf(listOf(aTrophy)) }),
      }),
    ),
  },
};

export const savedWild: SavedModule = {
  migrate({ S: state }) {
    const fresh = newWildState();
    const wild = completed(state, "wild", fresh);
    // The inner call runs first and returns the player, which is then the parent of the tally.
    completed(completed(wild, "player", fresh.player, "wild."), "tally", fresh.player.tally, "wild.player.");
  },
  shape: {
    wild: allOf(
      like(newWildState()),
      recordOf<WildState>({
        cool: mapOf(aNumber),
        flags: mapOf(aNumber),
        minefill: recordOf<MineFillState>({ firm: maybe(aText) }),
        oreDemand: maybe(aNumber),
        oreLow: maybe(aNumber),
        mineShut: maybe(aNumber),
        player: recordOf<WildPlayer>({ goatDrawn: maybe(aNumber) }),
      }),
    ),
  },
};

/** The record under a key, with the keys of `fresh` that it lacks. The records inside it are left as they are. */
function completed(parent: object, key: string, fresh: object, pathSoFar = ""): Record<string, unknown> {
  const record: unknown = Reflect.get(parent, key) ?? {};
  // The path names the spot in the error, such as "hunt.player.trophies" for trophies that are not
  // a record.
  if (!isRecord(record)) throw damagedSave(pathSoFar + key);
  for (const [field, value] of Object.entries(fresh)) if (record[field] === undefined) record[field] = value;
  Reflect.set(parent, key, record);
  return record;
}
