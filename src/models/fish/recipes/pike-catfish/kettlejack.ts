// The river's legendary catfish: near black and scarred, with torn fins, huge whiskers and a hook in its lip.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { bezierPoints, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBarbel, addBottomFin, addSideFin, addTailFin, addTopFin } from "../../placing";
import { dots, mottling } from "../masks";
import { surfaceXAt } from "../probes";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.33, z1: 0.48, n: 2.4,
  w: [[-0.33, 0.024], [-0.2, 0.046], [0.05, 0.096], [0.25, 0.112], [0.38, 0.1], [0.45, 0.08], [0.48, 0.058]],
  top: [[-0.33, 0.036], [-0.2, 0.072], [0.05, 0.138], [0.25, 0.116], [0.38, 0.074], [0.45, 0.042], [0.48, 0.025]],
  bot: [[-0.33, 0.036], [-0.2, 0.064], [0.05, 0.114], [0.25, 0.102], [0.38, 0.072], [0.45, 0.05], [0.48, 0.038]],
};

/**
 * The eyes are probed, so they have to follow the blobs and the cut that shape the head. The hook,
 * its line and the whiskers are fixed points set against this lip, and must be moved with it.
 */
export function buildKettlejack(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    // The adipose fin.
    .blob([0, 0.086, -0.22], [0.008, 0.022, 0.032], { k: 0.012 })
    .blob([0.058, 0.066, 0.37], [0.03, 0.018, 0.045], { k: 0.03, mirror: true })
    .blob([0, -0.012, 0.47], [0.076, 0.018, 0.032], { mat: "lip", k: 0.012 })
    .cut([0, -0.02, 0.492], [0.06, 0.012, 0.04], { k: 0.006 })
    .mat("lip", "#8a929a")
    .mat("mouth", "#381c18")
    .paint(skin);
  addOldHook(fish);
  addWhiskers(fish);
  addEyes(fish);
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { z, h } = point;
  // The scar layer changes function at z 0.3. Neither set is clipped there: the slashes end by z
  // 0.2, and the rearmost arc reaches back to about 0.3095, its centre 0.34 less the radius 0.024
  // and the band's outer 0.0065.
  return layered(
    "#d2d4d0",
    ["#525e68", smoothstep(-0.62, -0.18, h)],
    ["#242c34", smoothstep(0.15, 0.75, h)],
    ["#12161a", 0.4 * mottling(point, 16, 0.5, 0.72) * smoothstep(-0.2, 0.4, h)],
    ["#12161a", dots(point, 0.034, 2, 0.005, 0.0075, 0.5) * smoothstep(-0.3, -0.1, h) * fadeOut(0.3, 0.33, z)],
    ["#dcd4c4", 0.85 * (z > 0.3 ? hookScars(point) : slashes(point))],
  );
}

/** Arcs on the head, unlike on its two sides. */
function hookScars({ x, y, z }: SkinPoint): number {
  // Paints part of a circle seen from the side. Angle 0 points toward +z and positive angles go
  // up. `from` must be below `to`, and an arc can't pass through the tail-ward direction, because
  // atan2 jumps there from pi to -pi.
  const arc = (centreZ: number, centreY: number, radius: number, from: number, to: number) => {
    const angle = Math.atan2(y - centreY, z - centreZ);
    // The band fades the stroke across its width, while its ends are cut sharply by the angle
    // test. On the arc round (0.34, -0.005), the point z 0.34, y 0.019 has angle 1.57 and lies
    // exactly 0.024 away, so it gets full strength.
    return angle >= from && angle <= to ? band(Math.hypot(z - centreZ, y - centreY) - radius, 0.003, 0.0065) : 0;
  };
  // This arc is on both sides, at 0.7 strength where x is not positive. The second arc differs in
  // place, size and sweep.
  const onJaw = arc(0.425, -0.045, 0.02, -2.8, 0.9);
  return x > 0
    ? Math.max(onJaw, arc(0.34, -0.005, 0.024, -0.9, 2.1))
    : Math.max(0.7 * onJaw, arc(0.37, -0.05, 0.018, -0.3, 3));
}

function slashes({ x, y, z }: SkinPoint): number {
  // A slash on the +x side alone, climbing toward the head: its centre is at y 0.035 for z 0.1 and
  // 0.07 for z 0.17.
  const shoulder = x > 0 ? band(y - 0.035 - 0.5 * (z - 0.1), 0.004, 0.008) * plateau(0, 0.03, 0.17, 0.2, z) : 0;
  // This one is on both flanks and falls toward the head, from y 0 at z -0.15 to -0.04 at z -0.05.
  // The two cover separate stretches of z, so taking the larger loses neither.
  return Math.max(shoulder, band(y + 0.02 + 0.4 * (z + 0.1), 0.0035, 0.007) * plateau(-0.17, -0.15, -0.05, -0.03, z));
}

// biome-ignore format: the hook, its barb, and the broken line
function addOldHook(fish: FishBuilder): void {
  // The path drops from the lip, turns at y -0.074 and comes back up to the point.
  fish.tube([[0.062, -0.026, 0.47], [0.066, -0.036, 0.474], [0.07, -0.058, 0.48], [0.071, -0.068, 0.476],
    [0.07, -0.074, 0.466], [0.068, -0.068, 0.456], [0.066, -0.058, 0.452]], 0.0034, 0.003, "#b0602a",
    { sides: 6, raw: true });
  // The barb starts on the tube's last point and leans up and inward. Move both together.
  fish.cone([0.066, -0.058, 0.452], [-0.1, 1, 0.1], 0.0036, 0.012, "#b0602a", { sides: 4 });
  // The line starts on the tube's second point, so it stays tied only while the two match.
  const line = bezierPoints([[0.066, -0.036, 0.474], [0.1, -0.03, 0.49], [0.13, -0.06, 0.49], [0.14, -0.1, 0.47]], 8);
  fish.tube(line, 0.0014, 0.0012, "#e8e4d4", { sides: 3, raw: true });
}

// biome-ignore format: the corner of the mouth, the nose, and two on the chin
function addWhiskers(fish: FishBuilder): void {
  // The longest whisker swings out to x 0.26, then curls back in to 0.13 while it trails down and
  // behind the head.
  addBarbel(fish, [[0.074, -0.012, 0.462], [0.19, 0.012, 0.45], [0.26, -0.07, 0.37], [0.25, -0.17, 0.29],
    [0.17, -0.21, 0.2], [0.13, -0.18, 0.15]], 0.007, 0.0016, "#16181a", { seg: 24 });
  addBarbel(fish, [[0.034, 0.024, 0.476], [0.06, 0.07, 0.5], [0.075, 0.1, 0.47]], 0.0036, 0.0013, "#16181a");
  addBarbel(fish, [[0.024, -0.04, 0.462], [0.034, -0.08, 0.475], [0.046, -0.11, 0.44]], 0.0036, 0.0013, "#cfc9b8");
  addBarbel(fish, [[0.048, -0.038, 0.456], [0.08, -0.075, 0.45], [0.1, -0.1, 0.4]], 0.0038, 0.0013, "#cfc9b8");
}

function addEyes(fish: FishBuilder): void {
  // Leaves 0.016 of the eye's 0.028 radius outside the skin.
  const x = surfaceXAt(fish, 0.022, 0.4) - 0.012;
  const eye = { single: true, iris: "#c0a058", pupil: 0.42, irisSize: 0.7 };
  const rimmed = { rim: "#101418" };
  // The two sets differ in tilt and in their second numbers, 1.3 against 1.18 above and 1.15
  // against 1 below, so the eyes don't match. That is why two `single` eyes are placed.
  const nearLids = [eyelid([-0.2, 1, 0.5], 1.3, "#303a44", rimmed), eyelid([0.1, -1, 0.25], 1.15, "#525e68")];
  const farLids = [eyelid([0.2, 1, 0.45], 1.18, "#303a44", rimmed), eyelid([-0.1, -1, 0.2], 1, "#525e68")];
  fish.eye([x, 0.022, 0.4], 0.028, { ...eye, look: [1, 0.08, 0.3], lids: nearLids });
  fish.eye([-x, 0.022, 0.4], 0.028, { ...eye, look: [-1, 0.08, 0.3], lids: farLids });
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#343e48", edge: "#66727e", ray: "#14181c", scallop: 0.15 };
  // A factor that is close to 1 far from the tear and 1 - depth at its centre. One `width` away,
  // about 37 percent of the depth is left.
  const notch = (offset: number, width: number, depth: number) => 1 - depth * Math.exp(-((offset / width) ** 2));
  // Small ragged dips of up to 12 percent, confined to the first half of the edge.
  const frayed = (t: number) => (t < 0.5 ? 1 - 0.12 * Math.sin(41 * t) ** 2 : 1);
  // At t 0.32 the plain height of 0.105 is multiplied by 0.45, so the tear leaves about 0.047.
  addTopFin(fish, 0.13, 0.02, 9, (t) => (0.145 - 0.125 * t) * notch(t - 0.32, 0.11, 0.55),
    { ...fin, scallop: 0.2, sweep: 0.3 });
  addBottomFin(fish, -0.08, -0.27, 12, sloping(0.055, 0.04), { ...fin, scallop: 0.1 });
  // The big tear at t 0.78 and the fraying fall on different halves: the notch is practically 1
  // below t 0.5, and `frayed` is exactly 1 from there on.
  addTailFin(fish, -0.32, 0.03, 17, (t, l) => [(0.085 + 0.105 * Math.abs(l)) * notch(t - 0.78, 0.06, 0.6) * frayed(t),
    0.125 * l], { ...fin, scallop: 0.12 });
  addSideFin(fish, [-0.05, 0.34], [-0.06, 0.33], 6, () => [0.052, -0.03, -0.088], fin);
  addSideFin(fish, [-0.08, 0.02], [-0.085, -0.01], 5, () => [0.03, -0.04, -0.054], fin);
}
