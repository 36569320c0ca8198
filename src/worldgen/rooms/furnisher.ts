// Places furniture in one room and keeps the room walkable. Recipes only ask: a group of pieces is put down whole
// or not at all, and never where it would stand in a doorway or cut the free floor in two.
// All x and z here are room coordinates.

import { blockIds } from "../../core/blocks/registry";
import { glassBlocks } from "../../core/blocks/sets";
import { blockOpaque, blockSolid } from "../../core/blocks/tables";
import { cardinalSteps, type Point } from "../../core/geometry";
import { type Rng, shuffled } from "../../core/rng";
import { fixtureBlocks, furnitureBlocks } from "./block-sets";
import { doorwaysOn, isAtDoorway, reservedCells } from "./reserved-cells";
import { cellAt, cellX, cellZ, type DetectedRoom, type FurnishTarget, maskOf, roomBox, takeRegion } from "./room";

/** The blocks of one piece of furniture, bottom-up. */
export type Stack = readonly number[];

/** One piece of furniture and the cell it stands on. */
export type Item = readonly [x: number, z: number, stack: Stack];

/** A room cell with a wall on one side. */
export interface WallSpot {
  x: number;
  z: number;
  /** The step toward the wall. */
  dx: number;
  dz: number;
  /** The step along the wall, always toward +x or +z. */
  tx: number;
  tz: number;
  /** The cell has a wall on another side too. */
  corner: boolean;
}

export interface SpotOptions {
  /** The spots to try, in order; without them the room's wall spots, freshly shuffled. */
  spots?: readonly WallSpot[];
  /** Try the corners first (only without `spots`). */
  corner?: boolean;
}

/** Gives the pieces for one point of a lattice; (ax, az) is one step along the room's long axis. */
export type GroupMaker = (x: number, z: number, ax: number, az: number) => readonly Item[];

/** From this clear height on a lamp hangs under the ceiling; below it, the lamp is set into the ceiling. */
export const hangingLampHead = 4;
/** Of a beam above the floor: a lamp under it lights faces, and is out of reach. */
const tieBeamHeight = 4;
/** A ceiling block may become a lamp only when something this close above it still keeps the rain out. */
const lampCoverReach = 6;

export class RoomFurnisher {
  /** 1 for the room's cells. */
  readonly inRoom: Uint8Array;
  /** 1 while a cell is walkable floor. */
  readonly free: Uint8Array;
  /** 1 for a reserved cell: people walk there, but no furniture may stand on it. */
  readonly res: Uint8Array;
  nFree: number;
  /** The inclusive bounding box of the room's cells. */
  readonly bx0: number;
  readonly bx1: number;
  readonly bz0: number;
  readonly bz1: number;
  /** The room's long axis is x. */
  readonly alongX: boolean;
  /** The largest clear height of any cell. */
  readonly maxHead: number;
  /** The building's door point, in world cells. */
  door: Readonly<Point> | undefined;
  /** Set by a recipe to ask for a rug under the room's first table. */
  rugNext = false;
  /** One for each walled side of each cell, in cell order. Furniture never stands outside the room, so they stay. */
  private readonly walledSides: readonly WallSpot[];
  /** The cell that the connectivity check fills from. */
  private start: number;

  constructor(
    private readonly target: FurnishTarget,
    readonly room: DetectedRoom,
    /** Shared by all rooms of the building. */
    readonly rng: Rng,
  ) {
    this.inRoom = maskOf(room, room.cells);
    this.free = this.inRoom.slice();
    this.res = reservedCells(target, room);
    this.nFree = room.cells.length;
    ({ x0: this.bx0, x1: this.bx1, z0: this.bz0, z1: this.bz1, alongX: this.alongX } = roomBox(room));
    this.maxHead = room.cells.reduce((most, cell) => Math.max(most, room.head[cell]), 0);
    this.start = room.entries[0] ?? room.cells[0];
    this.walledSides = this.findWalledSides();
  }

  area(): number {
    return this.room.cells.length;
  }

  /** Steps from the first to the last line of the bounding box, along the long axis. */
  get longSpan(): number {
    return this.alongX ? this.bx1 - this.bx0 : this.bz1 - this.bz0;
  }

  /** The same across the long axis. */
  get crossSpan(): number {
    return this.alongX ? this.bz1 - this.bz0 : this.bx1 - this.bx0;
  }

  /** How far across the long axis a cell lies, from the first line of the bounding box. */
  crossPosition(x: number, z: number): number {
    return this.alongX ? z - this.bz0 : x - this.bx0;
  }

  /** The cell at (x, z), or -1 outside the building's rectangle. */
  key(x: number, z: number): number {
    return cellAt(this.room, x, z);
  }

  contains(x: number, z: number): boolean {
    const cell = this.key(x, z);
    return cell >= 0 && this.inRoom[cell] === 1;
  }

  /** Whether furniture may go on the cell. */
  usable(x: number, z: number): boolean {
    const cell = this.key(x, z);
    return cell >= 0 && this.free[cell] === 1 && this.res[cell] === 0;
  }

  reserve(x: number, z: number): void {
    this.res[this.key(x, z)] = 1;
  }

  headAt(x: number, z: number): number {
    return this.contains(x, z) ? this.room.head[this.key(x, z)] : 0;
  }

  /** The block `height` cells above the room's level; -1 is the floor. */
  blockAt(x: number, z: number, height = 0): number {
    return this.target.get(this.room.x0 + x, this.room.y + height, this.room.z0 + z);
  }

  /** The room's cells that hold the block, in cell order. */
  cellsHolding(block: number): Point[] {
    return this.points().filter(([x, z]) => this.blockAt(x, z) === block);
  }

  /** The room's cells as [x, z], in cell order. */
  points(cells: readonly number[] = this.room.cells): Point[] {
    return cells.map((cell) => [cellX(this.room, cell), cellZ(this.room, cell)]);
  }

  /** Whether the side (dx, dz) of a cell is a wall at least two blocks high, rather than room or furniture. */
  wallAt(x: number, z: number, dx: number, dz: number): boolean {
    if (this.contains(x + dx, z + dz)) return false;
    return isWall(this.blockAt(x + dx, z + dz)) && isWall(this.blockAt(x + dx, z + dz, 1));
  }

  glassBehind(x: number, z: number, dx: number, dz: number): boolean {
    return glassBlocks[this.blockAt(x + dx, z + dz, 1)] === 1;
  }

  /** Whether the free cells are still one piece. Reserved cells count, so the entries stay joined to all of them. */
  connected(): boolean {
    if (!this.free[this.start]) {
      const firstFree = this.room.cells.find((cell) => this.free[cell]);
      if (firstFree === undefined) return true;
      this.start = firstFree;
    }
    return takeRegion(this.room, this.free.slice(), this.start).length === this.nFree;
  }

  /** Puts down all the items, or changes nothing and returns false. */
  place(items: readonly Item[]): boolean {
    if (!items.every((item) => this.fits(item))) return false;
    if (new Set(items.map(([x, z]) => this.key(x, z))).size < items.length) return false;

    const blocking = items.filter(isBlocking).map(([x, z]) => this.key(x, z));
    let mayCutFloor = false;
    for (const cell of blocking) {
      mayCutFloor ||= this.isPassage(cell);
      this.setFree(cell, false);
    }
    if (mayCutFloor && !this.connected()) {
      for (const cell of blocking) this.setFree(cell, true);
      return false;
    }
    for (const item of items) {
      const [x, z, stack] = item;
      if (!isBlocking(item)) this.reserve(x, z);
      for (let height = 0; height < stack.length; height++) this.setBlock(x, z, height, stack[height]);
    }
    return true;
  }

  /** One spot for each walled side of each cell, shuffled anew on every call. */
  wallSpots(cornersFirst = false): WallSpot[] {
    const mixed = shuffled(this.walledSides, this.rng);
    return cornersFirst ? mixed.sort((a, b) => Number(b.corner) - Number(a.corner)) : mixed;
  }

  /** Lines up stacks along a wall at the first spot that takes them. With `noGlass` they keep off the windows. */
  wallRun(rows: readonly Stack[], options: SpotOptions & { noGlass?: boolean } = {}): WallSpot | undefined {
    return (options.spots ?? this.wallSpots(options.corner)).find(({ x, z, dx, dz, tx, tz }) => {
      const items = rows.map((stack, step): Item => [x + step * tx, z + step * tz, stack]);
      const hidesGlass = ([itemX, itemZ, stack]: Item, step: number): boolean =>
        (step === 0 || stack.length > 1) && this.glassBehind(itemX, itemZ, dx, dz);
      if (options.noGlass && items.some(hidesGlass)) return false;
      return items.every(([itemX, itemZ]) => this.wallAt(itemX, itemZ, dx, dz)) && this.place(items);
    });
  }

  /** Lines up stacks straight out from a wall at the first spot that takes them. */
  fromWall(rows: readonly Stack[], options: SpotOptions = {}): WallSpot | undefined {
    return (options.spots ?? this.wallSpots(options.corner)).find(({ x, z, dx, dz }) =>
      this.place(rows.map((stack, step) => [x - step * dx, z - step * dz, stack])),
    );
  }

  /** Offers a group at every point of a grid over the floor, and returns how many were placed. */
  lattice(
    stepAlong: number,
    stepAcross: number,
    maker: GroupMaker,
    offsetAlong = 1,
    offsetAcross = 1,
    limit = Infinity,
  ): number {
    const [ax, az] = this.alongX ? [1, 0] : [0, 1];
    let placed = 0;
    for (let z = this.bz0; z <= this.bz1; z++) {
      for (let x = this.bx0; x <= this.bx1; x++) {
        const along = this.alongX ? x - this.bx0 : z - this.bz0;
        if ((along - offsetAlong) % stepAlong !== 0) continue;
        if ((this.crossPosition(x, z) - offsetAcross) % stepAcross !== 0) continue;
        const items = maker(x, z, ax, az);
        if (items.length > 0 && this.place(items) && ++placed >= limit) return placed;
      }
    }
    return placed;
  }

  /** Lights the room from a square grid of lamps. */
  lamps(spacing: number): void {
    const inset = Math.floor(spacing / 2);
    const { x0, y, z0 } = this.room;
    const doorways = doorwaysOn(this.target, y);
    for (let z = this.bz0 + inset; z <= this.bz1; z += spacing) {
      for (let x = this.bx0 + inset; x <= this.bx1; x += spacing) {
        const inDoorway = doorways.some((doorway) => isAtDoorway(doorway, x0 + x, z0 + z));
        if (this.contains(x, z) && !inDoorway) this.putLamp(x, z);
      }
    }
  }

  /** Lays a tie beam over some cells, where the room rises high above it, and hangs lamps under it. */
  tieBeam(cells: readonly Point[], lampsAt: readonly Point[]): void {
    const isHigh = ([x, z]: Point): boolean => this.headAt(x, z) > tieBeamHeight + hangingLampHead;
    for (const [x, z] of cells.filter(isHigh)) this.setBlock(x, z, tieBeamHeight, blockIds.dark_planks);
    for (const [x, z] of lampsAt.filter(isHigh)) this.setBlock(x, z, tieBeamHeight - 1, blockIds.lamp);
  }

  /** Lays a rug of three by three around a cell. */
  rug(x: number, z: number, wool: number): void {
    for (let dz = -1; dz <= 1; dz++) {
      for (let dx = -1; dx <= 1; dx++) this.coverFloor(x + dx, z + dz, wool);
    }
  }

  /** Tiles the whole floor in a checkerboard. */
  tile(odd: number, even = odd): void {
    for (const [x, z] of this.points()) this.coverFloor(x, z, (this.room.x0 + x + this.room.z0 + z) % 2 ? odd : even);
  }

  /** Replaces the floor block of a room cell, when it is a plain block. */
  coverFloor(x: number, z: number, block: number): void {
    if (!this.contains(x, z)) return;
    const floor = this.blockAt(x, z, -1);
    if (blockSolid[floor] && blockOpaque[floor] && !fixtureBlocks[floor]) this.setBlock(x, z, -1, block);
  }

  /** Stands up to `count` potted plants against the walls, corners first. */
  plants(count: number): void {
    let placed = 0;
    for (const { x, z } of this.wallSpots(true)) {
      if (placed >= count) return;
      if (this.place([[x, z, [blockIds.potted_plant]]])) placed++;
    }
  }

  private findWalledSides(): WallSpot[] {
    return this.points().flatMap(([x, z]) => {
      const walls = cardinalSteps.filter(([dx, dz]) => this.wallAt(x, z, dx, dz));
      const corner = walls.length > 1;
      return walls.map(([dx, dz]) => ({ x, z, dx, dz, tx: Math.abs(dz), tz: Math.abs(dx), corner }));
    });
  }

  private fits([x, z, stack]: Item): boolean {
    // A tall piece leaves a layer of air above it, or it would read as a wall.
    const neededHead = stack.length > 1 ? stack.length + 1 : stack.length;
    if (!this.usable(x, z) || this.headAt(x, z) < neededHead) return false;
    return stack.every((_, height) => this.blockAt(x, z, height) === blockIds.air);
  }

  private setFree(cell: number, free: boolean): void {
    this.free[cell] = Number(free);
    this.nFree += free ? 1 : -1;
  }

  /** Whether the free cells beside this one are not joined around its corners. Only then can taking it cut the floor. */
  private isPassage(cell: number): boolean {
    const [x, z] = [cellX(this.room, cell), cellZ(this.room, cell)];
    const isFree = (dx: number, dz: number): boolean => this.free[this.key(x + dx, z + dz)] === 1;
    const ends = cardinalSteps.filter(([dx, dz]) => isFree(dx, dz) && !(isFree(dx - dz, dz + dx) && isFree(-dz, dx)));
    return ends.length > 1;
  }

  private setBlock(x: number, z: number, height: number, block: number): void {
    this.target.set(this.room.x0 + x, this.room.y + height, this.room.z0 + z, block);
  }

  private putLamp(x: number, z: number): void {
    const head = this.headAt(x, z);
    if (head >= hangingLampHead) {
      if (this.blockAt(x, z, head - 1) === blockIds.air) this.setBlock(x, z, head - 1, blockIds.lamp);
      return;
    }
    for (let above = 1; above <= lampCoverReach; above++) {
      if (blockSolid[this.blockAt(x, z, head + above)]) {
        this.setBlock(x, z, head, blockIds.lamp);
        return;
      }
    }
  }
}

function isWall(block: number): boolean {
  return blockSolid[block] === 1 && !furnitureBlocks[block];
}

/** Chairs, benches and plants can be walked through; everything else takes its cell out of the floor. */
function isBlocking([, , stack]: Item): boolean {
  return stack.some((block) => blockSolid[block] === 1);
}
