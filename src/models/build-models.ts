// Has the registered models built on another thread, since single ones take longer than a frame lasts.
import type { EntitiesApi } from "../api/entities";
import type { MeshData } from "../core/model-mesh";
import { JobWorker } from "../core/worker-job";
import workerSource from "./model-worker?worker";

/** Resolves when all have arrived. Where there are no workers, the page builds them itself, little by little. */
export async function buildModelsAside(ents: Pick<EntitiesApi, "buildElsewhere">): Promise<void> {
  const worker = new JobWorker<(name: string) => MeshData>(workerSource);
  await ents.buildElsewhere((name) => worker.run(name));
  worker.close();
}
