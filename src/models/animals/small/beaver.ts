// The beaver, with its orange teeth, webbed hind feet and scaly paddle.

import { lerp, sineArch } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { SurfacePoint } from "../../kit/facets";
import { bothSides } from "../../kit/frames";
import { ell, limb } from "../../kit/surfaces";
import type { MarkingRule } from "./kit/markings";
import { addMarked, darken, isOddStep } from "./kit/markings";
import type { SmallStation } from "./kit/pieces";
import { addAnimalEye, addSmallBodyLoft, headMotion, legMotion } from "./kit/pieces";
import { addThinSheet } from "./kit/thin-sheet";

// biome-ignore format: table
const beaverColours = {
  fur: "#6e4a2e", dark: "#4a3020", muzzle: "#3e2a1e", tail: "#2c2723", teeth: "#d9742c", nose: "#151110", feet: "#2b2420",
};
const { fur, dark } = beaverColours;

// biome-ignore format: table
const trunk: readonly SmallStation[] = [
  [-0.27, 0.02, 0.13, 0.19], [-0.23, 0.12, 0.065, 0.3], [-0.13, 0.172, 0.04, 0.36], [-0.01, 0.168, 0.045, 0.352],
  [0.09, 0.14, 0.07, 0.322], [0.16, 0.09, 0.11, 0.285], [0.19, 0.01, 0.16, 0.24],
];

/**
 * Every helper appends to the one mesh. Only the head and the legs carry a motion, so the trunk
 * and the paddle stay put while those move around them.
 */
export function buildBeaver(): ModelMesh {
  const mesh = new ModelMesh();
  addSmallBodyLoft(mesh, trunk, { col: fur }, 2.2);
  addHead(mesh);
  addPaddle(mesh);
  for (const side of bothSides) addLegs(mesh, side);
  return mesh;
}

function addHead(mesh: ModelMesh): void {
  // Spreads the head's motion into every piece; one added without it would stay behind when the
  // head bobs.
  const of = (colour: keyof typeof beaverColours) => ({ col: beaverColours[colour], ...headMotion });
  ell(mesh, [0, 0.22, 0.235], [0.102, 0.094, 0.108], of("fur"));
  ell(mesh, [0, 0.182, 0.322], [0.064, 0.058, 0.06], of("muzzle"));
  ell(mesh, [0, 0.21, 0.376], [0.022, 0.014, 0.012], of("nose"), 8, 5);
  for (const side of bothSides) {
    // Each tooth is as wide as its offset, a radius of 0.0085 at x 0.0085, so the pair meets at x
    // = 0.
    ell(mesh, [0.0085 * side, 0.134, 0.36], [0.0085, 0.017, 0.0055], of("teeth"), 6, 5);
    addAnimalEye(mesh, [0.066 * side, 0.262, 0.29], 0.012, headMotion, [0.6 * side, 0.45, side < 0 ? 0.6 : 0.35]);
    ell(mesh, [0.07 * side, 0.288, 0.205], [0.022, 0.024, 0.014], of("dark"), 8, 5);
  }
}

function addPaddle(mesh: ModelMesh): void {
  // The stump ends at z -0.29, past the paddle's root at -0.27, so the two overlap and no gap
  // shows.
  limb(mesh, [0, 0.1, -0.2], [0, 0.075, -0.29], 0.05, 0.038, { col: fur });
  const pointAt: SurfacePoint = (u, v) => {
    const halfWidth = 0.11 * sineArch(0.12 + 0.88 * v, 0.6) + 0.025;
    return [lerp(-halfWidth, halfWidth, u), 0.065 - 0.012 * v + 0.01 * sineArch(u), -0.27 - 0.29 * v];
  };
  // Stripes along both diagonals cross into diamonds about 0.029 across, dark where exactly one is
  // odd. At x 0 and z -0.3 the steps are -11 and 10, so that facet darkens.
  const scales: MarkingRule = ([x, , z]) => (isOddStep(34 * (x + z)) !== isOddStep(34 * (x - z)) ? darken(0.72) : null);
  addMarked(mesh, scales, () => addThinSheet(mesh, 6, 8, pointAt, 0.03, { col: beaverColours.tail }));
}

function addLegs(mesh: ModelMesh, side: number): void {
  const front = legMotion("front", side, 0.12, 0.1);
  const hind = legMotion("hind", side, 0.15, -0.14);
  limb(mesh, [0.1 * side, 0.12, 0.1], [0.104 * side, 0.025, 0.125], 0.03, 0.02, { col: dark, ...front });
  ell(mesh, [0.104 * side, 0.014, 0.14], [0.022, 0.014, 0.028], { col: beaverColours.nose, ...front }, 8, 5);
  ell(mesh, [0.125 * side, 0.12, -0.13], [0.05, 0.07, 0.07], { col: fur, ...hind }, 10, 7);
  limb(mesh, [0.13 * side, 0.08, -0.15], [0.135 * side, 0.02, -0.17], 0.03, 0.022, { col: dark, ...hind });
  const web: SurfacePoint = (u, v) => {
    const angle = lerp(-0.55, 0.55, u);
    // At the outer edge the web reaches 0.16 at u 0, 0.4 and 0.8, and 18% less, about 0.131, at
    // 0.2, 0.6 and 1. The last factor starts at 0.25, so the heel keeps some width instead of
    // closing to a point.
    const reach = 0.16 * (1 - 0.18 * Math.abs(Math.sin(2.5 * Math.PI * u))) * (0.25 + 0.75 * v);
    return [0.135 * side + Math.sin(angle) * reach, 0.012, -0.2 + Math.cos(angle) * reach];
  };
  addThinSheet(mesh, 8, 3, web, 0.016, { col: beaverColours.feet, ...hind });
}
