// The Drain King, a legend: a scarred old catfish, blind in one eye, who wears the litter of his home.

import type { Rgb } from "../../../../core/colour";
import { smoothstep, span, twoPi } from "../../../../core/math";
import type { Vec3 } from "../../../../core/vec";
import { vecAdd, vecAddScaled, vecNormalize } from "../../../../core/vec";
import { pointAround } from "../../../kit/frames";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { fractalNoise } from "../../kit/noise";
import { band, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBarbel, addBottomFin, addSideFin, addTailFin, addTopFin } from "../../placing";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.32, z1: 0.47, n: 2.3,
  w: [[-0.32, 0.024], [-0.18, 0.048], [0.05, 0.094], [0.22, 0.11], [0.36, 0.1], [0.44, 0.082], [0.47, 0.06]],
  top: [[-0.32, 0.038], [-0.2, 0.07], [0.05, 0.12], [0.22, 0.106], [0.36, 0.072], [0.44, 0.044], [0.47, 0.028]],
  bot: [[-0.32, 0.038], [-0.18, 0.062], [0.05, 0.11], [0.22, 0.1], [0.36, 0.076], [0.44, 0.058], [0.47, 0.042]],
};

/**
 * The band and both loose rings share this colour, so they read as one piece of plastic.
 */
const plastic = "#e4ece6";

export function buildDrainking(options: FishBuildOptions): FishBuilder {
  // Two lip blobs stand at y -0.008 and -0.036, and the cut goes in exactly halfway at -0.022,
  // leaving one lip above the mouth and one below. Move the three together.
  const fish = new FishBuilder(options)
    .body(outline)
    // The adipose fin.
    .blob([0, 0.09, -0.21], [0.008, 0.025, 0.035])
    .blob([0, -0.008, 0.465], [0.075, 0.018, 0.03], { mat: "lip", k: 0.012 })
    .blob([0, -0.036, 0.455], [0.07, 0.02, 0.035], { mat: "lip", k: 0.012 })
    .cut([0, -0.022, 0.49], [0.062, 0.012, 0.04], { k: 0.006 })
    .mat("lip", "#7a6a48")
    .mat("mouth", "#2a1210")
    .paint(skin);
  addLitter(fish);
  addEyes(fish);
  addWhiskers(fish);
  addFins(fish);
  return fish;
}

function skin({ x, ax, y, z, h }: SkinPoint): Rgb {
  // Scars are drawn just where x is positive, the same flank as the blind eye in addEyes. The line
  // is the scar's height in y at the current z.
  const scar = (line: number) => (x > 0 ? band(y - line, 0.002, 0.004) : 0);
  // The scars come last, over the moss. The first climbs towards the head, from y 0.02 at z 0.05
  // to 0.05 at z 0.1. The second falls that way, from 0 at z -0.1 to -0.03 at -0.04.
  return layered(
    "#cbb676",
    ["#6a5832", smoothstep(-0.5, -0.05, h)],
    ["#3a2e1a", smoothstep(0.25, 0.8, h)],
    ["#1e160c", 0.5 * smoothstep(0.5, 0.75, fractalNoise(14 * z, 14 * y, 14 * ax)) * smoothstep(-0.3, 0.2, h)],
    ["#4a5a1a", 0.75 * smoothstep(0.5, 0.9, h) * smoothstep(0.35, 0.55, fractalNoise(9 * z + 4, 9 * y, 9 * x))],
    ["#b8a888", scar(0.02 + 0.6 * (z - 0.05)) * plateau(0, 0.02, 0.1, 0.12, z)],
    ["#b8a888", scar(-0.01 - 0.5 * (z + 0.08)) * plateau(-0.12, -0.1, -0.04, -0.02, z)],
  );
}

/** A plastic yoke, one ring of it round his middle and two hanging loose, and a bottle cap in the corner of his mouth. */
function addLitter(fish: FishBuilder): void {
  // The 48 angles stop one step short of a full turn, because the angle of a whole turn would
  // repeat the first point.
  const girth = span(0, 47).map((step) => fish.surfacePt(0.2, (twoPi * step) / 48));
  // Lifting the band 0.004 off the skin keeps the body from showing through it.
  const lifted = girth.map(({ p, n }) => vecAddScaled(p, n, 0.004));
  fish.ribbon(
    lifted,
    girth.map(({ n }) => n),
    [0, 0, 1],
    0.016,
    plastic,
  );
  // The loose rings hang ahead of and behind the band at z 0.2. Their distances from it, 0.045 and
  // 0.035, are close to their radii, so their rims come up to the band as if still joined.
  addLooseRing(fish, 0.245, -0.55, 0.036);
  addLooseRing(fish, 0.165, -0.62, 0.034);
  fish.cylinder([0.085, -0.02, 0.45], [1, 0.25, 0.35], 0.016, 0.007, "#c9c9c0", "#c8302a");
}

function addLooseRing(fish: FishBuilder, z: number, angle: number, radius: number): void {
  const { p, n } = fish.surfacePt(z, angle);
  // The centre moves out from the skin first and then straight down by 0.02, so the ring sags
  // instead of lying flat on the flank.
  const centre = vecAdd(vecAddScaled(p, n, 0.012), [0, -0.02, 0]);
  // Swapping the first two parts of n and negating one gives a direction at right angles to it.
  // For a normal of [0.8, -0.6, 0] it is [-0.6, -0.8, 0], which runs down along the flank.
  const [outward, down] = vecNormalize([n[1], -n[0], 0]);
  // The circle is built around the origin so that its points can serve as directions too. The
  // factor 0.8 squashes it in height, as soft plastic would hang.
  const spokes = span(0, 31).map((step) =>
    pointAround(
      [0, 0, 0],
      [
        [0, 0, 1],
        [outward, 0.8 * down, 0],
      ],
      1,
      (twoPi * step) / 32,
    ),
  );
  const ring = spokes.map((spoke) => vecAddScaled(centre, spoke, radius));
  // The squashed spokes are shorter than 1 in places, so they are normalised before they serve as
  // the ribbon's directions. The ring itself keeps the squashed lengths.
  fish.ribbon(ring, spokes.map(vecNormalize), n, 0.004, plastic).loop(ring, 0.004, plastic);
}

function addEyes(fish: FishBuilder): void {
  // The two eyes differ in colour and pupil, so they are placed one by one. Here single stops the
  // builder from mirroring an eye onto the other side, and the look and the lid take their sign
  // from side.
  for (const side of [1, -1]) {
    const colours = side > 0 ? { iris: "#d4d8d0", pupilCol: "#b4bab2", pupil: 0.3 } : { iris: "#c8a030", pupil: 0.34 };
    const lids = [eyelid([side * 0.1, 1, 0.8], 1.12, "#3a2e1a")];
    // The centre lies 0.01 inside the flank, so an eye of radius 0.026 bulges by about 0.016.
    const centre: Vec3 = [side * (fish.surfX(0.03, 0.38) - 0.01), 0.03, 0.38];
    fish.eye(centre, 0.026, { ...colours, irisSize: 0.7, look: [side, 0.08, 0.45], lids, single: true });
  }
}

// biome-ignore format: the corner of the mouth, the nose, and two on the chin
function addWhiskers(fish: FishBuilder): void {
  addBarbel(fish, [[0.074, -0.01, 0.455], [0.15, 0, 0.43], [0.2, -0.06, 0.36], [0.23, -0.12, 0.3]], 0.0075, 0.002,
    "#1a1612", { seg: 16 });
  addBarbel(fish, [[0.035, 0.028, 0.465], [0.06, 0.08, 0.49], [0.075, 0.1, 0.45]], 0.0038, 0.0014, "#1a1612");
  addBarbel(fish, [[0.025, -0.05, 0.45], [0.035, -0.09, 0.46], [0.045, -0.11, 0.43]], 0.0038, 0.0014, "#c8c0a0");
  addBarbel(fish, [[0.05, -0.048, 0.445], [0.08, -0.085, 0.44], [0.095, -0.105, 0.4]], 0.004, 0.0014, "#c8c0a0");
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#3e3220", edge: "#6a5a3a", ray: "#1e160c", scallop: 0.2 };
  addTopFin(fish, 0.1, 0, 7, sloping(0.13, 0.03), { ...fin, sweep: 0.3 });
  addBottomFin(fish, -0.1, -0.27, 12, sloping(0.05), { ...fin, scallop: 0.08 });
  // The length changes by no more than 0.01 between the middle and the outer rays, so the tail
  // ends almost square.
  addTailFin(fish, -0.315, 0.035, 11, (_, l) => [0.14 - 0.01 * l * l, 0.095 * l], fin);
  addSideFin(fish, [-0.05, 0.35], [-0.06, 0.34], 6, () => [0.05, -0.03, -0.08], fin);
  addSideFin(fish, [-0.08, 0.02], [-0.085, -0.01], 5, () => [0.028, -0.04, -0.05], fin);
}
