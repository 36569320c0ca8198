// The height at which a prop stands. A solid prop levels the smooth ground under it, but a bench or a towel does not:
// on its cell's floor it would be buried in a slope, or hang above it.
import { blockModelIndex } from "../../core/blocks/tables";
import { isNaturalGround, naturalSurfaceHeight } from "../../core/world/surface";
import type { World } from "../../core/world/world";

/** The smooth ground in the middle of the cell where the prop rests on that; otherwise the cell's floor. */
export function propFloor(world: World, x: number, y: number, z: number): number {
  const block = world.get(x, y, z);
  // A ceiling lamp hangs into an empty cell, and the foot of a stack must stay joined to the rest.
  const standsAlone = blockModelIndex[block] !== 0 && world.get(x, y + 1, z) !== block;
  if (!standsAlone || !isNaturalGround(world, x, y - 1, z)) return y;
  return naturalSurfaceHeight(world, x + 0.5, z + 0.5) ?? y;
}
