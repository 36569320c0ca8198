// The scales of the minnows and carp: staggered rows, in which each scale overlaps the one behind it.

import { smoothstep } from "../../../../core/math";
import type { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";

export interface ScaleSample {
  /** 1 on the scale's exposed rear edge. */
  rim: number;
  /** Rises toward the rear edge. */
  pos: number;
  /** From its centre: 1 on its outline, and where no scale lies. */
  d: number;
}

/** The scale that lies on top at a point; `rows` of them run from the belly line to the back line. */
export function scaleCells(fish: FishBuilder, { ax, z, h }: SkinPoint, scaleLength: number, rows: number): ScaleSample {
  const along = z / scaleLength;
  const around = (Math.atan2(h, ax / Math.max(0.001, fish.B.W(z))) / Math.PI + 0.5) * rows;
  let onTop = { centre: -Infinity, forward: 0, d: 1 };
  for (let row = Math.floor(around) - 1; row <= Math.floor(around) + 1; row++) {
    const shift = row % 2 === 0 ? 0 : 0.5;
    for (let column = 0; column < 2; column++) {
      const centre = Math.floor(along - shift) + column + 0.5 + shift;
      const forward = (along - centre) / 0.74;
      const d = Math.hypot(forward, (around - row - 0.5) / 0.8);
      if (d < 1 && centre > onTop.centre) onTop = { centre, forward, d };
    }
  }
  const { forward, d } = onTop;
  return { rim: smoothstep(0.74, 0.96, d) * smoothstep(0.15, -0.35, forward), pos: -forward, d };
}
