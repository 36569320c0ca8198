// The cisco: a slim silver herring of the lake, with a tiny mouth and a nervous look over its shoulder.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { band, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { troutGillLine } from "../masks";
import { addAdiposeFin } from "../trimmings";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.3, z1: 0.45, n: 2.1,
  w: [[-0.3, 0.015], [-0.2, 0.025], [0, 0.043], [0.2, 0.047], [0.33, 0.042], [0.41, 0.031], [0.45, 0.015]],
  top: [[-0.3, 0.022], [-0.2, 0.04], [0, 0.08], [0.15, 0.08], [0.33, 0.062], [0.41, 0.04], [0.45, 0.015]],
  bot: [[-0.3, 0.022], [-0.2, 0.038], [0, 0.076], [0.2, 0.071], [0.33, 0.052], [0.41, 0.03], [0.45, 0.012]],
};

export function buildCisco(options: FishBuildOptions): FishBuilder {
  // The mouth is kept tiny: the cut is only 0.0028 in y and 0.018 in z. The skin draws no mouth
  // line to lengthen it.
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.009, 0.448], [0.014, 0.0065, 0.018], { mat: "jaw", k: 0.008, pitch: -0.25 })
    .cut([0, -0.003, 0.458], [0.011, 0.0028, 0.018], { k: 0.003, pitch: -0.2 })
    .mat("jaw", "#e6ecee")
    .mat("mouth", "#3a2226")
    .paint(skin);
  // The lid's axis leans backward in z, and so does the gaze below, at -0.12. Together they make
  // the eye glance behind the fish; turning one without the other would lose the expression.
  const lids = [eyelid([0, 1, -0.75], 0.98, "#7e9ab2")];
  // With 0.028 about y 0.014 the eye covers y -0.014 to 0.042, most of the head's height at this
  // station. Enlarging it or moving it up would soon carry it past the outline.
  addSurfaceEye(fish, 0.014, 0.396, 0.028, {
    pop: 0.72,
    iris: "#c0c8d2",
    pupil: 0.27,
    irisSize: 0.56,
    look: [1, 0.12, -0.12],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { z, h } = point;
  // Two narrow bands lie over the graded silver: a bright one centred on h -0.2, and a faint grey
  // line on h 0.08, solid for just 0.025 either side. Both end by z 0.33, before the gill line's
  // station at 0.345.
  return layered(
    "#f4f6f6",
    ["#d0d8de", smoothstep(-0.8, -0.3, h)],
    ["#7494b0", smoothstep(0.05, 0.4, h)],
    ["#34587e", smoothstep(0.45, 0.85, h)],
    ["#fbfdff", 0.5 * band(h + 0.2, 0.08, 0.24) * plateau(-0.25, -0.1, 0.26, 0.32, z)],
    ["#8a9aa8", 0.35 * band(h - 0.08, 0.025, 0.06) * plateau(-0.28, -0.2, 0.3, 0.33, z)],
    ["#5a6a78", 0.45 * troutGillLine(point, 0.345)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // One palette serves all the fins except the adipose, which takes its own two blues to match the
  // back.
  const fin = { base: "#a8b4bc", edge: "#5e6a78", ray: "#6a7682", fade: 1.8, scallop: 0.12 };
  addTopFin(fish, 0.07, -0.08, 9, sloping(0.068, 0.038), fin);
  // It reaches from z -0.173 to -0.207, behind the dorsal's end at -0.08 and above the rear of the
  // bottom fin.
  addAdiposeFin(fish, -0.19, 0.034, 0.022, "#6e86a0", "#4a5e74");
  addBottomFin(fish, -0.12, -0.21, 7, sloping(0.048, 0.03), { ...fin, scallop: 0.1 });
  // A deep fork: 0.18 at the tips, about 0.139 at l 0.5 and only 0.08 in the middle. As the power
  // is fractional, l has to stay within -1 and 1 to avoid NaN.
  addTailFin(fish, -0.29, 0.02, 13, (_, l) => [0.18 - 0.1 * (1 - Math.abs(l)) ** 1.3, 0.1 * l],
    { ...fin, scallop: 0.06 });
  // The rays deepen a little toward the rear, y going from -0.028 to -0.038 as t runs from 0 to 1.
  addSideFin(fish, [-0.034, 0.32], [-0.046, 0.31], 6, (t) => [0.028, -0.028 - 0.01 * t, -0.062], fin);
  addSideFin(fish, [-0.06, 0.03], [-0.064, 0], 5, () => [0.018, -0.034, -0.04], fin);
}
