// Finds the skin in the body's field, which knows the cheeks, humps and cuts that the bare trunk does not.

import type { Rgb } from "../../../core/colour";
import type { Vec3 } from "../../../core/vec";
import { vecAddScaled, vecNormalize } from "../../../core/vec";
import { sampleAlong } from "../../kit/outlines";
import type { FishBuilder, SolidOptions } from "../builder";
import type { FishColour } from "../kit/colours";
import type { SurfaceEyeOptions } from "../placing";

export function surfaceXAt(fish: FishBuilder, y: number, z: number): number {
  return fish.lastInside((x) => [x, y, z], 0, 0.45, 24);
}

export function surfaceYAt(fish: FishBuilder, x: number, z: number): number {
  const middle = fish.midAt(z);
  return fish.lastInside((y) => [x, y, z], middle, middle + 0.3, 26);
}

export function surfaceZAt(fish: FishBuilder, x: number, y: number, zLow: number, zHigh: number): number {
  return fish.lastInside((z) => [x, y, z], zLow, zHigh, 26);
}

/** A pair of eyes for a head with bulges. */
export function addProbedEye(
  fish: FishBuilder,
  y: number,
  z: number,
  radius: number,
  options: SurfaceEyeOptions,
): void {
  const { pop = 0.55 } = options;
  fish.eye([surfaceXAt(fish, y, z) - radius * (1 - pop), y, z], radius, options);
}

/** Lets a lid take the colour of the skin around the eye. */
export function bodyPaintAt(fish: FishBuilder, point: Vec3): Rgb {
  return fish.materialColour("body", point, [0, 1, 0]);
}

/** A pair of cones that stand on the skin at a station and an angle, their bases `sunk` into it. */
export function addStud(
  fish: FishBuilder,
  [z, angle]: SkinPlace,
  sunk: number,
  radius: number,
  length: number,
  colour: FishColour,
  options: SolidOptions,
): void {
  const { p, n } = fish.surfacePt(z, angle);
  fish.cone(vecAddScaled(p, n, -sunk), n, radius, length, colour, { ...options, mirror: true });
}

/** A station, and the angle around the body from +x toward +y. */
export type SkinPlace = readonly [z: number, angle: number];

/** A pair of teeth or flaps. One with no flesh under it, as in the mouth's cut, grows back to the flesh; its tip stays. */
export function addRootedCone(
  fish: FishBuilder,
  base: Vec3,
  direction: Vec3,
  radius: number,
  length: number,
  colour: FishColour,
  sides: number,
  tipCol = colour,
): void {
  const axis = vecNormalize(direction);
  const gap =
    sampleAlong(13, (t) => 0.024 * t).find((back) => fish.sdf(vecAddScaled(base, axis, -back)) < radius / 2) ?? 0;
  fish.cone(vecAddScaled(base, axis, -gap), axis, radius, length + gap, colour, { sides, tipCol, mirror: true });
}
