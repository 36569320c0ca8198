// The primitives that are lofts: each lays out its rings and hands them to `loftRings`.
import { twoPi } from "../../core/math";
import type { ModelMesh } from "../../core/model-mesh";
import { type Vec3, vecAddScaled, vecNormalize, vecSub } from "../../core/vec";
import { type Axis, axisFrame, pointAround, transportedFrames, type Vec2 } from "./frames";
import { bothCaps, type LoftColour, lastCap, loftRings, noCaps } from "./loft";
import { horizontalRing, listOf, type Outline, polygonOnAxis, type RingShape, roundedRectOutline } from "./outlines";

/** The side view of a turned shape: pairs of a radius and a place along the axis. */
export type Profile = readonly Vec2[];

/** An outline drawn out along an axis, with flat faces and both ends closed. */
export function addAxisPrism(
  mesh: ModelMesh,
  outline: Outline,
  axis: Axis,
  from: number,
  to: number,
  colour: LoftColour,
  part = 0,
): void {
  loftRings(mesh, [polygonOnAxis(outline, axis, from), polygonOnAxis(outline, axis, to)], colour, part);
}

/** A round rod from `a` with radius `r0` to `b` with radius `r1`. */
export function addConeBetween(
  mesh: ModelMesh,
  a: Vec3,
  b: Vec3,
  r0: number,
  r1: number,
  sides: number,
  colour: LoftColour,
  part = 0,
  caps = bothCaps,
): void {
  const frame = axisFrame(vecNormalize(vecSub(b, a)));
  loftRings(mesh, [circleAround(a, frame, r0, sides), circleAround(b, frame, r1, sides)], colour, part, caps, true);
}

/** A cheap ellipsoid: flat discs close it short of its poles. */
export function addLoftEllipsoid(
  mesh: ModelMesh,
  centre: Vec3,
  rx: number,
  ry: number,
  rz: number,
  sides: number,
  colour: LoftColour,
  part = 0,
  shape?: RingShape,
): void {
  const bands = Math.max(3, Math.round(sides / 2));
  const rings = listOf(bands - 1, (ring) => {
    const polar = ((ring + 1) * Math.PI) / bands;
    const y = centre[1] - ry * Math.cos(polar);
    return listOf(sides, (k): Vec3 => {
      const angle = (twoPi * k) / sides;
      const reach = Math.sin(polar) * (shape ? shape(angle, 0) : 1);
      return [centre[0] + rx * reach * Math.cos(angle), y, centre[2] + rz * reach * Math.sin(angle)];
    });
  });
  loftRings(mesh, rings, colour, part, bothCaps, true);
}

/** A profile turned about the upright through (cx, cz), smooth both ways. */
export function addSmoothLathe(
  mesh: ModelMesh,
  cx: number,
  cz: number,
  profile: Profile,
  segments: number,
  colour: LoftColour,
  part = 0,
  caps = noCaps,
  shape?: RingShape,
): void {
  const rings = profile.map(([radius, y]) => horizontalRing(cx, cz, radius, y, segments, shape));
  loftRings(mesh, rings, colour, part, caps, true);
}

/** A profile turned about any axis. */
export function addAxisLathe(
  mesh: ModelMesh,
  origin: Vec3,
  axis: Vec3,
  profile: Profile,
  segments: number,
  colour: LoftColour,
  part = 0,
  caps = lastCap,
  shape?: RingShape,
): void {
  const direction = vecNormalize(axis);
  const frame = axisFrame(direction);
  const rings = profile.map(([radius, along]) => {
    const centre = vecAddScaled(origin, direction, along);
    return listOf(segments, (k) => {
      const angle = (twoPi * k) / segments;
      return pointAround(centre, frame, shape ? radius * shape(angle, along) : radius, angle);
    });
  });
  loftRings(mesh, rings, colour, part, caps, true);
}

/** A round tube through the points. For a closed loop, repeat the first point and ask for no caps. */
export function addTube(
  mesh: ModelMesh,
  points: readonly Vec3[],
  radius: number | ((index: number) => number),
  sides: number,
  colour: LoftColour,
  part = 0,
  caps = bothCaps,
): void {
  const rings = transportedFrames(points).map((frame, k) =>
    circleAround(points[k], frame, typeof radius === "number" ? radius : radius(k), sides),
  );
  loftRings(mesh, rings, colour, part, caps, true);
}

// biome-ignore format: table
const bevelledStrap: Outline = [[-0.5, 0], [0.5, 0], [0.5, 0.6], [0.38, 1], [-0.38, 1], [-0.5, 0.6]];
// biome-ignore format: table
const plainStrap: Outline = [[-0.5, 0], [0.5, 0], [0.5, 1], [-0.5, 1]];

/** A band that lies on the points: `side` is the direction of its width, `ups` that of its thickness. */
export function addStrap(
  mesh: ModelMesh,
  points: readonly Vec3[],
  ups: readonly Vec3[],
  side: Vec3 | readonly Vec3[],
  width: number,
  thickness: number,
  colour: LoftColour,
  part = 0,
  closed = false,
  bevelled = true,
): void {
  const section = bevelled ? bevelledStrap : plainStrap;
  const rings = points.map((point, k) => {
    const across = isOneVector(side) ? side : side[k];
    return section.map(([u, v]) => vecAddScaled(vecAddScaled(point, across, u * width), ups[k], v * thickness));
  });
  if (closed) rings.push(rings[0]);
  loftRings(mesh, rings, colour, part, closed ? noCaps : bothCaps);
}

/** A box whose four longest edges are rounded. */
export function addRoundedBox(
  mesh: ModelMesh,
  x0: number,
  y0: number,
  z0: number,
  x1: number,
  y1: number,
  z1: number,
  colour: LoftColour,
  radius = 0.008,
  part = 0,
  steps = 2,
): void {
  const extrude = (axis: Axis, from: number, to: number, u0: number, v0: number, u1: number, v1: number) => {
    const rounding = Math.min(radius, 0.45 * Math.min(Math.abs(u1 - u0), Math.abs(v1 - v0)));
    const [lowU, highU] = u0 < u1 ? [u0, u1] : [u1, u0];
    const [lowV, highV] = v0 < v1 ? [v0, v1] : [v1, v0];
    const outline = roundedRectOutline(lowU, lowV, highU, highV, rounding, rounding, steps);
    addAxisPrism(mesh, outline, axis, from, to, colour, part);
  };
  const width = Math.abs(x1 - x0);
  const height = Math.abs(y1 - y0);
  const depth = Math.abs(z1 - z0);
  if (width >= height && width >= depth) extrude("x", x0, x1, z0, y0, z1, y1);
  else if (depth >= height) extrude("z", z0, z1, x0, y0, x1, y1);
  else extrude("y", y0, y1, x0, z0, x1, z1);
}

/** A board along z whose face runs from `a` to `b` in the x-y plane; its thickness lies to the left of that line. */
export function addBoard(
  mesh: ModelMesh,
  a: Vec2,
  b: Vec2,
  thickness: number,
  z0: number,
  z1: number,
  colour: LoftColour,
  part = 0,
): void {
  const scale = thickness / (Math.hypot(b[0] - a[0], b[1] - a[1]) || 1);
  const dx = -(b[1] - a[1]) * scale;
  const dy = (b[0] - a[0]) * scale;
  addAxisPrism(mesh, [a, b, [b[0] + dx, b[1] + dy], [a[0] + dx, a[1] + dy]], "z", z0, z1, colour, part);
}

function circleAround(centre: Vec3, frame: readonly [Vec3, Vec3], radius: number, sides: number): Vec3[] {
  return listOf(sides, (k) => pointAround(centre, frame, radius, (twoPi * k) / sides));
}

function isOneVector(side: Vec3 | readonly Vec3[]): side is Vec3 {
  return typeof side[0] === "number";
}

/** A straight rod of one thickness. */
export function addRod(
  mesh: ModelMesh,
  a: Vec3,
  b: Vec3,
  radius: number,
  sides: number,
  colour: LoftColour,
  part = 0,
): void {
  addConeBetween(mesh, a, b, radius, radius, sides, colour, part);
}
