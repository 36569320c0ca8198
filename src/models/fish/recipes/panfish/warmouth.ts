// The warmouth: a brawler with a bass's jaw, war paint behind its red eye, a scar and a notch in its fin.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { hump } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { fractalNoise } from "../../kit/noise";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { blotches, finMarking } from "../masks";
import { addGillFlap, panfishGillLine } from "./sunfish";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.29, z1: 0.43, n: 2.15,
  w: [[-0.29, 0.022], [-0.16, 0.044], [0.05, 0.076], [0.25, 0.084], [0.35, 0.073], [0.41, 0.058], [0.43, 0.046]],
  top: [
    [-0.29, 0.034], [-0.2, 0.062], [-0.08, 0.116], [0.05, 0.142],
    [0.17, 0.142], [0.3, 0.114], [0.39, 0.068], [0.43, 0.038],
  ],
  bot: [
    [-0.29, 0.034], [-0.2, 0.056], [-0.08, 0.102], [0.05, 0.122],
    [0.2, 0.116], [0.32, 0.09], [0.4, 0.056], [0.43, 0.034],
  ],
};

/**
 * The jaw blob is centred further forward than the upper lip, at z 0.448 against 0.432, and is
 * also longer, so the lower jaw juts out. The wide cut between them opens the mouth. Its lining
 * turns from dark to red between z 0.46 and 0.5, and the jaw from pale to olive between y -0.05
 * and -0.028.
 */
export function buildWarmouth(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, 0.014, 0.432], [0.054, 0.018, 0.05], { mat: "lipU", k: 0.014 })
    .blob([0, -0.038, 0.448], [0.056, 0.022, 0.066], { mat: "jaw", k: 0.018, pitch: -0.22 })
    .cut([0, -0.012, 0.49], [0.046, 0.02, 0.085], { k: 0.008, pitch: -0.08 })
    .blob([0.048, 0.078, 0.35], [0.028, 0.016, 0.04], { mat: "brow", yaw: -0.2, mirror: true })
    .mat("lipU", "#6a5a36")
    .mat("jaw", ({ y }) => mixPaint("#e0d2a8", "#7a6a3c", smoothstep(-0.05, -0.028, y)))
    .mat("brow", "#3e3420")
    .mat("mouth", ({ z }) => mixPaint("#2a1010", "#8a3a2e", smoothstep(0.46, 0.5, z)))
    .paint(skin);
  // Skin paints the ear around z 0.232 and y 0.03, practically on top of this flap, so the two
  // should be moved together.
  addGillFlap(fish, 0.03, 0.235, [0.007, 0.016, 0.024]);
  const lids = [eyelid([0, 1, 0.65], 1.08, "#4a3e24"), eyelid([0.1, -1, 0.1], 1.18, "#6a5a34")];
  // The position y 0.056, z 0.35 is repeated in skin as the origin of the dark streaks. If the eye
  // moves and those numbers do not, the war paint no longer starts from it.
  addSurfaceEye(fish, 0.056, 0.35, 0.033, {
    pop: 0.6,
    iris: "#c8201a",
    pupil: 0.38,
    irisSize: 0.68,
    look: [1, 0.08, 0.55],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { x, ax, y, z, h } = point;
  // One noise value drives both the dark and the light blotches. The light ones are gone at 0.34
  // and the dark ones start at 0.5, so they never overlap and plain skin is left between them.
  const mottling = fractalNoise(17 * z + 3, 17 * y, 17 * ax);
  const ear = Math.hypot((z - 0.232) / 0.026, (y - 0.03) / 0.016);
  // The test on x puts the scar on one flank only; the rest of the pattern is the same on both
  // sides. The line climbs from y -0.02 at z 0.02 to 0.0075 at z 0.07.
  const scar = x > 0 ? band(y - (-0.02 + 0.55 * (z - 0.02)), 0.0018, 0.0038) : 0;
  // The streaks come after the mottling so that they stay readable over it, and the ear after the
  // streaks, so it covers them where they meet. The mouth line runs back to z 0.325, below the
  // eye, which gives the long jaw.
  return layered(
    "#e0d4a8",
    ["#6e6a44", smoothstep(-0.62, -0.15, h)],
    ["#6a5a6a", 0.3 * band(h + 0.1, 0.1, 0.4)],
    ["#3e3c26", smoothstep(0.25, 0.8, h)],
    ["#2a2616", 0.7 * smoothstep(0.5, 0.66, mottling) * smoothstep(-0.6, -0.2, h) * fadeOut(0.27, 0.31, z)],
    ["#aa9a5a", 0.45 * fadeOut(0.24, 0.34, mottling) * plateau(-0.55, -0.2, 0.6, 0.9, h)],
    ["#4e160e", 0.95 * streaks(0.056 - y, 0.35 - z)],
    [mixPaint("#1a120c", "#d8b86a", smoothstep(0.7, 0.95, ear)), fadeOut(0.95, 1.05, ear)],
    ["#d8c8a0", scar * plateau(-0.02, 0, 0.07, 0.09, z)],
    ["#2a1a10", band(y - (0.003 + 0.12 * (z - 0.44)), 0.0025, 0.005) * plateau(0.325, 0.345, 0.42, 0.44, z)],
    ["#2a2214", 0.45 * panfishGillLine(point, 0.255) * fadeOut(-0.05, 0.05, h)],
  );
}

/** Three rays that fan out backward, at a point so far below and behind the eye. */
function streaks(below: number, behind: number): number {
  // Distance and angle are both measured from the eye. An angle of 0 points straight back and a
  // positive one slopes down, so the ray at -0.12 rises slightly and the one at 0.8 falls steeply.
  const distance = Math.hypot(below, behind);
  const angle = Math.atan2(below, behind);
  // Multiplying by the distance turns the angle into a length across the ray, so the streaks keep
  // one width and do not widen like wedges. At distance 0.1 and angle 0.4 the middle ray is 0.006
  // away, inside its solid half-width of 0.007.
  const rays = [-0.12, 0.34, 0.8].map((ray) => band((angle - ray) * distance, 0.007, 0.0115));
  // Close to the eye the soft edges of neighbouring rays overlap, and taking the largest keeps the
  // weight from adding up past 1. The plateau starts at 0.04, just outside the eye's size of
  // 0.033, and ends at 0.14.
  return Math.max(...rays) * plateau(0.04, 0.05, 0.11, 0.14, distance);
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const spot = finMarking("#2a1e0e", ({ y, z, r }) => 0.6 * blotches(y, z, 60, 5, 0.5, 0.64) * smoothstep(0.1, 0.25, r));
  const fin = { base: "#5a4c2a", edge: "#96804a", ray: "#2e2412", spot };
  // The Gaussian cuts the notch. At t = 0.62 the fin keeps 0.6 of its height, at 0.08 to either
  // side about 0.85, and further off the factor is practically 1. The centre sets where the notch
  // is, and 0.08 how wide.
  const notched = (t: number) => (0.08 + 0.02 * hump(t) - 0.03 * t) * (1 - 0.4 * Math.exp(-(((t - 0.62) / 0.08) ** 2)));
  addTopFin(fish, 0.2, 0.02, 10, (t) => 0.05 + 0.018 * hump(0.2 + 0.6 * t), { ...fin, scallop: 0.4, sweep: 0.4 });
  addTopFin(fish, 0.03, -0.2, 11, notched, { ...fin, scallop: 0.1, sweep: 0.5 });
  addBottomFin(fish, 0, -0.2, 9, (t) => 0.055 + 0.018 * hump(t) - 0.01 * t, { ...fin, scallop: 0.14, sweep: 0.55 });
  // The tail measures 0.155 at l = 0 and 0.14 at the tips, so its end is nearly straight with
  // rounded corners.
  addTailFin(fish, -0.28, 0.03, 11, (_, l) => [0.17 - 0.015 * (1 - Math.abs(l)) - 0.03 * l ** 4, 0.12 * l], fin);
  addSideFin(fish, [-0.02, 0.23], [-0.06, 0.22], 6, (t) => [0.03 + 0.01 * t, 0.025 - 0.035 * t, -0.1 + 0.03 * t],
    { ...fin, base: "#5e5230", edge: "#9a8450", scallop: 0.12, inset: 0.01 });
  addSideFin(fish, [-0.1, 0.18], [-0.105, 0.15], 5, (t) => [0.022, -0.055 + 0.015 * t, -0.045],
    { ...fin, scallop: 0.15, inset: 0.012 });
}
