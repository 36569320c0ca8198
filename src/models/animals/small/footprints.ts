// The prints that animals leave: dark hollows with a pale lip, lying just above the ground and pointing toward +z.

import { palette } from "../../../core/colour";
import { twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { bothSides } from "../../kit/frames";

const printColours = palette("#33261b #46362a #6e5c46");

/** From the middle outward: the share of the radius, the height, and which of the colours. */
// biome-ignore format: table
const printRings = [[0, 0.0012, 0], [0.6, 0.0012, 0], [0.84, 0.0018, 1], [1, 0.003, 2], [1.12, 0.0012, 2]];
// biome-ignore format: table
const toeOffsets = [[-0.05, 0.03], [-0.018, 0.058], [0.018, 0.06], [0.05, 0.034]];

/** Each cloven hoof is two teardrops, flattened where they face each other. */
export function buildHoofTracks(): ModelMesh {
  return buildStride(0.09, 0.12, (mesh, x, z) => {
    for (const half of bothSides) {
      const radiusAt = (angle: number) => {
        const ahead = Math.cos(angle);
        const teardrop = 0.0115 + 0.03 * Math.max(0, ahead) ** 2.2 + 0.006 * Math.max(0, -ahead) ** 2;
        return half * Math.sin(angle) < 0 ? teardrop * (0.72 + 0.28 * Math.abs(ahead)) : teardrop;
      };
      addPrintDecal(mesh, x + 0.0125 * half, z - 0.008, radiusAt, 10);
    }
  });
}

export function buildPawPrints(): ModelMesh {
  const padRadius = (angle: number) => {
    const lobes = Math.cos(angle) < -0.4 ? 1 - 0.14 * Math.abs(Math.sin(3 * angle)) : 1;
    return 0.033 * (1 - 0.2 * Math.max(0, Math.cos(angle))) * lobes;
  };
  return buildStride(0.1, 0.14, (mesh, x, z) => {
    addPrintDecal(mesh, x, z - 0.03, padRadius);
    for (const [dx, dz] of toeOffsets) addPrintDecal(mesh, x + dx, z + dz, () => 0.0125, 7);
  });
}

/** One print ahead on the -x side and one behind on the other. */
function buildStride(
  aside: number,
  ahead: number,
  addPrint: (mesh: ModelMesh, x: number, z: number) => void,
): ModelMesh {
  const mesh = new ModelMesh();
  mesh.noShadow = true;
  for (const side of bothSides) addPrint(mesh, side * aside, -side * ahead);
  return mesh;
}

function addPrintDecal(
  mesh: ModelMesh,
  x: number,
  z: number,
  radiusAt: (angle: number) => number,
  segments = 12,
): void {
  const addCorner = (ring: number, step: number) => {
    const [share, y, colour] = printRings[ring];
    const angle = (twoPi * (step % segments)) / segments;
    const reach = radiusAt(angle) * share;
    mesh.vert(x + Math.sin(angle) * reach, y, z + Math.cos(angle) * reach, 0, 1, 0, printColours[colour]);
  };
  for (let ring = 1; ring < printRings.length; ring++) {
    for (let step = 0; step < segments; step++) {
      addCorner(ring - 1, step);
      addCorner(ring, step);
      addCorner(ring, step + 1);
      if (ring === 1) continue;
      addCorner(ring - 1, step);
      addCorner(ring, step + 1);
      addCorner(ring - 1, step + 1);
    }
  }
}
