// The koi: white with a red cap, red saddles and three black spots, trailing long butterfly fins.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { valueNoiseOctave } from "../../../../core/noise";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { hump, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBarbel, addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { finMarking, gillEdge } from "../masks";
import { scaleCells } from "./scales";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.22, z1: 0.44, n: 2.1,
  w: [[-0.22, 0.02], [-0.14, 0.036], [0.04, 0.072], [0.2, 0.082], [0.31, 0.072], [0.39, 0.055], [0.44, 0.031]],
  top: [[-0.22, 0.032], [-0.14, 0.054], [0.04, 0.102], [0.16, 0.114], [0.31, 0.09], [0.39, 0.056], [0.44, 0.021]],
  bot: [[-0.22, 0.032], [-0.14, 0.05], [0.04, 0.092], [0.2, 0.088], [0.31, 0.072], [0.39, 0.05], [0.44, 0.026]],
  yc: [[-0.22, 0.006], [0.22, 0], [0.44, -0.01]],
};

/**
 * The lip ring and the mouth cut share the tilt of 0.35, with a quarter turn added for the ring,
 * so the hole stays lined up with it. Change both angles together. The barbels start around this
 * mouth, so moving it means moving their points too.
 */
export function buildKoi(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .torus([0, -0.028, 0.44], 0.018, 0.01, { mat: "lip", k: 0.012, pitch: Math.PI / 2 + 0.35 })
    .cut([0, -0.032, 0.454], [0.011, 0.011, 0.018], { k: 0.004, pitch: 0.35 })
    .mat("lip", "#f2cdb8")
    .mat("mouth", "#5a2420");
  fish.paint((point) => skin(fish, point));
  addBarbels(fish);
  const lids = [
    eyelid([0, 1, 0.15], 1.22, "#f4e2d6", { rim: "#c89888" }),
    eyelid([0.1, -1, 0.3], 1.02, "#f4e8e0", { rim: "#d0b0a4" }),
  ];
  addSurfaceEye(fish, 0.022, 0.38, 0.026, {
    pop: 0.6,
    iris: "#2a1e18",
    pupil: 0.5,
    irisSize: 0.74,
    look: [1, 0.05, 0.35],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(fish: FishBuilder, point: SkinPoint): Rgb {
  const { z, h } = point;
  // The red patches and black spots are all laid out in this shifted coordinate, so changing the
  // 0.02 slides the whole pattern along the body. The first black spot, at along = 0.12, lands at
  // z = 0.14.
  const along = z - 0.02;
  const red = redPatches(along, point);
  // The factors 0.06 and 0.05 bring relative height down to the scale of lengths along z, so one
  // radius serves both directions. Taking the maximum keeps the weight from adding up where spots
  // meet.
  const black = Math.max(
    fadeOut(0.02, 0.026, Math.hypot(along - 0.12, 0.06 * (h - 0.62))),
    fadeOut(0.016, 0.021, Math.hypot(along + 0.06, 0.06 * (h - 0.5))),
    fadeOut(0.014, 0.019, Math.hypot(along + 0.17, 0.05 * (h - 0.75))),
  );
  const scale = scaleCells(fish, point, 0.042, 10);
  const scaled = fadeOut(0.3, 0.33, z);
  // Red also feeds the scale rims, which lose half their strength where the red is full.
  return layered(
    "#dfe2ea",
    ["#f7f4ee", smoothstep(-0.7, 0, h)],
    [mixPaint("#e8481a", "#cc3414", smoothstep(0.4, 1, h)), red],
    ["#151515", 0.95 * black],
    ["#ffffff", 0.4 * 0.45 * smoothstep(0.2, 0.9, scale.pos) * scaled],
    ["#a09890", 0.3 * scale.rim * smoothstep(-0.8, -0.4, h) * (1 - 0.5 * red) * scaled],
    ["#c0a8a0", 0.35 * gillEdge(point, 0.325, 0.03, 0.006, 0.6)],
  );
}

/**
 * Returns the strength of the red at a point as the strongest of three patches. One noise value
 * disturbs the edges of the two saddles, while the cap keeps a clean outline.
 */
function redPatches(along: number, { ax, h }: SkinPoint): number {
  const wobble = 0.18 * (valueNoiseOctave(9 * along, 6 * ax, 1.5) - 0.5);
  // The front and rear edges wander only 0.3 as far as the lower edge does.
  const shift = 0.3 * wobble;
  const above = (height: number) => smoothstep(-0.02, 0.03, h - height - wobble);
  // The cap is centred on the top of the head at z = 0.37. There it is full down to h = 0.5 and
  // gone by about 0.36.
  const cap = fadeOut(0.035, 0.045, Math.hypot(0.9 * (along - 0.35), 0.07 * (h - 1)));
  // The lower edge rises from h = -0.1 to 0.1 between along = 0.18 and 0.26, so the patch lifts
  // toward the head.
  const saddle =
    smoothstep(0.03, 0.06, along + shift) *
    fadeOut(0.25, 0.28, along - shift) *
    above(-0.1 + 0.2 * smoothstep(0.18, 0.26, along));
  // This patch ends where along + shift reaches -0.01, and the front saddle starts where the same
  // sum reaches 0.03. Using the same shift in both keeps a white gap between them.
  const rear = smoothstep(-0.2, -0.17, along) * fadeOut(-0.04, -0.01, along + shift) * above(0.05);
  return Math.max(cap, saddle, rear);
}

// biome-ignore format: one pair a row
function addBarbels(fish: FishBuilder): void {
  // The points are given for the +x side only; the cod's centred barbel has to turn mirroring off.
  addBarbel(fish, [[0.02, -0.022, 0.445], [0.028, -0.032, 0.455], [0.034, -0.044, 0.45]], 0.0026, 0.0012, "#f2cdb8",
    { seg: 4 });
  addBarbel(fish, [[0.03, -0.032, 0.435], [0.042, -0.047, 0.43], [0.046, -0.06, 0.42]], 0.0028, 0.0012, "#f2cdb8",
    { seg: 4 });
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#f4ece2", edge: "#ffffff", ray: "#e2cabc", fade: 0.8, rayMix: 0.25, scallop: 0.2 };
  const dorsalFlush = finMarking("#ec6a3a", ({ r }) => 0.6 * fadeOut(0.08, 0.45, r));
  const tailFlush = finMarking("#ec6a3a", ({ r }) => 0.5 * fadeOut(0.08, 0.35, r));
  const streak = finMarking("#1a1a1a",
    ({ r, s }) => 0.85 * band(s - 0.3, 0.1, 0.16) * plateau(0.08, 0.25, 0.6, 0.8, r));
  addTopFin(fish, 0.12, -0.14, 14, (t) => 0.07 + 0.05 * hump(0.2 + 0.6 * t) - 0.02 * t,
    { ...fin, spot: dorsalFlush, scallop: 0.15, sweep: 0.9, pleat: 0.004 });
  addBottomFin(fish, -0.08, -0.14, 6, sloping(0.08), { ...fin, scallop: 0.15, sweep: 0.9, pleat: 0.003 });
  // The second number lowers the middle rays by 0.02 and leaves the tips at ±0.15, so the tail
  // sags in the centre. The absolute value keeps the power of 1.3 valid for negative l.
  addTailFin(fish, -0.21, 0.028, 13, (t, l) => [0.17 + 0.1 * Math.abs(l) ** 1.3 + 0.04 * hump(3 * t),
    0.15 * l - 0.02 * (1 - l * l)], { ...fin, spot: tailFlush, pleat: 0.006 });
  addSideFin(fish, [-0.05, 0.31], [-0.068, 0.3], 8, (t) => [0.07 + 0.02 * t, -0.06 - 0.02 * t, -0.12],
    { ...fin, spot: streak, pleat: 0.004 });
  addSideFin(fish, [-0.075, 0.07], [-0.08, 0.04], 6, () => [0.04, -0.07, -0.08], fin);
}
