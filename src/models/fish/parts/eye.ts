// An eye is caps of spheres, each a hair above the last: the ball, iris, pupil, a sick fish's cataract, glints and lids.
// A fish's mood lies in its lids and in where it looks.
import type { Rgb } from "../../../core/colour";
import { smoothstep } from "../../../core/math";
import { type Vec3, vecAdd, vecAddScaled, vecNormalize } from "../../../core/vec";
import { type FishColour, mixPaint, toColour, variantEyes } from "../kit/colours";
import { type FishLook, soreSickness } from "../kit/look";
import { type SphereCap, writeSphereCap } from "./cap";
import type { FishPart } from "./tri-mesh";

export interface Eyelid {
  /** A unit vector, and the angle from it to the lid's edge. */
  axis: Vec3;
  angle: number;
  col: FishColour;
  /** The colour of its edge; a darker `col` unless given. */
  rim?: FishColour;
  /** Its radius as a multiple of the eye's. */
  scale?: number;
}

export interface FishEyeOptions {
  /** Where the +x eye looks. */
  look?: Vec3;
  white?: FishColour;
  iris?: FishColour;
  pupilCol?: FishColour;
  /** The angles from the gaze to the rims of pupil and iris. An `irisSize` of 0 leaves the iris out. */
  pupil?: number;
  irisSize?: number;
  /** Toward the light. */
  glint?: Vec3;
  glint2?: boolean;
  /** It has no twin on the other flank. */
  single?: boolean;
  /** The first one droops on a sick fish. */
  lids?: readonly Eyelid[];
}

/** A cap whose radius is a multiple of the eye's. */
type EyeLayer = Omit<SphereCap, "centre" | "radius" | "mirror"> & { scale: number };

const black: Rgb = [0, 0, 0];

export function eyelid(axis: Vec3, angle: number, col: FishColour, more: Pick<Eyelid, "rim" | "scale"> = {}): Eyelid {
  return { axis: vecNormalize(axis), angle, col, ...more };
}

export function eyeParts(look: FishLook, centre: Vec3, radius: number, options: FishEyeOptions): FishPart[] {
  const lids = (options.lids ?? []).map((lid, index) => lidLayer(look, lid, index === 0));
  return [...ballLayers(look, options), ...lids].map(
    (layer) => (mesh) =>
      writeSphereCap(mesh, { ...layer, centre, radius: radius * layer.scale, mirror: !options.single }),
  );
}

function ballLayers(look: FishLook, options: FishEyeOptions): EyeLayer[] {
  const { pupil = 0.42, irisSize = 1.45 * pupil, white = "#f4f1e8", glint = [0.25, 0.9, 0.55] } = options;
  const gaze = vecNormalize(options.look ?? [1, 0.05, 0.35]);
  const variant = variantEyes.get(look.variant ?? "");
  const iris = mixPaint(variant?.iris ?? options.iris ?? "#1a1612", "#b8b6a8", 0.8 * look.sick);
  const pupilColour = mixPaint(variant?.pupil ?? options.pupilCol ?? "#0c0a08", "#5a5a52", 0.7 * look.sick);
  const plain = (scale: number, angle: number, colour: FishColour, rings: number, segments: number): EyeLayer => ({
    scale,
    axis: gaze,
    angle,
    colour: () => toColour(colour),
    rings: look.seg(rings, 2),
    segments: look.seg(segments, 10),
  });

  const layers = [plain(1, Math.PI, white, 14, 32)];
  // What a cataract covers is left out: it would show through between the cataract's flat faces.
  const cataract = look.sick > soreSickness ? Math.min(irisSize, 1.2) : 0;
  if (irisSize > cataract) {
    layers.push({
      ...plain(1.006, irisSize, iris, 4, 32),
      colour: (_, toRim) => mixPaint(iris, black, 0.35 * toRim),
    });
  }
  if (pupil > cataract) layers.push(plain(1.012, pupil, pupilColour, 3, 32));
  if (cataract > 0) layers.push(plain(1.015, cataract, mixPaint("#c8c8bc", iris, 0.3), 3, 24));
  const glintAxis = vecNormalize(vecAddScaled(gaze, vecNormalize(glint), 0.55));
  layers.push({ ...plain(1.018, 0.2, [1, 1, 1], 2, 16), axis: glintAxis });
  if (options.glint2 !== false && look.q > 0.6) {
    const axis = vecNormalize(vecAdd(gaze, [0.1, -0.35, -0.2]));
    layers.push({ scale: 1.018, axis, angle: 0.09, colour: () => [0.92, 0.92, 0.9], rings: 1, segments: 12 });
  }
  return layers;
}

function lidLayer(look: FishLook, { axis, angle, col, rim, scale = 1.09 }: Eyelid, first: boolean): EyeLayer {
  const skin = look.tint(col);
  const edge = rim ? look.tint(rim) : mixPaint(skin, black, 0.45);
  return {
    scale,
    axis,
    angle: first && look.sick > 0 ? Math.min(0.62 * Math.PI, angle + 0.28 * look.sick) : angle,
    colour: (_, toRim) => mixPaint(skin, edge, smoothstep(0.78, 1, toRim)),
    rings: look.seg(10, 2),
    segments: look.seg(32, 10),
  };
}
