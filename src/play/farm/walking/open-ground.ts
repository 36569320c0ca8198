// The short cut of the walking graph. Most of the farm is smooth ground under open sky, where a body can meet nothing
// but the ground itself. There, two heights a column answer what would else take dozens of collision tests.
import { blockIds } from "../../../core/blocks/registry";
import type { Rect } from "../../../core/geometry";
import { bodyCollides, type Obstacles, playerHeight } from "../../../core/world/body-collision";
import { cornerHeight, hasSurfaceColumn, isNaturalGround, surfaceHeightUnder } from "../../../core/world/surface";
import { naturalTreesNear } from "../../../core/world/trees";
import type { World } from "../../../core/world/world";

/** How far above a column's ground the short cut vouches for a body's feet. */
const headroom = 2.5;

/** What the graph needs to know of a column's ground. */
export interface Ground {
  /** The smooth ground under a body at the column's centre; null where there is none. */
  height: number | null;
  /** The column's highest corner. */
  peak: number;
  /** Up to this height a body's feet meet nothing here but the ground; -Infinity where the column is not open. */
  openTo: number;
}

export class OpenGround {
  private readonly world: World;
  private readonly bounds: Rect;
  /** 1 for each column that a tree's limbs or an extra collider may reach into. */
  private readonly shadowed: Uint8Array;

  constructor({ world, colliders }: Obstacles, bounds: Rect) {
    this.world = world;
    this.bounds = bounds;
    const { x0, z0, x1, z1 } = bounds;
    this.shadowed = new Uint8Array((x1 - x0) * (z1 - z0));
    for (const { x, z, reach } of naturalTreesNear(world, x0, z0, x1, z1)) {
      this.shadow(x - reach, z - reach, x + reach, z + reach);
    }
    for (const box of colliders ?? []) this.shadow(box[0], box[2], box[3], box[5]);
  }

  /** For a column inside the bounds. */
  groundAt(x: number, z: number): Ground {
    const { world } = this;
    const surface = world.naturalSurface;
    const ground: Ground = { height: surfaceHeightUnder(world, x + 0.5, z + 0.5), peak: 0, openTo: -Infinity };
    if (!surface || !hasSurfaceColumn(world, x, z)) return ground;
    if (this.shadowed[this.indexOf(x, z)] || world.claims[x + world.W * z]) return ground;

    let lowest = Infinity;
    for (let corner = 0; corner < 4; corner++) {
      const height = cornerHeight(world, surface, x + (corner & 1), z + (corner >> 1));
      lowest = Math.min(lowest, height);
      ground.peak = Math.max(ground.peak, height);
    }
    // From a little below the ground, where the test for footing looks.
    for (let y = Math.floor(lowest - 0.1); y <= ground.peak + headroom + playerHeight; y++) {
      const block = world.get(x, y, z);
      if ((bodyCollides[block] || block === blockIds.stairs) && !isNaturalGround(world, x, y, z)) return ground;
    }
    ground.openTo = ground.peak + headroom;
    return ground;
  }

  private indexOf(x: number, z: number): number {
    const { x0, z0, x1 } = this.bounds;
    return x - x0 + (x1 - x0) * (z - z0);
  }

  private shadow(fromX: number, fromZ: number, toX: number, toZ: number): void {
    const { x0, z0, x1, z1 } = this.bounds;
    for (let z = Math.max(z0, Math.floor(fromZ)); z <= Math.min(z1 - 1, toZ); z++) {
      for (let x = Math.max(x0, Math.floor(fromX)); x <= Math.min(x1 - 1, toX); x++) {
        this.shadowed[this.indexOf(x, z)] = 1;
      }
    }
  }
}
