// The fish that leaps from the lake. The instance's tint is its colour, and the amount pitches it nose down.

import { lerp, sineArch } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import type { SurfacePoint } from "../../kit/facets";
import { bothSides } from "../../kit/frames";
import { setMeshPart } from "../../kit/mesh-edits";
import { modelParts } from "../../kit/parts";
import { grey, white } from "../../kit/shading";
import { ell } from "../../kit/surfaces";
import type { Marking } from "./kit/markings";
import { darken, recolourTriangles, repaint } from "./kit/markings";
import type { SmallStation } from "./kit/pieces";
import { addAnimalEye, addSmallBodyLoft, coatStyle } from "./kit/pieces";
import type { SheetStyle } from "./kit/thin-sheet";
import { addThinSheet } from "./kit/thin-sheet";

// biome-ignore format: table
const trunk: readonly SmallStation[] = [
  [-0.315, 0.008, -0.018, 0.018], [-0.29, 0.018, -0.03, 0.032], [-0.2, 0.04, -0.056, 0.062], [-0.08, 0.063, -0.087, 0.092],
  [0.05, 0.072, -0.1, 0.105], [0.16, 0.063, -0.082, 0.093], [0.235, 0.045, -0.054, 0.066], [0.28, 0.026, -0.03, 0.042],
  [0.3, 0.006, -0.008, 0.016],
];

/**
 * The body is lofted in plain white on the tinted slot and marked before anything else is added,
 * since the marking runs from vertex 0 and would otherwise stain the eyes and fins. The part is
 * set last, when every piece is in the mesh, so that the whole fish pitches together.
 */
export function buildJumpingFish(): ModelMesh {
  const mesh = new ModelMesh();
  addSmallBodyLoft(mesh, trunk, coatStyle(), 2.1);
  recolourTriangles(mesh, 0, bellyAndBack);
  for (const side of bothSides) {
    ell(mesh, [0.036 * side, 0.024, 0.222], [0.019, 0.02, 0.02], { col: "#c9ae6a" }, 10, 7);
    addAnimalEye(mesh, [0.045 * side, 0.025, 0.226], 0.0125, {}, [0.8 * side, 0.4, 0.4]);
    const pectoral: SurfacePoint = (u, v) => [
      side * (0.058 + 0.03 * v),
      -0.035 - 0.02 * v + lerp(0.012, -0.012, u) * (1 - v),
      0.155 - 0.03 * u - 0.06 * v,
    ];
    addThinSheet(mesh, 3, 2, pectoral, 0.005, { ...coatStyle(grey(0.75)), up: [side, 0.4, 0] });
  }
  // The three fins made with this lie in the plane x = 0, so the direction given is x, square to
  // them all.
  const upright = (shade: number): SheetStyle => ({ ...coatStyle(grey(shade)), up: [1, 0, 0] });
  addThinSheet(mesh, 6, 3, tailFin, (_, v) => 0.01 * (1 - 0.7 * v) + 0.002, upright(0.62));
  addThinSheet(mesh, 5, 2, dorsalFin, 0.006, upright(0.6));
  addThinSheet(mesh, 4, 2, analFin, 0.005, upright(0.75));
  return setMeshPart(mesh, modelParts.pitching);
}

function bellyAndBack([, y, z]: Vec3, [, up]: Vec3): Marking | null {
  // The loft is white, so the factors are the belly colour itself. The repaint also moves the
  // facet to slot 0, out of the tint's reach, while the darkened back stays tinted.
  if (y < -0.04 && up < 0.2) return repaint(white, "#e8e4d4");
  if (y <= 0.035) return null;
  // One cell in five is a spot, and each step in z shifts it by two rows. At z 0.105 and y 0.07
  // the sum is 399 + 6 = 405, a spot; at y 0.05 it is 403, which is not.
  const isSpot = (7 * Math.floor(70 * z + 50) + Math.floor(90 * y)) % 5 === 0;
  return darken(isSpot ? 0.35 : 0.6);
}

function tailFin(u: number, v: number): Vec3 {
  const lobe = lerp(-1, 1, u);
  // The middle ends at z -0.368 and the lobes at -0.42, which makes the fork.
  return [0, lobe * lerp(0.025, 0.13, v ** 0.8), -0.29 - 0.13 * (0.6 + 0.4 * Math.abs(lobe) ** 0.8) * v];
}

function dorsalFin(u: number, v: number): Vec3 {
  // The base drops by 0.02 toward the tail as the back does, which keeps it sunk in the body.
  return [0, 0.095 - 0.02 * u * u + 0.065 * v * sineArch(0.1 + 0.85 * u, 0.7), lerp(0.08, -0.12, u) - 0.03 * v];
}

function analFin(u: number, v: number): Vec3 {
  return [0, -0.082 + 0.03 * u - 0.035 * v * sineArch(u), lerp(-0.1, -0.2, u) - 0.02 * v];
}
