// Making the smooth ground and keeping it current. The blueprint remembers how the ground was shaped; the live
// surface is the blueprint less every column that was dug, built on or undermined. Play only ever deactivates a
// column: it takes a builder or a rebuild to make it smooth again.

import { blockIds } from "../blocks/registry";
import { naturalGroundBlocks, surfaceRoadBlocks, treeCoverBlocks } from "../blocks/sets";
import { blockSet, blockSolid, blockTable } from "../blocks/tables";
import type { NaturalSurface, SurfaceBlueprint } from "./overlay-types";
import { isSurfaceGroundColumn } from "./surface";
import { chunkSize, type World } from "./world";
import { copyWriter, type WorldWriter } from "./writer";

/** Blocks that flatten the ground that they stand on. */
const flatteningBlocks = blockTable((def) => def.solid && !treeCoverBlocks[def.id]);
const pavingBlocks = blockSet("asphalt", "road_line", "sidewalk");

const { water } = blockIds;

/** Builds the live surface anew. Only the first call on a World reads `heights`, to make the blueprint. */
export function buildNaturalSurface(world: World, heights: ArrayLike<number>): NaturalSurface {
  const { W, D } = world;
  if (heights.length !== W * D) throw new Error("Natural height dimensions differ");
  if (!world.surfaceBlueprint) {
    world.surfaceBlueprint = makeBlueprint(world, heights);
    const previous = world.onSurfaceWrite;
    world.onSurfaceWrite = (x, y, z, oldId, newId) => {
      previous?.(x, y, z, oldId, newId);
      onSurfaceWrite(world, x, y, z, oldId, newId);
    };
  }
  // A load builds it three times, and fresh memory is dear. So are a million columns, most of which nobody has touched.
  const surface = { ...(world.naturalSurface ?? emptySurface(world, world.surfaceBlueprint)), revision: 0 };
  surface.corners.fill(Number.NaN);
  world.naturalSurface = surface;
  for (let z = 0; z < D; z++) {
    for (let x = 0; x < W; x += chunkSize) {
      const hasRooms = world.inside.has(world.chunkOf(x, z));
      if (!hasRooms && surface.stale[world.chunkOf(x, z)] === 0) continue;
      for (let i = x; i < Math.min(W, x + chunkSize); i++) startColumn(world, surface, i, z, hasRooms);
    }
  }
  surface.stale.fill(0);
  for (const [index, id] of world.edits) {
    const [x, y, z] = world.cellOf(index);
    if (!disturbsGround(surface.base[x + W * z], y, id) || world.generatedSurfaceEdits.get(index) === id) continue;
    deactivateSurfaceColumn(world, surface, x, z);
  }
  return surface;
}

/** Builds the live surface anew from the blueprint, after writes that went past the hooks. */
export function rebuildNaturalSurface(world: World): void {
  if (world.surfaceBlueprint) buildNaturalSurface(world, world.surfaceBlueprint.source);
}

/** Makes a column that a road or lot builder reshaped smooth again, with its ground block at `base`. */
export function setGeneratedSurfaceColumn(world: World, x: number, z: number, base: number, source = base): void {
  const { naturalSurface: surface, surfaceBlueprint: blueprint } = world;
  if (!surface || !blueprint || !world.inBounds(x, base, z)) return;
  const id = world.get(x, base, z);
  if (!naturalGroundBlocks[id] && !surfaceRoadBlocks[id]) return;
  const column = x + world.W * z;
  world.generatedSurfaceColumns.add(column);
  blueprint.base[column] = base;
  blueprint.source[column] = source;
  blueprint.road[column] = pavingBlocks[id];
  blueprint.material[column] = id;
  surface.stale[world.chunkOf(x, z)] = 1;
  surface.fixed[column] = base + 1;
  surface.active[column] = isOpenAbove(world, x, base, z) && surface.hollow[column] >= base ? 1 : 0;
  resetCorners(world, surface, x, z);
  markDirtyAround(world, x, z);
  updateSurfaceWater(world, surface, x, z);
  surface.revision++;
}

/** A copy of a writer whose writes count as shaping the ground, so that a rebuild leaves their columns smooth. */
export function logSurfaceEdits(world: World, writer: WorldWriter): WorldWriter {
  const logged = (write: WorldWriter["set"]) => (x: number, y: number, z: number, id: number) => {
    const before = world.surfaceGeneration;
    world.surfaceGeneration = true;
    try {
      write(x, y, z, id);
    } finally {
      world.surfaceGeneration = before;
    }
    if (world.inBounds(x, y, z)) world.generatedSurfaceEdits.set(world.idx(x, y, z), id);
  };
  const copy = copyWriter(writer);
  return { ...copy, set: logged(copy.set), gset: logged(copy.gset) };
}

function onSurfaceWrite(world: World, x: number, y: number, z: number, oldId: number, newId: number): void {
  const surface = world.naturalSurface;
  if (!surface) return;
  followHollow(world, x, y, z, newId);
  if (!world.surfaceGeneration) world.generatedSurfaceEdits.delete(world.idx(x, y, z));
  const movesWater = oldId === water || newId === water;
  const disturbs = disturbsGround(surface.base[x + world.W * z], y, newId);
  if (movesWater) {
    updateSurfaceWater(world, surface, x, z);
    resetCorners(world, surface, x, z);
  }
  if (disturbs) deactivateSurfaceColumn(world, surface, x, z);
  if (movesWater || disturbs) markDirtyAround(world, x, z);
}

/** Notes a write for the next rebuild, and keeps the column's lowest hollow. Whoever writes past the hooks calls it. */
export function followHollow(world: World, x: number, y: number, z: number, id: number): void {
  const { naturalSurface, data, W, H } = world;
  if (!naturalSurface) return;
  const { hollow, stale } = naturalSurface;
  stale[world.chunkOf(x, z)] = 1;
  if (y === 0) return;
  const column = x + W * z;
  if (!blockSolid[id]) {
    hollow[column] = Math.min(hollow[column], y);
  } else if (y === hollow[column]) {
    while (hollow[column] < H && blockSolid[data[column + hollow.length * hollow[column]]]) hollow[column]++;
  }
}

export function disturbsGround(base: number, y: number, id: number): boolean {
  return y <= base || (y === base + 1 && flatteningBlocks[id] !== 0);
}

function emptySurface(world: World, { source, base, road }: SurfaceBlueprint): NaturalSurface {
  const { W, D, CX, CZ } = world;
  return {
    source,
    base,
    road,
    water: new Int16Array(W * D),
    active: new Uint8Array(W * D),
    hollow: findHollows(world),
    fixed: new Int16Array(W * D),
    corners: new Float32Array((W + 1) * (D + 1)),
    stale: new Uint8Array(CX * CZ).fill(1),
    revision: 0,
  };
}

function makeBlueprint(world: World, heights: ArrayLike<number>): SurfaceBlueprint {
  const source = new Float32Array(heights);
  const base = new Int16Array(source.length);
  const road = new Uint8Array(source.length);
  const material = new Uint8Array(source.length);
  const roads = world.generatedRoads;
  for (let z = 0, column = 0; z < world.D; z++) {
    for (let x = 0; x < world.W; x++, column++) {
      if (roads && roads.cells[column] !== 0 && surfaceRoadBlocks[world.get(x, roads.base[column], z)]) {
        base[column] = roads.base[column];
        source[column] = roads.grade[column];
        road[column] = roads.cells[column];
      } else {
        const planned = Math.floor(source[column]);
        base[column] = groundNear(world, x, planned, z);
        source[column] += base[column] - planned;
      }
      material[column] = world.get(x, base[column], z);
    }
  }
  return { source, base, road, material };
}

/** Where the ground really ends in a column that later steps of generation may have cut or raised. */
function groundNear(world: World, x: number, planned: number, z: number): number {
  let y = planned;
  let id = world.get(x, y, z);
  while (y > 0 && (id === 0 || id === water)) id = world.get(x, --y, z);
  if (!naturalGroundBlocks[id]) return y;
  while (y < world.H - 2 && naturalGroundBlocks[world.get(x, y + 1, z)]) y++;
  return y;
}

/** A load does this over a million times, so it reads the grid itself, and asks for rooms only where there are some. */
function startColumn(world: World, surface: NaturalSurface, x: number, z: number, hasRooms: boolean): void {
  const column = x + world.W * z;
  const base = surface.base[column];
  surface.active[column] = 0;
  surface.fixed[column] = base + 1;
  surface.water[column] = -1;
  if (base < 0 || base >= world.H - 1) return updateSurfaceWater(world, surface, x, z);
  const above = world.data[column + surface.base.length * (base + 1)];
  if (above === water) updateSurfaceWater(world, surface, x, z);
  const isOpen = !flatteningBlocks[above] && !(hasRooms && world.insideAt(x, base + 1, z) !== 0);
  if (!isOpen || !isSurfaceGroundColumn(world, surface, column)) surface.fixed[column] = blockTop(world, x, base, z);
  else if (surface.hollow[column] >= base) surface.active[column] = 1;
}

function findHollows({ data, solidBelow, W, D, H }: World): Int16Array {
  const hollow = new Int16Array(W * D);
  for (let column = 0; column < hollow.length; column++) {
    let y = Math.max(1, solidBelow[column >> 4]);
    while (y < H && blockSolid[data[column + hollow.length * y]]) y++;
    hollow[column] = y;
  }
  return hollow;
}

function deactivateSurfaceColumn(world: World, surface: NaturalSurface, x: number, z: number): void {
  const column = x + world.W * z;
  surface.active[column] = 0;
  surface.fixed[column] = blockTop(world, x, surface.base[column], z);
  surface.stale[world.chunkOf(x, z)] = 1;
  resetCorners(world, surface, x, z);
  surface.revision++;
}

function updateSurfaceWater(world: World, surface: NaturalSurface, x: number, z: number): void {
  const column = x + world.W * z;
  let level = -1;
  for (let y = surface.base[column] + 1; world.get(x, y, z) === water; y++) level = y;
  surface.water[column] = level;
}

/** The top of the highest solid block at or below `base`; the bottom layer counts as solid. */
function blockTop(world: World, x: number, base: number, z: number): number {
  let y = Math.min(base, world.H - 1);
  while (y > 0 && !blockSolid[world.get(x, y, z)]) y--;
  return y + 1;
}

function isOpenAbove(world: World, x: number, base: number, z: number): boolean {
  return !flatteningBlocks[world.get(x, base + 1, z)] && world.insideAt(x, base + 1, z) === 0;
}

function resetCorners(world: World, { corners }: NaturalSurface, x: number, z: number): void {
  const row = world.W + 1;
  const first = x + row * z;
  corners[first] = corners[first + 1] = corners[first + row] = corners[first + row + 1] = Number.NaN;
}

/** A column's corners are also those of the eight around it. */
function markDirtyAround(world: World, x: number, z: number): void {
  for (let nearZ = z - 1; nearZ <= z + 1; nearZ++) {
    for (let nearX = x - 1; nearX <= x + 1; nearX++) if (world.hasColumn(nearX, nearZ)) world.markDirty(nearX, nearZ);
  }
}
