// What the panfish share, and the markings and fins that the bluegill and the pumpkinseed have alike.

import { smoothstep } from "../../../../core/math";
import type { Vec3 } from "../../../../core/vec";
import type { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { hump } from "../../kit/curves";
import { band, plateau, unitSine } from "../../kit/paint";
import type { FinOptions } from "../../parts/fin";
import { addBottomFin, addSideFin, addTailFin, addTopFin } from "../../placing";
import { gillArc } from "../masks";

/**
 * The record keyed by these names obliges a caller to give options for all six fins.
 */
type SunfishFin = "spiny" | "soft" | "anal" | "tail" | "pectoral" | "pelvic";

/** The ear: a flap of the gill cover, on both flanks. */
export function addGillFlap(fish: FishBuilder, y: number, z: number, radii: Vec3, sunk = 0.004): void {
  // The centre is taken inward from the surface, so a flap 0.008 thick to each side stands out by
  // only 0.004. The body must already have its outline.
  fish.blob([fish.surfX(y, z) - sunk, y, z], radii, { k: 0.008, mirror: true });
}

export function panfishGillLine(point: Pick<SkinPoint, "z" | "h">, zg: number, bend = 0.035): number {
  return gillArc(point, zg, bend) * band(point.h, 0.55, 0.85);
}

export function sunfishBars({ z, h }: SkinPoint): number {
  // The h term shifts the phase, so the bars lean: from h = -1 to h = 1 a bar moves 0.03 toward
  // the tail.
  return smoothstep(0.6, 0.85, unitSine(40 * z + 1.4 + 0.6 * h));
}

/** 0 in the middle of the squarish ear spot, and 1 on its rim. */
export function sunfishEar({ y, z }: SkinPoint): number {
  // The power of 3 squares off the corners, and the absolute values keep the sides from
  // cancelling. A point at 0.7 of both half-sizes gives about 0.88, where a plain ellipse would
  // give 0.99.
  return Math.cbrt(Math.abs((z - 0.205) / 0.036) ** 3 + Math.abs((y - 0.04) / 0.02) ** 3);
}

export function sunfishGape({ y, z }: SkinPoint): number {
  // The line rises toward the snout, from 0.0005 at z 0.4 to 0.008 at z 0.43.
  return band(y - (0.008 + 0.25 * (z - 0.43)), 0.002, 0.0045) * plateau(0.395, 0.405, 0.43, 0.44, z);
}

// biome-ignore format: one fin a row
export function addSunfishFins(
  fish: FishBuilder,
  pectoralTip: (t: number) => Vec3,
  { spiny, soft, anal, tail, pectoral, pelvic }: Record<SunfishFin, FinOptions>,
): void {
  // Here and below the caller's options are spread first, so the scallop and sweep set in these
  // calls override the caller's own.
  addTopFin(fish, 0.22, 0.02, 10, (t) => 0.045 + 0.022 * hump(0.2 + 0.6 * t), { ...spiny, scallop: 0.4, sweep: 0.4 });
  addTopFin(fish, 0.03, -0.19, 9, (t) => 0.085 + 0.025 * hump(t) - 0.03 * t, { ...soft, scallop: 0.1, sweep: 0.5 });
  addBottomFin(fish, 0.02, -0.19, 9, (t) => 0.055 + 0.02 * hump(t) - 0.01 * t, { ...anal, scallop: 0.12, sweep: 0.55 });
  addTailFin(fish, -0.26, 0.03, 11, (_, l) => [0.19 - 0.04 * (1 - Math.abs(l)) - 0.02 * l ** 4, 0.13 * l],
    { ...tail, scallop: 0.1 });
  addSideFin(fish, [-0.015, 0.215], [-0.055, 0.205], 7, pectoralTip,
    { ...pectoral, fade: 0.9, rayMix: 0.25, scallop: 0.06, inset: 0.012 });
  addSideFin(fish, [-0.14, 0.16], [-0.145, 0.13], 5, (t) => [0.02, -0.06 + 0.02 * t, -0.05],
    { ...pelvic, scallop: 0.15, inset: 0.012 });
}
