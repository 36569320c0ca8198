// The walnut shield that a legendary fish is mounted on. Its middle is the origin and its back lies on the wall, at z = 0.

import { palette, scaleRgb } from "../../../core/colour";
import { twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { valueNoise3 } from "../../../core/noise";
import type { Vec3 } from "../../../core/vec";
import type { Vec2 } from "../../kit/frames";
import { loftRings } from "../../kit/loft";
import { addAxisLathe, addTube } from "../../kit/lofted";
import { recolourMesh } from "../../kit/mesh-edits";
import type { Outline } from "../../kit/outlines";
import { listOf, offsetOutline, polygonOnAxis, roundedRectOutline, scaleOutline } from "../../kit/outlines";
import { addBall, addUvEllipsoid } from "../../kit/primitives";
import { squarish } from "../../kit/surfaces";

// biome-ignore format: table
const plaquePegs: readonly Vec2[] = [[-0.2, -0.085], [0.2, -0.085]];

/** The moulded edge, from the wall outward: an inset and its z. */
// biome-ignore format: table
const bevel = [[0, 0], [0, 0.017], [0.002, 0.022], [0.006, 0.026], [0.012, 0.029], [0.019, 0.031], [0.025, 0.035], [0.029, 0.04], [0.036, 0.04]];
/** The moulding catches the light; all further bands are the dark face. */
const bevelColours = palette("#4e311d #6f4726 #8e5e34 #a2703f #a2703f #8e5e34 #6f4726");
const brass = { dull: "#c19a46", bright: "#dfbc6a", engraved: "#6a4e1c" };

export function buildMountPlaque(): ModelMesh {
  const mesh = new ModelMesh();
  const outline = plaqueOutline();
  const rings = [
    ...bevel.map(([inset, z]) => polygonOnAxis(offsetOutline(outline, -inset), "z", z)),
    ...[0.8, 0.56, 0.3].map((size) => polygonOnAxis(scaleOutline(outline, 0.25 + 0.75 * size, size), "z", 0.04)),
  ];
  loftRings(mesh, rings, (band) => bevelColours[band] ?? "#3d2616");
  recolourMesh(mesh, ([x, y], _, colour) => {
    const figure = 0.07 * Math.sin(60 * y + 4 * valueNoise3(2 * x, 5 * y, 2));
    return scaleRgb(colour, 0.8 + 0.42 * valueNoise3(3.2 * x + 1, 13 * y, 0.5) + figure);
  });
  addNamePlate(mesh, -0.19);
  for (const peg of plaquePegs) addHookPeg(mesh, peg);
  return mesh;
}

/** Pointed at both ends, with a dip at the bottom. */
function plaqueOutline(): Outline {
  return listOf(52, (k): Vec2 => {
    const cos = Math.cos((twoPi * k) / 52);
    const sin = Math.sin((twoPi * k) / 52);
    return [
      0.6 * squarish(cos, 2.7) * (1 + 0.085 * cos ** 14),
      0.262 * squarish(sin, 2.7) - 0.022 * Math.max(0, -sin) ** 14,
    ];
  });
}

function addNamePlate(mesh: ModelMesh, y: number): void {
  const plate = roundedRectOutline(-0.17, y - 0.035, 0.17, y + 0.035, 0.014);
  const rings = [
    polygonOnAxis(plate, "z", 0.0395),
    polygonOnAxis(plate, "z", 0.0442),
    polygonOnAxis(offsetOutline(plate, -0.0035), "z", 0.047),
  ];
  loftRings(mesh, rings, (band) => (band === 0 ? brass.dull : brass.bright));
  [0.236, 0.16, 0.09].forEach((width, line) => {
    const lineY = y + 0.017 * (1 - line);
    mesh.box(-width / 2, lineY - 0.0025, 0.046, width / 2, lineY + 0.0025, 0.048, brass.engraved);
  });
  for (const x of [-0.155, 0.155]) {
    addUvEllipsoid(mesh, [x, y, 0.047], 0.006, 0.006, 0.003, 8, 4, brass.dull);
    mesh.box(x - 0.005, y - 0.0008, 0.047, x + 0.005, y + 0.0008, 0.0504, brass.engraved);
  }
}

function addHookPeg(mesh: ModelMesh, [x, y]: Vec2): void {
  // biome-ignore format: table
  addAxisLathe(mesh, [x, y, 0], [0, 0, 1], [[0.018, 0.04], [0.016, 0.044], [0.007, 0.047]], 12, brass.dull);
  const tip: Vec3 = [x, y + 0.02, 0.095];
  addTube(mesh, [[x, y, 0.046], [x, y, 0.086], [x, y + 0.007, 0.093], tip], 0.0045, 6, brass.bright);
  addBall(mesh, tip, 0.0062, brass.bright);
}
