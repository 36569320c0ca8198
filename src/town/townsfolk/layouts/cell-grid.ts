// The cells of the box around a building at which a person can stand, and their look-up by position.

import type { LayoutCell, Premises } from "../../../api/spots";
import { blockIds } from "../../../core/blocks/registry";
import { treeBlocks } from "../../../core/blocks/sets";
import { blockSolid } from "../../../core/blocks/tables";
import { cardinalSteps, grownRect, inRect, type Point, type Rect } from "../../../core/geometry";
import type { World } from "../../../core/world/world";
import { yardCellSets, yardColumnKey } from "../../../worldgen/yards/yard-records";
import { detourRound, isWalkable } from "./standing";

/** A cell whose room may still be filled in. */
export type GridCell = Omit<LayoutCell, "unit"> & { unit: number };

const usualHeight = 8;
const roofSearch = 14;
/** A roof this close to the walls is the building's own eave, awning or porch: the way to its door leads under it. */
const eavesReach = 4;

/** The columns that belong to a building's layout. */
export function scanBox(building: Premises): Rect {
  return grownRect(building, building.type === "home" ? 10 : 4);
}

export class CellGrid {
  readonly box: Rect;
  /** The lowest level of the box, and the one above its highest. */
  readonly y0: number;
  readonly y1: number;
  readonly cells: GridCell[] = [];
  /** By `key`: one more than the index of the cell there, or 0. */
  private readonly numbers: Int32Array;

  /** Empty until it is scanned. */
  constructor(
    private readonly building: Premises,
    readonly groundLevel: number,
  ) {
    const box = scanBox(building);
    this.box = box;
    this.y0 = groundLevel - 3;
    this.y1 = groundLevel + (building.height ?? usualHeight) + 4;
    this.numbers = new Int32Array((box.x1 - box.x0) * (box.z1 - box.z0) * (this.y1 - this.y0));
  }

  /** Finds the cells, and pauses after every row. */
  *scan(world: World): Generator<void, void> {
    const { building, groundLevel, box } = this;
    const ownRoofSearch = Math.max(roofSearch, (building.height ?? usualHeight) + 4);
    const eaves = grownRect(building, eavesReach);
    const yard = yardCellSets(world, building.id);
    const hasRailing = building.id === "farmhouse" && world.farmhouseLayout === "upstairs";
    for (let z = box.z0; z < box.z1; z++) {
      for (let x = box.x0; x < box.x1; x++) {
        const column = yardColumnKey(x, z);
        if (yard?.block.has(column)) continue;
        const within = inRect(building, x, z);
        const top = world.surfaceY(x, z);
        for (let y = this.y0; y < this.y1 && y <= top + 1; y++) {
          if (!isWalkable(world, x, y, z) || (hasRailing && world.get(x, y - 1, z) === blockIds.fence)) continue;
          const roofed = isRoofed(world, x, y, z, Math.min(top - y, within ? ownRoofSearch : roofSearch));
          const nearGround = Math.abs(y - groundLevel) <= 2;
          const onOwnRoof = within && !roofed && !nearGround;
          const underOwnEaves = nearGround && inRect(eaves, x, z) && world.insideAt(x, y, z) === 0;
          if (onOwnRoof || (roofed && !within && !underOwnEaves)) continue;
          const indoors = within && roofed && !yard?.porch.has(column);
          const cell = { x, y, z, in: indoors, unit: -1, detour: detourRound(world, x, y, z) };
          this.numbers[this.key(x, y, z)] = this.cells.push(cell);
        }
      }
      yield;
    }
  }

  key(x: number, y: number, z: number): number {
    const { x0, z0, x1, z1 } = this.box;
    return x - x0 + (x1 - x0) * (z - z0 + (z1 - z0) * (y - this.y0));
  }

  /** -1 where there is no cell. */
  indexAt(x: number, y: number, z: number): number {
    return y >= this.y0 && y < this.y1 && inRect(this.box, x, z) ? this.numbers[this.key(x, y, z)] - 1 : -1;
  }

  at(x: number, y: number, z: number): GridCell | undefined {
    const index = this.indexAt(x, y, z);
    return index < 0 ? undefined : this.cells[index];
  }

  near(x: number, y: number, z: number, preferred: readonly Point[] = []): GridCell | null {
    for (const [columnX, columnZ] of [...preferred, ...cardinalSteps.map(([dx, dz]) => [x + dx, z + dz])]) {
      const cell = this.at(columnX, y, columnZ);
      if (cell) return cell;
    }
    return null;
  }
}

function isRoofed(world: World, x: number, y: number, z: number, reach: number): boolean {
  for (let level = y + 2; level <= y + reach; level++) {
    const block = world.get(x, level, z);
    if (blockSolid[block]) return !treeBlocks[block];
  }
  return false;
}
