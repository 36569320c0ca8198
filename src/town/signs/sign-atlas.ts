// The texture that holds every face: pages of rows, filled from left to right. A face is painted and uploaded only
// when its words or its style change. When the last page is full the faces are packed anew, on more pages if need be.
// Lettering a whole town takes a fifth of a second, so a face gets its place at once, and its paint when it is asked for.

import type { Gl } from "../../api/renderer";
import type { SignPainter } from "./face-painter";
import { signAtlasHeight, signAtlasWidth, signRowHeight, woodPatchSize } from "./face-painter";
import type { SignSpec } from "./sign-spec";

export interface SignSlot {
  page: number;
  /** Its top-left pixel. */
  x: number;
  y: number;
  /** The width set aside, and that of the face painted there now. */
  w: number;
  used: number;
  /** What is painted there. */
  sig: string;
  spec: SignSpec;
  painted: boolean;
}

export const signTextureUnit = 6;

const gap = 4;
const mipLevels = Math.log2(signAtlasWidth) + 1;
/** The first row of the first page is the wood's. */
const firstPlace = { page: 0, x: 0, y: signRowHeight };

export class SignAtlas {
  /** By key, in the order in which the keys came. */
  readonly slots = new Map<string, SignSlot>();
  /** Those that have changed since `finish` last showed them. */
  waiting: readonly SignSlot[] = [];
  pages = 1;
  private texture: WebGLTexture | null = null;
  private cursor = { ...firstPlace };

  constructor(
    private readonly gl: Gl,
    private readonly painter: SignPainter,
  ) {
    // As early as this, the GPU clears the page while the valley is made. Without hardware that takes a sixth of a second.
    this.makeTexture();
  }

  /**
   * Takes the complete list of faces. True when their mesh is out of date: one was dropped or hangs elsewhere now, or all
   * have moved.
   */
  update(list: readonly SignSpec[]): boolean {
    const remounted = list.some((spec) => this.isRemounted(spec));
    const changed = list.map((spec) => this.take(spec)).includes(true);
    const count = this.slots.size;
    const keys = new Set(list.map(({ key }) => key));
    for (const key of this.slots.keys()) if (!keys.has(key)) this.slots.delete(key);

    const outgrown = changed && this.cursor.page >= this.pages;
    if (outgrown) this.repack();
    const known = new Set(this.waiting);
    this.waiting = [...this.slots.values()].filter((slot) => !slot.painted || known.has(slot));
    return outgrown || remounted || this.slots.size < count;
  }

  paint(slot: SignSlot): void {
    this.bind();
    this.write(slot, signRowHeight, this.painter.face(slot.spec, slot.w));
    slot.painted = true;
  }

  /** Makes what was painted fit to be seen. */
  finish(): void {
    const left = this.waiting.filter(({ painted }) => !painted);
    if (left.length === this.waiting.length) return;
    this.waiting = left;
    this.bind();
    this.gl.generateMipmap(this.gl.TEXTURE_2D_ARRAY);
  }

  bind(): void {
    const { gl } = this;
    gl.activeTexture(gl.TEXTURE0 + signTextureUnit);
    gl.bindTexture(gl.TEXTURE_2D_ARRAY, this.texture);
  }

  /** A building may be finished, or shut, a moment after its sign has changed. */
  private isRemounted({ key, y, posts }: SignSpec): boolean {
    const old = this.slots.get(key)?.spec;
    return old !== undefined && (old.y !== y || old.posts !== posts);
  }

  /** Whether the face must be painted. */
  private take(spec: SignSpec): boolean {
    const sig = `${spec.text}|${spec.sub ?? ""}|${spec.style}`;
    const old = this.slots.get(spec.key);
    if (old?.sig === sig) {
      old.spec = spec;
      return false;
    }
    const used = this.painter.widthOf(spec);
    const place = old && old.w >= used ? old : this.allocate(used);
    this.slots.set(spec.key, { ...place, used, sig, spec, painted: false });
    return true;
  }

  private allocate(width: number): Pick<SignSlot, "page" | "x" | "y" | "w"> {
    const { cursor } = this;
    if (cursor.x + width > signAtlasWidth) Object.assign(cursor, { x: 0, y: cursor.y + signRowHeight });
    if (cursor.y + signRowHeight > signAtlasHeight) Object.assign(cursor, { page: cursor.page + 1, y: 0 });
    const place = { ...cursor, w: width };
    cursor.x += width + gap;
    return place;
  }

  /** Gives every face a new place on a blank texture. */
  private repack(): void {
    this.cursor = { ...firstPlace };
    for (const slot of this.slots.values()) Object.assign(slot, this.allocate(slot.used), { painted: false });
    // With no row to spare, every later change would pack them all again.
    const lastRow = this.cursor.y + 2 * signRowHeight > signAtlasHeight;
    this.pages = this.cursor.page + (lastRow ? 2 : 1);
    this.makeTexture();
  }

  /** Blank but for the wood. */
  private makeTexture(): void {
    const { gl } = this;
    gl.deleteTexture(this.texture);
    this.texture = gl.createTexture();
    this.bind();
    const target = gl.TEXTURE_2D_ARRAY;
    gl.texStorage3D(target, mipLevels, gl.RGBA8, signAtlasWidth, signAtlasHeight, this.pages);
    gl.texParameteri(target, gl.TEXTURE_MIN_FILTER, gl.LINEAR_MIPMAP_LINEAR);
    gl.texParameteri(target, gl.TEXTURE_MAG_FILTER, gl.LINEAR);
    gl.texParameteri(target, gl.TEXTURE_WRAP_S, gl.CLAMP_TO_EDGE);
    gl.texParameteri(target, gl.TEXTURE_WRAP_T, gl.CLAMP_TO_EDGE);
    this.write({ page: 0, x: 0, y: 0, w: woodPatchSize }, woodPatchSize, this.painter.wood());
    // The GPU clears the pages now, and not when the first face arrives.
    gl.flush();
  }

  private write(
    { page, x, y, w }: Pick<SignSlot, "page" | "x" | "y" | "w">,
    height: number,
    canvas: HTMLCanvasElement,
  ): void {
    const { gl } = this;
    gl.texSubImage3D(gl.TEXTURE_2D_ARRAY, 0, x, y, page, w, height, 1, gl.RGBA, gl.UNSIGNED_BYTE, canvas);
  }
}
