// What the cod, the pollock and the haddock share.

import { lerp } from "../../../../core/math";
import type { Vec3 } from "../../../../core/vec";
import { vecAddScaled } from "../../../../core/vec";
import { sampleAlong } from "../../../kit/outlines";
import type { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import type { FishColour } from "../../kit/colours";
import type { FishCurve } from "../../kit/curves";
import { hump } from "../../kit/curves";
import { gillEdge } from "../masks";

/** A raised lateral line, as high above the centre line as `height` says, in shares of the back's height at that z. */
export function addLateralRidge(
  fish: FishBuilder,
  zA: number,
  zB: number,
  height: FishCurve,
  radius: number,
  colour: FishColour,
): void {
  const path = sampleAlong(26, (t) => {
    const z = lerp(zA, zB, t);
    const y = fish.midAt(z) + fish.B.T(z) * height(z);
    const onTrunk: Vec3 = [fish.surfX(y, z), y, z];
    return vecAddScaled(onTrunk, fish.gradAt(onTrunk), 0.15 * radius);
  });
  fish.tube(path, radius, 0.6 * radius, colour, { sides: 5, mirror: true });
}

export function codGillLine(point: SkinPoint, zg: number): number {
  return gillEdge(point, zg, 0.035, 0.012, 0.5, 0.004);
}

/** The height of a rounded fin: `rise` above `least` in its middle. It spans the share `arc` of a hump. */
export function roundedFin(least: number, rise: number, arc = 0.8): FishCurve {
  return (t) => least + rise * hump(0.1 + arc * t);
}
