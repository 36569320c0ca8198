// A goldfish gone wild: round, pop-eyed and astonished, with two veils for a tail and its back turning olive.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { bothSides } from "../../../kit/frames";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { hump, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise, fractalNoise } from "../../kit/noise";
import { fadeOut, layered } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import type { TailRay } from "../../placing";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.2, z1: 0.38, n: 2,
  w: [[-0.2, 0.026], [-0.12, 0.07], [0.05, 0.13], [0.2, 0.13], [0.3, 0.1], [0.355, 0.062], [0.38, 0.032]],
  top: [[-0.2, 0.04], [-0.12, 0.11], [0.05, 0.19], [0.2, 0.165], [0.3, 0.115], [0.355, 0.066], [0.38, 0.03]],
  bot: [[-0.2, 0.04], [-0.12, 0.1], [0.05, 0.17], [0.2, 0.155], [0.3, 0.11], [0.355, 0.066], [0.38, 0.036]],
};

export function buildGoldfish(options: FishBuildOptions): FishBuilder {
  // Turned by a quarter circle, the torus faces forwards as a round pair of lips. The cut goes
  // through its middle, and at 0.014 it is a little wider than the hole of 0.012 that the ring
  // leaves, so the mouth stays open.
  const fish = new FishBuilder(options)
    .body(outline)
    .torus([0, -0.005, 0.385], 0.024, 0.012, { mat: "lip", k: 0.008, pitch: Math.PI / 2 })
    .cut([0, -0.005, 0.41], [0.014, 0.014, 0.03], { k: 0.004 })
    .mat("lip", "#ec7a52")
    .mat("mouth", "#4a1a14")
    .paint(skin);
  addSurfaceEye(fish, 0.055, 0.285, 0.055, {
    pop: 0.85,
    iris: "#d8a020",
    pupil: 0.3,
    irisSize: 0.55,
    look: [1, 0.12, 0.5],
  });
  addFins(fish);
  return fish;
}

function skin({ x, ax, y, z, h }: SkinPoint): Rgb {
  const [dot, , kind] = cellNoise(z, y, ax, 0.08, 12);
  // White patches appear in cells with a kind under 0.35. In skin's third row they fade out by z
  // 0.12, so the head stays orange.
  const patch = kind < 0.35 ? fadeOut(0.03, 0.04, dot) : 0;
  // The inner sine over y pushes the bright lines back and forth along z, which breaks them into
  // rows like scales. The smoothstep keeps just the crests, above 0.7.
  const sheen = smoothstep(0.7, 0.95, Math.sin(170 * z + 0.8 * Math.sin(170 * y)));
  return layered(
    "#f8c04a",
    ["#f07e18", smoothstep(-0.7, 0, h)],
    ["#f6efe0", patch * fadeOut(0.06, 0.12, z) * smoothstep(-0.2, 0.3, h)],
    ["#5e6a1e", 0.7 * smoothstep(0.45, 0.85, h) * smoothstep(0.35, 0.6, fractalNoise(14 * z, 14 * y, 14 * x))],
    [[1, 0.95, 0.75], 0.35 * sheen * smoothstep(-0.6, 0.4, h) * fadeOut(0.26, 0.3, z)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#f0901e", edge: "#fff0d0", ray: "#d0600a", fade: 0.8, scallop: 0.2 };
  // The hump is entered at 0.25 when t is 0 and run to its end at t = 1, so the fin is already
  // tall at its front. The added 0.03 keeps some height where the hump gives little.
  addTopFin(fish, 0.12, -0.1, 12, (t) => 0.15 * hump(0.25 + 0.75 * t) + 0.03, { ...fin, sweep: 0.8, pleat: 0.005 });
  addBottomFin(fish, -0.07, -0.16, 6, sloping(0.09), { ...fin, sweep: 0.9 });
  // Two tail fins grow from the same root, one for each side.
  for (const side of bothSides) {
    // The third number spreads the veils sideways: 0.05 at l = 0 and 0.13 at the outer rays. The
    // middle ray also sags by 0.05, a drop that shrinks to nothing at l = 1 and -1, where the
    // heights are 0.2 and -0.2.
    const veil: TailRay = (_, l) =>
      [0.26 + 0.05 * Math.sin(3 * l), 0.2 * l - 0.05 * (1 - l * l), side * (0.05 + 0.08 * Math.abs(l))];
    addTailFin(fish, -0.195, 0.035, 11, veil, { ...fin, pleat: 0.006 });
  }
  addSideFin(fish, [-0.08, 0.24], [-0.11, 0.23], 6, () => [0.06, -0.06, -0.08], fin);
}
