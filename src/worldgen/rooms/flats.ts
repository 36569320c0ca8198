// Divides a storey of an apartment building into flats: partitions across its long axis, each with a doorway
// on the middle line.

import { blockIds } from "../../core/blocks/registry";
import { glassBlocks } from "../../core/blocks/sets";
import { blockOpaque, blockSolid } from "../../core/blocks/tables";
import { cardinalSteps } from "../../core/geometry";
import {
  cellAt,
  cellX,
  cellZ,
  type DetectedRoom,
  type FurnishTarget,
  maskOf,
  neighbours,
  roomBox,
  smallestRoom,
  takeRegion,
} from "./room";
import { markCells } from "./styles";

/** A shorter room stays whole. */
const shortestSplit = 12;
/** The length that a flat should have. */
const flatLength = 7;

/**
 * Builds the partitions and returns the flats between them, or nothing (and builds nothing) when the room is too
 * short or a partition would shut off a part of it. The partitions lose their style, in the name of `owner`.
 */
export function splitApartment(target: FurnishTarget, room: DetectedRoom, owner?: string): DetectedRoom[] | undefined {
  const partitions = planPartitions(room);
  if (!partitions) return undefined;
  const { walls, gaps } = partitions;

  const floor = maskOf(room, room.cells);
  for (const cell of walls) floor[cell] = 0;
  const start = [...room.entries, ...room.cells].find((cell) => floor[cell]);
  if (start === undefined) return undefined;
  if (takeRegion(room, floor.slice(), start).length < room.cells.length - walls.length) return undefined;

  const material = partitionMaterial(target, room);
  for (const cell of walls) {
    for (let y = room.y; y < room.y + room.head[cell]; y++) {
      target.set(room.x0 + cellX(room, cell), y, room.z0 + cellZ(room, cell), material);
    }
  }
  markCells(target, room, walls, 0, owner);

  for (const cell of gaps) floor[cell] = 0;
  const entryCells = new Set([...room.entries, ...gaps.flatMap((gap) => neighbours(room, gap))]);
  return room.cells
    .map((first) => takeRegion(room, floor, first))
    .filter((cells) => cells.length >= smallestRoom)
    .map((cells) => ({ ...room, cells, entries: cells.filter((cell) => entryCells.has(cell)) }));
}

/** The cells on the partition lines: those to be walled, and those left open as doorways. */
function planPartitions(room: DetectedRoom): { walls: number[]; gaps: number[] } | undefined {
  const box = roomBox(room);
  const [along, across] = box.alongX ? [cellX, cellZ] : [cellZ, cellX];
  const [start, end] = box.alongX ? [box.x0, box.x1] : [box.z0, box.z1];
  const middle = Math.floor(box.alongX ? (box.z0 + box.z1) / 2 : (box.x0 + box.x1) / 2);
  const length = end - start + 1;
  if (length < shortestSplit) return undefined;

  const flats = Math.max(2, Math.round(length / flatLength));
  const walls: number[] = [];
  const gaps: number[] = [];
  for (let partition = 1; partition < flats; partition++) {
    const line = start + Math.round((partition * length) / flats);
    for (const cell of room.cells) {
      if (along(room, cell) !== line) continue;
      if (across(room, cell) === middle || room.entries.includes(cell)) gaps.push(cell);
      else walls.push(cell);
    }
  }
  return { walls, gaps };
}

/** The block of the room's own walls, so that the partitions look built with the house. */
function partitionMaterial(target: FurnishTarget, room: DetectedRoom): number {
  const inRoom = maskOf(room, room.cells);
  for (const cell of room.cells) {
    for (const [dx, dz] of cardinalSteps) {
      const x = cellX(room, cell) + dx;
      const z = cellZ(room, cell) + dz;
      const next = cellAt(room, x, z);
      if (next >= 0 && inRoom[next]) continue;
      const block = target.get(room.x0 + x, room.y + 1, room.z0 + z);
      if (blockSolid[block] && blockOpaque[block] && !glassBlocks[block]) return block;
    }
  }
  return blockIds.white_concrete;
}
