// The tautog: a blunt, blotched wrasse with a white chin, thick lips, buck teeth and a bored look.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { valueNoiseOctave } from "../../../../core/noise";
import type { Vec3 } from "../../../../core/vec";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { hump, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { fractalNoise } from "../../kit/noise";
import { fadeOut, layered } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { blotches, finMarking, gillLine } from "../masks";
import { lidFromLook } from "../trimmings";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.29, z1: 0.42, n: 2.3,
  w: [[-0.29, 0.024], [-0.17, 0.046], [0.02, 0.077], [0.2, 0.084], [0.32, 0.073], [0.39, 0.053], [0.42, 0.036]],
  top: [[-0.29, 0.042], [-0.17, 0.07], [0.02, 0.114], [0.2, 0.124], [0.32, 0.102], [0.39, 0.062], [0.42, 0.028]],
  bot: [[-0.29, 0.042], [-0.17, 0.064], [0.02, 0.1], [0.2, 0.097], [0.32, 0.082], [0.39, 0.062], [0.42, 0.044]],
};

/**
 * Builds the body and lips first, then sets the teeth at fixed coordinates in the mouth. Moving
 * the lip blobs or the cut therefore means moving the incisors by hand as well.
 */
export function buildTautog(options: FishBuildOptions): FishBuilder {
  // The cut's y of -0.018 is exactly halfway between the upper lip at 0.002 and the lower at
  // -0.038, which leaves a lip on either side of the gape.
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, 0.002, 0.432], [0.038, 0.022, 0.03], { mat: "lip", k: 0.012 })
    .blob([0, -0.038, 0.428], [0.036, 0.022, 0.03], { mat: "lipL", k: 0.012 })
    .cut([0, -0.018, 0.463], [0.028, 0.008, 0.03], { k: 0.004 })
    .mat("lip", "#6e665a")
    .mat("lipL", "#e6decf")
    .mat("mouth", "#3a1a16")
    .paint(skin);
  addIncisors(fish);
  const look: Vec3 = [1, 0.08, 0.38];
  // The upper and lower lids use very different settings, 0.05 and 0.32, under one look direction.
  // Both belong to the expression, so tune them together.
  const lids = [
    lidFromLook(look, [0, 1, 0.05], 0.05, "#4a4a32", { rim: "#1a1a10" }),
    lidFromLook(look, [0, -1, 0.05], 0.32, "#5a5a40", { rim: "#1a1a10" }),
  ];
  addSurfaceEye(fish, 0.052, 0.345, 0.028, { pop: 0.58, iris: "#9a9a40", pupil: 0.42, irisSize: 0.68, look, lids });
  addFins(fish);
  return fish;
}

/**
 * Base colour first, then the dark back, blotches, bars, chin and gill line. The white chin comes
 * after the blotches and bars so that it isn't stained by them: it is full where z is above 0.37
 * and `h` is below -0.45. The blotch noise reads `ax`, so both flanks match.
 */
function skin(point: SkinPoint): Rgb {
  const { ax, y, z, h } = point;
  const black = "#18180f";
  // The sine repeats about every 0.21 along the body, which sets the spacing of the bars. The
  // noise shifts its phase from place to place, so the bars bend instead of standing as straight
  // bands.
  const bars = smoothstep(0.35, 0.8, Math.sin(30 * z + 2 * valueNoiseOctave(18 * y, 8 * z, 1)));
  return layered(
    "#8a8a6c",
    ["#44442e", smoothstep(-0.7, -0.2, h)],
    [black, 0.8 * smoothstep(0.48, 0.66, fractalNoise(15 * z + 2, 15 * y, 15 * ax)) * smoothstep(-0.6, -0.2, h)],
    [black, 0.45 * bars * smoothstep(-0.4, 0, h) * fadeOut(0.24, 0.28, z)],
    ["#f0ece0", smoothstep(0.3, 0.37, z) * fadeOut(-0.45, -0.1, h)],
    [black, 0.6 * gillLine(point, 0.29)],
  );
}

/**
 * Each call places one tooth close to the centre line and mirrors it, giving two upper and two
 * lower incisors. The upper pair points down and the lower pair up, both tilted forward, the lower
 * more so.
 */
function addIncisors(fish: FishBuilder): void {
  const tooth = { sides: 8, mirror: true };
  fish.cylinder([0.0068, -0.016, 0.458], [0, -1, 0.35], 0.0062, 0.024, "#f4f0e2", "#fffdf6", tooth);
  fish.cylinder([0.0062, -0.028, 0.462], [0, 1, 0.6], 0.005, 0.016, "#ece6d6", "#fffdf6", tooth);
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // `spot` is part of the shared `fin` settings, so every fin below gets the blotches, at half
  // strength or less.
  const spot = finMarking("#10100a", ({ y, z }) => 0.5 * blotches(y, z, 60, 4, 0.5, 0.7));
  const fin = { base: "#34342a", edge: "#5a5a48", ray: "#16160f", spot, scallop: 0.1 };
  addTopFin(fish, 0.26, 0.04, 11, sloping(0.04, 0.046), { ...fin, scallop: 0.32, sweep: 0.3, rayMix: 0.5 });
  // Starts at z = 0.04, just where the first dorsal ends, so the two read as one long fin; move
  // both ends together. The curve's argument runs from 0.2 to 1, so the fin begins partway into
  // the hump and not at its foot.
  addTopFin(fish, 0.04, -0.2, 10, (t) => 0.046 + 0.03 * hump(0.2 + 0.8 * t), { ...fin, scallop: 0.08, sweep: 0.5 });
  addBottomFin(fish, -0.07, -0.2, 8, (t) => 0.05 + 0.02 * hump(t), { ...fin, scallop: 0.08 });
  // The squared term shortens the outer rays from 0.132 to 0.12, which rounds the tail instead of
  // forking it.
  addTailFin(fish, -0.285, 0.034, 11, (_, l) => [0.132 - 0.012 * l * l, 0.1 * l], fin);
  addSideFin(fish, [-0.02, 0.26], [-0.06, 0.25], 7, (t) => [0.04, -0.01 - 0.02 * t, -0.07 - 0.015 * hump(t)],
    { ...fin, scallop: 0.06 });
  addSideFin(fish, [-0.09, 0.19], [-0.09, 0.16], 5, () => [0.022, -0.05, -0.045], fin);
}
