// Reads out of the town hall's blocks where the council, the clerk and Dr. Fischer belong.

import type { Stance } from "../../../api/spots";
import { blockIds } from "../../../core/blocks/registry";
import type { Point, Rect } from "../../../core/geometry";
import { cardinalSteps, planeLength } from "../../../core/geometry";
import { span } from "../../../core/math";
import { worldDims } from "../../../core/valley/dimensions";
import type { Vec3 } from "../../../core/vec";
import type { World } from "../../../core/world/world";
import { cellCentre } from "../spots";

export interface HallLayout {
  /** The chairs along the council's side of the table, in its order, and the index of the mayor's. */
  seats: Stance[];
  mid: number;
  clerk: Stance | null;
  fischer: Stance;
}

/** A straight row of `n` table cells from (x, y, z) along (dx, dz). */
type TableRun = Record<"x" | "y" | "z" | "dx" | "dz" | "n", number>;

const fewestChairs = 5;

export function locateHall(world: World, hall: Rect): HallLayout | null {
  const table = longestTable(world, hall);
  if (!table) return null;
  const { x, y, z, dx, dz, n } = table;
  const side = seatsAlong(world, table, -1).length > seatsAlong(world, table, 1).length ? -1 : 1;
  const seats = seatsAlong(world, table, side);
  if (seats.length < fewestChairs) return null;
  const mid = Math.floor(n / 2);
  const [midX, midZ] = [x + dx * mid, z + dz * mid];
  const fischer = {
    x: midX - dz * side * 1.8 + dx * 2.5 + 0.5,
    y,
    z: midZ - dx * side * 1.8 + dz * 2.5 + 0.5,
    yaw: seats[0].yaw,
  };
  return { seats, mid, clerk: clerksChair(world, hall, [midX, y, midZ]), fischer };
}

function cellsOf(world: World, hall: Rect, y: number, block: number): Point[] {
  const cells: Point[] = [];
  for (let z = hall.z0; z <= hall.z1; z++) {
    for (let x = hall.x0; x <= hall.x1; x++) if (world.get(x, y, z) === block) cells.push([x, z]);
  }
  return cells;
}

function longestTable(world: World, hall: Rect): TableRun | null {
  const base = worldDims.GROUND + 1;
  let longest: TableRun | null = null;
  for (let y = base - 2; y < base + 6; y++) {
    for (const [x, z] of cellsOf(world, hall, y, blockIds.table)) {
      for (const dx of [1, 0]) {
        const dz = 1 - dx;
        const isTable = (along: number) => world.get(x + dx * along, y, z + dz * along) === blockIds.table;
        if (isTable(-1)) continue;
        let n = 1;
        while (isTable(n)) n++;
        if (n > (longest?.n ?? 0)) longest = { x, y, z, dx, dz, n };
      }
    }
  }
  return longest;
}

function seatsAlong(world: World, { x, y, z, dx, dz, n }: TableRun, side: number): Stance[] {
  return span(0, n - 1)
    .map((along): Point => [x + dx * along + dz * side, z + dz * along + dx * side])
    .filter((cell) => world.get(cell[0], y, cell[1]) === blockIds.chair)
    .map((cell) => ({ ...cellCentre(cell), y, yaw: Math.atan2(-dz * side, -dx * side) }));
}

/** The chair at a desk that is nearest to the table's middle without being at the table. */
function clerksChair(world: World, hall: Rect, [midX, y, midZ]: Vec3): Stance | null {
  let chair: Stance | null = null;
  let nearest = Infinity;
  for (const [x, z] of cellsOf(world, hall, y, blockIds.chair)) {
    const desk = cardinalSteps.find(([dx, dz]) => world.get(x + dx, y, z + dz) === blockIds.desk);
    const distance = planeLength(x - midX, z - midZ);
    if (!desk || distance <= 3 || distance >= nearest) continue;
    nearest = distance;
    chair = { ...cellCentre([x, z]), y, yaw: Math.atan2(desk[0], desk[1]) };
  }
  return chair;
}
