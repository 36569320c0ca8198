// The mako shark: cobalt over white, with a conical snout, black eyes and teeth that its mouth cannot hold.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { band, layered } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { addRootedCone } from "../probes";
import { addGillSlits, addKeel, forkedTailRays } from "./cruisers";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.28, z1: 0.48,
  w: [
    [-0.28, 0.016], [-0.21, 0.028], [-0.08, 0.06], [0.1, 0.082], [0.25, 0.076],
    [0.36, 0.064], [0.43, 0.042], [0.465, 0.021], [0.48, 0.006],
  ],
  top: [
    [-0.28, 0.02], [-0.21, 0.032], [-0.08, 0.072], [0.1, 0.1], [0.25, 0.087],
    [0.36, 0.06], [0.43, 0.034], [0.465, 0.016], [0.48, 0.006],
  ],
  bot: [
    [-0.28, 0.02], [-0.21, 0.029], [-0.08, 0.062], [0.1, 0.086], [0.25, 0.08],
    [0.36, 0.068], [0.43, 0.05], [0.465, 0.024], [0.48, 0.006],
  ],
  n: [[-0.28, 2.1], [0.25, 2.1], [0.42, 2.3]],
  yc: [[-0.28, 0], [0.3, 0], [0.48, 0.012]],
};

/**
 * The chain gives the builder the solid parts, their materials and the skin, and the teeth, keel,
 * gills, eyes and fins then go onto that same fish. The cut sits at y = -0.04, above the jaw blob
 * at -0.056, and the mouth colour brightens from z = 0.34 to 0.42, so the depth of the throat
 * stays dark.
 */
export function buildMako(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.056, 0.35], [0.052, 0.018, 0.06], { mat: "jaw", k: 0.016, pitch: 0.18 })
    .cut([0, -0.04, 0.39], [0.05, 0.012, 0.06], { k: 0.006, pitch: 0.1 })
    .mat("mouth", ({ z }) => mixPaint("#2a0a10", "#8a2a34", smoothstep(0.34, 0.42, z)))
    .mat("jaw", "#eef0f4")
    .mat("keel", "#1e2e4e")
    .paint(skin);
  addTeeth(fish);
  addKeel(fish, -0.255, 0.034, 0.04, { ry: 0.008 });
  addGillSlits(fish, 0.31, 0.021, 5, 0.4, -0.45, 0.0026, "#101a34");
  const lids = [eyelid([0.35, 1, 1.15], 1.3, "#1e3c78")];
  // White, iris and pupil are all nearly black, so the eye reads as one dark disc; lightening just
  // one of them would break that.
  addSurfaceEye(fish, 0.01, 0.39, 0.024, {
    pop: 0.55,
    iris: "#0a0d14",
    pupil: 0.62,
    irisSize: 1.3,
    look: [1, 0.05, 0.4],
    white: "#07090e",
    pupilCol: "#020306",
    glint: [0.2, 1, 0.8],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin({ z, h }: SkinPoint): Rgb {
  // The border between white and blue is a wave about 0.21 long in z. Where the sine is zero, the
  // blue fades in from h = -0.14 to -0.04 on the body, and 0.1 lower ahead of z = 0.45, so the
  // snout carries more blue.
  const aboveLine = h + 0.1 + 0.05 * Math.sin(30 * z) + 0.1 * smoothstep(0.3, 0.45, z);
  return layered(
    "#f2f2f6",
    ["#4a74c0", smoothstep(-0.04, 0.06, aboveLine)],
    ["#24448a", smoothstep(0.25, 0.7, h)],
    ["#6a90d0", 0.3 * band(h - 0.18, 0.04, 0.1)],
  );
}

function addTeeth(fish: FishBuilder): void {
  for (let i = 0; i < 6; i++) {
    // The angle runs from 0.12 to 1.32, short of a quarter turn, so x stays positive and the roots
    // follow one side of an arc: from x = 0.006, z = 0.423 at the front to x = 0.045, z = 0.387 at
    // the back.
    const angle = 0.12 + 0.24 * i;
    const [x, z, lean] = [0.046 * Math.sin(angle), 0.375 + 0.048 * Math.cos(angle), 0.15 * Math.sin(angle)];
    addRootedCone(fish, [x, -0.034 - 0.004 * i, z], [lean, -1, 0.45], 0.0042, 0.019 - 0.0015 * i, "#f8f6ee", 4);
    // Lower teeth stand 0.012 farther back than the upper ones and point up instead of down. At i
    // = 0 the roots are 0.018 apart in height, less than the two teeth reach together, so the rows
    // interlock. The last upper tooth has no partner.
    if (i < 5)
      addRootedCone(
        fish,
        [1.02 * x, -0.052 - 0.003 * i, z - 0.012],
        [lean, 1, 0.5],
        0.004,
        0.016 - 0.0015 * i,
        "#f8f6ee",
        4,
      );
  }
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#26468a", edge: "#34569c", ray: "#1c3466", rayMix: 0.04, fade: 2, pleat: 0, scallop: 0.04 };
  const small = { ...fin, scallop: 0, sweep: 0.6 };
  // The height falls from 0.14 at t = 0 through about 0.065 halfway to 0.02 at t = 1, which makes
  // a tall front and a low trailing end.
  addTopFin(fish, 0.09, -0.03, 8, (t) => 0.02 + 0.12 * (1 - t) ** 1.4, { ...fin, sweep: 0.6 });
  addTopFin(fish, -0.195, -0.215, 3, sloping(0.016, 0.01), small);
  addBottomFin(fish, -0.2, -0.22, 3, sloping(0.014, 0.009), { ...small, base: "#c8ccd8", edge: "#e8eaf0" });
  addTailFin(fish, -0.275, 0.022, 13, forkedTailRays(0.18, 0.12, 0.065, 1.1, 0.9),
    { ...fin, base: "#20407e", scallop: 0.03 });
  addSideFin(fish, [-0.02, 0.2], [-0.04, 0.185], 6, (t) => [0.05 - 0.01 * t, -0.07 + 0.02 * t, -0.1 + 0.05 * t],
    { ...fin, inset: 0.008 });
  addSideFin(fish, [-0.06, -0.08], [-0.065, -0.1], 4, () => [0.02, -0.03, -0.035], { ...fin, scallop: 0.05 });
}
