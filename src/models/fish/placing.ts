// Sets fins, eyes and barbels on a body by its profile, so that they follow it when the fish is thin or plump.
// In every shape function t runs from 0 at the first root to 1 at the last.

import { clamp, lerp } from "../../core/math";
import { type Vec3, vecAdd } from "../../core/vec";
import { sampleAlong } from "../kit/outlines";
import type { FishBuilder, SolidOptions } from "./builder";
import type { FishColour } from "./kit/colours";
import { bezierPoints, type FishCurve } from "./kit/curves";
import type { FishEyeOptions } from "./parts/eye";
import type { FinOptions } from "./parts/fin";

export interface PlacedFinOptions extends FinOptions {
  /** How deep its roots lie in the body. */
  inset?: number;
  /** How far a ray of the back or the belly leans back, as a share of its height. */
  sweep?: number;
  /** The height of a tail's middle root; on the centre line unless given. */
  yc?: number;
}

export interface SurfaceEyeOptions extends FishEyeOptions {
  /** At 1 its centre is on the skin; at 0 it is sunk by its radius. */
  pop?: number;
  dx?: number;
}

/** A ray's tip, from the middle of the tail's root. `l` runs from -1 at the lowest ray to 1 at the highest. */
export type TailRay = (t: number, l: number) => readonly [back: number, up: number, side?: number];

/** A place on the flank. */
export type FlankPoint = readonly [y: number, z: number];

/** No root of a side fin lies farther from the centre line than this share of the way to the back or the belly. */
const outermostRoot = 0.95;

export function addTopFin(
  fish: FishBuilder,
  zA: number,
  zB: number,
  count: number,
  height: FishCurve,
  options: PlacedFinOptions = {},
): void {
  const { inset = 0.012, sweep = 0.45 } = options;
  const root = (t: number): Vec3 => [0, fish.topAt(lerp(zA, zB, t)) - inset, lerp(zA, zB, t)];
  addRays(fish, count, root, (t) => [0, height(t), -height(t) * sweep], options);
}

export function addBottomFin(
  fish: FishBuilder,
  zA: number,
  zB: number,
  count: number,
  depth: FishCurve,
  options: PlacedFinOptions = {},
): void {
  const { inset = 0.012, sweep = 0.5 } = options;
  const root = (t: number): Vec3 => [0, fish.botAt(lerp(zA, zB, t)) + inset, lerp(zA, zB, t)];
  addRays(fish, count, root, (t) => [0, -depth(t), -depth(t) * sweep], options);
}

export function addTailFin(
  fish: FishBuilder,
  z: number,
  halfSpan: number,
  count: number,
  ray: TailRay,
  options: PlacedFinOptions = {},
): void {
  const { yc = fish.midAt(z) } = options;
  const roots = sampleAlong(count, (t): Vec3 => [0, yc + halfSpan * (2 * t - 1), z]);
  const tips = sampleAlong(count, (t): Vec3 => {
    const [back, up, side = 0] = ray(t, 2 * t - 1);
    return [side, yc + up, z - back];
  });
  fish.fin(roots, tips, { scallop: 0.12, sub: 4, ...options });
}

/** A pair, with roots from one place to another; `tip` leads from a root to its tip. */
export function addSideFin(
  fish: FishBuilder,
  [yA, zA]: FlankPoint,
  [yB, zB]: FlankPoint,
  count: number,
  tip: (t: number) => Vec3,
  options: PlacedFinOptions = {},
): void {
  const { inset = 0.006 } = options;
  const root = (t: number): Vec3 => {
    const z = lerp(zA, zB, t);
    // A sick fish's hollow belly would leave its pelvic fins behind in the water.
    const limit = (line: number) => lerp(fish.midAt(z), line, outermostRoot);
    const y = clamp(lerp(yA, yB, t), limit(fish.botAt(z)), limit(fish.topAt(z)));
    return [fish.surfX(y, z) - inset, y, z];
  };
  addRays(fish, count, root, tip, { mirror: true, ...options });
}

/** Answers the centre of the +x eye. */
export function addSurfaceEye(
  fish: FishBuilder,
  y: number,
  z: number,
  radius: number,
  options: SurfaceEyeOptions = {},
): Vec3 {
  const { pop = 0.55, dx = 0 } = options;
  const centre: Vec3 = [fish.surfX(y, z) - radius * (1 - pop) + dx, y, z];
  fish.eye(centre, radius, options);
  return centre;
}

/** A pair, along a Bezier curve of `seg` pieces. */
export function addBarbel(
  fish: FishBuilder,
  controls: readonly Vec3[],
  startRadius: number,
  endRadius: number,
  colour: FishColour,
  { seg = 12, mirror = true, tipCol, raw }: Omit<SolidOptions, "sides"> & { seg?: number } = {},
): void {
  fish.tube(bezierPoints(controls, seg), startRadius, endRadius, colour, { sides: 6, mirror, tipCol, raw });
}

function addRays(
  fish: FishBuilder,
  count: number,
  root: (t: number) => Vec3,
  toTip: (t: number) => Vec3,
  options: FinOptions,
): void {
  const tips = sampleAlong(count, (t) => vecAdd(root(t), toTip(t)));
  fish.fin(sampleAlong(count, root), tips, options);
}
