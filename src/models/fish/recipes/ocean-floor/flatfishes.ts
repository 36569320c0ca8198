// What the fluke and the halibut share. They lie on their blind side, so their fins spread along x.

import type { Rgb } from "../../../../core/colour";
import { lerp, smoothstep } from "../../../../core/math";
import type { Vec3 } from "../../../../core/vec";
import { sampleAlong } from "../../../kit/outlines";
import type { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import type { FishCurve } from "../../kit/curves";
import type { FinOptions } from "../../parts/fin";
import type { PlacedFinOptions, TailRay } from "../../placing";
import { surfaceYAt, surfaceZAt } from "../probes";
import { addHiddenWeb } from "../trimmings";

/** A fringe along the edge of the body, on the side +1 or -1 of x. */
export function addEdgeFin(
  fish: FishBuilder,
  side: number,
  zA: number,
  zB: number,
  count: number,
  width: FishCurve,
  options: PlacedFinOptions,
): void {
  const { sweep = 0.5, base = "#888888" } = options;
  const offEdge = (t: number, out: number, back: number): Vec3 => {
    const z = lerp(zA, zB, t);
    return [side * (fish.B.W(z) + out), fish.midAt(z), z - back];
  };
  const roots = sampleAlong(count, (t) => offEdge(t, -0.008, 0));
  const tips = sampleAlong(count, (t) => offEdge(t, width(t), sweep * width(t)));
  fish.fin(roots, tips, { scallop: 0.1, sub: 3, ...options });
  const inward = roots.map(([x, y, z]): Vec3 => [x / 2, y, z]);
  addHiddenWeb(fish, roots, inward, base);
}

/** A level tail: a ray's second number leads across, not up. */
export function addCrossFin(
  fish: FishBuilder,
  z: number,
  halfWidth: number,
  count: number,
  ray: TailRay,
  options: FinOptions,
): void {
  const y = fish.midAt(z);
  const roots = sampleAlong(count, (t): Vec3 => [halfWidth * (2 * t - 1), y, z]);
  const tips = sampleAlong(count, (t): Vec3 => {
    const [back, across] = ray(t, 2 * t - 1);
    return [across, y, z - back];
  });
  fish.fin(roots, tips, { scallop: 0.12, sub: 4, ...options });
}

/** The point `lift` above the eyed side. */
export function onEyedSide(fish: FishBuilder, x: number, z: number, lift: number): Vec3 {
  return [x, surfaceYAt(fish, x, z) + lift, z];
}

/** Where a tooth is rooted: just behind the front of the jaw at that height. */
export function toothStation(fish: FishBuilder, x: number, y: number): number {
  return surfaceZAt(fish, x, y, 0.3, 0.52) - 0.006;
}

export function flatfishMouth({ z }: SkinPoint): Rgb {
  return mixPaint("#1e0e0a", "#5a2420", smoothstep(0.44, 0.47, z));
}
