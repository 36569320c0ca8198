// Turns a roof plan into convex solids. Every one is a slab under a sloping plane.

import { twoPi } from "../math";
import { centroid, type Vec3, vecCross, vecNormalize, vecSub } from "../vec";
import { epsilon, makePlane } from "./convex";
import type { Bounds, Plane } from "./convex-types";
import type { GableRoof, RoofSpec, RoundRoof, ShedRoof } from "./overlay-types";

export interface RoofPiece {
  /** Its block. */
  id: number;
  planes: Plane[];
  bounds: Bounds;
}

/** The plane y = ax x + az z + c. */
interface Slope {
  ax: number;
  az: number;
  c: number;
}

/** From where to where along one axis. */
type Span = [from: number, to: number];

/** A slab ends at a level floor, or at a fixed depth under its top. */
type Underside = { floor: number } | { thickness: number };

type Triangle = [Vec3, Vec3, Vec3];

/**
 * Measured straight down, so a slab of slope 1 is only about 0.18 thick across its slope.
 */
const roofThickness = 0.25;
const roundSegments = 32;
const domeRings = 8;

export function roofPieces(plan: RoofSpec): RoofPiece[] {
  if (plan.kind === "gable") return gablePieces(plan);
  if (plan.kind === "shed") return [shedPiece(plan)];
  const triangles = plan.kind === "cone" ? coneTriangles(plan) : domeTriangles(plan);
  // An upright triangle gives null, which turns into an empty list and vanishes in the flattening.
  return triangles.flatMap((triangle) => prismUnder(triangle, plan) ?? []);
}

function slab(id: number, [x0, x1]: Span, [z0, z1]: Span, { ax, az, c }: Slope, underside: Underside): RoofPiece {
  // A plane has its extremes at the rectangle's corners, and x and z can be settled apart. With ax
  // 1 over x 0 to 2, az 0 and c 5, the top runs from 5 to 7.
  const lowest = Math.min(ax * x0, ax * x1) + Math.min(az * z0, az * z1) + c;
  const highest = Math.max(ax * x0, ax * x1) + Math.max(az * z0, az * z1) + c;
  // Normals point outwards and the last argument bounds normal times point, hence -x0 for x >= x0.
  // The sloping underside is the top turned over and lowered by the thickness.
  const planes = [
    makePlane(-1, 0, 0, -x0),
    makePlane(1, 0, 0, x1),
    makePlane(0, 0, -1, -z0),
    makePlane(0, 0, 1, z1),
    makePlane(-ax, 1, -az, c),
    "floor" in underside ? makePlane(0, -1, 0, -underside.floor) : makePlane(ax, -1, az, underside.thickness - c),
  ];
  const bottom = "floor" in underside ? underside.floor : lowest - underside.thickness;
  return { id, planes, bounds: [x0, bottom, z0, x1, highest, z1] };
}

/**
 * The plan's bounds are edges already, so no cell is added as for a gable.
 */
function shedPiece(plan: ShedRoof): RoofPiece {
  const underside = plan.solid ? { floor: plan.y } : { thickness: plan.thickness ?? roofThickness };
  return slab(plan.roof, [plan.x0, plan.x1], [plan.z0, plan.z1], plan, underside);
}

/** Two slopes, then under each the two gable ends and the infill above the eave wall. */
function gablePieces(plan: GableRoof): RoofPiece[] {
  const { y, slope, overhang } = plan;
  const alongX = plan.axis === "x";
  const [start, end] = alongX ? [plan.x0, plan.x1 + 1] : [plan.z0, plan.z1 + 1];
  const [near, far] = alongX ? [plan.z0, plan.z1 + 1] : [plan.x0, plan.x1 + 1];
  // The halves meet here at one height, as both start from y equally far away. With near 0, far 5,
  // overhang 1, slope 1 and y 10, the levels are 11 and 16, and both undersides reach 13.5 at 2.5.
  const ridge = (near + far) / 2;
  // The underside of each half lies at rise x (position across the ridge) + level.
  const halves = [
    { from: near - overhang, to: ridge, rise: slope, level: y - slope * (near - overhang) },
    { from: ridge, to: far + overhang, rise: -slope, level: y + slope * (far + overhang) },
  ];
  const piece = (id: number, along: Span, across: Span, rise: number, c: number, underside: Underside): RoofPiece =>
    alongX
      ? slab(id, along, across, { ax: 0, az: rise, c }, underside)
      : slab(id, across, along, { ax: rise, az: 0, c }, underside);

  // The slab lies on top of the underside, so the infill, which ends at that same underside,
  // doesn't cut into it.
  const pieces = halves.map(({ from, to, rise, level }) =>
    piece(plan.roof, [start - overhang, end + overhang], [from, to], rise, level + roofThickness, {
      thickness: roofThickness,
    }),
  );
  if (plan.wall === 0) return pieces;
  for (const half of halves) {
    const from = Math.max(half.from, near);
    const to = Math.min(half.to, far);
    const addWall = (along: Span, across: Span): void => {
      if (across[1] > across[0]) pieces.push(piece(plan.wall, along, across, half.rise, half.level, { floor: y }));
    };
    for (const gable of [start, end - 1]) addWall([gable, gable + 1], [from, to]);
    // Each half is tried against both eaves. For the half from 0 to 2.5, the far eave 4 to 5 gives
    // the span 4 to 2.5, which addWall drops.
    for (const eave of [near, far - 1]) addWall([start, end], [Math.max(from, eave), Math.min(to, eave + 1)]);
  }
  return pieces;
}

function ringPoint(plan: RoundRoof, segment: number, radius: number, y: number): Vec3 {
  const angle = (segment * twoPi) / roundSegments;
  return [plan.cx + Math.cos(angle) * radius, y, plan.cz + Math.sin(angle) * radius];
}

function coneTriangles(plan: RoundRoof): Triangle[] {
  const apex: Vec3 = [plan.cx, plan.y + plan.rise, plan.cz];
  const base = (segment: number) => ringPoint(plan, segment, plan.radius, plan.y);
  return Array.from({ length: roundSegments }, (_, segment) => [apex, base(segment + 1), base(segment)]);
}

function domeTriangles(plan: RoundRoof): Triangle[] {
  const point = (segment: number, ring: number): Vec3 => {
    // Steps of 11.25 degrees: ring 4 has about 0.71 of both the radius and the rise.
    const fromApex = (ring / domeRings) * (Math.PI / 2);
    return ringPoint(plan, segment, plan.radius * Math.sin(fromApex), plan.y + plan.rise * Math.cos(fromApex));
  };
  const triangles: Triangle[] = [];
  for (let ring = 0; ring < domeRings; ring++) {
    for (let segment = 0; segment < roundSegments; segment++) {
      const corner = point(segment, ring);
      const opposite = point(segment + 1, ring + 1);
      // In ring 0 both upper corners are the apex, so this triangle would have no area.
      if (ring > 0) triangles.push([corner, point(segment + 1, ring), opposite]);
      triangles.push([corner, opposite, point(segment, ring + 1)]);
    }
  }
  return triangles;
}

/** The solid between a triangle and the roof's base; null for an upright triangle. */
function prismUnder(triangle: Triangle, plan: RoundRoof): RoofPiece | null {
  const [a, b, c] = triangle;
  const [nx, ny, nz] = vecNormalize(vecCross(vecSub(b, a), vecSub(c, a)));
  if (Math.abs(ny) < epsilon) return null;
  // The triangle's plane solved for y. The normal's sign cancels out, so the corners may come in
  // either order.
  const top = { ax: -nx / ny, az: -nz / ny, c: (nx * a[0] + ny * a[1] + nz * a[2]) / ny };
  const span = (axis: number): Span => [Math.min(a[axis], b[axis], c[axis]), Math.max(a[axis], b[axis], c[axis])];
  // Covers the triangle's bounding rectangle; the planes added below cut it to shape, while its
  // bounds stay as wide.
  const piece = slab(plan.roof, span(0), span(2), top, { floor: plan.y });
  const centre = centroid(triangle);
  triangle.forEach((from, corner) => {
    const to = triangle[(corner + 1) % 3];
    const outX = to[2] - from[2];
    const outZ = from[0] - to[0];
    const offset = outX * from[0] + outZ * from[2];
    // The centroid tells which side is inside. For an edge from x 0 to 1 at z 0 and a centroid at
    // z 0.3, the normal is -z and -0.3 is under the offset 0, so it stays.
    const turn = outX * centre[0] + outZ * centre[2] > offset ? -1 : 1;
    piece.planes.push(makePlane(turn * outX, 0, turn * outZ, turn * offset));
  });
  return piece;
}
