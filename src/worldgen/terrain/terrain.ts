// The ground of a seed, as pure functions of a position. First the natural land is raised; then the planned valley is
// carved into it, stage by stage (see relief/). Later stages cut through earlier ones, so their order is the design.

import type { TerrainFunctions } from "../../api/terrain";
import { clamp } from "../../core/math";
import { carveBeaverBasin } from "./relief/beaver-basin";
import { Column } from "./relief/column";
import { carveFarmPond, carveInflow, carveOutflow, carveTownLake, floodSea } from "./relief/low-waters";
import { carveMineHollow } from "./relief/mine-hollow";
import { findCoast, findHills, findMesa, raiseNaturalLand } from "./relief/natural";
import { cutShelves, flattenSites, gradeRoad, levelTownFloor, raiseEmbankment } from "./relief/settled-ground";
import { carveAlpineLake, carveBeach, carveCreeks, carveMarsh } from "./relief/wild-waters";

/** The ground keeps off the floor of the grid, and leaves room for trees under its ceiling. */
const lowestGround = 2;
const highestGround = 118;

export function makeTerrain(seed: number): TerrainFunctions {
  const column = new Column(seed);
  return {
    N: column.noise,
    natural(x, z) {
      raiseNaturalLand(column.moveTo(x, z));
      return column.height;
    },
    shape(x, z) {
      shapeColumn(column.moveTo(x, z));
      const { height, water, waterLevel, roadDistance, roadLevel, coast, mesa, zone } = column;
      return { h: height, water, waterLevel, rd: roadDistance, rl: roadLevel, cs: coast, mesa, zone };
    },
    mesaAmount(x, z) {
      findMesa(column.moveTo(x, z));
      return column.mesa;
    },
    hills(x, z) {
      findHills(column.moveTo(x, z));
      return { ...column.hills };
    },
    coast(x, z) {
      findCoast(column.moveTo(x, z));
      return column.coast;
    },
  };
}

/** Shapes a column that was just moved to its place. For callers that cannot afford a record for each. */
export function shapeColumn(column: Column): void {
  raiseNaturalLand(column);

  levelTownFloor(column);
  flattenSites(column);
  gradeRoad(column);
  cutShelves(column);

  carveAlpineLake(column);
  carveMineHollow(column);
  carveCreeks(column);
  carveBeaverBasin(column);
  carveMarsh(column);
  carveBeach(column);

  carveTownLake(column);
  carveInflow(column);
  carveOutflow(column);
  floodSea(column);

  raiseEmbankment(column);
  if (column.wildWater) {
    column.water = true;
    column.waterLevel = column.wildLevel;
    column.height = Math.min(column.height, column.wildLevel - 1);
  }
  carveFarmPond(column);
  column.height = clamp(column.height, lowestGround, highestGround);
}
