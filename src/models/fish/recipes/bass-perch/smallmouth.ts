// The smallmouth bass: bronze and barred, with war paint that fans back from a glaring red eye.

import type { Rgb } from "../../../../core/colour";
import { lerp, smoothstep } from "../../../../core/math";
import { valueNoiseOctave } from "../../../../core/noise";
import type { Vec3 } from "../../../../core/vec";
import type { Vec2 } from "../../../kit/frames";
import { sampleAlong } from "../../../kit/outlines";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { hump, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { layered, plateau, unitSine } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { finMarking, gillLine, mottling } from "../masks";
import { addSurfaceStripe, lidFromLook } from "../trimmings";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.3, z1: 0.45, n: 2.15,
  w: [[-0.3, 0.022], [-0.15, 0.048], [0.06, 0.078], [0.28, 0.084], [0.35, 0.072], [0.42, 0.049], [0.45, 0.032]],
  top: [
    [-0.3, 0.032], [-0.15, 0.072], [0.06, 0.13], [0.2, 0.13],
    [0.28, 0.114], [0.35, 0.086], [0.42, 0.047], [0.45, 0.024],
  ],
  bot: [[-0.3, 0.032], [-0.15, 0.064], [0.06, 0.108], [0.2, 0.103], [0.35, 0.077], [0.42, 0.05], [0.45, 0.03]],
};

/**
 * The order matters: body, then the parts that ask for its surface. The eye's place, y 0.042 and z
 * 0.338, is repeated as plain numbers in addCheekBar, so change both together.
 */
export function buildSmallmouth(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, 0.004, 0.438], [0.04, 0.016, 0.04], { mat: "lipU", k: 0.014 })
    .blob([0, -0.036, 0.45], [0.043, 0.02, 0.056], { mat: "jaw", k: 0.016, pitch: -0.12 })
    .cut([0, -0.017, 0.482], [0.034, 0.01, 0.05], { k: 0.006, pitch: -0.08 })
    .blob([0.044, 0.08, 0.35], [0.022, 0.011, 0.036], { mat: "brow", pitch: 0.3, mirror: true })
    .mat("lipU", "#4e3e22")
    .mat("jaw", ({ y }) => mixPaint("#e6dcc0", "#7a6238", smoothstep(-0.05, -0.028, y)))
    .mat("brow", "#3e3018")
    .mat("mouth", ({ z }) => mixPaint("#2a1410", "#7a3a2c", smoothstep(0.45, 0.49, z)))
    .paint(skin);
  // The angles 0.2, -0.1 and -0.4 make a fan: the first bar rises toward the back, the others
  // fall, the last most steeply.
  addCheekBar(fish, 0.2, 0.08, 0.015);
  addCheekBar(fish, -0.1, 0.09, 0.017);
  addCheekBar(fish, -0.4, 0.084, 0.015);
  // Shared by the lid and the eye, which would otherwise point different ways.
  const look: Vec3 = [1, 0.04, 0.42];
  const lids = [lidFromLook(look, [0.05, 1, 0.95], 0.1, "#6a5430", { rim: "#2e220e" })];
  // The lid lies over an eye whose centre is 0.36 of its radius, about 0.013, under the skin.
  addSurfaceEye(fish, 0.042, 0.338, 0.035, { pop: 0.64, iris: "#dc4418", pupil: 0.34, irisSize: 0.64, look, lids });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { ax, y, z, h } = point;
  // The noise shifts the phase of the wave from place to place, so the bars waver and break
  // instead of standing in straight, even rows. Only the upper part of the wave counts, which
  // leaves gaps between them.
  const bars = smoothstep(0.45, 0.85, unitSine(60 * z + 3.4 * valueNoiseOctave(22 * y, 9 * z, 20 * ax)));
  // The bars are held to z between -0.27 and 0.25 and fade low on the belly. Being half
  // transparent, they let the bronze beneath show.
  return layered(
    "#e2dabe",
    ["#86683a", smoothstep(-0.6, -0.12, h)],
    ["#a67a3a", 0.5 * plateau(-0.25, 0.15, 0.2, 0.6, h)],
    ["#403218", smoothstep(0.3, 0.85, h)],
    ["#2e220e", 0.5 * bars * smoothstep(-0.5, -0.1, h) * plateau(-0.27, -0.2, 0.2, 0.25, z)],
    ["#2e220e", 0.3 * mottling(point, 22, 0.5, 0.75) * smoothstep(-0.2, 0.5, h)],
    ["#221808", 0.5 * gillLine(point, 0.262)],
  );
}

/** A bar that runs back from the eye, `angle` above the level. */
function addCheekBar(fish: FishBuilder, angle: number, reach: number, width: number): void {
  const stations = sampleAlong(9, (t): Vec2 => {
    // Starts at 0.039, just outside the eye's radius of 0.035, so that the eye does not hide the
    // beginning.
    const distance = lerp(0.039, reach, t);
    // A smaller z is farther back. The bar with angle 0.2 and reach 0.08 ends near z 0.26 and y
    // 0.058.
    const z = 0.338 - distance * Math.cos(angle);
    return [z, fish.profileHeight(0.042 + distance * Math.sin(angle), z)];
  });
  // The width swells from three quarters to full by t 0.25, holds to 0.55 and then tapers to 0.4.
  // For 0.015 that is 0.011, 0.015 and 0.006.
  addSurfaceStripe(
    fish,
    stations,
    (t) => width * (0.75 + 0.25 * smoothstep(0, 0.25, t)) * (1 - 0.6 * smoothstep(0.55, 1, t)),
    "#4a3416",
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#6a5230", edge: "#a8844a", ray: "#34260f", scallop: 0.12 };
  // Darkens the outer quarter of a ray by up to 0.6. Only the tail is given it.
  const darkTips = finMarking("#2a1e0e", ({ r }) => 0.6 * smoothstep(0.75, 0.95, r));
  addTopFin(fish, 0.2, 0.02, 10, (t) => 0.042 + 0.034 * hump(0.18 + 0.72 * t), { ...fin, scallop: 0.42, sweep: 0.35 });
  // Begins at z 0.02, exactly where the front fin stops, so moving one end means moving the other.
  addTopFin(fish, 0.02, -0.2, 11, (t) => 0.07 + 0.02 * hump(t) - 0.025 * t, fin);
  addBottomFin(fish, -0.07, -0.2, 7, sloping(0.058, 0.04), fin);
  // Rays reach back 0.13 in the middle and 0.17 at the edges, so the tail is only slightly forked.
  addTailFin(fish, -0.285, 0.03, 9, (_, l) => [0.13 + 0.04 * Math.abs(l), 0.125 * l], { ...fin, spot: darkTips });
  // The step to the tip changes along the roots, from [0.035, -0.02, -0.08] to [0.055, -0.05,
  // -0.06], so the rays spread out and down instead of running parallel.
  addSideFin(fish, [-0.03, 0.25], [-0.07, 0.24], 6, (t) => [0.035 + 0.02 * t, -0.02 - 0.03 * t, -0.08 + 0.02 * t],
    { base: "#94723e", edge: "#c8a868", ray: "#543c1e", scallop: 0.15, inset: 0.01 });
  // The roots go twice as deep as addSideFin's default of 0.006.
  addSideFin(fish, [-0.1, 0.17], [-0.1, 0.13], 5, (t) => [0.02, -0.05, -0.04 - 0.02 * t],
    { ...fin, scallop: 0.15, inset: 0.012 });
}
