// The crop models that the gardens need. One takes longer to build than a frame lasts, and a street needs dozens at
// once, so a worker builds them one after another.
import type { EntitiesApi } from "../../api/entities";
import { freeResult } from "../../core/free-result";
import type { MeshData } from "../../core/model-mesh";
import { JobWorker } from "../../core/worker-job";
import { cropModels } from "../../models/crops/crop-models";
import type { buildCropMesh } from "./crop-mesh-job";
import workerSource from "./crop-mesh-worker?worker";

export class GardenModels {
  private readonly wanted = new Set<string>();
  /** Only from the first order on: the crowd that rehearses has gardens too, but never needs a model. */
  private worker: JobWorker<typeof buildCropMesh> | null = null;
  /** Without a mesh where the worker could not build it. */
  private arrived: { name: string; mesh: MeshData | null } | null = null;
  private working = false;

  constructor(private readonly ents: EntitiesApi) {}

  /** Whether a model can be drawn now. One that cannot is ordered. */
  has(name: string): boolean {
    if (this.ents.models.has(name)) return true;
    this.wanted.add(name);
    return false;
  }

  /** Once a frame. */
  update(): void {
    if (this.arrived) {
      const { name, mesh } = this.arrived;
      this.ents.ensure(name, mesh ? () => mesh : cropModels[name]);
      this.wanted.delete(name);
      if (mesh) freeResult(mesh);
      this.arrived = null;
    }
    if (this.working || this.wanted.size === 0) return;
    const [name] = this.wanted;
    void this.order(name);
  }

  private async order(name: string): Promise<void> {
    this.working = true;
    this.worker ??= new JobWorker(workerSource);
    this.arrived = { name, mesh: await this.worker.run(name) };
    this.working = false;
  }
}
