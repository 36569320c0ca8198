// The colours that shop fronts are trimmed in, and the awning that goes with each.

import { blockIds } from "../../core/blocks/registry";
import { blockSet } from "../../core/blocks/tables";

export const woolColours = [
  blockIds.wool_red,
  blockIds.wool_blue,
  blockIds.wool_green,
  blockIds.wool_yellow,
  blockIds.wool_white,
];

export const awningBlocks = blockSet(
  "awning",
  "awning_red",
  "awning_blue",
  "awning_gold",
  "awning_cream",
  "awning_rust",
);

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
