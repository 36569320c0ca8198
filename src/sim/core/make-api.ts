// The town's face to the game: each member hands its call to the module that answers it.

import type { SimApi, TerrainInfo } from "../../api/sim";
import * as standins from "../standins";
import { fillGridView, gridNames, makeGridViews } from "./air/overlays";
import { listEmitters } from "./air/plumes";
import { sampleAir } from "./air/sampling";
import type { SimClock } from "./clock";
import type { SimContext } from "./context";
import { ecologyView } from "./ecology/ecology-state";
import type { SimEventBus } from "./events";
import { reportFarm } from "./farm/farm-report";
import { reportEvent } from "./farm/player-events";
import type { SimGeography } from "./geography";
import { hydroView } from "./lake/lake-state";
import { cachedCalendar } from "./make-context";
import { placeName } from "./place-names";
import { serializeTown } from "./restore";
import type { SimState } from "./state";
import { regrowthView, treesView } from "./trees/census-state";
import { fillWeatherView, forecast, makeWeatherView } from "./weather/weather-view";
import { wildlifeView } from "./wildlife/wildlife-state";

/** The town with its insides open, for tests, tools and the console. The game holds it as a `SimApi`. */
export interface Sim extends SimApi {
  /**
   * Hands out the live state itself, not a copy, so a write through it changes the running town.
   */
  _state(): SimState;
  readonly _debug: { S: SimState; ctx: SimContext; G: SimGeography };
}

/**
 * Getters look their value up in `state` at each read. As plain properties they would keep what
 * `state.stats` or `state.news` held when this object was made, even after the record had been
 * replaced. Several return the town's own objects, such as `player`, so a caller who changes one
 * changes the town.
 */
export function makeApi(ctx: SimContext, clock: SimClock, events: SimEventBus, terrain?: TerrainInfo | null): Sim {
  const { S: state } = ctx;
  const calendar = cachedCalendar();
  const weatherView = makeWeatherView();
  const gridViews = makeGridViews();
  // The arrow reads `state.hydro` anew for each build, so a record that was replaced is picked up
  // at the next tick.
  const hydro = oncePerTick(state, () => hydroView(state.hydro));
  // biome-ignore format: table
  return {
    get seed() { return state.seed; },
    get time() { return calendar(state.t); },
    step: (hours) => clock.step(hours),
    skipTo: (hourOfDay) => clock.skipTo(hourOfDay),
    on: (event, listener) => events.on(event, listener),
    off: (event, listener) => events.off(event, listener),
    serialize: () => serializeTown(ctx),

    get player() { return state.player; },
    reportFarm: (report) => reportFarm(ctx, report),
    report: (event) => reportEvent(ctx, event),
    addEmission: ctx.addEmission,

    get weather() { return fillWeatherView(state, weatherView); },
    forecast: () => forecast(ctx),
    sampleAir: (x, z, out) => sampleAir(ctx, x, z, out),
    grid(name) {
      const view = gridViews.get(name);
      // A name that has no view gives null, not an error.
      return view ? fillGridView(ctx, view) : null;
    },
    gridNames,
    emitters: () => listEmitters(ctx, terrain),
    get atmosphere() { return state.atm.bg; },
    get hydro() { return hydro(); },
    get ecology() { return ecologyView(state.eco); },
    get wildlife() { return wildlifeView(state.wildlife); },
    get trees() { return treesView(state.trees); },
    regrowth: () => regrowthView(state.trees),
    placeName,

    get macro() { return state.macro; },
    get firms() { return state.firms; },
    get lots() { return state.growth.lots; },
    // Spread into a new array at each read, so sorting or adding to the result leaves the town's
    // own roads alone. Two reads never give the same array.
    get roads() { return [...state.growth.roads]; },
    get projects() { return state.projects; },
    get mine() { return state.mine; },
    get westridge() { return state.westridge; },
    get citizens() { return state.citizens; },
    get stats() { return state.stats; },
    get news() { return state.news; },
    ...standins.api,

    // These last two stand after the spread of `standins.api`, so a member of the same name in it
    // cannot replace them. It would replace one written above the spread.
    _state: () => state,
    _debug: { S: state, ctx, G: ctx.G },
  };
}

/** For a view that is read in every frame, and that only a tick can change. */
function oncePerTick<View>(state: SimState, build: () => View): () => View {
  // The first view is built at once, not at the first read, so the state must be ready by now.
  let builtAt = state.tick;
  let view = build();
  return () => {
    // Built at tick 40, the view is returned as it is until the tick changes. If the next read
    // comes at tick 50, it is built once, not ten times.
    if (builtAt !== state.tick) view = build();
    builtAt = state.tick;
    return view;
  };
}
