// Saving and loading the town. A loaded state is brought up to date by each module's migration, in a fixed order;
// migrations only add, so a key that the code no longer knows is kept and saved again.

import type { SavedSim, TerrainInfo } from "../../api/sim";
import { isRecord } from "../../core/json";
import { finiteOr } from "../../core/math";
import { timeAt } from "../../core/time";
import * as standins from "../standins";
import type { SimContext } from "./context";
import type { SimGeography } from "./geography";
import { cellCount } from "./grid";
import { migrateHydro } from "./lake/lake-state";
import { newTownState } from "./new-town";
import { fromSaveJson, recordToSaveJson } from "./save-json";
import { addMissing, assertShape, damagedSave, savedRecord } from "./saved-shape";
import { generatorStates, type SimState, simStateVersion, tickHours } from "./state";
import type { LogTrees } from "./trees/census-state";
import { migrateWildlife } from "./wildlife/wildlife-state";

export function serializeTown(ctx: SimContext): SavedSim {
  ctx.S.rng = generatorStates(ctx);
  // The caps are the one piece of the geography that play changes.
  return recordToSaveJson({ ...ctx.S, vegCapNow: ctx.G.vegCap });
}

export interface LoadedTown {
  state: SimState;
  /** The save held the vegetation caps, so they need not be worked out again. */
  hadVegCaps: boolean;
}

/** The first half of a load: all that needs no context. Throws for a save that cannot be used. */
export function loadTownState(save: unknown, geography: SimGeography, terrain?: TerrainInfo | null): LoadedTown {
  const parsed = fromSaveJson(typeof save === "string" ? JSON.parse(save) : save);
  if (!isRecord(parsed)) throw damagedSave("sim");
  const { vegCapNow, ...saved } = parsed;
  const fresh = newTownState(finiteOr(saved.seed), geography, terrain).state;
  migrateRecords(saved, fresh);
  assertShape(saved, fresh);
  assertClock(saved);

  const hadVegCaps = vegCapNow instanceof Float32Array && vegCapNow.length === cellCount;
  if (hadVegCaps) geography.vegCap.set(vegCapNow);
  else standins.restoreVegCaps(saved, geography);
  return { state: saved, hadVegCaps };
}

/** The second half of a load: the migrations that need the context. */
export function resumeTown(ctx: SimContext, hadVegCaps: boolean, logTrees: LogTrees | null): void {
  standins.ensureLocalEconomy(ctx);
  if (!hadVegCaps) standins.restoreLoggingVegCaps(ctx.S, ctx.G);
  standins.ensureEconomyEvents(ctx);
  standins.ensurePeople(ctx);
  standins.ensureLedger(ctx);
  standins.ensureCampaign(ctx);
  standins.ensureFarmhands(ctx);
  standins.ensureOwnership(ctx);
  standins.migrateHunt(ctx);
  standins.migrateWild(ctx);
  standins.ensureCivic(ctx);
  standins.ensureFair(ctx);
  standins.ensureRegulars(ctx);
  standins.ensureVillains(ctx);
  standins.migrateQuests(ctx);
  if (logTrees) standins.setTimberForest(ctx.S, logTrees.hillsEnd - logTrees.n);
  standins.syncCitizenLife(ctx, false);
}

/** After this the save must hold every record that a new town's state holds. */
function migrateRecords(saved: Record<string, unknown>, fresh: SimState): void {
  standins.migrateGrowth(saved);
  standins.migrateMine(saved);
  migrateWildlife(saved);
  standins.migrateFishery(saved);
  standins.migrateMarket(saved);
  standins.migrateLocalMarket(saved);
  standins.migrateRegional(saved);
  standins.migrateRegionalContracts(saved);
  standins.migrateFreight(saved);
  standins.migrateTradeEffects(saved);
  standins.migrateSeaTourism(saved);
  addMissing(saved, standins.townRecords());

  migrateHydro(savedRecord(saved, "hydro"), timeAt(finiteOr(saved.t)).day, savedRecord(saved, "emis"));
  addMissing(savedRecord(saved, "trees"), fresh.trees);
  addMissing(saved, {
    macro: fresh.macro,
    weather: { snowCm: 0, snowing: false },
    eco: { fireRisk: 0, playerTreesWeek: 0 },
    farm: { lastReport: 0 },
  });
  saved.version = simStateVersion;
}

/** With the two clocks apart, the next step would run every tick between them. */
function assertClock({ tick, t }: SimState): void {
  if (!Number.isSafeInteger(tick) || tick < 0) throw damagedSave("tick");
  if (Math.abs(t - tick * tickHours) > tickHours + 1e-6) throw damagedSave("t");
}
