// The block registry: every cell of the world is one byte, and this says what each byte means.
// It also numbers the tiles that the blocks wear. Painting them is left to `tiles/atlas`, so code that only
// needs a tile's layer never loads the painters.
import { blockDefinitions } from "./definitions";
import type { BlockTraits } from "./traits";

export type BlockName = keyof typeof blockDefinitions;

export interface BlockDef extends BlockTraits {
  /** The byte stored in the world and in saves. */
  id: number;
  name: BlockName;
  /** Tile names; empty for air. */
  top: string;
  side: string;
  bottom: string;
  /** The atlas layers of the three tiles. */
  tTop: number;
  tSide: number;
  tBottom: number;
  /** The layer of `emitTile`, or -1. */
  tEmit: number;
  /** The layers of `variants`. */
  tVar: readonly number[] | undefined;
  /** The layer of `card`, or -1. */
  tCard: number;
}

// A tile's layer seeds its painter, so the order in which this file registers tiles is part of their look.
const registeredTiles = ["water"];

/** The layer of a tile, which gets the next free one when it is new. No name gives layer 0. */
function registerTile(name: string): number {
  if (!name) return 0;
  const layer = registeredTiles.indexOf(name);
  return layer >= 0 ? layer : registeredTiles.push(name) - 1;
}

function registerBlock(name: BlockName, id: number): BlockDef {
  const traits = blockDefinitions[name];
  const { top = name, side = name, bottom = name } = traits;
  return {
    ...traits,
    id,
    name,
    top,
    side,
    bottom,
    tTop: registerTile(top),
    tSide: registerTile(side),
    tBottom: registerTile(bottom),
    tEmit: traits.emitTile ? registerTile(traits.emitTile) : -1,
    tVar: undefined,
    tCard: -1,
  };
}

function registerBlocks(): BlockDef[] {
  const defs = Object.keys(blockDefinitions).filter(isBlockName).map(registerBlock);
  for (const def of defs) def.tVar = def.variants?.map(registerTile);
  for (const def of defs) def.tCard = def.card ? registerTile(def.card) : -1;
  return defs;
}

/** Whether a text names a block; safe for text from outside. */
export function isBlockName(name: string): name is BlockName {
  return Object.hasOwn(blockDefinitions, name);
}

/** Every block, by id. */
export const blockDefs: readonly Readonly<BlockDef>[] = registerBlocks();

/** Every block's id, by name. */
export const blockIds = Object.fromEntries(blockDefs.map((def) => [def.name, def.id])) as Readonly<
  Record<BlockName, number>
>;

/** The layer of the sprig that pine foliage is drawn with; no block names this tile. */
export const pineCardLayer = registerTile("pine_card");

/** Every tile's name, by atlas layer. */
export const tileNames: readonly string[] = registeredTiles;
