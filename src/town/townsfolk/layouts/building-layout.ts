// One building, read out of the blocks: where a person can stand, its rooms and furniture, and the ways between them.
// Cells are kept in scan order (z, then x, then y), and that order breaks every tie.

import type { Layout, LayoutCell, Position, Premises, Seat, WorkStand } from "../../../api/spots";
import { type Point, planeLength } from "../../../core/geometry";
import type { World } from "../../../core/world/world";
import { lowestBy } from "../../../sim/kernel/helpers";
import { CellGrid } from "./cell-grid";
import { Flood, hindrances } from "./flood";
import { findFurniture, findStands, numberRooms } from "./interior";
import { carriagewayBlocks } from "./standing";

const yardReach = 6;
/** The flood from the door pauses after so many cells. */
const floodStep = 100;

/** A large building takes longer to read than a frame can spare, so the reading pauses often. */
export function* readLayout(world: World, building: Premises, groundLevel: number): Generator<void, BuildingLayout> {
  const grid = new CellGrid(building, groundLevel);
  yield* grid.scan(world);
  const rooms = yield* numberRooms(world, grid);
  const furniture = yield* findFurniture(world, building, grid);
  const stands = yield* findStands(world, grid);
  yield;
  const layout = new BuildingLayout(world, building, grid, rooms, furniture, stands);
  do yield;
  while (layout.fromDoor.spread(floodStep));
  return layout;
}

export class BuildingLayout implements Layout {
  readonly id: string;
  /** The page's clock at the reading, in milliseconds. */
  readonly t = performance.now();
  readonly cells: readonly LayoutCell[];
  readonly beds: readonly Seat[];
  readonly seats: readonly Seat[];
  readonly door: LayoutCell | null;
  readonly indoor: readonly LayoutCell[];
  readonly yard: readonly LayoutCell[];
  /** Which cells can be reached from the door. The reading spreads it to its end. */
  readonly fromDoor: Flood;
  private readonly floors = new WeakMap<object, readonly unknown[]>();

  constructor(
    world: World,
    readonly b: Premises,
    readonly grid: CellGrid,
    readonly nUnits: number,
    furniture: readonly Seat[],
    readonly stands: readonly WorkStand[],
  ) {
    const { groundLevel } = grid;
    this.id = b.id;
    this.cells = grid.cells;
    this.indoor = this.cells.filter((cell) => cell.in);
    this.beds = furniture.filter(({ kind }) => kind === "bed");
    this.seats = furniture.filter(({ kind }) => kind !== "bed");

    const [doorX, doorZ] = b.door ?? [Math.floor((b.x0 + b.x1) / 2), b.z0 - 1];
    const offDoor = ({ x, y, z, in: indoors }: LayoutCell) =>
      Math.abs(x - doorX) + Math.abs(z - doorZ) + 2 * Math.abs(y - groundLevel) + (indoors ? 0.5 : 0);
    this.door = lowestBy(this.cells, offDoor) ?? null;
    this.fromDoor = new Flood(grid, this.indexOf(this.door));
    this.yard = this.cells.filter(({ x, y, z, in: indoors, detour }) => {
      if (indoors || detour > 0 || Math.abs(y - groundLevel) > 2 || planeLength(x - doorX, z - doorZ) > yardReach)
        return false;
      return !carriagewayBlocks[world.get(x, y - 1, z)];
    });
  }

  cellAt(x: number, y: number, z: number): LayoutCell | undefined {
    return this.grid.at(Math.floor(x), Math.round(y), Math.floor(z));
  }

  near(x: number, y: number, z: number, preferred?: readonly Point[]): LayoutCell | null {
    return this.grid.near(Math.floor(x), Math.round(y), Math.floor(z), preferred);
  }

  nearest(x: number, y: number, z: number): LayoutCell | null {
    const away = (cell: LayoutCell) => planeLength(cell.x + 0.5 - x, cell.z + 0.5 - z) + 2 * Math.abs(cell.y - y);
    return lowestBy(this.cells, away) ?? null;
  }

  floorOf<Item extends LayoutCell | Seat | WorkStand>(list: readonly Item[]): readonly Item[] {
    // What is kept under a list is a part of that list.
    const known = this.floors.get(list) as readonly Item[] | undefined;
    if (known) return known;
    const hindranceTo = (item: Item) => {
      const hindrance = this.fromDoor.hindranceTo(this.indexOf(("go" in item && item.go) || item));
      // A desk or a chair is worth squeezing past another.
      return "kind" in item && hindrance === hindrances.furniture ? hindrances.none : hindrance;
    };
    const ways = list.map(hindranceTo);
    const least = ways.reduce((best, way) => Math.min(best, way), hindrances.noWay);
    const floor = list.filter((_, index) => ways[index] === least);
    this.floors.set(list, floor);
    return floor;
  }

  path(from: Position | null | undefined, to: Position | null | undefined, limit = 5000): LayoutCell[] | null {
    const start = this.indexOf(from);
    const goal = this.indexOf(to);
    if (start < 0 || goal < 0) return null;
    // Most searches are of people who come in, and their ways are known.
    if (from === this.door && limit >= this.cells.length) return this.fromDoor.wayTo(goal);
    const flood = new Flood(this.grid, start);
    flood.spread(limit, goal);
    return flood.wayTo(goal);
  }

  private indexOf(cell: Position | null | undefined): number {
    return cell ? this.grid.indexAt(Math.floor(cell.x), Math.round(cell.y), Math.floor(cell.z)) : -1;
  }
}
