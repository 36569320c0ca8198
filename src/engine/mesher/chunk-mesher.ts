// Turns one chunk of the World into packed vertices and a list of props. All 4096 chunks pass through here before play
// starts, so the walk over the cells throws out air and buried cells first; each cell that is left goes to the one
// emitter for its kind of block.
import { blockIds } from "../../core/blocks/registry";
import {
  blockCross,
  blockHidden,
  blockLiquid,
  blockModelIndex,
  blockOpaque,
  blockTable,
} from "../../core/blocks/tables";
import type { World } from "../../core/world/world";
import { blockPropFor } from "../props/block-prop";
import { lampFixtures } from "../props/lamps";
import { Spot } from "../props/spot";
import type { ChunkMeshData } from "./chunk-mesh-data";
import { ChunkWindow, hidingCell, shapedCell, stepY, stepZ, treeCell, windowCell, windowColumn } from "./chunk-window";
import { emitCube, emitWater } from "./cubes";
import { emitLeafCards, emitPineBoughs, emitPineLeader } from "./foliage";
import { emitGround } from "./ground-faces";
import { PlantMesher } from "./plants";

const { air, crate, lamp, pine_leaves: pineLeaves, pine_log: pineLog } = blockIds;

/** How far cards and boughs reach beyond their cell. */
const foliageReach = 5;

const carded = blockTable((def) => def.tCard >= 0);
const sideSteps = [1, -1, stepZ, -stepZ];

/** The result owns its arrays. Calls share their working memory, so they must not overlap. */
export function meshChunk(world: World, cx: number, cz: number): ChunkMeshData {
  const mesh = meshChunkInPlace(world, cx, cz);
  return { ...mesh, opaque: mesh.opaque.slice(), water: mesh.water.slice() };
}

/**
 * For a caller that uploads the vertices at once: they are views that the next call overwrites. Over the whole valley
 * this spares 200 MB of copies, a quarter of the time.
 */
export function meshChunkInPlace(world: World, cx: number, cz: number): ChunkMeshData {
  return new ChunkMesher(new ChunkWindow(world, cx, cz)).mesh();
}

class ChunkMesher {
  private readonly chunk: ChunkWindow;
  private readonly plants: PlantMesher;
  private readonly props: number[] = [];
  private hasFoliage = false;

  constructor(chunk: ChunkWindow) {
    this.chunk = chunk;
    this.plants = new PlantMesher(chunk);
  }

  mesh(): ChunkMeshData {
    const { chunk, props } = this;
    for (let y = chunk.bottom; y <= chunk.top; y++) this.meshLayer(y);
    chunk.trees.release();
    return {
      opaque: chunk.opaque.out(),
      water: chunk.water.out(),
      hasBuildings: chunk.hasBuildings,
      maxY: Math.ceil(chunk.highest),
      props: props.length > 0 ? Float32Array.from(props) : null,
      grassy: this.plants.grassy,
      foliagePad: this.hasFoliage ? foliageReach : 0,
    };
  }

  private meshLayer(y: number): void {
    const { chunk } = this;
    const { blocks, roles, plainBelow, width, depth } = chunk;
    const layer = windowCell(0, y);
    chunk.y = y;
    for (let localZ = 0; localZ < depth; localZ++) {
      for (let localX = 0, column = windowColumn(0, localZ); localX < width; localX++, column++) {
        const cell = layer + column;
        const block = blocks[cell];
        if (block === air || (y < plainBelow[column] && isBuried(roles, cell))) continue;
        chunk.x = chunk.x0 + localX;
        chunk.z = chunk.z0 + localZ;
        chunk.column = column;
        chunk.cell = cell;
        this.meshCell(block, roles[cell]);
      }
    }
  }

  private meshCell(block: number, role: number): void {
    const { chunk } = this;
    if (role === shapedCell || blockHidden[block]) return;
    if (role === treeCell) {
      if (block === pineLog) emitPineLeader(chunk);
    } else if (role === hidingCell) {
      if (chunk.y === chunk.smoothBase[chunk.column]) emitGround(chunk);
      emitCube(chunk, block);
    } else if (blockModelIndex[block] > 0) {
      this.addProp(block);
    } else if (blockCross[block]) {
      this.plants.emit(block);
    } else if (blockLiquid[block]) {
      emitWater(chunk);
    } else if (block === pineLeaves) {
      this.hasFoliage = true;
      emitPineBoughs(chunk);
    } else if (carded[block]) {
      this.hasFoliage = true;
      emitLeafCards(chunk, block);
    } else if (block === lamp) {
      this.meshLamp();
    } else {
      emitCube(chunk, block);
    }
  }

  private addProp(block: number): void {
    const { get, inside, x, y, z } = this.chunk;
    // A crate in a room is furniture: it is neither stacked nor planted.
    const isFurniture = block === crate && inside(x, y, z) > 0;
    const state = isFurniture ? new Spot(get, x, y, z).scatteredTurn(y) : blockPropFor(get, x, y, z, block);
    if (typeof state === "number") this.props.push(x, y, z, blockModelIndex[block], state, 0);
    else if (state) this.props.push(x, y, z, state[0], state[1], state[2] ?? 0);
  }

  private meshLamp(): void {
    const { chunk } = this;
    const fixtures = lampFixtures(chunk.get, chunk.inside, chunk.x, chunk.y, chunk.z);
    if (!fixtures) {
      emitCube(chunk, lamp);
      return;
    }
    for (const prop of fixtures.props) this.props.push(...prop, 0);
    if (!fixtures.slab) return;
    const material = sideSteps.map((step) => chunk.blocks[chunk.cell + step]).find((block) => blockOpaque[block]);
    emitCube(chunk, material ?? lamp, true);
  }
}

/** Whether a cell and all six around it hide faces. */
function isBuried(roles: Uint8Array, cell: number): boolean {
  const around = roles[cell + 1] & roles[cell - 1] & roles[cell + stepZ] & roles[cell - stepZ];
  return (roles[cell] & around & roles[cell + stepY] & roles[cell - stepY]) === hidingCell;
}
