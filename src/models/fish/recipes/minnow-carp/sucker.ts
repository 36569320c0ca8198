// The white sucker: a brassy cylinder with heavy lids and a fleshy, warty mouth that faces the bottom.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise } from "../../kit/noise";
import { band, fadeOut, layered } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { gillEdge } from "../masks";
import { scaleCells } from "./scales";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.3, z1: 0.46, n: 2.05,
  w: [
    [-0.3, 0.018], [-0.2, 0.032], [0, 0.06], [0.2, 0.068],
    [0.33, 0.06], [0.41, 0.045], [0.445, 0.031], [0.46, 0.016],
  ],
  top: [
    [-0.3, 0.03], [-0.2, 0.042], [0, 0.069], [0.18, 0.076],
    [0.33, 0.062], [0.41, 0.04], [0.445, 0.024], [0.46, 0.01],
  ],
  bot: [
    [-0.3, 0.03], [-0.2, 0.042], [0, 0.068], [0.18, 0.065],
    [0.33, 0.058], [0.41, 0.052], [0.445, 0.038], [0.46, 0.02],
  ],
  yc: [[-0.3, 0], [0.3, 0], [0.46, 0.008]],
};

/**
 * The lip ring and the cut both pitch by -0.95 and must turn together for the opening to stay
 * inside the ring. The mirrored blob pair below thickens the lower lip into two lobes. In the lip
 * paint, small distances to a noise cell's centre take the darker colour, which makes the warts.
 */
export function buildSucker(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.046, 0.418], [0.03, 0.02, 0.028], { mat: "lip", k: 0.014 })
    .torus([0, -0.064, 0.43], 0.022, 0.0125, { mat: "lip", k: 0.012, pitch: -0.95 })
    .blob([0.014, -0.078, 0.418], [0.016, 0.014, 0.018], { mat: "lip", k: 0.01, mirror: true })
    .cut([0, -0.072, 0.442], [0.012, 0.022, 0.012], { k: 0.004, pitch: -0.95 })
    .mat("mouth", "#3a1614")
    .mat("lip", ({ x, y, z }) =>
      mixPaint("#e2b4a2", "#a8705e", fadeOut(0.0014, 0.003, cellNoise(x, y, z, 0.0065, 2)[0])),
    );
  fish.paint((point) => skin(fish, point));
  // Upper lid first, then lower: the larger size, 1.42 against 1.12, goes to the one facing up.
  const lids = [eyelid([0, 1, 0.12], 1.42, "#55584a"), eyelid([0, -1, 0.15], 1.12, "#8e8a72")];
  addSurfaceEye(fish, 0.026, 0.37, 0.026, {
    pop: 0.6,
    iris: "#b09050",
    pupil: 0.44,
    irisSize: 0.7,
    look: [1, 0.05, 0.35],
    lids,
  });
  addFins(fish);
  return fish;
}

/**
 * Back and flank colours go down first, then a faint warm band, scales, a thin lateral line and
 * the gill edge. The lateral line stays 0.004 above the centre line for its whole length, so
 * unlike the shiner's it needs no curve.
 */
function skin(fish: FishBuilder, point: SkinPoint): Rgb {
  const { y, z, h } = point;
  // The reversed edges make the step rise toward the tail. The scale length is 0.03 from z = 0.2
  // forward, 0.034 at z = 0 and 0.038 from z = -0.2 back, so scales are finer near the head.
  const scale = scaleCells(fish, point, 0.03 + 0.008 * smoothstep(0.2, -0.2, z), 13);
  // Both scale layers use this mask. It clears them from the head, beyond z = 0.33, and from the
  // lowest part of the belly, where h is under -0.8.
  const scaled = fadeOut(0.3, 0.33, z) * smoothstep(-0.8, -0.4, h);
  return layered(
    "#eeeae0",
    ["#8e8a6c", smoothstep(-0.6, -0.15, h)],
    ["#44463a", smoothstep(0.25, 0.8, h)],
    ["#b8a46a", 0.35 * band(h + 0.05, 0.12, 0.35)],
    ["#2e2e26", 0.3 * scale.rim * scaled],
    [[1, 1, 0.92], 0.25 * smoothstep(0.1, 0.9, scale.pos) * scaled],
    ["#2e2e26", 0.45 * band(y - fish.midAt(z) - 0.004, 0.0015, 0.0035) * fadeOut(0.3, 0.32, z)],
    ["#26261e", 0.4 * gillEdge(point, 0.33, 0.03, 0.006)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // Unlike the lower set, this one has no scallop of its own, so both fins that use it supply one.
  const upper = { base: "#6a6a5a", edge: "#9a9a84", ray: "#3a3a30" };
  const lower = { base: "#b89a7a", edge: "#e0c8a8", ray: "#7a5a3a", scallop: 0.12 };
  addTopFin(fish, 0.1, -0.03, 10, sloping(0.085, 0.03), { ...upper, scallop: 0.15 });
  // This fin sits far back, starting at z = -0.15, well behind the end of the top fin at -0.03.
  addBottomFin(fish, -0.15, -0.2, 6, sloping(0.07, 0.04), { ...lower, sweep: 0.4 });
  // The rays grow from 0.1 in the middle to 0.17 at the edges, for a moderate fork.
  addTailFin(fish, -0.29, 0.026, 11, (_, l) => [0.1 + 0.07 * Math.abs(l), 0.11 * l], { ...upper, scallop: 0.1 });
  addSideFin(fish, [-0.05, 0.31], [-0.065, 0.3], 6, () => [0.04, -0.03, -0.08], lower);
  // These roots start at z = -0.02, under the rear end of the top fin, much further back than the
  // same pair on the chub or the shiner.
  addSideFin(fish, [-0.06, -0.02], [-0.065, -0.05], 5, () => [0.024, -0.04, -0.05], lower);
}
