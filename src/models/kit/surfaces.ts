// The smooth surfaces that people and animals are made of. Each is a function of (u, v) sampled on a grid; how fine the
// grid is, and whether it comes out smooth or faceted, is set around a whole build.
import { clamp, lerp, smoothstep, twoPi } from "../../core/math";
import type { ModelMesh } from "../../core/model-mesh";
import { type Vec3, vecAdd, vecCross, vecDot, vecLength, vecScale, vecSub } from "../../core/vec";
import {
  capsuleSurface,
  facetNormal,
  nextFacetShade,
  type Pivot,
  pushKitVertex,
  type SurfacePoint,
  type Triangle,
} from "./facets";
import { type Colour, shadeColour } from "./shading";

export interface SurfaceStyle {
  /** White or a grey for a piece that takes its colour from a slot. */
  col: Colour;
  /** 0 keeps the colour; 1 to 4 take the instance's tints: shirt or coat, trousers, hair, skin. */
  slot?: number;
  part?: number;
  piv?: Pivot;
  /** Bends the surface before its normals are taken. */
  X?: (point: Vec3) => Vec3;
  /** A shade for each facet, such as a shirt's check. */
  pat?: (a: Vec3, b: Vec3, c: Vec3) => number;
  /** Stays smooth in a faceted build. */
  smooth?: boolean;
  /** The surface closes around in u. */
  wrap?: boolean;
}

export interface KitDetail {
  /** The mesh is the far version. */
  lowDetail: boolean;
  /** Scales every grid. */
  detailFactor: number;
  facetMode: boolean;
}

let detail: Readonly<KitDetail> = { lowDetail: false, detailFactor: 1, facetMode: false };

/** The switches of the build in progress. */
export function kitDetail(): Readonly<KitDetail> {
  return detail;
}

/** Runs a build with some switches changed, and puts them back even when it throws. */
export function withKitDetail<T>(changes: Partial<KitDetail>, build: () => T): T {
  const before = detail;
  detail = { ...before, ...changes };
  try {
    return build();
  } finally {
    detail = before;
  }
}

/** Runs a build faceted, on coarser grids. */
export function withFacets<T>(build: () => T): T {
  return withKitDetail({ facetMode: true, detailFactor: 0.72 }, build);
}

/** The grid count that stands for a nominal one. Four keeps the coarsest shapes closed. */
export function kitDetailCount(nominal: number): number {
  const scaled = nominal * detail.detailFactor;
  return Math.max(4, detail.lowDetail ? Math.ceil(0.5 * scaled) : Math.round(0.8 * scaled));
}

/** One flat triangle, facing the way of `reference`. */
function addFacetTriangle(mesh: ModelMesh, corners: Triangle, reference: Vec3, style: SurfaceStyle): void {
  const normal = facetNormal(corners, reference);
  if (!normal) return;
  const colour = shadeColour(style.col, nextFacetShade() * (style.pat?.(...corners) ?? 1));
  for (const corner of corners) pushKitVertex(mesh, corner, normal, colour, style.part, style.piv, style.slot);
}

/** The general surface. Its normals point away from `centreAt`, a point inside the solid. */
export function surf(
  mesh: ModelMesh,
  nu: number,
  nv: number,
  pointAt: SurfacePoint,
  centreAt: SurfacePoint,
  style: SurfaceStyle,
): void {
  const { X: bend, wrap = false } = style;
  const bentPoint: SurfacePoint = bend ? (u, v) => bend(pointAt(u, v)) : pointAt;
  const bentCentre: SurfacePoint = bend ? (u, v) => bend(centreAt(u, v)) : centreAt;
  const points: Vec3[] = [];
  const normals: Vec3[] = [];
  for (let row = 0; row <= nv; row++) {
    for (let column = 0; column <= nu; column++) {
      const u = column / nu;
      const v = row / nv;
      const point = bentPoint(u, v);
      points.push(point);
      normals.push(surfaceNormal(bentPoint, u, v, wrap, vecSub(point, bentCentre(u, v))));
    }
  }
  const faceted = detail.facetMode && !style.smooth;
  const addTriangle = (a: number, b: number, c: number) => {
    if (faceted) {
      const reference = vecAdd(vecAdd(normals[a], normals[b]), normals[c]);
      addFacetTriangle(mesh, [points[a], points[b], points[c]], reference, style);
      return;
    }
    for (const k of [a, b, c]) pushKitVertex(mesh, points[k], normals[k], style.col, style.part, style.piv, style.slot);
  };
  for (let row = 0; row < nv; row++) {
    for (let column = 0; column < nu; column++) {
      const first = row * (nu + 1) + column;
      addTriangle(first, first + 1, first + nu + 2);
      addTriangle(first, first + nu + 2, first + nu + 1);
    }
  }
}

export interface EllipsoidExtra {
  /** The band that is made, from 0 at the top pole to 1 at the bottom one. */
  t0?: number;
  t1?: number;
  /** Added to all three radii. */
  bump?: (azimuth: number, polar: number) => number;
}

/** An ellipsoid, or a band of one. Azimuth 0 faces +z. */
export function ell(
  mesh: ModelMesh,
  centre: Vec3,
  radii: Vec3,
  style: SurfaceStyle,
  nu = 12,
  nv = 8,
  { t0 = 0, t1 = 1, bump }: EllipsoidExtra = {},
): void {
  const pointAt: SurfacePoint = (u, v) => {
    const azimuth = twoPi * u;
    const polar = Math.PI * lerp(t0, t1, v);
    return ellipsoidPoint(centre, radii, azimuth, polar, bump?.(azimuth, polar) ?? 0);
  };
  surf(mesh, kitDetailCount(nu), kitDetailCount(nv), pointAt, () => centre, { ...style, wrap: true });
}

/** A point of an ellipsoid whose radii have each grown by `offset`. */
export function ellipsoidPoint(centre: Vec3, radii: Vec3, azimuth: number, polar: number, offset: number): Vec3 {
  const reach = Math.sin(polar);
  return [
    centre[0] + (radii[0] + offset) * reach * Math.sin(azimuth),
    centre[1] + (radii[1] + offset) * Math.cos(polar),
    centre[2] + (radii[2] + offset) * reach * Math.cos(azimuth),
  ];
}

/** A capsule from `a` with radius `ra` to `b` with radius `rb`. */
export function limb(mesh: ModelMesh, a: Vec3, b: Vec3, ra: number, rb: number, style: SurfaceStyle, sides = 8): void {
  const rows = kitDetailCount(7);
  // Each cap gets a whole row. Without a ring at `a` and at `b`, two limbs would pinch where they meet.
  const { pointAt, centreAt } = capsuleSurface(a, b, ra, rb, Math.max(0.18, 1 / rows));
  surf(mesh, kitDetailCount(sides), rows, pointAt, centreAt, { ...style, wrap: true });
}

/** A section of an upright body. */
export type Station = readonly [y: number, halfWidth: number, halfDepth: number, zOffset?: number];
type FullStation = [y: number, halfWidth: number, halfDepth: number, zOffset: number];

/** An upright body through its stations. Exponent 2 makes the sections ellipses, more makes them boxier. */
export function loft(
  mesh: ModelMesh,
  stations: readonly Station[],
  style: SurfaceStyle,
  sides = 14,
  exponent = 2.8,
): void {
  const spans = stations.length - 1;
  const stationAt = (v: number) => {
    const span = Math.min(spans - 1, Math.floor(v * spans));
    return blendStations(stations[span], stations[span + 1], v * spans - span);
  };
  const pointAt: SurfacePoint = (u, v) => {
    const [y, halfWidth, halfDepth, z] = stationAt(v);
    const angle = twoPi * u;
    return [halfWidth * squarish(Math.sin(angle), exponent), y, z + halfDepth * squarish(Math.cos(angle), exponent)];
  };
  const centreAt: SurfacePoint = (_, v) => {
    const [y, , , z] = stationAt(v);
    return [0, y, z];
  };
  surf(mesh, kitDetailCount(sides), kitDetailCount(3 * spans), pointAt, centreAt, { ...style, wrap: true });
}

/** The section of a body at a height; beyond its ends, the end section. */
export function profileAt(stations: readonly Station[], y: number): FullStation {
  let span = 0;
  while (span < stations.length - 2 && stations[span + 1][0] < y) span++;
  const below = stations[span];
  const above = stations[span + 1];
  const section = blendStations(below, above, clamp((y - below[0]) / (above[0] - below[0] || 1), 0, 1));
  section[0] = y;
  return section;
}

/** Lays a panel (a lapel, a bib, an apron) on a body whose front is at `depthAt`. */
export function addSideStrip(
  mesh: ModelMesh,
  depthAt: (y: number, x: number) => number,
  y0: number,
  y1: number,
  leftX: (y: number) => number,
  rightX: (y: number) => number,
  offset: number,
  style: SurfaceStyle,
  nu = 6,
  nv = 8,
): void {
  const pointAt: SurfacePoint = (u, v) => {
    const y = lerp(y0, y1, v);
    const x = lerp(leftX(y), rightX(y), u);
    return [x, y, depthAt(y, x) + offset];
  };
  const centreAt: SurfacePoint = (_, v) => [0, lerp(y0, y1, v), 0];
  surf(mesh, kitDetailCount(nu), kitDetailCount(nv), pointAt, centreAt, { ...style, wrap: false });
}

/** Turns a sine or cosine into the coordinate of a superellipse. */
export function squarish(wave: number, exponent: number): number {
  return Math.sign(wave) * Math.abs(wave) ** (2 / exponent);
}

function blendStations(from: Station, to: Station, t: number): FullStation {
  const eased = smoothstep(0, 1, t);
  const zOffset = lerp(from[3] ?? 0, to[3] ?? 0, eased);
  return [lerp(from[0], to[0], t), lerp(from[1], to[1], eased), lerp(from[2], to[2], eased), zOffset];
}

const slopeStep = 0.001;

function surfaceNormal(pointAt: SurfacePoint, u: number, v: number, wrap: boolean, outward: Vec3): Vec3 {
  const innerU = wrap ? u : clamp(u, slopeStep, 1 - slopeStep);
  const innerV = clamp(v, slopeStep, 1 - slopeStep);
  const alongU = vecSub(pointAt(innerU + slopeStep, v), pointAt(innerU - slopeStep, v));
  const alongV = vecSub(pointAt(u, innerV + slopeStep), pointAt(u, innerV - slopeStep));
  const crossed = vecCross(alongU, alongV);
  // At a pole the surface has no extent in u.
  const normal = vecLength(crossed) < 1e-12 ? outward : crossed;
  const length = vecLength(normal);
  if (length < 1e-12) return [0, 1, 0];
  return vecScale(normal, (vecDot(normal, outward) < 0 ? -1 : 1) / length);
}
