// The swordfish: dusky purple, with a flat bill, a tall sickle on its back, a big blue eye and no pelvic fins.

import type { Rgb } from "../../../../core/colour";
import { lerp, smoothstep } from "../../../../core/math";
import type { Vec3 } from "../../../../core/vec";
import { sampleAlong } from "../../../kit/outlines";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { gillEdge, mottling } from "../masks";
import { addKeel, forkedTailRays } from "./cruisers";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.29, z1: 0.5,
  w: [
    [-0.29, 0.016], [-0.23, 0.026], [-0.11, 0.058], [0.04, 0.08], [0.17, 0.063],
    [0.25, 0.036], [0.3, 0.026], [0.4, 0.018], [0.5, 0.008],
  ],
  top: [
    [-0.29, 0.02], [-0.23, 0.031], [-0.11, 0.07], [0.03, 0.098], [0.17, 0.076],
    [0.25, 0.032], [0.3, 0.016], [0.4, 0.009], [0.5, 0.005],
  ],
  bot: [
    [-0.29, 0.02], [-0.23, 0.029], [-0.11, 0.064], [0.04, 0.088], [0.17, 0.067],
    [0.25, 0.032], [0.3, 0.015], [0.4, 0.009], [0.5, 0.005],
  ],
  n: [[-0.29, 2.1], [0.2, 2.1], [0.3, 2.4]],
  yc: [[-0.29, 0], [0.18, 0], [0.26, 0.008], [0.5, 0.012]],
};

/**
 * No mouth is cut here: the gape is only a dark line in `skin`, drawn over the zone of the jaw
 * blob. `addBillCore` asks the builder for its centre height, so it has to follow the call that
 * sets the body.
 */
export function buildSwordfish(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.03, 0.235], [0.022, 0.012, 0.05], { mat: "jaw", k: 0.014, pitch: -0.12 })
    .mat("jaw", "#4c485c")
    .mat("keel", "#1e1c2a")
    .paint(skin);
  addBillCore(fish);
  addKeel(fish, -0.265, 0.036, 0.036, { ry: 0.009 });
  const lids = [eyelid([0.2, 1, 0.85], 1.12, "#2e2844")];
  addSurfaceEye(fish, 0.028, 0.205, 0.034, {
    pop: 0.6,
    iris: "#3a5a90",
    pupil: 0.48,
    irisSize: 0.7,
    look: [1, 0.08, 0.3],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { y, z, h } = point;
  // The bill colour takes over between z = 0.26 and 0.3 whatever the height, so it must come after
  // the back and belly colours. The layers after it lighten the cheek and the underside of the
  // bill. The mouth line rises gently forward, from y = -0.012 at z = 0.2 to about -0.005 at z =
  // 0.26.
  return layered(
    "#dcdce6",
    ["#8a88a0", smoothstep(-0.6, -0.05, h)],
    ["#4a4468", smoothstep(0, 0.3, h)],
    ["#2a2440", smoothstep(0.35, 0.75, h)],
    ["#141220", 0.4 * mottling(point, 14, 0.5, 0.72) * smoothstep(0, 0.5, h)],
    ["#34323e", smoothstep(0.26, 0.3, z)],
    ["#6a6680", 0.8 * smoothstep(0.19, 0.23, z) * fadeOut(-0.5, 0, h)],
    ["#5a5868", 0.6 * smoothstep(0.3, 0.5, z) * smoothstep(-0.2, -0.8, h)],
    ["#1a1828", band(y + 0.012 - 0.12 * (z - 0.2), 0.0025, 0.005) * plateau(0.19, 0.21, 0.26, 0.28, z)],
    ["#14121e", 0.5 * gillEdge(point, 0.175)],
  );
}

/** The bill is thinner than the cells of a coarse grid, which would leave it out; these two rods keep it whole. */
function addBillCore(fish: FishBuilder): void {
  // The rod starts inside the head at z = 0.26 and ends at 0.5, the `z1` of the outline. Its
  // height comes from `midAt`, so it follows a changed centre line, but a longer or shorter bill
  // needs a new end value here.
  const path = sampleAlong(4, (t): Vec3 => {
    const z = lerp(0.26, 0.5, t);
    return [lerp(0.015, 0.003, t), fish.midAt(z), z];
  });
  // At the tip the rod is 0.003 off centre with a radius of 0.0048, so it overlaps its mirrored
  // twin there and the two read as one bill.
  fish.tube(path, 0.012, 0.0048, "#34323e", { sides: 8, mirror: true });
  // The cone takes over the tube's end radius and leans inwards by 0.2, which brings its point
  // almost onto the centre plane. Index 3 is tied to the sample count of 4 above; change them
  // together.
  fish.cone(path[3], [-0.2, 0, 1], 0.0048, 0.014, "#34323e", { sides: 8, mirror: true, raw: false });
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#3a3450", edge: "#5e5878", ray: "#1a1628", rayMix: 0.12, pleat: 0, scallop: 0.03 };
  const small = { ...fin, scallop: 0, sweep: 0.6 };
  // The high power makes the sickle: 0.188 at t = 0, only about 0.055 halfway and 0.018 at t = 1.
  addTopFin(fish, 0.13, 0.03, 9, (t) => 0.018 + 0.17 * (1 - t) ** 2.2, { ...fin, sweep: 0.7 });
  addTopFin(fish, -0.215, -0.24, 3, sloping(0.022, 0.014), small);
  addBottomFin(fish, -0.1, -0.15, 5, (t) => 0.012 + 0.06 * (1 - t) ** 2,
    { ...fin, base: "#7a7890", edge: "#a8a8bc", sweep: 0.9 });
  // This fin shares its base, -0.215 to -0.24, with the small one on the back, so the two stand
  // opposite each other; move them as a pair.
  addBottomFin(fish, -0.215, -0.24, 3, sloping(0.018, 0.012), small);
  addTailFin(fish, -0.285, 0.022, 13, forkedTailRays(0.2, 0.12, 0.07), fin);
  addSideFin(fish, [-0.05, 0.16], [-0.062, 0.148], 6, (t) => [0.04 - 0.01 * t, -0.06 + 0.02 * t, -0.12 + 0.06 * t],
    { ...fin, scallop: 0.04, inset: 0.008 });
}
