// The brown trout: buttery, with haloed red and black spots, a hooked chin, a square tail and a sly squint.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise } from "../../kit/noise";
import { fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { finLeadingEdge, finSpots, mouthLine, troutGillLine } from "../masks";
import { addAdiposeFin } from "../trimmings";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.32, z1: 0.46, n: 2,
  w: [[-0.32, 0.021], [-0.21, 0.036], [0, 0.061], [0.2, 0.066], [0.34, 0.056], [0.42, 0.039], [0.46, 0.021]],
  top: [[-0.32, 0.032], [-0.21, 0.058], [0, 0.104], [0.2, 0.099], [0.34, 0.073], [0.42, 0.042], [0.46, 0.017]],
  bot: [[-0.32, 0.032], [-0.21, 0.054], [0, 0.094], [0.2, 0.089], [0.34, 0.066], [0.42, 0.042], [0.46, 0.021]],
};

export function buildBrowntrout(options: FishBuildOptions): FishBuilder {
  // The second jaw blob is small and sits higher and further forward than the first, at y -0.013
  // against -0.024, which turns the chin up into a hook. The cut above the jaw is very thin, and
  // the skin's mouth line carries it back along the head.
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.024, 0.452], [0.03, 0.012, 0.036], { mat: "jaw", k: 0.012, pitch: -0.15 })
    .blob([0, -0.013, 0.482], [0.012, 0.01, 0.011], { mat: "jaw", k: 0.008 })
    .cut([0, -0.008, 0.468], [0.024, 0.0045, 0.036], { k: 0.004 })
    .mat("jaw", "#eadcb0")
    .mat("mouth", "#3a1a14")
    .paint(skin);
  // The upper and lower lids both reach toward the gaze, which narrows the eye to a squint.
  const lids = [eyelid([0.12, 1, 0.35], 1.16, "#8a6a2e"), eyelid([0.05, -1, 0.3], 1.2, "#c09448")];
  addSurfaceEye(fish, 0.03, 0.372, 0.031, {
    pop: 0.64,
    iris: "#d8a030",
    pupil: 0.48,
    irisSize: 0.7,
    look: [1, 0, 0.7],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { ax, y, z, h } = point;
  // The first value serves as the distance to a spot and the third picks its sort; the second is
  // skipped.
  const [spot, , kind] = cellNoise(z, y, ax, 0.046, 17);
  // Red needs both a low kind and h under 0.3, so the upper back carries black spots only.
  const isRed = kind < 0.42 && h < 0.3;
  // Red spots share one size. Black ones grow with kind, for example to 0.012 at kind 0.5.
  const radius = isRed ? 0.0105 : 0.0105 + 0.003 * kind;
  // Three masks multiply, so any one of them can clear a spot: near the ends of the body, low on
  // the belly, and around the eye. The centre 0.372, 0.03 repeats the place given to addSurfaceEye
  // and must change with it.
  const spotted =
    plateau(-0.3, -0.24, 0.42, 0.44, z) *
    smoothstep(-0.55, -0.38, h) *
    smoothstep(0.03, 0.045, Math.hypot(z - 0.372, y - 0.03));
  // The halo has to come before its spot, which then covers the middle. For a red spot of radius
  // 0.0105 the colour is gone by 0.0121, while the halo stays even to 0.0131 and ends at 0.0158,
  // leaving a pale ring.
  return layered(
    "#f2dc9c",
    ["#b0883a", smoothstep(-0.75, -0.2, h)],
    ["#4a3818", smoothstep(0.25, 0.85, h)],
    [isRed ? "#d8e6ea" : "#ecd49a", 0.45 * fadeOut(1.25 * radius, 1.5 * radius, spot) * spotted],
    [isRed ? "#d8301c" : "#1a120a", fadeOut(radius, 1.15 * radius, spot) * spotted],
    ["#2a200e", 0.45 * troutGillLine(point, 0.33)],
    ["#20140c", 0.85 * mouthLine(point, -0.008, 0.13, 0.366, 0.46, 0.012)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const dorsal = { base: "#7a6030", edge: "#a0804a", ray: "#46341a", rows: 8,
    spot: finSpots("#1a120a", 0.02, 0.005, 5) };
  const lower = { base: "#c89a48", edge: "#e0b870", ray: "#8a6428", spot: finLeadingEdge("#f8f0dc", "#2a1c0e"),
    scallop: 0.12 };
  addTopFin(fish, 0.06, -0.11, 10, sloping(0.074, 0.048), { ...dorsal, scallop: 0.1, sweep: 0.48 });
  // Centred on -0.205 and 0.04 long, it runs from z -0.185 to -0.225, in the clear stretch between
  // the dorsal's end at -0.11 and the tail at -0.31. The last colour tints its edge red.
  addAdiposeFin(fish, -0.205, 0.04, 0.026, "#8a6a32", "#d0501e");
  addBottomFin(fish, -0.13, -0.21, 6, sloping(0.062, 0.042), { ...lower, scallop: 0.1 });
  // The reach varies only from 0.138 in the middle to 0.15 at the tips, which keeps the edge
  // almost square.
  addTailFin(fish, -0.31, 0.028, 11, (_, l) => [0.138 + 0.012 * Math.abs(l), 0.1 * l],
    { base: "#6e5428", edge: "#8e6e38", ray: "#3e2e14", scallop: 0.08 });
  addSideFin(fish, [-0.045, 0.3], [-0.06, 0.29], 6, (t) => [0.03, -0.035 - 0.01 * t, -0.072], lower);
  addSideFin(fish, [-0.075, 0.02], [-0.08, -0.01], 5, () => [0.02, -0.04, -0.045], lower);
}
