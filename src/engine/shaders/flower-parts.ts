// The twelve quads of a flower, with its foot at the origin and y up. The mesher writes only a part's number into a
// vertex; the vertex shader finds its corners in this table.

import { twoPi } from "../../core/math";
import type { Vec3 } from "../../core/vec";

export interface FlowerPart {
  /** How it is painted; leaves count as stem. */
  region: "stem" | "petal" | "flower_centre";
  corners: readonly Vec3[];
}

/** The stem leans a little, so the head stands off the foot by this much in x and in z. */
const headShift = 0.025;
const headHeight = 0.61;
const stemRadius = 0.012;

// biome-ignore format: table
export const flowerParts: readonly FlowerPart[] = [
  ...[0, 1, 2].map(stemSide),
  ...[0, 1, 2, 3, 4, 5].map(petal),
  { region: "flower_centre", corners: [[-0.038, 0.627, 0.088], [0.088, 0.627, 0.088], [0.088, 0.627, -0.038], [-0.038, 0.627, -0.038]] },
  { region: "stem", corners: [[0, 0.24, 0], [0.035, 0.31, 0.05], [0.18, 0.37, 0.085], [0.08, 0.29, 0.005]] },
  { region: "stem", corners: [[0.008, 0.38, 0.008], [-0.035, 0.43, -0.045], [-0.15, 0.48, -0.06], [-0.06, 0.41, 0.015]] },
];

function stemSide(side: number): FlowerPart {
  const corner = (edge: number, top: number): Vec3 => {
    const angle = (twoPi * edge) / 3;
    const shift = headShift * top;
    return [shift + Math.cos(angle) * stemRadius, headHeight * top, shift + Math.sin(angle) * stemRadius];
  };
  return { region: "stem", corners: [corner(side, 0), corner(side, 1), corner(side + 1, 1), corner(side + 1, 0)] };
}

/** A petal starts just behind the head's centre and rises a little toward its tip. */
function petal(index: number): FlowerPart {
  const cos = Math.cos((twoPi * index) / 6);
  const sin = Math.sin((twoPi * index) / 6);
  const corner = (side: number, end: number): Vec3 => {
    const outward = 0.095 + 0.115 * end;
    const across = 0.073 * side;
    return [
      headShift + cos * outward - sin * across,
      headHeight + 0.02 * end,
      headShift + sin * outward + cos * across,
    ];
  };
  return { region: "petal", corners: [corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1)] };
}
