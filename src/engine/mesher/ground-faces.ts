// Where blocks and the smooth ground meet: the ground's own quads, and the side faces that close the gaps around it.

import { clamp } from "../../core/math";
import { surfaceWaterLevel } from "../../core/world/surface";
import { emitSurfaceTop, emitSurfaceWater, pushSurfaceVertex } from "../../core/world/surface-mesh";
import type { ChunkWindow } from "./chunk-window";
import { cornerX, cornerZ } from "./face-table";
import type { PackedVertexBuffer } from "./packed-vertex";

/** The ground of the present column, and the water over it. */
export function emitGround(chunk: ChunkWindow): void {
  const { world, x, z, x0, z0 } = chunk;
  emitSurfaceTop(chunk.opaque, world, x, z, x0, z0);
  for (let corner = 0; corner < 4; corner++) chunk.reach(chunk.groundAtCorner(x + (corner & 1), z + (corner >> 1)));
  if (!chunk.smoothWater[chunk.column]) return;
  emitSurfaceWater(chunk.water, world, x, z, x0, z0);
  chunk.reach((surfaceWaterLevel(world, x, z) ?? 0) + 1);
}

/** The smooth ground's height under a corner of a side face of the present cell. */
export function groundAtFaceCorner(chunk: ChunkWindow, face: number, corner: number): number {
  return chunk.groundAtCorner(chunk.x + cornerX[4 * face + corner], chunk.z + cornerZ[4 * face + corner]);
}

/** One corner of a side face of the present cell, at any height. The caller has made room. */
export function pushSideCorner(
  chunk: ChunkWindow,
  buffer: PackedVertexBuffer,
  face: number,
  corner: number,
  height: number,
  tile: number,
  flags: number,
): void {
  const x = chunk.x - chunk.x0 + cornerX[4 * face + corner];
  const z = chunk.z - chunk.z0 + cornerZ[4 * face + corner];
  pushSurfaceVertex(buffer, x, height, z, face, tile, corner, flags);
}

/** The part of a side face that stands above the bank beside it, up to `top`. */
export function emitSurfaceSkirt(
  chunk: ChunkWindow,
  buffer: PackedVertexBuffer,
  face: number,
  top: number,
  tile: number,
  flags: number,
): void {
  const left = clamp(groundAtFaceCorner(chunk, face, 0), chunk.y, top);
  const right = clamp(groundAtFaceCorner(chunk, face, 1), chunk.y, top);
  if (left >= top && right >= top) return;
  buffer.ensure(4);
  pushSideCorner(chunk, buffer, face, 0, left, tile, flags);
  pushSideCorner(chunk, buffer, face, 1, right, tile, flags);
  pushSideCorner(chunk, buffer, face, 2, top, tile, flags);
  pushSideCorner(chunk, buffer, face, 3, top, tile, flags);
}

/** The strip between the top of a column's base cell and the smooth ground, where that stands higher. */
export function emitGroundLip(chunk: ChunkWindow, face: number, tile: number, flags: number): void {
  chunk.opaque.ensure(4);
  for (let corner = 0; corner < 4; corner++) {
    const ground = groundAtFaceCorner(chunk, face, corner);
    pushSideCorner(chunk, chunk.opaque, face, corner, corner < 2 ? Math.min(chunk.y + 1, ground) : ground, tile, flags);
  }
}
