// The awning that goes with the colour of a shop front's trim.

import { blockIds } from "../../core/blocks/registry";

const awningByTrim: ReadonlyMap<number, number> = new Map([
  [blockIds.wool_red, blockIds.awning_red],
  [blockIds.wool_blue, blockIds.awning_blue],
  [blockIds.wool_yellow, blockIds.awning_gold],
  [blockIds.wool_white, blockIds.awning_cream],
  [blockIds.terra_orange, blockIds.awning_rust],
  [blockIds.pink_planks, blockIds.awning_rust],
  [blockIds.teal_planks, blockIds.awning_blue],
]);

/** The awning that matches a trim block; the plain one is green. */
export function awningBlockFor(trim: number): number {
  return awningByTrim.get(trim) ?? blockIds.awning;
}
