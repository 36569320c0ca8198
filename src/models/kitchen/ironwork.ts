// The colours and trim that the stove shares with its oven door.
import type { ModelMesh } from "../../core/model-mesh";

export const stoveColours = {
  body: "#3a3c41",
  dark: "#1f2023",
  black: "#141416",
  nickel: "#c4c8cc",
  steel: "#8d9196",
  flue: "#2c2d31",
  fire: "#ffa040",
};

/** Four nickel strips just inside a rectangle on a face at `z`. */
export function addNickelFrame(mesh: ModelMesh, x0: number, y0: number, x1: number, y1: number, z: number): void {
  const width = 0.012;
  const face = z + 0.008;
  for (const y of [y0, y1 - width]) mesh.box(x0, y, z, x1, y + width, face, stoveColours.nickel);
  for (const x of [x0, x1 - width]) mesh.box(x, y0 + width, z, x + width, y1 - width, face, stoveColours.nickel);
}
