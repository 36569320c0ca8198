// Draws boot prints in the snow. Each is a quad that does not paint but multiplies what is drawn already, by how much
// more or less light a sole-shaped hollow catches than the flat snow around it.
import type { FrameEnv } from "../../api/frame-env";
import type { RendererApi } from "../../api/renderer";
import { type PendingProgram, startProgram } from "../gl/program";
import { programSources } from "../shaders/programs";

export interface BootPrint {
  /** Its centre, on the surface. */
  x: number;
  y: number;
  z: number;
  /** The toe points along (sin yaw, -cos yaw). */
  yaw: number;
  /** -1 for the left foot, 1 for the right. */
  side: number;
  /** From 1 when new to 0 when filled in. */
  fresh: number;
  /** About 1 for a step into deep snow. */
  depth: number;
  /** How much of the snow lies on this kind of surface, 0 to 1. */
  cover: number;
}

export const maxBootPrints = 320;
const bootPrintFloats = 8;

export class BootPrints {
  private readonly data = new Float32Array(maxBootPrints * bootPrintFloats);
  private n = 0;
  readonly program: PendingProgram;
  private readonly vao: WebGLVertexArrayObject;
  private readonly vbo: WebGLBuffer;

  constructor(private readonly renderer: RendererApi) {
    const { gl } = renderer;
    this.program = startProgram(gl, programSources.bootPrints.vertex, programSources.bootPrints.fragment, "bootPrints");
    this.vao = gl.createVertexArray();
    this.vbo = gl.createBuffer();
    gl.bindVertexArray(this.vao);
    gl.bindBuffer(gl.ARRAY_BUFFER, this.vbo);
    gl.bufferData(gl.ARRAY_BUFFER, this.data.byteLength, gl.DYNAMIC_DRAW);
    for (const location of [0, 1]) {
      gl.enableVertexAttribArray(location);
      gl.vertexAttribPointer(location, 4, gl.FLOAT, false, bootPrintFloats * 4, location * 16);
      gl.vertexAttribDivisor(location, 1);
    }
    gl.bindVertexArray(null);
    renderer.extraPasses.push((_gl, env, pass, _renderer, shadowsOn) => {
      if (pass === "opaque") this.draw(env, shadowsOn);
    });
  }

  /** The prints to draw from now on; at most `maxBootPrints`. */
  set(prints: readonly BootPrint[]): void {
    const { data } = this;
    const { gl } = this.renderer;
    this.n = prints.length;
    if (this.n === 0) return;
    let at = 0;
    for (const print of prints) {
      data[at++] = print.x;
      data[at++] = print.y;
      data[at++] = print.z;
      data[at++] = print.yaw;
      data[at++] = print.side;
      data[at++] = print.fresh;
      data[at++] = print.depth;
      data[at++] = print.cover;
    }
    gl.bindBuffer(gl.ARRAY_BUFFER, this.vbo);
    gl.bufferSubData(gl.ARRAY_BUFFER, 0, data, 0, at);
  }

  private draw(env: FrameEnv, shadowsOn: boolean): void {
    if (this.n === 0 || env.snow <= 0.01) return;
    const { renderer } = this;
    const { gl } = renderer;
    const program = this.program.finish();
    gl.useProgram(program.program);
    gl.uniformMatrix4fv(program.u.uViewProj, false, renderer.viewProj);
    gl.uniformMatrix4fv(program.u.uShadowMat, false, renderer.shadowMat);
    gl.uniform1f(program.u.uShadowOn, shadowsOn ? 1 : 0);
    renderer.setAtmos(program, env);
    renderer.bindSampler(program, "uShadow");
    renderer.bindSampler(program, "uSurface");

    // Twice the product of the two colours: a half leaves the frame as it is.
    gl.enable(gl.BLEND);
    gl.blendFunc(gl.DST_COLOR, gl.SRC_COLOR);
    gl.enable(gl.POLYGON_OFFSET_FILL);
    gl.polygonOffset(-1, -4);
    gl.depthMask(false);
    gl.disable(gl.CULL_FACE);
    gl.bindVertexArray(this.vao);
    gl.drawArraysInstanced(gl.TRIANGLE_STRIP, 0, 4, this.n);
    renderer.drawCalls++;

    gl.bindVertexArray(null);
    gl.disable(gl.POLYGON_OFFSET_FILL);
    gl.disable(gl.BLEND);
    gl.depthMask(true);
    gl.enable(gl.CULL_FACE);
  }
}
