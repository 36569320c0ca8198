// The bluegill: a barred disc with a yellow breast, a blue cheek and a black ear, and a small round mouth.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import type { FishBuildOptions } from "../../kit/look";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addSurfaceEye } from "../../placing";
import { finMarking } from "../masks";
import { addGillFlap, addSunfishFins, panfishGillLine, sunfishBars, sunfishEar, sunfishGape } from "./sunfish";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.27, z1: 0.43, n: 2.1,
  w: [
    [-0.27, 0.02], [-0.16, 0.036], [-0.02, 0.06], [0.1, 0.07],
    [0.24, 0.07], [0.34, 0.058], [0.4, 0.042], [0.43, 0.026],
  ],
  top: [
    [-0.27, 0.034], [-0.2, 0.064], [-0.1, 0.128], [0.04, 0.174], [0.14, 0.182],
    [0.25, 0.158], [0.34, 0.112], [0.4, 0.066], [0.43, 0.038],
  ],
  bot: [
    [-0.27, 0.034], [-0.2, 0.058], [-0.1, 0.116], [0.04, 0.158], [0.17, 0.158],
    [0.27, 0.126], [0.35, 0.08], [0.4, 0.044], [0.43, 0.02],
  ],
};

export function buildBluegill(options: FishBuildOptions): FishBuilder {
  // The lip ring sits at z = 0.448, ahead of the body's end at 0.43, so the mouth sticks out. The
  // cut is centred farther forward still and has to stay within the ring. The lip turns from blue
  // to green between y = 0.016 and 0.03, so only its upper part takes the colour of the face.
  const fish = new FishBuilder(options)
    .body(outline)
    .torus([0, 0.012, 0.448], 0.015, 0.0095, { mat: "lip", k: 0.03, pitch: Math.PI / 2 - 0.35 })
    .cut([0, 0.013, 0.466], [0.01, 0.009, 0.02], { k: 0.003 })
    .mat("lip", ({ y }) => mixPaint("#98a4d4", "#6a7a5a", smoothstep(0.016, 0.03, y)))
    .mat("mouth", "#3a1a18")
    .paint(skin);
  addGillFlap(fish, 0.04, 0.205, [0.008, 0.02, 0.036]);
  const lids = [eyelid([0.15, 1, -0.1], 0.74, "#44603a"), eyelid([0.3, -1, -0.2], 0.95, "#7080b8")];
  addSurfaceEye(fish, 0.056, 0.345, 0.035, {
    pop: 0.64,
    iris: "#9a5a26",
    pupil: 0.5,
    irisSize: 0.72,
    look: [1, 0.16, 0.6],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { y, z, h } = point;
  // Weight of one slanting cheek line, where `height` is its y at z = 0.36. With -0.02 the line is
  // at -0.056 at z = 0.28 and at -0.002 at z = 0.4. Both lines share the slope, so they stay 0.025
  // apart.
  const cheekLine = (height: number) =>
    0.65 * band(y - (height + 0.45 * (z - 0.36)), 0.003, 0.006) * plateau(0.25, 0.29, 0.4, 0.42, z);
  const ear = sunfishEar(point);
  // The order matters around the head: the ear covers the cheek colours, and the gape and gill
  // line come after it. Inside the ear the black lightens towards the rim, by up to 40% as the
  // value nears 0.95, and the whole patch is gone at 1.05.
  return layered(
    "#f4b638",
    ["#6f8a5a", smoothstep(-0.62, -0.18, h)],
    ["#6c7294", 0.35 * band(h + 0.05, 0.1, 0.45)],
    ["#3e5a34", smoothstep(0.25, 0.8, h)],
    ["#2a3a24", 0.38 * sunfishBars(point) * smoothstep(-0.7, -0.3, h) * plateau(-0.24, -0.18, 0.18, 0.22, z)],
    ["#4a58a0", 0.5 * plateau(0.24, 0.28, 0.37, 0.41, z) * plateau(-0.75, -0.45, 0.15, 0.35, h)],
    ["#8fb0f0", cheekLine(-0.02)],
    ["#8fb0f0", cheekLine(-0.045)],
    [mixPaint("#0a0c12", "#303650", 0.4 * smoothstep(0.5, 0.95, ear)), fadeOut(0.95, 1.05, ear)],
    ["#2a2030", sunfishGape(point)],
    ["#26302a", 0.45 * panfishGillLine(point, 0.24, 0.03) * fadeOut(0, 0.1, h)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#56663e", edge: "#9aa872", ray: "#2e3a22" };
  // The dark spot is strongest where s is high and r is low, and fades out by r = 0.6. It goes to
  // the soft fin alone; the others share the plain colours.
  const spot = finMarking("#141a14", ({ r, s }) => 0.85 * smoothstep(0.62, 0.78, s) * fadeOut(0.35, 0.6, r));
  // The offset shrinks from 0.17 back and 0.05 up at t = 0 to 0.07 back and level at t = 1, so the
  // rays fan out with the longest first.
  addSunfishFins(fish, (t) => [0.022 + 0.01 * t, 0.05 - 0.05 * t, -0.17 + 0.1 * t], {
    spiny: fin,
    soft: { ...fin, spot },
    anal: fin,
    tail: fin,
    pectoral: { base: "#5e6e3e", edge: "#a0a068", ray: "#3a4622" },
    pelvic: { ...fin, edge: "#c8c8a8" },
  });
}
