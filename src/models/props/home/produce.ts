// Fruit and vegetables, the trays that they lie in, and the stands that show two trays.
import { clamp } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { type Vec3, vecAdd } from "../../../core/vec";
import { polarPoint, rotationX } from "../../kit/frames";
import { noCaps } from "../../kit/loft";
import { addConeBetween, addLoftEllipsoid, addSmoothLathe, type Profile } from "../../kit/lofted";
import { appendMesh } from "../../kit/mesh-edits";
import { addUvEllipsoid } from "../../kit/primitives";
import { parkMillerRng, type Random } from "../../kit/variety";
import { crateFrame, crateWoods } from "./materials";

/** Adds one item that rests on (x, y, z). */
type ProduceBuilder = (mesh: ModelMesh, x: number, y: number, z: number, random: Random) => void;

// biome-ignore format: table
const pumpkin: Profile = [
  [0, 0], [0.03, 0.004], [0.048, 0.025], [0.05, 0.045], [0.04, 0.07], [0.012, 0.078], [0, 0.075],
];

export const produceKinds = {
  apples(mesh, x, y, z, random) {
    const colour = random() < 0.25 ? "#c9a227" : random() < 0.5 ? "#b8322a" : "#9e2620";
    addUvEllipsoid(mesh, [x, y + 0.03, z], 0.032, 0.03, 0.032, 8, 5, colour);
    addConeBetween(mesh, [x, y + 0.057, z], [x + 0.003, y + 0.071, z], 0.0025, 0.002, 3, "#4a3322", 0, noCaps);
  },
  tomatoes(mesh, x, y, z, random) {
    addUvEllipsoid(mesh, [x, y + 0.026, z], 0.03, 0.025, 0.03, 8, 5, random() < 0.2 ? "#d9622b" : "#c8321f");
    addUvEllipsoid(mesh, [x, y + 0.05, z], 0.012, 0.005, 0.012, 5, 2, "#3f6e2a");
  },
  squash(mesh, x, y, z, random) {
    const along = lineThrough([x, y + 0.026, z], random);
    const colour = random() < 0.5 ? "#d9a34a" : "#e0b24e";
    addLoftEllipsoid(mesh, along(0.035), 0.03, 0.03, 0.03, 7, colour);
    addLoftEllipsoid(mesh, along(-0.021), 0.022, 0.022, 0.022, 7, colour);
    // The neck between the lobes.
    addConeBetween(mesh, along(0.03), along(-0.021), 0.022, 0.018, 6, colour, 0, noCaps);
  },
  corn(mesh, x, y, z, random) {
    // A cob is long, so one at the tray's edge is laid further in.
    const along = lineThrough([clamp(x, -0.335, 0.335), y + 0.022, clamp(z, 0.135, 0.265)], random);
    addConeBetween(mesh, along(-0.075), along(0.075), 0.02, 0.012, 7, "#e9c94a");
    addConeBetween(mesh, along(-0.085), along(-0.03), 0.018, 0.022, 7, "#7ea04a");
    addConeBetween(mesh, along(-0.085), along(-0.11), 0.008, 0.002, 4, "#b4a76a", 0, noCaps);
  },
  greens(mesh, x, y, z, random) {
    addUvEllipsoid(mesh, [x, y + 0.035, z], 0.045, 0.035, 0.045, 8, 5, "#6fa548");
    for (let leaf = 0; leaf < 4; leaf++) {
      const centre = vecAdd([x, y, z], polarPoint(1.6 * leaf + random(), 0.036, 0.028));
      addLoftEllipsoid(mesh, centre, 0.028, 0.026, 0.028, 6, "#8cc05a");
    }
  },
  potatoes(mesh, x, y, z, random) {
    const length = 0.03 + 0.008 * random();
    addLoftEllipsoid(mesh, [x, y + 0.02, z], length, 0.022, 0.024, 7, random() < 0.3 ? "#a86e4a" : "#b9905e");
  },
  carrots(mesh, x, y, z, random) {
    const along = lineThrough([x, y + 0.014, z], random);
    addConeBetween(mesh, along(-0.06), along(0.06), 0.014, 0.003, 6, "#e0782a");
    addConeBetween(mesh, along(-0.06), vecAdd(along(-0.105), [0, 0.012, 0]), 0.004, 0.013, 4, "#4f8a3a");
  },
  pumpkins(mesh, x, y, z) {
    const profile = pumpkin.map(([radius, height]) => [radius, y + height] as const);
    addSmoothLathe(mesh, x, z, profile, 16, "#d8742a", 0, noCaps, (angle) => 0.9 + 0.1 * Math.abs(Math.cos(4 * angle)));
    addConeBetween(mesh, [x, y + 0.073, z], [x + 0.004, y + 0.094, z], 0.007, 0.005, 5, "#5a4a2a");
  },
} satisfies Record<string, ProduceBuilder>;

export type ProduceKind = keyof typeof produceKinds;

const standPairs: readonly (readonly [ProduceKind, ProduceKind])[] = [
  ["apples", "squash"],
  ["tomatoes", "greens"],
  ["corn", "potatoes"],
  ["carrots", "apples"],
  ["pumpkins", "corn"],
  ["greens", "tomatoes"],
];

const largeProduce: ReadonlySet<ProduceKind> = new Set(["corn", "carrots", "greens", "pumpkins"]);

/** A low tray over z 0 to 0.4 with two layers of one kind. */
function buildProduceCrate(kind: ProduceKind, seed: number): ModelMesh {
  const mesh = new ModelMesh();
  mesh.box(-0.47, 0, 0, 0.47, 0.02, 0.4, crateWoods[1]);
  for (const x of [-0.47, 0.45]) mesh.box(x, 0.02, 0.02, x + 0.02, 0.1, 0.38, crateWoods[0]);
  mesh.box(-0.47, 0.02, 0, 0.47, 0.1, 0.02, crateWoods[0]);
  mesh.box(-0.47, 0.02, 0.38, 0.47, 0.1, 0.4, crateWoods[2]);
  const random = parkMillerRng(seed);
  const addItem: ProduceBuilder = produceKinds[kind];
  const [columns, rows] = largeProduce.has(kind) ? [5, 3] : [9, 4];
  for (const layer of [0, 1]) {
    for (let column = 0; column < columns - 2 * layer; column++) {
      for (let row = 0; row < rows - layer; row++) {
        const x = -0.41 + ((column + layer + 0.5 * (row & 1)) * 0.82) / columns + 0.02 * (random() - 0.5);
        const z = 0.06 + ((row + 0.5 * layer) * 0.3) / rows + 0.02 * (random() - 0.5);
        addItem(mesh, x, 0.02 + 0.04 * layer, z, random);
      }
    }
  }
  return mesh;
}

/** A boarded counter with two trays tilted toward the buyer at +z, the back one a step higher. */
export function buildProduceStand(index: number): ModelMesh {
  const mesh = new ModelMesh();
  mesh.box(-0.45, 0.06, -0.43, 0.45, 0.68, 0.42, "#3a2a1c");
  for (const x of [-0.49, 0.43]) {
    mesh.box(x, 0, 0.39, x + 0.06, 0.7, 0.45, crateFrame);
    mesh.box(x, 0, -0.47, x + 0.06, 0.93, -0.41, crateFrame);
    mesh.box(x + 0.005, 0.7, -0.03, x + 0.055, 0.83, 0.03, crateFrame);
  }
  crateWoods.forEach((wood, row) => {
    const y = 0.07 + 0.21 * row;
    mesh.box(-0.47, y, -0.45, 0.47, y + 0.195, 0.44, wood);
  });
  mesh.box(-0.48, 0.685, -0.46, 0.48, 0.705, 0.46, crateFrame);
  const [front, back] = standPairs[index];
  appendMesh(mesh, buildProduceCrate(front, 11 + 2 * index), rotationX(0.2), [0, 0.785, 0.05]);
  appendMesh(mesh, buildProduceCrate(back, 12 + 2 * index), rotationX(0.25), [0, 0.92, -0.42]);
  return mesh;
}

/** A level line through a point at a drawn angle; the result gives the point so far along it. */
function lineThrough(point: Vec3, random: Random): (distance: number) => Vec3 {
  const angle = Math.PI * random();
  return (distance) => vecAdd(point, polarPoint(angle, distance, 0));
}
