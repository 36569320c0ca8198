// The chain pickerel: a dark net over green-gold, a teardrop under the eye, and a lopsided grin with two fangs.

import type { Rgb } from "../../../../core/colour";
import { positivePart, smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise } from "../../kit/noise";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addTailFin, addTopFin } from "../../placing";
import { gillEdge } from "../masks";
import { addProbedEye } from "../probes";
import { addTeethRow } from "./teeth";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.31, z1: 0.49,
  w: [
    [-0.31, 0.019], [-0.19, 0.038], [0, 0.058], [0.2, 0.062],
    [0.33, 0.056], [0.41, 0.047], [0.47, 0.037], [0.49, 0.024],
  ],
  top: [
    [-0.31, 0.027], [-0.19, 0.062], [0, 0.094], [0.2, 0.089],
    [0.33, 0.075], [0.41, 0.047], [0.47, 0.031], [0.49, 0.02],
  ],
  bot: [
    [-0.31, 0.027], [-0.19, 0.058], [0, 0.086], [0.2, 0.08],
    [0.33, 0.06], [0.41, 0.042], [0.47, 0.031], [0.49, 0.021],
  ],
  n: [[-0.31, 2.2], [0.3, 2.2], [0.45, 2.7]],
};

/**
 * The cheeks and the mouth cut are in place before the teeth and eyes are fitted to the skin.
 * There is no separate jaw shape here, so the lower jaw belongs to the trunk and takes its colours
 * from `skin`.
 */
export function buildPickerel(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0.044, 0.058, 0.33], [0.026, 0.022, 0.04], { k: 0.02, mirror: true })
    .cut([0, -0.004, 0.47], [0.044, 0.01, 0.15], { k: 0.005, pitch: -0.06 })
    .mat("mouth", "#4a1c18")
    .paint(skin);
  addTeeth(fish);
  const lids = [eyelid([0.3, 1, -0.45], 1.2, "#3e4a1c", { rim: "#1a200a" })];
  // Centres the eye 0.03 * 0.38, or 0.0114, below the skin at the cheek bulge.
  addProbedEye(fish, 0.052, 0.335, 0.03, {
    pop: 0.62,
    iris: "#e0c03c",
    pupil: 0.36,
    irisSize: 0.68,
    look: [1, 0.1, 0.4],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { ax, x, y, z, h } = point;
  // On the border between two cells the nearest and second-nearest distances are equal, so a small
  // difference between them marks the net's lines. Halving z doubles the length of the links along
  // the body.
  const [nearest, second] = cellNoise(0.5 * z, y, ax, 0.034, 17);
  // The steeper factor on the +x side makes the grin lopsided. At z 0.325 the line is at about
  // 0.0006 there and -0.0007 on the other side, though both start from -0.004 at z 0.375.
  const gape = -0.004 + (x > 0 ? 0.26 : 0.19) * positivePart(0.375 - z) ** 1.35;
  // The net is full strength up to a distance difference of 0.0035 and gone at 0.0065. The
  // teardrop's centre slants back as it drops, from z 0.334 at y 0.02 to 0.322 at y -0.06, and it
  // has faded out by y -0.068.
  return layered(
    "#f0ead0",
    ["#a8a23a", smoothstep(-0.62, -0.25, h)],
    ["#3e4a1c", smoothstep(0.45, 0.95, h)],
    ["#26250e", 0.92 * fadeOut(0.0035, 0.0065, second - nearest) * smoothstep(-0.62, -0.4, h) * fadeOut(0.31, 0.33, z)],
    ["#141208", band(z - 0.334 - 0.15 * (y - 0.02), 0.008, 0.012) * plateau(-0.068, -0.052, 0.018, 0.03, y)],
    ["#2a1a12", band(y - gape, 0.0022, 0.0055) * plateau(0.31, 0.325, 0.39, 0.4, z)],
    ["#20240e", 0.5 * gillEdge(point, 0.3)],
  );
}

function addTeeth(fish: FishBuilder): void {
  // Upper teeth alternate between 0.012 and 0.015 long. The seventh stands at z 0.478, still short
  // of the snout's end at 0.49.
  addTeethRow(fish, 0.37, 7, 0.018, -0.004, { len: 0.012 });
  // The fangs go without `mirror`, so they stand on the +x side alone, where the grin climbs
  // higher. Their bases are sunk 0.002 so that no gap shows at the skin.
  fish.cone([fish.surfX(0.004, 0.33) - 0.002, 0.004, 0.33], [0.3, -1, 0.1], 0.0045, 0.016, "#f6f1e0", { sides: 5 });
  fish.cone([fish.surfX(0.004, 0.345) - 0.002, 0.004, 0.345], [0.3, -1, 0.1], 0.004, 0.012, "#f6f1e0", { sides: 5 });
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#8a7a3a", edge: "#c8b068", ray: "#4a3c18", scallop: 0.1 };
  addTopFin(fish, -0.12, -0.26, 9, sloping(0.075, 0.045), { ...fin, sweep: 0.5 });
  addBottomFin(fish, -0.13, -0.26, 8, sloping(0.068, 0.04), fin);
  // The first value grows from 0.095 at l 0 to 0.17 at either end, in a straight line, which cuts
  // a plain V into the tail.
  addTailFin(fish, -0.305, 0.024, 11, (_, l) => [0.095 + 0.075 * Math.abs(l), 0.105 * l], fin);
  // The side fins replace the shared scallop of 0.1 with 0.12 for a more ragged edge.
  addSideFin(fish, [-0.045, 0.28], [-0.06, 0.27], 6, (t) => [0.03 + 0.01 * t, -0.025, -0.07],
    { ...fin, scallop: 0.12 });
  addSideFin(fish, [-0.065, 0.02], [-0.07, -0.01], 5, () => [0.02, -0.035, -0.05], { ...fin, scallop: 0.12 });
}
