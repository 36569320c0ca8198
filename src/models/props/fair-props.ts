// The props of the town's occasions: the autumn fair, a funeral, and birthdays. A cake's name holds its number of
// candles and its style.

import type { ModelTable } from "../../core/model-mesh";
import { modelFamily } from "../kit/family";
import { listOf } from "../kit/outlines";
import { buildCake } from "./fair/cake";
import { buildCasket, buildGraveWreath } from "./fair/funeral";
import { buildFairTable } from "./fair/show-tables";

export const fairPropModels: ModelTable = {
  ...modelFamily("fair_table", [0, 1, 2], buildFairTable),
  casket: buildCasket,
  grave_flowers: buildGraveWreath,
  ...Object.fromEntries(
    listOf(9, (k) => 5 + k).flatMap((candles) =>
      [0, 1].map((style) => [`cake_${candles}_${style}`, () => buildCake(candles, style)]),
    ),
  ),
};
