// The kitchen table. Its top fills the cell, so that several make one long table.
import { ModelMesh } from "../../core/model-mesh";
import { lastCap } from "../kit/loft";
import { addAxisCylinder } from "../kit/primitives";
import { shadeColour } from "../kit/shading";

const topColour = "#a07a4a";
const legColour = "#6e4e30";

export function buildKitchenTable(): ModelMesh {
  const mesh = new ModelMesh();
  mesh.box(-0.5, 0.8, -0.5, 0.5, 0.86, 0.5, topColour);
  for (const x of [-0.25, 0, 0.25]) mesh.box(x - 0.003, 0.86, -0.5, x + 0.003, 0.861, 0.5, shadeColour(topColour, 0.6));
  mesh.box(-0.44, 0.7, -0.44, 0.44, 0.8, 0.44, "#8a6440");
  for (const x of [-0.41, 0.41]) {
    for (const z of [-0.41, 0.41]) {
      addAxisCylinder(mesh, "y", [x, z], 0, 0.7, 0.04, 10, legColour, 0, lastCap, 0.05);
      addAxisCylinder(mesh, "y", [x, z], 0.3, 0.36, 0.055, 10, legColour);
    }
  }
  return mesh;
}
