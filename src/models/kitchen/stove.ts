// The wood-fired cook stove, without its oven door. Its fire window, vents and left hot plates glow with the
// instance's tint. It is built 0.1 m too low and then raised on its feet, so heights here are not those of `stoveParts`.
import { ModelMesh } from "../../core/model-mesh";
import { bothSides, type Vec2 } from "../kit/frames";
import { noCaps } from "../kit/loft";
import { addRod, addSmoothLathe, addTube } from "../kit/lofted";
import { raiseBase } from "../kit/mesh-edits";
import { modelParts } from "../kit/parts";
import { addAxisCylinder, addBall, addCornerBox, addLathe } from "../kit/primitives";
import { addNickelFrame, stoveColours } from "./ironwork";

const { body, dark, black, nickel, steel, flue, fire } = stoveColours;
/** The body's front face. */
const front = 0.34;
const hotPlateTop = 0.905;

export function buildStove(): ModelMesh {
  const mesh = new ModelMesh();
  addBody(mesh);
  addFirebox(mesh);
  addCooktop(mesh);
  addWarmingCabinet(mesh);
  addFlue(mesh);
  addPot(mesh, 0.21, 0.12);
  addKettle(mesh, 0.21, -0.2);
  return raiseBase(mesh);
}

function addBody(mesh: ModelMesh): void {
  for (const side of bothSides) {
    for (const z of [0.27, -0.35]) {
      const addStep = (outward: number, half: number, y0: number, y1: number, colour: string) => {
        const x = side * (0.39 + outward);
        mesh.box(x - half, y0, z - half, x + half, y1, z + half, colour);
      };
      addStep(0.02, 0.05, 0, 0.035, dark);
      addStep(0.012, 0.04, 0.035, 0.11, body);
      addStep(0, 0.035, 0.11, 0.2, body);
    }
  }
  mesh.box(-0.45, 0.19, -0.42, 0.45, 0.27, 0.35, body);
  mesh.box(-0.45, 0.24, 0.35, 0.45, 0.26, 0.356, nickel);
  mesh.box(-0.44, 0.27, -0.41, 0.44, 0.85, front, body);
  mesh.box(-0.444, 0.44, -0.414, 0.444, 0.46, front + 0.002, dark);

  // The oven's mouth and its hinge pins.
  mesh.box(-0.005, 0.305, front, 0.405, 0.795, front + 0.004, "#0c0c0e");
  for (const x of [0, 0.4]) addAxisCylinder(mesh, "x", [0.287, 0.355], x - 0.025, x + 0.025, 0.012, 8, steel);
}

function addFirebox(mesh: ModelMesh): void {
  mesh.box(-0.41, 0.5, front, -0.06, 0.81, 0.362, body);
  mesh.box(-0.385, 0.525, 0.362, -0.085, 0.785, 0.365, dark);
  mesh.box(-0.31, 0.6, 0.365, -0.15, 0.72, 0.368, fire, modelParts.glow);
  addNickelFrame(mesh, -0.322, 0.588, -0.138, 0.732, 0.365);
  mesh.box(-0.11, 0.62, 0.365, -0.092, 0.7, 0.39, nickel);

  // The ash drawer.
  mesh.box(-0.39, 0.29, front, -0.08, 0.43, 0.36, body);
  for (let vent = 0; vent < 4; vent++) {
    const x = -0.33 + 0.06 * vent;
    mesh.box(x, 0.31, 0.36, x + 0.03, 0.37, 0.362, black);
    mesh.box(x + 0.006, 0.318, 0.362, x + 0.024, 0.362, 0.364, fire, modelParts.glow);
  }
  mesh.box(-0.285, 0.392, 0.36, -0.185, 0.408, 0.382, nickel);
}

function addCooktop(mesh: ModelMesh): void {
  mesh.box(-0.475, 0.85, -0.44, 0.475, 0.895, 0.375, body);
  mesh.box(-0.475, 0.857, 0.375, 0.475, 0.888, 0.383, nickel);
  // The towel rail is level with the top: any lower, it would hide the oven's dial from a standing cook.
  addAxisCylinder(mesh, "x", [0.877, 0.445], -0.44, 0.44, 0.012, 8, nickel);
  for (const side of bothSides) addCornerBox(mesh, [0.424 * side, 0.868, 0.383], [0.438 * side, 0.886, 0.445], steel);

  for (const x of [-0.22, 0.21]) {
    const overFire = x < 0;
    for (const z of [0.12, -0.2]) {
      addAxisCylinder(
        mesh,
        "y",
        [x, z],
        0.895,
        0.899,
        0.128,
        20,
        overFire ? fire : black,
        overFire ? modelParts.glow : 0,
      );
      addAxisCylinder(mesh, "y", [x, z], 0.899, hotPlateTop - 0.001, 0.117, 20, dark);
      mesh.box(x - 0.03, 0.9, z - 0.005, x + 0.03, hotPlateTop, z + 0.005, black);
      mesh.box(x - 0.005, 0.9, z - 0.03, x + 0.005, hotPlateTop, z + 0.03, black);
    }
  }
}

function addWarmingCabinet(mesh: ModelMesh): void {
  mesh.box(-0.46, 0.895, -0.44, 0.46, 1.18, -0.39, body);
  mesh.box(-0.46, 1.04, -0.39, 0.46, 1.055, -0.35, nickel);
  mesh.box(-0.46, 1.18, -0.44, 0.46, 1.44, -0.12, body);
  mesh.box(-0.465, 1.175, -0.125, 0.465, 1.195, -0.11, nickel);
  for (const x of [-0.44, 0.01]) mesh.box(x, 1.21, -0.12, x + 0.43, 1.42, -0.108, dark);
  for (const x of [-0.07, 0.07]) addBall(mesh, [x, 1.31, -0.097], 0.015, nickel);
  mesh.box(-0.48, 1.44, -0.45, 0.48, 1.47, -0.1, dark);
  mesh.box(-0.46, 1.47, -0.44, 0.46, 1.5, -0.42, body);
}

function addFlue(mesh: ModelMesh): void {
  const centre: Vec2 = [-0.24, -0.42];
  addAxisCylinder(mesh, "y", centre, 1.44, 2.12, 0.062, 14, flue, 0, noCaps);
  for (const y of [1.47, 1.92]) addAxisCylinder(mesh, "y", centre, y, y + 0.035, 0.069, 14, dark);
  addRod(mesh, [-0.24, 1.78, -0.37], [-0.24, 1.78, -0.31], 0.006, 6, steel);
  addBall(mesh, [-0.24, 1.78, -0.305], 0.015, nickel);
  addAxisCylinder(mesh, "y", centre, 2.12, 2.2, 0.064, 14, flue);
  // The elbow, and its collar on the wall.
  addAxisCylinder(mesh, "z", [-0.24, 2.14], -0.42, -0.51, 0.058, 14, flue);
  addAxisCylinder(mesh, "z", [-0.24, 2.14], -0.488, -0.51, 0.095, 16, dark);
}

function addPot(mesh: ModelMesh, x: number, z: number): void {
  // biome-ignore format: table
  addLathe(mesh, x, z, [[0.1, hotPlateTop], [0.112, 0.925], [0.114, 1.024], [0.12, 1.034]], 20, "#2f5f93");
  // biome-ignore format: table
  addLathe(mesh, x, z, [[0.12, 1.034], [0.107, 1.028], [0.1, 0.92], [0, 0.92]], 20, "#e6e2d6");
  for (const side of bothSides)
    addCornerBox(mesh, [x + 0.112 * side, 1, z - 0.03], [x + 0.148 * side, 1.012, z + 0.03], black);
}

function addKettle(mesh: ModelMesh, x: number, z: number): void {
  const pewter = "#8a8f95";
  // biome-ignore format: table
  addSmoothLathe(mesh, x, z, [[0.078, hotPlateTop], [0.088, 0.93], [0.08, 0.975], [0.05, 1.008], [0, 1.02]], 16, pewter);
  addBall(mesh, [x, 1.028, z], 0.013, black);
  // biome-ignore format: table
  addTube(mesh, [[x + 0.07, 0.945, z], [x + 0.108, 0.958, z], [x + 0.122, 0.995, z], [x + 0.145, 1.012, z]],
    (k) => 0.018 - 0.003 * k, 7, pewter);
  // biome-ignore format: table
  addTube(mesh, [[x - 0.06, 0.99, z], [x - 0.062, 1.06, z], [x - 0.03, 1.09, z], [x + 0.03, 1.09, z], [x + 0.062, 1.06, z], [x + 0.06, 0.99, z]],
    0.006, 5, black);
}
