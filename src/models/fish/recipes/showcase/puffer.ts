// The northern puffer, wide-eyed and pouting. At rest its spines lie back along the belly; puffed, they stand on end.

import type { Rgb } from "../../../../core/colour";
import { lerp, smoothstep } from "../../../../core/math";
import { vecAdd, vecAddScaled } from "../../../../core/vec";
import { listOf } from "../../../kit/outlines";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import type { ControlPoints } from "../../kit/curves";
import { profileCurve, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise, frac } from "../../kit/noise";
import { fadeOut, layered, unitSine } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.26, z1: 0.36, n: 2,
  w: [[-0.26, 0.022], [-0.18, 0.07], [-0.02, 0.21], [0.14, 0.215], [0.27, 0.16], [0.33, 0.1], [0.36, 0.05]],
  top: [[-0.26, 0.03], [-0.18, 0.08], [0, 0.2], [0.14, 0.2], [0.27, 0.14], [0.33, 0.09], [0.36, 0.05]],
  bot: [[-0.26, 0.03], [-0.18, 0.09], [0, 0.235], [0.14, 0.23], [0.27, 0.14], [0.33, 0.07], [0.36, 0.04]],
};

export function buildPuffer(options: FishBuildOptions): FishBuilder {
  // Only the trunk differs between the two states. Lips and mouth keep fixed places, which works
  // because the swollen outline still ends at the resting size at z 0.36.
  const fish = new FishBuilder(options)
    .body(options.puffed ? puffedOutline() : outline)
    .blob([0, 0, 0.365], [0.034, 0.018, 0.022], { mat: "lip", k: 0.01 })
    .blob([0, -0.03, 0.36], [0.03, 0.017, 0.022], { mat: "lip", k: 0.01 })
    .cut([0, -0.014, 0.385], [0.016, 0.008, 0.02], { k: 0.005 })
    .mat("lip", "#e07a7a")
    .mat("mouth", "#3a1616")
    .paint(skin);
  // The flag becomes 1 or 0 so that addSpines can use it directly as a factor in its sums.
  addSpines(fish, options.puffed ? 1 : 0);
  const eye = { pop: 0.72, iris: "#101010", irisSize: 0, pupil: 0.3 };
  addSurfaceEye(fish, 0.12, 0.24, 0.058, { ...eye, look: [1, 0.3, 0.75], glint: [0.1, 1, 0.4] });
  addFins(fish);
  return fish;
}

/** A ball from which the snout and the root of the tail stand out. */
function puffedOutline(): FishOutline {
  // The ball spans z -0.21 to 0.29, less than the trunk's -0.26 to 0.36. That leaves snout and
  // tail root outside it.
  const [middle, radius] = [0.04, 0.25];
  const swollen = (points: ControlPoints, most: number): ControlPoints => {
    const resting = profileCurve(points);
    // Twenty-one stations 0.031 apart replace the seven hand-set points, enough to follow the
    // round of the ball.
    return listOf(21, (step) => {
      const z = lerp(outline.z0, outline.z1, step / 20);
      // Outside the ball the term under the root turns negative, and clamping it to 0 avoids NaN.
      // At z 0.36 it would be 1 - 1.64, so ball is 0 and the resting 0.05 wins in the maximum
      // below. Near the middle, at z 0.05, ball is almost the whole of most.
      const ball = most * Math.sqrt(Math.max(0, 1 - ((z - middle) / radius) ** 2));
      return [z, Math.max(resting(z), ball)];
    });
  };
  // The spread keeps z0, z1 and n, so stations mean the same in both states. The belly swells
  // most, to 0.438 against 0.297 for the back.
  return {
    ...outline,
    w: swollen(outline.w, 0.336),
    top: swollen(outline.top, 0.297),
    bot: swollen(outline.bot, 0.438),
  };
}

function skin({ ax, y, z, h }: SkinPoint): Rgb {
  const [dot] = cellNoise(z, y, ax, 0.02, 4);
  // The bars and dots fade in only above h 0.15 and 0.1, which keeps the cream underside plain.
  // Both stop at 0.8 strength, letting some of the ground colour through.
  return layered(
    "#f4f0e2",
    ["#e0b24a", smoothstep(-0.4, -0.05, h)],
    ["#5e5534", smoothstep(0.05, 0.5, h)],
    ["#2e2818", 0.8 * smoothstep(0.45, 0.6, unitSine(26 * z + 1.2)) * smoothstep(0.15, 0.45, h)],
    ["#2e2818", 0.8 * fadeOut(0.002, 0.004, dot) * smoothstep(0.1, 0.3, h)],
  );
}

function addSpines(fish: FishBuilder, puffed: 0 | 1): void {
  const resting = 1 - puffed;
  const spine = { tipCol: "#fffaf0", sides: 4, mirror: true };
  // The count is of places tried, not of spines: those failing the cosine test below are dropped,
  // and each one kept is mirrored.
  for (let place = 0; place < (puffed ? 150 : 90); place++) {
    // Angles start at -0.95 pi and span 1.1 pi at rest, 1.6 pi when puffed, so the puffed fish has
    // spines further up its sides. Using frac of a multiple in place of random numbers gives the
    // same spines on every build.
    const angle = Math.PI * (-0.95 + (1.1 + 0.5 * puffed) * frac(0.377 * place));
    // Keeps one side only, since mirror supplies the other. The small positive limit also drops
    // places so near the middle line that a spine and its twin would almost coincide.
    if (Math.cos(angle) < 0.02) continue;
    const { p, n } = fish.surfacePt(-0.14 + 0.4 * frac(0.618 * place), angle);
    // At rest the normal is bent by -0.2 in y and -0.5 in z, laying the spine down and back.
    // Puffed, only a -0.1 lean in z is left, so it stands nearly straight out.
    const direction = vecAdd(n, [0, -0.2 * resting, -0.5 * resting - 0.1 * puffed]);
    // Starting 0.004 beneath the surface hides the base of the cone. Length goes from 0.022 at
    // rest to 0.042 when puffed.
    fish.cone(vecAddScaled(p, n, -0.004), direction, 0.0045 + 0.001 * puffed, 0.022 + 0.02 * puffed, "#e8e0c8", spine);
  }
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#bfa45a", edge: "#e8d8a0", ray: "#7a6a30" };
  addSideFin(fish, [0.02, 0.26], [-0.04, 0.26], 5, (t) => [0.05, -0.01 - 0.02 * t, -0.03],
    { ...fin, scallop: 0.15, inset: 0.012 });
  addTopFin(fish, -0.12, -0.2, 6, sloping(0.07, 0.05), { ...fin, scallop: 0.1, sweep: 0.6 });
  addBottomFin(fish, -0.12, -0.2, 6, sloping(0.06, 0.04), { ...fin, scallop: 0.1 });
  // The cosine rounds the tail slightly: the reach is 0.12 in the middle and about 0.103 at l 1 or
  // -1.
  addTailFin(fish, -0.25, 0.028, 9, (_, l) => [0.1 + 0.02 * Math.cos(1.4 * l), 0.07 * l], fin);
}
