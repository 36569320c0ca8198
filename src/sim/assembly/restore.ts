// Saving and loading the town. Each module brings its records up to date and then checks them, in a fixed order.
// Migrations only add, so a key that the code no longer knows is kept and saved again.

import type { Citizen } from "../../api/people";
import type { SavedSim, TerrainInfo } from "../../api/sim";
import { fieldsOf, isRecord } from "../../core/json";
import { savedContracts } from "../economy/contracts/contracts-save";
import { savedEconomyEvents } from "../economy/events/econ-save";
import { setTimberForest } from "../economy/events/timber";
import { savedFarmhands } from "../economy/farmhands/farmhands-save";
import { savedFirms } from "../economy/firms/firms-save";
import { savedFreight } from "../economy/freight/freight-save";
import { restoreVegCaps, savedGrowth } from "../economy/growth/growth-save";
import { savedLocalEconomy } from "../economy/local-firms/local-save";
import { restoreLoggingVegCaps } from "../economy/local-firms/logging-cells";
import { savedMarket } from "../economy/market/market-save";
import { savedMine } from "../economy/mine/mine-save";
import { savedOwnership } from "../economy/ownership/ownership-save";
import { savedPower } from "../economy/power/power-save";
import { savedRegional } from "../economy/regional/regional-save";
import { savedRegionalContracts } from "../economy/regional-contracts/contracts-save";
import { savedLocalMarket } from "../economy/staples/staples-save";
import { savedTradeEffects } from "../economy/trade-effects/trade-effects-save";
import { savedTrash } from "../economy/waste/trash-save";
import { savedFarm } from "../farm/farm-save";
import { applyRoads } from "../kernel/clock";
import type { SimContext } from "../kernel/context";
import type { SimGeography } from "../kernel/geography";
import { cellCount } from "../kernel/grid";
import { copyData, fromSaveJson, toSaveJson } from "../kernel/save-json";
import { passes } from "../kernel/saved-cleaning";
import type { SavedModule } from "../kernel/saved-module";
import { aRecord, DamagedSaveError, damagedSave, type Fields, recordOf } from "../kernel/saved-shape";
import { type GeneratorStates, generatorStates, type SimState, simStateVersion, tickHours } from "../kernel/state";
import { savedFishery } from "../nature/fishery/fishery-save";
import { savedNature } from "../nature/nature-records";
import { savedSeaTourism } from "../nature/sea/sea-save";
import { logTreesOf } from "../nature/trees/census-state";
import { savedCitizens } from "../people/citizens/citizens-save";
import { syncCitizenLife } from "../people/citizens/life-record";
import { savedPeople } from "../people/demography/people-save";
import { savedFair } from "../people/fair/fair-save";
import { savedRegulars } from "../people/regulars/regulars-save";
import { savedCivic } from "../politics/civic/civic-record";
import { savedGovernment } from "../politics/council/government-save";
import { savedCampaign } from "../politics/elections/campaign-record";
import { savedLedger, savedNews } from "../politics/news/news-save";
import { savedVillains } from "../politics/villains/villain-record";
import { savedStats } from "../stats/stats-save";
import { savedQuests } from "../talk/quests-save";
import { savedHunt, savedWild } from "../wild/wild-save";
import { refoundTown } from "./new-town";

/** Throws for a town that could not be loaded again. */
export function serializeTown(ctx: SimContext): SavedSim {
  return fieldsOf(toSaveJson(soundTown(ctx, copyTown(ctx))));
}

/** A copy of what a save holds. The sections that are `copied` already come to stand in it as they are. */
export function copyTown(ctx: SimContext, copied: Partial<SimState> = {}): SimState {
  ctx.S.rng = generatorStates(ctx);
  const leftOut = Object.fromEntries(Object.keys(copied).map((name) => [name, null]));
  // The caps are the one piece of the geography that play changes.
  const rest = copyData({ ...ctx.S, ...leftOut, vegCapNow: ctx.G.vegCap }) as SimState;
  return Object.assign(rest, copied);
}

/** The copy itself. Throws when it could not be loaded again. */
export function soundTown(ctx: SimContext, copy: SimState): SimState {
  assertHeader(copy);
  for (const shape of shapesOf(ctx)) recordOf(shape)(copy, "");
  return copy;
}

export function areSoundCitizens(ctx: SimContext, citizens: readonly Citizen[]): boolean {
  return shapesOf(ctx).every((shape) => !shape.citizens || passes(shape.citizens, citizens));
}

export interface LoadedTown {
  /** Only its clocks and generators are checked yet. */
  state: SimState;
  /** The save held the vegetation caps, so they need not be worked out again. */
  hadVegCaps: boolean;
}

/** The first half of a load: enough to make a context. Throws for a save that cannot be used. */
export function loadTownState(save: unknown, geography: SimGeography): LoadedTown {
  const parsed = fromSaveJson(typeof save === "string" ? JSON.parse(save) : save);
  if (!isRecord(parsed)) throw damagedSave("sim");
  const { vegCapNow, ...state } = parsed;
  assertHeader(state);
  state.version = simStateVersion;
  if (vegCapNow === undefined) return { state, hadVegCaps: false };

  if (!(vegCapNow instanceof Float32Array && vegCapNow.every(Number.isFinite))) throw damagedSave("vegCapNow");
  const hadVegCaps = vegCapNow.length === cellCount;
  if (hadVegCaps) geography.vegCap.set(vegCapNow);
  return { state, hadVegCaps };
}

/** The second half of a load: every module's records. */
export function resumeTown(ctx: SimContext, hadVegCaps: boolean, terrain?: TerrainInfo | null): void {
  const logTrees = logTreesOf(terrain);
  loadModules(ctx, [savedNature(ctx.G, terrain), savedFarm]);
  if (isUnsettled(ctx.S)) {
    refoundTown(ctx, logTrees);
    return;
  }
  loadModules(ctx, townModules);
  applyRoads(ctx.S);
  if (!hadVegCaps) {
    restoreVegCaps(ctx.S, ctx.G);
    restoreLoggingVegCaps(ctx.S, ctx.G);
  }
  if (logTrees) setTimberForest(ctx.S, logTrees.hillsEnd - logTrees.n);
  syncCitizenLife(ctx.S, false);
}

/** Some migrations draw numbers, so the order is behaviour. */
const townModules: readonly SavedModule[] = [
  savedStats,
  savedPower,
  savedNews,
  savedGovernment,
  savedFirms,
  savedCitizens,
  savedGrowth,
  savedMine,
  savedFishery,
  savedMarket,
  savedContracts,
  savedLocalMarket,
  savedRegional,
  savedRegionalContracts,
  savedFreight,
  savedTradeEffects,
  savedSeaTourism,
  savedTrash,
  savedLocalEconomy,
  savedEconomyEvents,
  savedPeople,
  savedLedger,
  savedCampaign,
  savedFarmhands,
  savedOwnership,
  savedHunt,
  savedWild,
  savedCivic,
  savedFair,
  savedRegulars,
  savedVillains,
  savedQuests,
];

/** What must hold for each town, kept because it takes a fresh record of nature to know. */
const knownShapes = new WeakMap<SimContext, Fields<SimState>[]>();

function shapesOf(ctx: SimContext): readonly Fields<SimState>[] {
  const shapes =
    knownShapes.get(ctx) ?? [savedNature(ctx.G, null), savedFarm, ...townModules].map(({ shape }) => shape);
  knownShapes.set(ctx, shapes);
  return shapes;
}

function loadModules(ctx: SimContext, modules: readonly SavedModule[]): void {
  for (const { migrate, shape } of modules) {
    try {
      migrate?.(ctx);
    } catch (error) {
      // A migration stumbles only over a record that is not what it should be.
      throw error instanceof DamagedSaveError ? error : damagedSave(Object.keys(shape)[0], error);
    }
    recordOf(shape)(ctx.S, "");
  }
}

/** The first versions of the game had a valley with nobody in it. */
function isUnsettled(saved: SimState): boolean {
  return !Object.hasOwn(saved, "market") && Array.isArray(saved.citizens) && saved.citizens.length === 0;
}

function assertHeader(saved: unknown): asserts saved is SimState {
  const rng = recordOf<GeneratorStates>({}, "w", "e", "n");
  recordOf<SimState>({ rng, player: aRecord }, "seed", "tick", "t")(saved, "");
  // With the two clocks apart, the next step would run every tick between them.
  const { tick, t } = saved as SimState;
  if (!Number.isSafeInteger(tick) || tick < 0) throw damagedSave("tick");
  if (Math.abs(t - tick * tickHours) > tickHours + 1e-6) throw damagedSave("t");
}
