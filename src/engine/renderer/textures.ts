// Every texture that the passes sample: the atlas, the shadow map, and the small maps that carry the state of the
// world to the shaders. Each has a texture unit of its own, the same in every pass.
import type { CompiledProgram, DataTexture, Gl, SamplerName } from "../../api/renderer";
import { interiorStyleTexture, styleTextureHeight, styleTextureWidth } from "../../core/interior-styles";
import { buildEmissionMap } from "../../core/tiles/atlas";
import { worldDims } from "../../core/valley/dimensions";
import { surfaceMapData } from "../../core/world/surface-mesh";
import { chunkSize, type World } from "../../core/world/world";
import { createAtlas, createNaturalAtlasSampler, naturalAtlasUnit } from "./atlas-texture";
import { createFixedTexture, makeTex2D } from "./gl-texture";
import { fillGroundTexels } from "./ground-map";
import { createShadowMap, deleteShadowMap, type ShadowMap, shadowMapSize } from "./shadow-map";

const textureUnits: Record<SamplerName | "uLight", number> = {
  uAtlas: 0,
  uModelAtlas: 0,
  uShadow: 1,
  uTileInfo: 2,
  uSoilMap: 3,
  uOverlay: 4,
  uCloudMap: 5,
  uGround: 6,
  uLightMask: 7,
  uLight: 8,
  uInStyle: 9,
  uSurface: 10,
};

const { W, D } = worldDims;

export class Textures {
  /** The town's soil moisture and cloud cover as grey images, and a coloured map layer to lay over the land. */
  readonly soilMap: DataTexture;
  readonly cloudMap: DataTexture;
  readonly overlayTex: DataTexture;
  shadowMap: ShadowMap;

  private readonly atlas: WebGLTexture;
  private readonly naturalAtlasSampler: WebGLSampler;
  private readonly groundMap: WebGLTexture;
  /** One texel a column corner: ground height, ground tile, water height and distance to a road. */
  private readonly surfaceMap: WebGLTexture;
  /** One byte a column: whether its windows are lit. */
  private readonly lightMask: WebGLTexture;
  /** Stands in for the light volume: open sky, no lamps, no fires. */
  private readonly noLight: WebGLTexture;
  private readonly bySampler: Record<SamplerName, WebGLTexture>;
  private readonly groundStaging = new Uint8Array(chunkSize * chunkSize * 4);
  private readonly surfaceStaging = new Float32Array((chunkSize + 1) ** 2 * 4);

  constructor(private readonly gl: Gl) {
    gl.pixelStorei(gl.UNPACK_ALIGNMENT, 1);
    this.atlas = createAtlas(gl);
    this.naturalAtlasSampler = createNaturalAtlasSampler(gl);
    const tileInfo = createTileInfo(gl);
    this.soilMap = createUniformMap(gl, 45, 160);
    this.cloudMap = createUniformMap(gl, 24, 80);
    this.overlayTex = createUniformMap(gl, 24, 0);
    this.groundMap = createFixedTexture(gl, gl.RGBA8, W, D, gl.NEAREST);
    this.surfaceMap = createFixedTexture(gl, gl.RGBA32F, W + 1, D + 1, gl.NEAREST);
    this.noLight = createNoLight(gl);
    const inStyle = createInteriorStyles(gl);
    this.lightMask = createFixedTexture(gl, gl.R8, W, D, gl.NEAREST);
    this.updateLightMask(new Uint8Array(W * D).fill(255));
    this.shadowMap = createShadowMap(gl, shadowMapSize);
    this.bySampler = {
      uAtlas: this.atlas,
      uModelAtlas: this.atlas,
      uShadow: this.shadowMap.shadowTex,
      uTileInfo: tileInfo,
      uSoilMap: this.soilMap.texture,
      uOverlay: this.overlayTex.texture,
      uCloudMap: this.cloudMap.texture,
      uGround: this.groundMap,
      uLightMask: this.lightMask,
      uInStyle: inStyle,
      uSurface: this.surfaceMap,
    };
  }

  bind(program: CompiledProgram, name: SamplerName): void {
    const { gl } = this;
    const texture = this.bySampler[name];
    const target = texture === this.atlas ? gl.TEXTURE_2D_ARRAY : gl.TEXTURE_2D;
    this.bindToUnit(program.u[name], textureUnits[name], target, texture);
  }

  bindLightVolume(program: CompiledProgram, volume: WebGLTexture | undefined): void {
    this.bindToUnit(program.u.uLight, textureUnits.uLight, this.gl.TEXTURE_3D, volume ?? this.noLight);
  }

  /** A sampler overrides the filtering of whatever is bound to its unit: release it after the terrain. */
  bindNaturalAtlas(program: CompiledProgram): void {
    this.bindToUnit(program.u.uNaturalAtlas, naturalAtlasUnit, this.gl.TEXTURE_2D_ARRAY, this.atlas);
    this.gl.bindSampler(naturalAtlasUnit, this.naturalAtlasSampler);
  }

  releaseNaturalAtlasSampler(): void {
    this.gl.bindSampler(naturalAtlasUnit, null);
  }

  setShadowSize(size: number): void {
    if (size === this.shadowMap.size) return;
    deleteShadowMap(this.gl, this.shadowMap);
    this.shadowMap = createShadowMap(this.gl, size);
    this.bySampler.uShadow = this.shadowMap.shadowTex;
  }

  updateLightMask(bytes: Uint8Array): void {
    const { gl } = this;
    gl.bindTexture(gl.TEXTURE_2D, this.lightMask);
    gl.texSubImage2D(gl.TEXTURE_2D, 0, 0, 0, W, D, gl.RED, gl.UNSIGNED_BYTE, bytes);
  }

  /** Refreshes the ground map and the surface map under a chunk. They fit only a world of the standard size. */
  updateGround(world: World, cx: number, cz: number): void {
    if (world.W !== W || world.D !== D) return;
    const { gl } = this;
    const x0 = cx * chunkSize;
    const z0 = cz * chunkSize;
    fillGroundTexels(world, x0, z0, chunkSize, chunkSize, this.groundStaging);
    gl.bindTexture(gl.TEXTURE_2D, this.groundMap);
    gl.texSubImage2D(gl.TEXTURE_2D, 0, x0, z0, chunkSize, chunkSize, gl.RGBA, gl.UNSIGNED_BYTE, this.groundStaging);

    const corners = surfaceMapData(world, x0, z0, chunkSize + 1, chunkSize + 1, this.surfaceStaging);
    gl.bindTexture(gl.TEXTURE_2D, this.surfaceMap);
    gl.texSubImage2D(gl.TEXTURE_2D, 0, x0, z0, chunkSize + 1, chunkSize + 1, gl.RGBA, gl.FLOAT, corners);
  }

  /** Leaves unit 0 active, so that an upload in the middle of a pass cannot displace any other unit's texture. */
  private bindToUnit(
    sampler: WebGLUniformLocation | undefined,
    unit: number,
    target: GLenum,
    texture: WebGLTexture,
  ): void {
    if (!sampler) return;
    const { gl } = this;
    gl.activeTexture(gl.TEXTURE0 + unit);
    gl.bindTexture(target, texture);
    gl.uniform1i(sampler, unit);
    gl.activeTexture(gl.TEXTURE0);
  }
}

/** A square map with the same value in every byte. */
function createUniformMap(gl: Gl, edge: number, value: number): DataTexture {
  return makeTex2D(gl, edge, edge, new Uint8Array(edge * edge * 4).fill(value), gl.LINEAR);
}

/** Texel n holds, in red, the layer that shows where atlas layer n glows; 255 for none. */
function createTileInfo(gl: Gl): WebGLTexture {
  const texels = new Uint8Array(256 * 4).fill(255);
  const emission = buildEmissionMap();
  for (let layer = 0; layer < emission.length; layer++) if (emission[layer] >= 0) texels[layer * 4] = emission[layer];
  return makeTex2D(gl, 256, 1, texels, gl.NEAREST).texture;
}

function createInteriorStyles(gl: Gl): WebGLTexture {
  const w = styleTextureWidth;
  const h = styleTextureHeight;
  const texture = createFixedTexture(gl, gl.SRGB8_ALPHA8, w, h, gl.NEAREST);
  gl.texSubImage2D(gl.TEXTURE_2D, 0, 0, 0, w, h, gl.RGBA, gl.UNSIGNED_BYTE, interiorStyleTexture());
  return texture;
}

function createNoLight(gl: Gl): WebGLTexture {
  const texture = gl.createTexture();
  gl.bindTexture(gl.TEXTURE_3D, texture);
  gl.texStorage3D(gl.TEXTURE_3D, 1, gl.RGBA8, 1, 1, 1);
  gl.texSubImage3D(gl.TEXTURE_3D, 0, 0, 0, 0, 1, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, Uint8Array.of(0, 255, 0, 255));
  gl.texParameteri(gl.TEXTURE_3D, gl.TEXTURE_MIN_FILTER, gl.LINEAR);
  return texture;
}
