// What the GPU renderer offers: to the game (camera, frame, terrain meshes, settings) and to everything that draws
// inside its frame (matrices, shared uniforms and textures, passes).

import type { Plane } from "../core/mat4";
import type { Vec3 } from "../core/vec";
import type { World } from "../core/world/world";
import type { FrameEnv } from "./frame-env";
import type { UniformName } from "./uniforms";

export type Gl = WebGL2RenderingContext;

export interface CompiledProgram {
  readonly program: WebGLProgram;
  /**
   * Uniform locations by name, arrays without their "[0]". A uniform that the program lacks is absent, and WebGL
   * ignores a call that sets an absent location.
   */
  readonly u: Readonly<Record<UniformName, WebGLUniformLocation>>;
  readonly name: string;
}

export type ProgramName =
  "terrain" | "building" | "water" | "shadow" | "sky" | "far" | "entity" | "entityShadow" | "particle" | "line";

export type PassName = "shadow" | "opaque" | "transparent";

/**
 * Draws inside the frame. "shadow" has polygon offset on and culling off; "opaque" follows the terrain and the sky,
 * with depth writes and culling on; "transparent" follows the water, blending, with depth writes and culling off.
 * A callback leaves the framebuffer and the viewport as it finds them.
 */
export type ExtraPass = (gl: Gl, env: FrameEnv, pass: PassName, renderer: RendererApi, shadowOn: boolean) => void;

/** The light volume and the headlights, as the shaders read them. */
export interface LightBinding {
  /** A 3D texture of lamp, sky and fire light. */
  tex: WebGLTexture;
  /** The volume's low corner and its size, in cells. */
  o: Vec3;
  s: Vec3;
  /** Lamp gain, fire gain, how far rooms cut the sky's light, and 1 for a volume that is on. */
  k: Float32List;
  /** Four floats a headlight: position and reach; direction and strength. */
  spotP: Float32Array;
  spotD: Float32Array;
  /** The number of headlights in use. */
  n: number;
}

/** An RGBA texture of bytes that remembers its size. */
export interface DataTexture {
  readonly texture: WebGLTexture;
  w: number;
  h: number;
}

/** The sampler uniforms that have a texture and a texture unit of their own in every pass. */
export type SamplerName =
  | "uAtlas"
  | "uModelAtlas"
  | "uShadow"
  | "uTileInfo"
  | "uSoilMap"
  | "uOverlay"
  | "uCloudMap"
  | "uGround"
  | "uLightMask"
  | "uInStyle"
  | "uSurface";

export interface ChunkPosition {
  readonly cx: number;
  readonly cz: number;
}

/** A built chunk, without its GPU objects. */
export interface ChunkView extends ChunkPosition {
  /** The highest y that its meshes reach, rounded up. */
  readonly maxY: number;
  /** Metres by which leaves may hang out of its box. */
  readonly foliagePad: number;
  /** Six floats a prop: x, y, z, model index, yaw, variant. */
  readonly props: Float32Array | null;
  /** It holds plants that the plant-card density thins. */
  readonly grassy: boolean;
}

/** Distant terrain: the land around the valley, or one tile of the valley beyond the view distance. */
export interface FarMesh {
  /** Three floats a vertex, in world metres. */
  positions: Float32Array;
  /** Four bytes a vertex: gamma-encoded red, green, blue, and a code for water, land or trees. */
  colors: Uint8Array;
  /** Three signed bytes a vertex. */
  normals: Int8Array;
  indices: Uint32Array;
}

/** A run of indices with the box around its triangles. */
export interface IndexRun {
  offset: number;
  count: number;
  x0: number;
  minY: number;
  z0: number;
  x1: number;
  maxY: number;
  z1: number;
}

/** The land around the valley, grouped into regions of which the frustum skips most. */
export interface FarLand extends FarMesh {
  regions: IndexRun[];
}

/** Milliseconds from any fixed moment. */
export type Clock = () => number;

export interface RebuildBudget {
  maxChunks?: number;
  timeMs?: number;
  now?: Clock;
}

export interface LodBudget {
  timeMs?: number;
  /** Cells summarised or meshed. */
  maxWork?: number;
  maxUploads?: number;
  maxUploadBytes?: number;
  now?: Clock;
}

export interface LodStats {
  work: number;
  uploads: number;
  uploadBytes: number;
  /** Tiles still to be built. */
  pending: number;
  /** Those in sight that were never built, and for which coarse squares stand in. */
  lacking: number;
}

export interface NearLodProgress {
  readonly tilesX: number;
  readonly tilesZ: number;
  readonly pendingCount: number;
  readonly completedTiles: number;
  /** The numbers of the tiles that were never built. */
  readonly missing: ReadonlySet<number>;
}

export type FramePhase = "postSetup" | "shadow" | "opaque" | "opaqueActors" | "water" | "post";

export interface FrameCpuMarkers {
  readonly now: Clock;
  /** Milliseconds of script time; null for a phase that the frame left out. */
  phases: Partial<Record<FramePhase, number | null>>;
  complete: boolean;
}

/** The switches that the settings, the frame loop and other objects write and the frame reads. */
export interface RenderSettings {
  shadowsEnabled: boolean;
  /** Glow, and its number of blur levels (0 counts as 5). A glow that cannot be set up switches itself off. */
  postOn: boolean;
  postLevels: number;
  cloudShadows: boolean;
  rainRings: boolean;
  weatherDetail: number;
  skyDetail: number;
  /** 0 to 1: how far plants flutter and lean. */
  swayAmount: number;
  /** 1 while the overlay map lies on terrain and water, else 0. */
  overlayOn: number;
  /** The aimed cell's x, y, z and its kind: 0 none, 1 a block, 2 natural ground. */
  highlight: [number, number, number, number];
  /** The skating rink's centre x, z and radii x, z; zeros without one. */
  rink: [number, number, number, number];
  /** Chunks are drawn within this many metres of `lodCenter`; a million and more means no limit. */
  viewDist: number;
  /** Null means the eye. */
  lodCenter: Vec3 | null;
  light: LightBinding | null;
  /** Called with the water program in use, after its uniforms are set. */
  lakeRipples: ((gl: Gl, program: CompiledProgram) => void) | null;
}

/** Where the frame is seen from. Matrices are column-major; all of it is valid after the first `setCamera`. */
export interface CameraView {
  readonly eye: Vec3;
  readonly camDir: Vec3;
  readonly camRight: Vec3;
  readonly camUp: Vec3;
  readonly proj: Float32Array;
  readonly viewProj: Float32Array;
  readonly invViewProj: Float32Array;
  readonly shadowMat: Float32Array;
  /** The camera's frustum; empty, so that every box passes, until the first `setCamera`. */
  readonly planes: Plane[];
  /** The shadow map's frustum; empty until the first `computeShadow`. */
  readonly shadowPlanes: Plane[];
}

export interface RendererApi extends RenderSettings, CameraView {
  readonly canvas: HTMLCanvasElement;
  readonly gl: Gl;
  /** Empty where the browser does not tell. */
  readonly gpuName: string;
  /** Waits for the programs on first use, and throws if one of them failed. */
  readonly progs: Readonly<Record<ProgramName, CompiledProgram>>;
  /** Called in this order in each pass. */
  readonly extraPasses: ExtraPass[];
  /** Of the current frame; an extra pass adds its own. */
  drawCalls: number;
  readonly frameCpuMarkers: FrameCpuMarkers | null;

  /** Angles in radians; yaw 0 looks toward -z. */
  setCamera(eye: Vec3, yaw: number, pitch: number, fovY: number, near?: number, far?: number): void;
  /** Places the shadow map. `render` does so itself; call it earlier to cull against `shadowPlanes`. */
  computeShadow(focus: Vec3, lightDir: Vec3, radius: number): void;
  /** Draws one frame. The shadow map follows `focus`. */
  render(env: FrameEnv, focus: Vec3, options?: { shadowRadius?: number }): void;
  /** Sets the programs compiling in the background. Any question to the context, or a new size, then waits for that. */
  startPrograms(): void;
  /** Waits for the programs and for all else that the first frame would ask the GPU. Throws if a program failed. */
  finishPrograms(): void;
  /** False while the driver is still compiling them, so that waiting would hold up the page. */
  areProgramsReady(): boolean;
  setShadowSize(texels: number): void;
  setFrameCpuMarkers(on: boolean, clock?: Clock): void;

  /** Sets light, sky, fog, weather and wind on the program in use, as far as it has those uniforms. */
  setAtmos(program: CompiledProgram, env: FrameEnv): void;
  setWind(program: CompiledProgram, env: FrameEnv): void;
  /** Binds one of the renderer's textures to its unit for the program in use, if that has the sampler. */
  bindSampler(program: CompiledProgram, name: SamplerName): void;

  readonly soilMap: DataTexture;
  readonly cloudMap: DataTexture;
  readonly overlayTex: DataTexture;
  /** Replaces the whole image, at any size. */
  updateTex2D(texture: DataTexture, w: number, h: number, bytes: Uint8Array): void;
  /** Replaces the lit-window mask: one byte a world column. */
  updateLightMask(bytes: Uint8Array): void;

  /** By chunk index, in order of first build. */
  readonly chunks: ReadonlyMap<number, ChunkView>;
  /** Told of every chunk that was built or rebuilt. */
  readonly chunkListeners: ((cx: number, cz: number) => void)[];
  /** The chunk lies wholly beyond the view distance. */
  chunkFar(chunk: ChunkPosition): boolean;
  buildChunk(world: World, cx: number, cz: number): void;
  /**
   * Meshes chunks of a new valley for about so long: those that the camera sees, nearest first, then those whose shadow
   * it sees, then, unless it is null, the nearest to `around`. Answers how many the picture still lacks; the view
   * distance is cut short where they begin, until it is set again. Call it once the camera and the shadow map are placed.
   */
  meshNewChunks(world: World, timeMs: number, around: Vec3 | null): number;
  /** Frees every chunk and all distant terrain, and lets go of their world. */
  releaseWorld(): void;
  /** Has these chunks rebuilt in this order, after edited ones and before all others. */
  queueDirtyChunks(world: World, indices: Iterable<number>): void;
  /** Rebuilds changed chunks, by default 2 in 2 ms at most, and answers how many. A number is the chunk limit. */
  updateDirty(world: World, budget?: RebuildBudget | number): number;

  setFarMesh(mesh: FarLand | null): void;
  readonly nearLod: NearLodProgress | null;
  /** Starts the valley's distant tiles afresh, and follows the world's changes from now on. */
  initNearLod(world: World): void;
  /** Builds distant tiles, by default for 1 ms. The answer is reused by the next call. */
  updateNearLod(world: World, budget?: LodBudget): LodStats;
}
