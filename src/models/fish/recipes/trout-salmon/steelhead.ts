// The steelhead: a rainbow back from the sea, chrome with a steel-blue back, a ghost of pink and a set jaw.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { dots, finLeadingEdge, finSpots, mouthLine, troutGillLine } from "../masks";
import { addAdiposeFin } from "../trimmings";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.32, z1: 0.47, n: 2.05,
  w: [[-0.32, 0.019], [-0.21, 0.033], [0, 0.059], [0.2, 0.064], [0.34, 0.055], [0.43, 0.036], [0.47, 0.019]],
  top: [[-0.32, 0.027], [-0.21, 0.051], [0, 0.1], [0.18, 0.1], [0.34, 0.072], [0.43, 0.039], [0.47, 0.015]],
  bot: [[-0.32, 0.027], [-0.21, 0.048], [0, 0.09], [0.2, 0.085], [0.34, 0.063], [0.43, 0.037], [0.47, 0.018]],
};

/**
 * Builds in the order body, jaw, mouth cut, paint, eye, fins, all on the one builder it returns.
 * The cut is made after the jaw has been added, so that it can open the jaw as well as the body.
 */
export function buildSteelhead(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.02, 0.458], [0.028, 0.011, 0.032], { mat: "jaw", k: 0.012 })
    .cut([0, -0.008, 0.476], [0.022, 0.004, 0.038], { k: 0.004 })
    .mat("jaw", "#f0f2f2")
    .mat("mouth", "#301a1c")
    .paint(skin);
  // The single lid has the same steel blue as the top of the back in skin, so that it reads as
  // part of the head; keep the two colours equal.
  const lids = [eyelid([0.05, 1, 0.62], 1.16, "#34526a")];
  addSurfaceEye(fish, 0.026, 0.382, 0.029, {
    pop: 0.62,
    iris: "#c8b068",
    pupil: 0.44,
    irisSize: 0.66,
    look: [1, 0.04, 0.62],
    lids,
  });
  addFins(fish);
  return fish;
}

/**
 * Works from pale to dark up the side: the grey-blue starts at h 0.15 and is full at 0.4, and the
 * steel blue takes over between 0.45 and 0.85, so a strip of plain grey-blue is left between them.
 */
function skin(point: SkinPoint): Rgb {
  const { z, h } = point;
  // The two pink layers, the stripe at up to 0.5 and the cheek at up to 0.38, are laid one over
  // the other, so the pink deepens where they meet, around z 0.33 to 0.36. The dark spots follow
  // but start only at h 0.35, which keeps them on the back and clear of the stripe, whose band
  // ends by 0.2.
  return layered(
    "#f8fafa",
    ["#e2e8ec", smoothstep(-0.8, -0.4, h)],
    ["#8aa0b0", smoothstep(0.15, 0.4, h)],
    ["#34526a", smoothstep(0.45, 0.85, h)],
    ["#ffffff", 0.35 * band(h + 0.3, 0.06, 0.2) * plateau(-0.25, -0.1, 0.3, 0.34, z)],
    ["#e48aa4", 0.5 * band(h - 0.02, 0.08, 0.18) * plateau(-0.3, -0.22, 0.32, 0.36, z)],
    ["#e48aa4", 0.38 * plateau(0.33, 0.345, 0.39, 0.41, z) * band(h + 0.15, 0.3, 0.55)],
    ["#141a1e", dots(point, 0.024, 41, 0.005, 0.0068) * smoothstep(0.35, 0.55, h) * fadeOut(0.42, 0.44, z)],
    ["#44566a", 0.5 * troutGillLine(point, 0.335)],
    ["#26161a", 0.8 * mouthLine(point, -0.008, 0.11, 0.395, 0.47)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const upper = { base: "#6a7a86", edge: "#8a9aa6", ray: "#3a4852", rows: 8 };
  const lower = { base: "#c4b4ba", edge: "#e0d4d8", ray: "#8a7a80", spot: finLeadingEdge("#fbfbfb"), scallop: 0.12 };
  // The seeds 44 and 45 differ so that the back fin and the tail don't carry the same pattern.
  addTopFin(fish, 0.06, -0.1, 9, sloping(0.07, 0.046),
    { ...upper, spot: finSpots("#141a1e", 0.02, 0.0045, 44, 0.85), scallop: 0.1, sweep: 0.52 });
  addAdiposeFin(fish, -0.205, 0.04, 0.024, "#5a7084", "#34465a");
  addBottomFin(fish, -0.13, -0.21, 6, sloping(0.06, 0.04), { ...lower, scallop: 0.1 });
  // Runs from 0.12 at the middle to 0.17 at the tips, 0.11 to either side. Math.abs keeps the two
  // lobes alike.
  addTailFin(fish, -0.31, 0.024, 11, (_, l) => [0.12 + 0.05 * Math.abs(l), 0.11 * l],
    { ...upper, spot: finSpots("#141a1e", 0.021, 0.0048, 45, 0.85), scallop: 0.08 });
  addSideFin(fish, [-0.045, 0.31], [-0.06, 0.3], 6, (t) => [0.03, -0.034 - 0.01 * t, -0.076], lower);
  addSideFin(fish, [-0.072, 0.02], [-0.076, -0.01], 5, () => [0.02, -0.04, -0.046], lower);
}
