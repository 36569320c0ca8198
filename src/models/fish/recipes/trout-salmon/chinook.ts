// The chinook salmon: deep and silver, with a hooked snout, black gums and a tail spotted all over.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import { mixPaint } from "../../kit/colours";
import { sloping } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { dots, finSpots, mouthLine, troutGillLine } from "../masks";
import { addAdiposeFin } from "../trimmings";

// biome-ignore format: table
const outline: FishOutline = {
  z0: -0.31, z1: 0.46, n: 2.05,
  w: [[-0.31, 0.021], [-0.2, 0.039], [0, 0.07], [0.2, 0.076], [0.33, 0.062], [0.42, 0.04], [0.46, 0.023]],
  top: [[-0.31, 0.031], [-0.2, 0.066], [-0.02, 0.122], [0.2, 0.113], [0.33, 0.08], [0.42, 0.042], [0.46, 0.017]],
  bot: [[-0.31, 0.031], [-0.2, 0.06], [0, 0.108], [0.2, 0.1], [0.33, 0.074], [0.42, 0.046], [0.46, 0.026]],
};

export function buildChinook(options: FishBuildOptions): FishBuilder {
  // The snout blob is pitched by 0.6 to hook over the lower jaw. The jaw's two ramps are
  // multiplied, so it turns black only where it is both above y -0.031 and ahead of z 0.42. That
  // gives dark gums on a jaw that stays pale underneath.
  const fish = new FishBuilder(options)
    .body(outline)
    .blob([0, -0.008, 0.474], [0.022, 0.014, 0.026], { k: 0.014, pitch: 0.6 })
    .blob([0, -0.031, 0.448], [0.032, 0.012, 0.038], { mat: "jaw", k: 0.012, pitch: -0.24 })
    .cut([0, -0.019, 0.466], [0.024, 0.0065, 0.036], { k: 0.004, pitch: -0.1 })
    .mat("jaw", ({ y, z }) => mixPaint("#e8e8e2", "#16161a", smoothstep(-0.031, -0.025, y) * smoothstep(0.42, 0.44, z)))
    .mat("mouth", "#0e0e10")
    .paint(skin);
  // The teeth use fixed coordinates matched to the jaw blob above, so moving or tilting that blob
  // means moving them as well.
  addTeeth(fish);
  // The lid has the same colour as the darkest back layer in skin, so it reads as part of the
  // head; change the two together.
  const lids = [eyelid([0, 1, 0.12], 1.24, "#2a4250")];
  addSurfaceEye(fish, 0.026, 0.372, 0.029, {
    pop: 0.6,
    iris: "#b8a870",
    pupil: 0.42,
    irisSize: 0.66,
    look: [1, -0.02, 0.5],
    lids,
  });
  addFins(fish);
  return fish;
}

function skin(point: SkinPoint): Rgb {
  const { z, h } = point;
  // The layers darken from belly to back, and the white sheen, centred on h -0.25, goes on before
  // the marks so that it cannot veil them. Spots need h above 0.25 and fade out between z 0.42 and
  // 0.44, leaving the tip of the snout plain.
  return layered(
    "#f4f4f0",
    ["#d4dade", smoothstep(-0.8, -0.35, h)],
    ["#58788a", smoothstep(0.08, 0.3, h)],
    ["#2a4250", smoothstep(0.32, 0.72, h)],
    ["#ffffff", 0.3 * band(h + 0.25, 0.08, 0.22) * plateau(-0.25, -0.1, 0.3, 0.34, z)],
    ["#101418", dots(point, 0.025, 51, 0.0052, 0.007) * smoothstep(0.25, 0.45, h) * fadeOut(0.42, 0.44, z)],
    ["#3e4e58", 0.55 * troutGillLine(point, 0.33)],
    ["#101014", 0.85 * mouthLine(point, -0.017, 0.1, 0.4)],
  );
}

function addTeeth(fish: FishBuilder): void {
  for (let i = 0; i < 4; i++) {
    // The teeth point up from the lower jaw. Each is 0.013 further back than the last and 0.001
    // nearer the middle, from z 0.46 to 0.421, and mirror makes four pairs.
    fish.cone([0.019 - 0.001 * i, -0.023, 0.46 - 0.013 * i], [0.1, 1, 0.25], 0.0026, 0.007, "#f4f2e8", {
      sides: 4,
      mirror: true,
    });
  }
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder): void {
  // Two palettes split the fins: dark ones for back and tail, pale ones for the underside. Spots
  // are added at the dorsal and the tail separately, because each passes its own numbers to
  // finSpots.
  const upper = { base: "#3a4c56", edge: "#58707c", ray: "#1e2a30", rows: 8 };
  const lower = { base: "#a0acb2", edge: "#c8d0d4", ray: "#6a7a82", scallop: 0.12 };
  addTopFin(fish, 0.07, -0.1, 10, sloping(0.078, 0.05),
    { ...upper, spot: finSpots("#101418", 0.02, 0.0048, 54), scallop: 0.1, sweep: 0.5 });
  // By its centre and length this spans z -0.179 to -0.221, clear of the dorsal, which ends at
  // -0.1.
  addAdiposeFin(fish, -0.2, 0.042, 0.026, "#3a5462", "#223440");
  addBottomFin(fish, -0.12, -0.21, 7, sloping(0.066, 0.042), { ...lower, scallop: 0.1 });
  // The fork deepens toward the middle: the reach is 0.18 at l 1 or -1, about 0.154 at 0.5 and
  // 0.12 at 0. The formula relies on l staying within -1 and 1, since beyond that the power would
  // be taken of a negative number and give NaN.
  addTailFin(fish, -0.3, 0.028, 13, (_, l) => [0.18 - 0.06 * (1 - Math.abs(l)) ** 1.2, 0.13 * l],
    { ...upper, spot: finSpots("#101418", 0.02, 0.0052, 55, 0.95), scallop: 0.08 });
  addSideFin(fish, [-0.05, 0.31], [-0.066, 0.3], 6, (t) => [0.034, -0.036 - 0.012 * t, -0.082], lower);
  // Set further back and lower than the pectoral pair above, this pair has one offset for all its
  // rays, since the function ignores t.
  addSideFin(fish, [-0.088, 0.03], [-0.092, 0], 5, () => [0.022, -0.044, -0.05], lower);
}
