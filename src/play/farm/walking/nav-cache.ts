// Keeps the walking graph until the farm's shape changes. The world's own counters move with every change in the
// valley, so they only say when to look; what is compared is the farm itself.
import { blockIds } from "../../../core/blocks/registry";
import { blockTable } from "../../../core/blocks/tables";
import { grownRect, type Rect } from "../../../core/geometry";
import { bodyCollides } from "../../../core/world/body-collision";
import type { NaturalSurface, SmoothRoofState } from "../../../core/world/overlay-types";
import { chunkSize, type World } from "../../../core/world/world";
import { FarmNav, navBounds, type WalkedFarm } from "./nav-graph";

/** By block id: what a block is to a walker. Crops and wet soil come and go without changing it. */
const walkCodes = blockTable((def) => (def.id === blockIds.stairs ? 2 : bodyCollides[def.id]));

export class NavCache {
  graph: FarmNav | null = null;
  /** The game hour in which the graph was last asked for. */
  hour: number | null = null;

  private editRev = -1;
  /** The walk code of every cell in the bounds, and the highest layer in which one was ever set. */
  private codes = new Uint8Array(0);
  private top = 0;
  private surface: NaturalSurface | null = null;
  private surfaceRevision = -1;
  private surfaceShape = new Float32Array(0);
  private roofs: SmoothRoofState | null = null;
  private roofVersion = 0;
  private colliders = "";

  /** Whether anything that the graph depends on has changed since the last call. */
  takeChanges({ world, fieldColliders }: WalkedFarm): boolean {
    const bounds = navBounds(world);
    const colliders = JSON.stringify(fieldColliders ?? []);
    const changes = [
      this.blocksChanged(world, bounds),
      this.surfaceChanged(world, bounds),
      this.roofsChanged(world, bounds),
      colliders !== this.colliders,
    ];
    this.colliders = colliders;
    return changes.includes(true);
  }

  private blocksChanged(world: World, { x0, z0, x1, z1 }: Rect): boolean {
    if (world.editRev === this.editRev) return false;
    this.editRev = world.editRev;
    const size = (x1 - x0) * (z1 - z0) * world.H;
    if (this.codes.length !== size) this.codes = new Uint8Array(size);
    for (let z = z0; z < z1; z++) {
      for (let x = x0; x < x1; x++) this.top = Math.max(this.top, world.height[x + world.W * z]);
    }

    const { codes, top } = this;
    const { data } = world;
    const codeOf = walkCodes;
    let differences = 0;
    let index = 0;
    for (let y = 0; y <= top; y++) {
      for (let z = z0; z < z1; z++) {
        const rowEnd = world.idx(x1, y, z);
        for (let cell = world.idx(x0, y, z); cell < rowEnd; cell++) {
          const code = codeOf[data[cell]];
          differences |= code ^ codes[index];
          codes[index++] = code;
        }
      }
    }
    return differences !== 0;
  }

  private surfaceChanged(world: World, bounds: Rect): boolean {
    const surface = world.naturalSurface;
    if (surface === this.surface && (!surface || surface.revision === this.surfaceRevision)) return false;
    const before = this.surfaceShape;
    this.surface = surface;
    this.surfaceRevision = surface?.revision ?? -1;
    // A corner's height is drawn from the columns around it.
    this.surfaceShape = surface ? shapeOf(world, surface, grownRect(bounds, 2)) : new Float32Array(0);
    return (
      before.length !== this.surfaceShape.length || this.surfaceShape.some((value, at) => !Object.is(value, before[at]))
    );
  }

  private roofsChanged(world: World, { x0, z0, x1, z1 }: Rect): boolean {
    const roofs = world.smoothRoofs;
    // The chunks' counters only ever rise, so their sum moves whenever one of them does.
    let version = 0;
    for (let z = z0 - (z0 % chunkSize); z < z1; z += chunkSize) {
      for (let x = x0 - (x0 % chunkSize); x < x1; x += chunkSize)
        version += roofs?.chunkRevs.get(world.chunkOf(x, z)) ?? 0;
    }
    const changed = roofs !== this.roofs || version !== this.roofVersion;
    this.roofs = roofs;
    this.roofVersion = version;
    return changed;
  }
}

/** The cached graph, or after a change a new one that has yet to `grow`. */
export function farmNavCached(farm: WalkedFarm, cache: NavCache): FarmNav {
  if (cache.takeChanges(farm) || !cache.graph) cache.graph = new FarmNav(farm);
  return cache.graph;
}

/** Two numbers a column: the height that it is shaped to, and its base, negative where it is no longer smooth. */
function shapeOf(world: World, surface: NaturalSurface, { x0, z0, x1, z1 }: Rect): Float32Array<ArrayBuffer> {
  const shape = new Float32Array(2 * (x1 - x0) * (z1 - z0));
  let index = 0;
  for (let z = z0; z < z1; z++) {
    for (let x = x0; x < x1; x++) {
      const column = x + world.W * z;
      const smooth = surface.active[column] !== 0;
      shape[index++] = smooth ? surface.source[column] : surface.fixed[column];
      shape[index++] = smooth ? surface.base[column] : -1;
    }
  }
  return shape;
}
