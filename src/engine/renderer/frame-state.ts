// The renderer as its own passes see it.
import type { RendererApi } from "../../api/renderer";
import type { DistantTerrain } from "../far/distant-terrain";
import type { Camera } from "./camera";
import type { ChunkMeshes } from "./chunk-meshes";
import type { ChunkDrawList } from "./chunk-selection";
import type { GlowPass } from "./glow";
import type { Textures } from "./textures";

export interface FrameState extends RendererApi, Pick<Camera, "invRotProj"> {
  readonly textures: Textures;
  readonly terrain: ChunkMeshes;
  readonly distant: DistantTerrain;
  /** The order of the chunks in the pass under way. */
  readonly drawList: ChunkDrawList;
  /** For the sky's triangle, which has no attributes. */
  readonly emptyVAO: WebGLVertexArrayObject;
  /** The scene's depths end here, which keeps the very last depth value free for the sky. */
  readonly mainDepthMax: number;
  /** Made by the first frame with glow. */
  post: GlowPass | null;
}
