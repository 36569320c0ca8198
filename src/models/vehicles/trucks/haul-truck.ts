// The mine's yellow dump truck.
import type { ModelMesh } from "../../../core/model-mesh";
import { bothSides } from "../../kit/frames";
import { loftRings } from "../../kit/loft";
import { addAxisPrism, addLoftEllipsoid, addRod } from "../../kit/lofted";
import type { Outline } from "../../kit/outlines";
import { shadeColour } from "../../kit/shading";
import { blackTrim, chrome, rubber, steel, tailLight } from "../kit/colours";
import { addLampPair, addRoundLamp, forward } from "../kit/lamps";
import { addBar, addSoftBox, ringAt } from "../kit/panels";
import { buildTruckChassis, type TruckChassis } from "./chassis";

const yellow = "#e0a52a";

// biome-ignore format: table
const chassis: TruckChassis = {
  cab: {
    zf: 3.25, zc: 0.62, w: 1.22, yb: 0.92, ys: 1.98, yr: 2.88, yt: 3, nose: { z: 1.45, y: 1.86 },
    paint: yellow, rocker: blackTrim, wheels: [{ z: 2.15, y: 0.56, ra: 0.69 }],
  },
  frame: [-0.5, 0.62, -3.35, 0.5, 0.98, 3.05],
  grille: { box: [-0.62, 1, 3.27, 0.62, 1.66, 3.325], corners: [0.06, 0.08], colour: blackTrim },
  bars: { y: 1.06, step: 0.07, top: 1.62, radius: 0.012, colour: chrome },
  bumper: { halfWidth: 1.28, zFace: 3.42, zEnd: 3.1, cornerR: 0.12, y: 0.9, height: 0.22, depth: 0.1 },
  bumperColour: steel(0.75),
  wheels: { radius: 0.56, width: 0.36, frontZ: 2.15, rearZ: [-1.25, -2.5], x: [1.06, 1.08, 0.7] },
};

/**
 * The load only adds a heap inside the walls, so both forms have the same outer length and share
 * the half-length 3.57.
 */
export function buildHaulTruck(loaded = false): ModelMesh {
  const mesh = buildTruckChassis(chassis);
  addRod(mesh, [-1.05, 1.5, 0.45], [-1.05, 3.45, 0.45], 0.075, 10, chrome);
  for (const side of bothSides) {
    addRoundLamp(mesh, [0.92 * side, 1.56, 3.3], 0.11, forward);
    // Fuel tank, step and mud flaps.
    addRod(mesh, [0.95 * side, 1.08, 0.3], [0.95 * side, 1.08, -0.6], 0.25, 14, side > 0 ? steel(1.1) : chrome);
    addSoftBox(mesh, [side, 0.62, 1, 1.32 * side, 0.7, 1.4], 0.02, blackTrim);
    // One flap hangs behind the front wheel, whose rear edge is at 2.15 - 0.56 = 1.59; the other
    // hangs between the two rear axles.
    for (const z of [-1.97, 1.45])
      addSoftBox(mesh, [side, 0.32, z - 0.02, 1.28 * side, 1, z + 0.02], 0.01, rubber, 0, 1);
  }
  // The tail lamps sit 0.02 behind the end of the frame at -3.35.
  addLampPair(mesh, [0.7, 0.98, 1, 1.16], -3.37, tailLight);
  addDumpBody(mesh);
  if (loaded) {
    // Seven waves round the heap scale it between 0.84 and 1. The factor never passes 1, so the
    // radii below are true limits.
    const lumps = (angle: number) => 0.92 + 0.08 * Math.sin(7 * angle);
    // The heap is centred between the front wall at 0.48 and the tailgate at -3.43. It spans z
    // 0.38 to -3.33 and 1.235 to either side, within walls that stand about 1.29 out at that
    // height.
    addLoftEllipsoid(mesh, [0, 2.65, -1.475], 1.235, 0.45, 1.8565, 18, "#1b1b1c", 0, lumps);
  }
  return mesh;
}

function addDumpBody(mesh: ModelMesh): void {
  for (const side of bothSides) {
    // biome-ignore format: table
    const wall: Outline = [[1.18 * side, 1.3], [1.25 * side, 1.3], [1.37 * side, 2.75], [1.3 * side, 2.75]];
    addAxisPrism(mesh, wall, "z", 0.5, -3.45, yellow);
    // Six ribs, from z 0.2 to -3.1. They lean out by 0.12 as the wall does, and sink slightly into
    // it along their whole length.
    for (let rib = 0; rib < 6; rib++) {
      const z = 0.2 - 0.66 * rib;
      addBar(mesh, [1.28 * side, 1.32, z], [1.4 * side, 2.69, z], 0.045, shadeColour(yellow, 0.86));
    }
    // The rail caps the wall's rim at 2.75 and overshoots both ends by 0.02.
    addBar(mesh, [1.34 * side, 2.77, 0.52], [1.34 * side, 2.77, -3.47], 0.06, shadeColour(yellow, 0.92));
  }
  // Floor, front wall, the guard over the cab, tailgate.
  addSoftBox(mesh, [-1.18, 1.16, -3.45, 1.18, 1.32, 0.5], 0.03, yellow);
  addSoftBox(mesh, [-1.35, 1.16, 0.48, 1.35, 3, 0.62], 0.04, yellow);
  // The guard starts inside the front wall and rises forward to the windscreen's foot at 1.45,
  // where its underside is at 3.11, above the cab's crown at 3.
  loftRings(mesh, [ringAt(0.6, [-1.3, 2.85, 1.3, 2.95]), ringAt(1.45, [-1.25, 3.11, 1.25, 3.19])], yellow);
  // The tailgate's back at -3.57 is the truck's furthest point, which the haul entries in
  // vehicleHalfLengths repeat.
  addSoftBox(mesh, [-1.3, 1.2, -3.57, 1.3, 2.77, -3.43], 0.04, shadeColour(yellow, 0.94));
}
