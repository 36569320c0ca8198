// The chunks and the distant tiles of one band of the valley, from nothing but what can be sent to a worker.
import type { ChunkMeshData, FarMesh } from "../../../api/renderer";
import { fieldBuffers } from "../../../core/worker-job";
import { type Band, BandWorld } from "../../../core/world/band";
import { chunkSize } from "../../../core/world/world";
import { LodTileJob, lodTileSize } from "../../../engine/far/lod-tile";
import { meshChunk } from "../../../engine/mesher/chunk-mesher";
import { setFlowerDetail, setGrassDensity, setPlantCardDensity, vegetationDetail } from "../../../engine/mesher/detail";
import { foliageDetail } from "../../../engine/seasons/seasons";

/** A band is one row of distant tiles. */
export const bandRows = lodTileSize;

export interface BandMeshes {
  /** Row by row; null for a chunk with a prop that looked beyond the band. */
  chunks: (ChunkMeshData | null)[];
  tiles: FarMesh[];
}

/** The band, and the settings of this thread's mesher. */
export function bandOrder(band: Band) {
  return { band, detail: { ...vegetationDetail }, foliageLevel: foliageDetail.level };
}

export function meshBand({ band, detail, foliageLevel }: ReturnType<typeof bandOrder>): BandMeshes {
  setGrassDensity(detail.grassDensity);
  setPlantCardDensity(detail.plantCardDensity);
  setFlowerDetail(detail.flowerDetail);
  foliageDetail.level = foliageLevel;

  const world = new BandWorld(band);
  const meshes: BandMeshes = { chunks: [], tiles: [] };
  for (let cz = band.z0 / chunkSize; cz * chunkSize < band.z1; cz++) {
    for (let cx = 0; cx < world.CX; cx++) {
      world.strayed = false;
      const mesh = meshChunk(world, cx, cz);
      meshes.chunks.push(world.strayed ? null : mesh);
    }
  }
  for (let tx = 0; tx * lodTileSize < world.W; tx++) {
    meshes.tiles.push(new LodTileJob(world, tx, band.z0 / lodTileSize).finish());
  }
  return meshes;
}

export function meshBuffers({ chunks, tiles }: BandMeshes): ArrayBufferLike[] {
  return [...chunks, ...tiles].flatMap((mesh) => (mesh ? fieldBuffers(mesh) : []));
}
