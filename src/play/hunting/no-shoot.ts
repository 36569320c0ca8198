// Where nobody may shoot from or into: a coarse grid over every house of the valley except the farm, and over each of the
// town's lots from the day on which it is being built.

import type { LotStatus } from "../../api/growth";
import type { Point } from "../../core/geometry";
import { inRect, rectCentre } from "../../core/geometry";
import { span } from "../../core/math";
import { fixedBuildings } from "../../core/valley/buildings";
import { farmLayout } from "../../core/valley/layout";
import { lotDefs } from "../../core/valley/lots";
import type { HuntState } from "./hunt-state";

const cellMetres = 8;
const emptyLots: ReadonlySet<LotStatus | undefined> = new Set([undefined, "empty", "proposed", "approved"]);

export function inNoShootZone(hunt: HuntState, x: number, z: number): boolean {
  hunt.noShootCells ??= buildNoShootCells(hunt);
  return hunt.noShootCells.has(cellOf(x) * 1000 + cellOf(z));
}

function cellOf(metres: number): number {
  return Math.floor(metres / cellMetres);
}

function buildNoShootCells({ game: { sim } }: HuntState): Set<number> {
  const cells = new Set<number>();
  const cover = ([x, z]: Point, reach: number) => {
    for (const column of span(cellOf(x - reach), cellOf(x + reach))) {
      for (const row of span(cellOf(z - reach), cellOf(z + reach))) cells.add(column * 1000 + row);
    }
  };
  for (const { door } of fixedBuildings) if (!inRect(farmLayout.bounds, ...door)) cover(door, 26);
  for (const lot of lotDefs) if (!emptyLots.has(sim.lots[lot.id]?.status)) cover(rectCentre(lot), 22);
  return cells;
}
