// Boxes in the holder's frame, whose +x is the holder's right. That is the model's -x, so these helpers mirror x.
import type { ModelMesh } from "../../core/model-mesh";
import { modelParts } from "../kit/parts";
import { asColour, type Colour } from "../kit/shading";

export const ringMetal = "#c3c7cc";
export const brass = "#b8913e";
export const black = "#1c1d20";
export const reelSeat = "#2b2b2e";
export const darkRed = "#6e1f1f";
export const sleeve = "#4b4f37";
export const hand = "#7d5c3d";
export const knuckles = "#4a3524";
export const cuff = "#5b4230";

const pitching: number = modelParts.pitching;

/** `roll` turns the box about the z axis, from the holder's right upward. */
export function heldBox(
  mesh: ModelMesh,
  x0: number,
  y0: number,
  z0: number,
  x1: number,
  y1: number,
  z1: number,
  colour: Colour,
  part = pitching,
  roll = 0,
): void {
  mesh.box(-x1, y0, z0, -x0, y1, z1, asColour(colour), part, 0, 0, 1, -roll);
}

/** A box that reaches `half` to both sides of the middle. */
export function heldBar(
  mesh: ModelMesh,
  half: number,
  y0: number,
  y1: number,
  z0: number,
  z1: number,
  colour: Colour,
): void {
  heldBox(mesh, -half, y0, z0, half, y1, z1, colour);
}

/** A box about (cx, cy), turned by `angle` about its own axis along z. */
export function heldBoxTurned(
  mesh: ModelMesh,
  cx: number,
  cy: number,
  halfX: number,
  halfY: number,
  z0: number,
  z1: number,
  angle: number,
  colour: Colour,
  part = pitching,
): void {
  // Where the centre must start for the roll about the origin to carry it to (cx, cy).
  const x = cx * Math.cos(angle) + cy * Math.sin(angle);
  const y = -cx * Math.sin(angle) + cy * Math.cos(angle);
  heldBox(mesh, x - halfX, y - halfY, z0, x + halfX, y + halfY, z1, colour, part, angle);
}

/** An eight-cornered rod along z: two square bars, an eighth of a turn apart. */
export function heldRod(
  mesh: ModelMesh,
  cy: number,
  half: number,
  z0: number,
  z1: number,
  colour: Colour,
  part = pitching,
): void {
  heldBox(mesh, -half, cy - half, z0, half, cy + half, z1, colour, part);
  heldBoxTurned(mesh, 0, cy, half, half, z0, z1, Math.PI / 4, colour, part);
}

/** An eight-cornered disc across x. */
export function heldDisc(
  mesh: ModelMesh,
  x0: number,
  x1: number,
  cy: number,
  cz: number,
  radius: number,
  colour: Colour,
): void {
  for (const [a, b] of octagonHalves(radius, 0.42, 0.72)) heldBox(mesh, x0, cy - a, cz - b, x1, cy + a, cz + b, colour);
}

/** The half sizes of three rectangles that together make a blocky octagon: a wide one, a tall one and a square. */
export function octagonHalves(radius: number, narrow: number, square: number): [number, number][] {
  // biome-ignore format: table
  return [[radius, narrow * radius], [narrow * radius, radius], [square * radius, square * radius]];
}
