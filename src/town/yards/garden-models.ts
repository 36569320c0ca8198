// The crop models that the gardens need. One takes longer to build than a frame lasts, and a street needs dozens at
// once, so a worker builds them a few at a time and each frame takes in one.
import type { EntitiesApi } from "../../api/entities";
import type { MeshData } from "../../core/model-mesh";
import { runJob } from "../../core/worker-job";
import { cropModels } from "../../models/crops/crop-models";
import type { buildCropMeshes } from "./crop-mesh-job";
import workerSource from "./crop-mesh-worker?worker";

const batchSize = 6;

export class GardenModels {
  private readonly wanted = new Set<string>();
  private readonly arrived: { name: string; build: () => MeshData }[] = [];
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
    const next = this.arrived.pop();
    if (next) {
      this.ents.ensure(next.name, next.build);
      this.wanted.delete(next.name);
    } else if (this.wanted.size > 0 && !this.working) {
      void this.order([...this.wanted].slice(0, batchSize));
    }
  }

  private async order(names: readonly string[]): Promise<void> {
    this.working = true;
    const built = await runJob<typeof buildCropMeshes>(workerSource, names);
    for (const [index, name] of names.entries()) {
      this.arrived.push({ name, build: built ? () => built.meshes[index] : cropModels[name] });
    }
    this.working = false;
  }
}
