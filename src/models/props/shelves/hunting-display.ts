// The hunting store's showpieces: a rifle for its racks, and the deer's head above them.
import { ModelMesh } from "../../../core/model-mesh";
import { type Vec3, vecAdd } from "../../../core/vec";
import { bothSides } from "../../kit/frames";
import { bothCaps, lastCap } from "../../kit/loft";
import { addAxisPrism, addConeBetween, addLoftEllipsoid, addRod } from "../../kit/lofted";
import { type Outline, roundedRectOutline } from "../../kit/outlines";
import { addAxisCylinder, addBall, addUvEllipsoid } from "../../kit/primitives";
import { type Random, randomPick } from "../../kit/variety";

const gunMetal = "#26272b";
// biome-ignore format: table
const stockOutline: Outline = [
  [-0.035, 0], [0.04, 0], [0.04, 0.03], [0.022, 0.16], [0.006, 0.3], [-0.012, 0.32], [-0.022, 0.3], [-0.02, 0.2], [-0.036, 0.06],
];
// biome-ignore format: table
const foreEndOutline: Outline = [[-0.02, 0.3], [0.012, 0.3], [0.012, 0.62], [-0.012, 0.62]];

/** A rifle that stands on its butt, with its top toward -z. */
export function addRackRifle(random: Random): ModelMesh {
  const mesh = new ModelMesh();
  // The rifles of a rack share one stream, so the draws for one decide the wood and scopes of
  // those after it.
  const wood = randomPick(random, ["#6b4026", "#7a4a2a", "#5a3a22", "#3a3a36", "#4a4f3a"]);
  // The outlines give z first and then y, and are extruded along x. The butt rests at y = 0.
  addAxisPrism(mesh, stockOutline, "x", -0.017, 0.017, wood);
  // The butt pad is 0.002 longer than the stock at front and back but 0.001 narrower at each side,
  // so no faces coincide there.
  mesh.box(-0.016, 0, -0.037, 0.016, 0.02, 0.042, "#1e1c1a");
  addAxisPrism(mesh, foreEndOutline, "x", -0.014, 0.014, wood);

  // Receiver, bolt, trigger guard and barrel.
  mesh.box(-0.013, 0.3, -0.02, 0.013, 0.43, 0.014, gunMetal);
  // The bolt's rod ends exactly where the ball of the next line is centred; move both together.
  addRod(mesh, [0.013, 0.39, 0], [0.04, 0.385, 0.01], 0.004, 5, gunMetal);
  addBall(mesh, [0.04, 0.385, 0.01], 0.008, gunMetal, 6);
  mesh.box(-0.003, 0.27, -0.02, 0.003, 0.3, 0.02, gunMetal);
  // The barrel starts at the receiver's top, runs hidden inside the fore-end up to 0.62 and tapers
  // to the muzzle at 0.94.
  addAxisCylinder(mesh, "y", [0, -0.003], 0.43, 0.94, 0.0085, 8, gunMetal, 0, lastCap, 0.0065);
  // About six rifles in ten get a scope. The draw is made either way, so the stream moves on
  // equally with or without one.
  if (random() < 0.6) addScope(mesh);
  return mesh;
}

function addScope(mesh: ModelMesh): void {
  // All sections share an axis at z = -0.042, above the receiver's top side at -0.02. Neighbours
  // meet at 0.35 and 0.53 with the same radius, 0.014, so the tube has no step.
  const addSection = (from: number, to: number, radius: number, endRadius: number) =>
    addAxisCylinder(mesh, "y", [0, -0.042], from, to, radius, 8, gunMetal, 0, bothCaps, endRadius);
  addSection(0.31, 0.35, 0.021, 0.014);
  addSection(0.35, 0.53, 0.014, 0.014);
  addSection(0.53, 0.58, 0.014, 0.022);
  // Each mount reaches from inside the tube, whose near side is at -0.028, down to -0.015, which
  // bridges the gap to the rifle.
  for (const y of [0.38, 0.5]) mesh.box(-0.006, y, -0.03, 0.006, y + 0.015, -0.015, gunMetal);
}

const coat = "#7a5a3a";
const darkCoat = "#5a4128";
const paleCoat = "#cdb898";
const black = "#141210";
const antler = "#d8c8a4";
// biome-ignore format: table
const antlerBeam: readonly Vec3[] = [[0.03, 0.12, 0.16], [0.08, 0.2, 0.13], [0.14, 0.27, 0.15], [0.16, 0.34, 0.2], [0.13, 0.4, 0.25]];
/**
 * One rise for each inner point of antlerBeam; its root and tip carry no tine.
 */
const tineHeights = [0.1, 0.12, 0.08];

/** A deer's head on a plaque that hangs on a wall at `z` and looks toward +z. */
export function addTrophyHead(mesh: ModelMesh, x: number, y: number, z: number): void {
  // Everything on the head is placed by offsets from the wall point. The plaque takes up the first
  // 0.04 of z, and the neck starts inside it so that no gap shows.
  const at = (dx: number, dy: number, dz: number): Vec3 => [x + dx, y + dy, z + dz];
  addAxisPrism(
    mesh,
    roundedRectOutline(x - 0.14, y - 0.2, x + 0.14, y + 0.16, 0.08, 0.1),
    "z",
    z,
    z + 0.035,
    "#3d2616",
  );
  // The panel is 0.02 smaller than the plaque on every side and starts on its front face, leaving
  // a raised border of 0.005.
  const panel = roundedRectOutline(x - 0.12, y - 0.18, x + 0.12, y + 0.14, 0.07, 0.09);
  addAxisPrism(mesh, panel, "z", z + 0.035, z + 0.04, "#5a3a22");

  // Neck, head, muzzle, nose, chin and throat.
  addLoftEllipsoid(mesh, at(0, -0.05, 0.11), 0.085, 0.13, 0.08, 12, coat);
  addLoftEllipsoid(mesh, at(0, 0.07, 0.18), 0.058, 0.064, 0.075, 12, coat);
  addLoftEllipsoid(mesh, at(0, 0.035, 0.27), 0.034, 0.034, 0.055, 10, darkCoat);
  addUvEllipsoid(mesh, at(0, 0.045, 0.322), 0.016, 0.012, 0.01, 8, 5, black);
  addLoftEllipsoid(mesh, at(0, 0, 0.26), 0.03, 0.012, 0.04, 8, paleCoat);
  addLoftEllipsoid(mesh, at(0, -0.1, 0.17), 0.045, 0.03, 0.02, 8, paleCoat);

  for (const side of bothSides) {
    addBall(mesh, at(0.045 * side, 0.09, 0.215), 0.009, black, 6);
    addLoftEllipsoid(mesh, at(0.085 * side, 0.13, 0.15), 0.045, 0.02, 0.014, 8, darkCoat);
    // Mirroring changes only dx, so both antlers have the same height and depth.
    const beam = antlerBeam.map(([dx, dy, dz]) => at(dx * side, dy, dz));
    for (let k = 0; k < beam.length - 1; k++) {
      // Each cone starts with the radius at which the one before ended: 0.013 to 0.011, then 0.011
      // to 0.009, down to 0.005 at the tip.
      addConeBetween(mesh, beam[k], beam[k + 1], 0.013 - 0.002 * k, 0.011 - 0.002 * k, 6, antler);
    }
    tineHeights.forEach((rise, k) => {
      // `k + 1` skips the root. The tine leans 0.01 back toward the middle of the head, whichever
      // side it is on.
      addConeBetween(mesh, beam[k + 1], vecAdd(beam[k + 1], [-0.01 * side, rise, 0.02]), 0.008, 0.003, 5, antler);
    });
  }
}
