// The local economy and the homes of a saved town, brought up to date and checked.

import type { Home, HomeSale } from "../../../api/growth";
import type { LoggingState, MineralPitState } from "../../../api/local-economy";
import { isRecord } from "../../../core/json";
import { newAiState, newHeatingState, newLoggingState, newMineralPitState } from "../../common/local-state";
import type { SimContext } from "../../kernel/context";
import type { SavedModule } from "../../kernel/saved-module";
import {
  addMissing,
  aFlag,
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
import { homeHeatType } from "../homes/home-record";
import { newHousingState } from "../homes/homes-state";
import { addLocalRecords, setupLocalEconomy } from "./local-setup";

// biome-ignore format: table
const savedHome = recordOf<Home>(
  {
    apt: aFlag, forSale: aFlag, owner: maybe(aText), heat: oneOf(["wood", "electric"]),
    sold: listOf(recordOf<HomeSale>({ to: aText }, "day", "price")), loanDay: maybe(aNumber), aqi: maybe(aNumber),
  },
  "base", "value", "mortgage", "loan", "missed",
);

/**
 * These fields can be absent: the mill falls back to today's demand without woodDemand, and
 * creates capCut at its first cut.
 */
const loggingExtras = recordOf<LoggingState>({
  lumberIndex: maybe(aNumber),
  woodDemand: maybe(aNumber),
  capCut: maybe(mapOf(aNumber)),
});

/**
 * Heating alone may be missing, since the migration completes a heating record but does not create
 * one. The pit's stage must be one of four, as many as the stage tables have entries.
 */
export const savedLocalEconomy: SavedModule = {
  migrate: ensureLocalEconomy,
  shape: {
    homes: mapOf(savedHome),
    housing: like({ ...newHousingState(), hist: [0] }),
    ai: like({ ...newAiState(), hist: [0] }),
    heating: maybe(like({ ...newHeatingState(), hist: [0] })),
    logging: allOf(like(newLoggingState()), loggingExtras),
    westridge: allOf(like(newMineralPitState()), recordOf<MineralPitState>({ stage: oneOf([1, 2, 3, 4]) })),
  },
};

/**
 * Brings an older save up to the present shape, keeping the values it already has.
 */
function ensureLocalEconomy(ctx: SimContext): void {
  const { S: state } = ctx;
  // This must be asked before any records are added, because adding them creates both fields.
  // Without either one the whole founding runs, with traits, homemakers and homes; otherwise just
  // the missing records are filled in.
  if (state.logging === undefined || state.homes === undefined) setupLocalEconomy(ctx);
  else addLocalRecords(ctx);
  if (isRecord(state.heating)) addMissing(state.heating, newHeatingState());
  // It is the player's: no bank has a claim on it.
  delete state.homes.farmhouse;
  // Homes saved without a heating type get one from their id and whether they are flats.
  for (const [id, home] of Object.entries(state.homes)) home.heat ??= homeHeatType(id, home.apt);
}
