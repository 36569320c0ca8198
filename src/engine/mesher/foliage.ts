// Tree crowns as cards: sprays of leaves that lean toward the open air, and pine boughs that point away from their
// trunk. All eight vertices of a card carry the cell; the shader unfolds them. Half of the enclosed cells are left out.
import { blockDefs, blockIds, pineCardLayer } from "../../core/blocks/registry";
import { leafBlocks } from "../../core/blocks/sets";
import { blockOpaque } from "../../core/blocks/tables";
import { isTrunkCell } from "../../core/world/tree-structure";
import { naturalTreeCellAt } from "../../core/world/trees";
import { foliageDetail } from "../seasons/seasons";
import { type ChunkWindow, stepY, stepZ } from "./chunk-window";
import { packBytes, unshaded, vertexCodes } from "./packed-vertex";

const { birch_leaves: birchLeaves, pine_leaves: pineLeaves } = blockIds;
const pineFlags = blockDefs[pineLeaves].flags;

/** 1 for what lets the light reach a leaf beside it. */
const openBlocks = blockOpaque.map((opaque, id) => (opaque || leafBlocks[id] ? 0 : 1));

/** A front and a back quad. */
const cardCorners = Uint8Array.of(0, 1, 2, 3, 0, 3, 2, 1);

const boughKinds = { edge: 0, top: 1, leader: 2, inside: 3 };
/** Cards 2 and 3 are the two halves of one bough, folded along its middle. */
const firstFoldedCard = 2;
const leaderCards = 3;

/** Draws the present cell of a broadleaf crown. */
export function emitLeafCards(chunk: ChunkWindow, block: number): void {
  const { blocks, cell, x, y, z } = chunk;
  const east = openBlocks[blocks[cell + 1]];
  const west = openBlocks[blocks[cell - 1]];
  const above = openBlocks[blocks[cell + stepY]];
  const below = openBlocks[blocks[cell - stepY]];
  const south = openBlocks[blocks[cell + stepZ]];
  const north = openBlocks[blocks[cell - stepZ]];
  const openSides = east + west + above + below + south + north;
  if (openSides === 0 && ((x + y + z) & 1) === 0) return;

  let cards = 1;
  let occlusion = 0;
  if (openSides > 0) {
    cards = openSides >= 3 || above ? 3 : 2;
    occlusion = underLeaves(chunk, above ? unshaded : below ? 1 : 2);
  }
  const direction = east - west + 1 + 3 * (above - below + 1) + 9 * (south - north + 1);
  const { tCard, flags } = blockDefs[block];
  const look = packBytes(tCard, occlusion + 4 * chunk.trees.leafKey(x, y, z, block === birchLeaves), 0, flags);
  for (let card = 0; card < cards; card++) pushCard(chunk, vertexCodes.leafCard + 3 * direction + card, look);
}

/** Draws the present cell of a pine's crown. */
export function emitPineBoughs(chunk: ChunkWindow): void {
  const { blocks, cell, x, y, z } = chunk;
  const beside =
    openBlocks[blocks[cell + 1]] |
    openBlocks[blocks[cell - 1]] |
    openBlocks[blocks[cell + stepZ]] |
    openBlocks[blocks[cell - stepZ]];
  const above = openBlocks[blocks[cell + stepY]];
  const bough = chunk.trees.pine(x, y, z);

  let kind = boughKinds.inside;
  if (bough.onTrunk) kind = boughKinds.leader;
  else if (beside) kind = boughKinds.edge;
  else if (above) kind = boughKinds.top;
  const enclosed = kind === boughKinds.inside;
  if (enclosed && !openBlocks[blocks[cell - stepY]] && (x + y + z) & 1) return;

  const occlusion = enclosed ? 0 : underLeaves(chunk, above ? unshaded : 2);
  const shade = occlusion + 4 * Math.min(62, Math.round(12 * bough.distance));
  const folded = kind === boughKinds.edge && foliageDetail.level >= 0.5;
  const cards = bough.onTrunk ? leaderCards : folded ? 2 : 1;
  const code = vertexCodes.pineBough + 4 * bough.direction + kind;
  for (let i = 0; i < cards; i++) {
    const card = folded ? firstFoldedCard + i : i;
    pushCard(chunk, code, packBytes(pineCardLayer, shade, 4 * card + 16 * bough.fine, pineFlags));
  }
}

/** Clothes the top three cells of a natural pine's trunk in needles, as long as the tree has its tip. */
export function emitPineLeader(chunk: ChunkWindow): void {
  const cell = naturalTreeCellAt(chunk.world, chunk.x, chunk.y, chunk.z);
  if (!cell) return;
  const { tree } = cell;
  if (chunk.y < tree.top - 3 || chunk.get(tree.x, tree.top, tree.z) !== pineLeaves || !isTrunkCell(cell)) return;
  for (let card = 0; card < leaderCards; card++) {
    pushCard(chunk, vertexCodes.pineBough + boughKinds.leader, packBytes(pineCardLayer, unshaded, 4 * card, pineFlags));
  }
}

/** An occlusion value, darkened by the leaves among the four cells above. */
function underLeaves({ blocks, cell, y, top }: ChunkWindow, light: number): number {
  let leaves = 0;
  for (let rise = Math.min(4, top - y); rise > 0; rise--) leaves += leafBlocks[blocks[cell + rise * stepY]];
  return Math.max(0, light - (leaves >= 3 ? 2 : Math.min(1, leaves)));
}

function pushCard(chunk: ChunkWindow, code: number, look: number): void {
  chunk.opaque.ensure(cardCorners.length);
  chunk.opaque.pushCorners(packBytes(chunk.x - chunk.x0, chunk.y, chunk.z - chunk.z0, code), look, cardCorners);
}
