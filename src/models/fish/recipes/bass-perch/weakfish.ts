// The weakfish: slim and speckled with a purple cast, yellow fins, two fangs in a yellow mouth and worried eyes.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import type { Vec3 } from "../../../../core/vec";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise } from "../../kit/noise";
import { fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { gillLine } from "../masks";
import { lidFromLook } from "../trimmings";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.32, z1: 0.47, n: 2.1,
  w: [[-0.32, 0.017], [-0.2, 0.032], [0, 0.055], [0.2, 0.06], [0.33, 0.054], [0.42, 0.04], [0.47, 0.023]],
  top: [[-0.32, 0.026], [-0.2, 0.047], [0, 0.083], [0.18, 0.09], [0.33, 0.077], [0.42, 0.05], [0.47, 0.022]],
  bot: [[-0.32, 0.026], [-0.2, 0.044], [0, 0.08], [0.2, 0.077], [0.33, 0.061], [0.42, 0.041], [0.47, 0.021]],
};

/**
 * The body is built before addTeeth, which reads its surface width. Jaw and cut both pitch
 * downward, so a change to the gape has to touch both, and the fang's fixed position too.
 */
export function buildWeakfish(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.022, 0.452], [0.034, 0.014, 0.052], { mat: "jaw", k: 0.012, pitch: -0.14 })
    .cut([0, -0.009, 0.482], [0.032, 0.011, 0.075], { k: 0.004, pitch: -0.2 })
    .mat("jaw", "#f0ece0")
    .mat("mouth", ({ z }) => mixPaint("#6a3418", "#e0a040", smoothstep(0.455, 0.49, z)))
    .paint(skin);
  addTeeth(fish);
  const look: Vec3 = [1, 0.06, 0.4];
  // The worried look comes from the upper lid leaning toward the tail (-0.35 in z), the reverse of
  // the legend striper's glare, with a pale lid rising from below.
  const lids = [
    lidFromLook(look, [0, 1, -0.35], 0.12, "#5a6a60", { rim: "#262e28" }),
    lidFromLook(look, [0, -1, 0.25], 0.3, "#c0c4ba", { rim: "#6a6e66" }),
  ];
  addSurfaceEye(fish, 0.034, 0.37, 0.031, { pop: 0.62, iris: "#d0a640", pupil: 0.38, irisSize: 0.66, look, lids });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { ax, y, z, h } = point;
  // Adding half of `y` to the first coordinate shears the cells, so the speckles line up in
  // slanting rows that run back as they rise. Using `ax` makes both flanks alike.
  const [speckle] = cellNoise(0.9 * z + 0.5 * y, y, ax, 0.021, 7);
  // The purple lies over the back colour at 0.3, full between h = 0.5 and 0.6, so it tints and
  // doesn't hide. The speckles start above h = -0.1 and fade out around the gill line at z = 0.31,
  // leaving belly and face plain.
  return layered(
    "#f2f0e6",
    ["#c8ccc2", smoothstep(-0.6, -0.15, h)],
    ["#4e5e56", smoothstep(0.2, 0.8, h)],
    ["#6a5a7a", 0.3 * plateau(0.2, 0.5, 0.6, 0.9, h)],
    ["#26302a", 0.9 * fadeOut(0.0048, 0.0072, speckle) * smoothstep(-0.1, 0.15, h) * fadeOut(0.29, 0.32, z)],
    ["#26302a", 0.45 * gillLine(point, 0.31)],
  );
}

function addTeeth(fish: FishBuilder): void {
  // The fang, mirrored into a pair, is nearly five times as long as the small teeth (0.034 against
  // 0.007). Its position is fixed, unlike theirs.
  fish.cone([0.017, -0.002, 0.46], [0.3, -1, 0.12], 0.0056, 0.034, "#fbf8ee", { sides: 6, mirror: true });
  // The small teeth stand from z = 0.4 to 0.439, behind the fang at 0.46. More of them at this
  // step would soon run into it.
  for (let i = 0; i < 4; i++) {
    const z = 0.4 + 0.013 * i;
    fish.cone([0.8 * fish.surfX(-0.006, z), -0.004, z], [0, -1, 0.1], 0.0025, 0.007, "#f4f0e0", {
      sides: 4,
      mirror: true,
    });
  }
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // `upper` has no `scallop`, so each fin that uses it gives its own. `lower` has one, and later
  // keys win in a spread, so an override must come after `...lower`.
  const upper = { base: "#8a8a58", edge: "#c8b870", ray: "#4a4a2a" };
  const lower = { base: "#c8a038", edge: "#ecd070", ray: "#8a6a20", scallop: 0.12 };
  // The smaller of two straight slopes makes a pointed fin: 0.03 at each end and 0.09 at t = 0.25.
  addTopFin(fish, 0.2, 0.07, 10, (t) => 0.03 + 0.06 * Math.min(t / 0.25, (1 - t) / 0.75),
    { ...upper, scallop: 0.36, sweep: 0.35, rayMix: 0.5 });
  addTopFin(fish, 0.05, -0.21, 14, sloping(0.045, 0.037), { ...upper, scallop: 0.08 });
  addBottomFin(fish, -0.1, -0.18, 7, sloping(0.05, 0.038), { ...lower, scallop: 0.1 });
  // The outer rays are only slightly longer, 0.14 against 0.125, so the tail ends almost straight.
  addTailFin(fish, -0.31, 0.024, 11, (_, l) => [0.125 + 0.015 * Math.abs(l), 0.1 * l],
    { ...upper, base: "#a09048", scallop: 0.1 });
  addSideFin(fish, [-0.03, 0.3], [-0.05, 0.29], 6, () => [0.035, -0.02, -0.075], { ...lower, base: "#b8a060" });
  addSideFin(fish, [-0.068, 0.23], [-0.072, 0.2], 5, () => [0.02, -0.045, -0.045], lower);
}
