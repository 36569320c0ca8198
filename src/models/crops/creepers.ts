// The crops that spread over the ground: pumpkins and strawberries. Their fruit is a model of its own.
import { twoPi } from "../../core/math";
import type { Rng } from "../../core/rng";
import { type Vec3, vecAdd } from "../../core/vec";
import { modelParts } from "../kit/parts";
import { addLeaf, addRosette, type LeafStyle, leafMaturity } from "./leaves";
import { addCurveTube, addPlantEllipsoid, around, type PlantMesh, randomAngle, type StageBuilder } from "./plant-mesh";

const { sheet, tintedSheet } = modelParts;

/** By stage. */
const pumpkin = { leaves: [3, 6, 8, 10], reaches: [0.15, 0.3, 0.42, 0.46], leafSizes: [0.1, 0.16, 0.2, 0.22] };
const strawberry = { leaves: [4, 7, 10, 11], heights: [0.06, 0.11, 0.15, 0.16], flowers: [0, 0, 5, 2] };

// biome-ignore format: table
const styles = {
  pumpkinLeaf:       { shape: "round", colour: "#4b8a36", light: "#6fa84c", tip: "#3f7a2e", part: tintedSheet, pitch: 0.15, droop: 0.35, cup: 0.12, lobes: 0.12, segments: 7 },
  pumpkinPetal:      { shape: "oval", colour: "#f2b632", part: sheet, pitch: 0.9, droop: 0.3, cup: 0.4, segments: 3 },
  strawberryLeaflet: { shape: "round", colour: "#3f8034", light: "#5fa048", part: tintedSheet, pitch: 0.15, droop: 0.15, cup: 0.3, lobes: 0.18, segments: 4 },
  strawberryPetal:   { shape: "round", colour: "#f6f4ec", part: sheet, pitch: 0.25, droop: 0, cup: 0.15, segments: 2 },
} satisfies Record<string, LeafStyle>;

/** Two vines under big leaves; from stage 2 on with tendrils and flowers. */
export const buildPumpkin: StageBuilder = (mesh, rng, stage) => {
  const reach = pumpkin.reaches[stage];
  const direction = randomAngle(rng);
  addCurveTube(
    mesh,
    (t) => around(direction, reach * t, 0.03 + 0.02 * Math.sin(6 * t)),
    0.02,
    [4, 4],
    "#6a9a3a",
    sheet,
  );
  // The negative distance sends this one the opposite way, to 0.7 of the reach: 0.32 against 0.46
  // at stage 3.
  addCurveTube(mesh, (t) => around(direction, -0.7 * reach * t, 0.03), 0.018, [4, 3], "#6a9a3a", sheet);
  const leaves = mesh.detailCount(pumpkin.leaves[stage]);
  // The angles are even but for a jitter of up to 0.7 radians. With ten leaves they are 0.63
  // apart, so neighbours may swap places or overlap.
  for (let leaf = 0; leaf < leaves; leaf++) addPumpkinLeaf(mesh, rng, stage, (twoPi * leaf) / leaves + 0.7 * rng());
  if (stage < 2) return;

  for (let tendril = 0; tendril < 2; tendril++) {
    const foot = around(randomAngle(rng), 0.2, 0.06);
    // A spiral that widens from nothing at its foot to 0.03 while it climbs 0.1. Nine radians are
    // about 1.4 turns, which is what the eight segments are for.
    addCurveTube(mesh, (t) => vecAdd(foot, around(9 * t, 0.03 * t, 0.1 * t)), 0.004, [3, 8], "#86b050", tintedSheet);
  }
  for (let flower = 0; flower < 2; flower++) {
    const stalk = archFrom([0, 0, 0], randomAngle(rng), 0.3, 0.16);
    addCurveTube(mesh, stalk, 0.005, [3, 3], "#77a545", tintedSheet);
    // Set on the end of the curve that the stalk was drawn from, so a change to the arch moves the
    // flower along with it.
    addRosette(mesh, stalk(1), 5, [0.06, 0.03], styles.pumpkinPetal);
  }
};

/** A crown of threefold leaves, with white flowers from stage 2 on. */
export const buildStrawberry: StageBuilder = (mesh, rng, stage) => {
  const leaves = mesh.detailCount(strawberry.leaves[stage]);
  for (let leaf = 0; leaf < leaves; leaf++) addStrawberryLeaf(mesh, rng, stage, (twoPi * leaf) / leaves + 0.5 * rng());
  if (stage < 2) return;
  for (let flower = 0; flower < mesh.detailCount(strawberry.flowers[stage]); flower++) {
    // At stage 2 the height comes to 0.155, about that of the tallest leaf stalks, which reach
    // 1.05 times 0.15.
    const centre = around(randomAngle(rng), 0.06 + 0.12 * rng(), 0.9 * strawberry.heights[stage] + 0.02);
    addRosette(mesh, centre, 5, [0.03, 0.019], styles.strawberryPetal);
    addPlantEllipsoid(mesh, vecAdd(centre, [0, 0.006, 0]), [0.01, 0.007, 0.01], [5, 3], "#e6c33a", sheet);
  }
};

function addPumpkinLeaf(mesh: PlantMesh, rng: Rng, stage: number, angle: number): void {
  // Between 0.12 and 0.6 of the reach from the middle: 0.06 to 0.28 at stage 3. The blade's yaw
  // then strays from the given angle by up to 0.7 radians, 0.4 from the stalk and 0.3 from the
  // blade itself.
  const foot = around(angle, 0.6 * pumpkin.reaches[stage] * (0.2 + 0.8 * rng()), 0);
  const height = stage === 0 ? 0.1 : 0.16 + 0.12 * rng();
  const toward = angle + 0.8 * (rng() - 0.5);
  const petiole = archFrom(foot, toward, 0.12, height);
  addCurveTube(mesh, petiole, 0.01, [3, 3], "#77a545", tintedSheet);

  const size = pumpkin.leafSizes[stage] * (0.8 + 0.35 * rng());
  const yaw = toward + 0.6 * (rng() - 0.5);
  addLeaf(mesh, petiole(1), yaw, [1.5 * size, 0.9 * size], { ...styles.pumpkinLeaf, twist: 0.4 * (rng() - 0.5) });
}

function addStrawberryLeaf(mesh: PlantMesh, rng: Rng, stage: number, angle: number): void {
  const elevation = 0.5 + 0.7 * rng();
  const height = strawberry.heights[stage] * (0.55 + 0.5 * rng());
  // Dividing by the tangent lets flat stalks reach far and keeps steep ones close: at an elevation
  // of 0.5 the reach is 1.65 times the height, at 1.2 only 0.35 times.
  const petiole = archFrom([0, 0, 0], angle, (0.9 * height) / Math.tan(elevation), height);
  addCurveTube(mesh, petiole, 0.006, [3, 3], "#6a8f3a", tintedSheet);

  const size = (0.05 + 0.035 * leafMaturity(stage)) * (0.85 + 0.3 * rng());
  const style = { ...styles.strawberryLeaflet, pitch: 0.15 + 0.35 * rng() };
  for (const side of [-1, 0, 1]) {
    addLeaf(mesh, petiole(1), angle + 0.95 * side, [size * (side === 0 ? 1.05 : 0.92), 0.6 * size], style);
  }
}

/** A leaf stalk that rises steeply and ends level. */
function archFrom(foot: Vec3, angle: number, reach: number, height: number): (t: number) => Vec3 {
  // The distance grows evenly while the height follows a quarter of a sine wave: halfway out, the
  // stalk is already at 0.71 of its height, and at the end its slope is zero.
  return (t) => vecAdd(foot, around(angle, reach * t, height * Math.sin((t * Math.PI) / 2)));
}
