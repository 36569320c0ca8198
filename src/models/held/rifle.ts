// The scoped bolt rifle, its bolt, and the hands that hold it. The bore lies on the z axis, the muzzle toward +z.
import { ModelMesh } from "../../core/model-mesh";
import { modelParts } from "../kit/parts";
import { cuff, hand, heldBar, heldBox, heldBoxTurned, sleeve } from "./held-kit";

/** The roll of the bolt's handle in radians, from closed and down to lifted open. */
export const rifleBoltPositions = [-0.45, -0.12, 0.2, 0.52, 0.85];

const wood = "#5c3b22";
const pad = "#2a1c13";
const metal = "#30353c";
const black = "#141414";

export function buildRifle(): ModelMesh {
  const mesh = new ModelMesh();
  addWoodwork(mesh);
  addAction(mesh);
  addScope(mesh);
  return mesh;
}

function addWoodwork(mesh: ModelMesh): void {
  // Butt plate, stock and cheek piece.
  heldBar(mesh, 0.02, -0.086, 0.012, -0.3, -0.286, black);
  heldBar(mesh, 0.02, -0.082, 0.016, -0.286, -0.18, wood);
  heldBar(mesh, 0.018, -0.062, 0.016, -0.18, -0.1, wood);
  heldBar(mesh, 0.015, -0.046, 0.006, -0.1, -0.035, wood);
  heldBar(mesh, 0.015, 0.016, 0.025, -0.26, -0.12, "#6a4428");
  // Pistol grip.
  heldBar(mesh, 0.014, -0.068, -0.046, -0.078, -0.032, wood);
  heldBar(mesh, 0.014, -0.088, -0.068, -0.088, -0.046, wood);
  heldBar(mesh, 0.015, -0.092, -0.088, -0.09, -0.044, pad);
  // Fore-end.
  heldBar(mesh, 0.019, -0.046, -0.004, -0.035, 0.13, wood);
  heldBar(mesh, 0.018, -0.042, -0.004, 0.13, 0.36, wood);
  heldBar(mesh, 0.016, -0.038, -0.006, 0.36, 0.385, pad);
}

function addAction(mesh: ModelMesh): void {
  // Receiver and tang.
  heldBar(mesh, 0.0145, -0.012, 0.019, -0.045, 0.125, metal);
  heldBar(mesh, 0.008, 0, 0.009, -0.07, -0.045, metal);
  // Trigger guard, trigger and magazine plate.
  heldBar(mesh, 0.005, -0.066, -0.046, -0.02, -0.015, metal);
  heldBar(mesh, 0.005, -0.07, -0.066, -0.02, 0.062, metal);
  heldBar(mesh, 0.005, -0.066, -0.046, 0.057, 0.062, metal);
  heldBar(mesh, 0.003, -0.058, -0.044, 0.016, 0.023, metal);
  heldBar(mesh, 0.012, -0.05, -0.046, 0.068, 0.115, metal);
  // Barrel, crown and sling swivels.
  heldBar(mesh, 0.011, -0.011, 0.011, 0.125, 0.36, metal);
  heldBar(mesh, 0.0085, -0.0085, 0.0085, 0.36, 0.615, metal);
  heldBar(mesh, 0.009, -0.009, 0.009, 0.615, 0.625, black);
  heldBar(mesh, 0.004, -0.052, -0.042, 0.306, 0.314, metal);
  heldBar(mesh, 0.004, -0.092, -0.082, -0.244, -0.236, metal);
}

function addScope(mesh: ModelMesh): void {
  const axis = 0.05;
  const casing = "#2a2d31";
  const lens = "#1b3441";
  const section = (half: number, z0: number, z1: number, colour = casing) =>
    heldBar(mesh, half, axis - half, axis + half, z0, z1, colour);
  for (const z of [0, 0.1]) {
    heldBar(mesh, 0.01, 0.018, axis - 0.0135, z, z + 0.015, metal);
    section(0.017, z, z + 0.015, metal);
  }
  section(0.0135, -0.03, 0.18);
  // The elevation and windage turrets.
  heldBar(mesh, 0.009, axis + 0.0135, axis + 0.027, 0.045, 0.07, casing);
  heldBox(mesh, 0.0135, axis - 0.009, 0.045, 0.027, axis + 0.009, 0.07, casing);
  section(0.019, -0.09, -0.03);
  section(0.014, -0.092, -0.09, lens);
  section(0.018, 0.18, 0.2);
  section(0.023, 0.2, 0.265);
  section(0.019, 0.265, 0.267, lens);
}

export function buildRifleHands(): ModelMesh {
  const mesh = new ModelMesh();
  // The right hand on the grip: palm, thumb, trigger finger, cuff and sleeve.
  heldBox(mesh, -0.02, -0.094, -0.085, 0.022, -0.046, -0.03, hand);
  heldBox(mesh, -0.018, 0.006, -0.098, 0.02, 0.016, -0.08, hand);
  heldBox(mesh, -0.002, -0.057, -0.032, 0.011, -0.047, 0.021, hand);
  heldBox(mesh, -0.018, -0.118, -0.098, 0.028, -0.086, -0.036, cuff);
  heldBoxTurned(mesh, 0.05, -0.21, 0.03, 0.12, -0.13, -0.05, 0.45, sleeve);
  // The left hand under the fore-end: palm, fingers with the grooves between them, thumb, cuff and sleeve.
  heldBar(mesh, 0.022, -0.06, -0.04, 0.2, 0.29, hand);
  heldBox(mesh, 0.018, -0.046, 0.205, 0.027, -0.013, 0.285, hand);
  for (const z of [0.225, 0.245, 0.265]) heldBox(mesh, 0.026, -0.044, z - 0.001, 0.0275, -0.0125, z + 0.001, cuff);
  heldBox(mesh, -0.027, -0.046, 0.235, -0.018, -0.018, 0.28, hand);
  heldBox(mesh, -0.028, -0.086, 0.203, 0.02, -0.058, 0.287, cuff);
  heldBoxTurned(mesh, -0.045, -0.21, 0.03, 0.12, 0.205, 0.285, -0.35, sleeve);
  return mesh;
}

export function rifleBolt(roll: number): ModelMesh {
  const mesh = new ModelMesh();
  const bright = "#858b92";
  heldBar(mesh, 0.0095, -0.0095, 0.0095, -0.078, 0.03, bright);
  heldBar(mesh, 0.011, -0.011, 0.011, -0.084, -0.074, metal);
  heldBox(mesh, 0.008, -0.004, -0.036, 0.046, 0.004, -0.026, bright, modelParts.pitching, roll);
  heldBox(mesh, 0.04, -0.009, -0.04, 0.058, 0.009, -0.022, metal, modelParts.pitching, roll);
  return mesh;
}
