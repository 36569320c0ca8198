// The smooth ground as the renderer takes it: packed chunk vertices, and the texels of the surface map.

import { blockDefs, blockIds } from "../blocks/registry";
import { clamp } from "../math";
import {
  cornerHeight,
  hasSurfaceColumn,
  surfaceCornerHeight,
  surfaceWaterHeight,
  surfaceWaterLevel,
  waterSurfaceOffset,
} from "./surface";
import type { World } from "./world";

/** A list of eight-byte chunk vertices. `push` does not make room; `ensure` does. */
export interface SurfaceVertexSink {
  ensure(vertices: number): void;
  push(x: number, y: number, z: number, code: number, tile: number, shade: number, corner: number, flags: number): void;
}

const surfaceVertexCode = 89;
const topFace = 2;
/** The road distance of ground that is far from any road, or no ground. */
const noRoad = 100;

/** The offsets of a quad's corners 0 to 3 from its column. */
const cornerX = [0, 1, 1, 0];
const cornerZ = [1, 1, 0, 0];

const waterHeights = new Float32Array(4);

/** Pushes a vertex whose height is split into whole blocks and 256ths. The caller has made room. */
export function pushSurfaceVertex(
  buffer: SurfaceVertexSink,
  x: number,
  height: number,
  z: number,
  style: number,
  tile: number,
  corner: number,
  flags: number,
): void {
  const steps = clamp(Math.round(height * 256), 0, 65535);
  buffer.push(x, steps >> 8, z, surfaceVertexCode, tile, steps & 255, style * 4 + corner, flags);
}

/** Writes a column's ground quad for the chunk at (x0, z0); false when it is not smooth ground. */
export function emitSurfaceTop(
  buffer: SurfaceVertexSink,
  world: World,
  x: number,
  z: number,
  x0: number,
  z0: number,
): boolean {
  const surface = world.naturalSurface;
  if (!surface || !hasSurfaceColumn(world, x, z)) return false;
  const block = blockDefs[world.get(x, surface.base[x + world.W * z], z)];
  const flags = block.flags | (block.topFlags ?? 0);
  buffer.ensure(4);
  for (let corner = 0; corner < 4; corner++) {
    const atX = x + cornerX[corner];
    const atZ = z + cornerZ[corner];
    const height = cornerHeight(world, surface, atX, atZ);
    pushSurfaceVertex(buffer, atX - x0, height, atZ - z0, topFace, block.tTop, corner, flags);
  }
  return true;
}

/** Writes the water quad over a column for the chunk at (x0, z0); false when it has none. */
export function emitSurfaceWater(
  buffer: SurfaceVertexSink,
  world: World,
  x: number,
  z: number,
  x0: number,
  z0: number,
): boolean {
  if (surfaceWaterLevel(world, x, z) === null) return false;
  for (let corner = 0; corner < 4; corner++) {
    const height = surfaceWaterHeight(world, x + cornerX[corner], z + cornerZ[corner]);
    if (height === null) return false;
    waterHeights[corner] = height;
  }
  const tile = blockDefs[blockIds.water].tTop;
  buffer.ensure(4);
  for (let corner = 0; corner < 4; corner++) {
    const localX = x + cornerX[corner] - x0;
    const localZ = z + cornerZ[corner] - z0;
    pushSurfaceVertex(buffer, localX, waterHeights[corner], localZ, topFace, tile, corner, 0);
  }
  return true;
}

/**
 * A patch of the surface map, four floats a corner: its height; the ground's top tile + 1, or 0; the water's surface,
 * or -1; the distance to the road, negative on a road of the second style.
 */
export function surfaceMapData(
  world: World,
  x0: number,
  z0: number,
  width: number,
  depth: number,
  texels: Float32Array = new Float32Array(width * depth * 4),
): Float32Array {
  const surface = world.naturalSurface;
  for (let row = 0, at = 0; row < depth; row++) {
    const z = clamp(z0 + row, 0, world.D - 1);
    for (let i = 0; i < width; i++, at += 4) {
      const x = clamp(x0 + i, 0, world.W - 1);
      const column = x + world.W * z;
      const isGround = surface !== null && hasSurfaceColumn(world, x, z);
      texels[at] = surfaceCornerHeight(world, x0 + i, z0 + row) ?? 0;
      texels[at + 1] = isGround ? blockDefs[world.get(x, surface.base[column], z)].tTop + 1 : 0;
      texels[at + 2] = surface && surface.water[column] >= 0 ? surface.water[column] + waterSurfaceOffset : -1;
      texels[at + 3] = noRoad;
      if (!isGround || !world.generatedRoads) continue;
      const distance = Math.min(noRoad, world.generatedRoads.distance[column]);
      // The small shift keeps the sign readable on the road's own line, where the distance is 0.
      texels[at + 3] = surface.road[column] === 2 ? -distance - 0.001 : distance;
    }
  }
  return texels;
}
