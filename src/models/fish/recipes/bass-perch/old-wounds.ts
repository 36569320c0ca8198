// What the years have left on the harbor king: scars, and patches of barnacles.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { valueNoiseOctave } from "../../../../core/noise";
import type { Vec3 } from "../../../../core/vec";
import { vecLength, vecSub } from "../../../../core/vec";
import type { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import { dots, mottling } from "../masks";

// biome-ignore format: table
export const barnaclePatches: readonly (readonly [z: number, angle: number, radius: number])[] = [
  [0.335, 1.18, 0.034], [0.25, 1.5, 0.028], [0.1, 1.34, 0.038],
  [-0.03, 1.22, 0.028], [-0.16, 1.42, 0.024], [0.3, 0.42, 0.022],
];

/** A patch as it lies on one fish's +x flank. */
export interface PlacedPatch {
  centre: Vec3;
  radius: number;
}

/**
 * The table gives places by length and angle. They become points on the surface of this very fish,
 * so it needs its body first. The radius is taken over unscaled.
 */
export function placeBarnaclePatches(fish: FishBuilder): PlacedPatch[] {
  return barnaclePatches.map(([z, angle, radius]) => ({ centre: fish.surfacePt(z, angle).p, radius }));
}

/** Both flanks carry every patch. */
export function distanceToPatch([x, y, z]: Vec3, { centre }: PlacedPatch): number {
  // Patches are placed at +x only. Dropping the sign of x folds the other flank onto it: a point
  // at x -0.05 is measured as if at 0.05.
  return vecLength(vecSub([Math.abs(x), y, z], centre));
}

export function scarLines([, y, z]: Vec3): number {
  // Each line is a slanted band cut to a stretch of z. The first passes y 0.03 at z 0.08 and rises
  // to 0.072 at z 0.02. Taking the largest keeps crossings from adding up.
  return Math.max(
    band(y - 0.03 + 0.7 * (z - 0.08), 0.0025, 0.005) * plateau(0, 0.02, 0.12, 0.14, z),
    band(y + 0.02 - 0.45 * (z + 0.1), 0.003, 0.0055) * plateau(-0.2, -0.18, -0.06, -0.04, z),
    band(y - 0.012 + 1.3 * (z - 0.3), 0.0025, 0.0045) * plateau(0.285, 0.295, 0.325, 0.335, z),
  );
}

/** Darkens, crusts and scars the colour of a striper's skin. */
export function weathered(colour: Rgb, point: SkinPoint, patches: readonly PlacedPatch[]): Rgb {
  const { p, ax, x, y, z, h } = point;
  // Added to the distance below, this makes the rim of a patch ragged instead of round.
  const jitter = 0.014 * (valueNoiseOctave(70 * z, 70 * y, 70 * ax) - 0.5);
  let crust = 0;
  for (const patch of patches) {
    // For radius 0.034 the fade runs from 0.0187 to 0.034. Overlapping patches give the stronger
    // crust, not the sum.
    crust = Math.max(crust, fadeOut(0.55 * patch.radius, patch.radius, distanceToPatch(p, patch) + jitter));
  }
  // The dots are worked out only where there is crust; elsewhere the layer has no weight, and any
  // colour will do.
  const shell = crust > 0 ? mixPaint("#7a7464", "#d4ceba", dots(point, 0.008, 13, 0.0025, 0.005)) : colour;
  // Later layers cover earlier ones, so scars show across the crust. They are fainter where x is
  // not above 0.
  return layered(
    colour,
    ["#0e1214", 0.35 * mottling(point, 16, 0.5, 0.75) * smoothstep(-0.4, 0.5, h)],
    [shell, crust],
    ["#d8d0c0", scarLines(p) * (x > 0 ? 1 : 0.6)],
  );
}
