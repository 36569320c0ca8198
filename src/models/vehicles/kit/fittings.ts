// The small things on a road vehicle: bumpers, mirrors, plates, rails, handles and wipers.
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { bothSides } from "../../kit/frames";
import { firstCap } from "../../kit/loft";
import { addAxisPrism, addConeBetween, addLoftEllipsoid, addRod, addStrap, addTube } from "../../kit/lofted";
import type { Colour } from "../../kit/shading";
import { blackTrim, chrome, glassLight, steel } from "./colours";
import { upward } from "./lamps";
import { addSoftBox, panelOutline } from "./panels";

/**
 * Appends small fittings to a mesh at positions given in the vehicle's own space. Callers must
 * mind the sides: the bumper and the roof rails cover both in one call, a mirror takes an unsigned
 * x with a separate side, and a door handle takes an x that is already signed.
 */
export interface BumperShape {
  halfWidth: number;
  /** Where its face lies, and where its two ends do along the sides. */
  zFace: number;
  zEnd: number;
  cornerR: number;
  y: number;
  height: number;
  depth: number;
}

/** A band that wraps round the front or the back. */
export function addBumper(mesh: ModelMesh, shape: BumperShape, colour: Colour): void {
  const { halfWidth, zFace, zEnd, cornerR, y } = shape;
  // 1 at the front and -1 at the back. `zFace` and `zEnd` must differ, or the corner loses its
  // depth and its normals.
  const direction = Math.sign(zFace - zEnd);
  const half: Vec3[] = [[-halfWidth, y, zEnd]];
  const outward: Vec3[] = [[-1, 0, 0]];
  // Six points turn a quarter circle in steps of 18 degrees, from the flank to the face. With a
  // half-width of 0.87 and a radius of 0.22, x goes from -0.87 to -0.65. Each point needs its
  // `outward` entry at the same index.
  for (let step = 0; step <= 5; step++) {
    const cos = Math.cos((step * Math.PI) / 10);
    const sin = Math.sin((step * Math.PI) / 10);
    half.push([-halfWidth + cornerR * (1 - cos), y, zFace - direction * cornerR * (1 - sin)]);
    outward.push([-cos, 0, direction * sin]);
  }
  addStrap(mesh, withMirrorImage(half), withMirrorImage(outward), upward, shape.height, shape.depth, colour);
}

/**
 * Reversing the image keeps the path running on from -x to +x; unreversed, it would jump back to
 * the far end. Directions mirror just as points do, so this serves both lists.
 */
function withMirrorImage(half: readonly Vec3[]): Vec3[] {
  return [...half, ...half.map(([x, y, z]): Vec3 => [-x, y, z]).reverse()];
}

/** The point is where the arm leaves the body on the +x side. */
export function addMirror(mesh: ModelMesh, side: number, [x, y, z]: Vec3, colour: Colour, part = 0): void {
  const middle = side * (x + 0.1);
  // The arm starts 0.06 inside the given point, so that its root is hidden in the body.
  const armRoot: Vec3 = [side * (x - 0.06), y - 0.02, z];
  addConeBetween(mesh, armRoot, [side * (x + 0.06), y + 0.02, z - 0.04], 0.018, 0.016, 6, blackTrim);
  addLoftEllipsoid(mesh, [middle, y + 0.04, z - 0.05], 0.065, 0.055, 0.04, 12, colour, part);
  const glass = panelOutline([middle - 0.05, y, middle + 0.05, y + 0.08], 0.03);
  // Lies behind the housing's centre, toward -z, so that the glass faces the driver.
  addAxisPrism(mesh, glass, "z", z - 0.096, z - 0.088, glassLight);
}

/** A number plate; `direction` is 1 at the front and -1 at the back. */
export function addPlate(
  mesh: ModelMesh,
  y: number,
  z: number,
  direction: number,
  halfWidth = 0.17,
  halfHeight = 0.055,
) {
  const plate = panelOutline([-halfWidth, y - halfHeight, halfWidth, y + halfHeight], 0.012);
  const text = panelOutline([-0.8 * halfWidth, y - 0.35 * halfHeight, 0.8 * halfWidth, y + 0.35 * halfHeight], 0.004);
  addAxisPrism(mesh, plate, "z", z, z + 0.012 * direction, "#e9e4cf");
  // The text is a plain strip that starts where the plate's face ends and stands 0.002 proud of
  // it, which keeps the two surfaces from flickering.
  addAxisPrism(mesh, text, "z", z + 0.012 * direction, z + 0.014 * direction, "#2d3a5a");
}

export function addRoofRails(mesh: ModelMesh, halfSpan: number, y: number, zFront: number, zBack: number): void {
  for (const side of bothSides) {
    const x = side * halfSpan;
    // biome-ignore format: table
    const rail: Vec3[] = [
      [x, y - 0.03, zFront + 0.04], [x, y + 0.025, zFront - 0.06],
      [x, y + 0.025, zBack + 0.06], [x, y - 0.03, zBack - 0.04],
    ];
    addTube(mesh, rail, 0.017, 6, blackTrim);
    // Each foot is centred 0.02 in from its end of the rail and reaches 0.07 either way, so it
    // encloses the tube's lowered tip. This needs `zFront` ahead of `zBack`.
    for (const z of [zFront - 0.02, zBack + 0.02]) {
      addSoftBox(mesh, [x - 0.03, y - 0.06, z - 0.07, x + 0.03, y, z + 0.07], 0.015, blackTrim, 0, 1);
    }
  }
}

export function addDoorHandle(mesh: ModelMesh, [x, y, z]: Vec3): void {
  addRod(mesh, [x, y, z - 0.07], [x, y, z + 0.07], 0.013, 6, chrome);
}

export function addWipers(mesh: ModelMesh, y: number, z: number, span: number, lift = 0.5): void {
  // Both blades point toward +x, as a parallel pair and not as mirror images. A span of 0.85 puts
  // their pivots near -0.47 and 0.21 and their tips near -0.11 and 0.57. `lift` is an angle in
  // radians, and raises a tip by 0.04 at most for a span of any size.
  for (const x of [-0.55 * span, 0.25 * span]) {
    addRod(mesh, [x, y, z], [x + 0.42 * span, y + 0.04 * Math.sin(lift), z - 0.03], 0.008, 4, blackTrim);
  }
}

/** A tailpipe, open at its `mouth`. */
export function addExhaust(mesh: ModelMesh, root: Vec3, mouth: Vec3, radius: number): void {
  addConeBetween(mesh, root, mouth, radius, radius, 8, steel(), 0, firstCap);
}
