// The rainbow trout: a pink band from cheek to tail, black pepper on back and fins, and a bright, wide eye.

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
  z0: -0.32, z1: 0.46, n: 2,
  w: [[-0.32, 0.02], [-0.21, 0.034], [0, 0.059], [0.2, 0.064], [0.34, 0.054], [0.42, 0.038], [0.46, 0.02]],
  top: [[-0.32, 0.03], [-0.21, 0.056], [0, 0.105], [0.2, 0.101], [0.34, 0.074], [0.42, 0.043], [0.46, 0.017]],
  bot: [[-0.32, 0.03], [-0.21, 0.052], [0, 0.094], [0.2, 0.088], [0.34, 0.064], [0.42, 0.04], [0.46, 0.02]],
};

/**
 * The body, jaw, mouth cut and paint go on first, then the eye and the fins are added to the same
 * builder. The cut's height, -0.009, is repeated in skin's mouth line, so moving one means moving
 * the other.
 */
export function buildRainbow(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.022, 0.452], [0.03, 0.012, 0.032], { mat: "jaw", k: 0.012 })
    .cut([0, -0.009, 0.47], [0.024, 0.0045, 0.04], { k: 0.004 })
    .mat("jaw", "#efe6e2")
    .mat("mouth", "#3a1a1c")
    .paint(skin);
  const lids = [eyelid([0, 1, -0.25], 0.6, "#465828")];
  addSurfaceEye(fish, 0.03, 0.372, 0.032, {
    pop: 0.66,
    iris: "#d8b040",
    pupil: 0.46,
    irisSize: 0.66,
    look: [1, 0.14, 0.45],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { z, h } = point;
  // The sine makes the pink band weave: its middle lies at h = 0.05 * sin(12z) - 0.06, so between
  // -0.11 and -0.01, and at z 0 it is -0.06. The plateau closes it off towards the tail and just
  // behind the cheek.
  const stripe = 0.88 * band(h + 0.06 - 0.05 * Math.sin(12 * z), 0.13, 0.27) * plateau(-0.34, -0.26, 0.33, 0.35, z);
  // Begins at z 0.325, before the stripe has quite gone at 0.35, so that no gap opens between
  // them. Its band is wider than the stripe's and sits a little lower.
  const cheek = 0.8 * plateau(0.325, 0.34, 0.395, 0.42, z) * band(h + 0.12, 0.34, 0.58);
  // The middle factor clears the spots from the lower head only. At z 0.37 and beyond it is 0 for
  // h up to 0.35 and 1 from 0.55, while behind z 0.34 it is 1 at any height. The last factor bares
  // the snout.
  const spotted =
    smoothstep(-0.3, 0.05, h) * (1 - smoothstep(0.34, 0.37, z) * fadeOut(0.35, 0.55, h)) * fadeOut(0.43, 0.45, z);
  // The larger of stripe and cheek is taken, so their overlap is no stronger than either alone.
  // The pepper comes after the pink and stays dark where it crosses the band.
  return layered(
    "#f6f4ee",
    ["#d6dad8", smoothstep(-0.85, -0.5, h)],
    ["#728046", smoothstep(-0.05, 0.3, h)],
    ["#42522a", smoothstep(0.4, 0.85, h)],
    ["#e0587a", Math.max(stripe, cheek)],
    ["#15160f", dots(point, 0.027, 13, 0.0058, 0.0078) * spotted],
    ["#1c2414", 0.4 * troutGillLine(point, 0.33)],
    ["#2a1414", 0.8 * mouthLine(point, -0.009, 0.12, 0.39)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const upper = { base: "#6a7440", edge: "#8e9458", ray: "#3a4020", rows: 8 };
  const lower = { base: "#d88a7c", edge: "#e8a898", ray: "#a05a4c", spot: finLeadingEdge("#f8f4ee"), scallop: 0.12 };
  // The shared settings are spread first so that the keys after them win. The tail uses another
  // seed, 22 in place of 21, so that it doesn't repeat this fin's spots.
  addTopFin(fish, 0.06, -0.11, 9, sloping(0.075, 0.05),
    { ...upper, spot: finSpots("#15160f", 0.02, 0.0052, 21), scallop: 0.1, sweep: 0.5 });
  addAdiposeFin(fish, -0.205, 0.04, 0.026, "#56642e", "#2e3818");
  addBottomFin(fish, -0.13, -0.21, 6, sloping(0.062, 0.042), { ...lower, scallop: 0.1 });
  // The tail is 0.125 long at its middle and 0.16 at its tips, which lie 0.105 to either side.
  addTailFin(fish, -0.31, 0.026, 11, (_, l) => [0.125 + 0.035 * Math.abs(l), 0.105 * l],
    { ...upper, spot: finSpots("#15160f", 0.022, 0.0062, 22) });
  addSideFin(fish, [-0.045, 0.3], [-0.06, 0.29], 6, (t) => [0.03, -0.035 - 0.01 * t, -0.072], lower);
  addSideFin(fish, [-0.075, 0.02], [-0.08, -0.01], 5, () => [0.02, -0.04, -0.045], lower);
}
