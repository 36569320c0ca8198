// The gull, flying and standing: white under a grey mantle, with black wing tips and a red spot on its yellow beak.

import { lerp } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import type { SurfacePoint } from "../../kit/facets";
import { bothSides } from "../../kit/frames";
import { ell, limb } from "../../kit/surfaces";
import type { PointMap } from "../quadruped";
import { inTurn } from "../quadruped";
import type { MarkingRule } from "./kit/markings";
import { addMarked, repaint } from "./kit/markings";
import type { SmallStation } from "./kit/pieces";
import { addAnimalEye, addSmallBodyLoft, poseTransform, wingMotion } from "./kit/pieces";
import type { SheetPaint } from "./kit/thin-sheet";
import { addThinSheet } from "./kit/thin-sheet";

/**
 * The repaints below divide by the colour a piece was built in, so both the building and the
 * marking take it from this table.
 */
const gullColours = { white: "#f1f1ec", grey: "#a3adb4", black: "#1c1d1f", beak: "#e2bf3a", legs: "#d8a090" };

// biome-ignore format: table
const trunk: readonly SmallStation[] = [
  [-0.27, 0.01, -0.02, 0.02], [-0.2, 0.06, -0.05, 0.07], [-0.08, 0.1, -0.085, 0.1],
  [0.06, 0.098, -0.085, 0.1], [0.16, 0.07, -0.05, 0.1], [0.2, 0.03, 0, 0.1],
];
const pinkLeg = { col: gullColours.legs };

/**
 * The body goes in without a pose, so it flies level, with the legs trailing back under the tail.
 */
export function buildFlyingGull(): ModelMesh {
  const mesh = new ModelMesh();
  addGullBody(mesh);
  // Thins outward and toward the trailing edge, from 0.027 at the root's front to about 0.0055 at
  // the tip's back. The 0.003 keeps it from vanishing.
  const thickness = (u: number, v: number) => 0.024 * (1 - 0.7 * u) * (1 - 0.65 * v) + 0.003;
  for (const side of bothSides) {
    // The pivot height 0.03 equals the height `spreadWingPoint` gives at u = 0, so the wing hinges
    // at its root.
    const style = { col: gullColours.grey, ...wingMotion(side, 0.03) };
    addThinSheet(mesh, 10, 3, (u, v) => spreadWingPoint(side, u, v), thickness, style, spreadWingPaint);
    limb(mesh, [0.03 * side, -0.06, -0.08], [0.032 * side, -0.06, -0.2], 0.013, 0.01, pinkLeg);
    ell(mesh, [0.032 * side, -0.058, -0.22], [0.018, 0.006, 0.025], pinkLeg, 8, 4);
  }
  return mesh;
}

/** It rises to the wrist, and from there droops and sweeps back. */
function spreadWingPoint(side: number, u: number, v: number): Vec3 {
  const wrist = 0.42;
  const hand = Math.max(0, u - wrist) / (1 - wrist);
  // From 0.03 at the root it climbs to 0.10 at the wrist, then falls to 0.01 at the tip. `hand`
  // stays 0 up to the wrist, so the droop and the sweep both start there.
  const height = 0.03 + 0.07 * Math.sin((Math.min(1, u / wrist) * Math.PI) / 2) - 0.09 * hand ** 1.4;
  // Rounds off the last fifth of the wing: the chord keeps about 89% at u = 0.9 and 15% at the
  // very end. The inner maximum stops a rounding error from putting a negative number under the
  // root.
  const tip = u > 0.8 ? 0.85 * Math.sqrt(Math.max(0, 1 - ((u - 0.8) / 0.2) ** 2)) + 0.15 : 1;
  return [side * (0.05 + 0.68 * u), height, 0.11 - 0.03 * u - 0.16 * hand ** 1.2 - (0.21 - 0.12 * u) * tip * v];
}

function spreadWingPaint(u: number, v: number): ReturnType<SheetPaint> {
  // The tip is decided first, so the white trailing edge applies only inward of 0.76.
  if (u > 0.76) return [u > 0.9 && v > 0.25 && v < 0.75 ? gullColours.white : gullColours.black, 0];
  return v > 0.86 ? [gullColours.white, 0] : null;
}

/** Its feet are 0.28 m below the origin. */
export function buildStandingGull(): ModelMesh {
  const mesh = new ModelMesh();
  // Leans the body nose up by 0.12 radians and lowers it by 0.035.
  const stance = poseTransform([0, -0.035, 0], 0, 0.12);
  addGullBody(mesh, stance);
  for (const side of bothSides) {
    addFoldedWing(mesh, side, stance);
    // Only the hip goes through the stance. The ankle and the web are given directly, so the feet
    // stay flat and in place if the lean changes.
    limb(mesh, stance([0.04 * side, -0.07, 0.01]), [0.045 * side, -0.272, 0.02], 0.014, 0.01, pinkLeg);
    const web: SurfacePoint = (u, v) => [
      0.045 * side + lerp(-0.03, 0.03, u) * v,
      -0.276,
      0.01 + 0.065 * v - 0.012 * Math.abs(u - 0.5) * v,
    ];
    addThinSheet(mesh, 3, 3, web, 0.008, pinkLeg);
  }
  return mesh;
}

function addFoldedWing(mesh: ModelMesh, side: number, stance: PointMap): void {
  // Sets the wing against the body first and then leans it with the body, so it stays attached in
  // any stance.
  const X = inTurn(poseTransform([0.074 * side, 0.052, -0.06], -0.06 * side, -0.06), stance);
  const underside: MarkingRule = (_, [, up]) => (up < -0.3 ? repaint(gullColours.grey, gullColours.white) : null);
  addMarked(mesh, underside, () => ell(mesh, [0, 0, 0], [0.04, 0.062, 0.2], { col: gullColours.grey, X }));
  // These points are already in body space, so they take the stance alone. The two tips narrow and
  // draw in to x 0.005 each side, ending at z -0.38, just beyond the tail.
  const tip: SurfacePoint = (u, v) => [
    lerp(-0.026, 0.026, u) * (1 - 0.7 * v) + side * (0.04 - 0.035 * v),
    0.06 - 0.012 * v,
    -0.18 - 0.2 * v,
  ];
  const spots: SheetPaint = (u, v) => (v > 0.82 && v < 0.94 && u > 0.2 && u < 0.8 ? [gullColours.white, 0] : null);
  // With eight rows, one of them falls on the spots.
  addThinSheet(mesh, 3, 8, tip, 0.014, { col: gullColours.black, X: stance }, spots);
}

function addGullBody(mesh: ModelMesh, X?: PointMap): void {
  const plumage = { col: gullColours.white, X };
  const beak = { col: gullColours.beak, X };
  const mantle: MarkingRule = ([, , z], [, up]) =>
    up > 0.55 && z > -0.22 && z < 0.12 ? repaint(gullColours.white, gullColours.grey) : null;
  // Only the loft is wrapped, so the head, neck and tail added afterwards stay white even where
  // they face up.
  addMarked(mesh, mantle, () => addSmallBodyLoft(mesh, trunk, plumage, 2.2, 11));
  ell(mesh, [0, 0.11, 0.24], [0.062, 0.062, 0.075], plumage);
  limb(mesh, [0, 0.1, 0.17], [0, 0.11, 0.22], 0.06, 0.058, plumage);
  limb(mesh, [0, 0.1, 0.3], [0, 0.093, 0.4], 0.02, 0.011, beak);
  ell(mesh, [0, 0.088, 0.387], [0.009, 0.01, 0.009], beak, 7, 5);
  ell(mesh, [0, 0.083, 0.372], [0.0095, 0.008, 0.008], { col: "#c23a2a", X }, 8, 6);
  for (const side of bothSides) {
    ell(mesh, [0.047 * side, 0.128, 0.268], [0.012, 0.012, 0.012], { col: "#e8dca0", X }, 8, 6);
    // The dark ball sits slightly further out than the pale one and is about half its size, which
    // leaves a pale ring around it.
    addAnimalEye(mesh, [0.054 * side, 0.129, 0.272], 0.0065, { X }, [0.7 * side, 0.4, 0.4]);
  }
  const tail: SurfacePoint = (u, v) => [
    lerp(0.05, 0.07, v) * (2 * u - 1),
    0.01 - 0.01 * v,
    -0.2 - 0.17 * v + 0.02 * Math.abs(u - 0.5) * v,
  ];
  addThinSheet(mesh, 4, 3, tail, 0.012, plumage);
}
