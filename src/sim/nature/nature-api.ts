// What the game reads of weather, air, water and land.

import type { SimEnvironment, TerrainInfo } from "../../api/sim";
import type { SimContext } from "../kernel/context";
import { placeName } from "../kernel/place-names";
import { fillGridView, gridNames, makeGridViews } from "./air/overlays";
import { listEmitters } from "./air/plumes";
import { sampleAir } from "./air/sampling";
import { ecologyView } from "./ecology/ecology-state";
import { hydroView } from "./lake/lake-state";
import { regrowthView, treesView } from "./trees/census-state";
import { fillWeatherView, forecast, makeWeatherView } from "./weather/weather-view";
import { wildlifeView } from "./wildlife/wildlife-state";

/**
 * The getters look up their record in the state at each read, so a record that is replaced shows
 * up at once, while the state object itself must stay the same. The weather and grid views are
 * made once here and filled again when read.
 */
export function makeNatureApi(ctx: SimContext, terrain?: TerrainInfo | null): SimEnvironment {
  const { S: state, views } = ctx;
  const weatherView = makeWeatherView();
  const gridViews = makeGridViews();
  // Kept between reads: the view is built again after a tick, not each time the game asks.
  const hydro = views.keep(() => hydroView(state.hydro));
  // biome-ignore format: table
  return {
    get weather() { return fillWeatherView(state, weatherView); },
    forecast: () => forecast(ctx),
    sampleAir: (x, z, out) => sampleAir(ctx, x, z, out),
    // A name without a view gives null, so callers must allow for it.
    grid(name) {
      const view = gridViews.get(name);
      return view ? fillGridView(ctx, view) : null;
    },
    gridNames,
    emitters: () => listEmitters(ctx, terrain),
    // This is the state's own object, not a view made for the reader.
    get atmosphere() { return state.atm.bg; },
    get hydro() { return hydro(); },
    get ecology() { return ecologyView(state.eco); },
    get wildlife() { return wildlifeView(state.wildlife); },
    get trees() { return treesView(state.trees); },
    regrowth: () => regrowthView(state.trees),
    placeName,
  };
}
