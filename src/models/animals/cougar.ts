// The cougar: long and low, tawny over a pale belly, with a tail that curls up at its dark tip.

import type { Rgb } from "../../core/colour";
import { mixRgb } from "../../core/colour";
import { lerp, smoothstep } from "../../core/math";
import type { ModelMesh } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import type { BodyStation } from "../kit/body-shapes";
import { addPathTube, loftAnimalBody } from "../kit/body-shapes";
import { bothSides } from "../kit/frames";
import { ell, limb } from "../kit/surfaces";
import type { GrazingNeck } from "./quadruped";
import { bodyStyle, legStyle, neckStyle, turnAboutAxis } from "./quadruped";
import type { TagPiece } from "./tagged-model";
import { linearColours, tagColouredModel } from "./tagged-model";

/**
 * The pair matches the y and z at which the neck limb starts in addHead, about 0.6 and 0.5, so the
 * two should be moved together.
 */
const cougarNeck: GrazingNeck = { neck: [0.6, 0.5], dip: 0.8 };

// biome-ignore format: table
const cougarColours = linearColours({
  fur: "#a9855f", back: "#8c6a48", pale: "#e8dcc6", dark: "#35271c",
  tip: "#2b2018", nose: "#c98476", eye: "#c7a34a", pupil: "#120e0b",
});

/** A piece is named after its colour, unless a rule gives it several. */
type CougarPiece = keyof typeof cougarColours | "body" | "neck" | "ear" | "tail" | "paw";

// biome-ignore format: table
const trunk: readonly BodyStation[] = [
  [-0.71, 0.02, 0.57, 0.71], [-0.66, 0.15, 0.46, 0.79], [-0.52, 0.19, 0.405, 0.805], [-0.3, 0.17, 0.39, 0.745],
  [-0.05, 0.16, 0.38, 0.72], [0.2, 0.178, 0.36, 0.74], [0.4, 0.188, 0.37, 0.765], [0.56, 0.15, 0.42, 0.75],
  [0.645, 0.02, 0.55, 0.7],
];
// biome-ignore format: table
const tailPath: readonly Vec3[] = [
  [0, 0.66, -0.66], [0, 0.53, -0.88], [0, 0.38, -1.1], [0.02, 0.29, -1.3], [0.045, 0.3, -1.46], [0.06, 0.39, -1.56],
];
/**
 * The middle radius equals the height of the paws' centres, 0.042, so their undersides just touch
 * y = 0.
 */
const pawRadii: Vec3 = [0.062, 0.042, 0.075];

/**
 * The callback lays down the shapes under piece names, and cougarColour then turns a piece name, a
 * place and a normal into a colour.
 */
export function buildCougar(): ModelMesh {
  return tagColouredModel<CougarPiece>((mesh, tag) => {
    tag("body", () => loftAnimalBody(mesh, trunk, bodyStyle, 2.3, 18));
    // The path starts inside the trunk, which hides the tube's open root. The tube has narrowed to
    // 0.052 at its far end, where the tip's ellipsoid, 0.055 in half-width, closes it.
    tag("tail", () => addPathTube(mesh, tailPath, (t) => lerp(0.06, 0.052, t), bodyStyle, 7, 3));
    tag("tip", () => ell(mesh, [0.062, 0.42, -1.575], [0.055, 0.075, 0.055], bodyStyle, 7, 5));
    addHead(mesh, tag);
    for (const side of bothSides) addLegs(mesh, tag, side);
  }, cougarColour);
}

/**
 * Neck, skull and face share one neckStyle; a piece given another style would not follow the head
 * when it dips.
 */
function addHead(mesh: ModelMesh, tag: TagPiece<CougarPiece>): void {
  const style = neckStyle(cougarNeck);
  tag("neck", () => limb(mesh, [0, 0.61, 0.5], [0, 0.72, 0.7], 0.135, 0.105, style, 10));
  tag("fur", () => ell(mesh, [0, 0.765, 0.765], [0.12, 0.112, 0.112], style, 12, 8));
  tag("pale", () => {
    ell(mesh, [0, 0.712, 0.862], [0.072, 0.056, 0.06], style, 9, 6);
    ell(mesh, [0, 0.67, 0.835], [0.05, 0.03, 0.05], style, 7, 4);
  });
  tag("nose", () => ell(mesh, [0, 0.738, 0.918], [0.022, 0.016, 0.012], style, 6, 4));
  for (const side of bothSides) {
    // The angle takes the sign of the side, so the ears lean as mirror images, about a point near
    // their lower edge. The rest of the neck's style is kept.
    const tilted = { ...style, X: turnAboutAxis([0.07 * side, 0.85, 0.73], "z", -0.3 * side) };
    // The whisker pad.
    tag("dark", () => ell(mesh, [0.042 * side, 0.703, 0.905], [0.018, 0.016, 0.01], style, 6, 4));
    tag("eye", () => ell(mesh, [0.056 * side, 0.795, 0.855], [0.017, 0.016, 0.012], style, 6, 4));
    // The pupil reaches z = 0.871 and the eye 0.867, so 4 mm of it stands out; set further back,
    // it would vanish inside the eye.
    tag("pupil", () => ell(mesh, [0.057 * side, 0.795, 0.866], [0.007, 0.011, 0.005], style, 5, 3));
    tag("ear", () => ell(mesh, [0.088 * side, 0.88, 0.725], [0.04, 0.042, 0.018], tilted, 8, 5));
  }
}

/**
 * A tag settles the colour while the style settles the motion, so one tag can hold pieces of both
 * legs. Successive limbs meet at the same joint coordinates; move a joint in both places, or the
 * leg comes apart.
 */
function addLegs(mesh: ModelMesh, tag: TagPiece<CougarPiece>, side: number): void {
  const x = 0.12 * side;
  const front = legStyle("front", side, [0.6, 0.42]);
  const hind = legStyle("hind", side, [0.7, -0.48]);
  tag("fur", () => {
    limb(mesh, [x, 0.66, 0.42], [x, 0.3, 0.44], 0.08, 0.056, front, 9);
    limb(mesh, [x, 0.3, 0.44], [x, 0.065, 0.455], 0.052, 0.046, front, 8);
    limb(mesh, [1.1 * x, 0.66, -0.5], [x, 0.42, -0.37], 0.125, 0.072, hind, 10);
    limb(mesh, [x, 0.42, -0.37], [x, 0.2, -0.53], 0.058, 0.046, hind, 8);
    limb(mesh, [x, 0.2, -0.53], [x, 0.065, -0.5], 0.046, 0.042, hind, 7);
  });
  tag("paw", () => {
    ell(mesh, [x, 0.042, 0.485], pawRadii, front, 8, 5);
    ell(mesh, [x, 0.042, -0.47], pawRadii, hind, 8, 5);
  });
}

function cougarColour(piece: CougarPiece, [, y, z]: Vec3, normal: Vec3): Rgb {
  const { fur, back, pale, dark } = cougarColours;
  switch (piece) {
    case "body":
      // At y = 0.73 the first step is half way, giving 0.3 of the back's brown. The second has its
      // edges from high to low, so paleness grows downward: 0.45 at y = 0.425, and 0.9 from 0.38
      // down.
      return mixRgb(mixRgb(fur, back, 0.6 * smoothstep(0.68, 0.78, y)), pale, 0.9 * smoothstep(0.47, 0.38, y));
    case "neck":
      return y < 0.66 && z > 0.55 ? pale : fur;
    case "ear":
      // The head faces +z, so a clearly negative z in the normal marks the back of the ear.
      return normal[2] < -0.2 ? dark : fur;
    case "tail":
      return mixRgb(fur, back, 0.3);
    case "paw":
      return mixRgb(fur, pale, 0.25);
    default:
      // The names left here are keys of the colour table. A new piece without a colour of its own
      // needs a case above, or this lookup no longer type-checks.
      return cougarColours[piece];
  }
}
