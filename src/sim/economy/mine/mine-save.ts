// How a town gets its records of the coal mine and the trucks, new or from a save.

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
  maybe,
  oneOf,
  recordOf,
  satisfying,
} from "../../kernel/saved-shape";
import { type MineRecords, type MineState, makeMineState, type SimTruck } from "./mine-state";

export function initMine(ctx: SimContext): void {
  Object.assign(ctx.S, newMineRecords());
}

const aRoute = satisfying((route) => Array.isArray(route) && route.length > 0);

export const savedMine: SavedModule = {
  migrate: (ctx) => addMissing(ctx.S, newMineRecords()),
  shape: {
    mine: allOf(
      like(makeMineState()),
      recordOf<MineState>({
        status: oneOf(["none", "proposed", "approved", "building", "operating", "closed"]),
        stage: oneOf([0, 1, 2, 3, 4]),
        clearedCells: listOf(aNumber),
        openedDay: maybe(aNumber),
        target: maybe(aNumber),
      }),
    ),
    trucks: listOf(
      recordOf<SimTruck>(
        { kind: aText, loaded: aFlag, route: allOf(aRoute, listOf(listOf(aNumber))) },
        "id",
        "routeStart",
        "routeEnd",
      ),
    ),
    truckSeq: aNumber,
  },
};

function newMineRecords(): MineRecords {
  return { mine: makeMineState(), trucks: [], truckSeq: 1 };
}
