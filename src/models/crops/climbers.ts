// The crops that grow up a stick: tomatoes and beans. Their fruit is a model of its own.
import { twoPi } from "../../core/math";
import type { Rng } from "../../core/rng";
import { modelParts } from "../kit/parts";
import { addLeaf, addRosette, type LeafStyle, leafMaturity } from "./leaves";
import { addCurveTube, addPlantEllipsoid, around, type PlantMesh, randomAngle, type StageBuilder } from "./plant-mesh";

const { still, sheet, tintedSheet } = modelParts;

/** By stage. */
const tomato = { branches: [3, 4, 6, 7, 7], heights: [0.18, 0.4, 0.7, 0.9, 0.92] };
const bean = { leaves: [2, 5, 11, 15, 15], heights: [0.15, 0.55, 1.1, 1.45, 1.45] };

const vineGreen = "#6c9c40";
/** How far from its pole a bean winds, and how many turns it makes in a metre. */
const coilRadius = 0.028;
const coilsPerMetre = 2.3;

// biome-ignore format: table
const styles = {
  tomatoLeaf:  { shape: "oval", colour: "#4a8a3a", part: tintedSheet, pitch: 0.2, droop: 0.5, cup: 0.25, lobes: 0.25, segments: 4 },
  tomatoPetal: { shape: "lance", colour: "#f2d23a", part: sheet, pitch: -0.3, droop: 0.2, cup: 0.1, segments: 2 },
  beanLeaflet: { shape: "heart", colour: "#5a9a40", light: "#7cb556", part: tintedSheet, pitch: 0.1, droop: 0.55, cup: 0.25, segments: 4 },
  beanPetal:   { shape: "round", colour: "#e9e3f2", part: sheet, pitch: -0.2, droop: 0, cup: 0.3, segments: 2 },
} satisfies Record<string, LeafStyle>;

/** A bush that is tied to a stake from stage 1 on, and flowers at stage 2. */
export const buildTomato: StageBuilder = (mesh, rng, stage) => {
  const height = tomato.heights[stage];
  if (stage > 0) {
    // From 0.05 below the ground to 0.15 above the full height: at stage 3, where the height is
    // 0.9, it ends at 1.05. No branch outgrows it, as a branch gets 0.6 to 1 times that height.
    addCurveTube(mesh, (t) => [0.08, -0.05 + (height + 0.2) * t, 0.06], 0.014, [4, 1], "#a58b5c", still);
    addPlantEllipsoid(mesh, [0.08, 0.6 * height, 0.06], [0.018, 0.008, 0.018], [6, 3], "#d8c89a", still);
  }
  const branches = tomato.branches[stage];
  for (let branch = 0; branch < branches; branch++) {
    // The jitter stays under the spacing, which is about 0.9 radians even with seven branches, so
    // neighbours never change places.
    addTomatoBranch(mesh, rng, stage, (twoPi * branch) / branches + 0.6 * rng());
  }
};

/** A vine that winds up a pole from stage 1 on, flowers at stage 2, and yellows when ripe. */
export const buildBean: StageBuilder = (mesh, rng, stage) => {
  const height = bean.heights[stage];
  if (stage > 0) addCurveTube(mesh, (t) => [0, -0.1 + 1.75 * t, 0], 0.013, [5, 1], "#b8a36a", still);
  const coils = coilsPerMetre * height;
  const vine = (t: number) => around(twoPi * coils * t, coilRadius, height * t);
  // Eight segments a turn keep the coil round: 1.45 metres make 3.3 turns and 27 segments. A
  // seedling's 0.15 metres would get only 3, so the floor of 4 applies.
  addCurveTube(mesh, vine, 0.006, [3, Math.max(4, Math.round(8 * coils))], vineGreen, tintedSheet);

  const leaves = mesh.detailCount(bean.leaves[stage]);
  for (let leaf = 0; leaf < leaves; leaf++) {
    // Leaves are spread by the count in use, so a thinned vine is still covered from foot to top.
    // With 15 on 1.45 metres, the first sits at 0.06 and the last at 1.37.
    addBeanLeaf(mesh, rng, stage, 2.2 * leaf + 0.8 * rng(), (height * (leaf + 0.6)) / (leaves + 0.4));
  }
  if (stage !== 2) return;
  for (const up of [0.4, 0.6, 0.8]) {
    addRosette(mesh, around(randomAngle(rng), 0.08, height * up), 4, [0.025, 0.014], styles.beanPetal);
  }
};

function addTomatoBranch(mesh: PlantMesh, rng: Rng, stage: number, angle: number): void {
  const elevation = 0.9 + 0.4 * rng();
  const height = tomato.heights[stage] * (0.6 + 0.4 * rng());
  // A straight line. The elevation lies between 0.9 and 1.3 radians, so the tangent stays well
  // above zero and the tip ends 0.19 to 0.56 of the height away from the foot.
  const midline = (t: number) => around(angle, (0.7 * height * t) / Math.tan(elevation), height * t);
  addCurveTube(mesh, midline, (t) => 0.015 * (1 - 0.5 * t), [4, 3], "#5e8f38", tintedSheet);
  for (let node = 1; node <= 4; node++) {
    const size = (0.08 + 0.05 * leafMaturity(stage)) * (0.8 + 0.4 * rng());
    for (const side of [-1, 1]) {
      // Dividing by 4.2 puts the last pair at 0.95, just short of the tip. Both leaves of a pair
      // share a size, but each draws its own turn away from the branch.
      addLeaf(mesh, midline(node / 4.2), angle + side * (1.1 + 0.4 * rng()), [size, 0.45 * size], styles.tomatoLeaf);
    }
  }
  if (stage === 2) addRosette(mesh, midline(0.8), 5, [0.03, 0.012], styles.tomatoPetal);
}

function addBeanLeaf(mesh: PlantMesh, rng: Rng, stage: number, angle: number, height: number): void {
  const petiole = (t: number) => around(angle, coilRadius + 0.07 * t, height + 0.03 * t);
  addCurveTube(mesh, petiole, 0.004, [3, 1], vineGreen, tintedSheet);
  const size = (0.07 + 0.03 * rng()) * (stage === 0 ? 0.7 : 1);
  const colour = stage === 4 ? "#8a9a42" : styles.beanLeaflet.colour;
  for (const side of [-1, 0, 1]) {
    // A copy, so that the shared style stays as it is. The middle leaflet is pitched at 0.1 and
    // the outer two at -0.1.
    const style = { ...styles.beanLeaflet, colour, pitch: 0.1 - 0.2 * Math.abs(side) };
    addLeaf(mesh, petiole(1), angle + 0.9 * side, [1.25 * size, 0.85 * size], style);
  }
}
