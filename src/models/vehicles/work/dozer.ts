// The yellow crawler dozer of the mine sites: a blade in front, a ripper behind.
import { twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { bothSides } from "../../kit/frames";
import { addAxisLathe, addAxisPrism, addConeBetween, addLoftEllipsoid, type Profile } from "../../kit/lofted";
import { shadeColour } from "../../kit/shading";
import { amber, blackTrim, chrome, headlight } from "../kit/colours";
import { addBeacon, addRoundLamp, forward } from "../kit/lamps";
import {
  addBar,
  addCrossBar,
  addGlassPanel,
  addSmoothSolid,
  addSoftBox,
  levelRing,
  panelOutline,
  ringAt,
  spacedFrom,
} from "../kit/panels";
import { addBlade, addTrackBelt, type TrackBelt } from "./crawler";

/**
 * Builds the dozer as a single mesh in which +z is forward, +y is up and the ground is at y = 0.
 * buildDozer makes a new ModelMesh and passes it to a helper for each group of parts, and the
 * helpers append to it in turn. Positions are absolute, so parts meet only because their numbers
 * agree across helpers: if the hull, the belt or the blade moves, what touches it must move too.
 * Paired parts come from one set of numbers with x multiplied by a side of 1 or -1.
 */
const yellow = "#e0a21c";
const dark = "#2a2b2d";
const frameGrey = "#34363a";

// biome-ignore format: table
const belt: TrackBelt = {
  zFront: 1.18, zRear: -1.18, axleY: 0.38, radius: 0.33, width: 0.5, thickness: 0.05, cleat: 0.17,
  beltColour: "#232426", cleatColour: "#3a3c3f",
};

// biome-ignore format: table
const profiles = {
  roller: [[0.12, 0], [0.12, 0.03], [0.05, 0.05]],
  idler: [[0.31, 0], [0.31, 0.03], [0.12, 0.05], [0.06, 0.07]],
  sprocket: [[0.29, 0], [0.29, 0.03], [0.16, 0.05], [0.1, 0.09]],
  beacon: [[0.07, 0], [0.07, 0.08], [0.045, 0.12], [0, 0.13]],
} satisfies Record<string, Profile>;

export function buildDozer(): ModelMesh {
  const mesh = new ModelMesh();
  mesh.reserve(24_000);
  for (const side of bothSides) addRunningGear(mesh, side);
  addSoftBox(mesh, [-0.6, 0.45, -1.45, 0.6, 1.05, 1.45], 0.06, yellow);
  addEngine(mesh);
  addCab(mesh);
  addRipper(mesh);
  addFrontBlade(mesh);
  return mesh;
}

function addRunningGear(mesh: ModelMesh, side: number): void {
  const x = 0.86 * side;
  const { zFront, zRear, axleY } = belt;
  // The lathe axis points away from the hull on either side, so one profile serves both. It starts
  // at the outer face of the track frame, 0.2 from the belt's middle.
  const addWheelFace = (y: number, z: number, profile: Profile, segments: number) =>
    addAxisLathe(mesh, [x + 0.2 * side, y, z], [side, 0, 0], profile, segments, dark);
  // The belt's radius plus its thickness, 0.33 + 0.05, equals axleY, which puts the cleats on the
  // ground. Changing one of the three sinks or lifts the track.
  addTrackBelt(mesh, x, belt);
  addSoftBox(mesh, [x - 0.2, 0.14, zRear, x + 0.2, 0.62, zFront], 0.05, frameGrey);
  // The rollers stand on the lower run of the belt: 0.17 less their radius of 0.12 is 0.05, the
  // height of the belt's inner face there.
  for (const z of [-0.8, -0.4, 0, 0.4, 0.8]) addWheelFace(0.17, z, profiles.roller, 10);
  addWheelFace(axleY, zFront, profiles.idler, 16);
  addWheelFace(axleY, zRear, profiles.sprocket, 16);
  // Eleven teeth stand evenly round the rear axle. They start inside the sprocket's rim of 0.29
  // and end at 0.34, just past the belt's inner face at 0.33, so that they seem to grip it.
  for (let tooth = 0; tooth < 11; tooth++) {
    const angle = (twoPi * tooth) / 11;
    const at = (reach: number): Vec3 => [
      x + 0.21 * side,
      axleY + reach * Math.sin(angle),
      zRear + reach * Math.cos(angle),
    ];
    addConeBetween(mesh, at(0.27), at(0.34), 0.025, 0.012, 4, dark);
  }
  // The fender must clear the cleats, whose top is at 0.38 + 0.33 + 0.05 = 0.76. Its underside is
  // at 0.78.
  addSoftBox(mesh, [0.58 * side, 0.78, -1.32, 1.14 * side, 0.84, 1.18], 0.02, yellow);
}

function addEngine(mesh: ModelMesh): void {
  // The first two rings are alike, which keeps the hood straight up to z = 1.3. The third is
  // smaller and tapers the nose. The side slats below stay within the straight part.
  const hood = [0.1, 1.3].map((z) => ringAt(z, [-0.56, 0.98, 0.56, 1.66], 0.04, 0.12));
  addSmoothSolid(mesh, [...hood, ringAt(1.56, [-0.52, 0.98, 0.52, 1.58], 0.04, 0.1)], yellow);
  addAxisPrism(mesh, panelOutline([-0.44, 1.04, 0.44, 1.5], 0.03), "z", 1.56, 1.58, dark);
  for (const y of spacedFrom(1.08, 0.06, 1.48)) addCrossBar(mesh, 0.42, y, 1.585, 0.012, shadeColour(yellow, 0.7));
  for (const side of bothSides) {
    const x = 0.565 * side;
    for (const z of spacedFrom(0.35, 0.09, 1.25)) addBar(mesh, [x, 1.2, z], [x, 1.5, z], 0.012, dark);
    addRoundLamp(mesh, [0.36 * side, 1.58, 1.52], 0.06, forward, headlight, blackTrim);
  }
  // The exhaust stack with its elbow, and the air intake under its bowl.
  addConeBetween(mesh, [0.28, 1.6, 0.85], [0.28, 2.3, 0.85], 0.055, 0.05, 8, dark);
  addBar(mesh, [0.28, 2.3, 0.85], [0.28, 2.34, 0.92], 0.05, dark);
  addBar(mesh, [-0.28, 1.62, 0.95], [-0.28, 1.9, 0.95], 0.04, dark);
  // The bowl's lowest point, 1.98 - 0.1 = 1.88, is below the pipe's end at 1.9, so no gap shows.
  addLoftEllipsoid(mesh, [-0.28, 1.98, 0.95], 0.11, 0.1, 0.11, 10, "#9aa1a8");
}

function addCab(mesh: ModelMesh): void {
  const [back, front] = [-1.25, 0.15];
  const endPane = panelOutline([-0.61, 1.42, 0.61, 2.46], 0.03, 0.05);
  const sidePane = panelOutline([-1.18, 1.42, 0.08, 2.46], 0.03, 0.05);
  addSoftBox(mesh, [-0.68, 1.04, back, 0.68, 1.4, front], 0.04, yellow);
  // Each end pane lies 0.01 inside the cab's outer face: the rear one starts at -1.24 and the
  // front one ends at 0.14.
  for (const z of [back + 0.01, front - 0.03]) addGlassPanel(mesh, endPane, "z", z, z + 0.02, 1.42, 2.52);
  for (const side of bothSides) {
    // The corner posts run from 1.36 to 2.54, into the lower cab at 1.4 and the roof at 2.52. They
    // also cover the front and rear edges of the side panes.
    for (const z of [back, front - 0.12]) {
      addSoftBox(mesh, [0.56 * side, 1.36, z, 0.68 * side, 2.54, z + 0.12], 0.02, yellow, 0, 1);
    }
    addGlassPanel(mesh, sidePane, "x", 0.65 * side, 0.67 * side, 1.42, 2.52);
    addRoundLamp(mesh, [0.5 * side, 2.58, 0.28], 0.055, [0, -0.1, 1]);
  }
  addSoftBox(mesh, [-0.78, 2.52, -1.37, 0.78, 2.64, 0.27], 0.04, yellow);
  addRoundLamp(mesh, [0, 2.58, -1.38], 0.05, [0, -0.1, -1]);
  addBeacon(mesh, [0.45, 2.64, -0.6], profiles.beacon, amber);
}

function addRipper(mesh: ModelMesh): void {
  addSoftBox(mesh, [-0.62, 0.62, -1.68, 0.62, 1.22, -1.42], 0.04, yellow);
  addSoftBox(mesh, [-0.5, 0.5, -2, 0.5, 0.66, -1.86], 0.03, yellow);
  for (const side of bothSides) {
    addBar(mesh, [0.4 * side, 0.62, -1.5], [0.4 * side, 0.6, -1.9], 0.05, yellow);
    addBar(mesh, [0.3 * side, 0.95, -1.62], [0.3 * side, 0.68, -1.92], 0.035, chrome);
  }
  const shankTop = levelRing(0.66, [-0.05, -2.01, 0.05, -1.85], 0.02);
  // The lower ring lies further back than the upper one, so the shank leans backwards. The tip
  // then points forward again and ends at y = 0.
  addSmoothSolid(mesh, [shankTop, levelRing(0.1, [-0.05, -2.07, 0.05, -1.93], 0.02)], dark);
  addConeBetween(mesh, [0, 0.12, -2], [0, 0, -1.9], 0.045, 0.02, 6, "#6d7176");
}

function addFrontBlade(mesh: ModelMesh): void {
  // zBack is 1.86 - 0.06 = 1.8. The arms, brackets and rams below are placed from it, so they
  // follow if the blade is moved along z.
  const { zBack } = addBlade(mesh, 1.32, 1.86, 0, 1.2, yellow, "#2c2d2f");
  for (const side of bothSides) {
    const x = 1.18 * side;
    const ramEnd: Vec3 = [0.66 * side, 1.12, 1.62];
    addBar(mesh, [x, 0.36, -0.2], [x, 0.36, zBack + 0.03], 0.075, yellow);
    // zBack holds only at half the blade's height, y = 0.6. At the arm's height of 0.36 the curved
    // back is near z = 1.84, while the arm ends at 1.83. The bracket, from 1.75 to 1.88, covers
    // that joint.
    addSoftBox(mesh, [x - 0.08, 0.28, zBack - 0.05, x + 0.08, 0.6, zBack + 0.08], 0.02, yellow, 0, 1);
    addBar(mesh, [0.62 * side, 1.42, 1.2], ramEnd, 0.07, yellow);
    // The rod starts where the barrel ends and keeps nearly its slope: 0.3 down over 0.42 forward,
    // then 0.14 over 0.2.
    addBar(mesh, ramEnd, [0.7 * side, 0.98, zBack + 0.02], 0.035, chrome);
  }
}
