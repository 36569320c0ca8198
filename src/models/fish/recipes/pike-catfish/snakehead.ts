// The snakehead: a python's blotches on a long body between long fins, a flat head, an underbite and red eyes.

import type { Rgb } from "../../../../core/colour";
import { positivePart, smoothstep } from "../../../../core/math";
import { valueNoiseOctave } from "../../../../core/noise";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { hump } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise } from "../../kit/noise";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addTailFin, addTopFin } from "../../placing";
import { blotches, finMarking, gillEdge } from "../masks";
import { addProbedEye } from "../probes";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.34, z1: 0.47,
  w: [
    [-0.34, 0.016], [-0.2, 0.036], [0, 0.058], [0.2, 0.066],
    [0.32, 0.068], [0.41, 0.058], [0.45, 0.047], [0.47, 0.034],
  ],
  top: [
    [-0.34, 0.034], [-0.2, 0.056], [0, 0.074], [0.2, 0.069],
    [0.32, 0.056], [0.41, 0.037], [0.45, 0.025], [0.47, 0.014],
  ],
  bot: [
    [-0.34, 0.034], [-0.2, 0.054], [0, 0.07], [0.2, 0.067],
    [0.32, 0.058], [0.41, 0.046], [0.45, 0.036], [0.47, 0.026],
  ],
  n: [[-0.34, 2.1], [0.25, 2.2], [0.42, 2.9]],
};

/**
 * The jaw, mouth and brows shape the head before the eyes are probed. The teeth are fixed points
 * fitted to the mouth cut, so moving the cut means moving them as well.
 */
export function buildSnakehead(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.031, 0.45], [0.05, 0.016, 0.055], { mat: "jaw", k: 0.014 })
    .cut([0, -0.014, 0.478], [0.046, 0.006, 0.05], { k: 0.004 })
    .blob([0.036, 0.034, 0.405], [0.022, 0.012, 0.03], { mat: "brow", k: 0.016, pitch: 0.4, mirror: true })
    .mat("mouth", "#3a1612")
    .mat("jaw", ({ y }) => mixPaint("#e2d8b8", "#7a6a44", smoothstep(-0.034, -0.02, y)))
    .mat("brow", "#3e3220")
    .paint(skin);
  addTeeth(fish);
  const lids = [eyelid([-0.05, 1, 0.9], 1.1, "#3e3220", { rim: "#1c140a" })];
  // The brow bulges right above this spot, so the depth is probed. The centre ends up 0.023 *
  // 0.38, about 0.0087, under the skin.
  addProbedEye(fish, 0.02, 0.4, 0.023, {
    pop: 0.62,
    iris: "#d8481a",
    pupil: 0.4,
    irisSize: 0.72,
    look: [1, 0.1, 0.55],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { ax, x, y, z, h } = point;
  const [nearest, , kind] = cellNoise(0.62 * z, 0.95 * y, 0.95 * ax, 0.046, 23);
  // A signed distance from the blotch's edge, negative inside. The radius grows with the cell's
  // `kind`, and the noise pushes the edge in and out so that it isn't round. With nearest 0.02,
  // noise 0.5 and kind 0.5 it is 0.02 - 0.0165 = 0.0035, just outside.
  const outside = nearest + 0.016 * (valueNoiseOctave(34 * x, 34 * y, 34 * z) - 0.5) - (0.0145 + 0.004 * kind);
  // Ends the blotches between z 0.28 and 0.33, leaving the head to the streaks, which begin over
  // the same stretch.
  const blotched = smoothstep(-0.66, -0.4, h) * fadeOut(0.28, 0.33, z);
  // Two stripes run back from the eye and draw slightly apart: at z 0.37 they are centred at y
  // 0.0226 and -0.0148, at z 0.31 at 0.0358 and -0.0076. Taking the larger keeps the strength from
  // exceeding 1.
  const streaks = Math.max(
    band(y - 0.016 + 0.22 * (z - 0.4), 0.0035, 0.007) * plateau(0.28, 0.31, 0.38, 0.4, z),
    band(y + 0.016 + 0.12 * (z - 0.38), 0.003, 0.0065) * plateau(0.29, 0.31, 0.37, 0.39, z),
  );
  // The mouth line sits at -0.016 from z 0.43 forward and reaches about -0.0118 at z 0.39.
  const gape = -0.016 + 0.2 * positivePart(0.43 - z) ** 1.2;
  // `outside` feeds two layers. The pale one peaks at 0.004 and is gone by 0.009, while the dark
  // one fades from 0 to 0.004, so a blotch is a dark patch with a light rim. Changing one range
  // without the other opens a gap or hides the rim.
  return layered(
    "#ebe2c8",
    ["#a48c5c", smoothstep(-0.7, -0.3, h)],
    ["#54442a", smoothstep(0.35, 0.95, h)],
    ["#d2bc86", 0.55 * plateau(0, 0.004, 0.004, 0.009, outside) * blotched],
    ["#1c140a", 0.92 * fadeOut(0, 0.004, outside) * blotched],
    ["#1c140a", 0.85 * streaks],
    ["#2a140c", band(y - gape, 0.002, 0.0045) * plateau(0.385, 0.4, 0.43, 0.44, z)],
    ["#2a1e10", 0.45 * gillEdge(point, 0.3)],
  );
}

function addTeeth(fish: FishBuilder): void {
  // Mirroring turns the three cones into six teeth.
  const tooth = { sides: 5, mirror: true };
  // The bases are at y -0.02, the floor of the mouth cut, whose centre is -0.014 and half-height
  // 0.006. They point up, as the underbite needs, and the middle one is the longest.
  fish.cone([0.012, -0.02, 0.49], [0.1, 1, 0.2], 0.0042, 0.012, "#f4eedc", tooth);
  fish.cone([0.026, -0.02, 0.482], [0.1, 1, 0.2], 0.0042, 0.015, "#f4eedc", tooth);
  fish.cone([0.036, -0.02, 0.468], [0.1, 1, 0.2], 0.0042, 0.01, "#f4eedc", tooth);
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const spot = finMarking("#1a140a", ({ y, z }) => 0.6 * blotches(y, z, 60, 4, 0.5, 0.64));
  const fin = { base: "#4a3a22", edge: "#9a8252", ray: "#342816", rayMix: 0.12, spot };
  // Spreads `fin` first so that its own scallop replaces nothing but the default and the markings
  // carry over.
  const long = { ...fin, scallop: 0.04, sweep: 0.35, sub: 2 };
  // The 26 rays here and the 18 below are both about 0.02 apart, so a longer fin needs more of
  // them to look the same.
  addTopFin(fish, 0.22, -0.32, 26, (t) => 0.048 + 0.01 * hump(t), long);
  addBottomFin(fish, 0.02, -0.32, 18, (t) => 0.044 + 0.006 * hump(t), long);
  // The first value falls from 0.13 at l 0 to 0.08 at either end, which rounds the tail.
  addTailFin(fish, -0.335, 0.032, 11, (_, l) => [0.13 - 0.05 * l * l, 0.075 * l], { ...fin, scallop: 0.05 });
  // The downward part doubles from 0.02 to 0.04 along the base, so the fin spreads like a fan.
  addSideFin(fish, [-0.03, 0.3], [-0.05, 0.29], 7, (t) => [0.03, -0.02 - 0.02 * t, -0.065 + 0.01 * hump(t)],
    { ...fin, scallop: 0.06 });
  addSideFin(fish, [-0.06, 0.25], [-0.064, 0.23], 5, () => [0.015, -0.03, -0.04], { ...fin, scallop: 0.1 });
}
