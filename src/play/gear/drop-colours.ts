// The tint of a dropped sack: the mean colour of the block that its item comes from.
import { type BlockName, blockDefs, blockIds, isBlockName } from "../../core/blocks/registry";
import type { Rgb } from "../../core/colour";
import { itemDefs } from "../../core/items/registry";
import { tileAtlas } from "../../core/tiles/atlas";

/** The block that lends its colour to an item that places none. */
const dropBlockNames = new Map<string, BlockName>([
  ["logs", "log"],
  ["copper_ore", "copper_ore"],
  ["rare_earth", "rare_earth_ore"],
  ["dirt", "dirt"],
]);
const dropColors = new Map<string, Rgb>([["leaves", [0.09, 0.26, 0.05]]]);
const burlap: Rgb = [0.3, 0.25, 0.2];

/** In linear light. */
export function dropColourOf(item: string): Rgb {
  const block = itemDefs[item]?.place ?? dropBlockNames.get(item) ?? item;
  return dropColors.get(item) ?? (isBlockName(block) ? meanSideColour(block) : burlap);
}

function meanSideColour(block: BlockName): Rgb {
  const { px } = tileAtlas[blockDefs[blockIds[block]].tSide];
  const sums = [0, 0, 0];
  let pixels = 0;
  for (let at = 0; at < px.length; at += 4) {
    if (px[at + 3] === 0) continue;
    for (let channel = 0; channel < 3; channel++) sums[channel] += px[at + channel];
    pixels++;
  }
  if (pixels === 0) return burlap;
  const [red, green, blue] = sums.map((sum) => (sum / pixels / 255) ** 2.2);
  return [red, green, blue];
}
