// The mackerel: a slim spindle with wavy tiger bars on a green back, five finlets and a big dark eye.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { valueNoiseOctave } from "../../../../core/noise";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { hump, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { fadeOut, layered, plateau, unitSine } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { gillEdge } from "../masks";
import { addFinlets, addKeel, forkedTailRays } from "./cruisers";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.3, z1: 0.47, n: 2.1,
  w: [
    [-0.3, 0.012], [-0.24, 0.018], [-0.12, 0.039], [0.05, 0.058],
    [0.2, 0.062], [0.34, 0.051], [0.43, 0.031], [0.47, 0.014],
  ],
  top: [
    [-0.3, 0.016], [-0.24, 0.022], [-0.12, 0.052], [0.05, 0.08],
    [0.2, 0.086], [0.34, 0.066], [0.43, 0.035], [0.47, 0.012],
  ],
  bot: [
    [-0.3, 0.016], [-0.24, 0.021], [-0.12, 0.049], [0.05, 0.078],
    [0.2, 0.078], [0.34, 0.06], [0.43, 0.034], [0.47, 0.014],
  ],
};

export function buildMackerel(options: FishBuildOptions): FishBuilder {
  // The cut comes after the jaw blob so that it parts the jaw from the snout. "keel" is given its
  // colour before addKeel puts the blob in, and that call needs the outline to find the body's
  // middle height.
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.024, 0.44], [0.026, 0.012, 0.04], { mat: "jaw", k: 0.012, pitch: -0.1 })
    .cut([0, -0.012, 0.47], [0.02, 0.005, 0.045], { k: 0.004, pitch: -0.08 })
    .mat("mouth", "#3a1a1c")
    .mat("jaw", "#e2e8e4")
    .mat("keel", "#3a5a54")
    .paint(skin);
  // Flatter than the shared default, 0.004 instead of 0.006, to suit the thin tail stock.
  addKeel(fish, -0.27, 0.02, 0.022, { ry: 0.004 });
  const lids = [eyelid([0.25, 1, -0.55], 1.18, "#2a5a50")];
  addSurfaceEye(fish, 0.024, 0.39, 0.03, {
    pop: 0.6,
    iris: "#1c2a2e",
    pupil: 0.5,
    irisSize: 0.72,
    look: [1, 0.05, 0.5],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { y, z, h } = point;
  // Wavy lower limit of the bars, which start where this is 0 and are full at 0.12. Leaving the
  // noise aside, they start at h 0.09 on a crest of the sine and at -0.05 in a trough.
  const edge = h - 0.02 - 0.07 * Math.sin(90 * z + 1.3) - 0.05 * (valueNoiseOctave(30 * z, 1, 5) - 0.5);
  // The term in y leans the bars: a point 0.05 higher meets the same phase about 0.015 further
  // forward. The inner sine and the noise bend them, so they waver instead of running straight.
  const phase = 105 * z - 32 * y + 1.4 * Math.sin(110 * y + 30 * z) + 1.8 * (valueNoiseOctave(22 * z, 22 * y, 3) - 0.5);
  // The dark crown has two parts that swap over along z: the one for the trunk fades between 0.34
  // and 0.38, the one for the head begins at 0.38.
  return layered(
    "#f0f2ee",
    ["#c8d8e0", smoothstep(-0.6, -0.05, h)],
    ["#5aa89a", smoothstep(-0.05, 0.12, h)],
    ["#2a6a5c", smoothstep(0.2, 0.55, h)],
    [
      "#0e1c22",
      0.92 * smoothstep(0.35, 0.62, unitSine(phase)) * smoothstep(0, 0.12, edge) * plateau(-0.3, -0.24, 0.3, 0.34, z),
    ],
    [
      "#1e3a3a",
      0.3 * smoothstep(0.8, 1, h) * fadeOut(0.34, 0.38, z) + 0.35 * smoothstep(0.38, 0.44, z) * smoothstep(0.2, 0.7, h),
    ],
    ["#1a2a26", 0.5 * gillEdge(point, 0.35)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#3a5e5a", edge: "#7aa098", ray: "#1a2e2c", scallop: 0.1 };
  // The hump is entered a quarter of the way in, so the front edge already has some height, and
  // its argument ends at exactly 1 without a clamp.
  addTopFin(fish, 0.12, 0.02, 9, (t) => 0.02 + 0.045 * hump(0.25 + 0.75 * t) * (1 - 0.4 * t),
    { ...fin, scallop: 0.25 });
  addTopFin(fish, -0.07, -0.12, 5, sloping(0.042, 0.022), { ...fin, scallop: 0.05, sweep: 0.6 });
  // Finlets stand about 0.026 apart, shrinking from 0.022 to 0.0154. The belly row uses the same
  // stretch and count, so the two line up; change both calls together.
  addFinlets(fish, -0.15, -0.255, 5, 0.022, { base: "#3e605a", edge: "#6e9088" });
  addBottomFin(fish, -0.075, -0.125, 5, sloping(0.036, 0.02),
    { ...fin, base: "#aab8b4", edge: "#dde6e2", scallop: 0.05, sweep: 0.6 });
  addFinlets(fish, -0.15, -0.255, 5, 0.02, { base: "#a0b0ac", edge: "#d8e2de" }, -1);
  // The middle ray is 0.055 long and the tips 0.17, which cuts the deep fork.
  addTailFin(fish, -0.295, 0.016, 11, forkedTailRays(0.135, 0.115, 0.055),
    { ...fin, base: "#2e4a48", edge: "#5a7e78", scallop: 0.03, rayMix: 0.2 });
  addSideFin(fish, [0, 0.3], [-0.012, 0.292], 5, (t) => [0.028, -0.01 - 0.01 * t, -0.06], { ...fin, inset: 0.008 });
  addSideFin(fish, [-0.068, 0.24], [-0.072, 0.225], 4, () => [0.015, -0.03, -0.035],
    { ...fin, base: "#b0bcb8", edge: "#e0e8e4" });
}
