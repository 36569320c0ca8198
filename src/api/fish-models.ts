// The fish as they are seen: the cache that builds their models a little at a time, and the renderer of their
// portraits. Both live as long as the page. An id is that of a species or of a legend.
import type { FishColours, FishShape } from "../core/fish/species-types";
import type { MeshData } from "../core/model-mesh";
import type { Vec3 } from "../core/vec";
import type { EntitiesApi } from "./entities";

/** Near, far, and for the journal. */
export type FishLod = "hi" | "lo" | "icon";

export interface FishLooks {
  /** Health, 0 to 1: below 0.6 the fish looks ill, from 0.88 on plump. */
  h?: number;
  variant?: string | null;
  /** Only the puffer has this form. */
  puffed?: boolean;
  /** "hi" unless given. */
  lod?: FishLod;
}

/** About one unit long, with the snout toward +z. */
export interface FishMesh extends MeshData {
  readonly p: Float32Array;
  readonly n: Float32Array;
  readonly c: Float32Array;
  readonly part: Float32Array;
  readonly tris: number;
  /** Where the line is tied. */
  readonly mouth: Vec3;
}

/** How a portrait frames a species. Angles are degrees; a larger zoom comes closer. */
export interface ModelView {
  yaw: number;
  pitch: number;
  zoom: number;
}

export type FishMeshCallback = (mesh: FishMesh, key: string) => void;

export interface WantOptions {
  /** The mesh is also uploaded, for drawing in the world. */
  gpu?: boolean;
  /** It goes to the front of the queue. */
  front?: boolean;
}

export type FishUploads = Pick<EntitiesApi, "models" | "upload" | "drop">;

export interface FishModelsApi {
  /** Asks for a model and answers its key; null when there will never be one. The callback may come at once. */
  want(id: string, looks?: FishLooks, callback?: FishMeshCallback | null, options?: WantOptions): string | null;
  /** Builds for about so many milliseconds. Under a window no frame does it, so a window that waits for fish must. */
  update(budgetMs?: number): void;
  /** The name of the model to draw this frame: the fish's own once it is built, until then a box fish. */
  model(ents: FishUploads, id: string, looks: FishLooks, shape: FishShape, colours: FishColours): string;
}

export interface PortraitOptions {
  /** Radians added to the view's yaw. */
  spin?: number;
  /** A flat dark shape. */
  sil?: boolean;
  /** Above 1 the camera steps back. */
  margin?: number;
}

export interface FishPortraitApi {
  /** It has a working GPU context. Without one nothing is loaded or drawn, and the box fish's pictures must serve. */
  readonly ok: boolean;
  /** Makes the context, the first time only, and answers `ok`. That is a short stall: call it at a quiet moment. */
  ensure(): boolean;
  load(key: string, mesh: FishMesh, view: Partial<ModelView>): void;
  /** Every picture is drawn on the same surface: copy it at once. Null when the key is not loaded. */
  render(key: string, width: number, height: number, options?: PortraitOptions): HTMLCanvasElement | null;
  /**
   * A still picture as a data URL, or null while there is none. It is then asked of the cache, and when it comes it
   * becomes the source of every image whose `data-fk-icon` is its `iconKey`.
   */
  icon(
    models: Pick<FishModelsApi, "want">,
    id: string,
    width?: number,
    height?: number,
    sil?: boolean,
    variant?: string | null,
  ): string | null;
  iconKey(id: string, width: number, height: number, sil: boolean, variant?: string | null): string;
}
