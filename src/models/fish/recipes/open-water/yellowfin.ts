// The yellowfin tuna: navy over silver with a gold stripe between, two long yellow sickles and yellow finlets.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import type { FishBuildOptions } from "../../kit/look";
import { band, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { gillEdge } from "../masks";
import { addFinlets, addKeel, forkedTailRays } from "./cruisers";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.3, z1: 0.45, n: 2.05,
  w: [
    [-0.3, 0.014], [-0.24, 0.022], [-0.12, 0.052], [0.04, 0.079],
    [0.18, 0.084], [0.31, 0.07], [0.4, 0.045], [0.45, 0.018],
  ],
  top: [
    [-0.3, 0.018], [-0.24, 0.028], [-0.12, 0.069], [0.04, 0.105],
    [0.16, 0.112], [0.31, 0.086], [0.4, 0.049], [0.45, 0.015],
  ],
  bot: [
    [-0.3, 0.018], [-0.24, 0.027], [-0.12, 0.068], [0.04, 0.11],
    [0.16, 0.11], [0.31, 0.083], [0.4, 0.048], [0.45, 0.018],
  ],
};

export function buildYellowfin(options: FishBuildOptions): FishBuilder {
  // The mouth cut is centred at z = 0.455, just ahead of the body's end at 0.45, so it breaks
  // through the front of the snout instead of leaving a closed pocket.
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.026, 0.42], [0.034, 0.014, 0.05], { mat: "jaw", k: 0.012, pitch: -0.12 })
    .cut([0, -0.013, 0.455], [0.026, 0.006, 0.05], { k: 0.004, pitch: -0.1 })
    .mat("mouth", "#2a1418")
    .mat("jaw", "#e6eaee")
    .mat("keel", "#1a2440")
    .paint(skin);
  addKeel(fish, -0.27, 0.028, 0.03);
  // The lower lid has the same silver as the second layer in `skin`, so it merges with the cheek;
  // change the two together.
  const lids = [eyelid([0.3, 1, -0.25], 1.1, "#1c2c60"), eyelid([0.2, -1, 0.1], 1.25, "#c8d0dc")];
  addSurfaceEye(fish, 0.022, 0.372, 0.029, {
    pop: 0.6,
    iris: "#c0b070",
    pupil: 0.44,
    irisSize: 0.66,
    look: [1, 0.04, 0.45],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { y, z, h } = point;
  // Three factors make rows of short dashes. The first gives upright lines about 0.021 apart in z,
  // the second breaks them at steps of about 0.012 in y, and the third fades them by height: full
  // strength from h = -0.65 to -0.15, nothing below -0.95 or above 0.15.
  const marks =
    band(Math.sin(150 * z), 0.15, 0.4) *
    band(Math.sin(260 * y), 0.5, 0.9) *
    smoothstep(-0.75, -0.45, -Math.abs(h + 0.4) - 0.2);
  // The gold stripe comes after the blues, so it lies over their lower edge. Its centre is at h =
  // 0.13 along the rear body and sinks to 0.07 by z = 0.35, which bends it down towards the head.
  return layered(
    "#f2f4f4",
    ["#c8d0dc", smoothstep(-0.7, -0.1, h)],
    ["#3a5aa0", smoothstep(0.05, 0.3, h)],
    ["#18265a", smoothstep(0.3, 0.62, h)],
    [
      "#f2c22e",
      0.95 * band(h - 0.13 + 0.06 * smoothstep(0.1, 0.35, z), 0.06, 0.13) * plateau(-0.26, -0.18, 0.36, 0.4, z),
    ],
    ["#ffffff", 0.55 * marks * plateau(-0.15, -0.1, 0.18, 0.22, z)],
    ["#101a3a", 0.5 * gillEdge(point, 0.34)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const sickle = { base: "#e8b820", edge: "#f8d850", ray: "#a07810", fade: 0.9, scallop: 0.02 };
  const finlet = { base: "#f0c020", edge: "#ffe060", band: "#1a1a1a", edgeBand: 0.25 };
  addTopFin(fish, 0.13, 0, 9, (t) => 0.02 + 0.05 * (1 - t) ** 1.4,
    { base: "#2a3a68", edge: "#8a8a60", ray: "#141e3c", scallop: 0.15, sweep: 0.4 });
  // The power of 2.6 draws the fin out into a thin blade: 0.208 at t = 0, about 0.049 halfway and
  // 0.018 at t = 1. The fin below uses the same curve with slightly smaller numbers, so the two
  // sickles match.
  addTopFin(fish, -0.01, -0.09, 7, (t) => 0.018 + 0.19 * (1 - t) ** 2.6, { ...sickle, sweep: 1 });
  addFinlets(fish, -0.12, -0.255, 8, 0.022, finlet);
  addBottomFin(fish, -0.03, -0.1, 7, (t) => 0.016 + 0.17 * (1 - t) ** 2.6, { ...sickle, sweep: 1.05 });
  addFinlets(fish, -0.13, -0.255, 7, 0.02, finlet, -1);
  addTailFin(fish, -0.295, 0.02, 13, forkedTailRays(0.175, 0.11),
    { base: "#1c2a58", edge: "#3a4e84", ray: "#101838", scallop: 0.03, rayMix: 0.12 });
  // The first ray reaches back 0.2 and the last only 0.1, which gives a long pointed fin that
  // trails along the flank.
  addSideFin(fish, [0.004, 0.29], [-0.01, 0.278], 6, (t) => [0.035 - 0.01 * t, -0.03 - 0.005 * t, -0.2 + 0.1 * t],
    { base: "#2a3a66", edge: "#5a6a98", ray: "#141e3c", scallop: 0.05, inset: 0.008 });
  addSideFin(fish, [-0.075, 0.22], [-0.08, 0.205], 4, () => [0.015, -0.035, -0.04],
    { base: "#b0b8c4", edge: "#e0e4ea", scallop: 0.1 });
}
