// The records of the player's campaign and complaints: new, and loaded.

import type { CivicPromise, CountedVote, Measure } from "../../../api/civic";
import type { CivicState, Inspection } from "../../common/politics-state";
import type { SimContext } from "../../kernel/context";
import type { SavedModule } from "../../kernel/saved-module";
import { addMissing, aNumber, aRecord, aText, listOf, maybe, oneOf, recordOf } from "../../kernel/saved-shape";
import { councillorProfile } from "./profiles";
import { promiseTypes } from "./promise-table";

/**
 * Both fields are replaced outright, so this belongs to a new game only; calling it on a running
 * one would drop the open promises and pending inspections. The clock must already be set, because
 * the first visit is reckoned from today.
 */
export function initCivic(ctx: SimContext): void {
  ctx.S.inspections = [];
  ctx.S.civic = newCivicState(ctx.time().day);
}

/**
 * Shared by new games and by saves with no campaign in them. The visit falls two days after the
 * day passed in, so a start on day 1 gives day 3. Promise numbering begins at 1.
 */
function newCivicState(today: number): CivicState {
  // biome-ignore format: table
  return {
    stage: "wait", visitDay: today + 2, act: 0, measure: null, filedDay: 0, promises: [], nextPromise: 1,
    lastVote: null, won: [], notes: [],
  };
}

// biome-ignore format: table
const aPromise = recordOf<CivicPromise>(
  { name: aText, text: aText, type: oneOf(Object.keys(promiseTypes)), status: oneOf(["open", "kept", "broken", "void"]) },
  "id", "until", "day", "base",
);

// biome-ignore format: table
const aCivicState = recordOf<CivicState>(
  {
    stage: oneOf(["wait", "visit", "townhall", "lobby", "regroup", "again", "next", "done"]),
    measure: maybe(recordOf<Measure>({ id: aText, name: aText }, "num")),
    lastVote: maybe(recordOf<CountedVote>({ name: aText, votes: listOf(aRecord) }, "num", "yes", "no")),
    promises: listOf(aPromise), won: listOf(aText), lostVotes: maybe(listOf(aNumber)), coldUntil: maybe(aNumber),
  },
  "visitDay", "act", "nextPromise",
);

export const savedCivic: SavedModule = {
  migrate(ctx) {
    addMissing(ctx.S, { inspections: [] });
    // A campaign already under way is left alone. A save from day 40 that has none gets its first
    // visit from day 42, not from a day long past.
    if (ctx.S.civic === undefined) ctx.S.civic = newCivicState(ctx.time().day);
    // Some saves have a councillor waiting for beef, which no farmer ever has in the pack.
    for (const { name, fav } of ctx.S.gov.council) {
      // The profile's favour is written over the old one in place, and a councillor with no favour
      // is passed over.
      if (fav?.item === "beef") Object.assign(fav, councillorProfile(name).fav);
    }
  },
  shape: { civic: aCivicState, inspections: listOf(recordOf<Inspection>({ firmId: aText }, "due")) },
};
