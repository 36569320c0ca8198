// The sculpin: all head and lips, mottled like the stream bed, with eyes on top and pectorals like fans.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { valueNoiseOctave } from "../../../../core/noise";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { hump, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise, fractalNoise } from "../../kit/noise";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addTailFin, addTopFin } from "../../placing";
import { finMarking } from "../masks";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.32, z1: 0.44,
  w: [
    [-0.32, 0.015], [-0.2, 0.026], [0, 0.054], [0.14, 0.082],
    [0.26, 0.12], [0.34, 0.136], [0.41, 0.116], [0.44, 0.08],
  ],
  top: [
    [-0.32, 0.022], [-0.2, 0.034], [0, 0.056], [0.14, 0.067],
    [0.26, 0.072], [0.34, 0.071], [0.41, 0.048], [0.44, 0.024],
  ],
  bot: [
    [-0.32, 0.022], [-0.2, 0.03], [0, 0.046], [0.14, 0.052],
    [0.26, 0.051], [0.34, 0.049], [0.41, 0.042], [0.44, 0.032],
  ],
  n: [[-0.32, 2.1], [0.1, 2.4], [0.3, 2.8]],
  yc: [[-0.32, 0.01], [0, 0], [0.44, -0.01]],
};

/**
 * The unnamed blob pair raises bumps on the head for the eyes to sit on. The mouth cut at y =
 * -0.028 lies midway between the two lip blobs at -0.01 and -0.046, so moving a lip means moving
 * the cut. Here paint can join the chain, because skin needs nothing from the builder.
 */
export function buildSculpin(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0.046, 0.06, 0.345], [0.03, 0.026, 0.032], { k: 0.03, mirror: true })
    .blob([0, -0.01, 0.442], [0.098, 0.021, 0.034], { mat: "lip", k: 0.014 })
    .blob([0, -0.046, 0.432], [0.092, 0.023, 0.036], { mat: "lip", k: 0.014 })
    .blob([0.09, -0.036, 0.405], [0.027, 0.027, 0.027], { mat: "lip", k: 0.014, mirror: true })
    .cut([0, -0.028, 0.474], [0.084, 0.009, 0.04], { k: 0.005 })
    .mat("lip", ({ x, y, z }) =>
      mixPaint("#d8b48e", "#8a6440", 0.5 * smoothstep(0.3, 0.7, valueNoiseOctave(60 * x, 60 * y, 60 * z))),
    )
    .mat("mouth", "#3a1a12")
    .paint(skin);
  const lids = [eyelid([-0.1, 1, -0.45], 1.12, "#7a6440", { rim: "#3a2a16" }), eyelid([0.7, -0.7, 0], 0.95, "#8a7048")];
  // Given as a full position instead of being found on the surface, so it must be moved by hand if
  // the bump at [0.046, 0.06, 0.345] moves.
  fish.eye([0.056, 0.094, 0.35], 0.032, {
    iris: "#d8a830",
    pupil: 0.32,
    irisSize: 0.72,
    look: [0.75, 0.75, 0.6],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin({ ax, x, y, z, h }: SkinPoint): Rgb {
  // Three layers read this one value: pale patches below about 0.4, ochre around 0.46 and dark
  // blotches from 0.52 up. The ochre therefore borders the dark blotches instead of falling at
  // random.
  const noise = fractalNoise(26 * z, 26 * y, 26 * ax);
  // Adding a share of h slants the first three bars toward the tail as they rise: the first is
  // centred at z = -0.04 where h is 0 and at -0.06 where h is 1. The bar at z = 0.1 is upright and
  // weaker.
  const saddles = Math.max(
    band(z + 0.04 + 0.02 * h, 0.018, 0.03),
    band(z + 0.15 + 0.02 * h, 0.018, 0.03),
    band(z + 0.25 + 0.015 * h, 0.014, 0.026),
    0.7 * band(z - 0.1, 0.012, 0.024),
  );
  // Only the first value is used, the distance to the nearest speck centre, so small values become
  // pale dots.
  const [speckle] = cellNoise(x, z, y, 0.016, 4);
  return layered(
    "#e4dac0",
    ["#7a6440", smoothstep(-0.55, -0.1, h)],
    ["#9a7a3a", 0.45 * band(noise - 0.46, 0.03, 0.07)],
    ["#2e2214", 0.8 * smoothstep(0.52, 0.64, noise) * smoothstep(-0.45, -0.05, h)],
    ["#c4ac80", 0.55 * fadeOut(0.3, 0.4, noise) * smoothstep(-0.3, 0.1, h)],
    ["#2e2214", 0.85 * saddles * smoothstep(-0.35, 0.2, h)],
    ["#e8d8a8", 0.7 * fadeOut(0.0015, 0.003, speckle) * smoothstep(0, 0.4, h)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // Bars lie on the crests of the sine. At s = 0 these fall near r = 0.10, 0.49 and 0.88, and the
  // 3s term makes them slant across the fin.
  const bars = finMarking("#2a1e10", ({ r, s }) => 0.75 * smoothstep(0.2, 0.6, Math.sin(16 * r + 3 * s)));
  const blotch = finMarking("#1a120a", ({ r, s }) => 0.7 * fadeOut(0.5, 0.8, s) * plateau(0.2, 0.4, 0.75, 0.82, r));
  const fin = { base: "#8a7048", edge: "#c8b088", ray: "#3a2a16", spot: bars, scallop: 0.12 };
  const spiny = { base: "#6a5230", edge: "#e0883a", ray: "#2a1e10", band: "#e8903a", edgeBand: 0.18, spot: blotch };
  // The spiny fin stops at z = 0.1 and the next starts at 0.07, which leaves a notch between them.
  addTopFin(fish, 0.2, 0.1, 5, sloping(0.04, 0.032), { ...spiny, scallop: 0.35, sweep: 0.35 });
  addTopFin(fish, 0.07, -0.22, 13, sloping(0.055, 0.043), { ...fin, rayMix: 0.3 });
  addBottomFin(fish, -0.02, -0.2, 10, sloping(0.042, 0.032), fin);
  // The squared term shortens the outer rays, from 0.14 in the middle to 0.105 at the edges, so
  // the tail is rounded.
  addTailFin(fish, -0.31, 0.026, 11, (_, l) => [0.14 - 0.035 * l * l, 0.075 * l], { ...fin, scallop: 0.06 });
  // The angle 1 - 2t swings from 1 to -1, spreading the rays into a fan. Their vertical offset
  // runs from about 0.057 through -0.01 to -0.077, while the backward reach is greatest, 0.14, in
  // the middle.
  addSideFin(fish, [0.03, 0.265], [-0.035, 0.235], 13,
    (t) => [0.095 + 0.035 * hump(t), 0.08 * Math.sin(1 - 2 * t) - 0.01, -0.14 * Math.cos(0.8 * (1 - 2 * t))],
    { ...fin, scallop: 0.07, inset: 0.012, rows: 7, sub: 3, rayMix: 0.3 });
  addSideFin(fish, [-0.04, 0.28], [-0.045, 0.26], 4, () => [0.02, -0.03, -0.04], fin);
}
