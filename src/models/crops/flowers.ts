// Cut flowers: a bunch of leafy stems, with buds at stage 1. The blooms are a model of their own, since each tile has
// its own colour.
import { twoPi } from "../../core/math";
import type { Rng } from "../../core/rng";
import { type Vec3, vecLerp } from "../../core/vec";
import { modelParts } from "../kit/parts";
import { addLeaf, type LeafStyle } from "./leaves";
import { addCurveTube, addPlantEllipsoid, around, type PlantMesh, type StageBuilder } from "./plant-mesh";

const part = modelParts.tintedSheet;
/** By stage. */
const stemCounts = [3, 4, 5, 5];
const youngHeights = [0.12, 0.3];

// biome-ignore format: table
const leafStyle: LeafStyle = { shape: "lance", colour: "#4f8f3a", light: "#6fae4c", part, pitch: 0.45, droop: 0.5, cup: 0.3, segments: 4 };

/** From this stage on each stem ends at a bloom's anchor; before it, there is nothing for a bloom to sit on. */
export const firstBloomingStage = 2;

export const buildFlower: StageBuilder = (mesh, rng, stage, blooms) => {
  const stems = mesh.detailCount(stemCounts[stage]);
  for (let index = 0; index < stems; index++) {
    const top = stage < firstBloomingStage ? youngStemTop(rng, stage, index / stems) : blooms[index];
    addStem(mesh, rng, [top[0], top[1], top[2]], stage === 1);
  }
};

function youngStemTop(rng: Rng, stage: number, turns: number): Vec3 {
  return around(twoPi * turns + 0.8 * rng(), 0.1 + 0.2 * rng(), youngHeights[stage] * (0.75 + 0.35 * rng()));
}

/** It leans outward, with three leaves low down. */
function addStem(mesh: PlantMesh, rng: Rng, top: Vec3, budding: boolean): void {
  const foot: Vec3 = [0.4 * top[0], 0, 0.4 * top[2]];
  const angle = Math.atan2(top[2], top[0]);
  addCurveTube(mesh, (t) => vecLerp(foot, top, t), 0.005, [3, 3], "#5a9a3e", part);
  for (let leaf = 0; leaf < 3; leaf++) {
    const base = vecLerp(foot, top, 0.12 + 0.22 * leaf);
    addLeaf(mesh, base, angle + 2.3 * leaf + 0.5 * rng(), [0.12 - 0.02 * leaf, 0.03], leafStyle);
  }
  if (budding) addPlantEllipsoid(mesh, top, [0.02, 0.028, 0.02], [6, 4], "#6a9a42", part);
}
