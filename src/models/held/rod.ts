// The pieces of a fishing rod. Blanks and line are one unit long: an instance's scale stretches them between two
// points.
import { ModelMesh } from "../../core/model-mesh";
import { modelParts } from "../kit/parts";
import { addPolygon, white } from "../kit/shading";
import { black, brass, darkRed, heldBar, heldBox, heldRod, reelSeat, ringMetal } from "./held-kit";

/** Half widths of the blank's segments from butt to tip, as shares of a segment's length. */
export const rodBlankThickness = [0.05, 0.043, 0.037, 0.032, 0.027, 0.023, 0.019, 0.015];

export function rodBlank(thickness: number): ModelMesh {
  const mesh = new ModelMesh();
  heldRod(mesh, 0, thickness, -0.03, 1.03, white, modelParts.tintedPitching);
  return mesh;
}

/** The ring at a joint. */
export function rodNode(): ModelMesh {
  const mesh = new ModelMesh();
  heldRod(mesh, 0, 0.066, -0.03, 0.03, white, modelParts.tintedPitching);
  return mesh;
}

export function fishingLine(): ModelMesh {
  const mesh = new ModelMesh();
  const half = 0.0016;
  // biome-ignore format: table
  const corners = [[-half, 0, -0.005], [half, 0, -0.005], [half, 0, 1.005], [-half, 0, 1.005]] as const;
  addPolygon(mesh, corners, [0, 1, 0], white, modelParts.line);
  mesh.noShadow = true;
  return mesh;
}

/** A square ring on a stem, below the blank or above it. */
export function lineGuide(mount: "hanging" | "standing"): ModelMesh {
  const mesh = new ModelMesh();
  const bar = (x0: number, x1: number, near: number, far: number, halfZ: number) => {
    const [y0, y1] = mount === "standing" ? [near, far] : [-far, -near];
    heldBox(mesh, x0, y0, -halfZ, x1, y1, halfZ, ringMetal);
  };
  const middle = 0.025;
  const outer = 0.009;
  const inner = 0.0062;
  bar(-0.0016, 0.0016, 0, 0.016, 0.004);
  bar(-outer, outer, middle - outer, middle - inner, 0.0013);
  bar(-outer, outer, middle + inner, middle + outer, 0.0013);
  bar(-outer, -inner, middle - inner, middle + inner, 0.0013);
  bar(inner, outer, middle - inner, middle + inner, 0.0013);
  return mesh;
}

export const gripKinds = ["cane", "spinning", "bait", "fly", "surf", "boat"] as const;
export type GripKind = (typeof gripKinds)[number];

const cork = "#b98f5c";

// biome-ignore format: table
const gripSections: Record<GripKind, readonly (readonly [half: number, z0: number, z1: number, colour: string])[]> = {
  cane: [[0.0135, -0.32, 0.06, "#c9a86a"], [0.015, -0.08, 0.06, "#dcd1b0"], [0.0145, -0.325, -0.315, "#8a6a3c"]],
  spinning: [
    [0.0122, -0.235, -0.222, black], [0.0126, -0.222, -0.06, cork], [0.0106, -0.06, 0.06, reelSeat],
    [0.0116, -0.066, -0.058, brass], [0.0116, 0.058, 0.066, brass], [0.0116, 0.066, 0.12, cork],
    [0.0092, 0.12, 0.14, cork], [0.0078, 0.14, 0.146, brass],
  ],
  bait: [
    [0.0118, -0.2, -0.05, black], [0.0122, -0.205, -0.198, darkRed], [0.0098, -0.05, 0.045, reelSeat],
    [0.0094, 0.045, 0.1, black], [0.0075, 0.1, 0.106, brass],
  ],
  fly: [
    [0.0106, -0.31, -0.2, "#6b4a2c"], [0.0114, -0.315, -0.305, ringMetal], [0.0114, -0.205, -0.198, ringMetal],
    [0.0118, -0.198, -0.16, cork], [0.0132, -0.16, -0.04, cork], [0.0116, -0.04, 0.02, cork],
    [0.0092, 0.02, 0.04, cork],
  ],
  surf: [
    [0.0142, -0.5, -0.085, black], [0.0148, -0.505, -0.495, "#1f3550"], [0.0122, -0.085, 0.045, reelSeat],
    [0.013, -0.09, -0.083, brass], [0.013, 0.043, 0.05, brass], [0.0132, 0.05, 0.2, black],
  ],
  boat: [
    [0.0165, -0.42, -0.31, "#b8bcc2"], [0.0162, -0.31, -0.065, black], [0.0142, -0.065, 0.085, brass],
    [0.0152, 0.085, 0.21, black],
  ],
};

export function buildRodGrip(kind: GripKind): ModelMesh {
  const mesh = new ModelMesh();
  for (const [half, z0, z1, colour] of gripSections[kind]) heldRod(mesh, 0, half, z0, z1, colour);
  // The bait rod's trigger, and the slot of the boat rod's gimbal.
  if (kind === "bait") heldBar(mesh, 0.003, -0.034, -0.009, -0.03, -0.016, reelSeat);
  if (kind === "boat") heldBar(mesh, 0.003, -0.0175, 0.0175, -0.42, -0.4, "#55595e");
  return mesh;
}
