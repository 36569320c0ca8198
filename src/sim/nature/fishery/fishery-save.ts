// How a town gets its fishery, new or from a save.

import type { DerbyResult, FishRecord, Invasion, SeasonHealth } from "../../../api/fishery";
import { derbies } from "../../../core/fish/derbies";
import type { SimContext } from "../../kernel/context";
import type { SavedModule } from "../../kernel/saved-module";
import {
  addMissing,
  aFlag,
  aList,
  allOf,
  aNumber,
  aText,
  like,
  listOf,
  mapOf,
  maybe,
  oneOf,
  recordOf,
} from "../../kernel/saved-shape";
import { type Entrant, type FisheryState, makeFishery, type Tournament, type Tournaments } from "./fishery-state";

export function initFishery(ctx: SimContext): void {
  ctx.S.fishery = makeFishery();
}

const fishRecords = mapOf(recordOf<FishRecord>({ who: aText, player: aFlag }, "w", "len"));

const tournaments = recordOf<Tournaments>({
  active: maybe(
    recordOf<Tournament>(
      {
        id: oneOf(derbies.map(({ id }) => id)),
        field: listOf(recordOf<Entrant>({ name: aText }, "skill", "final", "shape")),
        player: like({ entered: false, score: 0, fish: [{ w: 0, len: 0, sp: "" }], species: {} }),
      },
      "day",
    ),
  ),
  history: listOf(recordOf<DerbyResult>({ name: aText, winner: aText, top: aList }, "day", "score", "yours", "prize")),
});

const changingFields = recordOf<FisheryState>({
  records: fishRecords,
  lenRecords: fishRecords,
  legends: mapOf(aNumber),
  tourn: tournaments,
  invasion: maybe(recordOf<Invasion>({ body: oneOf(["lake", "pond"]) }, "level", "day", "caught")),
  healthLog: mapOf(listOf(recordOf<SeasonHealth>({}, "k", "y", "s", "h", "n"))),
  healthNow: mapOf(aNumber),
  stocked: maybe(like({ year: 0, day: 0 })),
  air: maybe(aNumber),
  lastInvasion: maybe(aNumber),
  fleetPressure: maybe(aNumber),
});

export const savedFishery: SavedModule = {
  migrate: (ctx) => addMissing(ctx.S, { fishery: makeFishery() }),
  // A record's year is a number for an old-timer and a text for the player, so records are not like the first ones.
  shape: { fishery: (saved, path) => allOf(like({ ...makeFishery(), records: {} }), changingFields)(saved, path) },
};
