// Shapes of living things that stand on the smooth surfaces: tubes along a path, beards, the trunk of a four-legged
// animal.
import { clamp, lerp, smoothstep, twoPi } from "../../core/math";
import type { ModelMesh } from "../../core/model-mesh";
import { type Vec3, vecLerp } from "../../core/vec";
import type { SurfacePoint } from "./facets";
import { pointAround, transportedFrames } from "./frames";
import { listOf } from "./outlines";
import { ellipsoidPoint, kitDetailCount, type SurfaceStyle, squarish, surf } from "./surfaces";

/** The ellipsoid of a head: its centre and its radii. */
export interface HeadShape {
  c: Vec3;
  r: Vec3;
}

/**
 * A tube along a smooth curve through the points, with closed ends. A radius function gets t from 0 to 1, of which
 * every segment takes an equal share. `up` says where the first ring's first side lies.
 */
export function addPathTube(
  mesh: ModelMesh,
  points: readonly Vec3[],
  radius: number | ((t: number) => number),
  style: SurfaceStyle,
  sides = 6,
  subdivisions = 2,
  up?: Vec3,
): void {
  const steps = (points.length - 1) * subdivisions;
  const path = listOf(steps + 1, (step) => curvePoint(points, step / subdivisions));
  const frames = transportedFrames(path, up);
  const ringPoint = (step: number, u: number) =>
    pointAround(path[step], frames[step], typeof radius === "number" ? radius : radius(step / steps), twoPi * u);
  const blendSteps = (v: number, at: (step: number) => Vec3) => {
    const step = clamp(Math.floor(v * steps), 0, steps - 1);
    return vecLerp(at(step), at(step + 1), v * steps - step);
  };
  const closed = { ...style, wrap: true };
  const wall: SurfacePoint = (u, v) => blendSteps(v, (step) => ringPoint(step, u));
  surf(mesh, sides, steps, wall, (_, v) => blendSteps(v, (step) => path[step]), closed);
  for (const end of [0, steps]) {
    const inside = path[end === 0 ? 1 : steps - 1];
    const disc: SurfacePoint = (u, v) => vecLerp(ringPoint(end, u), path[end], v);
    surf(mesh, sides, 1, disc, () => inside, closed);
  }
}

/** A point on a head, or `offset` outside it. Azimuth 0 is the front, polar 0 the crown. */
export function headPoint(head: HeadShape, azimuth: number, polar: number, offset = 0): Vec3 {
  return ellipsoidPoint(head.c, head.r, azimuth, polar, offset);
}

/** A full beard over chin and jaw; with `stache`, a moustache alone. */
export function addBeard(mesh: ModelMesh, head: HeadShape, style: SurfaceStyle & { stache?: boolean }): void {
  if (style.stache) {
    const line = [-1, -0.5, 0, 0.5, 1].map((side) => headPoint(head, 0.36 * side, 1.95 + 0.12 * side * side, 0.006));
    addPathTube(mesh, line, (t) => 0.004 + 0.009 * Math.sin(Math.PI * t), style, 5, 1);
    return;
  }
  const pointAt: SurfacePoint = (u, v) => {
    const side = 2 * u - 1;
    // The upper edge runs under the mouth and climbs to the ears.
    const top = lerp(2.2, 1.65, smoothstep(0.2, 0.9, Math.abs(side)));
    const fullness = Math.sin(Math.PI * v) * (1 - 0.7 * side * side);
    return headPoint(head, 1.5 * side, lerp(top, 2.95, v), 0.003 + 0.024 * fullness);
  };
  surf(mesh, kitDetailCount(16), kitDetailCount(7), pointAt, () => head.c, { ...style, wrap: false });
}

/** A section across an animal's trunk. */
export type BodyStation = readonly [z: number, halfWidth: number, bottom: number, top: number];

/** Moves a point of the trunk; the angle is 0 on the spine, and `along` runs from 0 at the tail to 1. */
export type BodyDisplacement = (point: Vec3, sinAngle: number, cosAngle: number, along: number) => Vec3;

/** A closed trunk along z, through stations from the tail forward. */
export function loftAnimalBody(
  mesh: ModelMesh,
  stations: readonly BodyStation[],
  style: SurfaceStyle,
  exponent = 2.4,
  sides = 18,
  subdivisions = 2,
  displace?: BodyDisplacement,
): void {
  const { pointAt, centreAt } = animalBodySurface(stations, exponent, displace);
  const closed = { ...style, wrap: true };
  surf(mesh, sides, (stations.length - 1) * subdivisions, pointAt, centreAt, closed);
  for (const end of [0, 1]) {
    const disc: SurfacePoint = (u, v) => vecLerp(pointAt(u, end), centreAt(u, end), v);
    surf(mesh, sides, 1, disc, () => centreAt(0, 0.5), closed);
  }
}

/** A trunk as a surface: u runs round it from the spine toward +x, v from the tail forward. */
export function animalBodySurface(
  stations: readonly BodyStation[],
  exponent: number,
  displace?: BodyDisplacement,
): { pointAt: SurfacePoint; centreAt: SurfacePoint } {
  const spans = stations.length - 1;
  const sectionAt = (v: number) => {
    const span = Math.min(spans - 1, Math.floor(v * spans));
    const t = v * spans - span;
    const eased = (field: number) => lerp(stations[span][field], stations[span + 1][field], smoothstep(0, 1, t));
    const z = lerp(stations[span][0], stations[span + 1][0], t);
    return { z, halfWidth: eased(1), middle: (eased(2) + eased(3)) / 2, halfHeight: (eased(3) - eased(2)) / 2 };
  };
  const pointAt: SurfacePoint = (u, v) => {
    const { z, halfWidth, middle, halfHeight } = sectionAt(v);
    const sin = Math.sin(twoPi * u);
    const cos = Math.cos(twoPi * u);
    const point: Vec3 = [halfWidth * squarish(sin, exponent), middle + halfHeight * squarish(cos, exponent), z];
    return displace ? displace(point, sin, cos, v) : point;
  };
  const centreAt: SurfacePoint = (_, v) => {
    const { z, middle } = sectionAt(v);
    return [0, middle, z];
  };
  return { pointAt, centreAt };
}

/** A Catmull-Rom curve through the points; `place` counts segments. */
export function curvePoint(points: readonly Vec3[], place: number): Vec3 {
  const last = points.length - 1;
  const segment = Math.min(last - 1, Math.floor(place));
  const t = place - segment;
  const coordinate = (axis: number) => {
    const from = points[segment][axis];
    const to = points[segment + 1][axis];
    const before = segment > 0 ? points[segment - 1][axis] : 2 * from - to;
    const after = segment + 1 < last ? points[segment + 2][axis] : 2 * to - from;
    const bend = 2 * before - 5 * from + 4 * to - after;
    return from + 0.5 * t * (to - before + t * (bend + t * (3 * (from - to) + after - before)));
  };
  return [coordinate(0), coordinate(1), coordinate(2)];
}
