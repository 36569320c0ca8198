// The halibut: a thick, dark diamond of a flatfish with an arched pale line, a crescent tail and heavy lids.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import type { Vec3 } from "../../../../core/vec";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { hump } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { fractalNoise } from "../../kit/noise";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import type { FishEyeOptions } from "../../parts/eye";
import { eyelid } from "../../parts/eye";
import { surfaceYAt } from "../probes";
import { addCrossFin, addEdgeFin, flatfishMouth, onEyedSide, toothStation } from "./flatfishes";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.3, z1: 0.44, n: 2.2,
  w: [
    [-0.3, 0.022], [-0.24, 0.036], [-0.12, 0.082], [0.02, 0.126],
    [0.16, 0.138], [0.3, 0.108], [0.39, 0.07], [0.44, 0.042],
  ],
  top: [
    [-0.3, 0.014], [-0.24, 0.021], [-0.12, 0.037], [0.02, 0.052],
    [0.2, 0.058], [0.3, 0.049], [0.39, 0.033], [0.44, 0.018],
  ],
  bot: [
    [-0.3, 0.013], [-0.24, 0.015], [-0.12, 0.023], [0.02, 0.029],
    [0.2, 0.032], [0.3, 0.028], [0.39, 0.022], [0.44, 0.015],
  ],
};

/**
 * As the teeth, eyes and fins are placed by looking up the fish's surface or mouth, the body comes
 * first. The last two blobs are mounds for the eyes, with the same x and z as in addEyes, (0.03,
 * 0.35) and (-0.016, 0.375), so an eye and its mound must be moved as one.
 */
export function buildHalibut(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, 0.016, 0.375], [0.06, 0.032, 0.07], { k: 0.03 })
    .blob([-0.004, 0.002, 0.44], [0.05, 0.022, 0.04], { mat: "jaw", k: 0.016, yaw: -0.08 })
    .cut([-0.004, 0.004, 0.47], [0.044, 0.008, 0.05], { k: 0.005, yaw: -0.08 })
    .blob([0.03, 0.046, 0.35], [0.024, 0.024, 0.026], { k: 0.018 })
    .blob([-0.016, 0.046, 0.375], [0.024, 0.024, 0.026], { k: 0.018 })
    .mat("jaw", "#5a5040")
    .mat("mouth", flatfishMouth)
    .paint(skin);
  addTeeth(fish);
  addEyes(fish);
  addFins(fish);
  return fish;
}

function skin({ x, z, h }: SkinPoint): Rgb {
  // Both pale line and gill line are drawn from x and z alone, which would print them on the blind
  // side too; this factor keeps them to the upper face.
  const onTop = smoothstep(0.2, 0.5, h);
  // The pale line runs along x = 0 up to z = -0.02, swings out to x = 0.04 between 0.18 and 0.22,
  // and returns towards the middle by 0.34. The outer plateau trims its ends. White goes last so
  // that it hides the blotches on the underside.
  return layered(
    "#4e4834",
    ["#6e6448", 0.45 * smoothstep(0.45, 0.75, fractalNoise(12 * x + 3, 12 * z, 2))],
    ["#2e2a1e", 0.5 * smoothstep(0.5, 0.75, fractalNoise(7 * x, 7 * z, 9, 2))],
    [
      "#9a9070",
      0.8 *
        band(x - 0.04 * plateau(-0.02, 0.18, 0.22, 0.34, z), 0.004, 0.012) *
        plateau(-0.27, -0.22, 0.32, 0.34, z) *
        onTop,
    ],
    ["#2e2a1e", 0.5 * band(z - (0.305 - 0.4 * x * x), 0.003, 0.008) * onTop],
    ["#f4f2ea", fadeOut(-0.35, 0.1, h)],
  );
}

/**
 * Seven teeth in each jaw, from x = -0.036 to 0.036. The longer ones alternate between the jaws,
 * 0.009 against 0.011 and then 0.012 against 0.008, so every pair adds up to 0.02. Shifting the
 * lower row by 0.004 keeps the points from meeting head on.
 */
function addTeeth(fish: FishBuilder): void {
  const tooth = { sides: 4 };
  for (let i = 0; i < 7; i++) {
    const x = -0.036 + 0.012 * i;
    const longer = 0.003 * (i % 2);
    fish.cone([x, 0.013, toothStation(fish, x, 0.016)], [0, -1, 0.3], 0.003, 0.009 + longer, "#f0ece0", tooth);
    fish.cone([x - 0.004, -0.008, toothStation(fish, x, -0.01)], [0, 1, 0.3], 0.003, 0.011 - longer, "#f0ece0", tooth);
  }
}

/**
 * The eyes are placed singly because both lie on the upper side, at different x and z. They share
 * lids, whose first colour is the base tone of the skin, and the negative offset in each placement
 * sets the ball into its mound.
 */
function addEyes(fish: FishBuilder): void {
  const lids = [eyelid([-0.67, 0.67, -0.33], 1.3, "#4e4834"), eyelid([0.67, -0.67, 0.33], 1.2, "#5a5440")];
  const eye: FishEyeOptions = {
    single: true,
    iris: "#b8a060",
    pupil: 0.4,
    irisSize: 0.68,
    look: [0.6, 0.74, 0.32],
    lids,
  };
  fish.eye(onEyedSide(fish, 0.03, 0.35, -0.008), 0.024, eye);
  fish.eye(onEyedSide(fish, -0.016, 0.375, -0.008), 0.024, eye);
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#4a4432", edge: "#6e6650", ray: "#2a261a", pleat: 0.003 };
  // The bent argument passes 0.5 at about t = 0.33, so the front part of the hump is run through
  // quickly and the rest is drawn out towards the tail. At t = 1 it would come to 1.06, hence the
  // clamp to 1.
  const peak = (t: number) => hump(Math.min(1, 0.1 + 1.2 * t * (1.1 - 0.3 * t)));
  addEdgeFin(fish, 1, 0.37, -0.25, 20, (t) => 0.028 + 0.032 * peak(t), fin);
  addEdgeFin(fish, -1, 0.2, -0.25, 15, (t) => 0.028 + 0.03 * peak(t), fin);
  // The linear term outweighs the squared one: the rays are 0.115 long in the middle and 0.165 at
  // the edges, which hollows the tail into a crescent.
  addCrossFin(fish, -0.285, 0.022, 11, (_, l) => [0.115 + 0.06 * Math.abs(l) - 0.01 * l * l, 0.11 * l], fin);
  // The roots are sunk 0.004 below the surface so the base of the fin shows no gap, while the tips
  // below are lifted 0.004 and 0.002 clear of it. Roots and tips are matched by position in their
  // lists, so keep both the same length and order.
  const root = (x: number, z: number): Vec3 => [x, surfaceYAt(fish, x, z) - 0.004, z + 0.01];
  fish.fin([root(-0.04, 0.27), root(-0.05, 0.25)],
    [onEyedSide(fish, -0.07, 0.2, 0.004), onEyedSide(fish, -0.062, 0.19, 0.002)], { ...fin, rows: 4, sub: 4 });
}
