// The white delivery truck with a green stripe.
import type { ModelMesh } from "../../../core/model-mesh";
import { bothSides } from "../../kit/frames";
import { addAxisPrism } from "../../kit/lofted";
import { modelParts } from "../../kit/parts";
import { amber, blackTrim, chrome, headlight, steel, tailLight } from "../kit/colours";
import { addPlate } from "../kit/fittings";
import { addLampPair } from "../kit/lamps";
import { addCrossBar, addSoftBox, panelOutline, spacedFrom } from "../kit/panels";
import { buildTruckChassis, type TruckChassis } from "./chassis";

// biome-ignore format: table
const chassis: TruckChassis = {
  cab: {
    zf: 2.78, zc: 0.95, w: 1.08, yb: 0.66, ys: 1.5, yr: 2.42, yt: 2.56, nose: { z: 1.95, y: 1.42 },
    paint: "#ecebe6", rocker: blackTrim, wheels: [{ z: 2, y: 0.45, ra: 0.56 }],
  },
  frame: [-0.45, 0.5, -2.95, 0.45, 0.82, 2.6],
  grille: { box: [-0.55, 0.82, 2.8, 0.55, 1.28, 2.855], corners: [0.05, 0.07], colour: blackTrim },
  bars: { y: 0.88, step: 0.06, top: 1.24, radius: 0.01, colour: chrome },
  bumper: { halfWidth: 1.12, zFace: 2.92, zEnd: 2.6, cornerR: 0.14, y: 0.68, height: 0.2, depth: 0.08 },
  bumperColour: steel(0.8),
  wheels: { radius: 0.45, width: 0.28, frontZ: 2, rearZ: [-1.95], x: [0.86, 0.88, 0.58] },
};

/**
 * The chassis builder returns the mesh with cab, frame and wheels already in it, and the rest is
 * appended in the truck's own metres: x across, y up from the ground, z forward.
 */
export function buildBoxTruck(): ModelMesh {
  const mesh = buildTruckChassis(chassis);
  addLampPair(mesh, [0.62, 0.98, 0.9, 1.2], 2.825, headlight, 0.04, chrome);
  addPlate(mesh, 0.68, 3, 1);
  addSoftBox(mesh, [-1.22, 0.86, -2.95, 1.22, 3.3, 0.85], 0.09, "#f1f0eb");
  for (const side of bothSides) {
    // The stripe starts inside the box's wall at 1.22 and ends 12 mm outside it, so the two faces
    // never lie in one plane.
    addSoftBox(mesh, [1.2 * side, 2, -2.83, 1.232 * side, 2.55, 0.73], 0.01, "#2f7d4a");
    for (const z of [0.65, -2.75]) {
      // The outline is drawn in z and y, then pushed out along x from the wall at 1.22 to 1.24.
      const marker = panelOutline([z - 0.05, 3.1, z + 0.05, 3.18], 0.02);
      addAxisPrism(mesh, marker, "x", 1.22 * side, 1.24 * side, amber, modelParts.lamp);
    }
  }
  addRollDoor(mesh);
  // This step is the truck's furthest point from the origin, at z -3.23. The boxtruck entry in
  // vehicleHalfLengths must follow if it moves.
  addSoftBox(mesh, [-1.1, 0.62, -3.23, 1.1, 0.74, -2.93], 0.03, steel(0.75));
  addLampPair(mesh, [0.9, 0.8, 1.1, 0.95], -2.98, tailLight, 0.025);
  addPlate(mesh, 0.86, -2.995, -1);
  return mesh;
}

function addRollDoor(mesh: ModelMesh): void {
  addSoftBox(mesh, [-1.05, 0.98, -2.99, 1.05, 3.12, -2.94], 0.02, "#dcdbd5");
  // The slats run from 1.12 to 3.04, 13 in all, as the next at 3.2 would pass the limit. Their
  // axes lie just behind the door's face at -2.99, so about half of each shows.
  for (const y of spacedFrom(1.12, 0.16, 3.1)) addCrossBar(mesh, 1.02, y, -2.992, 0.012, "#c4c3bd");
  addCrossBar(mesh, 0.18, 1.1, -3.02, 0.018, steel());
}
