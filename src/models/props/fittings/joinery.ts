// What counters, cabinets and bookcases are put together from. The woodwork is grey, and the instance's tint paints it.
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { bothSides } from "../../kit/frames";
import { lastCap, loftRings } from "../../kit/loft";
import { addAxisLathe, addAxisPrism, addRod } from "../../kit/lofted";
import { type Outline, polygonOnAxis, roundedRectOutline } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addCornerBox } from "../../kit/primitives";
import { grey, white } from "../../kit/shading";

export const handleColour = "#3b3632";
/** Half the width of a door or drawer; two fill a block. */
export const frontHalfWidth = 0.232;
export const frontThickness = 0.02;

export function addWoodwork(mesh: ModelMesh, from: Vec3, to: Vec3, shade: number): void {
  addCornerBox(mesh, from, to, grey(shade), modelParts.tinted);
}

/** A moulding of this (z, y) section, along x. */
export function addMoulding(mesh: ModelMesh, section: Outline, halfWidth: number, shade: number): void {
  addAxisPrism(mesh, section, "x", -halfWidth, halfWidth, grey(shade), modelParts.tinted);
}

/** A cornice that steps out by `reach` in an ogee. */
export function addCornice(mesh: ModelMesh, back: number, front: number, y0: number, y1: number, reach: number): void {
  // biome-ignore format: table
  const ogee = [[0.1, 0], [0.16, 0.25], [0.4, 0.45], [0.8, 0.6], [0.95, 0.8], [1, 0.8], [1, 1]];
  const face: Outline = ogee.map(([out, up]) => [front + out * reach, y0 + up * (y1 - y0)]);
  addMoulding(mesh, [[back, y0], ...face, [back, y1]], 0.5, 1);
}

/** A door or drawer front centred on `x`: a frame, a groove `inset` from the edge, and a raised field. */
export function addPanelFront(mesh: ModelMesh, x: number, y0: number, y1: number, z: number, inset = 0.05): void {
  const ring = (within: number, proud: number) => {
    const half = frontHalfWidth - within;
    const outline = roundedRectOutline(x - half, y0 + within, x + half, y1 - within, 0.01, 0.01, 1);
    return polygonOnAxis(outline, "z", z + proud);
  };
  const rings = [
    ring(0, 0),
    ring(0, frontThickness),
    ring(inset, frontThickness),
    ring(inset, frontThickness - 0.004),
    ring(inset + 0.014, 0.028),
  ];
  loftRings(mesh, rings, white, modelParts.tinted, lastCap);
}

/** `z` is the face that it is screwed to. */
export function addBarHandle(mesh: ModelMesh, x: number, y: number, z: number): void {
  for (const side of bothSides) {
    addRod(mesh, [x + 0.06 * side, y, z], [x + 0.06 * side, y, z + 0.026], 0.005, 5, handleColour);
  }
  addRod(mesh, [x - 0.072, y, z + 0.026], [x + 0.072, y, z + 0.026], 0.006, 6, handleColour);
}

export function addKnob(mesh: ModelMesh, x: number, y: number, z: number): void {
  // biome-ignore format: table
  addAxisLathe(mesh, [x, y, z], [0, 0, 1], [[0.01, 0], [0.006, 0.018], [0.016, 0.03], [0.009, 0.042]], 8, handleColour);
}
