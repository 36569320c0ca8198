// The common carp: a high bronze back in big dark-edged scales, a long dorsal, and a pouting mouth with four barbels.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { fadeOut, layered } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBarbel, addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { finMarking, gillEdge } from "../masks";
import { scaleCells } from "./scales";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.28, z1: 0.44, n: 2.1,
  w: [[-0.28, 0.02], [-0.19, 0.036], [0, 0.074], [0.18, 0.086], [0.3, 0.074], [0.39, 0.052], [0.44, 0.026]],
  top: [[-0.28, 0.036], [-0.19, 0.06], [0, 0.134], [0.1, 0.15], [0.3, 0.112], [0.39, 0.062], [0.44, 0.022]],
  bot: [[-0.28, 0.036], [-0.19, 0.054], [0, 0.1], [0.16, 0.1], [0.3, 0.082], [0.39, 0.054], [0.44, 0.028]],
  yc: [[-0.28, 0.008], [0.2, 0], [0.44, -0.014]],
};

/**
 * The body has to be in place before the spines, which ask it for the height of the back and the
 * belly. The eye uses `eyelid` directly, so its lids don't follow the `look` given further down;
 * turning the gaze leaves them where they are.
 */
export function buildCarp(options: FishBuildOptions): FishBuilder {
  // The torus forms the pouting lips, and the cut opens the hole in its ring. Both carry the same
  // tilt of 0.45, so change them together or the hole will sit askew in the lips.
  const fish = new FishBuilder(options)
    .body(outline)
    .torus([0, -0.034, 0.44], 0.021, 0.0115, { mat: "lip", k: 0.012, pitch: Math.PI / 2 + 0.45 })
    .cut([0, -0.038, 0.456], [0.012, 0.012, 0.02], { k: 0.004, pitch: 0.45 })
    .mat("lip", "#caa070")
    .mat("mouth", "#3a1c14");
  // Painting goes through a closure because the scale pattern needs the fish as well as the point.
  fish.paint((point) => skin(fish, point));
  addBarbelsAndSpines(fish);
  const lids = [eyelid([0.1, 1, -0.1], 1.28, "#6a5424", { rim: "#2e200a" }), eyelid([0.1, -1, 0.3], 1.14, "#a47c34")];
  addSurfaceEye(fish, 0.03, 0.37, 0.027, {
    pop: 0.6,
    iris: "#d8a830",
    pupil: 0.4,
    irisSize: 0.7,
    look: [1, 0.05, 0.35],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(fish: FishBuilder, point: SkinPoint): Rgb {
  const { z, h } = point;
  // `scale.pos` and `scale.d` drive two layers below: a warm sheen that grows with `pos`, and a
  // dark edge where `d` passes 0.62 to 0.9.
  const scale = scaleCells(fish, point, 0.062, 8);
  // Both scale layers are multiplied by this, so the scales end around the gill line at z = 0.315
  // and the head stays smooth.
  const scaled = fadeOut(0.29, 0.32, z);
  // The scale layers come after the belly, flank and back colours so that they show on all of
  // them, and both fade out low on the belly. The dark edge also depends on `pos`: with its
  // reversed limits and the minus sign, that factor is 0 at pos = -0.3 and full at 0.3. In the
  // gillEdge call the outer rim (0.007) comes before the fade height, and the inner rim (0.0035)
  // comes last.
  return layered(
    "#ecdca8",
    ["#dcb85c", smoothstep(-0.8, -0.4, h)],
    ["#a47c34", smoothstep(-0.35, 0.25, h)],
    ["#4a3c1c", smoothstep(0.5, 0.95, h)],
    [[1, 0.88, 0.55], 0.4 * 0.7 * smoothstep(-0.3, 0.9, scale.pos) * smoothstep(-0.95, -0.6, h) * scaled],
    [
      "#2e200a",
      0.7 * smoothstep(0.62, 0.9, scale.d) * smoothstep(0.3, -0.3, -scale.pos) * smoothstep(-0.95, -0.7, h) * scaled,
    ],
    ["#2a1e0c", 0.55 * gillEdge(point, 0.315, 0.035, 0.007, 0.6, 0.0035)],
  );
}

// biome-ignore format: one a row
function addBarbelsAndSpines(fish: FishBuilder): void {
  // The three points lead from the lip out to the tip, and the thickness falls from the first
  // number to the second. The next barbel is rooted further back and lower, and is longer and a
  // little thicker.
  addBarbel(fish, [[0.018, -0.022, 0.452], [0.028, -0.03, 0.466], [0.036, -0.046, 0.46]], 0.0032, 0.0016, "#b88a5a",
    { seg: 5 });
  addBarbel(fish, [[0.03, -0.04, 0.435], [0.046, -0.054, 0.43], [0.054, -0.074, 0.414]], 0.004, 0.0018, "#b88a5a",
    { seg: 6 });
  // The spines stand at the front ends of the dorsal and the anal fin, z = 0.1 and -0.13, and
  // nearly match their front heights: 0.105 against 0.11, and 0.08 against 0.075. Move each with
  // its fin. The offset of 0.006 sinks the root into the body so that no gap shows.
  fish.cone([0, fish.topAt(0.1) - 0.006, 0.1], [0, 1, -0.38], 0.004, 0.105, "#3a2a10", { sides: 4 });
  fish.cone([0, fish.botAt(-0.13) + 0.006, -0.13], [0, -1, -0.5], 0.0035, 0.08, "#3a2a10", { sides: 4 });
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const upper = { base: "#6a5028", edge: "#a07a40", ray: "#3a2a10" };
  const lower = { base: "#8a5428", edge: "#c8703c", ray: "#4a2a10", scallop: 0.12 };
  // Reddens the tail from one edge only: full strength, 0.6, up to s = 0.3 and nothing from 0.5
  // on, so the other half keeps the upper palette.
  const spot = finMarking("#b0603a", ({ s }) => 0.6 * fadeOut(0.3, 0.5, s));
  // The cube makes a tall front that drops quickly into a long low fin: 0.11 at t = 0, about 0.044
  // at the middle and 0.035 at the end.
  addTopFin(fish, 0.1, -0.18, 16, (t) => 0.035 + 0.075 * (1 - t) ** 3,
    { ...upper, scallop: 0.08, sweep: 0.35, rayMix: 0.25 });
  addBottomFin(fish, -0.13, -0.19, 7, sloping(0.075, 0.04), { ...lower, scallop: 0.1 });
  // A deep fork: the rays grow from 0.105 in the middle to 0.19 at the tips of the lobes.
  addTailFin(fish, -0.27, 0.028, 11, (_, l) => [0.105 + 0.085 * Math.abs(l), 0.125 * l],
    { ...upper, spot, scallop: 0.1 });
  addSideFin(fish, [-0.06, 0.3], [-0.075, 0.29], 7, () => [0.04, -0.035, -0.08], lower);
  addSideFin(fish, [-0.092, 0.04], [-0.094, 0.01], 6, () => [0.024, -0.05, -0.055], lower);
}
