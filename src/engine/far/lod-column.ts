// The top of one world column, as the distant tiles see it: through leaves, trunks and smooth roofs to what is under.
import { blockIds } from "../../core/blocks/registry";
import { leafBlocks, treeCoverBlocks } from "../../core/blocks/sets";
import { blockLiquid, blockSolid } from "../../core/blocks/tables";
import { shapedCellAt } from "../../core/world/industrial-cells";
import { hasSurfaceColumn, surfaceWaterLevel } from "../../core/world/surface";
import { naturalTreeCellAt } from "../../core/world/trees";
import type { World } from "../../core/world/world";

export interface LodColumn {
  x: number;
  z: number;
  /** The top block and its y. */
  id: number;
  y: number;
  /** One above the highest leaf block, -1 without any; the y of the lowest; the highest one's block. */
  leafTop: number;
  leafBottom: number;
  leafId: number;
  /** The top block is the column's smooth ground. */
  onSurface: boolean;
  /** Smooth water lies over the column, or laps onto it. */
  hasWaterLevel: boolean;
}

export function emptyLodColumn(): LodColumn {
  return { x: 0, z: 0, id: 0, y: 0, leafTop: -1, leafBottom: -1, leafId: 0, onSurface: false, hasWaterLevel: false };
}

/** Describes the column in `out`. A whole valley has a million of them, so the caller reuses the records. */
export function readLodColumn(world: World, x: number, z: number, out: LodColumn): void {
  lodColumnTop(world, x, z, out);
  out.onSurface = false;
  out.hasWaterLevel = false;
  if (!world.naturalSurface || !hasSurfaceColumn(world, x, z)) return;
  const base = world.naturalSurface.base[x + world.W * z];
  // A log that nobody placed is a tree, and from afar a tree is only its crown.
  if (treeCoverBlocks[out.id] && !world.edits.has(world.idx(x, out.y, z))) {
    out.y = base;
    out.id = world.get(x, base, z);
  }
  out.onSurface = out.y === base;
  out.hasWaterLevel = surfaceWaterLevel(world, x, z) !== null;
}

function lodColumnTop(world: World, x: number, z: number, out: LodColumn): void {
  const column = x + world.W * z;
  const layer = world.W * world.D;
  const claimed = world.claims[column] !== 0;
  out.x = x;
  out.z = z;
  out.leafTop = out.leafBottom = -1;
  out.leafId = 0;
  for (let y = Math.min(world.H - 1, world.height[column]); y >= 0; y--) {
    const id = world.data[column + layer * y];
    if (leafBlocks[id]) {
      if (out.leafTop < 0) {
        out.leafTop = y + 1;
        out.leafId = id;
      }
      out.leafBottom = y;
    } else if (blockSolid[id] || blockLiquid[id]) {
      if (claimed && (naturalTreeCellAt(world, x, y, z) || shapedCellAt(world, x, y, z))) continue;
      out.y = y;
      out.id = id;
      return;
    }
  }
  out.y = 0;
  out.id = blockIds.stone;
}
