// The glow around lamps, lit windows and the low sun. The scene is drawn into an offscreen target; its bright parts
// go down a chain of ever smaller images and back up, and the blur that results is laid over the scene on the screen.
import type { CompiledProgram, Gl } from "../../api/renderer";
import { type PendingProgram, startProgram } from "../gl/program";
import { programSources } from "../shaders/programs";
import { createFixedTexture } from "./gl-texture";

interface TextureTarget {
  t: WebGLTexture;
  fb: WebGLFramebuffer;
  w: number;
  h: number;
}

interface GlowTargets {
  /** The scene is drawn into this one, multisampled. */
  msFB: WebGLFramebuffer;
  msColor: WebGLRenderbuffer;
  msDepth: WebGLRenderbuffer;
  /** The scene with one sample a pixel. */
  scene: TextureTarget;
  /** Each half the size of the one before, starting at half the scene's. */
  levels: TextureTarget[];
}

const mostSamples = 4;

export class GlowPass {
  private readonly samples: number;
  private readonly vao: WebGLVertexArrayObject;
  private readonly bright: PendingProgram;
  private readonly down: PendingProgram;
  private readonly up: PendingProgram;
  private readonly comp: PendingProgram;
  private targets: GlowTargets | null = null;
  /** The last ones that are known to be complete. */
  private checked: GlowTargets | null = null;

  constructor(private readonly gl: Gl) {
    const { postBright, postDown, postUp, postComposite } = programSources;
    [this.bright, this.down, this.up, this.comp] = [postBright, postDown, postUp, postComposite].map(
      ({ vertex, fragment }) => startProgram(gl, vertex, fragment, "post", "post shader"),
    );
    this.samples = Math.min(mostSamples, gl.getParameter(gl.MAX_SAMPLES) || 0);
    this.vao = gl.createVertexArray();
  }

  /** Has the graphics card make all images anew if their size or their number changes. `target` tells how that went. */
  resize(w: number, h: number, levelCount: number): void {
    const current = this.targets;
    if (current?.scene.w === w && current.scene.h === h && current.levels.length === levelCount) return;
    this.free();
    this.targets = this.allocate(w, h, levelCount);
  }

  /** The framebuffer to draw the scene into. Throws if the graphics card refused an image or a program. */
  target(): WebGLFramebuffer | null {
    const { targets } = this;
    if (!targets) return null;
    if (targets === this.checked) return targets.msFB;
    for (const program of [this.bright, this.down, this.up, this.comp]) program.finish();
    if (!this.isComplete(targets)) throw new Error("The graphics card refused the glow's images.");
    this.checked = targets;
    return targets.msFB;
  }

  /** Puts the scene on the screen with its glow. `post` is threshold, knee, glow strength and vignette strength. */
  finish(post: ArrayLike<number>): void {
    if (!this.targets) return;
    const { gl } = this;
    const { msFB, scene, levels } = this.targets;
    gl.bindFramebuffer(gl.READ_FRAMEBUFFER, msFB);
    gl.bindFramebuffer(gl.DRAW_FRAMEBUFFER, scene.fb);
    gl.blitFramebuffer(0, 0, scene.w, scene.h, 0, 0, scene.w, scene.h, gl.COLOR_BUFFER_BIT, gl.NEAREST);
    gl.bindFramebuffer(gl.FRAMEBUFFER, null);

    gl.disable(gl.DEPTH_TEST);
    gl.disable(gl.BLEND);
    gl.disable(gl.CULL_FACE);
    gl.depthMask(false);
    gl.bindVertexArray(this.vao);
    gl.activeTexture(gl.TEXTURE0);

    const bright = this.bright.finish();
    gl.useProgram(bright.program);
    gl.uniform2f(bright.u.uThresh, post[0], post[1]);
    this.pass(bright, scene, levels[0], 1);
    this.blur(levels);
    this.composite(scene, levels[0], post);

    gl.activeTexture(gl.TEXTURE0);
    gl.depthMask(true);
    gl.enable(gl.DEPTH_TEST);
    gl.bindVertexArray(null);
  }

  free(): void {
    if (!this.targets) return;
    const { gl } = this;
    const { msFB, msColor, msDepth, scene, levels } = this.targets;
    gl.deleteFramebuffer(msFB);
    gl.deleteRenderbuffer(msColor);
    gl.deleteRenderbuffer(msDepth);
    for (const { t, fb } of [scene, ...levels]) {
      gl.deleteFramebuffer(fb);
      gl.deleteTexture(t);
    }
    this.targets = null;
  }

  /** Down the chain, then back up, adding each level to the larger one: level 0 ends up holding every blur width. */
  private blur(levels: readonly TextureTarget[]): void {
    const { gl } = this;
    const down = this.down.finish();
    const up = this.up.finish();
    for (let level = 1; level < levels.length; level++) this.pass(down, levels[level - 1], levels[level], 1);
    gl.enable(gl.BLEND);
    gl.blendFunc(gl.ONE, gl.ONE);
    for (let level = levels.length - 1; level > 0; level--) this.pass(up, levels[level], levels[level - 1], 0.5);
    gl.disable(gl.BLEND);
  }

  /** `step` is the distance between the program's taps, in texels of the source. */
  private pass({ program, u }: CompiledProgram, source: TextureTarget, destination: TextureTarget, step: number): void {
    const { gl } = this;
    gl.bindFramebuffer(gl.FRAMEBUFFER, destination.fb);
    gl.viewport(0, 0, destination.w, destination.h);
    gl.useProgram(program);
    gl.bindTexture(gl.TEXTURE_2D, source.t);
    gl.uniform1i(u.uTex, 0);
    gl.uniform2f(u.uTexel, step / source.w, step / source.h);
    gl.drawArrays(gl.TRIANGLES, 0, 3);
  }

  private composite(scene: TextureTarget, bloom: TextureTarget, post: ArrayLike<number>): void {
    const { gl } = this;
    const { program, u } = this.comp.finish();
    gl.bindFramebuffer(gl.FRAMEBUFFER, null);
    gl.viewport(0, 0, scene.w, scene.h);
    gl.useProgram(program);
    gl.bindTexture(gl.TEXTURE_2D, scene.t);
    gl.uniform1i(u.uScene, 0);
    gl.activeTexture(gl.TEXTURE1);
    gl.bindTexture(gl.TEXTURE_2D, bloom.t);
    gl.uniform1i(u.uBloom, 1);
    gl.uniform4f(u.uPost, post[2], post[3], scene.w / scene.h, 0);
    gl.drawArrays(gl.TRIANGLES, 0, 3);
  }

  private allocate(w: number, h: number, levelCount: number): GlowTargets {
    const { gl } = this;
    const msFB = gl.createFramebuffer();
    gl.bindFramebuffer(gl.FRAMEBUFFER, msFB);
    const msColor = this.attachRenderbuffer(gl.COLOR_ATTACHMENT0, gl.RGBA8, w, h);
    const msDepth = this.attachRenderbuffer(gl.DEPTH_ATTACHMENT, gl.DEPTH_COMPONENT24, w, h);
    const scene = this.tex(w, h);
    const levels = Array.from({ length: levelCount }, (_, level) =>
      this.tex(Math.max(1, w >> (level + 1)), Math.max(1, h >> (level + 1))),
    );
    gl.bindFramebuffer(gl.FRAMEBUFFER, null);
    return { msFB, msColor, msDepth, scene, levels };
  }

  /** A refused allocation throws nothing: it leaves a framebuffer into which nothing is drawn. */
  private isComplete({ msFB, scene, levels }: GlowTargets): boolean {
    const { gl } = this;
    const complete = [msFB, scene.fb, ...levels.map(({ fb }) => fb)].every((framebuffer) => {
      gl.bindFramebuffer(gl.FRAMEBUFFER, framebuffer);
      return gl.checkFramebufferStatus(gl.FRAMEBUFFER) === gl.FRAMEBUFFER_COMPLETE;
    });
    gl.bindFramebuffer(gl.FRAMEBUFFER, null);
    return complete;
  }

  private attachRenderbuffer(attachment: GLenum, format: GLenum, w: number, h: number): WebGLRenderbuffer {
    const { gl } = this;
    const buffer = gl.createRenderbuffer();
    gl.bindRenderbuffer(gl.RENDERBUFFER, buffer);
    gl.renderbufferStorageMultisample(gl.RENDERBUFFER, this.samples, format, w, h);
    gl.framebufferRenderbuffer(gl.FRAMEBUFFER, attachment, gl.RENDERBUFFER, buffer);
    return buffer;
  }

  private tex(w: number, h: number): TextureTarget {
    const { gl } = this;
    const t = createFixedTexture(gl, gl.RGBA8, w, h, gl.LINEAR);
    const fb = gl.createFramebuffer();
    gl.bindFramebuffer(gl.FRAMEBUFFER, fb);
    gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT0, gl.TEXTURE_2D, t, 0);
    return { t, fb, w, h };
  }
}
