// The striped bass: silver with seven dark stripes. As a legend it is heavier, darker, scarred and frayed.

import type { Rgb } from "../../../../core/colour";
import { lerp, positivePart, smoothstep } from "../../../../core/math";
import type { Vec3 } from "../../../../core/vec";
import type { Vec2 } from "../../../kit/frames";
import { sampleAlong } from "../../../kit/outlines";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import type { FishColour } from "../../kit/colours";
import { mixPaint } from "../../kit/colours";
import type { FishBuildOptions } from "../../kit/look";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { blotches, finMarking, gillLine, raggedRay } from "../masks";
import { addSurfaceStripe, lidFromLook } from "../trimmings";
import { distanceToPatch, placeBarnaclePatches, scarLines, weathered } from "./old-wounds";

// biome-ignore format: table
const striperColours = {
  back: "#34465a", flank: "#c8d0d6", belly: "#f4f4ee", stripe: "#1c2228", lip: "#5a6874", jaw: "#eeeee6",
  throat: "#5a3a38",
  fins: { base: "#6a7680", edge: "#a8b4bc", ray: "#34404a" },
  pelvic: { base: "#e8e8e0", edge: "#f8f8f2", ray: "#a8aca8" },
};

/**
 * Taking the type from the ordinary palette makes the legend table carry the same keys, so a
 * colour added to one must be added to both before this compiles.
 */
type StriperColours = typeof striperColours;

// biome-ignore format: table
const legendColours: StriperColours = {
  back: "#222a30", flank: "#7a868c", belly: "#d6d4c6", stripe: "#101418", lip: "#4a5258", jaw: "#c8c6b8",
  throat: "#8a4a40",
  fins: { base: "#4a545a", edge: "#7a868a", ray: "#1e2428" },
  pelvic: { base: "#a8a898", edge: "#c8c6b6", ray: "#6a6a60" },
};

/**
 * Highest stripe first. The order matters because addStripes picks its special cases by index: 0
 * is thinner, 5 and 6 are shorter, and 6 is broken. A height inserted in the middle would shift
 * those cases onto other stripes.
 */
const stripeHeights = [0.66, 0.47, 0.28, 0.1, -0.08, -0.26, -0.44];

// biome-ignore format: table
function outline(girth: number): FishOutline {
  // Girth swells the middle of the body but leaves both ends unscaled, so the tail root and the
  // snout keep their size. The two `top` rows with girth squared give a heavy fish a raised back:
  // at 1.12 the 0.116 becomes about 0.146, where a single factor would give 0.130. A girth of 1
  // leaves the table as written.
  return {
    z0: -0.31, z1: 0.47, n: 2.15,
    w: [
      [-0.31, 0.02], [-0.18, 0.043 * girth], [0, 0.074 * girth], [0.2, 0.078 * girth],
      [0.34, 0.068 * girth], [0.43, 0.048 * girth], [0.47, 0.03],
    ],
    top: [
      [-0.31, 0.03], [-0.18, 0.066 * girth], [0, 0.112 * girth], [0.16, 0.116 * girth ** 2],
      [0.3, 0.09 * girth ** 2], [0.4, 0.055 * girth], [0.47, 0.022],
    ],
    bot: [
      [-0.31, 0.03], [-0.18, 0.06 * girth], [0, 0.1 * girth], [0.2, 0.096 * girth],
      [0.34, 0.07 * girth], [0.42, 0.044], [0.47, 0.02],
    ],
  };
}

/**
 * Both fish share one recipe, and `legend` switches the palette, girth, mouth, brow, wounds, eyes
 * and fins. The barnacle patches are placed once, after the body and brow, and the same list then
 * serves the paint and the gaps in the stripes, so the two agree.
 */
export function buildStriper(options: FishBuildOptions, legend: boolean): FishBuilder {
  const colours = legend ? legendColours : striperColours;
  // The legend's cut is more than twice as high (0.013 against 0.006), and both the jaw and the
  // cut pitch further, so its mouth hangs open. Change those two pitches together.
  const fish = new FishBuilder(options)
    .body(outline(legend ? 1.12 : 1))
    .blob([0, 0.002, 0.45], [0.036, 0.014, 0.048], { mat: "lipU", k: 0.012 })
    .blob([0, -0.032, 0.458], [0.04, 0.018, 0.064], { mat: "jaw", k: 0.016, pitch: legend ? -0.2 : -0.1 })
    .cut([0, -0.014, 0.492], [0.034, legend ? 0.013 : 0.006, 0.075], { k: 0.006, pitch: legend ? -0.14 : -0.06 })
    .mat("lipU", colours.lip)
    .mat("jaw", ({ y }) => mixPaint(colours.jaw, colours.lip, smoothstep(-0.04, -0.022, y)))
    .mat("mouth", ({ z }) => mixPaint("#2a1412", colours.throat, smoothstep(0.44, 0.5, z)))
    .mat("brow", "#1a2026");
  if (legend) fish.blob([0.044, 0.07, 0.37], [0.024, 0.012, 0.04], { mat: "brow", pitch: 0.34, mirror: true });
  // The ordinary fish gets an empty list, so the `some` test below finds no patch for it.
  const patches = legend ? placeBarnaclePatches(fish) : [];
  fish.paint((point) => (legend ? weathered(skin(point, colours), point, patches) : skin(point, colours)));
  // A stripe stops where a scar is strong enough, or within 85% of a patch's radius. For a radius
  // of 0.02 that is 0.017, so the stripe still runs a little way under the patch's rim.
  const isWounded = (point: Vec3) =>
    scarLines(point) > 0.25 || patches.some((patch) => distanceToPatch(point, patch) < 0.85 * patch.radius);
  // The `legend` test is needed here because scarLines depends on the point alone and would also
  // cut gaps into the ordinary fish's stripes.
  addStripes(fish, colours.stripe, (point) => legend && isWounded(point));
  if (legend) addGlaringEyes(fish);
  else addCalmEyes(fish);
  addFins(fish, colours, legend);
  return fish;
}

/**
 * Colours the body by the profile height `h`: belly below -0.62, full flank from -0.2, and back
 * from 0.5 to 0.95. The seven long stripes are not painted here but laid on by addStripes. The
 * thin dark line at the mouth drops toward the tail: at z = 0.4 it lies at y = -0.014 - 0.2 *
 * 0.045 = -0.023.
 */
function skin(point: SkinPoint, { belly, flank, back, stripe }: StriperColours): Rgb {
  const { y, z, h } = point;
  return layered(
    belly,
    [flank, smoothstep(-0.62, -0.2, h)],
    [back, smoothstep(0.5, 0.95, h)],
    ["#ffffff", 0.25 * 0.6 * band(h - 0.02, 0.12, 0.35) * fadeOut(0.26, 0.3, z)],
    [stripe, band(y + 0.014 + 0.2 * positivePart(0.445 - z), 0.0018, 0.004) * plateau(0.362, 0.372, 0.43, 0.44, z)],
    [stripe, 0.45 * gillLine(point, 0.305)],
  );
}

/** The two lowest are shorter and finer, and the lowest has a break. */
function addStripes(fish: FishBuilder, colour: FishColour, isBrokenAt: (point: Vec3) => boolean): void {
  for (const [i, height] of stripeHeights.entries()) {
    const isLowest = i === 6;
    // The front end draws back with the square of the height, as the gill line at 0.305 does, but
    // faster (0.06 against 0.03). Each stripe therefore starts at least 0.02 behind the gill
    // cover: the top one at 0.285 - 0.026 = 0.259.
    const front = 0.285 - 0.06 * height ** 2 - (isLowest ? 0.04 : 0);
    const rear = isLowest ? -0.13 : i === 5 ? -0.21 : -0.285 + 0.004 * i;
    // The phase of 1.7 per stripe keeps neighbours from waving in step. Two of them can close in
    // by at most 0.036, well under the smallest spacing of 0.18, so they don't cross.
    const stations = sampleAlong(22, (t): Vec2 => {
      const z = lerp(front, rear, t);
      return [z, height + 0.018 * Math.sin(13 * z + 1.7 * i)];
    });
    const width = (i === 0 ? 0.0085 : 0.0105) * (i >= 5 ? 0.85 : 1);
    // The lowest stripe runs from z = 0.233 to -0.13, so its break lies at about z = 0.081 to
    // 0.044.
    const skip = (point: Vec3, t: number) => (isLowest && t > 0.42 && t < 0.52) || isBrokenAt(point);
    // The width grows from nothing over the first 7% and falls back to nothing over the last 20%,
    // while the second factor thins the stripe steadily toward the tail. At t = 0.8 a full stripe
    // is down to 0.0105 * 0.68, about 0.007.
    addSurfaceStripe(fish, stations, (t) => width * plateau(0, 0.07, 0.8, 1, t) * (1 - 0.4 * t), colour, skip);
  }
}

function addCalmEyes(fish: FishBuilder): void {
  // The eye and its lid are given the same look direction, so turning the gaze here moves both.
  const look: Vec3 = [1, 0.06, 0.4];
  const lids = [lidFromLook(look, [0, 1, 0.1], 0.3, "#8a98a2", { rim: "#3a4a58" })];
  addSurfaceEye(fish, 0.036, 0.372, 0.031, { pop: 0.62, iris: "#c8b46e", pupil: 0.4, irisSize: 0.68, look, lids });
}

/**
 * The glare comes from a larger eye with a smaller pupil, an upper lid that leans strongly toward
 * the snout (1.1 in z against 0.1 on the calm eye), and a second lid from below.
 */
function addGlaringEyes(fish: FishBuilder): void {
  const look: Vec3 = [1, 0.04, 0.4];
  const lids = [
    lidFromLook(look, [0.1, 1, 1.1], 0.1, "#3a444a", { rim: "#101418" }),
    lidFromLook(look, [0, -1, 0.3], 0.38, "#4a5458", { rim: "#1a1e22" }),
  ];
  addSurfaceEye(fish, 0.036, 0.372, 0.037, { pop: 0.62, iris: "#e0521a", pupil: 0.28, irisSize: 0.6, look, lids });
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder, colours: StriperColours, legend: boolean): void {
  // Pale wear at no more than half strength. `r` runs from the fin's root to its tip, so nothing
  // shows below 0.6 and the blotches are strongest from 0.9 outward.
  const wornTips = finMarking("#e0dccb",
    ({ y, z, r }) => 0.5 * blotches(y, z, 60, 9, 0.35, 0.65) * smoothstep(0.6, 0.9, r));
  const fin = { ...colours.fins, spot: legend ? wornTips : undefined, scallop: 0.12 };
  // raggedRay turns `t` into a ray index, so `rays` must equal the ray count passed to the same
  // fin: with 9 rays, t = 0.5 is ray 4. A different count would tear between rays. The factor
  // stays between 0.62 and 1, and each fin has its own seed so that the tears differ.
  const ragged = (t: number, rays: number, seed: number) => (legend ? raggedRay(t, rays, seed) : 1);
  // The height rises to 0.105 at t = 0.3 and drops to 0.03 at both ends.
  addTopFin(fish, 0.19, 0.04, 9, (t) => (0.03 + 0.075 * Math.min(t / 0.3, (1 - t) / 0.7) ** 0.8) * ragged(t, 9, 1),
    { ...fin, scallop: 0.36, sweep: 0.35, rayMix: 0.5 });
  addTopFin(fish, 0, -0.17, 11, (t) => (0.07 - 0.032 * t) * ragged(t, 11, 2), { ...fin, sweep: 0.5 });
  addBottomFin(fish, -0.07, -0.17, 8, (t) => (0.058 - 0.022 * t) * ragged(t, 8, 3), fin);
  // The absolute value of `l` forks the tail: 0.1 in the middle and 0.175 at l = 1 or -1. Only the
  // first number is torn, so a short ray keeps its place in the spread.
  addTailFin(fish, -0.3, 0.028, 11, (t, l) => [(0.1 + 0.075 * Math.abs(l)) * ragged(t, 11, 4), 0.12 * l], fin);
  addSideFin(fish, [-0.03, 0.29], [-0.052, 0.28], 6, () => [0.04, -0.022, -0.08], fin);
  // The pelvic fins take their own pale palette and not `fin`, so they carry no worn tips even on
  // the legend.
  addSideFin(fish, [-0.075, 0.2], [-0.08, 0.17], 5, () => [0.022, -0.05, -0.05], { ...colours.pelvic, scallop: 0.12 });
}
