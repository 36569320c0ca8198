// The children's corner: the cradle, the baby in it, and a child's bed. Blankets take the instance's tint.

import { scaleRgb } from "../../../core/colour";
import { lerp } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { valueNoise3 } from "../../../core/noise";
import type { Vec3 } from "../../../core/vec";
import type { Vec2 } from "../../kit/frames";
import { bothSides } from "../../kit/frames";
import { bothCaps } from "../../kit/loft";
import { addAxisLathe, addAxisPrism, addRod, addRoundedBox, addTube } from "../../kit/lofted";
import { recolourMesh } from "../../kit/mesh-edits";
import type { Outline } from "../../kit/outlines";
import { sampleAlong } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addUvEllipsoid } from "../../kit/primitives";
import { white } from "../../kit/shading";

const pillowWhite = "#f7f5ef";

/** Long along x, with its head at -x. */
export function buildCradle(): ModelMesh {
  const mesh = new ModelMesh();
  const wood = "#c2955c";
  const darkWood = "#a97c47";
  // The head board peaks at 0.66 + 0.12 = 0.78 and the foot board at 0.52 + 0.08 = 0.6.
  addAxisPrism(mesh, archedBoard(0.24, 0.1, 0.66, 0.12), "x", -0.485, -0.435, wood);
  addAxisPrism(mesh, archedBoard(0.24, 0.1, 0.52, 0.08), "x", 0.435, 0.485, wood);
  for (const z of [-0.24, 0.24]) {
    for (const y of [0.17, 0.5]) addRoundedBox(mesh, -0.45, y, z - 0.018, 0.45, y + 0.04, z + 0.018, wood, 0.01);
    for (const x of sampleAlong(8, (t) => lerp(-0.35, 0.35, t)))
      addRod(mesh, [x, 0.2, z], [x, 0.51, z], 0.011, 6, wood);
  }
  // The noise changes ten times faster along x and z than along y, which draws the grain out into
  // upright streaks. It runs before the rockers, mattress and bedding are added, so they keep
  // their flat colours.
  recolourMesh(mesh, ([x, y, z], _, colour) => scaleRgb(colour, 0.9 + 0.2 * valueNoise3(30 * x, 3 * y, 30 * z)));

  // The arc is the lower part of an ellipse. Its middle, at 1.5π, comes down to 0.36 - 0.36 = 0,
  // so the rocker just touches the ground, while its ends rise to about 0.2.
  const runner = sampleAlong(13, (t): Vec2 => {
    const angle = Math.PI * lerp(1.15, 1.85, t);
    return [0.31 * Math.cos(angle), 0.36 + 0.36 * Math.sin(angle)];
  });
  // Two more points at y = 0.22 square off the ends and carry the wood up into the cradle's floor,
  // which starts at 0.12. The index 12 is the last of the 13 samples and must change with their
  // number.
  const rocker: Outline = [[runner[0][0], 0.22], ...runner, [runner[12][0], 0.22]];
  for (const x of [-0.43, 0.43]) addAxisPrism(mesh, rocker, "x", x - 0.02, x + 0.02, darkWood);
  addRoundedBox(mesh, -0.44, 0.12, -0.235, 0.44, 0.18, 0.235, darkWood, 0.01);
  addRoundedBox(mesh, -0.432, 0.18, -0.215, 0.432, 0.3, 0.215, "#f1ece2", 0.03);
  addUvEllipsoid(mesh, [-0.35, 0.315, 0], 0.08, 0.035, 0.15, 12, 6, pillowWhite);
  // The blanket starts at x = -0.24, clear of the pillow, which ends at -0.27. It is white because
  // this part takes the instance's tint.
  addRoundedBox(mesh, -0.24, 0.3, -0.21, 0.42, 0.345, 0.21, white, 0.02, modelParts.tinted);
  return mesh;
}

/** The outline of a head or foot board, whose top rises by `arch` above its shoulders. */
function archedBoard(halfWidth: number, bottom: number, shoulder: number, arch: number): Outline {
  // The samples run from the right shoulder over the peak at t = 0.5 to the left shoulder. They
  // follow on from the two bottom corners, so the outline goes round once without crossing itself.
  const top = sampleAlong(
    13,
    (t): Vec2 => [halfWidth * Math.cos(Math.PI * t), shoulder + arch * Math.sin(Math.PI * t)],
  );
  return [[-halfWidth, bottom], [halfWidth, bottom], ...top];
}

/** Asleep on its back with its crown toward -x. Tint 1 is its swaddle, 3 its hair and 4 its skin. */
export function buildBaby(): ModelMesh {
  const mesh = new ModelMesh();
  const addOval = (centre: Vec3, [rx, ry, rz]: Vec3, slot: number) => {
    // The count is taken before the oval is added, so that the slot goes to the new vertices and
    // not to those of earlier ovals.
    const from = mesh.count;
    addUvEllipsoid(mesh, centre, rx, ry, rz, 14, 8, white);
    mesh.setSlot(slot, from);
  };
  // biome-ignore format: table
  addAxisLathe(mesh, [0, 0.075, 0], [1, 0, 0], [[0.06, -0.15], [0.085, -0.135], [0.08, -0.12], [0.06, -0.11]], 14, white, 0, bothCaps);
  // Starting from vertex 0 is right only while the rolled collar is the first and sole thing in
  // the mesh. Moved further down, this call would also reach the parts that came before it.
  mesh.setSlot(1, 0);
  addOval([0.02, 0.06, 0], [0.2, 0.065, 0.09], 1);
  addOval([0.17, 0.06, 0], [0.07, 0.055, 0.075], 1);
  addOval([-0.22, 0.085, 0], [0.062, 0.058, 0.064], 4);
  addOval([-0.22, 0.142, 0], [0.016, 0.01, 0.018], 4);
  // Each closed eye is a short curve that bows toward the feet, just above the face. It is given
  // no slot here, unlike the ovals.
  for (const side of bothSides) {
    // biome-ignore format: table
    addTube(mesh, [[-0.236, 0.139, 0.018 * side], [-0.232, 0.138, 0.025 * side], [-0.236, 0.134, 0.032 * side]], 0.0035, 4, "#3a2a26");
  }
  // The hood lies low enough to leave the eyes free.
  addOval([-0.25, 0.082, 0], [0.052, 0.05, 0.068], 1);
  // The tuft tops out at 0.142, about 0.01 above the hood, so it shows through.
  addOval([-0.244, 0.136, 0.006], [0.012, 0.006, 0.012], 3);
  return mesh;
}

/** Two cells long, with its head at -z. */
export function buildKidBed(): ModelMesh {
  const mesh = new ModelMesh();
  const wood = "#a5794b";
  // The legs rise to 0.16 and the frame begins at 0.12, so they end inside it and leave no gap.
  for (const x of [-0.36, 0.36]) {
    for (const z of [-0.4, 1.05])
      addRoundedBox(mesh, x - 0.035, 0, z - 0.035, x + 0.035, 0.16, z + 0.035, "#7a5532", 0.01);
  }
  addRoundedBox(mesh, -0.4, 0.12, -0.4, 0.4, 0.24, 1.08, wood, 0.01);
  addAxisPrism(mesh, archedBoard(0.42, 0.1, 0.62, 0.12), "z", -0.46, -0.4, wood);
  addAxisPrism(mesh, archedBoard(0.42, 0.1, 0.42, 0.06), "z", 1.06, 1.12, wood);
  addRoundedBox(mesh, -0.37, 0.24, -0.4, 0.37, 0.38, 1.055, "#ece8de", 0.04);
  addUvEllipsoid(mesh, [0, 0.405, -0.24], 0.25, 0.055, 0.14, 14, 6, pillowWhite);
  // The blanket is 0.02 wider than the mattress on each side and begins below its top, at 0.33
  // against 0.38, so it seems to hang over the edges. It stops at z = 0 to leave the pillow bare.
  addRoundedBox(mesh, -0.39, 0.33, 0, 0.39, 0.41, 1.06, white, 0.03, modelParts.tinted);
  return mesh;
}
