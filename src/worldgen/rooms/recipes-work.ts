// Recipes of the rooms that people work in: offices, halls of machines, stores, the garage and the laboratory.

import { blockIds } from "../../core/blocks/registry";
import type { Point } from "../../core/geometry";
import { clamp } from "../../core/math";
import type { GroupMaker, Item, RoomFurnisher, Stack } from "./furnisher";
import {
  chair,
  counter,
  crate,
  desk,
  diningSet,
  farWallSpots,
  lineAlong,
  lineWalls,
  nearWallSpots,
  onlyOnce,
  placeShelves,
  repeat,
  runNearEntry,
  sofa,
  stackOf,
  table,
  times,
} from "./pieces";
import { distanceToCells } from "./room";

const twoCrates: Stack = [blockIds.crate, blockIds.crate];

/** Stacks in a line along the long axis, with a chair one step across from the first. */
function workplace(stacks: readonly Stack[]): GroupMaker {
  return (x, z, ax, az) => [...lineAlong(stacks)(x, z, ax, az), [x + az, z + ax, chair]];
}

export function furnishOffice(room: RoomFurnisher): void {
  room.lattice(3, 3, workplace([desk]), 1, 1);
  placeShelves(room, Math.ceil(room.area() / 40), blockIds.bookshelf);
  room.plants(room.area() > 80 ? 4 : 2);
}

export function furnishLab(room: RoomFurnisher): void {
  repeat(3, () => room.wallRun([counter, counter, [blockIds.machine], counter]));
  room.lattice(4, 4, workplace([counter, counter]), 2, 2);
  room.plants(1);
}

export function furnishDataHall(room: RoomFurnisher): void {
  const rack = new Array<number>(clamp(room.maxHead - 2, 1, 3)).fill(blockIds.server);
  room.lattice(7, 3, lineAlong(times(5, rack)), 2, 2);
  lineWalls(room, (x, z) => ((7 * x + 3 * z) % 6 === 0 ? stackOf(room, blockIds.machine) : undefined));
  runNearEntry(room, [desk, desk]);
  room.fromWall([desk, chair], { spots: nearWallSpots(room) });
}

/** What stands against a factory's walls, by a cell's place in a cycle of seven. */
const factoryClutter = [twoCrates, undefined, undefined, crate, undefined, counter, undefined];

export function furnishIndustrial(room: RoomFurnisher, variant = "plant"): void {
  const machine = stackOf(room, blockIds.machine);
  const machineBlock: GroupMaker = (x, z) => [
    [x, z, machine],
    [x + 1, z, machine],
    [x, z + 1, machine],
    [x + 1, z + 1, machine],
  ];
  room.lattice(6, 6, machineBlock, 2, 2);
  if (variant === "brewery" || variant === "cannery") {
    room.lattice(4, 5, lineAlong([stackOf(room, blockIds.tank, 3)]), 1, 4);
  }
  lineWalls(room, (x, z) => factoryClutter[(5 * x + 11 * z) % factoryClutter.length]);
  runNearEntry(room, [desk, desk]);
}

export function furnishWarehouse(room: RoomFurnisher, variant = "goods"): void {
  const rack = stackOf(room, variant === "ice" ? blockIds.ice : blockIds.shelf, 3);
  const wallGoods = variant === "ice" ? [blockIds.ice] : twoCrates;
  room.lattice(7, 3, lineAlong(times(5, rack)), 2, 2);
  lineWalls(room, (x, z) => ((x + 2 * z) % 3 === 0 ? wallGoods : undefined));
  runNearEntry(room, [desk]);
}

export function furnishStorage(room: RoomFurnisher): void {
  lineWalls(room, (x, z) => ((x + z) % 3 === 0 ? crate : undefined));
  room.lattice(onlyOnce, onlyOnce, lineAlong([table, chair]), 2, 2);
}

export function furnishGarage(room: RoomFurnisher): void {
  placeShelves(room, 4, blockIds.shelf);
  room.lattice(5, 4, diningSet, 3, 3);
}

export function furnishBossOffice(room: RoomFurnisher): void {
  const layout = bossDeskLayout(room);
  if (!layout || !room.place(layout.items)) room.fromWall([chair, desk, chair], { spots: farWallSpots(room) });
  if (layout) room.rug(layout.rug[0], layout.rug[1], blockIds.wool_red);
  placeShelves(room, 3, blockIds.bookshelf);
  runNearEntry(room, [sofa, sofa]);
  room.plants(2);
}

/** A desk two cells wide that faces the entry: the boss sits behind it, two visitors and a rug are before it. */
function bossDeskLayout(room: RoomFurnisher): { items: Item[]; rug: Point } | undefined {
  const deskCell = bossDeskCell(room);
  if (!deskCell) return undefined;
  const [x, z] = deskCell;
  const [[entryX, entryZ]] = room.points(room.room.entries);
  const facesAlongX = Math.abs(x - entryX) > Math.abs(z - entryZ);
  const [backX, backZ] = facesAlongX ? [Math.sign(x - entryX), 0] : [0, Math.sign(z - entryZ)];
  const [sideX, sideZ] = facesAlongX ? [0, 1] : [1, 0];
  return {
    items: [
      [x, z, desk],
      [x + sideX, z + sideZ, desk],
      [x + backX, z + backZ, chair],
      [x - backX, z - backZ, chair],
      [x - backX + sideX, z - backZ + sideZ, chair],
    ],
    rug: [x - 2 * backX, z - 2 * backZ],
  };
}

/** The cell farthest from the entry among those four to seven steps in; chance breaks ties. */
function bossDeskCell(furnisher: RoomFurnisher): Point | undefined {
  const { room, rng } = furnisher;
  let best: Point | undefined;
  let farthest = 0;
  for (const [x, z] of furnisher.points()) {
    const distance = distanceToCells(room, room.entries, x, z);
    if (distance < 4 || distance > 7) continue;
    if (distance > farthest || (distance === farthest && rng() < 0.3)) {
      best = [x, z];
      farthest = distance;
    }
  }
  return best;
}
