import type { SimState } from "../kernel/state";

/** What food costs against prices as a whole, food among them: wages keep up with those. It is 1 at the start. */
export function realFoodPrice({ foodIndex, cpi }: Pick<SimState["market"], "foodIndex" | "cpi">): number {
  return foodIndex / cpi;
}
