// The yellow perch: a humped golden back with seven dark bars, orange lower fins and a cheerful face.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { valueNoiseOctave } from "../../../../core/noise";
import type { Vec3 } from "../../../../core/vec";
import type { Vec2 } from "../../../kit/frames";
import { sampleAlong } from "../../../kit/outlines";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { hump, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { band, layered } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { gillLine } from "../masks";
import { addSurfaceStripe, lidFromLook } from "../trimmings";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.31, z1: 0.46, n: 2.1,
  w: [[-0.31, 0.017], [-0.19, 0.032], [0, 0.059], [0.18, 0.066], [0.3, 0.059], [0.41, 0.04], [0.46, 0.019]],
  top: [[-0.31, 0.025], [-0.19, 0.05], [0, 0.104], [0.14, 0.118], [0.3, 0.098], [0.41, 0.054], [0.46, 0.019]],
  bot: [[-0.31, 0.025], [-0.19, 0.046], [0, 0.088], [0.18, 0.085], [0.3, 0.072], [0.41, 0.044], [0.46, 0.019]],
};

/**
 * The body comes first because the smile, the eye and the fins ask the builder for its surface or
 * profile when they are added.
 */
export function buildPerch(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.02, 0.448], [0.028, 0.013, 0.036], { mat: "jaw", k: 0.012 })
    .cut([0, -0.01, 0.472], [0.022, 0.007, 0.04], { k: 0.004, pitch: 0.1 })
    .mat("jaw", "#f0e6c4")
    .mat("mouth", "#6a2a22")
    .paint(skin);
  addSmile(fish);
  // The eye and its lid share this direction, so the lid stays right when the gaze is changed.
  const look: Vec3 = [1, 0.12, 0.45];
  const lids = [lidFromLook(look, [-0.1, 1, -0.2], 0.52, "#8e9430", { rim: "#4a5018" })];
  // With pop 0.7 the centre lies 0.3 of the radius, about 0.011, under the skin.
  addSurfaceEye(fish, 0.028, 0.375, 0.037, { pop: 0.7, iris: "#d6b22c", pupil: 0.46, irisSize: 0.64, look, lids });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { z, h } = point;
  return layered(
    "#f6f0d6",
    ["#ecc83a", smoothstep(-0.78, -0.3, h)],
    ["#98a032", smoothstep(0.25, 0.62, h)],
    ["#56601e", smoothstep(0.62, 0.95, h)],
    ["#303616", 0.9 * bars(point) * smoothstep(-0.66, -0.4, h)],
    ["#8a9028", 0.35 * smoothstep(0.28, 0.34, z) * smoothstep(-0.1, 0.4, h)],
    ["#4a5220", 0.45 * gillLine(point, 0.305)],
  );
}

/** Wide on the back and narrow toward the belly. */
function bars({ y, z, h }: SkinPoint): number {
  // Counts bars toward the tail, with bar 0 centred at z 0.225 and one every 0.074. At z 0.1 this
  // is 1.69, so the nearest is bar 2, centred at 0.077.
  const along = (0.225 - z) / 0.074;
  const bar = Math.round(along);
  // Seven bars, 0 to 6. Ahead of about z 0.262 and behind -0.256 the skin stays plain.
  if (bar < 0 || bar > 6) return 0;
  // Half a bar is at most 0.023, and 0.028 with its soft edge. Neighbours meet 0.037 from their
  // centres, so widening much further would cut bars off in a hard line at the midpoint.
  const halfWidth = (0.004 + 0.019 * smoothstep(-0.62, 0.85, h)) * (bar === 6 ? 0.7 : 1);
  return band(
    (along - bar + 0.16 * (valueNoiseOctave(28 * y, 3.1 * bar, 3) - 0.5)) * 0.074,
    halfWidth,
    halfWidth + 0.005,
  );
}

function addSmile(fish: FishBuilder): void {
  // The line runs back from z 0.448 to 0.412 while y climbs from -0.011 to 0. With t squared it
  // stays nearly level at first and curls up at the corner. Heights are converted to the profile's
  // measure for the stripe.
  const stations = sampleAlong(7, (t): Vec2 => {
    const z = 0.448 - 0.036 * t;
    return [z, fish.profileHeight(-0.011 + 0.011 * t * t, z)];
  });
  addSurfaceStripe(fish, stations, sloping(0.0045, 0.00225), "#4a1c14");
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // Options spread first in the calls below give way to what follows, so the front fin's 0.42
  // replaces this scallop.
  const upper = { base: "#8a8a30", edge: "#d8c860", ray: "#3a3814", scallop: 0.12 };
  const lower = { base: "#e05a26", edge: "#f49048", ray: "#a8341a", scallop: 0.12 };
  addTopFin(fish, 0.23, 0.035, 13, (t) => 0.042 + 0.042 * hump(0.12 + 0.78 * t),
    { ...upper, scallop: 0.42, sweep: 0.32, rayMix: 0.5 });
  addTopFin(fish, 0, -0.17, 10, sloping(0.062, 0.042), { ...upper, sweep: 0.5 });
  addBottomFin(fish, -0.07, -0.17, 7, sloping(0.056, 0.04), lower);
  // The middle ray reaches back 0.105 and the outermost 0.16, which gives the tail its fork.
  addTailFin(fish, -0.3, 0.024, 11, (_, l) => [0.105 + 0.055 * Math.abs(l), 0.105 * l], upper);
  addSideFin(fish, [-0.022, 0.29], [-0.046, 0.28], 6, (t) => [0.035, -0.02 - 0.01 * t, -0.07],
    { base: "#d8a850", edge: "#f4d890", ray: "#9a7030", scallop: 0.12 });
  // The tip is the same step from each root, so the rays run parallel. addSideFin mirrors the pair
  // by itself.
  addSideFin(fish, [-0.078, 0.23], [-0.082, 0.205], 5, () => [0.022, -0.048, -0.045], lower);
}
