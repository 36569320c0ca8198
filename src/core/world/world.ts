// The valley's block grid: one byte a cell, with column heights, dirty chunks, the player's edits and the interior
// styles beside it. The World knows nothing of what lies over it. An overlay hangs its record here on first use and
// follows the writes through a hook; whoever installs a hook calls the one that was there before.

import { blockIds } from "../blocks/registry";
import { blockOpaque, blockSolid, blockTable } from "../blocks/tables";
import { ChangingMap, ChangingSet } from "../counted-changes";
import { worldDims } from "../valley/dimensions";
import type { FarmhouseLayout } from "../valley/farmhouse-plan";
import { findColumnTops, stripLength } from "./column-tops";
import type {
  IndustrialShapeState,
  NaturalSurface,
  NaturalTreeState,
  SmoothRoofState,
  SurfaceBlueprint,
} from "./overlay-types";
import type { DecayedCell, DoorOpening, FarmStart, GeneratedRoads, ParkedRecord, WorldDoors } from "./records";

/** The edge of a chunk in cells. Chunks span the full height. */
export const chunkSize = 16;

/** Bits of `World.claims`. */
export const roofClaim = 1;
export const industrialClaim = 2;
export const treeClaim = 4;

const { stone, water } = blockIds;

/** Of flowers, seedlings and the like, the distant tiles show nothing. */
const seenFromAfar = blockTable(({ solid, liquid }) => solid || liquid);

type Cells = Uint8Array<ArrayBuffer>;
type Rewriting = "copyWithin" | "fill" | "reverse" | "set" | "sort" | "subarray";
/** Bytes that can be read and not written. */
export type ReadonlyCells = Omit<Cells, Rewriting | number> & { readonly [index: number]: number };

export class World {
  /** Size in x, z and y. */
  readonly W: number;
  readonly D: number;
  readonly H: number;
  /** Chunks along x and z; a chunk's index is cx + cz CX. */
  readonly CX: number;
  readonly CZ: number;
  /** The block of every cell, at x + W (z + D y). To write one, call `set`, `gset` or `put`. */
  readonly data: ReadonlyCells;
  private readonly cells: Cells;
  /** The y of each column's highest block, -1 without any, at x + W z. Valid after `recomputeHeights`. */
  readonly height: Int16Array;
  /** For each strip of 16 columns the layer above all that was written since the last `recomputeHeights`, or 0. */
  readonly written: Uint8Array;
  /** For each strip of 16 columns a layer below which all is solid. */
  readonly solidBelow: Uint8Array;
  /** 1 for each chunk whose mesh must be rebuilt. */
  readonly dirty: Uint8Array;
  /** For each column, which overlays ever claimed a cell of it. It spares nearly every query its map look-up. */
  readonly claims: Uint8Array;

  /** Cell index to block, for every play write made while `recordEdits` was on. Saved. */
  readonly edits = new ChangingMap<number, number>();
  recordEdits = false;
  /** Moves with every play write that changes a block. */
  editRev = 0;
  /** Moves with every play write that adds or removes water. */
  waterRev = 0;

  /** Chunk index to its cells' interior styles, at (x & 15) + 16 ((z & 15) + 16 y); only chunks with rooms. */
  readonly inside = new Map<number, Uint8Array>();
  /** Owner to its `markInside` calls, five numbers each. Saved. */
  readonly insideLog = new Map<string, number[]>();

  /** Runs first in every write inside the grid, even one that changes nothing. `play` tells `set` from `gset`. */
  beforeWrite: ((x: number, y: number, z: number, id: number, play: boolean) => void) | null = null;
  /** Runs in every write inside the grid, even one that changes nothing. */
  onNaturalTreeChange: ((x: number, y: number, z: number, oldId: number, newId: number) => void) | null = null;
  /** Runs in every write that changes a block. */
  onSurfaceWrite: ((x: number, y: number, z: number, oldId: number, newId: number) => void) | null = null;
  /** Runs last in every play write that changes a block. Mind the order: the new block comes first. */
  onChange: ((x: number, y: number, z: number, newId: number, oldId: number) => void) | null = null;
  /** Runs last in every `markDirty`, and tells whether the change can be seen from afar. */
  onDirtyColumn: ((x: number, z: number, fromAfar: boolean) => void) | null = null;

  smoothRoofs: SmoothRoofState | null = null;
  /** Roofs are written as plain blocks. Only set on the scratch worlds that convert an older save. */
  legacyRoofs = false;
  industrialShapes: IndustrialShapeState | null = null;
  naturalTrees: NaturalTreeState | null = null;
  surfaceBlueprint: SurfaceBlueprint | null = null;
  naturalSurface: NaturalSurface | null = null;
  /** The columns that builders reshaped after generation. Saved. */
  readonly generatedSurfaceColumns = new ChangingSet<number>();
  /** Cell index to the block that such a builder wrote; these edits leave the ground smooth. Saved. */
  readonly generatedSurfaceEdits = new ChangingMap<number, number>();
  /** True during such a builder's write. */
  surfaceGeneration = false;
  doors: WorldDoors | null = null;

  /** The doorways that builders cut, by key. Those of lots are saved. */
  readonly doorOpenings = new Map<string, DoorOpening>();
  /** Lot id to its vehicles, "yard:" and a home's id to its yard plan, and other parked things. Saved. */
  parked = new Map<string, ParkedRecord[]>();
  /** The id of a shut building or lot to its decayed cells, by index, until it reopens. Saved. */
  readonly decayed = new Map<string, Map<number, DecayedCell>>();
  generatedRoads: GeneratedRoads | null = null;
  /** The columns in which `generatedRoads` has changed since generation. */
  readonly regradedRoads = new ChangingSet<number>();
  farmhouseLayout: FarmhouseLayout = "upstairs";
  farmStart: FarmStart = "cultivate";

  constructor(W: number = worldDims.W, D: number = worldDims.D, H: number = worldDims.H) {
    this.W = W;
    this.D = D;
    this.H = H;
    this.CX = Math.ceil(W / chunkSize);
    this.CZ = Math.ceil(D / chunkSize);
    this.cells = new Uint8Array(W * D * H);
    this.data = this.cells;
    this.height = new Int16Array(W * D);
    this.written = new Uint8Array(Math.ceil((W * D) / stripLength)).fill(H);
    this.solidBelow = new Uint8Array(this.written.length);
    this.claims = new Uint8Array(W * D);
    this.dirty = new Uint8Array(this.CX * this.CZ);
  }

  /** A World is its own writer. */
  get roofWorld(): World {
    return this;
  }

  /** The index of a cell, unchecked. */
  idx(x: number, y: number, z: number): number {
    return x + this.W * (z + this.D * y);
  }

  /** The cell [x, y, z] of an index. */
  cellOf(index: number): [number, number, number] {
    const row = Math.floor(index / this.W);
    return [index % this.W, Math.floor(row / this.D), row % this.D];
  }

  /** The index of the chunk that holds a column, unchecked. */
  chunkOf(x: number, z: number): number {
    return (x >> 4) + (z >> 4) * this.CX;
  }

  inBounds(x: number, y: number, z: number): boolean {
    return x >= 0 && x < this.W && y >= 0 && y < this.H && z >= 0 && z < this.D;
  }

  hasColumn(x: number, z: number): boolean {
    return x >= 0 && x < this.W && z >= 0 && z < this.D;
  }

  /** The block of a cell. The world stands on endless stone and is surrounded by air. */
  get(x: number, y: number, z: number): number {
    if (y < 0) return stone;
    return this.inBounds(x, y, z) ? this.data[x + this.W * (z + this.D * y)] : 0;
  }

  /** Whether the point lies in a solid block. */
  solidAt(x: number, y: number, z: number): boolean {
    return blockSolid[this.get(Math.floor(x), Math.floor(y), Math.floor(z))] !== 0;
  }

  opaqueAt(x: number, y: number, z: number): boolean {
    return blockOpaque[this.get(x, y, z)] !== 0;
  }

  /** The y of the highest solid or water block under a point; 0 without one. */
  surfaceY(x: number, z: number): number {
    if (!this.hasColumn(x, z)) return 0;
    const column = Math.floor(x) + this.W * Math.floor(z);
    const layer = this.W * this.D;
    for (let y = this.height[column]; y > 0; y--) {
      const id = this.data[column + layer * y];
      if (blockSolid[id] || id === water) return y;
    }
    return 0;
  }

  /** The play write: keeps heights, counters, edits and dirty flags, and tells every hook. */
  set(x: number, y: number, z: number, id: number): void {
    if (!this.inBounds(x, y, z)) return;
    this.beforeWrite?.(x, y, z, id, true);
    const index = this.idx(x, y, z);
    const old = this.data[index];
    if (old === id) {
      this.onNaturalTreeChange?.(x, y, z, old, id);
      return;
    }
    if (id === water || old === water) this.waterRev++;
    this.put(x, y, z, id);
    this.editRev++;
    this.onNaturalTreeChange?.(x, y, z, old, id);
    if (this.recordEdits) this.edits.set(index, id);
    this.followHeight(x + this.W * z, y, id);
    this.markDirty(x, z, seenFromAfar[old] + seenFromAfar[id] > 0);
    this.onSurfaceWrite?.(x, y, z, old, id);
    this.onChange?.(x, y, z, id, old);
  }

  /** The generation write: only the overlays hear of it. Call `recomputeHeights` after the last one. */
  gset(x: number, y: number, z: number, id: number): void {
    if (!this.inBounds(x, y, z)) return;
    this.beforeWrite?.(x, y, z, id, false);
    const old = this.put(x, y, z, id);
    if (old !== id) this.onSurfaceWrite?.(x, y, z, old, id);
    this.onNaturalTreeChange?.(x, y, z, old, id);
  }

  /** Runs `work` with edit recording on or off, and puts the setting back afterwards. */
  withEditRecording<T>(recording: boolean, work: () => T): T {
    const before = this.recordEdits;
    this.recordEdits = recording;
    try {
      return work();
    } finally {
      this.recordEdits = before;
    }
  }

  /**
   * An unrecorded play write into a cell that its caller rebuilds on every load (lake ice, a dam, flowers).
   * It drops the player's edit of the cell, which would bring an old hole back with the next load.
   */
  setOwnBlock(x: number, y: number, z: number, id: number): void {
    if (!this.inBounds(x, y, z)) return;
    this.withEditRecording(false, () => this.set(x, y, z, id));
    this.edits.delete(this.idx(x, y, z));
  }

  /** Flags a column's chunk for meshing, and the chunks whose border the column touches. */
  markDirty(x: number, z: number, fromAfar = true): void {
    const cx = x >> 4;
    const cz = z >> 4;
    this.flagChunk(cx, cz);
    if ((x & 15) === 0) this.flagChunk(cx - 1, cz);
    if ((x & 15) === 15) this.flagChunk(cx + 1, cz);
    if ((z & 15) === 0) this.flagChunk(cx, cz - 1);
    if ((z & 15) === 15) this.flagChunk(cx, cz + 1);
    this.onDirtyColumn?.(x, z, fromAfar);
  }

  /**
   * The bare write under the two others: unchecked, and no hook hears of it. It notes that the column may have another
   * top, or a hole. Answers the block that stood there.
   */
  put(x: number, y: number, z: number, id: number): number {
    const column = x + this.W * z;
    const index = column + this.height.length * y;
    const old = this.cells[index];
    this.cells[index] = id;
    const strip = column >> 4;
    if ((old === 0) !== (id === 0) && y >= this.written[strip]) this.written[strip] = y + 1;
    if (blockSolid[id] === 0 && y < this.solidBelow[strip]) this.solidBelow[strip] = y;
    return old;
  }

  /**
   * The cells of a layer, for whoever fills a new world layer by layer. They then see to `height`, `written` and
   * `solidBelow` themselves.
   */
  bareLayer(y: number): Uint8Array {
    return this.cells.subarray(y * this.height.length, (y + 1) * this.height.length);
  }

  /** Finds the tops of all columns in which something was written. */
  recomputeHeights(): void {
    findColumnTops(this.cells, this.height, this.written);
  }

  /** The interior style of a cell; 0 outside any room. */
  insideAt(x: number, y: number, z: number): number {
    if (!this.inBounds(x, y, z)) return 0;
    const styles = this.inside.get(this.chunkOf(x, z));
    return styles ? styles[insideIndex(x, y, z)] : 0;
  }

  /** Gives the cells y0 to y1 of a column an interior style. With an owner the call is logged for the save. */
  markInside(x: number, y0: number, y1: number, z: number, style: number, owner?: string | null): void {
    if (!this.hasColumn(x, z)) return;
    let styles = this.inside.get(this.chunkOf(x, z));
    if (!styles) {
      if (style === 0) return;
      styles = new Uint8Array(chunkSize * chunkSize * this.H);
      this.inside.set(this.chunkOf(x, z), styles);
    }
    for (let y = Math.max(0, y0); y <= Math.min(this.H - 1, y1); y++) styles[insideIndex(x, y, z)] = style;
    if (owner) {
      const log = this.insideLog.get(owner);
      if (log) log.push(x, y0, y1, z, style);
      else this.insideLog.set(owner, [x, y0, y1, z, style]);
    }
    this.markDirty(x, z);
  }

  /** Takes the interior styles out of an inclusive box of columns, and drops the owner's log. */
  clearInside(x0: number, z0: number, x1: number, z1: number, owner?: string | null): void {
    for (let z = Math.max(0, z0); z <= Math.min(this.D - 1, z1); z++) {
      for (let x = Math.max(0, x0); x <= Math.min(this.W - 1, x1); x++) this.markInside(x, 0, this.H - 1, z, 0);
    }
    if (owner) this.insideLog.delete(owner);
  }

  /** Replays a saved log of `markInside` calls; what is not five whole numbers is skipped. */
  restoreInside(log: unknown): void {
    if (typeof log !== "object" || log === null) return;
    for (const [owner, calls] of Object.entries(log)) {
      if (!Array.isArray(calls)) continue;
      // Generation has just logged the fixed buildings again. Appending to that would grow the save with every load.
      this.insideLog.delete(owner);
      for (let start = 0; start + 5 <= calls.length; start += 5) {
        const call = calls.slice(start, start + 5);
        if (call.every(Number.isInteger)) this.markInside(call[0], call[1], call[2], call[3], call[4], owner);
      }
    }
  }

  private flagChunk(cx: number, cz: number): void {
    if (cx >= 0 && cx < this.CX && cz >= 0 && cz < this.CZ) this.dirty[cx + cz * this.CX] = 1;
  }

  private followHeight(column: number, y: number, id: number): void {
    if (id !== 0) {
      if (y > this.height[column]) this.height[column] = y;
    } else if (y === this.height[column]) {
      let top = y;
      while (top >= 0 && this.data[column + this.height.length * top] === 0) top--;
      this.height[column] = top;
    }
  }
}

/** Where a cell lies in its chunk's layer of `World.inside`. */
function insideIndex(x: number, y: number, z: number): number {
  return (x & 15) + chunkSize * ((z & 15) + chunkSize * y);
}
