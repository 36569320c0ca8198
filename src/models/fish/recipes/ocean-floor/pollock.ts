// The pollock: a trim green cod with a straight pale line, a forked tail, a jutting jaw and a scar on one cheek.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { hump } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { band, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addTailFin, addTopFin } from "../../placing";
import { mottling } from "../masks";
import { addProbedEye, bodyPaintAt } from "../probes";
import { addLateralRidge, codGillLine, roundedFin } from "./codfishes";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.3, z1: 0.47, n: 2.1,
  w: [[-0.3, 0.016], [-0.18, 0.033], [0, 0.06], [0.18, 0.068], [0.33, 0.059], [0.42, 0.042], [0.47, 0.022]],
  top: [[-0.3, 0.023], [-0.18, 0.046], [0, 0.084], [0.16, 0.094], [0.33, 0.079], [0.42, 0.05], [0.47, 0.021]],
  bot: [[-0.3, 0.023], [-0.18, 0.044], [0, 0.079], [0.18, 0.086], [0.33, 0.071], [0.42, 0.047], [0.47, 0.024]],
};

/**
 * The fish is stored before it is painted because skin reads the body's profile through it. The
 * lids come later still, since they sample that paint. The jaw blob reaches to z = 0.498, beyond
 * the outline's end at 0.47, and this makes the lower jaw jut.
 */
export function buildPollock(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.03, 0.458], [0.036, 0.016, 0.04], { mat: "jaw", k: 0.014, pitch: 0.12 })
    .cut([0, -0.014, 0.475], [0.032, 0.006, 0.045], { k: 0.005 })
    .blob([0.03, 0.03, 0.38], [0.03, 0.03, 0.045], { k: 0.03, mirror: true })
    .mat("jaw", "#d0d8cc")
    .mat("mouth", "#2e1a16");
  fish.paint((point) => skin(fish, point));
  // The constant 0.3 is the same factor that skin uses for its pale band, so that the raised ridge
  // and the painted glow run along one line. Change one and the other has to follow.
  addLateralRidge(fish, -0.26, 0.32, () => 0.3, 0.0042, "#e6ecd8");
  // Each lid takes the colour of the skin beside it: the upper is sampled at y = 0.06, near the
  // top edge of the eye, the lower at -0.01, beneath its bottom edge at 0.007. A single colour
  // would not do, as the flank darkens upwards.
  const lids = [
    eyelid([0.15, 1, 0.75], 1.1, bodyPaintAt(fish, [0.05, 0.06, 0.39])),
    eyelid([0, -1, 0.25], 1.2, bodyPaintAt(fish, [0.05, -0.01, 0.39])),
  ];
  addProbedEye(fish, 0.034, 0.39, 0.027, {
    pop: 0.58,
    iris: "#c8c890",
    pupil: 0.4,
    irisSize: 0.66,
    look: [1, 0.04, 0.42],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(fish: FishBuilder, point: SkinPoint): Rgb {
  const { x, y, z, h } = point;
  // Tones run from the pale belly to the dark back, with the markings over them. The band is wider
  // and longer than the ridge: it fades out between -0.24 and -0.27 behind, and between 0.32 and
  // 0.34 in front, so the ridge's ends do not look cut off.
  return layered(
    "#e6ece6",
    ["#c8ccbc", smoothstep(-0.75, -0.35, h)],
    ["#8a9274", smoothstep(-0.25, 0.2, h)],
    ["#3a4430", smoothstep(0.28, 0.75, h)],
    ["#223428", 0.3 * mottling(point, 18, 0.45, 0.75) * smoothstep(0.1, 0.6, h)],
    ["#eef2de", 0.35 * band(y - 0.3 * fish.B.T(z), 0.004, 0.016) * plateau(-0.27, -0.24, 0.32, 0.34, z)],
    ["#1c2a22", 0.4 * codGillLine(point, 0.335)],
    ["#d8ccb8", x > 0 ? band(y + 0.005 - 0.75 * (z - 0.35), 0.0025, 0.005) * plateau(0.315, 0.325, 0.36, 0.37, z) : 0],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // Two palettes, dark for the fins of the back, tail and shoulder, pale for those beneath. A
  // value written after the spread overrides the shared one, as the scallop of the first top fin
  // does.
  const upper = { base: "#3e5036", edge: "#74845e", ray: "#1e2a18", scallop: 0.12 };
  const lower = { base: "#9aa088", edge: "#d0d4c0", ray: "#56604a", scallop: 0.12 };
  // The three top fins leave bare back between them, from 0.1 to 0.06 and from -0.1 to -0.14. The
  // lower pair ends at the same stations, so keep the upper and lower rows in step when moving
  // one.
  addTopFin(fish, 0.22, 0.1, 8, (t) => 0.03 + 0.05 * hump(0.15 + 0.75 * t), { ...upper, scallop: 0.15, sweep: 0.35 });
  addTopFin(fish, 0.06, -0.1, 10, roundedFin(0.035, 0.03, 0.7), { ...upper, sweep: 0.4 });
  addTopFin(fish, -0.14, -0.235, 7, roundedFin(0.035, 0.02), upper);
  addBottomFin(fish, 0.06, -0.1, 9, roundedFin(0.03, 0.025), lower);
  addBottomFin(fish, -0.14, -0.235, 7, roundedFin(0.028, 0.02), lower);
  // Rays grow from 0.09 in the middle to 0.17 at the edges, nearly double, and this cuts the fork.
  // The root at -0.29 lies inside the body's end at -0.3.
  addTailFin(fish, -0.29, 0.022, 11, (_, l) => [0.09 + 0.08 * Math.abs(l), 0.11 * l], { ...upper, scallop: 0.08 });
  addSideFin(fish, [-0.005, 0.3], [-0.03, 0.29], 6, (t) => [0.03, -0.018 - 0.01 * t, -0.08],
    { ...upper, scallop: 0.14 });
  // Roots are given as y and z, and the constant tip offset makes all four rays parallel, unlike
  // the fin above, whose tips drop lower with t.
  addSideFin(fish, [-0.07, 0.35], [-0.078, 0.335], 4, () => [0.015, -0.04, -0.035], { ...lower, scallop: 0.14 });
}
