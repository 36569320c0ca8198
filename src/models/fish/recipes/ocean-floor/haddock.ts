// The haddock: lilac grey with a black lateral line, a thumbprint on its shoulder and a tall, pointed first dorsal.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { hump } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBarbel, addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { bodyPaintAt } from "../probes";
import { addLateralRidge, codGillLine, roundedFin } from "./codfishes";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.29, z1: 0.46, n: 2.1,
  w: [[-0.29, 0.016], [-0.18, 0.031], [0, 0.059], [0.18, 0.07], [0.32, 0.063], [0.41, 0.049], [0.46, 0.031]],
  top: [[-0.29, 0.023], [-0.18, 0.044], [0, 0.085], [0.16, 0.102], [0.32, 0.084], [0.41, 0.052], [0.46, 0.019]],
  bot: [[-0.29, 0.023], [-0.18, 0.041], [0, 0.078], [0.18, 0.09], [0.32, 0.075], [0.41, 0.052], [0.46, 0.028]],
};

/**
 * The skin must be set before the eyelid is made, since the lid takes its colour from the painted
 * body. Ridge, eye and fins are then added to the finished shape.
 */
export function buildHaddock(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.006, 0.45], [0.042, 0.02, 0.045], { mat: "lipU", k: 0.014 })
    .blob([0, -0.036, 0.43], [0.036, 0.016, 0.04], { mat: "jaw", k: 0.014, pitch: -0.1 })
    .cut([0, -0.022, 0.465], [0.03, 0.006, 0.04], { k: 0.005 })
    .mat("lipU", "#5a5a64")
    .mat("jaw", "#e6e6ea")
    .mat("mouth", "#3a1c1c")
    .paint(skin);
  addRidgeAndBarbel(fish);
  // The colour is read at y = 0.075, just above the eye's upper edge at 0.042 + 0.029 = 0.071, so
  // the lid blends into the skin around it and follows any change to the paint.
  const lids = [eyelid([0, 1, 0.05], 1.26, bodyPaintAt(fish, [0.05, 0.075, 0.375]))];
  addSurfaceEye(fish, 0.042, 0.375, 0.029, {
    pop: 0.62,
    iris: "#c8c0a0",
    pupil: 0.44,
    irisSize: 0.66,
    look: [1, 0.08, 0.38],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { y, z, h } = point;
  // The first three tones climb from belly to back by h, and the marks come after so that they lie
  // on top. The thumbprint is an ellipse around z = 0.232, y = 0.008: scaled by 0.032 along the
  // body, it is solid out to about 0.019 from its centre and gone at 0.038.
  return layered(
    "#eeeef0",
    ["#a4a4ac", smoothstep(-0.6, -0.15, h)],
    ["#4a4854", smoothstep(0.25, 0.85, h)],
    ["#c8c4d0", 0.25 * plateau(-0.2, 0.1, 0.2, 0.5, h)],
    ["#18181c", fadeOut(0.6, 1.2, Math.hypot((z - 0.232) / 0.032, (y - 0.008) / 0.03))],
    ["#26242c", 0.4 * codGillLine(point, 0.325)],
  );
}

// biome-ignore format: one a row
function addRidgeAndBarbel(fish: FishBuilder): void {
  // The ridge is not level: its height value rises from 0.36 to 0.56 between z = -0.05 and 0.12,
  // holds to 0.24 and sinks again towards the head, which gives the line its arch over the
  // shoulder.
  addLateralRidge(fish, -0.26, 0.31, (z) => 0.36 + 0.2 * plateau(-0.05, 0.12, 0.24, 0.32, z), 0.0045, "#1c1c22");
  // The barbel hangs on the midline at x = 0, so mirroring is turned off; a mirrored copy would
  // lie in the very same place.
  addBarbel(fish, [[0, -0.05, 0.435], [0, -0.064, 0.438], [0, -0.074, 0.428]], 0.003, 0.0014, "#d8d8dc",
    { mirror: false });
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const upper = { base: "#4a4854", edge: "#77758a", ray: "#26242c", scallop: 0.12 };
  const lower = { base: "#9a98a4", edge: "#d8d6de", ray: "#5a5864", scallop: 0.12 };
  // Halving the clamped value lets the argument of hump climb from 0.075 to 0.5 and stop there
  // once t passes about 0.53. From then on only the last factor acts, bringing the peak term down
  // to a quarter of its strength at t = 1. That makes a steep front and a long slope behind.
  addTopFin(fish, 0.22, 0.1, 8, (t) => 0.03 + 0.12 * hump(Math.min(1, 0.15 + 1.6 * t) / 2) ** 2 * (1 - 0.75 * t),
    { ...upper, scallop: 0.18, sweep: 0.3 });
  addTopFin(fish, 0.06, -0.1, 10, roundedFin(0.035, 0.03, 0.7), { ...upper, sweep: 0.4 });
  addTopFin(fish, -0.14, -0.23, 7, roundedFin(0.035, 0.02), upper);
  addBottomFin(fish, 0.05, -0.1, 9, roundedFin(0.03, 0.03), lower);
  addBottomFin(fish, -0.14, -0.23, 7, roundedFin(0.028, 0.02), lower);
  // The rays measure 0.115 in the middle and 0.16 at the outer edges, so the tail is notched.
  // Options written after the spread replace those of the palette, here the scallop.
  addTailFin(fish, -0.285, 0.022, 11, (_, l) => [0.115 + 0.045 * Math.abs(l), 0.105 * l], { ...upper, scallop: 0.08 });
  // The two pairs are the y and z of the first and last root, and the function gives each tip as
  // an offset from its root: outward, a little down, and 0.08 back.
  addSideFin(fish, [-0.005, 0.29], [-0.03, 0.28], 6, (t) => [0.03, -0.018 - 0.01 * t, -0.08],
    { ...upper, scallop: 0.14 });
  addSideFin(fish, [-0.07, 0.34], [-0.078, 0.325], 4, () => [0.015, -0.04, -0.035], { ...lower, scallop: 0.14 });
}
