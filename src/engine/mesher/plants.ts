// Plants that stand on the ground: grass blades, flowers, and two crossed planes for all the rest.

import { leafyFlag, swayFlag } from "../../core/blocks/flags";
import { blockDefs, blockIds } from "../../core/blocks/registry";
import { roundedFlowerBlocks, thinnedPlants } from "../../core/blocks/sets";
import { blockTable } from "../../core/blocks/tables";
import { plantHash } from "../../core/hash";
import { isPaintedRoad } from "../../core/world/painted-road";
import { naturalSurfaceHeight } from "../../core/world/surface";
import { plantLeafKey } from "../seasons/seasons";
import { type ChunkWindow, stepY } from "./chunk-window";
import { vegetationDetail } from "./detail";
import { emitFlower } from "./flowers";
import { bladeCounts, emitGrassBlades, type RootHeight } from "./grass-blades";
import { stackedPlantFlag, unshaded, vertexCodes } from "./packed-vertex";

const tallGrass = blockIds.tall_grass;
const turfTile = blockDefs[blockIds.grass].tTop;
const swayingPlants = blockTable((def) => def.cross && (def.flags & swayFlag) !== 0);

const bladeHeight = 1;
const flowerHeight = 0.75;

/**
 * The x, top (0 or 1) and z of sixteen vertices: each plane from the front and from the back, with the ends swapped so
 * that the tile reads the same way from both sides.
 */
// biome-ignore format: table
const crossedPlanes = Uint8Array.of(
  0, 0, 0,  1, 0, 1,  1, 1, 1,  0, 1, 0,
  1, 0, 1,  0, 0, 0,  0, 1, 0,  1, 1, 1,
  1, 0, 0,  0, 0, 1,  0, 1, 1,  1, 1, 0,
  0, 0, 1,  1, 0, 0,  1, 1, 0,  0, 1, 1,
);

/** Draws the plants of one chunk. */
export class PlantMesher {
  /** The chunk holds plants that the density setting thins. */
  grassy = false;
  private readonly chunk: ChunkWindow;
  private readonly bladeRoot: RootHeight = (x, z) => this.rootAt(x, z, bladeHeight);
  private readonly flowerRoot: RootHeight = (x, z) => this.rootAt(x, z, flowerHeight);

  constructor(chunk: ChunkWindow) {
    this.chunk = chunk;
  }

  /** Draws the plant in the present cell. */
  emit(block: number): void {
    const { opaque, x, y, z, x0, z0 } = this.chunk;
    if (thinnedPlants[block]) {
      if (isPaintedRoad(this.chunk.world, x, z)) return;
      this.grassy = true;
      if ((plantHash(7 * x + 3, 13 * z + y) & 1023) >= vegetationDetail.plantCardDensity * 1024) return;
    }
    const { flags } = blockDefs[block];
    if (block === tallGrass) {
      const profile = plantHash(x, z) % bladeCounts.length;
      emitGrassBlades(opaque, x - x0, y, z - z0, x, z, turfTile, flags, profile, this.bladeRoot);
    } else if (roundedFlowerBlocks[block]) {
      emitFlower(opaque, x - x0, y, z - z0, x, z, block, flags, this.flowerRoot);
    } else {
      this.emitCrossedPlanes(block);
    }
  }

  private emitCrossedPlanes(block: number): void {
    const { chunk } = this;
    const { opaque, x, y, z } = chunk;
    const { flags, tVar, tSide } = blockDefs[block];
    const tile = tVar ? tVar[plantHash(x, z) % tVar.length] : tSide;
    const stacked = swayingPlants[block] && swayingPlants[chunk.blocks[chunk.cell - stepY]];
    const planeFlags = stacked ? flags | stackedPlantFlag : flags;
    const shade = flags & leafyFlag ? unshaded + 4 * plantLeafKey(x, z, block) : unshaded;

    const root = this.rootAt(x + 0.5, z + 0.5, 0);
    const thirtySeconds = Math.min(8191, Math.round(root * 32));
    const whole = thirtySeconds >> 5;
    chunk.reach(thirtySeconds / 32 + 1);
    // Off a whole level all vertices carry the same y, and the shader adds the fraction and the plant's height.
    const raised = root !== y || whole >= 255;
    const code = raised ? vertexCodes.raisedPlant + (thirtySeconds & 31) : vertexCodes.crossedPlant;

    opaque.ensure(16);
    for (let vertex = 0, at = 0; vertex < 16; vertex++, at += 3) {
      const localX = x - chunk.x0 + crossedPlanes[at];
      const localZ = z - chunk.z0 + crossedPlanes[at + 2];
      const level = raised ? whole : whole + crossedPlanes[at + 1];
      opaque.push(localX, level, localZ, code, tile, shade, vertex & 3, planeFlags);
    }
  }

  /** Where the present cell's plant takes root at a point: on the smooth ground, if that is what it stands on. */
  private rootAt(x: number, z: number, plantHeight: number): number {
    const { chunk } = this;
    const onGround = chunk.smoothBase[chunk.column] === chunk.y - 1;
    const root = onGround ? (naturalSurfaceHeight(chunk.world, x, z) ?? chunk.y) : chunk.y;
    chunk.reach(root + plantHeight);
    return root;
  }
}
