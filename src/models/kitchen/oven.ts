// The oven's moving parts: the door that drops open by the instance's amount, the dial's needle that turns by its
// phase, and the rack that slides out.
import { lerp } from "../../core/math";
import { ModelMesh } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import type { Vec2 } from "../kit/frames";
import { addRod } from "../kit/lofted";
import { raiseBase, setMeshPart, translateMesh } from "../kit/mesh-edits";
import { modelParts } from "../kit/parts";
import { addAxisCylinder } from "../kit/primitives";
import { addPolygon } from "../kit/shading";
import { ovenNeedleAngles, stoveParts } from "./anchors";
import { addNickelFrame, stoveColours } from "./ironwork";

const { body, dark, nickel, steel } = stoveColours;
const dial: Vec2 = [0.2, 0.745];

/** Built in its place on the unraised stove, then moved so that its hinge is the origin. */
export function buildOvenDoor(): ModelMesh {
  const mesh = new ModelMesh();
  mesh.box(-0.02, 0.29, 0.34, 0.42, 0.81, 0.365, body);
  mesh.box(0.015, 0.325, 0.365, 0.385, 0.68, 0.367, dark);
  mesh.box(0.055, 0.365, 0.367, 0.345, 0.58, 0.373, body);
  addNickelFrame(mesh, 0.003, 0.313, 0.397, 0.692, 0.365);

  addAxisCylinder(mesh, "z", dial, 0.365, 0.378, 0.042, 18, nickel);
  addAxisCylinder(mesh, "z", dial, 0.378, 0.38, 0.034, 18, "#ece6d4");
  addDialArc(mesh, 0.62, 0.74, "#d9a520");
  addDialArc(mesh, 0.93, 1, "#b3302a");

  addAxisCylinder(mesh, "x", [0.622, 0.41], 0.06, 0.34, 0.013, 8, nickel);
  for (const x of [0.08, 0.305]) mesh.box(x, 0.614, 0.365, x + 0.015, 0.63, 0.41, steel);

  const [x, y, z] = stoveParts.door;
  return setMeshPart(translateMesh(raiseBase(mesh), -x, -y, -z), modelParts.pitching);
}

/** Marks the stretch of the dial that the needle passes between two shares of the way from cold to hot. */
function addDialArc(mesh: ModelMesh, from: number, to: number, colour: string): void {
  const point = (step: number, radius: number): Vec3 => {
    const angle = Math.PI / 2 + lerp(ovenNeedleAngles.cold, ovenNeedleAngles.hot, lerp(from, to, step / 4));
    return [dial[0] + radius * Math.cos(angle), dial[1] + radius * Math.sin(angle), 0.381];
  };
  for (let k = 0; k < 4; k++) {
    addPolygon(mesh, [point(k, 0.022), point(k, 0.031), point(k + 1, 0.031), point(k + 1, 0.022)], [0, 0, 1], colour);
  }
}

export function buildOvenNeedle(): ModelMesh {
  const mesh = new ModelMesh();
  mesh.box(-0.002, -0.005, -0.001, 0.002, 0.028, 0.001, "#1a1a1a");
  addAxisCylinder(mesh, "z", [0, 0], -0.002, 0.002, 0.0045, 8, "#1a1a1a");
  return setMeshPart(mesh, modelParts.rotor);
}

/** Its front edge is the origin. */
export function buildOvenRack(): ModelMesh {
  const mesh = new ModelMesh();
  for (const z of [0, -0.34]) addRod(mesh, [-0.19, 0, z], [0.19, 0, z], 0.005, 5, steel);
  for (let rod = 0; rod <= 9; rod++) {
    const x = -0.19 + (0.38 * rod) / 9;
    addRod(mesh, [x, 0, -0.34], [x, 0, 0], rod === 0 || rod === 9 ? 0.005 : 0.003, 5, steel);
  }
  return mesh;
}
