// The goosefish: a flat head that is nearly all mouth, fringed with skin, under a lure on a rod.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { bezierPoints, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise, fractalNoise } from "../../kit/noise";
import { fadeOut, layered } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addSideFin, addTailFin, addTopFin } from "../../placing";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.36, z1: 0.4, n: [[-0.36, 2.2], [0.1, 3]],
  w: [[-0.36, 0.02], [-0.22, 0.045], [-0.08, 0.1], [0.08, 0.2], [0.25, 0.25], [0.35, 0.25], [0.4, 0.2]],
  top: [[-0.36, 0.022], [-0.22, 0.04], [-0.05, 0.064], [0.15, 0.08], [0.3, 0.072], [0.37, 0.054], [0.4, 0.034]],
  bot: [[-0.36, 0.022], [-0.22, 0.034], [0, 0.05], [0.2, 0.058], [0.34, 0.054], [0.4, 0.04]],
};

export function buildGoosefish(options: FishBuildOptions): FishBuilder {
  // The mounds must be in place before the eye is set, since its position is searched for on them.
  // The mouth's colour changes with depth: dark up to z 0.4, then redder until 0.46 near the lips.
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.05, 0.4], [0.235, 0.034, 0.08], { mat: "jaw" })
    .cut([0, -0.018, 0.43], [0.215, 0.036, 0.1], { k: 0.008, pitch: -0.12 })
    .blob([0.07, 0.075, 0.28], [0.03, 0.022, 0.032], { mirror: true })
    .mat("jaw", "#7a6246")
    .mat("mouth", ({ z }) => mixPaint("#1e0e0c", "#6a2e26", smoothstep(0.4, 0.46, z)))
    .paint(skin);
  addTeeth(fish);
  addFringe(fish);
  // The eyes lie above the trunk, on their mounds.
  const lids = [eyelid([-0.4, 0.7, 0.8], 1.05, "#5a4428")];
  // The search walks outwards in x from 0.07, the mound's centre, to 0.2 and gives the last point
  // still inside the body. Going back 0.009 from there beds the eye in the mound.
  fish.eye([fish.lastInside((x) => [x, 0.085, 0.285], 0.07, 0.2, 24) - 0.009, 0.085, 0.285], 0.02, {
    iris: "#c8b048",
    pupil: 0.35,
    irisSize: 0.75,
    look: [0.5, 1, 0.4],
    lids,
  });
  addLure(fish);
  addFins(fish);
  return fish;
}

function skin({ x, y, z, h }: SkinPoint): Rgb {
  // The fish is flat and seen from above, so the pattern is spread over x and z. Because x keeps
  // its sign, left and right are mottled differently.
  const mottling = smoothstep(0.45, 0.75, fractalNoise(18 * x + 2, 18 * z, 18 * y));
  const [dot] = cellNoise(x, z, y, 0.03, 7);
  return layered(
    "#e6dcc6",
    ["#6e5436", smoothstep(-0.35, 0.1, h)],
    ["#3a2a18", 0.55 * mottling * smoothstep(-0.1, 0.3, h)],
    ["#b8a07a", 0.6 * fadeOut(0.003, 0.006, dot) * smoothstep(0.1, 0.4, h)],
  );
}

/** One in the middle and seven pairs, in each jaw. */
function addTeeth(fish: FishBuilder): void {
  // Place 7 has angle 0 and is the middle tooth. The others reach out to 84 degrees at place 14,
  // where x is about 0.189.
  for (let place = 7; place < 15; place++) {
    const angle = (Math.PI * (place - 7)) / 15;
    const x = 0.19 * Math.sin(angle);
    const z = 0.395 + 0.075 * Math.cos(angle);
    const inward = -0.25 * Math.sin(angle);
    // The remainder varies the lengths without randomness: places 7, 8 and 9 give 0.024, 0.03 and
    // 0.018, and then the pattern repeats.
    const length = 0.018 + 0.006 * ((7 * place) % 3);
    // The middle tooth isn't mirrored, as its twin would stand in the same spot.
    const tooth = { sides: 5, mirror: place > 7 };
    // The upper jaw is the shorter, so its teeth hang from the roof of the mouth at the head's very front.
    const roof = -fish.lastInside((down) => [x, -down, 0.394], -0.02, 0.018, 16);
    // The search for the roof ran downwards from y 0.02 to -0.018, with the sign flipped there and
    // back. Its result is the lowest solid height, and 0.004 more sinks the root into the jaw.
    fish.cone([x, roof + 0.004, 0.394], [inward, -1, -0.4], 0.0045, length, "#f2eee0", tooth);
    // The lower teeth follow the curve of the jaw in z, stand slightly wider and point up and
    // back. They are a tenth longer than the upper ones.
    fish.cone([1.03 * x, -0.04, z + 0.008], [inward, 1, -0.5], 0.005, 1.1 * length, "#f2eee0", tooth);
  }
}

function addFringe(fish: FishBuilder): void {
  const flap = { tipCol: "#b89a70", sides: 4, mirror: true };
  for (let i = 0; i < 9; i++) {
    const z = 0.34 - 0.045 * i;
    // Starting at 0.98 of the half width puts a flap's base just inside the skin, so it doesn't
    // float. The nine steps run from z 0.34 to -0.02.
    fish.cone([0.98 * fish.surfX(-0.03, z), -0.03, z], [1, -0.4, -0.2], 0.008, 0.02, "#8a6e4a", flap);
  }
}

function addLure(fish: FishBuilder): void {
  // biome-ignore format: path
  const rod = bezierPoints([[0, 0.07, 0.33], [0, 0.2, 0.36], [0, 0.22, 0.46], [0, 0.17, 0.52]], 14);
  // The rod ends about 0.007 from the centre of the ball below, which has a radius of 0.018, so
  // the tip is hidden inside the lure.
  fish.tube(rod, 0.006, 0.003, "#6e5436");
  // An up of -1 gives the first colour and 1 the second, with an even mix at 0.
  fish.ball([0, 0.165, 0.525], 0.018, ([, up]) => mixPaint("#f8f0a0", "#c8e070", 0.5 + 0.5 * up));
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#5e4630", edge: "#8a6e4a", ray: "#2e2214", scallop: 0.12 };
  addTopFin(fish, -0.1, -0.24, 7, sloping(0.06, 0.04), { ...fin, scallop: 0.1, sweep: 0.5 });
  addTailFin(fish, -0.35, 0.02, 9, (_, l) => [0.13 - 0.02 * l * l, 0.07 * l], fin);
  // The sine makes the paddle widest near its middle: the sideways reach is 0.12 at t = 0, about
  // 0.14 at 0.5 and 0.123 at 1. The rays also sweep further down and back as t grows.
  addSideFin(fish, [0, -0.02], [-0.03, -0.05], 7,
    (t) => [0.12 + 0.02 * Math.sin(3 * t), -0.02 - 0.02 * t, -0.06 - 0.04 * t], { ...fin, inset: 0.008 });
}
