// Armchair, sofa and coffee tables. The upholstery is built in greys, which the instance's tint colours.
import { ModelMesh } from "../../../core/model-mesh";
import { bothCaps } from "../../kit/loft";
import { addAxisPrism, addSmoothLathe, type Profile } from "../../kit/lofted";
import { roundedRectOutline } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addAxisCylinder, addBall } from "../../kit/primitives";
import { grey } from "../../kit/shading";

const { tinted } = modelParts;

export function buildSeat(seats: 1 | 2): ModelMesh {
  const mesh = new ModelMesh();
  const left = -0.45;
  const right = seats - 0.55;
  for (const x of seats === 1 ? [left + 0.06, right - 0.06] : [left + 0.06, 0.5, right - 0.06]) {
    for (const z of [-0.37, 0.35])
      addAxisCylinder(mesh, "y", [x, z], 0, 0.085, 0.026, 8, "#4a3322", 0, bothCaps, 0.034);
  }
  // The base and the back; the outlines are (z, y).
  addAxisPrism(mesh, roundedRectOutline(-0.43, 0.08, 0.42, 0.33, 0.03, 0.04), "x", left, right, grey(0.8), tinted);
  addAxisPrism(mesh, roundedRectOutline(-0.44, 0.32, -0.24, 0.86, 0.02, 0.08), "x", left, right, grey(0.86), tinted);
  const share = (seats - 0.36) / seats;
  for (let seat = 0; seat < seats; seat++) {
    const from = -0.32 + share * seat + 0.005;
    const to = from + share - 0.01;
    addAxisPrism(mesh, roundedRectOutline(-0.2, 0.32, 0.43, 0.45, 0.03, 0.05), "x", from, to, grey(1), tinted);
    addAxisPrism(mesh, roundedRectOutline(-0.27, 0.43, -0.12, 0.8, 0.04, 0.07), "x", from, to, grey(0.95), tinted);
  }
  for (const x of [-0.46, seats - 0.68]) {
    addAxisPrism(mesh, roundedRectOutline(x, 0.3, x + 0.14, 0.63, 0.015, 0.065), "z", -0.43, 0.42, grey(0.88), tinted);
    const front = roundedRectOutline(x + 0.012, 0.312, x + 0.128, 0.618, 0.012, 0.055);
    addAxisPrism(mesh, front, "z", 0.42, 0.44, grey(0.8), tinted);
  }
  return mesh;
}

// biome-ignore format: table
const tableLeg: Profile = [
  [0.016, 0], [0.024, 0.02], [0.018, 0.08], [0.026, 0.16], [0.02, 0.26], [0.03, 0.33], [0.03, 0.36],
];
// biome-ignore format: table
const bowl: Profile = [[0, 0.41], [0.04, 0.41], [0.07, 0.43], [0.085, 0.46], [0.08, 0.462], [0.064, 0.435], [0, 0.42]];

export function buildCoffeeTable(cells: 1 | 2): ModelMesh {
  const mesh = new ModelMesh();
  const left = -0.4;
  const right = cells - 0.6;
  const middle = (left + right) / 2;
  const legWood = "#6e4b33";
  addAxisPrism(mesh, roundedRectOutline(left, -0.27, right, 0.27, 0.06), "y", 0.36, 0.41, "#7d5639");
  for (const x of [left + 0.07, right - 0.07]) {
    for (const z of [-0.2, 0.2]) addSmoothLathe(mesh, x, z, tableLeg, 8, legWood);
  }
  mesh.box(left + 0.07, 0.1, -0.2, right - 0.07, 0.12, 0.2, legWood);

  const booksX = middle - 0.12 - 0.3 * (cells - 1);
  addBooks(mesh, booksX, 0.12, ["#7a2a26", "#24364f", "#2f4a33"]);
  addBooks(mesh, booksX, 0.41, ["#24364f", "#b08a3a"]);
  const bowlX = middle + 0.16 + 0.25 * (cells - 1);
  addSmoothLathe(mesh, bowlX, 0.02, bowl, 14, "#3f6e8f");
  ["#c0392b", "#d4a020", "#8db33a"].forEach((colour, fruit) => {
    addBall(mesh, [bowlX + 0.026 * Math.cos(2.1 * fruit), 0.45, 0.02 + 0.026 * Math.sin(2.1 * fruit)], 0.022, colour);
  });
  return mesh;
}

function addBooks(mesh: ModelMesh, x: number, y: number, covers: readonly string[]): void {
  covers.forEach((cover, k) => {
    const half = 0.11 - 0.012 * k;
    const shift = 0.01 * (k % 2);
    mesh.box(x - half + shift, y + 0.028 * k, -0.7 * half, x + half + shift, y + 0.028 * (k + 1), 0.7 * half, cover);
  });
}
