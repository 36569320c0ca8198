// The rock bass: bronze, with rows of dark dots, thick shut lips and a narrowed red eye.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { hump } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise, fractalNoise } from "../../kit/noise";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { finMarking } from "../masks";
import { addGillFlap, panfishGillLine } from "./sunfish";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.28, z1: 0.43, n: 2.15,
  w: [
    [-0.28, 0.022], [-0.16, 0.044], [-0.02, 0.07], [0.1, 0.082],
    [0.25, 0.082], [0.35, 0.07], [0.41, 0.054], [0.43, 0.042],
  ],
  top: [
    [-0.28, 0.034], [-0.2, 0.066], [-0.09, 0.134], [0.05, 0.172],
    [0.18, 0.162], [0.3, 0.122], [0.39, 0.068], [0.43, 0.034],
  ],
  bot: [
    [-0.28, 0.034], [-0.2, 0.06], [-0.09, 0.118], [0.05, 0.152],
    [0.18, 0.14], [0.3, 0.104], [0.39, 0.06], [0.43, 0.034],
  ],
};

/**
 * The cut sits at y -0.009, between the lip blobs centred at 0.006 and -0.022. It is only 0.0055
 * high to either side, so the mouth reads as a closed slit. The extra mirrored blob at x 0.04
 * thickens the lower lip at its corners.
 */
export function buildRockbass(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, 0.006, 0.432], [0.048, 0.016, 0.042], { mat: "lip", k: 0.01 })
    .blob([0, -0.022, 0.43], [0.046, 0.017, 0.045], { mat: "lip", k: 0.01 })
    .blob([0.04, -0.022, 0.41], [0.018, 0.02, 0.02], { mat: "lip", k: 0.01, mirror: true })
    .cut([0, -0.009, 0.468], [0.04, 0.0055, 0.04], { k: 0.004 })
    .blob([0.05, 0.082, 0.345], [0.03, 0.017, 0.042], { mat: "brow", yaw: -0.25, mirror: true })
    .mat("lip", "#6e5632")
    .mat("brow", "#3e301c")
    .mat("mouth", "#2a1210")
    .paint(skin);
  // The flap lies under the dark ear that skin paints around z 0.226 and y 0.035, so the two
  // positions belong together.
  addGillFlap(fish, 0.035, 0.228, [0.007, 0.017, 0.026]);
  const lids = [eyelid([0, 1, 0.45], 1.2, "#5a4a28"), eyelid([0.1, -1, 0.1], 1.2, "#8a7440")];
  addSurfaceEye(fish, 0.056, 0.345, 0.037, {
    pop: 0.62,
    iris: "#d42018",
    pupil: 0.34,
    irisSize: 0.74,
    look: [1, 0.02, 0.5],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { ax, y, z, h } = point;
  // This is 1 on an ellipse that reaches 0.028 along z and 0.017 along y. The paint below turns
  // browner from 0.6 outward and fades away around 1, which leaves a soft rim.
  const ear = Math.hypot((z - 0.226) / 0.028, (y - 0.035) / 0.017);
  // The mouth line follows y = -0.01 + 0.1 * (z - 0.44), which is -0.01 at z 0.44 and -0.018 at z
  // 0.36. It carries the modelled slit on along the cheek, so it has to follow when the cut is
  // moved.
  return layered(
    "#d4c090",
    ["#9a7038", smoothstep(-0.7, -0.3, h)],
    ["#6e5a32", smoothstep(-0.3, 0.1, h)],
    ["#3e3420", smoothstep(0.35, 0.85, h)],
    ["#3a3018", 0.3 * smoothstep(0.5, 0.7, fractalNoise(12 * z, 12 * y, 12 * ax, 2)) * smoothstep(-0.4, 0, h)],
    ["#1a120a", 0.9 * dotRows(y, z) * plateau(-0.8, -0.55, 0.75, 0.95, h) * plateau(-0.24, -0.2, 0.23, 0.26, z)],
    [mixPaint("#120c08", "#3a2e1a", smoothstep(0.6, 0.95, ear)), fadeOut(0.95, 1.05, ear)],
    ["#2a1a10", band(y - (-0.01 + 0.1 * (z - 0.44)), 0.0022, 0.0045) * plateau(0.36, 0.375, 0.42, 0.44, z)],
    ["#2e2614", 0.45 * panfishGillLine(point, 0.25) * fadeOut(-0.05, 0.05, h)],
  );
}

/** Every other row is shifted by half a step. */
function dotRows(y: number, z: number): number {
  // Rows lie 0.026 apart and tilt slightly with z. Dividing by the spacing makes whole numbers the
  // middles of rows.
  const across = (y + 0.05 * z) / 0.026;
  const row = Math.round(across);
  // Taking off half the row number shifts odd rows by half a step. In row 1 a dot sits at z 0.012,
  // while row 2 shifts by a whole step and lines up with row 0 again.
  const along = z / 0.024 - row / 2;
  // Both offsets are scaled back to body units before the distance is taken, or the dots would
  // come out as ovals. A dot is gone at 0.0085, less than half of either spacing, so looking at
  // the nearest dot alone is enough.
  return fadeOut(0.005, 0.0085, Math.hypot(0.026 * (across - row), 0.024 * (along - Math.round(along))));
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // The third noise coordinate is held at 0, so the fin dots depend on y and z alone. The
  // smoothstep holds them back until r passes 0.1.
  const spot = finMarking("#1e160c", ({ y, z, r }) =>
    0.55 * fadeOut(0.005, 0.008, cellNoise(z, y, 0, 0.02, 17)[0]) * smoothstep(0.1, 0.2, r));
  // These are the shared defaults. The calls below spread them first and put their own values
  // after, so the later scallop or colour wins.
  const fin = { base: "#5e4e2a", edge: "#9a8450", ray: "#2e2412", spot, scallop: 0.1 };
  // The hump is sampled only from 0.2 to 0.8, which leaves out both of its ends and keeps the
  // spiny fin's outline flatter than a full hump.
  addTopFin(fish, 0.21, 0.02, 11, (t) => 0.05 + 0.018 * hump(0.2 + 0.6 * t), { ...fin, scallop: 0.4, sweep: 0.4 });
  addTopFin(fish, 0.03, -0.2, 9, (t) => 0.085 + 0.02 * hump(t) - 0.03 * t, { ...fin, sweep: 0.5 });
  addBottomFin(fish, 0.07, -0.2, 11, (t) => 0.04 + 0.035 * hump(0.1 + 0.8 * t) + 0.01 * t,
    { ...fin, scallop: 0.2, sweep: 0.55 });
  // The tail measures 0.15 at l = 0, about 0.165 at 0.7 and 0.155 at 1, which gives a shallow
  // notch between rounded lobes.
  addTailFin(fish, -0.27, 0.03, 11, (_, l) => [0.18 - 0.03 * (1 - Math.abs(l)) - 0.025 * l ** 4, 0.125 * l], fin);
  addSideFin(fish, [-0.02, 0.225], [-0.06, 0.215], 6, (t) => [0.03 + 0.01 * t, 0.025 - 0.035 * t, -0.11 + 0.03 * t],
    { ...fin, base: "#6a5a30", edge: "#a88a50", scallop: 0.12, inset: 0.01 });
  addSideFin(fish, [-0.12, 0.17], [-0.125, 0.14], 5, (t) => [0.022, -0.055 + 0.015 * t, -0.045],
    { ...fin, scallop: 0.15, inset: 0.012 });
}
