// The loon, swimming low, with its chequered back and its necklace.
import { lerp } from "../../core/math";
import { ModelMesh } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import type { BodyStation } from "../kit/body-shapes";
import { addFacetCapsule, type GridCell } from "../kit/facets";
import { bothSides } from "../kit/frames";
import { modelParts } from "../kit/parts";
import { hashPoint3 } from "../kit/variety";
import { addBodyLoft, addFacetEllipsoid, addFacetTube } from "./bird-kit";

/**
 * Builds the swimming loon as a lofted body, a tube for the neck and simple solids for head, bill
 * and eyes, all under one part id so that they tip together. The plumage pattern comes from colour
 * functions rather than extra geometry: the back uses the loft's grid cells, the neck the
 * direction a facet faces.
 */
const loonColours = {
  black: "#111514",
  sheen: "#183229",
  white: "#e9e9e5",
  belly: "#e4e4e0",
  eye: "#b0141a",
  bill: "#1b1c1e",
};
const { black, white, belly } = loonColours;

// biome-ignore format: table
const loonProfile: readonly BodyStation[] = [
  [-0.4, 0.012, 0.03, 0.05], [-0.34, 0.07, -0.03, 0.068], [-0.22, 0.14, -0.09, 0.085], [-0.06, 0.166, -0.11, 0.084],
  [0.08, 0.161, -0.11, 0.082], [0.18, 0.13, -0.09, 0.084], [0.25, 0.08, -0.05, 0.08], [0.292, 0.02, 0, 0.07],
];

export function buildLoon(): ModelMesh {
  const mesh = new ModelMesh();
  const part = modelParts.pitching;
  addBodyLoft(mesh, loonProfile, { part, col: bodyColour, quad: true }, 22, 2.3, 5);
  // biome-ignore format: table
  const neck: Vec3[] = [[0, 0.03, 0.2], [0, 0.105, 0.27], [0, 0.165, 0.32]];
  addFacetTube(mesh, neck, (t) => lerp(0.074, 0.054, t), { part, col: neckColour }, 9, 3, [1, 0, 0]);
  const headColour = (_: Vec3, normal: Vec3) => (normal[1] > 0.4 ? loonColours.sheen : black);
  addFacetEllipsoid(mesh, [0, 0.198, 0.355], [0.052, 0.056, 0.078], { part, col: headColour }, 10, 7);
  addFacetCapsule(mesh, [0, 0.19, 0.415], [0, 0.174, 0.54], 0.018, 0.003, { part, col: loonColours.bill });
  for (const side of bothSides) {
    addFacetEllipsoid(mesh, [0.048 * side, 0.208, 0.377], [0.01, 0.01, 0.009], { part, col: loonColours.eye }, 5, 4);
  }
  return mesh;
}

function bodyColour(point: Vec3, normal: Vec3, [i, j]: GridCell): string {
  const [x, y, z] = point;
  // The belly colour also climbs the breast, up to y = 0.05, where facets do not face upwards.
  if (y < -0.012 || (z > 0.2 && normal[1] < 0.4 && y < 0.05)) return belly;
  const onBack = normal[1] > 0.3 && z > -0.33 && z < 0.2 && Math.abs(x) > 0.006;
  // Only even j can be white, and i alternates from one such row to the next: j = 0 has white at i
  // = 0, 2, 4 and j = 2 at i = 1, 3, 5. Changing the loft's divisions changes the chequers.
  if (onBack) return j % 2 === 0 && (i + j / 2) % 2 === 0 ? white : black;
  return hashPoint3(point, 3) < 0.12 && z < 0.15 ? white : black;
}

function neckColour([, y]: Vec3, normal: Vec3): string {
  // Zero where the facet faces straight ahead, growing towards +x, so the bars are placed by
  // direction and not by the neck's width.
  const around = Math.atan2(normal[0], normal[2]);
  // The sine cuts the band into upright bars, and the normal's limit leaves the nape plain. The
  // chinstrap works the same way, higher up and only in front.
  const inNecklace = y > 0.085 && y < 0.12 && normal[2] > -0.2 && Math.sin(11 * around) > 0.1;
  const inChinstrap = y > 0.145 && y < 0.162 && normal[2] > 0.3 && Math.sin(13 * around) > 0.3;
  if (inNecklace || inChinstrap) return white;
  return y < 0.06 && normal[2] > 0.2 ? belly : black;
}
