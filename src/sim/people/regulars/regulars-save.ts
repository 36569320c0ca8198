// Founding and loading the regulars, the player's family and the supper.

import type { FamilyBaby, FamilyWedding, PlannedDate, Romance, SupperPlan } from "../../../api/family";
import type { Citizen } from "../../../api/people";
import { regularsByKey } from "../../../core/people/regulars";
import type { SimContext } from "../../kernel/context";
import type { SavedModule } from "../../kernel/saved-module";
import { addMissing, aFlag, aNumber, aText, listOf, mapOf, maybe, oneOf, recordOf } from "../../kernel/saved-shape";
import { assignRegulars } from "./assign";
import type { FamilyState, Regulars } from "./regulars-state";
import { newFamily } from "./regulars-state";

/**
 * Casting rewrites citizens who already live in the town, so they have to be there before this
 * runs. A save that has no regulars goes through the same casting in `migrate`.
 */
export function initRegulars(ctx: SimContext): void {
  assignRegulars(ctx);
  ctx.S.family = newFamily();
  ctx.S.supper = null;
}

const anId = maybe(aNumber);

/**
 * Fields that are text, flags, lists or nullable get a checker of their own in the object. The
 * names listed after it are the plain required ones, as with `sharedWeek` and `lastBirth` below.
 */
const aRomance = recordOf<Romance>(
  {
    stage: oneOf(["friends", "dating", "partner"]),
    date: maybe(recordOf<PlannedDate>({ place: aText, kind: aText, met: aFlag }, "day", "at", "len")),
    stoodAt: maybe(aText),
    home: aText,
    movedDay: maybe(aNumber),
  },
  "dates",
  "seen",
  "stood",
);

const aFamily = recordOf<FamilyState>(
  {
    engaged: anId,
    married: anId,
    wedding: maybe(recordOf<FamilyWedding>({ done: maybe(aFlag) }, "cid", "day", "at", "len")),
    baby: maybe(recordOf<FamilyBaby>({}, "due", "cid", "since")),
    kids: listOf(aNumber),
  },
  "marriedDay",
  "lastBirth",
  "kidsCost",
);

export const savedRegulars: SavedModule = {
  migrate(ctx) {
    const { S: state } = ctx;
    // This has to come before the defaults go in. Once those have put a `regulars` record in
    // place, the test for undefined can no longer tell that nobody was cast, and that default
    // holds no `made`, so no regular could be looked up.
    if (state.regulars === undefined) assignRegulars(ctx);
    addMissing(state, { regulars: { partner: null, sharedWeek: 0 }, family: newFamily(), supper: null });
  },
  shape: {
    regulars: recordOf<Regulars>({ partner: anId, made: mapOf(aNumber) }, "sharedWeek"),
    family: aFamily,
    supper: maybe(recordOf<SupperPlan>({ place: aText, served: maybe(aText) }, "cid", "day", "at", "len")),
    citizens: listOf(recordOf<Citizen>({ regular: maybe(oneOf([...regularsByKey.keys()])), rom: maybe(aRomance) })),
  },
};
