// The faces of blocks that are drawn as cubes, and those of water.
import { alwaysLitFlag, nightLitFlag } from "../../core/blocks/flags";
import { blockIds } from "../../core/blocks/registry";
import { glassBlocks, naturalGroundBlocks } from "../../core/blocks/sets";
import {
  blockCutout,
  blockLiquid,
  blockOpaque,
  blockTable,
  buildingMaterial,
  woolBlocks,
} from "../../core/blocks/tables";
import { waterSurfaceOffset } from "../../core/world/surface";
import { type ChunkWindow, faceSteps, hidingCell, stepY, windowStep } from "./chunk-window";
import { interiorWallInfo, rugInfo, styleInFront, windowFrameInfo } from "./face-info";
import { cornerX, cornerY, cornerZ, faceTable, isSideFace, perFaceCorner, topFace } from "./face-table";
import { emitGroundLip, emitSurfaceSkirt, groundAtFaceCorner, pushSideCorner } from "./ground-faces";
import { type PackedVertexBuffer, unshaded, waterFaceFlag, waterTopDropFlag } from "./packed-vertex";

const { ice, water } = blockIds;

/** The shade byte that marks a window pane. */
const paneShade = 255;

/** By face, then by block. */
const faceTiles = faceTable.map((_face, face) =>
  blockTable((def) => (isSideFace(face) ? def.tSide : face === topFace ? def.tTop : def.tBottom)),
);
const faceFlags = faceTable.map((_face, face) =>
  blockTable((def) => def.flags | ((isSideFace(face) ? def.sideFlags : face === topFace ? def.topFlags : 0) ?? 0)),
);

/** From the cell in front of a face to the two cells that touch a corner's edges. */
const besideCornerU = perFaceCorner(({ u }, alongU) => (alongU ? 1 : -1) * windowStep(u));
const besideCornerV = perFaceCorner(({ v }, _alongU, alongV) => (alongV ? 1 : -1) * windowStep(v));

const occlusion = new Uint8Array(4);

/** Draws the present cell as a cube. `look` is the block whose tiles it wears: its own, but for a lamp in a slab. */
export function emitCube(chunk: ChunkWindow, look: number, lampSlab = false): void {
  const { blocks, roles, smoothBase, cell, column, y } = chunk;
  const block = blocks[cell];
  const base = smoothBase[column];
  const isGround = y === base || (y < base && naturalGroundBlocks[block] === 1);
  const takesStyle =
    chunk.nearRooms && (lampSlab || buildingMaterial[look] === 1) && chunk.inside(chunk.x, y, chunk.z) === 0;

  for (let face = 0; face < 6; face++) {
    const front = cell + faceSteps[face];
    const blockInFront = blocks[front];
    const facesBank = isSideFace(face) && smoothBase[column + faceSteps[face]] >= 0;
    if (isGround) {
      if (facesBank || (face === topFace && y === base)) continue;
    } else if (facesBank && blockOpaque[block] && blockOpaque[blockInFront]) {
      // A skirt between two cells of lake ice would reach down to the bed, and show as a seam on top.
      if (block === ice && blockInFront === ice) continue;
      if (takesStyle && styleInFront(chunk, face, blockInFront) > 0) continue;
      emitSurfaceSkirt(chunk, chunk.opaque, face, y + 1, faceTiles[face][look], faceFlags[face][look]);
      continue;
    }
    // Under y = 0 the window holds stone, so the world's floor is hidden too.
    if (roles[front] === hidingCell || (blockInFront === block && (lampSlab || blockCutout[block]))) continue;

    if (glassBlocks[block] && isSideFace(face)) emitWindow(chunk, face, block);
    else emitFace(chunk, face, look, takesStyle ? styleInFront(chunk, face, blockInFront) : 0, isGround);
  }
}

function emitFace(chunk: ChunkWindow, face: number, look: number, style: number, isGround: boolean): void {
  const { opaque } = chunk;
  const block = chunk.blocks[chunk.cell];
  const tile = faceTiles[face][look];
  let flags = faceFlags[face][look];
  let info = 0;
  if (style > 0) {
    chunk.hasBuildings = true;
    flags &= ~(nightLitFlag | alwaysLitFlag);
    if (isSideFace(face)) info = interiorWallInfo(chunk, face);
    else if (face === topFace && woolBlocks[block]) info = rugInfo(chunk);
  }

  for (let corner = 0; corner < 4; corner++) {
    occlusion[corner] = blockCutout[block] ? unshaded : cornerOcclusion(chunk, face, corner);
  }
  // The quad is split along its lighter diagonal, so that a dark corner stays a corner.
  const first = occlusion[0] + occlusion[2] < occlusion[1] + occlusion[3] ? 1 : 0;
  const endsAtGround = isGround && isSideFace(face);
  opaque.ensure(4);
  for (let i = 0; i < 4; i++) {
    const corner = (first + i) & 3;
    if (endsAtGround) {
      const height = Math.min(chunk.y + cornerY[4 * face + corner], groundAtFaceCorner(chunk, face, corner));
      pushSideCorner(chunk, opaque, face, corner, height, tile, flags);
    } else {
      pushCorner(chunk, opaque, face, corner, tile, occlusion[corner] + 4 * info, style, flags);
    }
  }
  if (endsAtGround && chunk.y === chunk.smoothBase[chunk.column]) emitGroundLip(chunk, face, tile, flags);
}

function cornerOcclusion({ roles, cell }: ChunkWindow, face: number, corner: number): number {
  const front = cell + faceSteps[face];
  const stepU = besideCornerU[4 * face + corner];
  const stepV = besideCornerV[4 * face + corner];
  const sides = (roles[front + stepU] & hidingCell) + (roles[front + stepV] & hidingCell);
  return sides === 2 ? 0 : unshaded - sides - (roles[front + stepU + stepV] & hidingCell);
}

/** The frame goes with the opaque faces, and the pane with the water. */
function emitWindow(chunk: ChunkWindow, face: number, block: number): void {
  const tile = faceTiles[face][block];
  const flags = faceFlags[face][block];
  const frameShade = unshaded + 4 * windowFrameInfo(chunk, face);
  const style = styleInFront(chunk, face);
  chunk.hasBuildings = true;
  chunk.opaque.ensure(4);
  chunk.water.ensure(4);
  for (let corner = 0; corner < 4; corner++) {
    pushCorner(chunk, chunk.opaque, face, corner, tile, frameShade, style, flags);
    pushCorner(chunk, chunk.water, face, corner, tile, paneShade, 0, flags);
  }
}

/** Draws the faces of the present water cell that the smooth ground's water leaves to it. */
export function emitWater(chunk: ChunkWindow): void {
  const { blocks, smoothBase, cell, column, y } = chunk;
  const smoothWater = chunk.smoothWater[column] === 1;
  const atSurface = !blockLiquid[blocks[cell + stepY]];
  const tile = faceTiles[topFace][water];

  for (let face = 0; face < 6; face++) {
    const blockInFront = blocks[cell + faceSteps[face]];
    if (blockLiquid[blockInFront] || (smoothWater && !isSideFace(face))) continue;
    if (isSideFace(face) && smoothBase[column + faceSteps[face]] >= 0) {
      const top = y + (atSurface ? waterSurfaceOffset : 1);
      if (!smoothWater) emitSurfaceSkirt(chunk, chunk.water, face, top, tile, waterFaceFlag);
      continue;
    }
    // The surface lies below the cell's top, so it shows even under an opaque block.
    if (face !== topFace && blockOpaque[blockInFront]) continue;
    chunk.water.ensure(4);
    for (let corner = 0; corner < 4; corner++) {
      const lowered = atSurface && cornerY[4 * face + corner] === 1;
      pushCorner(chunk, chunk.water, face, corner, tile, unshaded, 0, waterFaceFlag | (lowered ? waterTopDropFlag : 0));
    }
  }
}

function pushCorner(
  chunk: ChunkWindow,
  buffer: PackedVertexBuffer,
  face: number,
  corner: number,
  tile: number,
  shade: number,
  style: number,
  flags: number,
): void {
  const at = 4 * face + corner;
  const x = chunk.x - chunk.x0 + cornerX[at];
  const z = chunk.z - chunk.z0 + cornerZ[at];
  buffer.push(x, chunk.y + cornerY[at], z, face, tile, shade, corner + 4 * style, flags);
}
