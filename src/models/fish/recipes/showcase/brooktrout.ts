// The brook trout: worm lines on its back, red dots in blue haloes, an orange belly and white-edged fins.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise, fractalNoise } from "../../kit/noise";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import type { FinPainter } from "../../parts/fin";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { blotches, finMarking, troutGillLine } from "../masks";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.32, z1: 0.46, n: 2,
  w: [[-0.32, 0.02], [-0.2, 0.034], [0, 0.058], [0.2, 0.062], [0.34, 0.054], [0.42, 0.039], [0.46, 0.022]],
  top: [[-0.32, 0.03], [-0.22, 0.056], [0, 0.1], [0.2, 0.1], [0.34, 0.074], [0.42, 0.044], [0.46, 0.02]],
  bot: [[-0.32, 0.03], [-0.2, 0.054], [0, 0.092], [0.2, 0.087], [0.34, 0.064], [0.42, 0.04], [0.46, 0.02]],
};

export function buildBrooktrout(options: FishBuildOptions): FishBuilder {
  // The adipose fin is a blob without a mat, so skin colours it along with the back and it needs
  // no fin rays.
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.022, 0.455], [0.03, 0.012, 0.03], { mat: "jaw", k: 0.012 })
    .cut([0, -0.009, 0.47], [0.024, 0.004, 0.04], { k: 0.004 })
    // The adipose fin.
    .blob([0, 0.075, -0.235], [0.006, 0.018, 0.022])
    .mat("jaw", "#e8d6b8")
    .mat("mouth", "#3a1a16")
    .paint(skin);
  addSurfaceEye(fish, 0.028, 0.37, 0.03, {
    pop: 0.62,
    iris: "#c9a040",
    pupil: 0.5,
    irisSize: 0.68,
    look: [1, 0.08, 0.4],
  });
  addFins(fish);
  return fish;
}

function skin({ ax, y, z, h }: SkinPoint): Rgb {
  // Keeping just the places where the noise is close to 0.5 turns it into thin winding lines. A
  // value of 0.51 is inside the line, while 0.53 is already past its faded edge.
  const worms = band(fractalNoise(30 * z + 3, 30 * y, 30 * ax, 2) - 0.5, 0.016, 0.03);
  const [dot, , kind] = cellNoise(z, y, ax, 0.03, 5);
  const spotted = plateau(-0.5, -0.3, 0.35, 0.5, h) * plateau(-0.3, -0.26, 0.3, 0.33, z);
  // A cell's kind makes its dot red or yellow. One of the two amounts is zero, so a yellow dot
  // gets no blue halo.
  const [red, yellow] = kind < 0.4 ? [spotted, 0] : [0, spotted];
  // The blue disc is laid before the smaller red one: at 0.005 from a dot's centre the red covers
  // it, at 0.008 blue shows as the halo. The pale row lies under h -0.75 and the green starts at
  // -0.55, so pure orange is left as a stripe between them.
  return layered(
    "#ea6a2a",
    ["#5d6a3e", smoothstep(-0.55, -0.1, h)],
    ["#f3ead8", fadeOut(-0.95, -0.75, h)],
    ["#2f3d24", smoothstep(0.2, 0.75, h)],
    ["#e2d49a", worms * smoothstep(0.4, 0.6, h) * fadeOut(0.36, 0.4, z)],
    ["#6aa0f0", red * fadeOut(0.0085, 0.0105, dot)],
    ["#e8202a", red * fadeOut(0.0055, 0.0072, dot)],
    ["#e0c870", 0.9 * yellow * fadeOut(0.0055, 0.0075, dot)],
    ["#1c2414", 0.45 * troutGillLine({ z, h }, 0.325)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const upper = { base: "#4d5530", edge: "#6a6a3a", ray: "#2a2e18" };
  // The sine repeats every 0.035 or so along z, and the band catches it at both zero crossings, so
  // a bar comes about every 0.0175. The y term slants the bars.
  const bars = finMarking("#1a1c10", ({ y, z }) => 0.6 * band(Math.sin(180 * z + 120 * y), 0.3, 0.6));
  const blotched = finMarking("#1a1c10", ({ y, z }) => 0.5 * blotches(y, z, 70, 3, 0.6, 0.72));
  // The marking depends on s alone: white up to 0.07, black around 0.12, the fin's own colour from
  // 0.2. White is laid last because the black reaches down to zero beneath it.
  const edged: FinPainter = (_point, _r, s, colour) =>
    layered(colour, ["#121212", fadeOut(0.15, 0.2, s)], ["#f6f3ea", fadeOut(0.07, 0.1, s)]);
  // The three lower fins share the white edge through spot. The back and tail fins use the upper
  // palette with markings of their own.
  const lower = { base: "#c8502a", edge: "#e2683a", ray: "#8a2e18", spot: edged, scallop: 0.12 };
  addTopFin(fish, 0.05, -0.12, 9, sloping(0.07, 0.05), { ...upper, spot: bars, scallop: 0.1, sweep: 0.5 });
  addBottomFin(fish, -0.13, -0.21, 6, sloping(0.06, 0.04), { ...lower, scallop: 0.1 });
  // The rays grow from 0.12 in the middle to 0.16 at l = 1 and -1, which makes a shallow fork.
  addTailFin(fish, -0.31, 0.026, 11, (_, l) => [0.12 + 0.04 * Math.abs(l), 0.1 * l], { ...upper, spot: blotched });
  addSideFin(fish, [-0.045, 0.3], [-0.06, 0.29], 6, (t) => [0.03, -0.035 - 0.01 * t, -0.07], lower);
  addSideFin(fish, [-0.075, 0.02], [-0.08, -0.01], 5, () => [0.02, -0.04, -0.045], lower);
}
