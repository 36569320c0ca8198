// The golden shiner: a deep, flat, brassy minnow with a tiny upturned mouth and a lateral line that sags.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { profileCurve, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { gillEdge } from "../masks";
import { scaleCells } from "./scales";

/**
 * Heights are offsets from the body's centre line, not absolute y; skin adds midAt(z) before
 * comparing. The line dips to -0.056 at z = 0.02 and climbs to 0.034 near the gills.
 */
const lateralLine = profileCurve([
  [-0.28, 0],
  [-0.14, -0.034],
  [0.02, -0.056],
  [0.18, -0.02],
  [0.32, 0.034],
]);

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.28, z1: 0.45, n: 2.1,
  w: [
    [-0.28, 0.016], [-0.2, 0.022], [-0.05, 0.04], [0.14, 0.05],
    [0.28, 0.045], [0.38, 0.034], [0.43, 0.022], [0.45, 0.014],
  ],
  top: [
    [-0.28, 0.026], [-0.2, 0.038], [-0.05, 0.082], [0.12, 0.11],
    [0.28, 0.092], [0.38, 0.06], [0.43, 0.031], [0.45, 0.013],
  ],
  bot: [
    [-0.28, 0.026], [-0.2, 0.042], [-0.05, 0.106], [0.12, 0.14],
    [0.28, 0.108], [0.38, 0.064], [0.43, 0.034], [0.45, 0.016],
  ],
  yc: [[-0.28, 0], [0.3, 0], [0.45, 0.022]],
};

/**
 * The jaw blob and the mouth cut are tilted by similar amounts, -0.75 and -0.85, so the slit
 * follows the jaw; change one and the other needs the same turn. The painter takes the builder
 * too, since the scales and the lateral line depend on the body's width and centre line.
 */
export function buildGoldenShiner(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, 0.006, 0.445], [0.021, 0.012, 0.03], { mat: "jaw", k: 0.012, pitch: -0.75 })
    .cut([0, 0.03, 0.462], [0.015, 0.007, 0.026], { k: 0.004, pitch: -0.85 })
    .mat("jaw", "#efe2b8")
    .mat("mouth", ({ y }) => mixPaint("#3a1a10", "#a0584a", smoothstep(0.02, 0.035, y)));
  fish.paint((point) => skin(fish, point));
  const lids = [eyelid([0, 1, -0.35], 0.8, "#8a8436")];
  // Only height and z are given here, unlike the chub's eyes, whose x is worked out by hand from
  // the surface.
  addSurfaceEye(fish, 0.03, 0.375, 0.038, {
    pop: 0.72,
    iris: "#d8c070",
    pupil: 0.3,
    irisSize: 0.56,
    look: [1, 0.05, 0.42],
    lids,
  });
  addFins(fish);
  return fish;
}

/**
 * Height-based layers give the belly, flank and back colours, and narrower ones add the details.
 * The last layer draws the mouth line along y = 0.02 - 0.9(z - 0.455): 0.0425 at z = 0.43 and
 * 0.0245 at z = 0.45.
 */
function skin(fish: FishBuilder, point: SkinPoint): Rgb {
  const { y, z, h } = point;
  const scale = scaleCells(fish, point, 0.044, 10);
  // Shared by the scale shine, the scale rims and the lateral line, so all three fade out together
  // between z = 0.3 and 0.33, just short of the gill edge, and leave the head smooth.
  const scaled = fadeOut(0.3, 0.33, z);
  return layered(
    "#f6f0da",
    ["#e6e4d8", smoothstep(-0.85, -0.55, h)],
    ["#dcaa3c", smoothstep(-0.55, -0.1, h)],
    ["#6a5e24", smoothstep(0.4, 0.85, h)],
    ["#4a4a1c", 0.6 * band(h - 0.97, 0.06, 0.12)],
    [[1, 0.97, 0.8], 0.45 * 0.55 * smoothstep(0, 0.9, scale.pos) * smoothstep(-0.9, -0.3, h) * scaled],
    ["#3a3212", 0.35 * scale.rim * smoothstep(-0.85, -0.5, h) * scaled],
    ["#3a3010", 0.85 * band(y - fish.midAt(z) - lateralLine(z), 0.004, 0.0075) * smoothstep(-0.29, -0.26, z) * scaled],
    ["#2a2a10", 0.4 * gillEdge(point, 0.33, 0.035, 0.006, 0.6)],
    ["#3a2012", band(y - 0.02 + 0.9 * (z - 0.455), 0.002, 0.0045) * plateau(0.425, 0.432, 0.452, 0.458, z)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#c8a444", edge: "#f0dc9a", ray: "#8a6e20", scallop: 0.12 };
  // Options after the spread win, so this fin takes a scallop of 0.18 in place of the shared 0.12.
  addTopFin(fish, 0.02, -0.1, 9, sloping(0.1, 0.035), { ...fin, scallop: 0.18, sweep: 0.55 });
  addBottomFin(fish, -0.07, -0.21, 11, sloping(0.065, 0.025), { ...fin, sweep: 0.55 });
  // The absolute value is needed because a negative l raised to 1.2 would be NaN. The middle ray
  // is 0.07 long and the outer ones 0.21, a deep fork.
  addTailFin(fish, -0.27, 0.024, 11, (_, l) => [0.07 + 0.14 * Math.abs(l) ** 1.2, 0.12 * l], { ...fin, scallop: 0.08 });
  addSideFin(fish, [-0.05, 0.29], [-0.07, 0.28], 6, () => [0.035, -0.03, -0.07], fin);
  addSideFin(fish, [-0.11, 0.04], [-0.115, 0.01], 5, () => [0.022, -0.04, -0.05], fin);
}
