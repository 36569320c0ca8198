// The farm's cows. The coat's colour is the instance's tint 1; the variants differ in where their white patches fall.
import { hexToLinear, mixRgb } from "../../core/colour";
import { lerp, smoothstep } from "../../core/math";
import type { ModelMesh } from "../../core/model-mesh";
import { valueNoiseOctave } from "../../core/noise";
import type { Vec3 } from "../../core/vec";
import { addPathTube, type BodyStation, loftAnimalBody } from "../kit/body-shapes";
import { bothSides } from "../kit/frames";
import { white } from "../kit/shading";
import { ell, limb } from "../kit/surfaces";
import { bodyStyle, type GrazingNeck, legStyle, neckStyle, turnAboutAxis } from "./quadruped";
import { type FacetColour, type TagPiece, tagColouredModel } from "./tagged-model";

/** A cow keeps the coat that its id picks from these. */
export const cowModelNames = ["cow", "cow_b", "cow_c"] as const;

/**
 * The pair lies near the root of the neck limb in addHead, at y 1.1 and z 0.58; keep them close
 * when reshaping the neck.
 */
const cowNeck: GrazingNeck = { neck: [0.98, 0.56], dip: 1.15 };
/**
 * One seed for each variant. It shifts the places where isMarkedWhite samples its noise, so
 * changing a seed moves that variant's patches and the ragged edge of its socks.
 */
const cowPatchSeeds = [11.3, 47.9, 83.1];

const cowColours = {
  white: hexToLinear("#ece8df"),
  pink: hexToLinear("#d9a196"),
  muzzle: hexToLinear("#b78f88"),
  nostril: hexToLinear("#3a2a28"),
  hoof: hexToLinear("#3b3430"),
  horn: hexToLinear("#ddd3b8"),
  hornTip: hexToLinear("#4a4038"),
  eye: hexToLinear("#140f0c"),
  switch: hexToLinear("#2c221c"),
};

/**
 * White in slot 1 leaves the colour to the instance's tint. The entries of cowColours are returned
 * without a slot, which keeps the white patches, horns and hooves untinted.
 */
const coat: FacetColour = [white, 1];

// biome-ignore format: table
type CowPiece =
  | "body" | "neck" | "head" | "face" | "muzzle" | "nostril" | "eye" | "ear" | "horn"
  | "udder" | "tail" | "switch" | "leg" | "hoof";

// biome-ignore format: table
const trunk: readonly BodyStation[] = [
  [-0.83, 0.02, 0.98, 1.2], [-0.78, 0.25, 0.79, 1.29], [-0.62, 0.355, 0.67, 1.33],
  [-0.36, 0.39, 0.615, 1.3], [-0.06, 0.405, 0.58, 1.28], [0.24, 0.385, 0.6, 1.3],
  [0.48, 0.325, 0.64, 1.335], [0.64, 0.25, 0.7, 1.3], [0.73, 0.02, 0.86, 1.18],
];
// biome-ignore format: table
const tailPath: readonly Vec3[] = [[0, 1.3, -0.81], [0, 1.18, -0.85], [0.01, 0.9, -0.87], [0.02, 0.62, -0.86]];
// biome-ignore format: table
const hornPath: readonly Vec3[] = [[0.09, 1.28, 0.99], [0.15, 1.33, 0.985], [0.19, 1.39, 0.995], [0.2, 1.43, 1.02]];
/**
 * The middle radius equals the height of the hooves' centres, 0.045, so the hooves rest on y = 0.
 */
const hoofRadii: Vec3 = [0.06, 0.045, 0.066];

/**
 * Variants wrap round the seeds, so 3 gives the same cow as 0. The variant must be a whole number
 * from 0 up, as a negative or fractional one finds no seed. The shape is the same for them all;
 * the seed reaches nothing but the colours.
 */
export function buildCow(variant = 0): ModelMesh {
  const seed = cowPatchSeeds[variant % cowPatchSeeds.length];
  return tagColouredModel<CowPiece>(
    (mesh, tag) => {
      addBody(mesh, tag);
      addHead(mesh, tag);
      for (const side of bothSides) addLegs(mesh, tag, side);
    },
    (piece, centre) => cowColour(piece, centre, seed),
  );
}

function addBody(mesh: ModelMesh, tag: TagPiece<CowPiece>): void {
  tag("body", () => {
    loftAnimalBody(mesh, trunk, bodyStyle, 2.7, 20);
    // The hip bones and the root of the tail.
    for (const side of bothSides) ell(mesh, [0.26 * side, 1.27, -0.58], [0.065, 0.045, 0.085], bodyStyle, 8, 5);
    ell(mesh, [0, 1.29, -0.76], [0.06, 0.04, 0.075], bodyStyle, 8, 5);
  });
  tag("udder", () => {
    // The teats start at y = 0.5, inside this ellipsoid, and end at 0.4, below its lowest point of
    // 0.44, so they show without a gap at their roots.
    ell(mesh, [0, 0.56, -0.33], [0.17, 0.12, 0.19], bodyStyle, 10, 6);
    for (const x of [-0.07, 0.07]) {
      for (const z of [-0.4, -0.25]) limb(mesh, [x, 0.5, z], [x, 0.4, z], 0.02, 0.015, bodyStyle, 5);
    }
  });
  tag("tail", () => addPathTube(mesh, tailPath, 0.026, bodyStyle, 5, 2));
  // The tuft's top, at y = 0.64, overlaps the end of the tail at 0.62 and hides the tube's end.
  tag("switch", () => ell(mesh, [0.02, 0.53, -0.86], [0.045, 0.11, 0.045], bodyStyle, 7, 5));
}

function addHead(mesh: ModelMesh, tag: TagPiece<CowPiece>): void {
  const style = neckStyle(cowNeck);
  tag("neck", () => {
    limb(mesh, [0, 1.1, 0.58], [0, 1.13, 0.96], 0.24, 0.16, style, 12);
    // This is the loose skin under the neck: it hangs down to y = 0.77, lower than the neck limb
    // above it.
    ell(mesh, [0, 0.94, 0.78], [0.1, 0.17, 0.2], style, 9, 6);
  });
  tag("head", () => ell(mesh, [0, 1.16, 1.03], [0.15, 0.155, 0.15], style, 12, 8));
  tag("face", () => limb(mesh, [0, 1.1, 1.08], [0, 0.98, 1.3], 0.125, 0.1, style, 10));
  tag("muzzle", () => ell(mesh, [0, 0.96, 1.335], [0.108, 0.078, 0.072], style, 10, 6));
  for (const side of bothSides) {
    const tilted = { ...style, X: turnAboutAxis([0.15 * side, 1.2, 0.99], "z", 0.25 * side) };
    // The path is written for the +x side and mirrored here. The return type keeps the points as
    // triples; without it, map would yield plain number arrays, which the tube does not accept.
    const horn = hornPath.map(([x, y, z]): Vec3 => [side * x, y, z]);
    tag("nostril", () => ell(mesh, [0.045 * side, 0.975, 1.4], [0.018, 0.016, 0.01], style, 6, 4));
    tag("eye", () => ell(mesh, [0.128 * side, 1.19, 1.1], [0.016, 0.022, 0.024], style, 7, 5));
    tag("ear", () => ell(mesh, [0.24 * side, 1.18, 0.98], [0.09, 0.028, 0.05], tilted, 9, 5));
    tag("horn", () => addPathTube(mesh, horn, (t) => lerp(0.03, 0.012, t), style, 6, 2));
  }
}

/**
 * The end of one limb is the start of the next, so a joint's coordinates must change in both
 * calls. The styles, not the tags, tell the front leg from the hind one.
 */
function addLegs(mesh: ModelMesh, tag: TagPiece<CowPiece>, side: number): void {
  const x = 0.225 * side;
  const front = legStyle("front", side, [0.85, 0.5]);
  const hind = legStyle("hind", side, [1.05, -0.58]);
  tag("leg", () => {
    limb(mesh, [x, 0.88, 0.5], [x, 0.42, 0.53], 0.11, 0.072, front, 10);
    limb(mesh, [x, 0.42, 0.53], [x, 0.08, 0.54], 0.062, 0.055, front, 8);
    limb(mesh, [0.24 * side, 1.06, -0.6], [x, 0.64, -0.5], 0.16, 0.095, hind, 10);
    limb(mesh, [x, 0.64, -0.5], [x, 0.37, -0.63], 0.075, 0.06, hind, 8);
    limb(mesh, [x, 0.37, -0.63], [x, 0.08, -0.59], 0.058, 0.052, hind, 8);
  });
  tag("hoof", () => {
    ell(mesh, [x, 0.045, 0.56], hoofRadii, front, 8, 5);
    ell(mesh, [x, 0.045, -0.575], hoofRadii, hind, 8, 5);
  });
}

/**
 * Colours go by the facet's place alone. The body, neck, head and legs fall through to the
 * default, where the noise decides between white and coat.
 */
function cowColour(piece: CowPiece, centre: Vec3, seed: number): FacetColour {
  const [x, y] = centre;
  switch (piece) {
    case "hoof":
    case "nostril":
    case "eye":
    case "muzzle":
    case "switch":
      return cowColours[piece];
    case "udder":
      return cowColours.pink;
    case "horn":
      // The horn darkens over its last 7 cm of height: at y = 1.395 it is half way to the tip's
      // colour, which it reaches at 1.43.
      return mixRgb(cowColours.horn, cowColours.hornTip, smoothstep(1.36, 1.43, y));
    case "face":
      // A blaze down the middle of the face, 12 cm wide, which stops above the muzzle.
      return Math.abs(x) < 0.06 && y > 1.02 ? cowColours.white : coat;
    case "ear":
    case "tail":
      return coat;
    default:
      return isMarkedWhite(piece, centre, seed) ? cowColours.white : coat;
  }
}

/** Socks, the belly, and patches anywhere. */
function isMarkedWhite(piece: CowPiece, [x, y, z]: Vec3, seed: number): boolean {
  // The second noise coordinate is fixed at 0, so the height of the sock's edge varies round the
  // leg but not with the facet's own height. The test expects white below y = 0.1, so the base of
  // 0.3 needs to stay well above that.
  if (piece === "leg" && y < 0.3 + 0.12 * valueNoiseOctave(3 * x + seed, 0, 3 * z)) return true;
  if (piece === "body" && y < 0.66 && Math.abs(z) < 0.4) return true;
  // Places are not mirrored, so the two flanks get different patches. The seed shifts the three
  // axes by different amounts.
  const broad = valueNoiseOctave(2.4 * x + seed, 2.6 * y + 0.3 * seed, 2.1 * z - 0.7 * seed);
  // The weights add up to 1, so the threshold stays on the noise's own scale. Broad 0.6 with fine
  // 0.5 gives 0.575, which is white; with fine 0.4 it gives 0.55, which is coat. Raising 0.56
  // leaves less white.
  return 0.75 * broad + 0.25 * valueNoiseOctave(6 * x + seed, 6 * y, 6 * z) > 0.56;
}
