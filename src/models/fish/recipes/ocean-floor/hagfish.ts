// The hagfish: a pink, eyeless rope with a row of slime pores, a face of stubby barbels and a drip on its chin.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { valueNoiseOctave } from "../../../../core/noise";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { bezierPoints, hump } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { fractalNoise } from "../../kit/noise";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { addBarbel, addBottomFin, addTailFin, addTopFin } from "../../placing";
import { mottling } from "../masks";
import { addTailWeb } from "../trimmings";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.44, z1: 0.46, n: 2,
  w: [[-0.44, 0.01], [-0.32, 0.022], [-0.1, 0.036], [0.2, 0.04], [0.36, 0.038], [0.43, 0.032], [0.46, 0.018]],
  top: [[-0.44, 0.02], [-0.32, 0.034], [-0.1, 0.044], [0.2, 0.044], [0.36, 0.041], [0.43, 0.033], [0.46, 0.018]],
  bot: [[-0.44, 0.02], [-0.32, 0.034], [-0.1, 0.046], [0.2, 0.046], [0.36, 0.042], [0.43, 0.034], [0.46, 0.02]],
  yc: [[-0.44, 0.03], [-0.3, 0.006], [-0.12, -0.022], [0.08, 0], [0.26, 0.018], [0.46, 0]],
};

/**
 * The paint is set in a statement of its own because skin needs the finished fish constant to ask
 * for the midline. The slime blobs are placed in plain coordinates, not relative to the outline's
 * bending yc curve, so altering that curve can bury them or leave them hanging.
 */
export function buildHagfish(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.026, 0.435], [0.026, 0.015, 0.026], { k: 0.016 })
    .blob([0, 0.004, 0.4], [0.046, 0.044, 0.06], { k: 0.03 })
    .cut([0, -0.03, 0.455], [0.014, 0.0045, 0.02], { k: 0.003 })
    .blob([0.02, 0.032, 0.14], [0.02, 0.012, 0.03], { mat: "slime", k: 0.012, roll: -0.5 })
    .blob([-0.012, 0.046, -0.06], [0.016, 0.01, 0.022], { mat: "slime", k: 0.01 })
    .blob([0.026, -0.03, 0.3], [0.014, 0.01, 0.02], { mat: "slime", k: 0.01, roll: 0.6 })
    .mat("mouth", "#5a1e24")
    .mat("slime", ({ x, y, z }) =>
      mixPaint("#cfe6de", "#f4fffa", smoothstep(0.4, 0.7, valueNoiseOctave(90 * x, 90 * y, 90 * z))),
    );
  fish.paint((point) => skin(fish, point));
  addFace(fish);
  addDrip(fish);
  // The blobs of slime get their raw treatment by material name, where the string and drop in
  // addDrip ask for it part by part.
  fish.raw.add("slime");
  addTailWeb(fish, -0.2, -0.43, "#e0969a");
  addFins(fish);
  return fish;
}

function skin(fish: FishBuilder, point: SkinPoint): Rgb {
  const { ax, y, z, h } = point;
  // The body snakes up and down, so marks are placed by height above the local midline. With plain
  // y, the row of pores would drift across the flank wherever the rope bends.
  const rise = y - fish.midAt(z);
  // Rounding finds the nearest of a row of centres 0.036 apart: z = 0.1 goes to 0.108 and is 0.008
  // away. A pore fades out at 0.009, half of the 0.018 to the midpoint between two, so neighbours
  // never touch.
  const pore = Math.hypot(z - 0.036 * Math.round(z / 0.036), rise + 0.03);
  const eyeSpot = Math.hypot(z - 0.405, rise - 0.018);
  // Later layers cover earlier ones: the two eye spots share a centre, the pale one wider, so the
  // dark one must follow it to show. The last layer is the mouth line, a parabola that sits 0.03
  // below the midline at z = 0.46 and climbs to 0.0075 below it at z = 0.41, turning up at the
  // corner.
  return layered(
    "#f2c6be",
    ["#e0969a", smoothstep(-0.7, -0.2, h)],
    ["#b86a7a", smoothstep(0.2, 0.9, h)],
    ["#a05468", 0.3 * mottling(point, 20, 0.5, 0.75) * smoothstep(-0.2, 0.4, h)],
    ["#fff0ee", 0.18 * smoothstep(0.62, 0.8, fractalNoise(30 * z + 5, 30 * y, 30 * ax, 2)) * fadeOut(0.33, 0.36, z)],
    ["#fff2ea", fadeOut(0.005, 0.009, pore) * plateau(-0.36, -0.32, 0.36, 0.38, z)],
    ["#d8d4ec", 0.75 * fadeOut(0.013, 0.022, eyeSpot)],
    ["#4a3a62", 0.85 * fadeOut(0.006, 0.014, eyeSpot)],
    ["#f0707e", ax > 0.02 ? 0.45 * fadeOut(0.004, 0.016, Math.hypot(z - 0.37, rise + 0.008)) : 0],
    ["#7a3038", band(rise + 0.03 - 9 * (z - 0.46) ** 2, 0.0025, 0.006) * plateau(0.405, 0.415, 0.45, 0.46, z)],
  );
}

// biome-ignore format: four pairs of barbels, and the one nostril
function addFace(fish: FishBuilder): void {
  // Each call makes a pair, since mirroring is left on. The roots step down the face from y =
  // 0.012 to -0.036 and start at z of 0.456 or less, inside the body's end at 0.46, so the barbels
  // grow out of the flesh instead of floating before it.
  const stubby = { tipCol: "#fad8d2", seg: 6 };
  addBarbel(fish, [[0.01, 0.012, 0.456], [0.02, 0.026, 0.478], [0.028, 0.042, 0.486]], 0.0075, 0.0045, "#eaa8a4",
    stubby);
  addBarbel(fish, [[0.016, -0.004, 0.454], [0.034, 0.002, 0.474], [0.05, -0.004, 0.482]], 0.0075, 0.0045, "#eaa8a4",
    stubby);
  addBarbel(fish, [[0.014, -0.026, 0.45], [0.03, -0.032, 0.47], [0.046, -0.042, 0.474]], 0.007, 0.004, "#eaa8a4",
    stubby);
  addBarbel(fish, [[0.008, -0.036, 0.444], [0.016, -0.05, 0.462], [0.022, -0.066, 0.464]], 0.007, 0.004, "#eaa8a4",
    stubby);
  // The nostril sits on the midline and opens forward and slightly up, above the highest pair of
  // barbels.
  fish.cylinder([0, 0.024, 0.452], [0, 0.35, 1], 0.009, 0.014, "#d88a90", "#6a2a38", { sides: 10 });
}

// biome-ignore format: the string of slime, and its drop
function addDrip(fish: FishBuilder): void {
  // The string begins at y = -0.04, just within the chin blob, whose lowest point is about -0.041.
  // A Bezier curve ends on its last control point, so the string stops at y = -0.094.
  fish.tube(bezierPoints([[0.004, -0.04, 0.44], [0.012, -0.066, 0.446], [0.006, -0.094, 0.44]], 8), 0.005, 0.0028,
    "#d8ece6", { raw: true });
  // With its centre at -0.102 and a radius of 0.011, the drop reaches up to -0.091 and so swallows
  // the end of the string. Move both together.
  fish.ball([0.006, -0.102, 0.44], 0.011, "#d8ece6", { raw: true });
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fold = { base: "#d88890", edge: "#f4c4c0", ray: "#b86a74", rayMix: 0.1, fade: 1, scallop: 0.04, sweep: 0.4 };
  // The clamp stops the argument of hump at 1 from t = 0.91 on, so the fold keeps an even height
  // over its last stretch. The upper fold starts at -0.14, well ahead of the lower one at -0.26,
  // and both run to -0.43, where the tail fin takes over.
  addTopFin(fish, -0.14, -0.43, 12, (t) => 0.012 + 0.018 * hump(Math.min(1, 1.1 * t)), fold);
  addBottomFin(fish, -0.26, -0.43, 8, (t) => 0.012 + 0.014 * hump(Math.min(1, 1.1 * t)), fold);
  addTailFin(fish, -0.43, 0.02, 9, (_, l) => [0.06 - 0.03 * l * l, 0.045 * l], { ...fold, scallop: 0.05 });
}
