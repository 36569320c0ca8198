// The creek chub: a big blunt head with breeding bumps, a dark stripe, a wide grin and eyes that disagree.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addTailFin, addTopFin } from "../../placing";
import { finMarking, gillEdge } from "../masks";
import { addStud } from "../probes";
import { scaleCells } from "./scales";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.3, z1: 0.47, n: 2.1,
  w: [
    [-0.3, 0.018], [-0.2, 0.03], [0, 0.06], [0.18, 0.074],
    [0.32, 0.078], [0.41, 0.068], [0.45, 0.054], [0.47, 0.036],
  ],
  top: [
    [-0.3, 0.03], [-0.2, 0.042], [0, 0.072], [0.18, 0.083],
    [0.32, 0.086], [0.41, 0.066], [0.45, 0.044], [0.47, 0.022],
  ],
  bot: [
    [-0.3, 0.03], [-0.2, 0.04], [0, 0.066], [0.18, 0.072],
    [0.32, 0.074], [0.41, 0.058], [0.45, 0.042], [0.47, 0.026],
  ],
  yc: [[-0.3, 0], [0.3, 0], [0.47, -0.004]],
};

/**
 * The mouth cut comes after the jaw blob so that it opens both the head and the jaw, and a
 * mirrored pair of smaller cuts carries its corners upward. Painting, studs, eyes and fins follow
 * once the body has its shape, because they ask the builder for surface positions or the centre
 * line.
 */
export function buildChub(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.036, 0.448], [0.052, 0.016, 0.034], { mat: "jaw", k: 0.014 })
    .cut([0, -0.022, 0.488], [0.044, 0.011, 0.05], { k: 0.006, pitch: -0.1 })
    .cut([0.04, -0.012, 0.438], [0.01, 0.0075, 0.026], { k: 0.005, pitch: 0.75, mirror: true })
    .mat("jaw", "#e8dcc0")
    .mat("mouth", ({ z }) => mixPaint("#3a1410", "#c05a52", smoothstep(0.45, 0.49, z)));
  fish.paint((point) => skin(fish, point));
  addTubercles(fish);
  addEyes(fish);
  addFins(fish);
  return fish;
}

/**
 * Each layer's weight is a product of fades, so a mark shows only where all of its factors do. The
 * dark stripe's centre follows h = 0.03 + 0.03 sin(12z), so it waves gently between 0 and 0.06.
 * The tail spot sits at z = -0.285, just ahead of the body's end at -0.3.
 */
function skin(fish: FishBuilder, point: SkinPoint): Rgb {
  const { y, z, h } = point;
  const dark = "#1e1c10";
  // Scale centres lie 0.036 apart in a row, with 11 rows from belly to back. A scale reaches 0.74
  // of that spacing to either side, about 0.027, so neighbours overlap.
  const scale = scaleCells(fish, point, 0.036, 11);
  return layered(
    "#f2eee0",
    ["#a49a62", smoothstep(-0.6, -0.2, h)],
    ["#4e5028", smoothstep(0.3, 0.75, h)],
    ["#e89080", 0.5 * plateau(-0.8, -0.45, -0.3, -0.12, h) * plateau(0, 0.2, 0.36, 0.42, z)],
    ["#d8c47a", 0.75 * band(h - 0.34, 0.05, 0.12) * plateau(-0.25, -0.1, 0.3, 0.36, z)],
    [dark, 0.35 * scale.rim * smoothstep(-0.6, -0.2, h) * fadeOut(0.3, 0.33, z)],
    [dark, 0.95 * band(h - 0.03 - 0.03 * Math.sin(12 * z), 0.12, 0.17) * fadeOut(0.455, 0.47, z)],
    [dark, fadeOut(0.02, 0.026, Math.hypot(z + 0.285, 1.1 * (y - fish.midAt(z))))],
    ["#f09888", 0.7 * fadeOut(0.012, 0.02, Math.hypot(z - 0.37, y + 0.036))],
    [dark, 0.45 * gillEdge(point, 0.315, 0.03, 0.006)],
  );
}

function addTubercles(fish: FishBuilder): void {
  for (let i = 0; i < 12; i++) {
    // Studs go in pairs: each pair starts 0.018 further back, and its odd member sits another
    // 0.008 behind. So i = 0 gives 0.452, i = 1 gives 0.444 and i = 11 gives 0.354.
    const z = 0.452 - 0.018 * Math.floor(i / 2) - 0.008 * (i % 2);
    addStud(fish, [z, Math.PI * (i % 2 ? 0.3 : 0.4)], 0.003, 0.0075, 0.0085, "#e6dec6", {
      tipCol: "#fffbee",
      sides: 6,
    });
  }
}

// biome-ignore format: one eye a row
function addEyes(fish: FishBuilder): void {
  // The centre is sunk 0.35 of a radius below the skin. The 0.034 here must match the radius in
  // both eye calls, or the eyes will sit too deep or too proud.
  const x = fish.surfX(0.03, 0.385) - 0.35 * 0.034;
  const eye = { single: true, iris: "#c89a3a", irisSize: 0.62 };
  fish.eye([x, 0.03, 0.385], 0.034, { ...eye, pupil: 0.4, look: [1, 0.22, 0.2],
    lids: [eyelid([0.15, 1, -0.3], 0.98, "#4e5028")] });
  // The other eye uses -x with its own smaller pupil and lower lid, and looks down and forward
  // while its partner looks outward and slightly up.
  fish.eye([-x, 0.03, 0.385], 0.034, { ...eye, pupil: 0.34, look: [-0.8, -0.25, 0.7],
    lids: [eyelid([-0.15, 1, 0.3], 0.9, "#4e5028")] });
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#8a8458", edge: "#c8c090", ray: "#4a4628", scallop: 0.12 };
  const paired = { base: "#c89070", edge: "#ecc4a0", ray: "#8a5a3a", scallop: 0.12 };
  // The two fades multiply, so the dark mark stays in one corner of the fin, gone by s = 0.22 or r
  // = 0.6.
  const spot = finMarking("#1e1c10", ({ r, s }) => 0.9 * fadeOut(0.14, 0.22, s) * fadeOut(0.4, 0.6, r));
  addTopFin(fish, 0.06, -0.06, 8, sloping(0.08, 0.05), { ...fin, spot, scallop: 0.15 });
  addBottomFin(fish, -0.12, -0.2, 7, sloping(0.058, 0.038), fin);
  // With l running from -1 to 1, the middle ray reaches back 0.1 and the outer ones 0.16, which
  // forks the tail.
  addTailFin(fish, -0.29, 0.026, 11, (_, l) => [0.1 + 0.06 * Math.abs(l), 0.11 * l], { ...fin, scallop: 0.1 });
  addSideFin(fish, [-0.045, 0.31], [-0.06, 0.3], 6, () => [0.04, -0.03, -0.075], paired);
  addSideFin(fish, [-0.062, 0.04], [-0.066, 0.01], 5, () => [0.024, -0.04, -0.05], paired);
}
