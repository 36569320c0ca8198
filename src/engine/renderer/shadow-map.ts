// The depth texture into which the sun or the moon sees the valley.
import type { Gl } from "../../api/renderer";
import { createFixedTexture } from "./gl-texture";

export interface ShadowMap {
  /** Its edge in texels. */
  readonly size: number;
  readonly shadowTex: WebGLTexture;
  readonly shadowFB: WebGLFramebuffer;
}

/** The size until the settings choose one. */
export const shadowMapSize = 4096;

export function createShadowMap(gl: Gl, size: number): ShadowMap {
  const shadowTex = createFixedTexture(gl, gl.DEPTH_COMPONENT24, size, size, gl.LINEAR);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_COMPARE_MODE, gl.COMPARE_REF_TO_TEXTURE);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_COMPARE_FUNC, gl.LEQUAL);

  const shadowFB = gl.createFramebuffer();
  gl.bindFramebuffer(gl.FRAMEBUFFER, shadowFB);
  gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.DEPTH_ATTACHMENT, gl.TEXTURE_2D, shadowTex, 0);
  gl.drawBuffers([gl.NONE]);
  gl.readBuffer(gl.NONE);
  gl.bindFramebuffer(gl.FRAMEBUFFER, null);
  return { size, shadowTex, shadowFB };
}

export function deleteShadowMap(gl: Gl, map: ShadowMap): void {
  gl.deleteFramebuffer(map.shadowFB);
  gl.deleteTexture(map.shadowTex);
}
