// The walleye: long and olive-gold, with big glassy eyes, canine teeth and a white tip to its tail.

import type { Rgb } from "../../../../core/colour";
import { positivePart, smoothstep } from "../../../../core/math";
import { valueNoiseOctave } from "../../../../core/noise";
import type { Vec3 } from "../../../../core/vec";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { toColour } from "../../kit/colours";
import { hump, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { band, fadeOut, layered, plateau, unitSine } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import type { FinPainter } from "../../parts/fin";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { blotches, dots, finMarking, gillLine, mottling } from "../masks";
import { lidFromLook } from "../trimmings";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.33, z1: 0.48, n: 2.1,
  w: [[-0.33, 0.017], [-0.2, 0.033], [0, 0.057], [0.2, 0.062], [0.33, 0.055], [0.43, 0.039], [0.48, 0.021]],
  top: [[-0.33, 0.025], [-0.2, 0.05], [0, 0.09], [0.18, 0.09], [0.33, 0.079], [0.43, 0.047], [0.48, 0.02]],
  bot: [[-0.33, 0.025], [-0.2, 0.046], [0, 0.08], [0.2, 0.076], [0.33, 0.06], [0.43, 0.038], [0.48, 0.02]],
};

/**
 * The body and jaw must exist before addTeeth runs, since it asks the fish for its surface width
 * to place each tooth.
 */
export function buildWalleye(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.02, 0.44], [0.036, 0.014, 0.05], { mat: "jaw", k: 0.012 })
    .cut([0, -0.007, 0.46], [0.036, 0.0075, 0.1], { k: 0.004, pitch: -0.04 })
    .mat("jaw", "#ece4c8")
    .mat("mouth", "#4a1c18")
    .paint(skin);
  addTeeth(fish);
  const look: Vec3 = [1, 0.1, 0.4];
  const lids = [lidFromLook(look, [0, 1, -0.05], 0.3, "#5e5628", { rim: "#2a2612" })];
  // The glassy look comes from an iris size of 1, where the other fish here stay near 0.7,
  // together with a greyish pupil, a near-white eye colour and a glint of its own.
  addSurfaceEye(fish, 0.032, 0.37, 0.04, {
    pop: 0.6,
    iris: "#e2e8e2",
    pupil: 0.3,
    irisSize: 1,
    look,
    white: "#f6faf6",
    pupilCol: "#52646a",
    glint: [0.1, 1, 0.6],
    lids,
  });
  addFins(fish);
  return fish;
}

/**
 * Colours the skin from a pale belly through gold to an olive back, then adds saddles, mottling,
 * gold dots, a mouth line and the gill line. The saddles fade out by z = 0.3, where the gill line
 * sits, so they stay off the head. The mouth line is level with the cut at y = -0.007 and climbs
 * slightly behind z = 0.37: at 0.36 it is at -0.006.
 */
function skin(point: SkinPoint): Rgb {
  const { y, z, h } = point;
  const dark = "#2e2a14";
  // The saddles repeat about every 0.17 along the body. Noise shifts the sine's phase, so their
  // edges wander and their spacing varies.
  const saddles = smoothstep(0.55, 0.82, unitSine(36 * z + 1.4 + 1.6 * valueNoiseOctave(20 * y, 12 * z, 2)));
  return layered(
    "#ece6cc",
    ["#a89246", smoothstep(-0.62, -0.15, h)],
    ["#4a4620", smoothstep(0.3, 0.88, h)],
    [dark, 0.72 * saddles * smoothstep(-0.1, 0.45, h) * fadeOut(0.26, 0.3, z)],
    [dark, 0.3 * mottling(point, 26, 0.5, 0.75) * smoothstep(-0.3, 0.2, h)],
    ["#e0c060", 0.7 * dots(point, 0.013, 6, 0.0026, 0.0045) * plateau(-0.35, -0.05, 0.55, 0.8, h)],
    ["#2a1a10", band(y + 0.007 - 0.1 * positivePart(0.37 - z), 0.002, 0.0045) * plateau(0.35, 0.36, 0.375, 0.385, z)],
    [dark, 0.5 * gillLine(point, 0.3)],
  );
}

/** A mottled fin, with one more marking over that. */
function mottled(strength: number, over?: FinPainter): FinPainter {
  // `strength` caps the dark blotches: at 0.6 they cover no more than 60% of the fin's colour.
  const under = finMarking("#2a2410", ({ y, z }) => strength * blotches(y, z, 70, 5, 0.55, 0.72));
  // The order matters: the mottling is worked out first, and its result becomes the base colour
  // that `over` paints on. A marking such as the white tail tip therefore covers the blotches
  // instead of being speckled by them.
  return over ? (point, r, s, colour) => over(point, r, s, toColour(under(point, r, s, colour))) : under;
}

/**
 * Sets six upper teeth and five lower ones per side, with `mirror` supplying the other side. The
 * rows interlock because each lower tooth stands 0.007 ahead of its upper one, half the 0.014
 * step.
 */
function addTeeth(fish: FishBuilder): void {
  const tooth = { sides: 4, mirror: true };
  for (let i = 0; i < 6; i++) {
    const z = 0.395 + 0.014 * i;
    // Following the surface width keeps the row along the narrowing snout. The factor of 0.84 sets
    // the roots inside the skin, and the lower row sits 5% further in.
    const x = 0.84 * fish.surfX(-0.004, z);
    // The last two upper teeth are the long canines, at z = 0.451 and 0.465. The long lower one,
    // at i = 3, stands at 0.444, just behind them.
    fish.cone([x, -0.002, z], [-0.1, -1, 0.15], 0.0032, i >= 4 ? 0.016 : 0.009, "#f4f0e0", tooth);
    // The sixth lower tooth is left out, as it would stand ahead of the foremost upper one, at z =
    // 0.472.
    if (i < 5)
      fish.cone([0.95 * x, -0.013, z + 0.007], [-0.1, 1, 0.15], 0.003, i === 3 ? 0.013 : 0.008, "#f4f0e0", tooth);
  }
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#7a6c34", edge: "#b8a058", ray: "#3a3216", scallop: 0.12 };
  // `s` counts from the fin's first ray and `r` from its root, so this darkens the rearmost part
  // of the fin and fades before the outer edge.
  const blackBlotch = finMarking("#1a160a", ({ r, s }) => 0.9 * smoothstep(0.68, 0.8, s) * fadeOut(0.7, 0.9, r));
  // Both masks must hold, so the white stays in one corner of the tail: the rays nearest s = 0,
  // and on those the outer part, full from r = 0.65.
  const whiteTip = finMarking("#f4f2ea", ({ r, s }) => fadeOut(0.12, 0.2, s) * smoothstep(0.5, 0.65, r));
  // The black blotch goes on over the mottling, and only on this fin. The height curve runs from
  // 0.12 to 0.92, so it is cut a little short at both ends of the hump.
  addTopFin(fish, 0.2, 0.02, 13, (t) => 0.04 + 0.04 * hump(0.12 + 0.8 * t),
    { ...fin, spot: mottled(0.5, blackBlotch), scallop: 0.4, sweep: 0.32, rayMix: 0.5 });
  addTopFin(fish, -0.01, -0.2, 11, sloping(0.06, 0.042), { ...fin, spot: mottled(0.6), sweep: 0.5 });
  // This fin and the pelvic fins have paler palettes of their own without a `spot`, so they stay
  // unmottled.
  addBottomFin(fish, -0.1, -0.2, 8, sloping(0.05, 0.038),
    { base: "#b09a58", edge: "#e0d0a0", ray: "#6a5a30", scallop: 0.12 });
  addTailFin(fish, -0.32, 0.024, 11, (_, l) => [0.105 + 0.06 * Math.abs(l), 0.11 * l],
    { ...fin, spot: mottled(0.45, whiteTip) });
  addSideFin(fish, [-0.03, 0.29], [-0.05, 0.28], 6, () => [0.035, -0.025, -0.075], { ...fin, spot: mottled(0.4) });
  addSideFin(fish, [-0.068, 0.22], [-0.072, 0.195], 5, () => [0.022, -0.045, -0.05],
    { base: "#c0a860", edge: "#e8dcb0", ray: "#7a6632", scallop: 0.12 });
}
