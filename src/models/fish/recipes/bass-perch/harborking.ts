// The harbor king: the legendary striper, with barnacles on its back and somebody's hook in its jaw.

import type { Vec3 } from "../../../../core/vec";
import type { FishBuilder } from "../../builder";
import { bezierPoints } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { sineHash } from "../../kit/noise";
import type { SkinPlace } from "../probes";
import { addStud } from "../probes";
import { barnaclePatches } from "./old-wounds";
import { buildStriper } from "./striper";

/**
 * The striper comes back complete, and the studs and the hook are then added to that same builder.
 */
export function buildHarborking(options: FishBuildOptions): FishBuilder {
  const fish = buildStriper(options, true);
  addBarnacles(fish);
  addOldHook(fish);
  return fish;
}

/**
 * The studs use the table that placeBarnaclePatches also reads, so moving a row moves both.
 */
function addBarnacles(fish: FishBuilder): void {
  const shell = { tipCol: "#4a463c", sides: 7, raw: false };
  for (const [patch, [z, angle, radius]] of barnaclePatches.entries()) {
    // Radius 0.034 gets four studs, 0.028 three and 0.024 two.
    const count = radius > 0.03 ? 4 : radius > 0.025 ? 3 : 2;
    for (let i = 0; i < count; i++) {
      // Seven numbers a patch is more than the four studs it can have, so no two studs share a
      // seed.
      const seed = i + 7 * patch;
      const direction = 6.28 * sineHash(seed, 1);
      // The square root spreads even random numbers evenly over a disc; without it the studs would
      // crowd the middle.
      const distance = 0.5 * radius * Math.sqrt(sineHash(seed, 2));
      const size = 0.006 + 0.004 * sineHash(seed, 3);
      // The sideways part is turned from a length into an angle: 0.01 becomes 0.09.
      const place: SkinPlace = [z + distance * Math.cos(direction), angle + 9 * distance * Math.sin(direction)];
      addStud(fish, place, 0.002, size, 1.1 * size, "#e0dac6", shell);
    }
  }
}

// biome-ignore format: the hook, and the broken line
function addOldHook(fish: FishBuilder): void {
  // The hook and the line both start here, which keeps them joined. Their other points are fixed,
  // so move them along with this one.
  const corner: Vec3 = [0.032, -0.036, 0.43];
  fish.tube(bezierPoints([corner, [0.046, -0.05, 0.43], [0.05, -0.064, 0.418], [0.044, -0.07, 0.402],
    [0.036, -0.062, 0.396]], 8), 0.0026, 0.0022, "#8a4a22");
  fish.tube(bezierPoints([corner, [0.04, -0.03, 0.4], [0.07, -0.05, 0.34], [0.078, -0.09, 0.3]], 10), 0.0014, 0.0012,
    "#9aa0a0");
}
