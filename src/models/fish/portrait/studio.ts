// The portraits' own GPU context, with its one program and its lights. It is apart from the game's, so that a portrait
// never disturbs a frame.
import type { CompiledProgram, Gl } from "../../../api/renderer";
import { vecNormalize } from "../../../core/vec";
import { compileProgram } from "../../../engine/gl/program";
import { buildShader } from "../../../engine/shaders/compose";
import fragmentSource from "./portrait.frag.glsl";
import vertexSource from "./portrait.vert.glsl";

export interface PortraitStudio {
  canvas: HTMLCanvasElement;
  gl: Gl;
  uniforms: CompiledProgram["u"];
}

/** Null where the page gives no context. */
export function openStudio(): PortraitStudio | null {
  if (typeof document === "undefined") return null;
  try {
    const canvas: HTMLCanvasElement = Object.assign(document.createElement("canvas"), { width: 384, height: 192 });
    const settings: WebGLContextAttributes = {
      antialias: true,
      alpha: true,
      premultipliedAlpha: false,
      preserveDrawingBuffer: true,
    };
    const gl = canvas.getContext("webgl2", settings);
    if (!gl) return null;
    const { program, u } = compileProgram(gl, buildShader(vertexSource), buildShader(fragmentSource), "fish portrait");
    gl.useProgram(program);
    gl.uniform3fv(u.uLightDir, vecNormalize([-0.45, 0.8, 0.6]));
    gl.uniform3f(u.uLightColor, 2.25, 2.1, 1.9);
    gl.uniform3f(u.uAmbSky, 0.3, 0.37, 0.5);
    gl.uniform3f(u.uAmbGround, 0.2, 0.18, 0.15);
    gl.uniform1f(u.uExposure, 0.95);
    gl.enable(gl.DEPTH_TEST);
    return { canvas, gl, uniforms: u };
  } catch (error) {
    console.warn("fish portraits off:", error);
    return null;
  }
}
