// What is worn on a face or over it: a beard, glasses, a bride's veil.

import { ownValue } from "../../../core/json";
import { clamp01, lerp, twoPi } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { HeadShape } from "../../kit/body-shapes";
import { addPathTube } from "../../kit/body-shapes";
import type { SurfacePoint } from "../../kit/facets";
import { bothSides } from "../../kit/frames";
import { sampleAlong } from "../../kit/outlines";
import { personColours } from "../../kit/palettes";
import type { SurfaceStyle } from "../../kit/surfaces";
import { ell, kitDetailCount, squarish, surf } from "../../kit/surfaces";
import type { StyleMaker } from "../styles";
import { smooth } from "../styles";
import type { FaceParams } from "./face-presets";
import type { FaceSurface } from "./face-shape";
import { faceSurface, mouthHeight } from "./face-shape";
import { hairStyles } from "./hair-styles";

/** One half, as azimuth, height below the upper lip, and offset. */
// biome-ignore format: table
const moustaches = {
  withBeard: { radii: [0.012, 0.008], line: [[0.02, -0.004, 0.008], [0.14, -0.002, 0.01], [0.26, 0.01, 0.008], [0.3, 0.03, 0.006]] },
  alone: { radii: [0.02, 0.004], line: [[0.02, -0.004, 0.012], [0.16, 0, 0.016], [0.3, 0.012, 0.012], [0.4, 0.016, 0.008], [0.46, 0.004, 0.005]] },
};

export function addFaceBeard(
  mesh: ModelMesh,
  head: HeadShape,
  face: FaceParams,
  style: SurfaceStyle,
  stache: boolean,
): void {
  // Both the beard and the moustache are placed through this surface, built from the same
  // parameters as the face, so they follow its jaw and cheeks.
  const at = faceSurface(head, face);
  const mouth = mouthHeight(face);
  const beardPoint: SurfacePoint = (u, v) => {
    // Runs from ear to ear, -pi/2 to pi/2, with the chin in the middle at 0.
    const azimuth = Math.PI * (u - 0.5);
    const aside = Math.abs(azimuth);
    // Heights are shares of pi from the crown, so a smaller one is higher. The edge stays just
    // under the mouth within 0.3 radians of the middle and reaches 0.52 at 1.4. The square keeps
    // it low at first: halfway, at 0.85, it has gone only a quarter of the way.
    const top = lerp(mouth + 0.02, 0.52, clamp01((aside - 0.3) / 1.1) ** 2);
    // Thickest below the middle of the sheet, and thinned toward the ears, to about 0.44 of its
    // fullness at the outer edge, so that it does not end in a thick step.
    const fullness = (0.01 + 0.018 * Math.sin(Math.PI * v) + 0.01 * v) * (1 - 0.6 * clamp01((aside - 1.2) / 0.4));
    return at(azimuth, lerp(top, 0.985, v), fullness);
  };
  // A full beard draws this sheet and the moustache below; a moustache alone skips the sheet.
  if (!stache) surf(mesh, kitDetailCount(14), kitDetailCount(6), beardPoint, () => head.c, style);
  const { radii, line } = stache ? moustaches.alone : moustaches.withBeard;
  for (const side of bothSides) {
    // The table holds the +x half, and `side` mirrors its azimuths. The upper lip is taken as
    // 0.022 above the mouth, and the table's heights count down from there.
    const points = line.map(([azimuth, below, offset]) => at(side * azimuth, mouth - 0.022 + below, offset));
    addPathTube(mesh, points, (t) => lerp(radii[0], radii[1], t ** 0.8), style, 7);
  }
}

/** An azimuth, a polar angle from the eyes' level, and an offset. */
type FramePoint = readonly [azimuth: number, below: number, offset: number];

/** A pair of glasses; the rim and the temple are those of the +x side. */
export interface GlassesShape {
  /**
   * Azimuths and half sizes are in radians, while `offset` and `radius` are in metres. The line of
   * the temple should start at the rim's outer edge, `azimuth + halfWidth`, since nothing else
   * joins the two.
   */
  rim: { azimuth: number; halfWidth: number; halfHeight: number; offset: number; points: number; radius: number };
  temple: { line: readonly FramePoint[]; radius: number };
  bridge: { line: readonly FramePoint[]; radius: number };
  sides: number;
}

/**
 * Rim and temple follow the eyes of this face through `eyeX`, so the shape is made anew for each
 * head. The bridge keeps its own width.
 */
export function addGlasses(mesh: ModelMesh, head: HeadShape, face: FaceParams, style: StyleMaker): void {
  // biome-ignore format: table
  const shape: GlassesShape = {
    rim: { azimuth: face.eyeX, halfWidth: 0.165, halfHeight: 0.085, offset: 0.02, points: 13, radius: 0.0038 },
    temple: { line: [[face.eyeX + 0.165, -0.02, 0.016], [1.1, -0.03, 0.01], [1.5, 0.02, 0.008]], radius: 0.0035 },
    bridge: { line: [[-0.17, -0.02, 0.018], [0, -0.05, 0.021], [0.17, -0.02, 0.018]], radius: 0.004 },
    sides: 4,
  };
  addGlassesFrame(mesh, faceSurface(head, face), face.eyeY, shape, style);
}

/**
 * Shared by the ordinary faces and the wren's head, which pass their own surface and shape.
 * `eyeHeight` is a share of pi from the crown, as `at` expects.
 */
export function addGlassesFrame(
  mesh: ModelMesh,
  at: FaceSurface,
  eyeHeight: number,
  { rim, temple, bridge, sides }: GlassesShape,
  style: StyleMaker,
): void {
  const addWire = (line: readonly FramePoint[], radius: number, side: number) => {
    // `below` is in radians and `at` takes shares of pi, hence the division: the 0.085 of a rim's
    // half height becomes about 0.027.
    const points = line.map(([azimuth, below, offset]) => at(side * azimuth, eyeHeight + below / Math.PI, offset));
    addPathTube(mesh, points, radius, style(personColours.glassesFrame), sides, 1);
  };
  const exponent = 2 / 0.7;
  const rimLine = sampleAlong(
    rim.points,
    (t): FramePoint => [
      rim.azimuth + rim.halfWidth * squarish(Math.cos(twoPi * t), exponent),
      rim.halfHeight * squarish(Math.sin(twoPi * t), exponent),
      rim.offset,
    ],
  );
  for (const side of bothSides) {
    addWire(rimLine, rim.radius, side);
    addWire(temple.line, temple.radius, side);
  }
  // Drawn once, unmirrored, as its line already crosses from one side to the other.
  addWire(bridge.line, bridge.radius, 1);
}

/** Two layers, so that it is lit from inside too. It stands off hair that hangs. */
export function addVeil(mesh: ModelMesh, { c: [x, y, z], r }: HeadShape, hair: string, style: StyleMaker): void {
  // Only a style with a drape needs room. A ponytail or a bun is made of pieces, so the veil lies
  // as close over it as over a bald head.
  const hairRoom = ownValue(hairStyles, hair)?.drape ? 0.065 : 0;
  const tulle = smooth(style("#f3f1ec"));
  const top = y + 0.78 * r[1];
  const outer: SurfacePoint = (u, v) => {
    // The angle is counted from the back of the head, so 1.35 radians to each side leave the face
    // open.
    const angle = lerp(-1.35, 1.35, u);
    // Starts at 0.3 of the room at the top, where the veil is gathered, and has all of it from v =
    // 0.175 down.
    const room = hairRoom * Math.min(1, 0.3 + 4 * v);
    return [
      x + Math.sin(angle) * (r[0] * lerp(0.78, 2.1, v ** 0.75) + 0.6 * room),
      lerp(top, y - 0.5, v) - 0.03 * Math.cos(2 * angle) * v,
      z - Math.cos(angle) * (r[2] * lerp(0.62, 1.55, v ** 0.7) + 0.012 + room),
    ];
  };
  // Lies 0.004 ahead of the outer layer, so that the two sheets do not coincide.
  const inner: SurfacePoint = (u, v) => {
    const point = outer(u, v);
    return [0.995 * point[0], point[1], point[2] + 0.004];
  };
  // The two layers differ in their centres: this one's is ahead of the veil and the next one's
  // behind, so the first faces outward and the second toward the head.
  surf(mesh, kitDetailCount(14), kitDetailCount(8), outer, () => [x, y, z + 0.1], tulle);
  surf(mesh, kitDetailCount(14), kitDetailCount(8), inner, () => [x, y, z - 0.6], tulle);
  ell(mesh, [x, top - 0.005, z - 0.55 * r[2]], [0.05, 0.016, 0.02], tulle, 8, 4);
}
