// The growth record of a new town, and that of a saved one brought up to date and checked.

import type { LotState } from "../../../api/growth";
import type { LotEmission, TownGrowth } from "../../common/growth-state";
import { newGrowthState } from "../../common/growth-state";
import { takenLotStatuses } from "../../common/lot-lists";
import type { SimContext } from "../../kernel/context";
import type { SimGeography } from "../../kernel/geography";
import type { SavedModule } from "../../kernel/saved-module";
import {
  addMissing,
  allOf,
  aNumber,
  aText,
  like,
  listOf,
  mapOf,
  maybe,
  oneOf,
  recordOf,
  savedRecord,
} from "../../kernel/saved-shape";
import type { SimState } from "../../kernel/state";
import { clearedVegFloor } from "./construction";

export function initGrowth(ctx: SimContext): void {
  ctx.S.growth = newGrowthState();
}

/**
 * The check for one lot of a save. A status outside the list, such as "haunted", refuses the whole
 * save with the path of the field, so a new status has to be in takenLotStatuses before a town
 * that uses it can be loaded.
 */
const savedLot = recordOf<LotState>(
  {
    id: aText,
    status: oneOf(["empty", "proposed", ...takenLotStatuses]),
    use: maybe(aText),
    name: maybe(aText),
    firmId: maybe(aText),
    builder: maybe(oneOf(["crestline", "owner", "town", "player", "firm"])),
    builderFirm: maybe(aText),
    owner: maybe(aText),
    bustName: maybe(aText),
    buildDays: maybe(aNumber),
    cost: maybe(aNumber),
    successorDay: maybe(aNumber),
  },
  "progress",
  "since",
);

export const savedGrowth: SavedModule = {
  // Filling up from a fresh record gives an older save the lots that the plan has gained since, as
  // empty ones. Lots that the plan does not have are left in place.
  migrate: (ctx) => addMissing(savedRecord(ctx.S, "growth"), newGrowthState()),
  shape: {
    growth: allOf(
      like({ ...newGrowthState(), lots: {} }),
      recordOf<TownGrowth>({
        roads: listOf(aText),
        lots: mapOf(savedLot),
        bstatus: mapOf(oneOf(["ok", "vacant", "closed", "abandoned"])),
        vacantDays: mapOf(aNumber),
        cooldowns: mapOf(aNumber),
        cleared: listOf(listOf(aNumber)),
        sources: listOf(recordOf<LotEmission>({}, "x", "z", "pm", "chem", "co2", "co2t", "ch4")),
        usedNames: listOf(aText),
        arrivals: listOf(aNumber),
        departures: listOf(aNumber),
        popHist: listOf(aNumber),
        kidsHist: listOf(aNumber),
        summary: maybe(mapOf(aNumber)),
        amenity: maybe(aNumber),
      }),
    ),
  },
};

/** For a save without its vegetation caps: lowers them again where building sites and the coal mine did. */
export function restoreVegCaps({ growth, mine }: SimState, { vegCap }: SimGeography): void {
  // Works in place and multiplies, so it must run once on untouched caps; a second run would lower
  // them again. A cell cleared twice has two entries, and both count: a cap of 0.8 with factors
  // 0.5 and 0.25 ends at 0.1. The floor is the one that clearing itself used.
  for (const [cell, factor] of growth.cleared) vegCap[cell] = Math.max(clearedVegFloor, vegCap[cell] * factor);
  // The mine sets a flat cap, whatever the cell had before, so it comes after the lots and wins
  // where both cleared the same cell.
  for (const cell of mine.clearedCells) vegCap[cell] = 0.05;
}
