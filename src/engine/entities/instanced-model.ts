// One model on the GPU, with the instances that were added to it this frame.
import type { Bounds, GpuModel } from "../../api/entities";
import type { Gl } from "../../api/renderer";
import { boxInFrustum, type Plane } from "../../core/mat4";
import type { MeshData } from "../../core/model-mesh";
import { copyVisible, modelLocalBounds } from "./culling";
import { InstanceSet, instanceStride } from "./instance-set";
import { hasParts, hasSlots } from "./vertex-lists";

/** The camera and the light see different instances; each keeps its own list so that neither overwrites the other's. */
export type Viewer = "camera" | "shadow";

const firstCapacity = 64;

/** The instances that passed the frustum test, on their way to the GPU. Shared by all models. */
let survivors = new Int32Array(firstCapacity * instanceStride);

export class InstancedModel implements GpuModel {
  readonly count: number;
  n = 0;
  /** The instances before this one cast no shadow, where the model is culled one instance at a time. */
  firstCaster = 0;
  data = new Float32Array(firstCapacity * instanceStride);
  noShadow: boolean;
  worldBounds: Bounds | null = null;
  opacity = 1;
  readonly localBounds: Bounds | null;
  /** Its one instance is on the GPU for good. */
  placed = false;

  /** Kept by the registry: the names that it goes by, the earliest of their places, and whether it is in use. */
  readonly names = new Set<string>();
  order = Infinity;
  listed = false;

  /** Every instance, for a model that is not culled one instance at a time. */
  readonly all: InstanceSet;

  private readonly bufs: (WebGLBuffer | null)[];
  /** `data` as bit patterns. */
  private words = new Int32Array(this.data.buffer);
  private readonly culled: Record<Viewer, InstanceSet | null> = { camera: null, shadow: null };

  constructor(
    private readonly gl: Gl,
    mesh: MeshData,
  ) {
    this.count = Math.floor(mesh.p.length / 3);
    this.noShadow = mesh.noShadow ?? false;
    this.localBounds = mesh.localBounds === undefined ? modelLocalBounds(mesh) : mesh.localBounds;
    const lists = [mesh.p, mesh.n, mesh.c, hasParts(mesh) ? mesh.part : null, slotList(mesh, this.count)];
    this.bufs = lists.map((list) => list && staticBuffer(gl, list));
    this.all = new InstanceSet(gl, this.bufs);
  }

  /** Counts more instances and answers where their floats go in `data`. */
  append(count = 1): number {
    const offset = this.n * instanceStride;
    this.n += count;
    const needed = this.n * instanceStride;
    if (needed > this.data.length) {
      const old = this.words;
      this.data = new Float32Array(Math.max(needed, 2 * old.length));
      this.words = new Int32Array(this.data.buffer);
      this.words.set(old);
    }
    return offset;
  }

  place(x: number, y: number, z: number): void {
    // Unturned, at rest, of its own size, and white.
    this.data = new Float32Array(instanceStride).fill(1);
    this.data.set([x, y, z, 0, 0, 0]);
    this.words = new Int32Array(this.data.buffer);
    this.all.update(this.words, 1);
    this.placed = true;
  }

  /** The bounds by which single instances can be culled; null when all of them are always drawn. */
  get cullingBounds(): Bounds | null {
    return this.placed || this.worldBounds || this.opacity < 1 ? null : this.localBounds;
  }

  uploadAll(): void {
    this.all.update(this.words, this.n);
  }

  /** False for a model that stands at one place in the world, out of sight. */
  mayBeVisible(planes: readonly Plane[]): boolean {
    const box = this.worldBounds;
    return !box || boxInFrustum(planes, box[0], box[1], box[2], box[3], box[4], box[5]);
  }

  /** The instances to draw for a viewer with these planes, ready on the GPU. */
  instancesFor(viewer: Viewer, planes: readonly Plane[]): InstanceSet {
    const bounds = this.cullingBounds;
    if (!bounds) return this.all;
    const { data, words } = this;
    if (survivors.length < words.length) survivors = new Int32Array(words.length);
    const first = viewer === "shadow" ? this.firstCaster : 0;
    const kept = copyVisible(bounds, data, words, first, this.n, planes, survivors);
    const set = this.culled[viewer] ?? new InstanceSet(this.gl, this.bufs);
    this.culled[viewer] = set;
    set.update(survivors, kept / instanceStride);
    return set;
  }

  free(): void {
    for (const set of [this.all, this.culled.camera, this.culled.shadow]) set?.free();
    for (const buffer of this.bufs) this.gl.deleteBuffer(buffer);
  }
}

/** Exactly one slot a vertex, whatever the mesh has; null where none is used. */
function slotList(mesh: MeshData, count: number): ArrayLike<number> | null {
  const { s } = mesh;
  if (!s || !hasSlots(mesh)) return null;
  if (s.length === count) return s;
  const slots = new Float32Array(count);
  for (let vertex = 0; vertex < Math.min(count, s.length); vertex++) slots[vertex] = s[vertex];
  return slots;
}

function staticBuffer(gl: Gl, list: ArrayLike<number>): WebGLBuffer {
  const buffer = gl.createBuffer();
  gl.bindBuffer(gl.ARRAY_BUFFER, buffer);
  gl.bufferData(gl.ARRAY_BUFFER, list instanceof Float32Array ? list : new Float32Array(list), gl.STATIC_DRAW);
  return buffer;
}
