// The sea robin: a plated, spiny head, wings with a blue hem, six legs to walk on, and eyes that look two ways.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { valueNoiseOctave } from "../../../../core/noise";
import type { Vec3 } from "../../../../core/vec";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { hump, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise } from "../../kit/noise";
import { fadeOut, layered, unitSine } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBarbel, addBottomFin, addSideFin, addTailFin, addTopFin } from "../../placing";
import { dots, finMarking } from "../masks";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.29, z1: 0.44,
  w: [
    [-0.29, 0.014], [-0.18, 0.026], [0, 0.05], [0.15, 0.069],
    [0.28, 0.08], [0.37, 0.07], [0.42, 0.052], [0.44, 0.036],
  ],
  top: [
    [-0.29, 0.02], [-0.18, 0.034], [0, 0.06], [0.15, 0.076],
    [0.28, 0.07], [0.37, 0.052], [0.42, 0.032], [0.44, 0.018],
  ],
  bot: [
    [-0.29, 0.02], [-0.18, 0.03], [0, 0.048], [0.15, 0.058],
    [0.28, 0.055], [0.37, 0.048], [0.42, 0.04], [0.44, 0.03],
  ],
  n: [[-0.29, 2.1], [0.15, 2.2], [0.32, 2.8]],
};

/**
 * Two paints share the work: skin colours the body and plates colours the "bone" material of the
 * head blobs. Both start from ground, so the tones meet without a step where head and body blend.
 * Legs, wings and eyes follow once the shape stands.
 */
export function buildSearobin(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, 0.012, 0.33], [0.082, 0.062, 0.1], { mat: "bone", k: 0.03 })
    .blob([0.052, 0.066, 0.35], [0.026, 0.024, 0.03], { mat: "bone", mirror: true })
    .blob([0, -0.03, 0.43], [0.05, 0.018, 0.04], { mat: "jaw", k: 0.014 })
    .cut([0, -0.018, 0.46], [0.04, 0.014, 0.04], { k: 0.006 })
    .mat("jaw", "#e2c8a8")
    .mat("mouth", ({ z }) => mixPaint("#2a1010", "#6a2a28", smoothstep(0.43, 0.46, z)))
    .mat("bone", plates)
    .paint(skin);
  addSpines(fish);
  addWings(fish);
  addLegs(fish);
  addEyes(fish);
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { y, z, h } = point;
  // The noise shifts the phase of the wave, which makes the edges of the dark saddles wander
  // instead of running as straight bars.
  const saddles = smoothstep(0.55, 0.75, unitSine(30 * z + 1 + 1.2 * valueNoiseOctave(12 * z, 12 * y, 2)));
  // The saddles fade out between z = 0.24 and 0.28, about where the head's bone begins, so they do
  // not run up against its plates.
  return layered(
    ground(h),
    ["#3e2414", 0.7 * saddles * smoothstep(-0.35, 0.2, h) * fadeOut(0.24, 0.28, z)],
    ["#3e2414", 0.5 * dots(point, 0.018, 5, 0.003, 0.006) * smoothstep(0, 0.4, h)],
  );
}

function plates({ ax, y, z, h }: SkinPoint): Rgb {
  // The gap between the nearest and second nearest points is zero on the border of two cells and
  // grows inward. Below 0.002 it paints a full dark seam, gone at 0.006, and from 0.012 on the
  // full light tone of a plate. Using ax makes both cheeks alike.
  const [nearest, second] = cellNoise(z, y, ax, 0.03, 9);
  return layered(
    ground(h),
    ["#c89a6a", 0.45 * smoothstep(0.004, 0.012, second - nearest) * smoothstep(-0.3, 0.2, h)],
    ["#3e2414", 0.5 * fadeOut(0.002, 0.006, second - nearest) * smoothstep(-0.3, 0.1, h)],
  );
}

/**
 * The shared countershading: a pale belly, brown by h = -0.1, and a darker back that is full at
 * 0.7. A change here alters body and head together.
 */
function ground(h: number): Rgb {
  return layered("#ecdcc4", ["#b07a50", smoothstep(-0.6, -0.1, h)], ["#7a4a2c", smoothstep(0.2, 0.7, h)]);
}

function addSpines(fish: FishBuilder): void {
  // Mirroring turns four cones into eight spines. The first three point backwards, with z of -1 in
  // their direction, and the last points forward from the snout.
  const spine = { tipCol: "#f4ead8", sides: 5, raw: false, mirror: true };
  fish.cone([0.066, 0.02, 0.26], [0.35, 0.1, -1], 0.006, 0.04, "#d8b890", spine);
  fish.cone([0.074, -0.02, 0.3], [0.4, -0.2, -1], 0.005, 0.03, "#d8b890", spine);
  fish.cone([0.05, 0.085, 0.33], [0.3, 0.6, -1], 0.004, 0.022, "#d8b890", spine);
  fish.cone([0.024, 0.028, 0.43], [0.4, 0.1, 1], 0.005, 0.018, "#d8b890", spine);
}

function addWings(fish: FishBuilder): void {
  // Gives the tip as an offset from its root, for t from the front of the root to the back. The
  // angle sweeps from -0.2 to 1.35 radians: the first ray points almost straight back and a little
  // up, the last nearly straight down. The hump terms lengthen the middle rays and push them
  // outward, which cups the wing.
  const tip = (t: number): Vec3 => {
    const [angle, length] = [-0.2 + 1.55 * t, 0.21 + 0.03 * hump(t)];
    return [0.05 + 0.07 * hump(t), -0.85 * length * Math.sin(angle), 0.01 - length * Math.cos(angle)];
  };
  // The bars stop at r = 0.86 because the blue hem takes up the outer 0.14 given by edgeBand.
  // Widen the hem and this limit has to come down with it, or the bars run into the blue.
  const spot = finMarking("#3a2012", ({ r, s }) =>
    r > 0.86 ? 0 : 0.55 * smoothstep(0.2, 0.6, Math.sin(16 * r + 2 * s)),
  );
  const colours = {
    base: "#8a5a38",
    edge: "#a87248",
    ray: "#4a2a18",
    band: "#3ab4e0",
    edgeBand: 0.14,
    rayMix: 0.3,
    spot,
  };
  addSideFin(fish, [0, 0.25], [-0.045, 0.24], 12, tip, {
    ...colours,
    normal: [1, -0.2, 0.1],
    scallop: 0.22,
    rows: 7,
    sub: 4,
  });
}

function addLegs(fish: FishBuilder): void {
  // Three legs a side, as addBarbel mirrors each. The roots stand 0.02 apart, at z = 0.275, 0.255
  // and 0.235, but the feet end at 0.315, 0.279 and 0.243, so the legs fan out as they go down.
  for (let i = 0; i < 3; i++) {
    const [y, z, splay] = [-0.042, 0.275 - 0.02 * i, 0.012 * (i - 1)];
    // The root is found on the flank at this y and z and then drawn 0.008 inward, so that the leg
    // starts under the skin even where the body narrows.
    const x = fish.surfX(y, z) - 0.008;
    const leg: Vec3[] = [
      [x, y, z],
      [x + 0.022, y - 0.02, z + 0.008],
      [x + 0.03 + splay, y - 0.055, z + 0.02 - 0.012 * i],
      [x + 0.036 + splay, y - 0.075, z + 0.04 - 0.016 * i],
    ];
    addBarbel(fish, leg, 0.0045, 0.0038, "#a86a4a", { tipCol: "#d8a282", seg: 8 });
  }
}

// biome-ignore format: one eye a row
function addEyes(fish: FishBuilder): void {
  // Single is set and each eye is given its own call because the gazes differ: one looks outward
  // and the other mostly ahead. A mirrored pair could only look symmetrically. The sign of x in
  // the lid's direction is flipped to match its side.
  const eye = { single: true, iris: "#e0a030", pupil: 0.4, irisSize: 0.6 };
  fish.eye([0.056, 0.082, 0.352], 0.033,
    { ...eye, look: [0.8, 0.4, 0.5], lids: [eyelid([-0.1, 1, -0.35], 0.95, "#6a3e22")] });
  fish.eye([-0.056, 0.082, 0.352], 0.033,
    { ...eye, look: [-0.3, 0.3, 1], lids: [eyelid([0.1, 1, -0.35], 0.95, "#6a3e22")] });
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const upper = { base: "#8a5a38", edge: "#c8a078", ray: "#4a2a18" };
  const lower = { base: "#c89a70", edge: "#e8d0b0", ray: "#8a5a38" };
  // The dark spot is centred 0.045 above the back at z = 0.19, halfway along the first fin's base
  // from 0.25 to 0.13. It is solid within 0.012 and gone at 0.02. Since the height is read from
  // the body, the spot follows a change in the outline, but moving the fin means moving 0.19 in
  // both places.
  const spot = finMarking("#1e1008", ({ y, z }) => 0.9 * fadeOut(0.012, 0.02,
    Math.hypot(z - 0.19, y - fish.topAt(0.19) - 0.045)));
  // The clamp holds the argument of hump at 1 from about t = 0.89, and the last factor lowers the
  // rear rays by up to 40 per cent of the hump's share, which leaves the tall part in front.
  addTopFin(fish, 0.25, 0.13, 7, (t) => 0.03 + 0.07 * hump(Math.min(1, 0.2 + 0.9 * t)) * (1 - 0.4 * t),
    { ...upper, spot, scallop: 0.35, sweep: 0.3 });
  addTopFin(fish, 0.1, -0.17, 12, sloping(0.045, 0.033), { ...upper, scallop: 0.1 });
  addBottomFin(fish, 0.06, -0.17, 11, sloping(0.035, 0.027), { ...lower, scallop: 0.1 });
  addTailFin(fish, -0.28, 0.02, 11, (_, l) => [0.145 + 0.02 * Math.abs(l), 0.09 * l], { ...upper, scallop: 0.08 });
  // These small fins lie under the belly at y near -0.05, with one fixed tip offset for all four
  // rays, and use the pale palette of the underside.
  addSideFin(fish, [-0.05, 0.22], [-0.055, 0.2], 4, () => [0.018, -0.04, -0.035], { ...lower, scallop: 0.12 });
}
