// Where nobody may shoot from or into: a coarse grid over every house and lot of the valley's plan, except the farm.

import type { Point } from "../../core/geometry";
import { inRect, rectCentre } from "../../core/geometry";
import { span } from "../../core/math";
import { fixedBuildings } from "../../core/valley/buildings";
import { farmLayout } from "../../core/valley/layout";
import { lotDefs } from "../../core/valley/lots";

const cellMetres = 8;
let noShootCells: Set<number> | undefined;

export function inNoShootZone(x: number, z: number): boolean {
  noShootCells ??= buildNoShootCells();
  return noShootCells.has(cellOf(x) * 1000 + cellOf(z));
}

function cellOf(metres: number): number {
  return Math.floor(metres / cellMetres);
}

function buildNoShootCells(): Set<number> {
  const cells = new Set<number>();
  const cover = ([x, z]: Point, reach: number) => {
    for (const column of span(cellOf(x - reach), cellOf(x + reach))) {
      for (const row of span(cellOf(z - reach), cellOf(z + reach))) cells.add(column * 1000 + row);
    }
  };
  for (const { door } of fixedBuildings) if (!inRect(farmLayout.bounds, ...door)) cover(door, 26);
  for (const lot of lotDefs) cover(rectCentre(lot), 22);
  return cells;
}
