/*
 * Checks the cell and path measures of `geometry` against figures worked out by hand, most of them
 * built on 3-4-5 triangles or right angles.
 */
import { describe, expect, it } from "vitest";
import { inRect, type Point, pointAlongPath, polylineDistance, rectDistance } from "./geometry";

describe("rectangles", () => {
  const rect = { x0: 10, z0: 20, x1: 14, z1: 24 };

  // The last cells are 13 and 23, so x = 14 is already outside and 1 away. From (7, 16) it is 3
  // and 4 cells to the corner (10, 20), hence 5.
  it.each([
    [10, 20, true, 0],
    [13, 23, true, 0],
    [14, 22, false, 1],
    [12, 24, false, 1],
    [7, 16, false, 5],
  ])("(%d, %d): inside is %s, the nearest cell is %d away", (x, z, inside, distance) => {
    expect([inRect(rect, x, z), rectDistance(rect, x, z)]).toEqual([inside, distance]);
  });
});

describe("paths", () => {
  // biome-ignore format: table
  const corner: Point[] = [[0, 0], [0, 10], [30, 10]];

  // The path is 10 + 30 = 40 long. A quarter ends exactly on the corner and keeps the first
  // segment's heading; a half goes 10 into the second. Fractions outside 0 to 1 are clamped.
  it.each([
    [-1, [0, 0, 0]],
    [0.25, [0, 10, 0]],
    [0.5, [10, 10, Math.PI / 2]],
    [2, [30, 10, Math.PI / 2]],
  ])("finds the pose at the fraction %d", (fraction, pose) => {
    expect(pointAlongPath(corner, fraction)).toEqual(pose);
  });

  // A single point never enters the loop; a doubled one has a segment of length 0, by which
  // nothing may be divided.
  it("stays on a path without length", () => {
    const point: Point = [3, 4];
    expect(pointAlongPath([point], 0.5)).toEqual([3, 4, 0]);
    expect(pointAlongPath([point, point], 0.5)).toEqual([3, 4, 0]);
  });

  it("measures to the nearest segment, and past the end to the last point", () => {
    expect(polylineDistance(8, 7, corner)).toBe(3);
    expect(polylineDistance(33, 14, corner)).toBe(5);
  });
});
