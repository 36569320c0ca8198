// The one way into the town: founds a new one from a seed, or loads a saved one.
// The town needs no page and keeps no timers. It changes only inside the calls that the game makes.

import type { TerrainInfo } from "../../api/sim";
import { finiteOr } from "../../core/math";
import { SimClock } from "../kernel/clock";
import { SimEventBus } from "../kernel/events";
import { buildGeography } from "../kernel/geography";
import { makeGenerators } from "../kernel/state";
import { logTreesOf } from "../nature/trees/census-state";
import { makeApi, type Sim } from "./make-api";
import { makeContext } from "./make-context";
import { foundTown, newTownState } from "./new-town";
import { loadTownState, resumeTown } from "./restore";
import { runTick } from "./schedule";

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

  const loaded = save === undefined || save === null ? null : loadTownState(save, geography);
  const { state, generators } = loaded
    ? { state: loaded.state, generators: makeGenerators(loaded.state.rng) }
    : newTownState(finiteOr(seed, 1) >>> 0, geography, terrain);
  const ctx = makeContext({ state, geography, generators, events, debug });

  if (loaded) resumeTown(ctx, loaded.hadVegCaps, terrain);
  else foundTown(ctx, logTrees);
  return makeApi(ctx, new SimClock(ctx, events, () => runTick(ctx, logTrees)), events, terrain);
}
