// Draws smooth roofs and industrial shapes. A chunk's models are built when it comes in sight, and again when its
// revision moves; any other frame costs one instance a model.

import type { GpuModel } from "../../api/entities";
import type { ChunkPosition, RendererApi } from "../../api/renderer";
import { chunkRevision } from "../../core/world/cell-overlay";
import type { CellOverlay } from "../../core/world/overlay-types";
import { chunkSize, type World } from "../../core/world/world";
import { boxSeen } from "../renderer/sight";
import type { ModelSink } from "./chunk-model";
import { buildIndustrialMesh } from "./industrial-mesh";
import { buildRoofMeshes } from "./roof-mesh";

/** The models of one chunk. */
interface ShapeEntry extends ChunkPosition {
  chunk: number;
  world: World;
  rev: number;
  models: ShapeModel[];
}

interface ShapeModel {
  name: string;
  model: GpuModel;
  /** Drawn only while the chunk has no near mesh of its own. */
  farOnly: boolean;
}

/** By chunk index. It outlives a World. */
export type ShapeRenderCache = Map<number, ShapeEntry>;

type ShapeSink = ModelSink & { readonly renderer: Pick<RendererApi, "chunkFar" | "planes"> };
type Overlay = Pick<CellOverlay<unknown, unknown>, "chunks" | "chunkRevs">;
type ModelBuilder = (world: World, ents: ModelSink, chunk: number) => ShapeModel[];

const glassOpacity = 0.18;

/** The models of up to `ahead` chunks that are out of sight are built too. */
export function drawSmoothRoofs(world: World, ents: ShapeSink, cache: ShapeRenderCache, ahead = 0): void {
  drawOverlay(world, ents, cache, ahead, world.smoothRoofs, uploadRoofs);
}

export function drawIndustrialShapes(world: World, ents: ShapeSink, cache: ShapeRenderCache, ahead = 0): void {
  drawOverlay(world, ents, cache, ahead, world.industrialShapes, uploadIndustrialShapes);
}

export function dropShapeModels(ents: ShapeSink, cache: ShapeRenderCache): void {
  for (const { models } of cache.values()) for (const { name } of models) ents.drop(name);
  cache.clear();
}

function drawOverlay(
  world: World,
  ents: ShapeSink,
  cache: ShapeRenderCache,
  ahead: number,
  overlay: Overlay | null,
  build: ModelBuilder,
): void {
  for (const entry of cache.values()) {
    const { chunk } = entry;
    if (entry.world === world && overlay?.chunks.has(chunk) && entry.rev === chunkRevision(overlay, chunk)) continue;
    for (const { name } of entry.models) ents.drop(name);
    cache.delete(chunk);
  }
  if (!overlay) return;
  let unseenLeft = ahead;
  for (const chunk of overlay.chunks.keys()) {
    let entry = cache.get(chunk);
    if (!entry) {
      const cx = chunk % world.CX;
      const cz = Math.floor(chunk / world.CX);
      if (!isChunkSeen(ents, cx, cz, world.H) && --unseenLeft < 0) continue;
      entry = { chunk, cx, cz, world, rev: chunkRevision(overlay, chunk), models: build(world, ents, chunk) };
      cache.set(chunk, entry);
    }
    for (const { model, farOnly } of entry.models) {
      if (!farOnly || ents.renderer.chunkFar(entry)) ents.addPlaced(model);
    }
  }
}

function isChunkSeen({ renderer }: ShapeSink, cx: number, cz: number, height: number): boolean {
  const x0 = cx * chunkSize;
  const z0 = cz * chunkSize;
  return boxSeen(renderer, [x0, 0, z0, x0 + chunkSize, height, z0 + chunkSize]);
}

function uploadRoofs(world: World, ents: ModelSink, chunk: number): ShapeModel[] {
  const meshes = buildRoofMeshes(world, chunk);
  const models: ShapeModel[] = [];
  for (const variant of ["opaque", "glass", "walls"] as const) {
    if (meshes[variant].vertices === 0) continue;
    const name = `smooth_roof_${chunk}${variant === "opaque" ? "" : `_${variant}`}`;
    const model = meshes[variant].register(ents, name);
    if (variant === "glass") {
      model.opacity = glassOpacity;
      model.noShadow = true;
    }
    models.push({ name, model, farOnly: variant === "walls" });
  }
  return models;
}

function uploadIndustrialShapes(world: World, ents: ModelSink, chunk: number): ShapeModel[] {
  const mesh = buildIndustrialMesh(world, chunk);
  if (mesh.vertices === 0) return [];
  const name = `industrial_shape_${chunk}`;
  return [{ name, model: mesh.register(ents, name), farOnly: false }];
}
