// Tall grass as a bundle of thin blades. The vertex shader rebuilds each blade from its cell and number with the same
// hash as here; the mesher only needs to know where the roots are, to stand them on the ground.
import { cellHash } from "../../core/hash";
import { vegetationDetail } from "./detail";
import { type PackedVertexBuffer, packBytes, vertexCodes } from "./packed-vertex";

/** The height of the ground at (x, z) for a plant whose cell is at level y. */
export type RootHeight = (x: number, z: number, y: number) => number;

/** By profile: ordinary, short and tall grass. */
export const bladeCounts: readonly number[] = [8, 7, 9];

/** A front quad and its mirror. */
const bladeCorners = Uint8Array.of(0, 1, 2, 3, 1, 0, 3, 2);

/** Where the shader will root a blade of the grass in a cell. */
export function bladeRootX(x: number, z: number, blade: number): number {
  return x + 0.5 + (cellHash(x, z, blade + 1) - 0.5) * 0.7;
}

export function bladeRootZ(x: number, z: number, blade: number): number {
  return z + 0.5 + (cellHash(x, z, blade + 7) - 0.5) * 0.7;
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
    const root = grassRootHeight(rootHeight ? rootHeight(bladeRootX(x, z, blade), bladeRootZ(x, z, blade), y) : y);
    const look = packBytes(tile, root[1], 4 * (blade + 16 * profile), flags);
    const firstCode = bends ? vertexCodes.lowerBlade : vertexCodes.wholeBlade;
    buffer.pushCorners(packBytes(localX, root[0], localZ, firstCode), look, bladeCorners);
    if (bends) buffer.pushCorners(packBytes(localX, root[0], localZ, vertexCodes.upperBlade), look, bladeCorners);
  }
  return blades;
}
