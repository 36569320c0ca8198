// The northern pike: a long green torpedo with bean spots, a flat snout full of teeth and a mean yellow eye.

import type { Rgb } from "../../../../core/colour";
import { positivePart, smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise } from "../../kit/noise";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { blotches, finMarking, gillArc } from "../masks";
import { addRootedCone } from "../probes";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.33, z1: 0.5, n: [[-0.33, 2.2], [0.3, 2.2], [0.45, 2.8]],
  w: [[-0.33, 0.02], [-0.2, 0.036], [0, 0.056], [0.2, 0.06], [0.33, 0.055], [0.43, 0.046], [0.48, 0.038], [0.5, 0.026]],
  top: [
    [-0.33, 0.026], [-0.2, 0.056], [0, 0.08], [0.2, 0.078],
    [0.33, 0.066], [0.41, 0.038], [0.48, 0.026], [0.5, 0.016],
  ],
  bot: [
    [-0.33, 0.026], [-0.2, 0.052], [0, 0.07], [0.2, 0.068],
    [0.33, 0.054], [0.42, 0.038], [0.48, 0.032], [0.5, 0.022],
  ],
};

export function buildPike(options: FishBuildOptions): FishBuilder {
  // The cut is long and flat, 0.15 along z against 0.01 in y, which opens a wide gape without
  // thinning the snout much. The skin carries its line further back.
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0.045, 0.052, 0.33], [0.024, 0.02, 0.04], { k: 0.014, mirror: true })
    .cut([0, -0.004, 0.47], [0.044, 0.01, 0.15], { k: 0.005, pitch: -0.06 })
    .mat("mouth", "#4a1c18")
    .paint(skin);
  // The teeth ask the fish for its surface, so this has to come after the outline has been given
  // to body.
  addTeeth(fish);
  const lids = [eyelid([0.2, 1, 0.75], 1.18, "#2f4222")];
  addSurfaceEye(fish, 0.046, 0.335, 0.026, {
    pop: 0.7,
    // Out from under the brow, which the bare trunk knows nothing of.
    dx: 0.013,
    iris: "#d9c23c",
    pupil: 0.3,
    irisSize: 0.7,
    look: [0.9, 0.35, 0.4],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin({ ax, y, z, h }: SkinPoint): Rgb {
  const pale = "#e6df9a";
  // Scaling the coordinates stretches the cells along the body. A spot of radius 0.0055 in noise
  // space comes out about 0.01 long in z but only 0.0042 in y, which gives the bean shape.
  const [bean] = cellNoise(0.55 * z, 1.3 * y, 1.3 * ax, 0.017, 3);
  const [speckle] = cellNoise(z, y, ax, 0.012, 9);
  // Ahead of z 0.38 the mouth line is level at -0.004; behind it the line curves upward, reaching
  // about 0 at z 0.33. positivePart is needed because a negative number raised to 1.3 would give
  // NaN and spoil the colour.
  const gape = -0.004 + 0.18 * positivePart(0.38 - z) ** 1.3;
  // Beans and speckles hand over on the head: beans fade out between z 0.3 and 0.34 while speckles
  // come in from 0.32 to 0.36, so no bare ring shows between them. The dark mouth line lies above
  // both.
  return layered(
    "#eeead2",
    ["#62803e", smoothstep(-0.6, -0.2, h)],
    ["#344a26", smoothstep(0.3, 0.85, h)],
    [pale, 0.95 * fadeOut(0.0055, 0.0075, bean) * plateau(-0.45, -0.25, 0.75, 0.9, h) * fadeOut(0.3, 0.34, z)],
    [pale, 0.6 * fadeOut(0.002, 0.0035, speckle) * smoothstep(0.32, 0.36, z) * smoothstep(-0.2, 0.2, h)],
    ["#2a1a12", band(y - gape, 0.002, 0.005) * plateau(0.315, 0.33, 0.39, 0.4, z)],
    ["#1e2b14", 0.5 * gillArc({ z, h }, 0.3, 0.03) * band(h, 0.5, 0.9)],
  );
}

function addTeeth(fish: FishBuilder): void {
  for (let i = 0; i < 8; i++) {
    const z = 0.37 + 0.017 * i;
    // Taking the width at each station makes the row follow the narrowing snout. The factor 0.82
    // keeps the roots inside the surface.
    const x = 0.82 * fish.surfX(-0.003, z);
    // Upper teeth point down and alternate between 0.011 and 0.014 in length. The lower ones
    // alternate the other way, 0.013 then 0.009, so a long tooth stands beside a short one.
    addRootedCone(fish, [x, -0.001, z], [-0.15, -1, 0.1], 0.004, 0.011 + 0.003 * (i % 2), "#f3eedc", 5);
    // The lower teeth stand 0.008 further forward, about half the 0.017 step, and so fill the gaps
    // between upper ones. Eight upper teeth have seven gaps, hence the stop; an eighth lower tooth
    // would sit at z 0.497, almost at the tip of the snout.
    if (i === 7) break;
    addRootedCone(
      fish,
      [0.96 * x, -0.009, z + 0.008],
      [-0.15, 1, 0.1],
      0.0035,
      0.009 + 0.004 * ((i + 1) % 2),
      "#f3eedc",
      5,
    );
  }
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const spot = finMarking("#2e2412", ({ y, z }) => 0.55 * blotches(y, z, 60, 1, 0.55, 0.7));
  const fin = { base: "#6b5a2e", edge: "#b0703a", ray: "#3a2e16", spot, scallop: 0.12 };
  addTopFin(fish, -0.13, -0.27, 9, sloping(0.08, 0.045), { ...fin, scallop: 0.1, sweep: 0.5 });
  addBottomFin(fish, -0.14, -0.27, 8, sloping(0.07, 0.04), { ...fin, scallop: 0.1 });
  // The reach grows with distance from the middle, 0.1 at l 0 and 0.17 at l 1 or -1, which forks
  // the tail.
  addTailFin(fish, -0.32, 0.024, 11, (_, l) => [0.1 + 0.07 * Math.abs(l), 0.1 * l], fin);
  addSideFin(fish, [-0.045, 0.28], [-0.06, 0.27], 6, (t) => [0.03 + 0.01 * t, -0.025, -0.07], fin);
  // This edge ignores t, so all its rays share one offset, unlike the pair before it, which widens
  // by 0.01.
  addSideFin(fish, [-0.06, 0.02], [-0.065, -0.01], 5, () => [0.02, -0.035, -0.05], fin);
}
