// The fridge's cabinet, open at the front. Its bulb is as bright as the instance's tint.
import { ModelMesh } from "../../core/model-mesh";
import { bothSides } from "../kit/frames";
import { noCaps } from "../kit/loft";
import { addAxisPrism, addRod } from "../kit/lofted";
import { roundedRectOutline } from "../kit/outlines";
import { modelParts } from "../kit/parts";
import { addAxisCylinder, addCornerBox, addUvEllipsoid } from "../kit/primitives";
import { fridgeHeight } from "./anchors";

/**
 * The door takes its colours from here as its module loads, so an import of the door into this
 * file would make a cycle.
 */
export const fridgeColours = {
  cream: "#ece3cc",
  liner: "#f5f4ee",
  fitting: "#dcdad2",
  wire: "#d0d5da",
  steel: "#9aa1a8",
};
const { cream, liner, fitting, wire, steel } = fridgeColours;

const back = -0.42;
const front = 0.3;
/** The liner's faces. */
const inside = { side: 0.4, back: -0.38, floor: 0.13 };
/** Shelves stop here, clear of the bins in the door. */
const shelfFront = 0.18;

export function buildFridge(tall: boolean): ModelMesh {
  const mesh = new ModelMesh();
  const height = tall ? fridgeHeight.tall : fridgeHeight.small;
  // The 0.13 is also the corner radius of the top piece in `addShell`, so the curve ends right
  // where the side walls begin. Change both together.
  const ceiling = height - 0.13;
  addShell(mesh, ceiling, height);
  // The food spots in the anchors count on these heights: a shelf at 0.8 has its rods' tops at
  // 0.806, where the pot and the pie stand.
  for (const y of tall ? [0.8, 1.1] : [0.46]) addWireShelf(mesh, y);
  if (tall) {
    addCrispers(mesh);
    addFreezer(mesh, ceiling);
  }
  // In the tall fridge the bulb moves to the right, beside the freezer box: it spans 0.327 to
  // 0.383, between the box's side at 0.31 and the liner at 0.4.
  const [x, z] = tall ? [0.355, 0.02] : [0.3, 0];
  addAxisCylinder(mesh, "y", [x, z], ceiling - 0.048, ceiling - 0.01, 0.02, 8, fitting);
  // The bulb alone is on the glowing part. Its top reaches 0.006 into the socket above, so the two
  // stay joined.
  addUvEllipsoid(mesh, [x, ceiling - 0.08, z], 0.028, 0.038, 0.028, 8, 5, "#fff3d2", modelParts.glow);
  return mesh;
}

function addShell(mesh: ModelMesh, ceiling: number, height: number): void {
  mesh.box(-0.42, 0, -0.4, 0.42, 0.08, 0.28, "#2b2c2f");
  for (const y of [0.016, 0.036, 0.056]) mesh.box(-0.36, y, 0.28, 0.36, y + 0.008, 0.286, steel);
  // Each wall has two layers that meet at 0.41, cream outside and liner inside, so the colours
  // never share a plane.
  for (const side of bothSides) {
    addCornerBox(mesh, [0.41 * side, 0.08, back], [0.44 * side, ceiling, front], cream);
    addCornerBox(mesh, [inside.side * side, 0.12, -0.39], [0.41 * side, ceiling, front], liner);
  }
  mesh.box(-0.41, 0.08, back, 0.41, ceiling, -0.39, cream);
  mesh.box(-0.41, 0.08, -0.39, 0.41, 0.12, front, cream);
  addAxisPrism(mesh, roundedRectOutline(-0.44, ceiling, 0.44, height, 0, 0.13, 5), "z", back, front, cream);

  mesh.box(-inside.side, 0.12, -0.39, inside.side, ceiling, inside.back, liner);
  mesh.box(-inside.side, 0.12, inside.back, inside.side, inside.floor, front, liner);
  mesh.box(-inside.side, ceiling - 0.01, inside.back, inside.side, ceiling, front, liner);
}

/**
 * `y` is the axis of the thick rods; food stands 0.006 higher.
 */
function addWireShelf(mesh: ModelMesh, y: number): void {
  for (const side of bothSides) {
    addCornerBox(mesh, [0.385 * side, y - 0.016, inside.back], [inside.side * side, y - 0.006, shelfFront], fitting);
  }
  const rear = inside.back + 0.01;
  for (const z of [rear, shelfFront]) addRod(mesh, [-0.39, y, z], [0.39, y, z], 0.006, 5, wire);
  for (let rod = 0; rod <= 14; rod++) {
    // The two outer rods are thick and the others thin. Taking the radius off the centre's height
    // levels all their tops at y + 0.006: a thin rod's centre is at y + 0.003, a thick one's at y.
    const radius = rod === 0 || rod === 14 ? 0.006 : 0.003;
    addAxisCylinder(
      mesh,
      "z",
      [-0.39 + (0.78 * rod) / 14, y + 0.006 - radius],
      rear,
      shelfFront,
      radius,
      4,
      wire,
      0,
      noCaps,
    );
  }
}

/**
 * The lid's top, 0.472, is the height at which the bowl and the meat stand. Each drawer starts
 * 0.006 from the middle, which leaves a gap of 0.012 between them, and the handles end level with
 * the shelves.
 */
function addCrispers(mesh: ModelMesh): void {
  mesh.box(-inside.side, 0.46, inside.back, inside.side, 0.472, shelfFront, "#cfe3dd");
  for (const side of bothSides) {
    addCornerBox(mesh, [0.006 * side, 0.14, 0.15], [0.395 * side, 0.45, 0.165], "#cbe2d2");
    addCornerBox(mesh, [0.12 * side, 0.39, 0.165], [0.28 * side, 0.41, shelfFront], wire);
  }
}

/**
 * Hung from the ceiling: in the tall fridge the box starts at 1.41 and the tray beneath it at
 * 1.365. That clears the milk on the top shelf, which ends at 1.106 + 0.212 = 1.318. The handle
 * stops at z = 0.182, short of the door's bins at 0.2.
 */
function addFreezer(mesh: ModelMesh, ceiling: number): void {
  const bottom = ceiling - 0.32;
  mesh.box(-0.31, bottom, inside.back, 0.31, ceiling - 0.01, 0.15, "#c4cbd2");
  mesh.box(-0.295, bottom + 0.015, 0.15, 0.295, ceiling - 0.025, 0.165, "#e2e9ef");
  mesh.box(-0.08, bottom + 0.045, 0.165, 0.08, bottom + 0.065, 0.182, steel);
  mesh.box(-0.33, bottom - 0.045, inside.back, 0.33, bottom - 0.02, 0.16, steel);
}
