// A white fastback under a roof of glass, with strips of light for lamps and neither grille nor bumpers.

import { ModelMesh } from "../../../core/model-mesh";
import { bothSides } from "../../kit/frames";
import { modelParts } from "../../kit/parts";
import { addAxisCylinder } from "../../kit/primitives";
import { bodyPaint, loftBody } from "../kit/body";
import type { SectionRow } from "../kit/body-section";
import { bodySections } from "../kit/body-section";
import { blackTrim, fixedFinish, glassGradient } from "../kit/colours";
import { addMirror, addPlate } from "../kit/fittings";
import { addBar, addSoftBox } from "../kit/panels";
import { addWheel } from "../kit/wheel";

/**
 * Builds one car in a single pass: a body lofted through the table below, then wheels, mirrors and
 * handles for each side, and last the light strips and plate. The table's rows must run from front
 * to back, because the stations between them are found by descending z.
 */
const pearl = "#eef0f1";

// biome-ignore format: table
const modernSections: readonly SectionRow[] = [
  [2.36, 0.8, 0.34, 0.56, 0.6, 0.6, 0.64, 0, "body"],
  [2.25, 0.9, 0.3, 0.72, 0.76, 0.76, 0.8, 0, "body"],
  [1.7, 0.94, 0.29, 0.82, 0.86, 0.86, 0.92, 0, "body"],
  [1.15, 0.95, 0.29, 0.88, 0.92, 0.92, 0.98, 0, "ws"],
  [0.3, 0.95, 0.29, 0.92, 0.96, 1.36, 1.44, 0.2, "cab"],
  [-0.42, 0.95, 0.29, 0.93, 0.97, 1.38, 1.45, 0.2, "pil"],
  [-0.5, 0.95, 0.29, 0.93, 0.97, 1.38, 1.45, 0.2, "cab"],
  [-0.95, 0.95, 0.29, 0.93, 0.97, 1.36, 1.43, 0.2, "rw"],
  [-2.15, 0.92, 0.3, 0.92, 0.95, 0.99, 1.02, 0.08, "body"],
  [-2.32, 0.86, 0.33, 0.88, 0.91, 0.92, 0.94, 0.05, "body"],
  [-2.38, 0.78, 0.38, 0.82, 0.85, 0.86, 0.88, 0.04, "body"],
];

export function buildModernCar(): ModelMesh {
  const mesh = new ModelMesh();
  const glass = glassGradient(0.9, 1.45);
  const black = fixedFinish(blackTrim);
  // The roof reuses the windows' gradient as its finish, so roof and glass shade alike at the same
  // height and read as one surface.
  const paint = bodyPaint({ paint: fixedFinish(pearl), roof: fixedFinish(glass), glass, trim: black, rocker: black });
  // The height matches the wheel radius of 0.36, so the tyres touch y = 0, and `ra` leaves 0.06 of
  // room round them.
  const arches = [1.45, -1.45].map((z) => ({ z, y: 0.36, ra: 0.42 }));
  loftBody(mesh, bodySections(modernSections, { lip: 0.06, bul: 0.03 }), arches, paint);
  for (const side of bothSides) {
    for (const { z } of arches) addWheel(mesh, [0.8 * side, 0.36, z], side, 0.36, 0.25, "alloy", z > 0, "#b9bdc3");
    addMirror(mesh, side, [0.95, 0.98, 1], pearl);
    for (const z of [0.1, -0.7]) addBar(mesh, [0.975 * side, 0.87, z], [0.975 * side, 0.87, z + 0.2], 0.01, blackTrim);
  }
  // The pair is the strip's (y, z) centre. At z 2.415 with radius 0.022 it reaches 2.437, ahead of
  // the dark panel below, which ends at 2.428. Values of 2 go beyond plain white, and the lamp
  // part marks the strip as a light.
  addAxisCylinder(mesh, "x", [0.66, 2.415], -0.64, 0.64, 0.022, 8, [2, 2, 2], modelParts.lamp);
  addAxisCylinder(mesh, "x", [0.9, -2.375], -0.68, 0.68, 0.026, 8, [1.6, 0.14, 0.12], modelParts.lamp);
  addSoftBox(mesh, [-0.32, 0.4, 2.36, 0.32, 0.5, 2.428], 0.015, blackTrim);
  addPlate(mesh, 0.62, -2.44, -1);
  return mesh;
}
