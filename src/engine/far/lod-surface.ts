// The smooth ground and water as the distant tiles sample them.
import type { Rect } from "../../core/geometry";
import type { Vec3 } from "../../core/vec";
import { surfaceCornerHeight, surfaceWaterHeight } from "../../core/world/surface";
import type { World } from "../../core/world/world";
import { slopeNormal, straightUp } from "./far-mesh-writer";

/** The heights of a rectangle's corners, counter-clockwise from above: (x0, z1), (x1, z1), (x1, z0), (x0, z0). */
export type CornerHeights = readonly [number, number, number, number];

export function cornerX(rect: Rect, corner: number): number {
  return corner === 1 || corner === 2 ? rect.x1 : rect.x0;
}

export function cornerZ(rect: Rect, corner: number): number {
  return corner < 2 ? rect.z1 : rect.z0;
}

export function levelCorners(height: number): CornerHeights {
  return [height, height, height, height];
}

/** The smooth ground's or water's heights at a rectangle's corners; null unless it has all four. */
export function smoothCorners(world: World, { x0, z0, x1, z1 }: Rect, water: boolean): CornerHeights | null {
  const heightAt = water ? surfaceWaterHeight : surfaceCornerHeight;
  const first = heightAt(world, x0, z1);
  const second = heightAt(world, x1, z1);
  const third = heightAt(world, x1, z0);
  const fourth = heightAt(world, x0, z0);
  if (first === null || second === null || third === null || fourth === null) return null;
  return Number.isFinite(first + second + third + fourth) ? [first, second, third, fourth] : null;
}

/** The smooth ground's normal at a column corner. */
export function surfaceNormalAt(world: World, x: number, z: number): Vec3 {
  const here = surfaceCornerHeight(world, x, z);
  if (here === null) return straightUp;
  return slopeNormal(
    rise(surfaceCornerHeight(world, x - 1, z), here, surfaceCornerHeight(world, x + 1, z)),
    rise(surfaceCornerHeight(world, x, z - 1), here, surfaceCornerHeight(world, x, z + 1)),
  );
}

/** One-sided at the valley's rim. */
function rise(before: number | null, here: number, after: number | null): number {
  const difference = (after ?? here) - (before ?? here);
  return before !== null && after !== null ? difference / 2 : difference;
}
