// Finds the trunks that stand in a window of the grid, so that a leaf can take the colour of its tree and a pine
// bough can point away from its trunk.
import { blockIds } from "../../core/blocks/registry";
import { trunkBlocks } from "../../core/blocks/sets";
import { blockSet } from "../../core/blocks/tables";
import { cardinalSteps } from "../../core/geometry";
import { seasonHash } from "../../core/hash";
import { twoPi } from "../../core/math";
import type { World } from "../../core/world/world";
import { looseLeafKey, treeLeafKey } from "./seasons";

export interface TreeTrunk {
  x: number;
  z: number;
  /** The y of its highest and its lowest log. */
  top: number;
  base: number;
  pine: boolean;
  willow: boolean;
}

export interface Bough {
  /** Away from the trunk, in 32nds of a turn from +x toward +z. */
  direction: number;
  /** Sixteenths of one such step. */
  fine: number;
  distance: number;
  onTrunk: boolean;
}

/** What the search for a trunk looks down through. */
// biome-ignore format: table
const canopySkipBlocks = blockSet(
  "air", "leaves", "birch_leaves", "pine_leaves", "tall_grass", "fern", "bush", "young_tree", "sapling",
);

/** How far a crown may rise above its trunk. */
const crownHeight = 4;
const broadleafReach = 5.5;
const pineReach = 4.5;

// biome-ignore format: table
const diagonalSteps = [[1, 1], [1, -1], [-1, 1], [-1, -1]];

export class TreeIndex {
  private world: World | null = null;
  /** The window's first column and its side. */
  private x0 = 0;
  private z0 = 0;
  private n = 0;
  /** The trunks, one a column at most; null until a query needs them. */
  private list: TreeTrunk[] | null = null;
  private readonly bough: Bough = { direction: 0, fine: 0, distance: 0, onTrunk: false };

  /** Moves the window to the `n` by `n` columns from (x0, z0), with a margin around them. */
  reset(world: World, x0: number, z0: number, n: number, margin = 6): void {
    this.world = world;
    this.x0 = x0 - margin;
    this.z0 = z0 - margin;
    this.n = n + 2 * margin;
    this.list = null;
  }

  /** Lets go of the world, which a shared index would otherwise keep alive. */
  release(): void {
    this.world = null;
    this.list = null;
  }

  /** Scans the window. */
  build(): TreeTrunk[] {
    const { world, x0, z0, n } = this;
    this.list = [];
    if (!world) return this.list;
    for (let z = Math.max(0, z0); z < Math.min(world.D, z0 + n); z++) {
      for (let x = Math.max(0, x0); x < Math.min(world.W, x0 + n); x++) {
        const trunk = trunkInColumn(world, x, z);
        if (trunk) this.list.push(trunk);
      }
    }
    return this.list;
  }

  /** The nearest trunk of the kind that can hold a leaf at height `y`; the first found wins a tie. */
  nearest(x: number, y: number, z: number, pine: boolean, maxDist = broadleafReach): TreeTrunk | null {
    const trunks = this.list ?? this.build();
    let best: TreeTrunk | null = null;
    let bestSquare = maxDist * maxDist + 0.01;
    for (let i = 0; i < trunks.length; i++) {
      const trunk = trunks[i];
      const dx = trunk.x - x;
      const dz = trunk.z - z;
      const square = dx * dx + dz * dz;
      if (square >= bestSquare || trunk.pine !== pine || y < trunk.base || y > trunk.top + crownHeight) continue;
      best = trunk;
      bestSquare = square;
    }
    return best;
  }

  /** The key by which a broadleaf cell follows the seasons of its tree. */
  leafKey(x: number, y: number, z: number, birch: boolean): number {
    const trunk = this.nearest(x, y, z, false);
    return trunk ? treeLeafKey(trunk, birch) : looseLeafKey;
  }

  /** The bough of a pine leaf cell. The record is reused by the next call. */
  pine(x: number, y: number, z: number): Readonly<Bough> {
    const { bough } = this;
    const trunk = this.nearest(x, y, z, true, pineReach);
    bough.onTrunk = trunk !== null && trunk.x === x && trunk.z === z;
    bough.fine = 0;
    if (!trunk) {
      bough.direction = Math.floor(seasonHash(x, z, 16) * 32);
      bough.distance = 1.5;
    } else if (bough.onTrunk) {
      bough.direction = Math.floor(seasonHash(x, y, 17) * 32);
      bough.distance = 0;
    } else {
      const dx = x - trunk.x;
      const dz = z - trunk.z;
      const angle = Math.round((Math.atan2(dz, dx) / twoPi) * 512) & 511;
      bough.direction = angle >> 4;
      bough.fine = angle & 15;
      bough.distance = Math.sqrt(dx * dx + dz * dz);
    }
    return bough;
  }
}

/** The highest run of logs that stands on something; one that floats in the crown is a limb. */
function trunkInColumn(world: World, x: number, z: number): TreeTrunk | null {
  const { data } = world;
  const layer = world.W * world.D;
  const column = x + world.W * z;
  for (let y = Math.min(world.height[column], world.H - 1); y > 0; y--) {
    const id = data[column + layer * y];
    if (canopySkipBlocks[id]) continue;
    if (!trunkBlocks[id]) return null;
    const top = y;
    while (y > 0 && trunkBlocks[data[column + layer * (y - 1)]]) y--;
    if (y > 0 && canopySkipBlocks[data[column + layer * (y - 1)]]) continue;
    const pine = id === blockIds.pine_log;
    return { x, z, top, base: y, pine, willow: !pine && hasWillowShape(world, x, z, y, top) };
  }
  return null;
}

/** A willow spreads limbs to all sides from its top, or is short and forks near the ground. */
function hasWillowShape(world: World, x: number, z: number, base: number, top: number): boolean {
  const spreads = cardinalSteps.every(
    ([dx, dz]) => !world.hasColumn(x + dx, z + dz) || trunkBlocks[world.get(x + dx, top, z + dz)],
  );
  if (spreads) return true;
  return top - base <= 3 && diagonalSteps.some(([dx, dz]) => trunkBlocks[world.get(x + dx, base + 1, z + dz)]);
}
