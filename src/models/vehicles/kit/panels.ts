// The plain shapes that vehicles are fitted out with. Corners and ends may be given in either order, so that one call
// with a side's sign on its x values serves both sides.
import { scaleRgb } from "../../../core/colour";
import { lerp } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import type { Axis, Vec2 } from "../../kit/frames";
import { bothCaps, loftRings } from "../../kit/loft";
import { addAxisPrism, addRod } from "../../kit/lofted";
import { recolourMesh } from "../../kit/mesh-edits";
import { listOf, type Outline, polygonOnAxis, type Ring, roundedRectOutline } from "../../kit/outlines";
import { type Colour, normalShade } from "../../kit/shading";
import { glassDark, glassGradient } from "./colours";

/** Two opposite corners. */
export type Box = readonly [x0: number, y0: number, z0: number, x1: number, y1: number, z1: number];

/** Two opposite corners in a plane. */
export type Corners = readonly [u0: number, v0: number, u1: number, v1: number];

/** A rectangle whose lower corners are rounded by `radius` and whose upper ones by `topRadius`. */
export function panelOutline([u0, v0, u1, v1]: Corners, radius: number, topRadius = radius, steps = 3): Vec2[] {
  const most = Math.min(Math.abs(u1 - u0), Math.abs(v1 - v0)) / 2;
  const [low, high] = [Math.min(radius, most), Math.min(topRadius, most)];
  return roundedRectOutline(Math.min(u0, u1), Math.min(v0, v1), Math.max(u0, u1), Math.max(v0, v1), low, high, steps);
}

/** `panelOutline` standing across the vehicle at `z`. */
export function ringAt(z: number, corners: Corners, radius = 0, topRadius = radius, steps = 3): Ring {
  return polygonOnAxis(panelOutline(corners, radius, topRadius, steps), "z", z);
}

/** `panelOutline` lying level at `y`; its corners are x and z. */
export function levelRing(y: number, corners: Corners, radius: number, steps = 3): Ring {
  return polygonOnAxis(panelOutline(corners, radius, radius, steps), "y", y);
}

/** A closed, smoothly shaded solid through rings. */
export function addSmoothSolid(mesh: ModelMesh, rings: readonly Ring[], colour: Colour, part = 0): void {
  loftRings(mesh, rings, colour, part, bothCaps, true);
}

/** A box with every edge rounded. */
export function addSoftBox(mesh: ModelMesh, box: Box, radius: number, colour: Colour, part = 0, steps = 2): void {
  const [x0, y0, z0] = listOf(3, (axis) => Math.min(box[axis], box[axis + 3]));
  const [x1, y1, z1] = listOf(3, (axis) => Math.max(box[axis], box[axis + 3]));
  const rounding = Math.min(radius, Math.min(x1 - x0, y1 - y0, z1 - z0) / 2 - 0.001);
  const endRings = (end: number, inward: number) =>
    listOf(steps + 1, (step) => {
      const angle = (step / steps) * (Math.PI / 2);
      const inset = rounding * (1 - Math.sin(angle));
      const z = end + inward * rounding * (1 - Math.cos(angle));
      return ringAt(z, [x0 + inset, y0 + inset, x1 - inset, y1 - inset], Math.max(0.002, rounding - inset));
    });
  addSmoothSolid(mesh, [...endRings(z0, 1), ...endRings(z1, -1).reverse()], colour, part);
}

/** A pane drawn out along an axis, which lightens from `yLow` to `yHigh`. */
export function addGlassPanel(
  mesh: ModelMesh,
  outline: Outline,
  axis: Axis,
  from: number,
  to: number,
  yLow: number,
  yHigh: number,
): void {
  const start = mesh.count;
  const glassAt = glassGradient(yLow - 0.6 * (yHigh - yLow), yHigh);
  addAxisPrism(mesh, outline, axis, from, to, glassDark);
  recolourMesh(mesh, (position, normal) => scaleRgb(glassAt(position[1]), normalShade(normal[1])), start);
}

/** A wall along the vehicle whose lower and upper edges follow two curves. */
export function addSideSlab(
  mesh: ModelMesh,
  [x0, z0, x1, z1]: Corners,
  bottom: (z: number) => number,
  top: (z: number) => number,
  colour: Colour,
  part = 0,
  steps = 24,
): void {
  const rings = listOf(steps + 1, (step) => {
    const z = lerp(z0, z1, step / steps);
    return ringAt(z, [x0, bottom(z), x1, top(z)]);
  });
  loftRings(mesh, rings, colour, part);
}

/** A level rod across the vehicle. */
export function addCrossBar(mesh: ModelMesh, halfWidth: number, y: number, z: number, radius: number, colour: Colour) {
  addBar(mesh, [-halfWidth, y, z], [halfWidth, y, z], radius, colour);
}

/** A rod with as few sides as its thickness allows. */
export function addBar(mesh: ModelMesh, a: Vec3, b: Vec3, radius: number, colour: Colour): void {
  addRod(mesh, a, b, radius, radius <= 0.012 ? 4 : radius < 0.05 ? 6 : 8, colour);
}

/** Places `step` apart, from `first` up to but without `limit`; a negative step counts down. */
export function spacedFrom(first: number, step: number, limit: number): number[] {
  return listOf(Math.ceil((limit - first) / step - 1e-9), (k) => first + k * step);
}
