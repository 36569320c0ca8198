// Faceted shapes: flat triangles, each a little lighter or darker than its neighbours, as if whittled.
import { clamp, lerp, twoPi } from "../../core/math";
import type { ModelMesh } from "../../core/model-mesh";
import {
  centroid,
  type Vec3,
  vecAddScaled,
  vecCross,
  vecDot,
  vecLength,
  vecLerp,
  vecNormalize,
  vecScale,
  vecSub,
} from "../../core/vec";
import { axisFrame, pointAround } from "./frames";
import { listOf } from "./outlines";
import { asColour, type Colour, shadeColour } from "./shading";

export type Triangle = readonly [Vec3, Vec3, Vec3];

/** Where a moving part turns, and which way it swings. */
export type Pivot = readonly [pivotY: number, pivotZ: number, swing: number];
export const noPivot: Pivot = [0, 0, 1];

/** A point of a surface, for u and v from 0 to 1. */
export type SurfacePoint = (u: number, v: number) => Vec3;

export type GridCell = readonly [i: number, j: number];

export interface FacetOptions {
  col: Colour | ((sample: Vec3, normal: Vec3, cell: GridCell) => Colour);
  /** Maps a triangle's centroid to the point at which colour and weight are sampled. */
  at?: (centre: Vec3) => Vec3;
  part?: number;
  piv?: Pivot;
  /** A weight for each triangle, stored in place of the swing. */
  w?: (sample: Vec3) => number;
  /** Moves a grid's points; colour and weight are still sampled where they were. */
  X?: (point: Vec3) => Vec3;
  /** Both triangles of a grid cell are sampled at the cell's centre. */
  quad?: boolean;
}

/** How many facets have been made since the program started. */
let facetCounter = 0;

/** The shade of the next facet, from 0.93 to 1.07. */
export function nextFacetShade(): number {
  facetCounter++;
  return 0.93 + (0.14 * (Math.imul(facetCounter, 2654435761) >>> 0)) / 2 ** 32;
}

/** The unit normal on the side of `outward`; null for a triangle without area. */
export function facetNormal(corners: Triangle, outward: Vec3): Vec3 | null {
  const normal = vecCross(vecSub(corners[1], corners[0]), vecSub(corners[2], corners[0]));
  const length = vecLength(normal);
  if (length < 1e-14) return null;
  return vecScale(normal, (vecDot(normal, outward) < 0 ? -1 : 1) / length);
}

/** Appends one vertex with its part record and colour slot. */
export function pushKitVertex(
  mesh: ModelMesh,
  position: Vec3,
  normal: Vec3,
  colour: Colour,
  part = 0,
  pivot = noPivot,
  slot = 0,
): void {
  const [x, y, z] = position;
  mesh.vert(x, y, z, normal[0], normal[1], normal[2], asColour(colour), part, pivot[0], pivot[1], pivot[2]);
  mesh.setSlot(slot);
}

/** A surface of `nu` by `nv` cells; `interior` gives a point inside the solid for each. */
export function addFacetGrid(
  mesh: ModelMesh,
  nu: number,
  nv: number,
  pointAt: SurfacePoint,
  interior: SurfacePoint,
  options: FacetOptions,
): void {
  const transform = options.X ?? ((point: Vec3) => point);
  const raw = listOf(nu + 1, (i) => listOf(nv + 1, (j) => pointAt(i / nu, j / nv)));
  const moved = raw.map((row) => row.map((point) => transform(point)));
  for (let i = 0; i < nu; i++) {
    for (let j = 0; j < nv; j++) {
      const inside = transform(interior((i + 0.5) / nu, (j + 0.5) / nv));
      const samples = cellTriangles(raw, i, j).map(centroid);
      if (options.quad) samples.fill(vecLerp(samples[0], samples[1], 0.5));
      cellTriangles(moved, i, j).forEach((corners, half) => {
        addSampledFacet(mesh, corners, vecSub(centroid(corners), inside), samples[half], options, [i, j]);
      });
    }
  }
}

/** A capsule from `a` with radius `r0` to `b` with radius `r1`. */
export function addFacetCapsule(
  mesh: ModelMesh,
  a: Vec3,
  b: Vec3,
  r0: number,
  r1: number,
  options: FacetOptions,
  around = 6,
  along = 6,
): void {
  const { pointAt, centreAt } = capsuleSurface(a, b, r0, r1, 0.2);
  addFacetGrid(mesh, around, along, pointAt, centreAt, options);
}

/** A capsule as a surface: u runs round it, and each rounded end takes the share `endShare` of v. */
export function capsuleSurface(
  a: Vec3,
  b: Vec3,
  r0: number,
  r1: number,
  endShare: number,
): { pointAt: SurfacePoint; centreAt: SurfacePoint } {
  const length = vecLength(vecSub(b, a));
  const axis = vecNormalize(vecSub(b, a));
  const frame = axisFrame(axis);
  const placeAt = (v: number) => {
    if (v < endShare) return -r0 * Math.cos(((v / endShare) * Math.PI) / 2);
    if (v > 1 - endShare) return length + r1 * Math.sin((((v - 1 + endShare) / endShare) * Math.PI) / 2);
    return (length * (v - endShare)) / (1 - 2 * endShare);
  };
  const radiusAt = (place: number) => {
    if (place < 0) return Math.sqrt(Math.max(0, r0 * r0 - place * place));
    if (place > length) return Math.sqrt(Math.max(0, r1 * r1 - (place - length) ** 2));
    return lerp(r0, r1, place / length);
  };
  return {
    pointAt(u, v) {
      const place = placeAt(v);
      return pointAround(vecAddScaled(a, axis, place), frame, radiusAt(place), twoPi * u);
    },
    centreAt: (_, v) => vecAddScaled(a, axis, clamp(placeAt(v), 0, length)),
  };
}

function cellTriangles(grid: readonly Vec3[][], i: number, j: number): Triangle[] {
  return [
    [grid[i][j], grid[i + 1][j], grid[i + 1][j + 1]],
    [grid[i][j], grid[i + 1][j + 1], grid[i][j + 1]],
  ];
}

function addSampledFacet(
  mesh: ModelMesh,
  corners: Triangle,
  outward: Vec3,
  sample: Vec3,
  options: FacetOptions,
  cell: GridCell,
): void {
  const normal = facetNormal(corners, outward);
  if (!normal) return;
  const { col, w, piv = noPivot } = options;
  const shade = nextFacetShade();
  const colour = shadeColour(typeof col === "function" ? col(sample, normal, cell) : col, shade);
  const pivot: Pivot = w ? [piv[0], piv[1], w(sample)] : piv;
  for (const corner of corners) pushKitVertex(mesh, corner, normal, colour, options.part, pivot);
}
