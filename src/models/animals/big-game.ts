// The models of the large animals.
import type { ModelTable } from "../../core/model-mesh";
import { buildCow } from "./cow";

/** An instance's phase and amount swing the legs; its tint mix is 1 with the head up and 0 when it grazes. */
export const bigGameModels: ModelTable = {
  cow: () => buildCow(0),
  cow_b: () => buildCow(1),
  cow_c: () => buildCow(2),
};
