// One book, standing or lying, with its spine toward +z. A library shows thousands, so it is a handful of flat faces.
import type { Rgb } from "../../../core/colour";
import { lerp } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { asColour, quadCorners } from "../../kit/shading";

export type Decoration = "none" | "bands" | "label";

const pageColour = "#e6dcc4";
const gold = "#c9a24a";
const labelColour = "#efe6cf";
/** Where the trim lies along the spine, as shares of its length. */
// biome-ignore format: table
const trimSpans = {
  standing: { none: [], bands: [[0.1, 0.13], [0.8, 0.83]], label: [[0.62, 0.76]] },
  lying: { none: [], bands: [[0.08, 0.11]], label: [[0.3, 0.6]] },
};

/** Adds a book that fills the box from `low` to `high`. It has no underside. */
export function buildBook(
  mesh: ModelMesh,
  low: Vec3,
  high: Vec3,
  cover: Rgb,
  pose: "standing" | "lying",
  decoration: Decoration,
): void {
  const [x0, y0, z0] = low;
  const [x1, y1, z1] = high;
  const standing = pose === "standing";
  const pages = asColour(pageColour);
  const ends = standing ? cover : pages;
  // biome-ignore format: table
  const end = (x: number): Vec3[] => [[x, y0, z0], [x, y0, z1], [x, y1, z1], [x, y1, z0]];
  addFace(mesh, end(x0), [-1, 0, 0], ends, 0.8);
  addFace(mesh, end(x1), [1, 0, 0], ends, 0.8);
  addFace(mesh, [[x0, y1, z0], [x1, y1, z0], high, [x0, y1, z1]], [0, 1, 0], standing ? pages : cover, 1);
  addFace(mesh, [low, [x1, y0, z0], [x1, y1, z0], [x0, y1, z0]], [0, 0, -1], pages, 0.7);

  const bulge = Math.min(0.0035, 0.13 * (standing ? x1 - x0 : y1 - y0));
  const onSpine = (across: number, along: number, proud: number): Vec3 =>
    standing
      ? [lerp(x0, x1, across), lerp(y0, y1, along), z1 + proud]
      : [lerp(x0, x1, along), lerp(y0, y1, across), z1 + proud];
  for (let strip = 0; strip < 3; strip++) {
    const [from, to] = [strip / 3, (strip + 1) / 3];
    const [fromProud, toProud] = [strip === 0 ? 0 : bulge, strip === 2 ? 0 : bulge];
    const corners = [
      onSpine(from, 0, fromProud),
      onSpine(to, 0, toProud),
      onSpine(to, 1, toProud),
      onSpine(from, 1, fromProud),
    ];
    addFace(mesh, corners, forward, cover, 0.66 + 0.3 * Math.sin((Math.PI * (from + to)) / 2));
  }
  const proud = bulge + 0.0012;
  for (const [from, to] of trimSpans[pose][decoration]) {
    const corners = [
      onSpine(0.1, from, proud),
      onSpine(0.9, from, proud),
      onSpine(0.9, to, proud),
      onSpine(0.1, to, proud),
    ];
    addFace(mesh, corners, forward, asColour(decoration === "bands" ? gold : labelColour), 0.9);
  }
}

const forward: Vec3 = [0, 0, 1];

function addFace(mesh: ModelMesh, corners: readonly Vec3[], normal: Vec3, colour: Rgb, shade: number): void {
  for (let k = 0; k < quadCorners.length; k++) {
    const corner = corners[quadCorners[k]];
    mesh.shadedVert(corner[0], corner[1], corner[2], normal[0], normal[1], normal[2], colour, shade);
  }
}
