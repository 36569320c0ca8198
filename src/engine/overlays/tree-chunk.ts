// One chunk's tree mesh while it is cached: the pages that are drawn, and the job that builds the next ones.
// The old pages stay on screen until a job has finished, so a change of detail never leaves a gap.

import type { GpuModel } from "../../api/entities";
import type { NaturalTreeCell } from "../../core/world/overlay-types";
import type { World } from "../../core/world/world";
import { ChunkModel, type ModelSink } from "./chunk-model";
import { emitTreeCell, type RingSides } from "./tree-mesh";

/** What a frame may still spend on building. */
export interface BuildAllowance {
  cells: number;
  uploads: number;
}

/** An uploaded piece of the mesh. */
interface TreePage {
  name: string;
  model: GpuModel;
}

interface TreeBuildJob {
  lod: RingSides;
  /** Tells its pages' names from those of the pages that it replaces. */
  generation: number;
  cells: NaturalTreeCell[];
  next: number;
  pages: TreePage[];
  /** The page being filled. */
  model: ChunkModel;
}

export class TreeChunkEntry {
  readonly world: World;
  readonly chunk: number;
  /** The revision of the chunk's trees that it shows. */
  readonly rev: number;
  /** The ring sides of `pages`. */
  lod: RingSides;
  pages: TreePage[] = [];
  job: TreeBuildJob | null = null;
  /** The last frame in which it was selected. */
  lastVisible = 0;
  /** A build has finished. */
  complete = false;
  /** All that it holds on the GPU. */
  vertices = 0;

  constructor(world: World, chunk: number, rev: number, lod: RingSides) {
    this.world = world;
    this.chunk = chunk;
    this.rev = rev;
    this.lod = lod;
  }

  /** Whether there is nothing left to build at these sides. */
  isSettled(sides: RingSides): boolean {
    return this.complete && !this.job && this.lod === sides;
  }

  startJob(lod: RingSides, generation: number, cells: NaturalTreeCell[]): void {
    this.job = { lod, generation, cells, next: 0, pages: [], model: new ChunkModel(this.world, this.chunk) };
  }

  /** Builds on, up to the end of one page, and takes what that costs from the allowance. */
  advanceJob(ents: ModelSink, allowance: BuildAllowance, pageVertices: number): void {
    const { job } = this;
    if (!job || allowance.uploads <= 0) return;
    const isPageDone = () => job.next === job.cells.length || job.model.vertices >= pageVertices;
    for (; allowance.cells > 0 && !isPageDone(); allowance.cells--) {
      emitTreeCell(job.model, this.world, job.cells[job.next++], job.lod);
    }
    if (!isPageDone()) return;
    if (job.model.vertices > 0) {
      const name = `natural_tree_${this.chunk}_${job.generation}_${job.pages.length}`;
      job.pages.push({ name, model: job.model.register(ents, name) });
      this.vertices += job.model.vertices;
      job.model = new ChunkModel(this.world, this.chunk);
      allowance.uploads--;
    }
    if (job.next < job.cells.length) return;
    this.dropPages(ents, this.pages);
    this.pages = job.pages;
    this.lod = job.lod;
    this.complete = true;
    this.job = null;
  }

  cancelJob(ents: ModelSink): void {
    if (this.job) this.dropPages(ents, this.job.pages);
    this.job = null;
  }

  /** Draws its pages, or what the first job has built so far, and gives their vertices. */
  draw(ents: ModelSink): number {
    const pages = this.pages.length === 0 && this.job ? this.job.pages : this.pages;
    let vertices = 0;
    for (const { model } of pages) {
      ents.addPlaced(model);
      vertices += model.count;
    }
    return vertices;
  }

  release(ents: ModelSink): void {
    this.cancelJob(ents);
    this.dropPages(ents, this.pages);
  }

  private dropPages(ents: ModelSink, pages: readonly TreePage[]): void {
    for (const { name, model } of pages) {
      ents.drop(name);
      this.vertices -= model.count;
    }
  }
}
