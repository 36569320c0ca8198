// The picture of any item. No image files are shipped: an icon is painted when it is first asked for, and kept.

import { blockDefs, blockIds } from "../../core/blocks/registry";
import { itemDefs } from "../../core/items/registry";
import { iconDrawings } from "./drawings";
import { farmArt } from "./farm-art";
import { fishingArt } from "./fishing-art";
import { foodArt } from "./food-art";
import { forageItemDrawings } from "./forage-art";
import { materialArt } from "./material-art";
import { blockIcon, drawGrid, drawRects, type GridArt, iconDataUrl } from "./painting";
import { toolArt } from "./tool-art";

export const gridIcons: ReadonlyMap<string, GridArt> = new Map(
  Object.entries({ ...toolArt, ...farmArt, ...foodArt, ...materialArt, ...fishingArt }),
);

/** Items that place no block and borrow a tile all the same. */
const borrowedTiles = new Map([
  ["seed_wheat", "wheat_2"],
  ["seed_carrot", "carrot_2"],
  ["seed_potato", "potato_2"],
  ["seed_pumpkin", "pumpkin_stem_2"],
  ["sapling", "sapling"],
  ["logs", "log_top"],
  ["coal", "coal_ore"],
  ["copper_ore", "copper_ore"],
  ["rare_earth", "rare_earth_ore"],
  ["feed", "hay_side"],
  ["sprinkler", "sprinkler"],
  ["pumpkin", "pumpkin_top"],
]);

const itemIconCache = new Map<string, string>();

/** The address of a 32 x 32 picture of an item, a market good, "tackle:<kind>" or "fish"; a crate for any other id. */
function itemIcon(id: string): string {
  let address = itemIconCache.get(id);
  if (!address) {
    address = iconDataUrl(paintItemIcon(id));
    itemIconCache.set(id, address);
  }
  return address;
}

/** The icon as an image element, to stand beside the item's name. */
export function itemIconMarkup(id: string): string {
  return `<img class="icon" alt="" src="${itemIcon(id)}">`;
}

/** A drawing wins over the tile of the block that the item places. */
export function paintItemIcon(id: string): HTMLCanvasElement {
  const grid = gridIcons.get(id);
  if (grid) return drawGrid(grid);
  const drawing = iconDrawings.get(id);
  if (drawing) return drawing();
  const recipe = forageItemDrawings.get(id);
  if (recipe) return drawRects(recipe);
  return blockIcon(placedTile(id) ?? borrowedTiles.get(id) ?? "crate");
}

function placedTile(id: string): string | undefined {
  const place = itemDefs[id]?.place;
  if (!place) return undefined;
  const block = blockDefs[blockIds[place]];
  return block.cross ? block.name : block.side || block.name;
}
