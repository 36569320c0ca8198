// The mountain goat: white and shaggy, with a beard and short black horns.

import type { Rgb } from "../../core/colour";
import { mixRgb } from "../../core/colour";
import { lerp, smoothstep } from "../../core/math";
import type { ModelMesh } from "../../core/model-mesh";
import { valueNoiseOctave } from "../../core/noise";
import type { Vec3 } from "../../core/vec";
import type { BodyStation } from "../kit/body-shapes";
import { addPathTube, loftAnimalBody } from "../kit/body-shapes";
import { bothSides } from "../kit/frames";
import { ell, limb } from "../kit/surfaces";
import type { GrazingNeck } from "./quadruped";
import { bodyStyle, legStyle, neckStyle, onSide, turnAboutAxis } from "./quadruped";
import type { TagPiece } from "./tagged-model";
import { linearColours, tagColouredModel } from "./tagged-model";

/**
 * Assembles the goat from a lofted trunk and simple solids, each drawn inside a tag call that
 * names its material. tagColouredModel is given goatColour as well, which turns a piece's tag and
 * a point into the final colour, so the shapes carry only white styles. Those styles also hold the
 * part id and pivot for movement: everything on the head uses this neck joint, at y = 0.8 and z =
 * 0.4, and each leg has its own.
 */
const goatNeck: GrazingNeck = { neck: [0.8, 0.4], dip: 1.15 };

// biome-ignore format: table
const goatColours = linearColours({
  coat: "#e8e1cf", shag: "#d6cbb2", face: "#f2eee4", horn: "#16140f", hoof: "#1c1a18", nose: "#2a2622", eye: "#15110e",
});

/**
 * Tags are the palette's keys, so goatColour can look up any piece directly.
 */
type GoatPiece = keyof typeof goatColours;

// biome-ignore format: table
const trunk: readonly BodyStation[] = [
  [-0.61, 0.02, 0.66, 0.84], [-0.57, 0.17, 0.54, 0.92], [-0.42, 0.245, 0.47, 0.955], [-0.2, 0.255, 0.455, 0.965],
  [0.05, 0.268, 0.445, 1], [0.25, 0.27, 0.445, 1.07], [0.4, 0.235, 0.46, 1.085], [0.52, 0.165, 0.53, 1.03],
  [0.59, 0.02, 0.7, 0.93],
];
// biome-ignore format: table
const hornPath: readonly Vec3[] = [[0.042, 1.255, 0.665], [0.048, 1.315, 0.655], [0.053, 1.36, 0.625], [0.055, 1.38, 0.585]];
/**
 * The height radius of 0.038 equals the height at which the hooves are centred, so their soles
 * touch y = 0. Change both together.
 */
const hoofRadii: Vec3 = [0.048, 0.038, 0.055];

export function buildGoat(): ModelMesh {
  return tagColouredModel<GoatPiece>((mesh, tag) => {
    tag("coat", () => {
      loftAnimalBody(mesh, trunk, bodyStyle, 2.2, 22, 3, bellyFringe);
      ell(mesh, [0, 0.86, -0.6], [0.045, 0.06, 0.04], bodyStyle, 6, 4);
    });
    tag("shag", () => ell(mesh, [0, 0.66, 0.5], [0.155, 0.21, 0.1], bodyStyle, 10, 6));
    addHead(mesh, tag);
    for (const side of bothSides) addLegs(mesh, tag, side);
  }, goatColour);
}

/** Long hair hangs in tufts under the belly. */
function bellyFringe([x, y, z]: Vec3, sinAngle: number, cosAngle: number, along: number): Vec3 {
  // The two ends of the trunk keep their shape, so no tufts hang from the chest or rump.
  if (along <= 0.08 || along >= 0.92) return [x, y, z];
  // Length waves between 0.01 and 0.09 along the body. The sign term shifts the wave between left
  // and right, so the tufts do not line up across the belly.
  const length = 0.05 + 0.04 * Math.sin(41 * z + 1.7 * Math.sign(sinAngle));
  // The edges are in descending order: no drop at a cosine of -0.25 or above, half the length at
  // -0.5 and the full length from -0.75 down.
  return [x, y - length * smoothstep(-0.25, -0.75, cosAngle), z];
}

function addHead(mesh: ModelMesh, tag: TagPiece<GoatPiece>): void {
  // Every piece of the head takes this style, or spreads it and adds a tilt, so all of them dip
  // about the same joint. A piece with another style would be left behind when the goat grazes.
  const style = neckStyle(goatNeck);
  const beard = { ...style, X: turnAboutAxis([0, 1.06, 0.86], "x", -0.25) };
  tag("coat", () => limb(mesh, [0, 0.84, 0.44], [0, 1.12, 0.62], 0.165, 0.11, style, 10));
  tag("shag", () => ell(mesh, [0, 1.02, 0.47], [0.13, 0.16, 0.13], style, 9, 6));
  tag("face", () => {
    ell(mesh, [0, 1.18, 0.665], [0.085, 0.095, 0.11], style, 11, 8);
    limb(mesh, [0, 1.15, 0.72], [0, 1.065, 0.925], 0.07, 0.048, style, 9);
    ell(mesh, [0, 0.99, 0.85], [0.045, 0.1, 0.05], beard, 8, 6);
  });
  tag("nose", () => ell(mesh, [0, 1.075, 0.955], [0.032, 0.025, 0.018], style, 7, 5));
  for (const side of bothSides) {
    // The turning point is the ear's inner end, 0.13 - 0.06 = 0.07 from the centre, so the root
    // stays on the head. Flipping both the position and the angle with side mirrors the ears.
    const tilted = { ...style, X: turnAboutAxis([0.07 * side, 1.25, 0.62], "z", 0.35 * side) };
    tag("eye", () => ell(mesh, [0.07 * side, 1.205, 0.73], [0.013, 0.016, 0.016], style, 6, 4));
    tag("horn", () => addPathTube(mesh, onSide(hornPath, side), (t) => lerp(0.022, 0.006, t), style, 6, 2));
    tag("coat", () => ell(mesh, [0.13 * side, 1.25, 0.6], [0.06, 0.022, 0.035], tilted, 7, 4));
  }
}

function addLegs(mesh: ModelMesh, tag: TagPiece<GoatPiece>, side: number): void {
  const x = 0.155 * side;
  // The upper leg, lower leg and hoof share one style and so swing as a single stiff piece.
  const front = legStyle("front", side, [0.6, 0.36]);
  const hind = legStyle("hind", side, [0.7, -0.42]);
  tag("shag", () => {
    limb(mesh, [x, 0.64, 0.36], [x, 0.3, 0.37], 0.105, 0.062, front, 9);
    limb(mesh, [x, 0.72, -0.44], [x, 0.34, -0.38], 0.12, 0.062, hind, 9);
  });
  tag("coat", () => {
    // Starts at y = 0.32, above the shaggy part's end at 0.3, and the hind leg overlaps likewise,
    // so no gap opens between them.
    limb(mesh, [x, 0.32, 0.37], [x, 0.07, 0.38], 0.05, 0.043, front, 8);
    limb(mesh, [x, 0.36, -0.38], [x, 0.07, -0.42], 0.05, 0.043, hind, 8);
  });
  tag("hoof", () => {
    ell(mesh, [x, 0.038, 0.39], hoofRadii, front, 7, 5);
    ell(mesh, [x, 0.038, -0.41], hoofRadii, hind, 7, 5);
  });
}

function goatColour(piece: GoatPiece, [x, y, z]: Vec3): Rgb {
  const { coat, shag } = goatColours;
  // Noise varies the mix from place to place; a noise value of 0.5 gives an even blend of the two
  // colours.
  if (piece === "shag") return mixRgb(shag, coat, 0.35 + 0.3 * valueNoiseOctave(9 * x, 9 * y, 9 * z));
  if (piece !== "coat") return goatColours[piece];
  // The coat darkens downwards: the height term is 0 at y = 0.6, 0.3 at 0.525 and 0.6 from 0.45
  // down. The lower legs lie wholly in that last range, while the trunk shows the change.
  return mixRgb(coat, shag, 0.6 * smoothstep(0.6, 0.45, y) + 0.2 * valueNoiseOctave(7 * x, 7 * y, 7 * z));
}
