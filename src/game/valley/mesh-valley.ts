// Meshing a whole valley while the loading screen stands: its chunks, the land around it, and its distant tiles.
// Only the land around it goes to a worker. Copying the blocks to workers, and warming each of them up, takes longer
// than meshing them here.

import type { FarMesh } from "../../api/renderer";
import type { Progress } from "../screens/loading-screen";
import type { GameContext } from "../state";
import { startHorizon } from "./workers/start-jobs";

const loadingLodBudget = { timeMs: 8, maxWork: 2048, maxUploads: 4, maxUploadBytes: 4 * 1024 * 1024 };

export async function meshValley(game: GameContext, progress: Progress): Promise<void> {
  const horizon = startHorizon(game.seed, game.world);
  await meshChunks(game, progress);
  await meshDistance(game, horizon, progress);
}

async function meshChunks({ world, renderer }: GameContext, progress: Progress): Promise<void> {
  await progress(0.5, "Meshing terrain…");
  for (let cz = 0; cz < world.CZ; cz++) {
    renderer.buildChunkRow(world, cz);
    if (cz % 3 === 0) await progress(0.5 + (0.35 * cz) / world.CZ, "Meshing terrain…");
  }
  world.dirty.fill(0);
}

async function meshDistance(
  { world, renderer }: GameContext,
  horizon: Promise<FarMesh>,
  progress: Progress,
): Promise<void> {
  await progress(0.87, "Raising distant mountains…");
  renderer.setFarMesh(await horizon);
  renderer.initNearLod(world);
  while (renderer.updateNearLod(world, loadingLodBudget).pending > 0 && renderer.nearLod) {
    const { completedTiles, tilesX, tilesZ } = renderer.nearLod;
    await progress(0.88 + (0.08 * completedTiles) / (tilesX * tilesZ), "Meshing distant terrain…");
  }
}
