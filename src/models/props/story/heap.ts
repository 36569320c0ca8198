// Heaps that are given by a height over the ground plan, and lit by its slope.

import type { Rgb } from "../../../core/colour";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { vecLength, vecNormalize, vecSub } from "../../../core/vec";
import type { Outline } from "../../kit/outlines";
import { addVertex, quadCorners } from "../../kit/shading";

export type HeightField = (x: number, z: number) => number;

const slopeStep = 0.004;

export function slopeNormal(heightAt: HeightField, x: number, z: number): Vec3 {
  const alongX = heightAt(x - slopeStep, z) - heightAt(x + slopeStep, z);
  const alongZ = heightAt(x, z - slopeStep) - heightAt(x, z + slopeStep);
  return vecNormalize([alongX, 2 * slopeStep, alongZ]);
}

/** A skin over rows of (x, z) points. A row that is all one point is the middle of a round heap. */
export function addHeap(
  mesh: ModelMesh,
  rows: readonly Outline[],
  heightAt: HeightField,
  colourAt: (x: number, z: number) => Rgb,
): void {
  const grid = rows.map((row) =>
    row.map(([x, z]) => {
      const point: Vec3 = [x, heightAt(x, z), z];
      return { point, normal: slopeNormal(heightAt, x, z), colour: colourAt(x, z) };
    }),
  );
  for (let row = 1; row < grid.length; row++) {
    const [near, far] = [grid[row - 1], grid[row]];
    const isMiddle = vecLength(vecSub(near[0].point, near[1].point)) === 0;
    for (let k = 1; k < near.length; k++) {
      const cell = [near[k - 1], near[k], far[k], far[k - 1]];
      for (const corner of quadCorners.slice(isMiddle ? 3 : 0)) {
        addVertex(mesh, cell[corner].point, cell[corner].normal, cell[corner].colour);
      }
    }
  }
}
