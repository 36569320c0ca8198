// Cut flowers: a bunch of leafy stems, with buds at stage 1. The blooms are a model of their own, since each tile has
// its own colour.
import { lerp, twoPi } from "../../core/math";
import { modelParts } from "../kit/parts";
import { addLeaf, type LeafStyle } from "./leaves";
import { addCurveTube, addPlantEllipsoid, around, type StageBuilder } from "./plant-mesh";

const part = modelParts.tintedSheet;
/** By stage. */
const stemCounts = [3, 4, 5, 5];
const heights = [0.12, 0.3, 0.45, 0.5];

// biome-ignore format: table
const leafStyle: LeafStyle = { shape: "lance", colour: "#4f8f3a", light: "#6fae4c", part, pitch: 0.45, droop: 0.5, cup: 0.3, segments: 4 };

export const buildFlower: StageBuilder = (mesh, rng, stage) => {
  const stems = mesh.detailCount(stemCounts[stage]);
  for (let index = 0; index < stems; index++) {
    const angle = (twoPi * index) / stems + 0.8 * rng();
    const foot = 0.04 + 0.08 * rng();
    const height = heights[stage] * (0.75 + 0.35 * rng());
    const stem = (t: number) => around(angle, foot * lerp(1, 2.5, t), height * t);
    addCurveTube(mesh, stem, 0.005, [3, 3], "#5a9a3e", part);
    for (let leaf = 0; leaf < 3; leaf++) {
      const base = around(angle, foot * (1 + 0.3 * leaf), height * (0.12 + 0.22 * leaf));
      addLeaf(mesh, base, angle + 2.3 * leaf + 0.5 * rng(), [0.12 - 0.02 * leaf, 0.03], leafStyle);
    }
    if (stage === 1)
      addPlantEllipsoid(mesh, around(angle, 2 * foot, height), [0.02, 0.028, 0.02], [6, 4], "#6a9a42", part);
  }
};
