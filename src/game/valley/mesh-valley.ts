// Meshing a whole valley while the loading screen stands. Workers do most of it; what they leave is done here, with the
// same result, so a machine without them is only slower.

import type { FarMesh } from "../../api/renderer";
import { chunkSize } from "../../core/world/world";
import type { Progress } from "../screens/loading-screen";
import type { GameContext } from "../state";
import type { BandCrew } from "./workers/band-crew";
import { bandRows } from "./workers/band-meshes";

const chunkRowsPerBand = bandRows / chunkSize;
const loadingLodBudget = { timeMs: 8, maxWork: 2048, maxUploads: 4, maxUploadBytes: 4 * 1024 * 1024 };

export async function meshChunks({ world, renderer }: GameContext, crew: BandCrew, progress: Progress): Promise<void> {
  renderer.initNearLod(world);
  for (let band = 0; band * chunkRowsPerBand < world.CZ; band++) {
    const meshes = await crew.next();
    const firstRow = band * chunkRowsPerBand;
    for (let cz = firstRow; cz < Math.min(world.CZ, firstRow + chunkRowsPerBand); cz++) {
      for (let cx = 0; cx < world.CX; cx++) {
        renderer.buildChunk(world, cx, cz, meshes?.chunks[cx + world.CX * (cz - firstRow)]);
      }
    }
    for (const [tx, tile] of meshes?.tiles.entries() ?? []) renderer.setNearLodTile(tx, band, tile);
    await progress(0.5 + (0.35 * firstRow) / world.CZ, "Meshing terrain…");
  }
  world.dirty.fill(0);
}

export async function meshDistance(
  { world, renderer }: GameContext,
  horizon: Promise<FarMesh>,
  progress: Progress,
): Promise<void> {
  await progress(0.87, "Raising distant mountains…");
  renderer.setFarMesh(await horizon);
  while (renderer.updateNearLod(world, loadingLodBudget).pending > 0 && renderer.nearLod) {
    const { completedTiles, tilesX, tilesZ } = renderer.nearLod;
    await progress(0.88 + (0.08 * completedTiles) / (tilesX * tilesZ), "Meshing distant terrain…");
  }
}
