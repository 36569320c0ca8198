// The largemouth bass: a jutting jaw under a frown, and a ragged dark band along an olive flank.

import type { Rgb } from "../../../../core/colour";
import { smoothstep, twoPi } from "../../../../core/math";
import { valueNoiseOctave } from "../../../../core/noise";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { hump, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { fractalNoise } from "../../kit/noise";
import { band, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { gillArc } from "../masks";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.3, z1: 0.44, n: 2.15,
  w: [[-0.3, 0.022], [-0.18, 0.045], [0.02, 0.082], [0.2, 0.088], [0.34, 0.076], [0.42, 0.058], [0.44, 0.045]],
  top: [[-0.3, 0.032], [-0.14, 0.075], [0.06, 0.14], [0.2, 0.14], [0.33, 0.1], [0.41, 0.055], [0.44, 0.035]],
  bot: [[-0.3, 0.032], [-0.14, 0.066], [0.06, 0.115], [0.25, 0.108], [0.36, 0.08], [0.42, 0.05], [0.44, 0.03]],
};

/**
 * The chained calls set up trunk, lumps, mouth and colours. The eye and the fins are placed
 * afterwards by station, and so depend on the outline given to body: moving a control point there
 * means checking their positions too.
 */
export function buildLargemouth(options: FishBuildOptions): FishBuilder {
  // Two of the materials are functions of position. The jaw goes from cream below y -0.05 to olive
  // above -0.025, so its upper edge blends with the flank, and the mouth lightens from z 0.47 to
  // 0.51, which leaves its depth darkest.
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, 0.006, 0.445], [0.052, 0.02, 0.05], { mat: "lipU", k: 0.014 })
    .blob([0, -0.05, 0.455], [0.054, 0.024, 0.07], { mat: "jaw", k: 0.018, pitch: -0.18 })
    .cut([0, -0.024, 0.5], [0.046, 0.021, 0.085], { k: 0.008, pitch: -0.1 })
    .blob([0.05, 0.078, 0.335], [0.028, 0.016, 0.045], { mat: "brow", k: 0.02, mirror: true })
    .blob([0.06, -0.01, 0.26], [0.03, 0.06, 0.045], { k: 0.03, mirror: true })
    .mat("lipU", "#5e6e3c")
    .mat("jaw", ({ y }) => mixPaint("#e7e1c6", "#8e9152", smoothstep(-0.05, -0.025, y)))
    .mat("mouth", ({ z }) => mixPaint("#2a1210", "#7a3a30", smoothstep(0.47, 0.51, z)))
    .mat("brow", "#3d4f28")
    .paint(skin);
  const eye = { pop: 0.62, iris: "#a8741c", pupil: 0.36, irisSize: 0.62 };
  addSurfaceEye(fish, 0.042, 0.335, 0.035, {
    ...eye,
    look: [1, 0.05, 0.45],
    lids: [eyelid([0.05, 1, 0.55], 1.12, "#3a5026")],
  });
  addFins(fish);
  return fish;
}

function skin({ ax, y, z, h }: SkinPoint): Rgb {
  const mark = "#1d2812";
  // Subtracting 0.5 centres the noise, so the band wanders both up and down. The sine adds at most
  // 0.06 either way. Both terms depend on z alone, so the band shifts as a whole at a station and
  // keeps its width.
  const wobble = 0.16 * (valueNoiseOctave(30 * z, 3, 1) - 0.5) + 0.06 * Math.sin(55 * z);
  // With no wobble the band centres on h 0.02, is solid to 0.09 either side and gone by 0.16.
  // Along the body it holds from z -0.26 to 0.22 and has ended by 0.27, short of the eye at 0.335.
  const lateralBand = band(h - 0.02 - wobble, 0.09, 0.16) * plateau(-0.32, -0.26, 0.22, 0.27, z);
  // The second factor is zero for h at or below 0 and one half at h 0.3, so the pale underside
  // gets no mottling however strong the noise is.
  const mottling = smoothstep(0.45, 0.8, fractalNoise(20 * z, 20 * y, 20 * ax)) * smoothstep(0, 0.6, h);
  // Later layers cover earlier ones, so the dark marks must follow both greens. From h 0.7 upward
  // the darker green has full strength and hides the olive beneath it.
  return layered(
    "#e6e0c6",
    ["#7c8a45", smoothstep(-0.55, -0.05, h)],
    ["#415a2b", smoothstep(0.15, 0.7, h)],
    [mark, 0.85 * lateralBand],
    [mark, 0.22 * mottling],
    [mark, 0.5 * gillArc({ z, h }, 0.255, 0.035, 0.004, 0.009) * band(h, 0.6, 0.9)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#56613a", edge: "#96965f", ray: "#343d1c", scallop: 0.12 };
  // The argument of hump runs from 0.15 to 0.85, which leaves out both ends of the curve and keeps
  // the first and last rays tall. The later scallop of 0.4 replaces the 0.12 spread in from fin.
  addTopFin(fish, 0.2, 0, 9, (t) => 0.05 + 0.05 * hump(0.15 + 0.7 * t), { ...fin, scallop: 0.4, sweep: 0.35 });
  // Starting at -0.02, this fin leaves a gap of 0.02 behind the spiny one, which ends at 0. The
  // last term takes the height without its hump from 0.075 down to 0.045 at the rear.
  addTopFin(fish, -0.02, -0.21, 9, (t) => 0.075 + 0.02 * hump(t) - 0.03 * t, fin);
  addBottomFin(fish, -0.07, -0.2, 7, sloping(0.06, 0.04), fin);
  // One full cosine turn puts the longest reach in the middle: 0.145 at t 0 and 1, but 0.195 at t
  // 0.5.
  addTailFin(fish, -0.285, 0.03, 9, (t, l) => [0.17 - 0.025 * Math.cos(twoPi * t), 0.13 * l], fin);
  addSideFin(fish, [-0.03, 0.245], [-0.07, 0.235], 6, (t) => [0.035 + 0.02 * t, -0.02 - 0.03 * t, -0.085 + 0.02 * t],
    { ...fin, scallop: 0.15, inset: 0.01 });
  addSideFin(fish, [-0.1, 0.16], [-0.1, 0.12], 5, (t) => [0.02, -0.05, -0.04 - 0.02 * t],
    { ...fin, scallop: 0.15, inset: 0.012 });
}
