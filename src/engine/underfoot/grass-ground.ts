// Where the grass carpet grows, and how it fades out toward a path.

import { blockIds } from "../../core/blocks/registry";
import { leafBlocks } from "../../core/blocks/sets";
import { blockLiquid, blockOpaque, blockSolid } from "../../core/blocks/tables";
import { isPaintedRoad } from "../../core/world/painted-road";
import type { World } from "../../core/world/world";
import { grassSurfaceBlocks } from "./surface-blocks";
import { bearsWeight } from "./surfaces";

export interface GrassGround {
  /** Of the grass block. */
  y: number;
  dry: boolean;
  /** Something that lets light through, but no snow, lies over it. */
  roof: boolean;
}

/** The grass block that a column's blades stand on; null under water, under a block, in a room or without grass. */
export function groundCell(world: World, x: number, z: number): GrassGround | null {
  if (x < 1 || z < 1 || x >= world.W - 1 || z >= world.D - 1 || isPaintedRoad(world, x, z)) return null;
  let roof = false;
  for (let y = world.height[x + world.W * z]; y >= 0; y--) {
    const id = world.get(x, y, z);
    if (blockLiquid[id]) return null;
    if (blockOpaque[id]) {
      const open = !bearsWeight(world.get(x, y + 1, z)) && world.insideAt(x, y + 1, z) === 0;
      return grassSurfaceBlocks[id] && open ? { y, dry: id === blockIds.dry_grass, roof } : null;
    }
    if (bearsWeight(id) && !leafBlocks[id]) roof = true;
  }
  return null;
}

/** Open ground without grass: a path, a patch of dirt, a road. */
export function isBare(world: World, x: number, y: number, z: number): boolean {
  if (isPaintedRoad(world, x, z)) return true;
  const id = world.get(x, y, z);
  return blockOpaque[id] === 1 && !grassSurfaceBlocks[id] && !blockSolid[world.get(x, y + 1, z)];
}

/** The share of its height that a blade has at `distance` blocks from bare ground. */
export function bladeEdgeFade(distance: number): number {
  return distance < 0.1 ? 0 : 0.35 + 0.65 * Math.min(1, (distance - 0.1) / 0.55);
}
