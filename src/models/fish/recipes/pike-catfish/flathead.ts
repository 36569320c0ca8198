// The flathead catfish: a shovel of a head with a jutting jaw and small, scowling eyes, on a mottled yellow body.

import type { Rgb } from "../../../../core/colour";
import { positivePart, smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { hump, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { fractalNoise } from "../../kit/noise";
import { band, layered } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBarbel, addBottomFin, addSideFin, addTailFin, addTopFin } from "../../placing";
import { dots, finMarking } from "../masks";
import { addProbedEye } from "../probes";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.33, z1: 0.45,
  w: [
    [-0.33, 0.02], [-0.2, 0.038], [0.05, 0.082], [0.2, 0.116],
    [0.32, 0.136], [0.4, 0.126], [0.435, 0.108], [0.45, 0.088],
  ],
  top: [
    [-0.33, 0.032], [-0.2, 0.056], [0.05, 0.09], [0.2, 0.074],
    [0.32, 0.05], [0.4, 0.033], [0.435, 0.024], [0.45, 0.014],
  ],
  bot: [
    [-0.33, 0.032], [-0.2, 0.05], [0.05, 0.072], [0.2, 0.068],
    [0.32, 0.058], [0.4, 0.049], [0.435, 0.043], [0.45, 0.036],
  ],
  n: [[-0.33, 2.3], [0.12, 2.5], [0.36, 3.4]],
};

/**
 * The brow and jaw are shaped before the eyes are probed, so the eyes sit on the finished head.
 * The whiskers, brow, jaw and mouth cut use fixed coordinates, so widening the outline moves the
 * eyes but leaves those behind.
 */
export function buildFlathead(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0.052, 0.03, 0.385], [0.022, 0.01, 0.026], { mat: "brow", k: 0.014, pitch: 0.3, mirror: true })
    // The adipose fin.
    .blob([0, 0.07, -0.21], [0.01, 0.026, 0.04], { k: 0.014 })
    .blob([0, -0.036, 0.458], [0.108, 0.017, 0.05], { mat: "jaw", k: 0.014 })
    .cut([0, -0.021, 0.452], [0.1, 0.0045, 0.014], { k: 0.003 })
    .mat("jaw", ({ y }) => mixPaint("#eadfb4", "#a08650", smoothstep(-0.04, -0.022, y)))
    .mat("mouth", "#2a1410")
    .mat("brow", "#4e3a1c")
    .paint(skin);
  addWhiskers(fish);
  // One set of lids serves both eyes. The upper lid's direction leans further forward than up, 1.2
  // against 1, which gives the scowl.
  const lids = [
    eyelid([-0.2, 1, 1.2], 1.08, "#4e3a1c", { scale: 1.12, rim: "#2e2210" }),
    eyelid([0.3, -1, 0.1], 1.18, "#9a7e44", { scale: 1.1 }),
  ];
  // With a radius of 0.021 and a pop of 0.6 the centre lies 0.0084 under the skin. The brow swells
  // the head close by, so the depth comes from a probe of the body's field and not from the
  // outline.
  addProbedEye(fish, 0.018, 0.375, 0.021, {
    pop: 0.6,
    iris: "#e0901c",
    pupil: 0.3,
    irisSize: 0.66,
    look: [0.9, 0.3, 0.45],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { ax, y, z, h } = point;
  // The last layer draws the mouth line where its band's first argument is zero. That is y -0.02
  // from z 0.44 forward and lower behind: at z 0.4 it is -0.02 - 0.14 * 0.04, about -0.0256, so
  // the corners turn down. It has vanished by z 0.385.
  return layered(
    "#ece0b0",
    ["#caa850", smoothstep(-0.7, -0.3, h)],
    ["#9a7e44", smoothstep(-0.3, 0.1, h)],
    ["#5a4422", smoothstep(0.35, 0.9, h)],
    ["#2e2210", 0.8 * smoothstep(0.5, 0.64, fractalNoise(13 * z + 5, 13 * y, 13 * ax)) * smoothstep(-0.5, -0.2, h)],
    ["#2e2210", 0.6 * dots(point, 0.034, 29, 0.007, 0.01, 0.45) * smoothstep(-0.3, 0, h)],
    ["#2a1a10", band(y + 0.02 + 0.14 * positivePart(0.44 - z), 0.0025, 0.005) * smoothstep(0.385, 0.405, z)],
  );
}

// biome-ignore format: the corner of the mouth, the nose, and two on the chin
function addWhiskers(fish: FishBuilder): void {
  // The points run outward from the head. They are not probed, so a change to the head's width or
  // height calls for new first points here, or the whiskers float or sink.
  addBarbel(fish, [[0.1, -0.014, 0.44], [0.14, -0.016, 0.42], [0.16, -0.04, 0.38], [0.17, -0.06, 0.35]], 0.0055, 0.0018,
    "#3a2c18");
  addBarbel(fish, [[0.027, 0.008, 0.442], [0.03, 0.018, 0.45], [0.045, 0.048, 0.47], [0.05, 0.063, 0.455]], 0.003,
    0.0012, "#3a2c18");
  addBarbel(fish, [[0.03, -0.05, 0.445], [0.04, -0.075, 0.455], [0.05, -0.09, 0.435]], 0.0032, 0.0012, "#d8cca0");
  addBarbel(fish, [[0.062, -0.048, 0.436], [0.087, -0.07, 0.434], [0.1, -0.085, 0.404]], 0.0032, 0.0012, "#d8cca0");
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // Shared by the five fins. A key written after the spread overrides it, so the side fins, which
  // pass it as it is, keep the scallop of 0.12.
  const fin = { base: "#5c4a28", edge: "#8a7244", ray: "#2a2010", rayMix: 0.25, scallop: 0.12 };
  // The two steps are multiplied, so both must pass: the mark is absent up to s 0.7 or r 0.3, and
  // full from s 0.84 and r 0.55 together.
  const paleTip = finMarking("#f6eed4", ({ r, s }) => smoothstep(0.7, 0.84, s) * smoothstep(0.3, 0.55, r));
  addTopFin(fish, 0.1, 0.02, 6, sloping(0.095, 0.025), { ...fin, scallop: 0.15, sweep: 0.3 });
  // The hump is read from 0.25 to 1, so the front edge starts partway into the curve, and 0.012 is
  // added to it throughout.
  addBottomFin(fish, -0.1, -0.24, 9, (t) => 0.05 * hump(0.25 + 0.75 * t) + 0.012, { ...fin, scallop: 0.08 });
  // The first value goes from 0.122 at l 0 to 0.14 at l 1 or -1, which leaves the tail's edge
  // nearly square.
  addTailFin(fish, -0.31, 0.03, 11, (_, l) => [0.122 + 0.018 * l * l, 0.09 * l],
    { ...fin, spot: paleTip, scallop: 0.06 });
  // The callback ignores its argument, so the rays of this fin and the next one run parallel.
  addSideFin(fish, [-0.04, 0.3], [-0.05, 0.29], 6, () => [0.055, -0.025, -0.075], fin);
  addSideFin(fish, [-0.07, 0], [-0.074, -0.03], 5, () => [0.03, -0.035, -0.05], fin);
}
