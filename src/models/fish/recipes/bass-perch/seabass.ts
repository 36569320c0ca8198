// The black sea bass: sooty with pale scale centres, a blue hump, white-rimmed fins, a tail streamer and a scowl.

import type { Rgb } from "../../../../core/colour";
import { positivePart, smoothstep } from "../../../../core/math";
import type { Vec3 } from "../../../../core/vec";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { bezierPoints, hump, sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise } from "../../kit/noise";
import { band, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { finMarking, gillLine } from "../masks";
import { lidFromLook } from "../trimmings";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.28, z1: 0.44, n: 2.2,
  w: [[-0.28, 0.022], [-0.16, 0.046], [0.02, 0.078], [0.2, 0.086], [0.32, 0.076], [0.4, 0.056], [0.44, 0.038]],
  top: [[-0.28, 0.036], [-0.16, 0.074], [0.02, 0.126], [0.18, 0.138], [0.32, 0.11], [0.4, 0.07], [0.44, 0.038]],
  bot: [[-0.28, 0.036], [-0.16, 0.066], [0.02, 0.11], [0.2, 0.105], [0.32, 0.088], [0.4, 0.066], [0.44, 0.046]],
};

/**
 * Blobs and cuts name materials that the mat calls colour, while the skin function paints the
 * body. The eye and fins follow, since they are placed by the body's profile.
 */
export function buildSeabass(options: FishBuildOptions): FishBuilder {
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, 0.108, 0.29], [0.028, 0.03, 0.05], { mat: "hump", k: 0.035 })
    .blob([0, -0.002, 0.43], [0.044, 0.014, 0.042], { mat: "lipU", k: 0.012 })
    .blob([0, -0.03, 0.45], [0.047, 0.02, 0.054], { mat: "jaw", k: 0.016, pitch: -0.06 })
    .cut([0, -0.016, 0.482], [0.03, 0.005, 0.03], { k: 0.004 })
    .blob([0.05, 0.072, 0.335], [0.024, 0.014, 0.04], { mat: "brow", pitch: 0.34, mirror: true })
    .mat("hump", ({ y }) => mixPaint("#22294a", "#3e6cc4", smoothstep(0.11, 0.15, y)))
    .mat("lipU", "#2a303c")
    .mat("jaw", "#3a404c")
    .mat("brow", "#1c2238")
    .mat("mouth", "#3a1616")
    .paint(skin);
  const look: Vec3 = [1, 0.04, 0.4];
  // One lid comes from above and one from below, and both take the eye's own look so that they
  // turn with it.
  const lids = [
    lidFromLook(look, [0.05, 1, 0.95], 0.1, "#2a3450", { rim: "#0e1018" }),
    lidFromLook(look, [0, -1, 0.1], 0.42, "#2e3240", { rim: "#0e1018" }),
  ];
  // At pop 0.6 the centre is sunk by 0.4 of the radius, 0.012.
  addSurfaceEye(fish, 0.04, 0.335, 0.03, { pop: 0.6, iris: "#7a3a1e", pupil: 0.4, irisSize: 0.66, look, lids });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { ax, y, z, h } = point;
  // The two distances are nearly equal at the border between cells. Their difference therefore
  // grows toward a cell's middle, which is where the pale layer below appears.
  const [nearest, second] = cellNoise(z, 1.15 * y, ax, 0.026, 17);
  // The mouth line is level at -0.022 from z 0.43 forward and drops behind that, to about -0.032
  // at z 0.4. Without positivePart a negative number raised to 1.6 would be NaN.
  const gape = -0.022 - 2.6 * positivePart(0.43 - z) ** 1.6;
  // The mouth line is the last layer, so no other marking covers it.
  return layered(
    "#4a4e58",
    ["#23262e", smoothstep(-0.7, -0.1, h)],
    [
      "#8e98a8",
      0.55 *
        smoothstep(0.004, 0.012, second - nearest) *
        plateau(-0.85, -0.5, 0.75, 0.95, h) *
        plateau(-0.27, -0.23, 0.25, 0.29, z),
    ],
    ["#3a5ca8", 0.4 * smoothstep(0.27, 0.34, z) * smoothstep(0.25, 0.75, h)],
    ["#10121a", 0.6 * gillLine(point, 0.28)],
    ["#0c0e14", band(y - gape, 0.0022, 0.0045) * plateau(0.385, 0.395, 0.43, 0.44, z)],
  );
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // The product of the sines makes a checkered field of spots that repeats about every 0.045 in z
  // and y. A spot begins where the product passes 0.1 and is at full strength from 0.5.
  const spot = finMarking("#dfe4ea", ({ y, z }) => 0.8 * smoothstep(0.55, 0.75,
    0.5 + 0.5 * Math.sin(140 * z) * Math.sin(140 * y)));
  const fin = { base: "#20242e", edge: "#50586a", ray: "#10121a", band: "#e8ecf0", edgeBand: 0.1, spot, scallop: 0.1 };
  addTopFin(fish, 0.22, 0.04, 10, (t) => 0.05 + 0.025 * hump(t), { ...fin, scallop: 0.45, sweep: 0.32, rayMix: 0.5 });
  // This fin starts at z 0.04, where the spiny-edged one before it ends, so the two read as one
  // long fin.
  addTopFin(fish, 0.04, -0.2, 11, (t) => 0.075 + 0.015 * hump(t) - 0.01 * t, fin);
  addBottomFin(fish, -0.07, -0.19, 8, sloping(0.06, 0.05), fin);
  // With eleven rays t moves in tenths, so only the last and highest passes 0.9. It reaches back
  // 0.13 - 0.02 + 0.04 = 0.15, the outermost on the other side only 0.11.
  addTailFin(fish, -0.27, 0.032, 11, (t, l) => [0.13 - 0.02 * l * l + (t > 0.9 ? 0.04 : 0), 0.105 * l],
    { ...fin, scallop: 0.2 });
  // The streamer carries on from the tip of that longest ray, near y 0.105 and z -0.42. Its points
  // are fixed and don't follow the tail, so a change to the tail's span or length needs one here.
  fish.tube(bezierPoints([[0, 0.1, -0.41], [0, 0.125, -0.45], [0, 0.13, -0.5]], 6), 0.0035, 0.0012, "#1a1e28",
    { tipCol: "#dfe4ea" });
  addSideFin(fish, [-0.03, 0.26], [-0.06, 0.25], 6, () => [0.04, -0.03, -0.085],
    { base: "#2a2e3a", edge: "#4a5266", ray: "#12141c", scallop: 0.12 });
  // Where the belly is too shallow for y -0.1, addSideFin raises the roots to stay within the
  // body.
  addSideFin(fish, [-0.1, 0.18], [-0.1, 0.15], 5, () => [0.022, -0.055, -0.05],
    { base: "#1e222a", edge: "#3a4050", ray: "#0e1014", scallop: 0.12 });
}
