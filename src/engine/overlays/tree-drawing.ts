// Draws the natural trees, chunk by chunk, under a budget. Each frame it drops what is stale, selects the visible
// chunks nearest first as far as the cache holds them, builds a little of the few nearest that need it, and draws.

import type { RendererApi } from "../../api/renderer";
import { boxInFrustum, type Plane } from "../../core/mat4";
import type { Vec3 } from "../../core/vec";
import { chunkRevision } from "../../core/world/cell-overlay";
import type { Bounds } from "../../core/world/convex-types";
import type { NaturalTreeState, TreeChunkDescriptor } from "../../core/world/overlay-types";
import { chunkSize, type World } from "../../core/world/world";
import { chunkCornerX, chunkCornerZ, type ModelSink } from "./chunk-model";
import { type BuildAllowance, TreeChunkEntry } from "./tree-chunk";
import { chunkTreeCells, estimateTreeVertices, type RingSides, treeChunkDescriptor, treeLodSides } from "./tree-mesh";

export const naturalTreeBudget = {
  /** Cells built and pages uploaded in a frame. */
  cells: 128,
  uploads: 2,
  /** A page is closed once it holds this many vertices. */
  pageVertices: 12288,
  cacheChunks: 4096,
  cacheVertices: 6000000,
  /** Chunks that may be building at one time. */
  pending: 4,
};

export type TreeBudget = Readonly<typeof naturalTreeBudget>;

type TreeView = Pick<RendererApi, "eye" | "chunks" | "chunkFar" | "planes" | "shadowPlanes" | "shadowsEnabled">;
export type TreeSink = ModelSink & { readonly renderer: TreeView };

/** A chunk with trees in view. One record a chunk is kept and reused, so that a frame allocates none. */
interface Candidate {
  chunk: number;
  descriptor: TreeChunkDescriptor;
  distance: number;
  sides: RingSides;
  /** The last frames in which it was selected, and in which it was allowed to build. */
  selectedIn: number;
  pendingIn: number;
}

/** Chunks whose distances differ by less are built in the order of their numbers. */
const stepsPerMetre = 16;
/** Frames for which a chunk beyond the view distance keeps its mesh. */
const framesKeptWhenFar = 120;

export class TreeDrawing {
  /** Of the last frame, for diagnostics. `lod` counts the chunks drawn by their ring sides. */
  readonly stats = {
    buildUnits: 0,
    uploaded: 0,
    pending: 0,
    reused: 0,
    lod: { 10: 0, 6: 0, 4: 0 },
    renderedVertices: 0,
    cachedVertices: 0,
    cacheChunks: 0,
    deferred: 0,
    culledChunks: 0,
    /** Every selected chunk is built as wanted. */
    settled: true,
  };

  private readonly ents: TreeSink;
  private readonly cache = new Map<number, TreeChunkEntry>();
  private readonly candidates = new Map<number, Candidate>();
  /** This frame's chunks, nearest first. */
  private readonly selected: Candidate[] = [];
  /** Their order, by a number for each: sorting the records themselves would copy the list in every frame. */
  private nearness = new Float64Array(0);
  private readonly allowance: BuildAllowance = { cells: 0, uploads: 0 };
  private frame = 0;
  private generation = 0;

  constructor(ents: TreeSink) {
    this.ents = ents;
  }

  /** Once a frame. */
  drawNaturalTrees(world: World, budget: TreeBudget = naturalTreeBudget): void {
    this.frame++;
    this.resetStats();
    this.dropStale(world);
    const state = world.naturalTrees;
    if (!state) return;
    this.gatherVisible(world, state);
    this.makeRoom(this.selectWithinCache(budget), budget);
    this.choosePending(budget);
    this.buildSelected(world, state, budget);
    this.drawCached();
  }

  release(): void {
    for (const entry of this.cache.values()) this.drop(entry);
    this.candidates.clear();
    this.selected.length = 0;
  }

  private resetStats(): void {
    const { stats } = this;
    stats.buildUnits = stats.uploaded = stats.pending = stats.reused = stats.deferred = stats.culledChunks = 0;
    stats.renderedVertices = stats.cachedVertices = stats.cacheChunks = stats.lod[10] = stats.lod[6] = stats.lod[4] = 0;
    stats.settled = true;
  }

  private dropStale(world: World): void {
    const state = world.naturalTrees;
    for (const entry of this.cache.values()) {
      const { chunk } = entry;
      const isCurrent = entry.world === world && state?.chunks.has(chunk) && entry.rev === chunkRevision(state, chunk);
      if (!isCurrent || (this.frame - entry.lastVisible > framesKeptWhenFar && !this.isNear(chunk))) this.drop(entry);
    }
  }

  private gatherVisible(world: World, state: NaturalTreeState): void {
    const { renderer } = this.ents;
    const chunks = world.CX * world.CZ;
    if (this.nearness.length < chunks) this.nearness = new Float64Array(chunks);
    let count = 0;
    for (const view of renderer.chunks.values()) {
      const chunk = view.cx + view.cz * world.CX;
      if (renderer.chunkFar(view) || !state.chunks.has(chunk)) continue;
      const descriptor = treeChunkDescriptor(world, state, chunk);
      if (descriptor.cells === 0) continue;
      if (!treeChunkVisible(renderer, descriptor.bounds)) {
        this.stats.culledChunks++;
        continue;
      }
      let candidate = this.candidates.get(chunk);
      if (!candidate) {
        candidate = { chunk, descriptor, distance: 0, sides: 4, selectedIn: 0, pendingIn: 0 };
        this.candidates.set(chunk, candidate);
      }
      candidate.descriptor = descriptor;
      candidate.distance = chunkViewDistance(world, chunk, renderer.eye);
      this.nearness[count++] = Math.floor(candidate.distance * stepsPerMetre) * chunks + chunk;
    }
    const order = this.nearness.subarray(0, count).sort();
    count = 0;
    for (const place of order) {
      const candidate = this.candidates.get(place % chunks);
      if (candidate) this.selected[count++] = candidate;
    }
    this.selected.length = count;
  }

  /** Keeps the chunks that the cache can hold, and gives the vertices that they will need. */
  private selectWithinCache(budget: TreeBudget): number {
    let needed = 0;
    let count = 0;
    for (const candidate of this.selected) {
      const entry = this.cache.get(candidate.chunk);
      candidate.sides = treeLodSides(candidate.distance, entry?.lod);
      const cost = verticesWhileBuilding(candidate, entry);
      if (count >= budget.cacheChunks || needed + cost > budget.cacheVertices) {
        this.stats.deferred++;
        continue;
      }
      needed += cost;
      candidate.selectedIn = this.frame;
      this.selected[count++] = candidate;
    }
    this.selected.length = count;
    return needed;
  }

  /** Drops chunks that are not selected, farthest first, until the selected ones fit. */
  private makeRoom(needed: number, budget: TreeBudget): void {
    let chunks = this.cache.size;
    let vertices = needed;
    for (const { chunk } of this.selected) if (!this.cache.has(chunk)) chunks++;
    for (const entry of this.cache.values()) vertices += entry.vertices;
    if (chunks <= budget.cacheChunks && vertices <= budget.cacheVertices) return;
    const distanceOf = (entry: TreeChunkEntry) => chunkViewDistance(entry.world, entry.chunk, this.ents.renderer.eye);
    const spare = [...this.cache.values()].filter(({ chunk }) => this.candidates.get(chunk)?.selectedIn !== this.frame);
    for (const entry of spare.sort((a, b) => distanceOf(b) - distanceOf(a))) {
      if (chunks <= budget.cacheChunks && vertices <= budget.cacheVertices) return;
      chunks--;
      vertices -= entry.vertices;
      this.drop(entry);
    }
  }

  /** Lets the nearest unfinished chunks build, and cancels every other job. */
  private choosePending(budget: TreeBudget): void {
    let places = budget.pending;
    for (const candidate of this.selected) {
      if (this.cache.get(candidate.chunk)?.isSettled(candidate.sides)) continue;
      candidate.pendingIn = this.frame;
      if (--places <= 0) break;
    }
    for (const entry of this.cache.values()) {
      if (entry.job && this.candidates.get(entry.chunk)?.pendingIn !== this.frame) entry.cancelJob(this.ents);
    }
  }

  private buildSelected(world: World, state: NaturalTreeState, budget: TreeBudget): void {
    const { allowance, stats } = this;
    allowance.cells = budget.cells;
    allowance.uploads = budget.uploads;
    for (const { chunk, sides, pendingIn } of this.selected) {
      let entry = this.cache.get(chunk);
      if (!entry) {
        entry = new TreeChunkEntry(world, chunk, chunkRevision(state, chunk), sides);
        this.cache.set(chunk, entry);
      }
      entry.lastVisible = this.frame;
      if (pendingIn === this.frame) {
        if (!entry.job) entry.startJob(sides, ++this.generation, chunkTreeCells(world, state, chunk));
        entry.advanceJob(this.ents, allowance, budget.pageVertices);
      }
      if (!entry.isSettled(sides)) stats.settled = false;
    }
    stats.buildUnits = budget.cells - allowance.cells;
    stats.uploaded = budget.uploads - allowance.uploads;
  }

  /** Culled chunks are added too: the model renderer rejects them by their boxes, pass by pass. */
  private drawCached(): void {
    const { stats } = this;
    stats.cacheChunks = this.cache.size;
    for (const entry of this.cache.values()) {
      stats.cachedVertices += entry.vertices;
      if (entry.lastVisible !== this.frame && !this.isNear(entry.chunk)) continue;
      const vertices = entry.draw(this.ents);
      stats.renderedVertices += vertices;
      if (vertices > 0) stats.lod[entry.lod]++;
      if (entry.job) stats.pending++;
      else stats.reused++;
    }
  }

  private isNear(chunk: number): boolean {
    const view = this.ents.renderer.chunks.get(chunk);
    return view !== undefined && !this.ents.renderer.chunkFar(view);
  }

  private drop(entry: TreeChunkEntry): void {
    entry.release(this.ents);
    this.cache.delete(entry.chunk);
  }
}

/** While a chunk changes its detail, it holds the old mesh and the new one. */
function verticesWhileBuilding({ descriptor, sides }: Candidate, entry: TreeChunkEntry | undefined): number {
  const wanted = estimateTreeVertices(descriptor, Math.max(sides, entry?.job?.lod ?? 0));
  if (!entry || entry.pages.length === 0 || entry.isSettled(sides)) return wanted;
  return wanted + estimateTreeVertices(descriptor, entry.lod);
}

/** From the eye to the nearest point of a chunk's square. */
function chunkViewDistance(world: World, chunk: number, eye: Vec3): number {
  const x0 = chunkCornerX(world, chunk);
  const z0 = chunkCornerZ(world, chunk);
  const dx = Math.max(x0 - eye[0], 0, eye[0] - x0 - chunkSize);
  const dz = Math.max(z0 - eye[2], 0, eye[2] - z0 - chunkSize);
  return Math.sqrt(dx * dx + dz * dz);
}

/** Trees behind the camera still cast their shadows into the picture. */
function treeChunkVisible(view: TreeView, bounds: Bounds): boolean {
  return boundsInFrustum(view.planes, bounds) || (view.shadowsEnabled && boundsInFrustum(view.shadowPlanes, bounds));
}

function boundsInFrustum(planes: Plane[], bounds: Bounds): boolean {
  return boxInFrustum(planes, bounds[0], bounds[1], bounds[2], bounds[3], bounds[4], bounds[5]);
}
