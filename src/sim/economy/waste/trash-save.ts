// How a town gets its record of the waste service, new or from a save.

import type { LandfillSite, TrashDay } from "../../../api/coast";
import type { SimContext } from "../../kernel/context";
import type { SavedModule } from "../../kernel/saved-module";
import { addMissing, allOf, aNumber, aText, like, listOf, mapOf, maybe, recordOf } from "../../kernel/saved-shape";
import { newTrashState, type TrashState } from "./trash-state";

/**
 * Sets a fresh record, with lists of its own, in place of whatever the state held.
 */
export function initTrash(ctx: SimContext): void {
  ctx.S.trash = newTrashState();
}

/**
 * The template from newTrashState leaves out the optional fields and has empty lists, so it cannot
 * tell what belongs in them. The second part of the shape spells those out.
 */
export const savedTrash: SavedModule = {
  migrate: (ctx) => addMissing(ctx.S, { trash: newTrashState() }),
  shape: {
    trash: allOf(
      like(newTrashState()),
      recordOf<TrashState>({
        siteId: maybe(aText),
        sites: maybe(mapOf(recordOf<LandfillSite>({}, "fill", "cap", "cells"))),
        fees7: listOf(aNumber),
        hist: listOf(recordOf<TrashDay>({ full: maybe(aNumber) }, "day", "rate", "tons")),
        playerTons: maybe(aNumber),
        recycledTotal: maybe(aNumber),
      }),
    ),
  },
};
