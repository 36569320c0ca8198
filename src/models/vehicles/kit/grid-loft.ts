// A smooth skin over rows of points in which every quad has a finish of its own: car bodies and boat hulls.
import type { ModelMesh } from "../../../core/model-mesh";
import { centroid, type MutableVec3, type Vec3, vecDot } from "../../../core/vec";
import { triangleNormal } from "../../kit/frames";
import { addVertex, asColour, type Colour, normalShade, quadCorners } from "../../kit/shading";
import type { Finish } from "./colours";

type Rows = readonly (readonly Vec3[])[];

/** The finish of the quad that starts at a point of a row. */
export type QuadPaint = (row: number, point: number, centre: Vec3) => Finish;

export interface GridOptions {
  /** The last point of each row joins its first. */
  closed?: boolean;
  /** Roughly where the skin faces at a quad. The quads vote, and all normals follow the majority. */
  hint?: (centre: Vec3, row: number) => Vec3;
}

interface Quad {
  row: number;
  point: number;
  centre: Vec3;
  /** Places in the flattened grid. */
  corners: readonly number[];
}

/** Joins rows of equal length. A point that is given twice makes a crease: the empty quad between is left out. */
export function loftGrid(mesh: ModelMesh, rows: Rows, paint: QuadPaint, options: GridOptions = {}): void {
  const points = rows.flat();
  const { quads, normals } = findQuads(points, rows[0].length, options);
  mesh.reserve(6 * quads.length);
  for (const { row, point, centre, corners } of quads) {
    const [colour, part] = paint(row, point, centre);
    const source = typeof colour === "function" ? colour : asColour(colour);
    for (const corner of quadCorners) {
      const position = points[corners[corner]];
      const at = 3 * corners[corner];
      const ny = normals[at + 1];
      const rgb = typeof source === "function" ? source(position[1]) : source;
      const shade = normalShade(ny);
      mesh.shadedVert(position[0], position[1], position[2], normals[at], ny, normals[at + 2], rgb, shade, part);
    }
  }
}

/** Closes a loop with a flat fan from its middle. */
export function addFanCap(mesh: ModelMesh, points: readonly Vec3[], normal: Vec3, colour: Colour, part = 0): void {
  const centre = centroid(points);
  points.forEach((from, index) => {
    const to = points[(index + 1) % points.length];
    const agrees = vecDot(triangleNormal(centre, from, to), normal) >= 0;
    for (const corner of agrees ? [centre, from, to] : [centre, to, from]) {
      addVertex(mesh, corner, normal, asColour(colour), part);
    }
  });
}

/** The quads that have an area, and for every point a unit normal in which larger quads weigh more. */
function findQuads(points: readonly Vec3[], rowLength: number, { closed, hint }: GridOptions) {
  const quads: Quad[] = [];
  const normals = new Float64Array(3 * points.length);
  const area: MutableVec3 = [0, 0, 0];
  let agreement = 0;
  for (let row = 0; row < points.length / rowLength - 1; row++) {
    for (let point = 0; point < (closed ? rowLength : rowLength - 1); point++) {
      const first = row * rowLength + point;
      const second = row * rowLength + ((point + 1) % rowLength);
      const corners = [first, second, second + rowLength, first + rowLength];
      const centre = measureQuad(points[first], points[second], points[corners[2]], points[corners[3]], area);
      if (vecDot(area, area) < 1e-20) continue;
      quads.push({ row, point, centre, corners });
      if (hint) agreement += vecDot(area, hint(centre, row));
      for (const corner of corners) {
        for (let axis = 0; axis < 3; axis++) normals[3 * corner + axis] += area[axis];
      }
    }
  }
  for (let at = 0; at < normals.length; at += 3) {
    const length = Math.sqrt(normals[at] ** 2 + normals[at + 1] ** 2 + normals[at + 2] ** 2) || 1;
    for (let axis = 0; axis < 3; axis++) normals[at + axis] /= agreement < 0 ? -length : length;
  }
  return { quads, normals };
}

/** Returns the quad's centre, and writes the cross product of its diagonals to `area`. */
function measureQuad(a: Vec3, b: Vec3, c: Vec3, d: Vec3, area: MutableVec3): Vec3 {
  area[0] = (c[1] - a[1]) * (d[2] - b[2]) - (c[2] - a[2]) * (d[1] - b[1]);
  area[1] = (c[2] - a[2]) * (d[0] - b[0]) - (c[0] - a[0]) * (d[2] - b[2]);
  area[2] = (c[0] - a[0]) * (d[1] - b[1]) - (c[1] - a[1]) * (d[0] - b[0]);
  return [(a[0] + b[0] + c[0] + d[0]) / 4, (a[1] + b[1] + c[1] + d[1]) / 4, (a[2] + b[2] + c[2] + d[2]) / 4];
}
