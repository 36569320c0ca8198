// The cod: pot-bellied and freckled, with three dorsals, a pale arched line, an overbite and a goatee.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { hump } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise } from "../../kit/noise";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBarbel, addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { finMarking, mottling } from "../masks";
import { bodyPaintAt } from "../probes";
import { addLateralRidge, codGillLine, roundedFin } from "./codfishes";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.29, z1: 0.46, n: 2.1,
  w: [[-0.29, 0.017], [-0.18, 0.034], [0, 0.066], [0.18, 0.08], [0.32, 0.073], [0.41, 0.057], [0.46, 0.038]],
  top: [[-0.29, 0.026], [-0.18, 0.048], [0, 0.092], [0.16, 0.108], [0.32, 0.088], [0.41, 0.056], [0.46, 0.022]],
  bot: [[-0.29, 0.026], [-0.18, 0.044], [0, 0.086], [0.18, 0.104], [0.32, 0.082], [0.41, 0.058], [0.46, 0.032]],
};

/**
 * The upper lip reaches z = 0.452 + 0.05 = 0.502, while the jaw, before its slight tilt, ends at
 * 0.476; that difference makes the overbite. Paint has to be set before the lids are made, because
 * their colours are sampled from it. In this way the lids keep matching if the skin colours
 * change.
 */
export function buildCod(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.004, 0.452], [0.05, 0.024, 0.05], { mat: "lipU", k: 0.016 })
    .blob([0, -0.042, 0.428], [0.043, 0.018, 0.048], { mat: "jaw", k: 0.016, pitch: -0.12 })
    .cut([0, -0.026, 0.47], [0.038, 0.008, 0.05], { k: 0.006 })
    .mat("lipU", "#6e6644")
    .mat("jaw", "#e2d8b8")
    .mat("mouth", "#3a1c16");
  fish.paint((point) => skin(fish, point));
  addRidgeAndBarbel(fish);
  const lids = [
    eyelid([0, 1, -0.22], 1.2, bodyPaintAt(fish, [0.05, 0.08, 0.375])),
    eyelid([0.1, -1, 0.1], 1.05, bodyPaintAt(fish, [0.05, 0.01, 0.375])),
  ];
  addSurfaceEye(fish, 0.045, 0.375, 0.031, {
    pop: 0.6,
    iris: "#b89a4a",
    pupil: 0.46,
    irisSize: 0.7,
    look: [1, 0.06, 0.38],
    lids,
  });
  addFins(fish);
  return fish;
}

/**
 * The pale line is painted at the same height as the raised ridge, since both use lateralLine. Its
 * soft edge reaches 0.016 from the centre, wider than the ridge's radius of 0.0042, so the ridge
 * blends into the flank.
 */
function skin(fish: FishBuilder, point: SkinPoint): Rgb {
  const { ax, y, z, h } = point;
  const [spot, , kind] = cellNoise(z, y, ax, 0.017, 3);
  // The cell's own value sets the freckle's radius, so sizes vary from one to the next. Freckles
  // also fade out on the pale belly and ahead of z = 0.36.
  const radius = 0.0035 + 0.003 * kind;
  return layered(
    "#eee8d8",
    ["#a49a68", smoothstep(-0.55, -0.15, h)],
    ["#5e5836", smoothstep(0.15, 0.8, h)],
    ["#4e4a2c", 0.3 * mottling(point, 14, 0.45, 0.7) * smoothstep(-0.1, 0.4, h)],
    ["#3a3620", 0.7 * fadeOut(radius, radius + 0.003, spot) * smoothstep(-0.4, -0.1, h) * fadeOut(0.36, 0.4, z)],
    ["#efe8c8", 0.35 * band(y - fish.B.T(z) * lateralLine(z), 0.004, 0.016) * plateau(-0.27, -0.24, 0.31, 0.33, z)],
    ["#3a3620", 0.35 * codGillLine(point, 0.325)],
  );
}

/**
 * Gives a share of the back's height, not a length, so callers multiply it by B.T(z). It is 0.36
 * near the tail, 0.56 from z = 0.12 to 0.22, and 0.36 again at 0.32. Where the back is 0.108 high,
 * the arch runs about 0.06 above the centre line.
 */
function lateralLine(z: number): number {
  return 0.36 + 0.2 * plateau(-0.05, 0.12, 0.22, 0.32, z);
}

// biome-ignore format: one a row
function addRidgeAndBarbel(fish: FishBuilder): void {
  addLateralRidge(fish, -0.26, 0.31, lateralLine, 0.0042, "#ece4c0");
  // The barbel hangs on the centre plane at x = 0, so mirroring is off; a mirrored copy would lie
  // exactly on top of it.
  addBarbel(fish, [[0, -0.056, 0.44], [0, -0.078, 0.445], [0, -0.094, 0.428]], 0.0045, 0.0018, "#d8cca0",
    { mirror: false });
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // Same kind of noise as the body's freckles, but with one fixed dot size.
  const spot = finMarking("#3a3620", ({ x, y, z }) => 0.55 * fadeOut(0.003, 0.005, cellNoise(z, y, x, 0.016, 13)[0]));
  const fin = { base: "#6e6844", edge: "#a09a70", ray: "#3e3a22", spot, scallop: 0.12 };
  // The hump is sampled from 0.12 to 0.92 instead of evenly about its middle, so the peak falls
  // slightly ahead of the fin's centre.
  addTopFin(fish, 0.22, 0.1, 8, (t) => 0.035 + 0.055 * hump(0.12 + 0.8 * t), { ...fin, scallop: 0.15, sweep: 0.3 });
  addTopFin(fish, 0.06, -0.09, 9, roundedFin(0.04, 0.03), { ...fin, sweep: 0.35 });
  addTopFin(fish, -0.13, -0.23, 7, roundedFin(0.035, 0.025), { ...fin, sweep: 0.4 });
  addBottomFin(fish, 0.05, -0.1, 8, roundedFin(0.035, 0.025), fin);
  // Spans the same z range as the third top fin, so the two face each other across the tail stem.
  addBottomFin(fish, -0.13, -0.23, 7, roundedFin(0.03, 0.022), fin);
  // The edge rays are only 0.014 longer than the middle one, so the tail ends almost square.
  addTailFin(fish, -0.285, 0.026, 11, (_, l) => [0.15 + 0.014 * l * l, 0.1 * l], { ...fin, scallop: 0.1 });
  addSideFin(fish, [-0.005, 0.29], [-0.035, 0.28], 6, (t) => [0.035, -0.02 - 0.012 * t, -0.085],
    { ...fin, scallop: 0.14 });
  // These fins are rooted at z = 0.345, ahead of the larger pair at 0.29, which puts them under
  // the throat.
  addSideFin(fish, [-0.075, 0.345], [-0.085, 0.33], 4, () => [0.018, -0.045, -0.04], { ...fin, scallop: 0.14 });
}
