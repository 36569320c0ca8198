// A swing set, whose seats are instances of their own so that they can swing, and a sandbox.

import { lerp } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { bothSides } from "../../kit/frames";
import type { Profile } from "../../kit/lofted";
import { addAxisPrism, addConeBetween, addRod, addTube } from "../../kit/lofted";
import { addOnFourSides, mottle, setMeshPart } from "../../kit/mesh-edits";
import { sampleAlong } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addBall, addHeightGrid, addLathe, addUvEllipsoid } from "../../kit/primitives";
import { shadeColour } from "../../kit/shading";
import { parkMillerRng } from "../../kit/variety";
import { addHangerRing, addRoundedSlab, hemp, noiseShade } from "./kit";

/** The underside of the bar, the seats' places along it, and their height at rest. */
export const swingSetDims = { y: 2.1, xs: [-0.45, 0.45], seat: 0.44 };

/**
 * Builds the frame of a swing set, a single hanging seat and a sandbox with its toys. The frame
 * and the seat are separate meshes that agree through their measures: the seat's origin is at the
 * bar, and its ropes are spaced like the rings on the frame. Where wood has a grain, it is applied
 * before rope, iron or sand is added, because noiseShade recolours everything already in the mesh.
 */
const timber = "#8d6c4b";
const darkTimber = "#6f533a";
const sand = "#d7c49a";

export function buildSwingSet(): ModelMesh {
  const mesh = new ModelMesh();
  const { y, xs } = swingSetDims;
  for (const side of bothSides) {
    for (const end of bothSides)
      addConeBetween(mesh, [1.198 * side, 0, 0.62 * end], [1.12 * side, 2.16, 0.04 * end], 0.046, 0.04, 8, timber);
    const x = 1.215 * side;
    addRoundedSlab(mesh, [x - 0.018, x + 0.018], [0.55, 0.63], "z", [-0.52, 0.52], darkTimber);
  }
  addRoundedSlab(mesh, [-0.06, 0.06], [y, y + 0.12], "x", [-1.32, 1.32], timber, 0.016);
  noiseShade(mesh);
  // The rings sit 0.2 to either side of each seat's place, where buildSwingSeat has its ropes.
  // Their tops, at 2.1 - 0.03 + 0.022 + 0.006 = 2.098, just reach the bar's underside.
  for (const x of xs) for (const side of bothSides) addHangerRing(mesh, [x + 0.2 * side, y - 0.03, 0], 0.022);
  return mesh;
}

/** The origin is at the bar. */
export function buildSwingSeat(): ModelMesh {
  const mesh = new ModelMesh();
  // The seat's top is 1.66 below the bar, which puts it at 2.1 - 1.66 = 0.44, the `seat` of
  // swingSetDims. Change them together.
  addRoundedSlab(mesh, [-0.24, 0.24], [-0.09, 0.09], "y", [-1.7, -1.66], darkTimber, 0.02);
  noiseShade(mesh, 0.8);
  for (const x of [-0.2, 0.2]) {
    addRod(mesh, [x, -0.03, 0], [x, -1.67, 0], 0.011, 5, hemp);
    addBall(mesh, [x, -1.712, 0], 0.02, hemp, 6);
  }
  // Comes last, so that board, ropes and knots all pitch together.
  return setMeshPart(mesh, modelParts.pitching);
}

export function buildSandbox(): ModelMesh {
  const mesh = new ModelMesh();
  addOnFourSides(mesh, (side) => {
    // The board stops at 0.7 at one end and runs to the corner at the other, so that each fills
    // one corner and doesn't overlap its neighbour.
    addRoundedSlab(mesh, [0.7, 0.76], [0, 0.25], "x", [-0.76, 0.7], shadeColour(timber, side % 2 ? 0.94 : 1));
    addAxisPrism(
      mesh,
      [
        [0.76, 0.76],
        [0.42, 0.76],
        [0.76, 0.42],
      ],
      "y",
      0.25,
      0.28,
      darkTimber,
    );
  });
  noiseShade(mesh);
  addSand(mesh);

  // biome-ignore format: table
  const bucket: Profile = [[0, 0.17], [0.055, 0.17], [0.072, 0.3], [0.066, 0.3], [0.051, 0.18], [0, 0.18]];
  // The profile goes up the outside and back down the inside, which gives the bucket a wall and a
  // floor 0.01 thick. It stands at 0.17, the level of the sand.
  addLathe(mesh, 0.4, 0.3, bucket, 12, "#6f8aa1");
  const handle = sampleAlong(
    9,
    (t): Vec3 => [0.4 + 0.072 * Math.cos(Math.PI * t), 0.29 + 0.07 * Math.sin(Math.PI * t), 0.3],
  );
  addTube(mesh, handle, 0.003, 4, "#3e4a52");
  addRod(mesh, [-0.12, 0.2, -0.36], [0.12, 0.2, -0.36], 0.009, 6, "#a5784a");
  addRoundedSlab(mesh, [-0.22, -0.12], [-0.4, -0.32], "y", [0.194, 0.202], "#8a8f90", 0.02);
  return mesh;
}

function addSand(mesh: ModelMesh): void {
  // Marks where the sand begins, so that the mottling at the end leaves the boards alone.
  const first = mesh.count;
  const random = parkMillerRng(31);
  const between = (low: number, high: number) => lerp(low, high, random());
  addHeightGrid(
    mesh,
    8,
    (s, t) => [1.4 * s - 0.7, 0.17, 1.4 * t - 0.7],
    () => sand,
  );
  addUvEllipsoid(mesh, [-0.25, 0.16, 0.18], 0.24, 0.07, 0.2, 12, 6, sand);
  // biome-ignore format: table
  const castle: Profile = [[0.13, 0.15], [0.11, 0.23], [0.07, 0.24], [0.06, 0.29], [0, 0.315]];
  // The castle starts at 0.15, below the sand's surface, so no gap shows under it.
  addLathe(mesh, 0.25, -0.2, castle, 10, shadeColour(sand, 0.96));
  for (let lump = 0; lump < 9; lump++) {
    const centre: Vec3 = [between(-0.55, 0.55), 0.17, between(-0.55, 0.55)];
    addUvEllipsoid(mesh, centre, between(0.04, 0.08), 0.012, between(0.03, 0.06), 6, 3, shadeColour(sand, 0.95));
  }
  mottle(mesh, 9, 0.9, 0.2, first);
}
