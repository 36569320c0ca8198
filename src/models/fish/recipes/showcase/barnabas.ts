// Old Barnabas, a legend: a mossy sturgeon in rows of bony plates, with somebody's lure still hanging from his lip.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import type { Vec3 } from "../../../../core/vec";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { bezierPoints, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { fractalNoise } from "../../kit/noise";
import { band, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import type { TailRay } from "../../placing";
import { addBarbel, addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.34, z1: 0.5, n: 2.3,
  w: [
    [-0.34, 0.02], [-0.22, 0.038], [-0.05, 0.066], [0.15, 0.074],
    [0.3, 0.066], [0.4, 0.05], [0.47, 0.03], [0.5, 0.014],
  ],
  top: [
    [-0.34, 0.024], [-0.22, 0.048], [-0.05, 0.08], [0.15, 0.08],
    [0.3, 0.064], [0.4, 0.038], [0.47, 0.02], [0.5, 0.012],
  ],
  bot: [
    [-0.34, 0.024], [-0.22, 0.044], [-0.05, 0.07], [0.15, 0.07],
    [0.3, 0.058], [0.4, 0.038], [0.47, 0.018], [0.5, 0.012],
  ],
  yc: [[-0.34, 0.03], [-0.25, 0.01], [0, 0], [0.5, -0.004]],
};

export function buildBarnabas(options: FishBuildOptions): FishBuilder {
  // The helpers further down ask the fish for topAt, midAt and surfX, so the body must be laid
  // before they run.
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.042, 0.4], [0.022, 0.008, 0.016], { mat: "lip", k: 0.008 })
    .mat("lip", "#d8b8a0")
    .mat("scute", "#a49c86")
    .paint(skin);
  addScutes(fish);
  addUnderSnout(fish);
  const lids = [eyelid([-0.1, 1, -0.25], 1.3, "#5a564a"), eyelid([0, -1, 0.1], 1.1, "#6a6658")];
  // Raising the lids or turning the look is free, but the pupil has to stay outside the skin: the
  // recipe tests measure it at the eye's centre plus the normalised look times the radius.
  addSurfaceEye(fish, 0.022, 0.36, 0.017, {
    pop: 0.6,
    iris: "#8a7a50",
    pupil: 0.42,
    irisSize: 0.7,
    look: [1, 0.1, 0.35],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin({ x, ax, y, z, h }: SkinPoint): Rgb {
  // The first colour is the ground and the later rows are laid over it, each by its own amount.
  // The scar comes last so that moss can't cover it: its line climbs towards the head, from y
  // -0.01 at z 0.05 to 0.046 at z 0.19, and the plateau ends it at those same two places.
  return layered(
    "#dad2bc",
    ["#7e786a", smoothstep(-0.5, -0.1, h)],
    ["#4e4a3e", smoothstep(0.3, 0.8, h)],
    ["#2e2a22", 0.35 * smoothstep(0.5, 0.75, fractalNoise(22 * z, 22 * y, 22 * ax))],
    ["#5a6a38", 0.75 * smoothstep(0.4, 0.9, h) * smoothstep(0.4, 0.6, fractalNoise(10 * z + 7, 10 * y, 10 * x))],
    ["#c8c0b0", band(y - (0.01 + 0.4 * (z - 0.1)), 0.0015, 0.0035) * plateau(0.05, 0.07, 0.17, 0.19, z)],
  );
}

function addScutes(fish: FishBuilder): void {
  for (let i = 0; i < 12; i++) {
    // The twelve back plates run from z 0.33 to -0.242, inside the outline's own range.
    const z = 0.33 - 0.052 * i;
    fish.blob([0, fish.topAt(z) + 0.006, z], [0.012, 0.016, 0.02], { mat: "scute", k: 0.008 });
  }
  for (let i = 0; i < 15; i++) {
    const z = 0.27 - 0.038 * i;
    // Taking the height from midAt at each z lets the row follow the body where its middle rises
    // towards the tail.
    const y = fish.midAt(z) + 0.014;
    // The centre lies 0.002 outside the flank, so a plate stands proud yet stays joined to the
    // skin. With mirror, the 15 steps make 30 plates.
    fish.blob([fish.surfX(y, z) + 0.002, y, z], [0.012, 0.011, 0.016], { mat: "scute", k: 0.006, mirror: true });
  }
}

// biome-ignore format: the old line, its lure, and two pairs of barbels
function addUnderSnout(fish: FishBuilder): void {
  fish.tube([[0.02, -0.046, 0.398], [0.026, -0.058, 0.396], [0.03, -0.066, 0.392]], 0.0022, 0.0022, "#b8b8b0");
  // The lure starts 0.002 below the end of the line, well within its own thickness of 0.007, so no
  // gap shows between them.
  const lure = bezierPoints([[0.03, -0.068, 0.392], [0.034, -0.085, 0.39], [0.036, -0.1, 0.386]], 6);
  fish.tube(lure, 0.007, 0.0045, "#d0322a", { sides: 8, tipCol: "#f0ece0" });
  for (const i of [0, 1]) {
    // The second path starts further out, at x 0.018 instead of 0.006, and its tip spreads to 0.03
    // instead of 0.014, which keeps the two pairs apart.
    const path: Vec3[] =
      [[0.006 + 0.012 * i, -0.022, 0.445], [0.01 + 0.014 * i, -0.045, 0.45], [0.014 + 0.016 * i, -0.06, 0.435]];
    addBarbel(fish, path, 0.0028, 0.0014, "#d8c8b0");
  }
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#5a5446", edge: "#8a8472", ray: "#2e2a22", scallop: 0.1 };
  // The lobes are unequal: l = 1 gives a ray 0.19 long that rises 0.12, l = -1 one 0.12 long that
  // drops 0.07. Zero counts with the lower lobe and gives 0.08.
  const lobes: TailRay = (_, l) => (l > 0 ? [0.16 + 0.03 * l, 0.12 * l] : [0.08 - 0.04 * l, 0.07 * l]);
  addTopFin(fish, -0.2, -0.28, 7, sloping(0.06, 0.04), { ...fin, sweep: 0.6 });
  addBottomFin(fish, -0.2, -0.27, 6, sloping(0.05, 0.035), fin);
  // The yc here repeats the 0.03 that the outline table holds at z -0.34, so change the two
  // together.
  addTailFin(fish, -0.33, 0.022, 12, lobes, { ...fin, scallop: 0.12, yc: 0.03 });
  addSideFin(fish, [-0.04, 0.27], [-0.055, 0.26], 6, () => [0.05, -0.03, -0.08], fin);
  addSideFin(fish, [-0.05, -0.1], [-0.055, -0.13], 5, () => [0.025, -0.035, -0.05], fin);
}
