// What the plan has set each column aside for. The planters ask for every column, so it is painted once into a map.

import { grownRect, type Rect } from "../../../core/geometry";
import { fixedBuildings } from "../../../core/valley/buildings";
import { worldDims } from "../../../core/valley/dimensions";
import { farmLayout } from "../../../core/valley/layout";
import { lotDefs } from "../../../core/valley/lots";
import { farmyardRect, industrialRect, levelledGrounds, townCoreRect } from "../shapes";
import { columnIndex } from "./column-fields";

/** The bits of a land-use map. */
export const landUses = {
  /** Within 3 of a fixed building. */
  byBuilding: 1,
  /** The farm's fields, pasture and yard. */
  farmGround: 2,
  /** Anywhere on the player's land. */
  farm: 4,
  /** The town's core, its industrial strip, or levelled ground. */
  town: 8,
  levelled: 16,
} as const;

/** Where no tree grows and no shore is touched. */
export const keptClear = landUses.byBuilding | landUses.farmGround;

/** The `landUses` of every column. */
export function paintLandUses(): Uint8Array {
  const uses = new Uint8Array(worldDims.W * worldDims.D);
  const paint = (rect: Rect, use: number) => {
    for (let z = rect.z0; z < rect.z1; z++) {
      for (let x = rect.x0; x < rect.x1; x++) uses[columnIndex(x, z)] |= use;
    }
  };
  for (const building of fixedBuildings) paint(grownRect(building, 3), landUses.byBuilding);
  for (const rect of [farmLayout.fields, farmLayout.pasture, farmyardRect]) paint(rect, landUses.farmGround);
  paint(farmLayout.bounds, landUses.farm);
  for (const rect of [townCoreRect, industrialRect]) paint(rect, landUses.town);
  for (const rect of levelledGrounds) paint(rect, landUses.town | landUses.levelled);
  return uses;
}

/** Plain copies: the lots have so many different sets of fields that looking into them is slow. */
const lotRects = lotDefs.map((lot) => grownRect(lot, 0));

/** Whether a column lies in a lot, or within `margin` of one. */
export function nearLot(x: number, z: number, margin: number): boolean {
  return lotRects.some(
    (lot) => x >= lot.x0 - margin && x < lot.x1 + margin && z >= lot.z0 - margin && z < lot.z1 + margin,
  );
}
