// Shapes that outdoor props share: cloth, softened boxes, rings and cords.
import { clamp, lerp, twoPi, wrapIndex } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import { centroid, type Vec3, vecAdd, vecCross, vecDot, vecNormalize, vecScale, vecSub } from "../../../core/vec";
import type { SurfacePoint } from "../../kit/facets";
import type { Axis } from "../../kit/frames";
import { axisPoint } from "../../kit/frames";
import { bothCaps, loftRings, noCaps } from "../../kit/loft";
import { addAxisPrism, addTube } from "../../kit/lofted";
import { windToNormals } from "../../kit/mesh-edits";
import { listOf, type Outline, polygonOnAxis, roundedRectOutline } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addPolygon, addVertex, asColour, type Colour } from "../../kit/shading";

/** The (column, row) steps to the corners of a cell's two triangles, wound about u x v and against it. */
// biome-ignore format: table
const cellCorners = [[0, 0], [1, 0], [1, 1], [0, 0], [1, 1], [0, 1]];
const flippedCellCorners = cellCorners.toReversed();

/** A smooth sheet whose normals are u x v, or the opposite with `flip`. With `wrapU` it closes around in u. */
export function addSmoothGrid(
  mesh: ModelMesh,
  pointAt: SurfacePoint,
  nu: number,
  nv: number,
  colour: Colour | ((u: number, v: number) => Colour),
  part: number = modelParts.tintedSheet,
  flip = false,
  wrapU = false,
): void {
  const rows = listOf(nv + 1, (row) =>
    listOf(nu + 1, (column) => pointAt(wrapU && column === nu ? 0 : column / nu, row / nv)),
  );
  const at = (column: number, row: number) =>
    rows[clamp(row, 0, nv)][wrapU ? wrapIndex(column, nu) : clamp(column, 0, nu)];
  const across = (column: number, row: number) =>
    vecCross(vecSub(at(column + 1, row), at(column - 1, row)), vecSub(at(column, row + 1), at(column, row - 1)));
  const normalAt = (column: number, row: number) => {
    const normal = across(column, row);
    // A row that has shrunk to a point borrows its normals from the row beside it.
    const usable = vecDot(normal, normal) > 1e-20 ? normal : across(column, row === 0 ? 1 : row - 1);
    return vecScale(vecNormalize(usable), flip ? -1 : 1);
  };
  const normals = rows.map((points, row) => points.map((_, column) => normalAt(column, row)));
  for (let row = 0; row < nv; row++) {
    for (let column = 0; column < nu; column++) {
      for (const step of flip ? flippedCellCorners : cellCorners) {
        const i = column + step[0];
        const j = row + step[1];
        const paint = typeof colour === "function" ? colour(i / nu, j / nv) : colour;
        addVertex(mesh, rows[j][i], normals[j][i], asColour(paint), part);
      }
    }
  }
}

/** A box between any two opposite corners, with every edge rounded. */
export function addBevelBox(mesh: ModelMesh, a: Vec3, b: Vec3, radius: number, colour: Colour, part = 0): void {
  const [x0, y0, z0] = a.map((value, axis) => Math.min(value, b[axis]));
  const [x1, y1, z1] = a.map((value, axis) => Math.max(value, b[axis]));
  const steps = [0, Math.PI / 4, Math.PI / 2].map((angle) => {
    const inset = radius * (1 - Math.sin(angle));
    const corner = Math.max(0.002, radius - inset);
    const section = roundedRectOutline(x0 + inset, y0 + inset, x1 - inset, y1 - inset, corner, corner, 3);
    return { section, depth: radius * (1 - Math.cos(angle)) };
  });
  const near = steps.map(({ section, depth }) => polygonOnAxis(section, "z", z0 + depth));
  const far = steps.map(({ section, depth }) => polygonOnAxis(section, "z", z1 - depth)).reverse();
  loftRings(mesh, [...near, ...far], colour, part, bothCaps, true);
}

/** A stretch of a ring that lies in the x-y plane. */
export function addTorusBand(
  mesh: ModelMesh,
  centre: Vec3,
  majorRadius: number,
  tubeRadius: number,
  fromAngle: number,
  toAngle: number,
  along: number,
  around: number,
  colour: Colour,
  part = 0,
): void {
  const linear = asColour(colour);
  for (let j = 0; j < around; j++) {
    for (let i = 0; i < along; i++) {
      for (const step of cellCorners) {
        const angle = lerp(fromAngle, toAngle, (i + step[0]) / along);
        const tubeAngle = (twoPi * (j + step[1])) / around;
        const outward = Math.cos(tubeAngle);
        const normal: Vec3 = [Math.cos(angle) * outward, Math.sin(angle) * outward, Math.sin(tubeAngle)];
        const reach = majorRadius + tubeRadius * outward;
        const offset: Vec3 = [reach * Math.cos(angle), reach * Math.sin(angle), tubeRadius * normal[2]];
        addVertex(mesh, vecAdd(centre, offset), normal, linear, part);
      }
    }
  }
}

/** A flat sheet across an axis; every corner must be in sight of its middle. */
export function addFlatPolygon(
  mesh: ModelMesh,
  polygon: Outline,
  axis: Axis,
  at: number,
  colour: Colour,
  part: number = modelParts.tintedSheet,
): void {
  const from = mesh.count;
  const corners = polygonOnAxis(polygon, axis, at);
  addPolygon(mesh, [centroid(corners), ...corners, corners[0]], axisPoint(axis, 0, 0, 1), colour, part);
  windToNormals(mesh, from);
}

/** A thin board along x with its long edges taken off. */
export function addSlat(
  mesh: ModelMesh,
  x0: number,
  x1: number,
  y0: number,
  y1: number,
  z0: number,
  z1: number,
  colour: Colour,
  part = 0,
): void {
  const radius = Math.min(0.006, (y1 - y0) / 3);
  addAxisPrism(mesh, roundedRectOutline(z0, y0, z1, y1, radius, radius, 1), "x", x0, x1, colour, part);
}

/** A tube with open ends, for ropes and piping whose ends are hidden or too thin to see. */
export function addCord(mesh: ModelMesh, points: readonly Vec3[], radius: number, sides: number, colour: Colour): void {
  addTube(mesh, points, radius, sides, colour, 0, noCaps);
}

/** The sides (-1, 1) that a set of ends names: 1 is the end at -x, 2 the one at +x. */
export function sidesOfEnds(ends: number): number[] {
  return [-1, 1].filter((_, bit) => ends & (1 << bit));
}
