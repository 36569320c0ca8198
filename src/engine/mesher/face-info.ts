// The six "info" bits of a cube face: what the shader must know of the neighbours to paint one window frame, rug or
// wall across several blocks.
import { blockIds } from "../../core/blocks/registry";
import { blockOpaque } from "../../core/blocks/tables";
import { type ChunkWindow, stepY, stepZ } from "./chunk-window";
import { faceTable } from "./face-table";
import { firstFrameInfo } from "./packed-vertex";

const officeFrame = 16;
const rug = 16;

const underCeiling = 4;
const chimneyBreast = 8;
const doorJamb = 16;

const { cobble, lamp, office_glass: officeGlass } = blockIds;

/** The step along a side face's positive horizontal axis. */
function stepAlong(face: number): number {
  return faceTable[face].n[0] === 0 ? 1 : stepZ;
}

/** One bit for each of four cells that holds the same block: both ways along the first step, then the second. */
function sameBlockBits({ blocks, cell }: ChunkWindow, first: number, second: number): number {
  const block = blocks[cell];
  return (
    (blocks[cell + first] === block ? 1 : 0) +
    (blocks[cell - first] === block ? 2 : 0) +
    (blocks[cell + second] === block ? 4 : 0) +
    (blocks[cell - second] === block ? 8 : 0)
  );
}

/** Where the window goes on: above, below, and to either side. */
export function windowFrameInfo(chunk: ChunkWindow, face: number): number {
  const kind = chunk.blocks[chunk.cell] === officeGlass ? officeFrame : 0;
  return firstFrameInfo + kind + sameBlockBits(chunk, stepY, stepAlong(face));
}

/** Where the rug goes on: +x, -x, +z, -z. */
export function rugInfo(chunk: ChunkWindow): number {
  return rug + sameBlockBits(chunk, 1, stepZ);
}

/** The height of a wall's face above the room's floor (0 to 3), and what is special about it. */
export function interiorWallInfo(chunk: ChunkWindow, face: number): number {
  const { blocks, cell, y, inside } = chunk;
  const normal = faceTable[face].n;
  const roomX = chunk.x + normal[0];
  const roomZ = chunk.z + normal[2];
  let level = 0;
  while (level < 3 && inside(roomX, y - level - 1, roomZ) > 0) level++;

  let info = level;
  if (inside(roomX, y + 1, roomZ) === 0) info += underCeiling;
  if (blocks[cell] === cobble && blocks[cell + stepY] === cobble && (level === 0 || blocks[cell - stepY] === cobble)) {
    info += chimneyBreast;
  }
  const along = stepAlong(face);
  const endsWall = !blockOpaque[blocks[cell + along]] && !blockOpaque[blocks[cell - along]];
  if (endsWall && blockOpaque[chunk.get(roomX + normal[0], y, roomZ + normal[2])]) info += doorJamb;
  return info;
}

/** The style of the room that a face looks into. A lamp in the ceiling belongs to the room below it. */
export function styleInFront(chunk: ChunkWindow, face: number, blockInFront?: number): number {
  const normal = faceTable[face].n;
  const x = chunk.x + normal[0];
  const y = chunk.y + normal[1];
  const z = chunk.z + normal[2];
  const style = chunk.inside(x, y, z);
  return style === 0 && blockInFront === lamp ? chunk.inside(x, y - 1, z) : style;
}
