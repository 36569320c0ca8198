// The alligator: armoured along its back, toothy along its jaw, with the tip of its tail curled to one side.

import { lerp, smoothstep } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { addPathTube } from "../../kit/body-shapes";
import { bothSides } from "../../kit/frames";
import { ell, limb } from "../../kit/surfaces";
import { onSide } from "../quadruped";
import { recolourTriangles, repaint } from "./kit/markings";
import type { SmallStation } from "./kit/pieces";
import { addDomeBump, addSmallBodyLoft, headMotion, legMotion, superellipseTop } from "./kit/pieces";

// biome-ignore format: table
const gatorColours = {
  back: "#363e2e", flank: "#48523a", belly: "#d4cba2", scute: "#3c4532",
  teeth: "#ece5cf", eye: "#a4964c", mouth: "#15180f", pupil: "#120d0a",
};
const { back, flank, belly, scute } = gatorColours;

// biome-ignore format: table
const trunk: readonly SmallStation[] = [
  [-2.04, 0.008, 0.11, 0.13, 0.17], [-1.85, 0.045, 0.09, 0.17, 0.13], [-1.6, 0.08, 0.08, 0.2, 0.08],
  [-1.25, 0.13, 0.07, 0.23, 0.03], [-0.9, 0.19, 0.06, 0.25], [-0.55, 0.255, 0.05, 0.265], [-0.3, 0.29, 0.04, 0.28],
  [0, 0.31, 0.036, 0.29], [0.3, 0.3, 0.04, 0.285], [0.5, 0.26, 0.05, 0.27], [0.66, 0.2, 0.07, 0.25],
];
// biome-ignore format: table
const snout: readonly SmallStation[] = [
  [0.6, 0.2, 0.07, 0.25], [0.74, 0.2, 0.07, 0.25], [0.9, 0.17, 0.07, 0.215], [1.03, 0.14, 0.075, 0.19],
  [1.16, 0.12, 0.08, 0.176], [1.25, 0.098, 0.085, 0.168], [1.3, 0.01, 0.105, 0.145],
];
// biome-ignore format: table
const mouthLine: readonly Vec3[] = [[0.198, 0.118, 0.76], [0.165, 0.11, 0.92], [0.132, 0.11, 1.08], [0.1, 0.112, 1.22], [0.04, 0.11, 1.285]];
/** Each tooth's z, and the jaw's half width there. */
// biome-ignore format: table
const teeth = [[0.86, 0.18], [0.95, 0.15], [1.04, 0.128], [1.13, 0.128], [1.21, 0.104]];

/**
 * The two lofts must come first, because the recolouring starts at vertex 0 and touches whatever
 * is in the mesh by then. Face, scutes, crest and legs follow it and so keep the colours they are
 * built with.
 */
export function buildGator(): ModelMesh {
  const mesh = new ModelMesh();
  addSmallBodyLoft(mesh, trunk, { col: back }, 2.5, 14, 3);
  // The snout starts at z 0.6, inside the trunk, which ends at 0.66 with the same section. That
  // overlap covers the joint while the head bobs.
  addSmallBodyLoft(mesh, snout, { col: back, ...headMotion }, 2.6);
  // Sorts facets by how far they face up: 0.3 stays back, -0.2 turns flank and -0.6 turns belly.
  // The repaint divides by `back`, so both lofts have to be built in that colour.
  recolourTriangles(mesh, 0, (_, [, up]) => (up < 0.15 ? repaint(back, up < -0.45 ? belly : flank) : null));
  addFace(mesh);
  addScutes(mesh);
  addTailCrest(mesh);
  for (const side of bothSides) {
    addLeg(mesh, "front", side);
    addLeg(mesh, "hind", side);
  }
  return mesh;
}

function addFace(mesh: ModelMesh): void {
  const of = (colour: keyof typeof gatorColours) => ({ col: gatorColours[colour], ...headMotion });
  ell(mesh, [0, 0.196, 1.228], [0.05, 0.036, 0.042], of("back"), 10, 6);
  for (const side of bothSides) {
    addPathTube(mesh, onSide(mouthLine, side), 0.007, of("mouth"), 4, 2);
    for (const [z, jaw] of teeth) {
      // The root sits 0.004 inside the jaw's half width and the tip 0.002, so each tooth leans
      // slightly outward as it tapers down. The widths in `teeth` are typed in by hand, so a
      // change to the snout's stations needs one there too.
      limb(
        mesh,
        [side * (jaw - 0.004), 0.118, z],
        [side * (jaw - 0.002), 0.094, z + 0.004],
        0.008,
        0.002,
        of("teeth"),
        5,
      );
    }
    ell(mesh, [0.092 * side, 0.262, 0.79], [0.052, 0.038, 0.062], of("back"), 10, 6);
    ell(mesh, [0.098 * side, 0.29, 0.805], [0.024, 0.022, 0.024], of("eye"), 10, 6);
    ell(mesh, [0.113 * side, 0.293, 0.818], [0.005, 0.015, 0.007], of("pupil"), 5, 4);
    // A lid wider than the eyeball, 0.03 against 0.024, and reaching just above its top, so the
    // eye looks out from under a brow.
    ell(mesh, [0.094 * side, 0.303, 0.786], [0.03, 0.012, 0.03], of("scute"), 8, 4);
    ell(mesh, [0.021 * side, 0.229, 1.238], [0.009, 0.006, 0.008], of("pupil"), 5, 4);
  }
}

/** Four rows along the back, and two pairs on the neck. */
function addScutes(mesh: ModelMesh): void {
  for (let row = 0; row < 8; row++) {
    const z = -0.48 + 0.135 * row;
    // Steps that roughly follow the trunk's stations: 0.27 for the first two rows, 0.305 for the
    // next five and 0.28 for the last. Each must stay above 0.2, the outermost x, for the height
    // below to follow the curve.
    const halfWidth = z < -0.3 ? 0.27 : z > 0.35 ? 0.28 : 0.305;
    for (const x of [-0.2, -0.075, 0.075, 0.2]) {
      // The exponent 2.5 matches the trunk's loft. With a half width of 0.305 the inner scutes sit
      // at about 0.288 and the outer ones at 0.270. The extra 0.004 is less than the 0.006 by
      // which the dome sinks, so its base stays just under the skin.
      addDomeBump(mesh, [x, superellipseTop(halfWidth, 0.04, 0.285, x, 2.5) + 0.004, z], [0.036, 0.024, 0.05], {
        col: scute,
      });
    }
  }
  for (const z of [0.58, 0.67]) {
    for (const x of [-0.07, 0.07]) addDomeBump(mesh, [x, 0.252, z], [0.032, 0.02, 0.036], { col: scute });
  }
}

/** Two rows that run together into one halfway down the tail. */
function addTailCrest(mesh: ModelMesh): void {
  for (let step = 0; step < 12; step++) {
    const z = -0.62 - 0.12 * step;
    const along = (-0.62 - z) / 1.38;
    // Zero as far back as z -1 and 0.17 at -2, the sideways bend of the trunk's last station.
    // Change the two together, or the crest leaves the tail.
    const curl = 0.17 * smoothstep(-1, -2, z);
    const apart = 0.42 * lerp(0.24, 0.02, along);
    const radii: Vec3 = [0.014, 0.032 + 0.014 * (1 - along), 0.045];
    // The first six steps, down to z -1.22, place a pair and the other six a single bump. The
    // pair's half gap shrinks from about 0.10 to 0.06 before they merge.
    for (const x of z > -1.3 ? [curl - apart, curl + apart] : [curl + 0.03 * smoothstep(-1.3, -1.6, z)]) {
      addDomeBump(mesh, [x, lerp(0.262, 0.14, along) + 0.006, z], radii, { col: scute }, 4);
    }
  }
}

/**
 * The hind leg is the front one scaled by 1.2. Both limbs meet at `elbow` with the same radius, so
 * the bend shows no step.
 */
function addLeg(mesh: ModelMesh, end: "front" | "hind", side: number): void {
  const [z, size] = end === "front" ? [0.4, 1] : [-0.42, 1.2];
  const upper = { col: back, ...legMotion(end, side, 0.15, z) };
  // Copies the motion along with the style, so the foot swings with its leg and differs only in
  // colour.
  const foot = { ...upper, col: flank };
  const elbow: Vec3 = [side * (0.3 + 0.08 * size), 0.1, z + 0.02];
  const x = side * (0.34 + 0.1 * size);
  limb(mesh, [0.22 * side, 0.14, z], elbow, 0.06 * size, 0.045 * size, upper);
  limb(mesh, elbow, [side * (0.33 + 0.1 * size), 0.025, z + 0.05], 0.045 * size, 0.034 * size, upper);
  ell(mesh, [x, 0.014, z + 0.07], [0.048 * size, 0.014, 0.05 * size], foot, 9, 5);
  for (const angle of [-0.6, 0, 0.6]) {
    const tip: Vec3 = [x + side * 0.07 * size * Math.sin(angle), 0.008, z + 0.08 + 0.075 * size * Math.cos(angle)];
    limb(mesh, [x, 0.012, z + 0.08], tip, 0.013, 0.006, foot, 5);
  }
}
