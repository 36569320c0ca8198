// The scup: a silver porgy with a steep forehead, buck teeth, and eyes that cannot agree where to look.

import type { Rgb } from "../../../../core/colour";
import { positivePart, smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { hump, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { frac } from "../../kit/noise";
import { band, layered, plateau, unitSine } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addTailFin, addTopFin } from "../../placing";
import { gillArc } from "../masks";
import { addGillFlap } from "./sunfish";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.26, z1: 0.42, n: 2.1,
  w: [
    [-0.26, 0.02], [-0.15, 0.034], [-0.02, 0.057], [0.1, 0.066],
    [0.25, 0.063], [0.35, 0.052], [0.4, 0.04], [0.42, 0.03],
  ],
  top: [
    [-0.26, 0.028], [-0.19, 0.054], [-0.08, 0.122], [0.04, 0.172], [0.14, 0.186],
    [0.25, 0.174], [0.33, 0.142], [0.39, 0.084], [0.42, 0.034],
  ],
  bot: [
    [-0.26, 0.028], [-0.19, 0.048], [-0.08, 0.106], [0.04, 0.142],
    [0.17, 0.134], [0.29, 0.098], [0.38, 0.054], [0.42, 0.03],
  ],
  yc: [[-0.26, 0], [0.2, 0], [0.32, -0.012], [0.42, -0.034]],
};

/**
 * The teeth are one cylinder mirrored at x 0.0068. With a radius of 0.0062 they leave a gap of
 * 0.0012 between them. They stand in the cut at y -0.039, which itself lies between the lips at
 * -0.02 and -0.056, so lips, cut and teeth have to move as a set.
 */
export function buildScup(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.02, 0.424], [0.032, 0.011, 0.022], { mat: "lip", k: 0.01 })
    .blob([0, -0.056, 0.414], [0.028, 0.011, 0.022], { mat: "lip", k: 0.01 })
    .cut([0, -0.039, 0.442], [0.024, 0.0085, 0.028], { k: 0.004 })
    .cylinder([0.0068, -0.036, 0.4425], [0, 1, 0.12], 0.0062, 0.02, "#fbf8ee", "#fbf8ee", {
      sides: 8,
      raw: true,
      mirror: true,
    })
    .mat("lip", "#c0aaa2")
    .mat("mouth", "#4a2424")
    .paint(skin);
  // This flap is thinner than those of the sunfish, so it is sunk by 0.003 and not by the default
  // 0.004. Half of its 0.006 thickness radius stays proud of the skin.
  addGillFlap(fish, 0.02, 0.24, [0.006, 0.014, 0.02], 0.003);
  // The eye centre is pulled 0.0095 inside the surface, so that part of the ball of 0.038 is
  // buried in the head. The body has to be in place before this is asked.
  const x = fish.surfX(0.082, 0.325) - 0.0095;
  // Both eyes share these settings. They are marked single and placed by hand at x and -x, because
  // a mirrored pair could not look in two directions.
  const eye = {
    iris: "#c8b070",
    pupil: 0.4,
    irisSize: 0.64,
    lids: [eyelid([0, 1, -0.1], 0.62, "#7e776c")],
    single: true,
  };
  // This eye looks mostly forward and a little down, while the other one looks up and out to its
  // side.
  fish.eye([x, 0.082, 0.325], 0.038, { ...eye, look: [0.6, -0.1, 0.8] });
  fish.eye([-x, 0.082, 0.325], 0.038, { ...eye, look: [-0.55, 0.8, 0.1] });
  addFins(fish);
  return fish;
}

function skin({ n, y, z, h }: SkinPoint): Rgb {
  const bars = smoothstep(0.62, 0.86, unitSine(34 * z + 0.6));
  const lines = band(frac((y - 0.02 * z) / 0.026) - 0.5, 0.1, 0.24);
  // The line stays at y -0.036 in front of z 0.41 and curls up behind it, to about -0.031 at z
  // 0.38. The clamp is needed because a negative number raised to 1.5 gives NaN.
  const gape = -0.036 + 0.9 * positivePart(0.41 - z) ** 1.5;
  // The sheen follows the sideways part of the normal, so it shows where the flank faces outward.
  // Bars and blue lines are kept faint, at 0.28 and 0.6, and fade out before the tail and the
  // head.
  return layered(
    "#f2f0ea",
    ["#a8a8a8", smoothstep(-0.75, -0.25, h)],
    ["#6a5f50", smoothstep(0.3, 0.85, h)],
    ["#eef2f8", 0.3 * smoothstep(0.3, 0.8, Math.abs(n[0])) * plateau(-0.6, -0.2, 0.4, 0.8, h)],
    ["#8a7a62", 0.35 * smoothstep(0.3, 0.42, z) * smoothstep(-0.3, 0.3, h)],
    ["#857d70", 0.28 * bars * smoothstep(-0.3, 0.1, h) * plateau(-0.2, -0.14, 0.16, 0.2, z)],
    ["#4a80c0", 0.6 * lines * plateau(-0.7, -0.4, 0.7, 0.9, h) * plateau(-0.24, -0.16, 0.24, 0.36, z)],
    ["#6a6660", 0.3 * gillArc({ z, h }, 0.262, 0.035) * band(h, 0.5, 0.8)],
    ["#4a3030", band(y - gape, 0.0022, 0.0045) * plateau(0.38, 0.39, 0.415, 0.425, z)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#8a8e92", edge: "#cdd2d8", ray: "#5a5e64" };
  // The argument of the hump runs quickly from 0.25 to 1 and is held there from t = 0.5 on;
  // without the limit it would reach 1.75. The tall spines therefore stand near the front, with a
  // low run behind them.
  const spines = (t: number) => 0.05 + 0.06 * hump(Math.min(1, 0.25 + 1.5 * t)) * (1 - 0.45 * t);
  addTopFin(fish, 0.26, 0.04, 12, spines, { ...fin, scallop: 0.35 });
  addTopFin(fish, 0.05, -0.18, 11, sloping(0.07, 0.04), { ...fin, scallop: 0.1, sweep: 0.5 });
  addBottomFin(fish, -0.02, -0.18, 9, sloping(0.06, 0.035), { ...fin, scallop: 0.14, sweep: 0.55 });
  // The tail is forked: 0.08 at l = 0 and 0.23 at either tip. The absolute value matters, since a
  // negative l raised to 1.3 would be NaN.
  addTailFin(fish, -0.25, 0.026, 13, (_, l) => [0.08 + 0.15 * Math.abs(l) ** 1.3, 0.15 * l], { ...fin, scallop: 0.06 });
  // The first tip reaches back 0.2 and the last only 0.07, which makes a long, pointed pectoral.
  addSideFin(fish, [-0.02, 0.23], [-0.05, 0.22], 7, (t) => [0.02 + 0.008 * t, 0.03 - 0.045 * t, -0.2 + 0.13 * t],
    { ...fin, base: "#a8acb2", edge: "#dde2e6", scallop: 0.05, inset: 0.01 });
  addSideFin(fish, [-0.12, 0.16], [-0.125, 0.13], 5, (t) => [0.02, -0.05 + 0.015 * t, -0.045],
    { ...fin, scallop: 0.15, inset: 0.012 });
}
