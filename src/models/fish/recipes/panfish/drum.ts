// The freshwater drum: a high arched back over a flat belly, a round nose, and a glum mouth tucked under it.

import type { Rgb } from "../../../../core/colour";
import { positivePart, smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { hump, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { frac } from "../../kit/noise";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { finMarking } from "../masks";
import { panfishGillLine } from "./sunfish";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.29, z1: 0.44, n: 2.15,
  w: [
    [-0.29, 0.02], [-0.16, 0.038], [-0.02, 0.062], [0.1, 0.074],
    [0.25, 0.074], [0.35, 0.063], [0.41, 0.048], [0.44, 0.03],
  ],
  top: [
    [-0.29, 0.036], [-0.22, 0.052], [-0.12, 0.098], [-0.02, 0.146], [0.08, 0.18], [0.16, 0.19],
    [0.24, 0.17], [0.31, 0.128], [0.37, 0.086], [0.41, 0.056], [0.44, 0.03],
  ],
  bot: [
    [-0.29, 0.036], [-0.2, 0.044], [-0.08, 0.08], [0.06, 0.094],
    [0.2, 0.092], [0.32, 0.076], [0.4, 0.05], [0.44, 0.024],
  ],
  yc: [[-0.29, 0], [0.2, 0], [0.44, -0.012]],
};

export function buildDrum(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.012, 0.418], [0.04, 0.036, 0.04], { k: 0.035 })
    .blob([0, -0.05, 0.41], [0.034, 0.012, 0.03], { mat: "lip", k: 0.01 })
    .blob([0.03, -0.054, 0.392], [0.012, 0.014, 0.014], { mat: "lip", k: 0.008, mirror: true })
    .cut([0, -0.042, 0.428], [0.028, 0.005, 0.024], { k: 0.004 })
    .blob([0.05, 0.074, 0.348], [0.022, 0.01, 0.032], { mat: "brow", k: 0.014, yaw: -0.3, roll: -0.35, mirror: true })
    .mat("lip", "#b8b0a4")
    .mat("brow", "#66625a")
    .mat("mouth", "#3a2020");
  // The paint needs the height of the back at each z, so its callback reads `fish`. That constant
  // has no value until the chain above has returned, and a callback run inside the chain would
  // throw; hence the separate call.
  fish.paint((point) => skin(point, fish.topAt(point.z)));
  const lids = [eyelid([0, 1, 0.55], 1.3, "#625e54"), eyelid([0.1, -1, -0.05], 1.15, "#9a9892")];
  addSurfaceEye(fish, 0.044, 0.345, 0.034, {
    pop: 0.64,
    iris: "#9aa6b4",
    pupil: 0.42,
    irisSize: 0.74,
    look: [1, 0, 0.45],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin({ y, z, h }: SkinPoint, backHeight: number): Rgb {
  // Stripes repeat every 0.024 in y. Along a stripe y + 0.55 z is constant, so it climbs 0.055 for
  // each 0.1 towards the tail.
  const stripes = band(frac((y + 0.55 * z) / 0.024) - 0.5, 0.1, 0.22);
  // The mouth line is level at y = -0.046 from z = 0.405 forward and droops behind it, to about
  // -0.052 at z = 0.38. Without `positivePart` the points farther forward would raise a negative
  // number to a fractional power and give NaN.
  const gape = -0.046 - 0.5 * positivePart(0.405 - z) ** 1.2;
  // The thin line along the flank follows the arch of the back: a back height of 0.19 puts it at y
  // = 0.0735, and 0.036 near the tail at about 0.004. It fades out before the gill line, as do the
  // stripes.
  return layered(
    "#f2f1ec",
    ["#aeaeac", smoothstep(-0.65, -0.1, h)],
    ["#a49cb8", 0.25 * band(h + 0.05, 0.1, 0.4)],
    ["#56554e", smoothstep(0.35, 0.9, h)],
    ["#6a6e6a", 0.3 * stripes * plateau(-0.6, -0.2, 0.8, 0.95, h) * fadeOut(0.24, 0.28, z)],
    ["#4a4e4a", 0.55 * band(y - (0.45 * backHeight - 0.012), 0.002, 0.0045) * fadeOut(0.24, 0.26, z)],
    ["#4a4e48", 0.45 * panfishGillLine({ z, h }, 0.27)],
    ["#3a3030", band(y - gape, 0.002, 0.0045) * plateau(0.37, 0.38, 0.405, 0.41, z)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#6a6e6c", edge: "#a4a8a4", ray: "#3c403e", scallop: 0.1 };
  // `Math.min` holds the hump's input at 1 from about t = 0.64 on. The linear factor lowers the
  // rear spines to 40% of the hump, and the added 0.02 keeps a minimum height.
  const spines = (t: number) => 0.1 * hump(Math.min(1, 0.3 + 1.1 * t)) * (1 - 0.6 * t) + 0.02;
  const whiteEdge = finMarking("#fbfbf6", ({ s }) => fadeOut(0.1, 0.22, s));
  addTopFin(fish, 0.16, 0.05, 9, spines, { ...fin, scallop: 0.35, sweep: 0.35 });
  // This long fin starts at 0.035, just behind the spiny one that ends at 0.05, so the two almost
  // touch but keep a notch between them.
  addTopFin(fish, 0.035, -0.26, 22, sloping(0.062, 0.05), { ...fin, scallop: 0.06, rayMix: 0.2 });
  addBottomFin(fish, -0.09, -0.18, 7, sloping(0.06, 0.045), fin);
  // The middle ray is the longest, 0.17 against 0.11 at the edges, so the tail bulges out where a
  // forked one is notched.
  addTailFin(fish, -0.28, 0.034, 11, (_, l) => [0.17 - 0.06 * l * l, 0.1 * l], fin);
  addSideFin(fish, [-0.02, 0.24], [-0.05, 0.23], 7, (t) => [0.028 + 0.008 * t, 0.015 - 0.025 * t, -0.13 + 0.05 * t],
    { ...fin, base: "#8e928c", edge: "#c0c4bc", scallop: 0.08, inset: 0.01 });
  addSideFin(fish, [-0.09, 0.17], [-0.094, 0.14], 5, (t) => [0.024, -0.06 + 0.02 * t, -0.05 + 0.005 * t],
    { ...fin, base: "#b0b2ac", edge: "#d8dad4", spot: whiteEdge, scallop: 0.12, inset: 0.012 });
}
