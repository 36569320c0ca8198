// What a building holds: its rooms, beds, seats and places to work. Furniture faces as its model is drawn.

import type { LayoutCell, Premises, Seat, WorkStand } from "../../../api/spots";
import { blockIds } from "../../../core/blocks/registry";
import { tableBlocks } from "../../../core/blocks/sets";
import { blockSet } from "../../../core/blocks/tables";
import { cardinalSteps, diagonalSteps, type Point, planeLength } from "../../../core/geometry";
import type { World } from "../../../core/world/world";
import { blockPropFor } from "../../../engine/props/block-prop";
import { sofaFacing } from "../../../engine/props/facing";
import { propFloor } from "../../../engine/props/floor";
import { lowestBy } from "../../../sim/kernel/helpers";
import type { CellGrid, GridCell } from "./cell-grid";

// biome-ignore format: table
const workStandBlocks = blockSet(
  "counter", "desk", "shelf", "machine", "server", "tank", "workbench", "stove", "bookshelf", "fridge", "crate",
);
/** The readings pause after so many cells. */
const cellsPerStep = 100;
/** From a piece with nothing but furniture around it. */
const farthestStep = 3;
const restingBlocks = blockSet("bed", "chair", "sofa", "bench");

/** Gives every indoor cell but the doorways its room's number, and answers how many rooms there are. */
export function* numberRooms(world: World, grid: CellGrid): Generator<void, number> {
  const isUnnumbered = (cell?: GridCell): cell is GridCell =>
    cell?.in === true && cell.unit < 0 && !isDoorway(world, cell);
  let rooms = 0;
  for (const first of grid.cells) {
    if (!isUnnumbered(first)) continue;
    first.unit = rooms;
    const room = [first];
    for (const [taken, { x, y, z }] of room.entries()) {
      if (taken % cellsPerStep === 0) yield;
      for (const [dx, dz] of cardinalSteps) {
        const next = grid.at(x + dx, y, z + dz);
        if (!isUnnumbered(next)) continue;
        next.unit = rooms;
        room.push(next);
      }
    }
    rooms++;
  }
  return rooms;
}

export function* findFurniture(world: World, { x0, z0, x1, z1 }: Premises, grid: CellGrid): Generator<void, Seat[]> {
  const furniture: Seat[] = [];
  for (let z = z0; z < z1; z++) {
    for (let x = x0; x < x1; x++) {
      for (let y = grid.y0; y < grid.y1; y++) {
        const piece = restingBlocks[world.get(x, y, z)] ? pieceAt(world, grid, x, y, z) : null;
        if (piece) furniture.push(piece);
      }
    }
    yield;
  }
  return furniture;
}

export function* findStands(world: World, grid: CellGrid): Generator<void, WorkStand[]> {
  const stands: WorkStand[] = [];
  for (const [index, cell] of grid.cells.entries()) {
    if (index % cellsPerStep === 0) yield;
    const stand = cell.in && standIn(world, cell);
    if (stand) stands.push(stand);
  }
  // Nobody works standing in a chair or a plant where there is room beside it.
  const free = stands.filter(({ go }) => go.detour === 0);
  return free.length > 0 ? free : stands;
}

function standIn(world: World, go: LayoutCell): WorkStand | null {
  const { x, y, z, unit } = go;
  const toward = cardinalSteps.find(([dx, dz]) => workStandBlocks[world.get(x + dx, y, z + dz)]);
  if (!toward) return null;
  const [dx, dz] = toward;
  const at = world.get(x + dx, y, z + dz);
  const behind = isWall(world, x - dx, y, z - dz);
  return { x: x + 0.5, y, z: z + 0.5, yaw: Math.atan2(dx, dz), go, at, behind, unit };
}

/** The column that lies some blocks ahead, along the nearest axis or diagonal. */
export function columnAhead({ x, z, yaw }: { x: number; z: number; yaw: number }, blocks = 1): Point {
  return [Math.floor(x) + blocks * Math.round(Math.sin(yaw)), Math.floor(z) + blocks * Math.round(Math.cos(yaw))];
}

function pieceAt(world: World, grid: CellGrid, x: number, y: number, z: number): Seat | null {
  const block = world.get(x, y, z);
  const { bed, sofa, chair } = blockIds;
  const kind = block === bed ? "bed" : block === sofa ? "sofa" : block === chair ? "chair" : "bench";
  const yaw = facingOf(world, kind, x, y, z);
  if (yaw === null) return null;
  const front = columnAhead({ x, z, yaw });
  const ahead = world.get(front[0], y, front[1]);
  // Beds and sofas are solid; one can stand in the cell of a chair or a bench.
  const go =
    kind === "bed" || kind === "sofa" ? besidePiece(grid, kind, y, [x, z], front) : grid.near(x, y, z, [[x, z]]);
  const table = tableBlocks[ahead] ? ahead : 0;
  return { x: x + 0.5, y, z: z + 0.5, yaw, kind, floor: propFloor(world, x, y, z), table, go, unit: go?.unit ?? -1 };
}

/** Where one gets up from a bed, on either side down to its foot, or from a sofa: where nothing stands, if possible. */
function besidePiece(
  grid: CellGrid,
  kind: "bed" | "sofa",
  y: number,
  at: Readonly<Point>,
  front: Readonly<Point>,
): GridCell | null {
  const columns = kind === "bed" ? [...around(at), ...around(front)] : [front, ...around(at)];
  const cells = [...columns, ...around(at, diagonalSteps)].flatMap(([x, z]) => grid.at(x, y, z) ?? []);
  const free = cells.find(({ detour }) => detour === 0) ?? cells.at(0);
  if (free) return free;
  // Some sofas have a table or a wall on every side.
  const away = ({ x, z }: GridCell) => planeLength(x - at[0], z - at[1]);
  return (
    lowestBy(
      grid.cells.filter((cell) => cell.in && cell.y === y && away(cell) < farthestStep),
      away,
    ) ?? null
  );
}

function around([x, z]: Readonly<Point>, steps: readonly Readonly<Point>[] = cardinalSteps): Point[] {
  return steps.map(([dx, dz]) => [x + dx, z + dz]);
}

/** Null for the foot of a bed, and for a bed too short to lie in. */
function facingOf(world: World, kind: Seat["kind"], x: number, y: number, z: number): number | null {
  const get = world.get.bind(world);
  if (kind === "sofa") return Math.atan2(...sofaFacing(get, x, y, z));
  const prop = blockPropFor(get, x, y, z, world.get(x, y, z));
  if (kind === "bed") return Array.isArray(prop) ? prop[1] : null;
  return typeof prop === "number" ? prop : null;
}

function isWall(world: World, x: number, y: number, z: number): boolean {
  return world.solidAt(x, y, z) && world.solidAt(x, y + 1, z);
}

function isDoorway(world: World, { x, y, z }: LayoutCell): boolean {
  const wallsInX = Number(isWall(world, x + 1, y, z)) + Number(isWall(world, x - 1, y, z));
  const wallsInZ = Number(isWall(world, x, y, z + 1)) + Number(isWall(world, x, y, z - 1));
  return Math.abs(wallsInX - wallsInZ) === 2;
}
