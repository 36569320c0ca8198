// The bonito: a small, fierce tuna with slanting stripes on its back and a mouthful of needles.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { gillEdge } from "../masks";
import { addFinlets, addKeel, forkedTailRays } from "./cruisers";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.3, z1: 0.46, n: 2.05,
  w: [
    [-0.3, 0.013], [-0.24, 0.021], [-0.12, 0.049], [0.04, 0.073],
    [0.18, 0.078], [0.33, 0.065], [0.42, 0.044], [0.46, 0.026],
  ],
  top: [
    [-0.3, 0.017], [-0.24, 0.026], [-0.12, 0.063], [0.04, 0.096],
    [0.18, 0.102], [0.33, 0.08], [0.42, 0.048], [0.46, 0.023],
  ],
  bot: [
    [-0.3, 0.017], [-0.24, 0.025], [-0.12, 0.06], [0.04, 0.094],
    [0.18, 0.094], [0.33, 0.07], [0.42, 0.042], [0.46, 0.022],
  ],
};

export function buildBonito(options: FishBuildOptions): FishBuilder {
  // The material "keel" is set here although its blob is added later by addKeel, which asks the
  // body for its middle height and so needs the outline in place. The cut follows the jaw blob in
  // order to open the mouth above it.
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.03, 0.43], [0.034, 0.014, 0.05], { mat: "jaw", k: 0.012, pitch: -0.16 })
    .cut([0, -0.016, 0.468], [0.03, 0.011, 0.065], { k: 0.005, pitch: -0.14 })
    .mat("mouth", ({ z }) => mixPaint("#2a1216", "#7a3036", smoothstep(0.42, 0.47, z)))
    .mat("jaw", "#e4eaee")
    .mat("keel", "#1c2c3c")
    .paint(skin);
  addTeeth(fish);
  // Reaches 0.026 to either side where the tail stock is about 0.017 wide from the middle, so some
  // 0.009 shows as a ridge.
  addKeel(fish, -0.27, 0.026, 0.028);
  const lids = [eyelid([0.25, 1, 0.8], 1.2, "#1e3858")];
  addSurfaceEye(fish, 0.026, 0.385, 0.028, {
    pop: 0.62,
    iris: "#c8c8b0",
    pupil: 0.44,
    irisSize: 0.62,
    look: [1, 0.05, 0.45],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { z, h } = point;
  // The stripes repeat every 0.092 along z, since 2 pi / 68 is 0.092. Adding 0.17 * h slants them:
  // a rise of 0.5 in h moves a stripe 0.085 toward the tail. They fade out by z 0.35, near the
  // gill edge, and the darker head takes over from 0.36.
  return layered(
    "#f2f4f4",
    ["#c4d0da", smoothstep(-0.7, -0.15, h)],
    ["#4a7aa0", smoothstep(-0.1, 0.25, h)],
    ["#284c74", smoothstep(0.3, 0.6, h)],
    [
      "#081420",
      0.92 *
        smoothstep(0.05, 0.4, Math.sin(68 * (z + 0.17 * h))) *
        smoothstep(0.14, 0.3, h) *
        plateau(-0.25, -0.2, 0.31, 0.35, z),
    ],
    ["#0e1a28", 0.3 * smoothstep(0.36, 0.42, z) * smoothstep(0.1, 0.6, h)],
    ["#10202c", 0.5 * gillEdge(point, 0.345)],
  );
}

function addTeeth(fish: FishBuilder): void {
  const tooth = { sides: 4, mirror: true };
  for (let i = 0; i < 4; i++) {
    // The fourth tooth stands at z 0.447, still short of the trunk's end at 0.46, so the width can
    // be measured without a clamp. Adding teeth or widening the step would need one.
    const z = 0.405 + 0.014 * i;
    const x = 0.72 * fish.surfX(-0.012, z);
    fish.cone([x, -0.008, z], [-0.1, -1, 0.15], 0.0036, 0.011, "#f4f2e8", tooth);
    // The lower row sits 0.006 further forward and 8 percent closer to the middle. The two rows
    // are 0.016 apart in height with teeth of 0.011 and 0.01, so this offset lets them pass each
    // other.
    fish.cone([0.92 * x, -0.024, z + 0.006], [-0.1, 1, 0.15], 0.0034, 0.01, "#f4f2e8", tooth);
  }
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#2e4660", edge: "#5a7898", ray: "#16222e", scallop: 0.1 };
  addTopFin(fish, 0.16, -0.05, 14, (t) => 0.012 + 0.05 * (1 - t) ** 1.6, { ...fin, scallop: 0.2, sweep: 0.35 });
  addTopFin(fish, -0.07, -0.12, 5, sloping(0.042, 0.018), { ...fin, scallop: 0.04, sweep: 0.7 });
  // Seven finlets stand 0.02 apart and are about 0.0146 long, which leaves a gap of 0.005 between
  // neighbours. The belly has six over the same stretch, so the two rows do not line up.
  addFinlets(fish, -0.135, -0.255, 7, 0.02, { base: "#2c4258", edge: "#50708c" });
  addBottomFin(fish, -0.08, -0.125, 5, sloping(0.036, 0.016),
    { ...fin, base: "#9aaab8", edge: "#d4dde4", scallop: 0.04, sweep: 0.7 });
  addFinlets(fish, -0.135, -0.255, 6, 0.018, { base: "#8c9cac", edge: "#c8d4de" }, -1);
  // The middle ray is 0.058 long and the tips 0.173, at 0.16 above and below. The root at -0.295
  // lies just inside the end of the body.
  addTailFin(fish, -0.295, 0.018, 13, forkedTailRays(0.16, 0.115, 0.058),
    { ...fin, base: "#1e3048", edge: "#3e5a78", scallop: 0.03, rayMix: 0.15 });
  addSideFin(fish, [0, 0.3], [-0.012, 0.29], 5, (t) => [0.03, -0.01 - 0.01 * t, -0.07], { ...fin, inset: 0.008 });
  addSideFin(fish, [-0.07, 0.24], [-0.074, 0.225], 4, () => [0.015, -0.03, -0.035],
    { ...fin, base: "#a8b4c0", edge: "#dde4ea" });
}
