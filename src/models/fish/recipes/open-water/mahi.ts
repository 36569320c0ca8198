// The mahi-mahi: green and gold with blue spots, a forehead like a wall, and a blue crest from there to the tail.

import type { Rgb } from "../../../../core/colour";
import { lerp, smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { hump } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { dots } from "../masks";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.28, z1: 0.43, n: 2.2,
  w: [
    [-0.28, 0.012], [-0.2, 0.019], [0, 0.037], [0.15, 0.046],
    [0.3, 0.05], [0.38, 0.045], [0.415, 0.036], [0.43, 0.024],
  ],
  top: [
    [-0.28, 0.017], [-0.2, 0.032], [0, 0.077], [0.15, 0.108],
    [0.3, 0.12], [0.38, 0.085], [0.415, 0.058], [0.43, 0.036],
  ],
  bot: [
    [-0.28, 0.017], [-0.2, 0.029], [0, 0.066], [0.15, 0.078],
    [0.3, 0.07], [0.38, 0.05], [0.415, 0.036], [0.43, 0.024],
  ],
  yc: [[-0.28, 0], [0.2, 0], [0.43, -0.02]],
};

export function buildMahi(options: FishBuildOptions): FishBuilder {
  // The first blob names no material and raises the forehead to about y 0.13, well above the
  // outline there. Its wide blend of 0.045 hides the join. The mouth is cut last, once the jaw is
  // in place.
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, 0.07, 0.385], [0.042, 0.062, 0.055], { k: 0.045 })
    .blob([0, -0.042, 0.43], [0.03, 0.014, 0.04], { mat: "jaw", k: 0.012, pitch: -0.1 })
    .cut([0, -0.03, 0.46], [0.024, 0.006, 0.04], { k: 0.004 })
    .mat("mouth", "#3a1a14")
    .mat("jaw", "#f2e6a8")
    .paint(skin);
  const lids = [eyelid([0.3, 1, -0.45], 1.18, "#1a8a5a")];
  addSurfaceEye(fish, 0.012, 0.385, 0.03, {
    pop: 0.66,
    iris: "#e0b020",
    pupil: 0.42,
    irisSize: 0.66,
    look: [1, 0.08, 0.45],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  // At z 0.38 and beyond, height is plain y on its own scale: y 0.065 gives 0.5 and y 0.125 gives
  // 1. Up to z 0.3 it equals h, and at 0.34 it is an even mix, so the colours run on without a
  // seam.
  const { y, z, h } = point;
  // The forehead stands far above the trunk's outline, so the head is painted by plain height.
  const height = lerp(h, (y - 0.005) / 0.12, smoothstep(0.3, 0.38, z));
  // The greens and the spots go by height, not h, or they would break off at the forehead. The
  // dark streak passes y 0.012 at z 0.38, next to the eye's centre at 0.385, and climbs forward;
  // move it with the eye.
  return layered(
    "#f8ecb0",
    ["#f2cc30", smoothstep(-0.8, -0.3, height)],
    ["#b8d040", smoothstep(-0.05, 0.3, height)],
    ["#20a860", smoothstep(0.3, 0.6, height)],
    ["#1a8a9a", smoothstep(0.8, 1, height) * fadeOut(0.3, 0.36, z)],
    [
      "#2a78d8",
      dots(point, 0.026, 6, 0.0045, 0.0065, 0.75) *
        plateau(-0.6, -0.4, 0.7, 0.85, height) *
        plateau(-0.25, -0.2, 0.3, 0.33, z),
    ],
    ["#1a3a2a", 0.6 * band(y - 0.012 - 0.35 * (z - 0.38), 0.006, 0.012) * plateau(0.34, 0.36, 0.41, 0.43, z)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const long = { scallop: 0.05, sweep: 0.5, rayMix: 0.25 };
  // The last term adds 0.02 at the very front and is gone by t 0.12, so the crest starts tall on
  // the forehead. The clamp takes hold at t 0.727, and from there the hump's share of the height
  // stays at its end value.
  addTopFin(fish, 0.36, -0.235, 26, (t) => 0.02 + 0.06 * hump(Math.min(1,
    0.2 + 1.1 * t)) * (1 - 0.35 * t) + 0.02 * fadeOut(0, 0.12, t),
    { ...long, base: "#1c6aa0", edge: "#40a0e0", ray: "#0e3a60", fade: 0.9 });
  // Ends at -0.235 like the crest, so the two fins stop level before the tail.
  addBottomFin(fish, -0.02, -0.235, 14, (t) => 0.02 + 0.045 * hump(Math.min(1, 0.25 + t)) * (1 - 0.3 * t),
    { ...long, base: "#e0c840", edge: "#f8e070", ray: "#a88a10" });
  // The tips reach 0.22 against 0.05 in the middle. Math.abs is needed because a negative l under
  // a fractional power is NaN.
  addTailFin(fish, -0.275, 0.014, 13, (_, l) => [0.05 + 0.17 * Math.abs(l) ** 1.3, 0.15 * l],
    { base: "#8ab830", edge: "#e0d040", ray: "#4a7018", scallop: 0.04 });
  addSideFin(fish, [-0.02, 0.3], [-0.035, 0.29], 6, (t) => [0.03, -0.02 - 0.01 * t, -0.08],
    { base: "#d8c040", edge: "#80b0e0", ray: "#907010", scallop: 0.1, inset: 0.008 });
  addSideFin(fish, [-0.07, 0.25], [-0.075, 0.23], 5, () => [0.018, -0.045, -0.04],
    { base: "#e8d060", edge: "#f8f0a8", scallop: 0.1 });
}
