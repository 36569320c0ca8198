// The tile atlas: every tile that a block wears, painted once. A tile's place in the list is its layer in
// the renderer's texture array; icons, maps and distant terrain read the pixels here.
import { blockDefs, tileNames } from "../blocks/registry";
import { makeRng } from "../rng";
import { fillPainters } from "./fill-painters";
import { fittingPainters } from "./fitting-painters";
import { foliagePainters } from "./foliage-painters";
import { furniturePainters } from "./furniture-painters";
import { groundPainters } from "./ground-painters";
import { masonryPainters } from "./masonry-painters";
import { newTilePixels, type PainterTable, type TilePixels } from "./pixel-kit";
import { spritePainters } from "./sprite-painters";
import { woodPainters } from "./wood-painters";

export interface Tile {
  readonly name: string;
  readonly px: TilePixels;
}

const tilePainters: Readonly<PainterTable> = {
  ...groundPainters,
  ...woodPainters,
  ...masonryPainters,
  ...fillPainters,
  ...foliagePainters,
  ...fittingPainters,
  ...furniturePainters,
  ...spritePainters,
};

/** Paints a tile from the generator that belongs to its name and layer. */
export function paintTile(name: string, layer: number): Tile {
  if (!Object.hasOwn(tilePainters, name)) throw new Error(`No painter for tile ${name}`);
  const px = newTilePixels();
  tilePainters[name](px, makeRng(24301 + layer * 7919 + name.length * 31));
  return { name, px };
}

/** The tiles by layer. Each is painted when its pixels are first asked for, so the page's script starts without them. */
export const tileAtlas: readonly Tile[] = tileNames.map((name, layer) => {
  let painted: Tile | null = null;
  return {
    name,
    get px() {
      painted ??= paintTile(name, layer);
      return painted.px;
    },
  };
});

/** Every tile's layer by name. */
export const tileIndex: ReadonlyMap<string, number> = new Map(tileNames.map((name, layer) => [name, layer]));

export function tileLayerOf(name: string): number | undefined {
  return tileIndex.get(name);
}

/** For each layer, the layer that glows on a lit face drawn with it, or -1. */
export function buildEmissionMap(): Int16Array {
  const emission = new Int16Array(tileAtlas.length).fill(-1);
  for (const { tEmit, tSide, tTop } of blockDefs) {
    if (tEmit >= 0) emission[tSide] = emission[tTop] = tEmit;
  }
  return emission;
}
