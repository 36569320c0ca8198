// The lumpfish: a studded green ball with an orange belly, a sucking disc, a tiny pout and enormous eyes.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import type { Vec3 } from "../../../../core/vec";
import { vecScale } from "../../../../core/vec";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import type { ControlPoints } from "../../kit/curves";
import { hump, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise } from "../../kit/noise";
import { fadeOut, layered } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addTailFin, addTopFin } from "../../placing";
import { addProbedEye, addStud, surfaceYAt } from "../probes";

/** So short a fish would look lost among the others: all its lengths are multiplied by this, but not its blend widths. */
const size = 1.28;

/**
 * Serves for positions, half-sizes and tip offsets alike: [0, 0.16, 0.06] becomes [0, 0.2048,
 * 0.0768]. Directions need no scaling and are passed as they are.
 */
const sized = (point: Vec3) => vecScale(point, size);
/**
 * Both the station and its value are scaled, so the profile keeps its proportions: [0.12, 0.148]
 * becomes [0.1536, 0.18944]. Scaling the value alone would give a fatter fish whose curve no
 * longer matched z0 and z1.
 */
const sizedCurve = (...points: ControlPoints): ControlPoints => points.map(([z, value]) => [z * size, value * size]);

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.2 * size, z1: 0.36 * size, n: 2.1,
  w: sizedCurve([-0.2, 0.02], [-0.13, 0.052], [0, 0.126], [0.12, 0.148], [0.25, 0.12], [0.33, 0.066], [0.36, 0.02]),
  top: sizedCurve([-0.2, 0.032], [-0.13, 0.07], [0, 0.15], [0.1, 0.168], [0.25, 0.128], [0.33, 0.064], [0.36, 0.014]),
  bot: sizedCurve([-0.2, 0.032], [-0.13, 0.058], [0, 0.114], [0.12, 0.13], [0.25, 0.11], [0.33, 0.068], [0.36, 0.032]),
};

// biome-ignore format: table
const tubercleRows = [
  { count: 7, z: 0.26, spacing: 0.058, angle: 1, droop: 0.05, radius: 0.013, length: 0.017 },
  { count: 7, z: 0.23, spacing: 0.056, angle: 0.08, droop: 0, radius: 0.012, length: 0.015 },
  { count: 6, z: 0.24, spacing: 0.056, angle: -0.7, droop: 0, radius: 0.011, length: 0.013 },
];

/**
 * The disc, the studs and the eye are placed against the body's surface, so they come after the
 * shape. New lengths added here need the size factor by hand, while angles, counts and the k
 * values stay plain.
 */
export function buildLumpfish(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob(sized([0, 0.16, 0.06]), sized([0.04, 0.05, 0.1]), { k: 0.05, pitch: 0.2 })
    .blob(sized([0, -0.024, 0.352]), sized([0.03, 0.018, 0.022]), { mat: "lip", k: 0.014 })
    .cut(sized([0, -0.024, 0.368]), sized([0.014, 0.009, 0.014]), { k: 0.005 })
    .mat("lip", "#e89060")
    .mat("mouth", "#4a1a14")
    .mat("disc", "#f0c8a0")
    .paint(skin);
  // The ring is laid at the belly's height as read from the body at the same scaled z, 0.1792, and
  // then lowered by 0.003 so that it stands out below the skin.
  fish.torus([0, fish.botAt(0.14 * size) - 0.003, 0.14 * size], 0.052 * size, 0.012 * size, { mat: "disc", k: 0.014 });
  addTubercles(fish);
  // The lid repeats the green of the back in skin, so the two should be changed together.
  const lids = [eyelid([-0.1, 1, -0.2], 0.72, "#56682c")];
  addProbedEye(fish, 0.05 * size, 0.27 * size, 0.05 * size, {
    pop: 0.72,
    iris: "#2a1a10",
    pupil: 0.44,
    irisSize: 0.74,
    look: [1, 0.12, 0.62],
    glint: [0.2, 1, 0.5],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin({ ax, y, z, h }: SkinPoint): Rgb {
  // The noise gives a distance to the cell's point and a value by which the cells are sorted:
  // below 0.6 a cell can carry a dark spot on the upper half, above 0.7 a pale one on the belly,
  // and those between stay bare. Sampling with ax in place of x gives both flanks the same
  // pattern.
  const [spot, , kind] = cellNoise(z, y, ax, 0.034, 7);
  return layered(
    "#f0a050",
    ["#8a9a40", smoothstep(-0.55, 0, h)],
    ["#56682c", smoothstep(0.2, 0.75, h)],
    ["#2e3a16", kind < 0.6 ? 0.6 * fadeOut(0.006, 0.011, spot) * smoothstep(-0.1, 0.3, h) : 0],
    ["#ffc890", kind > 0.7 ? 0.4 * fadeOut(0.005, 0.01, spot) * fadeOut(-0.2, 0.1, h) : 0],
  );
}

/** Three rows on each flank, and a crest along the hump. */
function addTubercles(fish: FishBuilder): void {
  const bony = { tipCol: "#b8c470", sides: 6, raw: false };
  for (const { count, z, spacing, angle, droop, radius, length } of tubercleRows) {
    for (let i = 0; i < count; i++) {
      // The studs shrink towards the tail. In the first row the radius falls from 0.013 to 0.0082
      // at i = 6, which gives a width of about 0.0131 after both factors. Raising a count carries
      // the shrinking on, so a long enough row would reach zero and then negative sizes.
      const [width, height] = [(radius - 0.0008 * i) * 1.25 * size, (length - 0.001 * i) * 0.85 * size];
      // The first number of the pair is the station along the body, the second the angle around
      // it. Droop lowers that angle step by step, so the top row sinks from 1 to 0.7 as it runs
      // back.
      addStud(fish, [(z - spacing * i) * size, angle - droop * i], 0.005, width, height, "#56682c", bony);
    }
  }
  // The crest runs along the midline from 0.14 back to -0.04, both times size, and so ends before
  // the top fin starts at -0.07. Each cone is sunk 0.006 into the back to leave no gap at its
  // foot.
  for (let i = 0; i < 5; i++) {
    const z = (0.14 - 0.045 * i) * size;
    fish.cone([0, surfaceYAt(fish, 0, z) - 0.006, z], [0, 1, 0.15], 0.015 * size, 0.016 * size, "#56682c", bony);
  }
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // Lengths, roots and tip offsets are all multiplied by size, while the ray counts, sweep and
  // scallop are not, being independent of the fish's length. The tail is rooted at -0.195, just
  // inside the body's end at -0.2.
  const fin = { base: "#e08a40", edge: "#ffc080", ray: "#a85a20", fade: 1, scallop: 0.15 };
  addTopFin(fish, -0.07 * size, -0.17 * size, 7, sloping(0.05 * size, 0.04 * size), { ...fin, sweep: 0.5 });
  addBottomFin(fish, -0.08 * size, -0.17 * size, 6, sloping(0.045 * size, 0.035 * size), fin);
  addTailFin(fish, -0.195 * size, 0.03 * size, 9, (_, l) => [(0.11 - 0.035 * l * l) * size, 0.085 * l * size], fin);
  addSideFin(fish, [-0.02 * size, 0.2 * size], [-0.09 * size, 0.18 * size], 7,
    (t) => sized([0.035 + 0.02 * hump(t), -0.01 - 0.02 * t, -0.07]), { ...fin, scallop: 0.18 });
}
