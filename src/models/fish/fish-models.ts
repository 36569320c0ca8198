// The page's cache of fish models. A wish becomes a job in a queue, the first job is built for a few milliseconds a
// frame, and the mesh goes to whoever asked and to the GPU. Until then, and where no model comes, a box fish stands in.

import type {
  FishLod,
  FishLooks,
  FishMesh,
  FishMeshCallback,
  FishModelsApi,
  FishUploads,
  WantOptions,
} from "../../api/fish-models";
import type { FishColours, FishShape } from "../../core/fish/species-types";
import type { MeshData } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import { boxFishModel } from "./box-fish";
import { longestUnused } from "./longest-unused";
import { fishModelKey, fishModelSteps } from "./looks";
import type { SpeciesModel } from "./recipes/recipe";
import { speciesModels } from "./registry";

interface FishModelJob {
  key: string;
  id: string;
  lod: FishLod;
  steps: Generator<void, FishMesh>;
  /** A job that has begun is never moved in the queue. */
  started: boolean;
  callbacks: FishMeshCallback[];
  /** Its mesh is to be uploaded. */
  gpu: boolean;
}

const recentMeshesKept = 3;
/** A model that was drawn within so many milliseconds is never dropped. */
const inUseMs = 2000;

export class FishModels implements FishModelsApi {
  /** Only the first one is worked on. */
  readonly jobs: FishModelJob[] = [];
  /** The uploaded models, each with the time when it was last drawn. */
  readonly gpu = new Map<string, { used: number; tris: number }>();
  /** Finished, and waiting for the next frame that draws a fish. */
  readonly pending = new Map<string, FishMesh>();
  /** These are never tried again. */
  readonly failed = new Set<string>();
  /** The last near meshes, oldest first: the catch card wants the one that was just on the line. */
  readonly recent = new Map<string, FishMesh>();
  /** The triangles that the uploaded models may have together. */
  cap = 180_000;
  private uploadedTris = 0;

  constructor(private readonly recipes: ReadonlyMap<string, SpeciesModel> = speciesModels) {}

  want(
    id: string,
    looks: FishLooks = {},
    callback?: FishMeshCallback | null,
    options: WantOptions = {},
  ): string | null {
    const { gpu = false, front = false } = options;
    const key = fishModelKey(id, looks);
    const recipe = this.recipes.get(id)?.build;
    if (!recipe || this.failed.has(key)) return null;

    const mesh = this.recent.get(key) ?? this.pending.get(key);
    if (mesh) {
      if (gpu && !this.gpu.has(key)) this.pending.set(key, mesh);
      callback?.(mesh, key);
      return key;
    }
    if (!callback && this.gpu.has(key)) return key;

    let job = this.jobs.find((queued) => queued.key === key);
    if (!job) {
      const steps = fishModelSteps(recipe, { ...looks });
      job = { key, id, lod: looks.lod ?? "hi", steps, started: false, callbacks: [], gpu };
      this.jobs.push(job);
    }
    if (front && !job.started) {
      this.dequeue(job);
      this.jobs.unshift(job);
    }
    if (callback) job.callbacks.push(callback);
    job.gpu ||= gpu;
    return key;
  }

  /** The last step may overrun the budget. */
  update(budgetMs = 6): void {
    if (this.jobs.length === 0) return;
    const start = performance.now();
    do this.step(this.jobs[0]);
    while (this.jobs.length > 0 && performance.now() - start < budgetMs);
  }

  /** Uploads what is finished, and drops the longest unused models while there are too many triangles. */
  flush(ents: FishUploads): void {
    if (this.pending.size > 0) {
      for (const [key, mesh] of this.pending) {
        this.drop(ents, key);
        uploadFish(ents, key, mesh);
        this.gpu.set(key, { used: performance.now(), tris: mesh.tris });
        this.uploadedTris += mesh.tris;
      }
      this.pending.clear();
    }
    while (this.uploadedTris > this.cap) {
      const idle = longestUnused(this.gpu, performance.now() - inUseMs);
      if (idle === null) return;
      this.drop(ents, idle);
    }
  }

  model(ents: FishUploads, id: string, looks: FishLooks, shape: FishShape, colours: FishColours): string {
    this.flush(ents);
    const key = fishModelKey(id, looks);
    const uploaded = this.gpu.get(key);
    if (uploaded && ents.models.has(key)) {
      uploaded.used = performance.now();
      return key;
    }
    if (uploaded) this.drop(ents, key);
    this.want(id, looks, null, { gpu: true, front: true });
    const placeholder = `fk_sp_${id}`;
    if (!ents.models.has(placeholder)) uploadFish(ents, placeholder, boxFishModel(shape, colours));
    return placeholder;
  }

  private step(job: FishModelJob): void {
    try {
      job.started = true;
      const step = job.steps.next();
      if (step.done) this.deliver(job, step.value);
    } catch (error) {
      console.warn("fish model failed:", job.id, error);
      this.dequeue(job);
      this.failed.add(job.key);
    }
  }

  private deliver(job: FishModelJob, mesh: FishMesh): void {
    this.dequeue(job);
    if (job.gpu) this.pending.set(job.key, mesh);
    if (job.lod === "hi") this.recent.set(job.key, mesh);
    const [oldest] = this.recent.keys();
    if (this.recent.size > recentMeshesKept) this.recent.delete(oldest);
    for (const callback of job.callbacks) callback(mesh, job.key);
  }

  private dequeue(job: FishModelJob): void {
    const place = this.jobs.indexOf(job);
    if (place >= 0) this.jobs.splice(place, 1);
  }

  private drop(ents: FishUploads, key: string): void {
    this.uploadedTris -= this.gpu.get(key)?.tris ?? 0;
    this.gpu.delete(key);
    ents.drop(key);
  }
}

function uploadFish(ents: FishUploads, name: string, mesh: MeshData & { mouth: Vec3 }): void {
  const model = ents.upload(mesh);
  model.fishingMouth = mesh.mouth;
  ents.models.set(name, model);
}
