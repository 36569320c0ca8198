// The primitives that make their own triangles, where a loft's normals or shades would not do.
import type { Rgb } from "../../core/colour";
import { lerp, twoPi } from "../../core/math";
import type { ModelMesh } from "../../core/model-mesh";
import { valueNoise3 } from "../../core/noise";
import { centroid, type Vec3, vecAdd, vecAddScaled, vecCross, vecNormalize, vecScale } from "../../core/vec";
import { type Axis, axisPoint, axisPointAt, pathTangent, perpendicularTo, triangleNormal, type Vec2 } from "./frames";
import { bothCaps } from "./loft";
import type { Profile } from "./lofted";
import { chordNormal, listOf, type Outline, outlineWinding, polygonOnAxis } from "./outlines";
import { addPolygon, addVertex, asColour, type Colour, faceShade, quadCorners } from "./shading";

/** For each corner of a quad's two triangles: whether it is the next one across, and the next one along. */
const stepAcross = [0, 1, 1, 0, 1, 0];
const stepAlong = [0, 0, 1, 0, 1, 1];

/** A cylinder or cone along an axis. `centre` holds the other two coordinates in the order x, y, z. */
export function addAxisCylinder(
  mesh: ModelMesh,
  axis: Axis,
  centre: Vec2,
  from: number,
  to: number,
  radius: number,
  segments: number,
  colour: Colour,
  part = 0,
  caps = bothCaps,
  endRadius = radius,
): void {
  const linear = asColour(colour);
  const direction = to < from ? -1 : 1;
  const slope = (direction * (radius - endRadius)) / Math.max(1e-6, Math.abs(to - from));
  const circle = unitCircle(segments);
  const normals = circle.map(([cos, sin]) => vecNormalize(axisPoint(axis, cos, sin, slope)));
  const rims = [
    circle.map(([cos, sin]) => axisPointAt(axis, centre, radius * cos, radius * sin, from)),
    circle.map(([cos, sin]) => axisPointAt(axis, centre, endRadius * cos, endRadius * sin, to)),
  ];
  for (let k = 0; k < segments; k++) {
    for (let corner = 0; corner < 6; corner++) {
      const step = k + stepAcross[corner];
      addVertex(mesh, rims[stepAlong[corner]][step], normals[step], linear, part, 0.86);
    }
  }
  const addCap = (rim: Vec3[], depth: number, facing: number) => {
    const normal = axisPoint(axis, 0, 0, facing);
    const middle = axisPointAt(axis, centre, 0, 0, depth);
    const shade = faceShade(normal[1]);
    for (let k = 0; k < segments; k++) addPolygon(mesh, [middle, rim[k], rim[k + 1]], normal, linear, part, shade);
  };
  if (caps[0] && radius > 0) addCap(rims[0], from, -direction);
  if (caps[1] && endRadius > 0) addCap(rims[1], to, direction);
}

/**
 * A profile turned about an upright, smooth around and sharp along, without caps. A profile that walks up faces out;
 * one that walks down into a pan faces into the hollow.
 */
export function addLathe(
  mesh: ModelMesh,
  cx: number,
  cz: number,
  profile: Profile,
  segments: number,
  colour: Colour,
  part = 0,
  shade = 0.9,
): void {
  const linear = asColour(colour);
  const circle = unitCircle(segments);
  for (let band = 0; band < profile.length - 1; band++) {
    const [out, up] = chordNormal(profile[band], profile[band + 1], 1);
    for (let k = 0; k < segments; k++) {
      for (let corner = 0; corner < 6; corner++) {
        const turn = circle[k + stepAcross[corner]];
        const point = profile[band + stepAlong[corner]];
        const x = cx + point[0] * turn[0];
        const z = cz + point[0] * turn[1];
        mesh.shadedVert(x, point[1], z, turn[0] * out, up, turn[1] * out, linear, shade, part);
      }
    }
  }
}

/** A convex outline of (x, z) points, stood up from `y0` to `y1`. */
export function addPrism(mesh: ModelMesh, outline: Outline, y0: number, y1: number, colour: Colour, part = 0): void {
  const bottom = polygonOnAxis(outline, "y", y0);
  const top = polygonOnAxis(outline, "y", y1);
  addPolygon(mesh, top, [0, 1, 0], colour, part);
  addPolygon(mesh, bottom, [0, -1, 0], colour, part);
  const winding = outlineWinding(outline);
  for (let k = 0; k < outline.length; k++) {
    const next = (k + 1) % outline.length;
    const [nx, nz] = chordNormal(outline[k], outline[next], winding);
    addPolygon(mesh, [bottom[k], bottom[next], top[next], top[k]], [nx, 0, nz], colour, part);
  }
}

/** A whole ellipsoid with true normals. */
export function addUvEllipsoid(
  mesh: ModelMesh,
  centre: Vec3,
  rx: number,
  ry: number,
  rz: number,
  around: number,
  rings: number,
  colour: Colour,
  part = 0,
): void {
  const linear = asColour(colour);
  const circle = unitCircle(around);
  const points: Vec3[] = [];
  const normals: Vec3[] = [];
  for (let row = 0; row <= rings; row++) {
    const y = -Math.cos((row * Math.PI) / rings);
    const reach = Math.sin((row * Math.PI) / rings);
    for (const turn of circle) {
      const x = turn[0] * reach;
      const z = turn[1] * reach;
      points.push([centre[0] + rx * x, centre[1] + ry * y, centre[2] + rz * z]);
      normals.push(vecNormalize([x / rx, y / ry, z / rz]));
    }
  }
  for (let row = 0; row < rings; row++) {
    for (let column = 0; column < around; column++) {
      // At a pole, one of the cell's two triangles has no area.
      for (let corner = row === 0 ? 3 : 0; corner < (row === rings - 1 ? 3 : 6); corner++) {
        const index = (row + stepAlong[corner]) * (around + 1) + column + stepAcross[corner];
        addVertex(mesh, points[index], normals[index], linear, part);
      }
    }
  }
}

/** A flat strip through the points; `across` gives the direction of its width at each. */
export function addRibbon(
  mesh: ModelMesh,
  points: readonly Vec3[],
  across: (index: number) => Vec3,
  width: number | ((index: number) => number),
  thickness: number,
  colour: Colour,
  part = 0,
): void {
  const linear = asColour(colour);
  const sections = points.map((point, k) => {
    const tangent = pathTangent(points, k);
    const side = perpendicularTo(across(k), tangent);
    const face = vecCross(tangent, side);
    const halfWidth = (typeof width === "number" ? width : width(k)) / 2;
    const corner = (u: number, v: number) =>
      vecAddScaled(vecAddScaled(point, side, u * halfWidth), face, (v * thickness) / 2);
    // Face i runs from corner i to the next.
    const corners = [corner(-1, 1), corner(1, 1), corner(1, -1), corner(-1, -1)];
    return { tangent, corners, normals: [face, side, vecScale(face, -1), vecScale(side, -1)] };
  });
  for (let k = 0; k < sections.length - 1; k++) {
    for (let face = 0; face < 4; face++) {
      for (let corner = 0; corner < 6; corner++) {
        const section = sections[k + stepAlong[corner]];
        addVertex(mesh, section.corners[(face + stepAcross[corner]) % 4], section.normals[face], linear, part);
      }
    }
  }
  const last = sections[sections.length - 1];
  addPolygon(mesh, sections[0].corners, vecScale(sections[0].tangent, -1), linear, part);
  addPolygon(mesh, last.corners, last.tangent, linear, part);
}

/** A lumpy heap over a rectangle, whose rim lies on `base`. */
export function addMound(
  mesh: ModelMesh,
  x0: number,
  z0: number,
  x1: number,
  z1: number,
  base: number,
  height: number,
  colour: Colour,
  seed: number,
  grid = 7,
  variation = 0.25,
  part = 0,
  colourAt?: (point: Vec3) => Colour,
): void {
  const pointAt = (s: number, t: number): Vec3 => {
    const x = lerp(x0, x1, s);
    const z = lerp(z0, z1, t);
    const toRim = 2 * Math.max(Math.abs(s - 0.5), Math.abs(t - 0.5));
    const noise = valueNoise3(11 * x + seed, 0.37 * seed, 11 * z);
    return [x, base + height * (1 - toRim ** 3) * (1 - variation + 2 * variation * noise), z];
  };
  addHeightGrid(mesh, grid, pointAt, colourAt ?? (() => colour), part);
}

/** A grid of flat triangles that face up, over points sampled from (0, 0) to (1, 1). */
export function addHeightGrid(
  mesh: ModelMesh,
  grid: number,
  pointAt: (s: number, t: number) => Vec3,
  colourAt: (point: Vec3) => Colour,
  part = 0,
): void {
  const stride = grid + 1;
  const points = listOf(stride * stride, (index) =>
    pointAt(Math.floor(index / stride) / grid, (index % stride) / grid),
  );
  const colours = points.map((point) => asColour(colourAt(point)));
  const addTriangle = (...corners: number[]) => {
    const normal = triangleNormal(points[corners[0]], points[corners[1]], points[corners[2]]);
    const upward = normal[1] < 0 ? vecScale(normal, -1) : normal;
    for (const index of corners) addVertex(mesh, points[index], upward, colours[index], part);
  };
  for (let i = 0; i < grid; i++) {
    for (let j = 0; j < grid; j++) {
      const first = i * stride + j;
      const cell = [first, first + stride, first + stride + 1, first + 1];
      // Alternating diagonals keep the heap from looking combed.
      const start = (i + j) % 2;
      addTriangle(cell[start], cell[start + 1], cell[start + 2]);
      addTriangle(cell[start], cell[start + 2], cell[(start + 3) % 4]);
    }
  }
}

/**
 * An outline of (x, y) points drawn out along z, with a colour for each side and a colour run across the ends, as a
 * log has. Where two `soft` edges meet, the surface is smooth.
 */
export function addOutlineExtrusion(
  mesh: ModelMesh,
  outline: Outline,
  z0: number,
  z1: number,
  sideColour: (edge: number) => Colour,
  capColour: (point: Vec2, isCentre: boolean) => Colour,
  part = 0,
  soft?: (edge: number) => boolean,
): void {
  const count = outline.length;
  const winding = outlineWinding(outline);
  const edgeNormals = outline.map((point, k): Vec3 => [...chordNormal(point, outline[(k + 1) % count], winding), 0]);
  const normalToward = (edge: number, other: number) =>
    soft?.(edge) && soft(other) ? vecNormalize(vecAdd(edgeNormals[edge], edgeNormals[other])) : edgeNormals[edge];
  const near = polygonOnAxis(outline, "z", z0);
  const far = polygonOnAxis(outline, "z", z1);
  for (let k = 0; k < count; k++) {
    const next = (k + 1) % count;
    const startNormal = normalToward(k, (k + count - 1) % count);
    const endNormal = normalToward(k, next);
    const corners = [near[k], near[next], far[next], far[k]];
    const colour = asColour(sideColour(k));
    for (const c of quadCorners)
      addVertex(mesh, corners[c], c === 1 || c === 2 ? endNormal : startNormal, colour, part);
  }
  const [cx, cy] = centroid(near);
  const centreColour = asColour(capColour([cx, cy], true));
  const rimColours: Rgb[] = outline.map((point) => asColour(capColour(point, false)));
  const addCap = (rim: Vec3[], z: number, normal: Vec3) => {
    for (let k = 0; k < count; k++) {
      const next = (k + 1) % count;
      addVertex(mesh, [cx, cy, z], normal, centreColour, part, 0.86);
      addVertex(mesh, rim[k], normal, rimColours[k], part, 0.86);
      addVertex(mesh, rim[next], normal, rimColours[next], part, 0.86);
    }
  };
  const direction = z1 < z0 ? -1 : 1;
  addCap(near, z0, [0, 0, -direction]);
  addCap(far, z1, [0, 0, direction]);
}

const unitCircles = new Map<number, readonly Vec2[]>();

/** Cosine and sine of each step round the circle; the first is repeated at the end. */
function unitCircle(segments: number): readonly Vec2[] {
  let circle = unitCircles.get(segments);
  if (!circle) {
    circle = listOf(segments + 1, (k): Vec2 => [Math.cos((twoPi * k) / segments), Math.sin((twoPi * k) / segments)]);
    unitCircles.set(segments, circle);
  }
  return circle;
}

/** A sphere; `around` sets how fine it is. */
export function addBall(mesh: ModelMesh, centre: Vec3, radius: number, colour: Colour, around = 8, part = 0): void {
  addUvEllipsoid(mesh, centre, radius, radius, radius, around, Math.round(0.6 * around), colour, part);
}

/** The mesh's own box between any two opposite corners, for pieces that are mirrored by a sign. */
export function addCornerBox(mesh: ModelMesh, a: Vec3, b: Vec3, colour: Colour, part = 0): void {
  const low = (axis: number) => Math.min(a[axis], b[axis]);
  const high = (axis: number) => Math.max(a[axis], b[axis]);
  mesh.box(low(0), low(1), low(2), high(0), high(1), high(2), asColour(colour), part);
}
