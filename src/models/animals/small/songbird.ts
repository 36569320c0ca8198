// The songbird, flying and perched. Its plumage is shades of the instance's tint.

import type { Rgb } from "../../../core/colour";
import { lerp, sineArch } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { vecAdd } from "../../../core/vec";
import type { SurfacePoint } from "../../kit/facets";
import { bothSides } from "../../kit/frames";
import type { Colour } from "../../kit/shading";
import { grey, white } from "../../kit/shading";
import { ell, limb } from "../../kit/surfaces";
import type { PointMap } from "../quadruped";
import { inTurn } from "../quadruped";
import type { MarkingRule } from "./kit/markings";
import { addMarked, darken, recolourTriangles } from "./kit/markings";
import type { SmallStation } from "./kit/pieces";
import { addAnimalEye, addSmallBodyLoft, coatStyle, poseTransform, wingMotion } from "./kit/pieces";
import type { SheetPaint } from "./kit/thin-sheet";
import { addThinSheet } from "./kit/thin-sheet";

const paleBreast: Rgb = [1.45, 1.36, 1.2];

// biome-ignore format: table
const trunk: readonly SmallStation[] = [
  [-0.13, 0.008, -0.01, 0.02], [-0.1, 0.045, -0.04, 0.05], [-0.03, 0.062, -0.058, 0.062],
  [0.05, 0.058, -0.055, 0.06], [0.11, 0.04, -0.035, 0.055], [0.135, 0.01, 0, 0.04],
];

export function buildFlyingSongbird(): ModelMesh {
  const mesh = new ModelMesh();
  addSmallBirdBody(mesh);
  // Thickest at the root's front edge, 0.016, and thinnest at the tip's rear corner, about 0.004.
  // The added 0.002 keeps the sheet from vanishing anywhere.
  const thickness = (u: number, v: number) => 0.014 * (1 - 0.65 * u) * (1 - 0.6 * v) + 0.002;
  // This is asked at grid points only. With three strips v is 0, 1/3, 2/3 or 1, so the rear two
  // lines are grey, as are the last two of the eight columns. Slot 1 still lets the tint act on
  // them, and null leaves the coat.
  const flightFeathers: SheetPaint = (u, v) => (v > 0.48 || u > 0.72 ? [[0.52, 0.5, 0.48], 1] : null);
  for (const side of bothSides) {
    const wing: SurfacePoint = (u, v) => {
      const scallops = 1 - 0.05 * Math.abs(Math.sin(5 * Math.PI * u)) * v;
      // The root of 1 - u^6 keeps the wing broad for most of its length and then closes it: at u =
      // 1 the chord is 0 and all the points of the tip meet. `Math.max` keeps the square root off
      // negative numbers.
      const chord = 0.135 * (1 - 0.3 * u) * Math.sqrt(Math.max(0, 1 - u ** 6)) * scallops;
      return [side * (0.02 + 0.29 * u), 0.018 + 0.022 * u - 0.006 * sineArch(v), 0.052 - 0.05 * u * u - chord * v];
    };
    addThinSheet(mesh, 7, 3, wing, thickness, { ...coatStyle(), ...wingMotion(side, 0.018) }, flightFeathers);
  }
  return mesh;
}

/** Its toes are 0.11 m below the origin. */
export function buildPerchedSongbird(): ModelMesh {
  const mesh = new ModelMesh();
  const tilt = poseTransform([0, 0, 0], 0, 0.32);
  const leg = { col: "#4a3a30" };
  addSmallBirdBody(mesh, tilt);
  for (const side of bothSides) {
    // The wing's own pose is joined with the tilt that the body takes, so the two lean together.
    const X = inTurn(poseTransform([0.05 * side, 0.026, -0.035], -0.08 * side, -0.12), tilt);
    // Noted before the wing is added, so that the darker tip is looked for in this wing and not in
    // the body.
    const wing = mesh.count;
    ell(mesh, [0, 0, 0], [0.024, 0.042, 0.105], { ...coatStyle([0.8, 0.78, 0.76]), X });
    recolourTriangles(mesh, wing, ([, , z]) => (z < -0.075 ? darken(0.62) : null));
    // The foot is given in untilted space while the top of the leg goes through `tilt`. The leg
    // thus meets the leaning body, and the toes stay level.
    const foot: Vec3 = [0.022 * side, -0.106, 0.012];
    limb(mesh, tilt([0.02 * side, -0.04, 0]), foot, 0.009, 0.006, leg, 5);
    // Three toes point ahead and the one at pi points back, since its cosine is -1.
    for (const angle of [-0.35, 0, 0.35, Math.PI]) {
      limb(mesh, foot, vecAdd(foot, [0.028 * Math.sin(angle), -0.002, 0.03 * Math.cos(angle)]), 0.005, 0.003, leg, 5);
    }
  }
  return mesh;
}

function addSmallBirdBody(mesh: ModelMesh, X?: PointMap): void {
  const plumage = (shade: Colour) => ({ ...coatStyle(shade), X });
  const breast: MarkingRule = ([, , z], [, up]) => (up < -0.2 && z > -0.08 ? [paleBreast] : null);
  // The breast rule applies to what the callback adds, so the head and tail need no exception in
  // it.
  addMarked(mesh, breast, () => addSmallBodyLoft(mesh, trunk, plumage(white), 2.1, 10));
  ell(mesh, [0, 0.048, 0.135], [0.046, 0.044, 0.05], plumage(white), 9, 7);
  ell(mesh, [0, 0.028, 0.152], [0.036, 0.026, 0.035], plumage(paleBreast), 9, 6);
  limb(mesh, [0, 0.044, 0.172], [0, 0.038, 0.222], 0.014, 0.002, { col: "#5a4a3a", X });
  for (const side of bothSides) {
    addAnimalEye(mesh, [0.035 * side, 0.06, 0.158], 0.0085, { X }, [0.6 * side, 0.4, side < 0 ? 0.6 : 0.3]);
  }
  const tail: SurfacePoint = (u, v) => {
    const roundedEnd = (0.012 * (1 - 2 * Math.abs(u - 0.5)) * Math.max(0, v - 0.7)) / 0.3;
    return [lerp(0.024, 0.046, v) * (2 * u - 1), 0.006 - 0.008 * v, -0.085 - 0.115 * v + roundedEnd];
  };
  // The tail thins from 0.016 at the root to 0.0064 at its end.
  addThinSheet(mesh, 4, 3, tail, (_, v) => 0.016 * (1 - 0.6 * v), plumage(grey(0.72)));
}
