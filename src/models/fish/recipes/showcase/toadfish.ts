// The oyster toadfish: all head and down-turned lips, hung with flaps of skin, and glaring upward.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import type { Vec3 } from "../../../../core/vec";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { hump, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise, fractalNoise } from "../../kit/noise";
import { fadeOut, layered } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addTailFin, addTopFin } from "../../placing";
import { finMarking } from "../masks";
import { addRootedCone } from "../probes";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.3, z1: 0.44, n: [[-0.3, 2.2], [0.2, 2.6]],
  w: [[-0.3, 0.02], [-0.15, 0.04], [0.05, 0.078], [0.22, 0.13], [0.34, 0.145], [0.41, 0.13], [0.44, 0.1]],
  top: [[-0.3, 0.028], [-0.15, 0.048], [0.05, 0.078], [0.22, 0.095], [0.34, 0.084], [0.41, 0.054], [0.44, 0.03]],
  bot: [[-0.3, 0.028], [-0.15, 0.042], [0.05, 0.062], [0.22, 0.07], [0.34, 0.068], [0.41, 0.062], [0.44, 0.05]],
};

export function buildToadfish(options: FishBuildOptions): FishBuilder {
  // Three lip pieces form the down-turned mouth: two wide bars, and a mirrored lump at each
  // corner, set lower than the upper bar and further back. The two mounds at y 0.088 carry the
  // eyes, so they and the eye centre below must be moved together.
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0.062, 0.088, 0.33], [0.036, 0.034, 0.036], { mirror: true })
    .blob([0, -0.002, 0.44], [0.13, 0.024, 0.035], { mat: "lip", k: 0.012 })
    .blob([0, -0.05, 0.43], [0.125, 0.026, 0.04], { mat: "lip", k: 0.012 })
    .blob([0.115, -0.04, 0.395], [0.03, 0.03, 0.03], { mat: "lip", k: 0.012, mirror: true })
    .cut([0, -0.024, 0.47], [0.11, 0.014, 0.045], { k: 0.006 })
    .mat("lip", "#a08a58")
    .mat("mouth", "#3a1c14")
    .paint(skin);
  addFlaps(fish);
  // The eyes lie above the trunk, in their mounds.
  const lids = [eyelid([-0.35, 1, 0.55], 1.28, "#6e5c36"), eyelid([0.5, -1, 0.3], 1.05, "#6e5c36")];
  // The centre is given outright, 0.02 above that of the mound. The positive y in look turns the
  // gaze upward, and the two lids close in on it from above and below.
  fish.eye([0.055, 0.108, 0.335], 0.034, {
    iris: "#d0a82a",
    pupil: 0.36,
    irisSize: 0.74,
    look: [0.75, 0.7, 0.45],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin({ x, ax, y, z, h }: SkinPoint): Rgb {
  const mottling = smoothstep(0.5, 0.68, fractalNoise(16 * z + 1, 16 * y, 16 * ax));
  const [dot] = cellNoise(x, z, y, 0.018, 4);
  // The bars come from the sine, one every 0.185 of z, and have faded out by z 0.28 so that the
  // head shows mottling alone. The pale dots go on last and stay visible over both dark layers.
  return layered(
    "#e2d8b4",
    ["#8a7646", smoothstep(-0.45, 0, h)],
    ["#3e3220", 0.75 * mottling * smoothstep(-0.3, 0.1, h)],
    ["#3e3220", 0.55 * smoothstep(0.5, 0.8, Math.sin(34 * z)) * smoothstep(-0.1, 0.3, h) * fadeOut(0.22, 0.28, z)],
    ["#d8c898", 0.6 * fadeOut(0.002, 0.004, dot) * smoothstep(0, 0.3, h)],
  );
}

/** One in the middle of the chin and four pairs beside it; three over each eye. */
function addFlaps(fish: FishBuilder): void {
  // Each step turns 20 degrees around the chin, from straight ahead to 80 degrees. The roots go
  // from x 0 and z 0.445 to about x 0.118 and z 0.416, following the curve of the lower lip.
  for (let pair = 0; pair < 5; pair++) {
    const angle = (Math.PI * pair) / 9;
    const root: Vec3 = [0.12 * Math.sin(angle), -0.068, 0.41 + 0.035 * Math.cos(angle)];
    // The first flap sits on the middle line, where a mirrored copy would fall on top of it, so
    // only the later ones are mirrored.
    const flap = { tipCol: "#d8c898", sides: 5, mirror: pair > 0 };
    // The sideways part of the direction grows with the angle, fanning the flaps outward. Lengths
    // alternate between 0.026 and 0.034 for a ragged fringe.
    fish.cone(root, [0.4 * Math.sin(angle), -1, 0.3], 0.008, 0.026 + 0.008 * (pair % 2), "#9a8452", flap);
  }
  for (let i = 0; i < 3; i++) {
    // The roots step outward by 0.014 and back by 0.012, so the row slants across the top of the
    // eye mound instead of lying in a straight line over it.
    const root: Vec3 = [0.07 + 0.014 * i, 0.112, 0.34 - 0.012 * i];
    addRootedCone(fish, root, [0.35, 1, -0.1], 0.006, 0.026, "#8a7448", 4, "#d8c898");
  }
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // The marking depends on r alone and repeats every 0.35 of it, so the fins carry bands, not
  // scattered spots. The 0.7 lets the fin's own colour show through.
  const spot = finMarking("#2e2618", ({ r }) => 0.7 * smoothstep(0.1, 0.5, Math.sin(18 * r)));
  const fin = { base: "#8a7a50", edge: "#d0c090", ray: "#4a3e26", spot };
  // The long fins share this softer edge, with a scallop of 0.06. The short front fin on the next
  // line takes plain fin with 0.45, which gives it a jagged spiny outline.
  const soft = { ...fin, scallop: 0.06, rayMix: 0.2 };
  addTopFin(fish, 0.21, 0.13, 3, sloping(0.045), { ...fin, scallop: 0.45, sweep: 0.2 });
  addTopFin(fish, 0.08, -0.26, 18, sloping(0.055), { ...soft, sweep: 0.4 });
  addBottomFin(fish, -0.02, -0.25, 13, sloping(0.05), soft);
  // Squaring l rounds the tail: a reach of 0.13 in the middle falls to 0.09 at l 1 or -1.
  addTailFin(fish, -0.295, 0.026, 11, (_, l) => [0.13 - 0.04 * l * l, 0.08 * l], soft);
  // The hump makes the middle rays the longest, so the pectoral opens as a round fan.
  addSideFin(fish, [0, 0.17], [-0.05, 0.15], 8, (t) => [0.09 + 0.03 * hump(t), 0, -0.08], { ...soft, inset: 0.012 });
}
