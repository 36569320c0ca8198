// A black saloon of another age: a long, narrow bonnet between swept fenders, and a great deal of chrome.

import { lerp, twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import type { Vec2 } from "../../kit/frames";
import { bothSides, pathTangent } from "../../kit/frames";
import { addAxisLathe, addAxisPrism, addConeBetween, addLoftEllipsoid, addTube } from "../../kit/lofted";
import { listOf, polygonOnAxis, sampleAlong } from "../../kit/outlines";
import { shadeColour } from "../../kit/shading";
import { bodyPaint, loftBody } from "../kit/body";
import type { SectionRow } from "../kit/body-section";
import { bodySections } from "../kit/body-section";
import { blackTrim, chrome, fixedFinish, glassGradient, tailLight } from "../kit/colours";
import { addDoorHandle, addMirror, addPlate, addWipers } from "../kit/fittings";
import { addRoundLamp, forward, upward } from "../kit/lamps";
import { addBar, addCrossBar, addSmoothSolid, addSoftBox, panelOutline } from "../kit/panels";
import { addWheel } from "../kit/wheel";

/**
 * Lofts a body through a table of cross sections and hangs separate solids on it.
 * `buildClassicCar` owns the mesh, and each helper adds to it and returns nothing. Paired parts
 * are written once, with x multiplied by `side`. The fenders are not part of the loft: `arcPoints`
 * lays a path over the wheel and `addFenderTube` wraps rings round that path.
 */
const lacquer = "#141317";

// biome-ignore format: table
const classicSections: readonly SectionRow[] = [
  [2.3, 0.36, 0.62, 1.02, 1.05, 1.05, 1.13, 0, "body"],
  [1, 0.42, 0.6, 1.08, 1.11, 1.11, 1.2, 0, "body"],
  [0.62, 0.56, 0.56, 1.12, 1.15, 1.15, 1.23, 0, "body"],
  [0.48, 0.74, 0.5, 1.14, 1.17, 1.17, 1.24, 0, "ws"],
  [0.3, 0.78, 0.48, 1.18, 1.22, 1.64, 1.72, 0.08, "cab"],
  [-0.52, 0.79, 0.48, 1.19, 1.23, 1.66, 1.74, 0.08, "pil"],
  [-0.62, 0.79, 0.48, 1.19, 1.23, 1.66, 1.74, 0.08, "cab"],
  [-1.4, 0.79, 0.48, 1.18, 1.22, 1.64, 1.72, 0.1, "rw"],
  [-1.62, 0.78, 0.5, 1.16, 1.2, 1.4, 1.5, 0.1, "body"],
  [-2.1, 0.74, 0.52, 1.08, 1.11, 1.11, 1.2, 0, "body"],
  [-2.42, 0.62, 0.58, 0.9, 0.93, 0.93, 0.98, 0, "body"],
  [-2.5, 0.52, 0.64, 0.78, 0.8, 0.8, 0.84, 0, "body"],
];

export function buildClassicCar(): ModelMesh {
  const mesh = new ModelMesh();
  // One list both cuts the body and places the wheels, so they stay in line. The height equals the
  // wheel radius of 0.38, which puts the tyres on y = 0, and `ra` leaves 0.08 round them: the
  // opening tops out at 0.38 + 0.46 = 0.84.
  const arches = [1.62, -1.48].map((z) => ({ z, y: 0.38, ra: 0.46 }));
  const paint = bodyPaint({ paint: fixedFinish(lacquer), glass: glassGradient(1.2, 1.7) });
  loftBody(mesh, bodySections(classicSections, { lip: 0.04, bul: 0.02 }), arches, paint);
  for (const side of bothSides) {
    for (const { z } of arches) addWheel(mesh, [0.72 * side, 0.38, z], side, 0.38, 0.22, "white", z > 0);
    addFenders(mesh, side);
    addLampsAndTrim(mesh, side);
  }
  addRadiator(mesh);
  addTubeBumper(mesh, 2.6);
  addTubeBumper(mesh, -2.66);
  addPlate(mesh, 0.68, -2.56, -1);
  addWipers(mesh, 1.25, 0.42, 0.7);
  return mesh;
}

/** Both fenders of a side, and the running board between them. */
function addFenders(mesh: ModelMesh, side: number): void {
  const swell = (t: number) => Math.sin(Math.PI * t);
  // Both paths run from front to back, with the arc 0.5 from the axle. That is 0.12 outside the
  // tyre, and the half thickness below peaks at 0.1 in front and 0.11 behind, so a thicker tube or
  // a tighter arc would cut into the wheel. The front path ends at z 0.52 and the rear one starts
  // at -0.86, both within the running board's span of -0.93 to 0.57, which hides the joints.
  const front: Vec2[] = [[2.37, 0.56], ...arcPoints(1.62, 0.38, 0.5, 35, 150, 8), [0.87, 0.62], [0.52, 0.52]];
  const rear: Vec2[] = [[-0.86, 0.5], [-1, 0.6], ...arcPoints(-1.48, 0.38, 0.5, 20, 120, 8), [-2.08, 0.5]];
  // The factor 1.3 moves the widest point forward, to t = 0.5 / 1.3, about 0.38. From t = 0.77 on,
  // `Math.min` holds the width at 0.16; without it the sine would turn negative and pinch the tail
  // to about 0.11.
  addFenderTube(mesh, 0.75 * side, front, (t) => [0.16 + 0.06 * swell(Math.min(1, 1.3 * t)), 0.05 + 0.05 * swell(t)]);
  addFenderTube(mesh, 0.8 * side, rear, (t) => [0.13 + 0.06 * swell(t), 0.05 + 0.06 * swell(t)]);
  addSoftBox(mesh, [0.6 * side, 0.46, -0.93, 0.97 * side, 0.52, 0.57], 0.02, shadeColour(lacquer, 1.2));
  for (const z of [0, -0.6, -1]) addBar(mesh, [0.62 * side, 0.522, z], [0.95 * side, 0.522, z], 0.008, chrome);
}

function addLampsAndTrim(mesh: ModelMesh, side: number): void {
  addRoundLamp(mesh, [0.5 * side, 1.12, 2.3], 0.12, [0, 0.05, 1]);
  // The bucket is cut off at the lens, which it would otherwise cover.
  const bucket = sampleAlong(6, (t): Vec2 => [0.15 * Math.sin(1.95 * t), -0.13 * Math.cos(1.95 * t)]);
  // The profile holds pairs of radius and distance along z. It starts as a point 0.13 behind the
  // centre, swells to 0.15 and stops at radius 0.139 near z 2.29, just behind the lens at 2.3 and
  // slightly wider than its 0.12.
  addAxisLathe(mesh, [0.5 * side, 1.12, 2.24], forward, bucket, 16, chrome);
  addBar(mesh, [0.5 * side, 1, 2.24], [0.66 * side, 0.82, 2.06], 0.022, chrome);
  // On the flank, clear of the boot.
  addRoundLamp(mesh, [0.77 * side, 0.9, -2.15], 0.06, [0, 0, -1], tailLight);
  // biome-ignore format: table
  addTube(mesh, [[0.8 * side, 1.19, 0.4], [0.81 * side, 1.19, -1.2], [0.77 * side, 1.15, -2]], 0.014, 6, chrome);
  // The mirror takes `side` as an argument and a positive x, whereas the door handle expects the
  // sign already in its x.
  addMirror(mesh, side, [0.8, 1.2, 0.42], chrome);
  for (const z of [0, -0.72]) addDoorHandle(mesh, [0.8 * side, 1.08, z]);
}

function addRadiator(mesh: ModelMesh): void {
  addCrossBar(mesh, 0.5, 1, 2.24, 0.018, chrome);
  addSoftBox(mesh, [-0.27, 0.58, 2.24, 0.27, 1.2, 2.42], 0.05, chrome);
  // Starts 0.01 inside the chrome shell and ends 0.005 in front of it, so the two faces never
  // share a plane. The upright bars lie further forward still, at 2.428.
  addAxisPrism(mesh, panelOutline([-0.21, 0.66, 0.21, 1.12], 0.03), "z", 2.41, 2.425, "#1d1d22");
  for (let bar = -3; bar <= 3; bar++)
    addBar(mesh, [0.055 * bar, 0.66, 2.428], [0.055 * bar, 1.12, 2.428], 0.008, chrome);
  // biome-ignore format: table
  addAxisLathe(mesh, [0, 1.2, 2.33], upward, [[0.05, 0], [0.05, 0.03], [0.03, 0.05], [0, 0.055]], 10, chrome);
  addConeBetween(mesh, [0, 1.25, 2.31], [0, 1.36, 2.36], 0.018, 0.008, 6, chrome);
  addLoftEllipsoid(mesh, [0, 1.33, 2.38], 0.02, 0.03, 0.06, 8, chrome);
}

function addTubeBumper(mesh: ModelMesh, z: number): void {
  const end = Math.sign(z);
  // Subtracting along the sign of `z` bends the tips toward the car at either end: 2.6 gives 2.4
  // and -2.66 gives -2.46. The brackets below use the same sign. A `z` of 0 would give a straight
  // tube with no sweep.
  const swept = z - 0.2 * end;
  // biome-ignore format: table
  addTube(mesh, [[-0.92, 0.52, swept], [-0.82, 0.52, z], [0.82, 0.52, z], [0.92, 0.52, swept]], 0.055, 8, chrome);
  for (const side of bothSides)
    addBar(mesh, [0.5 * side, 0.52, z], [0.3 * side, 0.68, z - 0.4 * end], 0.025, blackTrim);
}

/** A flattened tube through (z, y) points; `sizeAt` gives its half width and half thickness along the way. */
function addFenderTube(mesh: ModelMesh, x: number, points: readonly Vec2[], sizeAt: (t: number) => Vec2): void {
  const path = polygonOnAxis(points, "x", x);
  const rings = path.map(([, y, z], index) => {
    const [, alongY, alongZ] = pathTangent(path, index);
    // The share counts points, not length, so the closely set points of the arc take up much of
    // the range. A path needs at least two points, or this divides by zero.
    const [width, thickness] = sizeAt(index / (path.length - 1));
    // Each ring is an ellipse, its width along x and its thickness at right angles to the path.
    // Turning the tangent (alongY, alongZ) a quarter gives (-alongZ, alongY): at the top of the
    // wheel, where the path runs straight back, the tangent is (0, -1) and a positive `out` lifts
    // the point.
    return listOf(14, (k): Vec3 => {
      const out = thickness * Math.sin((twoPi * k) / 14);
      return [x + width * Math.cos((twoPi * k) / 14), y - alongZ * out, z + alongY * out];
    });
  });
  addSmoothSolid(mesh, rings, lacquer);
}

/** (z, y) points from one angle to another, in degrees from +z toward +y. */
function arcPoints(cz: number, cy: number, radius: number, from: number, to: number, count: number): Vec2[] {
  return sampleAlong(count, (t): Vec2 => {
    const angle = (lerp(from, to, t) * Math.PI) / 180;
    // 90 degrees is straight above the centre, so a rising angle leads from front to back. The
    // front fender's arc starts at 35 degrees, which gives z = 1.62 + 0.41 = 2.03 and y = 0.38 +
    // 0.29 = 0.67.
    return [cz + radius * Math.cos(angle), cy + radius * Math.sin(angle)];
  });
}
