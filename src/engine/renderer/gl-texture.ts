// Making and refilling plain textures.
import type { DataTexture, Gl } from "../../api/renderer";

/** A two-dimensional texture without storage, clamped to its edges. It is left bound. */
function createClampedTexture(gl: Gl, filter: GLenum): WebGLTexture {
  const texture = gl.createTexture();
  gl.bindTexture(gl.TEXTURE_2D, texture);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, filter);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MAG_FILTER, filter);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_S, gl.CLAMP_TO_EDGE);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_T, gl.CLAMP_TO_EDGE);
  return texture;
}

/** A texture of one level and a fixed size, all zero. It is left bound. */
export function createFixedTexture(gl: Gl, format: GLenum, w: number, h: number, filter: GLenum): WebGLTexture {
  const texture = createClampedTexture(gl, filter);
  gl.texStorage2D(gl.TEXTURE_2D, 1, format, w, h);
  return texture;
}

export function makeTex2D(gl: Gl, w: number, h: number, bytes: Uint8Array, filter: GLenum): DataTexture {
  const target = { texture: createClampedTexture(gl, filter), w: 0, h: 0 };
  updateTex2D(gl, target, w, h, bytes);
  return target;
}

/** Replaces the whole image; only another size costs a new allocation. */
export function updateTex2D(gl: Gl, target: DataTexture, w: number, h: number, bytes: Uint8Array): void {
  gl.bindTexture(gl.TEXTURE_2D, target.texture);
  if (w === target.w && h === target.h) {
    gl.texSubImage2D(gl.TEXTURE_2D, 0, 0, 0, w, h, gl.RGBA, gl.UNSIGNED_BYTE, bytes);
    return;
  }
  gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA8, w, h, 0, gl.RGBA, gl.UNSIGNED_BYTE, bytes);
  target.w = w;
  target.h = h;
}
