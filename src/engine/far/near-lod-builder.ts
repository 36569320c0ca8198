// Keeps the valley's distant tiles up to date: a queue of tiles, built a few cells at a time within a budget.
import type { FarMesh, LodBudget, LodStats, NearLodProgress } from "../../api/renderer";
import type { World } from "../../core/world/world";
import { FarMeshWriter, lodMeshBytes } from "./far-mesh-writer";
import { lodCellSize } from "./lod-cell";
import { LodTileJob, lodTileSize } from "./lod-tile";

/** A frame's upload budget, in bytes. */
export const lodUploadUnit = 1024 * 1024;

const highResolutionClock = () => performance.now();
const noBudget: LodBudget = {};

export class NearLodBuilder implements NearLodProgress {
  readonly tilesX: number;
  readonly tilesZ: number;
  completedTiles = 0;
  readonly lastStats: LodStats = { work: 0, uploads: 0, uploadBytes: 0, pending: 0, lacking: 0 };

  /** Tile numbers, tx + tz tilesX, oldest first. */
  private readonly pending = new Set<number>();
  readonly missing: Set<number>;
  /** The tile under way; once it is `ready` it only waits for room in a budget. */
  private active: { key: number; job: LodTileJob; ready: FarMesh | null } | null = null;
  private readonly writer = new FarMeshWriter();

  /** Every tile starts out pending. */
  constructor(readonly world: World) {
    this.tilesX = Math.ceil(world.W / lodTileSize);
    this.tilesZ = Math.ceil(world.D / lodTileSize);
    for (let key = 0; key < this.tilesX * this.tilesZ; key++) this.pending.add(key);
    this.missing = new Set(this.pending);
    this.lastStats.pending = this.pendingCount;
  }

  get pendingCount(): number {
    return this.pending.size + (this.active ? 1 : 0);
  }

  /** A tile that is waiting keeps its place; one that is under way starts again. */
  markTile(tx: number, tz: number): void {
    if (tx < 0 || tx >= this.tilesX || tz < 0 || tz >= this.tilesZ) return;
    const key = tx + tz * this.tilesX;
    if (this.active?.key === key) this.active = null;
    this.pending.add(key);
  }

  /** A change shows in the skirts of the cells beside the column's, and on smooth ground in their corners too. */
  markColumn(x: number, z: number): void {
    if (!this.world.hasColumn(x, z)) return;
    const around = this.world.naturalSurface ? cellsAround.length : 5;
    // Grading a lot marks columns by the thousand, and from most of them no other tile is in reach.
    const reached = isNearTileEdge(x) || isNearTileEdge(z) ? around : 1;
    for (let index = 0; index < reached; index++) {
      const step = cellsAround[index];
      const tx = Math.floor((x + step[0] * lodCellSize) / lodTileSize);
      const tz = Math.floor((z + step[1] * lodCellSize) / lodTileSize);
      this.markTile(tx, tz);
    }
  }

  /**
   * Works until one of the budget's limits is reached, handing each finished tile to `onTile`. With `rankOf`, tiles
   * that were never built come first, the lowest rank ahead.
   */
  step(onTile: (key: number, mesh: FarMesh) => void, budget = noBudget, rankOf?: (key: number) => number): LodStats {
    const { timeMs = 1, maxWork = 32, maxUploads = 1, maxUploadBytes = lodUploadUnit } = budget;
    const now = budget.now ?? highResolutionClock;
    const stats = this.lastStats;
    stats.work = stats.uploads = stats.uploadBytes = 0;
    const start = now();
    while (maxUploadBytes > 0 && stats.work < maxWork && stats.uploads < maxUploads && now() - start < timeMs) {
      const tile = this.active ?? this.startNext(rankOf);
      if (!tile) break;
      if (!tile.ready) {
        tile.ready = tile.job.advance();
        stats.work++;
        if (!tile.ready) continue;
      }
      const bytes = lodMeshBytes(tile.ready);
      // The first upload is free of the limit, or a tile larger than the budget would block the queue for good.
      if (stats.uploads > 0 && stats.uploadBytes + bytes > maxUploadBytes) break;
      onTile(tile.key, tile.ready);
      this.missing.delete(tile.key);
      stats.uploads++;
      stats.uploadBytes += bytes;
      this.completedTiles++;
      this.active = null;
    }
    stats.pending = this.pendingCount;
    return stats;
  }

  private startNext(rankOf?: (key: number) => number): NearLodBuilder["active"] {
    if (this.pending.size === 0) return null;
    const [oldest] = this.pending;
    const key = rankOf && this.missing.size > 0 ? lowest(this.missing, rankOf) : oldest;
    this.pending.delete(key);
    this.active = {
      key,
      job: new LodTileJob(this.world, key % this.tilesX, Math.floor(key / this.tilesX), this.writer),
      ready: null,
    };
    return this.active;
  }
}

function lowest(keys: Iterable<number>, rankOf: (key: number) => number): number {
  let [best, lowestRank] = [-1, Infinity];
  for (const key of keys) {
    const rank = rankOf(key);
    if (rank < lowestRank) [best, lowestRank] = [key, rank];
  }
  return best;
}

function isNearTileEdge(metres: number): boolean {
  return (metres + lodCellSize) % lodTileSize < 2 * lodCellSize;
}

/** A cell itself, its four sides, then its four diagonals. */
// biome-ignore format: table
const cellsAround = [[0, 0], [-1, 0], [1, 0], [0, -1], [0, 1], [-1, -1], [1, -1], [-1, 1], [1, 1]];
