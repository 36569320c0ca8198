// The bear: dark, heavy at the shoulder, with a tan muzzle and pale claws.

import type { Rgb } from "../../core/colour";
import { mixRgb } from "../../core/colour";
import { smoothstep } from "../../core/math";
import type { ModelMesh } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import type { BodyStation } from "../kit/body-shapes";
import { loftAnimalBody } from "../kit/body-shapes";
import { bothSides } from "../kit/frames";
import { ell, limb } from "../kit/surfaces";
import type { GrazingNeck } from "./quadruped";
import { bodyStyle, legStyle, neckStyle } from "./quadruped";
import type { TagPiece } from "./tagged-model";
import { linearColours, tagColouredModel } from "./tagged-model";

const bearNeck: GrazingNeck = { neck: [0.8, 0.5], dip: 0.9 };

// biome-ignore format: table
const bearColours = linearColours({
  fur: "#3e2b1e", back: "#54402c", dark: "#241811", muzzle: "#a3825e", nose: "#141010", claw: "#d8ccb4", eye: "#0d0a08",
});

type BearPiece = "fur" | "muzzle" | "nose" | "eye" | "leg" | "paw" | "claw";

// biome-ignore format: table
const trunk: readonly BodyStation[] = [
  [-0.87, 0.02, 0.62, 0.82], [-0.84, 0.17, 0.51, 0.94], [-0.76, 0.29, 0.45, 1], [-0.6, 0.36, 0.4, 1.04],
  [-0.35, 0.39, 0.375, 1.03], [-0.05, 0.4, 0.37, 1.04], [0.2, 0.39, 0.38, 1.1], [0.38, 0.35, 0.4, 1.12],
  [0.52, 0.27, 0.45, 1.06], [0.6, 0.03, 0.6, 0.9],
];

export function buildBear(): ModelMesh {
  return tagColouredModel<BearPiece>((mesh, tag) => {
    tag("fur", () => {
      loftAnimalBody(mesh, trunk, bodyStyle, 2.1, 18);
      ell(mesh, [0, 0.82, -0.84], [0.05, 0.05, 0.04], bodyStyle, 6, 4);
    });
    addHead(mesh, tag);
    for (const side of bothSides) addLegs(mesh, tag, side);
  }, bearColour);
}

function addHead(mesh: ModelMesh, tag: TagPiece<BearPiece>): void {
  const style = neckStyle(bearNeck);
  tag("fur", () => {
    limb(mesh, [0, 0.8, 0.48], [0, 0.86, 0.72], 0.24, 0.19, style, 11);
    ell(mesh, [0, 0.9, 0.8], [0.2, 0.175, 0.17], style, 12, 8);
    for (const side of bothSides) {
      ell(mesh, [0.11 * side, 0.84, 0.84], [0.11, 0.1, 0.11], style, 9, 6);
      ell(mesh, [0.15 * side, 1.05, 0.74], [0.055, 0.055, 0.03], style, 8, 5);
    }
  });
  tag("muzzle", () => limb(mesh, [0, 0.855, 0.9], [0, 0.805, 1.08], 0.105, 0.072, style, 10));
  tag("nose", () => ell(mesh, [0, 0.825, 1.135], [0.05, 0.035, 0.03], style, 8, 5));
  for (const side of bothSides)
    tag("eye", () => ell(mesh, [0.085 * side, 0.945, 0.935], [0.016, 0.018, 0.016], style, 6, 4));
}

function addLegs(mesh: ModelMesh, tag: TagPiece<BearPiece>, side: number): void {
  const x = 0.22 * side;
  const front = legStyle("front", side, [0.62, 0.34]);
  const hind = legStyle("hind", side, [0.75, -0.5]);
  tag("leg", () => {
    limb(mesh, [x, 0.78, 0.33], [x, 0.32, 0.38], 0.155, 0.112, front, 10);
    limb(mesh, [x, 0.32, 0.38], [x, 0.09, 0.4], 0.112, 0.1, front, 9);
    limb(mesh, [x, 0.78, -0.54], [x, 0.42, -0.45], 0.2, 0.125, hind, 10);
    limb(mesh, [x, 0.42, -0.45], [x, 0.09, -0.5], 0.115, 0.1, hind, 9);
  });
  tag("paw", () => {
    ell(mesh, [x, 0.055, 0.44], [0.115, 0.06, 0.135], front, 9, 5);
    ell(mesh, [x, 0.055, -0.46], [0.115, 0.06, 0.14], hind, 9, 5);
  });
  tag("claw", () => {
    for (const toe of [-0.06, -0.02, 0.02, 0.06]) {
      ell(mesh, [x + toe, 0.03, 0.575], [0.012, 0.012, 0.025], front, 5, 3);
      ell(mesh, [x + toe, 0.03, -0.32], [0.012, 0.012, 0.022], hind, 5, 3);
    }
  });
}

function bearColour(piece: BearPiece, [, y, z]: Vec3): Rgb {
  const { fur, back, dark, muzzle } = bearColours;
  switch (piece) {
    case "fur":
      return mixRgb(fur, back, 0.7 * smoothstep(0.9, 1.08, y));
    case "muzzle":
      return z > 1.06 ? mixRgb(muzzle, fur, 0.3) : muzzle;
    case "leg":
      return mixRgb(dark, fur, smoothstep(0.2, 0.7, y));
    case "paw":
      return dark;
    default:
      return bearColours[piece];
  }
}
