// The level that a lot is built on. It is read from the world, and must come out the same before and after building.

import { blockIds } from "../../core/blocks/registry";
import { worldDims } from "../../core/valley/dimensions";
import { lotById } from "../../core/valley/lots";
import { type GroundReader, groundBlocks, groundLevelAt, townLevel } from "../terrain/ground";

/** For lots without a level of their own, and for the roads that lead to nothing else. */
export const highestLotLevel = 60;

/** The y of a lot's ground layer; the ground floor lies one above. */
export function lotLevel(world: GroundReader, id: string): number {
  const lot = lotById.get(id);
  if (!lot) return worldDims.GROUND;
  return lot.level ?? Math.min(townLevel(groundUnderCanopy(world, ...lot.door)), highestLotLevel);
}

/** A canopy of masonry passes for paving, but has air under it. */
function groundUnderCanopy(world: GroundReader, x: number, z: number): number {
  let y = groundLevelAt(world, x, z);
  while (y > 1 && (!groundBlocks[world.get(x, y, z)] || world.get(x, y - 1, z) === blockIds.air)) y--;
  return y;
}
