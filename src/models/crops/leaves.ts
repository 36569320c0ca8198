// Leaves and petals: one curved blade, shaped by an outline, and the ring of them that makes a flower or a calyx.
import { sineArch, twoPi } from "../../core/math";
import type { Vec3 } from "../../core/vec";
import { type Colour, mixColours, shadeColour } from "../kit/shading";
import { addParamSurface, type PlantMesh } from "./plant-mesh";

/** The share of its width that a blade has, from its base at 0 to its tip at 1. */
const leafOutlines = {
  lance: (along: number) => sineArch(along ** 0.75, 0.9),
  oval: (along: number) => sineArch(along, 0.5) * (1 - 0.15 * along),
  heart: (along: number) => sineArch(along ** 0.55, 0.8),
  round: (along: number) => sineArch(along ** 0.8, 0.5),
  grass: (along: number) => Math.min(1, 8 * along) * (1 - along),
};

/** What all leaves of a kind have in common. */
export interface LeafStyle {
  shape: keyof typeof leafOutlines;
  colour: Colour;
  /** Along the midrib; a lighter `colour` when missing. */
  light?: Colour;
  /** What the tip shades toward; `colour` when missing. */
  tip?: Colour;
  part: number;
  /** The angle above the horizontal at which it leaves its base. */
  pitch: number;
  /** How far the tip sags, as a share of the length. */
  droop: number;
  /** How far the edges curl up, as a share of the half-width. */
  cup: number;
  /** Radians about the midrib, reached at the tip. */
  twist?: number;
  /** The depth of the notches in the edge, as a share of the half-width. */
  lobes?: number;
  /** Along the blade. */
  segments: number;
}

/** Metres from base to tip, and from the midrib to the edge at its widest. */
export type LeafSize = readonly [length: number, width: number];

/** The blade runs from its base along (cos yaw, 0, sin yaw). */
export function addLeaf(mesh: PlantMesh, base: Vec3, yaw: number, [length, width]: LeafSize, style: LeafStyle): void {
  const { colour, pitch, droop, cup, twist = 0, lobes = 0, light = shadeColour(colour, 1.25), tip = colour } = style;
  const outline = leafOutlines[style.shape];
  const pointAt = (along: number, v: number): Vec3 => {
    const across = acrossBlade(v);
    const halfWidth = width * outline(along) * (1 - lobes * Math.abs(Math.sin(5 * Math.PI * along)) ** 3);
    const run = length * along * Math.cos(pitch);
    const rise = length * along * (Math.sin(pitch) - droop * along);
    const lift = halfWidth * across * (Math.sin(twist * along) + cup * across);
    return bladePoint(base, yaw, run, rise + lift, across * halfWidth * Math.cos(twist * along));
  };
  const paint = (along: number, v: number) =>
    mixColours(mixColours(light, colour, Math.min(1, 1.6 * Math.abs(acrossBlade(v)))), tip, 0.6 * along * along);
  // Both ends are points, so a blade needs two segments to be seen at all, also after low detail has halved them.
  const segments = Math.max(style.segments, mesh.lowDetail ? 3 : 2);
  addParamSurface(mesh, [segments, 2], pointAt, paint, style.part);
}

/** Equal leaves evenly around a point, the first at the angle `turn`. */
export function addRosette(
  mesh: PlantMesh,
  centre: Vec3,
  count: number,
  size: LeafSize,
  style: LeafStyle,
  turn = 0,
): void {
  for (let leaf = 0; leaf < count; leaf++) addLeaf(mesh, centre, turn + (twoPi * leaf) / count, size, style);
}

/** From one edge, 1, to the other, -1. In this direction the blade's normal points up. */
export function acrossBlade(v: number): number {
  return 1 - 2 * v;
}

/** From a blade's own frame into the model's. */
export function bladePoint([x, y, z]: Vec3, yaw: number, run: number, rise: number, side: number): Vec3 {
  const [cos, sin] = [Math.cos(yaw), Math.sin(yaw)];
  return [x + run * cos - side * sin, y + rise, z + run * sin + side * cos];
}

/** Leaves reach their full size at stage 2: 0 for a seedling, 1 from then on. */
export function leafMaturity(stage: number): number {
  return Math.min(1, stage / 2);
}
