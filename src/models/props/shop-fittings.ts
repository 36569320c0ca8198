// Counters and bookcases, one block wide and facing +z. A bookcase's name holds its height in blocks and which of three
// fillings it has; a bookstack is one that stands free.
import type { ModelTable } from "../../core/model-mesh";
import { modelFamily } from "../kit/family";
import { buildBookcase, buildBookstack } from "./fittings/bookcases";
import { buildCounter } from "./fittings/counters";

export const shopFittingModels: ModelTable = {
  counter_shop: () => buildCounter("shop", 0),
  ...modelFamily("counter_k_", [0, 1], (variant) => buildCounter("k", variant)),
  ...modelFamily("counter_up_", [0, 1, 2, 3], (variant) => buildCounter("up", variant)),
  ...Object.fromEntries(
    [1, 2, 3].flatMap((blocks) =>
      [0, 1, 2].flatMap((filling) => [
        [`bookcase${blocks}_${filling}`, () => buildBookcase(blocks, filling)],
        [`bookstack${blocks}_${filling}`, () => buildBookstack(blocks, filling)],
      ]),
    ),
  ),
};
