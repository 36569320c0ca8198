// The small hard things on a fish: cones for teeth and spines, tubes for barbels, ribbons and discs for what it wears.

import { mixRgb, type Rgb } from "../../../core/colour";
import { lerp, twoPi } from "../../../core/math";
import { type Vec3, vecAddScaled, vecDot, vecNormalize, vecScale } from "../../../core/vec";
import { axisFrame, pathTangent, pointAround, triangleNormal } from "../../kit/frames";
import { sampleAlong } from "../../kit/outlines";
import type { FishVertex, TriMesh } from "./tri-mesh";

/** How a round solid is drawn: its linear colours at its start and its tip, and its sides at this detail. */
export interface SolidFinish {
  colour: Rgb;
  tip: Rgb;
  sides: number;
  mirror?: boolean;
}

const origin: Vec3 = [0, 0, 0];

/** Open at its base. */
export function writeCone(mesh: TriMesh, base: Vec3, axis: Vec3, radius: number, length: number, finish: SolidFinish) {
  const { colour: c, tip, sides, mirror } = finish;
  const frame = axisFrame(axis);
  const apex = vecAddScaled(base, axis, length);
  const rim = circlePoints(base, axis, radius, sides);
  for (let side = 0; side < sides; side++) {
    const outward = pointAround(vecScale(axis, 0.3), frame, 1, (twoPi * (side + 0.5)) / sides);
    const face = triangleNormal(rim[side], rim[side + 1], apex);
    const n = vecDot(face, outward) < 0 ? vecScale(face, -1) : face;
    mesh.triOut({ p: rim[side], n, c }, { p: rim[side + 1], n, c }, { p: apex, n, c: tip }, outward, mirror);
  }
}

/** Open at both ends. */
export function writeTube(mesh: TriMesh, path: readonly Vec3[], from: number, to: number, finish: SolidFinish): void {
  const { sides, mirror } = finish;
  const rings = path.map((point, index) => {
    const along = index / (path.length - 1);
    const c = mixRgb(finish.colour, finish.tip, along);
    const normals = circlePoints(origin, pathTangent(path, index), 1, sides);
    return normals.map((n): FishVertex => ({ p: vecAddScaled(point, n, lerp(from, to, along)), n, c }));
  });
  for (let index = 1; index < rings.length; index++) {
    const before = rings[index - 1];
    // A ring's frame turns where the path turns upright; joined as numbered, the tube would be wrung thin there.
    const ring = rings[index];
    const shift = nearestSide(ring, before[0].n);
    for (let side = 0; side < sides; side++) {
      const [here, next] = [ring[(side + shift) % sides], ring[(side + shift + 1) % sides]];
      mesh.triOut(before[side], before[side + 1], next, null, mirror);
      mesh.triOut(before[side], next, here, null, mirror);
    }
  }
}

function nearestSide(ring: readonly FishVertex[], direction: Vec3): number {
  const agreements = ring.map(({ n }) => vecDot(n, direction));
  return agreements.indexOf(Math.max(...agreements));
}

/** Faces along its axis. */
export function writeDisc(mesh: TriMesh, centre: Vec3, n: Vec3, rim: readonly Vec3[], c: Rgb, mirror = false): void {
  for (let side = 1; side < rim.length; side++) {
    mesh.triOut({ p: centre, n, c }, { p: rim[side - 1], n, c }, { p: rim[side], n, c }, n, mirror);
  }
}

/** A closed strip with two faces, `width` wide along `across`. */
export function writeRibbon(
  mesh: TriMesh,
  points: readonly Vec3[],
  normals: readonly Vec3[],
  across: Vec3,
  width: number,
  c: Rgb,
): void {
  const halfWidth = vecScale(vecNormalize(across), width / 2);
  const corner = (index: number, edge: number, face: number): FishVertex => {
    const n = vecScale(normals[index % points.length], face);
    return { p: vecAddScaled(vecAddScaled(points[index % points.length], halfWidth, edge), n, 0.0012), n, c };
  };
  for (let index = 0; index < points.length; index++) {
    for (const face of [1, -1]) {
      const [first, opposite] = [corner(index, -1, face), corner(index + 1, 1, face)];
      mesh.triOut(first, corner(index, 1, face), opposite, first.n);
      mesh.triOut(first, opposite, corner(index + 1, -1, face), first.n);
    }
  }
}

/** Around a unit axis; the first point comes again at the end. */
export function circlePoints(centre: Vec3, axis: Vec3, radius: number, sides: number): Vec3[] {
  const frame = axisFrame(axis);
  return sampleAlong(sides + 1, (around) => pointAround(centre, frame, radius, twoPi * around));
}
