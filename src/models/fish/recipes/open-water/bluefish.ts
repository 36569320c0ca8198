// The bluefish: sea-blue and bad-tempered, with a heavy underbite full of teeth and a dark spot behind the gill.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { hump } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { band, fadeOut, layered } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { gillEdge, mottling } from "../masks";
import { addRootedCone } from "../probes";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.29, z1: 0.43, n: 2.1,
  w: [[-0.29, 0.017], [-0.17, 0.037], [0.05, 0.068], [0.2, 0.074], [0.32, 0.066], [0.39, 0.053], [0.43, 0.038]],
  top: [[-0.29, 0.026], [-0.17, 0.056], [0.05, 0.1], [0.2, 0.106], [0.32, 0.085], [0.39, 0.056], [0.43, 0.028]],
  bot: [[-0.29, 0.026], [-0.17, 0.054], [0.05, 0.094], [0.2, 0.094], [0.32, 0.078], [0.39, 0.058], [0.43, 0.04]],
};

export function buildBluefish(options: FishBuildOptions): FishBuilder {
  // The jaw reaches to about z 0.51 and the upper lip to 0.48, which makes the underbite. The cut
  // comes after both so that it parts them; the brow comes later and stays whole.
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, 0.002, 0.43], [0.04, 0.02, 0.05], { mat: "lipU", k: 0.014 })
    .blob([0, -0.042, 0.445], [0.044, 0.018, 0.068], { mat: "jaw", k: 0.016, pitch: -0.22 })
    .cut([0, -0.018, 0.485], [0.036, 0.014, 0.075], { k: 0.006, pitch: -0.14 })
    .blob([0.036, 0.058, 0.35], [0.024, 0.012, 0.038], { mat: "brow", k: 0.022, pitch: 0.25, mirror: true })
    .mat("lipU", "#2a5664")
    .mat("jaw", ({ y }) => mixPaint("#e8eeee", "#8aa2a8", smoothstep(-0.05, -0.028, y)))
    .mat("mouth", ({ z }) => mixPaint("#2a1214", "#8a3a38", smoothstep(0.44, 0.49, z)))
    .mat("brow", "#1c4654")
    .paint(skin);
  addTeeth(fish);
  const lids = [eyelid([0.15, 1, 0.95], 1.22, "#1c4a58")];
  // The brow blob at y 0.058 overhangs this eye at 0.034, so shifting one calls for shifting the
  // other.
  addSurfaceEye(fish, 0.034, 0.365, 0.03, {
    pop: 0.62,
    iris: "#d8b848",
    pupil: 0.38,
    irisSize: 0.66,
    look: [1, 0.05, 0.45],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { y, z, h } = point;
  const dark = "#101c24";
  // The dark spot is centred at z 0.266, y -0.014, at the root of the upper side fin. It is solid
  // out to 0.016 and gone by 0.024, and the factor 1.1 flattens it a little. The pale line climbs
  // from h 0.18 at z 0 to 0.28 at z 0.3, where it has faded out.
  return layered(
    "#eef2f2",
    ["#b2c2c6", smoothstep(-0.75, -0.25, h)],
    ["#3a7a8c", smoothstep(0.02, 0.28, h)],
    ["#1c4660", smoothstep(0.3, 0.62, h)],
    [dark, 0.35 * mottling(point, 18, 0.55, 0.75) * smoothstep(0.3, 0.7, h)],
    [dark, 0.95 * fadeOut(0.016, 0.024, Math.hypot(z - 0.266, 1.1 * (y + 0.014)))],
    ["#dfe8ea", 0.35 * band(h - 0.18 - 0.1 * smoothstep(0, 0.3, z), 0.006, 0.014) * fadeOut(0.28, 0.3, z)],
    [dark, 0.55 * gillEdge(point, 0.315)],
  );
}

function addTeeth(fish: FishBuilder): void {
  for (let i = 0; i < 6; i++) {
    const z = 0.395 + 0.013 * i;
    // The trunk ends at z 0.43 but the row runs on to 0.46, so the last three teeth reuse the
    // width at the end instead of measuring beyond the body.
    const x = 0.72 * fish.surfX(-0.01, Math.min(0.43, z));
    // Long and short teeth alternate, and the lower row does so in reverse: for i 1 the upper
    // tooth is 0.016 long and the lower 0.012. A long tooth thus faces a short one.
    addRootedCone(fish, [x, -0.006, z], [-0.1, -1, 0.15], 0.0045, 0.012 + 0.004 * (i % 2), "#f6f3e8", 4);
    // Distance along the lower row, which climbs 0.18 for each unit forward to follow the tilted
    // jaw. The sixth tooth stands at z 0.48 and y -0.017.
    const ahead = 0.014 * i;
    addRootedCone(
      fish,
      [0.95 * x, -0.03 + 0.18 * ahead, 0.41 + ahead],
      [-0.1, 1, 0.2],
      0.0045,
      0.016 - 0.004 * (i % 2),
      "#f6f3e8",
      4,
    );
  }
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  const fin = { base: "#3e6672", edge: "#7a9ca4", ray: "#1c323c", rayMix: 0.22, scallop: 0.12 };
  addTopFin(fish, 0.14, 0.05, 7, (t) => 0.03 + 0.025 * hump(0.2 + 0.8 * t), { ...fin, scallop: 0.35, sweep: 0.4 });
  // Falls steeply and then levels off: 0.092 high in front, about 0.05 halfway, 0.022 at the rear.
  // The power needs t to stay at or below 1, since a negative base would give NaN.
  addTopFin(fish, 0.02, -0.2, 12, (t) => 0.07 * (1 - t) ** 1.3 + 0.022, { ...fin, scallop: 0.08, sweep: 0.5 });
  addBottomFin(fish, -0.02, -0.2, 11, (t) => 0.058 * (1 - t) ** 1.3 + 0.02,
    { ...fin, base: "#8aa0a6", edge: "#c8d6d8", scallop: 0.08 });
  // Math.abs keeps the fractional power defined for the lower lobe and makes both lobes alike. The
  // middle ray is 0.075 long, the outermost 0.195.
  addTailFin(fish, -0.28, 0.024, 13, (_, l) => [0.075 + 0.12 * Math.abs(l) ** 1.1, 0.145 * l],
    { ...fin, base: "#2e5664", edge: "#5a808c", scallop: 0.04, rayMix: 0.15 });
  addSideFin(fish, [-0.012, 0.27], [-0.03, 0.262], 6, (t) => [0.03 + 0.01 * t, -0.018 - 0.01 * t, -0.08 + 0.02 * t],
    { ...fin, inset: 0.008 });
  addSideFin(fish, [-0.075, 0.2], [-0.08, 0.18], 5, () => [0.02, -0.035, -0.04],
    { ...fin, base: "#a8b8bc", edge: "#dce6e8" });
}
