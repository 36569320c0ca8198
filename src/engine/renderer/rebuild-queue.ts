// Which chunk is meshed next. The world's dirty flags say which chunks need it; this queue only orders them:
// edited chunks first (the nearest of them), then those that a change of settings asked for, then a rolling scan over the flags.
import type { RebuildBudget } from "../../api/renderer";
import type { Vec3 } from "../../core/vec";
import { chunkSize, type World } from "../../core/world/world";

export interface ChunkBuilder {
  buildChunk(world: World, cx: number, cz: number): void;
}

const defaultMaxChunks = 2;
const defaultTimeMs = 2;
/** A roof is drawn at once and floats until its walls follow, so built chunks count as this much nearer. */
const builtNearness = 4;
const highResolutionClock = () => performance.now();

export class RebuildQueue {
  /** The world that the queue belongs to; another one starts it afresh. */
  private dirtyPriorityWorld: World | null = null;
  private readonly dirtyEdits = new Set<number>();
  private dirtyPriority = new Set<number>();
  /** Where the scan goes on, so that it does not favour the start of the grid. */
  private dirtyCursor = 0;

  reset(world: World | null = null): void {
    this.dirtyPriorityWorld = world;
    this.dirtyEdits.clear();
    this.dirtyPriority.clear();
    this.dirtyCursor = 0;
  }

  /** Puts a column's chunk at the front, with the chunks whose border the column touches. */
  queueEditedColumn(world: World, x: number, z: number): void {
    if (!world.hasColumn(x, z)) return;
    this.follow(world);
    const last = chunkSize - 1;
    const index = world.chunkOf(x, z);
    this.dirtyEdits.add(index);
    if (x % chunkSize === 0 && x > 0) this.dirtyEdits.add(index - 1);
    if (x % chunkSize === last && x + 1 < world.W) this.dirtyEdits.add(index + 1);
    if (z % chunkSize === 0 && z > 0) this.dirtyEdits.add(index - world.CX);
    if (z % chunkSize === last && z + 1 < world.D) this.dirtyEdits.add(index + world.CX);
  }

  /** Flags the chunks and queues them in this order, ahead of those from an earlier call. */
  queueDirtyChunks(world: World, indices: Iterable<number>): void {
    this.follow(world);
    const valid = [...indices].filter((index) => Number.isInteger(index) && index >= 0 && index < world.dirty.length);
    for (const index of valid) world.dirty[index] = 1;
    this.dirtyPriority = new Set([...valid, ...this.dirtyPriority]);
  }

  /** Rebuilds flagged chunks within the budget, and answers how many. One slow chunk may overrun the time. */
  updateDirty(world: World, builder: ChunkBuilder, budget?: RebuildBudget | number, viewer?: Vec3): number {
    const limits = typeof budget === "number" ? { maxChunks: budget } : budget;
    const maxChunks = limits?.maxChunks ?? defaultMaxChunks;
    const timeMs = limits?.timeMs ?? defaultTimeMs;
    const now = limits?.now ?? highResolutionClock;
    if (maxChunks <= 0 || timeMs <= 0) return 0;
    this.follow(world);

    const start = now();
    let rebuilt = 0;
    for (let round = 0; round < world.dirty.length && rebuilt < maxChunks && now() - start < timeMs; round++) {
      const index = this.takeQueued(world, viewer) ?? this.scan(world.dirty);
      if (index < 0) break;
      if (!world.dirty[index]) continue;
      world.dirty[index] = 0;
      builder.buildChunk(world, index % world.CX, Math.floor(index / world.CX));
      rebuilt++;
    }
    return rebuilt;
  }

  private follow(world: World): void {
    if (world !== this.dirtyPriorityWorld) this.reset(world);
  }

  private takeQueued(world: World, viewer?: Vec3): number | undefined {
    const queue = this.dirtyEdits.size > 0 ? this.dirtyEdits : this.dirtyPriority;
    if (queue.size === 0) return undefined;
    const [index] = viewer && queue === this.dirtyEdits ? [mostUrgent(world, queue, viewer)] : queue;
    this.dirtyEdits.delete(index);
    this.dirtyPriority.delete(index);
    return index;
  }

  /** The next flagged chunk, or -1. */
  private scan(dirty: Uint8Array): number {
    let index = dirty.indexOf(1, this.dirtyCursor);
    if (index < 0 && this.dirtyCursor > 0) index = dirty.indexOf(1);
    if (index >= 0) this.dirtyCursor = (index + 1) % dirty.length;
    return index;
  }
}

/** A turn of the season changes flowers in thousands of chunks, and the farmer's own edit must not wait behind them. */
function mostUrgent(world: World, chunks: ReadonlySet<number>, viewer: Vec3): number {
  let urgent = -1;
  let least = Infinity;
  for (const index of chunks) {
    const dx = ((index % world.CX) + 0.5) * chunkSize - viewer[0];
    const dz = (Math.floor(index / world.CX) + 0.5) * chunkSize - viewer[2];
    const isBuilt = world.inside.has(index) || world.smoothRoofs?.chunks.has(index);
    const rank = (dx * dx + dz * dz) / (isBuilt ? builtNearness ** 2 : 1);
    if (urgent >= 0 && !(rank < least)) continue;
    urgent = index;
    least = rank;
  }
  return urgent;
}
