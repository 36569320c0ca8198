// An ear of corn, two metres long at scale 1: the cob, the husk around it, and the silk at its tip.

import type { Rgb } from "../../core/colour";
import { positivePart, sineArch, twoPi } from "../../core/math";
import type { Vec3 } from "../../core/vec";
import { rotationZ } from "../kit/frames";
import { moveVertices } from "../kit/mesh-edits";
import { shadeColour } from "../kit/shading";
import type { FruitBuilder } from "./fruit";
import { addLeaf, type LeafStyle } from "./leaves";
import { addCurveTube, addParamSurface, addPlantLathe, around, isOddSquare, type PlantMesh } from "./plant-mesh";

/** Upright, as it is picked. */
export const addEar: FruitBuilder = (mesh, { body, trim }) => {
  const kernels = (u: number, v: number) => (isOddSquare(u, v, 18, 22) ? "#f2cf4a" : "#dcb534");
  addPlantLathe(mesh, (v) => [0.3 * earOutline(v), 2 * v], [10, 7], kernels, trim);
  for (let leaf = 0; leaf < 7; leaf++) addHuskLeaf(mesh, leaf, body);
  addLooseHuskTips(mesh, body);
  addSilk(mesh, trim);
};

/** Leaning toward +x, on the shank that joins it to the stalk. */
export const addGrowingEar: FruitBuilder = (mesh, parts) => {
  const first = mesh.count;
  addEar(mesh, parts);
  moveVertices(mesh, first, rotationZ(-0.45));
  const shank = (t: number): Vec3 => [-0.38 * (1 - t) ** 2 - 0.05 * t * (1 - t), -0.42 * (1 - t), 0];
  addCurveTube(mesh, shank, (t) => 0.07 - 0.02 * t, [5, 3], husk(0.95), parts.body);
};

/** Already green: the tints of an ear are so light that on white they would leave it white in the sun. */
function husk(lightness: number): Rgb {
  return shadeColour([0.5, 0.58, 0.25], lightness);
}

function earOutline(along: number): number {
  return sineArch(0.05 + 0.9 * along, 0.5) * (1 - 0.3 * along);
}

/** The leaves differ a little in length and radius, so that they overlap; each opens at its tip. */
function addHuskLeaf(mesh: PlantMesh, leaf: number, part: number): void {
  const middle = (twoPi * leaf) / 7 + (leaf % 2 ? 0.2 : 0);
  const length = 2.05 + 0.08 * ((5 * leaf) % 3);
  const pointAt = (u: number, v: number) => {
    const radius = (0.33 + 0.025 * (leaf % 3)) * earOutline(v) + 0.06 * (positivePart(v - 0.78) / 0.22) ** 2;
    return around(middle + 1.25 * (u - 0.5), radius, length * v);
  };
  const paint = (u: number, v: number) => husk((0.74 + 0.26 * Math.abs(Math.cos(twoPi * u))) * (0.92 + 0.08 * v));
  addParamSurface(mesh, [3, 7], pointAt, paint, part, { flip: true });
}

function addLooseHuskTips(mesh: PlantMesh, part: number): void {
  const colours = { colour: husk(0.9), light: husk(1), tip: husk(0.8) };
  const style: LeafStyle = {
    shape: "lance",
    ...colours,
    part,
    pitch: 1.25,
    droop: 0.75,
    cup: 0.35,
    twist: 0.9,
    segments: 5,
  };
  for (let tip = 0; tip < 2; tip++) {
    const angle = 0.7 + Math.PI * tip;
    addLeaf(mesh, around(angle, 0.12, 1.85), angle, [1.1 + 0.3 * tip, 0.16], style);
  }
}

function addSilk(mesh: PlantMesh, part: number): void {
  for (let strand = 0; strand < 16; strand++) {
    const colour = strand % 2 ? "#8a5a2a" : "#a8723a";
    const pitch = 0.6 + 0.14 * (strand % 4);
    const style: LeafStyle = { shape: "grass", colour, part, pitch, droop: 1.4, cup: 0, twist: 0.6, segments: 2 };
    addLeaf(mesh, [0, 1.97, 0], (twoPi * strand) / 16 + 0.2 * (strand % 3), [0.55 + 0.14 * (strand % 3), 0.045], style);
  }
}
