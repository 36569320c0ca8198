// The spiny dogfish: a slim grey shark with white spots, green eyes, a spine before each dorsal and no anal fin.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise } from "../../kit/noise";
import { fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { mottling } from "../masks";
import { addGillSlits, addSurfaceTube } from "./cruisers";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.28, z1: 0.47,
  w: [
    [-0.28, 0.012], [-0.18, 0.024], [-0.05, 0.042], [0.1, 0.054], [0.25, 0.058],
    [0.36, 0.052], [0.43, 0.036], [0.46, 0.02], [0.47, 0.009],
  ],
  top: [
    [-0.28, 0.016], [-0.18, 0.028], [-0.05, 0.05], [0.1, 0.062], [0.25, 0.06],
    [0.36, 0.051], [0.43, 0.03], [0.46, 0.013], [0.47, 0.006],
  ],
  bot: [
    [-0.28, 0.016], [-0.18, 0.026], [-0.05, 0.044], [0.1, 0.054], [0.25, 0.051],
    [0.36, 0.041], [0.43, 0.026], [0.46, 0.013], [0.47, 0.006],
  ],
  n: [[-0.28, 2], [0.2, 2.1], [0.4, 2.5]],
  yc: [[-0.28, 0.012], [-0.15, 0]],
};

export function buildDogfish(options: FishBuildOptions): FishBuilder {
  // The cut is centred at y -0.03, close to the belly line at z 0.4, so the mouth opens on the
  // underside, well behind the snout at 0.47.
  const fish = new FishBuilder(options)
    .body(outline)
    .cut([0, -0.03, 0.4], [0.03, 0.006, 0.03], { k: 0.004 })
    .mat("mouth", "#4a2024")
    .paint(skin);
  addSlitsAndSpines(fish);
  const lids = [eyelid([0.25, 1, 0.12], 1.12, "#44464e"), eyelid([0.25, -1, -0.2], 1.18, "#6a6c74")];
  addSurfaceEye(fish, 0.018, 0.375, 0.027, {
    pop: 0.62,
    iris: "#3cd060",
    pupil: 0.3,
    irisSize: 0.72,
    look: [1, 0.06, 0.8],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { ax, y, z, h } = point;
  const [spot, , kind] = cellNoise(z, 1.3 * y, 1.3 * ax, 0.034, 9);
  // Cells with a kind of 0.7 or more get no spot, which breaks up the grid. The two plateaus keep
  // the rest off the belly, the crown, the head and the tail stock.
  const spotted = kind < 0.7 ? plateau(-0.05, 0.15, 0.7, 0.85, h) * plateau(-0.2, -0.16, 0.24, 0.28, z) : 0;
  // A spot is solid out to 0.0065 and gone by 0.009. As y is scaled by 1.3 in the noise, it
  // reaches about 0.007 up and down. The white is listed after the greys so that it lies over
  // them.
  return layered(
    "#eeece6",
    ["#5a5c64", smoothstep(-0.35, -0.05, h)],
    ["#3e4048", smoothstep(0.25, 0.7, h)],
    ["#6a6258", 0.2 * mottling(point, 16, 0.4, 0.7)],
    ["#f6f4ec", fadeOut(0.0065, 0.009, spot) * spotted],
  );
}

// biome-ignore format: the gills, the groove under the snout, and the two spines
function addSlitsAndSpines(fish: FishBuilder): void {
  // The slits start at z 0.325 and step back to 0.269, just ahead of the side fin's root at 0.265.
  // They thin by 8 percent of the first radius a step, from 0.002 to 0.00136.
  addGillSlits(fish, 0.325, 0.014, 5, 0.1, -0.55, 0.002, "#2a2c32");
  addSurfaceTube(fish, [[0.455, -0.9], [0.44, -0.8], [0.425, -0.66], [0.414, -0.5], [0.416, -0.36]], 0.003, "#2a2226");
  const spine = { tipCol: "#fffcf0", sides: 5 };
  // Placed 0.006 ahead of the first fin's front edge at z 0.1 and sunk by the same amount into the
  // back. The second spine keeps that distance from the fin at -0.13, so move a fin and its spine
  // together. Neither is mirrored, as they stand on the middle line.
  fish.cone([0, fish.topAt(0.106) - 0.006, 0.106], [0, 1, -0.55], 0.0045, 0.05, "#e6e0cc", spine);
  fish.cone([0, fish.topAt(-0.124) - 0.006, -0.124], [0, 1, -0.55], 0.004, 0.044, "#e6e0cc", spine);
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#44464e", edge: "#6e7078", ray: "#34363c", rayMix: 0.04, fade: 2, pleat: 0, scallop: 0.05 };
  addTopFin(fish, 0.1, 0.03, 6, (t) => 0.012 + 0.05 * (1 - t) ** 1.3, { ...fin, sweep: 0.7 });
  addTopFin(fish, -0.13, -0.18, 5, (t) => 0.01 + 0.04 * (1 - t) ** 1.3, { ...fin, sweep: 0.7 });
  // Both branches give 0.09 at l 0, so the lobes meet without a step. The upper grows to 0.19; in
  // the lower, subtracting a negative l lengthens the ray to 0.11.
  addTailFin(fish, -0.275, 0.012, 11, (_, l) => (l > 0 ? [0.09 + 0.1 * l, 0.07 * l] : [0.09 - 0.02 * l, 0.055 * l]),
    { ...fin, scallop: 0.06 });
  addSideFin(fish, [-0.028, 0.265], [-0.04, 0.24], 6, (t) => [0.045 - 0.012 * t, -0.05 + 0.01 * t, -0.085 + 0.035 * t],
    { ...fin, inset: 0.008 });
  addSideFin(fish, [-0.035, -0.07], [-0.04, -0.1], 4, () => [0.03, -0.018, -0.035], fin);
}
