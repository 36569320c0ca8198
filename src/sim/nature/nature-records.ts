// The records of weather, air, lake and land: how a new town gets them, and how saved ones are checked.

import type { TerrainInfo } from "../../api/sim";
import { finiteOr } from "../../core/math";
import { makeRng, type Rng } from "../../core/rng";
import { timeAt } from "../../core/time";
import type { SimGeography } from "../kernel/geography";
import type { SavedModule } from "../kernel/saved-module";
import {
  addMissing,
  allOf,
  aNumber,
  like,
  listOf,
  maybe,
  recordOf,
  satisfying,
  savedRecord,
} from "../kernel/saved-shape";
import type { AdhocEmission, AtmosphereState, EmissionInputs } from "./air/air-state";
import { newAirState, newEmissionInputs } from "./air/air-state";
import type { EcologyState } from "./ecology/ecology-state";
import { newEcologyState } from "./ecology/ecology-state";
import { migrateHydro, newHydroState } from "./lake/lake-state";
import { makeTreeCensus } from "./trees/census-state";
import { newWeatherState } from "./weather/systems";
import type { WeatherState } from "./weather/weather-state";
import { makeWildlife, migrateWildlife } from "./wildlife/wildlife-state";

/**
 * The random source goes to the weather alone; the other records follow from the geography and
 * terrain or start from fixed values.
 */
export function newNature(geography: SimGeography, terrain: TerrainInfo | null | undefined, rngW: Rng) {
  return {
    ...newAirState(geography),
    weather: newWeatherState(rngW),
    hydro: newHydroState(),
    eco: newEcologyState(geography),
    emis: newEmissionInputs(),
    wildlife: makeWildlife(),
    trees: makeTreeCensus(geography, terrain),
  };
}

/**
 * A fresh town serves as the pattern for the saved one. It cannot show which fields may be absent
 * or which lists must not be empty, so the shape adds those rules by hand, such as dcBlowdown,
 * which may be missing, and the weather's queue, which needs an entry.
 */
export function savedNature(geography: SimGeography, terrain: TerrainInfo | null | undefined): SavedModule {
  const fresh = newNature(geography, terrain, makeRng(1));
  const filledList = satisfying((list) => Array.isArray(list) && list.length > 0);
  const emission = recordOf<AdhocEmission>({}, "x", "z", "co2", "ch4", "aqi", "o2", "hours");
  return {
    migrate({ S: saved }) {
      migrateWildlife(saved);
      // The lake's missing mercury depends on the days already played, so the day is worked out
      // from the saved clock, with a stand-by value if that is not a finite number.
      migrateHydro(savedRecord(saved, "hydro"), timeAt(finiteOr(saved.t)).day, savedRecord(saved, "emis"));
      // Fields that the saved census lacks come from a census of this same geography and terrain,
      // so the tree counts fit the map.
      addMissing(savedRecord(saved, "trees"), fresh.trees);
      addMissing(saved, { weather: { snowCm: 0, snowing: false }, eco: { fireRisk: 0, playerTreesWeek: 0 } });
    },
    shape: {
      grids: like(fresh.grids),
      atm: allOf(
        like(fresh.atm),
        recordOf<AtmosphereState>({ noiseAt: maybe(listOf(aNumber)), adhoc: listOf(emission) }),
      ),
      weather: allOf(like(fresh.weather), recordOf<WeatherState>({ queue: filledList })),
      hydro: like(fresh.hydro),
      eco: allOf(like(fresh.eco), recordOf<EcologyState>({ pollination: maybe(aNumber) })),
      emis: allOf(like(fresh.emis), recordOf<EmissionInputs>({ dcVapor: maybe(aNumber), dcBlowdown: maybe(aNumber) })),
      wildlife: like(fresh.wildlife),
      trees: like(fresh.trees),
    },
  };
}
