// The muskellunge: dark bars and spots on a pale flank, a duck bill full of teeth, pointed tail lobes and a cold stare.

import type { Rgb } from "../../../../core/colour";
import { positivePart, smoothstep } from "../../../../core/math";
import { valueNoiseOctave } from "../../../../core/noise";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { hump, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise } from "../../kit/noise";
import { band, fadeOut, layered, plateau, unitSine } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addTailFin, addTopFin } from "../../placing";
import { finMarking, gillEdge } from "../masks";
import { addProbedEye } from "../probes";
import { addTeethRow } from "./teeth";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.33, z1: 0.5,
  w: [[-0.33, 0.02], [-0.2, 0.04], [0, 0.061], [0.2, 0.066], [0.33, 0.06], [0.41, 0.051], [0.48, 0.04], [0.5, 0.026]],
  top: [
    [-0.33, 0.027], [-0.2, 0.06], [0, 0.088], [0.2, 0.085],
    [0.33, 0.072], [0.41, 0.045], [0.48, 0.03], [0.5, 0.019],
  ],
  bot: [
    [-0.33, 0.027], [-0.2, 0.056], [0, 0.078], [0.2, 0.075],
    [0.33, 0.058], [0.41, 0.04], [0.48, 0.028], [0.5, 0.02],
  ],
  n: [[-0.33, 2.2], [0.3, 2.2], [0.45, 3]],
};

/**
 * The teeth and eyes are fitted by measuring the head, so they come after the cheeks, jaw and
 * mouth cut. Were the cut added later, a tooth could be rooted in flesh that then disappears.
 */
export function buildMusky(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0.046, 0.054, 0.33], [0.025, 0.02, 0.042], { k: 0.02, mirror: true })
    .blob([0, -0.018, 0.44], [0.042, 0.012, 0.07], { mat: "jaw", k: 0.012 })
    .cut([0, -0.005, 0.47], [0.048, 0.01, 0.15], { k: 0.005, pitch: -0.06 })
    .mat("mouth", "#4a1c18")
    .mat("jaw", ({ y }) => mixPaint("#ece6cc", "#9a9464", smoothstep(-0.03, -0.012, y)))
    .paint(skin);
  // Eight upper pairs run from z 0.37 to 0.489, with seven lower pairs between them. A ninth at
  // this spacing would stand at 0.506, past the snout's end at 0.5.
  addTeethRow(fish, 0.37, 8, 0.017, -0.004);
  const lids = [eyelid([0.05, 1, 0.1], 1.32, "#56573a", { rim: "#2a2a18" })];
  // The centre lies 0.027 * 0.38, about 0.0103, under the probed skin, which includes the nearby
  // cheek bulge.
  addProbedEye(fish, 0.05, 0.335, 0.027, {
    pop: 0.62,
    iris: "#d6c04a",
    pupil: 0.3,
    irisSize: 0.68,
    look: [0.8, -0.04, 0.6],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { ax, y, z, h } = point;
  const dark = "#2c2a16";
  // Holds the bars and large spots to the flank and fades them out between z 0.29 and 0.32, before
  // the head.
  const flank = plateau(-0.55, -0.3, 0.8, 0.95, h) * fadeOut(0.29, 0.32, z);
  // The noise shifts the phase by an amount that varies with y and z, so the bars bend and differ
  // in width.
  const bars = smoothstep(0.55, 0.85, unitSine(58 * z + 3 * valueNoiseOctave(18 * y, 18 * z, 2)));
  // Shrinking z by 0.7 before the lookup stretches the cells to about 1.4 times their length along
  // the body.
  const [spot, , kind] = cellNoise(0.7 * z, y, ax, 0.03, 13);
  // The mouth line's height: -0.005 from z 0.38 forward, rising to about -0.0015 at z 0.33. The
  // clamp keeps the fractional power from giving NaN.
  const gape = -0.005 + 0.17 * positivePart(0.38 - z) ** 1.3;
  // Cells whose `kind` is 0.8 or more get no flank spot, which breaks up the pattern. Elsewhere a
  // spot has 0.6 strength between bars and full strength on one. The head reuses the same
  // distances with a smaller cutoff, 0.006 instead of 0.0125, so its spots are finer.
  return layered(
    "#f0ede2",
    ["#d2d0b6", smoothstep(-0.7, -0.35, h)],
    ["#a09e78", smoothstep(-0.3, 0.1, h)],
    ["#56573a", smoothstep(0.4, 0.92, h)],
    [dark, 0.42 * bars * flank],
    [dark, kind < 0.8 ? flank * (0.6 + 0.4 * bars) * fadeOut(0.009, 0.0125, spot) : 0],
    [dark, 0.7 * fadeOut(0.004, 0.006, spot) * smoothstep(0.33, 0.36, z) * smoothstep(-0.1, 0.2, h)],
    ["#2a1a12", band(y - gape, 0.002, 0.005) * plateau(0.315, 0.33, 0.39, 0.4, z)],
    ["#2a2c16", 0.5 * gillEdge(point, 0.3)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // The third coordinate is held at 0 because a fin is marked as a flat sheet in z and y.
  const spot = finMarking("#2e2412", ({ y, z }) => 0.6 * fadeOut(0.005, 0.008, cellNoise(z, y, 0, 0.022, 19)[0]));
  const fin = { base: "#7c6a38", edge: "#b4743c", ray: "#3a2e16", spot, scallop: 0.12 };
  addTopFin(fish, -0.11, -0.27, 9, (t) => 0.085 - 0.035 * t + 0.01 * hump(t), { ...fin, scallop: 0.1, sweep: 0.55 });
  addBottomFin(fish, -0.13, -0.27, 8, sloping(0.075, 0.045), { ...fin, scallop: 0.1 });
  // The power is taken of the absolute value and the sign put back, since a negative l with a
  // fractional power gives NaN. For l -0.5 the pair is about 0.105 and -0.072, for l -1 it is
  // 0.175 and -0.125, so the lobes end in points.
  addTailFin(fish, -0.32, 0.024, 11, (_, l) => [0.07 + 0.105 * Math.abs(l) ** 1.6,
    0.125 * Math.sign(l) * Math.abs(l) ** 0.8], { ...fin, scallop: 0.06 });
  addSideFin(fish, [-0.045, 0.28], [-0.06, 0.27], 6, (t) => [0.03 + 0.01 * t, -0.025, -0.075], fin);
  addSideFin(fish, [-0.06, 0.02], [-0.065, -0.01], 5, () => [0.02, -0.035, -0.055], fin);
}
