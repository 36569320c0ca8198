// The bowfin: a blunt, netted cylinder under one long fin, with green paddles, a smirk and a false eye by its tail.

import type { Rgb } from "../../../../core/colour";
import { positivePart, smoothstep } from "../../../../core/math";
import { valueNoiseOctave } from "../../../../core/noise";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { hump, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise } from "../../kit/noise";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBarbel, addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { finMarking } from "../masks";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.3, z1: 0.46, n: 2,
  w: [[-0.3, 0.022], [-0.17, 0.04], [0.05, 0.068], [0.25, 0.078], [0.36, 0.07], [0.43, 0.052], [0.46, 0.032]],
  top: [[-0.3, 0.042], [-0.17, 0.062], [0.05, 0.082], [0.25, 0.086], [0.36, 0.066], [0.43, 0.042], [0.46, 0.022]],
  bot: [[-0.3, 0.04], [-0.17, 0.056], [0.05, 0.075], [0.25, 0.072], [0.36, 0.058], [0.43, 0.04], [0.46, 0.022]],
};

export function buildBowfin(options: FishBuildOptions): FishBuilder {
  // The jaw is added before the cut, which opens the mouth between it and the snout.
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.022, 0.44], [0.05, 0.02, 0.05], { mat: "jaw", k: 0.012 })
    .cut([0, -0.007, 0.48], [0.046, 0.009, 0.07], { k: 0.005, pitch: 0.12 })
    .mat("jaw", "#d8d8a8")
    .mat("mouth", "#4a1c18")
    .paint(skin);
  // biome-ignore format: the tubes of its nostrils
  addBarbel(fish, [[0.018, 0.012, 0.455], [0.022, 0.022, 0.468]], 0.0035, 0.003, "#6e7a44", { seg: 3 });
  // The lid has the same colour as the back in skin, so a change to one needs the other.
  const lids = [eyelid([-0.2, 1, -0.3], 1.3, "#3e4a28")];
  addSurfaceEye(fish, 0.028, 0.39, 0.024, {
    pop: 0.62,
    iris: "#a8481c",
    pupil: 0.46,
    irisSize: 0.72,
    look: [1, 0.35, 0.5],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin({ ax, y, z, h }: SkinPoint): Rgb {
  // Close to a border between two cells the nearest and second distances are almost equal. Their
  // difference therefore draws the net: full strength up to 0.002, nothing from 0.005.
  const [nearest, second] = cellNoise(z, y, ax, 0.03, 8);
  // Leaving x out of the distance puts the false eye at the same place on both flanks.
  const toEyespot = Math.hypot(z + 0.265, y - 0.022);
  // The lip line is level at -0.008 ahead of z 0.415 and curls up behind it, reaching about
  // -0.0034 at z 0.37. Without positivePart the power would get a negative base there at the
  // front, and a fractional power of that is NaN.
  const gape = -0.008 + 0.22 * positivePart(0.415 - z) ** 1.25;
  // The orange disc must come before the black one. At 0.01 from the centre the spot is black, and
  // at 0.017 the black has ended while the orange is still full, which leaves a ring.
  return layered(
    "#dcdca8",
    ["#6e7a44", smoothstep(-0.6, -0.1, h)],
    ["#3e4a28", smoothstep(0.3, 0.85, h)],
    ["#20260f", 0.55 * fadeOut(0.002, 0.005, second - nearest) * smoothstep(-0.5, -0.1, h) * fadeOut(0.3, 0.34, z)],
    ["#f09a2a", fadeOut(0.018, 0.022, toEyespot)],
    ["#101008", fadeOut(0.012, 0.015, toEyespot)],
    ["#2a1810", band(y - gape, 0.002, 0.0045) * plateau(0.37, 0.385, 0.42, 0.43, z)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // The noise runs faster over y than over z, so the marks come out longer than they are high,
  // about 0.02 by 0.0125.
  const spot = finMarking("#1e2410", ({ y, z }) => 0.45 * smoothstep(0.5, 0.65, valueNoiseOctave(50 * z, 80 * y, 2)));
  const fin = { base: "#4a5a2a", edge: "#7a8a44", ray: "#26301a", spot, scallop: 0.08 };
  // This palette carries no spot, so the paddles stay plain while the other fins are marked.
  const green = { base: "#2e8a78", edge: "#5ac0a8", ray: "#1a4a40", scallop: 0.1 };
  // One fin covers most of the back, from z 0.16 to -0.27, and hump adds at most a little to its
  // base height of 0.055.
  addTopFin(fish, 0.16, -0.27, 16, (t) => 0.055 + 0.01 * hump(t), { ...fin, scallop: 0.06, sweep: 0.3, rayMix: 0.18 });
  addBottomFin(fish, -0.14, -0.25, 7, sloping(0.05), fin);
  // The middle ray is 0.14 long and those at l = 1 and -1 are 0.105, so the tail is rounded.
  addTailFin(fish, -0.295, 0.036, 11, (_, l) => [0.14 - 0.035 * l * l, 0.085 * l], fin);
  addSideFin(fish, [-0.03, 0.32], [-0.045, 0.31], 6, () => [0.04, -0.03, -0.07], green);
  addSideFin(fish, [-0.06, 0.06], [-0.065, 0.03], 5, () => [0.022, -0.04, -0.05], green);
}
