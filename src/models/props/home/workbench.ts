// The workbench, with its vice, its tool rack and the clutter of work in progress.
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { noCaps } from "../../kit/loft";
import { addAxisPrism, addRod, addRoundedBox, addTube } from "../../kit/lofted";
import { listOf } from "../../kit/outlines";
import { addBall, addPrism } from "../../kit/primitives";
import { iron } from "./materials";

const benchWoods = ["#c79e68", "#bd925c", "#cfa774"];
const legWood = "#9a7048";
const apron = "#5e4029";
const steel = "#a3a8ad";
const handleWoods = ["#c08a50", "#a0522d"];
const top = 0.9;

export function buildWorkbench(): ModelMesh {
  const mesh = new ModelMesh();
  addBench(mesh);
  addVice(mesh);
  addToolRack(mesh);
  addToolsOnTop(mesh);
  // On the lower shelf: a toolbox and a stack of boards.
  mesh.box(-0.33, 0.205, 0, 0.03, 0.33, 0.2, "#8a3a2e");
  addRoundedBox(mesh, -0.336, 0.33, -0.006, 0.036, 0.365, 0.206, "#6e2c24");
  // biome-ignore format: table
  addTube(mesh, [[-0.21, 0.36, 0.1], [-0.2, 0.395, 0.1], [-0.1, 0.395, 0.1], [-0.09, 0.36, 0.1]], 0.006, 5, iron);
  benchWoods.forEach((wood, k) => {
    mesh.box(0.12 + 0.012 * k, 0.207 + 0.026 * k, -0.3, 0.32 - 0.006 * k, 0.231 + 0.026 * k, 0.3 - 0.04 * k, wood);
  });
  return mesh;
}

function addBench(mesh: ModelMesh): void {
  for (const x of [-0.41, 0.41]) {
    for (const z of [-0.36, 0.33]) mesh.box(x - 0.04, 0, z - 0.04, x + 0.04, 0.82, z + 0.04, legWood);
    mesh.box(x - 0.025, 0.12, -0.32, x + 0.025, 0.18, 0.29, legWood);
  }
  for (const z of [-0.36, 0.33]) mesh.box(-0.37, 0.12, z - 0.025, 0.37, 0.18, z + 0.025, legWood);
  mesh.box(-0.43, 0.18, -0.38, 0.43, 0.205, 0.35, benchWoods[1]);
  mesh.box(-0.44, 0.76, -0.39, 0.44, 0.82, 0.36, apron);
  const plankEdges = [-0.44, -0.15, 0.13, 0.42];
  benchWoods.forEach((wood, k) => {
    mesh.box(-0.485, 0.82, plankEdges[k], 0.485, top, plankEdges[k + 1], wood);
  });
  mesh.box(-0.486, 0.82, -0.152, 0.486, top + 0.001, -0.148, "#3e2a1a");
  mesh.box(-0.486, 0.82, 0.129, 0.486, top + 0.001, 0.131, "#3e2a1a");
  for (const x of [-0.05, 0.12, 0.29]) mesh.box(x - 0.012, top, 0.348, x + 0.012, top + 0.001, 0.372, "#2a1f16");
}

function addVice(mesh: ModelMesh): void {
  addRoundedBox(mesh, -0.43, 0.7, 0.42, -0.19, top, 0.47, legWood);
  addRod(mesh, [-0.31, 0.79, 0.4], [-0.31, 0.79, 0.53], 0.013, 8, iron);
  addRod(mesh, [-0.395, 0.79, 0.515], [-0.225, 0.79, 0.515], 0.006, 6, steel);
  for (const x of [-0.395, -0.225]) {
    addBall(mesh, [x, 0.79, 0.515], 0.012, steel, 6);
    addRod(mesh, [x, 0.74, 0.3], [x, 0.74, 0.478], 0.007, 6, steel);
  }
}

function addToolRack(mesh: ModelMesh): void {
  mesh.box(-0.47, top, -0.45, 0.47, 1.16, -0.42, legWood);
  mesh.box(-0.42, 1.045, -0.42, 0.08, 1.06, -0.365, apron);
  for (let tool = 0; tool < 6; tool++) {
    const x = -0.37 + 0.08 * tool;
    const half = 0.006 + 0.003 * (tool % 3);
    addRod(mesh, [x, 1.06, -0.39], [x, 1.145, -0.39], 0.012, 6, handleWoods[tool % 2]);
    mesh.box(x - half, 0.95, -0.392, x + half, 1.045, -0.388, steel);
  }
  // A hammer, hung on two pegs.
  for (const x of [0.25, 0.31]) addRod(mesh, [x, 1.095, -0.42], [x, 1.095, -0.375], 0.006, 5, apron);
  addRod(mesh, [0.28, 0.92, -0.4], [0.28, 1.11, -0.4], 0.01, 6, "#b07a46");
  mesh.box(0.225, 1.102, -0.415, 0.335, 1.134, -0.385, iron);
}

function addToolsOnTop(mesh: ModelMesh): void {
  // A saw and the block that it has cut.
  // biome-ignore format: table
  addPrism(mesh, [[-0.36, -0.26], [-0.02, -0.22], [-0.02, -0.185], [-0.36, -0.17]], top, top + 0.003, steel);
  addRoundedBox(mesh, -0.45, top, -0.265, -0.35, top + 0.024, -0.165, "#8a4a2a");
  // A plane with its tote and knob.
  addRoundedBox(mesh, 0.16, top, 0.13, 0.4, top + 0.04, 0.195, "#6e4a30");
  mesh.box(0.18, top + 0.04, 0.14, 0.38, top + 0.044, 0.185, iron);
  // biome-ignore format: table
  addAxisPrism(mesh, [[0.34, 0.94], [0.375, 0.94], [0.35, 1.01], [0.315, 1.005]], "z", 0.152, 0.173, handleWoods[1]);
  addBall(mesh, [0.2, top + 0.058, 0.162], 0.017, handleWoods[1]);
  // A rule and a pencil.
  mesh.box(-0.38, top, 0.2, -0.08, top + 0.002, 0.225, steel);
  addRod(mesh, [-0.3, top + 0.005, 0.12], [-0.17, top + 0.005, 0.16], 0.005, 6, "#7a5536");
  for (let shaving = 0; shaving < 6; shaving++) {
    const x = -0.12 + ((0.37 * shaving) % 0.3);
    const z = -0.08 + ((0.53 * shaving) % 0.2);
    const curl = listOf(9, (step): Vec3 => {
      const radius = 0.012 + 0.0012 * step;
      const angle = 0.9 * step + shaving;
      return [x + radius * Math.cos(angle), top + 0.019 + radius * Math.sin(angle), z + 0.002 * step];
    });
    addTube(mesh, curl, 0.003, 3, "#e2c48e", 0, noCaps);
  }
}
