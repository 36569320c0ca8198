// The brown bullhead: a stout, muddy catfish with dark whiskers, a square tail and eyes that wander apart.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { fractalNoise } from "../../kit/noise";
import { fadeOut, layered } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBarbel, addBottomFin, addSideFin, addTailFin, addTopFin } from "../../placing";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.31, z1: 0.46, n: 2.4,
  w: [[-0.31, 0.02], [-0.2, 0.038], [0.05, 0.08], [0.25, 0.096], [0.37, 0.088], [0.43, 0.072], [0.46, 0.052]],
  top: [[-0.31, 0.036], [-0.2, 0.062], [0.05, 0.114], [0.25, 0.096], [0.37, 0.065], [0.43, 0.042], [0.46, 0.025]],
  bot: [[-0.31, 0.036], [-0.2, 0.054], [0.05, 0.09], [0.25, 0.082], [0.37, 0.064], [0.43, 0.051], [0.46, 0.04]],
};

/**
 * The outline has to be set before the eyes and the dorsal spine are added, because both ask the
 * builder where the surface is. The lip is a single blob, and the cut lies just below its middle,
 * at y -0.024 against -0.014, so most of the lip remains above the mouth.
 */
export function buildBullhead(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    // The adipose fin.
    .blob([0, 0.075, -0.22], [0.008, 0.022, 0.03], { k: 0.012 })
    .blob([0, -0.014, 0.455], [0.066, 0.018, 0.032], { mat: "lip", k: 0.012 })
    .cut([0, -0.024, 0.482], [0.05, 0.015, 0.04], { k: 0.006 })
    .mat("lip", "#b8a680")
    .mat("mouth", "#48221a")
    .paint(skin);
  addWhiskers(fish);
  addEyes(fish);
  addFins(fish);
  return fish;
}

function skin({ ax, y, z, h }: SkinPoint): Rgb {
  // The same noise feeds the dark and the light blotches below. Dark starts at 0.52 and light has
  // ended at 0.4, so the two never mix at one point.
  const noise = fractalNoise(16 * z + 3, 16 * y, 16 * ax);
  return layered(
    "#e2d4a8",
    ["#7a6440", smoothstep(-0.55, -0.12, h)],
    ["#4a3824", smoothstep(0.25, 0.85, h)],
    ["#261c10", 0.75 * smoothstep(0.52, 0.66, noise) * smoothstep(-0.45, -0.1, h)],
    ["#a08a5a", 0.35 * fadeOut(0.3, 0.4, noise) * smoothstep(-0.3, 0.2, h)],
  );
}

// biome-ignore format: the corner of the mouth, the nose, and two on the chin
function addWhiskers(fish: FishBuilder): void {
  // The points run from the root on the head to the free tip, and the two radii taper the whisker
  // from 0.0058 to 0.0018. This pair is the longest and thickest, and sweeps outward, down and
  // back.
  addBarbel(fish, [[0.062, -0.012, 0.45], [0.12, -0.012, 0.43], [0.15, -0.045, 0.37], [0.17, -0.075, 0.33]], 0.0058,
    0.0018, "#241a12", { seg: 14 });
  addBarbel(fish, [[0.022, 0.014, 0.455], [0.026, 0.024, 0.465], [0.04, 0.06, 0.49], [0.05, 0.08, 0.47]], 0.0032,
    0.0012, "#241a12");
  // The two chin whiskers share their radii and differ in place: this one hangs near the middle,
  // the next one further out.
  addBarbel(fish, [[0.02, -0.04, 0.45], [0.028, -0.07, 0.46], [0.036, -0.09, 0.435]], 0.0034, 0.0013, "#241a12");
  addBarbel(fish, [[0.042, -0.038, 0.445], [0.066, -0.066, 0.44], [0.08, -0.085, 0.405]], 0.0034, 0.0013, "#241a12");
}

// biome-ignore format: one eye a row
function addEyes(fish: FishBuilder): void {
  // Sinking the centre 0.012 below the surface buries part of the 0.03 ball, which keeps these
  // small eyes from standing out on stalks.
  const x = fish.surfX(0.03, 0.38) - 0.012;
  const eye = { single: true, iris: "#c8a848", pupil: 0.34, irisSize: 0.62 };
  // The eyes are placed one at a time so that each has its own look: this one goes out and up, the
  // other forward and a little down.
  fish.eye([x, 0.03, 0.38], 0.03, { ...eye, look: [0.85, 0.5, 0.15], lids: [eyelid([0.05, 1, 0.2], 0.9, "#4a3824")] });
  // Nothing is mirrored here, so the x of the lid direction has to be negated by hand along with
  // the position.
  fish.eye([-x, 0.03, 0.38], 0.03, { ...eye, look: [-0.7, -0.2, 0.7],
    lids: [eyelid([-0.05, 1, 0.2], 0.9, "#4a3824")] });
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#4a3a26", edge: "#7a6644", ray: "#241a10", scallop: 0.12 };
  // The spine stands at the front end of the dorsal fin, which also begins at z 0.12. Its foot is
  // set 0.004 below the back so that no gap shows, and it leans toward the tail. If the fin is
  // moved, the spine has to go with it.
  fish.cone([0, fish.topAt(0.12) - 0.004, 0.12], [0, 1, -0.3], 0.004, 0.085, "#3a2c1c", { sides: 5 });
  addTopFin(fish, 0.12, 0.04, 6, sloping(0.11, 0.025), { ...fin, scallop: 0.15, sweep: 0.3 });
  addBottomFin(fish, -0.07, -0.25, 11, sloping(0.052, 0.042), { ...fin, scallop: 0.08 });
  // The two corrections balance: the tail measures 0.133 both at l = 0 and at the tips, and only
  // about 0.138 between them, so its end is practically square.
  addTailFin(fish, -0.3, 0.03, 11, (_, l) => [0.145 - 0.012 * (1 - l * l) - 0.012 * l ** 6, 0.088 * l],
    { ...fin, scallop: 0.06 });
  // The tip ignores t, so the whole outer edge is offset from the root by the same amount. The
  // pelvic fin below does likewise.
  addSideFin(fish, [-0.045, 0.33], [-0.055, 0.32], 6, () => [0.048, -0.03, -0.075], fin);
  addSideFin(fish, [-0.07, 0.02], [-0.075, -0.01], 5, () => [0.025, -0.035, -0.05], fin);
}
