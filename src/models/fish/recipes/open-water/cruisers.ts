// What the fast fish of the open sea share: finlets, keels, a crescent tail, and the sharks' gill slits.

import { lerp } from "../../../../core/math";
import type { Vec3 } from "../../../../core/vec";
import { vecAddScaled } from "../../../../core/vec";
import { sampleAlong } from "../../../kit/outlines";
import type { FishBuilder } from "../../builder";
import type { FishColour } from "../../kit/colours";
import { hump } from "../../kit/curves";
import type { FinOptions } from "../../parts/fin";
import type { TailRay } from "../../placing";
import type { SkinPlace } from "../probes";

/** A row on the back of the tail stock, or with `direction` -1 on its belly. */
export function addFinlets(
  fish: FishBuilder,
  zA: number,
  zB: number,
  count: number,
  height: number,
  colours: FinOptions,
  direction = 1,
): void {
  const length = (Math.abs(zB - zA) / count) * 0.85;
  const root = (z: number): Vec3 => [0, (direction > 0 ? fish.topAt(z) : fish.botAt(z)) - 0.004 * direction, z];
  for (let i = 0; i < count; i++) {
    const along = i / Math.max(1, count - 1);
    const z = lerp(zA, zB, along);
    const size = height * (1 - 0.3 * along);
    const [front, rear] = [root(z), root(z - length)];
    const tips = [
      vecAddScaled(front, [0, direction, -0.8], size),
      vecAddScaled(rear, [0, 0.3 * direction, -0.45], size),
    ];
    fish.fin([front, rear], tips, { rows: 3, sub: 2, scallop: 0, rayMix: 0, fade: 0.8, ...colours });
  }
}

/** `upper` and `lower` are factors on the rise of the two lobes. */
export function forkedTailRays(
  halfSpan: number,
  forkDepth: number,
  base = 0.06,
  upper = 1,
  lower = 1,
  exponent = 1.2,
): TailRay {
  return (_, l) => [base + forkDepth * Math.abs(l) ** exponent, halfSpan * l * (l > 0 ? upper : lower)];
}

/** Of the material "keel"; it sticks out to both sides. */
export function addKeel(fish: FishBuilder, z: number, radiusX: number, radiusZ: number, { ry = 0.006 } = {}): void {
  fish.blob([0, fish.midAt(z), z], [radiusX, ry, radiusZ], { mat: "keel", k: 0.012 });
}

/** A raised line on both flanks, sunk by the share `sink` of its radius. */
export function addSurfaceTube(
  fish: FishBuilder,
  places: readonly SkinPlace[],
  radius: number,
  colour: FishColour,
  { sink = 0.35 } = {},
): void {
  const path = places.map(([z, angle]) => {
    const { p, n } = fish.surfacePt(z, angle);
    return vecAddScaled(p, n, -radius * sink);
  });
  fish.tube(path, radius, radius, colour, { sides: 5, mirror: true });
}

/** From `z0` back; each bows and slants toward the tail as it runs from the first angle to the second. */
export function addGillSlits(
  fish: FishBuilder,
  z0: number,
  spacing: number,
  count: number,
  angleA: number,
  angleB: number,
  radius: number,
  colour: FishColour,
): void {
  for (let i = 0; i < count; i++) {
    const slit = sampleAlong(
      5,
      (t): SkinPlace => [z0 - i * spacing - 0.006 * hump(t) - 0.008 * t, lerp(angleA, angleB, t)],
    );
    addSurfaceTube(fish, slit, radius * (1 - 0.08 * i), colour);
  }
}
