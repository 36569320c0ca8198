// The channel catfish: slate grey and peppered, with eight whiskers, a forked tail and sleepy lids.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise } from "../../kit/noise";
import { fadeOut, layered } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBarbel, addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.33, z1: 0.48, n: 2.4,
  w: [[-0.33, 0.02], [-0.2, 0.034], [0.05, 0.068], [0.25, 0.086], [0.38, 0.08], [0.45, 0.068], [0.48, 0.052]],
  top: [[-0.33, 0.028], [-0.2, 0.056], [0.05, 0.1], [0.25, 0.084], [0.38, 0.056], [0.45, 0.034], [0.48, 0.02]],
  bot: [[-0.33, 0.028], [-0.2, 0.05], [0.05, 0.08], [0.25, 0.074], [0.38, 0.058], [0.45, 0.046], [0.48, 0.036]],
};

export function buildChannelCat(options: FishBuildOptions): FishBuilder {
  // The cut is centred 0.008 below the lip's centre, so the lip's upper part is left as a rim over
  // the mouth. A deeper or higher cut would eat it away.
  const fish = new FishBuilder(options)
    .body(outline)
    // The adipose fin.
    .blob([0, 0.075, -0.22], [0.007, 0.02, 0.03])
    .blob([0, -0.012, 0.47], [0.064, 0.016, 0.03], { mat: "lip", k: 0.012 })
    .cut([0, -0.02, 0.49], [0.05, 0.012, 0.04], { k: 0.006 })
    .mat("lip", "#9aa6ae")
    .mat("mouth", "#40201c")
    .paint(skin);
  addWhiskers(fish);
  // The lower lid repeats the flank colour from skin, so that the lid looks like part of the head.
  // Change the two together.
  const lids = [eyelid([0, 1, 0.1], 1.42, "#56646f"), eyelid([0, -1, 0.2], 0.95, "#8d9aa6")];
  addSurfaceEye(fish, 0.022, 0.4, 0.028, {
    pop: 0.6,
    iris: "#b8a060",
    pupil: 0.45,
    irisSize: 0.7,
    look: [1, 0.1, 0.3],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin({ ax, y, z, h }: SkinPoint): Rgb {
  const [dot, , kind] = cellNoise(z, y, ax, 0.03, 2);
  // Cells with a kind of 0.5 or more stay bare, which breaks up the even spacing of the cells. In
  // the rest the dot is solid to 0.004 and gone at 0.006.
  const spot = kind < 0.5 ? fadeOut(0.004, 0.006, dot) : 0;
  // The pepper stops at z 0.33, short of the eye at 0.4, so the face stays plain. It also fades
  // out towards h -0.3, which leaves the belly clear.
  return layered(
    "#eef0f0",
    ["#8d9aa6", smoothstep(-0.6, -0.15, h)],
    ["#4c5a68", smoothstep(0.2, 0.8, h)],
    ["#1e242a", spot * smoothstep(-0.3, -0.1, h) * fadeOut(0.3, 0.33, z)],
  );
}

// biome-ignore format: the corner of the mouth, the nose, and two on the chin
function addWhiskers(fish: FishBuilder): void {
  // Four calls give eight whiskers, since addBarbel makes a pair. This path runs about 0.25 along
  // its points, against less than 0.09 for the nose pair, and gets 16 segments so that its bends
  // stay smooth.
  addBarbel(fish, [[0.058, -0.012, 0.46], [0.13, -0.01, 0.44], [0.17, -0.05, 0.36], [0.2, -0.09, 0.3]], 0.006, 0.0018,
    "#2c2a2a", { seg: 16 });
  addBarbel(fish, [[0.03, 0.022, 0.475], [0.05, 0.06, 0.5], [0.06, 0.08, 0.47]], 0.003, 0.0012, "#2c2a2a");
  addBarbel(fish, [[0.022, -0.036, 0.46], [0.03, -0.07, 0.47], [0.04, -0.09, 0.44]], 0.003, 0.0012, "#d8d4c8");
  addBarbel(fish, [[0.042, -0.034, 0.455], [0.07, -0.065, 0.45], [0.085, -0.085, 0.41]], 0.0032, 0.0012, "#d8d4c8");
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#5a6672", edge: "#8494a2", ray: "#2e3640", scallop: 0.12 };
  // Keys written after the spread win, so this fin gets a scallop of 0.15 in place of the shared
  // 0.12.
  addTopFin(fish, 0.12, 0.02, 7, sloping(0.13, 0.02), { ...fin, scallop: 0.15, sweep: 0.3 });
  addBottomFin(fish, -0.08, -0.26, 12, sloping(0.05, 0.035), { ...fin, scallop: 0.08 });
  // The middle ray is 0.08 long and the outer ones 0.18, which cuts the deep fork.
  addTailFin(fish, -0.32, 0.026, 11, (_, l) => [0.08 + 0.1 * Math.abs(l), 0.11 * l], fin);
  // Side fin roots are given as y and z, and must end up within 0.004 of the skin or the recipe
  // tests report the fin as loose.
  addSideFin(fish, [-0.045, 0.34], [-0.055, 0.33], 6, () => [0.045, -0.025, -0.08], fin);
  addSideFin(fish, [-0.07, 0.02], [-0.075, -0.01], 5, () => [0.025, -0.035, -0.05], fin);
}
