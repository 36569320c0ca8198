// The instanced model renderer. Models are registered once by name; each frame the game calls `begin`, every drawing
// object adds its instances, and the game calls `upload_instances`.
import type { LinearColour, MeshData, ModelTable } from "../core/model-mesh";
import type { Vec3 } from "../core/vec";
import type { RendererApi } from "./renderer";

/** x0, y0, z0, x1, y1, z1. */
export type Bounds = [number, number, number, number, number, number];

/** An uploaded model. */
export interface GpuModel {
  /** The number of vertices. */
  readonly count: number;
  /** The number of instances added this frame. */
  readonly n: number;
  /** Twenty floats an instance, in the order x, y, z, yaw, phase, amount, scale, tint mix and the four tints. */
  readonly data: Float32Array;
  noShadow: boolean;
  /** Set on a model that stands at one place in the world: it is then culled whole, by this box. */
  worldBounds: Bounds | null;
  /** Below 1 the model is drawn in the transparent pass. */
  opacity: number;
  /** Where the hook sits in a fish model. */
  fishingMouth?: Vec3;
  /** Makes it a model with one instance that never moves, which `addPlaced` draws. */
  place(x: number, y: number, z: number): void;
}

/** Models are drawn in the order in which their names were first registered. */
export interface ModelsApi {
  has(name: string): boolean;
  get(name: string): GpuModel | undefined;
  /** Registers a model from `upload`. One that it displaces keeps its GPU buffers; the name keeps its place. */
  set(name: string, model: GpuModel): void;
  /** Forgets the name and its place in the order, and frees nothing. */
  delete(name: string): void;
}

export interface EntitiesApi {
  readonly renderer: RendererApi;
  readonly models: ModelsApi;
  /** The direction (x, z) in which plant models bend. */
  readonly wind: Float32Array;

  /** Copies a mesh to the GPU without registering it. */
  upload(mesh: MeshData): GpuModel;
  /** Builds and registers a model unless the name has one, and answers the name. */
  ensure(name: string, builder: () => MeshData): string;
  /** Registers every model of a table, dropping an earlier one of the same name. Each is built on first use. */
  register(table: ModelTable): void;
  /** Has `buildNextModel` take the models of these tables before all others, in this order. */
  buildFirst(tables: readonly ModelTable[]): void;
  /**
   * Has all models that are not built yet built by someone else, in that order. Until one arrives, `buildNextModel`
   * waits for it, but who adds an instance does not. One that comes as null is built here.
   */
  buildElsewhere(build: (name: string) => Promise<MeshData | null>): Promise<void>;
  /**
   * Builds one registered model ahead of its first use, of these names if there are any, and answers it. Undefined when
   * there is none to build now.
   */
  buildNextModel(names?: readonly string[]): GpuModel | undefined;
  /** Frees the model and forgets its name. */
  drop(name: string): void;

  /** Starts a frame without instances. */
  begin(): void;
  /**
   * Adds an instance for this frame; a name that is not registered is logged as an error, once. The model's +z
   * turns toward (sin yaw, 0, cos yaw). `phase`, `amount` and `tintMix` drive its moving parts: without them it rests.
   * A missing tint is white.
   */
  add(
    name: string,
    x: number,
    y: number,
    z: number,
    yaw: number,
    phase?: number,
    amount?: number,
    scale?: number,
    tint?: LinearColour | null,
    tintMix?: number,
    tint2?: LinearColour | null,
    tint3?: LinearColour | null,
    tint4?: LinearColour | null,
  ): void;
  /** Adds many instances of a model at once, each as twenty floats in the order of `GpuModel.data`. */
  addRows(name: string, rows: Float32Array): void;
  /** Adds a placed model for this frame. A forest is thousands of them, so nothing is looked up, written or compared. */
  addPlaced(model: GpuModel): void;
  /** Whatever was added to this frame so far casts no shadow, but for models that move or stand at one place. */
  castNoShadowsSoFar(): void;
  /** After the frame's last `add`: sends the lists that changed to the GPU. */
  upload_instances(): void;
}
