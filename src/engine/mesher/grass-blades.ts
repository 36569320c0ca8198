// Tall grass as a bundle of thin blades. The vertex shader rebuilds each blade from its cell and number with the same
// hash as here; the mesher only needs to know where the roots are, to stand them on the ground.
import { cellHash } from "../../core/hash";
import { twoPi } from "../../core/math";
import { vegetationDetail } from "./detail";
import { type PackedVertexBuffer, packBytes, vertexCodes } from "./packed-vertex";

/** The height of the ground at (x, z) for a plant whose cell is at level y. */
export type RootHeight = (x: number, z: number, y: number) => number;

export interface BladeShape {
  /** The root. */
  x: number;
  z: number;
  height: number;
  width: number;
  yaw: number;
  lean: number;
}

/** By profile: ordinary, short and tall grass. */
export const bladeCounts: readonly number[] = [8, 7, 9];
const profileHeights = [1, 0.56, 1.1];

/** A front quad and its mirror. */
const bladeCorners = Uint8Array.of(0, 1, 2, 3, 1, 0, 3, 2);

function rootX(x: number, z: number, blade: number): number {
  return x + 0.5 + (cellHash(x, z, blade + 1) - 0.5) * 0.7;
}

function rootZ(x: number, z: number, blade: number): number {
  return z + 0.5 + (cellHash(x, z, blade + 7) - 0.5) * 0.7;
}

/** One blade of the grass in a cell, as the shader will build it. */
export function bladeShape(x: number, z: number, blade: number, profile: number): BladeShape {
  const height = (0.43 + 0.39 * cellHash(x, z, blade + 19)) * (profileHeights.at(profile) ?? 1);
  const stoutness = cellHash(x, z, blade + 29);
  return {
    x: rootX(x, z, blade),
    z: rootZ(x, z, blade),
    height,
    width: 0.024 + 0.02 * stoutness,
    yaw: cellHash(x, z, blade + 13) * twoPi,
    lean: (0.07 + 0.22 * stoutness) * height,
  };
}

/** A height as the two bytes of a vertex. */
export function grassRootHeight(height: number): [whole: number, fraction: number] {
  if (!(height >= 0 && height < 256)) throw new RangeError("Grass root height must fit the terrain Y byte");
  const steps = Math.min(65535, Math.round(height * 256));
  return [steps >> 8, steps & 255];
}

/** Writes the blades of one cell and answers their number. */
export function emitGrassBlades(
  buffer: PackedVertexBuffer,
  localX: number,
  y: number,
  localZ: number,
  x: number,
  z: number,
  tile: number,
  flags: number,
  profile = 0,
  rootHeight?: RootHeight,
): number {
  const blades = bladeCounts[profile] ?? bladeCounts[0];
  const bends = vegetationDetail.grassDensity >= 0.5;
  buffer.ensure(blades * bladeCorners.length * (bends ? 2 : 1));
  for (let blade = 0; blade < blades; blade++) {
    const root = grassRootHeight(rootHeight ? rootHeight(rootX(x, z, blade), rootZ(x, z, blade), y) : y);
    const look = packBytes(tile, root[1], 4 * (blade + 16 * profile), flags);
    const firstCode = bends ? vertexCodes.lowerBlade : vertexCodes.wholeBlade;
    buffer.pushCorners(packBytes(localX, root[0], localZ, firstCode), look, bladeCorners);
    if (bends) buffer.pushCorners(packBytes(localX, root[0], localZ, vertexCodes.upperBlade), look, bladeCorners);
  }
  return blades;
}
