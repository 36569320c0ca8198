// Flowers are small models of up to twelve quads. A vertex names only its part and corner; the shader looks up the
// shape, and turns and places it by the same hash as here.
import { blockDefs } from "../../core/blocks/registry";
import { roundedFlowerBlocks } from "../../core/blocks/sets";
import type { Point } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { clamp } from "../../core/math";
import { flowerDetailLevel, flowerDetailParts, vegetationDetail } from "./detail";
import type { RootHeight } from "./grass-blades";
import { type PackedVertexBuffer, packBytes, stackedPlantFlag, vertexCodes } from "./packed-vertex";

/** The corner bytes of a whole flower, by level of detail. */
const flowerCorners = flowerDetailParts.map((parts) =>
  Uint8Array.from(parts.flatMap((part) => [0, 1, 2, 3].map((corner) => 4 * part + corner))),
);

/** Where the stem of a cell's flower meets the ground. */
function flowerRoot(x: number, z: number): Point {
  return [x + 0.5 + (cellHash(x, z, 7) - 0.5) * 0.12, z + 0.5 + (cellHash(x, z, 19) - 0.5) * 0.12];
}

/** Writes the flower of one cell; false, and nothing, for a block that is no flower. */
export function emitFlower(
  buffer: PackedVertexBuffer,
  localX: number,
  y: number,
  localZ: number,
  x: number,
  z: number,
  block: number,
  flags: number,
  rootHeight?: RootHeight,
): boolean {
  if (!roundedFlowerBlocks[block]) return false;
  const root = flowerRoot(x, z);
  const steps = clamp(Math.round((rootHeight ? rootHeight(root[0], root[1], y) : y) * 256), 0, 65535);
  const corners = flowerCorners[flowerDetailLevel(vegetationDetail.flowerDetail)];
  buffer.ensure(corners.length);
  buffer.pushCorners(
    packBytes(localX, steps >> 8, localZ, vertexCodes.flower),
    packBytes(blockDefs[block].tTop, steps & 255, 0, flags & ~stackedPlantFlag),
    corners,
  );
  return true;
}
