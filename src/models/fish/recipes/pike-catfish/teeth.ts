// The toothed jaws of the musky and the pickerel.

import type { FishBuilder } from "../../builder";
import { addRootedCone } from "../probes";

/** Upper teeth from `z0` forward, long and short in turn, with a lower one in every gap. */
export function addTeethRow(
  fish: FishBuilder,
  z0: number,
  count: number,
  spacing: number,
  y: number,
  { len = 0.011 } = {},
): void {
  for (let i = 0; i < count; i++) {
    const z = z0 + i * spacing;
    const x = 0.82 * fish.surfX(y, z);
    const length = len + 0.003 * (i % 2);
    addRootedCone(fish, [x, y + 0.003, z], [-0.15, -1, 0.1], 0.004, length, "#f3eedc", 5);
    if (i === count - 1) break;
    addRootedCone(fish, [0.96 * x, y - 0.006, z + spacing / 2], [-0.15, 1, 0.1], 0.0036, 0.85 * length, "#f3eedc", 5);
  }
}
