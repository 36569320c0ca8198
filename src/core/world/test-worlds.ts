// Tiny worlds for tests.

import { blockIds } from "../blocks/registry";
import { buildNaturalSurface } from "./surface-build";
import { World } from "./world";

/** Fills an inclusive box with generation writes. */
export function fillBox(world: World, from: number[], to: number[], id: number): void {
  for (let y = from[1]; y <= to[1]; y++) {
    for (let z = from[2]; z <= to[2]; z++) for (let x = from[0]; x <= to[0]; x++) world.gset(x, y, z, id);
  }
}

/** 32 cells each way, with grass on stone up to `heightAt`. `shape` may change the blocks before they are smoothed. */
export function groundWorld(
  heightAt: (x: number, z: number) => number = () => 4,
  shape?: (world: World) => void,
): World {
  const world = new World(32, 32, 32);
  const heights = Float32Array.from(world.height, (_, column) => heightAt(column % 32, column >> 5));
  heights.forEach((height, column) => {
    const [x, , z] = world.cellOf(column);
    fillBox(world, [x, 0, z], [x, height, z], blockIds.stone);
    world.gset(x, Math.floor(height), z, blockIds.grass);
  });
  shape?.(world);
  world.recomputeHeights();
  buildNaturalSurface(world, heights);
  return world;
}

/** Writes logs and gives them as a tree's cells. */
export function writeLogs(world: World, places: number[][], id: number = blockIds.log): number[][] {
  for (const [x, y, z] of places) world.set(x, y, z, id);
  return places.map((place) => [...place, id]);
}

/** The cells of a straight trunk. */
export function trunkPlaces(x: number, y: number, z: number, height: number): number[][] {
  return Array.from({ length: height }, (_, level) => [x, y + level, z]);
}

/** Draws a ring of blocks for each layer, as the builders do before they make it smooth. */
export function fillRing(world: World, x: number, z: number, y0: number, y1: number, radius: number, id: number): void {
  for (let dz = -Math.ceil(radius); dz <= Math.ceil(radius); dz++) {
    for (let dx = -Math.ceil(radius); dx <= Math.ceil(radius); dx++) {
      const distance = Math.hypot(dx, dz);
      if (distance > radius + 0.5 || distance < radius - 0.7) continue;
      fillBox(world, [x + dx, y0, z + dz], [x + dx, y1, z + dz], id);
    }
  }
}

/** Fills the layers from `y0` up to `y1`, and not `y1` itself. The heights are the caller's to set or to find. */
export function fillLayers(world: World, block: number, y0: number, y1: number): void {
  for (let y = y0; y < y1; y++) world.bareLayer(y).fill(block);
}
