// The green refuse truck, loaded from behind.
import type { ModelMesh } from "../../../core/model-mesh";
import { bothSides } from "../../kit/frames";
import { addAxisPrism } from "../../kit/lofted";
import { amber, blackTrim, chrome, headlight, steel, tailLight } from "../kit/colours";
import { addLampPair } from "../kit/lamps";
import { addBar, addCrossBar, addSmoothSolid, addSoftBox, panelOutline, ringAt } from "../kit/panels";
import { buildTruckChassis, type TruckChassis } from "./chassis";

// biome-ignore format: table
const chassis: TruckChassis = {
  cab: {
    zf: 3.45, zc: 1.85, w: 1.2, yb: 0.92, ys: 1.6, yr: 2.75, yt: 2.88,
    paint: "#ecebe6", rocker: blackTrim, wheels: [{ z: 2.5, y: 0.5, ra: 0.62 }],
  },
  frame: [-0.48, 0.58, -3.3, 0.48, 0.9, 3.2],
  grille: { box: [-0.7, 1, 3.53, 0.7, 1.42, 3.555], corners: [0.05, 0.05], colour: blackTrim },
  bars: { y: 1.06, step: 0.07, top: 1.4, radius: 0.01, colour: steel(1.1) },
  bumper: { halfWidth: 1.25, zFace: 3.62, zEnd: 3.3, cornerR: 0.12, y: 0.84, height: 0.22, depth: 0.09 },
  bumperColour: steel(0.75),
  wheels: { radius: 0.5, width: 0.32, frontZ: 2.5, rearZ: [-1.05], x: [1, 1.02, 0.68] },
};

/**
 * One cross-section of the body or hopper, symmetrical about x = 0. The tables list them from
 * front to back.
 */
type Section = readonly [z: number, halfWidth: number, bottom: number, top: number, topRadius: number];

// biome-ignore format: table
const bodySections: readonly Section[] = [
  [1.78, 1.12, 0.98, 2.7, 0.45], [1.7, 1.2, 0.98, 2.86, 0.45], [-1.6, 1.24, 0.98, 3.05, 0.45], [-1.7, 1.18, 0.98, 2.98, 0.45],
];
// biome-ignore format: table
const hopperSections: readonly Section[] = [
  [-1.72, 1.24, 0.82, 3.08, 0.5], [-2.75, 1.2, 0.78, 2.9, 0.45], [-3.15, 1.14, 0.78, 2.6, 0.4],
];

/**
 * Puts two separate lofted solids on the chassis, the body and behind it the hopper, then the
 * fittings at the rear.
 */
export function buildGarbageTruck(): ModelMesh {
  const mesh = buildTruckChassis(chassis);
  // The lamps lie on the cab's front panel, whose face is at zf 3.45 + 0.085.
  addLampPair(mesh, [0.78, 1.1, 1.08, 1.32], 3.535, headlight, 0.04, chrome);
  // The first and last sections are a little smaller than their neighbours, which bevels the ends:
  // the half-width grows from 1.12 to 1.2 in the first 0.08 m.
  addSmoothSolid(mesh, bodySections.map(sectionRing), "#3d7a3a");
  // The hopper begins at -1.72, just behind the body's end at -1.7, and tapers towards the back.
  addSmoothSolid(mesh, hopperSections.map(sectionRing), "#356b32");
  // The hopper's mouth, the grab bar over it, and the crew's steps.
  addAxisPrism(mesh, panelOutline([-1, 0.86, 1, 1.5], 0.06), "z", -3.2, -3.16, "#2a2b2d");
  // The bar runs 0.12 above the mouth, whose top edge is at 1.5.
  addCrossBar(mesh, 1.12, 1.62, -3.17, 0.04, steel(0.8));
  for (const side of bothSides) {
    addSoftBox(mesh, [side, 0.68, -3.2, 1.3 * side, 0.76, -2.9], 0.02, steel(0.75));
    // A slanting bar along each flank of the hopper. Its radius of 0.06 around x 1.26 reaches in
    // to 1.2, so it touches the side.
    addBar(mesh, [1.26 * side, 1.2, -1.75], [1.26 * side, 2.9, -2.6], 0.06, steel(0.8));
  }
  addLampPair(mesh, [0.96, 1.62, 1.1, 1.9], -3.15, tailLight, 0.02);
  addLampPair(mesh, [0.96, 2, 1.1, 2.12], -3.13, amber, 0.02);
  return mesh;
}

/**
 * Lower corners have a fixed radius of 0.08, upper ones the section's own. The last argument is
 * the same for every ring, so that rings of one solid match point for point.
 */
function sectionRing([z, halfWidth, bottom, top, topRadius]: Section) {
  return ringAt(z, [-halfWidth, bottom, halfWidth, top], 0.08, topRadius, 4);
}
