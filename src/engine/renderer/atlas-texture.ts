// The block tiles on the GPU: one texture array, read with sharp texels by blocks and smoothly by natural ground.
import type { Gl } from "../../api/renderer";
import { tileAtlas } from "../../core/tiles/atlas";
import { meanOpaqueColour } from "../seasons/mean-colour";

/** The texture unit on which the terrain reads the atlas a second time, through the smooth sampler. */
export const naturalAtlasUnit = 11;

const tileEdge = 16;
const mipLevels = 5;
/** Painters mark the turf on a grass block's side with an alpha that mipmapping would blur into plain opacity. */
const paintedTurfAlpha = 254;
const uploadedTurfAlpha = 192;

export function createAtlas(gl: Gl): WebGLTexture {
  const layerBytes = tileEdge * tileEdge * 4;
  const texels = new Uint8Array(layerBytes * tileAtlas.length);
  for (const [layer, tile] of tileAtlas.entries()) texels.set(bleedAlpha(tile.px), layer * layerBytes);
  for (let alpha = 3; alpha < texels.length; alpha += 4) {
    if (texels[alpha] === paintedTurfAlpha) texels[alpha] = uploadedTurfAlpha;
  }

  const atlas = gl.createTexture();
  const target = gl.TEXTURE_2D_ARRAY;
  gl.bindTexture(target, atlas);
  gl.texStorage3D(target, mipLevels, gl.SRGB8_ALPHA8, tileEdge, tileEdge, tileAtlas.length);
  gl.texSubImage3D(target, 0, 0, 0, 0, tileEdge, tileEdge, tileAtlas.length, gl.RGBA, gl.UNSIGNED_BYTE, texels);
  gl.generateMipmap(target);
  gl.texParameteri(target, gl.TEXTURE_MAG_FILTER, gl.NEAREST);
  gl.texParameteri(target, gl.TEXTURE_MIN_FILTER, gl.LINEAR_MIPMAP_LINEAR);
  gl.texParameteri(target, gl.TEXTURE_WRAP_S, gl.CLAMP_TO_EDGE);
  gl.texParameteri(target, gl.TEXTURE_WRAP_T, gl.CLAMP_TO_EDGE);
  return atlas;
}

export function createNaturalAtlasSampler(gl: Gl): WebGLSampler {
  const units = Math.min(
    gl.getParameter(gl.MAX_TEXTURE_IMAGE_UNITS),
    gl.getParameter(gl.MAX_COMBINED_TEXTURE_IMAGE_UNITS),
  );
  if (!(units > naturalAtlasUnit)) throw new Error("Natural terrain atlas requires twelve texture units.");
  const sampler = gl.createSampler();
  if (!sampler) throw new Error("Natural terrain atlas sampler could not be created.");
  gl.samplerParameteri(sampler, gl.TEXTURE_MAG_FILTER, gl.LINEAR);
  gl.samplerParameteri(sampler, gl.TEXTURE_MIN_FILTER, gl.LINEAR_MIPMAP_LINEAR);
  gl.samplerParameteri(sampler, gl.TEXTURE_WRAP_S, gl.REPEAT);
  gl.samplerParameteri(sampler, gl.TEXTURE_WRAP_T, gl.REPEAT);
  return sampler;
}

/** A copy in which transparent texels have the mean colour of the others, so that mipmaps do not darken at edges. */
export function bleedAlpha(rgba: ArrayLike<number>): Uint8Array {
  const bled = new Uint8Array(rgba);
  const mean = meanOpaqueColour(rgba);
  if (!mean) return bled;
  for (let texel = 0; texel < bled.length; texel += 4) if (bled[texel + 3] < 128) bled.set(mean, texel);
  return bled;
}
