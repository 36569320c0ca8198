// Fence pieces, the park bench and the sprinkler.
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { bothSides, rotationX, type Vec2 } from "../../kit/frames";
import { bothCaps, firstCap } from "../../kit/loft";
import { addConeBetween, addRod, addRoundedBox, addSmoothLathe, addTube, type Profile } from "../../kit/lofted";
import { addPlaced, noiseTint } from "../../kit/mesh-edits";
import type { Outline } from "../../kit/outlines";
import { addAxisCylinder, addBall, addOutlineExtrusion, addUvEllipsoid } from "../../kit/primitives";
import { shadeColour } from "../../kit/shading";

const postRadius = 0.082;
const postWood = "#7a5d3e";
const hewn = (angle: number) => 1 + 0.05 * Math.sin(3 * angle + 1) + 0.03 * Math.sin(5 * angle);

export function buildFencePost(): ModelMesh {
  const mesh = new ModelMesh();
  const r = postRadius;
  // biome-ignore format: table
  const profile: Profile = [[1.06 * r, 0], [r, 0.12], [r, 0.55], [r, 0.96], [0.72 * r, 1], [0.001, 1.014]];
  addSmoothLathe(mesh, 0, 0, profile, 9, postWood, 0, firstCap, hewn);
  return noiseTint(mesh, 0, 6, 0.16, 1);
}

/** The post of a fence block that has another standing on it. */
export function buildFencePole(): ModelMesh {
  const mesh = new ModelMesh();
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0, [[postRadius, 0], [postRadius, 0.5], [postRadius, 1]], 9, postWood, 0, bothCaps, hewn);
  return noiseTint(mesh, 0, 6, 0.16, 2);
}

/** Split on its first two edges and its last, round on the others. */
// biome-ignore format: table
const railSection: Outline = [
  [-0.045, -0.05], [0.004, -0.0625], [0.036, -0.042], [0.045, 0.002], [0.032, 0.044], [0, 0.0625], [-0.04, 0.05],
];
const railWoods = ["#8d6d48", "#7f6142", "#987752"];

/** Two rails from the post to the cell's +z edge. */
export function buildFenceRail(): ModelMesh {
  const mesh = new ModelMesh();
  const endColour = shadeColour(railWoods[0], 1.1);
  [0.37, 0.75].forEach((height, rail) => {
    const outline = railSection.map(([x, y]): Vec2 => [x, y + height]);
    const sideColour = (edge: number) => shadeColour(railWoods[(edge + rail) % 3], 0.92 + 0.08 * (edge % 2));
    const isRound = (edge: number) => edge >= 2 && edge <= 5;
    addOutlineExtrusion(mesh, outline, 0, 0.5, sideColour, () => endColour, 0, isRound);
  });
  return mesh;
}

const benchIron = "#2b2e30";
const benchWoods = ["#9a7446", "#8d6a40", "#a47e4d", "#93703f"];

/** Height, z and tilt of each slat: the seat from the front, then the back from below. */
// biome-ignore format: table
const seatSlats = [
  [0.425, 0.212, 0.3], [0.436, 0.13, 0.02], [0.432, 0.048, -0.08], [0.424, -0.034, -0.08], [0.423, -0.116, 0.06],
];
// biome-ignore format: table
const backSlats = [[0.545, -0.18, -0.17], [0.65, -0.2, -0.22], [0.755, -0.226, -0.26], [0.858, -0.255, -0.3]];

export function buildBench(): ModelMesh {
  const mesh = new ModelMesh();
  for (const side of bothSides) addBenchFrame(mesh, 0.415 * side);
  [...seatSlats, ...backSlats].forEach(([y, z, tilt], slat) => {
    const [halfHeight, halfDepth] = slat < seatSlats.length ? [0.015, 0.036] : [0.0425, 0.013];
    addPlaced(mesh, rotationX(tilt), [0, y, z], () => {
      addRoundedBox(mesh, -0.475, -halfHeight, -halfDepth, 0.475, halfHeight, halfDepth, benchWoods[slat % 4]);
    });
  });
  return noiseTint(mesh, 0, 7, 0.1, 5);
}

function addBenchFrame(mesh: ModelMesh, x: number): void {
  const bar = (radius: number, path: Outline) =>
    addTube(
      mesh,
      path.map(([z, y]): Vec3 => [x, y, z]),
      radius,
      6,
      benchIron,
    );
  // The front leg, the back leg, the seat rail and the armrest, as (z, y).
  // biome-ignore format: table
  bar(0.022, [[0.22, 0], [0.18, 0.12], [0.175, 0.28], [0.2, 0.4], [0.21, 0.52], [0.19, 0.63]]);
  // biome-ignore format: table
  bar(0.023, [[-0.26, 0], [-0.2, 0.15], [-0.175, 0.38], [-0.21, 0.55], [-0.245, 0.72], [-0.285, 0.88]]);
  // biome-ignore format: table
  bar(0.019, [[0.2, 0.395], [0.1, 0.403], [-0.05, 0.39], [-0.18, 0.39]]);
  // biome-ignore format: table
  bar(0.017, [[0.21, 0.63], [0.1, 0.655], [-0.08, 0.64], [-0.228, 0.645]]);
  addBall(mesh, [x, 0.63, 0.215], 0.03, benchIron);
  for (const z of [0.22, -0.26]) addUvEllipsoid(mesh, [x, 0.016, z], 0.032, 0.02, 0.032, 8, 4, benchIron);
}

export function buildSprinkler(): ModelMesh {
  const mesh = new ModelMesh();
  const copper = "#b8743a";
  const brass = "#c9a24a";
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0, [[0.11, 0], [0.105, 0.025], [0.07, 0.058], [0.016, 0.075]], 12, "#7a5a3a");
  addRod(mesh, [0, 0.06, 0], [0, 0.45, 0], 0.016, 8, copper);
  for (const y of [0.08, 0.39]) addAxisCylinder(mesh, "y", [0, 0], y, y + 0.025, 0.025, 8, brass);
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0, [[0.016, 0.44], [0.034, 0.455], [0.034, 0.485], [0.001, 0.51]], 10, brass);
  for (const side of bothSides) {
    const tip: Vec3 = [0.195 * side, 0.528, 0.045 * side];
    addTube(
      mesh,
      [[0.02 * side, 0.47, 0], [0.09 * side, 0.475, 0], [0.155 * side, 0.498, 0.018 * side], tip],
      0.0095,
      6,
      brass,
    );
    addConeBetween(mesh, tip, [0.209 * side, 0.545, 0.065 * side], 0.014, 0.008, 6, "#8c5428");
  }
  return noiseTint(mesh, 0, 10, 0.1, 6);
}
