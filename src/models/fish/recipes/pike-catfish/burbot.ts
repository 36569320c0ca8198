// The burbot: a marbled freshwater cod that tapers like an eel, half asleep, with one whisker on its chin.

import type { Rgb } from "../../../../core/colour";
import { positivePart, smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { hump } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { fractalNoise } from "../../kit/noise";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBarbel, addBottomFin, addSideFin, addTailFin, addTopFin } from "../../placing";
import { blotches, finMarking } from "../masks";
import { addProbedEye } from "../probes";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.34, z1: 0.47,
  w: [
    [-0.34, 0.014], [-0.2, 0.03], [0, 0.056], [0.2, 0.074],
    [0.32, 0.078], [0.41, 0.07], [0.45, 0.059], [0.47, 0.044],
  ],
  top: [
    [-0.34, 0.026], [-0.2, 0.046], [0, 0.066], [0.2, 0.074],
    [0.32, 0.06], [0.41, 0.038], [0.45, 0.024], [0.47, 0.014],
  ],
  bot: [
    [-0.34, 0.026], [-0.2, 0.044], [0, 0.06], [0.2, 0.066],
    [0.32, 0.059], [0.41, 0.047], [0.45, 0.038], [0.47, 0.028],
  ],
  n: [[-0.34, 2.1], [0.2, 2.2], [0.42, 2.8]],
};

/**
 * The cut is only 0.006 high to either side, which leaves the mouth nearly shut across a broad
 * lip. It reaches back to z 0.456, where the line painted in skin takes over. The colour of the
 * lower lid is also the olive of the flank in skin, so a new flank colour should be carried over
 * to it.
 */
export function buildBurbot(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.012, 0.462], [0.062, 0.018, 0.028], { mat: "lip", k: 0.012 })
    .cut([0, -0.016, 0.486], [0.054, 0.006, 0.03], { k: 0.004 })
    .mat("lip", "#c4b27c")
    .mat("mouth", "#40201a")
    .paint(skin);
  addBarbels(fish);
  // The upper lid is given a larger value than the lower, 1.42 against 1.12, and it alone has a
  // dark rim.
  const lids = [eyelid([0.05, 1, 0.2], 1.42, "#5e5430", { rim: "#2a2410" }), eyelid([0.1, -1, 0.25], 1.12, "#8e8244")];
  addProbedEye(fish, 0.016, 0.39, 0.024, {
    pop: 0.6,
    iris: "#b89a3a",
    pupil: 0.44,
    irisSize: 0.72,
    look: [1, 0.05, 0.4],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin({ ax, y, z, h }: SkinPoint): Rgb {
  const noise = fractalNoise(17 * z + 1, 17 * y, 17 * ax);
  // The mouth line is level at y -0.016 in front of z 0.455 and rises gently behind it, to about
  // -0.0136 at z 0.405. Clamping at 0 avoids the NaN that a negative base with the power 1.3 would
  // give.
  const gape = -0.016 + 0.12 * positivePart(0.455 - z) ** 1.3;
  // The marbling uses one noise value twice, dark from 0.5 up and yellow below 0.38. The band
  // between stays free of both, so the flank colour shows through as a border.
  return layered(
    "#ece2b8",
    ["#d0b85a", smoothstep(-0.7, -0.35, h)],
    ["#8e8244", smoothstep(-0.3, 0.1, h)],
    ["#48401e", smoothstep(0.4, 0.95, h)],
    ["#2a2210", 0.85 * smoothstep(0.5, 0.6, noise) * smoothstep(-0.6, -0.3, h)],
    ["#dcc26a", 0.5 * fadeOut(0.3, 0.38, noise) * smoothstep(-0.45, 0.2, h)],
    ["#2a1a10", band(y - gape, 0.002, 0.0045) * plateau(0.405, 0.42, 0.455, 0.46, z)],
  );
}

// biome-ignore format: the chin, and the nostrils
function addBarbels(fish: FishBuilder): void {
  // Mirroring is turned off because this whisker starts on the midline at x 0; a mirrored copy
  // would double it. The tip drifts 0.004 to one side, so it does not hang quite straight.
  addBarbel(fish, [[0, -0.04, 0.445], [0, -0.062, 0.45], [0.004, -0.082, 0.432]], 0.005, 0.0022, "#ccb87a",
    { mirror: false });
  addBarbel(fish, [[0.02, 0.008, 0.472], [0.024, 0.02, 0.485]], 0.0034, 0.0028, "#8e8244", { seg: 3 });
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // These blotches have no fade by r, so they may run over the whole fin.
  const spot = finMarking("#2a2412", ({ y, z }) => 0.6 * blotches(y, z, 50, 6, 0.5, 0.64));
  const fin = { base: "#6a5c30", edge: "#a8964e", ray: "#3a3018", rayMix: 0.12, spot };
  // The two long fins share these options, which keeps the upper and lower fringe alike.
  const long = { ...fin, scallop: 0.04, sweep: 0.35, sub: 2 };
  addTopFin(fish, 0.14, 0.05, 6, (t) => 0.04 + 0.008 * hump(t), { ...fin, scallop: 0.15, sweep: 0.35 });
  // This fin starts 0.03 behind the short first one and runs to z -0.32, close to the tail fin at
  // -0.335. Together with the one below it makes the eel-like fringe, so a shorter body would need
  // all three changed.
  addTopFin(fish, 0.02, -0.32, 22, (t) => 0.044 + 0.008 * hump(t), long);
  addBottomFin(fish, -0.01, -0.32, 20, (t) => 0.042 + 0.006 * hump(t), long);
  // The tail is longest in the middle, 0.13 at l = 0 against 0.07 at the tips, which makes it
  // round.
  addTailFin(fish, -0.335, 0.026, 11, (_, l) => [0.13 - 0.06 * l * l, 0.072 * l], { ...fin, scallop: 0.05 });
  addSideFin(fish, [-0.02, 0.32], [-0.042, 0.31], 7, (t) => [0.036, -0.01 - 0.02 * t, -0.06 + 0.012 * hump(t)],
    { ...fin, scallop: 0.06 });
  // The pelvic fins sit at z 0.37, ahead of the pectorals at 0.32, the reverse of the order on the
  // panfish.
  addSideFin(fish, [-0.048, 0.37], [-0.053, 0.36], 4, (t) => [0.012, -0.05 + 0.015 * t, -0.02],
    { ...fin, scallop: 0.1 });
}
