// The loft that most primitives end in: a skin stretched over a row of rings.
// All quads are wound alike, so one sign, that of the enclosed volume, turns every normal out of the solid. A skin
// that folds back into a hollow, like the inside of a bowl, is then lit from within the hollow.
import type { Rgb } from "../../core/colour";
import type { ModelMesh } from "../../core/model-mesh";
import { centroid, type MutableVec3, type Vec3, vecCross, vecDot, vecLength, vecScale, vecSub } from "../../core/vec";
import type { Ring } from "./outlines";
import { addPolygon, addVertex, asColour, type Colour, normalShade } from "./shading";

/** Whether the first and the last ring are closed. */
export type Caps = readonly [first: boolean, last: boolean];
export const bothCaps: Caps = [true, true];
export const noCaps: Caps = [false, false];
export const firstCap: Caps = [true, false];
export const lastCap: Caps = [false, true];

/** One colour, or one for each band; band i joins ring i to ring i + 1. */
export type LoftColour = Colour | ((band: number) => Colour);

/** Joins two or more rings of the same number of points. A cap takes the colour of the band beside it. */
export function loftRings(
  mesh: ModelMesh,
  rings: readonly Ring[],
  colour: LoftColour,
  part = 0,
  caps = bothCaps,
  smooth = false,
): void {
  const lastBand = rings.length - 2;
  const size = rings[0].length;
  const colourOf = (band: number) => asColour(typeof colour === "function" ? colour(band) : colour);
  const firstArea = areaVector(rings[0]);
  const lastArea = areaVector(rings[lastBand + 1]);
  const outward = findQuadNormals(rings, firstArea, lastArea);
  if (smooth) findPointNormals(rings.length, size);

  for (let band = 0; band <= lastBand; band++) {
    const bandColour = colourOf(band);
    for (let j = 0; j < size; j++) {
      const next = j + 1 === size ? 0 : j + 1;
      for (let corner = 0; corner < 6; corner++) {
        const ring = band + cornerRingStep[corner];
        const index = cornerIsNext[corner] ? next : j;
        const point = rings[ring][index];
        const normals = smooth ? pointNormals : quadNormals;
        const at = 3 * (smooth ? ring * size + index : band * size + j);
        const nx = normals[at] * outward;
        const ny = normals[at + 1] * outward;
        const nz = normals[at + 2] * outward;
        mesh.shadedVert(point[0], point[1], point[2], nx, ny, nz, bandColour, normalShade(ny), part);
      }
    }
    if (band === 0 && caps[0]) addCap(mesh, rings[0], firstArea, -outward, bandColour, part);
    if (band === lastBand && caps[1]) addCap(mesh, rings[band + 1], lastArea, outward, bandColour, part);
  }
}

const cornerRingStep = [0, 0, 1, 0, 1, 1];
const cornerIsNext = [false, true, true, false, true, false];

/** Work space, three numbers for each quad and for each ring point. */
let quadNormals = new Float64Array(0);
let pointNormals = new Float64Array(0);

/** Fills `quadNormals` as the quads are wound, and returns the sign that turns them outward. */
function findQuadNormals(rings: readonly Ring[], firstArea: Vec3, lastArea: Vec3): number {
  const size = rings[0].length;
  if (quadNormals.length < rings.length * size * 3) {
    quadNormals = new Float64Array(rings.length * size * 6);
    pointNormals = new Float64Array(quadNormals.length);
  }
  // Measured from a point of the solid itself, the volume stays exact far from the origin.
  const base = rings[0][0];
  let volume = vecDot(lastArea, vecSub(centroid(rings[rings.length - 1]), base));
  volume -= vecDot(firstArea, vecSub(centroid(rings[0]), base));
  let upward = 0;
  for (let band = 0, at = 0; band < rings.length - 1; band++) {
    for (let j = 0; j < size; j++, at += 3) {
      const next = j + 1 === size ? 0 : j + 1;
      const a = rings[band][j];
      const b = rings[band][next];
      const c = rings[band + 1][next];
      const d = rings[band + 1][j];
      // The cross product of the diagonals serves bent quads and those that have collapsed to a triangle alike.
      const nx = (c[1] - a[1]) * (d[2] - b[2]) - (c[2] - a[2]) * (d[1] - b[1]);
      const ny = (c[2] - a[2]) * (d[0] - b[0]) - (c[0] - a[0]) * (d[2] - b[2]);
      const nz = (c[0] - a[0]) * (d[1] - b[1]) - (c[1] - a[1]) * (d[0] - b[0]);
      volume += nx * ((a[0] + b[0] + c[0] + d[0]) / 4 - base[0]);
      volume += ny * ((a[1] + b[1] + c[1] + d[1]) / 4 - base[1]);
      volume += nz * ((a[2] + b[2] + c[2] + d[2]) / 4 - base[2]);
      upward += ny;
      storeUnit(quadNormals, at, nx, ny, nz);
    }
  }
  // A flat loft encloses nothing: it faces up.
  return (Math.abs(volume) > 1e-13 ? volume : upward) < 0 ? -1 : 1;
}

/** Fills `pointNormals` with the mean normal of the quads around each ring point. */
function findPointNormals(ringCount: number, size: number): void {
  for (let ring = 0; ring < ringCount; ring++) {
    for (let j = 0; j < size; j++) {
      let x = 0;
      let y = 0;
      let z = 0;
      for (let band = Math.max(0, ring - 1); band <= ring && band < ringCount - 1; band++) {
        const after = 3 * (band * size + j);
        const before = 3 * (band * size + (j === 0 ? size - 1 : j - 1));
        x += quadNormals[before] + quadNormals[after];
        y += quadNormals[before + 1] + quadNormals[after + 1];
        z += quadNormals[before + 2] + quadNormals[after + 2];
      }
      storeUnit(pointNormals, 3 * (ring * size + j), x, y, z);
    }
  }
}

function storeUnit(list: Float64Array, at: number, x: number, y: number, z: number): void {
  const scale = 1 / (Math.sqrt(x * x + y * y + z * z) || 1);
  list[at] = x * scale;
  list[at + 1] = y * scale;
  list[at + 2] = z * scale;
}

/** At right angles to the ring by the right-hand rule, and twice its area long. */
function areaVector(ring: Ring): Vec3 {
  const area: MutableVec3 = [0, 0, 0];
  for (let j = 0; j < ring.length; j++) {
    const a = ring[j];
    const b = ring[j + 1 === ring.length ? 0 : j + 1];
    area[0] += (a[1] - b[1]) * (a[2] + b[2]);
    area[1] += (a[2] - b[2]) * (a[0] + b[0]);
    area[2] += (a[0] - b[0]) * (a[1] + b[1]);
  }
  return area;
}

function addCap(mesh: ModelMesh, ring: Ring, area: Vec3, facing: number, colour: Rgb, part: number): void {
  const doubleArea = vecLength(area);
  if (doubleArea < 1e-12) return;
  const normal = vecScale(area, facing / doubleArea);
  if (isConvex(ring, area)) {
    addPolygon(mesh, ring, normal, colour, part);
    return;
  }
  const centre = centroid(ring);
  for (let j = 0; j < ring.length; j++) {
    addVertex(mesh, centre, normal, colour, part);
    addVertex(mesh, ring[j], normal, colour, part);
    addVertex(mesh, ring[(j + 1) % ring.length], normal, colour, part);
  }
}

function isConvex(ring: Ring, area: Vec3): boolean {
  for (let j = 0; j < ring.length; j++) {
    const corner = ring[(j + 1) % ring.length];
    const into = vecSub(corner, ring[j]);
    const out = vecSub(ring[(j + 2) % ring.length], corner);
    if (vecDot(vecCross(into, out), area) < -1e-16) return false;
  }
  return true;
}
