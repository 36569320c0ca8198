// The valley's lettered signs: flat faces from one atlas, all drawn in one call of the opaque pass. A new face is painted
// in the first picture that shows it, or a little ahead of that.

import type { FrameEnv } from "../../api/frame-env";
import type { GameApi } from "../../api/game";
import type { SignsApi } from "../../api/town";
import type { PendingProgram } from "../../engine/gl/program";
import { startProgram } from "../../engine/gl/program";
import { programSources } from "../../engine/shaders/programs";
import type { PlacesGame } from "../../worldgen/places/places";
import { buildSigns } from "./build-signs";
import { createSignPainter } from "./face-painter";
import { SignAtlas, signTextureUnit } from "./sign-atlas";
import { signMesh, signSeen, signVertexFloats, signVertexLayout } from "./sign-mesh";
import type { SignSpec } from "./sign-spec";

export class Signs implements SignsApi {
  dirty = true;
  private readonly atlas: SignAtlas | null;
  private readonly program: PendingProgram;
  private readonly vao: WebGLVertexArrayObject;
  private readonly vbo: WebGLBuffer;
  /** Vertices in the buffer. */
  private count = 0;

  constructor(
    private readonly game: PlacesGame & Pick<GameApi, "sim" | "renderer">,
    painter = createSignPainter(),
  ) {
    const { gl, extraPasses } = game.renderer;
    this.atlas = painter && new SignAtlas(gl, painter);
    this.program = startProgram(gl, programSources.signs.vertex, programSources.signs.fragment, "signs");
    this.vao = gl.createVertexArray();
    this.vbo = gl.createBuffer();
    gl.bindVertexArray(this.vao);
    gl.bindBuffer(gl.ARRAY_BUFFER, this.vbo);
    let offset = 0;
    for (const [location, size] of signVertexLayout.entries()) {
      gl.enableVertexAttribArray(location);
      gl.vertexAttribPointer(location, size, gl.FLOAT, false, signVertexFloats * 4, offset * 4);
      offset += size;
    }
    gl.bindVertexArray(null);
    extraPasses.push((_gl, env, pass) => {
      if (pass === "opaque") this.draw(env);
    });
  }

  rebuild(): void {
    this.setSigns(buildSigns(this.game));
  }

  setSigns(list: readonly SignSpec[]): void {
    // A refused shader is then reported while the valley loads, not in a frame.
    this.program.finish();
    const { atlas } = this;
    if (!atlas) return;
    if (atlas.update(list)) this.dirty = true;
    // Within a picture the upload would wait for what was drawn before it.
    this.letter(atlas);
  }

  /** Letters the faces that have come in sight, and one of the others. These are shown once all of them are painted. */
  private letter(atlas: SignAtlas): void {
    const { waiting } = atlas;
    if (waiting.length === 0 && !this.dirty) return;
    const { renderer } = this.game;
    let ahead = 1;
    for (const slot of waiting) {
      const seen = signSeen(renderer, slot);
      if (seen) this.dirty = true;
      if (!slot.painted && (seen || ahead-- > 0)) atlas.paint(slot);
    }
    if (!this.dirty && waiting.some(({ painted }) => !painted)) return;
    atlas.finish();
    this.uploadMesh(signMesh([...atlas.slots.values()].filter(({ painted }) => painted)));
    this.dirty = false;
  }

  private uploadMesh(mesh: Float32Array): void {
    const { gl } = this.game.renderer;
    gl.bindBuffer(gl.ARRAY_BUFFER, this.vbo);
    gl.bufferData(gl.ARRAY_BUFFER, mesh, gl.STATIC_DRAW);
    this.count = mesh.length / signVertexFloats;
  }

  private draw(env: FrameEnv): void {
    const { atlas } = this;
    if (!atlas) return;
    this.letter(atlas);
    if (this.count === 0) return;
    const { renderer } = this.game;
    const { gl } = renderer;
    const program = this.program.finish();
    gl.useProgram(program.program);
    gl.uniformMatrix4fv(program.u.uViewProj, false, renderer.viewProj);
    renderer.setAtmos(program, env);
    gl.uniform1f(program.u.uGlow, env.glow);
    gl.uniform1i(program.u.uAtlas, signTextureUnit);
    atlas.bind();

    gl.disable(gl.CULL_FACE);
    gl.bindVertexArray(this.vao);
    gl.drawArrays(gl.TRIANGLES, 0, this.count);
    renderer.drawCalls++;
    gl.bindVertexArray(null);
    gl.enable(gl.CULL_FACE);
  }
}
