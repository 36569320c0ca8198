// Which chunks a pass draws, and in which order.
import type { CameraView, ChunkPosition, ChunkView, RenderSettings } from "../../api/renderer";
import { boxInFrustum, type Plane } from "../../core/mat4";
import { chunkSize } from "../../core/world/world";

/** What the choice depends on. */
export type ViewRange = Pick<CameraView, "eye" | "planes"> & Pick<RenderSettings, "viewDist" | "lodCenter">;

/** A chunk with its opaque and its water mesh, each null when empty. */
interface MeshedChunk extends ChunkView {
  readonly o: object | null;
  readonly w: object | null;
}

/** From this view distance on, every chunk is near. */
export const unlimitedViewDist = 1_000_000;

const mostChunks = 65536;
const stepsPerSquareMetre = 1024;

/**
 * An order of chunks, as positions in the list of all chunks. Each entry is one number, its rank above its position,
 * so sorting needs no comparator, equal ranks keep the list's order, and a frame allocates nothing for it.
 */
export class ChunkDrawList {
  count = 0;
  private keys = new Float64Array(0);

  begin(chunkCount: number): void {
    if (this.keys.length < chunkCount) this.keys = new Float64Array(chunkCount);
    this.count = 0;
  }

  /** Lower ranks come first. */
  add(position: number, rank: number): void {
    this.keys[this.count++] = (Math.round(rank * stepsPerSquareMetre) || 0) * mostChunks + position;
  }

  sort(): void {
    this.keys.subarray(0, this.count).sort();
  }

  positionAt(place: number): number {
    const key = this.keys[place];
    return key - Math.floor(key / mostChunks) * mostChunks;
  }
}

/** True when no part of the chunk lies within the view distance. */
export function chunkFar(view: ViewRange, chunk: ChunkPosition): boolean {
  if (!(view.viewDist < unlimitedViewDist)) return false;
  return squaredDistanceToChunk(view.lodCenter ?? view.eye, chunk) > view.viewDist * view.viewDist;
}

/** Near to far, so that the depth test spares hidden pixels their shading. */
export function selectOpaqueChunks(view: ViewRange, chunks: readonly MeshedChunk[], out: ChunkDrawList): void {
  out.begin(chunks.length);
  for (let position = 0; position < chunks.length; position++) {
    const chunk = chunks[position];
    if (!chunk.o || chunkFar(view, chunk) || !chunkInFrustum(view.planes, chunk, chunk.foliagePad)) continue;
    out.add(position, squaredDistanceToChunk(view.eye, chunk));
  }
  out.sort();
}

/** Far to near, so that they blend over each other. */
export function selectWaterChunks(view: ViewRange, chunks: readonly MeshedChunk[], out: ChunkDrawList): void {
  out.begin(chunks.length);
  for (let position = 0; position < chunks.length; position++) {
    const chunk = chunks[position];
    if (!chunk.w || chunkFar(view, chunk) || !chunkInFrustum(view.planes, chunk, 0)) continue;
    const dx = (chunk.cx + 0.5) * chunkSize - view.eye[0];
    const dz = (chunk.cz + 0.5) * chunkSize - view.eye[2];
    out.add(position, -(dx * dx + dz * dz));
  }
  out.sort();
}

export function chunkInFrustum(planes: readonly Plane[], chunk: ChunkView, pad: number): boolean {
  const x0 = chunk.cx * chunkSize - pad;
  const z0 = chunk.cz * chunkSize - pad;
  const edge = chunkSize + 2 * pad;
  return boxInFrustum(planes, x0, 0 - pad, z0, x0 + edge, chunk.maxY + 1 + pad, z0 + edge);
}

/** Along the ground, to the nearest point of the chunk's square. */
export function squaredDistanceToChunk(point: ArrayLike<number>, chunk: ChunkPosition): number {
  const x0 = chunk.cx * chunkSize;
  const z0 = chunk.cz * chunkSize;
  const dx = Math.max(x0 - point[0], point[0] - x0 - chunkSize, 0);
  const dz = Math.max(z0 - point[2], point[2] - z0 - chunkSize, 0);
  return dx * dx + dz * dz;
}
