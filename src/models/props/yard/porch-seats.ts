// A rocking chair and a porch swing. Each pitches about its origin by the instance's amount, and is painted in its tint.

import { lerp } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { bothSides } from "../../kit/frames";
import { bothCaps, loftRings } from "../../kit/loft";
import { addRod, addTube } from "../../kit/lofted";
import { setMeshPart } from "../../kit/mesh-edits";
import { polygonOnAxis, roundedRectOutline, sampleAlong, scaleOutline } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addBall } from "../../kit/primitives";
import { shadeColour } from "../../kit/shading";
import { addHangerRing, addRoundedSlab, hemp, tintWhite } from "./kit";

/**
 * Builds a rocking chair and a porch swing, mostly from rods and rounded slabs. In each, the
 * painted frame is built first and setMeshPart then marks the whole mesh as tinted and pitching.
 * What comes later, the chair's cushion and the swing's ropes and rings, passes its own part and
 * keeps its own colour. Anything painted must therefore be added before that call, and anything
 * unpainted after it.
 */
export const rockerDims = { seat: 0.475 };
/** The hooks hang `drop` above the yard, and the seat `seat` below them. */
export const porchSwingDims = { drop: 4, seat: 3.55, half: 0.62 };

/** The height of a runner. */
function rockerProfile(z: number): number {
  // A shallow curve, lowest at z = 0, that turns up more steeply beyond 0.3 in front. At z = 0.4
  // it is 0.026 + 0.048 + 0.04 = 0.114.
  return 0.026 + 0.3 * z * z + 0.4 * Math.max(0, z - 0.3);
}

export function buildRocker(): ModelMesh {
  const mesh = new ModelMesh();
  const rod = (points: readonly Vec3[], radius: number) => addTube(mesh, points, radius, 6, tintWhite);
  for (const side of bothSides) {
    const x = 0.245 * side;
    const onRunner = (z: number): Vec3 => [x, rockerProfile(z), z];
    rod(
      sampleAlong(13, (t) => onRunner(lerp(-0.43, 0.4, t))),
      0.018,
    );
    rod([onRunner(0.17), [0.25 * side, 0.64, 0.19]], 0.02);
    // The back leg and the post of the backrest are one bent tube, which starts on the runner's
    // own curve.
    rod([onRunner(-0.19), [x, 0.42, -0.21], [0.24 * side, 0.7, -0.265], [0.235 * side, 1.03, -0.33]], 0.02);
    addBall(mesh, [0.235 * side, 1.04, -0.332], 0.026, tintWhite);
    addRoundedSlab(mesh, [x - 0.032, x + 0.032], [-0.25, 0.235], "y", [0.628, 0.652], tintWhite, 0.02);
    rod(
      [
        [x, 0.2, -0.198],
        [x, 0.2, 0.175],
      ],
      0.012,
    );
  }
  rod(
    [
      [-0.245, 0.17, 0.174],
      [0.245, 0.17, 0.174],
    ],
    0.012,
  );
  addRoundedSlab(mesh, [-0.265, 0.265], [-0.23, 0.22], "y", [0.4, 0.432], tintWhite, 0.04);
  // `across` runs from -1 to 1. The rail is highest and furthest back in the middle, where `bow`
  // is 1, and returns to the posts at the ends, where it is 0.
  const onTopRail = (across: number): Vec3 => {
    const bow = 1 - across * across;
    return [0.235 * across, 0.985 + 0.03 * bow, -0.322 - 0.035 * bow];
  };
  rod(
    sampleAlong(9, (t) => onTopRail(2 * t - 1)),
    0.022,
  );
  rod(
    [
      [-0.245, 0.46, -0.218],
      [0.245, 0.46, -0.218],
    ],
    0.014,
  );
  // The spindles end on onTopRail, so they follow the rail if its bow changes.
  for (const across of sampleAlong(7, (t) => 1.5 * t - 0.75))
    rod([[0.245 * across, 0.46, -0.218], onTopRail(across)], 0.009);
  setMeshPart(mesh, modelParts.tintedPitching);

  const cushion = roundedRectOutline(-0.22, -0.2, 0.22, 0.19, 0.07);
  // biome-ignore format: table
  const layers = [[0.432, 1], [0.458, 1], [0.472, 0.94], [0.477, 0.8]];
  // The cushion starts at 0.432, the top of the seat board, and its upper rings shrink to round
  // off the edge.
  const rings = layers.map(([y, size]) => polygonOnAxis(scaleOutline(cushion, size), "y", y));
  loftRings(mesh, rings, "#9a8670", modelParts.pitching, bothCaps, true);
  return mesh;
}

/** The origin is between the hooks. */
export function buildPorchSwing(): ModelMesh {
  const mesh = new ModelMesh();
  const { seat, half } = porchSwingDims;
  const width = [-half, half] as const;
  // The slats are 0.11 apart and 0.092 wide, which leaves gaps of 0.018.
  for (const [index, z] of [-0.232, -0.122, -0.012, 0.098].entries()) {
    addRoundedSlab(
      mesh,
      [z, z + 0.092],
      [-seat - 0.035, -seat],
      "x",
      width,
      shadeColour(tintWhite, index % 2 ? 0.95 : 1),
    );
  }
  for (const [index, y] of [-3.42, -3.28, -3.14].entries()) {
    // Each higher slat lies 0.016 further back, so the backrest leans.
    const front = -0.255 - 0.016 * index;
    addRoundedSlab(mesh, [front - 0.022, front], [y - 0.05, y + 0.05], "x", width, tintWhite, 0.008);
  }
  for (const x of width) {
    addRoundedSlab(mesh, [x - 0.022, x + 0.022], [-3.64, -3.57], "z", [-0.27, 0.21], tintWhite);
    addRoundedSlab(mesh, [x - 0.035, x + 0.035], [-0.29, 0.21], "y", [-3.32, -3.295], tintWhite, 0.02);
    addRod(mesh, [x, -3.58, 0.16], [x, -3.32, 0.16], 0.018, 6, tintWhite);
    addTube(
      mesh,
      [
        [x, -3.62, -0.255],
        [x, -3.35, -0.29],
        [x, -3.08, -0.325],
      ],
      0.022,
      6,
      tintWhite,
    );
  }
  setMeshPart(mesh, modelParts.tintedPitching);

  const { pitching } = modelParts;
  for (const side of bothSides) {
    // On each side the ropes from the front and the back of the seat meet at this ring, 2.83 below
    // the hooks, and a single rope goes on up.
    const ring: Vec3 = [0.665 * side, 0.72 - seat, 0];
    addRod(mesh, [(half + 0.02) * side, -3.6, 0.2], ring, 0.011, 5, hemp, pitching);
    addRod(mesh, [half * side, -3.08, -0.325], ring, 0.011, 5, hemp, pitching);
    addRod(mesh, ring, [ring[0], -0.05, 0], 0.012, 5, hemp, pitching);
    addHangerRing(mesh, ring, 0.028, pitching);
    // No part is passed here, so the ring at the hook doesn't pitch with the ropes. It hangs from
    // y = -0.056 to 0, and the rope's end at -0.05 lies within it.
    addHangerRing(mesh, [ring[0], -0.028, 0], 0.028);
  }
  return mesh;
}
