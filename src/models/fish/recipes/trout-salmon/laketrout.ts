// The lake trout: grey-green under cream spots and worm lines, with a broad, weary head and a deeply forked tail.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise, fractalNoise } from "../../kit/noise";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import type { FinPainter } from "../../parts/fin";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { dots, finLeadingEdge, finMarking, mouthLine, troutGillLine } from "../masks";
import { addAdiposeFin } from "../trimmings";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.31, z1: 0.48, n: 2.05,
  w: [[-0.31, 0.018], [-0.2, 0.032], [0, 0.058], [0.18, 0.067], [0.33, 0.07], [0.43, 0.052], [0.48, 0.028]],
  top: [[-0.31, 0.026], [-0.2, 0.048], [0, 0.087], [0.18, 0.094], [0.33, 0.08], [0.43, 0.049], [0.48, 0.019]],
  bot: [[-0.31, 0.026], [-0.2, 0.046], [0, 0.082], [0.22, 0.082], [0.33, 0.072], [0.43, 0.05], [0.48, 0.026]],
};

export function buildLaketrout(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.03, 0.458], [0.04, 0.015, 0.042], { mat: "jaw", k: 0.012 })
    .cut([0, -0.013, 0.488], [0.032, 0.005, 0.05], { k: 0.004 })
    .mat("jaw", "#dcdccc")
    .mat("mouth", "#2e1a18")
    .paint(skin);
  // Both lids repeat colours from skin, the dark of the back and the grey-green of the flank, so a
  // change to either colour there needs the same change here.
  const lids = [eyelid([-0.1, 1, -0.2], 1.32, "#3a4842"), eyelid([0, -1, 0.15], 1.04, "#64746a")];
  addSurfaceEye(fish, 0.034, 0.386, 0.03, {
    pop: 0.6,
    iris: "#c2ab66",
    pupil: 0.44,
    irisSize: 0.7,
    look: [1, -0.02, 0.42],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { ax, y, z, h } = point;
  // The noise is read at 24 times the model's scale, so one step of noise spans about 0.042 of the
  // fish. The two masks keep the lines off the belly, with none at h 0.25 or below, and end them
  // before the snout.
  const worms =
    band(fractalNoise(24 * z + 5, 24 * y, 24 * ax, 2) - 0.5, 0.02, 0.036) *
    smoothstep(0.25, 0.55, h) *
    fadeOut(0.45, 0.47, z);
  const spots = dots(point, 0.027, 31, 0.0062, 0.008) * plateau(-0.62, -0.4, 0.35, 0.6, h) * fadeOut(0.44, 0.46, z);
  // Worm lines and spots share one cream layer through Math.max, so a spot lying on a line is not
  // painted twice: worms at 0.5 and spots at 1 give the larger of 0.425 and 0.95. The mouth line
  // comes last, at the height -0.013 where the builder makes its cut, so the two must move
  // together.
  return layered(
    "#eae8da",
    ["#64746a", smoothstep(-0.7, -0.2, h)],
    ["#3a4842", smoothstep(0.2, 0.8, h)],
    ["#e6dfb8", Math.max(0.85 * worms, 0.95 * spots)],
    ["#232c28", 0.5 * troutGillLine(point, 0.33)],
    ["#1a1410", 0.85 * mouthLine(point, -0.013, 0.16, 0.36, 0.48)],
  );
}

/**
 * Makes a painter for one fin from the first value of cellNoise: a spot of radius 0.005 is solid
 * to there and gone by 0.00675. Nothing is painted where r is 0.1 or less, which leaves that part
 * of the fin plain. The back fin and the tail pass different seeds, so their patterns differ.
 */
function paleSpots(cell: number, radius: number, seed: number): FinPainter {
  return finMarking(
    "#d8d2ac",
    ({ x, y, z, r }) =>
      0.8 * fadeOut(radius, 1.35 * radius, cellNoise(z, y, x, cell, seed)[0]) * smoothstep(0.1, 0.25, r),
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const upper = { base: "#4a5850", edge: "#6a7a70", ray: "#2a3430", rows: 8 };
  const lower = { base: "#8e7e62", edge: "#b0a07a", ray: "#5a4c36", spot: finLeadingEdge("#f2efe4", "#2a2420"),
    scallop: 0.12 };
  addTopFin(fish, 0.07, -0.1, 9, sloping(0.068, 0.046),
    { ...upper, spot: paleSpots(0.02, 0.005, 7), scallop: 0.1, sweep: 0.5 });
  addAdiposeFin(fish, -0.2, 0.038, 0.024, "#44524a", "#2e3a34");
  addBottomFin(fish, -0.13, -0.21, 6, sloping(0.058, 0.038), { ...lower, scallop: 0.1 });
  // The power curve cuts the fork deep: 0.07 at l 0, about 0.151 at 0.5 and the full 0.2 at 1 or
  // -1. It relies on l staying within -1 and 1, since a negative base with the power 1.4 gives
  // NaN.
  addTailFin(fish, -0.3, 0.024, 13, (_, l) => [0.2 - 0.13 * (1 - Math.abs(l)) ** 1.4, 0.125 * l],
    { ...upper, spot: paleSpots(0.022, 0.0055, 8), scallop: 0.06 });
  addSideFin(fish, [-0.05, 0.31], [-0.068, 0.3], 6, (t) => [0.036, -0.036 - 0.012 * t, -0.084], lower);
  addSideFin(fish, [-0.07, 0.03], [-0.074, 0], 5, () => [0.02, -0.04, -0.046], lower);
}
