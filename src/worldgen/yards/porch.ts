// Front porches. A porch is carved out of the two front rows of a finished house, under its roof, over the whole
// width or a part of it. Its record tells the furnisher to stay off it and the yard where to put swings and rockers.

import { blockIds } from "../../core/blocks/registry";
import { blockSolid } from "../../core/blocks/tables";
import type { Point, Rect } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import type { Vec3 } from "../../core/vec";
import type { WorldWriter } from "../../core/world/writer";
import { clearDoorway, frameDoorway, removeDoorOpenings } from "../parts/doors";
import { fillColumn } from "../parts/kit";
import { furnishBuilding } from "../rooms/furnish";
import type { FurnishTarget, RoomBuilding } from "../rooms/room";
import { type HomeSite, type HouseFrame, houseFrame, lotKey } from "./porch-frame";

export type PorchKind = "full" | "part" | "none";

export interface PorchRecord {
  kind: PorchKind;
  /** The home's ground-floor level. */
  y: number;
  /** The door's column. */
  du: number;
  /** The porch's first and last column; 0 and -1 without a porch. */
  pu0: number;
  pu1: number;
}

/** The porch of each home by `lotKey`. Not saved: every build of a house writes its record anew. */
export const porchRegistry = new Map<string, PorchRecord>();

/** A house needs this many cells each way to give up two rows. */
const smallestPorchHouse = 7;
/** The row of the front wall behind a porch. */
export const porchWallRow = 2;
/** The top layer of the walls above the floor level. */
const wallTop = 3;

/** The porch that a house large enough for one gets. It depends on the corner alone, so it is alike in every world. */
export function porchStyle(house: Pick<Rect, "x0" | "z0">): PorchKind {
  const hash = cellHash(3 * house.x0 + 7, 5 * house.z0 + 1, 9071);
  if (hash < 0.42) return "full";
  return hash < 0.78 ? "part" : "none";
}

/** 2 for a home with a porch, else 0: how much its name plate is raised. */
export function porchFlag(place: Partial<Rect> & { type?: string; door?: Point }): 0 | 2 {
  const { type, door, x0, z0, x1, z1 } = place;
  if (type !== "home" || !door || x0 === undefined || z0 === undefined || x1 === undefined || z1 === undefined)
    return 0;
  return porchKindOf({ x0, z0, x1, z1 }) === "none" ? 0 : 2;
}

/** Carves the porch into a house whose walls of `wall` stand from `y` to `y` + 3, and moves its door back. */
export function buildPorch(writer: WorldWriter, home: HomeSite, y: number, wall: number): PorchRecord {
  const frame = houseFrame(home);
  const kind = porchKindOf(home);
  const [pu0, pu1] = porchSpan(kind, frame);
  const porch = { kind, y, du: frame.du, pu0, pu1 };
  porchRegistry.set(lotKey(home), porch);

  if (kind === "none") {
    hangDoorLamp(writer, frame, y);
    return porch;
  }
  const draw: DrawColumn = (u, v, from, to, block) =>
    fillColumn(writer, frame.mx(u, v), y + from, y + to, frame.mz(u, v), block);
  carvePorch(draw, frame, porch, wall);
  moveDoorBack(writer, home, frame, y);
  drawRailing(draw, frame, porch, wall === blockIds.white_planks ? blockIds.planks : blockIds.white_planks);
  return porch;
}

/** `furnishBuilding`, with a home's porch filled for the while so that it is not taken for part of the living room. */
export function furnishWithPorch(
  target: FurnishTarget,
  building: RoomBuilding & HomeSite,
  use: string,
  y: number,
  seed: number,
): number {
  const porch = use === "home" ? porchRegistry.get(lotKey(building)) : undefined;
  if (!porch) return furnishBuilding(target, building, use, y, seed);

  const frame = houseFrame(building);
  const filled = openPorchCells(target, frame, porch);
  try {
    for (const [x, level, z] of filled) target.set(x, level, z, blockIds.stone);
    const taken = furnishBuilding(target, building, use, y, seed);
    // The way to the door counted as room, but it must not wear the room's floor and wallpaper.
    for (const [u, v] of porchColumns(porch)) {
      target.markInside?.(frame.mx(u, v), porch.y, porch.y + wallTop, frame.mz(u, v), 0, building.id);
    }
    return taken;
  } finally {
    for (const [x, level, z] of filled) target.set(x, level, z, blockIds.air);
  }
}

/** Fills the local column (u, v) between two layers that count from the floor level. */
type DrawColumn = (u: number, v: number, from: number, to: number, block: number) => void;

function porchKindOf(house: Rect): PorchKind {
  return Math.min(house.x1 - house.x0, house.z1 - house.z0) >= smallestPorchHouse ? porchStyle(house) : "none";
}

/** A partial porch runs from the nearer corner to the door, over at least four columns. */
function porchSpan(kind: PorchKind, { w, du }: HouseFrame): [first: number, last: number] {
  if (kind === "none") return [0, -1];
  if (kind === "full") return [0, w - 1];
  return du <= (w - 1) / 2 ? [0, Math.max(du, 3)] : [Math.min(du, w - 4), w - 1];
}

/** A house without a porch gets a lamp on the wall beside its door. */
function hangDoorLamp(writer: WorldWriter, { du, mx, mz }: HouseFrame, y: number): void {
  for (const u of [du + 1, du - 1]) {
    const behind = writer.get(mx(u, 0), y + 2, mz(u, 0));
    if (!blockSolid[behind] || behind === blockIds.window) continue;
    if (writer.get(mx(u, -1), y + 2, mz(u, -1)) !== blockIds.air) continue;
    writer.gset(mx(u, -1), y + 2, mz(u, -1), blockIds.lamp);
    return;
  }
}

/** Opens the porch, lays its deck, and closes the house again behind and beside it. */
function carvePorch(draw: DrawColumn, { w }: HouseFrame, { du, pu0, pu1 }: PorchRecord, wall: number): void {
  for (let u = pu0; u <= pu1; u++) {
    for (let v = 0; v < porchWallRow; v++) {
      draw(u, v, 0, wallTop, blockIds.air);
      draw(u, v, -1, -1, blockIds.dark_planks);
    }
    draw(u, porchWallRow, 0, wallTop, u === 0 || u === w - 1 ? blockIds.log : wall);
  }
  for (const u of [pu0 - 1, pu1 + 1].filter((beside) => beside >= 0 && beside < w)) {
    draw(u, 1, 0, wallTop, wall);
    draw(u, 0, 0, wallTop, blockIds.log);
  }
  const windowColumn = [du + 2, du - 2, du + 3, du - 3].find((u) => u > pu0 && u < pu1);
  if (windowColumn !== undefined) draw(windowColumn, porchWallRow, 1, 2, blockIds.window);
}

function moveDoorBack(writer: WorldWriter, home: HomeSite, { du, mx, mz, fwd }: HouseFrame, y: number): void {
  const doorway = { x: mx(du, porchWallRow), y, z: mz(du, porchWallRow), ox: fwd[0], oz: fwd[1], building: home.id };
  clearDoorway(writer, doorway);
  removeDoorOpenings(writer, home.id);
  frameDoorway(writer, doorway);
}

/** The beam under the eaves, the lamp, the posts that carry the beam, and the rail between them. */
function drawRailing(draw: DrawColumn, { w }: HouseFrame, { du, pu0, pu1 }: PorchRecord, trim: number): void {
  for (let u = pu0; u <= pu1; u++) {
    const isCorner = u === 0 || u === w - 1;
    const isPost = isCorner || Math.abs(u - du) === 1;
    draw(u, 0, wallTop, wallTop, trim);
    if (isCorner) draw(u, 1, wallTop, wallTop, trim);
    if (u !== du) draw(u, 0, 0, isPost ? wallTop - 1 : 0, blockIds.fence);
  }
  draw(du, 1, wallTop, wallTop, blockIds.lamp);
}

/** The porch's air, except in the door's column: the way in stays a part of the room, and so stays clear. */
function openPorchCells(target: FurnishTarget, { mx, mz }: HouseFrame, porch: PorchRecord): Vec3[] {
  const cells: Vec3[] = [];
  for (const [u, v] of porchColumns(porch)) {
    if (u === porch.du) continue;
    for (let y = porch.y; y < porch.y + wallTop; y++) {
      if (target.get(mx(u, v), y, mz(u, v)) === blockIds.air) cells.push([mx(u, v), y, mz(u, v)]);
    }
  }
  return cells;
}

function porchColumns({ pu0, pu1 }: PorchRecord): [u: number, v: number][] {
  const columns: [number, number][] = [];
  for (let u = pu0; u <= pu1; u++) {
    for (let v = 0; v < porchWallRow; v++) columns.push([u, v]);
  }
  return columns;
}
