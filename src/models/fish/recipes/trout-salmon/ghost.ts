// The ghost trout of legend: a brook trout gone pale as mist, with white spots that glow blue and milky eyes.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise, fractalNoise } from "../../kit/noise";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import type { FinPainter } from "../../parts/fin";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { blotches, finMarking, troutGillLine } from "../masks";
import { addAdiposeFin } from "../trimmings";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.32, z1: 0.46, n: 2,
  w: [[-0.32, 0.021], [-0.21, 0.037], [0, 0.063], [0.2, 0.068], [0.34, 0.057], [0.42, 0.04], [0.46, 0.022]],
  top: [[-0.32, 0.032], [-0.21, 0.06], [0, 0.11], [0.2, 0.105], [0.34, 0.076], [0.42, 0.044], [0.46, 0.018]],
  bot: [[-0.32, 0.032], [-0.21, 0.057], [0, 0.102], [0.2, 0.095], [0.34, 0.068], [0.42, 0.042], [0.46, 0.021]],
};

/**
 * Shapes the body and jaw on one builder, then hands that same builder to addSurfaceEye and
 * addFins, which add to it in place; that is why their results are not kept. What comes back is
 * the builder and not a mesh, so a caller can still ask it for distances or choose a resolution.
 */
export function buildGhost(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.023, 0.455], [0.031, 0.013, 0.032], { mat: "jaw", k: 0.012, pitch: -0.1 })
    .blob([0, -0.013, 0.482], [0.01, 0.009, 0.01], { mat: "jaw", k: 0.008 })
    .cut([0, -0.009, 0.47], [0.024, 0.004, 0.04], { k: 0.004 })
    .mat("jaw", "#eef4ee")
    .mat("mouth", "#6a8a86")
    .paint(skin);
  const lids = [eyelid([0, 1, 0.06], 1.3, "#a4bcac")];
  addSurfaceEye(fish, 0.028, 0.37, 0.03, {
    pop: 0.62,
    iris: "#c4dce2",
    pupil: 0.4,
    irisSize: 0.68,
    look: [1, 0.02, 0.42],
    white: "#f6fbf9",
    pupilCol: "#58788a",
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { ax, y, z, h } = point;
  // Subtracting 0.5 centres the band on the noise's middle value, so only the thin contour where
  // the noise crosses 0.5 is picked out, which gives wandering lines instead of blots. The
  // smoothstep holds them to the back: nothing at h 0.4 or below, half strength at 0.5, full from
  // 0.6.
  const worms =
    band(fractalNoise(30 * z + 3, 30 * y, 30 * ax, 2) - 0.5, 0.018, 0.034) *
    smoothstep(0.4, 0.6, h) *
    fadeOut(0.36, 0.4, z);
  // One value per cell, kind, decides both whether the cell bears a spot and how big it is. Cells
  // at 0.7 or more get a zero here, so the radii worked out for them below have no effect.
  const [spot, , kind] = cellNoise(z, y, ax, 0.04, 5);
  const spotted = kind < 0.7 ? plateau(-0.55, -0.35, 0.4, 0.55, h) * plateau(-0.3, -0.26, 0.3, 0.33, z) : 0;
  // Spots that show run from 0.008 to just under 0.0108. With kind at 0.5 the radius is 0.01, so
  // the blue fades between 0.006 and 0.019 and the white between 0.0062 and 0.009, which leaves a
  // blue ring round a white heart.
  const radius = 0.008 + 0.004 * kind;
  // Order matters: the white heart comes after the blue glow, which would otherwise tint it.
  return layered(
    "#d6e8e0",
    ["#b8cebe", smoothstep(-0.55, -0.1, h)],
    ["#f0f2ea", fadeOut(-0.95, -0.75, h)],
    ["#88a292", smoothstep(0.3, 0.85, h)],
    ["#86a092", 0.3 * band(h - 0.1, 0.05, 0.16) * plateau(-0.3, -0.18, 0.24, 0.32, z)],
    ["#e6f2e6", 0.8 * worms],
    ["#5cbcf2", 0.9 * fadeOut(0.6 * radius, 1.9 * radius, spot) * spotted],
    ["#ffffff", fadeOut(0.62 * radius, 0.9 * radius, spot) * spotted],
    ["#86a092", 0.45 * troutGillLine(point, 0.325)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // The sine repeats about every 0.035 along z, and the y term slants the bars. The last factor
  // weakens them from 0.5 at r 0 to 0.2 at r 1.
  const bars = finMarking("#96aca2", ({ y, z, r }) => 0.5 * band(Math.sin(180 * z + 120 * y), 0.3,
    0.6) * (1 - 0.6 * r));
  const blotched = finMarking("#96aca2", ({ y, z }) => 0.45 * blotches(y, z, 70, 3, 0.6, 0.72));
  // Starts from the colour the fin already has, so only the strip with s below 0.21 changes.
  const edged: FinPainter = (_point, _r, s, colour) =>
    layered(colour, ["#8cc4e4", fadeOut(0.16, 0.21, s)], ["#ffffff", fadeOut(0.08, 0.12, s)]);
  const upper = { base: "#d4e2da", edge: "#ffffff", ray: "#a4bab2", fade: 1.6 };
  const lower = { base: "#e0e8dc", edge: "#ffffff", ray: "#bcc8b8", fade: 1.4, spot: edged, scallop: 0.12 };
  addTopFin(fish, 0.05, -0.12, 9, sloping(0.074, 0.054), { ...upper, spot: bars, rows: 8, scallop: 0.1, sweep: 0.5 });
  addAdiposeFin(fish, -0.21, 0.042, 0.026, "#b0c4b6", "#ffffff");
  addBottomFin(fish, -0.13, -0.21, 6, sloping(0.064, 0.044), { ...lower, scallop: 0.1 });
  // Gives 0.125 at the middle of the tail and 0.165 at l of 1 or -1, so the fork is shallow.
  addTailFin(fish, -0.31, 0.028, 11, (_, l) => [0.125 + 0.04 * Math.abs(l), 0.105 * l], { ...upper, spot: blotched });
  addSideFin(fish, [-0.048, 0.3], [-0.064, 0.29], 6, (t) => [0.032, -0.036 - 0.01 * t, -0.074], lower);
  addSideFin(fish, [-0.08, 0.02], [-0.085, -0.01], 5, () => [0.021, -0.042, -0.047], lower);
}
