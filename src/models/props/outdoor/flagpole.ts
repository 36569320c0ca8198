// A flagpole in cells that stack, and the flag that the drawing turns to the wind on its top cell.
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { lastCap, noCaps } from "../../kit/loft";
import { addConeBetween, addSmoothLathe, type Profile } from "../../kit/lofted";
import { addBall } from "../../kit/primitives";
import { clothWhite, cord, lightSteel, steel } from "./materials";
import { addBevelBox, addCord, addSmoothGrid } from "./shapes";

const poleRadius = 0.045;

export function buildFlagpole(piece: "base" | "mid" | "top"): ModelMesh {
  const mesh = new ModelMesh();
  const isTop = piece === "top";
  const topRadius = isTop ? 0.85 * poleRadius : poleRadius;
  addConeBetween(
    mesh,
    [0, 0, 0],
    [0, isTop ? 0.82 : 1, 0],
    poleRadius,
    topRadius,
    10,
    "#c4c8cb",
    0,
    isTop ? lastCap : noCaps,
  );
  // biome-ignore format: table
  addCord(mesh, [[0.053, 0, 0.01], [0.053, isTop ? 0.78 : 1, 0.01]], 0.0045, 3, cord);
  if (piece === "base") {
    // biome-ignore format: table
    const footing: Profile = [[0.3, -0.05], [0.3, 0.1], [0.24, 0.14], [0.08, 0.15], [0.001, 0.15]];
    addSmoothLathe(mesh, 0, 0, footing, 16, "#9a9890");
    // biome-ignore format: table
    addSmoothLathe(mesh, 0, 0, [[0.07, 0.15], [0.07, 0.25], [0.045, 0.28]], 10, lightSteel);
    addBevelBox(mesh, [0.045, 0.9, 0], [0.095, 0.96, 0.03], 0.008, steel);
  }
  if (isTop) {
    // biome-ignore format: table
    addSmoothLathe(mesh, 0, 0, [[0.05, 0.8], [0.06, 0.84], [0.05, 0.86]], 10, steel, 0, lastCap);
    addBall(mesh, [0, 0.93, 0], 0.075, "#c8a24c", 12);
  }
  return mesh;
}

/** Flies toward +x, drooping and rippling more the further it is from the pole. */
export function buildFlag(): ModelMesh {
  const mesh = new ModelMesh();
  const cloth = (u: number, v: number): Vec3 => [
    0.06 + 1.5 * u,
    0.76 - 0.95 * v - 0.06 * u * u * v,
    0.07 * u * Math.sin(7.5 * u - 0.4) + 0.04 * u * Math.sin(3.1 * u + 1.3 * v),
  ];
  addSmoothGrid(mesh, cloth, 14, 6, clothWhite);
  // biome-ignore format: table
  addCord(mesh, [[0.05, 0.78, 0], [0.05, -0.21, 0]], 0.012, 4, cord);
  return mesh;
}
