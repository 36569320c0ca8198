// The squid: a freckled pink mantle with a diamond of fins, huge dark eyes, eight arms and two clubbed tentacles.

import type { Rgb } from "../../../../core/colour";
import { smoothstep, twoPi } from "../../../../core/math";
import type { Vec3 } from "../../../../core/vec";
import { vecAdd } from "../../../../core/vec";
import { sampleAlong } from "../../../kit/outlines";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { bezierPoints, hump } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise } from "../../kit/noise";
import { band, fadeOut, layered } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBarbel } from "../../placing";
import { finMarking, mottling } from "../masks";
import { addProbedEye } from "../probes";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.47, z1: 0.2, n: 2,
  w: [
    [-0.47, 0.007], [-0.38, 0.024], [-0.22, 0.048], [-0.06, 0.062], [0.05, 0.066],
    [0.085, 0.064], [0.11, 0.05], [0.15, 0.058], [0.2, 0.032],
  ],
  top: [
    [-0.47, 0.007], [-0.38, 0.023], [-0.22, 0.046], [-0.06, 0.06], [0.05, 0.064],
    [0.085, 0.064], [0.11, 0.05], [0.15, 0.058], [0.2, 0.032],
  ],
  bot: [
    [-0.47, 0.007], [-0.38, 0.024], [-0.22, 0.048], [-0.06, 0.062], [0.05, 0.066],
    [0.085, 0.064], [0.11, 0.05], [0.15, 0.058], [0.2, 0.032],
  ],
};

/**
 * The outline goes in first because addFins measures the body through fish.surfX. The trunk ends
 * at z 0.2 while arms and tentacle stalks start at 0.19, so their roots are buried; move both
 * together.
 */
export function buildSquid(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options).body(outline).paint(skin);
  addArms(fish);
  addTentacles(fish);
  addFunnel(fish);
  const lids = [eyelid([0, 1, 0.2], 0.62, "#e0a0a0")];
  addProbedEye(fish, 0, 0.15, 0.036, {
    pop: 0.6,
    iris: "#1e1a2a",
    pupil: 0.5,
    irisSize: 0.95,
    look: [1, 0.15, 0.5],
    white: "#e4e6ee",
    glint: [0.2, 1, 0.6],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { ax, y, z, h } = point;
  // One value sets both size and colour of a freckle: a kind of 0.2 gives a radius of 0.0062 in
  // crimson, a kind of 0.8 gives 0.0098 in purple. The darker freckles are therefore the larger
  // ones.
  const [spot, , kind] = cellNoise(z, y, ax, 0.03, 3);
  const radius = 0.005 + 0.006 * kind;
  return layered(
    "#f2dcd2",
    ["#e8b0a8", smoothstep(-0.3, 0.6, h)],
    [
      kind < 0.5 ? "#a82a48" : "#6a1e4a",
      0.9 * fadeOut(radius, radius + 0.005, spot) * (0.3 + 0.7 * smoothstep(-0.5, 0.4, h)),
    ],
    [mixPaint("#a82a48", "#6a1e4a", 0.4), 0.5 * mottling(point, 9, 0.4, 0.7) * smoothstep(0.1, 0.9, h)],
    ["#fff4ec", 0.5 * band(z - 0.085, 0.002, 0.008) * smoothstep(-0.6, 0, h)],
  );
}

function addArms(fish: FishBuilder): void {
  for (let i = 0; i < 8; i++) {
    // The half step starts the ring at 22.5 degrees, so the roots pair up left and right with none
    // straight above or below. Length and sway vary with i, which is why the arms are built singly
    // and not mirrored.
    const angle = (twoPi * (i + 0.5)) / 8;
    const [across, up] = [Math.cos(angle), Math.sin(angle)];
    const length = 0.19 + 0.03 * Math.sin(1.7 * i);
    const sway = 0.03 * Math.sin(2.3 * i + 1);
    // Sway is missing from the first two points, single at the third and double at the tip, so the
    // roots stay regular while the ends wander. For i 0 it is about 0.025 and shifts the tip by
    // 0.05.
    const arm: Vec3[] = [
      [0.024 * across, 0.022 * up, 0.19],
      [0.04 * across, 0.036 * up, 0.19 + 0.35 * length],
      [0.05 * across + sway, 0.04 * up - 0.01, 0.19 + 0.72 * length],
      [0.03 * across + 2 * sway, 0.03 * up - 0.03, 0.19 + length],
    ];
    fish.tube(bezierPoints(arm), 0.011, 0.0025, "#d27a88", { tipCol: "#eeb4b8" });
  }
}

// biome-ignore format: the stalk, the swelling of the club, and its end
function addTentacles(fish: FishBuilder): void {
  addBarbel(fish, [[0.012, -0.02, 0.19], [0.03, -0.05, 0.29], [0.05, -0.07, 0.4], [0.04, -0.05, 0.47]], 0.0055, 0.004,
    "#d27a88");
  const club = { sides: 7, mirror: true };
  // The club's two tubes share a point and the radius 0.0095 there; change one without the other
  // and a step shows.
  fish.tube(bezierPoints([[0.04, -0.05, 0.47], [0.043, -0.046, 0.485]], 3), 0.0045, 0.0095, "#c86a7a", club);
  fish.tube(bezierPoints([[0.043, -0.046, 0.485], [0.04, -0.038, 0.51], [0.028, -0.028, 0.535]], 6), 0.0095, 0.0025,
    "#c86a7a", { ...club, tipCol: "#eeb4b8" });
}

// biome-ignore format: one path
function addFunnel(fish: FishBuilder): void {
  // The root lies inside the belly, and the pipe comes out where the trunk narrows to its neck.
  fish.tube([[0, -0.05, 0.08], [0, -0.058, 0.13], [0, -0.056, 0.16]], 0.012, 0.009, "#e8b8b0", { sides: 8 });
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // Sunk 0.006 below the flank so that no gap opens along the seam.
  const root = (t: number): Vec3 => [fish.surfX(0, -0.44 + 0.25 * t) - 0.006, 0.004, -0.44 + 0.25 * t];
  const tips = sampleAlong(9, (t) => {
    // The clamp holds hump's argument at 1 from t 0.893 on. Past that a negative hump would turn
    // into NaN under the fractional power.
    const reach = 0.12 * hump(Math.min(1, 1.12 * t)) ** 0.8 + 0.004;
    return vecAdd(root(t), [reach, 0.18 * reach, -0.05 - 0.02 * t]);
  });
  const spot = finMarking("#a82a48", ({ x, z }) => 0.8 * fadeOut(0.003, 0.006, cellNoise(z, x, 0, 0.018, 5)[0]));
  const colours = { base: "#e8b4ac", edge: "#f4d4cc", ray: "#c07888", rayMix: 0.08, spot };
  // Roots and tips are both sampled nine times, so equal indexes share the same t.
  fish.fin(sampleAlong(9, root), tips,
    { ...colours, normal: [-0.15, 1, 0], scallop: 0.04, rows: 5, sub: 3, mirror: true });
}
