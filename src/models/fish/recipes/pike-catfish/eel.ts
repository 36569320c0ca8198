// The eel: an olive S with a yellow belly, one fringe all around its tail, and a shifty, half-shut look.

import type { Rgb } from "../../../../core/colour";
import { lerp, positivePart, smoothstep } from "../../../../core/math";
import type { Vec3 } from "../../../../core/vec";
import { sampleAlong } from "../../../kit/outlines";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import type { FishBuildOptions } from "../../kit/look";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addSideFin } from "../../placing";
import { mottling } from "../masks";
import { surfaceXAt } from "../probes";
import { addTailWeb } from "../trimmings";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.44, z1: 0.48, n: 2.1,
  w: [
    [-0.44, 0.011], [-0.36, 0.019], [-0.2, 0.029], [0, 0.037],
    [0.2, 0.039], [0.35, 0.036], [0.43, 0.031], [0.48, 0.02],
  ],
  top: [
    [-0.44, 0.018], [-0.36, 0.027], [-0.2, 0.037], [0, 0.043],
    [0.2, 0.045], [0.35, 0.041], [0.43, 0.033], [0.48, 0.017],
  ],
  bot: [
    [-0.44, 0.016], [-0.36, 0.025], [-0.2, 0.036], [0, 0.042],
    [0.2, 0.042], [0.35, 0.037], [0.43, 0.027], [0.48, 0.014],
  ],
  yc: [[-0.44, 0.03], [-0.29, -0.014], [-0.08, 0.016], [0.14, -0.006], [0.32, 0.004], [0.48, 0]],
};

/**
 * The head shapes are declared before `addEyes` because the eyes are placed by probing the skin,
 * and a shape added later would leave them at the wrong depth. The fringe likewise reads the
 * outline through `topAt`, `botAt` and `midAt`, so it follows a change to the table, while the jaw
 * and mouth are fixed coordinates that must be moved by hand.
 */
export function buildEel(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.016, 0.47], [0.022, 0.009, 0.03], { mat: "jaw", k: 0.008 })
    .cut([0, -0.007, 0.485], [0.02, 0.004, 0.04], { k: 0.003 })
    .mat("mouth", "#3a1a14")
    .mat("jaw", "#dccc86")
    .paint(skin);
  addEyes(fish);
  addFringe(fish);
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { y, z, h } = point;
  const dark = "#221c0c";
  // Height of the painted mouth line. It lies at -0.008 from z 0.465 forward and climbs toward the
  // corner: at z 0.425 it is -0.008 + 0.36 * 0.04 ** 1.3, about -0.0025. The clamp matters, since
  // a negative base with a fractional power gives NaN.
  const gape = -0.008 + 0.36 * positivePart(0.465 - z) ** 1.3;
  // The 0.7 layer is a dark gill slit centred at z 0.36. Scaling y by 0.6 makes it taller than it
  // is long, fading out 0.007 along the body but about 0.0117 up and down, and the smoothstep
  // wipes out what lies behind z 0.35.
  return layered(
    "#ecd672",
    ["#6e6630", smoothstep(-0.4, 0, h)],
    ["#3a3219", smoothstep(0.2, 0.7, h)],
    [dark, 0.35 * mottling(point, 22, 0.5, 0.7) * smoothstep(0, 0.5, h)],
    [dark, 0.3 * band(h - 0.05, 0.05, 0.12) * fadeOut(0.36, 0.4, z)],
    [dark, 0.7 * fadeOut(0.004, 0.007, Math.hypot(z - 0.36, 0.6 * (y + 0.004))) * smoothstep(0.35, 0.36, z)],
    ["#2a1a10", band(y - gape, 0.0015, 0.0035) * plateau(0.425, 0.435, 0.465, 0.47, z)],
  );
}

function addEyes(fish: FishBuilder): void {
  // Sinks the eye centre 0.007 below the probed skin, so 0.011 of the 0.018 radius stands out.
  const x = surfaceXAt(fish, 0.016, 0.43) - 0.007;
  // `single` lets the two sides be placed by separate calls, which the unlike lids need.
  const eye = { single: true, iris: "#d0b43a", pupil: 0.38, irisSize: 0.7 };
  const rimmed = { rim: "#1e1e0c" };
  const squint = [eyelid([0.45, 1, -0.55], 1.16, "#3a3a1c", rimmed), eyelid([0.1, -1, 0.15], 1.05, "#76702e")];
  const droop = [eyelid([0, 1, 0.3], 1.42, "#3a3a1c", rimmed)];
  fish.eye([x, 0.016, 0.43], 0.018, { ...eye, look: [0.85, 0.05, 0.55], lids: squint });
  fish.eye([-x, 0.016, 0.43], 0.018, { ...eye, look: [-0.85, 0.05, 0.55], lids: droop });
}

/** One sheet: along the back, around the tip of the tail, and forward along the belly. */
function addFringe(fish: FishBuilder): void {
  type Ray = readonly [root: Vec3, tip: Vec3];
  // Builds the rays of one edge from front to tail. The back starts 0.014 high at z 0.13 and
  // reaches its full 0.034 at t 0.7, near z -0.26.
  const edge = (side: number, zFront: number, lowest: number) =>
    sampleAlong(18, (t): Ray => {
      const z = lerp(zFront, -0.425, t);
      const y = side > 0 ? fish.topAt(z) : fish.botAt(z);
      const height = lowest + 0.02 * smoothstep(0, 0.7, t);
      // The root sits 0.004 inside the body so that no gap shows along the skin, and the tip
      // trails 0.014 behind it.
      return [
        [0, y - side * 0.004, z],
        [0, y + side * height, z - 0.014],
      ];
    });
  const middle = fish.midAt(-0.44);
  // Five rays fan from 60 degrees above the tail's axis to 60 below. The middle one runs from z
  // -0.434, just inside the body's end at -0.44, to -0.476.
  const aroundTip = sampleAlong(5, (t): Ray => {
    const angle = (Math.PI / 3) * (1 - 2 * t);
    return [
      [0, middle + 0.009 * Math.sin(angle), -0.434],
      [0, middle + 0.036 * Math.sin(angle), -0.44 - 0.036 * Math.cos(angle)],
    ];
  });
  // The belly edge is sampled front to tail like the back, so it is reversed to carry on from the
  // last tip ray. Unreversed, the sheet would leap from the tail to z 0.02 and fold across itself.
  const rays = [...edge(1, 0.13, 0.014), ...aroundTip, ...edge(-1, 0.02, 0.012).reverse()];
  const [roots, tips] = [rays.map(([root]) => root), rays.map((ray) => ray[1])];
  const colours = { base: "#56501e", edge: "#aca25a", ray: "#34300f" };
  // The points all have x 0, so the sheet's normal is the x axis.
  fish.fin(roots, tips, { ...colours, normal: [1, 0, 0], scallop: 0.04, sub: 2, rows: 4, rayMix: 0.1, pleat: 0.0004 });
  addTailWeb(fish, -0.1, -0.434, "#6e6630");
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  addSideFin(fish, [-0.012, 0.35], [-0.026, 0.345], 5, (t) => [0.02, -0.004 - 0.008 * t, -0.034],
    { base: "#6a6232", edge: "#c0b060", ray: "#3a3418", scallop: 0.15, sub: 3, rayMix: 0.15 });
}
