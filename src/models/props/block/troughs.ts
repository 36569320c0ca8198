// The pasture's trough, in pieces that join along z, and what lies in it. An end piece is closed at -z.
import { lerp, smoothstep } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { valueNoise3 } from "../../../core/noise";
import type { Vec3 } from "../../../core/vec";
import { bothSides, polarPoint, type Vec2 } from "../../kit/frames";
import { addAxisPrism, addBoard, addRod, addRoundedBox } from "../../kit/lofted";
import { addPlaced, noiseTint } from "../../kit/mesh-edits";
import type { Outline } from "../../kit/outlines";
import { addHeightGrid } from "../../kit/primitives";
import { addVertex, mixColours, quadCorners, shadeColour } from "../../kit/shading";
import { parkMillerRng, randomPick } from "../../kit/variety";

export type TroughPiece = "one" | "end" | "mid";

/** The places along z of each piece's sleepers, iron bands and end boards, and how far its contents reach. */
// biome-ignore format: table
const pieces = {
  one: { seed: 3, sleepers: [-0.3, 0.3], bands: [-0.18, 0.18], endBoards: [-0.497, 0.452], inside: [-0.46, 0.46] },
  end: { seed: 5, sleepers: [-0.3, 0.25], bands: [0], endBoards: [-0.497], inside: [-0.46, 0.5] },
  mid: { seed: 9, sleepers: [0], bands: [0], endBoards: [], inside: [-0.5, 0.5] },
};

const woods = ["#8f7556", "#7f6749", "#9a7f5e", "#86705a"];
const floor = 0.15;
const rim = 0.62;
const boardThickness = 0.045;
const waterLevel = 0.53;

/** To the outer face of the side boards. */
function troughHalfWidth(y: number): number {
  return lerp(0.24, 0.385, (y - floor) / (rim - floor));
}

export function buildTrough(piece: TroughPiece): ModelMesh {
  const mesh = new ModelMesh();
  const { seed, sleepers, bands, endBoards } = pieces[piece];
  const random = parkMillerRng(seed);
  const wood = () => randomPick(random, woods);
  for (const side of bothSides) {
    // A board's thickness lies to the left of its line, which is inward when it walks up the +x side.
    addBoard(mesh, wallPoint(side, floor), wallPoint(side, 0.388), boardThickness * side, -0.5, 0.5, wood());
    addBoard(mesh, wallPoint(side, 0.392), wallPoint(side, rim), boardThickness * side, -0.5, 0.5, wood());
    addRoundedBox(mesh, 0.33 * side, 0.605, -0.5, 0.4 * side, 0.64, 0.5, wood(), 0.014);
  }
  mesh.box(-0.24, 0.11, -0.5, 0.24, 0.156, 0.5, wood());
  for (const z of sleepers) addRoundedBox(mesh, -0.36, 0, z - 0.05, 0.36, 0.115, z + 0.05, "#6a553f");
  const band = [wallPoint(1, 0.6), wallPoint(1, 0.115), wallPoint(-1, 0.115), wallPoint(-1, 0.6)];
  for (const z of bands) {
    for (let k = 0; k < 3; k++) addBoard(mesh, band[k], band[k + 1], 0.012, z - 0.022, z + 0.022, "#4a4541");
  }
  for (const z of endBoards) addAxisPrism(mesh, endSection(), "z", z, z + boardThickness, wood());
  return noiseTint(mesh, 0, 6, 0.14, piece === "mid" ? 4 : 3);
}

/** The board between the water half and the feed half of a run. */
export function buildTroughDivider(): ModelMesh {
  const mesh = new ModelMesh();
  addAxisPrism(mesh, endSection(), "z", -0.52, -0.48, "#7f6749");
  return mesh;
}

export function buildTroughWater(piece: TroughPiece): ModelMesh {
  const mesh = new ModelMesh();
  const [from, to] = pieces[piece].inside;
  const half = troughHalfWidth(waterLevel) - 0.03;
  for (let strip = 0; strip < 6; strip++) {
    const near = lerp(from, to, strip / 6);
    const far = lerp(from, to, (strip + 1) / 6);
    // biome-ignore format: table
    const corners: Outline = [[-half, near], [half, near], [half, far], [-half, far]];
    for (const corner of quadCorners) {
      const [x, z] = corners[corner];
      addVertex(mesh, [x, waterLevel, z], [0, 1, 0], shadeColour("#2f4d52", 0.9 + 0.2 * valueNoise3(5 * x, 1, 5 * z)));
    }
  }
  // biome-ignore format: table
  for (const [x, z, angle] of [[-0.14, -0.24, 0.7], [0.12, 0.04, 2.2], [-0.04, 0.27, 1.3]]) {
    const straw = polarPoint(angle, 0.1, 0);
    addPlaced(mesh, null, [x, waterLevel, z], () => addRod(mesh, [0, 0, 0], straw, 0.004, 3, "#c8a854"));
  }
  return mesh;
}

export function buildTroughFeed(piece: TroughPiece): ModelMesh {
  const mesh = new ModelMesh();
  const [from, to] = pieces[piece].inside;
  const base = 0.28;
  const half = troughHalfWidth(base) - 0.03;
  const pointAt = (across: number, along: number): Vec3 => {
    const x = lerp(-half, half, across);
    const z = lerp(from, to, along);
    // Level at both ends, so that the heaps of neighbouring pieces meet.
    const noise = lerp(0.5, valueNoise3(7 * x, 2, 7 * z), smoothstep(0, 0.2, Math.min(along, 1 - along)));
    return [x, base + 0.2 * Math.abs(Math.sin(Math.PI * across)) ** 0.6 * (0.75 + 0.5 * noise), z];
  };
  addHeightGrid(mesh, 8, pointAt, ([x, y, z]) => mixColours("#8a6a34", "#d8b65a", valueNoise3(17 * x, 9 * y, 17 * z)));
  return mesh;
}

function wallPoint(side: number, y: number): Vec2 {
  return [troughHalfWidth(y) * side, y];
}

/** A little inside the outer faces, so that the two do not flicker. */
function endSection(): Outline {
  return [wallPoint(-0.97, floor), wallPoint(0.97, floor), wallPoint(0.97, rim), wallPoint(-0.97, rim)];
}
