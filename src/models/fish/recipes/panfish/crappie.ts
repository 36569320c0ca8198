// The black crappie: a speckled silver plate between two sails, with a hollow forehead and a startled, upturned mouth.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { hump } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise, fractalNoise } from "../../kit/noise";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { finMarking } from "../masks";
import { addGillFlap, panfishGillLine } from "./sunfish";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.27, z1: 0.43, n: 2.05,
  w: [[-0.27, 0.02], [-0.15, 0.032], [0, 0.05], [0.1, 0.054], [0.25, 0.053], [0.36, 0.05], [0.43, 0.03]],
  top: [
    [-0.27, 0.03], [-0.2, 0.06], [-0.1, 0.148], [0.02, 0.198], [0.12, 0.178],
    [0.22, 0.125], [0.28, 0.09], [0.34, 0.066], [0.39, 0.05], [0.43, 0.036],
  ],
  bot: [
    [-0.27, 0.03], [-0.2, 0.056], [-0.1, 0.132], [0.02, 0.178], [0.12, 0.172],
    [0.2, 0.152], [0.3, 0.106], [0.38, 0.06], [0.43, 0.03],
  ],
  yc: [[-0.27, 0], [0.25, 0], [0.43, 0.012]],
};

export function buildCrappie(options: FishBuildOptions): FishBuilder {
  // Ring and cut are both tilted by 0.5, which turns the mouth upwards; change one angle without
  // the other and the hole no longer faces through the ring. The cut's half-width of 0.021 is a
  // little more than the ring's clear opening of about 0.019, so it trims the inner lip and leaves
  // no skin across the mouth.
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, 0.02, 0.438], [0.032, 0.03, 0.024], { mat: "lip", k: 0.012 })
    .torus([0, 0.027, 0.46], 0.027, 0.0078, { mat: "lip", k: 0.012, pitch: Math.PI / 2 - 0.5 })
    .cut([0, 0.03, 0.472], [0.021, 0.021, 0.032], { k: 0.004, pitch: -0.5 })
    .mat("lip", ({ z }) => mixPaint("#a8b4a0", "#f0ece0", smoothstep(0.442, 0.455, z)))
    .mat("mouth", ({ z }) => mixPaint("#4a1c1c", "#c07a70", smoothstep(0.45, 0.472, z)))
    .paint(skin);
  addGillFlap(fish, 0.03, 0.235, [0.006, 0.014, 0.02], 0.003);
  const lids = [eyelid([-0.05, 1, -0.15], 0.5, "#4a5846")];
  addSurfaceEye(fish, 0.04, 0.35, 0.038, {
    pop: 0.7,
    iris: "#6e7a3a",
    pupil: 0.27,
    irisSize: 0.52,
    look: [1, 0.12, 0.35],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { ax, y, z, h } = point;
  const upward = smoothstep(-0.85, 0.2, h);
  const mottling = smoothstep(0.54, 0.68, fractalNoise(15 * z + 5, 15 * y, 15 * ax, 2));
  // The third value of the noise enlarges a dot: with 0 it fades out between 0.004 and 0.0065,
  // with 1 between 0.008 and 0.0105. The speckles thus differ in size, and on the belly they drop
  // to 35% strength.
  const [dot, , size] = cellNoise(z, y, ax, 0.024, 19);
  const speckle = fadeOut(0.004, 0.0065, dot - 0.004 * size) * (0.35 + 0.65 * upward);
  // Blotches and speckles share one black but end at different places: the blotches by z = 0.36,
  // the speckles by 0.4. The face therefore keeps fine dots only, and the lips stay plain.
  return layered(
    "#f0f2ea",
    ["#b6c2ae", smoothstep(-0.7, -0.2, h)],
    ["#6a7e5e", 0.4 * smoothstep(-0.1, 0.4, h)],
    ["#3e4a3a", smoothstep(0.45, 0.9, h)],
    ["#161a14", 0.75 * mottling * upward * fadeOut(0.3, 0.36, z)],
    ["#161a14", speckle * fadeOut(0.36, 0.4, z) * smoothstep(-0.95, -0.85, h)],
    ["#26302a", 0.5 * panfishGillLine(point, 0.25)],
    ["#3a4038", band(y - (0.03 - 0.3 * (z - 0.43)), 0.002, 0.0045) * plateau(0.35, 0.37, 0.41, 0.425, z)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // The product of the two sines is positive where both have the same sign, so the pale spots form
  // a slanted chequer pattern. The last factor keeps them off the part where r is below 0.1.
  const spot = finMarking("#d4dac8", ({ r, s }) =>
    0.9 * smoothstep(0.25, 0.55, Math.sin(14 * r - 1.2 + 2 * s) * Math.sin(34 * s + 3 * r)) * smoothstep(0.1, 0.22, r));
  const fin = { base: "#323a2e", edge: "#434c3c", ray: "#1e2218", spot, rayMix: 0.15, rows: 10, sub: 4, pleat: 0.0007 };
  // The hump is read only from 0.12 to 0.92, and 0.045 is added to it, so the fin starts and ends
  // with some height. The fin below uses the same stretch of the curve and also ends at z = -0.19,
  // which keeps the two sails alike.
  addTopFin(fish, 0.03, -0.19, 13, (t) => 0.045 + 0.085 * hump(0.12 + 0.8 * t), { ...fin, scallop: 0.14, sweep: 0.5 });
  addBottomFin(fish, 0.07, -0.19, 13, (t) => 0.04 + 0.075 * hump(0.12 + 0.8 * t),
    { ...fin, scallop: 0.14, sweep: 0.55 });
  // The rays reach back 0.19 at the tips, where l is -1 or 1, and 0.14 in the middle, a shallow
  // notch.
  addTailFin(fish, -0.26, 0.026, 11, (_, l) => [0.19 - 0.05 * (1 - Math.abs(l)), 0.125 * l], fin);
  addSideFin(fish, [-0.02, 0.225], [-0.05, 0.215], 6, (t) => [0.018 + 0.006 * t, 0.02 - 0.03 * t, -0.12 + 0.04 * t],
    { base: "#8e9888", edge: "#c8cfc0", ray: "#5a6258", scallop: 0.08, inset: 0.01 });
  addSideFin(fish, [-0.14, 0.2], [-0.145, 0.17], 5, (t) => [0.018, -0.06 + 0.02 * t, -0.05],
    { base: "#9aa494", edge: "#d8dcd0", ray: "#5a6258", scallop: 0.12, inset: 0.01 });
}
