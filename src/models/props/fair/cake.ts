// A birthday cake on its stand. The instance's tint is the light of its flames.

import { palette } from "../../../core/colour";
import { pickWrapped, twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { polarPoint } from "../../kit/frames";
import { lastCap, noCaps } from "../../kit/loft";
import type { Profile } from "../../kit/lofted";
import { addSmoothLathe, addTube } from "../../kit/lofted";
import { appendMesh } from "../../kit/mesh-edits";
import { sampleAlong } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addAxisCylinder, addLathe, addUvEllipsoid } from "../../kit/primitives";
import type { Colour } from "../../kit/shading";

const cakeStyles = [
  { icing: "#f4efe6", piping: "#e88aa6" },
  { icing: "#5b3523", piping: "#efe2c8" },
];
const candleColours = palette("#f2d14b #6fb4e8 #e86f8f #8fd17a");
const cakeRadius = 0.15;
const cakeTop = 0.165;

// biome-ignore format: table
const standProfile: Profile = [[0.07, 0], [0.066, 0.008], [0.024, 0.016], [0.022, 0.03], [0.19, 0.036], [0.205, 0.046], [0.19, 0.045], [0, 0.044]];
// biome-ignore format: table
const cakeProfile: Profile = [[0.15, 0.045], [0.153, 0.1], [0.15, 0.152], [0.146, 0.161], [0.136, cakeTop], [0.12, cakeTop]];

export function buildCake(candles: number, style: number): ModelMesh {
  const mesh = new ModelMesh();
  const { icing, piping } = cakeStyles[style];
  addLathe(mesh, 0, 0, standProfile, 24, "#e6e8ea");
  addSmoothLathe(mesh, 0, 0, cakeProfile, 24, icing, 0, lastCap);
  addPiping(mesh, piping);
  const circle = (candles > 8 ? 0.72 : 0.6) * cakeRadius;
  for (let candle = 0; candle < candles; candle++) {
    const [x, , z] = polarPoint((twoPi * candle) / candles + 0.3, circle, 0);
    const tip = cakeTop + 0.075;
    addAxisCylinder(mesh, "y", [x, z], cakeTop, tip, 0.0065, 6, pickWrapped(candleColours, candle), 0, lastCap);
    addAxisCylinder(mesh, "y", [x, z], tip, tip + 0.008, 0.001, 3, "#2a2420", 0, noCaps);
    addUvEllipsoid(mesh, [x, tip + 0.02, z], 0.008, 0.016, 0.008, 6, 4, "#ffcf6a", modelParts.glow);
  }
  return mesh;
}

/** Beads round the top and the foot, and swags round the side. */
function addPiping(mesh: ModelMesh, colour: Colour): void {
  // biome-ignore format: table
  for (const [radius, y, size] of [[0.1425, cakeTop, 1], [0.153, 0.054, 1.15]]) {
    const bead = new ModelMesh();
    addUvEllipsoid(bead, [0, 0, 0], 0.014 * size, 0.011 * size, 0.014 * size, 6, 4, colour);
    for (let k = 0; k < 22; k++) appendMesh(mesh, bead, null, polarPoint((twoPi * k) / 22, radius, y));
  }
  for (let swag = 0; swag < 8; swag++) {
    const path = sampleAlong(7, (t) =>
      polarPoint((twoPi * (swag + t)) / 8, 0.153, cakeTop - 0.025 - 0.03 * Math.sin(Math.PI * t)),
    );
    addTube(mesh, path, 0.004, 4, colour, 0, noCaps);
  }
}
