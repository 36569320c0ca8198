// What the yard's props are made with: painted and grained wood, heaps and loose leaves.

import { scaleRgb } from "../../../core/colour";
import { twoPi } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import { valueNoise3 } from "../../../core/noise";
import type { Vec3 } from "../../../core/vec";
import { vecAdd, vecAddScaled, vecScale } from "../../../core/vec";
import type { Axis, Vec2 } from "../../kit/frames";
import { firstCap, loftRings, noCaps } from "../../kit/loft";
import { addAxisPrism, addTube } from "../../kit/lofted";
import { recolourMesh } from "../../kit/mesh-edits";
import { listOf, roundedRectOutline, sampleAlong } from "../../kit/outlines";
import type { Colour } from "../../kit/shading";
import { addPolygon, grey, shadeColour } from "../../kit/shading";

/** The ground of whatever is painted in its instance's tint. */
export const tintWhite = grey(0.9);
export const blackIron = "#2e2b28";
export const hemp = "#b9a47e";

/** A rectangle with rounded corners, drawn out along an axis. */
export function addRoundedSlab(
  mesh: ModelMesh,
  [u0, u1]: Vec2,
  [v0, v1]: Vec2,
  axis: Axis,
  [from, to]: Vec2,
  colour: Colour,
  radius = 0.01,
  part = 0,
): void {
  addAxisPrism(mesh, roundedRectOutline(u0, v0, u1, v1, radius, radius, 2), axis, from, to, colour, part);
}

/** A wood grain, drawn out along y. Call it while the mesh holds only the wood. */
export function noiseShade(mesh: ModelMesh, strength = 1): void {
  recolourMesh(mesh, ([x, y, z], _normal, colour) =>
    scaleRgb(colour, 1 + strength * (0.26 * valueNoise3(x * 2.6 + 3.1, y * 9 + z * 2.6, z * 2.6 + 1.3) - 0.13)),
  );
}

/** An iron ring that stands in the y-z plane. */
export function addHangerRing(mesh: ModelMesh, [x, y, z]: Vec3, radius: number, part = 0): void {
  const points = sampleAlong(11, (t): Vec3 => [x, y + radius * Math.cos(twoPi * t), z + radius * Math.sin(twoPi * t)]);
  addTube(mesh, points, 0.006, 4, blackIron, part, noCaps);
}

/** Its rim lies a little under the ground, so that it shows no gap on a slope. */
export function addYardHeap(
  mesh: ModelMesh,
  rx: number,
  rz: number,
  height: number,
  colour: Colour,
  seed: number,
): void {
  const rings = listOf(7, (ring) =>
    listOf(18, (point): Vec3 => {
      const out = (ring + 1) / 7;
      const [cos, sin] = [Math.cos((twoPi * point) / 18), Math.sin((twoPi * point) / 18)];
      const lump = valueNoise3(cos * 1.6 + seed, sin * 1.6, out * 2.2 + seed * 0.7);
      const spread = out * (0.88 + 0.24 * lump);
      const y = height * Math.max(0, 1 - out * out) ** 0.6 * (0.8 + 0.45 * lump) - (ring === 6 ? 0.03 : 0);
      return [cos * rx * spread, y, sin * rz * spread];
    }),
  );
  loftRings(mesh, rings, colour, 0, firstCap, true);
}

// biome-ignore format: table
const leafOutline: readonly Vec2[] = [[-0.5, 0], [-0.15, 0.5], [0.2, 0.42], [0.5, 0], [0.2, -0.42], [-0.15, -0.5]];

/** A leaf with two faces. It points along (cos yaw, sin yaw), and its tip rises by `tilt`. */
export function addFlatLeaf(
  mesh: ModelMesh,
  centre: Vec3,
  yaw: number,
  tilt: number,
  length: number,
  width: number,
  colour: Colour,
): void {
  const [cos, sin] = [Math.cos(yaw), Math.sin(yaw)];
  const corners = leafOutline.map(([along, across]) => {
    const ahead = along * length * Math.cos(tilt);
    const rise = along * length * Math.sin(tilt) + 0.004 * (1 - 4 * across * across);
    return vecAdd(centre, [ahead * cos - across * width * sin, rise, ahead * sin + across * width * cos]);
  });
  const normal: Vec3 = [-Math.sin(tilt) * cos, Math.cos(tilt), -Math.sin(tilt) * sin];
  addPolygon(mesh, corners, normal, colour);
  // A hair lower, or the two faces would fight for the same pixels.
  const under = corners.toReversed().map((corner) => vecAddScaled(corner, normal, -0.001));
  addPolygon(mesh, under, vecScale(normal, -1), shadeColour(colour, 0.8));
}
