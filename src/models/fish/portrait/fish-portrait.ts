// Draws one fish at a time on a surface of its own: turning on the catch card, and still as the journal's icons.
// Without a GPU context, or once that is lost, it draws nothing for the rest of the page's life.
import type { FishMesh, FishModelsApi, FishPortraitApi, ModelView, PortraitOptions } from "../../../api/fish-models";
import { Mat4 } from "../../../core/mat4";
import { longestUnused } from "../longest-unused";
import { fishModelView, hasFishModel } from "../registry";
import type { PortraitFraming } from "./framing";
import { aimPortrait, frameFish } from "./framing";
import type { PortraitStudio } from "./studio";
import { openStudio } from "./studio";

/**
 * A mesh on the GPU with its framing. The array and buffers belong to the studio's context, and
 * unload frees them.
 */
interface LoadedFish extends PortraitFraming {
  vao: WebGLVertexArrayObject;
  buffers: WebGLBuffer[];
  vertices: number;
  /** When it was last loaded or drawn. */
  used: number;
}

const meshesKept = 6;

export class FishPortrait implements FishPortraitApi {
  private readonly meshes = new Map<string, LoadedFish>();
  /** Finished icons as data URLs, and the keys of those that were asked of the cache. */
  private readonly icons = new Map<string, string>();
  private readonly iconWait = new Set<string>();
  /** Undefined until it is first needed. */
  private studio: PortraitStudio | null | undefined;
  /**
   * Both matrices are reused by each render. aimPortrait leaves elements 3, 7, 11 and 15 of the
   * model matrix alone, so they keep what create gave them.
   */
  private readonly model = Mat4.create();
  private readonly toPicture = Mat4.create();

  constructor(private readonly open = openStudio) {}

  /**
   * Asking this does not open a context: until ensure has run, the answer is false.
   */
  get ok(): boolean {
    return this.working() !== null;
  }

  ensure(): boolean {
    // Only undefined leads to an attempt. A failed opening or a loss leaves null, so neither is
    // tried again.
    if (this.studio === undefined) this.studio = this.open();
    return this.ok;
  }

  has(key: string): boolean {
    return this.meshes.has(key) && this.ok;
  }

  load(key: string, mesh: FishMesh, view: Partial<ModelView>): void {
    const gl = this.working()?.gl;
    // A key already held keeps its mesh and view; to replace them, unload it first.
    if (!gl || this.meshes.has(key)) return;
    // Room is made before the new mesh goes up: with six held, a seventh key first drops the one
    // longest unused.
    const displaced = this.meshes.size < meshesKept ? null : longestUnused(this.meshes);
    if (displaced !== null) this.unload(displaced);

    const vao = gl.createVertexArray();
    gl.bindVertexArray(vao);
    // The place in this list is the attribute location: 0 for p, 1 for n, 2 for c. The vertex
    // shader has to use the same numbers.
    const buffers = [mesh.p, mesh.n, mesh.c].map((floats, location) => {
      const buffer = gl.createBuffer();
      gl.bindBuffer(gl.ARRAY_BUFFER, buffer);
      gl.bufferData(gl.ARRAY_BUFFER, floats, gl.STATIC_DRAW);
      gl.enableVertexAttribArray(location);
      gl.vertexAttribPointer(location, 3, gl.FLOAT, false, 0, 0);
      return buffer;
    });
    const vertices = mesh.p.length / 3;
    this.meshes.set(key, { ...frameFish(mesh.p, view), vao, buffers, vertices, used: performance.now() });
  }

  unload(key: string): void {
    const fish = this.meshes.get(key);
    // Once a loss has been noticed the studio is null, and the entry stays in the map. has() still
    // answers false, since it asks for a working context too.
    if (!fish || !this.studio) return;
    for (const buffer of fish.buffers) this.studio.gl.deleteBuffer(buffer);
    this.studio.gl.deleteVertexArray(fish.vao);
    this.meshes.delete(key);
  }

  /**
   * The canvas is shared by all portraits, so a caller must use or copy the picture before the
   * next render overwrites it.
   */
  render(key: string, width: number, height: number, options: PortraitOptions = {}): HTMLCanvasElement | null {
    const fish = this.meshes.get(key);
    const studio = this.working();
    if (!fish || !studio) return null;
    const { canvas, gl, uniforms } = studio;
    fish.used = performance.now();
    // Setting a canvas size clears and reallocates it even when the numbers are the same, so it is
    // done only on a change.
    if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height });
    gl.viewport(0, 0, width, height);
    gl.clearColor(0, 0, 0, 0);
    gl.clear(gl.COLOR_BUFFER_BIT | gl.DEPTH_BUFFER_BIT);
    aimPortrait(fish, width / height, options, this.model, this.toPicture);
    gl.uniformMatrix4fv(uniforms.uMVP, false, this.toPicture);
    gl.uniformMatrix4fv(uniforms.uModel, false, this.model);
    gl.uniform1f(uniforms.uSil, options.sil ? 1 : 0);
    gl.bindVertexArray(fish.vao);
    gl.drawArrays(gl.TRIANGLES, 0, fish.vertices);
    return canvas;
  }

  icon(
    models: Pick<FishModelsApi, "want">,
    id: string,
    width = 96,
    height = 48,
    sil = false,
    variant: string | null = null,
  ): string | null {
    const key = this.iconKey(id, width, height, sil, variant);
    const known = this.icons.get(key);
    if (known !== undefined) return known;
    // ensure comes last, so an unknown fish or a key already waiting never opens a context.
    if (!hasFishModel(id) || this.iconWait.has(key) || !this.ensure()) return null;
    this.iconWait.add(key);
    models.want(id, { lod: "icon", variant }, (mesh, modelKey) => {
      this.iconWait.delete(key);
      this.load(modelKey, mesh, fishModelView(id));
      // Drawn at twice the asked size, so 96 by 48 becomes 192 by 96. The data URL is taken at
      // once, while the shared canvas still holds this fish.
      const picture = this.render(modelKey, 2 * width, 2 * height, { sil, margin: 1.02 })?.toDataURL("image/png");
      this.unload(modelKey);
      // The context may have been lost while drawing. A picture from then would be kept for good
      // in icons, so it is checked again.
      if (picture && this.ok) this.publish(key, picture);
    });
    return null;
  }

  /**
   * Pages write the same text into data-fk-icon: a plain pike at 96 by 48 is "pike|96|48|0". A
   * variant is added only when there is one.
   */
  iconKey(id: string, width: number, height: number, sil: boolean, variant?: string | null): string {
    return `${id}|${width}|${height}|${sil ? 1 : 0}${variant ? `|${variant}` : ""}`;
  }

  private publish(key: string, picture: string): void {
    this.icons.set(key, picture);
    // A variant comes from a save, so the key is compared and never made part of a selector.
    for (const image of document.querySelectorAll<HTMLImageElement>("img[data-fk-icon]")) {
      if (image.dataset.fkIcon === key) image.src = picture;
    }
  }

  private working(): PortraitStudio | null {
    // A loss becomes null here, and the methods that draw or load all ask through this one.
    if (this.studio?.gl.isContextLost()) this.studio = null;
    return this.studio ?? null;
  }
}
