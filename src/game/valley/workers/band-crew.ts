// The workers that mesh a valley before play starts. They take its bands in turn, and each has one at a time, so that
// only a few copies and a few bands' meshes ever stand in memory.
import { clamp } from "../../../core/math";
import { JobWorker } from "../../../core/worker-job";
import { type Band, bandBuffers, cutBands } from "../../../core/world/band";
import type { World } from "../../../core/world/world";
import { type BandMeshes, bandOrder, bandRows, type meshBand } from "./band-meshes";
import bandWorker from "./band-worker?worker";

/** The page's thread cannot upload the meshes of more. */
const mostWorkers = 4;

export class BandCrew {
  /** One core stays with the page. */
  private readonly workers = Array.from(
    { length: clamp((navigator.hardwareConcurrency || 1) - 1, 0, mostWorkers) },
    () => new JobWorker<typeof meshBand>(bandWorker),
  ).filter((worker) => worker.isOpen);
  private readonly underWay: { worker: JobWorker<typeof meshBand>; meshes: Promise<BandMeshes | null> }[] = [];
  private bands: Iterator<Band, undefined> | null = null;

  /** Nothing may write to the world until the last band has been taken. */
  start(world: World): void {
    this.bands = cutBands(world, bandRows);
    for (const worker of this.workers) this.handOut(worker);
  }

  /** The next band's meshes, from north to south. Null when no worker could make them. */
  async next(): Promise<BandMeshes | null> {
    const job = this.underWay.shift();
    if (!job) return null;
    const meshes = await job.meshes;
    this.handOut(job.worker);
    return meshes;
  }

  close(): void {
    for (const worker of this.workers) worker.close();
  }

  private handOut(worker: JobWorker<typeof meshBand>): void {
    const band = this.bands?.next().value;
    if (band) this.underWay.push({ worker, meshes: worker.run(bandOrder(band), bandBuffers(band)) });
  }
}
