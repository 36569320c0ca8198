// Bottles and jars for the fridge and the pantry, each standing on a point.
import type { ModelMesh } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import type { Vec2 } from "../kit/frames";
import { lastCap } from "../kit/loft";
import { addSmoothLathe, type Profile } from "../kit/lofted";
import { addAxisCylinder } from "../kit/primitives";

/** Shares of the radius and of the height. */
// biome-ignore format: table
const bottleShape: Profile = [[0.94, 0], [1, 0.06], [1, 0.62], [0.52, 0.86], [0.52, 1]];
// biome-ignore format: table
const jarShape: Profile = [[0.92, 0], [1, 0.1], [1.03, 0.85], [0.88, 1]];

/**
 * The cap sits on top of `height`, so the whole bottle is `height` + 0.012 tall. Its radius, 0.58
 * of the body's, just covers the neck's 0.52.
 */
export function addBottle(mesh: ModelMesh, base: Vec3, height: number, radius: number, colour: string, cap: string) {
  addVessel(mesh, base, bottleShape, height, radius, colour);
  addLid(mesh, base, height, 0.012, 0.58 * radius, cap);
}

export function addMilkBottle(mesh: ModelMesh, base: Vec3, radius = 0.036): void {
  addBottle(mesh, base, 0.2, radius, "#f6f4ee", "#3a6fb0");
}

/**
 * As with the bottle, the lid adds to `height`, here 0.018. At 0.95 of the radius it overhangs the
 * rim (0.88) but stays within the belly (1.03).
 */
export function addJar(mesh: ModelMesh, base: Vec3, height: number, radius: number, colour: string, lid: string) {
  addVessel(mesh, base, jarShape, height, radius, colour);
  addLid(mesh, base, height, 0.018, 0.95 * radius, lid);
}

/**
 * Turns the shape's shares into sizes: at height 0.2 and radius 0.036, the shoulder [0.52, 0.86]
 * comes out 0.0187 from the axis and 0.172 above the base.
 */
function addVessel(mesh: ModelMesh, [x, y, z]: Vec3, shape: Profile, height: number, radius: number, colour: string) {
  const profile = shape.map(([out, up]): Vec2 => [out * radius, y + up * height]);
  addSmoothLathe(mesh, x, z, profile, 8, colour);
}

/**
 * `at` counts up from the base point, not from y = 0.
 */
function addLid(mesh: ModelMesh, [x, y, z]: Vec3, at: number, thickness: number, radius: number, colour: string) {
  addAxisCylinder(mesh, "y", [x, z], y + at, y + at + thickness, radius, 8, colour, 0, lastCap);
}
