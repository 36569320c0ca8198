// The shad: a deep-keeled silver herring with a row of shoulder spots, a forked tail and smiling eyes.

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
import { mouthLine, troutGillLine } from "../masks";

// biome-ignore format: table
const shoulderSpots: readonly (readonly [z: number, y: number, radius: number])[] = [
  [0.3, 0.036, 0.017], [0.25, 0.042, 0.0118], [0.205, 0.046, 0.011], [0.16, 0.049, 0.0102], [0.115, 0.05, 0.0094],
];

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.29, z1: 0.44, n: 2,
  w: [[-0.29, 0.016], [-0.19, 0.027], [0, 0.046], [0.2, 0.05], [0.32, 0.043], [0.4, 0.031], [0.44, 0.018]],
  top: [[-0.29, 0.027], [-0.19, 0.054], [0, 0.111], [0.16, 0.12], [0.32, 0.086], [0.4, 0.048], [0.44, 0.018]],
  bot: [[-0.29, 0.027], [-0.19, 0.066], [0, 0.146], [0.16, 0.139], [0.32, 0.1], [0.4, 0.056], [0.44, 0.024]],
};

/**
 * The jaw and the mouth cut are both pitched, by nearly the same amount, so that the slit follows
 * the tilted jaw. The eye and fins are then added in place to the builder that is returned.
 */
export function buildShad(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.02, 0.436], [0.022, 0.012, 0.026], { mat: "jaw", k: 0.012, pitch: 0.35 })
    .cut([0, -0.004, 0.452], [0.02, 0.004, 0.03], { k: 0.004, pitch: 0.3 })
    .mat("jaw", "#eef0f0")
    .mat("mouth", "#3a2226")
    .paint(skin);
  const lids = [eyelid([0, -1, 0.1], 1.16, "#b8c4ca"), eyelid([0, 1, -0.1], 0.55, "#6a8e98")];
  addSurfaceEye(fish, 0.026, 0.378, 0.031, {
    pop: 0.66,
    iris: "#d8c070",
    pupil: 0.46,
    irisSize: 0.66,
    look: [1, 0.16, 0.42],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { ax, y, z, h } = point;
  // Places the row from a fixed table instead of noise, so the spots sit exactly where the table
  // puts them. Scaling the y distance by 0.9 makes each a little taller than long: the first, of
  // radius 0.017, is solid for 0.017 along z but about 0.0189 along y, and its rim ends at 1.2
  // times that.
  const spots = shoulderSpots.map(([spotZ, spotY, radius]) =>
    fadeOut(radius, 1.2 * radius, Math.hypot(z - spotZ, 0.9 * (y - spotY))),
  );
  // Math.max picks the spot that is strongest at this point. The table must keep at least one row,
  // since Math.max of nothing is -Infinity and would spoil the colour. The factor on ax removes
  // the spots at 0.004 and below and lets them through fully from 0.012.
  return layered(
    "#f6f8f8",
    ["#d4dce0", smoothstep(-0.85, -0.4, h)],
    ["#6a8e98", smoothstep(0.15, 0.4, h)],
    ["#2c5a6a", smoothstep(0.48, 0.85, h)],
    ["#d8c89a", 0.3 * band(h - 0.05, 0.1, 0.3) * smoothstep(0.25, 0.33, z)],
    ["#ffffff", 0.4 * band(h + 0.3, 0.1, 0.3) * plateau(-0.22, -0.08, 0.26, 0.32, z)],
    ["#1c2830", Math.max(...spots) * smoothstep(0.004, 0.012, ax)],
    ["#4a5a66", 0.5 * troutGillLine(point, 0.335)],
    ["#2a1a1c", 0.85 * mouthLine(point, -0.006, 0.26, 0.398, 0.44, 0.01) * fadeOut(0.44, 0.45, z)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // Shared by every fin. The back, bottom and tail fins override scallop after the spread, so 0.12
  // reaches the side fins alone.
  const fin = { base: "#98a8b0", edge: "#56687a", ray: "#6a7a86", fade: 1.6, scallop: 0.12 };
  addTopFin(fish, 0.08, -0.06, 11, sloping(0.075, 0.035), { ...fin, scallop: 0.1 });
  addBottomFin(fish, -0.1, -0.23, 10, sloping(0.034, 0.024), { ...fin, scallop: 0.08 });
  // A deep fork: 0.07 at l 0, about 0.141 halfway out and 0.19 at the tips. As the power is
  // fractional, l must stay within -1 and 1 or the length becomes NaN.
  addTailFin(fish, -0.285, 0.024, 13, (_, l) => [0.19 - 0.12 * (1 - Math.abs(l)) ** 1.3, 0.13 * l],
    { ...fin, scallop: 0.06 });
  // The middle number falls from -0.03 at t 0 to -0.04 at t 1, so this pair slants across its
  // base, while the pair below ignores t and keeps one direction.
  addSideFin(fish, [-0.075, 0.31], [-0.09, 0.3], 6, (t) => [0.03, -0.03 - 0.01 * t, -0.07], fin);
  addSideFin(fish, [-0.125, 0.02], [-0.128, -0.01], 5, () => [0.018, -0.03, -0.04], fin);
}
