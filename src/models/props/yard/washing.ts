// A clothesline, and the laundry that is drawn over it on washing days. Each piece swings about its own line.

import { lerp, meanOf, twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { vecAddScaled, vecScale } from "../../../core/vec";
import { bothSides, triangleNormal } from "../../kit/frames";
import { addConeBetween, addRod, addTube } from "../../kit/lofted";
import { sampleAlong } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addPolygon, shadeColour } from "../../kit/shading";
import { addRoundedSlab, noiseShade } from "./kit";

/**
 * Builds a pair of posts with three sagging lines, and a separate mesh of garments that hang from
 * them. clotheslineSagY is shared by both: it shapes the lines, the top edges of the cloths, the
 * pegs and the heights the garments swing about, so they stay together if the sag changes. Each
 * garment is one or more cloths, and all the vertices of a garment get the same motion, so that
 * its pieces move as one.
 */
const clotheslineDims = { half: 1.6, y: 1.86, sag: 0.1, zs: [-0.24, 0, 0.24] };
const weathered = "#857a6c";

function clotheslineSagY(x: number): number {
  const { half, y, sag } = clotheslineDims;
  // From 1.84 at the posts down to 1.74 in the middle.
  return y - 0.02 - sag * (1 - (x / half) ** 2);
}

export function buildClothesline(): ModelMesh {
  const mesh = new ModelMesh();
  for (const side of bothSides) {
    const x = clotheslineDims.half * side;
    addRoundedSlab(mesh, [x - 0.035, x + 0.035], [-0.035, 0.035], "y", [0, 1.92], weathered, 0.012);
    addRoundedSlab(mesh, [x - 0.03, x + 0.03], [1.83, 1.89], "z", [-0.32, 0.32], weathered);
    for (const end of bothSides) addRod(mesh, [x, 1.54, 0], [x, 1.83, 0.24 * end], 0.014, 5, weathered);
  }
  // Must run before the lines are added, or they would get a wood grain too.
  noiseShade(mesh, 1.2);
  const xs = sampleAlong(17, (t) => lerp(-1.57, 1.57, t));
  for (const z of clotheslineDims.zs)
    addTube(
      mesh,
      xs.map((x): Vec3 => [x, clotheslineSagY(x), z]),
      0.0045,
      4,
      "#d9d3c4",
    );
  return mesh;
}

/**
 * How a cloth is divided and folded. `folds` counts full waves across its width, and `phase`
 * shifts them in radians, so that neighbours don't look alike.
 */
interface Weave {
  /** Cells across and down. */
  nu?: number;
  nv?: number;
  folds: number;
  /**
   * How far the folds reach out of the line's plane. The cloth has a quarter of it at the line and
   * 1.25 times as much at the hem: 0.0075 and 0.0375 for a depth of 0.03.
   */
  depth: number;
  phase?: number;
  /**
   * For pieces that are part of a garment whose main cloth has the pegs.
   */
  noPegs?: boolean;
}

/**
 * `left` and `right` are places along the line, `z` tells which line it hangs on, and `drop` is
 * the length from the line to the hem.
 */
type Cloth = readonly [left: number, right: number, z: number, drop: number, colour: string, weave: Weave];

const sleeve: Weave = { nu: 3, nv: 4, folds: 1, depth: 0.01, noPegs: true };
const trouserLeg: Weave = { nu: 3, nv: 5, folds: 1, depth: 0.012 };
const sock = (x: number, colour: string): Cloth => [
  x,
  x + 0.09,
  -0.24,
  0.26,
  colour,
  { nu: 2, nv: 3, folds: 1, depth: 0.008 },
];

/** How far each garment swings, and the cloths that it is made of. */
// biome-ignore format: table
const garments: readonly (readonly [swing: number, ...cloths: Cloth[]])[] = [
  [0.85, [-1.42, -0.42, 0, 0.98, "#ece8dc", { nu: 14, nv: 7, folds: 4, depth: 0.03, phase: 0.4 }]],
  [1.05, [-0.3, 0.12, 0, 0.6, "#7d93a6", { folds: 2, depth: 0.02 }]],
  [1, [0.2, 0.62, 0, 0.62, "#d7cbab", { folds: 2, depth: 0.02, phase: 1.3 }]],
  [1.2, [0.76, 1.3, 0, 0.4, "#ece8dc", { folds: 2, depth: 0.015, phase: 2.1 }]],
  [0.95, [-0.9, -0.42, 0.24, 0.62, "#8a9b80", { folds: 2, depth: 0.018, phase: 0.7 }],
    [-0.98, -0.86, 0.244, 0.78, "#7f9076", sleeve], [-0.46, -0.34, 0.244, 0.78, "#7f9076", sleeve]],
  [0.8, [0, 0.2, 0.24, 0.78, "#4f6278", trouserLeg], [0.26, 0.46, 0.24, 0.78, "#4f6278", { ...trouserLeg, phase: 1 }],
    [0, 0.46, 0.236, 0.2, "#4a5c71", { nu: 5, nv: 2, folds: 1, depth: 0.01, noPegs: true }]],
  [1.25, sock(0.7, "#c9bfae")], [1.25, sock(0.86, "#c9bfae")], [1.25, sock(1.08, "#8a6f5c")], [1.25, sock(1.22, "#8a6f5c")],
];

export function buildLaundry(): ModelMesh {
  const mesh = new ModelMesh();
  for (const [swing, ...cloths] of garments) {
    const first = mesh.count;
    for (const cloth of cloths) addHangingCloth(mesh, cloth);
    const middle = meanOf(cloths.map(([left, right]) => (left + right) / 2));
    // The part, the height and z of the line to swing about, and the amount. The z is the first
    // cloth's, so a garment's main piece must be listed first: sleeves are set 0.004 off the line.
    // A shirt with cloths centred on -0.66, -0.92 and -0.4 takes its height at their mean, -0.66.
    const motion = [modelParts.firstLimb, clotheslineSagY(middle), cloths[0][2], swing];
    // Four numbers for each vertex, over all that the garment has added, pegs included.
    for (let vertex = first; vertex < mesh.count; vertex++) mesh.part.set(motion, 4 * vertex);
  }
  return mesh;
}

/** Its folds deepen toward the hem. */
function addHangingCloth(mesh: ModelMesh, [left, right, z, drop, colour, weave]: Cloth): void {
  const { nu = 10, nv = 6, folds, depth, phase = 0 } = weave;
  const foldAt = (column: number) => (column / nu) * folds * twoPi + phase;
  // Each row repeats the sag of the line, so the hem droops as the top edge does.
  const pointAt = (column: number, row: number): Vec3 => {
    const x = lerp(left, right, column / nu);
    return [x, clotheslineSagY(x) - (row / nv) * drop, z + Math.sin(foldAt(column)) * depth * (0.25 + row / nv)];
  };
  for (let row = 0; row < nv; row++) {
    for (let column = 0; column < nu; column++) {
      const quad = [
        pointAt(column, row),
        pointAt(column, row + 1),
        pointAt(column + 1, row + 1),
        pointAt(column + 1, row),
      ];
      const across = triangleNormal(quad[0], quad[1], quad[2]);
      // The shade follows the fold at the middle of the cell and runs from 0.84 to 1.
      const shaded = shadeColour(colour, 0.92 + 0.08 * Math.cos(foldAt(column + 0.5)));
      for (const face of bothSides) {
        // The sign makes the normal independent of the order of the corners: one face looks toward
        // +z and the other toward -z. across[2] can't be 0 as long as the cloth has both width and
        // drop.
        const normal = vecScale(across, face * Math.sign(across[2]));
        addPolygon(
          mesh,
          quad.map((corner) => vecAddScaled(corner, normal, 0.002)),
          normal,
          shaded,
        );
      }
    }
  }
  if (weave.noPegs) return;
  for (const x of [left + 0.03, right - 0.03]) {
    const y = clotheslineSagY(x);
    addConeBetween(mesh, [x, y + 0.03, z], [x, y - 0.045, z], 0.0075, 0.0065, 5, "#b49a72");
  }
}
