// Wheat: a tuft of grass that shoots into stems, sets ears, and turns gold and nods.
import { sineArch } from "../../core/math";
import type { Rng } from "../../core/rng";
import { type Vec3, vecAdd } from "../../core/vec";
import { modelParts } from "../kit/parts";
import { type Colour, mixColours } from "../kit/shading";
import { addLeaf, type LeafStyle } from "./leaves";
import { addCurveTube, around, checkered, type PlantMesh, randomAngle, type StageBuilder } from "./plant-mesh";

const part = modelParts.tintedSheet;
const tillerCounts = [5, 8, 10, 11, 11];
const heights = [0.18, 0.4, 0.78, 1, 0.98];
const gold = "#d9b75c";
const straw = "#c7a24e";

/**
 * The const assertion keeps the shape a literal, which plain inference would widen to string in
 * the styles that spread this.
 */
const blade = { shape: "grass", part, segments: 4 } as const;

export const buildWheat: StageBuilder = (mesh, rng, stage) => {
  const ripe = stage === 4;
  // Drawn once, before the loop, so the stems of one tuft share their green.
  const green = mixColours("#7fae4a", "#8fbc55", 0.3 * rng());
  const stemColour = ripe ? straw : mixColours(green, gold, stage === 3 ? 0.25 : 0);
  const leafColour = ripe ? mixColours(straw, "#a88a3e", 0.3) : "#6f9f40";
  for (let tiller = 0; tiller < tillerCounts[stage]; tiller++) {
    // The square root spreads the feet evenly over the disc: a draw of 0.25 gives half the full
    // radius, and that inner circle holds a quarter of the area. Without it they would crowd the
    // middle.
    const spread = 0.3 * Math.sqrt(rng());
    const foot = around(randomAngle(rng), spread, 0);
    const height = heights[stage] * (0.8 + 0.25 * rng());
    const [leanX, leanZ] = [0.18 * (rng() - 0.5), 0.18 * (rng() - 0.5)];
    // The two youngest stages have no stems, just blades from the ground.
    if (stage < 2) {
      addShoots(mesh, rng, foot, height, stage === 0 ? "#8cc65c" : "#79ab45");
      continue;
    }
    // The lean is scaled by the height and by t squared, so a stem rises straight from its foot
    // and its tip moves at most 0.09 of its height along either axis.
    const stem = (t: number) => vecAdd(foot, [leanX * height * t * t, height * t, leanZ * height * t * t]);
    addCurveTube(mesh, stem, (t) => 0.012 * (1 - 0.4 * t), [3, 3], stemColour, part);
    for (const up of [0.25, 0.5]) {
      const yaw = randomAngle(rng);
      const style: LeafStyle = { ...blade, colour: leafColour, pitch: 0.6 + 0.4 * rng(), droop: 0.6, cup: 0.3 };
      addLeaf(mesh, stem(up), yaw, [0.26 + 0.08 * rng(), 0.02], style);
    }
    if (stage >= 3) addEar(mesh, rng, stem(1), ripe);
  }
};

/**
 * A pitch of 1.15 to 1.45 rad keeps both blades close to upright, which is 1.57.
 */
function addShoots(mesh: PlantMesh, rng: Rng, foot: Vec3, length: number, colour: Colour): void {
  for (let shoot = 0; shoot < 2; shoot++) {
    const yaw = randomAngle(rng);
    addLeaf(mesh, foot, yaw, [length, 0.018], { ...blade, colour, pitch: 1.15 + 0.3 * rng(), droop: 0.35, cup: 0.2 });
  }
}

function addEar(mesh: PlantMesh, rng: Rng, base: Vec3, ripe: boolean): void {
  const tilt = ripe ? 0.55 : 0.12;
  const toward = randomAngle(rng);
  const length = 0.13 + 0.03 * rng();
  // The tilt is measured from the vertical: a ripe ear 0.15 long ends 0.078 to the side and 0.128
  // up, while a green one stands almost straight.
  const ear = (t: number) => vecAdd(base, around(toward, Math.sin(tilt) * length * t, Math.cos(tilt) * length * t));
  const radius = (t: number) => 0.03 * sineArch(0.12 + 0.8 * t, 0.7) * (1 - 0.25 * t);
  addCurveTube(mesh, ear, radius, [5, 4], checkered(ripe ? gold : mixColours("#9cc25e", gold, 0.2), 5, 8), part);

  const colour = ripe ? "#e6cf8a" : "#a8c56c";
  // Taking off the tilt lowers the awns as the ear nods, from 1.08 rad on a green ear to 0.65 on a
  // ripe one.
  const awn: LeafStyle = { ...blade, colour, pitch: 1.2 - tilt, droop: 0.1, cup: 0, segments: 2 };
  [0.3, 0.5, 0.7, 0.9].forEach((t, index) => {
    addLeaf(mesh, ear(t), toward + (index % 2 ? 0.6 : -0.6), [0.1, 0.003], awn);
  });
}
