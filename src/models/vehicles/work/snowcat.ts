// The ski lodge's red piste groomer: a blade in front, a tiller behind.
import { ModelMesh } from "../../../core/model-mesh";
import { type Vec3, vecCross } from "../../../core/vec";
import { bothSides, pathTangent } from "../../kit/frames";
import { bothCaps, loftRings } from "../../kit/loft";
import { addAxisLathe, addStrap, type Profile } from "../../kit/lofted";
import { setMeshPart } from "../../kit/mesh-edits";
import { modelParts } from "../../kit/parts";
import { shadeColour } from "../../kit/shading";
import { bodyPaint, loftBody } from "../kit/body";
import { bodySections, type SectionRow } from "../kit/body-section";
import {
  amber,
  blackTrim,
  chrome,
  fixedFinish,
  glassGradient,
  headlight,
  rubber,
  steel,
  tailLight,
} from "../kit/colours";
import { addMirror } from "../kit/fittings";
import { addBeacon, addLampPair, addRoundLamp, upward } from "../kit/lamps";
import { addBar, addCrossBar, addSoftBox, ringAt, spacedFrom } from "../kit/panels";
import { addWheel } from "../kit/wheel";
import { across, addBlade, addTrackBelt, type TrackBelt } from "./crawler";

/**
 * Builds the groomer as one mesh with +z forward and the ground at y = 0. The order in
 * buildSnowcat matters at one point: the running gear goes in first and is marked as still before
 * the hull, the cab and the tools are added. The helpers share the mesh and the belt's measures,
 * and otherwise rely on absolute positions that agree with each other. The blade's mountings are
 * the exception, since they are placed from the depth that addBlade returns.
 */
const red = "#b8302a";
const dark = "#2b2d30";

// biome-ignore format: table
const belt: TrackBelt = {
  zFront: 1.22, zRear: -1.52, axleY: 0.49, radius: 0.44, width: 0.74, thickness: 0.05, cleat: 0.16,
  beltColour: "#202224", cleatColour: "#8e9399",
};

// biome-ignore format: table
const cabSections: readonly SectionRow[] = [
  [1.66, 0.8, 1.06, 1.34, 1.38, 1.38, 1.42, 0, "body"],
  [1.58, 0.86, 1.06, 1.4, 1.44, 1.44, 1.5, 0, "ws"],
  [1.16, 0.86, 1.06, 1.4, 1.44, 2.36, 2.48, 0.06, "cab"],
  [0.42, 0.86, 1.06, 1.4, 1.44, 2.38, 2.5, 0.06, "pil"],
  [0.32, 0.86, 1.06, 1.4, 1.44, 2.38, 2.5, 0.06, "cab"],
  [-0.14, 0.86, 1.06, 1.4, 1.44, 2.36, 2.48, 0.06, "rw"],
  [-0.24, 0.84, 1.06, 1.4, 1.44, 1.52, 1.6, 0.04, "body"],
];

// biome-ignore format: table
const beaconBase: Profile = [[0.1, 0], [0.1, 0.03], [0.085, 0.04]];
// biome-ignore format: table
const beaconDome: Profile = [[0.075, 0], [0.075, 0.1], [0.05, 0.15], [0, 0.16]];
// biome-ignore format: table
const tillerDrum: Profile = [[0.3, 0], [0.32, 0.03], [0.32, 2.81], [0.3, 2.84]];
// biome-ignore format: table
const finisherMat: readonly Vec3[] = [[0, 0.62, -2.97], [0, 0.3, -3.06], [0, 0.06, -3.2], [0, 0.02, -3.5]];

export function buildSnowcat(): ModelMesh {
  const mesh = new ModelMesh();
  mesh.reserve(46_000);
  // Only the running gear may be in the mesh when the part is set below. Set any later, it would
  // also take in the hull and the cab.
  for (const side of bothSides) addRunningGear(mesh, side);
  // The belts cannot move, so the wheels in them must not.
  setMeshPart(mesh, modelParts.still);
  addHull(mesh);
  addCab(mesh);
  addCabLights(mesh);
  addFrontBlade(mesh);
  addTiller(mesh);
  return mesh;
}

function addRunningGear(mesh: ModelMesh, side: number): void {
  const x = 0.98 * side;
  addTrackBelt(mesh, x, belt);
  // The end wheels share the belt's axles, and their radius of 0.42 leaves 0.02 to its inner face
  // at 0.44. The smaller wheels between them reach down to 0.36 - 0.3 = 0.06, just above the lower
  // run at 0.05.
  for (const z of [belt.zFront, belt.zRear]) addWheel(mesh, [x, belt.axleY, z], side, 0.42, 0.62, "steel");
  for (const z of [-0.85, -0.25, 0.35, 0.85]) addWheel(mesh, [x, 0.36, z], side, 0.3, 0.62, "steel");
  addSoftBox(mesh, [x - 0.3, 0.4, belt.zRear, x + 0.3, 0.6, belt.zFront], 0.04, dark);
}

function addHull(mesh: ModelMesh): void {
  addSoftBox(mesh, [-0.72, 0.42, -1.95, 0.72, 1.12, 1.72], 0.08, red);
  for (const side of bothSides) {
    // The fender, its slope in front, and the skirt under it.
    addSoftBox(mesh, [0.55 * side, 0.98, -1.98, 1.37 * side, 1.06, 1.62], 0.03, red);
    // This ring repeats the fender's cross-section at the z where the fender ends, so the slope
    // carries on without a step. If the fender's box changes, this must change with it.
    const slopeTop = ringAt(1.62, [0.55 * side, 0.98, 1.37 * side, 1.06]);
    loftRings(mesh, [slopeTop, ringAt(1.98, [0.57 * side, 0.62, 1.35 * side, 0.7])], red);
    addSoftBox(mesh, [1.34 * side, 0.86, -1.95, 1.38 * side, 1, 1.6], 0.01, dark, 0, 1);
  }
  // The engine deck with its slats and its exhaust.
  addSoftBox(mesh, [-0.84, 1.04, -1.98, 0.84, 1.62, -0.26], 0.1, red);
  // The step is negative because the slats are laid from front to rear. Their centres are 0.005
  // above the deck's top at 1.62, so they stand half out of it.
  for (const z of spacedFrom(-0.55, -0.11, -1.8)) addCrossBar(mesh, 0.6, 1.625, z, 0.016, dark);
  addBar(mesh, [0.62, 1.6, -1.6], [0.62, 2.12, -1.6], 0.05, chrome);
  addBar(mesh, [0.62, 2.12, -1.6], [0.62, 2.16, -1.6], 0.06, blackTrim);
}

function addCab(mesh: ModelMesh): void {
  const black = fixedFinish(blackTrim);
  // The pillars and the trim share one black finish. The glass shades between the heights 1.45 and
  // 2.4, close to the lower and upper edges of the windows in cabSections.
  const frame = { pillar: black, cpil: black, trim: black, glass: glassGradient(1.45, 2.4) };
  const paint = bodyPaint({ ...frame, paint: fixedFinish(red), roof: fixedFinish("#ecebe4") });
  loftBody(mesh, bodySections(cabSections), [], paint, { step: 0.2 });
  for (const side of bothSides) addMirror(mesh, side, [0.88, 1.62, 1.42], blackTrim);
  for (const z of [0.1, 0.3]) addBar(mesh, [-0.86, 0.7, z], [-0.86, 1.06, z], 0.014, steel());
  for (const y of [0.78, 0.92]) addBar(mesh, [-0.86, y, 0.1], [-0.86, y, 0.3], 0.014, steel());
}

function addCabLights(mesh: ModelMesh): void {
  addSoftBox(mesh, [-0.6, 2.5, 0.95, 0.6, 2.58, 1.12], 0.02, blackTrim);
  for (const x of [-0.42, -0.14, 0.14, 0.42]) addRoundLamp(mesh, [x, 2.58, 1.12], 0.06, [0, 0.15, 1]);
  for (const x of [-0.3, 0.3]) addRoundLamp(mesh, [x, 2.55, -0.18], 0.055, [0, 0.1, -1]);
  // The base is 0.04 high, which is why the dome starts at 2.54. The two must move together.
  addAxisLathe(mesh, [0, 2.5, 0.15], upward, beaconBase, 12, blackTrim);
  addBeacon(mesh, [0, 2.54, 0.15], beaconDome, amber);
  // The headlights are set at z = 1.72, the front face of the hull's box.
  addLampPair(mesh, [0.36, 0.86, 0.62, 1], 1.72, headlight, 0.03, blackTrim);
}

function addFrontBlade(mesh: ModelMesh): void {
  // The blade's back is at 2.12 - 0.06 = 2.06 at half its height, which leaves room behind it for
  // the fender's slope, whose end is at 1.98.
  const { zBack } = addBlade(mesh, 1.5, 2.12, 0.04, 1, "#3a3d42", "#1e1f21");
  for (const side of bothSides) {
    const ramEnd: Vec3 = [0.6 * side, 0.78, zBack + 0.03];
    // The back curves forward above and below its middle. At y = 0.42 it is near z = 2.07, so an
    // arm that ends at 2.08 just enters it.
    addBar(mesh, [0.55 * side, 0.62, 1.62], [0.8 * side, 0.42, zBack + 0.02], 0.06, dark);
    addBar(mesh, [0.35 * side, 1.05, 1.68], ramEnd, 0.055, red);
    // At y = 0.72 the blade's back is near 2.084, and the rod ends at 2.11, within the blade's
    // thickness.
    addBar(mesh, ramEnd, [0.65 * side, 0.72, zBack + 0.05], 0.03, chrome);
  }
}

function addTiller(mesh: ModelMesh): void {
  addBar(mesh, [0, 0.62, -1.95], [0, 0.6, -2.38], 0.08, dark);
  addSoftBox(mesh, [-0.5, 0.5, -2.45, 0.5, 0.72, -2.3], 0.03, dark);
  // The lathe starts at x = -1.42 and the profile is 2.84 long, so the drum is centred. Its
  // underside is at 0.38 - 0.32 = 0.06, clear of the ground, and its top at 0.7 is hidden in the
  // cover.
  addAxisLathe(mesh, [-1.42, 0.38, -2.62], across, tillerDrum, 18, red, 0, bothCaps);
  addSoftBox(mesh, [-1.44, 0.6, -2.98, 1.44, 0.76, -2.26], 0.06, red);
  // The mat's path runs down and then backwards. The cross product in this order gives the side
  // that faces up and to the rear; the other order would turn the mat inside out.
  const ups = finisherMat.map((_, k) => vecCross(across, pathTangent(finisherMat, k)));
  addStrap(mesh, finisherMat, ups, across, 2.8, 0.03, rubber, 0, false, false);
  // Twenty steps of 0.13 lead from -1.3 to 1.3. The limit is slightly higher, so that rounding
  // cannot drop the last line.
  for (const x of spacedFrom(-1.3, 0.13, 1.31)) {
    addBar(mesh, [x, 0.055, -3.2], [x, 0.05, -3.48], 0.01, shadeColour(rubber, 1.5));
  }
  addLampPair(mesh, [1.1, 0.45, 1.3, 0.55], -2.985, tailLight, 0.02);
}
