// The fists and sleeves that hold a fishing rod.
import { ModelMesh } from "../../core/model-mesh";
import { cuff, hand, heldBox, heldBoxTurned, knuckles, octagonHalves, sleeve } from "./held-kit";

type Hand = "right" | "left";
type Prism = readonly [cx: number, cy: number, radius: number, z0: number, z1: number, colour: string];

/** Palm, fingers, thumb, wrist and cuff. The left fist, which holds the crank's knob, is smaller. */
// biome-ignore format: table
const fists: Record<Hand, readonly Prism[]> = {
  right: [
    [0, 0, 0.029, -0.044, 0.033, knuckles],
    [0, 0, 0.033, -0.044, -0.025, hand],
    [0, 0, 0.033, -0.023, -0.006, hand],
    [0, 0, 0.033, -0.004, 0.013, hand],
    [0, 0, 0.033, 0.015, 0.032, hand],
    [0.004, 0.03, 0.009, -0.012, 0.046, hand],
    [0, -0.004, 0.034, -0.062, -0.04, hand],
    [0, -0.02, 0.031, -0.095, -0.056, cuff],
  ],
  left: [
    [0, -0.002, 0.017, -0.017, 0.017, knuckles],
    [0, 0, 0.02, -0.017, -0.007, hand],
    [0, 0, 0.02, -0.005, 0.005, hand],
    [0, 0, 0.02, 0.007, 0.017, hand],
    [0, 0.021, 0.007, -0.008, 0.012, hand],
    [0, -0.032, 0.02, -0.02, 0.018, cuff],
  ],
};

/**
 * Turns each row of the table into three overlapping boxes with the same centre, depth and colour.
 * Together they pass for an octagonal prism: a radius of 0.033 gives half sizes of 0.033 by
 * 0.0142, the same turned upright, and a square of 0.0244.
 */
export function buildFist(which: Hand): ModelMesh {
  const mesh = new ModelMesh();
  for (const [cx, cy, radius, z0, z1, colour] of fists[which]) {
    for (const [a, b] of octagonHalves(radius, 0.43, 0.74))
      heldBox(mesh, cx - a, cy - b, z0, cx + a, cy + b, z1, colour);
  }
  return mesh;
}

export function sleeveModel(which: Hand): ModelMesh {
  const mesh = new ModelMesh();
  // A positive angle swings the sleeve's lower end to the holder's right. For the right arm that
  // end lies near x 0.107, y -0.257, and the upper end near x -0.007, y -0.023, close behind the
  // fist.
  const [x, angle] = which === "right" ? [0.05, 0.45] : [-0.045, -0.4];
  heldBoxTurned(mesh, x, -0.14, 0.03, 0.13, -0.05, 0.03, angle, sleeve);
  return mesh;
}
