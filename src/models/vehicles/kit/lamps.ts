// Vehicle lamps. Their faces glow after dark when the instance's amount says that the lights are on.
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { noCaps } from "../../kit/loft";
import { addAxisLathe, addAxisPrism, type Profile } from "../../kit/lofted";
import { modelParts } from "../../kit/parts";
import type { Colour } from "../../kit/shading";
import { chrome, headlight } from "./colours";
import { type Corners, panelOutline } from "./panels";

export const forward: Vec3 = [0, 0, 1];
export const upward: Vec3 = [0, 1, 0];

export function addRoundLamp(
  mesh: ModelMesh,
  centre: Vec3,
  radius: number,
  axis: Vec3,
  lens: Colour = headlight,
  bezel: Colour = chrome,
): void {
  const sized = (profile: Profile): Profile => profile.map(([share, along]) => [share * radius, along]);
  addAxisLathe(mesh, centre, axis, sized(bezelProfile), 16, bezel, modelParts.still, noCaps);
  addAxisLathe(mesh, centre, axis, sized(lensProfile), 16, lens, modelParts.lamp, noCaps);
}

// biome-ignore format: table
const bezelProfile: Profile = [[1.2, -0.03], [1.24, 0], [1.16, 0.02], [1.02, 0.014]];
// biome-ignore format: table
const lensProfile: Profile = [[1.02, 0.012], [0.82, 0.026], [0.45, 0.034], [0, 0.036]];

const bezelWidth = 0.018;

/** `direction` is 1 for a lamp that faces forward and -1 for one that faces back. */
function addFlatLamp(
  mesh: ModelMesh,
  face: Corners,
  z: number,
  direction: number,
  colour: Colour,
  radius = 0.03,
  bezel?: Colour,
): void {
  if (bezel) {
    const [x0, y0, x1, y1] = face;
    const larger: Corners = [x0 - bezelWidth, y0 - bezelWidth, x1 + bezelWidth, y1 + bezelWidth];
    addAxisPrism(
      mesh,
      panelOutline(larger, radius + bezelWidth),
      "z",
      z - 0.01 * direction,
      z + 0.012 * direction,
      bezel,
    );
  }
  addAxisPrism(mesh, panelOutline(face, radius), "z", z, z + 0.028 * direction, colour, modelParts.lamp);
}

/** A flat lamp on the +x side and its mirror image. It faces the nearer end of the vehicle. */
export function addLampPair(mesh: ModelMesh, face: Corners, z: number, colour: Colour, radius = 0.03, bezel?: Colour) {
  const [x0, y0, x1, y1] = face;
  addFlatLamp(mesh, face, z, Math.sign(z), colour, radius, bezel);
  addFlatLamp(mesh, [-x1, y0, -x0, y1], z, Math.sign(z), colour, radius, bezel);
}

/** An upright glowing dome. */
export function addBeacon(mesh: ModelMesh, foot: Vec3, profile: Profile, colour: Colour): void {
  addAxisLathe(mesh, foot, upward, profile, 12, colour, modelParts.lamp, noCaps);
}
