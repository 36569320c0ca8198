import type { SimState } from "../kernel/state";

/** What food costs against everything else, 1 at the start: wages keep up with prices as a whole. */
export function realFoodPrice({ foodIndex, cpi }: Pick<SimState["market"], "foodIndex" | "cpi">): number {
  return foodIndex / cpi;
}
