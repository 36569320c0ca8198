// The fluke: a sand-brown flatfish with eight eye spots, both real eyes on top, and a crooked, toothy mouth.

import type { Rgb } from "../../../../core/colour";
import { positivePart, smoothstep } from "../../../../core/math";
import { valueNoiseOctave } from "../../../../core/noise";
import { sampleAlong } from "../../../kit/outlines";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { hump } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise, fractalNoise } from "../../kit/noise";
import type { Marking } from "../../kit/paint";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import type { FishEyeOptions } from "../../parts/eye";
import { eyelid } from "../../parts/eye";
import { finMarking } from "../masks";
import { addCrossFin, addEdgeFin, flatfishMouth, onEyedSide, toothStation } from "./flatfishes";

// biome-ignore format: table
const ocelli: readonly (readonly [x: number, z: number, radius: number])[] = [
  [0.075, -0.14, 0.04], [-0.075, -0.14, 0.04], [0, -0.045, 0.036], [0.085, 0.07, 0.036],
  [-0.085, 0.07, 0.036], [0, 0.16, 0.026], [0.03, -0.225, 0.024], [-0.03, -0.225, 0.024],
];

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.3, z1: 0.43, n: 2,
  w: [
    [-0.3, 0.024], [-0.24, 0.054], [-0.14, 0.106], [0, 0.14],
    [0.16, 0.148], [0.3, 0.122], [0.39, 0.078], [0.43, 0.05],
  ],
  top: [
    [-0.3, 0.012], [-0.24, 0.016], [-0.14, 0.023], [0, 0.03],
    [0.2, 0.033], [0.3, 0.03], [0.39, 0.023], [0.43, 0.016],
  ],
  bot: [
    [-0.3, 0.012], [-0.24, 0.013], [-0.14, 0.017], [0, 0.02],
    [0.2, 0.02], [0.3, 0.019], [0.39, 0.017], [0.43, 0.014],
  ],
};

/**
 * Body, paint and the "jaw" and "mouth" materials are set before the four add functions run,
 * because those take the fish itself and look up where its surface or mouth lies. The builder is
 * returned for the caller to finish.
 */
export function buildFluke(options: FishBuildOptions): FishBuilder {
  // The two round blobs near the end are the mounds under the eyes: their x and z, (-0.018, 0.325)
  // and (0.026, 0.37), are repeated in addEyes, so move each pair together. The jaw blob and the
  // cut share x 0.006 and yaw 0.08, which keeps the slot of the mouth in line with the crooked
  // jaw.
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, 0.012, 0.37], [0.07, 0.026, 0.075], { k: 0.03 })
    .blob([0.006, 0, 0.438], [0.058, 0.02, 0.04], { mat: "jaw", k: 0.016, yaw: 0.08 })
    .cut([0.006, 0.002, 0.47], [0.05, 0.008, 0.05], { k: 0.005, yaw: 0.08 })
    .blob([-0.018, 0.034, 0.325], [0.026, 0.026, 0.026])
    .blob([0.026, 0.034, 0.37], [0.026, 0.026, 0.026])
    .mat("jaw", "#6a5638")
    .mat("mouth", flatfishMouth)
    .paint(skin);
  addTeeth(fish);
  addEyes(fish);
  addPectoral(fish);
  addFins(fish);
  return fish;
}

function skin({ x, z, h }: SkinPoint): Rgb {
  // The mouth's corner is drawn as a curve of x against distance back from the snout. It runs
  // almost straight for the first 0.06, then the squared term bends it inward: at z = 0.425 the
  // line is at x = 0.056, at z = 0.37 it is at 0.0469. It lies on the positive x side only.
  const fromSnout = 0.445 - z;
  const jaw = 0.058 - 0.1 * fromSnout - 16 * positivePart(fromSnout - 0.06) ** 2;
  // Each spot yields a pale halo and then its dark centre, in that order, so that the centre lies
  // over the halo. Distance is measured in radii: for a radius of 0.04 the dark is full out to
  // 0.014 and gone at 0.034, while the halo lasts to 0.064. A spot placed much closer to a
  // neighbour would lay its halo over the other's centre.
  const eyeSpots = ocelli.flatMap(([spotX, spotZ, radius]): Marking[] => {
    const distance = Math.hypot(x - spotX, z - spotZ) / radius;
    return [
      ["#b89e74", 0.8 * fadeOut(0.7, 1.6, distance)],
      ["#2e2012", 0.95 * fadeOut(0.35, 0.85, distance)],
    ];
  });
  // The white underside has to stay last. The noise and the eye spots depend on x and z alone, so
  // they fall on the belly as well, and only this last layer covers them there, fully for h below
  // -0.35.
  return layered(
    "#6a5436",
    ["#947a56", 0.55 * smoothstep(0.45, 0.72, fractalNoise(14 * x + 3, 14 * z, 1))],
    ["#3e3020", 0.5 * smoothstep(0.52, 0.72, fractalNoise(8 * x, 8 * z, 5, 2))],
    ["#3e3020", 0.3 * fadeOut(0.006, 0.011, cellNoise(x, z, 0.3, 0.026, 4)[0])],
    ...eyeSpots,
    ["#24160c", 0.85 * band(x - jaw, 0.004, 0.009) * smoothstep(0.2, 0.5, h) * plateau(0.37, 0.385, 0.425, 0.44, z)],
    ["#f2efe6", fadeOut(-0.35, 0.1, h)],
  );
}

/**
 * Nine teeth above and nine below, with long and short alternating in opposite step: an upper
 * tooth of 0.012 is paired with a lower one of 0.015, the next 0.016 with 0.011, so each pair adds
 * up to 0.027. The lower row is shifted by 0.005, nearly half the 0.011 spacing, so that the
 * points interlock.
 */
function addTeeth(fish: FishBuilder): void {
  const tooth = { sides: 4 };
  for (let i = 0; i < 9; i++) {
    const x = -0.04 + 0.011 * i;
    const longer = 0.004 * (i % 2);
    fish.cone([x, 0.012, toothStation(fish, x, 0.014)], [0, -1, 0.35], 0.0035, 0.012 + longer, "#f4efe0", tooth);
    fish.cone(
      [x + 0.005, -0.008, toothStation(fish, x, -0.01)],
      [0, 1, 0.35],
      0.0035,
      0.015 - longer,
      "#f4efe0",
      tooth,
    );
  }
}

/**
 * Both eyes share one set of lids and one gaze, and are placed one by one with single set, since
 * they sit at unequal x and z instead of mirroring each other. The first lid repeats the base
 * colour of the skin and should follow it.
 */
function addEyes(fish: FishBuilder): void {
  const lids = [eyelid([-0.58, 0.67, -0.5], 1.2, "#6a5436"), eyelid([0.71, -0.67, 0.24], 1.12, "#7a6446")];
  const eye: FishEyeOptions = {
    single: true,
    iris: "#d8a828",
    pupil: 0.32,
    irisSize: 0.72,
    look: [0.45, 0.74, 0.6],
    lids,
  };
  fish.eye(onEyedSide(fish, -0.018, 0.325, -0.008), 0.026, eye);
  fish.eye(onEyedSide(fish, 0.026, 0.37, -0.008), 0.026, eye);
}

/**
 * The fin lies on the upper side: its roots are sunk 0.003 into the surface and its tips held
 * 0.006 above it. Only x and z of a root are carried on to its tip; the height is looked up afresh
 * there, so the fin follows the curve of the back.
 */
function addPectoral(fish: FishBuilder): void {
  const roots = sampleAlong(5, (t) => onEyedSide(fish, 0.05 + 0.012 * t, 0.275 - 0.014 * t, -0.003));
  const tips = roots.map(([x, , z], i) => {
    // The divisor 4 is one less than the five roots sampled above, so the fan opens from -0.1 to
    // 0.8 radians. Change the count and this must change too, or the last ray swings too far or
    // not far enough.
    const angle = -0.1 + (0.9 * i) / 4;
    return onEyedSide(fish, x + 0.05 * Math.sin(angle), z - 0.055 * Math.cos(angle), 0.006);
  });
  fish.fin(roots, tips, { base: "#7a6448", edge: "#b09a78", ray: "#5a4630", rows: 4, sub: 3, rayMix: 0.15 });
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const spot = finMarking("#3a2a1a", ({ x, z }) => 0.55 * smoothstep(0.55, 0.7, valueNoiseOctave(50 * x, 50 * z, 1)));
  const fin = { base: "#66523a", edge: "#9a8262", ray: "#3e3020", pleat: 0.004, spot };
  // The two edge fins differ in side, start and number of rays: this one begins at z = 0.38, the
  // other only at 0.24, and both end at -0.27. The argument of hump stays between 0.1 and 0.95.
  addEdgeFin(fish, -1, 0.38, -0.27, 20, (t) => 0.03 + 0.03 * hump(0.1 + 0.85 * t), { ...fin, sweep: 0.45 });
  addEdgeFin(fish, 1, 0.24, -0.27, 16, (t) => 0.03 + 0.028 * hump(0.1 + 0.85 * t), { ...fin, sweep: 0.45 });
  // The tail is rooted at -0.285, a little inside the body's end at -0.3, so no gap opens. Its
  // length is 0.16 in the middle and 0.115 at l = 1 or -1, which rounds the edge.
  addCrossFin(fish, -0.285, 0.022, 11, (_, l) => [0.16 - 0.045 * l * l, 0.09 * l], fin);
}
