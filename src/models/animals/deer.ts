// The white-tailed deer. Its browns take the instance's tint 1, which greys them in winter; its whites and blacks stay.
// A stag has a thicker neck, and his antlers are a model of their own, drawn at the same place.

import type { Rgb } from "../../core/colour";
import { mixRgb } from "../../core/colour";
import { smoothstep } from "../../core/math";
import type { ModelMesh } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import type { BodyStation } from "../kit/body-shapes";
import { loftAnimalBody } from "../kit/body-shapes";
import { bothSides } from "../kit/frames";
import { ell, limb } from "../kit/surfaces";
import type { GrazingNeck } from "./quadruped";
import { bodyStyle, inTurn, legStyle, neckStyle, turnAboutAxis } from "./quadruped";
import type { TagPiece } from "./tagged-model";
import { linearColours, tagColouredModel } from "./tagged-model";

/**
 * The neck's pair and dip steer the pieces made with neckStyle. The burr has to follow the skull:
 * its height of 1.655 is 1 cm above the top of the head's ellipsoid, 1.565 + 0.08.
 */
export const deerNeck: GrazingNeck & { burr: Vec3 } = { neck: [0.86, 0.36], dip: 1.68, burr: [0.052, 1.655, 0.665] };

// biome-ignore format: table
const deerColours = linearColours({
  coat: "#94653d", back: "#6f4b2e", pale: "#c8a77c", white: "#ece4d4",
  dark: "#231a14", hoof: "#2b231d", eye: "#120e0b", ear: "#d9c4a6",
});

// biome-ignore format: table
type DeerPiece =
  | "body" | "neck" | "head" | "muzzle" | "chin" | "nose" | "eye" | "earL" | "earR" | "tail" | "leg" | "shank" | "hoof";

// biome-ignore format: table
const trunk: readonly BodyStation[] = [
  [-0.65, 0.012, 0.95, 1.03], [-0.61, 0.105, 0.83, 1.11], [-0.5, 0.162, 0.76, 1.15], [-0.32, 0.172, 0.745, 1.14],
  [-0.13, 0.16, 0.765, 1.105], [0.06, 0.168, 0.715, 1.105], [0.23, 0.175, 0.69, 1.145], [0.37, 0.156, 0.72, 1.18],
  [0.49, 0.115, 0.8, 1.17], [0.56, 0.012, 0.95, 1.11],
];
/**
 * The middle radius equals the height of the hooves' centres, 0.038, so they stand on y = 0.
 */
const hoofRadii: Vec3 = [0.028, 0.038, 0.038];

/**
 * A stag and a doe differ here just in the radii of the neck. The final true lets tagColouredModel
 * choose the tint slot from the colour itself: browns take the tint, while off-whites and
 * near-blacks do not. A changed colour can therefore also change whether a facet is tinted.
 */
export function buildDeer(stag: boolean): ModelMesh {
  const build = (mesh: ModelMesh, tag: TagPiece<DeerPiece>) => {
    // The turn is about a point near the top of the tail, so its root stays at the rump while the
    // lower end swings.
    const hanging = { ...bodyStyle, X: turnAboutAxis([0, 1.06, -0.6], "x", 0.22) };
    tag("body", () => loftAnimalBody(mesh, trunk, bodyStyle, 2.3, 18));
    tag("tail", () => ell(mesh, [0, 0.97, -0.635], [0.052, 0.1, 0.026], hanging, 9, 6));
    addHead(mesh, tag, stag);
    for (const side of bothSides) addLegs(mesh, tag, side);
  };
  return tagColouredModel(build, deerColour, true);
}

function addHead(mesh: ModelMesh, tag: TagPiece<DeerPiece>, stag: boolean): void {
  const style = neckStyle(deerNeck);
  // The first radius is for the root of the neck, the second for its upper end. The nape and the
  // throat below are scaled from them, so the neck keeps its proportions: the throat's half-width
  // is 0.100 for a stag and 0.084 for a doe.
  const [atShoulder, atHead] = stag ? [0.122, 0.085] : [0.103, 0.07];
  tag("neck", () => {
    limb(mesh, [0, 0.99, 0.4], [0, 1.43, 0.625], atShoulder, atHead, style, 10);
    // The nape: a faceted limb ends in a point, which alone would not carry the head.
    limb(mesh, [0, 1.37, 0.595], [0, 1.55, 0.675], 0.95 * atHead, 0.058, style, 10);
    ell(mesh, [0, 1.17, 0.5], [0.82 * atShoulder, 0.16, 1.05 * atShoulder], style, 10, 7);
  });
  tag("head", () => ell(mesh, [0, 1.565, 0.7], [0.076, 0.08, 0.108], style, 12, 8));
  tag("muzzle", () => limb(mesh, [0, 1.548, 0.76], [0, 1.483, 0.915], 0.056, 0.033, style, 10));
  tag("chin", () => ell(mesh, [0, 1.478, 0.85], [0.036, 0.024, 0.055], style, 8, 5));
  tag("nose", () => ell(mesh, [0, 1.49, 0.937], [0.027, 0.022, 0.017], style, 8, 5));
  for (const side of bothSides) {
    const root: Vec3 = [0.05 * side, 1.6, 0.655];
    // Both turns go about the ear's root, so the ear stays on the head. Their signs follow the
    // side, which mirrors the pair. Turns about different axes do not commute, so swapping them
    // would change the pose.
    const pricked = {
      ...style,
      X: inTurn(turnAboutAxis(root, "z", -0.62 * side), turnAboutAxis(root, "y", 0.35 * side)),
    };
    tag("eye", () => ell(mesh, [0.066 * side, 1.587, 0.745], [0.014, 0.018, 0.017], style, 7, 5));
    // The ears have separate names because deerColour must know which way is inward, and a normal
    // alone does not tell.
    tag(side < 0 ? "earL" : "earR", () => ell(mesh, [0.064 * side, 1.675, 0.652], [0.02, 0.08, 0.046], pricked, 10, 6));
  }
}

/**
 * The shank starts exactly where the upper leg ends, at y = 0.42 in front and 0.445 behind. It is
 * tagged apart for its paler colour but shares the leg's style, so the two swing as one.
 */
function addLegs(mesh: ModelMesh, tag: TagPiece<DeerPiece>, side: number): void {
  const x = 0.096 * side;
  const front = legStyle("front", side, [0.9, 0.3]);
  const hind = legStyle("hind", side, [1, -0.42]);
  tag("leg", () => {
    limb(mesh, [x, 0.96, 0.29], [x, 0.6, 0.325], 0.078, 0.052, front, 9);
    limb(mesh, [x, 0.6, 0.325], [x, 0.42, 0.322], 0.046, 0.036, front, 8);
    limb(mesh, [1.12 * x, 1, -0.42], [1.05 * x, 0.68, -0.31], 0.118, 0.07, hind, 10);
    limb(mesh, [1.05 * x, 0.68, -0.31], [x, 0.445, -0.465], 0.062, 0.04, hind, 8);
  });
  tag("shank", () => {
    limb(mesh, [x, 0.42, 0.322], [x, 0.07, 0.338], 0.032, 0.025, front, 7);
    limb(mesh, [x, 0.445, -0.465], [x, 0.07, -0.425], 0.034, 0.026, hind, 7);
  });
  tag("hoof", () => {
    ell(mesh, [x, 0.038, 0.35], hoofRadii, front, 7, 5);
    ell(mesh, [x, 0.038, -0.41], hoofRadii, hind, 7, 5);
  });
}

function deerColour(piece: DeerPiece, centre: Vec3, [nx, ny, nz]: Vec3): Rgb {
  // The white markings are settled first and override the rules for the pieces below.
  if (isMarkedWhite(piece, centre)) return deerColours.white;
  const [, y, z] = centre;
  const { coat, back } = deerColours;
  const darkened = (share: number) => mixRgb(coat, back, share);
  switch (piece) {
    case "hoof":
    case "eye":
      return deerColours[piece];
    case "nose":
      return deerColours.dark;
    case "earL":
    case "earR":
      // The pale inside of an ear faces forward or toward the midline. The left ear is at negative
      // x, so its inward normals have positive x: nx = 0.5 gives -0.5, which passes. The right ear
      // needs nx = -0.5 for the same result.
      return nz > 0.25 || (piece === "earL" ? -nx : nx) < -0.3 ? deerColours.ear : darkened(0.4);
    case "tail":
      return nz < -0.2 ? back : deerColours.white;
    case "muzzle":
      return darkened(0.5);
    case "head":
      return darkened(0.5 * smoothstep(1.56, 1.64, y));
    case "neck":
      // Facets that face up and backward get the darker brown. A normal with y 0.7 and z -0.7
      // gives 1.4, the full 0.45, while one facing straight forward gives -1, hence none.
      return darkened(0.45 * smoothstep(0.3, 0.8, ny - nz));
    case "shank":
      return mixRgb(coat, deerColours.pale, 0.3);
    case "leg":
      return coat;
    default: {
      // The sine lifts the white's edge by 3 cm near the middle of the body and by almost nothing
      // at its ends. Where the shifted height is 0.805, the step is half way and the facet 0.475
      // white; at 0.735 and below it is 0.95.
      const belly = 0.95 * smoothstep(0.875, 0.735, y - 0.03 * Math.sin((z + 0.6) * 2.6));
      return mixRgb(darkened(0.75 * smoothstep(1.06, 1.15, y)), deerColours.white, belly);
    }
  }
}

/** The chin and lips, the eye rings, the throat patch, and the rump. */
function isMarkedWhite(piece: DeerPiece, [x, y, z]: Vec3): boolean {
  // Distance from the midline, so that the markings come out alike on both sides.
  const out = Math.abs(x);
  if (piece === "muzzle") return y < 1.49 && z > 0.8;
  if (piece === "head") return out > 0.04 && y > 1.57 && z > 0.72;
  if (piece === "neck") return z > 0.58 && y > 1.32 && y < 1.43 && out < 0.06;
  // The z limit leaves out the front legs, and the limit on x keeps the white to the inner side of
  // the thigh.
  if (piece === "leg") return z < -0.3 && y > 0.8 && out < 0.12;
  if (piece === "body") return z < -0.55 && y < 1.02 && out < 0.08;
  return piece === "chin";
}
