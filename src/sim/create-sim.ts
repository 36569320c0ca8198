// The one way into the town: founds a new one from a seed, or loads a saved one.
// The town needs no page and keeps no timers. It changes only inside the calls that the game makes.

import type { TerrainInfo } from "../api/sim";
import { finiteOr } from "../core/math";
import { applyRoads, SimClock } from "./core/clock";
import { SimEventBus } from "./core/events";
import { buildGeography } from "./core/geography";
import { makeApi, type Sim } from "./core/make-api";
import { makeContext } from "./core/make-context";
import { foundTown, newTownState } from "./core/new-town";
import { loadTownState, resumeTown } from "./core/restore";
import { makeGenerators } from "./core/state";
import { logTreesOf } from "./core/trees/census-state";

export interface SimOptions {
  /** Taken as an unsigned 32-bit number; 1 when missing. A saved town keeps its own. */
  seed?: number;
  terrain?: TerrainInfo | null;
  /** What `serialize` returned, or its JSON text. Without it a new town is founded. */
  state?: unknown;
  /** Lets an error in the story writer through instead of logging it. */
  debug?: boolean;
}

/** Throws when `state` is given and cannot be used: a damaged town is never replaced by a new one. */
export function createSim({ seed, terrain, state: save, debug = false }: SimOptions = {}): Sim {
  const geography = buildGeography(terrain);
  const logTrees = logTreesOf(terrain);
  const events = new SimEventBus();

  const loaded = save === undefined || save === null ? null : loadTownState(save, geography, terrain);
  const { state, generators } = loaded
    ? { state: loaded.state, generators: makeGenerators(loaded.state.rng) }
    : newTownState(finiteOr(seed, 1) >>> 0, geography, terrain);
  const ctx = makeContext({ state, geography, generators, events, debug });

  applyRoads(state);
  if (loaded) resumeTown(ctx, loaded.hadVegCaps, logTrees);
  else foundTown(ctx, logTrees);
  return makeApi(ctx, new SimClock(ctx, events, logTrees), events, terrain);
}
