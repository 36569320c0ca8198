// The mesher's workbench: a copy of one chunk with a border of one cell, and the two lists that it writes to.
// In the world's grid the cell above lies a megabyte away; here every neighbour is a small fixed step, needs no bounds
// check and is in the cache. The overlays are asked once, while copying.
import { blockIds } from "../../core/blocks/registry";
import { blockOpaque } from "../../core/blocks/tables";
import { clamp } from "../../core/math";
import { industrialCellAt } from "../../core/world/industrial-cells";
import { roofCellAt, roofCellHasCube } from "../../core/world/roof-cells";
import { cornerHeight, hasSurfaceColumn, surfaceWaterLevel } from "../../core/world/surface";
import { naturalTreeCellAt } from "../../core/world/trees";
import { chunkSize, treeClaim, type World } from "../../core/world/world";
import { TreeIndex } from "../seasons/tree-index";
import { faceTable } from "./face-table";
import { PackedVertexBuffer } from "./packed-vertex";

/** The steps from a cell of the window to its neighbours; +x is 1. The first two also step between columns. */
export const stepZ = chunkSize + 2;
export const stepY = stepZ * stepZ;

export function windowStep([x, y, z]: readonly number[]): number {
  return x + z * stepZ + y * stepY;
}

/** The step to the cell in front of each face. */
export const faceSteps = Int32Array.from(faceTable, (face) => windowStep(face.n));

/** The bits of `ChunkWindow.roles`. A cell has one at most. */
export const hidingCell = 1;
export const shapedCell = 2;
export const treeCell = 4;

/** As many as a vertex's y can tell apart, and one more at each end. */
const windowLayers = 258;

const { air, stone } = blockIds;

/** The place in the window's column arrays of a column that is counted from the chunk's corner (-1 to 16). */
export function windowColumn(localX: number, localZ: number): number {
  return localX + 1 + (localZ + 1) * stepZ;
}

export function windowCell(column: number, y: number): number {
  return column + (y + 1) * stepY;
}

/** The arrays outlive every window, so that meshing allocates nothing but its results. */
const scratch = {
  blocks: new Uint8Array(stepY * windowLayers),
  roles: new Uint8Array(stepY * windowLayers),
  smoothBase: new Int16Array(stepY),
  smoothWater: new Uint8Array(stepY),
  plainBelow: new Int16Array(stepY),
  opaque: new PackedVertexBuffer(65536),
  water: new PackedVertexBuffer(16384),
  trees: new TreeIndex(),
};

/** Only one window is valid at a time: making one empties the last. */
export class ChunkWindow {
  readonly world: World;
  /** The chunk's first column, and how many of its columns lie inside the world. */
  readonly x0: number;
  readonly z0: number;
  readonly width: number;
  readonly depth: number;
  /** The layers worth meshing. The copy reaches one layer further each way. */
  readonly bottom: number;
  readonly top: number;
  /** Whether the chunk or one of the eight around it has rooms. */
  readonly nearRooms: boolean;

  /** By cell: the block. */
  readonly blocks = scratch.blocks;
  /** By cell: whether it hides its neighbours' faces, or which overlay draws it. */
  readonly roles = scratch.roles;
  /** By column: the y of the cell under the smooth ground, or -1 where the ground is not smooth. */
  readonly smoothBase = scratch.smoothBase;
  /** By column of the chunk: 1 where the smooth ground draws water. */
  readonly smoothWater = scratch.smoothWater;
  /** By column of the chunk: below this y no smooth ground matters, so an enclosed cell shows nothing. */
  readonly plainBelow = scratch.plainBelow;

  readonly opaque = scratch.opaque;
  readonly water = scratch.water;
  readonly trees = scratch.trees;
  /** The height that the geometry written so far reaches. */
  highest: number;
  /** A room's face or a window's frame was written. */
  hasBuildings = false;

  /** The cell being meshed: its place in the world, and in the window's arrays. */
  x = 0;
  y = 0;
  z = 0;
  column = 0;
  cell = 0;

  constructor(world: World, cx: number, cz: number) {
    this.world = world;
    this.x0 = cx * chunkSize;
    this.z0 = cz * chunkSize;
    this.width = Math.min(chunkSize, world.W - this.x0);
    this.depth = Math.min(chunkSize, world.D - this.z0);
    this.nearRooms = hasRoomsAround(world, cx, cz);
    this.top = Math.min(world.H - 1, this.highestColumn() + 1);
    this.highest = this.top;
    this.bottom = this.readSmoothGround();
    this.copyBlocks();
    this.readOverlays();
    this.opaque.n = 0;
    this.water.n = 0;
    this.trees.reset(world, this.x0, this.z0, chunkSize);
  }

  /** Any cell's block. Beyond the valley's rim lies stone up to the rim's surface, so the rim shows no wall. */
  readonly get = (x: number, y: number, z: number): number => {
    const { world } = this;
    if (y < 0 || y >= world.H || world.hasColumn(x, z)) return world.get(x, y, z);
    return y <= world.surfaceY(clamp(x, 0, world.W - 1), clamp(z, 0, world.D - 1)) ? stone : air;
  };

  /** Any cell's interior style. */
  readonly inside = (x: number, y: number, z: number): number => (this.nearRooms ? this.world.insideAt(x, y, z) : 0);

  /** The height of the smooth ground at a corner of the chunk's columns; only for a world that has such ground. */
  groundAtCorner(x: number, z: number): number {
    const { world } = this;
    return world.naturalSurface ? cornerHeight(world, world.naturalSurface, x, z) : 0;
  }

  /** Raises the chunk's height bound. */
  reach(height: number): void {
    if (height > this.highest) this.highest = height;
  }

  private highestColumn(): number {
    const { height, W } = this.world;
    let highest = -1;
    for (let z = this.z0; z < this.z0 + this.depth; z++) {
      for (let x = this.x0; x < this.x0 + this.width; x++) highest = Math.max(highest, height[x + W * z]);
    }
    return highest;
  }

  /** Fills the column arrays, and answers the lowest layer that can show: smooth ground has no caves under it. */
  private readSmoothGround(): number {
    const { world, x0, z0, smoothBase } = this;
    const surface = world.naturalSurface;
    let bottom = this.top;
    let wet = false;
    smoothBase.fill(-1);
    for (let z = Math.max(0, z0 - 1); z <= Math.min(world.D - 1, z0 + chunkSize); z++) {
      for (let x = Math.max(0, x0 - 1); x <= Math.min(world.W - 1, x0 + chunkSize); x++) {
        const smooth = surface !== null && hasSurfaceColumn(world, x, z);
        const base = smooth ? surface.base[x + world.W * z] : -1;
        smoothBase[windowColumn(x - x0, z - z0)] = base;
        bottom = Math.min(bottom, base);
        wet ||= smooth && surface.water[x + world.W * z] >= 0;
      }
    }
    for (let z = z0; z < z0 + this.depth; z++) {
      for (let x = x0; x < x0 + this.width; x++) {
        const column = windowColumn(x - x0, z - z0);
        this.smoothWater[column] = wet && surfaceWaterLevel(world, x, z) !== null ? 1 : 0;
        this.plainBelow[column] = surface ? this.lowestSmoothLevel(x, z, column) : world.H;
      }
    }
    return Math.max(0, bottom);
  }

  /** The lowest cell of a column that carries the smooth ground, or that the ground beside it does not quite cover. */
  private lowestSmoothLevel(x: number, z: number, column: number): number {
    const north = Math.min(this.groundAtCorner(x, z), this.groundAtCorner(x + 1, z));
    const south = Math.min(this.groundAtCorner(x, z + 1), this.groundAtCorner(x + 1, z + 1));
    const level = Math.floor(Math.min(north, south));
    return this.smoothBase[column] < 0 ? level : Math.min(level, this.smoothBase[column]);
  }

  private copyBlocks(): void {
    const { world, x0, z0, blocks, roles } = this;
    const { data } = world;
    const opaque = blockOpaque;
    const rowsInWorld = x0 > 0 && x0 + chunkSize < world.W;
    for (let y = this.bottom - 1; y <= this.top + 1; y++) {
      for (let z = z0 - 1; z <= z0 + chunkSize; z++) {
        const row = windowCell(windowColumn(-1, z - z0), y);
        if (!rowsInWorld || !world.inBounds(x0, y, z)) {
          this.copyRimRow(row, y, z);
          continue;
        }
        const from = world.idx(x0 - 1, y, z);
        for (let i = 0; i < stepZ; i++) {
          const block = data[from + i];
          blocks[row + i] = block;
          roles[row + i] = opaque[block];
        }
      }
    }
  }

  private copyRimRow(row: number, y: number, z: number): void {
    for (let i = 0; i < stepZ; i++) {
      const block = this.get(this.x0 - 1 + i, y, z);
      this.blocks[row + i] = block;
      this.roles[row + i] = blockOpaque[block];
    }
  }

  private readOverlays(): void {
    const { world, x0, z0, blocks, roles } = this;
    for (let z = Math.max(0, z0 - 1); z <= Math.min(world.D - 1, z0 + chunkSize); z++) {
      for (let x = Math.max(0, x0 - 1); x <= Math.min(world.W - 1, x0 + chunkSize); x++) {
        const claims = world.claims[x + world.W * z];
        if (claims === 0) continue;
        for (let y = this.bottom - 1; y <= this.top + 1; y++) {
          const cell = windowCell(windowColumn(x - x0, z - z0), y);
          if (blocks[cell] === air) continue;
          if (claims !== treeClaim && isDrawnAsShape(world, x, y, z)) roles[cell] = shapedCell;
          else if (claims & treeClaim && naturalTreeCellAt(world, x, y, z)) roles[cell] = treeCell;
        }
      }
    }
  }
}

/** A roof cell that holds a full cube is left to the mesher. */
function isDrawnAsShape(world: World, x: number, y: number, z: number): boolean {
  const roof = roofCellAt(world, x, y, z);
  return (roof !== null && !roofCellHasCube(roof)) || industrialCellAt(world, x, y, z) !== null;
}

function hasRoomsAround(world: World, cx: number, cz: number): boolean {
  for (let z = Math.max(0, cz - 1); z <= Math.min(world.CZ - 1, cz + 1); z++) {
    for (let x = Math.max(0, cx - 1); x <= Math.min(world.CX - 1, cx + 1); x++) {
      if (world.inside.has(x + z * world.CX)) return true;
    }
  }
  return false;
}
