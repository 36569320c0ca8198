// The longnose gar: a log in diamond armour, with a beak of needles.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import type { Vec3 } from "../../../../core/vec";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise } from "../../kit/noise";
import { fadeOut, layered } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { finMarking } from "../masks";
import { addRootedCone } from "../probes";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.36, z1: 0.5, n: 2.1,
  w: [
    [-0.36, 0.02], [-0.25, 0.036], [-0.05, 0.055], [0.1, 0.058], [0.18, 0.049],
    [0.23, 0.036], [0.28, 0.021], [0.35, 0.014], [0.43, 0.012], [0.5, 0.008],
  ],
  top: [
    [-0.36, 0.024], [-0.25, 0.045], [-0.05, 0.066], [0.1, 0.06], [0.18, 0.048],
    [0.23, 0.036], [0.28, 0.022], [0.35, 0.016], [0.43, 0.014], [0.5, 0.01],
  ],
  bot: [
    [-0.36, 0.024], [-0.25, 0.042], [-0.05, 0.062], [0.1, 0.056], [0.18, 0.044],
    [0.23, 0.032], [0.28, 0.021], [0.35, 0.016], [0.43, 0.014], [0.5, 0.01],
  ],
};

export function buildGar(options: FishBuildOptions): FishBuilder {
  // The cut is a slit just 0.003 in half height but 0.12 in half length. It runs from z 0.28 out
  // past the snout's tip at 0.5, which parts the beak into two jaws.
  const fish = new FishBuilder(options)
    .body(outline)
    .cut([0, -0.0008, 0.4], [0.02, 0.003, 0.12], { k: 0.002 })
    .mat("mouth", "#3a1a14")
    .paint(skin);
  addBeak(fish);
  const lids = [eyelid([0.1, 1, -0.35], 1.25, "#4a4a2a")];
  addSurfaceEye(fish, 0.016, 0.205, 0.021, {
    pop: 0.7,
    iris: "#c8a038",
    pupil: 0.38,
    irisSize: 0.72,
    look: [1, 0.1, 0.6],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin({ ax, y, z, h }: SkinPoint): Rgb {
  // The distance to the nearest whole number, from 0 to 0.5: 2.9 gives 0.1.
  const offWhole = (value: number) => Math.abs(value - Math.round(value));
  // Whole values of the two sums form two sets of slanting lines that cross. The smaller distance
  // belongs to the nearer line, so together they outline diamonds about 0.018 long and 0.014 high.
  const seam = Math.min(offWhole(55 * z + 70 * y), offWhole(55 * z - 70 * y));
  const [dot, , kind] = cellNoise(z, y, ax, 0.022, 6);
  const spot = kind < 0.7 ? fadeOut(0.004, 0.0065, dot) : 0;
  // The armour's seams fade out between z 0.22 and 0.26, before the beak narrows. The spots keep
  // to the rear: full behind z -0.1 and gone by 0.05.
  return layered(
    "#e8e2c8",
    ["#8a8458", smoothstep(-0.6, -0.1, h)],
    ["#4a4a2a", smoothstep(0.3, 0.85, h)],
    ["#1e1c10", 0.5 * fadeOut(0.04, 0.12, seam) * fadeOut(0.22, 0.26, z)],
    ["#1e1c10", spot * fadeOut(-0.1, 0.05, z) * smoothstep(-0.5, -0.2, h)],
  );
}

function addBeak(fish: FishBuilder): void {
  // Twelve teeth stand from z 0.3 to 0.476. Their roots sit at 0.8 of the beak's half width, read
  // afresh at each z, so they stay in the jaw as it thins.
  for (let i = 0; i < 12; i++) {
    const z = 0.3 + 0.016 * i;
    addRootedCone(fish, [0.8 * fish.surfX(0, z), -0.001, z], [0.05, -1, 0.1], 0.0018, 0.0055, "#f3eedc", 4);
  }
  // The jaws are thinner than a cell of the grid, which would break them off. These two bones keep them whole.
  for (const [side, colour] of [
    [1, "#5e5c38"],
    [-1, "#c8c2a0"],
  ] as const) {
    // At z 0.25 both bones are 0.011 thick and 0.011 off the middle, so they just touch. At the
    // tip they are 0.005 thick and 0.006 off, which leaves a gap of 0.002 and keeps the mouth
    // visible. Thicker bones would close it.
    const tip: Vec3 = [0, side * 0.006, 0.5];
    fish.tube([[0, side * 0.011, 0.25], tip], 0.011, 0.005, colour, { sides: 10 }).ball(tip, 0.005, colour);
  }
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // A fin is thin, so its noise is sampled with the third coordinate at 0, and both faces get the
  // same spots.
  const spot = finMarking("#1e1810", ({ y, z }) => 0.7 * fadeOut(0.004, 0.007, cellNoise(z, y, 0, 0.02, 11)[0]));
  const fin = { base: "#7a5a30", edge: "#a8844a", ray: "#3a2a14", spot, scallop: 0.12 };
  addTopFin(fish, -0.18, -0.27, 7, sloping(0.06, 0.05), { ...fin, scallop: 0.1, sweep: 0.6 });
  addBottomFin(fish, -0.18, -0.27, 7, sloping(0.06, 0.05), { ...fin, scallop: 0.1 });
  // Adding 0.01 tilts the tail upwards: the outer rays end at 0.09 above and 0.07 below. The
  // middle ray is the longest at 0.13.
  addTailFin(fish, -0.35, 0.02, 11, (_, l) => [0.13 - 0.03 * l * l, 0.08 * l + 0.01], fin);
  addSideFin(fish, [-0.03, 0.17], [-0.035, 0.16], 5, () => [0.025, -0.025, -0.05], fin);
  addSideFin(fish, [-0.04, -0.08], [-0.042, -0.1], 5, () => [0.02, -0.03, -0.04], fin);
}
