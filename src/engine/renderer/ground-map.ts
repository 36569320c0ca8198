// The ground map tells the shaders what lies at the top of each column, so that a pixel can know its neighbours:
// the water finds its shore in it, the grass its bare patches, and the snow its roofs.
import { blockIds } from "../../core/blocks/registry";
import { leafBlocks } from "../../core/blocks/sets";
import { blockOpaque, blockTable } from "../../core/blocks/tables";
import { naturalTreeCellAt } from "../../core/world/trees";
import type { World } from "../../core/world/world";

const groundKindCode = new Uint8Array(256);
groundKindCode[blockIds.grass] = 1;
groundKindCode[blockIds.coarse_dirt] = 2;
groundKindCode[blockIds.dirt] = 3;

/** The blocks that shelter what lies under them. */
const coverBlockFlags = blockTable((def) => def.solid && !def.cross && !leafBlocks[def.id]);

/**
 * Writes the RGBA texels of a patch of columns, row by row. Red is the kind of the highest opaque block (1 grass,
 * 2 coarse dirt, 3 dirt, else 0), green its y, and blue the y of the highest cover at or above it. A tree's trunk and
 * limbs do not count: they are far thinner than their cells, and would leave squares without snow and surf in open water.
 */
export function fillGroundTexels(world: World, x0: number, z0: number, w: number, d: number, out: Uint8Array): void {
  const { data, height, claims, W } = world;
  const layer = W * world.D;
  let at = 0;
  for (let z = z0; z < z0 + d; z++) {
    for (let column = x0 + W * z; column < x0 + w + W * z; column++) {
      let coverY = -1;
      let y = height[column];
      for (; y >= 0; y--) {
        const id = data[column + layer * y];
        if (claims[column] !== 0 && naturalTreeCellAt(world, column - W * z, y, z)) continue;
        if (coverY < 0 && coverBlockFlags[id]) coverY = y;
        if (blockOpaque[id]) break;
      }
      const groundY = Math.max(y, 0);
      out[at++] = y < 0 ? 0 : groundKindCode[data[column + layer * y]];
      out[at++] = groundY;
      out[at++] = coverY < 0 ? groundY : coverY;
      out[at++] = 255;
    }
  }
}
