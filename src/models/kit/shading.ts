// Colours as the primitives take them, and the shades that they bake in so that undersides read darker in any light.
import { hexToLinear, mixRgb, type Rgb } from "../../core/colour";
import type { ModelMesh } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";

/** A linear colour, or "#rrggbb". */
export type Colour = Rgb | string;

/** The colour of whatever takes all its colour from an instance's tint. */
export const white: Rgb = [1, 1, 1];

export function grey(level: number): Rgb {
  return [level, level, level];
}

/** Builders name the same few colours thousands of times. */
const parsedColours = new Map<string, Rgb>();

export function asColour(colour: Colour): Rgb {
  if (typeof colour !== "string") return colour;
  let linear = parsedColours.get(colour);
  if (!linear) {
    linear = hexToLinear(colour);
    parsedColours.set(colour, linear);
  }
  return linear;
}

/** The colour made darker or lighter by a factor. */
export function shadeColour(colour: Colour, factor: number): Rgb {
  const [r, g, b] = asColour(colour);
  return [r * factor, g * factor, b * factor];
}

/** From `from` at 0 to `to` at 1, in linear light. */
export function mixColours(from: Colour, to: Colour, t: number): Rgb {
  return mixRgb(asColour(from), asColour(to), t);
}

/** 1 facing up, 0.84 sideways, 0.55 facing down, and smooth between. */
export function normalShade(normalY: number): number {
  return 0.84 + (normalY >= 0 ? 0.16 : 0.29) * normalY;
}

/** The same three shades, in steps. */
export function faceShade(normalY: number): number {
  return normalY > 0.6 ? 1 : normalY < -0.6 ? 0.55 : 0.84;
}

/** Appends one vertex; unless told otherwise it is shaded by `normalShade`. */
export function addVertex(
  mesh: ModelMesh,
  point: Vec3,
  normal: Vec3,
  colour: Rgb,
  part = 0,
  shade = normalShade(normal[1]),
): void {
  mesh.shadedVert(point[0], point[1], point[2], normal[0], normal[1], normal[2], colour, shade, part);
}

/** Appends a flat convex polygon as a fan from its first corner. */
export function addPolygon(
  mesh: ModelMesh,
  corners: readonly Vec3[],
  normal: Vec3,
  colour: Colour,
  part = 0,
  shade = normalShade(normal[1]),
): void {
  const linear = asColour(colour);
  for (let k = 1; k < corners.length - 1; k++) {
    addVertex(mesh, corners[0], normal, linear, part, shade);
    addVertex(mesh, corners[k], normal, linear, part, shade);
    addVertex(mesh, corners[k + 1], normal, linear, part, shade);
  }
}

/** The corners of a quad in the order of its two triangles. */
export const quadCorners = [0, 1, 2, 0, 2, 3] as const;
