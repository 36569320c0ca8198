// The smooth ground: what it is at a corner, at a point and under a footprint, and the water over it. The meshers ask
// this for every column.
//
// Blocks of a metre make a hillside a staircase, bad to look at and worse to drive on. Yet digging, building and saving
// all need blocks. So the blocks stay the truth, and nature wears a skin over them. The generator knew each column's
// height to the fraction before it filled in whole blocks, and `source` remembers it:
//
//              .─────.
//          .─' ┌──┬──┐ '─.         ┌──────┐
//      .─' ┌───┤  │  ├───┐ '───────┤ wall │      the skin, and the blocks under it
//      ┌───┤   │  │  │   ├─────────┤      │
//
// A column is two triangles between four corners, and shares each corner with its neighbours, so no gap can open. A
// corner is the mean of the four columns around it. But where one of them was dug, built on or undermined (it is no
// longer `active`), only such a column's block top counts: the grass runs level into a floor and down to the edge of a
// pit, and a spade's cut changes the shape of no column but those next to it.
//
//      3 ──── 2      0 is the corner (x, z + 1). The diagonal always runs this way: whoever stands, drives, aims or
//      │   ╱  │      draws there must cut the square alike, or feet sink in and props float.
//      0 ──── 1
//
// Corners are worked out when first asked for, and forgotten (NaN) when a column beside them changes.

import { naturalGroundBlocks, surfaceRoadBlocks } from "../blocks/sets";
import { blockSet } from "../blocks/tables";
import { clamp } from "../math";
import type { NaturalSurface } from "./overlay-types";
import type { World } from "./world";

/** A column of smooth ground. */
export interface SurfaceColumn {
  x: number;
  z: number;
  /** The base cell and its block. */
  y: number;
  id: number;
  /** The corners (x, z + 1), (x + 1, z + 1), (x + 1, z) and (x, z). */
  heights: [number, number, number, number];
}

/** The water's surface within its top block. */
export const waterSurfaceOffset = 0.88;
/** The ground stays this far down in the top water block, so that it never pokes through. */
const waterBedOffset = 0.68;
/** Ground that lies this far below a road is not ground that the road runs onto. */
const abutmentDrop = 1.5;

const trackBlocks = blockSet("gravel", "coarse_dirt");

/** A height in the steps of 1/256 that a chunk vertex can hold. */
function quantiseSurfaceHeight(height: number): number {
  return clamp(Math.round(height * 256), 0, 65535) / 256;
}

/** Whether the block at a column's base is one that the surface may cover. */
export function isSurfaceGroundColumn(world: World, surface: NaturalSurface, column: number): boolean {
  const id = world.data[column + surface.base.length * surface.base[column]];
  return naturalGroundBlocks[id] === 1 || (surface.road[column] !== 0 && surfaceRoadBlocks[id] === 1);
}

/** Whether the column (whole x and z) is smooth ground. */
export function hasSurfaceColumn(world: World, x: number, z: number): boolean {
  const surface = world.naturalSurface;
  if (!surface || !world.hasColumn(x, z)) return false;
  const column = x + world.W * z;
  return surface.active[column] !== 0 && isSurfaceGroundColumn(world, surface, column);
}

/** The smooth column that holds a point. It allocates: loops over many columns use `hasSurfaceColumn`. */
export function naturalSurfaceColumn(world: World, pointX: number, pointZ: number): SurfaceColumn | null {
  const surface = world.naturalSurface;
  const x = Math.floor(pointX);
  const z = Math.floor(pointZ);
  if (!surface || !hasSurfaceColumn(world, x, z)) return null;
  const y = surface.base[x + world.W * z];
  const corner = (dx: number, dz: number) => cornerHeight(world, surface, x + dx, z + dz);
  return { x, z, y, id: world.get(x, y, z), heights: [corner(0, 1), corner(1, 1), corner(1, 0), corner(0, 0)] };
}

/** Whether a cell is ground under the smooth surface, which bodies and rays do not meet as a block. */
export function isNaturalGround(world: World, x: number, y: number, z: number): boolean {
  const surface = world.naturalSurface;
  if (!surface || !world.inBounds(x, y, z)) return false;
  const column = x + world.W * z;
  const base = surface.base[column];
  if (y > base || surface.active[column] === 0) return false;
  return y === base ? isSurfaceGroundColumn(world, surface, column) : naturalGroundBlocks[world.get(x, y, z)] === 1;
}

/** The height at a corner (whole x and z, the far edges included). */
export function surfaceCornerHeight(world: World, x: number, z: number): number | null {
  const surface = world.naturalSurface;
  return surface && x >= 0 && x <= world.W && z >= 0 && z <= world.D ? cornerHeight(world, surface, x, z) : null;
}

/** `surfaceCornerHeight` without its checks. */
export function cornerHeight(world: World, surface: NaturalSurface, x: number, z: number): number {
  const corner = x + (world.W + 1) * z;
  if (Number.isNaN(surface.corners[corner])) computeCorner(world, surface, x, z);
  return surface.corners[corner];
}

/** The height inside a column with the corners of `SurfaceColumn.heights`, split from corner 2 to corner 0. */
function triangleHeight(h0: number, h1: number, h2: number, h3: number, fx: number, fz: number): number {
  return fx + fz <= 1 ? h3 + (h2 - h3) * fx + (h0 - h3) * fz : h1 + (h0 - h1) * (1 - fx) + (h2 - h1) * (1 - fz);
}

/** The height of the smooth ground at a point; null where there is none. */
export function naturalSurfaceHeight(world: World, x: number, z: number): number | null {
  const surface = world.naturalSurface;
  const columnX = Math.floor(x);
  const columnZ = Math.floor(z);
  if (!surface || !hasSurfaceColumn(world, columnX, columnZ)) return null;
  return heightInColumn(world, surface, columnX, columnZ, x - columnX, z - columnZ);
}

/** The highest smooth ground under the square of half width `r`; null where there is none. */
export function surfaceHeightUnder(world: World, x: number, z: number, r = 0.3): number | null {
  const surface = world.naturalSurface;
  if (!surface) return null;
  let highest = -1;
  for (let columnZ = Math.floor(z - r); columnZ <= z + r; columnZ++) {
    for (let columnX = Math.floor(x - r); columnX <= x + r; columnX++) {
      if (!hasSurfaceColumn(world, columnX, columnZ)) continue;
      highest = Math.max(highest, highestInColumn(world, surface, columnX, columnZ, x - columnX, z - columnZ, r));
    }
  }
  return highest < 0 ? null : highest;
}

/** Whether a foot at `y` would be in the ground. */
export function belowNaturalSurface(world: World, x: number, y: number, z: number, r = 0.3): boolean {
  const ground = surfaceHeightUnder(world, x, z, r);
  return ground !== null && y < ground - 1e-5;
}

/** The level of the water drawn over a column: its own, or a neighbour's that laps over its lowest corner. */
export function surfaceWaterLevel(world: World, x: number, z: number): number | null {
  const surface = world.naturalSurface;
  if (!surface || !world.hasColumn(x, z)) return null;
  const { active, water, road } = surface;
  const column = x + world.W * z;
  if (active[column] === 0 || road[column] !== 0) return null;
  if (water[column] >= 0) return water[column];
  let level = -1;
  for (let nearZ = Math.max(0, z - 1); nearZ <= Math.min(world.D - 1, z + 1); nearZ++) {
    for (let nearX = Math.max(0, x - 1); nearX <= Math.min(world.W - 1, x + 1); nearX++) {
      const near = nearX + world.W * nearZ;
      if (water[near] > level && active[near] !== 0) level = water[near];
    }
  }
  if (level < 0) return null;
  for (let corner = 0; corner < 4; corner++) {
    if (cornerHeight(world, surface, x + (corner & 1), z + (corner >> 1)) < level + waterSurfaceOffset) return level;
  }
  return null;
}

/** The height of the water's surface at a corner or at any point; null away from water. */
export function surfaceWaterHeight(world: World, x: number, z: number): number | null {
  const surface = world.naturalSurface;
  if (!surface || !(x >= 0 && x <= world.W && z >= 0 && z <= world.D)) return null;
  const columnX = Math.floor(x);
  const columnZ = Math.floor(z);
  const h3 = waterCornerHeight(world, surface, columnX, columnZ);
  if (h3 < 0) return null;
  if (x === columnX && z === columnZ) return h3;
  const h0 = waterCornerHeight(world, surface, columnX, columnZ + 1);
  const h1 = waterCornerHeight(world, surface, columnX + 1, columnZ + 1);
  const h2 = waterCornerHeight(world, surface, columnX + 1, columnZ);
  return Math.min(h0, h1, h2) < 0 ? null : triangleHeight(h0, h1, h2, h3, x - columnX, z - columnZ);
}

function computeCorner(world: World, surface: NaturalSurface, x: number, z: number): void {
  const road = roadHeightAt(world, surface, x, z);
  let smoothSum = 0;
  let smoothCount = 0;
  let fixedSum = 0;
  let fixedCount = 0;
  for (let dz = -1; dz <= 0; dz++) {
    for (let dx = -1; dx <= 0; dx++) {
      const column = clamp(x + dx, 0, world.W - 1) + world.W * clamp(z + dz, 0, world.D - 1);
      // Where a road meets its bridge, the river's bed and bank must not pull it down.
      if (road > 0 && surface.road[column] === 0 && liesUnder(surface, column, road)) continue;
      if (surface.active[column] !== 0) smoothCount++;
      if (surface.active[column] === 0) {
        fixedSum += surface.fixed[column];
        fixedCount++;
      } else if (isWet(surface, column)) {
        smoothSum += Math.min(surface.source[column] + 1, surface.water[column] + waterBedOffset);
      } else {
        smoothSum += surface.source[column] + 1;
      }
    }
  }
  const height = fixedCount > 0 ? fixedSum / fixedCount : smoothSum / smoothCount;
  surface.corners[x + (world.W + 1) * z] = quantiseSurfaceHeight(height);
}

/** The height of a smooth road column that touches a corner; 0 when none does. */
function roadHeightAt(world: World, surface: NaturalSurface, x: number, z: number): number {
  const { W, D } = world;
  const { road, active, source } = surface;
  for (let corner = 0; corner < 4; corner++) {
    const column = clamp(x - (corner & 1), 0, W - 1) + W * clamp(z - (corner >> 1), 0, D - 1);
    if (active[column] === 0) continue;
    if (road[column] !== 0 || isTrack(world, surface, column)) return source[column] + 1;
  }
  return 0;
}

/** A road without paving, as a builder laid it. */
function isTrack({ data, generatedSurfaceColumns }: World, { base, water }: NaturalSurface, column: number): boolean {
  if (water[column] >= 0 || !trackBlocks[data[column + base.length * base[column]]]) return false;
  return generatedSurfaceColumns.has(column);
}

function liesUnder(surface: NaturalSurface, column: number, roadHeight: number): boolean {
  const height = surface.active[column] === 0 ? surface.fixed[column] : surface.source[column] + 1;
  return isWet(surface, column) || height < roadHeight - abutmentDrop;
}

function isWet(surface: NaturalSurface, column: number): boolean {
  return surface.water[column] >= 0 && surface.active[column] !== 0 && surface.road[column] === 0;
}

function heightInColumn(world: World, surface: NaturalSurface, x: number, z: number, fx: number, fz: number): number {
  return triangleHeight(
    cornerHeight(world, surface, x, z + 1),
    cornerHeight(world, surface, x + 1, z + 1),
    cornerHeight(world, surface, x + 1, z),
    cornerHeight(world, surface, x, z),
    fx,
    fz,
  );
}

/** The highest point of a column under a square around (fx, fz): at a corner of the overlap, or on the diagonal. */
function highestInColumn(
  world: World,
  surface: NaturalSurface,
  x: number,
  z: number,
  fx: number,
  fz: number,
  r: number,
): number {
  const x0 = Math.max(0, fx - r);
  const x1 = Math.min(1, fx + r);
  const z0 = Math.max(0, fz - r);
  const z1 = Math.min(1, fz + r);
  let highest = -1;
  for (let corner = 0; corner < 4; corner++) {
    highest = Math.max(highest, heightInColumn(world, surface, x, z, corner & 1 ? x1 : x0, corner & 2 ? z1 : z0));
  }
  const diagonalFrom = Math.max(x0, 1 - z1);
  const diagonalTo = Math.min(x1, 1 - z0);
  if (diagonalFrom > diagonalTo) return highest;
  return Math.max(
    highest,
    heightInColumn(world, surface, x, z, diagonalFrom, 1 - diagonalFrom),
    heightInColumn(world, surface, x, z, diagonalTo, 1 - diagonalTo),
  );
}

/** The mean surface of the four wet columns around a corner, else of the sixteen; -1 without any. */
function waterCornerHeight(world: World, surface: NaturalSurface, x: number, z: number): number {
  for (let reach = 1; reach <= 2; reach++) {
    let sum = 0;
    let count = 0;
    for (let nearZ = Math.max(0, z - reach); nearZ < Math.min(world.D, z + reach); nearZ++) {
      for (let nearX = Math.max(0, x - reach); nearX < Math.min(world.W, x + reach); nearX++) {
        const column = nearX + world.W * nearZ;
        if (!isWet(surface, column)) continue;
        sum += surface.water[column];
        count++;
      }
    }
    if (count > 0) return quantiseSurfaceHeight(sum / count + waterSurfaceOffset);
  }
  return -1;
}
