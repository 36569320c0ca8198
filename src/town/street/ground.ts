// The one height of the street: what wheels, feet and poles stand on. A column's top would be a tree's crown or a
// porch roof, and its lowest floor the river bed under a bridge. So the search begins at the road or the terrain as
// they were laid, and follows what has been dug or built there since.

import { blockIds } from "../../core/blocks/registry";
import { naturalGroundBlocks, naturalLogBlocks } from "../../core/blocks/sets";
import { blockLiquid, blockOpaque, blockSolid } from "../../core/blocks/tables";
import { cardinalSteps } from "../../core/geometry";
import { clamp, finiteOr } from "../../core/math";
import { isNaturalGround, naturalSurfaceHeight } from "../../core/world/surface";
import type { World } from "../../core/world/world";

const { water, asphalt, sidewalk, road_line: roadLine } = blockIds;

/** Within this many metres of its centre line, a road's base is the ground. */
const pavedHalfWidth = 4.6;
/** The kerb included: a car keeps off whoever stands at its edge. */
const trafficHalfWidth = 3;
/** Whatever is built higher than this many blocks is a wall, not a floor. */
const highestStep = 2;
/** Metres above the bottom of the top water block at which a wader's feet are drawn. */
const wadingHeight = 0.4;
/** The smooth ground belongs to a block when it lies this near its top, in metres. */
const smoothReach = 1.25;
/** On a steep bank it runs farther from a block, but near the top of the next. */
const bankReach = 2.5;

/** Beyond the world's edge, where the highways begin, the edge's height goes on. */
export function streetHeight(world: World, pointX: number, pointZ: number): number {
  const x = clamp(finiteOr(pointX), 0, world.W - 0.001);
  const z = clamp(finiteOr(pointZ), 0, world.D - 0.001);
  const columnX = Math.floor(x);
  const columnZ = Math.floor(z);
  const floor = floorOf(world, columnX, columnZ);
  if (world.get(columnX, floor, columnZ) === water) return floor + wadingHeight;
  const builtOver = floor > (world.naturalSurface?.base[columnX + world.W * columnZ] ?? 0);
  const smooth = builtOver ? null : naturalSurfaceHeight(world, x, z);
  if (smooth === null) return floor + 1;
  const rise = Math.abs(smooth - floor - 1);
  return rise <= smoothReach || (rise <= bankReach && isOnBank(world, columnX, columnZ, smooth)) ? smooth : floor + 1;
}

/** Whether the smooth ground at a point of a column leads on to one of the columns beside it. */
function isOnBank({ naturalSurface, W }: World, x: number, z: number, height: number): boolean {
  return cardinalSteps.some(([dx, dz]) => {
    const base = naturalSurface?.base[x + dx + W * (z + dz)];
    return base !== undefined && Math.abs(height - base - 1) <= smoothReach;
  });
}

/** The block that one walks on at a point. */
export function streetBlock(world: World, x: number, z: number): number {
  if (!world.hasColumn(x, z)) return 0;
  return world.get(Math.floor(x), floorOf(world, Math.floor(x), Math.floor(z)), Math.floor(z));
}

/** Whether a column lies so near to the middle of its road that cars wait for whoever stands there. */
export function isInTraffic({ generatedRoads, W }: World, x: number, z: number): boolean {
  if (!generatedRoads) return false;
  // Distances are those of a column's corner.
  const { distance } = generatedRoads;
  return (distance[x + W * z] + distance[x + 1 + W * (z + 1)]) / 2 < trafficHalfWidth;
}

/** Whether a block stands in the way of somebody who walks beside a road. */
export function isSidewalkBlocked(world: World, x: number, z: number): boolean {
  if (!world.hasColumn(x, z) || !isPaved(world, Math.floor(x), Math.floor(z))) return false;
  const level = laidLevel(world, Math.floor(x), Math.floor(z));
  return world.solidAt(x, level + 1, z) || world.solidAt(x, level + 2, z);
}

/** Whether something stands at a point: the cubes under the smooth ground stick out of a slope, and do not count. */
export function isStandingAt(world: World, x: number, y: number, z: number): boolean {
  return world.solidAt(x, y, z) && !isNaturalGround(world, Math.floor(x), Math.floor(y), Math.floor(z));
}

/**
 * Where the feet rest of somebody who stands at a level: on the smooth ground, unless they are on a jetty, a porch or an
 * upper floor above it.
 */
export function restingHeight(world: World, x: number, level: number, z: number): number {
  const ground = naturalSurfaceHeight(world, x, z);
  if (ground === null || isStandingAt(world, x, level - 0.3, z)) return level;
  const rise = ground - level;
  return rise >= -smoothReach && rise <= bankReach ? ground : level;
}

/** Whether water is the top of a column. */
export function isOpenWater(world: World, pointX: number, pointZ: number): boolean {
  const x = Math.floor(pointX);
  const z = Math.floor(pointZ);
  return blockLiquid[world.get(x, world.surfaceY(x, z), z)] !== 0;
}

/** The level of the block that one walks on in a column of the world. */
export function floorOf(world: World, x: number, z: number): number {
  let ground = laidLevel(world, x, z);
  while (ground > 0 && !blockSolid[world.get(x, ground, z)] && world.get(x, ground, z) !== water) ground--;
  if (world.get(x, ground + 1, z) === water || world.get(x, ground, z) === water)
    return deckOrWater(world, x, ground, z);

  let top = ground;
  while (bears(world, x, top + 1, z)) top++;
  const block = world.get(x, top, z);
  const paved = block === asphalt || block === sidewalk || block === roadLine;
  // What juts onto a street from the side is passed; elsewhere a low thing is a porch or a step.
  const isStep = top - ground <= highestStep && !isPaved(world, x, z);
  return isStep || paved || naturalGroundBlocks[block] ? top : ground;
}

function isPaved(world: World, x: number, z: number): boolean {
  const column = x + world.W * z;
  const roads = world.generatedRoads;
  return roads !== null && roads.distance[column] <= pavedHalfWidth && bears(world, x, roads.base[column], z);
}

/** The level at which the ground of a column was laid, or its road. */
export function laidLevel(world: World, x: number, z: number): number {
  const levels = isPaved(world, x, z) ? world.generatedRoads : world.naturalSurface;
  return levels?.base[x + world.W * z] ?? world.surfaceY(x, z);
}

/** Over water one walks on the first bridge, jetty or ice above it, and wades where there is none. */
function deckOrWater(world: World, x: number, bed: number, z: number): number {
  let level = bed;
  while (world.get(x, level + 1, z) === water) level++;
  for (let y = level + 1; y <= world.height[x + world.W * z]; y++) {
    if (bears(world, x, y, z) || world.get(x, y, z) === blockIds.ice) return y;
  }
  return level;
}

/** Fences, posts, furniture and trees are passed, not climbed. */
function bears(world: World, x: number, y: number, z: number): boolean {
  const block = world.get(x, y, z);
  return blockSolid[block] === 1 && blockOpaque[block] === 1 && !naturalLogBlocks[block];
}
