// The wren's head: her own face, or a plain cross one in its place.

import { clamp01, lerp } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import { vecAdd } from "../../../core/vec";
import type { HeadShape } from "../../kit/body-shapes";
import { addPathTube, headPoint } from "../../kit/body-shapes";
import { bothSides } from "../../kit/frames";
import { sampleAlong } from "../../kit/outlines";
import { personColours } from "../../kit/palettes";
import { grey, white } from "../../kit/shading";
import { ell } from "../../kit/surfaces";
import type { KeyedPerson } from "../model-key";
import type { StyleMaker } from "../styles";
import { slots, smooth } from "../styles";
import { irisColours } from "./face-presets";
import type { FaceSurface, FaceWarp } from "./face-shape";
import { addFaceSkin, faceSurface } from "./face-shape";
import { addHairStyle } from "./hair-styles";
import type { GlassesShape } from "./headwear";
import { addGlassesFrame, addVeil } from "./headwear";

/**
 * `addWrenFace` gives this same record to the skin and to the surface that places the features. If
 * the two differed, eyes and lips would float off the skin or sink into it.
 */
const wrenWarp: FaceWarp = { jaw: 0.34, jawP: 2, cheek: 0.01, chin: 0.013, chinP: 6, ridge: 0, jowl: 0, lower: 1 };
/**
 * A share of pi from the crown, a little above the middle of the head. The plain face's eyes and
 * the glasses both use it, so they move together.
 */
const plainEyeHeight = 0.475;

// biome-ignore format: table
const plainGlasses: GlassesShape = {
  rim: { azimuth: 0.37, halfWidth: 0.29, halfHeight: 0.15, offset: 0.03, points: 17, radius: 0.0065 },
  temple: { line: [[0.66, -0.05, 0.024], [1.1, -0.04, 0.012], [1.5, 0.02, 0.01]], radius: 0.005 },
  bridge: { line: [[-0.08, -0.06, 0.027], [0, -0.1, 0.0315], [0.08, -0.06, 0.027]], radius: 0.006 },
  sides: 5,
};

export function addPlainHead(mesh: ModelMesh, head: HeadShape, person: KeyedPerson, style: StyleMaker): void {
  // Only the exact name `wren` gets her own face; any other name gives the plain cross one.
  if (person.face === "wren") addWrenFace(mesh, head, style);
  else addPlainFace(mesh, head, style);
  // The glasses sit on the plain head shape, whichever face was drawn. Their parts meet by number:
  // the rim spans 0.37 ± 0.29, so its inner edge is at 0.08, where the bridge ends, and its outer
  // at 0.66, where the temple starts.
  if (person.acc.includes("g")) addGlassesFrame(mesh, plainSurface(head), plainEyeHeight, plainGlasses, style);
  addHairStyle(mesh, head, person.hair, style);
  if (person.acc.includes("w")) addVeil(mesh, head, person.hair, style);
}

/**
 * Gives the unwarped head the form of a face surface: a face's height is a share of pi, while
 * `headPoint` wants the angle itself.
 */
function plainSurface(head: HeadShape): FaceSurface {
  return (azimuth, height, offset) => headPoint(head, azimuth, Math.PI * height, offset);
}

function addPlainFace(mesh: ModelMesh, head: HeadShape, style: StyleMaker): void {
  const skin = style(white, slots.skin);
  // In radians, as `headPoint` is called directly here; the small steps added to it below are
  // radians too.
  const eyes = Math.PI * plainEyeHeight;
  ell(mesh, head.c, head.r, skin, 14, 9);
  ell(mesh, headPoint(head, 0, 0.56 * Math.PI, -0.012), [0.024, 0.03, 0.03], skin);
  for (const side of bothSides) {
    // At 0.98 of the half width the ear's centre is just inside the head, so only its outer part
    // shows.
    const ear = vecAdd(head.c, [side * 0.98 * head.r[0], -0.01, -0.005]);
    ell(mesh, ear, [0.022, 0.038, 0.03], style(grey(0.92), slots.skin), 6, 5);
    ell(mesh, headPoint(head, side * 0.37, eyes, -0.012), [0.034, 0.04, 0.022], smooth(style(personColours.eyeWhite)));
    // Set a little lower than the white and further out. Its front reaches about 0.017 off the
    // head against the white's 0.01, so it is not swallowed.
    const pupil = headPoint(head, side * 0.37, eyes + 0.024, 0.004);
    ell(mesh, pupil, [0.018, 0.022, 0.013], smooth(style(personColours.pupil)));
    // The inner end is lower than the outer, at 0.2 above the eyes against 0.26, and this slant
    // makes the face look cross.
    const brow = [headPoint(head, side * 0.25, eyes - 0.2, 0.004), headPoint(head, side * 0.49, eyes - 0.26, 0.004)];
    addPathTube(mesh, brow, 0.009, style(white, slots.hair), 5);
  }
  const mouth = sampleAlong(5, (t) => headPoint(head, lerp(-0.21, 0.21, t), 0.64 * Math.PI - 0.01, 0.002));
  addPathTube(mesh, mouth, 0.0075, style("#6e3b2c"), 5, 1);
}

function addWrenFace(mesh: ModelMesh, head: HeadShape, style: StyleMaker): void {
  // Heights given to `at` are shares of pi from the crown, so a larger one is lower on the face.
  const at = faceSurface(head, wrenWarp);
  const skin = style(white, slots.skin);
  addFaceSkin(mesh, head, wrenWarp, style);
  for (const side of bothSides) {
    const ear = vecAdd(head.c, [side * 0.95 * head.r[0], -0.014, -0.01]);
    ell(mesh, ear, [0.02, 0.034, 0.026], style(grey(0.94), slots.skin), 6, 5);
    addWrenEye(mesh, at, side, (colour) => smooth(style(colour)));
    ell(mesh, at(side * 0.056, 0.594, -0.001), [0.0075, 0.0065, 0.0065], skin, 6, 4);
    ell(mesh, at(side * 0.04, 0.648, 0), [0.016, 0.005, 0.007], smooth(style("#b8666c")), 10, 6);
  }
  // The square keeps the nose almost flat between the eyes and lifts it late: the offset is 0.001
  // at the top, 0.004 halfway and 0.013 at the end, just above the ball of the tip at 0.588.
  const bridge = sampleAlong(7, (t) => at(0, 0.52 + 0.065 * t, 0.001 + 0.012 * t * t));
  addPathTube(mesh, bridge, (t) => lerp(0.005, 0.0075, t), skin, 6, 1);
  ell(mesh, at(0, 0.588, 0.006), [0.011, 0.009, 0.01], skin, 8, 6);
  ell(mesh, at(0, 0.664, -0.001), [0.021, 0.0066, 0.0085], smooth(style("#c47476")), 10, 6);
  // The line between the lips, at 0.656 in the middle and 0.646 at the corners. The corners are
  // thus higher, which gives a faint smile.
  const mouth = sampleAlong(9, (t) => at(0.21 * (t - 0.5), 0.656 - 0.04 * (t - 0.5) ** 2, 0.006));
  addPathTube(mesh, mouth, 0.0015, style("#7a3a3e"), 4, 1);
}

/**
 * Stacks flat ellipsoids whose fronts lie ever further out: 0.004 for the white, 0.006 for the
 * iris and 0.0074 for the pupil. A change to one offset or depth must keep that order, or a layer
 * vanishes behind the next. The lids, the crease and the brow are thin tubes laid over them.
 */
function addWrenEye(mesh: ModelMesh, at: FaceSurface, side: number, style: StyleMaker): void {
  const eyeWhite = style(personColours.eyeWhite);
  ell(mesh, at(side * 0.34, 0.49, -0.004), [0.03, 0.0135, 0.008], eyeWhite, 14, 8);
  ell(mesh, at(side * 0.336, 0.49, 0.001), [0.0125, 0.0125, 0.005], style(irisColours.brown), 12, 7);
  ell(mesh, at(side * 0.336, 0.49, 0.0044), [0.006, 0.006, 0.003], style(personColours.pupil), 12, 7);
  ell(mesh, at(side * 0.348, 0.478, 0.0048), [0.0025, 0.0025, 0.0015], eyeWhite, 5, 4);

  // Lines that run from the inner corner, at azimuth 0.23, to the outer, at 0.46. `arch` is 0 at
  // both corners and 1 midway, and a negative result of `below` lifts the line above the eye's
  // height of 0.49.
  const across = (offset: number, below: (arch: number, t: number) => number) =>
    sampleAlong(9, (t) => at(side * 0.23 * (1 + t), 0.49 + below(Math.sin(Math.PI * t), t), offset));
  // Midway the lashes are at 0.49 - 0.027 = 0.463. The last term acts only in the final 0.15 of
  // the line and turns the outer corner up.
  const lashes = across(0.0025, (arch, t) => -0.027 * arch ** 0.75 - 0.012 * clamp01((t - 0.85) / 0.15));
  addPathTube(mesh, lashes, (t) => 0.0022 + 0.0018 * t, style("#2a1d16"), 5, 1);
  // Without its first two points the line starts some way out and leaves the inner corner bare.
  const lowerLid = across(0.001, (arch) => 0.02 * arch).slice(2);
  addPathTube(mesh, lowerLid, 0.0011, style("#8a6458"), 3, 1);
  // Follows the lashes from above, at 0.442 midway, and ends 0.008 above the corners.
  const crease = across(0.0015, (arch) => -0.04 * arch - 0.008);
  addPathTube(mesh, crease, 0.001, style([0.82, 0.74, 0.7]), 3, 1);
  // The brow peaks beyond its middle, at about 0.394 near t = 0.6, and falls again to about 0.404
  // at the outer end.
  const brow = sampleAlong(8, (t) =>
    at(side * (0.14 + 0.3 * t), 0.405 - 0.016 * Math.sin(0.8 * Math.PI * t) + 0.008 * t, 0.004),
  );
  addPathTube(mesh, brow, (t) => lerp(0.0036, 0.0016, t), style("#8a6a3c"), 5, 1);
}
