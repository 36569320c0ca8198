// The wolffish: a banded slate-blue taper behind a huge jowly head, with fangs that stick out of a sour mouth.

import type { Rgb } from "../../../../core/colour";
import { positivePart, smoothstep } from "../../../../core/math";
import { valueNoiseOctave } from "../../../../core/noise";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { hump } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { fractalNoise } from "../../kit/noise";
import { band, layered, plateau, unitSine } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addTailFin, addTopFin } from "../../placing";
import { finMarking, mottling } from "../masks";
import { addProbedEye, bodyPaintAt } from "../probes";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.36, z1: 0.47, n: 2.1,
  w: [
    [-0.36, 0.012], [-0.22, 0.025], [0, 0.046], [0.18, 0.061],
    [0.3, 0.068], [0.4, 0.068], [0.45, 0.054], [0.47, 0.038],
  ],
  top: [
    [-0.36, 0.019], [-0.22, 0.038], [0, 0.062], [0.18, 0.074],
    [0.3, 0.078], [0.4, 0.07], [0.45, 0.046], [0.47, 0.024],
  ],
  bot: [
    [-0.36, 0.019], [-0.22, 0.033], [0, 0.05], [0.18, 0.058],
    [0.3, 0.06], [0.4, 0.058], [0.45, 0.05], [0.47, 0.04],
  ],
};

/**
 * The cut follows the lip blobs because it has to open the mouth through them: it spans y -0.036
 * to -0.016, between an upper lip centred at -0.006 and a lower one at -0.044.
 */
export function buildWolffish(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, 0.034, 0.385], [0.058, 0.062, 0.072], { k: 0.03 })
    .blob([0.048, -0.024, 0.37], [0.03, 0.036, 0.05], { mat: "jowl", k: 0.025, mirror: true })
    .blob([0, -0.006, 0.468], [0.052, 0.02, 0.026], { mat: "lip", k: 0.014 })
    .blob([0, -0.044, 0.458], [0.048, 0.02, 0.028], { mat: "lip", k: 0.014 })
    .blob([0.046, -0.044, 0.432], [0.02, 0.024, 0.026], { mat: "lip", k: 0.014, mirror: true })
    .cut([0, -0.026, 0.494], [0.044, 0.01, 0.04], { k: 0.005 })
    .mat("lip", lips)
    .mat("jowl", jowls)
    .mat("mouth", "#2a1414")
    .paint(skin);
  addFangs(fish);
  // Reads the finished skin above the eye, so it must run after the blobs and the paint. Mixing 35
  // percent of a dark blue into it keeps the upper lid in step with later changes to the skin; the
  // lower lid has a fixed colour.
  const brow = mixPaint(bodyPaintAt(fish, [0.05, 0.09, 0.4]), [0.1, 0.12, 0.16], 0.35);
  const lids = [eyelid([0.3, 1, 0.7], 0.98, brow, { scale: 1.12 }), eyelid([0.25, -1, 0.1], 1.12, "#8e9aa6")];
  addProbedEye(fish, 0.052, 0.4, 0.027, {
    pop: 0.6,
    iris: "#b09030",
    pupil: 0.42,
    irisSize: 0.7,
    look: [1, 0.1, 0.45],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { y, z, h } = point;
  // The mottling comes in between z 0.28 and 0.34, just as the bands die away between 0.27 and
  // 0.31, so the trunk is barred and the head is speckled.
  return layered(
    "#c8ccce",
    ["#7e8c9a", smoothstep(-0.6, -0.1, h) + 0.6 * smoothstep(0.34, 0.44, z)],
    ["#4e5c6c", smoothstep(0.25, 0.8, h)],
    ["#262e38", 0.8 * bands(y, z) * smoothstep(-0.6, -0.25, h)],
    ["#3a4450", 0.4 * mottling(point, 30, 0.55, 0.72) * smoothstep(0.28, 0.34, z)],
  );
}

/**
 * Takes bare y and z because both the skin and the fin marking call it, which carries the bars
 * from the body onto the fins. The 6 * y term slants them: a point 0.05 higher meets the same
 * phase about 0.009 further back.
 */
function bands(y: number, z: number): number {
  return (
    smoothstep(0.48, 0.68, unitSine(34 * z + 1.8 * valueNoiseOctave(16 * y, 9 * z, 3) + 6 * y)) *
    plateau(-0.3, -0.26, 0.27, 0.31, z)
  );
}

function lips({ y, z }: SkinPoint): Rgb {
  // The line between the lips is level at the cut's height from z 0.47 forward, then drops with
  // the square of the distance: -0.040 at z 0.43 and -0.058 at 0.41. That gives the sour corners.
  // Without positivePart it would bend down in front as well.
  const gape = -0.026 - 9 * positivePart(0.47 - z) ** 2;
  return mixPaint("#6e7682", "#262a30", band(y - gape, 0.003, 0.008) * smoothstep(0.39, 0.41, z));
}

function jowls({ y, z, h }: SkinPoint): Rgb {
  // Starts from the skin's two palest colours so the jowl blends into the head, but the grey keeps
  // a weight of at least 0.5.
  return layered(
    "#c8ccce",
    ["#7e8c9a", 0.5 + 0.5 * smoothstep(-0.5, 0.1, h)],
    ["#3a4450", 0.4 * smoothstep(0.5, 0.7, fractalNoise(30 * z, 30 * y, 2, 2))],
  );
}

function addFangs(fish: FishBuilder): void {
  const fang = { tipCol: "#fffcf2", sides: 6, mirror: true };
  // The upper pair starts at y -0.016 and the lower at -0.036, the two edges of the cut. Move the
  // fangs along with it. The spread comes first here, so 7 sides replace the shared 6.
  fish.cone([0.012, -0.016, 0.484], [0.05, -0.45, 1], 0.0105, 0.042, "#f2eacc", { ...fang, sides: 7 });
  fish.cone([0.032, -0.018, 0.47], [0.3, -0.65, 1], 0.008, 0.028, "#f2eacc", fang);
  fish.cone([0.014, -0.036, 0.48], [0.05, 0.5, 1], 0.009, 0.032, "#f2eacc", fang);
  fish.cone([0.032, -0.038, 0.466], [0.3, 0.6, 1], 0.0065, 0.02, "#f2eacc", fang);
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const spot = finMarking("#262e38", ({ y, z }) => 0.6 * bands(y, z));
  const fin = { base: "#56626e", edge: "#7a8894", ray: "#2e3640", spot, scallop: 0.1 };
  addTopFin(fish, 0.33, -0.33, 30, (t) => 0.03 + 0.022 * hump(Math.min(1, 1.2 * t)),
    { ...fin, scallop: 0.06, sweep: 0.3, rayMix: 0.2 });
  addBottomFin(fish, 0, -0.33, 16, (t) => 0.03 + 0.008 * hump(t), { ...fin, scallop: 0.06, rayMix: 0.2 });
  // The rays shorten toward the edges, from 0.1 in the middle to 0.07 at l of 1 or -1, which
  // rounds the tail.
  addTailFin(fish, -0.355, 0.016, 9, (_, l) => [0.1 - 0.03 * l * l, 0.05 * l], fin);
  addSideFin(fish, [-0.02, 0.33], [-0.06, 0.32], 8, (t) => [0.045 + 0.02 * hump(t), -0.01 - 0.02 * t, -0.07],
    { ...fin, base: "#6a7886", edge: "#9aa6b2", ray: "#3a4450" });
}
