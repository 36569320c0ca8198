// The fire engine.
import type { ModelMesh } from "../../../core/model-mesh";
import { bothSides } from "../../kit/frames";
import { noCaps } from "../../kit/loft";
import { addAxisLathe, addRod, type Profile } from "../../kit/lofted";
import { grey } from "../../kit/shading";
import { blackTrim, chrome, headlight, steel, tailLight, warningRed } from "../kit/colours";
import { addLampPair, addRoundLamp, upward } from "../kit/lamps";
import { addBar, addCrossBar, addSoftBox, spacedFrom } from "../kit/panels";
import { buildTruckChassis, type TruckChassis } from "./chassis";

const red = "#b3221e";
const white = "#efede6";

// biome-ignore format: table
const chassis: TruckChassis = {
  cab: {
    zf: 3.05, zc: 1, w: 1.2, yb: 0.92, ys: 1.62, yr: 2.72, yt: 2.86,
    paint: red, roof: white, rocker: chrome, wheels: [{ z: 2.05, y: 0.5, ra: 0.62 }],
  },
  frame: [-0.48, 0.58, -3, 0.48, 0.9, 3],
  grille: { box: [-0.68, 1, 3.13, 0.68, 1.45, 3.155], corners: [0.05, 0.05], colour: steel(1.15) },
  bars: { y: 1.06, step: 0.06, top: 1.42, radius: 0.01, colour: chrome },
  bumper: { halfWidth: 1.26, zFace: 3.24, zEnd: 2.9, cornerR: 0.12, y: 0.84, height: 0.24, depth: 0.09 },
  bumperColour: chrome,
  wheels: { radius: 0.5, width: 0.32, frontZ: 2.05, rearZ: [-1.6], x: [1, 1.02, 0.68], rimColour: chrome },
};

// biome-ignore format: table
const lockers = [[0, 0.77], [-1, -0.12], [-2.9, -1.95]];
// biome-ignore format: table
const reelProfile: Profile = [[0.3, 0], [0.3, 0.04], [0.18, 0.05], [0.18, 0.2], [0.3, 0.21], [0.3, 0.25]];

/**
 * Adds the body and its equipment to the common chassis. The body's top at 2.45, sides at 1.22 and
 * back at -3.05 are repeated as plain numbers in the helpers and lamp positions, so resizing the
 * box means moving those too.
 */
export function buildFireTruck(): ModelMesh {
  const mesh = buildTruckChassis(chassis);
  // Both front pairs lie at 3.135, the face of the cab's front panel: zf 3.05 + 0.085.
  addLampPair(mesh, [0.76, 1.12, 1.08, 1.34], 3.135, headlight, 0.04, chrome);
  addLampPair(mesh, [0.8, 1.62, 1.06, 1.74], 3.135, warningRed, 0.02, chrome);
  addLightBar(mesh);
  addSoftBox(mesh, [-1.22, 0.9, -3.05, 1.22, 2.45, 0.92], 0.07, red);
  for (const side of bothSides) addSideEquipment(mesh, side);
  addRoofEquipment(mesh);
  addLampPair(mesh, [0.86, 1.92, 1.12, 2.2], -3.07, tailLight);
  addLampPair(mesh, [0.86, 2.26, 1.12, 2.38], -3.07, warningRed, 0.02);
  addSoftBox(mesh, [-1.15, 0.6, -3.35, 1.15, 0.74, -3.03], 0.03, steel(0.8));
  return mesh;
}

/** Its blocks are not lamps: they stay dark when the headlights are on. */
function addLightBar(mesh: ModelMesh): void {
  addSoftBox(mesh, [-0.92, 2.88, 2.48, 0.92, 3, 2.72], 0.03, blackTrim);
  for (let block = 0; block < 6; block++) {
    // Blocks are 0.26 wide at a pitch of 0.295, which leaves gaps of 0.035. The sixth ends at
    // 0.855, inside the bar's 0.92.
    const x = -0.88 + 0.295 * block;
    addSoftBox(mesh, [x, 2.95, 2.5, x + 0.26, 3.08, 2.7], 0.04, block % 2 === 0 ? warningRed : grey(1.5));
  }
}

/** The stripe, the lockers and the pump panel. */
function addSideEquipment(mesh: ModelMesh, side: number): void {
  // The body's wall is at 1.22, so fittings start 0.02 inside it and stand about as far out.
  const inner = 1.2 * side;
  const outer = 1.24 * side;
  addSoftBox(mesh, [inner, 1.5, -2.95, 1.235 * side, 1.6, 0.82], 0.01, white, 0, 1);
  // Each pair gives the z of a locker's back and front edge, the back one first.
  for (const [back, front] of lockers) {
    addSoftBox(mesh, [inner, 1.66, back, outer, 2.36, front], 0.012, steel(1.05), 0, 1);
    // Eight slats, from 1.74 to 2.3. They are centred on the locker's face, so half of each stands
    // out, and they stop 0.04 short of either edge.
    for (const y of spacedFrom(1.74, 0.08, 2.33)) {
      addBar(mesh, [outer, y, back + 0.04], [outer, y, front - 0.04], 0.008, steel(0.85));
    }
  }
  // The pump panel fits over the rear axle at z -1.6 and ends at 1.44, under the stripe that
  // starts at 1.5.
  addSoftBox(mesh, [inner, 0.98, -1.92, outer, 1.44, -1.06], 0.012, steel(0.6), 0, 1);
  // The lamp builder serves here for three dull round fittings; the direction [side, 0, 0] turns
  // them outward on either side.
  for (const z of [-1.25, -1.5, -1.75]) addRoundLamp(mesh, [outer, 1.22, z], 0.06, [side, 0, 0], steel(0.4));
}

/** The ladder and the hose reel. */
function addRoofEquipment(mesh: ModelMesh): void {
  for (const x of [-0.42, 0.42]) {
    addBar(mesh, [x, 2.72, 0.7], [x, 2.72, -2.9], 0.035, steel(1.1));
    // Two posts under each rail carry the ladder from the body's roof at 2.45.
    for (const z of [0.4, -2.6]) addBar(mesh, [x, 2.45, z], [x, 2.7, z], 0.03, blackTrim);
  }
  // The negative step walks backward from 0.6 and gives 11 rungs, the last at -2.6. Their
  // half-width of 0.42 is the distance of the rails from the middle.
  for (const z of spacedFrom(0.6, -0.32, -2.9)) addCrossBar(mesh, 0.42, 2.72, z, 0.02, steel(1.1));
  // The profile is turned about an upright axis: two flanges of radius 0.3 with a core of 0.18
  // between them.
  addAxisLathe(mesh, [-0.6, 2.45, -2.4], upward, reelProfile, 14, chrome, 0, noCaps);
  // The wound hose fills the space between the flanges, 2.49 to 2.65, and stays 0.01 inside their
  // rims.
  addRod(mesh, [-0.6, 2.49, -2.4], [-0.6, 2.65, -2.4], 0.29, 14, "#c9b27a");
}
