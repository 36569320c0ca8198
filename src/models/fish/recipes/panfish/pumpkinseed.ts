// The pumpkinseed: the bluegill's showy cousin, in orange and turquoise, with a red tip to its ear and long lashes.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise, frac } from "../../kit/noise";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addSurfaceEye } from "../../placing";
import { blotches, finMarking } from "../masks";
import { addLashes } from "../trimmings";
import { addGillFlap, addSunfishFins, panfishGillLine, sunfishBars, sunfishEar, sunfishGape } from "./sunfish";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.27, z1: 0.43, n: 2.1,
  w: [
    [-0.27, 0.02], [-0.16, 0.038], [-0.02, 0.063], [0.1, 0.072],
    [0.24, 0.069], [0.34, 0.058], [0.4, 0.042], [0.43, 0.026],
  ],
  top: [
    [-0.27, 0.034], [-0.2, 0.068], [-0.1, 0.134], [0.04, 0.18], [0.14, 0.186],
    [0.25, 0.163], [0.34, 0.116], [0.4, 0.068], [0.43, 0.038],
  ],
  bot: [
    [-0.27, 0.034], [-0.2, 0.062], [-0.1, 0.126], [0.04, 0.168], [0.17, 0.162],
    [0.27, 0.13], [0.35, 0.083], [0.4, 0.045], [0.43, 0.02],
  ],
};

/**
 * The outline comes before the gill flap because the flap asks the builder for its surface
 * position. The mouth is a ring with a cut through its middle, both near y 0.012, so they have to
 * move together. The lip blends from orange to olive between y 0.016 and 0.03.
 */
export function buildPumpkinseed(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .torus([0, 0.012, 0.448], 0.014, 0.009, { mat: "lip", k: 0.03, pitch: Math.PI / 2 - 0.35 })
    .cut([0, 0.013, 0.466], [0.009, 0.008, 0.02], { k: 0.003 })
    .mat("lip", ({ y }) => mixPaint("#e88a4a", "#7a8a4a", smoothstep(0.016, 0.03, y)))
    .mat("mouth", "#3a1a18")
    .paint(skin);
  // The position matches the centre that sunfishEar uses, z 0.205 and y 0.04, so the painted ear
  // lands on the raised flap. Moving one means moving the other.
  addGillFlap(fish, 0.04, 0.205, [0.008, 0.02, 0.036]);
  // The order matters: the first lid, the one that points up, is picked again by index for the
  // lashes.
  const lids = [eyelid([0.05, 1, -0.25], 1.12, "#5a7038", { rim: "#20240e" }), eyelid([0.2, -1, -0.1], 0.9, "#e8a040")];
  const eye = addSurfaceEye(fish, 0.056, 0.345, 0.034, {
    pop: 0.62,
    iris: "#c86a28",
    pupil: 0.44,
    irisSize: 0.72,
    look: [1, 0.05, 0.3],
    lids,
  });
  // The lashes need the eye that was just placed, and they repeat its size of 0.034 and its upper
  // lid. A change to the eye size has to be made in both calls.
  addLashes(fish, eye, 0.034, lids[0], [0.5, 0.5, -1], 3, "#141208", {
    lift: [0.3, 0.9, -0.5],
    len: 0.026,
    r: 0.0042,
    spread: 0.62,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { ax, y, z, h } = point;
  // Each cell brings a distance for the dot and a kind that picks its colour. Below 0.5 the dot is
  // rust, from 0.5 to 0.85 it is turquoise, and from 0.85 on the spot weight is 0, so the cell
  // stays bare.
  const [dot, , kind] = cellNoise(z, y, ax, 0.021, 13);
  const spot =
    kind < 0.85 ? fadeOut(0.0045, 0.0065, dot) * plateau(-0.75, -0.5, 0.7, 0.9, h) * fadeOut(0.2, 0.24, z) : 0;
  const cheek = smoothstep(0.225, 0.26, z) * plateau(-0.85, -0.6, 0.1, 0.3, h);
  // The stripes repeat every 0.03 in y, and the sine bends them by up to 0.011 either way. Taking
  // 0.5 from the fraction puts the middle of a stripe at 0, so a stripe is solid for 0.4 of the
  // step, or 0.012.
  const waves = band(frac((y - 0.15 * (z - 0.4) + 0.011 * Math.sin(62 * z)) / 0.03) - 0.5, 0.2, 0.34);
  const ear = sunfishEar(point);
  // The red patch is centred 0.033 behind the middle of the ear, almost on its rear rim at z
  // 0.169, and has faded out by z 0.194.
  const redTip = fadeOut(0.8, 1, Math.hypot((z - 0.172) / 0.022, (y - 0.04) / 0.019));
  // The ear is mixed as a small stack of its own and then laid on through a single mask, which
  // keeps the red tip and the pale rim from spilling past the ear's edge.
  return layered(
    "#f5861e",
    ["#d8b048", smoothstep(-0.6, -0.25, h)],
    ["#8a9a4e", smoothstep(-0.3, 0.05, h)],
    ["#4a6636", smoothstep(0.35, 0.85, h)],
    ["#3a4a28", 0.22 * sunfishBars(point) * smoothstep(-0.4, -0.1, h) * plateau(-0.22, -0.16, 0.16, 0.2, z)],
    kind < 0.5 ? ["#c4541c", 0.95 * spot] : ["#4bc0d0", 0.85 * spot],
    ["#e8962e", 0.6 * cheek],
    ["#3cc8e0", waves * cheek * fadeOut(0.4, 0.42, z) * smoothstep(-0.12, -0.07, y)],
    [layered("#0a0c10", ["#e8261a", redTip], ["#f0e0c0", 0.7 * smoothstep(0.82, 0.95, ear)]), fadeOut(0.97, 1.05, ear)],
    ["#3a2018", sunfishGape(point)],
    ["#3a3a24", 0.4 * panfishGillLine(point, 0.24, 0.03) * fadeOut(0, 0.1, h)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#6a6a3a", edge: "#a89a58", ray: "#3a3a1e" };
  const spot = finMarking("#8a4a1e", ({ y, z, r }) => 0.7 * blotches(y, z, 70, 4, 0.55, 0.7) * smoothstep(0.1, 0.3, r));
  // The pectoral tip goes from [0.022, 0.045, -0.15] at t = 0 to [0.032, 0, -0.06] at t = 1, so
  // the upper edge is much the longer. Only the soft fin and the tail carry the spots.
  addSunfishFins(fish, (t) => [0.022 + 0.01 * t, 0.045 - 0.045 * t, -0.15 + 0.09 * t], {
    spiny: fin,
    soft: { ...fin, spot },
    anal: { base: "#b87a38", edge: "#e0a860", ray: "#6a3a18" },
    tail: { ...fin, spot },
    pectoral: { base: "#8a7a3c", edge: "#c0a868", ray: "#5a4a22" },
    pelvic: { base: "#d07a2a", edge: "#f0b870", ray: "#7a3a14" },
  });
}
